// Measures two hundred cells and a busy chat that scroll, beside as many pictures with plain SDL.
#include <algorithm>
#include <chrono>

#include "Benchmarks.h"
#include "Frames.h"
#include "platform/display/List.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {
namespace {

// Does its work in the constructor, so that it can be a base class or a local variable. It has to
// exist before the first picture is looked up.
struct Setup {
    Setup() { setPictureFolders({KV_SOURCE_DIR "/build/app"}); }
};

/// The main loop. It remembers its longest frame, with all that a graphics card would do.
class TimedFrames : Setup, public Frames {
public:
    // Measures with a clock that never jumps back, and keeps the greatest value since the last
    // `forget`.
    void draw() {
        const auto begin = std::chrono::steady_clock::now();
        frame();
        const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - begin;
        m_longest = std::max(m_longest, passed.count());
    }
    // Called after the first frames, so that building the rows does not count as the longest
    // frame.
    void forget() { m_longest = 0; }
    double longest() const { return m_longest; }

private:
    double m_longest = 0;
};

/// An item as the bag shows it: ground, picture, border, and how many there are.
struct Cell : RowOf<int> {
    // The parts lie on each other in this order, the number on top. `NAMED` ties a part to the
    // member of that name. This happens in the body of the constructor, when the members already
    // exist: their own initialisation can no longer empty them.
    Cell() : RowOf(168, 168) {
        build({
            part<C2DImage>(ui("bag/itemGround2.png")).filling(),
            part<C2DImage>().as(NAMED(picture)).filling(),
            part<C2DImage>(ui("bag/itemBorder2.png")).filling(),
            part<NumLabel>()
                .as(NAMED(count))
                .anchored({.right = 14, .bottom = 8})
                .set(&Label::setFontSize, 46)
                .set(&Label::setOutline, 0x04101a, 4.6),
        });
    }
    // Item 10 gets picture 10 % 8 = 2, the plate, and the count 370. The 8 has to match the length
    // of `FILES`, and items must not be negative, as they choose an index.
    void show(const int& item) override {
        constexpr const char* FILES[] = {"barrel", "engine", "plate", "sight",
                                         "gun",    "track",  "core",  "bolt"};
        picture->setSource(std::string("res/zh_CN/icon/item/") + FILES[item % 8] + ".png");
        count->setText(std::to_string(item * 37 % 1000));
    }
    std::shared_ptr<C2DImage> picture;
    std::shared_ptr<NumLabel> count;
};

// A pitch is a cell of 168 and a gap of 16.
constexpr int CELLS = 200, COLUMNS = 6, PITCH = 184;

void scrollingCells(benchmark::State& state) {
    TimedFrames frames;
    const auto list = std::make_shared<List>();
    // Six cells and five gaps make 6 * 168 + 5 * 16 = 1088. The height shows a little more than
    // four rows, so cells are cut off at the edge while they scroll.
    list->setSize(1088, 816);
    list->setGap(PITCH - 168);
    list->setColumns(COLUMNS);
    list->setRow<Cell>();
    std::vector<int> items(CELLS);
    for (int i = 0; i < CELLS; ++i)
        items[std::size_t(i)] = i;
    list->setItems(items);
    frames.stage()->add(list);
    // The first frame builds the cells. It is drawn before the loop and then forgotten, so it
    // counts neither in the time nor in the longest frame.
    frames.draw();
    frames.forget();
    double y = 0, way = 40;  // a fast throw
    for (auto _ : state) {
        // Turns round before the step would leave the range, so the position never goes beyond
        // either end and the list moves in every frame.
        if (y + way < 0 || y + way > list->scrollRange().y) way = -way;
        list->setScrollPosition({0, y += way});
        frames.draw();
    }
    state.counters["longest ms"] = frames.longest();
}

/// The same pictures without any text or tree.
void asManyPicturesWithPlainSdl(benchmark::State& state) {
    // Never used again, but its constructor sets the folders that `readPictureFile` needs.
    const Setup setup;
    const Screen screen;
    std::vector<SDL_Texture*> layers;
    // From the bottom to the top, as in `Cell`: each place is drawn with all three before the
    // next.
    for (const char* file : {"UI/ui_1920x1080/bag/itemGround2.png", "icon/item/barrel.png",
                             "UI/ui_1920x1080/bag/itemBorder2.png"}) {
        const Pixels pixels = decodePicture(*readPictureFile(std::string("res/zh_CN/") + file));
        layers.push_back(SDL_CreateTexture(screen.renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                           pixels.width, pixels.height));
        SDL_UpdateTexture(layers.back(), nullptr, pixels.data.data(), pixels.width * 4);
        SDL_SetTextureBlendMode(layers.back(), SDL_BLENDMODE_BLEND);
    }
    int y = 0;
    for (auto _ : state) {
        // All rows look alike, so after one pitch the picture repeats and y can start over: 160 is
        // followed by 200 % 184 = 16.
        y = (y + 40) % PITCH;
        SDL_RenderClear(screen.renderer);
        // Six rows, one more than fit, because y moves them up by as much as a pitch: even then
        // they reach below the 816 pixels of the list.
        for (int i = 0; i < COLUMNS * 6; ++i)
            for (SDL_Texture* layer : layers) {
                const SDL_Rect place{i % COLUMNS * PITCH, i / COLUMNS * PITCH - y, 168, 168};
                SDL_RenderCopy(screen.renderer, layer, nullptr, &place);
            }
        screen.finish();
    }
    // `screen` was declared earlier and is destroyed later, so its renderer still exists here.
    for (SDL_Texture* layer : layers)
        SDL_DestroyTexture(layer);
}

// One line of the chat. It takes markup, as the names are coloured by a tag, and wraps at the
// width of the row.
struct Line : RowOf<std::string> {
    Line() : RowOf(900, 84) {
        build({part<TextLabel>()
                   .as(NAMED(text))
                   .filling()
                   .set(&Label::setFontSize, 30)
                   .set(&Label::setWrapping, true)});
    }
    void show(const std::string& line) override { text->setMarkup(line); }
    std::shared_ptr<TextLabel> text;
};

/// Each frame a new line, while all above it moves up: three times as many as a thousand a minute.
void aBusyChat(benchmark::State& state) {
    TimedFrames frames;
    const auto list = std::make_shared<List>();
    list->setSize(900, 700);
    list->setRow<Line>();
    frames.stage()->add(list);
    int said = 0;
    std::vector<std::string> lines;
    for (auto _ : state) {
        ++said;
        // Both numbers grow with each line, so no line equals an earlier one and each text has to
        // be laid out anew.
        lines.push_back("<font color=\"#ffd24c\">[世界] 小螺丝" + std::to_string(said) +
                        "：</font>三缺一，来个能扛的！ Còn thiếu một người, ai vào không? " +
                        std::to_string(said * 7919));
        // From the 101st frame on the oldest line goes, and every other line moves to the index
        // before it. The list then gets 100 items of which each differs from the one at its place
        // before.
        if (lines.size() > 100) lines.erase(lines.begin());
        list->setItems(lines);
        frames.draw();
        // Comes after the drawing, so the newest line is brought into view for the next frame.
        list->revealItem(int(lines.size()) - 1);
        // By then the 700 pixels are long filled with rows of 84, and the frames that built them
        // are left out of the longest.
        if (said == 20) frames.forget();
    }
    state.counters["longest ms"] = frames.longest();
}

BENCHMARK(asManyPicturesWithPlainSdl)->Unit(benchmark::kMillisecond);
BENCHMARK(scrollingCells)->Unit(benchmark::kMillisecond);
// A fixed number, because the frames are not alike: the list grows for the first 100 and is full
// for the other 500. The mean would otherwise depend on how many are run.
BENCHMARK(aBusyChat)->Unit(benchmark::kMillisecond)->Iterations(600);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    return kv::runBenchmarks(count, words,
                             {{"scrollingCells", 3, "", "asManyPicturesWithPlainSdl"}, {"aBusyChat", 8}});
}
