/*
 * Registers the screens from the logo through login, downloads and character choice to the main
 * view, together with the settings, download and question windows. It then joins layers that don't
 * know each other: message boxes get their sound, the top bar its menu and charge page, and the
 * player layer a way to hand over its settings. These joins are made directly in global slots, not
 * in the feature.
 */
#include "app/features/Features.h"
#include "core/MessageBoxes.h"
#include "core/ResPath.h"
#include "player/PlayerNeeds.h"
#include "shell/GameTool.h"
#include "shell/SoundTool.h"
#include "shell/SystemSetModel.h"
#include "shell/home/MainMenuFrame.h"
#include "shell/home/MainView.h"
#include "shell/loading/ExtendDownloadView.h"
#include "shell/loading/InGameDownloadView.h"
#include "shell/loading/PreloaderView.h"
#include "shell/loading/ResDownloadView.h"
#include "shell/login/CharListView.h"
#include "shell/login/ComLogoView.h"
#include "shell/login/CreateCharView.h"
#include "shell/login/LoginView.h"
#include "shell/session/PingManager.h"
#include "shell/settings/SystemSetView.h"
#include "shell/start/AppUpdateView.h"
#include "theme/MessageBoxFrame.h"
#include "theme/TopMenuProxy.h"

namespace kv {

void plugInShell(Feature& feature) {
    feature.screen<ComLogoView>(GameState::COM_LOGO);
    feature.screen<LoginView>(GameState::LOGIN);
    feature.screen<RegisterView>(GameState::REGISTER);
    feature.screen<ResDownloadView>(GameState::RES_DOWNLOAD);
    feature.screen<PreloaderView>(GameState::GAME_RES_PRELOAD);
    feature.screen<CharListView>(GameState::CHAR_LIST);
    feature.screen<CreateCharView>(GameState::CREATE_CHAR);
    feature.screen<MainView>(GameState::MAIN);

    feature.window<SystemSetView>(WindowId::UI_SYSTEM_SET);
    feature.window<ExtendDownloadView>(WindowId::UI_DOWN_MAPS);
    feature.window<InGameDownloadView>(WindowId::UI_INGAME_DOWNLOAD);
    feature.window<AskBoxView>(WindowId::COMMON_ASK_WINDOW);
    feature.window<AppUpdateView>(WindowId::UI_APP_UPDATE);

    feature.manager<PingManager>();

    dressMessageBoxes();
    // The message boxes sit in core, below the sound code, and so reach it through a slot.
    boxNeeds().playTipSound = [] { SoundTool::playUISoundEffect(ResPath::MP3_SHOW_TIP); };
    fillTopBarMenu();
    topMenuNeeds().openChargePage = &GameTool::openChargePage;
    // The player layer receives the word of flags but doesn't know the settings model. The lambda
    // looks the model up at each call and passes the word on unchanged.
    playerNeeds().initSettingFlag = [](u32 word) { SystemSetModel::getInstance().initSettingFlag(word); };
}

}  // namespace kv
