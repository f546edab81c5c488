#pragma once

#include <string>
#include <vector>

#include "net/UINT64.h"
#include "player/TankInstanceModel.h"
#include "protocol/BattleRecords.h"

namespace kv {

struct NpcInstance;
struct NpcTemplet;

/// What all parts of a battle ask for.
struct BattleTool {
    // Requests. They always mean the present battle, and nobody waits for an answer.
    /// A target of 0: on the caster, or on the place. The direction is a DirectionType.
    static void reqUseSkill(i32 direction, i32 destX, i32 destY, i32 slot, const UINT64& targetId,
                            const UINT64& casterId);
    static void reqExitBattle();
    /// Leaves the result, by a BATTLEEND_EXIT_TYPE.
    static void requestExitBattleHandle(i32 exitType);
    /// For the own tank, paid in a COIN_TYPE.
    static void requestBuyLife(i32 coinType);
    /// Tells the others how much of the battle is loaded, in percent.
    static void syncLoadAndDelay(u32 percent);

    /// Nothing is known of a battle any more. Each begins with this, however the last one was left.
    static void emptyBattleModels();
    /// The battle is left: its models are emptied, and the music of the home screen plays.
    static void releaseBattleModel();

    /// So many milliseconds without a sign of anybody: no battle comes of it.
    static constexpr i64 UNTIL_ALL_IS_LOST = 60'000;
    /// Says why the battle can't be, and leads home. The server learns that the player isn't coming.
    static void offerWayHome(const std::string& why);

    // Which battle it is
    static std::string getMapName();  // tells when the map is a hard one
    static bool isPveBattle();
    static bool hasBeachhead();  // there are flags to hold
    /// By the nType of an AINpcTemplet.
    static bool isBoss(i32 opponentType);

    /// The object of a decoration, which the server doesn't know.
    static ObjInfo generateNpcInfo(const NpcTemplet& templet, const NpcInstance& instance);

    /// What the player's first tank has in a statistic (DATA_STAT_TYPE). For a player who isn't in the list,
    /// or 0, the sum of all.
    static i32 analyzeBattleTechData(const std::vector<CharSettleInfo>& settlements, i32 statistic,
                                     u32 accountId = 0);

    // The happy mode
    /// From 1 on; 0 for one with less than a point.
    static i32 getHappyScoreRank(const UINT64& objectId);
    /// "" for a rank of 0.
    static std::string getHappyRankDesc(i32 rank);

    // Looks, by rows of TankExhibitData; 0 when nobody knows the tank
    static u32 getTankExternalId(const TankInfo& tank);

    // Whose tanks fight: first the player's, then the opponent's
    static std::vector<TankPtr> getChallengeTankInstanceList();
    static std::vector<TankPtr> getExpeditionTankInstanceList();
    static std::vector<TankPtr> getPveTankList();
};

}  // namespace kv
