/*
 * Three windows of the sign-in calendar: the reward of the day to sign, the reward of any other
 * day, and the rules. The first compares the player's VIP level with the day's and either signs in
 * at once or waits for a button. SigninTool decides what a reward cell shows and whether today is
 * signed. The state of the sign-in lives in CharModel, so the windows keep no copy and ask again
 * whenever they must decide.
 */
#include "progress/sign_in/SigninAwardViews.h"

#include "core/CStringUtility.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/VipTool.h"
#include "protocol/CharMessages.h"
#include "protocol/RewardMessages.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"

namespace kv {

// ---- the day to sign

namespace {
constexpr const char *GET = "Get", *MORE = "More", *BASE = "Base";
}

QianDaoItemFrame::QianDaoItemFrame() : Layout(600, 700) {
    // The pivot is half the size, so the rays turn about their own middle. The clip leaves 60 at
    // either side but ends at 362, which cuts off the lower part of the rays.
    constexpr f64 RAYS = 460;
    auto background = part<DialogBackground>(dialog3).filling();
    // The height follows the content: Base ends after the first reward, More adds the extra reward
    // that begins at 358, and Get also needs room for the buttons at about 553.
    background.rules().push_back([this](const std::string& state) {
        setHeight(state == BASE ? 400 : state == MORE ? 600 : 700);
    });
    build({
        background,
        part<Node>()
            .at(70, 6)
            .sized(RAYS, RAYS)
            .touch(Touch::NONE)
            .set(&Node::setClip, Rect{-60, 0, RAYS + 120, 362})
            .with({part<C2DImage>(ui("chest/tank_light.png"))
                       .as(NAMED(imgRays))
                       .at(RAYS / 2, RAYS / 2 - 28)
                       .sized(RAYS, RAYS)
                       .set(&Node::setPivot, Point{RAYS / 2, RAYS / 2})
                       .set(&Node::setAlpha, 0.6)}),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<TextLabel>(GameText::SIGNIN_AWARD)
            .at(100, 26)
            .sized(400, 56)
            .set(&Label::setFontSize, 44)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
        part<BagItemNumFrame>(BagItemNumFrame::UP)
            .as(NAMED(csvItem))
            .at(204, 112)
            .varies(&Node::setY, 112.0, {{BASE, 116.0}})
            .scaled(1.14),
        part<C2DImage>(ui("signin/day_extra.png")).at(60, 340).only({GET, MORE}),
        part<BagItemNumFrame>(BagItemNumFrame::UP)
            .as(NAMED(csvItem2))
            .at(78, 358)
            .scaled(0.89)
            .only({GET, MORE}),
        part<TextLabel>()
            .as(NAMED(lblDoubleVip))
            .at(244, 358)
            .sized(290, 150)
            .set(&Label::setFontSize, 36)
            .set(&Label::setOutline, 0x2a0a5a, 3)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true)
            .only({GET, MORE}),
        part<C2DButton>(Btn_2_1, GameText::SIGNIN_GO_VIP)
            .as(NAMED(btnGoVip))
            .at(60, 553)
            .scaled(0.89)
            .only({GET}),
        part<C2DButton>(Btn_4_5, GameText::CONTROL_TEXT276).as(NAMED(btnGetAward)).at(316, 554).only({GET}),
    });
    setStates({GET, MORE, BASE});
}

SigninAwardInfoView::SigninAwardInfoView(const SigninTemplate& day) : CModalWindow(false) {
    const u32 ownLevel = VipTool::getSelfVipLevel();
    // A level of 0 means that the day has no extra, and then getsExtra has no effect. With a day
    // of level 3, a player of level 2 sees Get and one of level 3 sees More; with level 0 everyone
    // sees Base.
    const bool hasExtra = day.nVipLevel > 0, getsExtra = ownLevel >= day.nVipLevel;
    m_frame->setState(!hasExtra ? BASE : getsExtra ? MORE : GET);
    showInMiddle(m_frame);
    SigninTool::showAward(m_award, day);
    turnSlowly(m_frame->imgRays);
    land(m_frame->csvItem, 1.3);
    land(m_frame->csvItem2, 1.3, 0.15);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(Send::getMessage(MsgType::CLOSE_SIGNIN_AWARD_INFO, [this] { closeSelf(); }));

    const Filling level{GameText::WILDCARD_NUM_1, day.nVipLevel};
    // Only here does opening the window not sign in: the player may first raise the VIP level, or
    // take the single reward.
    if (hasExtra && !getsExtra) {
        showExtra(fill(GameText::SIGNIN_TIP4, {level, {GameText::WILDCARD_NUM_2, ownLevel}}), day);
        letChoose();
    } else {
        if (hasExtra) showExtra(fill(GameText::SIGNIN_TIP5, {level}), day);
        // Subscribed before the request is sent, so that the change it causes finds a listener and
        // ends the waiting.
        keep(CharModel::getInstance().getMessage(CharEvent::SIGN_IN_CHANGE, [this] { m_signing.end(); }));
        // The callback closes the window only when today is still unsigned. After a successful
        // sign-in the reward stays on show until the player closes it.
        m_signing.ask(RequestSingIn{}, {}, [this] {
            if (!SigninTool::isTodaySignin()) closeSelf();  // it shows what was refused
        });
    }
    // After the buttons, whose own actions come first.
    keep(m_frame->on(EventType::TAP, [this] {
        // In the Get state a tap beside the buttons closes the window without signing in, so
        // nothing may fly then.
        if (SigninTool::isTodaySignin()) flyToTopBar({m_frame->csvItem, m_frame->csvItem2});
        closeSelf();
    }));
}

