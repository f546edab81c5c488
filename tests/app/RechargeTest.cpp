/*
 * Walks a paying commander through the recharge windows and checks what arrives: diamonds, gold,
 * uses of the lucky hand and the codes for the first gift. A Payer starts the game at home; the
 * tests then tap controls by name, wait with until() for the client's models to change, and take
 * pictures on the way. What the player has paid is set on the server's side through setVipPoints
 * and creditRecharge, while results are read back from CharModel. The store tests install their
 * own phone before the game starts.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "net/NetMsg.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/VipTool.h"
#include "player/tables/StageRewardData.h"
#include "practice/answers/Commander.h"
#include "practice/answers/RechargeAnswers.h"
#include "protocol/EconomyCodes.h"
#include "recharge/Phones.h"

namespace kv {
namespace {

/// A commander at home, who has paid so much.
struct Payer : GameRun {
    explicit Payer(const GameRun::Options& options) : GameRun(options), language(options.language) {
        goHome(language == "vi_VN" ? "ThépĐen" : "铁甲先锋");
        step(1000);
    }
    PracticePlayer& player() { return *server.players().front(); }
    void look(const std::string& window) { shoot("recharge-" + language + "-" + window); }

    std::string language;
};

/// From home through all that sells, with a picture of each window.
void walkThroughRecharge(const GameRun::Options& options) {
    struct Level {
        const char* name;
        u32 points;
    };
    Payer run(options);
    // The first entry names Level, and the bare braces after it take their type from it. The name
    // ends each picture's name: with vi_VN and 3100 points, one is "recharge-vi_VN-tiers-vip6".
    for (const auto& [name, points] : {Level{"-vip0", 0}, {"-vip6", 3100}, {"-vip15", 260'000}}) {
        run.setVipPoints(run.player(), points);
        run.tap("btnVip");
        run.look("privileges" + std::string(name));
        run.tap("btnGoCharge");
        run.look("tiers" + std::string(name));
        run.tap("btnClose");
        run.step(500);
        run.tap(*run.find("frmGold")->find("btnAddCash"));
        run.look("lucky-hand" + std::string(name));
        run.tap("btnClose");
        run.step(500);
    }

    run.tap("btnFcharge");
    run.look("first-gift");
    run.tap("btnClose");
    run.step(500);

    // The loop left the player at 260000 points. Back at 0 the label ends in "0/2", so two uses
    // exhaust the hand and the third tap leads to the VIP tip.
    run.setVipPoints(run.player(), 0);
    CharModel& character = CharModel::getInstance();
    run.tap(*run.find("frmGold")->find("btnAddCash"));
    ASSERT_TRUE(run.untilShown("lblUseTimes"));
    EXPECT_TRUE(run.text("lblUseTimes").ends_with("0/2"));
    for (int use = 1; use <= 2; ++use) {
        // Both amounts are taken anew for each use, so the second use is measured against what the
        // first one left.
        const i32 gold = character.gold, diamonds = character.cash;
        run.tap("btnConfirm");
        ASSERT_TRUE(run.until([&] { return character.gold > gold && run.shows("lblResult"); }));
        EXPECT_LT(character.cash, diamonds);
    }
    // The next tap must find both uses counted, or it would not test the exhausted hand.
    ASSERT_TRUE(run.until([&] { return run.text("lblUseTimes").ends_with("2/2"); }));
    run.step(400);
    run.picture("recharge-" + run.language + "-lucky-hand-result");
    run.tap("btnConfirm");
    ASSERT_TRUE(CWindowManager::getInstance().isWindowOpened(WindowId::VIP_TIP));
    run.look("tip");
}

TEST(RechargeTest, InChinese) {
    walkThroughRecharge({});
}
TEST(RechargeTest, InVietnameseOnASmallWindow) {
    walkThroughRecharge({.language = "vi_VN", .width = 960, .height = 540});
}

TEST(RechargeTest, VietnamesePlayersPayWithCards) {
    Payer run({.language = "vi_VN"});
    const i32 diamonds = CharModel::getInstance().cash;
    run.tap("btnCharge");
    run.step(500);
    run.tap("btnGoCharge");
    run.look("card");
    run.tap("btnCardType");
    run.look("card-choice");
    run.tap(*run.find<List>("lstCardType")->row(5));
    run.tap("txtCardNum");
    run.type("10203040506");
    run.tap("txtCardPwd");
    run.type("90807060504");
    run.tap("btnConfirm");
    EXPECT_TRUE(run.until([=] { return CharModel::getInstance().cash > diamonds; }));
}

TEST(RechargeTest, TheFirstGiftIsForThoseWhoHavePaid) {
    Payer run({});
    const u32 gift = StageRewardData::getAllTemplet(CSTAGE_TYPE::CSTAGE_FIRST_CHARGE).front()->nStage;
    // Listens before it asks, so the answer cannot slip past, and stops listening when the call
    // ends. Without an answer the expectation inside fails and 99 is returned.
    const auto claim = [&] {
        std::optional<u32> result;
        const Subscription answer = NetMsg::on<NotifyStageReapResult>(
            [&](const NotifyStageReapResult& notice) { result = notice.m_nResult; });
        CharTool::reqGetStageReward(gift);
        EXPECT_TRUE(run.until([&] { return result.has_value(); }));
        return result.value_or(99);
    };
    EXPECT_EQ(claim(), u32(STAGE_REAP_ERROR::SRE_OTHERREASON));
    creditRecharge(run.player(), 60);
    // The credit is made on the server; the next claim waits until the client knows of it too.
    ASSERT_TRUE(run.until([] { return CharModel::getInstance().hasFirstPay(); }));
    EXPECT_EQ(claim(), u32(STAGE_REAP_ERROR::SRE_NOERROR));
    EXPECT_EQ(claim(), u32(STAGE_REAP_ERROR::SRE_ALREADYREAPED));
}

/// From home into the phone's own store, and the diamonds are there.
void buyOn(const std::string& phone, const GameRun::Options& options) {
    auto store = std::make_shared<PhoneDevice>();
    // The new phone takes over the facts of the present device, and only the system text differs.
    // It must be installed before Payer is built, since that starts the game.
    store->facts = device().facts;
    store->facts.systemText = phone;
    setDevice(store);
    Payer run(options);
    ASSERT_TRUE(run.until([] { return IapAssistProxy::iapAssist()->arrProductId().size() == 6; }));
    const i32 diamonds = CharModel::getInstance().cash;
    run.tap("btnCharge");
    run.step(500);
    run.tap("btnGoCharge");
    run.look("store");
    run.tap(*run.find<List>("lstCharge")->row(2)->find("btnBuy"));
    // The gain must be exactly 1360, twice 680; any other sum lets the wait run out.
    EXPECT_TRUE(run.until([=] { return CharModel::getInstance().cash == diamonds + 680 + 680; }));
    // Adding up both stores lets one check serve both phones: one purchase in all has to be
    // closed.
    EXPECT_TRUE(run.until([&] { return store->iPhone.closed() + store->android.closed() == 1; }));
    EXPECT_EQ(VipTool::getSelfVipLevel(), 3U);
}
TEST(RechargeTest, AnIPhoneSells) {
    buyOn("iPhone", {});
}
TEST(RechargeTest, AnAndroidPhoneSells) {
    buyOn("Linux", {.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
