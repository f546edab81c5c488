/*
 * Plays through the recharge, VIP, lucky hand, prepaid card and first gift windows by tapping and
 * typing, then checks their labels, the follow-up windows they request and the character's
 * balances. The fixture registers the windows, turns the tip and open-window messages into two
 * strings, and enters the world last. Some tests write the character's fields directly and let a
 * turn pass so that the window picks them up. Where a server reply is needed, answer() or settle()
 * has to come before the result is read.
 */
#include <gmock/gmock.h>

#include "bag/BagGame.h"
#include "core/CTime.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "recharge/ChargeCardView.h"
#include "recharge/ChargeManager.h"
#include "recharge/ChargeStageStruct.h"
#include "recharge/ChargeView.h"
#include "recharge/FchargeAward.h"
#include "recharge/GoldHandView.h"
#include "recharge/VipTipView.h"
#include "recharge/VipView.h"

namespace kv {
namespace {

// Stepped through after a tap that raised a tip, so that the next tap finds the display without
// it.
constexpr i64 UNTIL_TIP_HAS_GONE = 3000;

struct Recharge : BagGame {
    Recharge() {
        window<VipView>(WindowId::UI_VIP_VIEW);
        window<VipTipView>(WindowId::VIP_TIP);
        window<ChargeView>(WindowId::UI_CHARGE_VIEW);
        window<GoldHandView>(WindowId::UI_GOLDHAND);
        window<ChargeCardView>(WindowId::UI_CHARGE_CARD);
        window<FchargeAward>(WindowId::UI_FIRST_CHARGE_GIFT);
        heard +=
            Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [this](const std::string& text) { tip = text; });
        heard += Send::getMessage(MsgType::OPEN_CHARGE_VIEW, [this] { ways += "recharge "; });
        heard += Send::getMessage(MsgType::OPEN_VIP_VIEW, [this](const VipOpenData& data) {
            ways += "VIP" + std::to_string(data.showlv) + " ";
        });
        heard += Send::getMessage(MsgType::OPEN_MONEY_NOT_ENOUGH_VIEW, [this] { ways += "diamonds "; });
        // Comes after the windows and listeners are registered, so that messages sent while
        // entering are already heard.
        enterWorld();
    }
    template <class Data, class... With>
    void open(const WindowOf<Data>& id, const With&... with) {
        // The extra arguments go to openWindow() unchanged, and the step afterwards gives the
        // window time to open before a test reads its labels.
        windows.openWindow(id, with...);
        drive.step(500);
    }
    /// The server has answered, and the window shows it.
    void answer() {
        settle();
        drive.turn();
    }

