/*
 * Sends the player's requests to the practice server and checks what the answers do to the
 * character, the items and the tanks. The constructor loads a handful of table rows and enters the
 * world, so each test begins with the same new commander. Requests are only sent by the calls;
 * settle() lets the answers arrive, and until then the old values stand. The expected numbers
 * follow from the rows in loadTables() and from what a new commander owns, such as 5000 gold and
 * ten of item 40004.
 */
#include <fmt/format.h>

#include "core/LoadRows.h"
#include "core/Send.h"
#include "player/CharTool.h"
#include "player/CharWatch.h"
#include "player/ItemTool.h"
#include "player/PlayerLink.h"
#include "player/TankInstanceTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/StageRewardData.h"
#include "player/tables/TankTables.h"
#include "practice/answers/Commander.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

using namespace CONTAINER_TYPE;

/// A new commander in the world. The practice server grants what the player asks for, by the same tables.
struct Answers : PlayerLink {
    Answers() {
        // The tables come first, because the server grants by them as soon as the commander is
        // there.
        loadTables();
        enterWorld(player);
    }

    void enterWorld(const PracticePlayer& who) {
        NetMsg::send(RequestCharCreate{.m_sexes = SEX_TYPE::SEX_MAN, .m_name = who.name});
        settle();
        // The id is put together here from the account's number. Entering names the commander by
        // it, so it must be set between the two requests, once the new commander has been
        // answered.
        character.setCharUuid("char-" + std::to_string(who.accountId));
        NetMsg::send(WorldEnterMessage{.m_char_uuid = character.charUuid()});
        settle();
    }

    static void loadTables() {
        // Item 40004 trains a tank by 100 and sells for 10, 54002 is a gift to open, and 51101 is
        // fitted to tanks. Fields that the tests don't need are left out.
        loadRows<ItemTempletData>(
            "<r><nItemId>40004</nItemId><nType>25</nType><nContType>2</nContType><iReuseA>100</iReuseA>"
            "<iSalePrice>10</iSalePrice></r>"
            "<r><nItemId>54002</nItemId><nType>20</nType><nContType>2</nContType></r>"
            "<r><nItemId>50002</nItemId><nType>8</nType><nContType>3</nContType></r>"
            "<r><nItemId>51101</nItemId><nType>44</nType><nContType>1</nContType></r>"
            "<r><nItemId>57001</nItemId><nType>45</nType><iReuseA>100001</iReuseA></r>");
        // Three rows with one id: opening 54002 gives 2000 gold, six of item 51101 and the tank
        // 100001.
        loadRows<ItemPresentData>(
            "<r><nPresentId>54002</nPresentId><nGiveType>2</nGiveType><nReuseA>2</nReuseA><iCount>2000</"
            "iCount></r>"
            "<r><nPresentId>54002</nPresentId><nGiveType>1</nGiveType><nReuseA>51101</nReuseA><iCount>6</"
            "iCount></r>"
            "<r><nPresentId>54002</nPresentId><nGiveType>3</nGiveType><nReuseA>100001</nReuseA><iCount>1</"
            "iCount></r>");
        // Both rewards lead to the gift 54002, so a reward that is granted shows as 2000 more
        // gold.
        loadRows<StageRewardData>(
            "<r><nStage>101</nStage><nType>1</nType><nReward>54002</nReward></r>"
            "<r><nStage>1401</nStage><nType>14</nType><nReward>54002</nReward></r>");
        // Two of item 40004 and 500 gold make one of item 50002.
        loadRows<ConvertData>(
            "<r><nId>3</nId><nItemId1>40004</nItemId1><iCount1>2</iCount1><nCoinType>2</nCoinType>"
            "<iPrice>500</iPrice><nNewItemId>50002</nNewItemId></r>");
        // A tank needs 100 to reach level 2 and 250 more for level 3, where a commander of level 1
        // has to stop.
        loadRows<CharLevelData>(
            "<r><nLevel>1</nLevel><nTankLvMax>3</nTankLvMax><iTankExp>100</iTankExp></r>"
            "<r><nLevel>2</nLevel><iTankExp>250</iTankExp></r>");
        loadRows<TankBaseData>(
            "<r><nTankId>100010</nTankId><nItemId>50002</nItemId></r>"
            "<r><nTankId>100001</nTankId><nItemId>50002</nItemId><iItemCount>10</iItemCount>"
            "<iCoin>1000</iCoin><nStar>1</nStar></r>");
        std::string grade = "<nTankId>100010</nTankId>";
        // Both grades ask for item 51101 in all six slots, so one opened gift fills exactly one
        // grade.
        for (int slot = 1; slot <= 6; ++slot)
            grade += fmt::format("<nItemId{0}>51101</nItemId{0}>", slot);
        loadRows<TankStrengthData>("<r>" + grade + "</r><r><nLevel>1</nLevel><nPower>75</nPower>" + grade +
                                   "</r>");
        loadRows<EquipData>("<r><nItemId>51101</nItemId><nPower>4</nPower><nLimit>1</nLimit></r>");
    }

