// Measures the display tree beside a loop that draws the same pictures with plain SDL.
#include <cmath>

#include "Benchmarks.h"
#include "Screen.h"
#include "platform/display/Canvas.h"
#include "platform/display/Shapes.h"
#include "platform/display/Stage.h"

namespace kv {
namespace {

// A sheet holds 8 by 8 pictures, as 512 / 64 = 8. `Place` has this 8 written out, so it must
// change along with these.
constexpr int SPRITES = 2000, SIDE = 64, SHEET = 512;

// A pattern that needs no file and is the same in each run. Byte 100 becomes 3100 >> 3 = 387, of
// which the cast keeps 131. Every fourth byte is the alpha, so the opacity varies too and blending
// has work to do.
Pixels sheetPixels() {
    Pixels pixels{SHEET, SHEET, std::vector<u8>(SHEET * SHEET * 4)};
    for (std::size_t i = 0; i < pixels.data.size(); ++i)
        pixels.data[i] = u8(i * 31 >> 3);
    return pixels;
}

// The texture keeps its own copy of the pixels. The caller has to destroy it, while the screen
// still exists.
SDL_Texture* plainSheet(const Screen& screen) {
    const Pixels pixels = sheetPixels();
    SDL_Texture* sheet =
        SDL_CreateTexture(screen.renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, SHEET, SHEET);
    SDL_UpdateTexture(sheet, nullptr, pixels.data.data(), SHEET * 4);
    return sheet;
}

/// Where picture `i` is in a frame: both sides draw the same.
struct Place {
    double x, y, degrees;
    // The cut from the sheet. It depends on `i` alone, so the tree can set it once for all frames.
    Rect part;

    // The places swing around the middle of a 1920 by 1080 screen, x from 160 to 1760 and y from
    // 140 to 940. Picture 10 is cut from column 2 of row 1, at 128, 64; picture 64 starts again at
    // the first cut. They follow from `i` and `frame` alone, so both benchmarks get equal numbers
    // without sharing anything.
    Place(int i, int frame)
        : x(960 + 800 * std::sin(i * 1.7 + frame * 0.01)),
          y(540 + 400 * std::cos(i * 2.3 + frame * 0.013)),
          degrees(i * 7 + frame),
          part{double(i % 8 * SIDE), double(i / 8 % 8 * SIDE), SIDE, SIDE} {}
};

void spritesWithPlainSdl(benchmark::State& state) {
    const Screen screen;
    SDL_Texture* sheet = plainSheet(screen);
    SDL_SetTextureBlendMode(sheet, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(sheet, SDL_ScaleModeLinear);
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        SDL_SetRenderDrawColor(screen.renderer, 0, 0, 0, 255);
        SDL_RenderClear(screen.renderer);
        for (int i = 0; i < SPRITES; ++i) {
            const Place place(i, frame);
            const SDL_Rect from{int(place.part.x), int(place.part.y), SIDE, SIDE};
            const SDL_FRect to{float(place.x), float(place.y), SIDE, SIDE};
            // Without a point SDL would turn the picture about its middle. This one is the top
            // left corner, which lies at `place.x`, `place.y`.
            const SDL_FPoint corner{0, 0};
            // 128 of 255 is about the 0.5 that the pictures in the tree have.
            SDL_SetTextureAlphaMod(sheet, 128);
            SDL_RenderCopyExF(screen.renderer, sheet, &from, &to, place.degrees, &corner, SDL_FLIP_NONE);
        }
        screen.finish();
    }
    SDL_DestroyTexture(sheet);
}

void spritesWithTheTree(benchmark::State& state) {
    const Screen screen;
    Canvas canvas(screen.renderer);
    const auto stage = Stage::make(1920, 1080);
    const auto sheet = std::make_shared<Texture>(sheetPixels());
    for (int i = 0; i < SPRITES; ++i) {
        stage->add(std::make_shared<Picture>(Image(sheet, Place(i, 0).part)));
        // The picture just added is the last child. The loop below finds the pictures by the same
        // order, number `i` at index `i`.
        stage->children().back()->setAlpha(0.5);
    }
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < SPRITES; ++i) {
            const Place place(i, frame);
            Node& sprite = *stage->children()[std::size_t(i)];
            sprite.setPosition(place.x, place.y);
            sprite.setRotation(place.degrees);
        }
        // Comes after all changes of the frame and before it is drawn.
        stage->settle();
        canvas.begin(0x000000);
        stage->draw(canvas);
        canvas.end();
        screen.finish();
    }
}

