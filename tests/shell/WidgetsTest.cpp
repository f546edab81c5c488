/*
 * Tests the item cells and the tip window that opens while a finger rests on one. A proxy fills a
 * cell from the item tables, listens to its touches and tells of clicks; the tip is opened through
 * the CWindowManager. The fixture therefore loads a few table rows and registers the window before
 * any cell is made. The last tests try the tip's place on a large and a small stage.
 */
#include <gmock/gmock.h>

#include "core/CWindowManager.h"
#include "core/GlobalData.h"
#include "core/LoadRows.h"
#include "core/tables/ExpressionData.h"
#include "platform/io/Device.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "shell/widgets/ItemTipWindow.h"
#include "support/Drive.h"

namespace kv {
namespace {

// BOLT and COAT match the rows loaded below; UNKNOWN has no row on purpose.
constexpr u32 BOLT = 1, COAT = 2, UNKNOWN = 99;

struct Cells : testing::Test {
    // The size is a parameter because the Drive is made here, before a derived fixture could
    // change it.
    explicit Cells(int width = 1920, int height = 1080) : drive(width, height) {
        setPictureFolders({device().facts.packageFolder});
        Define::setStageSize(width, height);
        loadRows<ItemTempletData>(
            "<r><nItemId>1</nItemId><szName>精密螺栓</szName><szDesc>拧得紧的东西，什么都能修好。</szDesc>"
            "<iQuality>2</iQuality><szIconPath1>bolt.png</szIconPath1></r>"
            "<r><nItemId>2</nItemId><szName>元帅礼服</szName><nType>30</nType><iQuality>4</iQuality>"
            "<szIconPath1>coat.png</szIconPath1></r>");
        // Its id, 2, is that of COAT, which is what gives the coat attributes to show; BOLT has no
        // such row and gets a plainer tip.
        loadRows<CharEquipData>(
            "<r><nId>2</nId><nBaseAttr1>2</nBaseAttr1><nBaseVal1>135</nBaseVal1><nBaseAttr2>1</nBaseAttr2>"
            "<nBaseVal2>120</nBaseVal2><nStthAttr>15</nStthAttr><nStthVal>50</nStthVal><nPower>600</nPower></"
            "r>");
        loadRows<ExpressionData>(
            "<r><nId>1000</nId><szScript>VAL6=18</szScript></r><r><nId>1001</nId><szScript>VAL4=25</"
            "szScript></r>");
        CWindowManager::getInstance().registerWindow(
            WindowId::ITEM_TIP_WINDOW, windowType<ItemTipWindow>(WindowId::ITEM_TIP_WINDOW), drive.stage());
    }
    // Added at the bottom, so that whatever is on the stage already, such as a tip, stays above
    // it.
    std::shared_ptr<BagItemFrame> cellAt(f64 x, f64 y) {
        const auto cell = std::make_shared<BagItemFrame>();
        cell->setPosition(x, y);
        cell->setScale(Define::scale);
        drive.stage()->addAt(cell, 0);
        return cell;
    }
    static bool isTipOpen() {
        return CWindowManager::getInstance().isWindowOpened(WindowId::ITEM_TIP_WINDOW);
    }
    // The tip is found through its description text. Its bounds are taken to the stage, so they
    // can be compared with the finger's and the cell's place at any scale.
    Rect tipPlace() {
        const auto tip = drive.find("txtAwardDesc")->parent();
        return tip->stageMatrix().bounds({0, 0, tip->width(), tip->height()});
    }

