#pragma once

#include "platform/base/Subscription.h"
#include "theme/Pictures.h"

namespace kv {

/// Old Oak, who takes new commanders by the hand. Only as much of him is seen as is told; he ends where the
/// thing begins that he stands behind.
class Instructor : public Node {
public:
    Instructor(f64 width, f64 height);

    /// From now on he is out of sight; `comeUp` lets him rise behind that thing.
    void hide();
    void comeUp();
    /// He stresses what he has just said.
    void nod();
    void breathe();

private:
    std::shared_ptr<Node> m_chest = std::make_shared<Node>();
    std::shared_ptr<C2DImage> m_figure;
    Subscription m_motion, m_breath;
};

}  // namespace kv
