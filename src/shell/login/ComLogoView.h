#pragma once

#include "platform/base/Subscription.h"
#include "platform/motion/Clip.h"
#include "theme/C2DAnimClip.h"

namespace kv {

/// Who made the game, and then its intro movie, which a tap skips. After that comes the login.
///
/// It is placed in pixels of the stage, unlike the other screens.
class ComLogoView : public Node {
public:
    ComLogoView();
    void release() override;

private:
    void loadMovie();
    void playMovie(const std::shared_ptr<const Animation>& animation);
    void showSkipTip();

    std::shared_ptr<C2DAnimClip> m_logo, m_skipTip;
    std::shared_ptr<Clip> m_movie;
    Subscription m_logoEnd, m_load, m_movieEnd, m_skipTipEnd;
};

}  // namespace kv
