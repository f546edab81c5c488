/*
 * Checks the rules of a battle directly, without server or links. Tests place tanks by hand, call
 * move() and useSkill() as a client's requests would, let time pass with play() and then look at
 * the world or the mail. Others let computers or a BattleBot fight whole battles over several
 * seeds or stages, to see that these can be won, last about as long as intended and favour no
 * side. heard() empties the mail, so each call covers only what was sent since the last one.
 */
#include "player/TankInstanceTool.h"
#include "practice/BattleBot.h"
#include "practice/BattleField.h"
#include "practice/answers/Commander.h"
#include "practice/battle/BattleHall.h"
#include "practice/battle/Buffs.h"
#include "practice/battle/Driving.h"
#include "practice/battle/Gunnery.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;
using namespace field;
using namespace DirectionType;
using namespace ROOM_TYPE;

struct BattleTest : BattleField {
    /// The client's side of driving: one request for each step, as fast as the speed allows.
    void drive(Battle& battle, i32 direction, int steps, f64 haste = 1) {
        // Driving starts where the running step will end, not where the tank is now, as a client
        // plans its next step.
        Vehicle& tank = *battle.world().tankOf(MEI);
        CPoint place = tank.destination();
        for (int i = 0; i < steps; ++i) {
            battle.move(MEI, {.m_tankId = tank.id,
                              .m_start_x = u16(place.x),
                              .m_start_y = u16(place.y),
                              .m_direction = u8(direction)});
            // The place is reckoned forward and never read back from the tank. After a refused
            // step the following requests therefore start from a place the tank hasn't reached.
            place = stepFrom(place, direction).end;
            // Waits as long as the step takes at the tank's speed; a haste of 3 sends the next
            // request after a third of that time.
            play(battle, lengthOfStep(direction) / f64(tank.speed()) / haste);
        }
    }
    void put(Battle& battle, u32 accountId, CPoint place) { battle.world().tankOf(accountId)->place = place; }
    /// What a client sends arrives.
    static void pass(Battle& battle, const Packet& packet) {
        WireReader body(packetBody(packet));
        if (packetType(packet) == RequestMoveForward::THIS_MSG_TYPE) {
            RequestMoveForward request;
            if (readFromStream(body, request)) battle.move(MEI, request);
        } else {
            // Whatever isn't a move is read as the use of a skill, so a bot may send only these
            // two kinds.
            RequestUseSkill request;
            if (readFromStream(body, request)) battle.useSkill(MEI, request);
        }
    }
    /// A bot is the player, until the battle is over.
    void playAs(Battle& battle, bool isAfterTheBase) {
        BattleBot bot(map, [&](const Packet& packet) { pass(battle, packet); });
        bot.isAfterTheBase = isAfterTheBase;
        // Gives the bot its first picture of the field; without it there would be nobody to shoot
        // at.
        battle.show(MEI);
        // There is no limit of time here, so the battle itself has to come to an end.
        while (!battle.winner()) {
            battle.tick();
            // The mail is taken out before the bot sees it. What its requests cause goes into the
            // emptied mail and arrives one tick later.
            for (const Packet& packet : std::exchange(mail, {}))
                bot.receive(packet);
            bot.tick();
        }
    }
    static int shotsIn(const std::vector<SyncSceneData>& scenes) {
        int shots = 0;
        for (const auto& scene : scenes)
            shots += int(scene.m_fireVec.size());
        return shots;
    }
};

TEST_F(BattleTest, IsTheSameWithTheSameSeed) {
    const auto play = [&](u32 seed) {
        // The map is read anew for each run, so that nothing left from the last one can make a
        // difference.
        openMap(116);
        const auto battle = begin({member(MEI, CAMP_A, true), member(JUN, CAMP_B, true)}, ROOM_PVP, seed);
        // Named in full because the lambda `play` hides the fixture's method.
        BattleField::play(*battle, 60);
        return std::exchange(mail, {});
    };
    const auto first = play(7);
    EXPECT_EQ(first, play(7));
    // Guards against a seed that is ignored, which would let the check above pass too.
    EXPECT_NE(first, play(8));
}

