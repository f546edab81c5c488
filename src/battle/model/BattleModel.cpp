/*
 * Holds the facts, players and score of the current battle and tells listeners when they change. A
 * start notice fills in the facts and seats through one of two ways: ordinary rooms seat the
 * players of the notice, while arena and expedition seat nobody and keep the opponent apart. Later
 * notices change single players or counts, and reset clears what the starts don't set.
 */
#include "battle/model/BattleModel.h"

#include <algorithm>
#include <fmt/format.h>

#include "battle/map/RoomKinds.h"
#include "core/CLog.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "protocol/MatchMessages.h"
#include "protocol/RoomMessages.h"

namespace kv {

using namespace CAMP_TYPE;
using namespace ROOM_TYPE;

BattleModel& BattleModel::getInstance() {
    static BattleModel model;
    return model;
}

void BattleModel::initBattleModel(const NotifyStartGame& start) {
    isInBattle = isServerInBattle = true;
    isLook = start.m_bEnterType == ENTER_SCENE_TYPE::EST_LOOKER;
    sceneId = start.m_nSceneId;
    mapId = start.m_nMapId;
    roomType = start.m_type;
    seatPlayers(start.m_charData);
    m_backPlayers = start.m_backData;
    // Moves the player's own entry to the front of the first camp; the others keep their order
    // among themselves.
    if (roomType == ROOM_HAPPY && !isLook)  // the player comes first
        std::ranges::stable_partition(players(CAMP_A), [](const CHAR_BRIEF& player) {
            return player.charData.nAcctId == CharModel::getInstance().charOid;
        });
    if (!MapTempletData::getTemplet(mapId)) CLog::log(fmt::format("无效的地图id：{}", mapId), "BattleModel");
}

void BattleModel::initChallengeModel(const NotifyChallengeBattleStart& start) {
    isInBattle = isServerInBattle = true;
    isLook = false;
    sceneId = start.m_nSceneId;
    mapId = start.m_nMapId;
    roomType = start.m_type;
    // Seating an empty list replaces the players of the battle before, who would otherwise still
    // be listed.
    seatPlayers({});
    m_backPlayers.clear();
    enemyChallengeBrief = start.m_enemy;
}

// Neither start touches these counts, zones and killers, so they would carry over into the next
// battle if they weren't cleared here. Facts such as the map and the room type stay readable.
void BattleModel::reset() {
    m_redKills = m_blueKills = 0;
    m_wave = m_waveCount = 0;
    forgetValues();
    m_scriptZones.clear();
    m_selfKillers.clear();
    curScrollBossId.reset();
}

// ---- the players

std::vector<CHAR_BRIEF> BattleModel::getAllPlayerInfoList() const {
    Players all;
    for (const Players* part : {&getPlayerList(CAMP_A), &getPlayerList(CAMP_B), &m_backPlayers})
        all.insert(all.end(), part->begin(), part->end());
    return all;
}

i32 BattleModel::getPlayerCampType(u32 accountId) const {
    // Nobody is seated in these rooms, so the account alone decides: the player is CAMP_A and
    // anyone else CAMP_B.
    if (isAutomatic(roomType)) return accountId == CharModel::getInstance().charOid ? CAMP_A : CAMP_B;
    return seatOf(accountId).camp;
}

i32 BattleModel::getSelfCampType() const {
    return getPlayerCampType(CharModel::getInstance().charOid);
}

i32 BattleModel::colourCamp(i32 camp) const {
    // Colours are swapped just for a player in CAMP_B: there CAMP_A is shown as CAMP_B and the
    // other way round, while a camp that is neither stays as it is. Who watches sees the camps
    // unswapped.
    if (isLook || getSelfCampType() != CAMP_B) return camp;
    return camp == CAMP_A ? CAMP_B : camp == CAMP_B ? CAMP_A : camp;
}

void BattleModel::addPlayer(const CHAR_BRIEF& player) {
    const i32 index = append(player, player.bCamp);
    dispatchMsg(BattleEvent::PLAYER_ADD, BattlePlayerAdd{index, player.bCamp});
}

void BattleModel::updatePlayer(const NotifyRoomCharChange& notice) {
    // The update hands back the record as it was before, which is what the new VIP level is
    // compared with.
    const auto before = update(notice);
    if (before && before->charData.nVipLevel != notice.m_charData.nVipLevel)
        dispatchMsg(BattleEvent::PLAYER_VIP_UPDATE, notice.m_charData.nAcctId);
}

void BattleModel::removePlayer(u32 accountId) {
    // The seat must be looked up before the player is taken out, since the message names the index
    // and camp that were left.
    const Seat seat = seatOf(accountId);
    if (!seat) return;
    take(seat);
    dispatchMsg(BattleEvent::PLAYER_REMOVE, BattlePlayerRemove{seat.index, seat.camp, accountId});
}

void BattleModel::addSelfKillerId(i32 accountId) {
    // A killer is listed once, however often he is reported, and a repeat sends no message.
    if (std::ranges::find(m_selfKillers, accountId) != m_selfKillers.end()) return;
    m_selfKillers.push_back(accountId);
    dispatchMsg(BattleEvent::SELF_KILLER_ID_ADD, accountId);
}

void BattleModel::removeSelfKillerId(i32 accountId) {
    // The number of erased entries is 0 for an unknown id, and then nothing is told.
    if (std::erase(m_selfKillers, accountId)) dispatchMsg(BattleEvent::SELF_KILLER_ID_REMOVE, accountId);
}

// ---- how it stands

void BattleModel::setAliveKillCount(i32 red, i32 blue) {
    // Both counts are stored before the one message, which carries no values: listeners read them
    // from the model.
    m_redKills = red;
    m_blueKills = blue;
    dispatchMsg(BattleEvent::ALIVE_KILL_NUM_UPDATE);
}

void BattleModel::setAiNpcWave(i32 current, i32 count) {
    m_wave = current;
    m_waveCount = count;
    dispatchMsg(BattleEvent::WAVE_UPDATE);
}

}  // namespace kv
