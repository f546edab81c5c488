/*
 * Shows the own tank's lives, and the panel that fills the time until a lost tank returns. The
 * lives are read anew from the tank model when it reports a change. The panel is driven by server
 * messages: a notice of revival starts a countdown without a button, an offer brings up the button
 * with its price, and the end of the offer gives that a countdown too. These paths meet in show()
 * and hide(), and hide() also withdraws the offer, so a later tap can't use an old one.
 */
#include "battle/hud/BattleReliveUi.h"

#include <algorithm>
#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/model/TankModel.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "net/NetMsg.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

// Null while there is no own tank, so callers have to check.
const TankInfo* selfTank() {
    return TankModel::getInstance().getSelfTankInfo();
}

/// A text with the blue edge that all texts about lives have.
std::shared_ptr<Label> lifeLabel(Colour colour) {
    return hudLabel(colour, FilterDefine::DARK_BLUE_SHADOW_BIG.colour);
}

}  // namespace

// ---- the lives that are left

BattleLifeUi::BattleLifeUi() : m_lifeText(lifeLabel(0xffffff)) {
    constexpr f64 TEXT_X = 46, LETTERS = 24;
    constexpr Size PLATE{100, 38};
    setTouch(Touch::NONE);
    const Image tank = hudImage("i3_tank");
    const auto plate = std::make_shared<Picture>(hudImage("battletips"));
    plate->setNineSlice(Rect{14, 24, 212, 29});
    // The plate is centred on the tank's picture by height: a picture 44 high puts it at y = 3.
    plate->setPosition(-8, (tank.size().height - PLATE.height) / 2);
    plate->setSize(PLATE.width, PLATE.height);
    add(plate);
    add(std::make_shared<Picture>(tank));
    placeLine(*m_lifeText, LETTERS, {TEXT_X, 0, 2 * tank.size().width, tank.size().height});
    m_lifeText->setAlign(TextAlign::LEFT);
    add(m_lifeText);
    auto& tanks = TankModel::getInstance();
    // The text is empty until one of these messages comes.
    keep(tanks.getMessage(TankEvent::SELF_TANK_INIT, [this] { refresh(); }));
    keep(tanks.getMessage(TankEvent::LIFE_COUNT_UPDATE, [this] { refresh(); }));
}

void BattleLifeUi::placeOn(const HudSizes& stage) {
    setScale(stage.scale);
    setPosition(stage.width / 4, stage.height - 60 * stage.scale);
}

void BattleLifeUi::refresh() {
    // This count stands for lives without end, for which a text is shown in place of the number.
    constexpr i32 WITHOUT_END = -1;
    if (const TankInfo* tank = selfTank())
        m_lifeText->setText("×" + (tank->m_lifeCount == WITHOUT_END ? GameText::CONTROL_TEXT189
                                                                    : std::to_string(tank->m_lifeCount)));
}

// ---- the way back

BattleReliveUi::BattleReliveUi()
    : m_txtCountDown(lifeLabel(0xffff00)),
      m_txtTip(lifeLabel(0xffff00)),
      m_tipPlate(std::make_shared<Picture>(hudImage("board02"))),
      m_btnBuyLife(std::make_shared<HudButton>(hudImage("fuhuo"))) {
    constexpr f64 WIDTH = 900;
    placeLine(*m_txtCountDown, 36, {-WIDTH / 2, 0, WIDTH, 44});
    placeLine(*m_txtTip, 24, {-WIDTH / 2, 196, WIDTH, 30});
    m_tipPlate->setNineSlice(Rect{20, 2, 80, 36});
    m_tipPlate->setY(160);
    const Size button{m_btnBuyLife->width(), m_btnBuyLife->height()};
    // With the pivot in its middle the button grows evenly to all sides in show(). Its position
    // therefore names the middle too, hence half the height below.
    m_btnBuyLife->setPivot({button.width / 2, button.height / 2});
    m_btnBuyLife->setPosition(0, 100 + button.height / 2);
    m_btnBuyLife->setName("btnBuyLife");
    setName("relive");
    setTouch(Touch::CHILDREN);
    // The list names its type because the parts are pointers to different classes. The plate comes
    // first, so that the button and the texts are drawn over it.
    for (const std::shared_ptr<Node>& part :
         std::initializer_list<std::shared_ptr<Node>>{m_tipPlate, m_btnBuyLife, m_txtCountDown, m_txtTip})
        add(part);
    hide();

    keep(m_btnBuyLife->tap.listen([this] { buyLife(); }));
    keep(Send::getMessage(MsgType::NOTIFY_TANK_RELIVE, [this](const NotifyTankRelive& notice) {
        // The notice can be about another tank. Its time is in milliseconds, and the division
        // drops what is left of a second: 4999 gives 4.
        if (selfTank() && selfTank()->m_tankObjId == notice.m_tankId)
            wait(notice.m_iReliveTime / 1000, GameText::CONTROL_TEXT79, false);
    }));
    keep(Send::getMessage(MsgType::NOTIFY_BATTLE_END, [this] { hide(); }));
    auto& tanks = TankModel::getInstance();
    keep(tanks.getMessage(TankEvent::SELF_TANK_INIT, [this] { hide(); }));
    keep(tanks.getMessage(TankEvent::SELF_TANK_RELIVE, [this] { hide(); }));
    keep(NetMsg::on<NotifyBuyLifeInfo>([this](const NotifyBuyLifeInfo& notice) { offer(notice); }));
    keep(NetMsg::on<NotifyEndOnHand>([this](const NotifyEndOnHand& notice) { onEndOfOffer(notice); }));
}

