/*
 * Checks how TankInstanceModel applies the server's notices and which events it sends out for
 * them. The fixture hooks a Heard to the model's events; take returns what was told since the last
 * call and empties the record, so tests call it after their setup to drop the events of that
 * setup. Most notices that are stored swap in a new record, while a change of flags alters the
 * record that others already hold.
 */
#include <gtest/gtest.h>

#include "core/ServerTimeManager.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

using namespace TANK_INST_OP_TYPE;

struct TankInstanceModelTest : testing::Test {
    // An event that isn't named here would pass unheard, so a new event must be added to this list
    // before a test can expect it.
    TankInstanceModelTest() {
        using Event = TankInstanceEvent;
        heard.listenTo(model, Event::TANK_ADD, Event::TANK_DELETE, Event::EXP_UPDATE, Event::LEVEL_UPDATE,
                       Event::STAR_UPDATE, Event::GRADE_UPDATE, Event::SKILL_UPDATE, Event::EQUIP_UPDATE,
                       Event::BOOSTER_UPDATE, Event::TANK_SKIN_UPDATE, Event::BATTLE_STATE_CHANGE,
                       Event::ASSIST_STATE_CHANGE, Event::PVP_STATE_CHANGE);
    }

    static TankInstance tank(const std::string& uuid, u32 templateId = 1) {
        return {.m_tankUuid = uuid, .m_tpltId = templateId, .m_level = 5, .m_equipVec = {1, 0, 0}};
    }
    void update(const TankInstance& now, i32 operation) {
        model.updateTankInstance({.m_tankInst = now, .m_opType = static_cast<u8>(operation)});
    }

    TankInstanceModel& model = TankInstanceModel::getInstance();
    Heard heard;
};

TEST_F(TankInstanceModelTest, EachOperationTellsWhatIsNew) {
    // Moves the clock off its start, so that the check of skillUpdateTime after the loop compares
    // with a later moment.
    clock().play(5000);
    model.initTankList({tank("a")});
    heard.take();
    // One notice that differs in level, skill and equipment serves all cases; the operation alone
    // decides which difference is told. With TIOT_UP, for instance, the level goes from 5 to 6 and
    // is stored, but only starUpdate is heard.
    TankInstance now = tank("a");
    now.m_level = 6;
    now.m_skill_Lv3 = 2;
    now.m_equipVec = {1, 1, 0};

    const struct {
        i32 operation;
        std::string told;
        bool isStored = true;
    } CASES[] = {{TIOT_GET_EXP, "expUpdate a, levelUpdate a"},
                 {TIOT_UP, "starUpdate a"},
                 {TIOT_STTEN, "gradeUpdate a"},
                 {TIOT_SKILL_UP, "skillUpdate a 2"},
                 {TIOT_BOOOSTER, "boosterUpdate a"},
                 {TIOT_CHANGE_EXTERNAL, "tankSkinUpdate"},
                 {TIOT_EQUIP, "equipUpdate a 1"},
                 {TIOT_EXPEDITION_INFO, ""},
                 {TIOT_REPAIR, "", false},
                 {TIOT_HIRE, "", false}};
    for (const auto& [operation, told, isStored] : CASES) {
        // Every case starts from the old record again, otherwise the level stored by the case
        // before would hide a difference.
        model.initTankList({tank("a")});
        const TankPtr held = model.getTank("a");
        heard.take();
        update(now, operation);
        EXPECT_EQ(heard.take(), told) << operation;
        EXPECT_EQ(model.getTank("a")->m_level, isStored ? 6u : 5u) << operation;
        EXPECT_EQ(held->m_level, 5u) << "who holds a tank keeps it as it was";
    }
    EXPECT_EQ(model.skillUpdateTime, clock().now());

    // With a notice equal to the record, the events still come, but skillUpdate falls back to 0,
    // equipUpdate to -1, and levelUpdate is left out.
    model.initTankList({tank("a")});
    heard.take();
    update(tank("a"), TIOT_SKILL_UP);
    update(tank("a"), TIOT_EQUIP);
    update(tank("a"), TIOT_GET_EXP);
    EXPECT_EQ(heard.take(), "skillUpdate a 0, equipUpdate a -1, expUpdate a") << "nothing has changed";
    // A notice for a tank that the model doesn't hold adds nothing and tells nothing.
    update(tank("unknown"), TIOT_UP);
    EXPECT_EQ(heard.take(), "");
}

