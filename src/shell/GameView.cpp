/*
 * Leads the game from one screen to the next and answers the messages that open windows, offers
 * and tips. State changes arrive over the message bus or from the constructor and end in
 * setGameState, which releases the old screen, records the new state, makes its screen and then
 * prepares the pictures of the likely next ones. Requests that come while a screen is being made
 * wait in m_nextState. After a lost connection only the login is let through. Windows and tips are
 * layers of their own above the screen, and outlive its changes.
 */
#include "shell/GameView.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/OpenedWindowManager.h"
#include "core/ResPath.h"
#include "core/Tip.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"
#include "player/OpenRequest.h"
#include "player/VipTool.h"
#include "protocol/BattleCodes.h"
#include "resources/update/ResLocalConfigTool.h"
#include "shell/GameTool.h"
#include "shell/ShellNeeds.h"
#include "shell/SoundTool.h"
#include "shell/home/MainView.h"

namespace kv {

namespace {

/// A way into a feature that has a message of its own.
struct Entrance {
    Message<> message;
    WindowOf<> window;
    u32 level = 0;  ///< of the commander
    // 0 skips the check for a downloaded map.
    u32 map = 0;    ///< has to be there
    bool isBuilding = false;
};

// Fields left out are 0 or false: the challenge needs its level and map 25, but plays no building
// sound. The listeners hold references to these entries, so the table has to last as long as the
// program.
constexpr Entrance ENTRANCES[] = {
    {MsgType::OPEN_EXPEDITION_VIEW, WindowId::EXPEDITION_VIEW, BuildOpenDefine::CHAR_LEVEL_EXPEDITION, 30,
     true},
    {MsgType::OPEN_CHALLENGE_VIEW, WindowId::UI_CHALLENGE, BuildOpenDefine::CHAR_LEVEL_CHALLENGE, 25},
    {MsgType::OPEN_RANK_VIEW, WindowId::UI_RANK_ENTRANCE, BuildOpenDefine::CHAR_LEVEL_RANK},
    {MsgType::OPEN_CHEST_VIEW, WindowId::UI_CHEST},
    {MsgType::OPEN_CHARGE_VIEW, WindowId::UI_CHARGE_VIEW},
    {MsgType::OPEN_GOLDHAND_VIEW, WindowId::UI_GOLDHAND},
    {MsgType::OPEN_CHAR_RANK_VIEW, WindowId::UI_CHAR_RANK},
    {MsgType::OPEN_TANK_RANK_VIEW, WindowId::UI_TANKTOP_RANK},
    {MsgType::OPEN_CHAR_POPULAR_VIEW, WindowId::UI_CHAR_POPULAR},
};

void open(const Entrance& entrance) {
    // The level comes first, so that nobody is sent to download maps for a feature that his level
    // doesn't open yet.
    if (!GameTool::checkLevel(entrance.level)) return;
    auto& windows = CWindowManager::getInstance();
    if (entrance.map && !ResLocalConfigTool::checkIsDownLoad(entrance.map)) {
        windows.openWindow(WindowId::UI_DOWN_MAPS);
        return;
    }
    windows.openWindow(entrance.window);
    if (entrance.isBuilding) SoundTool::playUISoundEffect(ResPath::MP3_OPEN_BUILDING);
}

/// The screens that mostly follow, and that have to open at once.
std::vector<GameState> statesAfter(GameState state) {
    switch (state) {
        case GameState::RES_DOWNLOAD:
        case GameState::COM_LOGO: return {GameState::LOGIN};
        case GameState::PRELOAD_MAP_RES:
        case GameState::BATTLE: return {};  // a battle needs the memory
        case GameState::REGISTER:
        case GameState::LOGIN: return {GameState::CHAR_LIST, GameState::CREATE_CHAR, GameState::MAIN};
        case GameState::PVP_ROOM_LIST: return {GameState::MAIN, GameState::LADDER_ROOM, GameState::FREE_ROOM};
        // This holds for MAIN itself, too: its own pictures are readied again for the next return.
        default: return {GameState::MAIN};
    }
}

/// Something costs more than the player has. Where nothing may be sold, there is no offer.
void offer(const std::string& question, const std::string& refusal, std::function<void()> accept) {
    if (GlobalData::isBlockFunc()) return tellPlayer(refusal);
    Send::sendMessage(MsgType::SHOW_ASK_BOX, {question, std::move(accept)});
}

}  // namespace

GameView::GameView(std::vector<GameScreen> screens, const std::vector<GameWindow>& windows)
    : m_screens(std::move(screens)),
      m_viewGameUI(std::make_shared<GameUILayer>()),
      m_tipLayer(std::make_shared<TipLayer>()) {
    // The order matters. The layers are added before the first screen, which then goes in beneath
    // them at index 0. The boxes have to exist because setGameState uses them without asking, and
    // the listeners have to be there for what the first screen may send while it is made.
    setName("GameView");
    m_viewGameUI->registerWindows(windows);
    add(m_viewGameUI);
    add(m_tipLayer);
    add(m_nextPictures.uploads());
    m_boxes.emplace(*this);
    keep(on(EventType::ADDED_TO_STAGE, [this] { takeFocus(); }));
    listenToStates();
    listenToOffers();
    listenToEntrances();
    setGameState(GlobalData::resourceMode() ? GameState::RES_DOWNLOAD : GameState::LOGIN);
}

void GameView::release() {
    // Comes first: the UI layer closes its windows when it is released, and the visibility
    // messages that this causes must not reach a view that is half gone.
    m_bus.endAll();
    closeDirectTip();
    m_boxes.reset();
    GameTool::releaseChild(m_tipLayer);
    GameTool::releaseChild(m_viewGameUI);
    GameTool::releaseChild(std::exchange(m_screen, nullptr));
    Node::release();
}

void GameView::goTo(GameState state) {
    CWindowManager::getInstance().closeAllOpenedWindow();
    OpenRequest::endAll();
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, state);
}