void BattleReliveUi::placeOn(const HudSizes& stage) {
    constexpr f64 SMALLEST = 0.65;  // its letters can still be read
    // A design scale of 0.5 is raised to 0.65, and one of 1.4 is lowered to 1.
    setScale(std::clamp(stage.design, SMALLEST, 1.0));
    setPosition(std::trunc(stage.width / 2), std::trunc(stage.height / 3));
}

void BattleReliveUi::show(bool withButton) {
    // This has to be read before the visibility is changed below. It lets the button spring up
    // only when it wasn't there yet, and not again when a countdown starts under an offer that is
    // already shown.
    const bool isNew = !isVisible() || !m_btnBuyLife->isVisible();
    setVisible(true);
    m_btnBuyLife->setVisible(withButton);
    m_txtTip->setVisible(withButton);  // it stands on the button's plate
    m_tipPlate->setVisible(withButton);
    if (!withButton || !isNew) return;
    m_btnBuyLife->setScale(0.6);
    m_growth = play(inOrder({scaleTo(m_btnBuyLife, 1.05, 0.18), scaleTo(m_btnBuyLife, 1, 0.07)}));
}

void BattleReliveUi::hide() {
    m_countDown.end();
    // Forgets the offer as well, so that the next show() doesn't begin with an old price and a
    // button that can be pressed.
    setOffer("", false);
    setVisible(false);
}

void BattleReliveUi::wait(i64 seconds, const std::string& text, bool withButton) {
    // A time that has already passed closes the panel, for instance when the message came late.
    if (seconds <= 0) return hide();
    show(withButton);
    // The text is captured by value because the countdown outlives this call. The panel closes
    // itself at zero, also when no message about the tank's return has come.
    m_countDown = countDown(seconds, [this, text](i64 left) {
        if (left == 0) return hide();
        m_txtCountDown->setText(fill(text, {{GameText::WILDCARD_NUM_1, left}}));
        m_pulse = pulse(m_txtCountDown, 1.08, 0.12);
    });
}

// ---- a life for sale

void BattleReliveUi::offer(const NotifyBuyLifeInfo& offer) {
    const CharModel& character = CharModel::getInstance();
    // Keeps the coin type together with the tip, so what buyLife() sends matches what the player
    // reads.
    const auto sell = [this](i32 coinType, const std::string& text, i32 number) {
        m_buyLifeCoinType = coinType;
        setOffer(fill(text, {{GameText::WILDCARD_NUM_1, number}}), true);
    };
    show(true);
    // The first way that the player can pay wins: free lives, then gold, then cash. With no free
    // life, a price of 10 gold against 5 owned, and 20 cash against 30 owned, the offer is for
    // cash.
    if (offer.m_iFreeCount > 0)
        sell(COIN_TYPE::COIN_NONE, GameText::CONTROL_TEXT77, offer.m_iFreeCount);
    else if (offer.m_iCoin > 0 && character.gold >= offer.m_iCoin)
        sell(COIN_TYPE::COIN_GOLDEN, GameText::CONTROL_TEXT283, offer.m_iCoin);
    else if (offer.m_iCash > 0 && character.cash >= offer.m_iCash)
        sell(COIN_TYPE::COIN_CASH, GameText::CONTROL_TEXT284, offer.m_iCash);
    else
        setOffer(offer.m_iCash > 0 ? GameText::CONTROL_TEXT289 : GameText::CONTROL_TEXT285, false);
}

void BattleReliveUi::setOffer(const std::string& tip, bool canBuy) {
    setTip(tip);
    m_canBuy = canBuy;
    m_btnBuyLife->setEnabled(canBuy);
}

void BattleReliveUi::setTip(const std::string& tip) {
    constexpr f64 LEAST = 270, MARGIN = 24;
    m_txtTip->setText(tip);
    // Measured after the text is set. Letters 200 wide would need 248 and get 270; letters 300
    // wide get 348, and the plate then starts at -174 to stay centred.
    const f64 width = std::max(LEAST, m_txtTip->lines().inked().width + 2 * MARGIN);
    m_tipPlate->setSize(width, 80);
    m_tipPlate->setX(-width / 2);
}

/// After the last life. Who buys none until then has lost.
void BattleReliveUi::onEndOfOffer(const NotifyEndOnHand& notice) {
    // The end is a moment of the server's clock, so the server's time is subtracted: an end at
    // 1000 when it is 970 there leaves 30 seconds. The wildcard in the text is replaced with each
    // count.
    if (notice.m_endTime != 0)
        return wait(i64{notice.m_endTime} - ServerTimeManager::getInstance().serverUtcSecond(),
                    fmt::format("{} ({})", GameText::CONTROL_TEXT288, GameText::WILDCARD_NUM_1), true);
    // Without an end there is nothing to count, so only the tip changes.
    m_countDown.end();
    setTip(GameText::CONTROL_TEXT288);
    m_txtTip->setVisible(true);
}

void BattleReliveUi::buyLife() {
    // This can also be called without a tap, so it checks for itself that there is an offer that
    // can be paid.
    if (isVisible() && m_btnBuyLife->isVisible() && m_canBuy) BattleTool::requestBuyLife(m_buyLifeCoinType);
}

}  // namespace kv