TEST_F(BattleTest, LetsPlayersDriveButNotTooFastNorThroughWalls) {
    map.blockInfo = {
        {.beginX = 700, .beginY = 0, .width = 48, .height = 720, .blockType = BlockType::THROUGH_ABLE}};
    const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B)});
    Vehicle& tank = *battle->world().tankOf(MEI);
    put(*battle, MEI, {240, 240});
    drive(*battle, RIGHT, 10);
    // Ten steps of 24 lead from 240 to 480.
    EXPECT_EQ(tank.place, (CPoint{480, 240}));
    // Also empties the mail, so that the next check counts only corrections from the hurried
    // drive.
    EXPECT_TRUE(heard<NotifyStopMove>().empty());

    drive(*battle, RIGHT, 20, 3);  // thrice as fast as the tank can
    EXPECT_LT(tank.place.x, 480 + 20 * 24 / 2);
    EXPECT_FALSE(heard<NotifyStopMove>().empty());

    put(*battle, MEI, {648, 240});  // the water is next
    play(*battle, 1);
    drive(*battle, RIGHT, 3);
    // A step to the right would end at 672 and is refused, although the centre would still be 28
    // away from the water at 700.
    EXPECT_EQ(tank.place.x, 648);
    const auto corrections = heard<NotifyStopMove>();
    ASSERT_FALSE(corrections.empty());
    // The correction tells the client the place where the tank really is, so that both agree
    // again.
    EXPECT_EQ(corrections[0].m_x, 648);

    // The start place is right, so only the owner can be the reason for a refusal.
    battle->move(JUN, {.m_tankId = tank.id, .m_start_x = 648, .m_start_y = 240, .m_direction = LEFT});
    play(*battle, 1);
    EXPECT_EQ(tank.place.x, 648) << "somebody else's tank";
}

TEST_F(BattleTest, FiresAsOftenAsTheGunAllowsAndHitsWhatIsInTheWay) {
    const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B)});
    const Vehicle& target = *battle->world().tankOf(JUN);
    put(*battle, MEI, {240, 240});
    put(*battle, JUN, {600, 240});
    const auto shoot = [&](f64 seconds) {
        // Asks in each tick, 120 times in five seconds; the gun decides that about five of these
        // become shots.
        for (int tick = 0; tick < seconds * 24; ++tick) {
            battle->useSkill(MEI, {.m_casterId = {MEI, 0}, .m_iDir = RIGHT, .m_destX = 600, .m_destY = 240});
            battle->tick();
        }
    };
    shoot(5);  // 60 shots a minute
    EXPECT_NEAR(shotsIn(heard<SyncSceneData>()), 5, 1);
    EXPECT_LT(target.hp, target.values.hp);

    // The target is already damaged, so the next check compares with this value and not with full
    // hit points.
    const i32 hp = target.hp;
    // 700 away instead of 360. The shots still go to the right, so only the distance saves the
    // target.
    put(*battle, JUN, {240 + 700, 240});  // out of range
    shoot(3);
    EXPECT_EQ(target.hp, hp);
}

TEST_F(BattleTest, ShotsStopAtWallsAndFlyOverWater) {
    const auto hpBehind = [&](i32 blockType) {
        // The strip from 400 to 448 spans the whole height between shooter and target, so a shot
        // can't pass beside it.
        map.blockInfo = {{.beginX = 400, .beginY = 0, .width = 48, .height = 720, .blockType = blockType}};
        const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B)});
        put(*battle, MEI, {240, 240});
        put(*battle, JUN, {600, 240});
        battle->useSkill(MEI, {.m_casterId = {MEI, 0}, .m_iDir = NONE, .m_destX = 600, .m_destY = 240});
        play(*battle, 2);
        const Vehicle& target = *battle->world().tankOf(JUN);
        // True means that the target is unharmed: the shot was stopped.
        return target.hp == target.values.hp;
    };
    EXPECT_TRUE(hpBehind(BlockType::CAN_NOT_THROUGH));
    EXPECT_FALSE(hpBehind(BlockType::THROUGH_ABLE));
}

