#pragma once

#include <vector>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// The colours of flying numbers, and their signs.
struct NumberImageDefine {
    static constexpr i32 TYPE_RED = 1, TYPE_GREEN = 2, TYPE_BLUE = 3, TYPE_PURPLE = 4;
    static constexpr i32 INC = 0, DEC = 1;
};

/// How much somebody has lost or won. It rises from where that happens; its first digit stands there, and the
/// sign before it.
class FlyNumber : public Node {
public:
    /// Critical hits have digits and a minus of their own.
    FlyNumber(i32 colourType, i32 value, i32 signType, bool isCritical = false);

    void doFly();
    Signal<> FLY_COMPLETE;

protected:
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override;

private:
    struct Sign {
        Image picture;
        f64 x;
    };
    std::vector<Sign> m_signs;
    Subscription m_rise;
};

}  // namespace kv
