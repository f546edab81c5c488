#pragma once

#include <optional>

#include "core/LifeCycle.h"
#include "core/ModelBase.h"
#include "platform/base/Subscription.h"
#include "protocol/ExpeditionMessages.h"

namespace kv {

/// What `ExpeditionModel` tells.
struct ExpeditionEvent {
    static constexpr Message<> STAGE_CHANGE{"stageChange"};
    static constexpr Message<> LEFT_RESET_CHANGE{"leftResetChange"};
    static constexpr Message<> REQUEST_INFO_COMPLETE{"requestInfoComplete"};  // after the two above
    static constexpr Message<> ENEMY_REQUEST_COMPLETE{"enemyRequestComplete"};
};

/// How far the player has come on the thirty steps of the expedition: by turns a battle and a chest.
class ExpeditionModel : public ModelBase {
public:
    static constexpr i32 STEPS = 30;
    static ExpeditionModel& getInstance();

    static bool isChest(i32 step) { return step % 2 == 1; }

    // What notices bring.
    void init(const NotifyExpeditionInfo& notice);
    void setEnemy(const EXPEDITION_BRIEF& enemy);

    i32 curStage() const { return m_curStage; }  ///< from 0; 30 when all is done
    i32 leftResetCount() const { return m_leftResetCount; }

    std::optional<EXPEDITION_BRIEF> enemyInfo;  ///< of the present battle step
    /// The tanks that fight, by their uuids. What was picked stays here also when it wasn't confirmed.
    std::vector<std::string> onBattleTankUuidList;

private:
    ExpeditionModel();

    i32 m_curStage = 0, m_leftResetCount = 0;
    Subscription m_anotherCharacter;
};

/// Takes the expedition's notices, for one session.
class ExpeditionManager : public IRelease {
public:
    ExpeditionManager();
    void release() override;

private:
    void onBattleEnd(const NotifyExpeditionBattleEnd& notice);

    Subscriptions m_handlers;
    Subscription m_wayBack;  ///< ends with the session: who has lost the link isn't led home
};

/// How far the player's expedition has come.
inline ExpeditionModel& expedition() {
    return ExpeditionModel::getInstance();
}

}  // namespace kv
