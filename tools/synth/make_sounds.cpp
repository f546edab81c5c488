/*
 * Reads the texts in the order of the command line with a single ScoreReader, mixes each sound
 * they describe and writes it below the given folder. Failures travel as exceptions to main(),
 * which prints them and returns 1; wrong usage returns 2. Sounds written before a failure stay on
 * disk.
 */
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sndfile.h>

#include "Mix.h"

// Makes the sound files that a text describes:
//
//     make_sounds FOLDER VOICES.txt SOUNDS.txt...

namespace synth {
namespace {

/// OGG, which the game reads whatever a file's name ends in.
void write(const Stereo& sound, const std::string& path) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    SF_INFO info{
        .samplerate = static_cast<int>(RATE), .channels = 2, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw ScoreError(path + ": " + sf_strerror(nullptr));
    double quality = 0.3;
    // Must come before the first samples, as the encoder is set up with it.
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);

    std::vector<float> pairs;
    for (std::size_t i = 0; i < sound.left.size(); ++i)
        pairs.insert(pairs.end(), {sound.left[i], sound.right[i]});
    // The encoder keeps what it gets at once on its stack.
    constexpr std::size_t AT_ONCE = 4096;
    bool isWhole = true;
    // Counts single floats, not pairs, so AT_ONCE must stay even or a block would split a pair.
    for (std::size_t i = 0; i < pairs.size(); i += AT_ONCE) {
        const auto count = static_cast<sf_count_t>(std::min(AT_ONCE, pairs.size() - i));
        isWhole &= sf_write_float(file, &pairs[i], count) == count;
    }
    // Closing comes first in the condition, so the file is closed even when a block fell short. It
    // also writes out what the encoder still holds, so its result counts too.
    if (sf_close(file) != 0 || !isWhole) throw ScoreError(path + ": could not be written whole");
}

void makeAll(const std::string& folder, char** begin, char** end) {
    ScoreReader reader;
    for (char** name = begin; name != end; ++name) {
        std::ifstream text(*name);
        if (!text) throw ScoreError(std::string(*name) + ": can't be read");
        for (const Sound& sound : reader.read(text, *name))
            write(mix(sound), folder + "/" + sound.path);
    }
}

}  // namespace
}  // namespace synth

int main(int count, char** arguments) {
    if (count < 3) {
        std::fprintf(stderr, "make_sounds FOLDER TEXT...\n");
        return 2;
    }
    try {
        synth::makeAll(arguments[1], arguments + 2, arguments + count);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
