/*
 * Connects a player's quests to the link: claims and opened windows go on to Quests as they
 * arrive, and a timer looks for changes.
 */
#include "practice/PracticeServer.h"
#include "practice/answers/Quests.h"

namespace kv {

// The handlers hold a reference to the player, who must outlive them.
void answerQuests(PracticeLink& link, PracticePlayer& player) {
    constexpr i64 SECOND = 1000;
    Quests(player).greet();
    link.on<RequestCompleteQuest>(
        [&](const RequestCompleteQuest& request) { Quests(player).claim(request.m_nQuestId); });
    link.on<RequestOpenUI>([&](const RequestOpenUI& request) {
        Quests(player).count(CHECK_TYPE::CKT_OPEN_UI, request.m_nUIType);
    });
    // A new day, another hour, more power: nobody reports these.
    link.every(SECOND, [&] { Quests(player).tellChanges(); });
}

void tellQuests(PracticeLink&, PracticePlayer& player) {
    Quests(player).tellAll();
}

}  // namespace kv
