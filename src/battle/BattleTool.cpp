/*
 * Static helpers that the parts of a battle share: requests to the server, the emptying of the
 * battle's models, and questions about the map, the ranks, the looks and the lineups. They keep no
 * state of their own but read it from the model singletons, above all the scene id, room type and
 * map id in battle(). A request that names the scene must therefore be sent before the models are
 * emptied. Lineups of the arena and the expedition come partly through battleNeeds(), whose
 * defaults are empty lists.
 */
#include "battle/BattleTool.h"

#include <algorithm>

#include "battle/BattleNeeds.h"
#include "battle/map/RoomKinds.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/PlayerScoreModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "core/GameDefine.h"
#include "core/GameState.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/base/Whole.h"
#include "player/CharModel.h"
#include "player/TankInstanceTool.h"
#include "player/tables/MapTables.h"
#include "protocol/MatchMessages.h"
#include "shell/GameTool.h"
#include "shell/SoundTool.h"

namespace kv {
namespace {

using namespace ROOM_TYPE;

/// Those of the player, then those of the opponent.
std::vector<TankPtr> lineup(const std::vector<std::string>& ownUuids,
                            const std::vector<TankInstance>& others) {
    std::vector<TankPtr> tanks;
    // An id for which the player has no tank is passed over, so the result can be shorter than the
    // list of ids.
    for (const std::string& uuid : ownUuids)
        if (const TankPtr tank = TankInstanceModel::getInstance().getTank(uuid)) tanks.push_back(tank);
    for (const TankInstance& tank : others)
        tanks.push_back(std::make_shared<TankInstance>(tank));
    return tanks;
}

u32 lookOf(const TankPtr& tank) {
    return tank ? TankInstanceTool::getExternalId(tank) : 0;
}

/// How a tank looks in a battle between two lineups.
u32 lookInLineups(const TankInfo& tank, const std::vector<TankInstance>& others) {
    // Own tanks are told by the account and then looked up among the player's by template. Anybody
    // else is taken for the opponent, where the first tank of that template gives the look.
    if (tank.m_acctOid == CharModel::getInstance().charOid)
        return lookOf(TankInstanceModel::getInstance().getTankInstanceById(tank.m_tpltId));
    const auto other = std::ranges::find(others, tank.m_tpltId, &TankInstance::m_tpltId);
    // The copy is there because lookOf() wants a shared pointer; it lives only for this call.
    return other == others.end() ? 0 : lookOf(std::make_shared<TankInstance>(*other));
}

}  // namespace

// ---- requests

void BattleTool::reqUseSkill(i32 direction, i32 destX, i32 destY, i32 slot, const UINT64& targetId,
                             const UINT64& casterId) {
    // The slot travels as one byte, so only 0 to 255 arrive unchanged: -1 would go out as 255.
    NetMsg::send(RequestUseSkill{.m_sceneId = battle().sceneId,
                                 .m_casterId = casterId,
                                 .m_targetId = targetId,
                                 .m_soltNo = static_cast<u8>(slot),
                                 .m_iDir = direction,
                                 .m_destX = whole<i16>(destX),
                                 .m_destY = whole<i16>(destY)});
}

void BattleTool::reqExitBattle() {
    NetMsg::send(RequestExitBattle{.m_nSceneId = battle().sceneId});
}

void BattleTool::requestExitBattleHandle(i32 exitType) {
    NetMsg::send(RequestExitBattleEnd{.m_type = static_cast<u8>(exitType)});
}

void BattleTool::requestBuyLife(i32 coinType) {
    const TankInfo* self = TankModel::getInstance().getSelfTankInfo();
    // Without an own tank there is no id to name, and nothing is sent.
    if (!self) return;
    NetMsg::send(RequestBuyLife{
        .m_nSceneId = battle().sceneId, .m_nTankId = self->m_tankObjId, .m_type = static_cast<u8>(coinType)});
}

void BattleTool::syncLoadAndDelay(u32 percent) {
    const CharModel& self = CharModel::getInstance();
    // The field m_nTankId carries the character's id here, not that of a tank.
    NetMsg::send(SyncLoadAndDelay{.m_nSceneId = battle().sceneId,
                                  .m_nTankId = self.charOid,
                                  .m_nDelay = static_cast<u32>(self.ping.get()),
                                  .m_nLoaded = percent});
}

void BattleTool::emptyBattleModels() {
    BattleSkillModel::getInstance().reset();
    battle().reset();
    BattleResultModel::getInstance().reset();
    MapModel::getInstance().reset();
    TankModel::getInstance().reset();
    NpcModel::getInstance().reset();
    AINpcModel::getInstance().reset();
    SceneItemModel::getInstance().clearData();
    PlayerScoreModel::getInstance().reset();
    SkillCoolManager::getInstance().resetData();
    // Of the player's own tanks only this number belongs to the battle; the tanks themselves
    // aren't touched.
    TankInstanceModel::getInstance().pvpChangeElo = 0;
}

void BattleTool::releaseBattleModel() {
    emptyBattleModels();
    // BattleView::release() compares the music with this track and lets it play on if it is
    // already running.
    SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
}

void BattleTool::offerWayHome(const std::string& why) {
    // Nothing happens until the box calls back. Then the order counts: the exit request reads
    // battle().sceneId, so it goes out before the models are emptied, and the change of screen
    // comes last.
    Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX, {why, [] {
                                                           reqExitBattle();
                                                           releaseBattleModel();
                                                           Send::sendMessage(MsgType::CHANGE_GAME_STATE,
                                                                             GameState::MAIN);
                                                       }});
}