TEST_F(TankInstanceModelTest, FlagsChangeInPlaceAndTellTheirRoles) {
    model.initTankList({tank("a")});
    const TankPtr held = model.getTank("a");
    heard.take();
    TankInstance now = tank("a");
    now.m_level = 99;
    const auto setFlags = [&](u32 flags) {
        now.m_extFlag = flags;
        update(now, TIOT_EXT_FLAG);
        return heard.take();
    };
    EXPECT_EQ(setFlags(2 | 16), "battleStateChange a, pvpStateChange");
    EXPECT_EQ(setFlags(2 | 16), "");
    EXPECT_EQ(setFlags(2 | 16 | 32), "") << "the solo role is not told";
    // Coming from 2, 16 and 32, this drops 2 and 16 and adds 8, while 32 stays. Each of the three
    // changed flags brings its own event.
    EXPECT_EQ(setFlags(8 | 32), "battleStateChange a, assistStateChange, pvpStateChange");
    // 8 and 32 make 40. The pointer taken before the notices sees it, so here the record was
    // changed in place.
    EXPECT_EQ(held->m_extFlag, 40u);
    EXPECT_EQ(held->m_level, 5u) << "nothing else of the notice counts";
}

TEST_F(TankInstanceModelTest, AHireThatHasEndedLeavesTheListsOnly) {
    TankInstance hired = tank("hired", 7);
    hired.m_contType = TANK_CONTAINER_TYPE::TANK_CT_HIRE;
    hired.m_hireTime = 1000;
    hired.m_extFlag = 2 | 16;
    hired.m_elo = 1200;
    model.initTankList({tank("own")});
    model.addTankList({hired, tank("own", 3)});
    // Three records went in over two calls, but the second one for "own" replaced the first, and
    // two events were told.
    EXPECT_EQ(heard.take(), "tankAdd, tankAdd");
    EXPECT_EQ(model.getTank("own")->m_tpltId, 3u) << "the newer record counts";

    ServerTimeManager::getInstance().setServerUtcSecond(1000);
    // The hire runs to second 1000 inclusive, so the tank is still listed at that very second.
    EXPECT_EQ(model.getTankList().size(), 2u);
    model.updatePvpTankElo(1180);
    // The change is the new value less the tank's own: 1180 - 1200 = -20.
    EXPECT_EQ(model.pvpChangeElo, -20);

    ServerTimeManager::getInstance().setServerUtcSecond(1001);
    EXPECT_EQ(model.getTankList().size(), 1u);
    // Only some lookups look at the end of the hire: getTankList and the PvP change leave the tank
    // out, while hasTank and getOnBattleTank still find it until it is deleted.
    EXPECT_TRUE(model.hasTank(7));
    EXPECT_EQ(model.getOnBattleTank()->m_tankUuid, "hired");
    model.updatePvpTankElo(1500);
    EXPECT_EQ(model.pvpChangeElo, -20) << "there is no tank for PvP any more";

    model.deleteTank("hired");
    model.deleteTank("hired");
    // Two calls give two events, though the second found nothing to delete.
    EXPECT_EQ(heard.take(), "tankDelete, tankDelete");
    EXPECT_FALSE(model.hasTank(7));

    // The list belongs to one character, so another uuid empties it.
    CharModel::getInstance().setCharUuid("another");
    EXPECT_TRUE(model.getTankList().empty());
}

}  // namespace
}  // namespace kv
