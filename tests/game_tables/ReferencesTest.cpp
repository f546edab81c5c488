/*
 * Checks the built game tables against each other and against ids that the code names itself. The
 * tables arrive as rows of text through rowsOf, which keeps a table after its first reading, and
 * the tests turn a text into a number only where they need one. The widest check walks REFERENCES:
 * keysOf gathers the keys that may be named, isMeant picks the rows concerned, and idsIn takes the
 * ids out of a cell. The other tests look for circles, unknown screens, items that a map doesn't
 * drop, missing rows, and grades that give too little; the check of the grades relies on the order
 * of the rows.
 */
#include <algorithm>
#include <set>

#include "game_tables/SampleTables.h"
#include "player/tables/GuideTables.h"

namespace kv {
namespace {

/// Columns whose values are keys of another table.
struct Reference {
    // Several names in columns are parted by spaces, so one entry can stand for many look-ups. The
    // column in key belongs to the table in to, not to the one in from.
    std::string from, columns, to, key;
    bool mayBeNone = false;   ///< 0 or nothing names no row
    std::string when = {};    ///< "column=value,value": only these rows
    int minus = 0;            ///< subtracted before the look-up
    std::string around = {};  ///< the ids stand in a text, each behind this
};

// The same column may appear in several entries with different conditions: fEffectVal is looked up
// in BuffTemplate_table where iEffect is 12, 31 or 36, and in PropsTemplate_table where it is 22.
// The fields are filled by position, so an entry that needs a late field has to write out those
// before it, as the szDesc entry does with an empty condition and a 0.
const Reference REFERENCES[] = {
    // tanks
    {"TankBaseTemplate_table", "nBullet nSkill1 nSkill2 nSkill3 nSkill4", "SkillTemplate_table", "nId"},
    {"TankBaseTemplate_table", "nItemId", "ItemTemplate_table", "nItemId"},
    {"TankUpTemplate_table", "nTankId", "TankBaseTemplate_table", "nTankId"},
    {"TankStarTemplate_table", "nTankId", "TankBaseTemplate_table", "nTankId"},
    {"TankStarTemplate_table", "nExternal", "TankExternalTemplate_table", "nId"},
    {"TankStrengthenTemplate_table", "nTankId", "TankBaseTemplate_table", "nTankId"},
    {"TankStrengthenTemplate_table", "nItemId1 nItemId2 nItemId3 nItemId4 nItemId5 nItemId6",
     "EquipTemplate_table", "nItemId"},
    {"TankExternalTemplate_table", "nBodyId", "TankComponentExhibit_table", "nTemplateId"},
    {"TankExternalTemplate_table", "nCrenelId nEngineId", "TankComponentExhibit_table", "nTemplateId", true},
    {"TankComponentExhibit_table", "iReuseA", "BulletExhibit_table", "nBulletId", false, "iType=3"},

    // skills
    {"SkillTemplate_table", "iBulletEffectId iSkillEffectId iChargeEffectId", "BulletExhibit_table",
     "nBulletId", true},
    {"SkillTemplate_table", "fEffect", "EffectTemplate_table", "nId", true},
    {"SkillTemplate_table", "szDesc", "MathScriptTemplate_table", "nId", true, "", 0, "#MA_"},
    {"EffectTemplate_table", "fEffectVal", "BuffTemplate_table", "nBuffId", false, "iEffect=12,31,36"},
    {"EffectTemplate_table", "fEffectVal", "PropsTemplate_table", "nTemplateId", false, "iEffect=22"},
    {"EffectTemplate_table", "nNextId", "EffectTemplate_table", "nId", true},
    {"BuffTemplate_table", "nTankId", "TankBaseTemplate_table", "nTankId", true},
    {"BuffTemplate_table", "fEffectValA", "SkillTemplate_table", "nId", false, "nEffectType=28"},

    // maps and what is on them
    {"CityTemplate_table", "nMapId", "MapTemplate_table", "nMapId"},
    {"CityTemplate_table", "nPreId1 nPreId2", "CityTemplate_table", "nMapId", true},
    {"MapTemplate_table", "nNextMapId", "MapTemplate_table", "nMapId", true},
    {"MapTemplate_table", "szDialogIds", "DialogTemplate_table", "nId", true},
    {"MapDropTemplate_table", "nMapId", "CityTemplate_table", "nMapId"},
    {"MapDropTemplate_table", "nItemId1 nItemId2 nItemId3 nItemId4 nItemId5 nItemId6", "ItemTemplate_table",
     "nItemId", true},
    {"SceneItem_Templet", "nTankId", "TankBaseTemplate_table", "nTankId", true},
    {"PropsTemplate_table", "nTemplateId", "SceneItem_Templet", "nItemId"},
    {"PropsTemplate_table", "nEffectId", "EffectTemplate_table", "nId", true},
    {"AINpcTemplate_table", "nArmsId", "AINpcArmsTemplate_table", "nTemplateId"},
    {"AINpcArmsTemplate_table", "exhibitId", "TankExternalTemplate_table", "nId"},
    {"AINpcArmsTemplate_table", "nSkillId", "SkillTemplate_table", "nId", true},
    {"AINpcArmsTemplate_table", "iBuffId1 iBuffId2 iBuffId3", "BuffTemplate_table", "nBuffId", true},

    // items
    {"ItemTemplate_table", "iReuseA", "TankBaseTemplate_table", "nTankId", false, "nType=29,45"},
    {"ItemTemplate_table", "iReuseB", "TankExternalTemplate_table", "nId", false, "nType=29"},
    {"ItemTemplate_table", "iReuseB", "ItemTemplate_table", "nItemId", true, "nType=30"},
    {"EquipTemplate_table", "nItemId", "ItemTemplate_table", "nItemId"},
    {"CharEquipTemplate_table", "nId", "ItemTemplate_table", "nItemId"},
    {"ItemConvertTemplate_table", "nNewItemId", "ItemTemplate_table", "nItemId"},
    {"ItemConvertTemplate_table", "nItemId1 nItemId2 nItemId3 nItemId4", "ItemTemplate_table", "nItemId",
     true},
    {"ItemConvertTemplate_table", "nTankId", "TankBaseTemplate_table", "nTankId", true},
    {"ItemOutputChannle", "itemOid", "ItemTemplate_table", "nItemId"},
    {"ItemOutputChannle", "maps", "CityTemplate_table", "nMapId", true},
    {"ItemPresentTemplate_table", "nReuseA", "ItemTemplate_table", "nItemId", false, "nGiveType=1"},
    {"ItemPresentTemplate_table", "nReuseA", "TankBaseTemplate_table", "nTankId", false, "nGiveType=3"},
    {"ConsumeLevelTemplate_table", "nLevel", "ItemTemplate_table", "nItemId", false, "nType=2"},
    {"ConsumeLevelTemplate_table", "nItemId", "ItemTemplate_table", "nItemId"},
    {"ConsumeLevelTemplate_table", "nItemId2", "ItemTemplate_table", "nItemId", true},

    // quests, guides, rewards
    {"QuestTemplate_table", "nItemId1 nItemId2 nItemId3 nItemId4 nItemId5", "ItemTemplate_table", "nItemId",
     true},
    {"QuestTemplate_table", "szNextQuestId", "QuestTemplate_table", "nQuestId", true},
    {"QuestTemplate_table", "nGoingDtID nCompleteDtID", "DirectTemplate_table", "nId", true},
    {"QuestGuide_table", "nQuestId", "QuestTemplate_table", "nQuestId", false, "iGuideType=1"},
    {"QuestGuide_table", "nMap", "MapTemplate_table", "nMapId", true},
    {"DirectTemplate_table", "nNextId", "DirectTemplate_table", "nId", true},
    {"DirectTemplate_table", "nMapId", "MapTemplate_table", "nMapId", true},
    {"DirectTemplate_table", "nQuestId", "QuestTemplate_table", "nQuestId", true},
    {"SignInTemplate_table", "nParam", "ItemTemplate_table", "nItemId", false, "nType=0"},
    {"SignInTemplate_table", "nParam", "ItemTemplate_table", "nItemId", false, "nType=2", 90000},
    {"StageTemplate_table", "nReward", "ItemPresentTemplate_table", "nPresentId"},
    {"OpenServiceActivityTemplate_table", "nJoin", "CityTemplate_table", "nMapId", false, "nType=12"},
    {"OpenServiceActivityTemplate_table", "nItem1 nItem2 nItem3 nItem4 nItem5", "ItemTemplate_table",
     "nItemId", true},
};

// The returned reference stays good when further tables are loaded, because a std::map doesn't
// move its elements. With a container that does, a caller that holds one table while it asks for
// another would be left with a dead reference.
const std::vector<SampleRow>& rowsOf(const std::string& table) {
    static std::map<std::string, std::vector<SampleRow>> s_tables;
    const auto found = s_tables.find(table);
    return found != s_tables.end() ? found->second : s_tables[table] = sampleRows(table);
}

// A row without the column, or with a text there that doesn't begin with a number, throws and so
// fails the test that asked. Duplicate keys fall together in the set, so nothing here notices
// them.
std::set<int> keysOf(const std::string& table, const std::string& column) {
    std::set<int> keys;
    for (const auto& row : rowsOf(table))
        keys.insert(std::stoi(row.at(column)));
    return keys;
}

// For "iEffect=12,31,36" the part before the sign names the column and the rest is split into
// "12", "31" and "36". The cell is compared as text, so "012" would not count as 12.
bool isMeant(const SampleRow& row, const std::string& when) {
    if (when.empty()) return true;
    const auto equals = when.find('=');
    return std::ranges::count(split(when.substr(equals + 1), ','), row.at(when.substr(0, equals))) > 0;
}

// Without a mark in around, the cell is a comma list such as "5,7". With the mark "#MA_", the text
// "a #MA_52_ b" gives "52": the mark begins at 2, the number at 6, and the next underscore stands
// at 8, which leaves two characters.
std::vector<std::string> idsIn(const std::string& text, const std::string& around) {
    // An empty cell gives one empty id instead of none. Split alone would return nothing, the
    // caller's loop would not run, and a missing id that is required would go unnoticed.
    if (around.empty()) return text.empty() ? std::vector<std::string>{""} : split(text, ',');
    std::vector<std::string> ids;
    // If no underscore follows the number, the computed length is huge and substr simply stops at
    // the end of the text. A text without the mark gives no ids, so such a row has nothing to
    // check.
    for (auto at = text.find(around); at != std::string::npos; at = text.find(around, at + 1))
        ids.push_back(
            text.substr(at + around.size(), text.find('_', at + around.size()) - at - around.size()));
    return ids;
}

TEST(SampleTables, EveryReferenceFindsItsRow) {
    for (const auto& reference : REFERENCES) {
        // The keys are gathered once for a reference, before its rows are walked, so that each id
        // costs only one search in a set.
        const auto keys = keysOf(reference.to, reference.key);
        for (const auto& row : rowsOf(reference.from)) {
            if (!isMeant(row, reference.when)) continue;
            for (const auto& column : split(reference.columns, ' '))
                for (const auto& id : idsIn(row.at(column), reference.around)) {
                    // Only an empty id or exactly "0" is let through, and only where the entry
                    // allows it. Elsewhere a 0 is looked up like other ids and needs a row of its
                    // own.
                    if (reference.mayBeNone && (id.empty() || id == "0")) continue;
                    // The test for an empty id has to come first, since stoi throws on an empty
                    // text. With minus at 90000, an nParam of 130001 is looked up as item 40001.
                    // The message shows the row's first column in the sorted order of names, which
                    // need not be its id.
                    EXPECT_TRUE(!id.empty() && keys.contains(std::stoi(id) - reference.minus))
                        << reference.from << " " << row.begin()->second << ": " << column << " names " << id
                        << ", which is not in " << reference.to;
                }
        }
    }
}

/// Follows a column from row to row; a chain that is longer than the table runs in a circle.
TEST(SampleTables, ChainsComeToAnEnd) {
    // The columns key and next must hold ids of the same kind, because the value of next is looked
    // up among the values of key.
    const struct {
        std::string table, key, next;
    } CHAINS[] = {{"MapTemplate_table", "nMapId", "nNextMapId"},
                  {"CityTemplate_table", "nMapId", "nPreId1"},
                  {"EffectTemplate_table", "nId", "nNextId"},
                  {"DirectTemplate_table", "nId", "nNextId"},
                  {"ItemConvertTemplate_table", "nNewItemId", "nItemId1"}};
    for (const auto& [table, key, next] : CHAINS) {
        // Keys stay text here. If two rows share a key, the later one replaces the earlier, and
        // only its successor is followed.
        std::map<std::string, std::string> follows;
        for (const auto& row : rowsOf(table))
            follows[row.at(key)] = row.at(next);
        for (const auto& [first, second] : follows) {
            std::size_t length = 0;
            // A next value that is no key, such as "0" where no row has that id, ends the walk. In
            // three rows 1, 2, 3 that lead on to 0, the walk from 1 ends with length 2. Two rows
            // that name each other push the length to 3, one more than the table has rows; there
            // the loop stops and the check fails. Without that bound it would run forever.
            for (auto at = follows.find(second); at != follows.end() && length <= follows.size(); ++length)
                at = follows.find(at->second);
            EXPECT_LE(length, follows.size()) << table << ": " << first << " leads back to itself";
        }
    }
}

TEST(SampleTables, GuidesNameKnownScreens) {
    const std::set<std::string> known = {
        GuideWindowDefine::MAIN,          GuideWindowDefine::BATTLE,
        GuideWindowDefine::PVP_MAIN,      GuideWindowDefine::SELF_INFO,
        GuideWindowDefine::TANK_LIST,     GuideWindowDefine::QUEST,
        GuideWindowDefine::TANK_VIEW,     GuideWindowDefine::INSTANCE,
        GuideWindowDefine::EQUIP_INFO,    GuideWindowDefine::CHEST,
        GuideWindowDefine::CHALLENGE,     GuideWindowDefine::STATION_DETAIL,
        GuideWindowDefine::TANK_USE_EXP,  GuideWindowDefine::TECH_CENTER,
        GuideWindowDefine::RANK_ENTRANCE, GuideWindowDefine::CLEAR_MAP_RECORD};
    // A cell may name several screens, parted by commas, and each has to match a known name
    // exactly. An empty cell yields no names and passes. A new screen must be added to the set
    // above before a table can use it.
    for (const char* table : {"QuestGuide_table", "DirectTemplate_table"})
        for (const auto& row : rowsOf(table))
            for (const auto& name : split(row.at("szUI"), ','))
                EXPECT_TRUE(known.contains(name)) << table << ": " << name;
}

TEST(SampleTables, SourcesOfAnItemDropIt) {
    std::map<std::string, std::set<std::string>> drops;
    // Whatever stands in a column other than nMapId is taken for an item that the map drops. Rows
    // with the same nMapId add to one set.
    for (const auto& row : rowsOf("MapDropTemplate_table"))
        for (const auto& [column, item] : row)
            if (column != "nMapId") drops[row.at("nMapId")].insert(item);
    // This looks from the other side: the reference test only asks whether the maps exist, while
    // here each of them must also drop the item. A map without drops gets an empty set from the
    // look-up and fails the check.
    for (const auto& row : rowsOf("ItemOutputChannle"))
        for (const auto& map : split(row.at("maps"), ','))
            EXPECT_TRUE(drops[map].contains(row.at("itemOid")))
                << map << " does not drop " << row.at("itemOid");
}

/// The pieces that a tank wears are used up when it rises to the next grade.
TEST(SampleTables, AGradeGivesMoreThanThePiecesThatItTakes) {
    // Finds the columns of a piece by its item id, so that the same value name can be read from a
    // grade and from the pieces worn in it.
    std::map<std::string, std::map<std::string, std::string>> pieces;
    for (const auto& row : rowsOf("EquipTemplate_table"))
        pieces[row.at("nItemId")] = {row.begin(), row.end()};
    const auto grades = rowsOf("TankStrengthenTemplate_table");
    for (const char* value :
         {"nPower", "iHp", "iAttack", "iEgAtk", "iArmor", "iEgArmor", "iCentesis", "iEgCtsis"})
        for (std::size_t next = 1; next < grades.size(); ++next) {
            // Neighbouring rows are compared, so the rows of one tank have to stand together in
            // the file, with the grades rising.
            const auto &grade = grades[next], &before = grades[next - 1];
            // The first row of a tank has no grade before it; comparing it with the last row of
            // another tank would mean nothing.
            if (grade.at("nTankId") != before.at("nTankId")) continue;
            // Adds the six pieces of the old grade to its own value. With 100 for the grade and 10
            // for each piece the sum is 160, and the next grade needs at least 161, as an equal
            // value fails too. A piece that EquipTemplate_table doesn't have makes at throw.
            int worn = std::stoi(before.at(value));
            for (int slot = 1; slot <= 6; ++slot)
                worn += std::stoi(pieces[before.at("nItemId" + std::to_string(slot))].at(value));
            EXPECT_GT(std::stoi(grade.at(value)), worn)
                << value << " of tank " << grade.at("nTankId") << ", grade " << grade.at("nLevel");
        }
}

/// What the code, and not another table, asks for by its id.
TEST(SampleTables, RowsThatTheCodeNamesExist) {
    // A list to keep in step with the code: an id that the code starts to ask for belongs here
    // too. The key need not be unique, since keysOf only tells whether some row carries the
    // number.
    const struct {
        std::string table, key;
        std::vector<int> ids;
    } NAMED[] = {
        {"BulletExhibit_table", "nBulletId", {1}},
        {"MapTemplate_table", "nMapId", {25, 30, 100}},
        {"TankBaseTemplate_table", "nTankId", {100010}},
        {"ItemTemplate_table", "nItemId", {40001, 40002, 40003, 40004, 40010, 40100, 41001}},
        {"SkillTemplate_table", "nId", {1, 17}},
        {"MathScriptTemplate_table", "nId", {52, 1000, 1001}},
        {"VipTemplate_table", "nId", {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15}},
        {"QuestTemplate_table", "nQuestId", {10014, 11147}},
        {"StageTemplate_table", "nType", {14}},
    };
    for (const auto& [table, key, ids] : NAMED) {
        const auto keys = keysOf(table, key);
        for (const int id : ids)
            EXPECT_TRUE(keys.contains(id)) << table << " " << id;
    }
}

}  // namespace
}  // namespace kv
