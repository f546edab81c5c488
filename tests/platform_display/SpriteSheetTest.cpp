/*
 * Checks how a sheet is read from XML over a texture: which pictures it takes in, how they are
 * found by name or prefix, and how its density changes their size. The texture is blank, since
 * only regions and sizes are compared.
 */
#include <gmock/gmock.h>

#include "platform/base/Log.h"
#include "platform/display/Shapes.h"
#include "platform/display/SpriteSheet.h"

namespace kv {
namespace {

TEST(SpriteSheet, FindsPicturesByNameAndFramesByPrefix) {
    std::string log;
    // The sink writes into a local string, so the former one is put back before the string goes.
    const LogSink before = setLogSink([&](std::string_view line) { log += line; });
    const auto texture = std::make_shared<Texture>(Pixels{64, 32, std::vector<u8>(64 * 32 * 4)});
    const auto sheet = SpriteSheet::read(R"(<sheet>
        <picture name="fire_B" x="20" y="0" width="10" height="32"/>
        <picture name="fire_a" x="0" y="0" width="20" height="32"/>
        <picture name="fire" x="40" y="0" width="5" height="5"/>
        <picture name="Fire_c" x="50" y="0" width="5" height="5"/>
        <picture name="far" x="60" y="0" width="5" height="5"/>
    </sheet>)",
                                         texture);
    setLogSink(before);
    ASSERT_TRUE(sheet);
    EXPECT_EQ(sheet->picture("fire").region, (Rect{40, 0, 5, 5}));
    EXPECT_FALSE(sheet->picture("FIRE"));
    // It would reach from 60 to 65 in a texture 64 wide, so it is left out and named in the log.
    EXPECT_FALSE(sheet->picture("far"));
    EXPECT_THAT(log, testing::HasSubstr("far"));
    std::vector<double> widths;
    for (const Image& image : sheet->pictures("fire_"))
        widths.push_back(image.region.width);
    // The order ignores case, a before B, while the prefix does not: "Fire_c" is missing, and so
    // is "fire", which has no underscore.
    EXPECT_THAT(widths, testing::ElementsAre(20, 10));
    EXPECT_EQ(sheet->pictures().size(), 4u);
    // XML that cannot be read gives no sheet at all.
    EXPECT_FALSE(SpriteSheet::read("<sheet", texture));
}

TEST(SpriteSheet, DensePicturesAreNoLargerOnTheScreen) {
    const auto texture = std::make_shared<Texture>(Pixels{64, 32, std::vector<u8>(64 * 32 * 4)});
    const auto sheet = SpriteSheet::read(
        R"(<sheet density="2"><picture name="a" x="0" y="0" width="40" height="20"/></sheet>)", texture);
    Picture picture(sheet->picture("a"));
    // At density 2 two pixels of the texture make one unit on the stage: 40 by 20 becomes 20 by
    // 10.
    EXPECT_EQ(picture.width(), 20);
    EXPECT_EQ(picture.height(), 10);
}

}  // namespace
}  // namespace kv
