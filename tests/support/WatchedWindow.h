#pragma once

#include <vector>

#include "core/CWindowManager.h"

namespace kv {

/// Lets a window be opened, and remembers what it was opened with each time.
template <class Data>
struct WatchedWindow {
    explicit WatchedWindow(const WindowOf<Data>& id) {
        const auto make = [this](const void* data) {
            if constexpr (!std::is_void_v<Data>) opened.push_back(*static_cast<const Data*>(data));
            ++count;
            return std::make_shared<CModalWindow>();
        };
        CWindowManager::getInstance().registerWindow(id, {"WatchedWindow", make}, layer);
    }

    std::shared_ptr<Node> layer = std::make_shared<Node>();
    std::vector<std::conditional_t<std::is_void_v<Data>, char, Data>> opened;
    int count = 0;
};

}  // namespace kv