TEST_F(BattleTest, SkillsDoWhatTheirDescriptionsPromise) {
    const u8 purple = TANK_GRADE_TYPE::TANK_PURPLE;
    const auto battle = begin({member(MEI, CAMP_A, false, {tank(100003, 30, purple)}),
                               member(JUN, CAMP_B, false, {tank(100010, 30, purple)})});
    Vehicle &mei = *battle->world().tankOf(MEI), &jun = *battle->world().tankOf(JUN);
    put(*battle, MEI, {240, 240});
    put(*battle, JUN, {500, 240});
    const auto use = [&](Vehicle& caster, u8 slot, const Vehicle& target) {
        battle->useSkill(caster.owner, {.m_casterId = caster.id,
                                        .m_targetId = target.id,
                                        .m_soltNo = slot,
                                        .m_iDir = NONE,
                                        .m_destX = i16(target.place.x),
                                        .m_destY = i16(target.place.y)});
    };
    use(mei, 1, mei);
    EXPECT_FALSE(mei.buff(BUFF_TYPE::BUT_SHIELD)) << "no energy yet";
    // Filled by hand, so that the test needn't fight for energy first.
    mei.skillIn(1)->energy = 100;
    use(mei, 1, mei);
    ASSERT_TRUE(mei.buff(BUFF_TYPE::BUT_SHIELD));
    EXPECT_EQ(mei.buff(BUFF_TYPE::BUT_SHIELD)->value, 500);

    use(mei, 2, jun);  // stuns
    play(*battle, 1);
    ASSERT_TRUE(jun.buff(BUFF_TYPE::BUT_STUN));
    EXPECT_EQ(jun.speed(), 0);
    EXPECT_LT(jun.hp, jun.values.hp);
    // Three seconds after the skill was used the stun is over, so the next use below would show
    // its harm if it went through.
    play(*battle, 2);
    EXPECT_FALSE(jun.buff(BUFF_TYPE::BUT_STUN));
    const i32 hp = jun.hp;
    use(mei, 2, jun);
    play(*battle, 1);
    EXPECT_EQ(jun.hp, hp) << "still cooling";

    // A shield left over could take the harm of the mine and hide it from the last check.
    mei.buffs.clear();
    use(jun, 3, jun);  // leaves a mine
    play(*battle, 0.1);
    // Stops the test if no mine was laid, since all that follows depends on it.
    ASSERT_EQ(battle->world().items.size(), 1U);
    play(*battle, 1);
    // Jun is still standing on the spot where she laid it.
    EXPECT_EQ(jun.hp, hp) << "the own mine";
    // Puts the enemy on the mine without driving, so that nothing else can hurt her on the way.
    mei.place = jun.place;
    play(*battle, 0.1);
    EXPECT_LT(mei.hp, mei.values.hp);
    // A mine is used up by its first victim.
    EXPECT_TRUE(battle->world().items.empty());
}

TEST_F(BattleTest, TheBestOfSeveralSpeedUpsCounts) {
    constexpr u32 BY_HALF = 1, BY_FOUR_FIFTHS = 40001;
    const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B)});
    Vehicle& mei = *battle->world().tankOf(MEI);
    const i32 speed = mei.speed();
    addBuff(battle->world(), mei, BY_HALF);
    addBuff(battle->world(), mei, BY_FOUR_FIFTHS);
    // Only the stronger one counts: a speed of 100 becomes 180, not 230 as with a sum or 270 as
    // with a product.
    EXPECT_EQ(mei.speed(), speed * 9 / 5);
    play(*battle, 5.1);  // as long as the table says
    EXPECT_EQ(mei.speed(), speed);
}

