/*
 * Tests the six equipment slots of a tank, the windows for recipes and item sources, and the award
 * window. The fixture builds the slot widgets itself and hands them to SixEquipProxy, which keeps
 * their words in step with the bag. It changes the tank on the server's side before it enters the
 * world, so that the client starts with the new grade; from then on the tests tap slots and let
 * settle() bring the answers.
 */
#include "bag/AwardShowFrame.h"
#include "bag/BagGame.h"
#include "bag/Outfitter.h"
#include "bag/equip/SixEquipProxy.h"
#include "bag/equip/TankEquipInfoView.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "player/TankInstanceTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/TankTables.h"
#include "shell/ShellNeeds.h"

namespace kv {
namespace {

constexpr u8 BLUE = 3;
constexpr u32 OLD_ENGINE = 51105, OLD_SIGHT = 51106;

struct Equipment : BagGame {
    Equipment() {
        window<TankEquipInfoView>(WindowId::EQUIP_INFO_VIEW);
        window<ItemChannelView>(WindowId::ITEM_CHANNEL);
        window<GetAwardView>(WindowId::GET_AWARD);
        // This is the server's tank, while tank() below gives the client's. Its power is brought
        // up to date along with the grade, because the equipping test compares power step by step.
        commander->tanks.front().m_grade = BLUE;
        commander->updatePower();
        enterWorld(CONTAINER_TYPE::CT_EQUIP, {{ALLOY, 60}, {OLD_ENGINE, 1}, {OLD_SIGHT, 1}});
        std::vector<EquipImageGridProxy::Cell> cells;
        for (int slot = 0; slot < 6; ++slot) {
            const auto image = std::make_shared<C2DImage>();
            // openSlot() taps the image by this name.
            image->setName("slot" + std::to_string(slot));
            // The slots are 120 wide with gaps of 20: the first begins at 40, the last at 740.
            image->setPosition(40 + 140 * slot, 900);
            image->setSize(120, 120);
            // Each slot goes to places 0 to 2 of the stage, ahead of the children that are there
            // already, with the mark right behind its image and words.
            drive.stage()->addAt(image, 0);
            const auto words = std::make_shared<TextLabel>();
            words->setPosition(image->x(), 1030);
            drive.stage()->addAt(words, 1);
            descriptions.push_back(words);
            const auto mark = std::make_shared<C2DImage>();
            // The mark lies exactly on the image and would otherwise catch the taps meant for the
            // slot.
            mark->setTouch(Touch::NONE);
            mark->setPosition(image->x(), image->y());
            drive.stage()->addAt(mark, 2);
            cells.push_back({image, mark, words});
        }
        slots.emplace(cells, true);
        slots->setTank(tank()->m_tankUuid);
    }
    TankPtr tank() { return tanks.getTankList().front(); }
    void openSlot(int slot) {
        drive.tap("slot" + std::to_string(slot));
        drive.step(300);
    }

