/*
 * Draws the top of the battle's display: the map's name, the clock, and a board with the state of
 * two bases or the number of destroyed tanks. The common class places name and clock and works out
 * the time that is left, once a second and when extra time is given. The two derived classes add a
 * board, and their placeOn() has to run the common one first, then place the board, and then let
 * name and clock make room for it. A factory at the end picks the class by room, mode and the
 * bases on the map.
 */
#include "battle/hud/BattleUiMode.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/map/RoomKinds.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/NpcModel.h"
#include "battle/scene/CProgressBar.h"
#include "core/FrameManager.h"
#include "core/ServerTimeManager.h"
#include "platform/base/Whole.h"
#include "player/tables/MapTables.h"

namespace kv {

using namespace CAMP_TYPE;

namespace {

// A templet that isn't in the table is no base.
bool isBase(u32 templet) {
    const NpcTemplet* npc = NpcTempletData::getTemplet(templet);
    return npc && npc->iType == NpcType::BASE;
}

/// In whole percent. A base can have more than all its hit points.
i32 percentOf(const ObjInfo& npc) {
    // Divided as f64, because whole numbers would give 0 for any base below its full hit points.
    // 450 of 600 gives 75, and 1500 of 1000 gives 150. Without a maximum the answer is 0 and
    // nothing is divided.
    return npc.m_maxHp > 0 ? whole<i32>(f64(npc.m_hp) / npc.m_maxHp * 100) : 0;
}

std::string minutesAndSeconds(i64 seconds) {
    // The seconds have two digits: 125 becomes 2:05.
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

}  // namespace

// ---- name and clock

BattleUiMode::BattleUiMode()
    : m_mapName(hudLabel()),
      m_gameTime(hudNumber()),
      m_namePlate(std::make_shared<Picture>(hudImage("board02"))),
      m_clockPlate(std::make_shared<Picture>(hudImage("board02"))) {
    setTouch(Touch::NONE);
    m_mapName->setName("lblMapName");
    m_gameTime->setName("lblGameTime");
    m_mapName->setText(BattleTool::getMapName());
    // The plates are added before the texts, so that the texts are drawn over them.
    for (const auto& plate : {m_clockPlate, m_namePlate}) {
        plate->setNineSlice(Rect{20, 2, 80, 36});
        add(plate);
    }
    add(m_gameTime);
    add(m_mapName);
    // Called at once so that the clock isn't empty until the first second is over.
    updateLeftTime();
    keep(TimeManager::getInstance().add([this] { updateLeftTime(); }, 1000));
    keep(battle().getMessage(BattleEvent::EXTRA_TIME_CHANGE, [this] { updateLeftTime(); }));
}

void BattleUiMode::placeOn(const HudSizes& stage) {
    const f64 line = stage.lineHeight, width = std::trunc(stage.width / 8);
    constexpr f64 EDGE = 8, CLOCK = 24;
    const f64 above = stage.letters * 0.1;  // an explosion shakes the display, too
    placeLine(*m_mapName, stage.letters, {EDGE, above, stage.width - 2 * EDGE, stage.letters * 1.2});
    placeLine(*m_gameTime, CLOCK * stage.scale, {(stage.width - width) / 2, line - 18, width, line});
    m_gameTime->setVerticalAlign(VerticalAlign::BOTTOM);
    const auto hang = [&](Picture& plate, f64 plateWidth, f64 bottom) {
        plate.setScale(stage.design);
        // The size is divided by the scale that is applied on top of it, so the plate covers
        // exactly the width asked for: 200 at a design scale of 0.5 is set as 400. Only the slices
        // at its border shrink with the scale.
        plate.setSize(plateWidth / stage.design, bottom / stage.design);
        plate.setPosition((stage.width - plateWidth) / 2, 0);
    };
    // The name must have been placed before this, because its plate is as wide as the letters that
    // are really drawn, plus a margin.
    hang(*m_namePlate, m_mapName->lines().inked().width + stage.letters * 1.6, stage.letters * 1.4);
    hang(*m_clockPlate, stage.letters * 4.4, 2 * line - 10);
}

void BattleUiMode::makeRoomForBoard(f64 clockY) {
    // The board takes the place of both plates. updateLeftTime() keeps the clock's plate hidden as
    // long as there is a board.
    m_namePlate->setVisible(false);
    m_clockPlate->setVisible(false);
    m_mapName->setAlign(TextAlign::LEFT);
    m_mapName->setVerticalAlign(VerticalAlign::TOP);
    m_mapName->setWrapping(true);
    m_mapName->setShrinking(true);
    m_mapName->setLinesEven(true);
    // x() is where the pivot lies, so the pivot is taken off to get the left edge. From there the
    // name may reach to the board: an edge at 8 and a board at 400 leave 392, on two lines. The
    // board must therefore be in its place already.
    const f64 left = m_mapName->x() - m_mapName->pivot().x;
    m_mapName->setSize(m_board->x() - left, 2 * m_mapName->height());
    m_gameTime->setVerticalAlign(VerticalAlign::MIDDLE);
    m_gameTime->setY(clockY);
}

void BattleUiMode::addBoard(std::string_view picture) {
    m_board = std::make_shared<Picture>(hudImage(picture));
    // At the bottom, because name and clock were added earlier and would otherwise be covered.
    addAt(m_board, 0);
}

void BattleUiMode::makeWayFor(const Rect& place, f64 seconds) {
    // The whole display gives way when one of its pictures is covered. The board is null in the
    // plain mode and is skipped then.
    makeWay(*this,
            std::ranges::any_of(std::array{m_namePlate, m_clockPlate, m_board},
                                [&](const auto& one) { return one && covers(*one, place); }),
            seconds);
}

void BattleUiMode::updateLeftTime() {
    const i64 whole = i64{MapModel::getInstance().gameSecond()} + battle().extraTimeSecond;
    // The client counts the server's seconds a little later.
    const i64 left =
        std::min(whole, battle().beginUtcSecond + whole - ServerTimeManager::getInstance().serverUtcSecond());
    m_gameTime->setText(minutesAndSeconds(std::max<i64>(left, 0)));
    m_gameTime->setVisible(left > 0 || m_board);  // a board has a frame for it
    m_clockPlate->setVisible(left > 0 && !m_board);
}

// ---- two bases

BattleHomeUiModel::BattleHomeUiModel()
    : m_left{battle().colourCamp(CAMP_A)}, m_right{battle().colourCamp(CAMP_B)} {
    addBoard("board01");
    for (Base* base : {&m_left, &m_right}) {
        base->bar = std::make_shared<CProgressBar>(ResTool::getHomeLifeTrack(base->camp), Image());
        base->percent = hudNumber();
        base->percent->setName(base->camp == CAMP_A ? "lblBaseA" : "lblBaseB");
        add(base->bar);
        add(base->percent);
    }
    // The bases may be known already; those that aren't are filled in when NPC_INIT comes.
    refresh();
    auto& npcs = NpcModel::getInstance();
    keep(npcs.getMessage(NpcEvent::NPC_INIT, [this] { refresh(); }));
    keep(npcs.getMessage(NpcEvent::HP_UPDATE, [this](const NpcHpUpdateStruct& update) {
        if (const ObjInfo* npc = NpcModel::getInstance().getNpc(update.npcId)) onHpUpdate(*npc);
    }));
}

void BattleHomeUiModel::placeOn(const HudSizes& stage) {
    // In units of the board, which is as wide as the one for destroyed tanks.
    constexpr f64 BAR_X = 67, BAR_Y = 33, LETTERS = 42, LINE_Y = 26, LINE = 40, WIDTH = 140;
    BattleUiMode::placeOn(stage);
    const f64 scale = stage.design * 1.35, middle = stage.width / 2;
    m_board->setScale(scale);
    m_board->setPosition(middle - m_board->image().size().width * scale / 2, 0);
    // After the board has its place, since the name is measured against it.
    makeRoomForBoard(93 * scale);
    // x is the distance from the middle in units of the board. The sides mirror each other: with
    // scale 1 and the middle at 640, the bars stand at 573 and 707.
    const auto place = [&](const Base& base, f64 x) {
        base.bar->setScale(scale);
        base.bar->setPosition(middle + x * scale, BAR_Y * scale);
        placeLine(*base.percent, LETTERS * scale,
                  {middle + (x - WIDTH / 2) * scale, LINE_Y * scale, WIDTH * scale, LINE * scale});
    };
    place(m_left, -BAR_X);
    place(m_right, BAR_X);
}

void BattleHomeUiModel::refresh() {
    // An empty text marks a base that hasn't been shown yet. Those that have a value are left
    // alone, so a later NPC_INIT doesn't change them.
    for (Base* base : {&m_left, &m_right})
        if (const ObjInfo* npc = NpcModel::getInstance().getBaseNpc(base->camp))
            if (base->percent->text().empty()) showBase(*base, *npc, 0);
}

void BattleHomeUiModel::onHpUpdate(const ObjInfo& npc) {
    if (!isBase(npc.m_tplId)) return;
    // A base that isn't of the right side's camp is counted to the left.
    Base& base = npc.m_bCamp == m_right.camp ? m_right : m_left;
    // Until refresh() has given the base its first value, changes are passed over. A base that
    // still has hit points shows at least 1%: 3 of 1000 would otherwise read as 0, as if it were
    // destroyed.
    if (!base.percent->text().empty()) showBase(base, npc, npc.m_hp > 0 ? 1 : 0);
}

void BattleHomeUiModel::showBase(Base& base, const ObjInfo& npc, i32 least) {
    constexpr i32 HP_TOTAL_FRAME = 100, IN_DANGER = 25;
    const i32 percent = std::max(percentOf(npc), least);
    base.percent->setText(fmt::format("{}%", percent));
    base.bar->setProgress(percent, HP_TOTAL_FRAME);
    // Pulses again with each change while the base stays below this limit.
    if (percent < IN_DANGER) m_pulse = pulse(base.percent, 1.15, 0.2);
}

// ---- destroyed tanks

BattleAliveUiModel::BattleAliveUiModel()
    : m_left{.number = hudNumber(0x00a2ff)}, m_right{.number = hudNumber(0xfe2a00)} {
    addBoard("board");
    m_left.number->setName("lblKillsA");
    m_right.number->setName("lblKillsB");
    for (const Kills* kills : {&m_left, &m_right}) {
        kills->number->setText("0");
        add(kills->number);
    }
    keep(BattleModel::getInstance().getMessage(BattleEvent::ALIVE_KILL_NUM_UPDATE, [this] {
        // The sides can be swapped by colour, so the numbers are swapped with them: when camp A
        // isn't drawn as itself, the red count goes to the right.
        const bool isOwnLeft = battle().colourCamp(CAMP_A) == CAMP_A;
        show(isOwnLeft ? m_left : m_right, battle().redKillNum());
        show(isOwnLeft ? m_right : m_left, battle().blueKillNum());
    }));
}

void BattleAliveUiModel::placeOn(const HudSizes& stage) {
    BattleUiMode::placeOn(stage);
    constexpr f64 LETTERS = 32;
    const f64 middle = stage.width / 2, width = std::trunc(stage.width / 8);
    m_board->setScale(stage.scale);
    m_board->setPosition(middle - m_board->image().size().width * stage.scale / 2, 0);
    makeRoomForBoard(74 * stage.scale);
    const auto place = [&](const Kills& kills, f64 x) {
        placeLine(*kills.number, LETTERS * stage.scale,
                  {middle + x * stage.scale - width / 2, 15 * stage.scale, width, f64(stage.lineHeight)});
    };
    place(m_left, -60);
    place(m_right, 60);
}

void BattleAliveUiModel::show(Kills& kills, i32 count) {
    const std::string text = std::to_string(count);
    // One message serves both sides. Only the number that has really changed is set and pulses.
    if (text == kills.number->text()) return;
    kills.number->setText(text);
    kills.pulse = pulse(kills.number, 1.3, 0.2);
}

// ---- which of them

std::shared_ptr<BattleUiMode> BattleUiModeManager::make() {
    // The order of these questions matters: an automatic room gets the plain display whatever its
    // mode is, and the mode is asked before the map's bases are counted.
    if (isAutomatic(BattleModel::getInstance().roomType)) return std::make_shared<BattleUiMode>();
    const MapModel& map = MapModel::getInstance();
    if (map.gameMode() == MatchMode::ALIVE) return std::make_shared<BattleAliveUiModel>();
    if (map.gameMode() == MatchMode::KILL_AI) return std::make_shared<BattleUiMode>();
    if (BattleTool::hasBeachhead()) return nullptr;
    // Counted in the map's own list, so it doesn't matter whether the bases have appeared in the
    // battle yet.
    const auto bases = std::ranges::count_if(map.getNpcInstanceList(),
                                             [](const NpcInstance& npc) { return isBase(npc.templetId); });
    if (bases >= 2) return std::make_shared<BattleHomeUiModel>();
    // With one base there is nothing to compare, so name and clock are enough. With none the
    // result is null, which the caller has to expect, as with a beachhead.
    return bases == 1 ? std::make_shared<BattleUiMode>() : nullptr;
}

}  // namespace kv
