/*
 * Turns the settings of a layer into the samples of one note, and reads such settings from text.
 * playNote() gives each player its own oscillator, adds the players up for left and right, and
 * sends both sums through the filters that are on, then the drive, then the envelope. Oscillators
 * and filters remember earlier samples, so they must run once for each sample and in order. They
 * are built anew for each note, so nothing carries over to the next. change() and takeWave() look
 * names up in the two tables and return false for an unknown one.
 */
#include "Voice.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <numbers>
#include <random>
#include <utility>

namespace synth {

namespace {

constexpr double TURN = 2 * std::numbers::pi;
/// "Gone" after a decay or release: 1/150 of the loudness is left.
constexpr double GONE = 5;

// A row ties a name to a field of Layer, so change() needs no code for a single setting except
// level. Below, low, high, bend and depth are followed over time with at(); of the others read
// here, only the end of the glide counts.
constexpr std::pair<std::string_view, Glide Layer::*> SETTINGS[] = {
    {"level", &Layer::level},     {"pan", &Layer::pan},     {"room", &Layer::room},
    {"attack", &Layer::attack},   {"decay", &Layer::decay}, {"sustain", &Layer::sustain},
    {"release", &Layer::release}, {"low", &Layer::low},     {"high", &Layer::high},
    {"peak", &Layer::peak},       {"bend", &Layer::bend},   {"vibrato", &Layer::vibrato},
    {"ratio", &Layer::ratio},     {"depth", &Layer::depth}, {"players", &Layer::players},
    {"spread", &Layer::spread},   {"drive", &Layer::drive}, {"from", &Layer::from},
};

constexpr std::pair<std::string_view, Layer::Wave> WAVES[] = {
    {"sine", Layer::Wave::SINE},     {"triangle", Layer::Wave::TRIANGLE}, {"saw", Layer::Wave::SAW},
    {"square", Layer::Wave::SQUARE}, {"noise", Layer::Wave::NOISE},       {"string", Layer::Wave::STRING},
    {"bell", Layer::Wave::BELL},
};

// On failure the text and the number stay as they were; on success the text begins right after the
// number, ready for takeSign().
bool takeNumber(std::string_view& text, double& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc()) return false;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    return true;
}

bool takeSign(std::string_view& text, char sign) {
    if (!text.starts_with(sign)) return false;
    text.remove_prefix(1);
    return true;
}

/// "5", "5>2/.1", or "5/.1" for a glide to nothing.
bool readGlide(std::string_view text, Glide& glide) {
    double from = 0;
    if (!takeNumber(text, from)) return false;
    glide = from;
    if (takeSign(text, '>') && !takeNumber(text, glide.to)) return false;
    if (!takeSign(text, '/')) return text.empty();
    // The plain number above set both ends, so "5/.1" arrives here with 5 and 5 and is sent to 0,
    // while "5>2/.1" keeps its 2.
    if (glide.to == from) glide.to = 0;
    return takeNumber(text, glide.seconds) && text.empty();
}

/// Takes the edge off a jump of the wave, which would sound harsh (it has tones that the rate can't hold).
double smoothJump(double phase, double step) {
    // Only one step on each side of the jump is bent. For the saw, the result is -1 at phase 0,
    // which makes -1 + 1 = 0, and nears 1 just before phase 1, which makes 1 - 1 = 0: both sides
    // meet in the middle.
    if (phase < step) {
        const double x = phase / step;
        return x + x - x * x - 1;
    }
    if (phase > 1 - step) {
        const double x = (phase - 1) / step;
        return x * x + x + x + 1;
    }
    return 0;
}

/// One player of a layer's wave.
class Oscillator {
public:
    // Keeps a reference, so the layer must outlive the oscillator. Several players start at random
    // phases, since equal ones would begin as a single loud wave.
    Oscillator(const Layer& layer, double hertz, unsigned seed) : m_layer(layer), m_random(seed) {
        m_phase = layer.players.to > 1 ? (noise() + 1) / 2 : 0;
        if (layer.wave == Layer::Wave::STRING) pluck(hertz);
    }

