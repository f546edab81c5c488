#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

class CharUpdateFrame : public Layout {
public:
    CharUpdateFrame();
    /// The level opens nothing: the row that says so is a quiet one.
    void showNoFeature();

    std::shared_ptr<Node> grpGround;  ///< confetti falls in front of it
    std::shared_ptr<C2DImage> imgRays, imgFeatures, imgUnlock;
    std::shared_ptr<Node> grpNewLevel;
    std::shared_ptr<NumLabel> lblOldLevel, lblNewLevel, lblOldThew, lblNewThew, lblOldMaxThew, lblNewMaxThew,
        lblOldTankLevelLimit, lblNewTankLevelLimit;
    std::shared_ptr<TextLabel> lblFeatures;
    std::shared_ptr<ReadingText> txtDesc;
    std::shared_ptr<C2DButton> btnClose;
};

/// The commander has reached a new level: what it brings, and what it opens.
class CharLevelUpView : public CModalWindow, public IBack {
public:
    CharLevelUpView();
    /// A change of power may have waited for this.
    void back() override;

private:
    void showLevel();

    std::shared_ptr<CharUpdateFrame> m_frame = std::make_shared<CharUpdateFrame>();
};

}  // namespace kv
