#pragma once

#include "player/CharTool.h"
#include "shell/ShellNeeds.h"
#include "shell/widgets/CharPowerFrame.h"

namespace kv {

/// Lets the badge of a new military rank push the old one off the power plate, in a burst of light.
class CharPowerAdvancedProxy : public IRelease {
public:
    CharPowerAdvancedProxy(std::shared_ptr<CharPowerFrame> frame, std::function<void()> atEnd);
    /// Stops where it is, and leaves the plate as it was.
    void release() override;
    void playAdvance(u32 newPower, u32 oldPower);

private:
    void slideEnded();

    std::shared_ptr<CharPowerFrame> m_frame;
    std::function<void()> m_funcEnd;
    Subscription m_slide, m_effect;
};

/// The film of a change of power: the screen darkens, the number rolls, the gain rises over it, perhaps a new
/// rank comes, and light. A tap closes it at once.
class CharPowerMovieView : public IPowerMovie {
public:
    explicit CharPowerMovieView(const MilExpChangeStruct& change);
    void update(const MilExpChangeStruct& change) override;
    void release() override;

private:
    void start();
    void stop();
    void setPower(i32 power, bool withIcon);
    void roll();
    void showGain();
    void decide();
    void hold();
    /// Dark and plate together.
    void fade(f64 to, std::function<void()> atEnd);

    MilExpChangeStruct m_change;
    std::shared_ptr<CharPowerFrame> m_frame = std::make_shared<CharPowerFrame>();
    std::unique_ptr<CharPowerAdvancedProxy> m_advance;
    Subscription m_motion, m_gain;
};

}  // namespace kv
