/*
 * Lists the game's data tables in one place, each with its name, its XML file and the function
 * that fills it. The list serves two ways of loading. gameTables hands it out, so that the
 * resource layer can fill the tables itself, while readGameTables walks through it and fills them
 * from plain files in one go. Both use the same entries, so a table added here is known to both.
 */
#include "app/tables/GameTables.h"

#include "arena/tables/AwardTables.h"
#include "battle/tables/DialogData.h"
#include "battle/tables/SkillTables.h"
#include "core/CXmlTool.h"
#include "core/tables/ExpressionData.h"
#include "core/tables/ReadTable.h"
#include "core/tables/SystemTipData.h"
#include "player/tables/EquipTables.h"
#include "player/tables/GuideTables.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/LookTables.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/StageRewardData.h"
#include "player/tables/StageTables.h"
#include "player/tables/TankTables.h"
#include "player/tables/WorshipTempletData.h"
#include "progress/tables/QuestData.h"
#include "progress/tables/RewardTables.h"
#include "recharge/tables/ChargeTemplateData.h"
#include "shell/tables/TipsData.h"

namespace kv {
namespace {

// Positions count, not just names: an entry put in the middle shifts all that follow. With a new
// one before MapTempletData, which is third, that table would become the fourth and no longer
// match its place in a packed file written in the old order. A new entry therefore needs a packed
// file made to the same order. The init functions are named here but not called, so building the
// array reads no data.
constexpr GameTableEntry TABLES[] = {
    {"BulletExhibitTableData", ResPath::XML_BULLET_EXHIBIT_TEMPLET, BulletExhibitTableData::init},
    {"CityTempleteData", ResPath::XML_CITY_TEMPLET, CityTempleteData::init},
    {"MapTempletData", ResPath::XML_MAP_TEMPLET, MapTempletData::init},
    {"SystemTipData", ResPath::XML_SYS_TIP_TEMPLET, SystemTipData::init},
    {"TankBaseData", ResPath::XML_TANK_BASE_TEMPLET, TankBaseData::init},
    {"TankUpData", ResPath::XML_TANK_UP_TEMPLET, TankUpData::init},
    {"TankExhibitData", ResPath::XML_TANK_EXHIBIT_TEMPLET, TankExhibitData::init},
    {"TankComponentExhibitData", ResPath::XML_TANK_COMPONENT_EXHIBIT_TEMPLET, TankComponentExhibitData::init},
    {"TankStrengthData", ResPath::XML_TANK_STRENGTHEN_TEMPLET, TankStrengthData::init},
    {"AINpcData", ResPath::XML_AI_NPC_TEMPLET, AINpcData::init},
    {"AINpcArmsData", ResPath::XML_AI_NPC_ARMS_TEMPLET, AINpcArmsData::init},
    {"ItemTempletData", ResPath::XML_ITEM_TEMPLET, ItemTempletData::init},
    {"NpcTempletData", ResPath::XML_NPC_TEMPLET, NpcTempletData::init},
    {"SkillData", ResPath::XML_SKILL_TEMPLET, SkillData::init},
    {"SceneItemTempletData", ResPath::XML_SCENE_ITEM_TEMPLET, SceneItemTempletData::init},
    {"PropTempletData", ResPath::XML_PROP_TEMPLET, PropTempletData::init},
    {"BuffTempletData", ResPath::XML_BUFF_TEMPLET, BuffTempletData::init},
    {"CharLevelData", ResPath::XML_CHAR_LEVEL_TEMPLET, CharLevelData::init},
    {"DialogData", ResPath::XML_DIALOG_TEMPLET, DialogData::init},
    {"ConvertData", ResPath::XML_CONVERT_TEMPLET, ConvertData::init},
    {"SkillEffectData", ResPath::XML_SKILL_EFFECT_TEMPLET, SkillEffectData::init},
    {"ExpressionData", ResPath::XML_EXPRESSION_TEMPLET, ExpressionData::init},
    {"VipData", ResPath::XML_VIP_TEMPLET, VipData::init},
    {"QuestData", ResPath::XML_QUEST_TEMPLET, QuestData::init},
    {"QuestGuideData", ResPath::XML_QUEST_GUIDE_TEMPLET, QuestGuideData::init},
    {"TankStarData", ResPath::XML_TANK_STAR_TEMPLET, TankStarData::init},
    {"EquipData", ResPath::XML_EQUIP_TEMPLET, EquipData::init},
    {"ItemOutputData", ResPath::XML_ITEM_OUTPUT_TEMPLET, ItemOutputData::init},
    {"MapDropTempletData", ResPath::XML_MAP_DROP_TEMPLET, MapDropTempletData::init},
    {"ChargeTemplateData", ResPath::XML_CHARGE_TEMPLET, ChargeTemplateData::init},
    {"ChallengeAwardData", ResPath::XML_CHALLENGE_AWARD_TEMPLET, ChallengeAwardData::init},
    {"ExpeditionData", ResPath::XML_EXPEDITION_TEMPLET, ExpeditionData::init},
    {"DirectData", ResPath::XML_DIRECT_TEMPLET, DirectData::init},
    {"SigninTemplateData", ResPath::XML_SIGNIN_TEMPLET, SigninTemplateData::init},
    {"ItemPresentData", ResPath::XML_ITEM_PRESENT, ItemPresentData::init},
    {"StageRewardData", ResPath::XML_STAGE_REWARD_TEMPLET, StageRewardData::init},
    {"CharPowerLevelData", ResPath::XML_CHAR_POWER_TEMPLET, CharPowerLevelData::init},
    {"TipsData", ResPath::XML_TIPS_TEMPLET, TipsData::init},
    {"CharEquipData", ResPath::XML_CHAR_EQUIP, CharEquipData::init},
    {"ConsumeLevelTemplateData", ResPath::XML_CONSUME_LEVEL, ConsumeLevelTemplateData::init},
    {"OpenServiceActivityData", ResPath::XML_OPEN_SERVICE_ACTIVITY_TEMPLET, OpenServiceActivityData::init},
    {"InvestmentData", ResPath::XML_INVESTMENT_TEMPLET, InvestmentData::init},
    {"WorshipTempletData", ResPath::XML_WORSHIP_TEMPLET, WorshipTempletData::init},
};

}  // namespace

// The array is a constant that lasts as long as the program, so a list that merely refers to it
// stays valid.
GameTableList gameTables() {
    return TABLES;
}

// One bad file doesn't stop the others. If the second and the fifth table fail, the rest are
// filled and the result holds two paths, in table order.
std::vector<std::string> readGameTables(const std::string& package) {
    std::vector<std::string> unreadable;
    for (const GameTableEntry& table : TABLES) {
        // A new document for each table: its memory is freed at the end of the turn, and its nodes
        // are valid no longer than that.
        pugi::xml_document document;
        // For the package "/opt/game" and the file "a/b.xml" the path is "/opt/game/a/b.xml". The
        // separator is added here, so the package needs none at its end.
        const std::string path = package + "/" + std::string(table.file);
        // The parse result counts as true just when the file was opened and parsed in full. A
        // missing file and malformed XML thus end in the same branch, and init isn't called, which
        // leaves that table as it was.
        if (document.load_file(path.c_str()))
            table.init(CXmlTool::cutRoot(document.document_element()));
        else
            unreadable.push_back(path);
    }
    // An empty list means that each file was read and handed to its table. It says nothing about
    // whether the rows in it make sense.
    return unreadable;
}

}  // namespace kv
