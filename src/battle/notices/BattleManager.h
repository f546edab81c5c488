#pragma once

#include "battle/model/BattleField.h"
#include "platform/base/Subscription.h"

namespace kv {

struct KillInfo;
struct SkillCoolStruct;

/// Carries out what the server says of the running battle, as long as it is shown: what moves, fires, is hit
/// and disappears, who killed whom, waves and scores. It decides nothing.
class BattleManager {
public:
    /// The field has to outlive it.
    explicit BattleManager(IBattleField& field);

private:
    void handleScene();
    void handleProgress();
    void watchSelf();

    void onScene(const SyncSceneData& scene);
    void move(const MoveInfo& step);
    void fire(const NotifyFire& notice);
    void updateHp(const std::vector<ObjectHp>& hits);
    void blowUp(const UINT64& bulletId);
    void remove(const DelObject& object);

    IBattleField& m_field;
    Subscriptions m_handlers;
};

}  // namespace kv
