#pragma once

#include "shell/GameView.h"

namespace kv {

/// The screen of each game state. Who builds one puts it in the place of its "not built" row.
std::vector<GameScreen> gameScreens();

/// All windows that can be opened by their ids. Who builds one puts it in the place of its "not built" row,
/// with what it is opened with: `windowType<ShopView, i32>()`.
std::vector<GameWindow> gameWindows();

}  // namespace kv
