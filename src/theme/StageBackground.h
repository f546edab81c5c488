#pragma once

#include "theme/Pictures.h"

namespace kv {

/// The picture behind a screen. It fills the whole stage, also beside the design area, and takes the touches
/// that nothing else wants. Its file is decoded beside the game: until then the last screen stays.
///
///     part<StageBackground>(ui("login/background.png"))
class StageBackground : public Picture {
public:
    explicit StageBackground(const std::string& path);

private:
    void decode(const std::string& path);

    Subscription m_decoding;
    std::shared_ptr<const void> m_lastScreen;  // while it is held
};

}  // namespace kv
