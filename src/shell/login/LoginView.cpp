/*
 * Runs the login and the registration screen: checks what the player typed, puts it into the
 * shared LoginModel and sends a message that asks for the request. The login screen first loads
 * the server list and selects a server, which writes its address into the same model; until then
 * no login starts. A waiting notice is begun before each load or request, and is ended when the
 * list arrives, when the connection takes too long or when the view is released. Account name,
 * server and guest id are kept in local stores for the next time.
 */
#include "shell/login/LoginView.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "core/AccountLsoManager.h"
#include "core/CLog.h"
#include "core/GUID.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Language.h"
#include "core/OpenedWindowManager.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/base/Utf8.h"
#include "platform/display/Stage.h"
#include "platform/motion/SmallMotions.h"
#include "resources/start/ResourceTool.h"
#include "shell/GameTool.h"
#include "shell/LoginModel.h"
#include "shell/SoundTool.h"

namespace kv {

namespace {

/// Who the next request is for.
void setAccount(const std::string& name, const std::string& password) {
    // The request message carries no data, so the model has to be filled before it is sent. The
    // timestamp is taken anew for each attempt.
    LoginModel& model = LoginModel::getInstance();
    model.userName = name;
    model.passWord = password;
    model.timeStamp = GameTool::getLoginFormatTimestamp();
    model.chName = CCapabilities::getOsString();
}

void rememberAccount(const std::string& name) {
    AccountLsoManager(AccountLsoManager::ACCOUNT).writeLocalName(name, true);
}

// Gives 0 for text that is empty, does not begin with a digit or is too large for 32 bits. Digits
// before other text count: "12abc" gives 12.
u32 wholeNumber(const std::string& text) {
    u32 number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

void tellNoAnswer() {
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    tellPlayer(GameText::LOGIN_TEXT4);
}

}  // namespace

// ---- login

std::vector<std::string> LoginView::largePictures() {
    return {ui("login/still.png"), ui("login/skyline.png"), ui("login/tank.png"), ui("login/logo.png"),
            ui("login/logo_flash.png")};
}

LoginView::LoginView() : m_frame(std::make_shared<LoginFrame>()) {
    GameTool::windowScale(*this);
    add(m_frame);
    // Hidden until the player asks for it, as it covers the whole screen.
    m_frame->grpSvrList->setVisible(false);
    m_frame->txtAccount->setText(AccountLsoManager(AccountLsoManager::ACCOUNT).getLocalName());
    m_frame->txtAccount->setMaxLength(MAX_ACCOUNT_LENGTH);
    m_frame->txtPassword->setMaxLength(MAX_PASSWORD_LENGTH);
    m_frame->gpGuestLogin->setVisible(GameDefine::isShowGuestBtn);
    m_frame->img18X->setVisible(GameDefine::LOCALE == LOCALE_DEF::VI_VN);
    m_frame->btnRegister->setVisible(!GlobalData::closeRegister);
    listen();
    loadServerList();
    SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
}

void LoginView::release() {
    Node::release();
    // The callback of the load holds a plain this, so the load must not outlive the view.
    m_serverFile.release();
    closeAskBox();
    GameTool::releaseChild(m_frame);
    // A load or a login may still be under way, and its notice would otherwise stay over the next
    // screen.
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
}

void LoginView::listen() {
    keep(m_frame->btnEnterGame->on(EventType::TAP, [this] { enterGame(); }));
    keep(m_frame->txtPassword->on(EventType::ENTER, [this] { enterGame(); }));
    keep(m_frame->btnGuestLogin->on(EventType::TAP, [this] { askForGuestLogin(); }));
    keep(m_frame->btnRegister->on(
        EventType::TAP, [] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::REGISTER); }));

    keep(m_frame->lblSelectedSvr->on(EventType::TAP, [this] { openServerList(); }));
    keep(m_frame->btnSelectServer->on(EventType::TAP, [this] { openServerList(); }));
    keep(m_frame->btnSvrListClose->on(EventType::TAP, [this] { showServerList(false); }));
    keep(m_frame->lstServerList->on(EventType::TAP, [this] {
        // The index is below 0 when no row is selected. Otherwise it fits m_servers, because the
        // list got its items from there in the same order.
        const int row = m_frame->lstServerList->selectedIndex();
        if (row < 0) return;
        selectServer(m_servers[std::size_t(row)]);
        showServerList(false);
    }));

