/*
 * Serves the leaderboards as JSON over HTTP and handles the two favours that players do for those
 * on them, help with research and worship. Both sides draw on Townspeople, whose list is fetched
 * anew for each query. Help is open for the first ten of that list and lands either in a player's
 * own research data or in a townsperson's record. A timer on the link also brings helpers to a
 * player who is among the ten. The daily limits are kept through Quartermaster and counted only
 * once a favour has succeeded.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "player/ItemTool.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Matches.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "practice/answers/Townspeople.h"
#include "protocol/CharMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/WorshipMessages.h"

namespace kv {

namespace {

using nlohmann::json;

constexpr std::size_t FIRST_TEN = 10;

// Doesn't sort: the rank is the place in the list as it comes, so the caller must pass it in the
// wanted order. The size is read before the row is added, which makes the first rank 1.
json byPower(const std::vector<Townsperson>& all) {
    json rows = json::array();
    for (const Townsperson& person : all)
        rows.push_back({{"char_rank", rows.size() + 1},
                        {"char_name", person.name},
                        {"char_point", person.power},
                        {"char_uuid", person.uuid},
                        {"char_totalwarship", person.helps},
                        {"char_warshipGive", person.gives},
                        {"char_warshipLeft", person.left}});
    return rows;
}

json byPoints(std::vector<Townsperson> all) {
    // The list is taken by value because it is sorted here. Equal points keep the order in which
    // they came. Note that char_point holds points in these rows, but power in those of byPower.
    std::ranges::stable_sort(all, std::greater(), &Townsperson::points);
    json rows = json::array();
    for (const Townsperson& person : all) {
        json tanks = json::array();
        for (const TankInstance& tank : person.tanks)
            tanks.push_back({{"tank_tpid", tank.m_tpltId},
                             {"tank_uuid", tank.m_tankUuid},
                             {"tank_extId", tank.m_externalId},
                             {"tank_level", tank.m_level},
                             {"tank_star", tank.m_star},
                             {"tank_grade", tank.m_grade},
                             {"tank_power", tank.m_power}});
        rows.push_back({{"char_rank", rows.size() + 1},
                        {"char_name", person.name},
                        {"char_point", person.points},
                        {"char_uuid", person.uuid},
                        {"char_level", person.level},
                        {"char_oid", person.oid},
                        {"char_avatar", person.avatar},
                        {"char_winmatchs", person.wins},
                        {"char_toptank", tanks}});
    }
    return rows;
}

// Pages count from 0. With 45 rows and a size of 20, page 2 holds the rows 40 to 44 and page 3 is
// empty, while amount stays 45 so that the client can tell how many pages there are.
std::string page(const json& rows, std::size_t number, std::size_t size) {
    json shown = json::array();
    for (std::size_t i = number * size; i < std::min(rows.size(), (number + 1) * size); ++i)
        shown.push_back(rows[i]);
    return json{{"amount", rows.size()}, {"rank", shown}}.dump();
}

std::string bestTanks(const std::vector<Townsperson>& all) {
    std::vector<Townsperson> sorted = all;
    // Must come before the sort, which calls front() on the tanks, and that isn't allowed on an
    // empty vector. Each person is judged by the first tank of the list, whatever the others are.
    std::erase_if(sorted, [](const Townsperson& person) { return person.tanks.empty(); });
    std::ranges::stable_sort(sorted, std::greater(),
                             [](const Townsperson& person) { return person.tanks.front().m_power; });
    json cards = json::array();
    for (const Townsperson& person : sorted)
        cards.push_back({{"char_uuid", person.uuid},
                         {"char_name", person.name},
                         {"char_worship", person.worships},
                         {"tank_id", person.tanks.front().m_tpltId},
                         {"tank_level", person.tanks.front().m_level},
                         {"tank_star", person.tanks.front().m_star},
                         {"tank_grade", person.tanks.front().m_grade},
                         {"tank_power", person.tanks.front().m_power}});
    return cards.dump();
}

std::string mostPopular(std::vector<Townsperson> all) {
    std::ranges::stable_sort(all, std::greater(), &Townsperson::worships);
    json steps = json::array();
    // Gives three steps at most, and fewer when there are fewer people.
    for (const Townsperson& person : all)
        if (steps.size() < 3)
            steps.push_back({{"char_rank", steps.size() + 1},
                             {"char_uuid", person.uuid},
                             {"char_worship", person.worships},
                             {"char_name", person.name},
                             {"char_level", person.level},
                             {"char_avatar", person.avatar},
                             {"char_power", person.power}});
    return steps.dump();
}

/// The leaders, whom others may help with their research.
std::optional<Townsperson> findLeader(PracticeServer& server, const std::string& uuid) {
    // Whoever stands beyond the tenth place is not found. The result is a copy of the entry, so
    // changes to it reach nobody; help looks the person up again to change them.
    auto all = server.part<Townspeople>().everybody();
    all.resize(std::min(all.size(), FIRST_TEN));
    const auto leader = std::ranges::find(all, uuid, &Townsperson::uuid);
    return leader == all.end() ? std::nullopt : std::optional(*leader);
}

/// The helper has got material: each piece was worth some points.
void receiveHelp(PracticePlayer& player) {
    constexpr u32 POINTS = 10;
    WorshipData& research = player.part<Commander>().research;
    // The stock isn't checked here, so the caller has to make sure that nItemCount covers
    // nGiveNum. With 5 in stock and 2 given, 3 remain, 20 points are added and the help counts
    // once.
    research.nItemCount -= research.nGiveNum;
    research.nPoint += POINTS * research.nGiveNum;
    ++research.nWorshipTimes;
    player.tell(NotifyWorshipData{.m_notifyType = NotifyWorshipData::WORSHIP_UPDATE, .m_data = research});
}

/// One of the first ten gives material to who helps.
void help(PracticeLink& link, PracticePlayer& player, const RequestWorshipChar& request) {
    PracticeServer& server = link.server();
    // Hides the free function refuse that worship uses: here the reason travels in
    // NotifyWorshipChar.
    const auto refuse = [&](i32 reason) { link.send(NotifyWorshipChar{.m_result = u32(reason)}); };
    Quartermaster stores(player);
    const auto leader = findLeader(server, request.m_targetUuid);
    // Three cases share one answer: the target isn't among the first ten, is the helper himself,
    // or the helper has already helped today.
    if (!leader || leader->uuid == player.part<Commander>().character.charUuid ||
        stores.doneToday(LIMIT_ID_TYPE::LIMIT_DAILY_WORSHIP) > 0)
        return refuse(NotifyWorshipChar::WCRES_RANK_ERR);
    // The client names the amount it expects. If the leader gives another amount by now, or
    // nothing, the request is refused instead of paying out something else.
    if (leader->gives != request.m_itemCount || leader->gives == 0)
        return refuse(NotifyWorshipChar::WCRES_GIVE_ERR);
    if (leader->left < leader->gives) return refuse(NotifyWorshipChar::WCRES_REMAIN_ERR);
    // A player's research is changed and told by receiveHelp. Anyone else exists only as a record
    // in Townspeople, which is changed in place.
    if (PracticePlayer* other = playerOf(server, leader->uuid)) {
        receiveHelp(*other);
    } else {
        Townsperson& helped = *server.part<Townspeople>().find(leader->uuid);
        helped.left -= helped.gives;
        ++helped.helps;
    }
    stores.addItem(ItemTool::TECH_ITEM_ID, i32(leader->gives));
    link.send(NotifyWorshipChar{.m_result = NotifyWorshipChar::WCRES_OK});
    // Counted after the checks have passed, so a refused request doesn't use up the day.
    stores.countToday(LIMIT_ID_TYPE::LIMIT_DAILY_WORSHIP);
    Quests(player).count(CHECK_TYPE::CKT_ASSIST_RESEARCH);
}

/// A commander's helpers: one a minute, also while the player is away.
struct Helpers {
    u32 lastCame = serverSecond();
};

void bringHelp(PracticeServer& server, PracticePlayer& player) {
    constexpr u32 MINUTE = 60;
    u32& last = player.part<Helpers>().lastCame;
    // Only whole minutes count, and the rest is kept: 150 seconds after the last one, two helpers
    // come, the mark moves by 120 and 30 seconds remain for the next time.
    const u32 came = (serverSecond() - last) / MINUTE;
    last += came * MINUTE;
    const Commander& commander = player.part<Commander>();
    // The mark has already moved, so minutes spent outside the first ten are lost and not saved
    // up. Testing came first spares building the whole list on most ticks of the timer.
    if (came == 0 || !findLeader(server, commander.character.charUuid)) return;
    const WorshipData& research = commander.research;
    // research refers to the same data that receiveHelp changes, so the loop stops as soon as the
    // stock no longer covers a gift.
    for (u32 i = 0; i < came && research.nItemCount >= research.nGiveNum; ++i)
        receiveHelp(player);
}

/// Worship costs money and gives strength.
void worship(PracticeLink& link, PracticePlayer& player, const RequestAdoredChar& request) {
    Quartermaster stores(player);
    const bool isCash = request.m_isCash != 0;
    // The order matters: take pays at once, so the daily limit is tested before it. Past this
    // condition the worship has been paid for.
    if (stores.doneToday(LIMIT_ID_TYPE::LIMIT_DAILY_ADORED) > 0 ||
        !stores.take({.coinType = isCash ? COIN_TYPE::COIN_CASH : COIN_TYPE::COIN_GOLDEN,
                      .amount = isCash ? 10 : 10'000,
                      .reason = COIN_OPERATE::CO_WORSHIP}))
        return refuse(player, Refusal::TROUBLE);
    if (Townsperson* worshipped = link.server().part<Townspeople>().find(request.m_targetUuid))
        ++worshipped->worships;
    // Cash brings 30 and gold 15, whether or not the target was found above.
    stores.addStamina(isCash ? 30 : 15);
    stores.countToday(LIMIT_ID_TYPE::LIMIT_DAILY_ADORED);
    Quests(player).count(CHECK_TYPE::CKT_ADORED_COUNT);
}

}  // namespace

/// The scripts behind the leaderboards.
void answerRankings(PracticeServer& server) {
    // Keeps a reference to the server, and the handlers below keep copies of this lambda, so the
    // server has to outlive them.
    const auto everybody = [&server] { return server.part<Townspeople>().everybody(); };
    server.http().serve("/cRankQuery.php", [=](const auto& fields) -> std::optional<std::string> {
        constexpr u32 BY_POINTS = 4, LONGEST_PAGE = 200;
        const bool isByPoints = numberIn(fields, "rt") == BY_POINTS;
        // Only the last three digits of p give the page: 12003 means page 3. A limit is 20 unless
        // named, and 200 at most.
        return page(isByPoints ? byPoints(everybody()) : byPower(everybody()), numberIn(fields, "p") % 1000,
                    std::min(numberIn(fields, "limit", 20), LONGEST_PAGE));
    });
    server.http().serve("/cTopPowerTankList.php", [=](const auto&) { return bestTanks(everybody()); });
    server.http().serve("/cPopularChar.php", [=](const auto&) { return mostPopular(everybody()); });
}

/// The favours for who leads them.
void answerFavours(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestWorshipChar>([&](const RequestWorshipChar& request) { help(link, player, request); });
    link.on<RequestAdoredChar>([&](const RequestAdoredChar& request) { worship(link, player, request); });
    constexpr i64 SECOND = 1000;
    // Runs every second, though helpers come by the minute; bringHelp does nothing until a full
    // minute has gathered.
    link.every(SECOND, [&] { bringHelp(link.server(), player); });
}

}  // namespace kv
