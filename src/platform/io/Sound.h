#pragma once

#include <memory>
#include <string>

#include "platform/base/Signal.h"
#include "platform/base/Types.h"

namespace kv {

class Voice;

/// Plays one sound; as many players as one likes are heard at once. What plays ends with its player.
///
/// Sounds are WAV, OGG or MP3 files, whatever their names end in. They are read and decoded beside the game,
/// so they are heard a moment after the call. Time runs by the game's clock: without a sound card (and in
/// tests) everything happens as it would, and nobody hears it.
class SoundPlayer {
public:
    struct How {
        double volume = 1;  ///< 0 to 1
        double pan = 0;     ///< -1 is left, 1 is right
        int times = 1;      ///< 0 plays for ever
        /// A long piece, which is decoded while it is heard. There is one at a time, in the middle.
        bool isMusic = false;
    };

    SoundPlayer();
    ~SoundPlayer();
    SoundPlayer(const SoundPlayer&) = delete;
    SoundPlayer& operator=(const SoundPlayer&) = delete;

    /// A path or web address, as `fetch` takes them. Stops what was playing.
    void play(const std::string& address, const How& how);
    /// The bytes of a sound file. They may be played many times at once.
    void playBytes(std::shared_ptr<const std::string> file, const How& how);
    void stop();
    void pause();
    void resume();

    bool isPlaying() const;  ///< also while it is being read; not while it is paused
    i64 position() const;    ///< milliseconds into the present round
    double volume() const;   ///< like the pan, 0 while there is no sound
    double pan() const;
    void setVolume(double volume);  ///< ends a fade
    void setPan(double pan);
    /// Moves the volume there evenly, from where it is now.
    void fadeTo(double volume, i64 milliseconds);
    /// For music that is about to be stopped: cut off it would click. It fades beside the game, which may
    /// have a long frame just then.
    void fadeOut(i64 milliseconds);

    /// The last round is over. Not sent after `stop`.
    Signal<> ended;
    /// The sound is missing or damaged: it stays silent, and `ended` doesn't follow.
    Signal<> failed;

private:
    struct Playing;

    void decode(std::shared_ptr<const std::string> file, const std::string& name);
    void begin(std::unique_ptr<Voice> voice);
    void goOn();
    void end();
    void fail(const std::string& reason);

    std::unique_ptr<Playing> m_playing;
};

}  // namespace kv