    // The first in the list, which is the tank 100010 for a new commander. There has to be one.
    TankPtr tank() const { return tanks.getTankList().front(); }
    u32 countOf(u32 itemId) const { return ItemTool::getItemNum(itemId); }
    /// The player's first stack of an item, as requests name it.
    void useItem(u32 itemId, i32 container, u32 target = 0) {
        // A request names a stack by container and slot, not by item, so the slot is looked up
        // anew each time. The player must own the item in that container.
        const auto item = ItemTool::getFirstItemInstanceById(itemId, container);
        ItemTool::reqUseItem(container, ItemTool::getSlot(container, item->m_itemUuid), target);
        settle();
    }
};

TEST_F(Answers, ItemsTrainTanksAndOpenAndSell) {
    EXPECT_EQ(tanks.getTankList().size(), 1u);
    // With a single tank its power is the commander's whole strength, before and after training.
    EXPECT_EQ(character.milExp, i32(tank()->m_power));
    EXPECT_EQ(countOf(40004), 10u);

    const u32 power = tank()->m_power;
    useItem(40004, CT_GROCERY, tank()->m_tpltId);
    EXPECT_EQ(tank()->m_level, 2u);
    EXPECT_GT(tank()->m_power, power);
    EXPECT_EQ(character.milExp, i32(tank()->m_power));
    // The first item gave 100 and level 2. Three more give 300, enough for the 250 that level 3
    // needs; the fifth is refused and not used up, so 10 - 4 = 6 remain.
    for (int i = 0; i < 4; ++i)
        useItem(40004, CT_GROCERY, tank()->m_tpltId);
    EXPECT_EQ(tank()->m_level, 3u) << "no further at this level of the commander";
    EXPECT_EQ(countOf(40004), 6u) << "the one that was in vain is still there";

    useItem(54002, CT_GROCERY);
    EXPECT_EQ(character.gold, 7000);
    EXPECT_EQ(countOf(54002), 0u);
    EXPECT_EQ(countOf(51101), 6u);
    EXPECT_TRUE(TankInstanceTool::hasTank(100001));

    // Each request asks for two conversions, so it needs 4 items and 1000 gold. The first leaves 2
    // of the 6 items, too few for the second, which takes nothing: 7000 - 1000 = 6000.
    ItemTool::reqConvertItem(*ConvertData::getTemplet(3), 2);
    ItemTool::reqConvertItem(*ConvertData::getTemplet(3), 2);
    settle();
    EXPECT_EQ(countOf(40004), 2u) << "not enough for the second time";
    EXPECT_EQ(countOf(50002), 7u);
    EXPECT_EQ(character.gold, 6000);

    const auto rest = ItemTool::getFirstItemInstanceById(40004, CT_GROCERY);
    NetMsg::send(RequestSaleItem{.m_contType = CT_GROCERY,
                                 .m_saleVec = {{ItemTool::getSlot(CT_GROCERY, rest->m_itemUuid), 9}}});
    settle();
    EXPECT_EQ(character.gold, 6020);
    EXPECT_EQ(countOf(40004), 0u);
}

TEST_F(Answers, TanksGrowWithWhatTheyAreGiven) {
    // Brings the six items for the slots, 2000 gold, and the second tank that the end of this test
    // needs.
    useItem(54002, CT_GROCERY);
    const std::string uuid = tank()->m_tankUuid;
    for (i32 slot = 0; slot < 6; ++slot)
        NetMsg::send(RequestTankEquipItem{.m_tankUuid = uuid, .m_tankSlot = slot});
    settle();
    EXPECT_TRUE(TankInstanceTool::hasAllEquip(*tank()));
    EXPECT_EQ(countOf(51101), 0u);
    NetMsg::send(RequestTankStrengthen{.m_tankUuid = uuid});
    // Strengthening uses up what is fitted, so the second request finds empty slots and is
    // refused: the grade is 1, not 2.
    NetMsg::send(RequestTankStrengthen{.m_tankUuid = uuid});
    settle();
    EXPECT_EQ(tank()->m_grade, 1u);

    NetMsg::send(RequestTankUp{.m_tankUuid = uuid});
    // The tank is at level 1, like the skill, so this is refused. After one training item it is at
    // level 2, and the same request succeeds.
    NetMsg::send(RequestTankSkillUp{.m_tankUuid = uuid, .m_nSlot = 1});
    settle();
    EXPECT_EQ(tank()->m_star, 1u) << "it takes twenty drawings";
    EXPECT_EQ(tank()->m_skill_Lv1, 1) << "skills stay below the level of the tank";
    useItem(40004, CT_GROCERY, tank()->m_tpltId);
    NetMsg::send(RequestTankSkillUp{.m_tankUuid = uuid, .m_nSlot = 1});
    settle();
    EXPECT_EQ(tank()->m_skill_Lv1, 2);
    EXPECT_EQ(character.skillPoint, 9u);
    // The gift had made it 7000; all that was granted since took 100.
    EXPECT_EQ(character.gold, 6900);

    const auto other = tanks.getTankInstanceById(100001);
    // Choosing one tank for this kind of battle must not leave the first one chosen as well.
    TankInstanceTool::setOnBattleTank(other, TANK_EXT_FLAG_BIT::TEF_PVP);
    settle();
    EXPECT_EQ(TankInstanceTool::getPVPOnBattleTank()->m_tpltId, 100001u);
    EXPECT_FALSE(TankInstanceTool::isPVPTank(tank()));
}

