#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace synth {

constexpr double RATE = 44'100;

/// One sound in stereo.
struct Stereo {
    std::vector<float> left, right;
};

/// A value that begins at one number and glides to another: the larger `seconds`, the slower.
struct Glide {
    double from = 0, to = 0, seconds = 0;

    Glide() = default;
    Glide(double constant) : from(constant), to(constant) {}
    double at(double time) const;
};

/// What sounds when a note is played: a wave, how its loudness, pitch and colour move, and where it stands.
/// assets/sounds/README.md tells what each setting does.
struct Layer {
    enum class Wave { SINE, TRIANGLE, SAW, SQUARE, NOISE, STRING, BELL };

    Wave wave = Wave::SINE;
    Glide level = 1, pan, room;
    Glide attack = 0.005, decay = 1, sustain = 1, release = 0.1;
    Glide low, high, peak = 0.7;
    Glide bend, vibrato, ratio = 2, depth = 2;
    Glide players = 1, spread = 8, drive;
    Glide from = 48;
};

/// Layers that sound together.
using Voice = std::vector<Layer>;

/// Reads "level=.5", "low=300>2000/.1". False: there is no such setting, or no number.
bool change(Voice& voice, std::string_view setting);
/// False: there is no such wave.
bool takeWave(std::string_view name, Layer::Wave& wave);

/// Plays one note of a layer from the first sample on.
Stereo playNote(const Layer& layer, double hertz, double seconds, double loudness, unsigned seed);

}  // namespace synth