// The extra is the same reward with the same count in a second cell, so the two cells together
// show the double amount.
void SigninAwardInfoView::showExtra(const std::string& text, const SigninTemplate& day) {
    m_frame->lblDoubleVip->setText(text);
    SigninTool::showAward(m_extra, day);
}

// Both buttons lie inside the frame, whose own tap handler closes the window. Taking the reward
// lets the tap go on to it; going to the VIP page stops the tap and closes by message instead.
void SigninAwardInfoView::letChoose() {
    keep(m_frame->btnGetAward->on(EventType::TAP, [this] {
        m_frame->btnGetAward->setEnabled(false);
        SigninTool::reqTodaySignin();
        // The window closes with this same tap, before the server has answered. The flight
        // therefore waits for the character update by itself, and its condition asks SigninTool
        // and not the window.
        flyOnce<NotifyUpdateCharData>([](const auto&) { return SigninTool::isTodaySignin(); },
                                      {m_frame->csvItem});
    }));
    keep(m_frame->btnGoVip->on(EventType::TAP, [](Event& event) {
        event.stop();
        VipTool::gotoVipCharge();
        // SigninView listens to this message too, so the calendar closes together with this
        // window.
        Send::sendMessage(MsgType::CLOSE_SIGNIN_AWARD_INFO);
    }));
}

// ---- any other day

QianDaoTipsFrame::QianDaoTipsFrame() : Layout(450, 270) {
    // Negative distances let the picture reach 30 beyond each edge: a frame of 450 by 270 gets a
    // picture of 510 by 330. As it is anchored to all four edges, it also follows a later
    // setHeight.
    constexpr f64 SHADOW = -30;
    const auto text = [](f64 size, Colour colour) {
        return part<TextLabel>()
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setOutline, Tone::DARK, 2.5)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true);
    };
    build({
        part<C2DImage>(ui("bag/tip.png"))
            .anchored({.left = SHADOW, .right = SHADOW, .top = SHADOW, .bottom = SHADOW}),
        part<BagItemFrame>().as(NAMED(cvsItem)).at(18, 14).scaled(0.62),
        text(42, 0xffffff).as(NAMED(lblItemname)).at(142, 14).sized(290, 104),
        text(30, Tone::GOLD).as(NAMED(lblSigninday)).at(26, 132).sized(400, 40),
        part<ReadingText>()
            .as(NAMED(txtAwardDesc))
            .at(26, 180)
            .sized(400, 74)
            .set(&ReadingText::setFontSize, 30)
            .set(&ReadingText::setColour, 0xd2e1e7),
    });
}

SigninAwardTipView::SigninAwardTipView(const SigninTemplate& day) : CModalWindow(false) {
    // The line with the day ends at 172, so 196 leaves a margin of 24 below it once the
    // description is hidden.
    constexpr f64 HEIGHT_OF_MONEY = 196;  // there is nothing to say about it
    // Only the kind of money is shown, without the amount. When itemOf finds no item, neither
    // branch runs: name and description stay unset, but the day is still told.
    if (day.nType == SIGN_IN_AWARD_TYPE::SIGN_IN_COIN) {
        m_award.setCurrency(static_cast<i32>(day.nParam));
        m_frame->lblItemname->setText(CurrencyTool::getCoinName(static_cast<i32>(day.nParam)));
        m_frame->txtAwardDesc->setVisible(false);
        m_frame->setHeight(HEIGHT_OF_MONEY);
    } else if (const ItemTemplet* item = SigninTool::itemOf(day)) {
        m_award.setItem(item->nItemId);
        m_frame->lblItemname->setText(item->szName);
        m_frame->lblItemname->setColour(ItemTool::getQualityColor(item->iQuality));
        m_frame->txtAwardDesc->setText(item->szDesc);
    }
    m_frame->lblSigninday->setText(fill(GameText::SIGNIN_TIP3, {{GameText::WILDCARD_NUM_1, day.nMDay}}));
    showInMiddle(m_frame);
    keep(m_frame->on(EventType::TAP, [this](Event& event) {
        event.stop();
        closeSelf();
    }));
}

// The inherited handling runs first; then the press itself closes the window, without waiting for
// a tap.
void SigninAwardTipView::stopMouseDown(Event& event) {
    CModalWindow::stopMouseDown(event);
    closeSelf();
}

// ---- the rules

QianDaoRuleFrame::QianDaoRuleFrame() : Layout(960, 600) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::SIGNIN_RULES),
        part<C2DImage>(ui("public/inset.png")).at(60, 84).sized(840, 440),
        part<C2DImage>(ui("signin/calendar.png")).at(560, 180).set(&Node::setAlpha, 0.1),
        part<ReadingText>()
            .as(NAMED(txtContent))
            .at(100, 114)
            .sized(760, 380)
            .set(&ReadingText::setFontSize, 37)
            .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

// GameText marks the end of a rule with SYMBOL_ENTER. Each mark becomes two line breaks, which
// puts an empty line between the rules.
SigninRuleView::SigninRuleView() : CModalWindow(false) {
    showInMiddle(m_frame);
    // Each rule stands for itself.
    m_frame->txtContent->setText(
        CStringUtility::replaceAll(GameText::SIGNIN_TIP6, GameText::SYMBOL_ENTER, "\n\n"));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

}  // namespace kv
