#pragma once

#include <array>
#include <vector>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// Things that are seen for a while, and need no nodes of their own: tracks and burnt earth on the ground,
/// dust and smoke in the air. There can be hundreds.
class Traces : public Node {
public:
    /// One sort of them.
    struct Kind {
        std::vector<Image> pictures;  ///< the one to show is chosen when it is left
        f64 seconds = 1;
        f64 fadesFrom = 0;  ///< the part of its time after which it begins to fade
        f64 opacity = 1;
        f64 fromScale = 1, toScale = 1;
        f64 rise = 0;  ///< map pixels in all its time
    };

    /// `kind` lives as long as this. When there are too many, the oldest go.
    void leave(const Kind& kind, Point place, std::size_t picture, f64 scale = 1);
    void advance(f64 seconds);

protected:
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override;

private:
    struct Trace {
        const Kind* kind = nullptr;
        const Image* picture = nullptr;
        Point place;
        f64 scale = 1;
        f64 age = 0;
    };

    std::array<Trace, 600> m_traces;
    std::size_t m_next = 0;
};

}  // namespace kv