TEST_F(BattleTest, ARaisedSkillDoesMore) {
    struct Case {
        const char* what;
        u32 tankId;
        u8 slot;
    };
    const auto use = [this](const Case& skill, i32 level) {
        const u8 purple = TANK_GRADE_TYPE::TANK_PURPLE;
        auto battle =
            begin({member(MEI, CAMP_A, false, {tank(skill.tankId, 30, purple)}), member(JUN, CAMP_B)});
        Vehicle &mei = *battle->world().tankOf(MEI), &jun = *battle->world().tankOf(JUN);
        // So many hit points that the target can't be destroyed; otherwise the harm would be
        // capped and the two levels would look alike. Set before the skill is used, as harm may
        // come at once.
        jun.hp = jun.values.hp = 1'000'000;
        put(*battle, MEI, {240, 240});
        put(*battle, JUN, {480, 240});
        // Only the level differs between two calls; tanks, places and seed are the same.
        mei.skillIn(skill.slot)->level = level;
        battle->useSkill(MEI, {.m_casterId = mei.id,
                               .m_targetId = jun.id,
                               .m_soltNo = skill.slot,
                               .m_iDir = NONE,
                               .m_destX = i16(jun.place.x),
                               .m_destY = i16(jun.place.y)});
        return battle;
    };
    const auto harm = [&](const Case& skill, i32 level) {
        const auto battle = use(skill, level);
        Vehicle& jun = *battle->world().tankOf(JUN);
        // A mine lies where it was dropped and waits, so the target is brought to it. The other
        // two skills leave nothing on the ground and reach the target themselves.
        if (!battle->world().items.empty()) jun.place = battle->world().items.front().place;
        play(*battle, 1.5);
        return jun.values.hp - jun.hp;
    };
    for (const Case& skill : {Case{"bomb", 100010, 2}, {"mine", 100010, 3}, {"shock", 100003, 2}}) {
        EXPECT_GT(harm(skill, 1), 0) << skill.what;
        // Twenty levels have to bring more than a quarter: if level 1 does 100, level 21 must do
        // over 125.
        EXPECT_GT(harm(skill, 21), harm(skill, 1) * 5 / 4) << skill.what;
    }
    const Case boost{"boost", 100003, 3};
    // Read right after the skill was used, without a tick, before the boost can run out. The
    // battle lives until the end of this expression, long enough for the call.
    const auto speed = [&](i32 level) { return use(boost, level)->world().tankOf(MEI)->speed(); };
    EXPECT_GT(speed(21), speed(1));
}

TEST_F(BattleTest, WhatACommanderWearsAndKnowsHelpsEachTank) {
    constexpr u32 GUN = 52012;
    PracticePlayer player;
    Commander& commander = player.part<Commander>();
    commander.create(player, 1, "Mei");
    // Builds the member anew for each call, so that changes to the commander since the last one
    // are counted.
    const auto values = [&] { return valuesOf(commander.tanks.front(), memberOf(player, CAMP_A).gains); };
    const FightValues bare = values();
    // Without equipment and research a battle has to use the same hit points as the tank's own
    // tool works out.
    EXPECT_EQ(bare.hp, TankInstanceTool::getMaxHp(commander.tanks.front()));
    commander.items[CONTAINER_TYPE::CT_EQUIP][1] = {.m_templateId = GUN, .m_count = 1};
    const FightValues armed = values();
    EXPECT_GT(armed.attack, bare.attack);
    commander.items[CONTAINER_TYPE::CT_EQUIP][1].m_upLevel = 10;
    EXPECT_GT(values().attack, armed.attack);
    commander.research.nHpLv = 5;
    // Compared with the armed state, so that only the research can be the reason for more hit
    // points.
    EXPECT_GT(values().hp, armed.hp);
}

TEST_F(BattleTest, AssistantsUseTheirFirstSkillWhenTheyAreTold) {
    const auto battle =
        begin({member(MEI, CAMP_A, false, {tank(), tank(100001), tank()}), member(JUN, CAMP_B)});
    // The second number is the tank's index within the team: 0 leads, 1 and 2 assist.
    Vehicle& healer = *battle->world().findVehicle({MEI, 1});
    Vehicle& mei = *battle->world().tankOf(MEI);
    healer.skillIn(1)->energy = 100;
    // Next to the wounded tank, so that distance can't be the reason when nothing happens.
    healer.place = mei.place;
    mei.hp = 10;
    play(*battle, 3);
    // With energy, a wounded leader and three seconds of time the assistant still does nothing by
    // itself.
    EXPECT_EQ(mei.hp, 10);
    battle->useSkill(MEI, {.m_casterId = healer.id, .m_soltNo = 1, .m_iDir = NONE});
    // Healed by 300 at once, without a tick in between.
    EXPECT_EQ(mei.hp, 310);
    battle->useSkill(JUN, {.m_casterId = healer.id, .m_soltNo = 1, .m_iDir = NONE});
    EXPECT_EQ(mei.hp, 310);
}

