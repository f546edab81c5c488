/*
 * Runs the start of the game as a chain of callbacks, then stays as the bottom node that holds the
 * overlays. Reaching the stage triggers start(), which loads the configuration; its completion
 * loads the channel, and that leads to the version check. The answer to the check arrives over the
 * bus and picks either the game view or the update window. A failed load on the way ends in a
 * message box that quits. The waiting overlay and the log view are made on first use and may be
 * null at any time.
 */
#include "app/Korvenhale.h"

#include <algorithm>
#include <array>

#include "app/features/Features.h"
#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Language.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "platform/base/Whole.h"
#include "platform/display/DisplayNeeds.h"
#include "platform/display/Stage.h"
#include "platform/io/Background.h"
#include "platform/io/Device.h"
#include "platform/motion/Ambience.h"
#include "player/CharModel.h"
#include "resources/start/ResourceTool.h"
#include "shell/GameTool.h"
#include "shell/LoginModel.h"
#include "shell/start/AppUpdateView.h"

namespace kv {

namespace {

void takeStageSize(const Node& stage) {
    Define::setStageSize(whole<i32>(stage.width()), whole<i32>(stage.height()));
}

/// Files that came with the application say "0" where the store of the device tells the channel.
std::string channelOf(const std::string& file) {
    // Without resource mode the file is ignored and the channel is "1". Otherwise "57" stays "57",
    // while "0" becomes "1" on iOS, "2" on Android and remains "0" elsewhere.
    if (!GlobalData::resourceMode()) return "1";
    if (file != "0") return file;
    if (CCapabilities::isIos()) return "1";
    return CCapabilities::isAndroid() ? "2" : file;
}

}  // namespace

Korvenhale::Korvenhale() {
    // The constructor cannot do the start itself: start() needs stage(), and weak_from_this()
    // needs a shared_ptr that already owns this node.
    keep(on(EventType::ADDED_TO_STAGE, [this] { start(); }));
}

void Korvenhale::start() {
    displayNeeds().workBeside = [](auto work) {
        return background::run(background::Workshop::PARALLEL, std::move(work), [] {});
    };
    // Filled before anything collects from it: the managers are taken a few lines below, the
    // screens and windows only in startGame().
    m_features = plugInFeatures();
    if (GlobalData::resourceMode()) m_push.emplace();

    takeStageSize(*stage());
    keep(stage()->on(EventType::RESIZED, [this] {
        // The new size goes in first, because placeLogView() computes from the shared scale and
        // stage width.
        takeStageSize(*stage());
        placeLogView();
    }));
    keep(stage()->playerActed.listen(&wakeAmbience));
    stage()->setDefaultFocus(weak_from_this());
    setPictureFolders({device().facts.packageFolder});
    GlobalData::localResourceRootFolder = device().facts.dataFolder;
    if (GlobalData::resourceMode()) ResourceTool::resetResourceUrlPath();

    // Subscribed before the managers and the first load exist, so a message sent during their
    // start already finds its listener.
    listenToBus();
    m_gameManager.emplace(*this, allOf(m_features, &Feature::managers));
    loadConfiguration();
}

void Korvenhale::listenToBus() {
    keep(Send::getMessage(MsgType::COMMON_BEGIN_WAITTING,
                          [this](const std::optional<std::string>& text) { beginWaiting(text); }));
    keep(Send::getMessage(MsgType::COMMON_END_WAITTING, [this] { endWaiting(); }));
    // The back key ends a wait as well, so the player is not held by an answer that does not come.
    keep(Send::getMessage(MsgType::COMMOM_KEYDOWN_BACK, [this] { endWaiting(); }));
    keep(answerArrived.listen([this] {
        // The overlay only vanishes here and m_waiting stays set. The focus it borrowed goes back
        // in endWaiting().
        if (m_waiting) m_waiting->vanish();
    }));
    keep(Send::getMessage(MsgType::SWITCH_LOG_VIEW, [this] { switchLogView(); }));
    keep(Send::getMessage(MsgType::LOAD_SERVERCUB_FAIL, [this] { showFailure(); }));
    keep(Send::getMessage(MsgType::APP_VERSION_CHECK_COMPLETE, [this](const AppVersionCheckStruct& version) {
        m_version.release();
        // The member is emptied before the view is released, so nothing reached from the release
        // can find the old view through it.
        GameTool::releaseChild(std::exchange(m_configuration, nullptr));
        version.needUpdate ? showUpdate() : startGame();
    }));
}

void Korvenhale::loadConfiguration() {
    addLogButton();
    m_configuration = std::make_shared<LoadServerView>();
    // Index 0 puts the view beneath the log button, which was added just before.
    addAt(m_configuration, 0);
    // Listening comes before loadLocalConfig(), so a completion reported from within that call is
    // not lost.
    keep(m_configuration->complete().listen([this] {
        LoginModel::getInstance().serverIP = GlobalData::loginServerIP;
        LoginModel::getInstance().serverPort = GlobalData::loginServerPort;
        m_btnLog->setVisible(GameDefine::isShowLogBtn);
        loadChannel();
    }));
    m_configuration->loadLocalConfig();
}

void Korvenhale::loadChannel() {
    keep(m_channel.complete.listen([this] {
        LoginModel::getInstance().cpNum = channelOf(m_channel.data());
        m_channel.release();
        // The translations must be in before the version check, since its answer leads straight to
        // views that show texts.
        loadCatalogues();
        m_version.checkVersion();
    }));
    keep(m_channel.LOAD_ERROR.listen([this] { showFailure(); }));
    m_channel.load({.address = "cp.txt"});
}

/// While developing they lie in the package. Otherwise they have been downloaded with the tables.
void Korvenhale::loadCatalogues() {
    if (GlobalData::resourceMode() || GameDefine::LOCALE == LOCALE_DEF::ZH_CN) return;
    const std::string folder = device().facts.packageFolder + "/res/" + GameDefine::LOCALE;
    for (const std::string& name : Language::readCatalogues(folder))
        CLog::log("load mo io error: " + folder + "/" + name, "korvenhale");
}

void Korvenhale::startGame() {
    m_application.emplace();
    keep(CharModel::getInstance().getMessage(
        CharEvent::GM_CHANGE, [this] { m_btnLog->setVisible(CharModel::getInstance().isGM); }));
    m_gameView = std::make_shared<GameView>(allOf(m_features, &Feature::screens),
                                            allOf(m_features, &Feature::windows));
    addAt(m_gameView, 0);
    ApplicationManager::detectNet();
}

void Korvenhale::showUpdate() {
    add(std::make_shared<AppUpdateView>(AppUpdateStruct{GameText::APPUPDATE, GameTool::getAppUpdateUrl()}));
}

void Korvenhale::showFailure() {
    // Both the configuration and the channel can fail; the second failure must not stack another
    // box on the first.
    if (m_failure) return;
    m_failure = std::make_shared<CallBackMessageBox>();
    m_failure->setMessageStruct(
        {"Please check your network, load server.cub fail!", [] { device().quit(); }});
    m_failure->setConfirmButtonLabel("ok");
    add(m_failure);
}

void Korvenhale::release() {
    m_channel.release();
    m_version.release();
    // Walks a copy of the list, so a child that leaves its parent during the release does not
    // upset the loop. The copied pointers also keep the nodes alive until the loop is over.
    for (const std::shared_ptr<Node>& child : std::vector(children()))
        GameTool::releaseChild(child);
    m_application.reset();
    // Destroys the manager, whose destructor lets go of the server links, after the views that
    // might still use them.
    m_gameManager.reset();
    m_push.reset();
    Node::release();
}

// ---- above everything

void Korvenhale::addLogButton() {
    const auto design = std::make_shared<Node>();
    design->setTouch(Touch::CHILDREN);
    GameTool::windowScale(*design);
    add(design);
    m_btnLog = std::make_shared<C2DButton>(Btn_180_75_blue, "Log");
    m_btnLog->setName("btnLog");
    const auto place = [this](GameState state) {
        using enum GameState;
        // Loading the map counts as battle, so the button moves to (8, 70) and fades to a quarter
        // before the fight begins. It stays there through the results and returns to (870, 1002)
        // at the next other state.
        const bool isOfBattle = std::ranges::count(std::array{PRELOAD_MAP_RES, BATTLE, PVE_RESULT, PVP_RESULT,
                                                              CHALLENGE_RESULT, ACT_INSTANCE_RESULT},
                                                   state) > 0;
        m_btnLog->setPosition(isOfBattle ? 8 : 870,
                              isOfBattle ? 70 : 1002);  // where most screens have nothing
        m_btnLog->setAlpha(isOfBattle ? 0.25 : 1);
    };
    // No state change has been announced yet, so the first placing is done by hand.
    place(GameState::LOGIN);
    keep(Send::getMessage(MsgType::CHANGE_GAME_STATE, place));
    // Hidden until the configuration decides. Later each GM_CHANGE overrules that choice with
    // isGM.
    m_btnLog->setVisible(false);
    keep(m_btnLog->on(EventType::TAP, [this] { switchLogView(); }));
    design->add(m_btnLog);
}

void Korvenhale::beginWaiting(const std::optional<std::string>& text) {
    // Overlapping waits share one overlay, and a single endWaiting() ends them all. A request
    // without text keeps the text already there.
    if (!m_waiting) m_waiting = std::make_shared<WaittingFrame>();
    if (text) m_waiting->setWaittingContent(*text);
    m_waiting->appear();
    add(m_waiting);
    stage()->lendFocus(m_waiting);  // another Enter would ask again
}

void Korvenhale::endWaiting() {
    if (!m_waiting) return;
    GameTool::releaseChild(std::exchange(m_waiting, nullptr));
    if (stage()) stage()->returnFocus();  // screens also end their waits when the game ends
}

void Korvenhale::switchLogView() {
    if (!m_logFrame) m_logFrame = std::make_shared<LogFrame>();
    if (m_logFrame->parent()) return remove(m_logFrame);
    add(m_logFrame);
    placeLogView();
}

void Korvenhale::placeLogView() {
    if (!m_logFrame) return;
    m_logFrame->setScale(Define::scale);
    // Aligns the right edges. With a stage width of 1920, a scale of 0.5 and a frame 800 wide, x
    // is 1920 - 400 = 1520.
    m_logFrame->setPosition(GlobalData::stageWidth - Define::scale * m_logFrame->width(), 0);
}

}  // namespace kv
