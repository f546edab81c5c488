/*
 * Plays generated tones through SoundPlayer and checks its position, its volume and whether it
 * reports an end or a failure. The clock is moved by hand, so the length of a sound is counted in
 * simulated milliseconds, while reading it takes turns of the loop. A test therefore subscribes
 * first, starts a player, and where times matter waits until the position has left zero before it
 * counts on. The two counters are shared by all players that a test listens to.
 */
#include <cstdlib>
#include <gtest/gtest.h>
#include <list>

#include "platform/base/Log.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "platform/io/Sound.h"
#include "platform_io/Server.h"

namespace kv {
namespace {

// Lowest byte first, as WAV stores its numbers: put(file, 22050, 4) appends the bytes 22 56 00 00
// in hex.
void put(std::string& file, u32 value, int bytes) {
    for (int i = 0; i < bytes; ++i)
        file += static_cast<char>(value >> (8 * i));
}

/// A low hum of that length, as a WAV file.
std::string hum(u32 milliseconds) {
    constexpr u32 RATE = 22'050;
    // 500 ms give 22050 * 500 / 1000 = 11025 samples. The product is taken in 32 bits and would
    // wrap above about 194 seconds.
    const u32 samples = RATE * milliseconds / 1000;
    std::string file = "RIFF";
    // RIFF counts what follows this field: 36 more bytes of header and two bytes for each sample.
    // The whole header is 44 bytes, which the test with damaged files relies on.
    put(file, 36 + samples * 2, 4);
    file += "WAVEfmt ";
    put(file, 16, 4);
    put(file, 1, 2);  // PCM
    put(file, 1, 2);  // channels
    put(file, RATE, 4);
    put(file, RATE * 2, 4);
    put(file, 2, 2);
    put(file, 16, 2);
    file += "data";
    put(file, samples * 2, 4);
    // A square wave: 50 samples at 1000, then 50 at -1001, which is 0xffff - 1000 read as a signed
    // 16-bit number. 22050 / 100 makes about 220 Hz.
    for (u32 i = 0; i < samples; ++i)
        put(file, i % 100 < 50 ? 1000 : 0xffff - 1000, 2);
    return file;
}

struct SoundTest : testing::Test {
    // The name says mp3 but the content is WAV, so playing it depends on the content being
    // recognised.
    std::string path = device().facts.dataFolder + "/hum.mp3";
    int ended = 0, failed = 0;
    Subscriptions heard;

    SoundTest() { EXPECT_TRUE(writeFile(path, hum(500))); }

