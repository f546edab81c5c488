#pragma once

#include <SDL.h>
#include <deque>

#include "platform/base/Types.h"

namespace kv {

/// Textures to draw groups into. They are used again, as long as a drawing needs them every now and then.
class GroupSheets {
public:
    struct Sheet {
        SDL_Texture* texture = nullptr;
        int width = 0, height = 0;
        bool isTaken = false;
        u64 lastUsed = 0;
    };

    explicit GroupSheets(SDL_Renderer* renderer) : m_renderer(renderer) {}
    ~GroupSheets();
    GroupSheets(const GroupSheets&) = delete;
    GroupSheets& operator=(const GroupSheets&) = delete;

    /// At least that large, and not cleared. Nothing where the graphics card has no room left.
    Sheet* take(int width, int height, u64 drawing);
    void giveBack(Sheet& sheet) { sheet.isTaken = false; }
    /// Between two drawings, when none is taken.
    void dropUnused(u64 drawing);

private:
    SDL_Renderer* m_renderer;
    std::deque<Sheet> m_sheets;  // a sheet in use keeps its address
};

}  // namespace kv
