/*
 * Draws small scenes and looks at single pixels of the result, then tests the loading of picture
 * files. The Drawing tests put nodes on the stage of a 100 by 60 window, and each look at a pixel
 * takes a new picture of it, so a change to a node shows in the next check. Expected colours are
 * worked out by hand and compared with a small tolerance. The later tests use a Canvas directly,
 * or write good and damaged files to a temporary folder and compare what loading them gives.
 */
#include <SDL_image.h>
#include <ctime>
#include <fstream>
#include <gmock/gmock.h>

#include "platform/base/Log.h"
#include "platform/display/Canvas.h"
#include "platform/display/Scroller.h"
#include "platform/display/Shapes.h"
#include "support/Drive.h"

namespace kv {
namespace {

// Four rows of five: the factors for red, green, blue and alpha, then a number to add. All three
// colour rows take red alone, so 0x804020 becomes 0x808080.
constexpr ColourMatrix GREY{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 1, 0};

std::shared_ptr<Box> box(Colour colour, const Rect& place) {
    auto made = std::make_shared<Box>(colour);
    made->setPosition(place.x, place.y);
    made->setSize(place.width, place.height);
    return made;
}

/// A picture whose pixels are given as 0xRRGGBB, or nothing for a transparent black one.
std::shared_ptr<Texture> texture(int width, const std::vector<std::optional<u32>>& colours) {
    Pixels pixels{width, int(colours.size()) / width, {}};
    for (const auto& colour : colours) {
        const u32 c = colour.value_or(0);
        pixels.data.insert(pixels.data.end(), {u8(c >> 16), u8(c >> 8), u8(c), u8(colour ? 255 : 0)});
    }
    return std::make_shared<Texture>(std::move(pixels));
}

class Drawing : public testing::Test {
protected:
    /// The colour that is shown there, with room for a rounding difference.
    static auto isColour(u32 wanted) {
        return testing::ResultOf([wanted](u32 is) { return distance(is, wanted); }, testing::Le(3));
    }
    // The largest difference in any one channel, not their sum, so a tolerance of 3 holds for each
    // channel.
    static int distance(u32 a, u32 b) {
        int most = 0;
        for (int shift = 0; shift < 24; shift += 8)
            most = std::max(most, std::abs(int(a >> shift & 255) - int(b >> shift & 255)));
        return most;
    }
    u32 at(int x, int y) {
        const Pixels shown = drive.picture();
        const u8* pixel = shown.data.data() + (y * shown.width + x) * 4;
        return u32(pixel[0]) << 16 | u32(pixel[1]) << 8 | pixel[2];
    }
    // Adds on top of what is there, so the order of calls is the order of drawing.
    std::shared_ptr<Picture> show(const Image& image, const Rect& place) {
        auto picture = std::make_shared<Picture>(image);
        picture->setPosition(place.x, place.y);
        picture->setSize(place.width, place.height);
        drive.stage()->add(picture);
        return picture;
    }

