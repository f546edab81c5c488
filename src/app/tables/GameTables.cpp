#include "app/tables/GameTables.h"

#include "arena/tables/AwardTables.h"
#include "battle/tables/DialogData.h"
#include "battle/tables/MapTables.h"
#include "battle/tables/SkillTables.h"
#include "campaign/tables/StageTables.h"
#include "commander/tables/WorshipTempletData.h"
#include "core/tables/ExpressionData.h"
#include "core/tables/SystemTipData.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/LookTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/StageRewardData.h"
#include "player/tables/TankTables.h"
#include "progress/tables/GuideTables.h"
#include "progress/tables/QuestData.h"
#include "progress/tables/RewardTables.h"
#include "progress/tables/TipsData.h"
#include "recharge/tables/ChargeTemplateData.h"

namespace kv {
namespace {

constexpr GameTableEntry TABLES[] = {
    {"BulletExhibitTableData", "BulletExhibit_table.xml", BulletExhibitTableData::init},
    {"CityTempleteData", "CityTemplate_table.xml", CityTempleteData::init},
    {"MapTempletData", "MapTemplate_table.xml", MapTempletData::init},
    {"SystemTipData", "SystemTip_table.xml", SystemTipData::init},
    {"TankBaseData", "TankBaseTemplate_table.xml", TankBaseData::init},
    {"TankUpData", "TankUpTemplate_table.xml", TankUpData::init},
    {"TankExhibitData", "TankExternalTemplate_table.xml", TankExhibitData::init},
    {"TankComponentExhibitData", "TankComponentExhibit_table.xml", TankComponentExhibitData::init},
    {"TankStrengthData", "TankStrengthenTemplate_table.xml", TankStrengthData::init},
    {"AINpcData", "AINpcTemplate_table.xml", AINpcData::init},
    {"AINpcArmsData", "AINpcArmsTemplate_table.xml", AINpcArmsData::init},
    {"ItemTempletData", "ItemTemplate_table.xml", ItemTempletData::init},
    {"NpcTempletData", "NpcTemplate_table.xml", NpcTempletData::init},
    {"SkillData", "SkillTemplate_table.xml", SkillData::init},
    {"SceneItemTempletData", "SceneItem_Templet.xml", SceneItemTempletData::init},
    {"PropTempletData", "PropsTemplate_table.xml", PropTempletData::init},
    {"BuffTempletData", "BuffTemplate_table.xml", BuffTempletData::init},
    {"CharLevelData", "CharLevelTemplate_table.xml", CharLevelData::init},
    {"DialogData", "DialogTemplate_table.xml", DialogData::init},
    {"ConvertData", "ItemConvertTemplate_table.xml", ConvertData::init},
    {"SkillEffectData", "EffectTemplate_table.xml", SkillEffectData::init},
    {"ExpressionData", "MathScriptTemplate_table.xml", ExpressionData::init},
    {"VipData", "VipTemplate_table.xml", VipData::init},
    {"QuestData", "QuestTemplate_table.xml", QuestData::init},
    {"QuestGuideData", "QuestGuide_table.xml", QuestGuideData::init},
    {"TankStarData", "TankStarTemplate_table.xml", TankStarData::init},
    {"EquipData", "EquipTemplate_table.xml", EquipData::init},
    {"ItemOutputData", "ItemOutputChannle.xml", ItemOutputData::init},
    {"MapDropTempletData", "MapDropTemplate_table.xml", MapDropTempletData::init},
    {"ChargeTemplateData", "ChargeTemplate_table.xml", ChargeTemplateData::init},
    {"ChallengeAwardData", "BoosterDailyAwardTemplate_table.xml", ChallengeAwardData::init},
    {"ExpeditionData", "ExpeditionTemplate_table.xml", ExpeditionData::init},
    {"DirectData", "DirectTemplate_table.xml", DirectData::init},
    {"SigninTemplateData", "SignInTemplate_table.xml", SigninTemplateData::init},
    {"ItemPresentData", "ItemPresentTemplate_table.xml", ItemPresentData::init},
    {"StageRewardData", "StageTemplate_table.xml", StageRewardData::init},
    {"CharPowerLevelData", "MedalTemplate_table.xml", CharPowerLevelData::init},
    {"TipsData", "TipsTemple_table.xml", TipsData::init},
    {"CharEquipData", "CharEquipTemplate_table.xml", CharEquipData::init},
    {"ConsumeLevelTemplateData", "ConsumeLevelTemplate_table.xml", ConsumeLevelTemplateData::init},
    {"OpenServiceActivityData", "OpenServiceActivityTemplate_table.xml", OpenServiceActivityData::init},
    {"InvestmentData", "InvestmentTemplate_table.xml", InvestmentData::init},
    {"WorshipTempletData", "WorshipTemplate_table.xml", WorshipTempletData::init},
};

}  // namespace

GameTableList gameTables() {
    return TABLES;
}

}  // namespace kv
