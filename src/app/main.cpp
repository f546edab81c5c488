/*
 * Starts the program: reads the command line, opens the window, puts the game on its stage and
 * runs until the window's loop ends. Options go to two places, the device's facts and the window's
 * options, and both are filled before the window or the game is made.
 */
#include <charconv>
#include <fmt/format.h>
#include <optional>
#include <span>
#include <string_view>

#include "app/Korvenhale.h"
#include "core/GUITools.h"
#include "platform/display/Window.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {

constexpr const char* USAGE = R"(korvenhale [--development] [--data FOLDER] [--size WIDTHxHEIGHT]
--development takes everything from the application's own folder. Otherwise the game downloads its resources.
--data is where it keeps them, and the player's settings.
)";

// Reads a size such as 1280x720, which gives width 1280 and height 720. A failed number leaves its
// variable at 0, so "x720", "1280x" and a number too big for int are all refused by the range
// check.
std::optional<Size> readSize(std::string_view text) {
    constexpr int LARGEST = 16384;
    int width = 0, height = 0;
    const char* const end = text.data() + text.size();
    const auto first = std::from_chars(text.data(), end, width);
    if (first.ptr == end || *first.ptr != 'x') return {};
    // The second number must reach the end of the text: "1280x720p" stops at the p and is refused.
    if (std::from_chars(first.ptr + 1, end, height).ptr != end) return {};
    if (width < 1 || height < 1 || width > LARGEST || height > LARGEST) return {};
    return Size{double(width), double(height)};
}

/// False when there is something among the words that the program doesn't know.
bool readOptions(std::span<char*> words, Window::Options& window) {
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string_view word = words[i];
        // The last word has an empty value, which neither --data nor --size accepts, so an option
        // without its value ends in false.
        const std::string_view value = i + 1 < words.size() ? words[i + 1] : "";
        if (word == "--development") {
            device().facts.isDevelopment = true;
        } else if (word == "--data" && value.starts_with('/')) {
            device().facts.dataFolder = value;
            // Steps over the value, which would otherwise be read as an unknown option in the next
            // turn.
            ++i;
        } else if (const auto size = word == "--size" ? readSize(value) : std::nullopt) {
            window.width = int(size->width);
            window.height = int(size->height);
            ++i;
        } else {
            return false;
        }
    }
    return true;
}

// The result is the exit code: 2 for words that can't be read, 1 when no window opens, 0 after a
// normal run.
int run(std::span<char*> words) {
    Window::Options options;
    if (!readOptions(words, options)) {
        fmt::print(stderr, "{}", USAGE);
        return 2;
    }
    Window window(options);
    if (!window.isOpen()) return 1;
    const auto game = std::make_shared<Korvenhale>();
    window.stage()->add(game);
    window.setIcon(loadTexture("res/zh_CN/icon/game.png")->pixels());
    window.run([] { clock().advanceToPresent(); });
    // The game is released while the window still exists; the window goes when this function
    // returns.
    GUITools::releaseChild(game);
    return 0;
}

}  // namespace
}  // namespace kv

// The first word is the program's own name and is left out.
int main(int count, char** words) {
    return kv::run({words + 1, words + count});
}
