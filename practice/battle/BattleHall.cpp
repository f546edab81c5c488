/*
 * Takes battles from the order through loading to the payout. An order becomes an entry in one
 * list and its players are told; once nobody is left to wait for, the simulation is made and
 * driven from the clock's turn. Requests find their battle by account, and packets go back through
 * a mail function that reaches those who have entered. At the end a battle either opens the next
 * map of its chain or pays its players, and keeps the award message for whoever isn't there. An
 * account belongs to one unfinished battle at a time: `start` checks it, and the search relies on
 * it.
 */
#include "practice/battle/BattleHall.h"

#include "platform/base/Log.h"
#include "platform/io/Files.h"
#include "practice/answers/Quartermaster.h"
#include "practice/battle/Results.h"
#include "protocol/EconomyCodes.h"

namespace kv {

using namespace ROOM_TYPE;

namespace {

/// Who hasn't loaded by then comes later.
constexpr i64 LONGEST_LOADING = 60'000;

constexpr u32 TIP_BATTLE_IS_OVER = 5;  // of the system tips

}  // namespace

BattleHall::BattleHall(PracticeServer& server)
    : m_server(server), m_work(clock().turn.listen([this] { work(); })) {}

bool BattleHall::start(BattleOrder order) {
    const MapTemplet* row = MapTempletData::getTemplet(order.setup.mapId);
    // This also puts the map into the cache, which `begin` relies on: it uses the map without
    // asking again whether there is one.
    const MapContent* map = row ? mapOf(*row) : nullptr;
    if (!map || order.setup.members.empty()) return false;
    // A seed from the options makes battles repeatable; without one each order draws its own.
    order.setup.seed = m_server.options().battleSeed.value_or(std::random_device()());
    std::set<u32> players;
    for (const BattleMember& member : order.setup.members)
        if (!member.isComputer) players.insert(member.accountId);
    // One person who is still in an unfinished battle refuses the whole order, because `battleOf`
    // returns the first battle that lists an account and a second one would be out of reach.
    for (const u32 accountId : players)
        if (isFighting(accountId)) return false;
    announce(m_running.emplace_back(Running{.sceneId = m_nextScene++,
                                            .order = std::move(order),
                                            .row = row,
                                            .players = std::move(players),
                                            .orderedAt = clock().now()}));
    return true;
}

// The pointer stays good while other maps are added, since std::map doesn't move its entries. A
// map that can't be read isn't remembered, so the next order tries the file again.
const MapContent* BattleHall::mapOf(const MapTemplet& row) {
    if (const auto known = m_maps.find(row.szFileName); known != m_maps.end()) return &known->second;
    const auto bytes = readFile(m_server.options().package + "/res/zh_CN/map/" + row.szFileName);
    MapContent map;
    if (!bytes || !readMap(*bytes, map)) {
        logLine("There is no battle map {}: the server needs the application's package", row.szFileName);
        return nullptr;
    }
    return &m_maps.emplace(row.szFileName, std::move(map)).first->second;
}

void BattleHall::announce(const Running& running) {
    for (const u32 accountId : running.players)
        if (const PracticePlayer* player = m_server.findPlayer(accountId))
            announce(running, *player, ENTER_SCENE_TYPE::EST_NATURAL);
}

// Automatic rooms show the one enemy of the order; in the others the loading screen needs a brief
// of each member, computers too. `enterType` tells a fresh start from a return and matters to the
// second kind alone.
void BattleHall::announce(const Running& running, const PracticePlayer& player, u8 enterType) {
    const BattleSetup& setup = running.order.setup;
    const u8 type = static_cast<u8>(setup.roomType);
    if (isAutomatic(setup.roomType))
        return player.tell(NotifyChallengeBattleStart{.m_nSceneId = running.sceneId,
                                                      .m_nMapId = setup.mapId,
                                                      .m_type = type,
                                                      .m_enemy = running.order.enemy});
    NotifyStartGame start{
        .m_nSceneId = running.sceneId, .m_nMapId = setup.mapId, .m_type = type, .m_bEnterType = enterType};
    for (const BattleMember& member : setup.members)
        start.m_charData.push_back(briefOf(m_server, member));
    player.tell(start);
}

// ---- loading

void BattleHall::load(PracticePlayer& player, const SyncLoadAndDelay& progress) {
    const Running* running = battleOf(player.accountId);
    if (!running) return;
    // The sender is left out, and the others see 100 at most: a reported 250 goes out as 100.
    for (const u32 accountId : running->players)
        if (const PracticePlayer* other = m_server.findPlayer(accountId); other && other != &player)
            other->tell(NotifyLoadedRate{.m_nTankId = player.accountId,
                                         .m_nDelay = progress.m_nDelay,
                                         .m_nLoaded = std::min(progress.m_nLoaded, 100U)});
    // Computers load as fast as whoever asks.
    for (const BattleMember& member : running->order.setup.members)
        if (member.isComputer)
            player.tell(NotifyLoadedRate{.m_nTankId = member.accountId,
                                         .m_nDelay = 20,
                                         .m_nLoaded = std::min(progress.m_nLoaded, 100U)});
}

void BattleHall::enter(PracticePlayer& player) {
    Running* running = battleOf(player.accountId);
    if (!running) {
        player.tell(NotifyExitBattle{.m_nErrId = TIP_BATTLE_IS_OVER,
                                     .m_nCharId = player.accountId,
                                     .m_exitType = BATTLE_EXIT_TYPE::EXIT_OTHER});
        return tellMissed(player);
    }
    // A second request to enter does nothing, so the field isn't shown twice. `loseLink` takes the
    // account out of the set, and that is why entering after a broken link shows the field again.
    if (!running->entered.insert(player.accountId).second) return;
    if (running->battle)
        show(*running, player);
    else if (isEverybodyThere(*running))
        begin(*running);
}

void BattleHall::begin(Running& running) {
    // The list keeps its places, and the battle lives in it.
    const auto mail = [this, &running](u32 accountId, const Packet& packet) {
        // Account 0 stands for everybody who has entered. Players are looked up for each packet,
        // so one who can't be found is passed over.
        for (const u32 there : running.entered)
            if (accountId == 0 || accountId == there)
                if (const PracticePlayer* player = m_server.findPlayer(there)) player->tellPacket(packet);
    };
    const std::set<u32> entered =
        std::exchange(running.entered, {});  // who isn't shown the field hears nothing
    running.battle =
        std::make_unique<field::Battle>(running.order.setup, *running.row, *mapOf(*running.row), mail);
    // Both have to be set before the first `show`, which sends the start second to the player.
    running.battle->world().sceneId = running.sceneId;
    running.battle->world().startSecond = serverSecond();
    // The ticks that are due count from here and not from the order, so time spent loading isn't
    // made up in the battle.
    running.begunAt = clock().now();
    running.entered = entered;
    for (const u32 accountId : entered)
        if (PracticePlayer* player = m_server.findPlayer(accountId)) show(running, *player);
}

void BattleHall::show(Running& running, PracticePlayer& player) {
    player.tell(NotifyBattleEnter{.m_nStartTime = running.battle->world().startSecond});
    running.battle->show(player.accountId);
}

// ---- the battle

void BattleHall::move(PracticePlayer& player, const RequestMoveForward& request) {
    if (Running* running = battleOf(player.accountId); running && running->battle)
        running->battle->move(player.accountId, request);
}

void BattleHall::useSkill(PracticePlayer& player, const RequestUseSkill& request) {
    if (Running* running = battleOf(player.accountId); running && running->battle)
        running->battle->useSkill(player.accountId, request);
}

void BattleHall::buyLife(PracticePlayer& player, const RequestBuyLife& request) {
    Running* running = battleOf(player.accountId);
    // The offer is asked for anew, so the price follows the state of the tank at this moment and
    // not what the player saw earlier.
    const auto offer =
        running && running->battle ? running->battle->lifeForSale(player.accountId) : std::nullopt;
    if (!offer) return;
    const i32 price = request.m_type == COIN_TYPE::COIN_GOLDEN ? offer->m_iCoin
                      : request.m_type == COIN_TYPE::COIN_CASH ? offer->m_iCash
                                                               : 0;
    // A coin of another kind has the price 0 and buys nothing. The payment comes first, and the
    // life is given only if it went through.
    if (price > 0 && Quartermaster(player).take({.coinType = request.m_type, .amount = price}))
        running->battle->giveLife(player.accountId);
}

void BattleHall::leave(PracticePlayer& player) {
    Running* running = battleOf(player.accountId);
    if (!running) return;
    // This comes before the player is taken out of the set, so the one who leaves hears it too.
    for (const u32 accountId : running->players)
        if (const PracticePlayer* other = m_server.findPlayer(accountId))
            other->tell(NotifyExitBattle{.m_nSceneId = running->sceneId,
                                         .m_nCharId = player.accountId,
                                         .m_exitType = BATTLE_EXIT_TYPE::EXIT_PLAYER});
    running->players.erase(player.accountId);
    running->entered.erase(player.accountId);
    // With the last player the battle goes at once: nobody is paid and `ended` isn't called.
    // `running` points to nothing after that, so no step may follow that uses it.
    if (running->players.empty()) {
        std::erase_if(m_running, [&](const Running& one) { return &one == running; });
    } else if (running->battle) {
        // While the others still load, the one who left may have been the last they waited for. No
        // further request to enter would come then, so the battle has to begin here.
        running->battle->leave(player.accountId);
    } else if (isEverybodyThere(*running)) {
        begin(*running);
    }
}

void BattleHall::leaveResult(PracticePlayer& player, const RequestExitBattleEnd& choice) {
    const bool wantsMore = choice.m_type == BATTLEEND_EXIT_TYPE::BE_T_PAIR;
    player.tell(NotifyExitBattle{
        .m_nCharId = player.accountId,
        .m_exitType = u32(wantsMore ? BATTLE_EXIT_TYPE::EXIT_END_PAIR : BATTLE_EXIT_TYPE::EXIT_END)});
    if (wantsMore && matchAgain) matchAgain(player);
}

// The turn calls this again and again for a player whose gate has expired, so it must bear
// repetition: taking out an account that is already gone changes nothing. The account stays among
// the players, which lets it come back.
void BattleHall::loseLink(PracticePlayer& player) {
    m_inWorld.erase(player.accountId);
    Running* running = battleOf(player.accountId);
    if (!running) return;
    running->entered.erase(player.accountId);
    if (running->order.setup.roomType == ROOM_TYRO_PVE) leave(player);  // the tutorial begins it again
}

void BattleHall::comeBack(PracticePlayer& player) {
    m_inWorld.insert(player.accountId);
    const Running* running = battleOf(player.accountId);
    // An unfinished battle goes first. An award from an earlier one stays in `m_missed` until the
    // player comes or enters without a battle.
    if (running) return announce(*running, player, ENTER_SCENE_TYPE::EST_MIDWAY);
    if (m_missed.contains(player.accountId)) player.tell(SystemErrorMessage{.m_ErrNo = TIP_BATTLE_IS_OVER});
    tellMissed(player);
}

void BattleHall::dropTheLost() {
    for (const auto& player : m_server.players())
        if (player->gate.expired()) loseLink(*player);
    // Those just dropped may have been the only ones missing, and the others have already asked to
    // enter, so nothing else would begin the battle now.
    for (Running& running : m_running)
        if (!running.battle && isEverybodyThere(running)) begin(running);
}

bool BattleHall::isEverybodyThere(const Running& running) const {
    // Somebody must have entered. Without this check a battle whose players have all lost the link
    // would count as complete and begin before nobody.
    return !running.entered.empty() && std::ranges::all_of(running.players, [&](u32 accountId) {
        return running.entered.contains(accountId) || !m_inWorld.contains(accountId);
    });
}

void BattleHall::work() {
    dropTheLost();
    for (auto running = m_running.begin(); running != m_running.end();) {
        Running& one = *running;
        const bool isTired = clock().now() - one.orderedAt > LONGEST_LOADING;
        // After the longest wait the battle begins with whoever has entered. If nobody has, it is
        // removed below, without a payout.
        if (!one.battle && isTired && !one.entered.empty()) begin(one);
        // What was missed while the machine was busy is made up, but not for ever.
        constexpr i64 MOST_AT_ONCE = 48;
        const i64 due = (clock().now() - one.begunAt) * 24 / 1000;
        // Example: 10 seconds after the beginning 240 ticks are due. If 100 have run, the count
        // jumps to 192, 48 ticks run now, and the 92 between are dropped. The battle then lasts
        // longer by the clock, but one turn stays short.
        if (one.battle) one.ticks = std::max(one.ticks, due - MOST_AT_ONCE);
        for (; one.battle && !one.battle->winner() && one.ticks < due; ++one.ticks)
            one.battle->tick();
        const bool isOver = one.battle && one.battle->winner();
        // `end` may add the next stage to the list that is being walked. A std::list keeps the
        // iterator and the reference good, and the new stage, just ordered and without a battle,
        // is passed over when the loop reaches it.
        if (isOver) end(one);
        running = isOver || (!one.battle && isTired) ? m_running.erase(running) : std::next(running);
    }
}

// ---- the end

void BattleHall::end(Running& running) {
    const BattleOutcome outcome = running.battle->outcome();
    // A won stage with a map to follow pays nothing and doesn't call `ended`. The next stage has a
    // copy of the order, so both wait for the last one.
    if (goOn(running, outcome)) return;
    pay(running, outcome);
    if (running.order.ended) running.order.ended(outcome);
}

void BattleHall::pay(const Running& running, const BattleOutcome& outcome) {
    const auto& order = running.order;
    // All rewards are worked out before the first result is told, because each result gets the
    // whole table. Without a `reward` function the entries stay empty.
    std::map<u32, SettleAwardInfo> rewards;
    for (const u32 accountId : running.players)
        if (PracticePlayer* player = m_server.findPlayer(accountId); player && order.reward)
            rewards[accountId] = order.reward(*player, outcome);
    for (const u32 accountId : running.players) {
        PracticePlayer* player = m_server.findPlayer(accountId);
        if (!player) continue;
        handOut(*player, order.setup, outcome, rewards[accountId]);
        // The award itself has been handed out by now, whether the player is there or not; only
        // the message waits.
        if (!running.entered.contains(accountId)) {
            m_missed[accountId] = rewards[accountId];  // told as soon as the player wants to enter
            continue;
        }
        tellResult(*player, running.sceneId, order.setup, outcome, rewards);
        if (running.battle->world().isPve()) leadOut(accountId, order.setup.roomType);
    }
}

void BattleHall::tellMissed(PracticePlayer& player) {
    // Taking the entry out of the map is what keeps the same award from being told twice.
    if (const auto missed = m_missed.extract(player.accountId))
        player.tell(NotifySettleAward{.m_info = missed.mapped(), .m_isShow = 1});
}

void BattleHall::leadOut(u32 accountId, i32 roomType) {
    // The tutorial has no result screen: its victory is shown, and then the player goes home.
    constexpr i64 VICTORY = 3000;
    // The player is looked up when the message is due, not now: three seconds later he may be
    // gone.
    const auto tell = [this, accountId] {
        if (const PracticePlayer* player = m_server.findPlayer(accountId))
            player->tell(NotifyExitBattle{.m_nCharId = accountId, .m_exitType = BATTLE_EXIT_TYPE::EXIT_END});
    };
    if (roomType != ROOM_TYRO_PVE) return tell();
    m_later += clock().after(VICTORY, tell);
}

bool BattleHall::goOn(const Running& running, const BattleOutcome& outcome) {
    const MapTemplet* next = MapTempletData::getTemplet(running.row->nNextMapId);
    // The next map is read here, so that a missing file ends the chain with a payout. A lost or
    // drawn stage ends it as well.
    if (!next || !mapOf(*next) || outcome.winCamp != CAMP_TYPE::CAMP_A) return false;
    Running& stage = m_running.emplace_back(Running{.sceneId = m_nextScene++,
                                                    .order = running.order,
                                                    .row = next,
                                                    .players = running.players,
                                                    .orderedAt = clock().now()});
    stage.order.setup.mapId = next->nMapId;
    constexpr i64 VICTORY = 2000;  // to be seen first
    // The stage is found again by its scene number, because all its players may have left in the
    // meantime and taken it off the list.
    m_later += clock().after(VICTORY, [this, sceneId = stage.sceneId] {
        const auto place = std::ranges::find(m_running, sceneId, &Running::sceneId);
        if (place != m_running.end()) announce(*place);
    });
    return true;
}

std::vector<SceneInfo> BattleHall::scenes() const {
    std::vector<SceneInfo> list;
    for (const Running& running : m_running) {
        const BattleSetup& setup = running.order.setup;
        // Battles that still load have no start second to list, so they are left out along with
        // the other kinds of room.
        if (!running.battle || setup.roomType != ROOM_PVP) continue;
        const u32 count = u32(setup.members.size());
        list.push_back({.m_nSceneId = running.sceneId,
                        .m_nNum = count,
                        .m_nAllNum = count,
                        .m_mapId = setup.mapId,
                        .m_inBattle = 1,
                        .m_roomType = u8(setup.roomType),
                        .m_isLookerMax = 1,
                        .m_startTime = running.battle->world().startSecond,
                        .m_szName = setup.members.front().name});
    }
    return list;
}

field::Battle* BattleHall::find(u32 accountId) {
    Running* running = battleOf(accountId);
    return running ? running->battle.get() : nullptr;
}

// A battle with a winner no longer counts, even before `work` has removed it. So in `end` the
// players already belong to the next stage, or are free for a battle that `ended` starts.
BattleHall::Running* BattleHall::battleOf(u32 accountId) {
    for (Running& running : m_running)
        if (running.players.contains(accountId) && !(running.battle && running.battle->winner()))
            return &running;
    return nullptr;
}

}  // namespace kv
