/*
 * Ties the features to the practice server through four lists of function pointers and the three
 * functions that walk them. The role of a link decides between the gate and the chat list,
 * entering the world has a list of its own, and the HTTP list is handed the server instead of a
 * link. A list is walked from front to back on the caller's thread, so its order is also the order
 * in which its functions send or register. The lists are filled while the program starts: a call
 * from a static initializer in another file could find them still empty.
 */
#include "practice/Answers.h"

namespace kv {

// Each feature has a file in answers/ with a function that greets a player who has just logged in, and
// answers the player's requests from then on. To add a feature, declare its function and list it.
void answerCharacter(PracticeLink& link, PracticePlayer& player);
// Stands in the chat list alone, so a gate link doesn't get its handlers.
void answerChat(PracticeLink& link, PracticePlayer& player);
void answerItems(PracticeLink& link, PracticePlayer& player);
void answerCommander(PracticeLink& link, PracticePlayer& player);
void answerTanks(PracticeLink& link, PracticePlayer& player);
void answerSupplies(PracticeLink& link, PracticePlayer& player);
void answerBattles(PracticeLink& link, PracticePlayer& player);
// Belongs to the entry list, where it comes last, after all the others have told their part.
void tellBattle(PracticeLink& link, PracticePlayer& player);
void answerStages(PracticeLink& link, PracticePlayer& player);
void answerRooms(PracticeLink& link, PracticePlayer& player);
void answerRecharge(PracticeLink& link, PracticePlayer& player);
void answerShops(PracticeLink& link, PracticePlayer& player);
void answerMall(PracticeLink& link, PracticePlayer& player);
void answerChests(PracticeLink& link, PracticePlayer& player);
void tellChests(PracticeLink& link, PracticePlayer& player);
void tellStages(PracticeLink& link, PracticePlayer& player);
void tellInstances(PracticeLink& link, PracticePlayer& player);
void answerMails(PracticeLink& link, PracticePlayer& player);
void answerFavours(PracticeLink& link, PracticePlayer& player);
void answerExpedition(PracticeLink& link, PracticePlayer& player);
void tellStageRewards(PracticeLink& link, PracticePlayer& player);
void tellMails(PracticeLink& link, PracticePlayer& player);
void answerArena(PracticeLink& link, PracticePlayer& player);
void tellArenaAward(PracticeLink& link, PracticePlayer& player);
// Takes the server, as no player is there yet when it is called: it registers what later requests
// will run.
void answerArenaRanking(PracticeServer& server);
void answerSignIn(PracticeLink& link, PracticePlayer& player);
void tellSignIn(PracticeLink& link, PracticePlayer& player);
void answerQuests(PracticeLink& link, PracticePlayer& player);
void tellQuests(PracticeLink& link, PracticePlayer& player);
void answerGuides(PracticeLink& link, PracticePlayer& player);
void tellGuides(PracticeLink& link, PracticePlayer& player);
void answerActivities(PracticeLink& link, PracticePlayer& player);
void tellActivities(PracticeLink& link, PracticePlayer& player);
void answerGifts(PracticeLink& link, PracticePlayer& player);
void answerActivityRankings(PracticeServer& server);
void answerConfiguration(PracticeServer& server);
void answerWatchers(PracticeServer& server);
void answerStores(PracticeServer& server);
void answerMallQueries(PracticeServer& server);
void answerRankings(PracticeServer& server);

using PlayerAnswers = void (*)(PracticeLink& link, PracticePlayer& player);

/// In the order in which the greetings go out.
const std::vector<PlayerAnswers> GATE_ANSWERS = {
    answerCharacter, answerItems,      answerCommander, answerTanks,   answerSupplies, answerBattles,
    answerStages,    answerRooms,      answerShops,     answerMall,    answerChests,   answerRecharge,
    answerArena,     answerExpedition, answerMails,     answerFavours, answerSignIn,   answerQuests,
    answerGuides,    answerActivities, answerGifts,
};
const std::vector<PlayerAnswers> CHAT_ANSWERS = {answerChat};

/// What goes out when a commander enters the world.
const std::vector<PlayerAnswers> ENTRY_ANSWERS = {
    tellStageRewards, tellStages, tellInstances,  tellArenaAward, tellMails,  tellSignIn,
    tellGuides,       tellQuests, tellActivities, tellChests,     tellBattle,
};

/// Query scripts and folders of files: functions that take the server.
const std::vector<void (*)(PracticeServer& server)> HTTP_ANSWERS = {
    answerConfiguration, answerWatchers, answerMallQueries,      answerStores,
    answerArenaRanking,  answerRankings, answerActivityRankings,
};

void answerPlayer(PracticeLink& link, PracticePlayer& player) {
    // Every role but GATE gets the chat list. A LOGIN link must not come here, or it would be
    // answered like a chat link.
    const bool isGate = link.role() == PracticeLink::Role::GATE;
    for (const auto answer : isGate ? GATE_ANSWERS : CHAT_ANSWERS)
        answer(link, player);
}

// Sends on the link it is given and doesn't look at its role. Calling it again repeats everything
// that the list tells.
void answerEntry(PracticeLink& link, PracticePlayer& player) {
    for (const auto answer : ENTRY_ANSWERS)
        answer(link, player);
}

// The server calls this once, at the end of its constructor. What gets registered may keep a
// reference to the server, so the HTTP part has to end before the rest of it.
void answerHttp(PracticeServer& server) {
    for (const auto answer : HTTP_ANSWERS)
        answer(server);
}

}  // namespace kv
