#pragma once

#include <vector>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// Waves on the lakes and rivers of the map: they come, drift, and go again.
class WaterView : public Node {
public:
    WaterView();
    void advance(f64 seconds);

protected:
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override;

private:
    struct Wave {
        Point place;
        f64 phase;  ///< where in its time it begins, 0 to 1
        std::size_t picture;
    };

    std::vector<Image> m_pictures;
    std::vector<Wave> m_waves;
    f64 m_time = 0;
};

}  // namespace kv
