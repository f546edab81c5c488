#pragma once

#include <deque>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// Brings what the battle will show to the graphics card while the players wait, a little in each frame: all
/// at once would hold up the first frame of the battle. Nothing of it is seen.
class BattleTextures : public Node {
public:
    /// The files of the present battle are there.
    void begin();

protected:
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override { return {0, 0, 1, 1}; }

private:
    std::deque<std::shared_ptr<Texture>> m_waiting;
};

}  // namespace kv
