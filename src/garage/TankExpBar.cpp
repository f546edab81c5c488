/*
 * Animates the experience bar in a tank's row after its experience has changed. An event for this
 * tank calls aim(), which notes the final level and percent; from then on the clock's ticks call
 * step(), which fills whole levels until m_shownLevel has caught up and then runs to the rest. The
 * model has the new values at once, while m_shownLevel and m_position trail behind with what the
 * player sees.
 */
#include "garage/TankExpBar.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/ResPath.h"
#include "garage/TankBars.h"
#include "garage/TankListRender.h"
#include "platform/motion/Clock.h"
#include "player/TankInstanceTool.h"

namespace kv {

TankRenderExpStateProxy::TankRenderExpStateProxy(const std::shared_ptr<TankListRender>& row,
                                                 const TankPtr& tank)
    : m_row(row),
      m_icon(row->frmTankIcon),
      m_bar(std::make_shared<C2DAnimClip>()),
      m_tankUuid(tank->m_tankUuid),
      m_shownLevel(tank->m_level) {
    m_bar->setAutoScale(true);
    m_bar->setSize(row->grpProgress->width(), row->grpProgress->height());
    m_bar->loadAndStop(ResPath::ANIM_PROGRESS_EXP, TankBars::expStep(*tank));
    row->grpProgress->add(m_bar);
    m_icon.setTank(*tank);
    TankInstanceTool::setTankNameLabel(*row->lblTankName, *tank);
    m_subscriptions += TankInstanceModel::getInstance().getMessage(
        TankInstanceEvent::EXP_UPDATE, [this](const std::string& uuid) {
            if (uuid == m_tankUuid) aim(TankInstanceModel::getInstance().getTank(uuid));
        });
}

/// More experience while the bar still runs: it goes on from where it is.
void TankRenderExpStateProxy::aim(const TankPtr& tank) {
    if (!tank) return;
    m_finalLevel = tank->m_level;
    m_target = TankBars::expStep(*tank);
    m_position = m_bar->currentFrame();
    m_run = clock().tick.listen([this] { step(); });
}

void TankRenderExpStateProxy::step() {
    m_finalLevel > m_shownLevel ? fillLevel() : fillLast();
}

void TankRenderExpStateProxy::fillLevel() {
    constexpr i32 STEP = 2, LARGEST_STEP = 5;
    // Faster with more levels to go: one level gives 2 per tick, two give 4, three or more are
    // held at 5.
    m_position += std::min(STEP * i32(m_finalLevel - m_shownLevel), LARGEST_STEP);
    if (m_position >= TankBars::TOTAL_FRAME) {
        // What goes past 100 is dropped: from 98 a step of 4 ends at 0 of the next level.
        m_position = 0;
        ++m_shownLevel;
        celebrate();
    }
    m_bar->stopAtFrame(m_position);
}

void TankRenderExpStateProxy::fillLast() {
    constexpr i32 STEP = 2;
    // Capped, so the equality below is sure to be met: from 60 to a target of 63 it goes 62, 63. A
    // target below the position is taken in one step.
    m_position = std::min(m_position + STEP, m_target);
    m_bar->stopAtFrame(m_position);
    if (m_position == m_target) m_run.end();
}

void TankRenderExpStateProxy::celebrate() {
    const auto row = m_row.lock();
    const auto tank = TankInstanceModel::getInstance().getTank(m_tankUuid);
    if (!row || !tank) return;
    // The level the bar has reached, not the tank's own, which may be several ahead.
    m_icon.setTank(tank->m_tpltId, tank->m_star, m_shownLevel, tank->m_grade, tank->m_power);
    GUITools::releaseChild(m_effect);
    m_effect = std::make_shared<C2DAnimClip>();
    m_effect->setPosition(90, 108);
    m_effectEnd = m_effect->on(C2DAnimClip::PLAY_COMPLETE,
                               [this] { GUITools::releaseChild(std::exchange(m_effect, nullptr)); });
    m_effect->loadAndPlay(ResPath::ANIM_TANK_LEVEL_UPGRADE_EFFECT, 1);
    row->add(m_effect);
}

}  // namespace kv
