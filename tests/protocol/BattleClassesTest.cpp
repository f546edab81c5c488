/*
 * Holds the classes for battles, scenes, expeditions, arena, matches and rooms against their
 * headers. A struct that is added to one of these headers fails its test until it stands in the
 * list here and has a line in expected_bytes.txt. The tests share nothing but the code of
 * checkHeader and can run in any order.
 */
#include <gtest/gtest.h>

#include "protocol/ArenaMessages.h"
#include "protocol/BattleMessages.h"
#include "protocol/BattleRecords.h"
#include "protocol/EveryClass.h"
#include "protocol/ExpeditionMessages.h"
#include "protocol/MatchMessages.h"
#include "protocol/RoomMessages.h"
#include "protocol/SceneMessages.h"

namespace kv::test {

// Only a struct at the very start of a line counts as declared. One that is nested and indented
// isn't looked for and needs no entry of its own.
TEST(EveryClass, BattleRecords) {
    checkHeader<BuffInfo, ObjInfo, TankInfo, PropsInfo, OneObjScore, TankStatInfo, TankExpeditionStatInfo,
                SettleGroup, CharSettleInfo>("BattleRecords.h");
}

TEST(EveryClass, SceneMessages) {
    checkHeader<MoveInfo, NotifyFire, ObjectHp, DelObject, SyncSceneData, RequestMoveForward, NotifyStopMove,
                NotifySceneObject, NotifyAddObject, NotifyAirDropProp, NotifyAddBuff, NotifyRemoveBuff,
                KillInfo, NotifyKillInfo, NotifyCampKillNum, OccupyInfo, SyncOccupyData>("SceneMessages.h");
}

// A list shares its streams: these 26 classes are put one after the other on one link. Damage to
// the length or the place of one message can therefore spoil those behind it, which a test of
// single messages wouldn't show.
TEST(EveryClass, BattleMessages) {
    checkHeader<RequestBattleEnter, NotifyBattleEnter, NotifySelfData, NotifyOtherList, NotifyAddTank,
                UpdateTankAttr, RequestUseSkill, NotifyUseSkill, SyncSkillCooltime, UpdateBulletOrbit,
                NotifySpray, NotifyBuyLifeInfo, RequestBuyLife, NotifyTankRelive, NotifyEndOnHand,
                NotifyOverTimeStart, NotifyAINpcWave, NotifySceneTalk, NotifyForceData, NotifySceneStat,
                UpdateSceneScoreInfo, UpdateObjScoreInfo, RequestExitBattle, NotifyExitBattle,
                NotifyBattleEnd, NotifyChallengeBattleEnd>("BattleMessages.h");
}

TEST(EveryClass, ExpeditionMessages) {
    checkHeader<EXPEDITION_BRIEF, ReqExpeditionInfo, NotifyExpeditionInfo, ReqExpeditionEnemyInfo,
                NotifyExpeditionEnemyInfo, ReqExpeditionBattle, NotifyExpeditionBattleEnd, ReqExpeditionAward,
                RequestResetExpedition>("ExpeditionMessages.h");
}

TEST(EveryClass, ArenaMessages) {
    checkHeader<CHALLENGE_BRIEF, CHALLENGE_BATTLE_INFO, RequestChallengeInfo, NotifySelfChallengeInfo,
                NotifyChallengeEnemyList, NotifyChallengeHistory, NotifyGetChallengeBestRank,
                RequestChallengeBattle, NotifyChallengeBattleStart, RequestSetChallengeDefence,
                RequestClearChallengeCD, RequestBuyChallengeEnter, RequestChangeEnemyList>("ArenaMessages.h");
}

// A header is read only when a test names it, so a new header needs a test like this one besides
// its lines in expected_bytes.txt.
TEST(EveryClass, MatchMessages) {
    checkHeader<PvpPairInfo, RequestStartMatch, RequestStopMatch, NotifyStartMatch, NotifyStopMatch,
                NotifyPairSceneStart, NotifyStartGame, NotifyMidwayJoin, SyncLoadAndDelay, NotifyLoadedRate,
                RequestExitBattleEnd, SyncPvpPairInfo>("MatchMessages.h");
}

TEST(EveryClass, RoomMessages) {
    checkHeader<RoomInfo, SceneInfo, RequestInHall, NotifyHallDisplayList, RequestCreateRoom, RequestJoinRoom,
                EnterRoomOk, RequestRoomOp, NotifyRoomOp, NotifyRoomAdd, NotifyRoomCharChange, RequestSetMap,
                NotifyRoomMap, NotifyKickoutCountdown, ClearKickoutCountdown, NotifyRoomInvite, AddPlayerList,
                DelPlayerList, UpdatePlayerList>("RoomMessages.h");
}

}  // namespace kv::test
