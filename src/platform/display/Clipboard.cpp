/*
 * Reads and writes copied text through SDL while its video subsystem is up, otherwise through a
 * string inside the process.
 */
#include "platform/display/Clipboard.h"

#include <SDL.h>
#include <memory>

namespace kv {

namespace {
std::string& ownClipboard() {
    static std::string text;
    return text;
}
}  // namespace

std::string clipboardText() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return ownClipboard();
    // SDL returns an allocated string, which SDL_free has to release.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text ? text.get() : "";
}

void setClipboardText(const std::string& text) {
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_SetClipboardText(text.c_str());
    else
        ownClipboard() = text;
}

}  // namespace kv
