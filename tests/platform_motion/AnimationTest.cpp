/*
 * Checks how animation files are read and how the three players, Clip, Skeleton and
 * PictureSequence, turn time into pictures. Most tests share one tiny animation built in memory,
 * whose positions can be worked out in the head: one unit of x for each frame. Clip moves in whole
 * frames with the tick, Skeleton glides between frames at 24 a second, and PictureSequence has its
 * own rate and clock. The reading tests feed damaged files, first with a wrong checksum and then
 * with a right one, so that both the outer check and the parser behind it are reached.
 */
#include <gmock/gmock.h>
#include <string>
#include <zlib.h>

#include "platform/base/Log.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Animation.h"
#include "platform/motion/Clip.h"
#include "platform/motion/Clock.h"
#include "platform/motion/PictureSequence.h"
#include "platform/motion/Skeleton.h"
#include "support/Drive.h"

namespace kv {
namespace {

using testing::ElementsAre;

// The samples come from the built app's resources, so these have to be built before the tests run.
const std::string PACKAGE = KV_SOURCE_DIR "/build/app/res/zh_CN/";
const std::string STAR = PACKAGE + "anim/ui/pveResultStar.anim";
const std::string AIM = PACKAGE + "tank/aim.anim";

/// Two parts on a sheet of one picture. "go" moves the first one by 10 in ten frames, "wait" only shows it.
std::shared_ptr<const Animation> simple() {
    Animation animation;
    animation.sheet = std::make_shared<Texture>(placeholderPixels());
    animation.drawings = {{{0, 0, 32, 32}, {16, 16}}, {{0, 0, 8, 8}, {}}};
    animation.parts.resize(2);
    // The start key stands at frame 0 with full alpha. Up to frame 10 x rises from 100 to 110 and
    // alpha falls to 0.5.
    const Animation::Key start{.look = {.picture = 0, .x = 100}};
    const Animation::Key end{.frame = 10, .look = {.picture = 1, .x = 110, .alpha = 0.5}};
    // The empty track leaves the second part unseen in "go". In "wait" both parts have the start
    // key, so the second one appears there, which the fading test needs.
    animation.movements = {{.name = "go", .frames = 10, .tracks = {{start, end}, {}}},
                           {.name = "wait", .frames = 4, .fadeIn = 5, .tracks = {{start}, {start}}}};
    return std::make_shared<const Animation>(std::move(animation));
}

/// Frames side by side, as a person would look at them.
void takePictures(const std::string& path, const std::string& name, Point origin) {
    // Room for 8 columns of 220 and 3 rows of 240, one cell for each of the 24 clips.
    Drive drive(1760, 720);
    const auto ground = std::make_shared<Box>(Colour{0x3d5a3c});
    ground->setSize(1760, 720);
    // Added first, so that it lies behind the clips.
    drive.stage()->add(ground);
    const auto animation = Animation::load(path);
    for (int i = 0; i < 24; ++i) {
        const auto clip = std::make_shared<Clip>(animation);
        // Spreads the pictures over the whole length: with 48 frames they show 1, 3, 5 up to 47.
        // With fewer than 24 frames some repeat.
        clip->showFrame(1 + i * clip->totalFrames() / 24);
        clip->setPosition(i % 8 * 220 + origin.x, i / 8 * 240 + origin.y);
        drive.stage()->add(clip);
    }
    drive.picture(name);
}

TEST(Animation, TheSamplesCanBeSeen) {
    takePictures(STAR, "clip-result-star", {0, 12});
    // These parts lie around their origin, so it is moved to the middle of the cell, half of 220
    // by 240.
    takePictures(AIM, "skeleton-aim", {110, 120});
    EXPECT_EQ(Animation::load(STAR)->width, 220);
    EXPECT_TRUE(Animation::load(AIM)->find("close"));
}

TEST(Animation, PartsMoveBetweenTheirKeysAndChangePicturesAtThem) {
    const auto animation = simple();
    const auto& go = animation->movements[0];
    EXPECT_EQ(go.look(0, 0).x, 100);
    // Halfway between the keys: (100 + 110) / 2 and (1 + 0.5) / 2. The picture isn't blended; it
    // changes only when the next key is reached.
    EXPECT_EQ(go.look(0, 5).x, 105);
    EXPECT_EQ(go.look(0, 5).alpha, 0.75);
    EXPECT_EQ(go.look(0, 9.99).picture, 0);
    EXPECT_EQ(go.look(0, 10).picture, 1);
    // After the last key its look stays. A track without keys answers with picture -1, which means
    // nothing to show.
    EXPECT_EQ(go.look(0, 1000).x, 110);
    EXPECT_EQ(go.look(1, 5).picture, -1);
}

TEST(Animation, DamagedFilesAreRefused) {
    const auto whole = readPictureFile(AIM);
    ASSERT_TRUE(whole);
    int lines = 0;
    setLogSink([&](std::string_view) { ++lines; });
    // Each of the first 64 lengths is tried, then one in 997, which keeps the test short with a
    // large file.
    for (std::size_t length = 0; length < whole->size(); length += length < 64 ? 1 : 997)
        EXPECT_FALSE(Animation::read(whole->substr(0, length))) << length;
    for (std::size_t at = 0; at < whole->size(); at += at < 64 ? 1 : 997) {
        std::string flipped = *whole;
        // A single bit is enough: the file must be refused wherever it lies.
        flipped[at] ^= 0x10;
        EXPECT_FALSE(Animation::read(flipped)) << at;
    }
    // The first 64 lengths and the first 64 flipped bytes alone are 128 refusals, and a refusal is
    // expected to be logged.
    EXPECT_GT(lines, 100);
}

/// A file with this description, a sheet of 32 by 32 pixels, and the right lengths and checksum.
std::string fileOf(const std::string& description) {
    // Made once and kept, since the test below calls this for nine replacements at every character
    // of its description.
    static const std::string sheet = [] {
        const std::string path = testing::TempDir() + "sheet.png";
        savePicture(placeholderPixels(), path);
        return readPictureFile(path).value_or("");
    }();
    // Four bytes, the lowest first.
    const auto number = [](std::size_t value) {
        std::string bytes;
        for (int i = 0; i < 4; ++i)
            bytes += static_cast<char>(value >> (8 * i));
        return bytes;
    };
    const std::string content = number(description.size()) + description + sheet;
    const auto* bytes = reinterpret_cast<const Bytef*>(content.data());
    // The mark comes first, then the checksum, then what it covers: the length of the description,
    // the description and the sheet. A right checksum takes damaged text past the outer check and
    // into the parser.
    return "KVANIM1\n" + number(crc32(0, bytes, static_cast<uInt>(content.size()))) + content;
}

TEST(Animation, NoDescriptionDoesHarm) {
    setLogSink([](std::string_view) {});
    const std::string good =
        R"({"width":20,"height":9,"pictures":[[0,0,32,32,5,5],[8,8,8,8,0,0]],"parts":[false,true],"movements":)"
        R"([{"name":"a","frames":12,"fadeIn":2,"tracks":[[[0,0,1,2,1,1,0,1,1,0],[9,1,5,5,1,1,90,0.5,1,8]],[]]}]})";
    ASSERT_TRUE(Animation::read(fileOf(good)));
    int readable = 0;
    for (std::size_t at = 0; at < good.size(); ++at) {
        // Each character is replaced in turn, so numbers grow, lose digits or change type:
        // "frames":12 becomes 92 with "9" and 1e99 with "e99".
        for (const char* other : {"", "9", "-", "]", "[", "\"", "e99", "null", "\xff"}) {
            const auto animation = Animation::read(fileOf(good.substr(0, at) + other + good.substr(at + 1)));
            if (!animation) continue;
            ++readable;
            // What could be read must also play. 130 ms are about three frames, beyond the fade of
            // two in the undamaged text, and then it starts anew without repeating.
            Skeleton skeleton(animation);
            skeleton.play(true);
            clock().advance(130);
            skeleton.play(false);
            clock().advance(40);
        }
    }
    // Makes sure that the playing above was really reached, and not everything refused by the
    // parser.
    EXPECT_GT(readable, 50);
}

TEST(Animation, WhatIsMissingShowsThePlaceholder) {
    std::string log;
    setLogSink([&](std::string_view line) { log += line; });
    // A failed load still gives an animation that can be shown: one frame with a visible part.
    const Clip clip(Animation::load("no/such.anim"));
    EXPECT_EQ(clip.totalFrames(), 1);
    EXPECT_TRUE(clip.children()[0]->isVisible());
    EXPECT_THAT(log, testing::HasSubstr("no/such.anim"));
}

TEST(Clip, ShowsFramesFromOneAndPlaysByTheTick) {
    Clip clip(simple());
    clip.showFrame(-3);
    EXPECT_EQ(clip.currentFrame(), 1);
    clip.showFrame(99);
    EXPECT_EQ(clip.currentFrame(), 10);
    // Frames count from one but keys from zero: frame 10 looks up position 9, and x is 100 + 9.
    EXPECT_EQ(clip.children()[0]->x(), 109);

    int ends = 0;
    auto listening = clip.ended.listen([&] { ++ends; });
    clip.play(2);
    std::vector<int> frames;
    for (int tick = 0; tick < 21; ++tick) {
        frames.push_back(clip.currentFrame());
        EXPECT_EQ(ends, tick == 20 ? 1 : 0);
        // Just over one tick, which is 1000 / 24 or about 41.67 ms.
        clock().play(42);
    }
    // play() begins at frame 1 although frame 10 was showing. The last frame of round two gets its
    // full tick before the end is reported, and then stays.
    EXPECT_THAT(frames, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 10));
    // Zero rounds repeat without end and report none.
    clip.play(0);
    clock().play(60'000);
    EXPECT_TRUE(clip.isPlaying());
    EXPECT_EQ(ends, 1);
}

TEST(Skeleton, PlaysInRealTimeAndKeepsItsLastPose) {
    Skeleton skeleton(simple());
    int ends = 0;
    auto listening = skeleton.ended.listen([&] { ++ends; });
    const Node& part = *skeleton.children()[0];
    // Without a name the first movement plays, here "go". 125 ms are 3 frames, 375 ms are 9, and
    // 625 ms are 15, past the last key at 10.
    skeleton.play(false);
    clock().advance(125);
    EXPECT_NEAR(part.x(), 103, 0.001);
    clock().advance(250);
    EXPECT_NEAR(part.x(), 109, 0.001);
    clock().advance(250);
    EXPECT_EQ(part.x(), 110);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(skeleton.isPlaying());

    skeleton.play("go", true);
    // 500 ms are 12 frames; after the 10 of one round this is frame 2 of the next.
    clock().advance(500);
    EXPECT_NEAR(part.x(), 102, 0.001);
    EXPECT_EQ(ends, 1);
}

TEST(Skeleton, FadesIntoTheNextMovement) {
    Skeleton skeleton(simple());
    EXPECT_TRUE(skeleton.has("wait"));
    EXPECT_FALSE(skeleton.has("run"));
    skeleton.play("go", false);
    clock().advance(1000);
    skeleton.play("wait", true);
    clock().advance(125);  // three frames of the five that it takes
    // 3/5 of the way from 110, where "go" ended, to 100. The second part wasn't shown before, so
    // it fades in from nothing and has reached 3/5 too.
    EXPECT_NEAR(skeleton.children()[0]->x(), 104, 0.001);
    EXPECT_NEAR(skeleton.children()[1]->alpha(), 0.6, 0.001);
    // Six frames are over now, more than the fade takes, so the new pose holds exactly.
    clock().advance(125);
    EXPECT_EQ(skeleton.children()[0]->x(), 100);
    EXPECT_EQ(skeleton.children()[1]->alpha(), 1);
}

TEST(PictureSequence, ShowsItsPicturesInRealTimeAndReportsEachEnd) {
    const auto sheet = std::make_shared<Texture>(placeholderPixels());
    std::vector<Image> pictures;
    for (int i = 0; i < 4; ++i)
        pictures.emplace_back(sheet, Rect{i * 8.0, 0, 8, 8});
    Clock battle;
    // Ten pictures a second, 100 ms each, by the clock that is handed in and not by the shared
    // one.
    PictureSequence fire(pictures, 10, battle);
    int ends = 0;
    auto listening = fire.ended.listen([&] { ++ends; });
    const auto after = [&](i64 milliseconds) {
        battle.advance(milliseconds);
        return fire.current();
    };
    // Time before play() doesn't count.
    EXPECT_EQ(after(1000), 0);
    fire.play();
    EXPECT_EQ(after(60), 0);
    EXPECT_EQ(after(60), 1);
    // 60 + 60 + 185 = 305 ms, the fourth picture. It stays after 400 ms, when the end is reported.
    EXPECT_EQ(after(185), 3);
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(after(100), 3);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(fire.isPlaying());

    fire.play(true);
    EXPECT_EQ(fire.current(), 0);
    // One round of 400 ms and 10 ms of the next. When repeating, the end of a round is reported
    // too.
    EXPECT_EQ(after(410), 0);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(after(250), 2);
    // Picture 2 was showing, but the new list has only 0 and 1, so the last one is taken. It goes
    // on playing until stop(), which returns to picture 0.
    fire.setPictures({pictures[3], pictures[1]});
    EXPECT_EQ(fire.current(), 1);
    EXPECT_EQ(fire.image(), pictures[1]);
    fire.stop();
    EXPECT_EQ(after(500), 0);
}

}  // namespace
}  // namespace kv
