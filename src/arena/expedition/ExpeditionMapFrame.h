#pragma once

#include <array>

#include "arena/expedition/ExpeditionModel.h"
#include "theme/C2DAnimClip.h"
#include "theme/C2DScroller.h"
#include "theme/Pictures.h"

namespace kv {

/// The way of the expedition across a land that is wider than the screen. It follows `ExpeditionModel`: the
/// present step is lit, and clouds hide what lies far ahead.
class ExpeditionMapFrame : public C2DScroller {
public:
    ExpeditionMapFrame();

    /// The player wants to know what this chest holds, which isn't reached yet.
    Signal<i32> chestClick;

private:
    void addScenery();
    void addSteps();
    void addClouds();
    void show(const std::shared_ptr<Node>& node, Point place);

    void refresh();
    void showStep(i32 step);
    void partClouds();
    void glideTo(f64 x);
    void markCurrent();
    void onStepClick(i32 step);

    std::shared_ptr<Node> m_land = std::make_shared<Node>();
    std::array<std::shared_ptr<C2DImage>, ExpeditionModel::STEPS> m_steps;
    std::array<std::shared_ptr<C2DImage>, 5> m_clouds;
    std::shared_ptr<Node> m_arrow = std::make_shared<Node>();
    std::shared_ptr<C2DAnimClip> m_chestEffect;  ///< on a chest that can be opened
    i32 m_lastStage = -2;                        ///< none yet
    Subscription m_glide;
    Subscriptions m_parting;
};

}  // namespace kv
