/*
 * Lists the game states, each with the means to make its screen. A row holds either a factory,
 * when the screen class exists, or the name of the class that is still to come. The other field
 * stays null, so a reader of the list must check which one is set.
 */
#include "app/GameScreens.h"

#include "shell/home/MainView.h"
#include "shell/loading/PreloaderView.h"
#include "shell/loading/ResDownloadView.h"
#include "shell/login/CharListView.h"
#include "shell/login/ComLogoView.h"
#include "shell/login/CreateCharView.h"
#include "shell/login/LoginView.h"

namespace kv {

namespace {

template <class Screen>
GameScreen screen(GameState state) {
    // The lambda captures nothing and makes a new screen on each call, so no screen exists until
    // its factory runs and none is shared between visits.
    return {state, nullptr, [] { return std::make_shared<Screen>(); }};
}

GameScreen notBuilt(GameState state, const char* className) {
    // A null factory must not be called; className tells what to report in its place.
    return {state, className, nullptr};
}

}  // namespace

std::vector<GameScreen> gameScreens() {
    return {
        screen<ComLogoView>(GameState::COM_LOGO),
        screen<LoginView>(GameState::LOGIN),
        screen<PreloaderView>(GameState::GAME_RES_PRELOAD),
        screen<CharListView>(GameState::CHAR_LIST),
        screen<MainView>(GameState::MAIN),
        screen<CreateCharView>(GameState::CREATE_CHAR),
        notBuilt(GameState::PRELOAD_MAP_RES, "BattleLoadingView"),
        notBuilt(GameState::BATTLE, "BattleView"),
        notBuilt(GameState::EARTH_MINE, "EarthMineView"),
        notBuilt(GameState::LADDER_ROOM, "LadderRoomView"),
        notBuilt(GameState::PVE_RESULT, "PveResultWindow"),
        notBuilt(GameState::PVP_RESULT, "PvpResultView"),
        notBuilt(GameState::PVP_CHOISE_TANK, "PvpReadyWindow"),
        screen<ResDownloadView>(GameState::RES_DOWNLOAD),
        screen<RegisterView>(GameState::REGISTER),
        notBuilt(GameState::CHALLENGE_RESULT, "ChallengeResultView"),
        notBuilt(GameState::PVP_ROOM_LIST, "PvpRoomListView"),
        notBuilt(GameState::FREE_ROOM, "FreeRoomView"),
        notBuilt(GameState::ACT_INSTANCE_RESULT, "ActInstanceResultView"),
        notBuilt(GameState::SELF_INFO, "SelfInfoView"),
    };
}

}  // namespace kv
