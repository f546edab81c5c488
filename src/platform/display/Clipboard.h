#pragma once

#include <string>

namespace kv {

// Text that the player copied, here or in another program. Without a window it stays within the game.

std::string clipboardText();
void setClipboardText(const std::string& text);

}  // namespace kv
