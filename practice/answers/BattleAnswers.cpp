#include "practice/Answers.h"
#include "practice/battle/BattleHall.h"

namespace kv {

/// What players ask for in battles, from the loading screen to the way out of the result.
void answerBattles(PracticeLink& link, PracticePlayer& player) {
    BattleHall& hall = link.server().part<BattleHall>();
    hall.leave(player);  // who comes anew begins at home
    link.on<SyncLoadAndDelay>([&](const SyncLoadAndDelay& progress) { hall.load(player, progress); });
    link.on<RequestBattleEnter>([&](const RequestBattleEnter&) { hall.enter(player); });
    link.on<RequestMoveForward>([&](const RequestMoveForward& request) { hall.move(player, request); });
    link.on<RequestUseSkill>([&](const RequestUseSkill& request) { hall.useSkill(player, request); });
    link.on<RequestBuyLife>([&](const RequestBuyLife& request) { hall.buyLife(player, request); });
    link.on<RequestExitBattle>([&](const RequestExitBattle&) { hall.leave(player); });
    link.on<RequestExitBattleEnd>(
        [&](const RequestExitBattleEnd& choice) { hall.leaveResult(player, choice); });
}

}  // namespace kv