TEST_F(BattleTest, TheDestroyedComeBackUntilTheirLivesAreUsedUp) {
    openMap(2011);
    const auto battle = begin({member(MEI, CAMP_A)}, ROOM_PVE);
    Vehicle& tank = *battle->world().tankOf(MEI);
    // Takes exactly the hit points that are left, so each call is one death.
    const auto die = [&] { wound(battle->world(), tank, {.camp = CAMP_B}, tank.hp); };
    battle->show(MEI);
    // Drops the first NotifySelfData from show(), which would otherwise be counted with those that
    // announce a return.
    mail.clear();
    for (const i32 left : {1, 0}) {
        die();
        EXPECT_EQ(heard<NotifyTankRelive>().size(), 1U);
        // A little more than the five seconds of waiting: 125 ticks instead of 120.
        play(*battle, 5.2);
        EXPECT_EQ(tank.lives, left);
        EXPECT_EQ(tank.hp, tank.values.hp);
        EXPECT_EQ(heard<NotifySelfData>().size(), 1U);
    }
    die();
    // With no life left the tank stays down, but a further one can be bought.
    EXPECT_TRUE(battle->lifeForSale(MEI));
    battle->giveLife(MEI);
    EXPECT_TRUE(tank.isAlive());
    die();
    // Nobody buys this time, and the battle is lost when the offer has run out.
    play(*battle, 11);
    EXPECT_EQ(battle->winner(), CAMP_B);
    // Two deaths with lives left, one before the bought life and one after it.
    EXPECT_EQ(battle->outcome().deathsOf(MEI), 4);
}

/// Plays a stage with the first tank of the game, as a beginner does.
TEST_F(BattleTest, ABeginnerWinsTheFirstStage) {
    openMap(2011);
    // Ten seeds, so that one lucky battle can't hide a stage that is too hard.
    for (u32 seed = 1; seed <= 10; ++seed) {
        const auto battle = begin({member(MEI, CAMP_A, false, {tank(100010, 1)})}, ROOM_PVE, seed);
        playAs(*battle, false);
        EXPECT_EQ(battle->winner(), CAMP_A)
            << "seed " << seed << ", after " << battle->outcome().seconds << " s";
    }
}

/// Who is as strong as a stage recommends wins it in one to three minutes, or hardly more.
TEST_F(BattleTest, EveryStageIsAShortFight) {
    for (const CityTemplete* stage : CityTempleteData::arrCitys()) {
        openMap(stage->nMapId);
        // The kind of map is known only after openMap() has filled `row`.
        if (row.iMapType != BATTLE_MAP_TYPE::MAPT_PVE) continue;
        // Turns the recommended power into the level at which this tank has about that much.
        const u32 level = u32(levelForPower(row.nRecommendPower));
        const auto battle = begin({member(MEI, CAMP_A, true, {tank(100010, level)})}, ROOM_PVE);
        play(*battle, 1000);
        EXPECT_EQ(battle->winner(), CAMP_A) << stage->nMapId;
        EXPECT_GE(battle->outcome().seconds, 45) << stage->nMapId;
        EXPECT_LE(battle->outcome().seconds, 200) << stage->nMapId;
        // Each battle sends many packets, and nobody reads them here.
        mail.clear();
    }
}

/// The kinds of stages: who fights wins them, who does nothing loses them.
TEST_F(BattleTest, StagesAreWonByFightingAndLostWithoutIt) {
    struct Stage {
        const char* kind;
        u32 mapId;
        i32 roomType;
        u32 level;
    };
    for (const Stage& stage : std::initializer_list<Stage>{{"kills", 2012, ROOM_PVE, 3},
                                                           {"boss", 2015, ROOM_PVE, 6},
                                                           {"defence", 2031, ROOM_PVE, 12},
                                                           {"survival", 60101, ROOM_SOLO, 15},
                                                           {"training", 100, ROOM_TYRO_PVE, 1}})
        for (const bool fights : {true, false}) {
            openMap(stage.mapId);
            // `fights` is passed as isComputer: a computer drives the tank, or nobody does and it
            // just stands there. All else is equal.
            const auto battle =
                begin({member(MEI, CAMP_A, fights, {tank(100010, stage.level)})}, stage.roomType);
            play(*battle, 1000);
            EXPECT_EQ(battle->winner(), fights ? CAMP_A : CAMP_B)
                << stage.kind << (fights ? ", fighting" : ", idle");
            mail.clear();
        }
}