    Drive drive{100, 60};
};

TEST_F(Drawing, AScrollerFadesOnlyWhereMoreFollows) {
    const auto scroller = std::make_shared<Scroller>();
    scroller->setSize(100, 60);
    scroller->setContent(box(0xff0000, {0, 0, 100, 200}));
    // The content is 200 high in a view of 60, so at first only the lower edge fades, from 40 to
    // 60. The middle of row 50 is 9.5 from the end: 9.5 / 20 * 255 is about 121. At 140 the
    // content is at its end, and the fade is at the top instead.
    scroller->setFadingEdges(20);
    drive.stage()->add(scroller);
    EXPECT_THAT(at(50, 1), isColour(0xff0000));
    EXPECT_THAT(at(50, 35), isColour(0xff0000));
    EXPECT_NEAR(int(at(50, 50) >> 16), 121, 8);
    EXPECT_LT(at(50, 59) >> 16, 16u);
    scroller->setScrollPosition({0, 140});
    EXPECT_LT(at(50, 0) >> 16, 16u);
    EXPECT_THAT(at(50, 59), isColour(0xff0000));
}

TEST_F(Drawing, AGroupFadesAsOnePicture) {
    const auto group = std::make_shared<Node>();
    group->add(box(0xff0000, {10, 10, 30, 30}));
    group->add(box(0x0000ff, {20, 10, 30, 30}));
    group->setAlpha(0.5);
    drive.stage()->add(group);
    EXPECT_THAT(at(15, 20), isColour(0x800000));
    // Blue covers red inside the group first, and the result is then halved. Fading each box by
    // itself would leave some red here.
    EXPECT_THAT(at(25, 20), isColour(0x000080));  // no red shines through
    group->setPosition(-15, 0);                   // partly outside the screen
    EXPECT_THAT(at(10, 20), isColour(0x000080));
    group->setBlend(Blend::ADD);
    // Goes beneath the group. Adding half of the blue to it gives 0x40 + 0x80 = 0xc0, while red
    // and green stay 0x40.
    drive.stage()->addAt(box(0x404040, {0, 0, 100, 60}), 0);
    EXPECT_THAT(at(10, 20), isColour(0x4040c0));
}

TEST_F(Drawing, ClipsCutEachOtherAndTurn) {
    const auto outer = box(0x00ff00, {0, 0, 50, 50}), inner = box(0xff0000, {10, 10, 80, 80});
    outer->setClip(Rect{0, 0, 40, 40});
    // Counted from the inner box, so it leaves x from 10 to 20 on the screen. The outer clip also
    // cuts this child, which ends at 40 although its own clip goes on.
    inner->setClip(Rect{0, 0, 10, 80});
    outer->add(inner);
    drive.stage()->add(outer);
    EXPECT_THAT(at(15, 15), isColour(0xff0000));
    EXPECT_THAT(at(25, 15), isColour(0x00ff00));
    EXPECT_THAT(at(45, 15), isColour(0x000000));
    EXPECT_THAT(at(15, 45), isColour(0x000000));
    outer->setPosition(50, 0);
    // A quarter turn about (50, 0) takes a point (x, y) of the box to (50 - y, x). So (35, 15)
    // shows what was at (15, 15), and (5, 15) is at y = 45, beyond the clip.
    outer->setRotation(90);
    EXPECT_THAT(at(35, 15), isColour(0xff0000));
    EXPECT_THAT(at(35, 25), isColour(0x00ff00));
    EXPECT_THAT(at(5, 15), isColour(0x000000));
}

TEST_F(Drawing, EachDrawHasItsOwnSampling) {
    const auto pair = texture(2, {0x000000, 0xffffff});
    show(pair, {0, 0, 40, 10});
    // The same texture is drawn both ways in one frame, so neither draw may leave its setting to
    // the other.
    show(pair, {0, 20, 40, 10})->setSmooth(false);
    EXPECT_GT(distance(at(19, 5), 0x000000), 60);
    EXPECT_THAT(at(19, 25), isColour(0x000000));
    EXPECT_THAT(at(20, 25), isColour(0xffffff));
}

/// As the tiles of a map do: each shows half of the pixel that both have.
TEST_F(Drawing, NeighboursThatShareAPixelLeaveNothingOpen) {
    const auto whole = texture(8, std::vector<std::optional<u32>>(32, 0xffffff));
    show({whole, {0, 0, 7.5, 4}}, {20, 0, 7.5, 4});
    // The two meet at 27.5, in the middle of a screen pixel that each covers by half. The
    // background must not show through there.
    show({whole, {0.5, 0, 7.5, 4}}, {27.5, 0, 7.5, 4});
    for (int x = 20; x < 34; ++x)
        EXPECT_THAT(at(x, 2), isColour(0xffffff)) << x;
}

TEST_F(Drawing, SmallPicturesAreAveragesAndEdgesStayClean) {
    std::vector<std::optional<u32>> board;
    // Each screen pixel stands for 4 by 4 of the board, 8 white and 8 black, and so must be half
    // grey. Picking single pixels would give black or white.
    for (int i = 0; i < 64 * 64; ++i)
        board.push_back((i / 64 + i) % 2 ? 0xffffff : 0x000000);
    show(texture(64, board), {0, 0, 16, 16});
    EXPECT_THAT(at(8, 8), isColour(0x808080));

    // White beside transparent black, on white.
    drive.stage()->add(box(0xffffff, {40, 0, 40, 40}));
    // Between the two pixels the colour must not drift towards the black of the transparent one,
    // or a dark edge would appear on the white.
    show(texture(2, {0xffffff, std::nullopt}), {40, 0, 40, 10});
    for (int x = 40; x < 80; x += 5)
        EXPECT_THAT(at(x, 5), isColour(0xffffff));
}

TEST_F(Drawing, ANineSliceKeepsItsCorners) {
    // The blue value of each pixel is its number, so a shown pixel tells which part of the frame
    // it came from. Corners stay one unit wide, and the middle, 5, fills all from 11 to 28.
    const auto frame = texture(3, {1, 2, 3, 4, 5, 6, 7, 8, 9});
    const auto picture = show(frame, {10, 10, 20, 20});
    picture->setNineSlice(Rect{1, 1, 1, 1});
    picture->setSmooth(false);
    const Pixels shown = drive.picture();
    const auto blue = [&](int x, int y) { return int(shown.data[std::size_t(y * shown.width + x) * 4 + 2]); };
    EXPECT_THAT((std::vector{blue(10, 10), blue(20, 10), blue(29, 10), blue(10, 20), blue(11, 11),
                             blue(28, 28), blue(29, 29)}),
                testing::ElementsAre(1, 2, 3, 4, 5, 5, 9));

    // With two pixels for each unit, nothing moves.
    std::vector<std::optional<u32>> dense;
    // Each number now fills a block of 2 by 2: pixel 14, in row 2 and column 2, gives 3 + 1 + 1 =
    // 5. At a density of 2 the frame still measures 3 by 3 units.
    for (int i = 0; i < 36; ++i)
        dense.push_back(i / 12 * 3 + i % 6 / 2 + 1);
    picture->setImage(Image(texture(6, dense), {0, 0, 6, 6}, 2));
    EXPECT_EQ(drive.picture().data, shown.data);
}

TEST_F(Drawing, ColourMatricesWorkOnWholeGroups) {
    const auto group = std::make_shared<Node>();
    group->add(box(0x804020, {0, 0, 20, 20}));
    group->add(std::make_shared<Picture>(texture(1, {0x204080})));
    group->children()[1]->setPosition(10, 0);
    group->children()[1]->setSize(20, 20);
    drive.stage()->add(group);
    group->setFilters({GREY});
    EXPECT_THAT(at(5, 5), isColour(0x808080));
    EXPECT_THAT(at(25, 5), isColour(0x202020));
    // Filters apply in the order given: red 0x20 goes to all channels, then 100 is added to red
    // alone, which makes 0x842020. The other way round it would be 0x848484.
    group->setFilters({GREY, ColourMatrix{1, 0, 0, 0, 100, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0}});
    EXPECT_THAT(at(25, 5), isColour(0x842020));
    group->setFilters({});
    EXPECT_THAT(at(25, 5), isColour(0x204080));
}

TEST_F(Drawing, LightFallsOnlyOnWhatIsThere) {
    constexpr ColourMatrix BRIGHTER{1, 0, 0, 0, 100, 0, 1, 0, 0, 100, 0, 0, 1, 0, 100, 0, 0, 0, 1, 0};
    drive.stage()->add(box(0x202020, {0, 0, 100, 60}));
    const auto group = std::make_shared<Node>();
    group->add(box(0x104080, {0, 0, 20, 20}));
    group->add(box({0x000000, 0.5}, {40, 0, 20, 20}));
    group->setFilters({BRIGHTER});
    drive.stage()->add(group);
    EXPECT_THAT(at(10, 10), isColour(0x74a4e4));
    EXPECT_THAT(at(30, 10), isColour(0x202020)) << "between the two there is nothing";
    // Black plus 100 is drawn at half strength over 0x20: 50 + 16 = 66, which is 0x42. The full
    // 100 would mean that light ignores transparency.
    EXPECT_THAT(at(50, 10), isColour(0x424242)) << "half of the ground, and half of the light";
    group->setAlpha(0.5);
    EXPECT_THAT(at(10, 10), isColour(0x4a6282));
}

TEST_F(Drawing, AGlowSurroundsAGroupAndFollowsItsChanges) {
    const auto group = std::make_shared<Node>();
    const auto inside = box(0x0000ff, {0, 0, 20, 20});
    group->add(inside);
    group->setPosition(30, 20);
    group->setFilters({Glow{.colour = 0xff0000, .blurX = 6, .blurY = 6, .strength = 8}});
    drive.stage()->add(group);
    EXPECT_THAT(at(40, 30), isColour(0x0000ff));
    // The group covers x from 30 to 50. The glow reaches 2 beyond its edge but not 10.
    EXPECT_THAT(at(28, 30), isColour(0xff0000));
    EXPECT_THAT(at(20, 30), isColour(0x000000));
    // A change inside the group must renew the picture that was made of it for the filter, while
    // the move below can use it again.
    inside->setColour(0x00ff00);
    EXPECT_THAT(at(40, 30), isColour(0x00ff00));
    group->setX(50);  // moves as a picture
    EXPECT_THAT(at(48, 30), isColour(0xff0000));
    EXPECT_THAT(at(28, 30), isColour(0x000000));
    group->setFilters({Shadow{.colour = 0xffffff, .distance = 10, .angle = 0, .blurX = 0, .blurY = 0}});
    EXPECT_THAT(at(75, 30), isColour(0xffffff));
    EXPECT_THAT(at(48, 30), isColour(0x000000));
}

TEST_F(Drawing, TexturesSurviveTheirWindow) {
    const auto picture = texture(1, {0x123456});
    show(picture, {0, 0, 10, 10});
    EXPECT_THAT(at(5, 5), isColour(0x123456));
    Drive other(100, 60);
    // The texture is now drawn by two windows in turn. Neither may rely on what the other has put
    // on its card.
    other.stage()->add(std::make_shared<Picture>(picture));
    EXPECT_EQ(other.picture().data[0], 0x12);
    EXPECT_THAT(at(5, 5), isColour(0x123456));
}

/// It costs no more than what it is drawn on: its head may name millions of pixels.
TEST_F(Drawing, APictureThatIsDamagedInsideIsOneLoudField) {
    const std::string path = testing::TempDir() + "/damaged-inside.png";
    ASSERT_TRUE(savePicture({1500, 1500, std::vector<u8>(std::size_t{1500} * 1500 * 4, 200)}, path));
    std::fstream file(path, std::ios::binary | std::ios::in | std::ios::out);
    // Hits the packed pixels and leaves the head alone, so the file still tells its size and the
    // damage is found when it is unpacked.
    file.seekp(1000).put('\x55');
    file.close();
    const auto damaged = show(loadTexture(path), {10, 10, 30, 30});
    damaged->setHitShape(true);
    EXPECT_THAT(at(20, 20), isColour(0xff00c8));
    EXPECT_TRUE(damaged->image().texture->pixels().data.empty());
    EXPECT_EQ(drive.stage()->hitTest({20, 20}), damaged);
    // This filter would turn the field white if it applied to it.
    damaged->setFilters({GREY});
    EXPECT_THAT(at(20, 20), isColour(0xff00c8));
}

/// What springs out of a point has its smallest copy on the card by then, which is a few blocks.
TEST(Canvases, ALargePictureIsLateRatherThanShownInBlocks) {
    // Needs no screen, so the test also runs on a machine without one.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_HIDDEN);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, 0);
    {
        constexpr double NO_TIME = 0, ALL_TIME = std::numeric_limits<double>::infinity();
        // Lives in a block of its own, so that it is gone before its renderer is destroyed.
        Canvas canvas(renderer);
        const auto picture = texture(64, std::vector<std::optional<u32>>(64 * 64, 0xffffff));
        const auto isShown = [&](double side, double mostWork) {
            canvas.begin(0x000000, nullptr, mostWork);
            canvas.draw(picture, {0, 0, side, side});
            canvas.end();
            return canvas.isWhole();
        };
        // With unlimited work a small copy gets ready. Without any, that copy will do at side 8
        // but is too coarse at 64, so the picture is left out and the frame is not whole. Once the
        // large one has been loaded, no more work is needed for 8.
        ASSERT_TRUE(isShown(2, ALL_TIME));
        EXPECT_TRUE(isShown(8, NO_TIME)) << "soft for a moment";
        EXPECT_FALSE(isShown(64, NO_TIME));
        EXPECT_TRUE(isShown(64, ALL_TIME));
        EXPECT_TRUE(isShown(8, NO_TIME));
    }
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

std::string jpeg(Pixels pixels) {
    // The surface uses these pixels without copying them, so they must live until it is freed. The
    // parameter is a copy because SDL wants them writable.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), pixels.width, pixels.height,
                                                              32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
    std::string file(10'000, '\0');
    SDL_RWops* target = SDL_RWFromMem(file.data(), int(file.size()));
    IMG_SaveJPG_RW(surface, target, 0, 90);
    // The position after writing is the length of the file, and must be asked for before the
    // target is closed.
    file.resize(std::size_t(SDL_RWtell(target)));
    SDL_RWclose(target);
    SDL_FreeSurface(surface);
    return file;
}

TEST(Pictures, OnlyTheLatestFilesStayUnpacked) {
    // 1100 * 1000 pixels of 4 bytes make the 4,400,000. Two such pictures are too much to keep:
    // asking for the pixels of one packs the other.
    const Pixels large{1100, 1000, std::vector<u8>(4'400'000, 77)};
    setPictureFolders({testing::TempDir()});
    std::vector<std::shared_ptr<Texture>> files;
    for (const char* name : {"first.png", "second.png"}) {
        ASSERT_TRUE(savePicture(large, testing::TempDir() + name));
        EXPECT_EQ(files.emplace_back(loadTexture(name))->pixels().data, large.data);
    }
    EXPECT_TRUE(files[0]->isPacked());
    EXPECT_FALSE(files[1]->isPacked());
    EXPECT_EQ(files[0]->pixels().data, large.data);
    EXPECT_TRUE(files[1]->isPacked());
}

TEST(Pictures, BadFilesGiveALineAndAPlaceholder) {
    std::string log;
    const LogSink before = setLogSink([&](std::string_view line) { log += line; });
    const std::string folder = testing::TempDir();
    const auto good = texture(4, std::vector<std::optional<u32>>(16, 0x335577))->pixels();
    ASSERT_TRUE(savePicture(good, folder + "/good.png"));
    std::ifstream file(folder + "/good.png", std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    std::string huge = bytes;
    // Width and height begin at byte 16 of a PNG, after 8 bytes of signature and 8 of chunk length
    // and name. The length 8 is given because the text contains zeros.
    huge.replace(16, 8, std::string("\0\x01\0\0\0\x01\0\0", 8));  // 65,536 by 65,536
    std::string promises = bytes;
    promises.replace(16, 8, std::string("\0\0\x08\0\0\0\x10\0", 8));  // 2048 by 4096, in a few bytes
    std::string leadsOut = bytes;
    // The four bytes before a chunk's name are its length; this one points far beyond the end of
    // the file.
    leadsOut.replace(bytes.find("IDAT") - 4, 4, "\x7f\xff\xff\xff");
    setPictureFolders({folder});
    const std::string photo = jpeg(good);
    // Shows that the photo is good before it is cut, so the missing 9 bytes are what makes the
    // case below fail.
    EXPECT_EQ(decodePicture(photo).width, good.width);
    const std::pair<std::string, std::string> cases[] = {{"cut.png", bytes.substr(0, bytes.size() / 2)},
                                                         {"cut.jpg", photo.substr(0, photo.size() - 9)},
                                                         {"empty.png", ""},
                                                         {"text.png", "no picture"},
                                                         {"huge.png", huge},
                                                         {"promises.png", promises},
                                                         {"leads-out.png", leadsOut},
                                                         {"drawing.svg", "<svg width='9' height='9'/>"}};
    for (const auto& [name, content] : cases) {
        std::ofstream(folder + "/" + name, std::ios::binary) << content;
        log.clear();
        EXPECT_EQ(loadTexture(name)->pixels().data, placeholderPixels().data) << name;
        EXPECT_THAT(log, testing::HasSubstr(name));
    }
    EXPECT_EQ(loadTexture("missing.png")->width(), placeholderPixels().width);
    EXPECT_EQ(loadTexture("good.png")->pixels().data, good.data);

    // The head of a photo that is all head is read in one go.
    std::string segments = "\xff\xd8";
    // Each segment has a length of 2, which counts just itself, so the head advances by 4 bytes at
    // a time through 400,000. Starting over for each segment would break the limit of one second.
    for (int i = 0; i < 100'000; ++i)
        segments += std::string("\xff\xe0\0\2", 4);
    const auto begin = std::clock();  // the machine may be busy with other things
    EXPECT_TRUE(decodePicture(segments).isEmpty());
    EXPECT_LT(std::clock() - begin, CLOCKS_PER_SEC);

    // A text in the file tells which edges keep their size; the checksum is nobody's business here.
    const auto withText = [&](const std::string& value, const std::string& name = "stretch") {
        const std::string text = "tEXt" + name + std::string(1, '\0') + value;
        // Byte 33 is the end of the first chunk: 8 of signature, then 4 + 4 + 13 + 4. The length
        // of a chunk leaves out its four-letter name, hence the - 4.
        return decodePicture(bytes.substr(0, 33) + std::string{0, 0, 0, char(text.size() - 4)} + text +
                             "\1\2\3\4" + bytes.substr(33));
    };
    // Left, top, right and bottom edges. In a picture of 4 by 4 the middle begins at (1, 0) and
    // measures 4 - 1 - 2 = 1 by 4 - 0 - 1 = 3.
    EXPECT_EQ(withText("1 0 2 1").slices, (NineSlice{{1, 0, 1, 3}}));
    EXPECT_TRUE(withText("1 0 2 1 repeat").slices.repeats);
    EXPECT_EQ(Image(std::make_shared<Texture>(withText("2", "density"))).size(), (Size{2, 2}));
    EXPECT_EQ(withText("nonsense", "density").density, 1);
    // The edges in "3 0 3 0" add up to 6 of 4 pixels. Whatever the text says, the middle must stay
    // inside the picture.
    for (const char* nonsense : {"", "x", "1 2", "3 0 3 0", "-1 0 0 0"}) {
        const Rect middle = withText(nonsense).slices.middle;
        EXPECT_EQ(middle.cutTo({0, 0, 4, 4}), middle) << nonsense;
    }
    setLogSink(before);
}

}  // namespace
}  // namespace kv
