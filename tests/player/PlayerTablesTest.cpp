/*
 * Checks the player's tables by loading small XML rows with loadRows and asking the lookups about
 * them. Where time matters, a test passes the moment in or sets ServerTimeManager before the
 * lookups. Some tests also compare the list in CLog, since a lookup that finds no row leaves a
 * message there.
 */
#include <ctime>
#include <gtest/gtest.h>

#include "core/CLog.h"
#include "core/LoadRows.h"
#include "core/ServerTimeManager.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/LookTables.h"
#include "player/tables/TankTables.h"

namespace kv {
namespace {

// Writes the moment in the machine's own time zone, so that the limits below lie exactly at or one
// second beside now wherever the test runs.
std::string localTime(std::time_t utc) {
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", std::localtime(&utc));
    return text;
}

TEST(PlayerTables, RecipesLastFromBeginToEndAndEmptyMeansForever) {
    const std::time_t now = 1'800'000'000;
    // Both ends belong to the span: a recipe that begins and ends at now is open, and one second
    // either way closes it. In the last case the end date has passed, because now lies in January
    // 2027, yet the recipe is open: texts that don't hold a full date and time set no limit.
    const struct {
        std::string begin, end;
        bool isOpen;
    } CASES[] = {
        {"", "", true},
        {localTime(now), localTime(now), true},
        {localTime(now + 1), "", false},
        {"", localTime(now - 1), false},
        {"soon", "2026-01-01", true},
    };
    for (const auto& [begin, end, isOpen] : CASES) {
        ConvertTemplet recipe;
        recipe.szBegin = begin;
        recipe.szEnd = end;
        EXPECT_EQ(recipe.isOpenAt(now), isOpen) << begin << " to " << end;
    }
}

TEST(PlayerTables, RecipesAreFoundByWhatTheyMake) {
    ServerTimeManager::getInstance().setServerUtcSecond(1'800'000'000);
    const std::string over = "<szEnd>2001-1-1 0:0:0</szEnd>";
    loadRows<ConvertData>(
        "<r><nId>1</nId><nType>1</nType><nNewItemId>7</nNewItemId><nTankId>5</nTankId></r>"
        "<r><nId>2</nId><nType>2</nType><nNewItemId>7</nNewItemId></r>"
        "<r><nId>3</nId><nType>2</nType><nNewItemId>8</nNewItemId><nTankId>6</nTankId>" +
        over + "</r>");
    // Recipes 1 and 2 both make item 7; the lookup for a single recipe gives the second row, while
    // the list further down holds both.
    EXPECT_EQ(ConvertData::getTempletByResultItem(7)->nId, 2u);
    EXPECT_EQ(ConvertData::getConvertType(7), 2u);
    EXPECT_EQ(ConvertData::getConvertListByNewItemId(7).size(), 2u);
    // Recipe 3 ended in 2001. canConvert still says yes for its item, but the lists leave out
    // recipes that aren't open at the server's time.
    EXPECT_TRUE(ConvertData::canConvert(8));
    EXPECT_TRUE(ConvertData::getConvertListByNewItemId(8).empty());
    EXPECT_EQ(ConvertData::getTankConvertList(5)->size(), 1u);
    // Tank 6 has a recipe that is over, so its list is there but empty; tank 4 has no recipe and
    // gets no list.
    EXPECT_TRUE(ConvertData::getTankConvertList(6)->empty());
    EXPECT_FALSE(ConvertData::getTankConvertList(4));
    // Recipe 2 names no tank, and still nothing is filed under tank 0.
    EXPECT_FALSE(ConvertData::getTankConvertList(0));
}

TEST(PlayerTables, ItemSourcesStandInAttributes) {
    loadRows<ItemOutputData>(
        "<r itemOid='3'><maps total='2'><m>2011</m><m>2012</m></maps></r>"
        "<r itemOid='4'><maps total='0'><m>2011</m></maps></r><r itemOid='5'/>");
    EXPECT_EQ(ItemOutputData::getTemplet(3)->arrMapId, (std::vector<u32>{2011, 2012}));
    // The attribute total decides how many maps are read: with 0, the map written inside is
    // ignored.
    EXPECT_TRUE(ItemOutputData::getTemplet(4)->arrMapId.empty());
    EXPECT_EQ(ItemOutputData::getMapOutmap(2011), std::vector<u32>{3});
    EXPECT_EQ(ItemOutputData::getTemplet(9), nullptr);
    // Exactly one message means that loading row 5, which has no maps, and the lookups before this
    // one logged nothing.
    EXPECT_EQ(CLog::infoList(), std::deque<std::string>{"无效的物品模板id：9 @ItemOutPutData"});
}

TEST(PlayerTables, LooksNameTheirPartsAndPicturesWithoutSuffix) {
    loadRows<TankExhibitData>(
        "<r><nId>1</nId><nCrenelId>0</nCrenelId><nBodyId>4</nBodyId><nEngineId>5</nEngineId></r>");
    EXPECT_TRUE(TankExhibitData::getTemplet(1)->isScaleInLowRAM);
    // The part with id 0 is left out of the list instead of standing in it as a 0.
    EXPECT_EQ(TankComponentExhibitTool::getTankExhibitComponentIdList(1), (std::vector<u32>{4, 5}));
    EXPECT_TRUE(TankComponentExhibitTool::getTankExhibitComponentIdList(2).empty());
    EXPECT_EQ(CLog::infoList().front(), "无效的坦克外观ID:2 @TankComponentExhibitTool");

    loadRows<BulletExhibitTableData>(
        "<r><nBulletId>1</nBulletId><szBulletImage>a.png</szBulletImage>"
        "<szBlueTails>b.jpg</szBlueTails><szRedTails>c</szRedTails></r>");
    const auto* look = BulletExhibitTableData::getTemplet(1);
    // Joined into one text, the three names show that .png and .jpg are cut off and that a name
    // without a suffix stays whole.
    EXPECT_EQ(look->szBulletImage + look->szBlueTails + look->szRedTails, "abc");
}

TEST(PlayerTables, LevelsWithoutARowAndLineBreaksOfVipTexts) {
    // No level rows are loaded here, so the answer is -1 rather than 0, which could pass for a
    // price.
    EXPECT_EQ(CharLevelTool::getUpgradeNeedExp(3), -1);
    EXPECT_EQ(CLog::infoList(), std::deque<std::string>{"无效的角色升级等级：3 @CharTool"});
    loadRows<VipData>("<r><nId>1</nId><szDesc>a#ENTER#b#ENTER#</szDesc></r>");
    EXPECT_EQ(VipData::getTemplet(1)->szDesc, "a\nb\n");
}

}  // namespace
}  // namespace kv