/// A drone can't be shot down: it would soon be lost among its successors.
TEST_F(BattleTest, WhoCannotFallComesOnce) {
    openMap(2011);
    const auto battle = begin({member(MEI, CAMP_A, true, {tank(100010, 30)})}, ROOM_PVE);
    play(*battle, 1000);
    constexpr u32 DRONE = 4;
    std::map<u32, i32> came;
    // Counts arrivals for each template; other objects that appear on the field are left out.
    for (const NotifyAddObject& news : heard<NotifyAddObject>())
        if (news.m_objVec.m_objType == GAME_OBJECT_TYPE::QROBJ_AINPC) ++came[news.m_objVec.m_tplId];
    const i32 gates = i32(map.arrNpcCreateRule.size());
    // Ordinary enemies are replaced when they fall, so each rule of the map brings more than two
    // on average.
    EXPECT_GT(came[1], 2 * gates);
    // Exactly one for each rule, however long the battle lasts.
    EXPECT_EQ(came[DRONE], gates);
}

/// Between equal sides either can win.
TEST_F(BattleTest, MatchesAreOpen) {
    for (const u32 mapId : {205U, 203U, 206U, 25U}) {  // bases, tanks, flags, arena
        std::set<i32> winners;
        for (u32 seed = 1; seed <= 12; ++seed) {
            // Read anew for each seed, so that no battle starts with a map another one has used.
            openMap(mapId);
            const i32 roomType = mapId == 25 ? ROOM_CHALLENGE_MATCH : ROOM_PVP;
            // MEI + 1 would be JUN's number, so the second players are two further on.
            const auto battle = begin({member(MEI, CAMP_A, true), member(MEI + 2, CAMP_A, true),
                                       member(JUN, CAMP_B, true), member(JUN + 2, CAMP_B, true)},
                                      roomType, seed);
            // Checked before the first tick, while all tanks are still where the battle has put
            // them.
            for (const auto& tank : battle->world().vehicles)
                EXPECT_TRUE(battle->world().isOnStage(tank->place)) << "the camera looks elsewhere";
            play(*battle, 1000);
            // Asks only whether the battle has ended; a draw counts as an end too and simply adds
            // a third value to the set.
            ASSERT_TRUE(battle->winner()) << mapId;
            winners.insert(*battle->winner());
            mail.clear();
        }
        // With even chances, one side would win all twelve only once in 2048 times, so a failure
        // points to an advantage.
        EXPECT_TRUE(winners.contains(CAMP_A) && winners.contains(CAMP_B)) << mapId;
    }
}

/// The destroyed come back without end there: it would be won without ever fighting.
TEST_F(BattleTest, ADuelIsLostByWhoShootsAtTheBaseAlone) {
    openMap(116);
    int won = 0;
    for (u32 seed = 1; seed <= 10; ++seed) {
        const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B, true)}, ROOM_PVP, seed);
        // The bot ignores enemy tanks and shoots only at the base, against a computer that fights
        // back.
        playAs(*battle, true);
        won += battle->winner() == CAMP_A;
    }
    // Two lucky wins in ten are accepted.
    EXPECT_LE(won, 2);
}

TEST_F(BattleTest, WhoFightsDoesNotWaitLongerForTheHarmToBuildings) {
    const auto secondsAfter = [this](i32 tanks, i32 buildings) {  // so many tanks' hit points
        const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B)});
        Vehicle& tank = *battle->world().tankOf(MEI);
        // Measured in the tank's own hit points, so the cases hold for any level.
        tank.stats[DATA_STAT_TYPE::STAT_HARM] = tanks * tank.values.hp;
        tank.stats[DATA_STAT_TYPE::STAT_HARM_BASE] = buildings * tank.values.hp;
        wound(battle->world(), tank, {.camp = CAMP_B}, tank.hp);
        // The wait is sent in milliseconds. at() throws if the death wasn't announced, so a
        // missing notice can't go unnoticed.
        return heard<NotifyTankRelive>().at(0).m_iReliveTime / 1000;
    };
    EXPECT_EQ(secondsAfter(0, 2), 5) << "a turret on the way";
    // Seven for buildings is more than the four below, but the six for tanks make up for it.
    EXPECT_EQ(secondsAfter(6, 7), 5) << "fights, and takes the base when the way is free";
    EXPECT_EQ(secondsAfter(0, 4), 25) << "never fought";
}

