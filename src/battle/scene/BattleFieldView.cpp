/*
 * Keeps the actors on the field in step with the battle's models: each model event or server
 * notice is turned into placing, changing or removing an actor. Actors come in through place and
 * go out through take, which keep the shared lists in m_actors and the drawing layers in
 * agreement. A tank that dies moves from m_actors.tanks to m_deadTanks, so that its object can be
 * used again when the same id returns. Bullets run beside this in their own manager, and their two
 * signals are passed on to the effects and the surroundings.
 */
#include "battle/scene/BattleFieldView.h"

#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/map/ScriptTool.h"
#include "battle/map/ScrollTool.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/MapModel.h"
#include "battle/model/NpcModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/TankBuffModel.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "player/tables/MapTables.h"
#include "protocol/SceneMessages.h"

namespace kv {

namespace {

// Both death paths ask this, so that no effect or wreck is made for a vehicle outside the scrolled
// part of the map.
bool isSeen(const TankActor& vehicle) {
    const CPoint place = vehicle.place();
    return ScrollTool::isInScroll(place.x, place.y, TANK_EDGE / 2, TANK_EDGE / 2);
}

/// What stands lower on the map is drawn over what stands above it.
void sortFromBackToFront(std::vector<ObjInfo>& npcs) {
    // Pairs compare by y first and by x only where y is equal: (5,200), (9,100), (2,200) become
    // (9,100), (2,200), (5,200). Callers add the actors to a layer in this order, which is what
    // puts the lower ones in front.
    std::ranges::sort(npcs, {}, [](const ObjInfo& npc) { return std::pair(npc.m_y, npc.m_x); });
}

}  // namespace

// m_bullets is bound to the node that m_bulletLayer points to. Members are initialised in the
// order of the header, not of this list, so the layers have to stay declared before it.
BattleFieldView::BattleFieldView(Actors& actors, Surroundings& surroundings, EffectLayer& effects)
    : m_actors(actors),
      m_surroundings(surroundings),
      m_effects(effects),
      m_groundNpcLayer(std::make_shared<Node>()),
      m_itemLayer(std::make_shared<Node>()),
      m_tankLayer(std::make_shared<Node>()),
      m_ownTankLayer(std::make_shared<Node>()),
      m_badgeLayer(std::make_shared<Node>()),
      m_skyDecorateLayer(std::make_shared<Node>()),
      m_bulletLayer(std::make_shared<Node>()),
      m_aim(actors),
      m_bullets(*m_bulletLayer) {
    setTouch(Touch::NONE);  // touches are the map's affair
    // The order here is the drawing order, from back to front. The air of the surroundings goes
    // above the tanks but below the badges. The casts give the braced list a single element type.
    for (const auto& layer :
         {std::static_pointer_cast<Node>(surroundings.ground()), m_groundNpcLayer, m_itemLayer, m_tankLayer,
          m_ownTankLayer, std::static_pointer_cast<Node>(surroundings.air()), m_badgeLayer,
          m_skyDecorateLayer, m_bulletLayer}) {
        layer->setSize(0, 0);  // they hold hundreds of things, and nobody asks how far those reach
        add(layer);
    }
    placeDecorations();
    listenToTanks();
    listenToObjects();
    listenToOpponents();
    listenToItems();
    listenToServer();
    // Whether an actor is shown depends on what part of the map is in view, so it is worked out
    // again whenever that begins to change.
    keep(MapModel::getInstance().getMessage(MapEvent::BEGIN_POS_CHANGE, [this] { updateAllVisible(); }));
    // A bullet that blows up leaves an effect and also burns the surroundings, whereas one that
    // just disappears gets an effect alone.
    keep(m_bullets.blown.listen([this](const BulletBlowStruct& blow) {
        m_effects.showBlow(blow);
        m_surroundings.burn({blow.blowX, blow.blowY});
    }));
    keep(m_bullets.disappeared.listen([this](CPoint place) { m_effects.showBulletDisappear(place); }));
}

void BattleFieldView::release() {
    // This is a reference to the scene's own object, so the assignment empties the lists, and
    // drops the own tank, for everybody who shares them. BattleScene::release lets go of its
    // control and camera before it comes here.
    m_actors = {};
    m_deadTanks.clear();
    removeAll();
    Node::release();
}

// If id 7 holds actor A and B is placed under 7, A leaves its layer and is released, then B takes
// the entry. Placing A again under 7 must not release it, hence the comparison: it is only taken
// off and put on top of its layer. The badge is added for kinds derived from TankActor, decided at
// compile time.
template <class Actor>
void BattleFieldView::place(Actors::ById<Actor>& list, Node& layer, const UINT64& id,
                            std::shared_ptr<Actor> actor) {
    if (const auto before = take(list, id); before && before != actor) before->release();
    layer.add(actor);
    if constexpr (std::is_base_of_v<TankActor, Actor>) m_badgeLayer->add(actor->badge());
    list[id] = std::move(actor);
}

// Gives null when the id isn't in the list, and callers use that to tell a first removal from a
// repeated one. The returned pointer keeps the actor alive after the entry is gone. The actor
// isn't released here, so it may be placed again.
template <class Actor>
std::shared_ptr<Actor> BattleFieldView::take(Actors::ById<Actor>& list, const UINT64& id) {
    const auto entry = list.extract(id);
    if (!entry) return nullptr;
    entry.mapped()->removeFromParent();
    return entry.mapped();
}

// Dead tanks aren't moved, since onTankDead has taken them out of the list that is walked here.
void BattleFieldView::advance(f64 seconds) {
    for (const auto& [id, tank] : m_actors.tanks)
        tank->advance(seconds);
    for (const auto& [id, npc] : m_actors.aiNpcs)
        npc->advance(seconds);
    m_bullets.advance(seconds);
}

// The lists hold different kinds of actor, so the helper is a generic lambda that is instantiated
// for each of them.
void BattleFieldView::updateAllVisible() {
    const auto each = [](const auto& actors) {
        for (const auto& [id, actor] : actors)
            actor->updateVisible();
    };
    each(m_actors.tanks);
    each(m_actors.npcs);
    each(m_actors.decorations);
    each(m_actors.aiNpcs);
    each(m_actors.items);
}

// ---- what the map brings

void BattleFieldView::placeDecorations() {
    std::vector<ObjInfo> onGround, underSky;
    for (const NpcInstance& instance : MapModel::getInstance().getNpcInstanceList()) {
        const auto* templet = NpcTempletData::getTemplet(instance.templetId);
        if (!templet)
            CLog::log(fmt::format("无效的NPC模板ID：{}", instance.templetId), className());
        else if (templet->iType == NpcType::GROUND_DECORATE)
            onGround.push_back(BattleTool::generateNpcInfo(*templet, instance));
        else if (templet->iType == NpcType::UNDER_SKY_DECORATE)
            underSky.push_back(BattleTool::generateNpcInfo(*templet, instance));
    }
    // The lists go in by pointer because a braced list would copy the vectors. Both kinds end up
    // in the same m_actors.decorations, whichever layer they are on, so one lookup by id serves
    // the messages below.
    for (auto& [list, layer] :
         {std::pair{&onGround, m_groundNpcLayer}, std::pair{&underSky, m_skyDecorateLayer}}) {
        sortFromBackToFront(*list);
        for (const ObjInfo& npc : *list)
            if (auto actor = NpcObject::make(npc))
                place(m_actors.decorations, *layer, npc.m_objId, std::move(actor));
    }

    // These messages carry a bare number, so the id is built from its low part and the other
    // fields keep their defaults. The action is copied into the handler, which outlives this call.
    // Numbers that match no decoration are ignored.
    const auto onDecoration = [this](const Message<u32>& message, auto what) {
        keep(Send::getMessage(message, [this, what](u32 number) {
            if (NpcObject* npc = Actors::find(m_actors.decorations, {.lowpart = number})) what(*npc);
        }));
    };
    onDecoration(MsgType::NPC_ADD_GLOW, [](NpcObject& npc) { npc.addGlow(); });
    onDecoration(MsgType::NPC_REMOVE_GLOW, [](NpcObject& npc) { npc.releaseGlow(); });
    onDecoration(MsgType::REMOVE_DECORATE_NPC,
                 [this](NpcObject& npc) { take(m_actors.decorations, npc.oid()); });
}

// ---- tanks

void BattleFieldView::listenToTanks() {
    TankModel& model = TankModel::getInstance();
    keep(model.getMessage(TankEvent::SELF_TANK_INIT, [this](const TankInfo& tank) { placeSelfTank(tank); }));
    keep(model.getMessage(TankEvent::OTHER_TANK_ADD, [this](const TankInfo& tank) { placeTank(tank); }));
    keep(model.getMessage(TankEvent::HP_UPDATE, [this](const TankHpUpdateStruct& change) {
        if (CTank* tank = m_actors.getTank(change.tankId)) tank->updateHp(change);
    }));
    keep(model.getMessage(TankEvent::TANK_DEAD, [this](const TankInfo& tank) { onTankDead(tank); }));
    // A tank is removed either from the field or, if it had died, from m_deadTanks. The own tank
    // is also held by selfTank, which a death leaves set, so that reference has to be dropped
    // separately.
    keep(model.getMessage(TankEvent::TANK_REMOVE, [this](const TankInfo& tank) {
        const UINT64 id = tank.m_tankObjId;
        if (!take(m_actors.tanks, id)) m_deadTanks.erase(id);
        if (m_actors.selfTank && m_actors.selfTank->oid() == id) m_actors.selfTank.reset();
    }));
    TankBuffModel& buffs = TankBuffModel::getInstance();
    keep(buffs.getMessage(TankBuffEvent::BUFF_ADD, [this](const TankBuffStruct& buff) {
        if (CTank* tank = m_actors.getTank(buff.tankId)) tank->addBuff(buff.buffInfo.m_nBuffTpltId);
    }));
    keep(buffs.getMessage(TankBuffEvent::BUFF_REMOVE, [this](const TankBuffStruct& buff) {
        if (CTank* tank = m_actors.getTank(buff.tankId)) tank->removeBuff(buff.buffInfo.m_nBuffTpltId);
    }));
}

// With the same id the existing object is filled anew, so the listener for arrived is attached
// once per tank object and not again at each revival. The tank itself keeps that subscription.
void BattleFieldView::placeSelfTank(const TankInfo& tank) {
    if (m_actors.selfTank && m_actors.selfTank->oid() == tank.m_tankObjId) {
        m_actors.selfTank->initTank(tank);
    } else {
        m_actors.selfTank = std::make_shared<SelfTank>(tank);
        m_actors.selfTank->keep(m_actors.selfTank->arrived.listen(
            [](CPoint here) { ScriptTool::checkSelfHitScript(here.x, here.y); }));
    }
    // After a death the tank is still filed here. Without this it would count as dead while
    // standing on the field; selfTank keeps the object alive.
    m_deadTanks.erase(tank.m_tankObjId);
    m_actors.selfTank->stopMoveAt({tank.m_x, tank.m_y});
    // The type is named because the list holds CTank while the pointer is to a SelfTank, and
    // deduction would find two different answers.
    place<CTank>(m_actors.tanks, *m_ownTankLayer, tank.m_tankObjId, m_actors.selfTank);
    updateAllVisible();
}

// Say tank 7 dies: its object waits in m_deadTanks, and the next add for 7 extracts and refills
// it. If 7 is added while it is still on the field, nothing is found there, a new object is made,
// and place releases the former one.
void BattleFieldView::placeTank(const TankInfo& info) {
    std::shared_ptr<CTank> tank;
    if (auto dead = m_deadTanks.extract(info.m_tankObjId)) {
        tank = dead.mapped();
        tank->initTank(info);
    } else {
        tank = std::make_shared<CTank>(info);
    }
    tank->stopMoveAt({info.m_x, info.m_y});
    place(m_actors.tanks, *m_tankLayer, info.m_tankObjId, tank);
}

// A second notice of the same death finds nothing to take and ends here. Look and place are read
// before leaveField is called. A tank that dies out of view gets no effect or wreck, but is still
// kept for its return.
void BattleFieldView::onTankDead(const TankInfo& info) {
    const auto tank = take(m_actors.tanks, info.m_tankObjId);
    if (!tank) return;
    if (isSeen(*tank)) {
        m_effects.showDeath(tank->exhibitId(), tank->place());
        m_surroundings.leaveWreck(*tank);
    }
    tank->leaveField();
    m_deadTanks[info.m_tankObjId] = tank;
}

// ---- objects of the map

void BattleFieldView::listenToObjects() {
    NpcModel& model = NpcModel::getInstance();
    keep(model.getMessage(NpcEvent::NPC_INIT, [this] { placeObjects(); }));
    keep(model.getMessage(NpcEvent::NPC_REMOVE, [this](const ObjInfo& npc) { onObjectRemoved(npc); }));
    // The new values are read from the model, not from the message, so both the model's entry and
    // the actor must be there.
    keep(model.getMessage(NpcEvent::HP_UPDATE, [this](const NpcHpUpdateStruct& change) {
        const ObjInfo* npc = NpcModel::getInstance().getNpc(change.npcId);
        NpcObject* actor = m_actors.getNpc(change.npcId);
        if (npc && actor) actor->setHp(npc->m_hp, npc->m_maxHp);
    }));
}

// Builds the whole list anew, so it can run for each NPC_INIT. Taking the first entry until none
// is left avoids walking a list while it shrinks.
void BattleFieldView::placeObjects() {
    while (!m_actors.npcs.empty())
        take(m_actors.npcs, m_actors.npcs.begin()->first);
    std::vector<ObjInfo> npcs;
    for (const ObjInfo* npc : NpcModel::getInstance().npcList())
        npcs.push_back(*npc);
    sortFromBackToFront(npcs);
    for (const ObjInfo& npc : npcs)
        if (auto actor = NpcObject::make(npc))
            place(m_actors.npcs, *m_groundNpcLayer, npc.m_objId, std::move(actor));
}

// The death script runs only if the object was really on the field, so a repeated notice doesn't
// run it twice. The map knows its instances by the low part of the id.
void BattleFieldView::onObjectRemoved(const ObjInfo& npc) {
    if (!take(m_actors.npcs, npc.m_objId)) return;
    const NpcInstance* instance = MapModel::getInstance().getNpcInstance(npc.m_objId.lowpart);
    if (instance) ScriptTool::runScript(instance->arrDeathScript);
}

// ---- computer opponents

void BattleFieldView::listenToOpponents() {
    AINpcModel& model = AINpcModel::getInstance();
    // Unlike players' tanks, opponents aren't kept after they go: each add makes a new actor.
    keep(model.getMessage(AINpcEvent::NPC_ADD, [this](const ObjInfo& npc) {
        const auto actor = std::make_shared<AINpcObject>(npc);
        actor->stopMoveAt({npc.m_x, npc.m_y});
        place(m_actors.aiNpcs, *m_tankLayer, npc.m_objId, actor);
    }));
    keep(model.getMessage(AINpcEvent::NPC_REMOVE, [this](const ObjInfo& npc) { onOpponentRemoved(npc); }));
    keep(model.getMessage(AINpcEvent::HP_UPDATE, [this](const NpcHpUpdateStruct& change) {
        if (AINpcObject* npc = m_actors.getAINpc(change.npcId)) npc->updateHp(change);
    }));
    keep(model.getMessage(AINpcEvent::BUFF_ADD, [this](const NpcBuffStruct& buff) {
        if (AINpcObject* npc = m_actors.getAINpc(buff.npcId)) npc->addBuff(buff.buffInfo.m_nBuffTpltId);
    }));
    keep(model.getMessage(AINpcEvent::BUFF_REMOVE, [this](const NpcBuffStruct& buff) {
        if (AINpcObject* npc = m_actors.getAINpc(buff.npcId)) npc->removeBuff(buff.buffInfo.m_nBuffTpltId);
    }));
}

// The actor is taken off before the test of visibility, so it goes even when nobody sees it.
void BattleFieldView::onOpponentRemoved(const ObjInfo& info) {
    const auto npc = take(m_actors.aiNpcs, info.m_objId);
    if (!npc || !isSeen(*npc)) return;
    const CPoint hunter = npc->lastAttackBeginPos();
    // A zero in either coordinate counts as no known attacker: (120, 350) is passed on, (0, 350)
    // is not.
    const bool isKnown = hunter.x != 0 && hunter.y != 0;
    m_effects.showDeath(npc->exhibitId(), npc->place(), isKnown ? std::optional(hunter) : std::nullopt);
    m_surroundings.leaveWreck(*npc);
}

// ---- items

void BattleFieldView::listenToItems() {
    SceneItemModel& model = SceneItemModel::getInstance();
    keep(model.getMessage(SceneItemEvent::ITEM_ADD, [this](const ObjInfo& item) { placeItem(item); }));
    for (const auto& gone : {SceneItemEvent::ITEM_REMOVE, SceneItemEvent::ITEM_OVERTIME})
        keep(model.getMessage(gone, [this](const ObjInfo& item) { take(m_actors.items, item.m_objId); }));
}

// An item whose prop hides from enemies is left out altogether if it belongs to the other camp,
// unless isLook is set. Later removal notices for it find nothing in the list and do no harm.
void BattleFieldView::placeItem(const ObjInfo& item) {
    const auto* prop = PropTempletData::getTemplet(item.m_tplId);
    const BattleModel& battle = BattleModel::getInstance();
    if (!prop || (prop->isEnemyInvisible && !battle.isLook && item.m_bCamp != battle.getSelfCampType()))
        return;
    const auto view = std::make_shared<SceneItemView>(item.m_tplId);
    view->setPosition(item.m_x, item.m_y);
    // The other actors are refreshed when the view moves; a new item can't wait for that.
    view->updateVisible();
    place(m_actors.items, *m_itemLayer, item.m_objId, view);
}

// ---- the server

void BattleFieldView::listenToServer() {
    // The model is filled before the script check. The tank's place in the notice is checked here,
    // besides the checks made each time the arrived signal comes.
    keep(NetMsg::on<NotifySelfData>([](const NotifySelfData& notice) {
        TankModel::getInstance().initSelfTankInfo(notice);
        ScriptTool::checkSelfHitScript(notice.m_selfData.m_x, notice.m_selfData.m_y);
    }));
    keep(NetMsg::on<NotifyStopMove>([this](const NotifyStopMove& stop) { stopMove(stop); }));
}

// Only players and computer opponents can be stopped, and other types are logged. An id of the
// right type that has no actor is passed over silently.
void BattleFieldView::stopMove(const NotifyStopMove& stop) {
    const i32 type = BattleObjectTool::getObjectType(stop.m_oid);
    if (type != BattleObjectType::TYPE_PLAYER && type != BattleObjectType::TYPE_AI_NPC)
        return CLog::log(fmt::format("未处理的通知停止移动的对象类型：{}", type), className());
    if (TankActor* vehicle = m_actors.getTankActor(stop.m_oid)) vehicle->stopMoveAt({stop.m_x, stop.m_y});
}

/// Where players fight each other, guns turn only when they fire.
void BattleFieldView::updateAimInfo(const std::vector<NotifyFire>& shots) {
    const auto* map = MapTempletData::getTemplet(BattleModel::getInstance().mapId);
    if (map && map->iMapType != BATTLE_MAP_TYPE::MAPT_PVP && map->iMapType != BATTLE_MAP_TYPE::MAPT_HAPPY)
        m_aim.updateAimInfo(shots);
}

void BattleFieldView::addToMoveList(const MoveInfo& step) {
    if (TankActor* vehicle = m_actors.getTankActor(step.m_objId))
        vehicle->addToMoveList({{step.m_x, step.m_y}, step.m_direction, f64(step.m_speed)});
}

}  // namespace kv
