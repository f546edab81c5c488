#pragma once

#include "theme/Pictures.h"

namespace kv {

/// The picture behind a screen. It fills the whole stage, also beside the design area, and takes the touches
/// that nothing else wants.
///
///     part<StageBackground>(ui("login/background.png"))
class StageBackground : public Picture {
public:
    explicit StageBackground(const std::string& path);
};

}  // namespace kv
