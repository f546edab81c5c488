#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "platform/io/Sound.h"

namespace kv {

/// Plays what is heard on the screens: one piece of music, and any number of effects. What the player has
/// switched off in `SystemSetModel` stays silent.
class SoundTool {
public:
    static constexpr double MUSIC_VOL = 0.8, SOUND_EFFECT_VOL = 0.3;

    /// Fades a piece in, which then goes on for ever. The one that plays already just goes on. While music is
    /// off the piece is only remembered.
    static void playMusic(const std::string& path, double volume = MUSIC_VOL);
    /// Until it is continued, another piece is only remembered, too.
    static void pauseMusic();
    /// Begins the present piece anew.
    static void continuePlayMusic();
    /// Forgets the piece, too.
    static void stopMusic();
    /// The piece that plays now, or would if there was music.
    static const std::string& music() { return sounds().musicPath; }
    /// Plays on in silence.
    static void setBGMMute(bool mute);

    static void playSoundEffect(const std::string& path, double volume = SOUND_EFFECT_VOL);
    /// The sounds of the controls, at their full volume.
    static void playUISoundEffect(const std::string& path) { playSoundEffect(path, 1); }
    /// The content of a sound file.
    static void playSoundEffectUseBytes(const std::shared_ptr<const std::string>& file);

    /// Goes on until it is stopped by the id that this gives.
    static u32 playLoopSoundEffect(const std::string& path, double pan = 0, double volume = 1);
    static void stopLoopSoundEffect(u32 id);
    /// Lets the loops rest, and go on where they were.
    static void muteLoopSoundEffect(bool mute);

    // The application is in the background: effects are off without the settings knowing, until it is back.
    static void stopEffectMusic();
    static void startEffectMusic();

private:
    struct Effect {
        SoundPlayer player;
        Subscriptions endings;
    };
    struct Sounds {
        SoundPlayer music;
        std::string musicPath;
        double musicVolume = MUSIC_VOL;
        Subscription musicEnds;
        bool isMusicPaused = false, isMusicMuted = false;

        std::list<std::shared_ptr<Effect>> effects;
        std::map<u32, SoundPlayer> loops;
        u32 lastLoop = 0;

        /// The player's own setting, while the application is in the background.
        std::optional<bool> effectsWereOn;
    };
    static Sounds& sounds();
    static void endMusic(std::function<void()> then);
    static void beginMusic();
    static void playEffect(const std::function<void(SoundPlayer&)>& begin);
};

/// Plays up to five sounds at once, which can be told apart and muted together.
class GameSoundTool {
public:
    static constexpr std::size_t LIMIT = 5;
    static GameSoundTool& instance();

    /// 0 times is for ever. -1 while as many sounds as possible play already.
    i32 play(const std::string& path, i32 times = 0, double volume = 0.5, double pan = 0);
    void stop(i32 id);
    /// Lets all of them rest, and go on where they were.
    void mute(bool mute);
    /// Nothing when that sound has ended.
    SoundPlayer* getMp3PlayerById(i32 id);

private:
    struct Voice {
        SoundPlayer player;
        Subscriptions endings;
    };
    std::map<i32, std::shared_ptr<Voice>> m_voices;
    i32 m_lastId = 0;
    bool m_isMuted = false;
};

}  // namespace kv
