/*
 * Collects two independent kinds of score. Tank statistics lie in one map for each camp, and the
 * camp is looked up in TankModel, so a tank must be known there before its first statistics can be
 * stored. Happy scores lie in a single map by object id, and ranks are counted from it anew at
 * each request. Updates store first and then send a message without the data, so listeners fetch
 * the new values from here.
 */
#include "battle/model/PlayerScoreModel.h"

#include <algorithm>
#include <fmt/format.h>

#include "battle/model/BattleObjectTool.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "player/CharModel.h"
#include "protocol/BattleCodes.h"

namespace kv {
namespace {

constexpr i32 POINT = 1000;

UINT64 selfId() {
    return BattleObjectTool::getObjectId(BattleObjectType::TYPE_PLAYER, CharModel::getInstance().charOid);
}

/// Who stands before whom: of equal scores the one with the smaller number.
bool isBefore(const OneObjScore& a, const OneObjScore& b) {
    // With 3000 points each, number 7 stands before number 9. An object never stands before
    // itself, which the rank count relies on.
    return a.m_value != b.m_value ? a.m_value > b.m_value : a.m_obj.lowpart < b.m_obj.lowpart;
}

}  // namespace

PlayerScoreModel& PlayerScoreModel::getInstance() {
    static PlayerScoreModel model;
    return model;
}

void PlayerScoreModel::reset() {
    m_stats = {};
    m_happyScores.clear();
    forgetValues();
}

// ---- statistics

PlayerScoreModel::Stats* PlayerScoreModel::statsOfCamp(i32 camp, const char* complaint) {
    // The index chosen here also decides which message tellStats sends. Any other camp is logged
    // and yields null, which callers must check.
    if (camp == CAMP_TYPE::CAMP_A) return &m_stats[0];
    if (camp == CAMP_TYPE::CAMP_B) return &m_stats[1];
    CLog::log(fmt::format("{}：{}", complaint, camp), "PlayerScoreModel");
    return nullptr;
}

void PlayerScoreModel::tellStats(const Stats& stats) {
    // The side is recognised by its address, so the argument must be an element of m_stats and not
    // a copy.
    dispatchMsg(&stats == &m_stats[0] ? PlayerScoreEvent::RED_SCORE_UPDATE
                                      : PlayerScoreEvent::BLUE_SCORE_UPDATE);
}

void PlayerScoreModel::addScoreData(const std::vector<TankStatInfo>& stats) {
    for (const TankStatInfo& stat : stats) {
        const TankInfo* tank = TankModel::getInstance().getTankInfo(stat.m_tankId);
        Stats* side = tank ? statsOfCamp(tank->m_iCamp, "未处理的新统计数据阵营类型") : nullptr;
        // Statistics of an unknown tank or camp are dropped, and the rest of the list still
        // counts.
        if (!side) continue;
        (*side)[stat.m_tankId] = stat;
        tellStats(*side);
    }
}

const TankStatInfo* PlayerScoreModel::getStatData(const UINT64& tankId) {
    // Stored statistics are searched first, so they are still found when the tank itself is no
    // longer in TankModel.
    for (const Stats& side : m_stats)
        if (const auto stat = side.find(tankId); stat != side.end()) return &stat->second;
    const TankInfo* tank = TankModel::getInstance().getTankInfo(tankId);
    Stats* side = tank ? statsOfCamp(tank->m_iCamp, "未处理的获取统计数据阵营类型") : nullptr;
    if (!side) return nullptr;
    // One zero for each type up to STAT_HARM, so that these types can be used as indices into the
    // values.
    constexpr std::size_t KNOWN = DATA_STAT_TYPE::STAT_HARM + 1;
    // The zeros are stored without a message. The pointer stays valid until the entry is removed
    // or the model is reset, as other insertions don't move the nodes of a map.
    return &(*side).emplace(tankId, TankStatInfo{tankId, std::vector<i32>(KNOWN)}).first->second;
}

void PlayerScoreModel::removeStatData(const UINT64& tankId) {
    // The search itself erases: it stops at the first side that had the tank, and that side is
    // then told. An unknown tank leaves both sides as they are and tells nobody.
    const auto side = std::ranges::find_if(m_stats, [&](Stats& one) { return one.erase(tankId) > 0; });
    if (side != m_stats.end()) tellStats(*side);
}

std::vector<TankStatInfo> PlayerScoreModel::statsOf(std::size_t side) const {
    std::vector<TankStatInfo> all;
    for (const auto& [id, stat] : m_stats[side])
        all.push_back(stat);
    return all;
}

// ---- the happy mode

void PlayerScoreModel::updateSceneScoreInfo(const UpdateSceneScoreInfo& notice) {
    // Scores that the notice doesn't name keep their values. One message follows for the whole
    // notice.
    for (const OneObjScore& score : notice.m_values)
        m_happyScores[score.m_obj] = score.m_value;
    dispatchMsg(PlayerScoreEvent::RED_SCORE_UPDATE);
}

void PlayerScoreModel::initOneHappyScore(const UINT64& objectId, i32 value) {
    m_happyScores[objectId] = value;
    dispatchMsg(PlayerScoreEvent::RED_SCORE_UPDATE);
}

void PlayerScoreModel::updateObjScoreInfo(const UpdateObjScoreInfo& notice) {
    const OneObjScore& score = notice.m_values;
    // Both ranks and the old score must be read before initOneHappyScore overwrites the score;
    // afterwards they would already include the change.
    SelfScoreChangeStruct change{.reason = notice.m_reaon,
                                 .killObjId = notice.m_target,
                                 .selfOldRank = getHappyScoreRank(score.m_obj),
                                 .targerOldRank = getHappyScoreRank(notice.m_target)};
    const i64 before = getHappyScore(score.m_obj);
    initOneHappyScore(score.m_obj, score.m_value);
    // The difference is cut to whole points towards zero: from 2500 to 4200 is 1700, which gives
    // 1, while a loss of 400 gives 0 and sends no message about the own score. The subtraction
    // runs in 64 bits, so it can't overflow.
    change.changeValue = static_cast<i32>((score.m_value - before) / POINT);
    if (score.m_obj == selfId() && change.changeValue != 0)
        dispatchMsg(PlayerScoreEvent::SELF_SCORE_UPDATE, change);
}

i32 PlayerScoreModel::getHappyScore(const UINT64& objectId) const {
    const auto score = m_happyScores.find(objectId);
    // An object without an entry counts as 0, the same as one that has scored nothing.
    return score == m_happyScores.end() ? 0 : score->second;
}

std::vector<OneObjScore> PlayerScoreModel::getAllHappyScore() const {
    std::vector<OneObjScore> all;
    for (const auto& [id, value] : m_happyScores)
        all.push_back({id, value});
    return all;
}

bool PlayerScoreModel::isHighThanSelfInHappy(const UINT64& objectId) const {
    const UINT64 self = selfId();
    return isBefore({objectId, getHappyScore(objectId)}, {self, getHappyScore(self)});
}

i32 PlayerScoreModel::getHappyScoreRank(const UINT64& objectId) const {
    const OneObjScore own{objectId, getHappyScore(objectId)};
    // Less than one whole point means no rank, so 999 gives 0 and 1000 is ranked.
    if (own.m_value < POINT) return 0;
    // The rank is one more than the number of objects that stand before this one. With 5000, 3000
    // and 3000, the two equal ones get 2 and 3 by their numbers.
    const auto before = std::ranges::count_if(m_happyScores, [&](const auto& score) {
        return isBefore({score.first, score.second}, own);
    });
    return static_cast<i32>(before) + 1;
}

}  // namespace kv
