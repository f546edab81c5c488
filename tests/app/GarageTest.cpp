/*
 * Takes one tank through its whole career in a single run: built, levelled, given a star, a grade
 * and a skill level, then driven into battle. Stock and records are changed on the server's side,
 * the steps themselves are tapped in the client, and the checks wait until the client's model
 * shows the answer. The order matters, as the steps build on one another: the grade needs the
 * equipment, and the battle compares the grown tank with a copy taken just after it was built.
 */
#include <gtest/gtest.h>

#include "app/Fighter.h"
#include "bag/Outfitter.h"
#include "battle/model/TankModel.h"
#include "campaign/MapTool.h"
#include "core/CWindowManager.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/TankInstanceTool.h"
#include "player/tables/LevelTables.h"
#include "player/tables/TankTables.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/TankCodes.h"
#include "shell/ShellNeeds.h"

namespace kv {
namespace {

// The helpers find the tank by this template id, and its name and the item it is built from are
// read from the table row of the same id.
constexpr u32 TO_BUILD = 100007;

/// The garage against the practice server: every step up is asked for by a tap, and comes from there.
struct Garage {
    explicit Garage(const GameRun::Options& options) : run(options), language(options.language) {}

    void shoot(const std::string& name) { run.shoot("garage-" + language + "-" + name); }
    // The client's view of the tank, null until it has been built. Conditions in until() call this
    // again each time rather than keep a pointer, so they see what the last answer left.
    TankPtr tank(u32 templateId) { return TankInstanceModel::getInstance().getTankInstanceById(templateId); }
    // The server's side of the same player. The account is added by goHomeAs("rich"), so that has
    // to come first.
    Quartermaster stores() { return Quartermaster(*run.server.findPlayer("rich")); }
    void open(const auto&... window) { CWindowManager::getInstance().openWindow(window...); }

