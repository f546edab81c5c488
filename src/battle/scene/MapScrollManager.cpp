/*
 * Steers the view: each change asks lookAt() for a centre, viewStart() turns it into a start
 * within the map, and placeWorld() moves the world by what MapModel then holds. curScrollTankId
 * decides who leads: follow() moves the view while it names a tank, and a glide, or the wait after
 * a boss, sets it to NO_SCROLL_TANK to have the view for itself. m_centre keeps the wish before it
 * is cut to the map, for the next glide or resize.
 */
#include "battle/scene/MapScrollManager.h"

#include <cmath>

#include "battle/map/ScrollDefine.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/NpcModel.h"
#include "battle/model/TankModel.h"
#include "core/GlobalData.h"
#include "platform/motion/Motion.h"
#include "player/tables/MapTables.h"

namespace kv {

namespace {

i32 viewStart(f64 centre, i32 mapSize, i32 stageSize) {
    const f64 scale = GlobalData::scaleInBattle;
    // Cut to pixels only here, and to the nearest one: the tank in the middle doesn't tremble.
    const i32 start = static_cast<i32>(std::lround(centre * scale - stageSize / 2.0));
    // With centre 1000, scale 1.5 and a stage of 1200, the view starts at 1500 - 600 = 900; a map
    // of 1200 cuts that to 1800 - 1200 = 600. The upper bound is applied last, so a map smaller
    // than the stage gives a negative start.
    return std::min(std::max(start, 0), static_cast<i32>(std::floor(mapSize * scale)) - stageSize);
}

}  // namespace

MapScrollManager::MapScrollManager(std::shared_ptr<Node> world, const Actors& actors)
    : m_world(std::move(world)), m_actors(actors) {
    m_world->setScale(GlobalData::scaleInBattle);
    m_layers = MapModel::getInstance().getMessage(MapEvent::BEGIN_POS_CHANGE, [this] { placeWorld(); });
    m_resized = Define::resized.listen([this] { fitStage(); });
    m_subscriptions += NpcModel::getInstance().getMessage(NpcEvent::NPC_REMOVE,
                                                          [this](const ObjInfo& npc) { onBaseRemoved(npc); });
    m_subscriptions += TankModel::getInstance().getMessage(
        TankEvent::SELF_TANK_INIT, [this](const TankInfo& tank) { onSelfTank(tank); });
    m_subscriptions +=
        AINpcModel::getInstance().getMessage(AINpcEvent::BOSS_ADD, [this](const ObjInfo& boss) {
            // Set before the glide, which asks framed() for its goal, so that it already heads for
            // a place between tank and boss.
            BattleModel::getInstance().curScrollBossId = boss.m_objId;
            glideToTank();
        });
    m_subscriptions +=
        AINpcModel::getInstance().getMessage(AINpcEvent::NPC_REMOVE, [this](const ObjInfo& npc) {
            BattleModel& battle = BattleModel::getInstance();
            if (battle.curScrollBossId != npc.m_objId) return;
            // With the boss forgotten, framed() gives the tank alone again; with no tank to
            // follow, the view rests until the glide.
            battle.curScrollBossId.reset();
            battle.curScrollTankId = BattleModel::NO_SCROLL_TANK;
            // The player sees it fall before the view goes back.
            constexpr i64 MILLISECONDS = 2000;
            m_glide = clock().after(MILLISECONDS, [this] { glideToTank(); });
        });
    const MapModel& map = MapModel::getInstance();
    if (isAutomatic(BattleModel::getInstance().roomType))  // nobody leads the camera
        lookAt({f64(map.mapWidth() / 2), f64(map.mapHeight() / 2)});
}

void MapScrollManager::placeWorld() {
    const CPoint view = MapModel::getInstance().curBattleFiledPos();
    m_world->setPosition(-view.x, -view.y);
}

/// A window of another size shows the same part of the map.
void MapScrollManager::fitStage() {
    // The scale comes first, because viewStart() reads it. placeWorld() is called outright: after
    // the fall of a base, m_layers no longer does it.
    GlobalData::scaleInBattle = ScrollDefine::battleScale(GlobalData::stageWidth, GlobalData::stageHeight);
    m_world->setScale(GlobalData::scaleInBattle);
    lookAt(m_centre);
    placeWorld();
    MapModel::getInstance().tellViewChanged();
}

void MapScrollManager::onSelfTank(const TankInfo& tank) {
    constexpr i32 NO_SCROLL = -1;
    m_glide.end();
    BattleModel::getInstance().curScrollTankId = tank.m_tankObjId;
    if (tank.m_x != NO_SCROLL && tank.m_y != NO_SCROLL) lookAt({f64(tank.m_x), f64(tank.m_y)});
}

void MapScrollManager::onBaseRemoved(const ObjInfo& npc) {
    const auto* templet = NpcTempletData::getTemplet(npc.m_tplId);
    if (!templet || templet->iType != NpcType::BASE) return;
    BattleModel::getInstance().curScrollTankId = BattleModel::NO_SCROLL_TANK;
    // From here on no tank, boss or other base moves the view. lookAt() has to come before
    // m_layers.end(), since the world follows through that subscription; m_resized stays, so a new
    // window size still takes effect.
    m_subscriptions.endAll();
    m_glide.end();
    lookAt({f64(npc.m_x), f64(npc.m_y)});
    m_layers.end();
}

/// From where the view is to the tank, wherever that drives meanwhile.
void MapScrollManager::glideToTank() {
    BattleModel& battle = BattleModel::getInstance();
    battle.curScrollTankId = BattleModel::NO_SCROLL_TANK;
    const auto tank = m_actors.selfTank;  // it may leave meanwhile
    if (!tank) return;                    // nobody to follow: the view stays
    // The start is fixed, and the goal is taken anew at each step. From 100 to a tank at 500,
    // half-way gives 300; if it has driven to 600 by three quarters, the view is at 475.
    const auto step = [this, tank, from = m_centre](f64 part) {
        const Point to = framed({tank->x(), tank->y()});
        lookAt({from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part});
    };
    // The tank's id is given back only at the end, and follow() takes over from the same place.
    m_glide = play(change(0, 1, {1, Ease::LINEAR}, step),
                   [tank] { BattleModel::getInstance().curScrollTankId = tank->oid(); });
}

void MapScrollManager::follow() {
    const auto* tank = m_actors.getTank(BattleModel::getInstance().curScrollTankId);
    if (tank) lookAt(framed({tank->x(), tank->y()}));
}

/// Half-way to the boss, but never so far that the tank leaves the screen.
Point MapScrollManager::framed(Point tank) const {
    const auto& bossId = BattleModel::getInstance().curScrollBossId;
    const auto* boss = bossId ? m_actors.getAINpc(*bossId) : nullptr;
    if (!boss) return tank;
    // A boss 400 to the right shifts the view by 200, if the limit allows. The limit is half the
    // standard size less 150 or 100, the margin that the tank keeps from the edge.
    const f64 farthestX = ScrollDefine::STANDARD_WIDTH / 2 - 150,
              farthestY = ScrollDefine::STANDARD_HEIGHT / 2 - 100;
    return {tank.x + std::clamp((boss->x() - tank.x) / 2, -farthestX, farthestX),
            tank.y + std::clamp((boss->y() - tank.y) / 2, -farthestY, farthestY)};
}

void MapScrollManager::lookAt(Point centre) {
    m_centre = centre;
    MapModel& map = MapModel::getInstance();
    map.updateCurBattleFildePos(viewStart(centre.x, map.mapWidth(), GlobalData::stageWidth),
                                viewStart(centre.y, map.mapHeight(), GlobalData::stageHeight));
}

}  // namespace kv
