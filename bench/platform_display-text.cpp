// Measures texts that change all the time, beside plain Pango.
#include <pango/pangocairo.h>

#include "Benchmarks.h"
#include "Screen.h"
#include "platform/display/Canvas.h"
#include "platform/display/Font.h"
#include "platform/display/Label.h"
#include "platform/display/Stage.h"

namespace kv {
namespace {

// A full screen of numbers and names, of which a tenth changes in each tick.
constexpr int LABELS = 200, CHANGING = 20, WIDTH = 180, HEIGHT = 30;
// In pixels, and the same for both sides.
constexpr double FONT_SIZE = 24;

// Every tenth label carries the tick: label 10 reads 10003 at tick 3, while label 11 stays at
// 11000 for good.
std::string textOf(int label, int tick) {
    return "坦克 " + std::to_string(label * 1000 + (label % (LABELS / CHANGING) == 0 ? tick : 0));
}
// Ten labels to a row. Label 37 is in column 7 of row 3, at 1330, 150; the division has to be one
// of integers for that. The steps of 190 and 50 are wider than a texture, so no two overlap.
Point placeOf(int label) {
    return {double(label % 10 * 190), double(label / 10 * 50)};
}

/// What a program without a display tree would do: it knows itself which texts change, and keeps a texture
/// for each of them.
void labelsWithPlainPango(benchmark::State& state) {
    const Screen screen;
    // Plain handles without a destructor: both are released by hand after the loop.
    struct Text {
        PangoLayout* layout;
        SDL_Texture* texture;
    };
    std::vector<Text> texts;
    PangoFontDescription* font = pango_font_description_from_string(fontFamilies(""));
    // An absolute size is in device units and not in points, so the resolution of the font context
    // does not change it. Pango counts in fractions of a unit, hence the factor.
    pango_font_description_set_absolute_size(font, FONT_SIZE * PANGO_SCALE);
    for (int i = 0; i < LABELS; ++i) {
        texts.push_back(
            {pango_layout_new(fontContext()), SDL_CreateTexture(screen.renderer, SDL_PIXELFORMAT_ARGB8888,
                                                                SDL_TEXTUREACCESS_STATIC, WIDTH, HEIGHT)});
        // The layout keeps its own copy, so one description serves all of them and is freed once
        // at the end.
        pango_layout_set_font_description(texts.back().layout, font);
        SDL_SetTextureBlendMode(texts.back().texture, SDL_BLENDMODE_BLEND);
    }
    // Draws one text into fresh pixels, which start as zeros and so are transparent, and uploads
    // them over the old texture. Nothing of the former text can shine through.
    const auto paint = [&](int label, int tick) {
        const auto& [layout, texture] = texts[std::size_t(label)];
        pango_layout_set_text(layout, textOf(label, tick).c_str(), -1);
        std::vector<u32> pixels(WIDTH * HEIGHT);
        // Cairo draws straight into `pixels` and does not own them, so the vector has to outlive
        // the surface. A row takes 180 * 4 = 720 bytes, here as in the upload below.
        cairo_surface_t* surface = cairo_image_surface_create_for_data(
            reinterpret_cast<u8*>(pixels.data()), CAIRO_FORMAT_ARGB32, WIDTH, HEIGHT, WIDTH * 4);
        cairo_t* cairo = cairo_create(surface);
        cairo_set_source_rgb(cairo, 1, 1, 1);
        pango_cairo_show_layout(cairo, layout);
        cairo_destroy(cairo);
        cairo_surface_destroy(surface);
        SDL_UpdateTexture(texture, nullptr, pixels.data(), WIDTH * 4);
    };
    // Every label needs its picture before the loop, which paints again only those that change.
    for (int i = 0; i < LABELS; ++i)
        paint(i, 0);

    int tick = 0;
    for (auto _ : state) {
        ++tick;
        // The step of 10 has to match the condition in `textOf`: labels 0, 10 and so on to 190 are
        // painted, 20 in all.
        for (int i = 0; i < LABELS; i += LABELS / CHANGING)
            paint(i, tick);
        SDL_RenderClear(screen.renderer);
        // The frame was cleared, so all textures are copied, not just the new ones.
        for (int i = 0; i < LABELS; ++i) {
            const SDL_Rect place{int(placeOf(i).x), int(placeOf(i).y), WIDTH, HEIGHT};
            SDL_RenderCopy(screen.renderer, texts[std::size_t(i)].texture, nullptr, &place);
        }
        screen.finish();
    }
    for (const Text& text : texts) {
        g_object_unref(text.layout);
        SDL_DestroyTexture(text.texture);
    }
    pango_font_description_free(font);
}

// Here nobody tells the tree which texts change: each label is given its text in every frame, and
// most of them get the one they have.
void labels(benchmark::State& state) {
    const Screen screen;
    Canvas canvas(screen.renderer);
    const auto stage = Stage::make(1920, 1080);
    std::vector<std::shared_ptr<Label>> all;
    for (int i = 0; i < LABELS; ++i) {
        all.push_back(std::make_shared<Label>(textOf(i, 0)));
        all.back()->setFontSize(FONT_SIZE);
        all.back()->setPosition(placeOf(i).x, placeOf(i).y);
        stage->add(all.back());
    }
    int tick = 0;
    for (auto _ : state) {
        // With the argument 1 the tick moves on and 20 texts differ from the last frame. With 0 it
        // stands still, and what remains is the cost of setting equal texts and drawing.
        tick += int(state.range(0));
        for (int i = 0; i < LABELS; ++i)
            all[std::size_t(i)]->setText(textOf(i, tick));
        stage->settle();
        canvas.begin(0x000000);
        stage->draw(canvas);
        canvas.end();
        screen.finish();
    }
}

BENCHMARK(labelsWithPlainPango)->Unit(benchmark::kMicrosecond);
// Runs `labels` twice, first with changing texts and then with texts that stay.
BENCHMARK(labels)->ArgName("changing")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    return kv::runBenchmarks(count, words, {{"labels", 2.5, "", "labelsWithPlainPango"}});
}