void GameView::changeToMainState(i32 roomType) {
    goTo(roomType == ROOM_TYPE::ROOM_PVP ? GameState::PVP_ROOM_LIST : GameState::MAIN);
}

bool GameView::isInWorld() {
    // Whatever isn't listed counts as in the world, so a new state on the way there has to be
    // added here.
    constexpr GameState ON_THE_WAY[] = {GameState::LOGIN, GameState::REGISTER, GameState::CHAR_LIST,
                                        GameState::CREATE_CHAR, GameState::GAME_RES_PRELOAD};
    return std::ranges::find(ON_THE_WAY, GameViewData::getGameState()) == std::end(ON_THE_WAY);
}

// ---- the screen

void GameView::setGameState(GameState state) {
    // A screen may ask for another one while it is still being made. Only the latest such request
    // is kept, and it is carried out at the end of the change in progress.
    if (m_isChanging) {
        m_nextState = state;
        return;
    }
    // Requests for other screens are dropped here, not kept for later. The mark is cleared before
    // the comparison with the present state, so that asking for the login also lifts it when the
    // login is already shown.
    if (m_hasLostLink && state != GameState::LOGIN) return;
    m_hasLostLink = false;
    if (state == GameViewData::getGameState()) return;
    const auto screen = std::ranges::find(m_screens, state, &GameScreen::state);

    // The first state is set in the constructor, when this view can't be on a stage yet.
    if (stage()) stage()->dissolve();
    // The old screen goes before the new one is made, so this view never holds two at once. The
    // member is empty by the time the old one is released.
    GameTool::releaseChild(std::exchange(m_screen, nullptr));
    m_curGameStateObj.reset();
    m_boxes->closeWhatWasAsked();
    // Set before the screen is made, so that its code already reads the new state. A state without
    // a screen is still entered: it is logged, and nothing is shown for it.
    GameViewData::setGameState(state);
    if (screen != m_screens.end())
        showScreen(*screen);
    else
        CLog::log(fmt::format("未处理的游戏状态类型：{}", i32(state)), "GameView");
    readyWhatFollows();
    tellTutorial();
    constexpr i64 UNTIL_THE_NEW_ONE_RESTS = 1500;
    m_tidying = clock().after(UNTIL_THE_NEW_ONE_RESTS, [] { device().giveBackMemory(); });
    // The request is taken out before it is followed, so a further one that arises during that
    // change finds the place free and isn't lost.
    if (const auto next = std::exchange(m_nextState, {})) setGameState(*next);
}

void GameView::showScreen(const GameScreen& screen) {
    // Only the making itself is guarded. Meanwhile m_screen is empty, and a message about its
    // visibility has no effect.
    m_isChanging = true;
    m_screen = screen.make();
    m_isChanging = false;
    m_curGameStateObj = m_screen;
    OpenedWindowManager::getInstance().setScreen(m_screen);
    addAt(m_screen, 0);
    takeFocus();
}

/// The keys go to the root again, or into the form that a screen consists of. The chat of any other screen
/// waits until it is tapped: in a battle the keys steer.
void GameView::takeFocus() {
    if (!stage()) return;
    stage()->setFocus(nullptr);
    constexpr GameState FORMS[] = {GameState::LOGIN, GameState::REGISTER, GameState::CREATE_CHAR};
    if (std::ranges::find(FORMS, GameViewData::getGameState()) == std::end(FORMS)) return;
    // By the time this runs the view may be gone, so the weak pointer is asked before any member
    // is touched. The screen may have changed as well, which is why m_screen is read only now.
    stage()->afterLayout([this, weak = weak_from_this()] {
        if (weak.lock() && stage() && m_screen) stage()->focusFirstField(*m_screen);
    });
}

