/*
 * Lets players fight on the maps of the campaign, repeat them without a battle and buy back used
 * entries. A request to fight passes through fightOnStage, which checks and charges, to
 * startStage, which hands the battle hall a callback for the end of the battle. That callback
 * turns the outcome into stars, and the stars into a record and a reward. StageRecords is the
 * shared state: battles and sweeps write it through pass(), resets and the new day clear its
 * counters, and the client is sent the changed entry each time.
 */
#include "practice/answers/StageAnswers.h"

#include "campaign/StageKind.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "practice/Answers.h"
#include "practice/answers/InstanceAnswers.h"
#include "practice/answers/Luck.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "practice/battle/BattleHall.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

bool isActivity(const MapTemplet& map) {
    return map.iMapType == BATTLE_MAP_TYPE::MAPT_PVE_SOLO;
}

bool isOpen(PracticePlayer& player, u32 mapId) {
    const auto* stage = CityTempleteData::getTemplete(mapId);
    if (!stage) return true;  // a tutorial map
    // A predecessor of 0 means there is none. Both predecessors must be passed, with any number of
    // stars.
    const auto isPassed = [&](u32 before) {
        return before == 0 || player.part<StageRecords>().hasPassed(before);
    };
    return player.part<Commander>().character.level >= stage->nLevelMin && isPassed(stage->nPreId1) &&
           isPassed(stage->nPreId2);
}

i32 roomOf(const MapTemplet& map) {
    if (map.iMapType == BATTLE_MAP_TYPE::MAPT_TYRO_PVE) return ROOM_TYPE::ROOM_TYRO_PVE;
    return isActivity(map) ? ROOM_TYPE::ROOM_SOLO : ROOM_TYPE::ROOM_PVE;
}

/// What the player takes home, and what the stage remembers of it.
SettleAwardInfo settleStage(PracticePlayer& player, u32 mapId, i32 stars) {
    auto& records = player.part<StageRecords>();
    // This has to be asked before pass(), which creates the entry. A defeat creates none, so the
    // first victory after it still brings the full drop.
    const bool isFirstTime = !records.stages.contains(mapId);
    if (stars > 0) player.tell(UpdateCityInfo{.m_infoVec = {records.pass(mapId, stars)}});
    return rewardOfStage(player, mapId, stars, isFirstTime);
}

/// The first victory gives all that the stage has, later ones a thing for each star.
std::vector<SettleItemInfo> dropOf(PracticePlayer& player, u32 mapId, i32 stars, bool isFirstTime) {
    const auto* drop = MapDropTempletData::getTemplet(mapId);
    if (!drop) return {};
    std::vector<SettleItemInfo> things;
    for (const u32 item : drop->items())
        things.push_back({item, 1});
    if (isFirstTime) return things;
    // Shuffling and then cutting picks the things at random without taking one entry twice: of 5
    // things, 2 stars leave 2. With fewer things than stars, all of them stay.
    std::ranges::shuffle(things, player.part<Luck>().dice);
    things.resize(std::min(things.size(), std::size_t(stars)));
    return things;
}

/// In percent, as the results of battles promise it.
i32 moreExperienceFor(u32 vipLevel) {
    return vipLevel >= 8 ? 100 : vipLevel >= 4 ? 50 : 0;
}

/// Three stars for who was never destroyed, one less for each time.
i32 starsOf(const BattleOutcome& outcome, u32 accountId) {
    // The player fights in CAMP_A, so a victory of any other camp gives 0. No loss gives 3 stars,
    // one gives 2, and two or more give 1, because a victory is worth at least one star.
    return outcome.winCamp == CAMP_TYPE::CAMP_A ? std::max(1, 3 - outcome.deathsOf(accountId)) : 0;
}