TEST_F(BattleTest, WhoStandsAtAFlagAloneHoldsIt) {
    // Ten seconds alone are needed to take this flag.
    map.flagPointInfo = {{.iCenterX = 600, .iCenterY = 360, .iControlSecond = 10}};
    const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B)});
    const Flag& flag = battle->world().flags.front();
    put(*battle, MEI, {600, 360});
    put(*battle, JUN, {600, 300});
    // Longer than the ten seconds, so only the second side can be what keeps the flag free.
    play(*battle, 12);
    EXPECT_EQ(flag.camp, CAMP_NONE) << "two sides are there";
    // Far away in the corner; from now on mei is alone, and eleven seconds are enough.
    put(*battle, JUN, {96, 96});
    play(*battle, 11);
    EXPECT_EQ(flag.camp, CAMP_A);
    play(*battle, 20);
    // A flag that is held brings points, and the field's killNum of 5 is the goal.
    EXPECT_EQ(battle->winner(), CAMP_A) << "five points";
}

TEST_F(BattleTest, WhenNobodyIsBetterAllBeginAnewOnce) {
    const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B)});
    // One second past the end of the regular time, with nothing done by either side.
    play(*battle, map.gameSecond + 1);
    EXPECT_FALSE(battle->winner());
    EXPECT_EQ(heard<NotifyOverTimeStart>().size(), 1U);
    // Everybody is taken off the field first and returns a few seconds later for the extra time.
    EXPECT_FALSE(battle->world().tankOf(MEI)->isAlive());
    play(*battle, 4);
    EXPECT_TRUE(battle->world().tankOf(MEI)->isAlive());
    play(*battle, 60);
    // A second tie isn't played off. The winner is now set, to CAMP_NONE, which is different from
    // the empty value above.
    EXPECT_EQ(battle->winner(), CAMP_NONE);
}

/// 150 ms of delay that vary by 50 to either side.
TEST_F(BattleTest, AnUnevenLineIsNoReasonToCorrect) {
    constexpr u32 SLOW_TANK = 100003;
    const auto battle = begin({member(MEI, CAMP_A, false, {tank(SLOW_TANK)}), member(JUN, CAMP_B)});
    Vehicle& tank = *battle->world().tankOf(MEI);
    tank.place = {96, 96};
    Dice line(5);
    std::multimap<i64, RequestMoveForward> onTheirWay;
    CPoint place = tank.place;
    i64 nextStep = 0, lastArrival = 0;
    for (i64 now = 0; now < 5000; now += 41) {
        if (now >= nextStep) {
            // Each message is 100 to 200 ms on its way but can't overtake the one before: sent at
            // 0 with 190 and at 100 with 120, both arrive at or after 190 in their order.
            lastArrival =
                std::max(lastArrival, now + line.between(100, 200));  // what was sent first arrives first
            onTheirWay.emplace(lastArrival, RequestMoveForward{.m_tankId = tank.id,
                                                               .m_start_x = u16(place.x),
                                                               .m_start_y = u16(place.y),
                                                               .m_direction = DOWN_RIGHT});
            place = stepFrom(place, DOWN_RIGHT).end;
            // Counts on from the planned time and not from `now`, so that the rounding to ticks of
            // 41 ms doesn't slow the client down. It never waits for an answer.
            nextStep += lengthOfStep(DOWN_RIGHT) * 1000 / tank.speed();
        }
        // Several steps may arrive in one tick. A multimap keeps entries with the same time in the
        // order of their insertion, so they are handled as they were sent.
        while (!onTheirWay.empty() && onTheirWay.begin()->first <= now)
            battle->move(MEI, onTheirWay.extract(onTheirWay.begin()).mapped());
        battle->tick();
    }
    // Makes sure that the tank has really driven; one that stands still wouldn't need correcting
    // either.
    EXPECT_GT(tank.place.x, 400);
    EXPECT_TRUE(heard<NotifyStopMove>().empty());
}

TEST_F(BattleTest, ComputersDriveRoundObstacles) {
    // A wall with one way round it, at the bottom.
    map.blockInfo = {{.beginX = 576, .beginY = 0, .width = 48, .height = 560, .blockType = -1}};
    const auto battle = begin({member(MEI, CAMP_A), member(JUN, CAMP_B, true)});
    put(*battle, MEI, {240, 96});
    // They are 720 apart with the wall between them, so the computer has to come closer to fight.
    put(*battle, JUN, {960, 96});
    play(*battle, 25);
    // Left of the wall's middle, which can only be reached through the gap of 160 below it.
    EXPECT_LT(battle->world().tankOf(JUN)->place.x, 600);
}

}  // namespace
}  // namespace kv
