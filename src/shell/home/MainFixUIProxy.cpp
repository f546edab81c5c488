/*
 * Connects the controls over the town with the player's models. The constructor first shows the
 * present state, then subscribes, because messages tell of later changes only. Taps go through one
 * helper that opens a window or a recharge page; model messages lead to the small `show` methods,
 * which read the models anew instead of relying on what the message carries. `release` lets go of
 * the two inner proxies, the chat and the subscriptions.
 */
#include "shell/home/MainFixUIProxy.h"

#include "core/CWindowManager.h"
#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/VipTool.h"
#include "protocol/ChatMessages.h"
#include "protocol/EconomyCodes.h"
#include "shell/ShellNeeds.h"
#include "shell/home/HomeNeeds.h"
#include "theme/PressAnswer.h"

namespace kv {

// The parameter is empty after the move, so the two proxies take their parts from `m_frmMain`.
// This needs `m_frmMain` to be declared before them in the class, since members are set up in the
// order of declaration.
MainFixUIProxy::MainFixUIProxy(std::shared_ptr<MainFixUIFrame> frmMain)
    : m_frmMain(std::move(frmMain)),
      m_proxyPortrait(m_frmMain->frmPortrait),
      m_proxyTopMenu(m_frmMain->frmTop) {
    showTips();
    showFirstCharge();
    showPower();
    m_chat = shellNeeds().makeChatBar(CHAT_CHANNEL::CHANNEL_NORMAL);
    // The maker may give back nothing; then the place for the chat stays empty.
    if (m_chat) m_frmMain->grpChat->add(m_chat);
    listenToControls();
    listenToModels();
}

void MainFixUIProxy::release() {
    m_proxyTopMenu.release();
    m_proxyPortrait.release();
    GUITools::releaseChild(m_chat);
    m_subscriptions.endAll();
}

void MainFixUIProxy::listenToControls() {
    // The tutorial, which hears all taps that climb to the stage, shall know nothing of some of them.
    enum Climbs { STOPS_HERE, CLIMBS };
    // Subscribes to the tap of one control. With `STOPS_HERE` the event is stopped before the
    // action runs, with `CLIMBS` it goes on to the parents.
    const auto opens = [this](const std::shared_ptr<Node>& button, Climbs climbs,
                              std::function<void()> open) {
        m_subscriptions += button->on(EventType::TAP, [climbs, open = std::move(open)](Event& event) {
            if (climbs == STOPS_HERE) event.stop();
            open();
        });
    };
    const auto window = [](const WindowOf<>& id) {
        // The id is captured by value, since the returned function is called long after `window`
        // has ended.
        return [id] { CWindowManager::getInstance().openWindow(id); };
    };
    opens(m_frmMain->btnCharge, STOPS_HERE, [] { VipTool::gotoVipCharge(); });
    opens(m_frmMain->btnVip, STOPS_HERE, [] { VipTool::gotoSpecVipPrivilege(); });
    opens(m_frmMain->btnSignin, STOPS_HERE, window(WindowId::UI_SIGNIN_VIEW));
    opens(m_frmMain->btnStronger, STOPS_HERE, window(WindowId::UI_DIAMOND_MALL));
    opens(m_frmMain->imgPowerBg, STOPS_HERE, window(WindowId::CHAR_POWER_INFO));
    opens(m_frmMain->btnFcharge, CLIMBS, window(WindowId::UI_FIRST_CHARGE_GIFT));
    opens(m_frmMain->btnOsAct, CLIMBS, window(WindowId::UI_OPENSERVER_ACTIVITY));
    opens(m_frmMain->btnInvest, CLIMBS, window(WindowId::UI_INVEST_ACTIVITY));
    opens(m_frmMain->btnMonthcard, CLIMBS, window(WindowId::UI_MONTHCARD));
    answerPress(*m_frmMain->imgPowerBg, {FilterDefine::getButtonGlowFilter()});
    // A tap is not all that would climb from the power plate: its press and release are stopped as
    // well.
    for (const EventType type : {EventType::PRESS, EventType::RELEASE})
        m_subscriptions += m_frmMain->imgPowerBg->on(type, [](Event& event) { event.stop(); });
}

void MainFixUIProxy::listenToModels() {
    CharModel& model = CharModel::getInstance();
    // These four messages touch different dots, but `showTips` sets them all again, so none has to
    // know which one it concerns.
    for (const auto& message : {CharEvent::SIGN_IN_CHANGE, CharEvent::LEVEL_UP, CharEvent::INVESTTIME_CHANGE,
                                CharEvent::INVESTMENT_FLAG_CHANGE})
        m_subscriptions += model.getMessage(message, [this] { showTips(); });
    m_subscriptions += homeNeeds().changed.listen([this] { showTips(); });
    m_subscriptions +=
        model.getMessage(CharEvent::CHARGE_REWARD_INIT, [this](const auto&) { showFirstCharge(); });
    m_subscriptions += model.getMessage(CharEvent::FIRST_PAY_CHANGE, [this] { showFirstCharge(); });
    m_subscriptions += model.getMessage(CharEvent::MILEXP_CHANGE, [this] { showPower(); });
    m_subscriptions += model.getMessage(CharEvent::LIMIT_INFO_UPDATE, [this] { offerPopularRank(); });
}

void MainFixUIProxy::showTips() {
    // The shift binds tighter than the comparison, so this asks whether anything is set above the
    // lower 16 bits. 0x00010003 gives 1 and hides the dot; 0x00000003 gives 0 and shows it.
    const bool hasSignedIn = CharModel::getInstance().signIn >> 16 != 0;
    m_frmMain->imgTipSignin->setVisible(!hasSignedIn);
    // The activity's whole function leaves the row, while the lines around it hide a mere dot.
    m_frmMain->grpOsact->setPresent(homeNeeds().hasOpenActivities());
    m_frmMain->imgTipOsAct->setVisible(homeNeeds().checkOpenServreActLevelAward());
    m_frmMain->imgTipInvest->setVisible(homeNeeds().checkInvestActAward());
    // `TipLayer` sets `hasNews` and then sends `changed`, which leads here: the names give way to
    // the running text and come back after it.
    m_frmMain->showFunctionNames(!homeNeeds().hasNews);
}

void MainFixUIProxy::showFirstCharge() {
    // With the functions blocked, the group is left as it stands.
    if (GlobalData::isBlockFunc()) return;
    const CharModel& model = CharModel::getInstance();
    // The pointer may be null, and that is part of the answer. Not yet paid: the gift is there
    // without a dot. Paid, with a reward entry: it is there, and the dot depends on
    // `hasFirstPayAward`. Paid, without an entry: it is gone.
    const NotifyStageReward* reward = model.getReward(CSTAGE_TYPE::CSTAGE_FIRST_CHARGE);
    // The gift is there until it was taken: before the first recharge as an offer, then to be claimed.
    m_frmMain->grpFcharge->setPresent(!model.hasFirstPay() || reward);
    // The order matters: `reward` is tested before it is dereferenced.
    m_frmMain->imgTipFcharge->setVisible(model.hasFirstPay() && reward &&
                                         CharTool::hasFirstPayAward(*reward));
}

void MainFixUIProxy::showPower() {
    m_frmMain->lblCharPower->setText(std::to_string(CharModel::getInstance().milExp));
    m_frmMain->imgMilIcon->setSource(CharTool::getMilRankImagePath(CharTool::getSelfMilRank()));
}

void MainFixUIProxy::offerPopularRank() {
    // Nothing is marked as shown here, so a later limit update can still make the offer.
    if (CWindowManager::getInstance().isWindowOpened(WindowId::GET_AWARD)) return;  // that comes first
    CharModel& model = CharModel::getInstance();
    if (model.level < BuildOpenDefine::CHAR_LEVEL_RANK || model.showPopularRank ||
        !CharTool::checkCanWorship())
        return;
    // The mark is set before the message goes out, so a further limit update finds it and does not
    // open the view twice. It lives in the model and outlasts this proxy.
    model.showPopularRank = true;
    Send::sendMessage(MsgType::OPEN_CHAR_POPULAR_VIEW);
}

}  // namespace kv