/// Passes a stage again without a battle, as often as there are entries, stamina and tickets or diamonds.
void sweep(PracticePlayer& player, const RequestSweepMap& request) {
    constexpr u32 TICKET = 40100, MOST = 10;
    const auto* map = MapTempletData::getTemplet(request.m_nMapId);
    auto& records = player.part<StageRecords>();
    const auto stage = records.stages.find(request.m_nMapId);
    const i32 times = i32(request.m_nTimes);
    // Only a stage already passed with three stars can be swept. The range of m_nTimes is tested
    // before the stamina, so the product is built from 1 to 10 runs: at 6 stamina a run, 3 runs
    // need 18.
    if (!map || stage == records.stages.end() || stage->second.m_bEvalEasy < 3 || request.m_nTimes < 1 ||
        request.m_nTimes > MOST || player.part<Commander>().character.thew < map->iNeedThew * times)
        return;
    Quartermaster stores(player);
    Quartermaster::Price price{.reason = COIN_OPERATE::CONVERT_ITEM};
    if (request.m_bUseRmb) {
        price.coinType = COIN_TYPE::COIN_CASH;
        price.amount = times;
    } else {
        price.items = {{TICKET, times}};
    }
    // The price is one ticket or one diamond for each run. It is the last step that can fail, so
    // nothing has been changed when it does.
    if (!stores.take(price)) return;
    stores.addStamina(-map->iNeedThew * times);
    NotifySweepAward result;
    i32 experience = 0;
    for (i32 run = 0; run < times; ++run) {
        // The entry exists already, so pass() changes it in place and the iterator stays valid;
        // the update sent after the loop shows the new count. Passing false below gives each run
        // the smaller drop of a repeated victory.
        records.pass(request.m_nMapId, 3);
        const SettleAwardInfo reward = rewardOfStage(player, request.m_nMapId, 3, false);
        experience += reward.m_exp + reward.m_expVip;
        stores.give(reward);
        result.m_awards.push_back(reward);
    }
    player.tell(UpdateCityInfo{.m_infoVec = {stage->second}});
    stores.addExperience(experience);  // a new level shows beneath what the sweep has brought
    player.tell(result);
    Quests(player).count(CHECK_TYPE::CKT_BATTLE_MAP_ID_WIN, request.m_nMapId, request.m_nTimes);
}

/// New entries for today, when some are used.
void resetEntries(PracticePlayer& player, const RequestRestMapEnterCount& request) {
    auto& stages = player.part<StageRecords>().stages;
    const auto stage = stages.find(request.m_nMapId);
    const auto* kind = StageKind::ofMap(request.m_nMapId);
    if (stage == stages.end() || !kind) return;
    // Without used entries nothing is charged. The price follows from the resets already made, so
    // it is worked out before the counter goes up. If the payment fails both counters stay, and
    // the client is sent the entry as it is.
    if (stage->second.m_nDiffPass > 0 &&
        Quartermaster(player).take({.coinType = COIN_TYPE::COIN_CASH,
                                    .amount = kind->priceOfReset(stage->second.m_nResetTime),
                                    .reason = COIN_OPERATE::CONVERT_ITEM})) {
        stage->second.m_nDiffPass = 0;
        ++stage->second.m_nResetTime;
    }
    player.tell(UpdateCityInfo{.m_infoVec = {stage->second}});
}

}  // namespace

bool StageRecords::hasPassed(u32 mapId) const {
    const auto stage = stages.find(mapId);
    // An entry alone is not enough, it needs at least one star.
    return stage != stages.end() && stage->second.m_bEvalEasy > 0;
}

const CITY_INFO& StageRecords::pass(u32 mapId, i32 stars) {
    CITY_INFO& stage = stages[mapId];
    stage.m_mapId = mapId;
    // The best result stays: 1 star after 3 leaves 3. The counter below grows with each pass,
    // whatever the stars.
    stage.m_bEvalEasy = std::max(stage.m_bEvalEasy, static_cast<u8>(stars));
    ++stage.m_nDiffPass;
    return stage;
}

