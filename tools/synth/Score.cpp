/*
 * Turns the text of a score into sounds made of timed notes. read() hands over one line at a time,
 * and readLine() chooses by its bars or its first word what the line does to the reader's state:
 * the newest sound, the parts of that sound, and the voices, which outlast it. So order matters: a
 * voice must stand above its use, "sound" above its parts and notes, and a part above its bars and
 * the "play" that names it. Only "play" turns signs and chords into notes. Whatever can't be
 * understood ends the reading with a ScoreError.
 */
#include "Score.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <sstream>
#include <utility>

namespace synth {

namespace {

// Never returns, and callers lean on that: keysOf() ends with it instead of a value, and chordOf()
// uses its root right after the check.
[[noreturn]] void complain(const std::string& what) {
    throw ScoreError(what);
}

std::vector<std::string> wordsOf(const std::string& text) {
    std::istringstream stream(text);
    std::vector<std::string> words;
    for (std::string word; stream >> word;)
        words.push_back(word);
    return words;
}

// The whole word has to be a number: ".3" is one, "3x" is not, because strtod stops before the
// "x".
double numberOf(const std::string& word) {
    char* end = nullptr;
    const double number = std::strtod(word.c_str(), &end);
    if (word.empty() || *end) complain("\"" + word + "\" is no number");
    return number;
}

// Key 69 (A4) is 440 Hz and each 12 keys double it: key 60 gives about 261.6, key 81 gives 880.
double hertzOf(int key) {
    return 440 * std::exp2((key - 69) / 12.0);
}

// ---- notes and chords; keys count in half tones, and middle C (C4) is 60

/// "F#" of "F#4" or "F#m7": 6. What follows stays in the text.
std::optional<int> takeTone(std::string& text) {
    static constexpr std::array<int, 7> TONES{9, 11, 0, 2, 4, 5, 7};  // A to G
    if (text.empty() || text[0] < 'A' || text[0] > 'G') return {};
    int tone = TONES[static_cast<std::size_t>(text[0] - 'A')];
    text.erase(0, 1);
    if (text.starts_with('#') || text.starts_with('b')) {
        tone += text[0] == '#' ? 1 : -1;
        text.erase(0, 1);
    }
    // May lie just outside 0 to 11: "Cb" is -1 and "B#" is 12. That keeps "Cb4" at 59, right below
    // C4, and keyFrom() wraps it for chords.
    return tone;
}

// Exactly one digit from 0 to 8 must follow the tone: "F#4" is 6 + 12 * 5 = 66. Anything else
// gives nothing, so that callers can try another meaning.
std::optional<int> keyOf(std::string note) {
    const auto tone = takeTone(note);
    if (!tone || note.size() != 1 || note[0] < '0' || note[0] > '8') return {};
    return *tone + 12 * (note[0] - '0' + 1);
}

// In "Am/G" the bass is G; without a slash it is the root. Each kind has at least three steps,
// which keysOf() relies on for the third and the fifth.
struct Chord {
    int root = 0, bass = 0;
    std::vector<int> steps;  ///< half tones above the root
};

Chord chordOf(const std::string& name) {
    static const std::map<std::string, std::vector<int>> KINDS{
        {"", {0, 4, 7}},       {"m", {0, 3, 7}},    {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
        {"M7", {0, 4, 7, 11}}, {"sus4", {0, 5, 7}}, {"sus2", {0, 2, 7}},  {"dim", {0, 3, 6}},
    };
    std::string kind = name.substr(0, name.find('/'));
    // Cut off before takeTone() shortens `kind`, whose length tells where the slash is. Without a
    // slash, min() keeps the start within the name and the bass is empty.
    std::string bass = name.substr(std::min(kind.size() + 1, name.size()));
    const auto root = takeTone(kind);
    if (!root || !KINDS.contains(kind)) complain("\"" + name + "\" is no chord");
    return {*root, takeTone(bass).value_or(*root), KINDS.at(kind)};
}

/// The first key from there up that has this tone.
int keyFrom(int from, int tone) {
    // The remainder of a negative number is negative, hence the second round: from 57 to tone 0 it
    // is -9, then 3, which gives key 60.
    return from + ((tone - from) % 12 + 12) % 12;
}

/// The keys that a sign in a bar stands for: "F#4", "*" for the whole chord, "5" for its fifth.
std::vector<int> keysOf(const std::string& sign, const Chord& chord, int from) {
    if (const auto key = keyOf(sign)) return {*key};
    // Each tone is looked up on its own, so the chord stays within the octave above `from`: F
    // major from 57 becomes 65, 57 and 60.
    if (sign == "*") {
        std::vector<int> keys;
        for (const int step : chord.steps)
            keys.push_back(keyFrom(from, chord.root + step));
        return keys;
    }
    // These signs count from the root instead and may leave that octave: the fifth of F from 57 is
    // 65 + 7 = 72.
    const int root = keyFrom(from, chord.root);
    if (sign == "0") return {keyFrom(from, chord.bass)};
    if (sign == "1") return {root};
    if (sign == "3") return {root + chord.steps[1]};
    if (sign == "5") return {root + chord.steps[2]};
    // A chord of three tones has no seventh and gives its octave.
    if (sign == "7") return {root + (chord.steps.size() > 3 ? chord.steps[3] : 12)};
    if (sign == "8") return {root + 12};
    if (sign == "9") return {root + 12 + chord.steps[1]};
    complain("\"" + sign + "\" is no note");
}

/// Drums have no notes: they are hit softly, plainly or hard.
double loudnessOfHit(const std::string& sign) {
    // 0 means that the sign is no hit, and playTrack() then reads it as a note.
    return sign == "o" ? 0.5 : sign == "x" ? 0.8 : sign == "X" ? 1 : 0;
}

/// A bar without blanks has one letter for each step.
std::vector<std::string> signsOf(const std::string& bar, int steps) {
    std::vector<std::string> signs = wordsOf(bar);
    // "x.x." becomes four signs. With a single step the word stays whole, so that "C4" can fill a
    // bar.
    if (signs.size() == 1 && steps > 1) {
        const std::string letters = signs[0];
        signs.clear();
        for (const char letter : letters)
            signs.emplace_back(1, letter);
    }
    if (signs.size() != static_cast<std::size_t>(steps))
        complain("a bar has " + std::to_string(signs.size()) + " steps, not " + std::to_string(steps));
    return signs;
}

}  // namespace

std::vector<Sound> ScoreReader::read(std::istream& text, const std::string& name) {
    // A text that ended in an error may have left sounds here. The voices stay, also from one text
    // to the next.
    m_sounds.clear();
    int number = 0;
    for (std::string line; std::getline(text, line);) {
        ++number;
        try {
            // Comments count as empty lines, so the numbers in the messages stay right.
            readLine(line.starts_with('#') ? "" : line);
        } catch (const ScoreError& error) {
            throw ScoreError(name + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    return std::exchange(m_sounds, {});
}

void ScoreReader::readLine(const std::string& line) {
    std::istringstream stream(line);
    Bars bars;
    for (std::string bar; std::getline(stream, bar, '|');)
        bars.push_back(bar);
    const Words words = bars.empty() ? Words() : wordsOf(bars[0]);
    if (words.empty()) return;
    bars.erase(bars.begin());
    // Blanks after the last "|" would otherwise count as one more bar.
    if (!bars.empty() && wordsOf(bars.back()).empty()) bars.pop_back();

    // Comes before the keywords: with bars behind it, the first word is "chords" or a voice,
    // whatever it is called.
    if (!bars.empty()) return addBars(words, std::move(bars));
    if (words[0] == "sound") return beginSound(words);
    if (words[0] == "tempo" && words.size() == 2) {
        m_tempo = std::clamp(numberOf(words[1]), 20.0, 300.0);
        return;
    }
    if (words[0] == "part") return beginPart(words);
    if (words[0] == "play") return playParts(words);
    if (words[0] == "at") return addNote(words);
    if (words[0] == "voice" && words.size() > 2) {
        m_newestVoice = words[1];
        // A voice that is defined again starts empty instead of growing.
        m_voices[m_newestVoice].clear();
        return addLayers(words, 2, m_voices[m_newestVoice]);
    }
    if (words[0] == "and" && !m_newestVoice.empty()) return addLayers(words, 1, m_voices[m_newestVoice]);
    complain("what does \"" + words[0] + "\" mean?");
}

Sound& ScoreReader::sound() {
    if (m_sounds.empty()) complain("this belongs under a line \"sound PATH\"");
    return m_sounds.back();
}

ScoreReader::Part& ScoreReader::part() {
    // Looked up first, because [] would quietly create a missing part.
    if (!m_parts.contains(m_newestPart)) complain("this belongs under a line \"part NAME BARS\"");
    return m_parts[m_newestPart];
}

void ScoreReader::beginSound(const Words& words) {
    if (words.size() < 2 || words[1].find("..") != std::string::npos) complain("sound PATH [LOUDNESS]");
    // Parts belong to one sound, and the next may use their names again.
    m_parts.clear();
    m_newestPart.clear();
    m_sounds.push_back({.path = words[1]});
    if (words.size() > 2) m_sounds.back().loudness = std::clamp(numberOf(words[2]), 0.0, 0.95);
}

/// "bell decay=.3": a wave or a voice, and what is different about it.
void ScoreReader::addLayers(const Words& words, std::size_t first, Voice& voice) const {
    if (words.size() <= first) complain("a wave or voice is missing");
    // A copy, so the settings leave the stored voice as it was. It also lets a voice take itself
    // in by "and", where `voice` is the very one that is read.
    Voice layers(1);
    if (m_voices.contains(words[first])) {
        layers = m_voices.at(words[first]);
    } else if (!takeWave(words[first], layers[0].wave)) {
        complain("there is no voice \"" + words[first] + "\"");
    }
    for (std::size_t i = first + 1; i < words.size(); ++i)
        if (!change(layers, words[i])) complain("there is no setting \"" + words[i] + "\"");
    voice.insert(voice.end(), layers.begin(), layers.end());
}

/// at SECONDS for SECONDS NOTE VOICE... Noise needs no note: "-".
void ScoreReader::addNote(const Words& words) {
    if (words.size() < 6 || words[2] != "for") complain("at SECONDS for SECONDS NOTE VOICE SETTING...");
    const auto key = keyOf(words[4]);
    // The pitch is a note name, "-" for 440 Hz, or a plain number of hertz: "at .5 for 2 A4 bell"
    // and "at .5 for 2 440 bell" sound the same.
    Note note{.begin = std::max(0.0, numberOf(words[1])),
              .seconds = std::clamp(numberOf(words[3]), 0.0, 10.0),
              .hertz = key               ? hertzOf(*key)
                       : words[4] == "-" ? 440
                                         : std::clamp(numberOf(words[4]), 10.0, 20'000.0)};
    addLayers(words, 5, note.voice);
    sound().notes.push_back(std::move(note));
}

void ScoreReader::beginPart(const Words& words) {
    // Called only for its complaint when there is no sound yet.
    sound();
    if (words.size() != 3 || numberOf(words[2]) < 1) complain("part NAME BARS");
    m_newestPart = words[1];
    // Starts a part of the same name afresh, without its old chords and tracks.
    m_parts[m_newestPart] = {.length = static_cast<std::size_t>(numberOf(words[2]))};
}

/// chords | ... |, or VOICE STEPS SETTING... | ... |. A line that is shorter than its part begins again.
void ScoreReader::addBars(const Words& words, Bars bars) {
    // readLine() comes here only with at least one bar, so this never divides by zero. 4 bars fill
    // a part of 8 twice; 3 are refused.
    if (part().length % bars.size() != 0) complain("these bars don't fill the part");
    if (words[0] == "chords") {
        // The names are not looked at before the part is played, so a wrong chord is reported at
        // the line of "play".
        part().chords = std::move(bars);
        return;
    }
    Track track{.bars = std::move(bars)};
    if (words.size() < 2 || numberOf(words[1]) < 1) complain("VOICE STEPS SETTING... | BAR | BAR |");
    track.steps = static_cast<int>(numberOf(words[1]));
    Words voice = words;
    // Without the number of steps, the words have the form that addLayers() reads.
    voice.erase(voice.begin() + 1);
    addLayers(voice, 0, track.voice);
    // Only for the complaint, so that a wrong number of steps is reported at this line.
    for (const std::string& bar : track.bars)
        signsOf(bar, track.steps);
    part().tracks.push_back(std::move(track));
}

/// All parts together are a loop.
void ScoreReader::playParts(const Words& names) {
    sound().isLoop = true;
    for (std::size_t i = 1; i < names.size(); ++i) {
        if (!m_parts.contains(names[i])) complain("there is no part \"" + names[i] + "\"");
        const Part& played = m_parts[names[i]];
        for (const Track& track : played.tracks)
            playTrack(track, played, sound().seconds);
        // Moves on only after all tracks of the part, which begin together. The next part, or
        // another "play", starts where this one ends.
        sound().seconds += static_cast<double>(played.length) * barSeconds();
    }
}

void ScoreReader::playTrack(const Track& track, const Part& played, double begin) {
    const double step = barSeconds() / track.steps;
    std::vector<Note>& notes = sound().notes;
    std::size_t sounding = 0;  // how many of the last notes a "-" makes longer
    for (std::size_t bar = 0; bar < played.length; ++bar) {
        const Words signs = signsOf(track.bars[bar % track.bars.size()], track.steps);
        const Words chords =
            played.chords.empty() ? Words{"C"} : wordsOf(played.chords[bar % played.chords.size()]);
        // `begin` is the running clock. It moves on with each step, also after a "continue".
        for (std::size_t i = 0; i < signs.size(); ++i, begin += step) {
            if (signs[i] == "-") {
                // Goes on across bar lines: with steps of 0.25 s, "C4 - -" lasts 0.75 s. After a
                // rest or a hit nothing is sounding, and "-" is one more rest.
                for (std::size_t last = 0; last < sounding; ++last)
                    notes[notes.size() - 1 - last].seconds += step;
                continue;
            }
            sounding = 0;
            if (signs[i] == ".") continue;
            Note note{.begin = begin, .seconds = step, .loudness = i == 0 ? 1 : 0.9, .voice = track.voice};
            if (const double hit = loudnessOfHit(signs[i]); hit > 0) {
                note.loudness = hit;
                note.hertz = hertzOf(static_cast<int>(track.voice[0].from.to));
                notes.push_back(note);
                continue;
            }
            // The chords of a bar share its steps evenly: with 8 steps and 2 chords, steps 0 to 3
            // take the first and 4 to 7 the second.
            const Chord chord = chordOf(chords[i * chords.size() / signs.size()]);
            for (const int key : keysOf(signs[i], chord, static_cast<int>(track.voice[0].from.to))) {
                note.hertz = hertzOf(key);
                notes.push_back(note);
                // After a "*" all keys of the chord count, so a "-" lengthens them together.
                ++sounding;
            }
        }
    }
}

}  // namespace synth