    GameRun run;
    std::string language;
};

/// The row of a tank, by its name.
std::shared_ptr<Node> rowOf(GameRun& run, const std::string& tankName) {
    // Walks the tree below the list with a stack, so of several children the last is looked at
    // first. The label only has to begin with the name, as more text may follow it. Null means
    // that no such row is there yet, which lets callers wait for it with until().
    const auto rows = run.find("lstTank");
    std::vector<std::shared_ptr<Node>> open{rows};
    while (!open.empty()) {
        const auto node = open.back();
        open.pop_back();
        if (node->className() == "TankListRender")
            if (const auto name = node->find<Label>("lblTankName");
                name && name->text().starts_with(tankName))
                return node;
        open.insert(open.end(), node->children().begin(), node->children().end());
    }
    return nullptr;
}

/// A tank that has to wait for its commander takes books until its bar is full.
void gatherAtTheTop(Garage& garage) {
    // A reference into the server's own record: what is written here is what the server reckons
    // with when the book is used. The copy puts level and experience back afterwards.
    TankInstance& tank = *garage.stores().findTank(garage.tank(TO_BUILD)->m_tankUuid);
    const TankInstance before = tank;
    // The commander's level sets the highest level of a tank. At that level a book can't raise it
    // any more, so with the experience at 0 any growth of the bar must come from the tap below.
    tank.m_level = CharLevelData::getTemplet(CharModel::getInstance().level)->nTankLvMax;
    tank.m_iExp = 0;
    garage.stores().tellTank(tank, TANK_INST_OP_TYPE::TIOT_GET_EXP);
    // The client has to know the raised level before the book is tapped, or it would still act on
    // the old one.
    ASSERT_TRUE(garage.run.until([&] { return garage.tank(TO_BUILD)->m_level == tank.m_level; }));
    garage.run.tap("item1");
    EXPECT_TRUE(garage.run.until([&] { return garage.tank(TO_BUILD)->m_iExp > 0; }));
    tank = before;
    garage.stores().tellTank(tank, TANK_INST_OP_TYPE::TIOT_GET_EXP);
    ASSERT_TRUE(garage.run.until([&] { return garage.tank(TO_BUILD)->m_level == before.m_level; }));
}

/// Touches each place round the tank, and makes what isn't there.
void equip(Garage& garage) {
    GameRun& run = garage.run;
    const auto tank = [&] { return garage.tank(TO_BUILD); };
    // One piece for each place at the tank's present grade. Places count from 0 here but from 1 in
    // the control names: slot 0 is tapped as "equip1".
    const auto pieces = TankStrengthData::getTemplet(TO_BUILD, u32{tank()->m_grade})->equipment();
    Outfitter outfitter(run, [&](const auto& isAnswered) { EXPECT_TRUE(run.until(isAnswered)); });
    for (std::size_t slot = 0; slot < pieces.size(); ++slot) {
        // What no recipe makes is put in stock; the rest is left to the Outfitter.
        if (!ConvertData::getTempletByResultItem(pieces[slot])) garage.stores().addItem(pieces[slot], 1);
        run.step(500);
        // Read anew for each place, so that every single piece has to add power, not just the set
        // as a whole.
        const u32 power = tank()->m_power;
        run.tap("equip" + std::to_string(slot + 1));
        run.step(500);
        outfitter.putOn(pieces[slot]);
        ASSERT_TRUE(run.until([&] { return tank()->m_equipVec[slot] == 1; })) << slot;
        EXPECT_GT(tank()->m_power, power);
    }
    EXPECT_TRUE(TankInstanceTool::hasAllEquip(*tank()));
    garage.shoot("equipped");
}

/// Gives the tank the place in the gate, and enters the first stage with it.
void takeIntoBattle(Garage& garage) {
    GameRun& run = garage.run;
    garage.open(WindowId::UI_ROOM_SELECT_TANK);
    const auto tanks = run.find<List>("lstTank");
    for (int i = 0; i < tanks->itemCount(); ++i)
        if (std::any_cast<SelectTankStruct>(tanks->item(i)).tankInst->m_tpltId == TO_BUILD) {
            // The row has to be brought into view before it can be tapped, and the list gets half
            // a second to come to rest.
            tanks->revealItem(i);
            run.step(500);
            run.tap(*tanks->row(i));
        }
    garage.shoot("choose-tank");
    run.tap("btnSure");
    // The stage is opened only when the client knows that this tank has the place, since the
    // battle is entered with it.
    ASSERT_TRUE(run.until([&] { return TankInstanceTool::isOnBattleTank(garage.tank(TO_BUILD)); }));
    garage.open(WindowId::STATION_DETAIL_WINDOW, MapTool::getMapsIdByChapter(1, CITY_TYPE::CITY_TRUNK)[0]);
    run.tap("btnQuickJoin");
    ASSERT_TRUE(run.untilState(GameState::BATTLE));
}

/// In battle the server knows all that the tank has become, and its new gun tells.
void fightWith(Garage& garage, const TankInstance& young) {
    // A copy, so that the comparisons hold on to the tank as it came from the garage.
    const TankInstance grown = *garage.tank(TO_BUILD);
    takeIntoBattle(garage);
    Fighter fighter(garage.run, garage.run.server.findPlayer("rich")->accountId);
    field::Vehicle& inBattle = fighter.tank();
    EXPECT_EQ(inBattle.templateId, TO_BUILD);
    EXPECT_GT(inBattle.values.hp, TankInstanceTool::getMaxHp(grown)) << "without the commander's research";
    EXPECT_EQ(TankModel::getInstance().getSelfTankInfo()->m_maxHp, inBattle.values.hp);
    const field::FightValues before = field::valuesOf(young, {});
    EXPECT_GT(inBattle.values.hp, before.hp);
    EXPECT_GT(inBattle.values.attack, before.attack);
    // Stops here when the skill is missing, as the next line dereferences it.
    ASSERT_TRUE(inBattle.skillIn(1));
    EXPECT_EQ(inBattle.skillIn(1)->level, grown.m_skill_Lv1);
    EXPECT_GT(grown.m_skill_Lv1, young.m_skill_Lv1);
    EXPECT_TRUE(fighter.fightUntil([&] { return inBattle.stats[DATA_STAT_TYPE::STAT_KILL_TANK] > 0; }));
    garage.run.picture("garage-" + garage.language + "-battle");
}

// ASSERT_ macros return from the function they stand in, so this and its helpers return void, and
// a failed one in a helper ends that helper alone.
void grow(const GameRun::Options& options) {
    Garage garage(options);
    GameRun& run = garage.run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    shellNeeds().makeCharPowerMovieView = nullptr;  // it would take the next tap each time
    const auto* plan = TankBaseData::getTemplet(TO_BUILD);
    ASSERT_TRUE(plan);
    // This pays for the tank and later for its star; no more of it is added in between.
    garage.stores().addItem(plan->nItemId, 400);

    // From its drawings to the list of the player's tanks.
    run.step(500);
    garage.open(WindowId::UI_TANK);
    ASSERT_TRUE(run.until([&] { return rowOf(run, plan->szName) != nullptr; }));
    garage.shoot("list");
    run.tap(*rowOf(run, plan->szName));
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([&] { return garage.tank(TO_BUILD) && isOpen(WindowId::GET_NEW_TANK); }));
    garage.shoot("new-tank");
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([&] { return rowOf(run, plan->szName) != nullptr; }));
    // Copied by value right after building: fightWith() needs the tank as it was before all that
    // follows.
    const TankInstance young = *garage.tank(TO_BUILD);
    const std::string uuid = young.m_tankUuid;