/// 5,000 nodes as a screen has them: panels with rows, rows with icons. What lies beyond the edges is walked,
/// but costs the graphics card nothing, so that the tree's own work is measured.
void walkingALargeTree(benchmark::State& state) {
    const Screen screen;
    Canvas canvas(screen.renderer);
    const auto stage = Stage::make(1920, 1080);
    const auto sheet = std::make_shared<Texture>(sheetPixels());
    std::vector<std::shared_ptr<Node>> icons;
    for (int p = 0; p < 10; ++p) {
        const auto panel = std::make_shared<Node>();
        // The stage ends at 1080, so everything from 3000 down is out of sight.
        panel->setPosition(p * 20, 3000);
        stage->add(panel);
        for (int r = 0; r < 50; ++r) {
            const auto row = std::make_shared<Node>();
            row->setPosition(0, r * 20);
            panel->add(row);
            for (int i = 0; i < 9; ++i) {
                icons.push_back(std::make_shared<Picture>(Image(sheet, Rect{0, 0, 16, 16})));
                icons.back()->setPosition(i * 18, 0);
                row->add(icons.back());
            }
        }
    }
    std::size_t next = 0;
    for (auto _ : state) {
        for (int i = 0; i < 50; ++i) {
            // 97 has no factor in common with 4500, so every icon has its turn before one comes
            // again, after 90 frames of 50. As a row has 9 icons, each step also lands in another
            // row, and the changes are spread over the tree.
            next = (next + 97) % icons.size();
            // Goes on from the present value, so the icon really moves at each visit.
            icons[next]->setX(icons[next]->x() + 1);
            icons[next]->setSize(16, 16 + double(next % 2));
        }
        stage->settle();
        canvas.begin(0x000000);
        stage->draw(canvas);
        canvas.end();
    }
}

/// As many pictures at the same places, without any tree.
void asManyWithPlainSdl(benchmark::State& state) {
    const Screen screen;
    SDL_Texture* sheet = plainSheet(screen);
    for (auto _ : state) {
        SDL_RenderClear(screen.renderer);
        // 10 * 50 * 9, the number of icons in the tree.
        for (int i = 0; i < 4500; ++i) {
            const SDL_Rect from{0, 0, 16, 16};
            // Nine to a row and 50 rows, then from the top again: picture 461 is in column 2 of
            // row 51 % 50 = 1, at 36, 3020.
            const SDL_FRect to{float(i % 9 * 18), float(3000 + i / 9 % 50 * 20), 16, 16};
            SDL_RenderCopyExF(screen.renderer, sheet, &from, &to, 0, nullptr, SDL_FLIP_NONE);
        }
        // SDL gathers copies and passes them on later. The flush makes each frame pay for its own,
        // as neither this loop nor that of the tree calls `finish`.
        SDL_RenderFlush(screen.renderer);
    }
    SDL_DestroyTexture(sheet);
}

// Without a graphics card the drawing is done by other threads of this program: they count.
BENCHMARK(spritesWithPlainSdl)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();
BENCHMARK(spritesWithTheTree)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();
// These two count the time of the main thread alone, since their pictures lie beyond the edge and
// leave hardly any drawing to others.
BENCHMARK(asManyWithPlainSdl)->Unit(benchmark::kMicrosecond);
BENCHMARK(walkingALargeTree)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    // The factor 1.5 is measured against plain SDL, while `walkingALargeTree` names no partner and
    // has a limit of its own.
    return kv::runBenchmarks(
        count, words, {{"spritesWithTheTree", 1.5, "", "spritesWithPlainSdl"}, {"walkingALargeTree", 1000}});
}