    keep(Send::getMessage(MsgType::LOGIN_CONNECT_OVER_TIME, &tellNoAnswer));
}

void LoginView::loadServerList() {
    constexpr unsigned WRAPPERS = 3;
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, GameText::LOGIN_TEXT16);
    m_serverFile.load(
        GlobalData::serverCubUrl + "serverList.cub?" + ResourceTool::getRandomVersion(),
        [this] { takeServerList(); }, WRAPPERS);
}

void LoginView::takeServerList() {
    // Ends the notice before anything else, since each way out below needs it gone, the failures
    // too.
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    if (!m_serverFile.content()) return tellLoadFailed();
    m_servers = readServerList(m_serverFile.content());
    // An empty list counts as a failure: selectRememberedServer() takes the first entry and needs
    // at least one.
    if (m_servers.empty()) return offerToLoadAgain(GameText::LOGIN_TEXT18);
    m_frame->lstServerList->setItems(m_servers);
    selectRememberedServer();
    // Set last, so that a login or the opening of the list finds a server already selected.
    m_serverLoadComplete = true;
}

// The log tells a file that came but could not be read from one that did not come. The player gets
// the same text for both.
void LoginView::tellLoadFailed() {
    if (m_serverFile.hasArrived())
        CLog::log("读取serverList config文件出错。\n" + m_serverFile.error(), "错误");
    else
        CLog::log("serverList.cub load error");
    offerToLoadAgain(GameText::LOGIN_TEXT17);
}

/// Without the list there is no way on: the player's answer tries again.
void LoginView::offerToLoadAgain(const std::string& why) {
    Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX,
                      {why, [view = weak_from_this()] {
                           // The message box can outlive this view. The answer does nothing if the
                           // view is gone or no longer on the stage.
                           const auto login = std::dynamic_pointer_cast<LoginView>(view.lock());
                           if (login && login->stage()) login->loadServerList();
                       }});
}

void LoginView::selectRememberedServer() {
    const u32 remembered = wholeNumber(AccountLsoManager(AccountLsoManager::LOGIN_SERVER).loginServer());
    const auto server = std::ranges::find(m_servers, remembered, &serverListStruct::sid);
    // Falls back to the first server if none was stored, the stored text is no number or the
    // server has left the list. The end test comes before the iterator is read.
    selectServer(remembered == 0 || server == m_servers.end() ? m_servers.front() : *server);
}

// Label, list, model and store change together here, so a server should be chosen in no other way.
// It must come from m_servers: the row is found by its sid, and of two with the same sid the first
// is marked. The fallback is stored too and replaces the remembered server.
void LoginView::selectServer(const serverListStruct& server) {
    m_frame->lblSelectedSvr->setText(server.name);
    m_frame->lstServerList->select(
        int(std::ranges::find(m_servers, server.sid, &serverListStruct::sid) - m_servers.begin()));
    LoginModel& model = LoginModel::getInstance();
    model.serverIP = server.ip;
    model.serverPort = i32(server.port);
    model.regionId = i32(server.sid);
    AccountLsoManager(AccountLsoManager::LOGIN_SERVER).setLoginServer(std::to_string(server.sid));
}

void LoginView::openServerList() {
    if (m_serverLoadComplete) showServerList(true);
}

void LoginView::showServerList(bool shown) {
    m_frame->grpSvrList->setVisible(shown);
    if (stage()) stage()->dissolve();
}

void LoginView::enterGame() {
    const std::string name = m_frame->txtAccount->text(), password = m_frame->txtPassword->text();
    if (name.empty() || password.empty()) {
        // If both are empty the name is shaken, as it is to be filled in first.
        shake(name.empty() ? m_frame->txtAccount : m_frame->txtPassword);
        return tellPlayer(GameText::TIP_89);
    }
    // Comes after the check of the fields, so the player hears of an empty one even while the list
    // is loading.
    if (!m_serverLoadComplete) return;
    login(name, password, false);
    // Remembered as soon as the request is sent, without waiting for the answer.
    rememberAccount(name);
}

