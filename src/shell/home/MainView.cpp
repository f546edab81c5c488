/*
 * Puts the town and the fixed controls above it on screen, and takes them down again together with
 * the windows opened from there. Each of the two frames is paired with a proxy that handles it;
 * the view creates frames before proxies and releases them in the opposite order. It also restarts
 * the music when the setting is switched on.
 */
#include "shell/home/MainView.h"

#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "player/VipTool.h"
#include "protocol/ProgressCodes.h"
#include "shell/ShellNeeds.h"
#include "shell/SoundTool.h"
#include "shell/SystemSetModel.h"
#include "shell/home/MainMenuFrame.h"

namespace kv {

// Needs no view, so the list can be had before one is built. The VIP badge is picked by the level
// at the moment of the call, which must be a valid index into the list.
std::vector<std::string> MainView::largePictures() {
    std::vector<std::string> paths;
    for (const char* file :
         {"home/horizon.png", "home/town.png", "home/town_front.png", "home/expedition.png", "home/mail.png",
          "home/rank.png", "home/mine.png", "home/pvp.png", "home/shop.png", "home/pve.png", "home/arena.png",
          "home/chest.png", "home/head_bg.png", "home/menu_bg.png", "main/m0_0.png", "main/m0_1.png",
          "home/expedition.anim", "home/pve.anim"})
        paths.push_back(ui(file));
    paths.push_back(ResPath::IMG_VIP_LEVEL_LIST[VipTool::getSelfVipLevel()]);
    return paths;
}

MainView::MainView()
    : m_frmMain(std::make_shared<MainFrame>()), m_frmMainFixUI(std::make_shared<MainFixUIFrame>()) {
    setTouch(Touch::CHILDREN);
    GUITools::windowScale(*this);
    m_frmMain->setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    add(m_frmMain);
    add(m_frmMainFixUI);
    GUITools::stageSize(*m_frmMainFixUI);
    // The proxies sit in optionals because they are made only here, once their frames are sized
    // and added.
    m_proxyMainButton.emplace(m_frmMain);
    m_proxyMainFixUI.emplace(m_frmMainFixUI);
    // Only switching on is handled here. The handler captures nothing, so it doesn't depend on the
    // view's members.
    m_music = SystemSetModel::getInstance().getMessage(SystemSetEvent::MUSIC_SET_CHANGE, [](bool on) {
        if (on) SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
    });
    shellNeeds().notifyOpenUI(UI_TYPE::UI_MAIN);
}

// May run more than once: the first run leaves m_frmMain null, and a later one stops at that check
// before it touches proxies, frames or windows.
void MainView::release() {
    Node::release();
    m_music.end();
    if (!m_frmMain) return;
    m_proxyMainButton->release();
    m_proxyMainFixUI->release();
    // The exchange empties the member before the child is released, so code that runs during the
    // release already finds null.
    GUITools::releaseChild(std::exchange(m_frmMain, nullptr));
    GUITools::releaseChild(std::exchange(m_frmMainFixUI, nullptr));
    for (const AnyWindow window : std::initializer_list<AnyWindow>{
             WindowId::UI_CHALLENGE, WindowId::CHALLENGE_SELECT_TANK, WindowId::EXPEDITION_VIEW,
             WindowId::EXPEDITION_ENEMY, WindowId::EXPEDITION_SELECT_TANK, WindowId::INSTANCE,
             WindowId::STATION_DETAIL_WINDOW})
        CWindowManager::getInstance().closeWindow(window);
}

// False after release(), when the frame is gone, and also when the top bar holds no menu or one of
// another type, since the dynamic cast then gives null.
bool MainView::isMenuExpand() const {
    const auto menu =
        m_frmMainFixUI ? std::dynamic_pointer_cast<MainMenuFrame>(m_frmMainFixUI->frmTop->frmMenu) : nullptr;
    return menu && menu->state() == MainMenuFrame::STATE_EXPEND;
}

}  // namespace kv
