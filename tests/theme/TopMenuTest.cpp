/*
 * Checks that TopMenuProxy carries the character's gold, cash and stamina to a TopFunctionsFrame,
 * and that taps and presses on that bar have their effect. The fixture fills the model and puts
 * the bar on the stage; each test then builds its own proxy, changes the model or touches the bar,
 * and reads back what is shown.
 */
#include <gtest/gtest.h>

#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "platform/io/Device.h"
#include "player/CharModel.h"
#include "player/tables/LevelTables.h"
#include "support/Drive.h"
#include "theme/TopMenuProxy.h"

namespace kv {
namespace {

class TopMenuTest : public testing::Test {
protected:
    TopMenuTest() {
        loadRows<CharLevelData>(
            "<r><nLevel>1</nLevel><nThewMax>100</nThewMax></r><r><nLevel>2</nLevel><nThewMax>120</nThewMax></"
            "r>");
        // One short of the 100 that level 1 allows, so that a single step makes the stamina full.
        character.level = 1;
        character.curThew = 99;
        character.gold = 128500;
        character.setCurrency({.m_iCash = 2360, .m_iGolden = 128500});
        drive.stage()->add(bar);
    }
    Colour thewColour() const { return bar->frmThew->lblNum->style().colour; }

    // Declared before the bar, so it is built first and destroyed last.
    Drive drive;
    CharModel& character = CharModel::getInstance();
    std::shared_ptr<TopFunctionsFrame> bar = std::make_shared<TopFunctionsFrame>();
};

TEST_F(TopMenuTest, ShowsWhatThePlayerHas) {
    TopMenuProxy proxy(bar);
    EXPECT_EQ(drive.text("frmGold"), "128500");
    EXPECT_EQ(drive.text("frmCash"), "2360");
    EXPECT_EQ(drive.text("frmThew"), "99/100");
    EXPECT_EQ(thewColour(), Colour(0xffffff));
    character.gold = 7;
    // 100 of 100 is full and changes the colour. At level 2 the same 100 falls short of 120, and
    // the number is white again.
    character.curThew = 100;
    EXPECT_EQ(drive.text("frmGold"), "7");
    EXPECT_EQ(thewColour(), Colour(0x69e4ff));
    character.level = 2;
    EXPECT_EQ(drive.text("frmThew"), "100/120");
    EXPECT_EQ(thewColour(), Colour(0xffffff));
    character.level = 3;  // a level without a row
    EXPECT_EQ(drive.text("frmThew"), "100/120");

    proxy.release();
    EXPECT_FALSE(bar->parent());
    // Nothing is expected of this: the change only has to pass without harm after the release.
    character.gold = 8;
}

TEST_F(TopMenuTest, OpensTheWaysToGetMore) {
    std::string opened;
    topMenuNeeds().openChargePage = [&] { opened += "charge "; };
    const auto gold = Send::getMessage(MsgType::OPEN_GOLDHAND_VIEW, [&] { opened += "gold "; });
    TopMenuProxy proxy(bar);
    drive.tap(*bar->frmCash->btnAddCash);
    drive.tap(*bar->frmGold->btnAddCash);
    // One string for both, so that it also shows which button opened what.
    EXPECT_EQ(opened, "charge gold ");
}

TEST_F(TopMenuTest, HidesTheButtonsWherePaidFunctionsAreBlocked) {
    device().facts.isDevelopment = true;
    GlobalData::androidFuncBlock = true;
    TopMenuProxy proxy(bar);
    EXPECT_FALSE(drive.shows("btnAddCash"));
    EXPECT_EQ(drive.text("frmGold"), "128500");
}

TEST_F(TopMenuTest, MayBeOverABarWithoutCurrencies) {
    bar->setState("hideCurrency");
    TopMenuProxy proxy(bar);
    EXPECT_FALSE(drive.shows("frmGold"));
    // Changed while its cell is hidden: the cell has to come back with 7, not with the 128500 of
    // the beginning.
    character.gold = 7;
    bar->setState("State1");
    EXPECT_EQ(drive.text("frmGold"), "7");
}

TEST_F(TopMenuTest, TellsAboutStaminaWhileItsCellIsPressed) {
    TopMenuProxy proxy(bar);
    int presses = 0;
    bar->keep(bar->on(EventType::PRESS, [&](Event&) { ++presses; }));
    const Point number = Drive::middleOf(*bar->frmThew->lblNum);
    EXPECT_FALSE(drive.shows("frmThewTip"));
    drive.press(number);
    EXPECT_EQ(drive.text("frmThewTip"), GameText::TIP_397);
    // The tip goes in two ways: when the finger slides off the cell, and below when it is lifted
    // in place.
    drive.move({10, 500});
    EXPECT_FALSE(drive.shows("frmThewTip"));
    drive.release({10, 500});
    drive.press(number);
    drive.release(number);
    EXPECT_FALSE(drive.shows("frmThewTip"));
    // Both presses on the number stayed with the cell, and the bar's own listener heard neither.
    EXPECT_EQ(presses, 0);
}

}  // namespace
}  // namespace kv