TEST_F(Answers, SuppliesAreBoughtAndComeBack) {
    for (int i = 0; i < 2; ++i) {
        CharTool::reqBuyThew();
        settle();
    }
    // 61 at the start and 100 for each purchase. The two together use up all the diamonds, so the
    // third is refused.
    EXPECT_EQ(character.curThew, 261);
    EXPECT_EQ(character.cash, 0);
    CharTool::reqBuyThew();
    // Both rewards are asked for at once, but the gold rises by one gift only: 5000 + 2000.
    CharTool::reqGetRewardByType(CSTAGE_TYPE::CSTAGE_ONLINE);
    CharTool::reqGetRewardByType(CSTAGE_TYPE::CSTAGE_FIRST_CHARGE);
    settle();
    EXPECT_EQ(character.curThew, 261) << "there are no diamonds left";
    EXPECT_EQ(character.gold, 7000) << "only the first reward is ready";
    EXPECT_TRUE(character.isRewardClear(CSTAGE_TYPE::CSTAGE_ONLINE));
}

TEST_F(Answers, ASecondCommanderStartsClean) {
    useItem(54002, CT_GROCERY);
    CharTool::reqGetRewardByType(CSTAGE_TYPE::CSTAGE_ONLINE);
    CharTool::reqBuyThew();
    settle();
    EXPECT_TRUE(character.isRewardClear(CSTAGE_TYPE::CSTAGE_ONLINE));
    // Both the opened gift and the reward lead to item 54002 with its tank, yet there is no third
    // tank.
    EXPECT_EQ(tanks.getTankList().size(), 2u);
    // Fetched before the reset, to ask for the same ids afterwards.
    const auto before = items.getAllItem();

    // The server keeps running with the first commander in it; only the player's side starts over.
    // The tanks aren't reset here, so their count below has to come right through entering the
    // world.
    character.reset();
    items.reset();
    PracticePlayer& other = server.addPlayer("乙", "1");
    logIn(other);
    enterWorld(other);
    EXPECT_EQ(character.charName, "乙");
    EXPECT_EQ(character.gold, 5000);
    EXPECT_EQ(character.curThew, 61);
    // The purchase made by the first commander must not count against the second one's limit.
    EXPECT_EQ(character.getLimitInfoById(LIMIT_ID_TYPE::CHAR_BUY_THEW)->m_iCount, 0);
    EXPECT_FALSE(character.isRewardClear(CSTAGE_TYPE::CSTAGE_ONLINE));
    EXPECT_EQ(tanks.getTankList().size(), 1u);
    for (const ItemPtr& item : before)
        EXPECT_FALSE(items.getItemByUuid(item->m_itemUuid)) << item->m_templateId;
}

TEST_F(Answers, TestersGetWhatTheyTypeInTheConsole) {
    NetMsg::send(GmCommand{.m_command = "levelup"});
    settle();
    EXPECT_EQ(character.level, 1u) << "this is for testers only";
    // Set on the server's side, where the right to give commands is decided; the player's side
    // isn't changed.
    player.part<Commander>().character.gmLevel = 1;
    // No table has an item 9. It must do no harm to the three commands before it.
    for (const char* command : {"levelup", "vip 300", "item 51101", "item 9"})
        NetMsg::send(GmCommand{.m_command = command});
    settle();
    EXPECT_EQ(character.level, 2u);
    EXPECT_EQ(character.vipPoint, 300u);
    EXPECT_EQ(countOf(51101), 10u);
}

TEST_F(Answers, GaragesCanBeLookedAt) {
    std::optional<CharWatchInfoStruct> garage;
    // The listener writes into garage, which is declared first and so outlives the subscription.
    const auto kept = Send::getMessage(MsgType::OPEN_WATCH_PLAYER_VIEW,
                                       [&](const CharWatchInfoStruct& info) { garage = info; });
    CharTool::requestWatchPlayer(character.charUuid());
    // The answer comes as a message and not as a change of the character, so the test turns until
    // it is there.
    EXPECT_TRUE(turnUntil([&] { return garage.has_value(); }));
    EXPECT_EQ(garage->charName, "甲");
    EXPECT_EQ(garage->charTank.at(0).tankId, 100010);
}

}  // namespace
}  // namespace kv
