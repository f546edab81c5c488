#pragma once

#include "campaign/instances/ActInstanceTool.h"
#include "campaign/instances/HeroDiffcultFrame.h"
#include "core/CModalWindow.h"
#include "core/LifeCycle.h"

namespace kv {

/// The difficulties of a chapter, and whether it can be entered now. A card that multiplies the reward can be
/// used first.
class ActInstanceDifficultView : public CModalWindow, public IBack {
public:
    explicit ActInstanceDifficultView(const ActInstanceStruct& chapter);
    void back() override { closeSelf(); }

private:
    void onOpen() override;
    void initDifficult();
    void initChapterInfo();
    void showCooldown();
    void refreshMultipleTimesState();

    /// Null, and logged, for a difficulty that the chapter doesn't have.
    const CityTemplete* stageOf(std::size_t difficulty) const;
    /// Tells the player why not.
    bool judgeCanEnter() const;
    void onDifficultClick(std::size_t difficulty);

    const ActInstanceStruct m_struct;
    std::shared_ptr<HeroDiffcultFrame> m_frame = std::make_shared<HeroDiffcultFrame>();
    Subscription m_timerCool, m_landing;
};

}  // namespace kv