    double next(double hertz, double time) {
        const double step = hertz / RATE, phase = m_phase;
        m_phase += step;
        m_phase -= std::floor(m_phase);
        switch (m_layer.wave) {
            case Layer::Wave::SINE: return std::sin(TURN * phase);
            case Layer::Wave::TRIANGLE: return 4 * std::abs(phase - 0.5) - 1;
            case Layer::Wave::SAW: return 2 * phase - 1 - smoothJump(phase, step);
            case Layer::Wave::SQUARE: {
                // The square jumps twice in a round, up at 0 and down at 0.5. Half a round further
                // on, the second jump also lies at 0, where smoothJump() expects it.
                const double half = phase < 0.5 ? phase + 0.5 : phase - 0.5;
                return (phase < 0.5 ? 1 : -1) + smoothJump(phase, step) - smoothJump(half, step);
            }
            case Layer::Wave::NOISE: return noise();
            case Layer::Wave::STRING: return swing();
            case Layer::Wave::BELL: return bell(step, phase, time);
        }
        return 0;
    }

private:
    // The generator gives 1 to 0x7ffffffe, so this lies between -1 and 1.
    double noise() { return static_cast<double>(m_random()) / 0x3fff'ffff - 1; }

    /// A second wave shakes the phase of the first.
    double bell(double step, double phase, double time) {
        m_shaker += step * m_layer.ratio.to;
        m_shaker -= std::floor(m_shaker);
        return std::sin(TURN * phase + m_layer.depth.at(time) * std::sin(TURN * m_shaker));
    }

    /// A string is a circle of samples that loses a little of its edges in each round.
    void pluck(double hertz) {
        // The length sets the pitch: 440 Hz needs 100.227 samples, so the string gets 100 and
        // m_rest keeps 0.227 for swing(). At least two places are needed, as swing() reads a
        // neighbour. The noise is smoothed on its way in, which makes the pluck less sharp.
        m_string.resize(std::max<std::size_t>(2, static_cast<std::size_t>(RATE / hertz)));
        m_rest = RATE / hertz - static_cast<double>(m_string.size());
        double soft = 0;
        for (double& place : m_string)
            place = soft += 0.5 * (noise() - soft);
    }
    double swing() {
        double& here = m_string[m_at];
        m_at = (m_at + 1) % m_string.size();
        const double there = m_string[m_at], sound = here;
        // The mean of two neighbours delays by half a sample; the all-pass adds the fraction that is missing.
        const double mean = 0.998 * (0.5 * here + 0.5 * there);
        // For 440 Hz, the mean is 99.5 samples old and the all-pass adds 0.727, which gives the
        // 100.227 of a full round. Without it the pitch would be off, most of all for high notes
        // with their short strings.
        const double missing = m_rest + 0.5, turn = (1 - missing) / (1 + missing);
        const double tuned = turn * mean + m_lastMean - turn * m_lastTuned;
        m_lastMean = mean;
        m_lastTuned = tuned;
        here = tuned;
        return 2 * sound;
    }

    const Layer& m_layer;
    std::minstd_rand m_random;
    double m_phase = 0, m_shaker = 0;
    std::vector<double> m_string;
    std::size_t m_at = 0;
    double m_rest = 0, m_lastMean = 0, m_lastTuned = 0;
};

/// Lets what lies below (or above) a frequency through. A state-variable filter, which stays calm while it
/// moves.
class Filter {
public:
    void tune(double hertz, double peak) {
        // The tangent runs off to infinity at half the rate, so the frequency is held at 19845 Hz
        // or less. Tuning leaves the filter's memory alone and can thus happen in the middle of a
        // note.
        m_g = std::tan(std::numbers::pi * std::clamp(hertz, 10.0, 0.45 * RATE) / RATE);
        m_k = 1 / peak;
        m_a = 1 / (1 + m_g * (m_g + m_k));
    }
    double low(double in) { return step(in).first; }
    double high(double in) {
        const auto [low, band] = step(in);
        return in - m_k * band - low;
    }

private:
    std::pair<double, double> step(double in) {
        const double v3 = in - m_second;
        const double band = m_a * (m_first + m_g * v3), low = m_second + m_g * band;
        m_first = 2 * band - m_first;
        m_second = 2 * low - m_second;
        return {low, band};
    }
    double m_g = 0, m_k = 1, m_a = 1, m_first = 0, m_second = 0;
};

double envelope(const Layer& layer, double time, double seconds) {
    const double attack = layer.attack.to, sustain = layer.sustain.to;
    // An attack of 0 never reaches the division. With a sustain of 0.5, the level falls from 1 to
    // about 0.503 in one decay time. The release multiplies whatever level holds at that moment,
    // so a note let go early doesn't jump.
    double level = time < attack
                       ? time / attack
                       : sustain + (1 - sustain) * std::exp(-GONE * (time - attack) / layer.decay.to);
    if (time > seconds) level *= std::exp(-GONE * (time - seconds) / layer.release.to);
    return level;
}

double soften(double in, double drive) {
    return drive > 0 ? std::tanh(in * (1 + drive)) : in;
}

}  // namespace

double Glide::at(double time) const {
    // After one time of "seconds", 37% of the way is left: "300>2000/.1" stands at about 1375
    // after 0.1 s.
    return seconds > 0 ? to + (from - to) * std::exp(-time / seconds) : to;
}

bool change(Voice& voice, std::string_view setting) {
    const auto equals = setting.find('=');
    if (equals == setting.npos) return false;
    for (const auto& [name, member] : SETTINGS) {
        if (name != setting.substr(0, equals)) continue;
        Glide value;
        if (!readGlide(setting.substr(equals + 1), value)) return false;
        // The value has been read in full by now, so a bad setting leaves the voice untouched.
        // Level multiplies: "level=.5" turns layers of 1 and 0.5 into 0.5 and 0.25, and a second
        // time halves them again.
        for (Layer& layer : voice)
            // Layers keep their balance when a whole voice is made softer.
            layer.*member = member == &Layer::level ? Glide(layer.level.to * value.to) : value;
        return true;
    }
    return false;
}

bool takeWave(std::string_view name, Layer::Wave& wave) {
    const auto* found = std::ranges::find(WAVES, name, &std::pair<std::string_view, Layer::Wave>::first);
    if (found == std::end(WAVES)) return false;
    wave = found->second;
    return true;
}

Stereo playNote(const Layer& layer, double hertz, double seconds, double loudness, unsigned seed) {
    double end = seconds + layer.release.to;
    // Without sustain, nothing is left to hear after the decay: attack 0.005 and decay 0.3 end a
    // note of 2 s after 0.305 s.
    if (layer.sustain.to == 0) end = std::min(end, layer.attack.to + layer.decay.to);
    const auto length = static_cast<std::size_t>(end * RATE);
    const int players = std::max(1, static_cast<int>(layer.players.to));

    struct Player {
        Oscillator wave;
        double tuning, left, right;
    };
    std::vector<Player> all;
    for (int i = 0; i < players; ++i) {
        // Three players stand at -1, 0 and 1, which spreads both their tuning and their place
        // between left and right. A single one stays at 0, as the division would be by zero.
        const double place = players > 1 ? 2.0 * i / (players - 1) - 1 : 0;
        const double angle = (std::clamp(layer.pan.to + 0.6 * place, -1.0, 1.0) + 1) * std::numbers::pi / 4;
        // Players out of step add up by power rather than height, hence the square root. Cosine
        // and sine keep the power equal at any pan: the centre gives 0.707 to each side.
        const double loud = layer.level.to * loudness / std::sqrt(players);
        all.push_back({{layer, hertz, seed + 77u * static_cast<unsigned>(i) + 1},
                       std::exp2(place * layer.spread.to / 1200),
                       loud * std::cos(angle),
                       loud * std::sin(angle)});
    }

    Stereo sound{std::vector<float>(length), std::vector<float>(length)};
    std::array<Filter, 2> lows, highs;
    double pitch = hertz;
    for (std::size_t i = 0; i < length; ++i) {
        const double time = static_cast<double>(i) / RATE;
        // Includes sample 0, so the filters are tuned before their first use. Bend counts in
        // semitones and vibrato in hundredths of one; the vibrato grows to its full width over the
        // first half second.
        if (i % 16 == 0) {  // often enough for the ear
            const double shake = layer.vibrato.to * std::min(1.0, time * 2) * std::sin(TURN * 5.2 * time);
            pitch = hertz * std::exp2((layer.bend.at(time) + shake / 100) / 12);
            for (Filter& filter : lows)
                filter.tune(layer.low.at(time), layer.peak.to);
            for (Filter& filter : highs)
                filter.tune(layer.high.at(time), 0.7);
        }
        double left = 0, right = 0;
        for (Player& player : all) {
            const double value = player.wave.next(pitch * player.tuning, time);
            left += value * player.left;
            right += value * player.right;
        }
        const auto shape = [&](double value, std::size_t side) {
            // The beginning of the glide decides whether a filter runs at all: "low=0>2000/.1"
            // leaves it off. Each side has its own filter because the memory of one can't serve
            // two signals. Level and loudness are already in the value, so louder notes are driven
            // harder, while the envelope comes last and leaves the drive's colour alone.
            if (layer.low.from > 0) value = lows[side].low(value);
            if (layer.high.from > 0) value = highs[side].high(value);
            return static_cast<float>(soften(value, layer.drive.to) * envelope(layer, time, seconds));
        };
        sound.left[i] = shape(left, 0);
        sound.right[i] = shape(right, 1);
    }
    return sound;
}

}  // namespace synth