    // Optional because the proxy can only be made once the constructor has built the cells.
    std::optional<SixEquipProxy> slots;
    std::vector<std::shared_ptr<Label>> descriptions;
};

TEST_F(Equipment, SlotsTellWhatCanBeDone) {
    EXPECT_EQ(descriptions[0]->text(), GameText::UI_TEXT_55) << "can be made";
    EXPECT_EQ(descriptions[1]->text(), GameText::UI_TEXT_54) << "owned";
    // Empties the client's bag alone. The words change without a slot being opened or the proxy
    // being set again.
    items.initItems(CONTAINER_TYPE::CT_EQUIP, {}, {});
    EXPECT_EQ(descriptions[0]->text(), GameText::UI_TEXT_56) << "follows the bag";
    openSlot(0);
    EXPECT_EQ(drive.text("btnFunction"), GameText::UI_TEXT_18) << "also for an empty slot";
}

TEST_F(Equipment, ATankIsEquippedFromAnEmptySlotToTheLastPart) {
    // The outfitter says what it waits for, but here settle() is enough to bring the answer, so
    // the condition is ignored.
    Outfitter outfitter(drive, [this](const auto&) { settle(); });
    u32 power = tank()->m_power;
    for (int slot = 0; slot < 6; ++slot) {
        openSlot(slot);
        // The table names one item per slot for this grade. putOn() composes the item if the
        // window says it is missing, and first whatever its recipe lacks, down to the last part.
        outfitter.putOn(
            TankStrengthData::getTemplet(tank()->m_tpltId, u32{BLUE})->equipment()[std::size_t(slot)]);
        EXPECT_FALSE(windows.isWindowOpened(WindowId::EQUIP_INFO_VIEW));
        EXPECT_EQ(tank()->m_equipVec[std::size_t(slot)], 1u);
        EXPECT_GT(tank()->m_power, power);
        // Each slot is measured against the one before, so a part that adds no power fails even if
        // the whole set does.
        power = tank()->m_power;
    }
    EXPECT_TRUE(TankInstanceTool::hasAllEquip(*tank()));
}

TEST_F(Equipment, WhatIsFoundNowhereSaysSo) {
    // With all maps closed, a source is still listed, but tapping it brings only a message.
    shellNeeds().isMapOpend = [](u32) { return false; };
    windows.openWindow(WindowId::ITEM_CHANNEL, {.itemId = 50003, .needNum = 50, .noChannelDesc = "nowhere"});
    drive.step(300);
    EXPECT_EQ(drive.text("frmChannel1"), "孤胆英雄\n第一章");
    EXPECT_TRUE(drive.shows("frmChannel3"));
    EXPECT_EQ(drive.text("lblNum"), "( 40 / 50 )");
    drive.tap("frmChannel1");
    EXPECT_EQ(drive.text("txtContent"), GameText::UI_TEXT_58);
    drive.step(3000);
    // This item has no source, so the text given by the caller stands in the window instead.
    windows.openWindow(WindowId::ITEM_CHANNEL, {.itemId = 50001, .needNum = 50, .noChannelDesc = "nowhere"});
    drive.step(300);
    EXPECT_EQ(drive.text("frmChannel"), "nowhere");
}

TEST_F(Equipment, AwardsStandInTheOrderOfTheirKinds) {
    NotifySettleAward notice;
    SettleAwardInfo& info = notice.m_info;
    info.m_cash = 100;
    info.m_golden = -5;
    info.m_tokenType = COIN_TYPE::COIN_CHALLENGE;
    info.m_tokenNum = 5;
    info.m_exp = 30;
    info.m_itemVec = {{ALLOY, 2}, {987654, 1}};
    info.m_addItemVec = {{ALLOY, 1}};
    const auto first = std::make_shared<SettleAwardView>(notice);
    int closed = 0;
    const auto listening = first->windowClose.listen([&] { ++closed; });
    drive.stage()->add(first);
    drive.step(300);
    // Seven entries give five lines: cash 100, token 5, experience 30, two alloys and one more
    // from the additional items. The negative gold and the unknown item 987654 are left out.
    EXPECT_EQ(drive.text("lstAward"), "100\n5\n30\n2\n1");
    drive.tap("btnConfirm");
    EXPECT_EQ(closed, 1);
    Send::sendMessage(MsgType::DISCONNECT_ALL_SERVER);
    // btnConfirm only announces the closing and the view stays on the stage, so losing the
    // connection makes it announce once more.
    EXPECT_EQ(closed, 2) << "its owner hasn't taken it away yet";
}

TEST_F(Equipment, IsAPictureInBothLanguages) {
    shellNeeds().isMapOpend = [](u32) { return true; };
    for (const std::string language : {"zh_CN", "vi_VN"}) {
        speak(language);
        openSlot(2);
        drive.picture("equipment-" + language);
        drive.tap("btnFunction");
        drive.step(500);
        drive.picture("equipment-recipe-" + language);
        drive.tap("frmItem1");
        drive.step(500);
        // Pressed and held, because the picture is to show the tip; the release far away in the
        // corner then isn't a tap on the item.
        drive.press(Drive::middleOf(*drive.find("frmItem2")));
        drive.step(200);
        drive.picture("equipment-tip-" + language);
        drive.release({5, 5});
        windows.closeWindow(WindowId::EQUIP_INFO_VIEW);
        windows.openWindow(WindowId::ITEM_CHANNEL, {.itemId = 50003, .needNum = 50, .noChannelDesc = ""});
        drive.step(500);
        drive.picture("item-sources-" + language);
        windows.closeWindow(WindowId::ITEM_CHANNEL);
        const auto award = std::make_shared<SettleAwardView>(
            NotifySettleAward{.m_info = {.m_cash = 100, .m_golden = 2500, .m_itemVec = {{ALLOY, 2}}}});
        drive.stage()->add(award);
        drive.step(1000);
        drive.picture("award-" + language);
        // The stage would otherwise keep the award, and it would still be there in the pictures of
        // the next language.
        award->removeFromParent();
    }
}

}  // namespace
}  // namespace kv
