#pragma once

#include <vector>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// Brings textures to the graphics card before anybody draws them, a little in each frame: all at once would
/// hold up the frame that shows them first. It works while it lies on the stage, and nothing of it is seen.
class Uploads : public Node {
public:
    Uploads() { setTouch(Touch::NONE); }

    /// All of the image's texture. The image will be drawn at this scale. Nobody waits for what has been let
    /// go of meanwhile.
    void add(const Image& image, double scale);

protected:
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override { return {0, 0, 1, 1}; }

private:
    struct Upload {
        std::weak_ptr<Texture> texture;
        double scale;  ///< of its pixels
    };
    std::vector<Upload> m_waiting;
};

}  // namespace kv
