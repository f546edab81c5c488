#pragma once

#include <optional>

#include "theme/Pictures.h"

namespace kv {

/// The picture behind a screen. It fills the whole stage, also beside the design area, and takes the touches
/// that nothing else wants. Windows of another shape stretch it, so that all of it is seen and its ground
/// stays under what stands there. Where that would spoil round things, `middle` makes it keep its
/// proportions.
///
///     part<StageBackground>(ui("login/background.png"))
class StageBackground : public Picture {
public:
    explicit StageBackground(const std::string& path, std::optional<Point> middle = {});
};

}  // namespace kv