    Drive drive;
};

TEST_F(Cells, AnItemTellsAboutItselfAsLongAsAFingerRestsOnIt) {
    const auto cell = cellAt(800, 600);
    BagItemFrameProxy item(cell);
    int clicks = 0;
    const auto listening = item.itemClick.listen([&] { ++clicks; });
    // The cell starts at 800, 600, so this point is inside it. An empty cell has no tip but still
    // tells of the click.
    drive.press({850, 650});
    EXPECT_FALSE(isTipOpen()) << "nothing in it";
    drive.release({850, 650});
    EXPECT_EQ(clicks, 1);

    item.setItem(BOLT);
    drive.press({850, 650});
    EXPECT_EQ(drive.text("lblItemName"), "精密螺栓");
    drive.release({850, 650});
    EXPECT_FALSE(isTipOpen());
    EXPECT_EQ(clicks, 2);
    drive.press({850, 650});
    drive.move({100, 100});
    EXPECT_FALSE(isTipOpen()) << "slid off";
    // Let go outside the cell, so it is no click: the count stays at 2.
    drive.release({100, 100});
    EXPECT_EQ(clicks, 2);

    drive.press({850, 650});
    // The finger is still down, so no release will come to close the tip.
    cell->removeFromParent();
    EXPECT_FALSE(isTipOpen()) << "the tip goes with its cell";
}

TEST_F(Cells, WhatIsShownNextLeavesNothingBehind) {
    const auto cell = cellAt(0, 0);
    BagItemFrameProxy item(cell);
    EXPECT_FALSE(cell->imgBorder->isVisible());
    item.setItem(COAT, 3);
    EXPECT_EQ(cell->state(), "PURPLE");
    EXPECT_EQ(drive.text("lblUpLevel"), "+3");
    // Without a row the cell keeps what it showed before, here the coat.
    item.setItem(UNKNOWN);
    EXPECT_EQ(cell->state(), "PURPLE") << "an unknown item changes nothing";
    // Has to clear what the coat left: the colour of its quality, its level and its tip.
    item.setThew();
    EXPECT_EQ(cell->state(), "NORMAL");
    EXPECT_FALSE(drive.shows("lblUpLevel"));
    drive.press({50, 50});
    EXPECT_FALSE(isTipOpen());
    drive.release({50, 50});
    item.setItem(COAT);
    // A new proxy on a used cell empties it first, as when cells are used again in a list.
    BagItemFrameProxy another(cell);
    EXPECT_FALSE(cell->imgBorder->isVisible());
    EXPECT_EQ(cell->imgItem->source(), "");
}

TEST_F(Cells, CountsTurnRedWhenThereIsTooLittle) {
    const auto cell = std::make_shared<BagItemNumFrame>();
    drive.stage()->add(cell);
    BagItemNumFrameProxy item(cell);
    // 3 of 5 is too little and turns red. Having exactly enough, 5 of 5, is already white.
    item.setItemWithNeedNum(BOLT, 3, 5);
    EXPECT_EQ(drive.text("lblNum"), "3/5");
    EXPECT_EQ(cell->lblNum->style().colour, Colour(0xff0000));
    item.setItemWithNeedNum(BOLT, 5, 5);
    EXPECT_EQ(cell->lblNum->style().colour, Colour(0xffffff));
    cell->setState(BagItemNumFrame::UP);
    EXPECT_EQ(cell->height(), 168);
}

TEST_F(Cells, AFingerThatStaysTapsUntilNothingIsLeft) {
    const auto cell = std::make_shared<BagItemNumFrame>();
    drive.stage()->add(cell);
    // A held finger repeats its click here instead of opening the tip.
    BagItemNumFrameProxy item(cell, {.enableAutoClick = true, .isTapShowInfo = false});
    item.setItem(BOLT, 2);
    int clicks = 0;
    const auto listening = item.itemClick.listen([&](u32 itemId) {
        EXPECT_EQ(itemId, BOLT);
        ++clicks;
        // Plays the part of the owner who uses up one item per click; the repeating goes by the
        // count set here.
        item.setItem(BOLT, item.itemNum() - 1);
    });
    drive.press({80, 190});  // on the count
    drive.step(199);
    EXPECT_EQ(clicks, 0);
    drive.step(1000);
    // The clicks find 2, 1 and 0 left. With nothing left the repeating ends, however long the
    // finger stays.
    EXPECT_EQ(clicks, 3) << "the last one finds nothing";
    drive.release({80, 190});
    // Letting go inside the cell is a click of its own.
    EXPECT_EQ(clicks, 4);
}

struct SmallCells : Cells {
    SmallCells() : Cells(640, 360) {}
};

// Tries both items at the corners, the edges and the middle, 18 places in all. The two tips differ
// in content, so they may differ in height as well.
void expectTipsAreSeen(Cells& cells, f64 width, f64 height) {
    // The side of a cell on the stage; width - size puts it flush with the right edge.
    const f64 size = 168 * Define::scale;
    for (const u32 itemId : {BOLT, COAT})
        for (const f64 x : {0.0, width / 2, width - size})
            for (const f64 y : {0.0, height / 2, height - size}) {
                const auto frame = cells.cellAt(x, y);
                BagItemFrameProxy item(frame);
                item.setItem(itemId, 6);
                const Point finger{x + size / 2, y + size / 2};
                cells.drive.press(finger);
                cells.drive.step(200);
                const Rect tip = cells.tipPlace();
                EXPECT_GE(tip.x, 0);
                EXPECT_GE(tip.y, 0);
                EXPECT_LE(tip.right(), width + 0.01);
                EXPECT_LE(tip.bottom(), height);
                // The tip may touch its cell but not cover it. Scaled edges don't always meet
                // exactly, so an overlap less than 0.01 high is let through.
                EXPECT_TRUE(tip.cutTo({x, y, size, size}).isEmpty() ||
                            tip.cutTo({x, y, size, size}).height < 0.01)
                    << "it lies on its cell at " << x << ", " << y;
                cells.drive.release(finger);
                // Without this the next cell would be put beneath this one, where the two overlap.
                frame->removeFromParent();
            }
}

TEST_F(Cells, TipsLieBesideTheFingerAndOnTheScreen) {
    expectTipsAreSeen(*this, 1920, 1080);
}
TEST_F(SmallCells, TipsLieBesideTheFingerAndOnTheScreen) {
    expectTipsAreSeen(*this, 640, 360);
}

}  // namespace
}  // namespace kv
