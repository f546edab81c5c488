/*
 * Follows a purchase from the wish to buy, through the phone's store and the claim over HTTP, to
 * the diamonds on the server. Purchase creates a commander and answers the claims, begin starts a
 * run of the game, and a Mishap sets hooks that break the way at one point. The main test lets a
 * run go wrong, repeats it with everything in order and expects the diamonds once. The other tests
 * cover the queue of claims, purchases that must bring nothing, and the lists of products.
 */
#include <gmock/gmock.h>

#include "app/tables/GameTables.h"
#include "core/GameDefine.h"
#include "core/PurchaseSettings.h"
#include "core/Send.h"
#include "platform/io/Device.h"
#include "player/PlayerLink.h"
#include "practice/answers/Commander.h"
#include "practice/answers/RechargeAnswers.h"
#include "protocol/EconomyCodes.h"
#include "recharge/Phones.h"

namespace kv {
namespace {

const std::string PRODUCT = "korvenhale.diamonds.00060";
// The first purchase of a product brings its diamonds twice, here 60 + 60 = 120.
constexpr int DIAMONDS = 60, FIRST_BONUS = 60;

/// A commander who buys diamonds with a phone, and a server that can be spoilt.
struct Purchase : PlayerLink {
    Purchase() {
        EXPECT_TRUE(readGameTables(device().facts.packageFolder).empty());
        // Claims go to the test's own server, where answer() decides what becomes of them.
        GameDefine::regionUrl = server.http().address("");
        server.http().serve("/cChargebill.php", [this](const auto& form) { return answer(form); });
        NetMsg::send(RequestCharCreate{.m_sexes = SEX_TYPE::SEX_WOMAN, .m_name = "铁甲先锋"});
        settle();
    }

    void begin(Phone& phone) {
        // A new run of the game knows nothing of the products.
        phone.catalogue().initProductTemp({});
        logIn(player);
        phone.beginSession();
        // Must be set before the message below, which takes the uuid from here.
        character.setCharUuid(player.part<Commander>().character.charUuid);
        NetMsg::send(WorldEnterMessage{.m_char_uuid = character.charUuid()});
        settle();
        // The catalogue is a single instance that outlives the phones. It was emptied above so
        // that this waits for the products of the new run and isn't content with those of the last
        // one.
        EXPECT_TRUE(turnUntil([&] { return !phone.catalogue().vecProductId().empty(); }));
        settle();
    }
    // What the server has on record; character.cash is what the game shows.
    int diamonds() const { return server.players().front()->part<Commander>().currency.m_iCash; }