// ---- which battle it is

std::string BattleTool::getMapName() {
    const MapTemplet* map = MapTempletData::getTemplet(battle().mapId);
    return map ? map->markedName() : "";
}

bool BattleTool::isPveBattle() {
    return isPve(battle().roomType);
}

bool BattleTool::hasBeachhead() {
    // Judged by the flag points in MapModel, not by the type of room or map.
    return !MapModel::getInstance().getFlagPointList().empty();
}

bool BattleTool::isBoss(i32 opponentType) {
    constexpr std::array BOSSES = {4, 5, 9, 10};
    return std::ranges::find(BOSSES, opponentType) != BOSSES.end();
}

ObjInfo BattleTool::generateNpcInfo(const NpcTemplet& templet, const NpcInstance& instance) {
    // Only the low part of the id is filled, from the instance. Health and its maximum both come
    // from the template, so the object starts undamaged.
    return {.m_objId = {.lowpart = instance.nInstanceId},
            .m_tplId = instance.templetId,
            .m_x = whole<i16>(instance.iCenterX),
            .m_y = whole<i16>(instance.iCenterY),
            .m_hp = templet.iHp,
            .m_bCamp = static_cast<u8>(instance.iCamp),
            .m_maxHp = templet.iHp};
}

i32 BattleTool::analyzeBattleTechData(const std::vector<CharSettleInfo>& settlements, i32 statistic,
                                      u32 accountId) {
    // Example: with A at 3 and B at 5, asking for B returns 5 at once; asking for account 0, or
    // for one that isn't listed, runs through to the sum of 8.
    i32 sum = 0;
    for (const CharSettleInfo& one : settlements) {
        // A negative statistic turns into a huge index here, so it fails the size check below and
        // counts as 0, like one beyond the end of the list.
        const auto place = static_cast<std::size_t>(statistic);
        const i32 value = place < one.m_iStatData.size() ? one.m_iStatData[place] : 0;
        if (accountId > 0 && one.m_charId == accountId) return value;
        sum += value;
    }
    return sum;
}

// ---- the happy mode

i32 BattleTool::getHappyScoreRank(const UINT64& objectId) {
    return PlayerScoreModel::getInstance().getHappyScoreRank(objectId);
}

std::string BattleTool::getHappyRankDesc(i32 rank) {
    if (rank <= 0) return "";
    const bool isEnglish = GameDefine::LOCALE == "en_US";
    // The placeholder in the text is replaced by the rank: for en_US in the form GameTool gives
    // it, elsewhere as the bare number, so 3 becomes "3". The cast is harmless, as ranks below 1
    // have already returned.
    return fill(GameText::TIP_210,
                {{GameText::WILDCARD_NUM_1,
                  isEnglish ? GameTool::formateRankDecForEN(static_cast<u32>(rank)) : std::to_string(rank)}});
}

// ---- looks and lineups

u32 BattleTool::getTankExternalId(const TankInfo& tank) {
    // Where two lineups meet, the look is found by template in the lineup of the tank's owner. In
    // rooms with other players it comes with the owner's brief, found by account. Otherwise the
    // tank is looked up among the player's own.
    switch (battle().roomType) {
        case ROOM_CHALLENGE_MATCH: return lookInLineups(tank, battle().enemyChallengeBrief.m_vecTank);
        case ROOM_EXPEDITION: return lookInLineups(tank, battleNeeds().getExpeditionEnemies());
        case ROOM_PVP:
        case ROOM_FREELY:
        case ROOM_HAPPY: {
            const CHAR_BRIEF* player = battle().getPlayerInfo(tank.m_acctOid);
            return player ? player->otherData.tankExternal : 0;
        }
        default: return lookOf(TankInstanceModel::getInstance().getTankInstanceById(tank.m_tpltId));
    }
}

std::vector<TankPtr> BattleTool::getChallengeTankInstanceList() {
    return lineup(battleNeeds().getArenaTanks(), battle().enemyChallengeBrief.m_vecTank);
}

std::vector<TankPtr> BattleTool::getExpeditionTankInstanceList() {
    return lineup(battleNeeds().getExpeditionTanks(), battleNeeds().getExpeditionEnemies());
}

std::vector<TankPtr> BattleTool::getPveTankList() {
    std::vector<TankPtr> tanks = TankInstanceTool::getAssistTankList();
    // The driven tank is put in front of the assisting ones. Without one, the list holds the
    // assisting tanks alone.
    if (const TankPtr driven = TankInstanceModel::getInstance().getOnBattleTank())
        tanks.insert(tanks.begin(), driven);
    return tanks;
}

}  // namespace kv