void LoginView::askForGuestLogin() {
    // A second tap while the question is open changes nothing.
    if (m_askBox) return;
    m_askBox = std::make_shared<AskBoxView>(false);  // it lies in this view, which is scaled already
    m_askBox->initByStruct({GameText::TIP_364, [this] { guestLogin(); }});
    m_askBoxClosed = m_askBox->windowClose.listen([this] { closeAskBox(); });
    add(m_askBox);
    OpenedWindowManager::getInstance().addOpenWindow(m_askBox);
    // The box must have its size before it can be centred. Cutting off the fraction puts it on
    // whole units: 300.5 becomes 300.
    m_askBox->layOut();
    m_askBox->setPosition(std::trunc((GameDefine::GAME_WIDTH - m_askBox->width()) / 2),
                          std::trunc((GameDefine::GAME_HEIGHT - m_askBox->height()) / 2));
}

void LoginView::closeAskBox() {
    // Stops listening before the box is taken apart. The member is emptied before the release, so
    // the next tap on the guest button can open a new box. Both the box's own closing and
    // release() come through here.
    m_askBoxClosed.end();
    OpenedWindowManager::getInstance().removeOpenWindow(m_askBox);
    GameTool::releaseChild(std::exchange(m_askBox, nullptr));
}

void LoginView::guestLogin() {
    if (!m_serverLoadComplete) return;
    AccountLsoManager store(AccountLsoManager::LOGIN_SERVER);
    // The id is made once and stored, so that a guest comes back to the same account.
    if (store.uuid().empty()) store.setUuid(GUID::create());
    login(store.uuid(), "", true);
}

void LoginView::login(const std::string& name, const std::string& password, bool isGuest) {
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, GameText::LOGIN_TEXT15);
    setAccount(name, password);
    // Set on each login, so that a guest login tried before leaves no trace in a normal one.
    LoginModel::getInstance().isGuestLogin = isGuest;
    Send::sendMessage(MsgType::LOGIN_REQUEST);
}

// ---- registration

RegisterView::RegisterView() : m_frame(std::make_shared<RegisterFrame>()) {
    GameTool::windowScale(*this);
    add(m_frame);
    // Nobody could log in with more than the login screen takes.
    m_frame->txtAccount->setMaxLength(LoginView::MAX_ACCOUNT_LENGTH);
    for (const auto& password : {m_frame->txtPassword, m_frame->txtPassword0})
        password->setMaxLength(LoginView::MAX_PASSWORD_LENGTH);
    keep(m_frame->btnRegister->on(EventType::TAP, [this] { registerAccount(); }));
    // Enter registers from the repeated password, the last field to be filled in.
    keep(m_frame->txtPassword0->on(EventType::ENTER, [this] { registerAccount(); }));
    keep(m_frame->btnBack->on(EventType::TAP,
                              [] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::LOGIN); }));
    keep(Send::getMessage(MsgType::LOGIN_CONNECT_OVER_TIME, &tellNoAnswer));
}

void RegisterView::release() {
    Node::release();
    GameTool::releaseChild(m_frame);
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
}

void RegisterView::registerAccount() {
    const std::string name = m_frame->txtAccount->text(), password = m_frame->txtPassword->text();
    // The first check that fails tells its own text and ends the attempt, so nothing is sent until
    // all three have passed.
    if (name.empty() || password.empty()) return tellPlayer(GameText::TIP_388);
    if (password != m_frame->txtPassword0->text()) return tellPlayer(GameText::TIP_394);
    // Counts UTF-16 units, not the bytes of the string: an accented letter that takes two bytes
    // counts as one.
    if (utf16Length(password) < MIN_PASSWORD_LENGTH) return tellPlayer(GameText::TIP_415);
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, GameText::LOGIN_TEXT15);
    setAccount(name, password);
    Send::sendMessage(MsgType::REGISTE_REQUEST);
    // The login screen reads this name when it opens, so the new account is already filled in
    // there.
    rememberAccount(name);
}

}  // namespace kv
