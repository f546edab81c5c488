#include <set>

#include "core/GameDefine.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Commander.h"
#include "practice/answers/Quests.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

constexpr u32 ARENA_OPENS = 108;  // a guide of the client's tables

/// Those that the server has sent, and those that the player has followed to their end.
struct Guides {
    std::set<u32> begun;
};

/// Testers know the game.
bool isGuided(PracticeServer& server, PracticePlayer& player) {
    return server.options().guidesBeginners && player.part<Commander>().character.gmLevel == 0;
}

void beginGuides(PracticeServer& server, PracticePlayer& player) {
    if (!isGuided(server, player) ||
        player.part<Commander>().character.level < BuildOpenDefine::CHAR_LEVEL_CHALLENGE ||
        !player.part<Guides>().begun.insert(ARENA_OPENS).second)
        return;
    player.tell(NotifyGuideProgress{.m_guideId = ARENA_OPENS});
}

}  // namespace

void answerGuides(PracticeLink& link, PracticePlayer& player) {
    constexpr i64 SECOND = 1000;
    link.on<UpdateCharGuide>(
        [&](const UpdateCharGuide& notice) { player.part<Guides>().begun.insert(notice.m_guideId); });
    link.every(SECOND, [&] { beginGuides(link.server(), player); });
}

/// Before the quests: they are what the tutorial goes by.
void tellGuides(PracticeLink& link, PracticePlayer& player) {
    if (isGuided(link.server(), player))
        player.part<Commander>().character.actionFlag |= CHAR_ACTION_FLAG_BIT::CAFB_IC_OPEN_RED_DOT_GUIDE;
    else
        Quests(player).passTutorial();
}

}  // namespace kv