    // The listeners hold this fixture. The subscriptions are declared after the counters and so
    // are gone before them.
    void listen(SoundPlayer& player) {
        heard += player.ended.listen([this] { ++ended; });
        heard += player.failed.listen([this] { ++failed; });
    }
    /// Time stands still while a sound is read, so its position tells nothing yet.
    void waitForStart(SoundPlayer& player) {
        // Steps of one millisecond leave the position barely above zero, and the sums in the tests
        // build on that. A failed ASSERT leaves only this helper, not the test that called it.
        ASSERT_TRUE(turnUntil([&] {
            clock().advance(1);
            return player.position() > 0;
        }));
    }
};

/// Music is decoded while it is heard.
struct SoundOrMusicTest : SoundTest, testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(IsMusic, SoundOrMusicTest, testing::Bool());

TEST_P(SoundOrMusicTest, PlaysItsRoundsByTheGamesClockAndReportsTheEndOnce) {
    SoundPlayer player;
    listen(player);
    player.play(path, {.volume = 0.5, .times = 2, .isMusic = GetParam()});
    EXPECT_TRUE(player.isPlaying());
    waitForStart(player);
    // A round lasts 500 ms, so the position is now about 1 ms into round two. The 5000 ms of the
    // pause don't count; 400 more make about 901 of 1000, and the last 100 bring the end.
    clock().advance(500);
    EXPECT_LT(player.position(), 100) << "the second round";
    player.pause();
    clock().advance(5000);
    EXPECT_FALSE(player.isPlaying());
    player.resume();
    clock().advance(400);
    EXPECT_EQ(ended, 0);
    clock().advance(100);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(player.isPlaying());

    // Zero rounds means without end: 10 seconds are twenty rounds of this sound. A stop isn't an
    // end, so the count stays at 1.
    player.play(path, {.times = 0, .isMusic = GetParam()});
    waitForStart(player);
    clock().play(10'000);
    EXPECT_TRUE(player.isPlaying());
    player.stop();
    clock().play(1000);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(failed, 0);
}

TEST_F(SoundTest, FadesEvenlyAndKeepsTheVolume) {
    SoundPlayer music;
    music.play(path, {.volume = 0, .times = 0});
    // The fade runs by the clock and doesn't wait for the sound to be read: half of 1600 ms gives
    // half of 0.8. The start and the later rounds must not put the volume back.
    music.fadeTo(0.8, 1600);
    clock().advance(800);
    EXPECT_NEAR(music.volume(), 0.4, 0.001);
    clock().advance(800);
    EXPECT_DOUBLE_EQ(music.volume(), 0.8);
    waitForStart(music);
    clock().play(2000);
    EXPECT_DOUBLE_EQ(music.volume(), 0.8);
}

TEST_F(SoundTest, ManyOverlapAndOwnersMayGoInTheirEnd) {
    const auto bytes = std::make_shared<const std::string>(hum(200));
    std::list<SoundPlayer> players(20);
    for (SoundPlayer& player : players) {
        listen(player);
        player.playBytes(bytes, {});
    }
    // Destroys all twenty players, the reporting one included, while its signal is still being
    // handed out. The counting listener was added earlier and has run, so the count is 1 and the
    // other nineteen add nothing.
    heard += players.front().ended.listen([&] { players.clear(); });
    ASSERT_TRUE(turnUntil([&] {
        clock().advance(1);
        return players.empty();
    }));
    EXPECT_EQ(ended, 1);
    clock().play(1000);
    EXPECT_EQ(ended, 1);
}

TEST_F(SoundTest, WhatIsMissingOrDamagedStaysSilentAndGetsALogLine) {
    int lines = 0;
    setLogSink([&](std::string_view) { ++lines; });
    const std::string whole = hum(50);
    std::vector<std::string> files = {"", "RIFF", std::string(5000, '\xff'),
                                      "ID3\x04" + std::string(100, '\x7f')};
    // Lengths 1, 6, 11 up to 46: ten files that break off in the header or just after it.
    for (std::size_t length = 1; length < 48; length += 5)
        files.push_back(whole.substr(0, length));
    // One flipped bit in each of the 44 header bytes. Some of these may still be playable, so the
    // loop below accepts an end as well as a failure.
    for (std::size_t at = 0; at < 44; ++at) {
        files.push_back(whole);
        files.back()[at] ^= '\x80';
    }
    SoundPlayer player;
    listen(player);
    int finished = 0;
    for (const std::string& file : files) {
        player.playBytes(std::make_shared<const std::string>(file), {});
        ASSERT_TRUE(turnUntil([&] {
            clock().advance(10);
            return ended + failed > finished;
        }));
        ++finished;
    }
    // The second call replaces the first before a turn has passed, so the two together bring one
    // report.
    player.play("no/such/sound.mp3", {});
    player.playBytes(nullptr, {});
    ASSERT_TRUE(turnUntil([&] { return ended + failed > finished; }));
    // Four bad files and ten cut ones make 14.
    EXPECT_GE(failed, 14);
    // Music reports its failure inside the call: the sum below is checked without another turn and
    // already holds these four and the null one.
    for (const std::size_t file : {0, 1, 2, 3})
        player.playBytes(std::make_shared<const std::string>(files[file]), {.isMusic = true});
    player.playBytes(nullptr, {.isMusic = true});
    EXPECT_EQ(ended + failed, finished + 1 + 5);
    EXPECT_EQ(lines, failed);
}

TEST_F(SoundTest, RunsTheSameWithoutASoundCard) {
    // SDL chooses its audio driver by this variable when audio starts, so it is set before the
    // player is made. The sound must then still end by the clock and not count as failed.
    setenv("SDL_AUDIODRIVER", "there is none", 1);
    setLogSink([](std::string_view) {});
    SoundPlayer player;
    listen(player);
    player.play(path, {});
    ASSERT_TRUE(turnUntil([&] {
        clock().advance(10);
        return ended == 1;
    }));
    EXPECT_EQ(failed, 0);
}

}  // namespace
}  // namespace kv