    /// What happens to a claim, before and after the server has credited it.
    std::function<void()> claimed = [] {}, credited = [] {};
    std::optional<std::string> insteadOfAnswer;
    bool isDown = false;
    int claims = 0;

private:
    // The order matters. A claim is counted even if it fails, and claimed runs before isDown is
    // read, so a hook can still bring the server down for the claim at hand. When it is down,
    // nothing is credited. insteadOfAnswer is used only after checkPurchase, so it changes what
    // the game hears and not what the server has done.
    std::optional<std::string> answer(const PracticeHttp::Fields& form) {
        ++claims;
        claimed();
        if (isDown) return std::nullopt;
        const std::string answer = checkPurchase(server, form);
        credited();
        return insteadOfAnswer.value_or(answer);
    }
};

struct Mishap {
    const char* what;
    /// Spoils the purchase that follows.
    std::function<void(Purchase&, Phone&)> arrange;
};
// GoogleTest finds this function by argument type and prints the name instead of raw bytes.
void PrintTo(const Mishap& mishap, std::ostream* out) {
    *out << mishap.what;
}
// The first entry breaks nothing and shows that the expected sum is right by itself. The hooks
// keep references to the game and the phone, so both must live as long as a hook can run.
const Mishap MISHAPS[] = {
    {"Nothing", [](Purchase&, Phone&) {}},
    {"TheGameEndsWhenTheMoneyHasGone",
     [](Purchase&, Phone& phone) { phone.paid = [&] { phone.endSession(); }; }},
    {"TheGameEndsWhileTheClaimIsOnItsWay",
     [](Purchase& game, Phone& phone) {
         // Nothing is credited and the game is gone: only the store still knows of the purchase.
         game.claimed = [&] {
             phone.endSession();
             game.isDown = true;
         };
     }},
    {"TheGameEndsBeforeItHearsOfTheDiamonds",
     [](Purchase& game, Phone& phone) { game.credited = [&] { phone.endSession(); }; }},
    {"TheLinkEndsWhileTheServerCredits",
     [](Purchase& game, Phone& phone) {
         // The server isn't down, so it goes on to check the claim although the player's link has
         // just been closed.
         game.claimed = [&] {
             phone.endSession();
             NetMsg::connect->closeConnect();
         };
     }},
    {"TheServerIsDown", [](Purchase& game, Phone&) { game.isDown = true; }},
    {"TheServerCreditsAndSaysNothing", [](Purchase& game, Phone&) { game.insteadOfAnswer = ""; }},
    {"TheServerCreditsAndSaysNonsense",
     [](Purchase& game, Phone&) { game.insteadOfAnswer = "<html>502</html>"; }},
    {"TheServerCreditsAndNamesAnotherPurchase",
     [](Purchase& game, Phone&) { game.insteadOfAnswer = R"({"ret":1,"code":0,"id":"another"})"; }},
    {"TheStoreDoesNotHearThatItIsDone", [](Purchase&, Phone& phone) { phone.isDeaf = true; }},
};

enum class Kind { IPHONE, ANDROID };
void PrintTo(Kind kind, std::ostream* out) {
    *out << (kind == Kind::IPHONE ? "IPhone" : "Android");
}
std::unique_ptr<Phone> makePhone(Kind kind) {
    if (kind == Kind::IPHONE) return std::make_unique<IPhone>();
    return std::make_unique<AndroidPhone>();
}

struct WhatWasPaid : Purchase, testing::WithParamInterface<std::tuple<Kind, Mishap>> {};

/// Whatever breaks between the money and the diamonds.
TEST_P(WhatWasPaid, ArrivesOnce) {
    const auto& [kind, mishap] = GetParam();
    const auto phone = makePhone(kind);
    // Taken before the first run, so it covers whatever the sessions below credit.
    const int expected = diamonds() + DIAMONDS + FIRST_BONUS;
    begin(*phone);
    mishap.arrange(*this, *phone);
    bool hasPaid = false;
    // Wraps the hook that the mishap may have set, since both must run. The old one is copied into
    // the lambda before the assignment replaces it.
    phone->paid = [&hasPaid, then = phone->paid] {
        hasPaid = true;
        then();
    };
    Send::sendMessage(MsgType::REQUEST_BUY_PRODUCT, PRODUCT);
    ASSERT_TRUE(turnUntil([&] { return hasPaid; }));
    constexpr int UNTIL_ALL_HAS_HAPPENED = 1000;
    // A fixed number of turns, because the mishaps have no common end to wait for: with some of
    // them the purchase isn't closed in this run at all.
    turnTimes(UNTIL_ALL_HAS_HAPPENED);

    // The next day.
    phone->endSession();
    // From here on nothing goes wrong, so what is still open must now be credited and closed.
    claimed = credited = phone->paid = [] {};
    insteadOfAnswer.reset();
    isDown = phone->isDeaf = false;
    begin(*phone);
    // Counts both runs together. If the first run has closed the purchase, this holds at once.
    EXPECT_TRUE(turnUntil([&] { return phone->closed() == 1; }));
    settle();
    EXPECT_EQ(diamonds(), expected);
    EXPECT_EQ(character.cash, expected) << "the player sees them";

    phone->endSession();
    // A third run must find the store empty; a purchase that was left open would be claimed again
    // and raise the count.
    const int before = claims;
    begin(*phone);
    EXPECT_EQ(claims, before) << "nothing is left to claim";
    EXPECT_EQ(diamonds(), expected);
}

std::string nameOf(const testing::TestParamInfo<WhatWasPaid::ParamType>& test) {
    const auto& [kind, mishap] = test.param;
    // Gives names such as "IPhoneTheServerIsDown", for 2 phones and 10 mishaps 20 tests.
    // GoogleTest wants these names unique and without spaces or punctuation, which therefore also
    // holds for each what.
    return testing::PrintToString(kind) + mishap.what;
}
INSTANTIATE_TEST_SUITE_P(Whatever, WhatWasPaid,
                         testing::Combine(testing::Values(Kind::IPHONE, Kind::ANDROID),
                                          testing::ValuesIn(MISHAPS)),
                         nameOf);

/// The queue goes on by answers: one claim at a time, and whoever is refused lets the next one pass.
TEST_F(Purchase, OneIsClaimedAfterTheOther) {
    IPhone phone;
    begin(phone);
    isDown = true;
    for (const char* product : {"korvenhale.diamonds.00060", "korvenhale.diamonds.00680"})
        Send::sendMessage(MsgType::REQUEST_BUY_PRODUCT, product);
    // With the server down each claim is sent three times before the queue moves on, so two
    // purchases make 2 * 3 = 6 claims.
    constexpr int TRIES = 3;
    EXPECT_TRUE(turnUntil([&] { return claims == 2 * TRIES; }))
        << "both are tried, the second one after the first";
    EXPECT_EQ(phone.closed(), 0);
    isDown = false;
    const int before = diamonds();
    // Both purchases are still open in the store; this takes them up again now that the server
    // answers.
    Send::sendMessage(MsgType::REQUEST_FINISH_OLD_TRANSACTION);
    EXPECT_TRUE(turnUntil([&] { return phone.closed() == 2; }));
    // Each product is bought for the first time and counts twice: 120 + 1360 = 1480 diamonds.
    EXPECT_EQ(diamonds(), before + 60 + 60 + 680 + 680);
}

TEST_F(Purchase, WhatCanNotBeCreditedIsNotSold) {
    for (const Kind kind : {Kind::IPHONE, Kind::ANDROID}) {
        const auto phone = makePhone(kind);
        begin(*phone);
        bool hasPaid = false;
        phone->paid = [&] { hasPaid = true; };
        // This name isn't among the products, so the purchase must stop before the store takes any
        // money.
        Send::sendMessage(MsgType::REQUEST_BUY_PRODUCT, "korvenhale.diamonds.of.last.year");
        settle();
        EXPECT_FALSE(hasPaid) << phone->name();
    }
}

TEST_F(Purchase, NobodyPaysForWhatWasCancelled) {
    IPhone phone;
    begin(phone);
    for (const auto outcome : {PurchaseOutcome::CANCELLED, PurchaseOutcome::FAILED}) {
        phone.store->outcome = outcome;
        const int closed = phone.closed();
        Send::sendMessage(MsgType::REQUEST_BUY_PRODUCT, PRODUCT);
        // The store closes these purchases too, one for each outcome, which gives the test
        // something to wait for before it looks at the claims.
        EXPECT_TRUE(turnUntil([&] { return phone.closed() == closed + 1; }));
    }
    EXPECT_EQ(claims, 0);
}

TEST_F(Purchase, AForgedClaimBringsNothing) {
    // The claim still reaches the server but is refused there, so the purchase isn't closed
    // either.
    PurchaseSettings::purchaseCode = "somebody else's";
    IPhone phone;
    begin(phone);
    const int before = diamonds();
    Send::sendMessage(MsgType::REQUEST_BUY_PRODUCT, PRODUCT);
    EXPECT_TRUE(turnUntil([&] { return claims == 1; }));
    settle();
    EXPECT_EQ(diamonds(), before);
    EXPECT_EQ(phone.closed(), 0) << "it stays open in the store";
}

TEST(ProductList, ReadsWhatTheServerWrites) {
    // Numbers may come as numbers or as text: "150.7" becomes 150 whole diamonds, and "0.99" a
    // price.
    const auto list = InAppPayItemTemplate::readList(
        R"([{"item_code":"b.100","item_title":"a.png","item_game_cash":"150.7","item_jb_price":6},
            {"item_code":"b.50","item_title":"../../settings","item_photo":"x","item_jb_price":"0.99"}])",
        "Test");
    ASSERT_TRUE(list && list->size() == 2);
    EXPECT_EQ(list->at(0).itemGameCash, 150u);
    EXPECT_EQ(list->at(1).itemIcon, "") << "leads out of the folder of icons";
    EXPECT_EQ(list->at(1).price, 0.99);
    // Nothing, an object, a broken list and null are no lists and give no result, which differs
    // from a list without entries.
    for (const char* text : {"", "{}", "[{", "null"})
        EXPECT_FALSE(InAppPayItemTemplate::readList(text, "Test")) << text;
    // Parsing that calls itself for each level could run out of stack here. The outermost list has
    // one element, hence the size of 1.
    constexpr std::size_t DEEP = 100'000;
    const std::string nested = std::string(DEEP, '[') + std::string(DEEP, ']');
    EXPECT_EQ(InAppPayItemTemplate::readList(nested, "Test")->size(), 1U);

    auto& iPhone = IOSIAPModel::instance();
    auto& android = AndroidIABModel::instance();
    iPhone.initProductTemp(*list);
    android.initProductTemp(*list);
    // The store knows only "b.50", so the iPhone offers just that one, and at the store's price of
    // 6 instead of the list's 0.99. Android offers both products and has an empty price for the
    // one that its store hasn't described.
    iPhone.initProductInfo({{"b.50", 6}});
    android.updateProduct({"b.100", "9 zł"});
    EXPECT_THAT(iPhone.arrProductId(), testing::ElementsAre("b.50"));
    EXPECT_THAT(android.arrProductId(), testing::ElementsAre("b.100", "b.50"));
    EXPECT_EQ(iPhone.getProductPriceDec("b.50"), "￥ 6.00");
    EXPECT_EQ(android.getProductPriceDec("b.100"), "9 zł");
    EXPECT_EQ(android.getProductPriceDec("b.50"), "");
}

}  // namespace
}  // namespace kv
