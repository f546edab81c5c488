#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/base/Subscription.h"
#include "platform/display/Texture.h"

namespace kv {

/// Decodes a picture beside the game: a large one would hold a frame up. `done` gets it in a later turn.
Subscription loadTextureSoon(const std::string& path, std::function<void(std::shared_ptr<Texture>)> done);

/// The large pictures and animations of a screen to which the player always returns. They are decoded before
/// the screen is made, and stay: it then opens within a frame.
class ReadyPictures {
public:
    void load(const std::vector<std::string>& paths);
    std::size_t count() const { return m_ready.size(); }

private:
    std::vector<std::shared_ptr<const void>> m_ready;
    Subscriptions m_loading;
};

}  // namespace kv