    const auto list = run.find<Scroller>("lstTank");
    // The list is scrolled to 120 now and compared at the end, when the windows over it have
    // closed. That needs a scroll range beyond 120, hence the lower height and the wait.
    const Point place{0, 120};
    list->setHeight(500);  // so few tanks would fit in
    ASSERT_TRUE(run.until([&] { return list->scrollRange().y > place.y; }));
    list->setScrollPosition(place);

    // Level
    garage.open(WindowId::UI_TANK_INFO, uuid);
    garage.shoot("tank");
    run.tap("btnLevelPlus");
    garage.shoot("use-exp");
    const u32 level = garage.tank(TO_BUILD)->m_level;
    run.tap("item1");
    ASSERT_TRUE(run.until([&] { return garage.tank(TO_BUILD)->m_level > level; }));
    run.step(2300);
    // Taken at this very moment; shoot() would let at least another 1200 ms pass first.
    run.picture("garage-" + options.language + "-level-up");
    for (int books = 0; books < 12; ++books)
        run.tap("item4");
    run.step(600);
    gatherAtTheTop(garage);
    run.tap("btnClose");

    // Star
    run.tap("btnAddStar");
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([&] { return isOpen(WindowId::TANK_ADD_STAR_SUCCESS); }));
    // A new tank starts with the stars of its template, so one step leads to exactly one more.
    EXPECT_EQ(garage.tank(TO_BUILD)->m_star, plan->nStar + 1);
    run.step(1500);
    garage.shoot("star");
    run.tap("btnClose");

    // Grade: all six places have to be filled.
    run.tap("btnUpgrade");
    // Nothing is put on yet, so the tap brings up a text instead of the next grade. It gets time
    // to go before equip() taps the places.
    EXPECT_TRUE(run.shows("txtContent"));
    run.step(2500);
    equip(garage);
    run.tap("btnUpgrade");
    ASSERT_TRUE(run.until([&] { return isOpen(WindowId::TANK_UPGRADE_SUCCESS); }));
    EXPECT_EQ(garage.tank(TO_BUILD)->m_grade, TANK_GRADE_TYPE::TANK_GREEN);
    run.step(1500);
    garage.shoot("grade");
    run.tap("btnClose");

    // Skill, and what all of it is worth
    const i32 skill = garage.tank(TO_BUILD)->m_skill_Lv1;
    run.tap(*run.find("skill1")->find("btnSkillUpgrade"));
    ASSERT_TRUE(run.until([&] { return garage.tank(TO_BUILD)->m_skill_Lv1 > skill; }));
    run.step(300);
    run.picture("garage-" + options.language + "-skill");
    run.tap("btnDetail");
    garage.shoot("attributes");
    run.tap("btnClose");
    EXPECT_EQ(list->scrollPosition(), place) << "the list stays where it was";
    // The row is looked up again, and must show the power after all steps without the list being
    // opened anew.
    EXPECT_EQ(rowOf(run, plan->szName)->find<Label>("lblPower")->text(),
              fmt::to_string(garage.tank(TO_BUILD)->m_power));

    garage.open(WindowId::SELECT_ASSIST_TANK);
    garage.shoot("choose-helpers");
    run.tap("btnBack");
    fightWith(garage, young);
}

TEST(GarageTest, ATankGrowsInChinese) {
    grow({});
}
TEST(GarageTest, ATankGrowsInVietnameseOnASmallWindow) {
    grow({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
