#pragma once

#include "battle/scene/AIAimSystem.h"
#include "battle/scene/BulletManager.h"
#include "battle/scene/EffectLayer.h"
#include "battle/scene/Surroundings.h"

namespace kv {

/// Everybody who is on the field. It follows the models: who comes is placed, who changes looks so, and who
/// dies leaves. What the server reports of moves and shots goes on to those whom it is about.
class BattleFieldView : public Node, public IBattleField {
public:
    /// Deaths are seen on the effects, which lie above the clouds.
    BattleFieldView(Actors& actors, Surroundings& surroundings, EffectLayer& effects);
    void release() override;

    // What the server reports.
    void addToMoveList(const MoveInfo& step) override;
    void updateAimInfo(const std::vector<NotifyFire>& shots) override;
    IFire* getShooter(const UINT64& id) override { return m_actors.getShooter(id); }
    const IBullet* getBullet(const UINT64& id) const override { return m_bullets.getBullet(id); }

    /// 24 times a second.
    void tick() { m_aim.aim(); }
    /// Each frame: everybody gets on.
    void advance(f64 seconds);

private:
    void placeDecorations();
    void listenToTanks();
    void listenToObjects();
    void listenToOpponents();
    void listenToItems();
    void listenToServer();

    void placeSelfTank(const TankInfo& tank);
    void placeTank(const TankInfo& tank);
    void onTankDead(const TankInfo& tank);
    void placeObjects();
    void onObjectRemoved(const ObjInfo& npc);
    void onOpponentRemoved(const ObjInfo& npc);
    void placeItem(const ObjInfo& item);
    void stopMove(const NotifyStopMove& stop);
    void updateAllVisible();

    /// Puts it on a layer and into the list of its kind. One that was there under the same id goes.
    template <class Actor>
    void place(Actors::ById<Actor>& list, Node& layer, const UINT64& id, std::shared_ptr<Actor> actor);
    /// Out of the list first, then off the field.
    template <class Actor>
    std::shared_ptr<Actor> take(Actors::ById<Actor>& list, const UINT64& id);

    Actors& m_actors;
    Surroundings& m_surroundings;
    EffectLayer& m_effects;

    // From back to front. No tank hides the own one, however large it is.
    std::shared_ptr<Node> m_groundNpcLayer, m_itemLayer, m_tankLayer, m_ownTankLayer, m_badgeLayer,
        m_skyDecorateLayer, m_bulletLayer;

    Actors::ById<CTank> m_deadTanks;  ///< they may come back
    AIAimSystem m_aim;
    BulletManager m_bullets;
};

}  // namespace kv
