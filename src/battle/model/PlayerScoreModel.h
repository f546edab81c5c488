#pragma once

#include <array>
#include <map>
#include <vector>

#include "core/ValueModel.h"
#include "protocol/BattleMessages.h"

namespace kv {

/// The own score changed, in the mode in which everybody fights everybody.
struct SelfScoreChangeStruct {
    i32 changeValue = 0;  // whole points, never 0
    i32 reason = 0;       // as the server names it
    UINT64 killObjId;     // the other one of the change
    i32 selfOldRank = 0, targerOldRank = 0;
};

/// What `PlayerScoreModel` tells.
struct PlayerScoreEvent {
    static constexpr Message<> RED_SCORE_UPDATE{"redScoreUpdate"};  // camp A, or any score of the happy mode
    static constexpr Message<> BLUE_SCORE_UPDATE{"blueScoreUpdate"};
    static constexpr Message<SelfScoreChangeStruct> SELF_SCORE_UPDATE{"selfScoreUpdate"};
    static constexpr Message<UINT64> HAPPY_SCORE_FIRST_CHANGE{"happyScoreFirstChange"};  // who led before
};

/// What is counted in a battle: the statistics of the tanks on both sides, and the scores of the happy mode,
/// in which everybody fights everybody.
class PlayerScoreModel : public ValueModel {
public:
    static PlayerScoreModel& getInstance();
    void reset();

    // Statistics
    void addScoreData(const std::vector<TankStatInfo>& stats);
    /// A tank on the field that nobody has told of yet has none: all 0. Null for a tank that isn't there.
    const TankStatInfo* getStatData(const UINT64& tankId);
    void removeStatData(const UINT64& tankId);
    std::vector<TankStatInfo> getRedStatList() const { return statsOf(0); }
    std::vector<TankStatInfo> getBlueScoreList() const { return statsOf(1); }

    // The happy mode, in thousandths of a point
    void updateSceneScoreInfo(const UpdateSceneScoreInfo& notice);
    void initOneHappyScore(const UINT64& objectId, i32 value);
    void updateObjScoreInfo(const UpdateObjScoreInfo& notice);
    i32 getHappyScore(const UINT64& objectId) const;
    std::vector<OneObjScore> getAllHappyScore() const;
    bool isHighThanSelfInHappy(const UINT64& objectId) const;
    /// The place of an object, from 1 on; 0 for one with less than a point.
    i32 getHappyScoreRank(const UINT64& objectId) const;
    /// Who leads.
    Value<UINT64> happyScoreFirstId{*this, [this](const UINT64& before, const UINT64&) {
                                        dispatchMsg(PlayerScoreEvent::HAPPY_SCORE_FIRST_CHANGE, before);
                                    }};

private:
    using Stats = std::map<UINT64, TankStatInfo>;

    PlayerScoreModel() = default;
    Stats* statsOfCamp(i32 camp, const char* complaint);
    std::vector<TankStatInfo> statsOf(std::size_t side) const;
    void tellStats(const Stats& stats);

    std::array<Stats, 2> m_stats;  ///< of camp A and B
    std::map<UINT64, i32> m_happyScores;
};

}  // namespace kv
