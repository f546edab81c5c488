#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DAnimClip.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// Lies over everything while the game waits for a server or a download: nothing beneath it can be touched.
/// It can't be seen when the answer comes at once.
class WaittingFrame : public Layout {
public:
    WaittingFrame();
    void setWaittingContent(const std::string& text);
    /// Comes into sight after a while.
    void appear();
    /// Still takes all touches, but hides nothing any more.
    void vanish();

    std::shared_ptr<C2DAnimClip> busy;
    std::shared_ptr<C2DImage> imgText;
    std::shared_ptr<TextLabel> lblText;

private:
    std::shared_ptr<Node> m_sign;  // all that is seen
    Subscription m_coming;
};

}  // namespace kv
