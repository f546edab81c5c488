/*
 * Keeps the times and states of a list of activities and works out the rankings that belong to
 * them. The constructor lays the times around the server's present second and starts a one-second
 * clock. follow() then compares the time with the stored state, and on a change it settles what
 * has closed before it tells the players. leaders() computes a ranking afresh, while settled()
 * freezes it in m_settled at the first question after the end, so that mailed awards and later
 * questions agree on the places.
 */
#include "practice/answers/OpenActivities.h"

#include <algorithm>
#include <numeric>

#include "core/CTime.h"
#include "core/GameText.h"
#include "player/tables/StageTables.h"
#include "practice/answers/ArenaLadder.h"
#include "practice/answers/Post.h"
#include "practice/answers/StageAnswers.h"
#include "practice/answers/Townspeople.h"
#include "progress/tables/RewardTables.h"
#include "protocol/ProgressCodes.h"

namespace kv {

namespace {

using namespace OPEN_SERVICE_ACTIVITY_TYPE;
using Place = OpenActivities::Place;

constexpr std::size_t LONGEST = 50;  ///< ranking that anybody gets to see

u32 stateAt(const ActivityInfo& activity, u32 second) {
    using namespace ACTIVITY_STATE;
    return static_cast<u32>(second < activity.m_nStart   ? ACT_NOT_START
                            : second < activity.m_nClose ? ACT_RUNNING
                                                         : ACT_CLOSED);
}

Place placeOf(const Townsperson& person) {
    return {person.uuid, person.name, person.level, person.avatar, person.power, person.level};
}

/// Of the campaign that the activity names. Whom the server plays has come as far as the level lets expect.
u32 farthestStage(const PracticeServer& server, const Townsperson& person, const CityTemplete& last) {
    std::vector<u32> stages;
    for (const CityTemplete* stage : CityTempleteData::arrCitys())
        if (stage->nCityType == last.nCityType) stages.push_back(stage->nMapId);
    // A real player is judged by the stages passed, searched from the back of the table, and gets
    // 0 if none of this campaign is among them.
    if (PracticePlayer* player = playerOf(server, person.uuid)) {
        const auto& passed = player->part<StageRecords>().stages;
        const auto farthest =
            std::find_if(stages.rbegin(), stages.rend(), [&](u32 map) { return passed.contains(map); });
        return farthest == stages.rend() ? 0 : *farthest;
    }
    constexpr std::size_t LEVEL_OF_THE_END = 40;
    // With 20 stages, level 10 gives index 20 * 10 / 40 = 5. Level 40 would give 20, one past the
    // end, so the last index caps it.
    return stages[std::min(stages.size() * person.level / LEVEL_OF_THE_END, stages.size() - 1)];
}

}  // namespace

OpenActivities::OpenActivities(PracticeServer& server) : m_server(server) {
    constexpr u32 HOUR = CTime::HOUR_SECOND, DAY = CTime::DAY_SECOND;
    const u32 now = serverSecond();
    list = {{.m_nActId = 1, .m_nStart = now - 4 * DAY, .m_nClose = now + 3 * DAY + HOUR},
            {.m_nActId = 2, .m_nStart = now - 6 * DAY, .m_nClose = now + 23 * HOUR},
            {.m_nActId = 3, .m_nStart = now - 6 * DAY, .m_nClose = now - DAY},
            {.m_nActId = 4, .m_nStart = now + 2 * DAY, .m_nClose = now + 9 * DAY}};
    // The states are set before the clock starts, so that follow() finds no change in them: the
    // third activity, closed a day ago, sends no letters at the start.
    for (ActivityInfo& activity : list)
        activity.m_nState = stateAt(activity, now);
    m_clock = clock().every(1000, [this] { follow(); });
}

OpenActivities::Ranking OpenActivities::leaders(i32 type, std::size_t count) const {
    Ranking ranking;
    count = std::min(count, LONGEST);
    // The ladder is in order already and a low rank is the better one, so this branch must return
    // before the descending sort below, which would turn it round.
    if (type == OS_ACTIVITY_TOP_CHG_RANK) {
        const auto& ladder = m_server.part<ArenaLadder>();
        for (u32 rank = 1; rank <= std::min<std::size_t>(count, ladder.size()); ++rank) {
            const CHALLENGE_BRIEF one = ladder.briefOf(rank);
            const i32 power = std::accumulate(
                one.m_vecTank.begin(), one.m_vecTank.end(), 0,
                [](i32 sum, const auto& tank) { return sum + static_cast<i32>(tank.m_power); });
            ranking.push_back({one.m_szUuid, one.m_szName, one.m_nLevel, one.m_nAvatar, power, rank});
        }
        return ranking;
    }
    const auto awards = OpenServiceActivityData::getTypeActs(type);
    const auto* last = awards.empty() ? nullptr : CityTempleteData::getTemplete(awards.front()->nJoin);
    for (const Townsperson& person : m_server.part<Townspeople>().everybody()) {
        Place place = placeOf(person);
        if (type == OS_ACTIVITY_TOP_INSTANCE)
            place.progress = last ? farthestStage(m_server, person, *last) : 0;
        // Progress 0 earns no place, so the stage ranking stays empty when the awards name no
        // known stage.
        if (place.progress > 0) ranking.push_back(place);
    }
    std::ranges::stable_sort(ranking, std::greater(), &Place::progress);
    if (ranking.size() > count) ranking.resize(count);
    return ranking;
}

OpenActivities::Ranking OpenActivities::settled(i32 type, std::size_t count) {
    if (!isOver(type)) return leaders(type, count);
    // Keeps up to LONGEST places whatever count is asked for, since a later question may want
    // more: after a first call for 3, one for 10 still finds its ten.
    const auto [place, isFirstQuestion] = m_settled.try_emplace(type);
    if (isFirstQuestion) place->second = leaders(type, LONGEST);
    return {place->second.begin(), place->second.begin() + i64(std::min(count, place->second.size()))};
}

bool OpenActivities::isOver(i32 type) const {
    // Goes by the times and not by m_nState, which may lag a second behind. A type without an
    // activity in the list counts as over too.
    return std::ranges::none_of(list, [=](const ActivityInfo& activity) {
        const auto* row = OpenServiceActivityData::getTempletById(u32(activity.m_nActId));
        return row && i32(row->nType) == type &&
               stateAt(activity, serverSecond()) != ACTIVITY_STATE::ACT_CLOSED;
    });
}

void OpenActivities::follow() {
    for (ActivityInfo& activity : list) {
        const u32 state = stateAt(activity, serverSecond());
        if (std::exchange(activity.m_nState, state) == state) continue;
        if (state == ACTIVITY_STATE::ACT_CLOSED) settle(static_cast<u32>(activity.m_nActId));
        for (const auto& player : m_server.players())
            player->tell(
                ActivityNotifyStateChange{.m_actId = activity.m_nActId, .m_state = static_cast<i32>(state)});
    }
}

/// The awards of the best come by mail.
void OpenActivities::settle(u32 activityId) {
    const auto* activity = OpenServiceActivityData::getTempletById(activityId);
    if (!activity || activity->nType < OS_SETTLE_ACT_START) return;
    const auto awards = OpenServiceActivityData::getTypeActs(static_cast<i32>(activity->nType));
    // Asks for no more places than there are awards, which keeps awards[i] below within its range.
    const Ranking best = settled(static_cast<i32>(activity->nType), awards.size());
    for (std::size_t i = 0; i < best.size(); ++i) {
        PracticePlayer* player = playerOf(m_server, best[i].uuid);
        // Those whom the server plays get no letter, but i still counts them, so the players
        // behind them keep their true rank.
        if (!player) continue;
        Letter letter{.sender = "",
                      .title = awards[i]->szName,
                      .text = fill(GameText::CONTROL_TEXT412, {{GameText::WILDCARD_NUM_1, i + 1}})};
        for (const auto& item : awards[i]->items())
            letter.items.push_back({item.id, static_cast<i32>(item.count)});
        post(*player, letter);
    }
}

}  // namespace kv