    // Built before the constructor's body runs, so it exists before the character enters the
    // world.
    ChargeManager notices;
    Subscriptions heard;
    // A new tip replaces the last one, while ways grows by a word and a space per request.
    // Comparing ways with "diamonds VIP3 " therefore checks the requests, their order and their
    // number at once.
    std::string tip, ways;
};

TEST_F(Recharge, VipLevelsAreLeafedThroughFromTheOwnOne) {
    character.vipPoint = 0;
    // With 0 points there is no own level to describe, so the window starts at level 1 and hides
    // the way back. Going forward to 2 and back to 1 must hide it again.
    open(WindowId::UI_VIP_VIEW, VipOpenData{});
    EXPECT_EQ(drive.text("lblVipPoints"), "0/60");
    EXPECT_FALSE(drive.shows("btnPreVip")) << "level 0 looks forward to the first one";
    EXPECT_EQ(drive.text("txtDesc"), VipTool::getVipDesc(1));
    drive.tap("btnNextVip");
    EXPECT_EQ(drive.text("txtDesc"), VipTool::getVipDesc(2));
    drive.tap("btnPreVip");
    EXPECT_FALSE(drive.shows("btnPreVip"));

    // The window stays open while the points change. One turn is enough for it to leave level 1
    // and show 15, the last level, where points and goal are equal and there is no next button.
    character.vipPoint = 250'000;
    drive.turn();
    EXPECT_EQ(drive.text("lblVipPoints"), "250000/250000");
    EXPECT_EQ(drive.text("lblGoNextVip"), GameText::CONTROL_TEXT399);
    EXPECT_EQ(drive.text("txtDesc"), VipTool::getVipDesc(15));
    EXPECT_FALSE(drive.shows("btnNextVip"));
    drive.tap("btnGoCharge");
    EXPECT_EQ(ways, "recharge ");
    EXPECT_FALSE(windows.isWindowOpened(WindowId::UI_VIP_VIEW));
}

TEST_F(Recharge, TiersTellWhatTheyGiveNow) {
    constexpr u32 DAY = 86'400;
    // The template found is dereferenced directly, so the stage must exist in the loaded table.
    const auto tier = [](u32 stage) {
        return ChargeStageStruct::fillChargeStageStruct(*ChargeTemplateData::getTemplet(stage));
    };
    character.opFlag = 0;
    EXPECT_TRUE(tier(3).m_isfirst);
    EXPECT_FALSE(tier(6).m_isfirst) << "without a first bonus there is none to be had";
    // A template built by hand: with a first bonus of 50 and no flag set, the stage counts as a
    // first purchase.
    EXPECT_TRUE(ChargeStageStruct::fillChargeStageStruct({.nStage = 11, .nFirst = 50}).m_isfirst);
    open(WindowId::UI_CHARGE_VIEW);
    // Turns first, because the tests change the character directly, and looks the row up anew each
    // time. Joining both labels with a line break lets one substring check the amount and the
    // bonus together.
    const auto row = [&](int index) {
        drive.turn();
        const auto shown = drive.find<List>("lstCharge")->row(index);
        return shown->find<Label>("lblCharge")->text() + "\n" + shown->find<Label>("lblChargeExtra")->text();
    };
    EXPECT_THAT(row(2), testing::HasSubstr("680钻石\n立即赠送680"));
    // Once this bit is set the first bonus is gone, and the same row offers 50 extra diamonds
    // instead of 680.
    character.opFlag = CHAR_OP_FLAG_BIT::COF_CHARGE_3;
    EXPECT_THAT(row(2), testing::HasSubstr("680钻石\n立即赠送50"));

    const u32 now = CTime::getTimestamp();
    // Remaining time is rounded up to days: half a day reads as 1. Above three days the row shows
    // the gift of 15 diamonds instead of a countdown. The extra 60 seconds keep the last case
    // above that border even if a few seconds pass meanwhile.
    const std::pair<u32, std::string> CARDS[] = {
        {0, GameText::CHARGE_TIP1_1},
        {now + DAY / 2, "剩余1天"},
        {now + 3 * DAY, "剩余3天"},
        {now + 3 * DAY + 60, "立即赠送15钻石"},
    };
    for (const auto& [end, text] : CARDS) {
        character.cashbackTime = end;
        EXPECT_THAT(row(1), testing::HasSubstr(text));
    }
}

TEST_F(Recharge, TheLuckyHandAsksForDiamondsFirstThenForVip) {
    character.vipPoint = 0;
    open(WindowId::UI_GOLDHAND);
    answer();
    EXPECT_TRUE(drive.text("lblUseTimes").starts_with(GameText::TIP_410 + "0/"));
    // The win isn't a fixed amount, so the label is compared with the difference in the
    // character's gold.
    const i32 gold = character.gold;
    drive.tap("btnConfirm");
    answer();
    EXPECT_GT(character.gold, gold);
    EXPECT_THAT(drive.text("lblResult"),
                testing::StartsWith(GameText::TIP_417 + std::to_string(character.gold - gold)));
    drive.step(1200);
    EXPECT_FALSE(drive.shows("lblResult"));

    // Takes the place of the server's notice. The uses are spent (2 of 2) and the next one costs
    // two billion, so both obstacles exist at once, and the missing diamonds must be reported
    // first.
    Send::sendMessage(MsgType::GOLDHAND_REC_DATA,
                      NotifyLuckyNextime{.m_nNextCash = 2'000'000'000, .m_nTodayTimes = 2, .m_nMaxTimes = 2});
    drive.tap("btnConfirm");
    EXPECT_EQ(ways, "diamonds ");
    // Without a price only the spent uses are left as an obstacle. At the highest level this ends
    // in a tip, with 300 points in a dialog that names VIP3.
    Send::sendMessage(MsgType::GOLDHAND_REC_DATA, NotifyLuckyNextime{.m_nTodayTimes = 2, .m_nMaxTimes = 2});
    character.vipPoint = 250'000;
    drive.tap("btnConfirm");
    EXPECT_EQ(tip, GameText::TIP_391) << "no level allows more";
    drive.step(UNTIL_TIP_HAS_GONE);
    character.vipPoint = 300;
    drive.tap("btnConfirm");
    drive.step(500);
    EXPECT_THAT(drive.text("txtContent"), testing::HasSubstr("VIP3"));
    // The lucky hand window has a btnConfirm too, so this one is looked up inside the VIP tip.
    drive.tap(*windows.getWindow(WindowId::VIP_TIP)->find("btnConfirm"));
    EXPECT_EQ(ways, "diamonds VIP3 ");
}

TEST_F(Recharge, PrepaidCardsNeedTheirNumbersAndAnIssuer) {
    open(WindowId::UI_CHARGE_CARD);
    // Clears the tip first, so an old one can't pass for the answer to this tap. The result is the
    // last tip raised, or an empty string if there was none.
    const auto confirm = [&] {
        tip.clear();
        drive.tap("btnConfirm");
        answer();
        drive.step(UNTIL_TIP_HAS_GONE);
        return tip;
    };
    EXPECT_EQ(confirm(), GameText::TIP_389);
    drive.tap("txtCardNum");
    drive.type("1234567890");
    drive.tap("txtCardPwd");
    drive.type(GameText::TIP_441);
    EXPECT_EQ(confirm(), GameText::TIP_389) << "the prompt is no code";
    // Replaces the typed prompt. Both numbers are now filled in, so the next complaint is about
    // the issuer.
    drive.find<InputField>("txtCardPwd")->setText("99");
    EXPECT_EQ(confirm(), GameText::TIP_390);
    EXPECT_FALSE(drive.shows("lstCardType"));
    drive.tap("btnCardType");
    drive.turn();
    drive.tap(*drive.find<List>("lstCardType")->row(0));
    drive.turn();
    EXPECT_EQ(drive.text("btnCardType"), "Gate");
    EXPECT_FALSE(drive.shows("lstCardType"));

    // The form is complete now and the refusal comes from the server, so the text isn't pinned
    // down. A refusal must leave the fields filled, whereas success clears the number and resets
    // the issuer button.
    EXPECT_NE(confirm(), "") << "the server's own words";
    EXPECT_EQ(drive.find<InputField>("txtCardNum")->text(), "1234567890") << "to be corrected";
    const i32 diamonds = character.cash;
    drive.find<InputField>("txtCardPwd")->setText("9876543210");
    EXPECT_EQ(confirm(), GameText::TIP_442);
    EXPECT_GT(character.cash, diamonds);
    EXPECT_EQ(drive.find<InputField>("txtCardNum")->text(), "");
    EXPECT_EQ(drive.text("btnCardType"), GameText::TIP_443);
}

TEST_F(Recharge, TheFirstGiftIsPaidForAndThenClaimed) {
    // Without a payment the button leads to the recharge window and closes this one, which is why
    // it's opened again below once a payment is counted.
    character.initFirstPay({});
    open(WindowId::UI_FIRST_CHARGE_GIFT);
    EXPECT_EQ(drive.text("btnConfirm"), GameText::UI_TEXT_90);
    EXPECT_EQ(drive.text("frmItem0"), "200");
    EXPECT_TRUE(drive.shows("frmItem3"));
    drive.tap("btnConfirm");
    EXPECT_EQ(ways, "recharge ");
    EXPECT_FALSE(windows.isWindowOpened(WindowId::UI_FIRST_CHARGE_GIFT));

    character.initFirstPay({.m_nChargeCount = 1});
    character.setReward({.m_nStage = 1401, .m_bReward = 1});
    open(WindowId::UI_FIRST_CHARGE_GIFT);
    EXPECT_EQ(drive.text("btnConfirm"), GameText::UI_TEXT_89);
    const i32 gold = character.gold;
    drive.tap("btnConfirm");
    // The gold arrives with the server's reply, not with the tap.
    settle();
    EXPECT_EQ(character.gold, gold + 50'000);
}

}  // namespace
}  // namespace kv
