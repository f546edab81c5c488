/*
 * Decodes the packaged sounds with SDL_mixer and measures the samples. The fixture opens the audio
 * device first, because the loader converts a file to the format of the open device, and samplesOf
 * turns the result into numbers from -1 to 1. One test goes through the whole sound folder for
 * length, loudness and clipping; the other checks that the music tracks can be repeated without a
 * click or a gap.
 */
#include <SDL_mixer.h>
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <gtest/gtest.h>
#include <memory>
#include <numeric>
#include <span>

#include "core/ResPath.h"
#include "platform/io/Device.h"

namespace kv {
namespace {

constexpr int RATE = 44'100;
constexpr ResFile SOUNDS{"sound"};

const std::vector<ResFile> MUSIC{ResPath::MP3_LOGIN_BGM, ResPath::MP3_BATTLE_BGM, ResPath::MP3_FIGHT_BOSS};

/// Hears the files as the sound card gets them.
struct SampleSounds : testing::Test {
    std::string package = device().facts.packageFolder + "/";

    // samplesOf reads 16-bit values and seconds counts on two channels at RATE, so a change of the
    // format here has to be made there as well.
    SampleSounds() { EXPECT_EQ(Mix_OpenAudio(RATE, AUDIO_S16SYS, 2, 1024), 0) << Mix_GetError(); }
    ~SampleSounds() override { Mix_CloseAudio(); }

    /// Left and right by turns, -1 to 1.
    static std::vector<double> samplesOf(const std::string& path) {
        const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> sound(Mix_LoadWAV(path.c_str()),
                                                                         Mix_FreeChunk);
        EXPECT_TRUE(sound) << path << ": " << Mix_GetError();
        // The empty list has a length of 0 seconds, which stops the tests at their first ASSERT,
        // before they read a sample.
        if (!sound) return {};
        // The length alen counts bytes, and each value takes two of them.
        const std::span pcm(reinterpret_cast<const Sint16*>(sound->abuf), sound->alen / sizeof(Sint16));
        std::vector<double> samples(pcm.size());
        std::ranges::transform(pcm, samples.begin(), [](Sint16 value) { return value / 32768.0; });
        return samples;
    }
    // One second is 88,200 values, 44,100 for each side.
    static double seconds(const std::vector<double>& samples) {
        return static_cast<double>(samples.size()) / 2 / RATE;
    }
};

TEST_F(SampleSounds, AllAreHeardAndNoneCrackles) {
    int sounds = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(package + std::string(SOUNDS))) {
        if (!file.is_regular_file()) continue;
        SCOPED_TRACE(file.path().filename());
        ++sounds;
        const std::vector<double> samples = samplesOf(file.path());
        // This has to stop the test: with no samples there would be no largest element to read,
        // and the mean would divide by zero.
        ASSERT_GT(seconds(samples), 0.2);
        // On the 16-bit scale this begins at 32,736. Up to four such values are let through.
        const auto isClipped = [](double value) { return std::abs(value) > 0.999; };
        EXPECT_LT(std::ranges::count_if(samples, isClipped), 5);
        EXPECT_GT(*std::ranges::max_element(samples), 0.2);
        const double mean = std::reduce(samples.begin(), samples.end()) / static_cast<double>(samples.size());
        EXPECT_NEAR(mean, 0, 0.01) << "it only pushes the loudspeaker to one side";
    }
    // Without a least number, an empty folder would pass.
    EXPECT_GE(sounds, 30);
}

TEST_F(SampleSounds, MusicGoesOnWithoutASeam) {
    for (const ResFile& file : MUSIC) {
        SCOPED_TRACE(file.path);
        const std::vector<double> samples = samplesOf(package + std::string(file));
        ASSERT_GT(seconds(samples), 40);
        EXPECT_LT(seconds(samples), 200);
        double steepest = 0;
        // Neighbours in the list belong to different sides, so a step within one side goes from i
        // - 2 to i.
        for (std::size_t i = 2; i < samples.size(); ++i)
            steepest = std::max(steepest, std::abs(samples[i] - samples[i - 2]));
        // Compares the first left value with the last left one, as the two meet when the track
        // starts again. The jump must stay below half of the steepest step inside the music.
        EXPECT_LT(std::abs(samples[0] - samples[samples.size() - 2]), steepest / 2) << "a click at the seam";
        // A quarter of a second on both sides: no gap, and no sudden silence.
        const auto loudness = [&](auto begin) {
            // RATE / 2 is 22,050 values, or 11,025 for each side. The result is the root of the
            // mean square.
            return std::sqrt(std::inner_product(begin, begin + RATE / 2, begin, 0.0) / (RATE / 2));
        };
        EXPECT_GT(loudness(samples.begin()), 0.02);
        EXPECT_GT(loudness(samples.end() - RATE / 2), 0.02);
    }
}

}  // namespace
}  // namespace kv
