#include "platform/display/GroupSheets.h"

#include <algorithm>

namespace kv {

namespace {
constexpr int STEP = 128;  // sizes are rounded up, so that a group which grows finds its sheet again
constexpr u64 KEPT_DRAWINGS = 120;
}  // namespace

GroupSheets::~GroupSheets() {
    for (const Sheet& sheet : m_sheets)
        SDL_DestroyTexture(sheet.texture);
}

GroupSheets::Sheet* GroupSheets::take(int width, int height, u64 drawing) {
    Sheet* best = nullptr;
    for (Sheet& sheet : m_sheets) {
        const bool fits = !sheet.isTaken && sheet.width >= width && sheet.height >= height;
        if (fits && (!best || sheet.width * sheet.height < best->width * best->height)) best = &sheet;
    }
    // Clearing a sheet that is much too large costs more than another sheet.
    if (!best || best->width * best->height > 4 * std::max(width * height, STEP * STEP)) {
        const int w = (width + STEP - 1) / STEP * STEP, h = (height + STEP - 1) / STEP * STEP;
        SDL_Texture* texture =
            SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, w, h);
        if (!texture) return nullptr;
        best = &m_sheets.emplace_back(Sheet{texture, w, h});
    }
    best->isTaken = true;
    best->lastUsed = drawing;
    return best;
}

void GroupSheets::dropUnused(u64 drawing) {
    std::erase_if(m_sheets, [&](const Sheet& sheet) {
        if (sheet.lastUsed + KEPT_DRAWINGS >= drawing) return false;
        SDL_DestroyTexture(sheet.texture);
        return true;
    });
}

}  // namespace kv
