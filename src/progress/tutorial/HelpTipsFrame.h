#pragma once

#include "platform/display/Layout.h"
#include "progress/tutorial/Instructor.h"
#include "theme/Labels.h"

namespace kv {

/// Points at its own origin, and says what to do there. Its states are the directions of the pointer and the
/// side at which the words stand: "down_left", "down_right", "up_left", "up_right", "left", "right", and
/// "none" for words without a pointer.
class HelpTipsFrame : public Layout {
public:
    HelpTipsFrame();

    /// The origin is the middle of a control of this size: the pointer leaves free what is written there.
    void pointAt(Size control);
    /// The bubble springs up, and the instructor looks out from behind it.
    void showDialog(const std::string& text);
    /// Where the words stand beside the origin, unless the bubble would leave `room`.
    void placeDialog(const Rect& room, std::optional<Point> words = {});

    std::shared_ptr<Node> dlgBg;  ///< with all that lies on it
    std::shared_ptr<TextLabel> txtContent;
    std::shared_ptr<Instructor> animJaoguan;

private:
    std::shared_ptr<Node> m_down, m_up, m_left, m_right;  ///< the pointers
    Subscription m_opening;
};

}  // namespace kv