/// Once the present screen is seen: nobody else's pictures may be in the way of its own.
void GameView::readyWhatFollows() {
    // Looks again on later turns of the clock for as long as a picture is late; without a stage it
    // loads at once. What follows is worked out only when loading begins, from the state at that
    // moment.
    keep(clock().after(0, [this] {
        stage() && stage()->isPictureLate() ? readyWhatFollows()
                                            : m_nextPictures.load(picturesOfWhatFollows());
    }));
}

// Follows the order of statesAfter: for the login these are the pictures of CHAR_LIST, CREATE_CHAR
// and MAIN. States without a registered screen are passed over, and during a battle the list is
// empty.
std::vector<std::string> GameView::picturesOfWhatFollows() const {
    std::vector<std::string> paths;
    for (const GameState state : statesAfter(GameViewData::getGameState()))
        if (const auto next = std::ranges::find(m_screens, state, &GameScreen::state);
            next != m_screens.end())
            paths.insert(paths.end(), next->largePictures.begin(), next->largePictures.end());
    return paths;
}

void GameView::tellTutorial() {
    Send::sendMessage(MsgType::CLOSE_QUEST_GUIDE_VIEW);
    TutorialNeeds& tutorial = CWindowManager::getInstance().tutorial;
    tutorial.arrIsLastOpenState = {true};
    tutorial.checkQuestGuide();
}

void GameView::listenToStates() {
    // These go into m_bus and not into keep, so that release can end them before it takes anything
    // apart.
    m_bus += Send::getMessage(MsgType::CHANGE_GAME_STATE, [this](GameState state) { setGameState(state); });
    m_bus +=
        Send::getMessage(MsgType::REQ_CREATE_WORLD, [this] { setGameState(GameState::GAME_RES_PRELOAD); });
    // Comes from GameUILayer::checkVisual, when a window that fills the screen opens or closes.
    m_bus += Send::getMessage(MsgType::SET_CUR_GAME_STATE_VISIBLE, [this](bool visible) {
        if (m_screen) m_screen->setVisible(visible);
    });
    m_bus +=
        Send::getMessage(MsgType::DISCONNECT_GATE, [this](const std::string& text) { onDisconnected(text); });
    m_bus += Send::getMessage(MsgType::OPEN_DIRECT_TIP, [this](u32 guideId) { showDirectTip(guideId); });
}

void GameView::onDisconnected(const std::string& text) {
    CWindowManager::getInstance().closeAllOpenedWindow();
    closeDirectTip();
    // From here until the login is asked for, setGameState refuses every other state. The box
    // sends just that request once it is answered.
    m_hasLostLink = true;
    m_boxes->tellFirst({text, [] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::LOGIN); }});
}

// ---- what has a message of its own

void GameView::listenToOffers() {
    m_bus += Send::getMessage(MsgType::OPEN_MONEY_NOT_ENOUGH_VIEW, [] {
        offer(GameText::TIP_392, GameText::TIP_412, [] { VipTool::gotoVipCharge(); });
    });
    m_bus += Send::getMessage(MsgType::OPEN_GOLDEN_NOT_ENOUGH_VIEW, [] {
        // Goes through the entrance table like any other request for that window.
        offer(GameText::TIP_393, GameText::TIP_413, [] { Send::sendMessage(MsgType::OPEN_GOLDHAND_VIEW); });
    });
}

void GameView::listenToEntrances() {
    for (const Entrance& entrance : ENTRANCES)
        m_bus += Send::getMessage(entrance.message, [&entrance] { open(entrance); });
    m_bus += Send::getMessage(MsgType::OPEN_VIP_VIEW, [](const VipOpenData& data) {
        CWindowManager::getInstance().openWindow(WindowId::UI_VIP_VIEW, data);
    });
}

void GameView::showDirectTip(u32 guideId) {
    // One tip at a time: a further request is ignored while one is open, and so is any request
    // when the application has given no way to make it.
    if (m_viewDirectTip || !shellNeeds().makeDirectTipView) return;
    m_viewDirectTip = shellNeeds().makeDirectTipView(guideId);
    m_directTip = m_viewDirectTip->windowClose.listen([this] { closeDirectTip(); });
    add(m_viewDirectTip);
}

// Serves the tip's own close signal, a lost connection and the release of this view. The listening
// ends first, so that releasing the tip can't lead back here.
void GameView::closeDirectTip() {
    m_directTip.end();
    GameTool::releaseChild(std::exchange(m_viewDirectTip, nullptr));
}

}  // namespace kv
