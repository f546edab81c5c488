#include "Mix.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <random>

namespace synth {

namespace {

/// Sounds that are over end when this little is left.
constexpr float SILENCE = 0.002f;
constexpr double LONGEST_ECHO = 1.5;
/// Of music: its loudness on average, whatever its highest peaks, as a share of what its text says.
constexpr double MUSIC_RMS = 0.145;
/// Nobody plays like a machine: the notes of music begin so many seconds early or late, and are so much
/// louder or softer (1 dB).
constexpr double BESIDE_THE_BEAT = 0.008, UNEVEN = 0.12;

/// A delay that feeds itself: one of the echoes of a room, the duller the older.
class Comb {
public:
    explicit Comb(std::size_t samples) : m_past(samples) {}
    float echo(float in) {
        float& place = m_past[m_at];
        m_at = (m_at + 1) % m_past.size();
        const float out = place;
        m_dull = out * 0.7f + m_dull * 0.3f;
        place = in + m_dull * 0.82f;
        return out;
    }

private:
    std::vector<float> m_past;
    std::size_t m_at = 0;
    float m_dull = 0;
};

/// Smears the echoes, so that they can't be told apart.
class Diffuser {
public:
    explicit Diffuser(std::size_t samples) : m_past(samples) {}
    float smear(float in) {
        float& place = m_past[m_at];
        m_at = (m_at + 1) % m_past.size();
        const float out = place - in;
        place = in + place * 0.5f;
        return out;
    }

private:
    std::vector<float> m_past;
    std::size_t m_at = 0;
};

/// How one ear hears the room. The delays have no common factor; the other ear's are a little longer.
class Room {
public:
    explicit Room(std::size_t offset) {
        for (const std::size_t samples : {1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617})
            m_combs.emplace_back(samples + offset);
        for (const std::size_t samples : {556, 441, 341, 225})
            m_diffusers.emplace_back(samples + offset);
    }
    float hear(float in) {
        float out = 0;
        for (Comb& comb : m_combs)
            out += comb.echo(in * 0.05f);
        for (Diffuser& diffuser : m_diffusers)
            out = diffuser.smear(out);
        return out;
    }

private:
    std::vector<Comb> m_combs;
    std::vector<Diffuser> m_diffusers;
};

/// Takes away what only moves the loudspeaker.
class Floor {
public:
    float rise(float in) {
        m_mean += 0.003f * (in - m_mean);  // 20 Hz
        return in - m_mean;
    }

private:
    float m_mean = 0;
};

/// Plays the notes into `dry`, and what the room hears of them into `sent`. What is longer than a loop goes
/// on at its beginning.
void playNotes(const Sound& sound, Stereo& dry, Stereo& sent) {
    unsigned seed = 1;
    std::minstd_rand random;
    std::uniform_real_distribution<> hand(-1, 1);
    for (Note note : sound.notes) {
        if (sound.isLoop) {
            note.begin += sound.seconds + BESIDE_THE_BEAT * hand(random);
            note.loudness *= 1 + UNEVEN * hand(random);
        }
        for (const Layer& layer : note.voice) {
            const Stereo played = playNote(layer, note.hertz, note.seconds, note.loudness, seed += 1000);
            const auto begin = static_cast<std::size_t>(note.begin * RATE);
            const auto room = static_cast<float>(layer.room.to);
            const auto add = [&](const std::vector<float>& from, std::vector<float>& to,
                                 std::vector<float>& echo) {
                for (std::size_t i = 0; i < from.size(); ++i) {
                    const std::size_t place = (begin + i) % to.size();
                    to[place] += from[i];
                    echo[place] += from[i] * room;
                }
            };
            add(played.left, dry.left, sent.left);
            add(played.right, dry.right, sent.right);
        }
    }
}

double endOf(const Sound& sound) {
    double end = 0;
    for (const Note& note : sound.notes)
        for (const Layer& layer : note.voice)
            end = std::max(end, note.begin + note.seconds + layer.release.to);
    return end + LONGEST_ECHO;
}

/// A loop goes through twice: the room still rings from the first round.
void addRoom(std::vector<float>& dry, const std::vector<float>& sent, std::size_t offset, bool isLoop) {
    Room room(offset);
    Floor floor;
    std::vector<float> out(dry.size());
    for (int round = 0; round < (isLoop ? 2 : 1); ++round)
        for (std::size_t i = 0; i < dry.size(); ++i)
            out[i] = floor.rise(dry[i] + room.hear(sent[i]));
    dry = std::move(out);
}

float peakOf(const Stereo& sound) {
    float peak = 1e-6f;
    for (const auto* side : {&sound.left, &sound.right})
        for (const float value : *side)
            peak = std::max(peak, std::abs(value));
    return peak;
}

double rmsOf(const Stereo& sound) {
    const auto squares = [](const std::vector<float>& side) {
        return std::inner_product(side.begin(), side.end(), side.begin(), 1e-12);
    };
    return std::sqrt((squares(sound.left) + squares(sound.right)) /
                     (2 * static_cast<double>(sound.left.size())));
}

/// What is louder than half of the room there is gets less of the rest, and nothing gets over the top.
float limit(float value, float top) {
    const float knee = top / 2, over = std::abs(value) - knee;
    return over <= 0 ? value : std::copysign(knee + (top - knee) * std::tanh(over / (top - knee)), value);
}

void cutSilence(Stereo& sound) {
    std::size_t end = sound.left.size();
    while (end > 1 && std::abs(sound.left[end - 1]) < SILENCE && std::abs(sound.right[end - 1]) < SILENCE)
        --end;
    const std::size_t fade = std::min<std::size_t>(end, 2000);
    for (auto* side : {&sound.left, &sound.right}) {
        side->resize(end);
        for (std::size_t i = 0; i < fade; ++i)
            (*side)[end - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
    }
}

}  // namespace

Stereo mix(const Sound& sound) {
    const auto length =
        static_cast<std::size_t>(std::lround((sound.isLoop ? sound.seconds : endOf(sound)) * RATE));
    Stereo dry{std::vector<float>(length), std::vector<float>(length)}, sent = dry;
    playNotes(sound, dry, sent);
    addRoom(dry.left, sent.left, 0, sound.isLoop);
    addRoom(dry.right, sent.right, 23, sound.isLoop);

    const auto top = static_cast<float>(sound.loudness);
    const float gain =
        sound.isLoop ? static_cast<float>(MUSIC_RMS * top / rmsOf(dry)) : 1.3f * top / peakOf(dry);
    for (auto* side : {&dry.left, &dry.right})
        for (float& value : *side)
            value = limit(value * gain, top);
    if (!sound.isLoop) cutSilence(dry);
    return dry;
}

}  // namespace synth
