#pragma once

#include "battle/loading/BattleLoadingFrame.h"
#include "core/LifeCycle.h"

namespace kv {

struct CHAR_BRIEF;

/// Shows one of those who are about to fight in a cell, and how much of the battle they have loaded. The
/// player's own cell never tells that.
class PlayerLoadingProxy : public IRelease {
public:
    explicit PlayerLoadingProxy(std::shared_ptr<BattleLoadingHexagonFrame> frmPlayer);
    void release() override { m_pop.end(); }

    // Nobody there: the cell is hidden.
    /// Of the team that has found a match.
    void updatePlayerFrame(u32 index);
    /// Of the battle.
    void initPlayerFrame(i32 camp, i32 index);

    /// A whole percentage. A cell that is complete stays so.
    void updatePlayerDelayAndLoad(u32 delay, u32 loaded);

private:
    void show(const CHAR_BRIEF* player);
    void showLoading(bool isShown);

    std::shared_ptr<BattleLoadingHexagonFrame> m_frmPlayer;
    bool m_isSelf = false;
    Subscription m_pop;
};

/// The same for the large cell, with the level of the tank.
class ReadySelfProxy : public IRelease {
public:
    explicit ReadySelfProxy(std::shared_ptr<BattleLoadingHexagon2Frame> frmPlayer);
    void release() override {}

    void updatePlayerFrame(u32 index);
    void initPlayerFrame(i32 camp, i32 index);
    void updatePlayerDelayAndLoad(u32 delay, u32 loaded);

private:
    void show(const CHAR_BRIEF* player);

    std::shared_ptr<BattleLoadingHexagon2Frame> m_frmPlayer;
    bool m_isSelf = false;
};

}  // namespace kv
