#pragma once

#include <istream>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "Voice.h"

namespace synth {

struct Note {
    double begin = 0, seconds = 0, hertz = 0, loudness = 1;
    Voice voice;
};

/// One sound file, as its text tells it.
struct Sound {
    std::string path;
    double loudness = 0.8;
    bool isLoop = false;
    double seconds = 0;  ///< of a loop
    std::vector<Note> notes;
};

/// Names the line that can't be read.
struct ScoreError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads the texts in assets/sounds, whose README.md tells how they are written. The voices of one text can
/// be used in the next.
class ScoreReader {
public:
    std::vector<Sound> read(std::istream& text, const std::string& name);

private:
    using Words = std::vector<std::string>;
    using Bars = std::vector<std::string>;
    struct Track {
        Voice voice;
        int steps = 0;
        Bars bars;
    };
    struct Part {
        std::size_t length = 0;
        Bars chords;
        std::vector<Track> tracks;
    };

    void readLine(const std::string& line);
    void beginSound(const Words& words);
    void addLayers(const Words& words, std::size_t first, Voice& voice) const;
    void addNote(const Words& words);
    void beginPart(const Words& words);
    void addBars(const Words& words, Bars bars);
    void playParts(const Words& names);
    void playTrack(const Track& track, const Part& part, double begin);

    Sound& sound();
    Part& part();
    double barSeconds() const { return 4 * 60 / m_tempo; }

    std::map<std::string, Voice> m_voices;
    std::string m_newestVoice;
    std::vector<Sound> m_sounds;
    std::map<std::string, Part> m_parts;
    std::string m_newestPart;
    double m_tempo = 120;
};

}  // namespace synth