SettleAwardInfo rewardOfStage(PracticePlayer& player, u32 mapId, i32 stars, bool isFirstTime) {
    const auto* map = MapTempletData::getTemplet(mapId);
    const i32 level = map ? field::levelForPower(map->nRecommendPower) : 1;
    SettleAwardInfo reward{.m_golden = 20 * level, .m_exp = 5, .m_tankExp = 10 + 2 * level};
    // A victory replaces the whole consolation reward instead of adding to it. At level 10 a
    // defeat gives 200 gold and 5 experience, a victory 750 gold and 80 experience.
    if (stars > 0)
        reward = {.m_golden = 150 + 60 * level,
                  .m_itemVec = dropOf(player, mapId, stars, isFirstTime),
                  .m_exp = 20 + 6 * level,
                  .m_tankExp = 40 + 12 * level};
    // Comes after the choice above, so that it builds on the final experience. The division rounds
    // down: 50 percent of 80 is 40, of 5 it is 2.
    reward.m_expVip = reward.m_exp * moreExperienceFor(player.part<Commander>().vipLevel()) / 100;
    return reward;
}

bool startStage(PracticeServer& server, PracticePlayer& player, u32 mapId) {
    const auto* map = MapTempletData::getTemplet(mapId);
    if (!map) return false;
    const bool withAssistants = map->nRedNum > 1;
    const u32 role = isActivity(*map) ? TANK_EXT_FLAG_BIT::TEF_SOLO : TANK_EXT_FLAG_BIT::TEF_JOIN_BATTLE;
    // The callback runs when the battle is over, so it holds the map and the settling function by
    // value. It counts the battle for the quests after a defeat too, the victory only when there
    // are stars.
    return server.part<BattleHall>().start(
        {.setup = {.mapId = mapId,
                   .roomType = roomOf(*map),
                   .members = {memberOf(player, role, CAMP_TYPE::CAMP_A, withAssistants)}},
         .reward = [mapId, settle = isActivity(*map) ? &settleInstance : &settleStage](
                       PracticePlayer& fighter, const BattleOutcome& outcome) {
             const i32 stars = starsOf(outcome, fighter.accountId);
             Quests(fighter).count(CHECK_TYPE::CKT_BATTLE_MAP, mapId);
             if (stars > 0) Quests(fighter).count(CHECK_TYPE::CKT_BATTLE_MAP_ID_WIN, mapId);
             return settle(fighter, mapId, stars);
         }});
}

bool fightOnStage(PracticeServer& server, PracticePlayer& player, u32 mapId) {
    const auto* map = MapTempletData::getTemplet(mapId);
    // startStage stands last because it is the one condition that has an effect. Whatever fails
    // here, the player has paid nothing; stamina and the instance's tank are used only once the
    // battle has started.
    if (!map || !(isActivity(*map) ? mayEnterInstance : isOpen)(player, mapId) ||
        player.part<Commander>().character.thew < map->iNeedThew || !startStage(server, player, mapId))
        return false;
    if (isActivity(*map)) useTankInInstance(player, mapId);
    if (map->iNeedThew > 0) Quartermaster(player).addStamina(-map->iNeedThew);
    return true;
}

void answerStages(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestSelectTutorMap>([&](const RequestSelectTutorMap& request) {
        if (!fightOnStage(link.server(), player, request.m_nMapId)) link.send(MSG_REJECT_SELECT_SCENE);
    });
    link.on<RequestSweepMap>([&](const RequestSweepMap& request) { sweep(player, request); });
    link.on<RequestRestMapEnterCount>(
        [&](const RequestRestMapEnterCount& request) { resetEntries(player, request); });
}

/// Before the campaign's screens are there, and again each morning.
void tellStages(PracticeLink& link, PracticePlayer& player) {
    const auto tell = [&player] {
        auto& [stages, hasFreshEntries] = player.part<StageRecords>();
        // The exchange reads the mark and sets it in one step. Only the call that finds it unset
        // clears the used entries and resets; later calls while it is set send the stages
        // unchanged.
        const bool isNewDay = !std::exchange(*hasFreshEntries, true);
        NotifyCityInfoInit notice;
        for (auto& [mapId, stage] : stages) {
            if (isNewDay) stage.m_nDiffPass = stage.m_nResetTime = 0;
            notice.m_infoVec.push_back(stage);
        }
        player.tell(notice);
    };
    tell();
    everyMorning(link, tell);
}

}  // namespace kv
