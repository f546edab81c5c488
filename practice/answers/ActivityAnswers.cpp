/*
 * Hands out the awards for reaching a level, and answers the query for the rankings of activities.
 * On entry the client gets the list of activities and the awards already taken; each later claim
 * adds one to that set, which lives with the player and so survives a new login. The rankings come
 * over HTTP as JSON and touch no link.
 */
#include <nlohmann/json.hpp>
#include <set>

#include "practice/answers/OpenActivities.h"
#include "practice/answers/Quartermaster.h"
#include "progress/tables/RewardTables.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"

namespace kv {

namespace {

struct ClaimedAwards {
    std::set<u32> ids;
};

/// Each award for a level is given once.
void claim(PracticePlayer& player, u32 id) {
    // The insertion stands last on purpose: an unknown award, one of another type or a level still
    // too low returns before the id is marked, so the player can claim it later.
    const auto* award = OpenServiceActivityData::getTempletByIdx(id);
    if (!award || award->nType != OPEN_SERVICE_ACTIVITY_TYPE::OS_ACTIVITY_LEVEL ||
        player.part<Commander>().character.level < award->nAwardCond ||
        !player.part<ClaimedAwards>().ids.insert(id).second)
        return;
    // Names just the new award, while tellActivities sends the whole set.
    player.tell(NotifyActivityGiftDrawed{.m_vecActIdx = {id}});
    SettleAwardInfo contents{.m_cash = static_cast<i32>(award->nCash),
                             .m_golden = static_cast<i32>(award->nGolden)};
    for (const auto& item : award->items())
        contents.m_itemVec.push_back({item.id, static_cast<i32>(item.count)});
    Quartermaster(player).award(SETTLE_TYPE::ST_DRAW_AWARD, contents);
}

// Missing fields count as 0, so without "settle" the current leaders are given.
std::string rankingFor(OpenActivities& activities, const PracticeHttp::Fields& question) {
    const auto type = static_cast<i32>(numberIn(question, "type"));
    const u32 count = numberIn(question, "num");
    const auto ranking =
        numberIn(question, "settle") == 1 ? activities.settled(type, count) : activities.leaders(type, count);
    // The rank is the number of places already in the array plus one: the first gets 1.
    auto places = nlohmann::json::array();
    for (const auto& place : ranking)
        places.push_back({{"rank", places.size() + 1},
                          {"name", place.name},
                          {"uid", place.uuid},
                          {"power", place.power},
                          {"lv", place.level},
                          {"avatar", place.avatar},
                          {"param", place.progress}});
    return nlohmann::json{{"id", numberIn(question, "id")}, {"charlist", places}}.dump();
}

}  // namespace

void answerActivities(PracticeLink& link, PracticePlayer& player) {
    // The handler keeps a reference to the player, which the server holds longer than the link.
    link.on<RequestOpenSvrActAward>(
        [&](const RequestOpenSvrActAward& request) { claim(player, request.m_nIdx); });
}

void tellActivities(PracticeLink& link, PracticePlayer& player) {
    const auto& claimed = player.part<ClaimedAwards>().ids;
    link.send(NotifyOpenServiceActivityList{.m_activities = link.server().part<OpenActivities>().list});
    link.send(NotifyActivityGiftDrawed{.m_vecActIdx = {claimed.begin(), claimed.end()}});
}

void answerActivityRankings(PracticeServer& server) {
    server.http().serve("/cQueryOpenServiceActRank.php", [&server](const auto& question) {
        return rankingFor(server.part<OpenActivities>(), question);
    });
}

}  // namespace kv
