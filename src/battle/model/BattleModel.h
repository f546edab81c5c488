#pragma once

#include <optional>
#include <set>
#include <vector>

#include "match/CampModel.h"
#include "protocol/ArenaMessages.h"
#include "protocol/BattleMessages.h"

namespace kv {

struct NotifyStartGame;

struct BattlePlayerAdd {
    i32 slotIndex = 0, campType = 0;
};
struct BattlePlayerRemove {
    i32 slotIndex = 0, campType = 0;
    u32 charOid = 0;
};

/// What `BattleModel` tells.
struct BattleEvent {
    static constexpr Message<i32> SELF_KILLER_ID_ADD{"selfKillerIdAdd"};        // the killer's account id
    static constexpr Message<i32> SELF_KILLER_ID_REMOVE{"selfKillerIdRemove"};  // the same
    static constexpr Message<> ALIVE_KILL_NUM_UPDATE{"aliveKillNumUpdate"};
    static constexpr Message<> SCROLL_MAP_TANK_CHANGE{"scrollMapTankChange"};
    static constexpr Message<> EXTRA_TIME_CHANGE{"extraTimeChange"};
    static constexpr Message<> WAVE_UPDATE{"waveUpdate"};
    static constexpr Message<BattlePlayerAdd> PLAYER_ADD{"playerAdd"};
    static constexpr Message<BattlePlayerRemove> PLAYER_REMOVE{"playerRemove"};
    static constexpr Message<u32> PLAYER_VIP_UPDATE{"playerVipChange"};  // the player's account id
    static constexpr Message<> FORCE_UPDATE{"forceUpdate"};
    static constexpr Message<> FORCE_RAGE_CHANGE{"forceRageChange"};
};

/// Which battle it is. What the next start doesn't name keeps its value.
struct BattleFacts {
    bool isInBattle = false;        // the player takes part, or watches
    bool isServerInBattle = false;  // the server hasn't ended it
    bool isLook = false;            // the player only watches
    i32 roomType = 0;               // ROOM_TYPE
    u32 sceneId = 0, mapId = 0;
    u32 beginUtcSecond = 0;
    u32 battleEndTime = 0;                  // how long it took, in seconds
    std::optional<UINT64> curScrollBossId;  // the boss that the camera keeps in view
    CHALLENGE_BRIEF enemyChallengeBrief;    // the opponent in the arena
    NotifyChallengeBattleEnd challengeResult;
};

/// The battle that the player is in: who fights on which side, and how it stands. The server decides all of
/// it.
class BattleModel : public CampModel, public BattleFacts {
public:
    static constexpr UINT64 NO_SCROLL_TANK{};

    static BattleModel& getInstance();

    void initBattleModel(const NotifyStartGame& start);
    /// In arena and expedition: the player's lineup against another one, with nobody else.
    void initChallengeModel(const NotifyChallengeBattleStart& start);
    /// The battle is left. What the next start replaces anyway stays.
    void reset();

    // The players
    std::vector<CHAR_BRIEF> getAllPlayerInfoList() const;
    /// CAMP_NONE for who only watches.
    i32 getPlayerCampType(u32 accountId) const;
    i32 getSelfCampType() const;
    /// The camp in whose colours this one is shown: friends are always blue, and enemies red.
    i32 colourCamp(i32 camp) const;
    void addPlayer(const CHAR_BRIEF& player);
    void updatePlayer(const NotifyRoomCharChange& notice);
    void removePlayer(u32 accountId);

    // Who has killed the player, and isn't punished yet
    void addSelfKillerId(i32 accountId);
    void removeSelfKillerId(i32 accountId);

    // How it stands
    void setAliveKillCount(i32 red, i32 blue);
    i32 redKillNum() const { return m_redKills; }
    i32 blueKillNum() const { return m_blueKills; }
    void setAiNpcWave(i32 current, i32 count);
    i32 currentWave() const { return m_wave; }
    i32 waveCount() const { return m_waveCount; }
    Value<u32, Tells::EACH_SET> extraTimeSecond{*this, BattleEvent::EXTRA_TIME_CHANGE};
    Value<i32> force{*this, BattleEvent::FORCE_UPDATE};
    Value<bool> isForceRage{*this, BattleEvent::FORCE_RAGE_CHANGE};

    /// The tank that the camera follows.
    Value<UINT64> curScrollTankId{*this, BattleEvent::SCROLL_MAP_TANK_CHANGE};

    // Zones of the map's script that a step of it has switched on
    void activeScriptZone(u32 zoneId) { m_scriptZones.insert(zoneId); }
    bool isScriptZoneActive(u32 zoneId) const { return m_scriptZones.contains(zoneId); }

private:
    BattleModel() = default;

    Players m_backPlayers;  // whose tanks are loaded as well
    std::vector<i32> m_selfKillers;
    i32 m_redKills = 0, m_blueKills = 0;
    i32 m_wave = 0, m_waveCount = 0;
    std::set<u32> m_scriptZones;
};

/// The battle that is on.
inline BattleModel& battle() {
    return BattleModel::getInstance();
}

}  // namespace kv
