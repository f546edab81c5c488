#include "practice/Answers.h"
#include "practice/battle/BattleHall.h"

namespace kv {

/// What players ask for in battles, from the loading screen to the way out of the result.
void answerBattles(PracticeLink& link, PracticePlayer& player) {
    BattleHall& hall = link.server().part<BattleHall>();
    hall.loseLink(player);
    link.on<SyncLoadAndDelay>([&](const SyncLoadAndDelay& progress) { hall.load(player, progress); });
    link.on<RequestBattleEnter>([&](const RequestBattleEnter&) { hall.enter(player); });
    link.on<RequestMoveForward>([&](const RequestMoveForward& request) { hall.move(player, request); });
    link.on<RequestUseSkill>([&](const RequestUseSkill& request) { hall.useSkill(player, request); });
    link.on<RequestBuyLife>([&](const RequestBuyLife& request) { hall.buyLife(player, request); });
    link.on<RequestExitBattle>([&](const RequestExitBattle&) { hall.leave(player); });
    link.on<RequestExitBattleEnd>(
        [&](const RequestExitBattleEnd& choice) { hall.leaveResult(player, choice); });
}

/// Follows the data of the character, with which the game goes home.
void tellBattle(PracticeLink& link, PracticePlayer& player) {
    link.after(0, [&] { link.server().part<BattleHall>().comeBack(player); });
}

}  // namespace kv
