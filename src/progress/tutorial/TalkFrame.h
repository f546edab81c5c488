#pragma once

#include "platform/display/Layout.h"
#include "progress/tutorial/Instructor.h"
#include "theme/Labels.h"

namespace kv {

/// A band across the screen on which the instructor talks.
class TalkFrame : public Layout {
public:
    TalkFrame();

    void open();
    /// He says something new.
    void say(const std::string& text);

    std::shared_ptr<TextLabel> txtDesc;
    std::shared_ptr<Instructor> animJaoguan;
    std::shared_ptr<C2DImage> animNext;  ///< the cue to go on

private:
    /// Windows may be wider than the design.
    void fillWidth();

    std::shared_ptr<Node> m_band, m_name;
    std::shared_ptr<C2DImage> m_ground;
    Subscriptions m_motions;
    Subscription m_fading;
};

}  // namespace kv
