/*
 * Checks how an animation clip counts its frames, reports its end and copes with files that are
 * late, missing, damaged or scrambled. Each test gives the fixture's clip a file, waits in load()
 * for background reading, then moves the clock by ticks and compares the current frame and the
 * number of ends. The clock stands still while files are read, so frame numbers don't depend on
 * the speed of the machine.
 */
#include <fstream>
#include <gmock/gmock.h>

#include "core/CLog.h"
#include "platform/display/Texture.h"
#include "support/Drive.h"
#include "support/TurnUntil.h"
#include "theme/C2DAnimClip.h"
#include "theme/CBinary.h"
#include "theme/Pictures.h"

namespace kv {
namespace {

using testing::ElementsAre;

const std::string STAR = "res/zh_CN/anim/ui/pveResultStar.anim";

class AnimClipTest : public testing::Test {
protected:
    AnimClipTest() {
        setPictureFolders({KV_SOURCE_DIR "/build/app"});
        drive.stage()->add(clip);
        // The clip keeps the subscription itself, so `ends` counts for as long as the clip lives.
        clip->keep(clip->on(C2DAnimClip::PLAY_COMPLETE, [this](Event&) { ++ends; }));
    }
    /// What the clip was told to load is there, also when another thread has read it.
    void load() {
        drive.turn();
        EXPECT_TRUE(turnUntilAllIsLoaded());
    }
    void tick(int times = 1) {
        for (; times > 0; --times)
            drive.step(TICK);
    }
    /// The frames that are shown after each of so many ticks.
    std::vector<i32> frames(int ticks) {
        std::vector<i32> shown;
        for (; ticks > 0; --ticks) {
            tick();
            shown.push_back(clip->currentFrame());
        }
        return shown;
    }

    // One step of this length moves a clip on by one frame when its refresh step is 1.
    static constexpr i64 TICK = 42;
    Drive drive;
    std::shared_ptr<C2DAnimClip> clip = std::make_shared<C2DAnimClip>();
    int ends = 0;
};

TEST_F(AnimClipTest, PlaysAsOftenAsItIsToldAndTellsTheEndOnce) {
    clip->loadAndPlay(STAR, 2);
    EXPECT_EQ(clip->totalFrames(), 0);  // never inside the call
    load();
    const i32 last = clip->totalFrames();
    ASSERT_GT(last, 3);
    EXPECT_EQ(clip->currentFrame(), 1);
    tick(last - 1);
    EXPECT_EQ(clip->currentFrame(), last);
    EXPECT_THAT(frames(2), ElementsAre(1, 2));
    EXPECT_EQ(ends, 0);
    // The second round stands at frame 2, so last - 2 ticks reach the end; the two left over show
    // that it stays there and doesn't report again.
    tick(last);
    EXPECT_EQ(clip->currentFrame(), last);
    EXPECT_EQ(ends, 1);
    clip->replay();
    EXPECT_EQ(clip->currentFrame(), 1);
}

TEST_F(AnimClipTest, EndlessPlayLeavesTheLastFrameOut) {
    clip->loadAndPlay(STAR, 0);
    load();
    // On a playing clip this only moves the position, and play goes on from there.
    clip->stopAtFrame(clip->totalFrames() - 2);
    EXPECT_THAT(frames(3), ElementsAre(clip->totalFrames() - 1, 1, 2));
}

TEST_F(AnimClipTest, FramesStayForTheRefreshStep) {
    clip->loadAndPlay(STAR, 1, 3);
    load();
    // Frame 1 is already showing after loading, so two more ticks complete its three.
    EXPECT_THAT(frames(6), ElementsAre(1, 1, 2, 2, 2, 3));
}

TEST_F(AnimClipTest, BarsWaitAtTheFrameThatWasAskedForWhileTheyWereLoading) {
    clip->loadAndStop(STAR);
    clip->stopAtFrame(7);
    load();
    EXPECT_THAT(frames(2), ElementsAre(7, 7));
    // Frames count from 1, and 0 is raised to that.
    clip->stopAtFrame(0);
    EXPECT_EQ(clip->currentFrame(), 1);
}

TEST_F(AnimClipTest, WhatIsMissingEndsAtOnceAndWhatWasLetGoNever) {
    clip->loadAndPlay("res/zh_CN/anim/none.anim", 1);
    drive.turn();
    EXPECT_EQ(ends, 1);
    drive.step(5000);
    EXPECT_EQ(ends, 1);
    // With the last argument false, a missing file reports no end; the count checked below is
    // still 1.
    clip->loadAndPlay("res/zh_CN/anim/none.anim", 1, 1, false);
    drive.step(5000);
    clip->loadAndPlay("res/zh_CN/anim/none.anim", 1);
    clip->clearDisplay();
    drive.step(5000);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(clip->parent());
}

TEST_F(AnimClipTest, WhatIsDamagedEndsToo) {
    const std::string folder = testing::TempDir(), whole = *readPictureFile(STAR);
    for (const std::string& content :
         {std::string(), whole.substr(0, whole.size() / 2), std::string("nothing")}) {
        // The temporary stream closes at the end of the statement, so the file is complete before
        // the clip reads it.
        std::ofstream(folder + "/damaged.anim", std::ios::binary) << content;
        ends = 0;
        clip->loadAndPlay(folder + "/damaged.anim", 1);
        load();
        EXPECT_EQ(ends, 1) << content.size();
    }
}

TEST_F(AnimClipTest, PicturesHaveNoFramesAndFillTheSizeOfTheClip) {
    clip->setAutoScale(true);
    clip->setSize(160, 40);
    clip->setSource(ui("icon/i0_gold.png"));
    load();
    tick(3);
    EXPECT_EQ(clip->totalFrames(), 0);
    EXPECT_EQ(clip->getWidth(), 80);
    ASSERT_EQ(clip->children().size(), 1u);
    // The picture is 80 by 80: 160 / 80 is 2 and 40 / 80 is 0.5, while getWidth() still gives the
    // unscaled 80.
    EXPECT_EQ(clip->children()[0]->scaleX(), 2);
    EXPECT_EQ(clip->children()[0]->scaleY(), 0.5);
    clip->replay();
    tick(3);
    EXPECT_EQ(ends, 0);
    const auto shown = clip->children()[0];
    clip->setSource(ui("icon/i0_gold.png"));
    EXPECT_EQ(clip->children()[0], shown);
}

TEST_F(AnimClipTest, ScrambledFilesAreReadAndTooShortOnesTimeOut) {
    std::string bytes = *readPictureFile(STAR);
    const std::string before = bytes;
    // Run over a plain file, the decoder scrambles it; the clip gets the original back by the same
    // operation.
    ASSERT_TRUE(CBinary::decryptData(bytes));
    EXPECT_NE(bytes, before);
    const std::string folder = testing::TempDir(), path = folder + "/scrambled.anim";
    std::ofstream(path, std::ios::binary) << bytes;
    std::ofstream(folder + "/short.anim", std::ios::binary) << "short";
    clip->loadAndPlay(path, 1, 1, true, true);
    drive.turn();
    EXPECT_GT(clip->totalFrames(), 0);
    clip->loadAndPlay(folder + "/short.anim", 1, 1, true, true);
    // A file too short to decode doesn't end at once: nothing 50 ms before the limit, one end 50
    // ms after it.
    drive.step(C2DAnimClip::OVER_TIME - 50);
    EXPECT_EQ(ends, 0);
    drive.step(100);
    EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace kv
