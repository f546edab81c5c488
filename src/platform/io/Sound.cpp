/*
 * Plays sounds through SDL_mixer: short ones are decoded whole, music while it is heard.
 * SoundPlayer keeps the state of one sound in a Playing: play fetches the bytes, decode makes a
 * Voice of them, begin stores it, and goOn starts it and sets the timer that leads to end. The
 * game's clock, not the mixer, decides when a sound is over. The players share one Mixer, which
 * keeps decoded sounds for reuse and while a channel still plays them. Dropping the Playing ends
 * its subscriptions and its voice.
 */
#include "platform/io/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/base/Log.h"
#include "platform/io/Background.h"
#include "platform/io/Fetch.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"

namespace kv {

using Pcm = std::shared_ptr<Mix_Chunk>;

/// The sound card, or one that swallows everything in the same time.
class Mixer {
public:
    // Voices hold this pointer too, so the card stays open until the last of them is gone, even
    // when the static has been destroyed before.
    static std::shared_ptr<Mixer> get() {
        static const auto mixer = std::make_shared<Mixer>();
        return mixer;
    }

    Mixer() {
        m_isOpen = hasCard() && open();
        if (!m_isOpen) {
            logLine("No sound card: nobody hears the game");
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
            // With the dummy driver sounds still take their time and end. SDL chooses a driver
            // when audio starts, so the first attempt is shut down before the variable is set.
            SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
            m_isOpen = open();
        }
        if (m_isOpen) Mix_AllocateChannels(CHANNELS);
        m_turn = clock().turn.listen([this] { forgetSilent(); });
    }
    ~Mixer() {
        if (!m_isOpen) return;
        // Channels stop first, then the chunks go, and the card closes last. Left to the
        // destructors of the members, these chunks would be freed after the closing.
        Mix_HaltChannel(-1);
        for (Pcm& pcm : m_ringing)
            pcm.reset();
        m_lately.clear();
        Mix_CloseAudio();
    }

    /// Runs beside the game. Nothing when the file is damaged.
    Pcm decode(const std::string& file) const {
        if (!m_isOpen || file.empty()) return {};
        SDL_RWops* source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
        Mix_Chunk* chunk = source ? Mix_LoadWAV_RW(source, 1) : nullptr;
        SDL_TLSCleanup();  // what SDL remembers for this thread, such as the reason of a failure
        return chunk ? Pcm(chunk, Mix_FreeChunk) : Pcm();
    }

    /// What was heard lately needn't be decoded again: shots come many times a second.
    Pcm find(std::size_t file) {
        const auto place = std::ranges::find(m_lately, file, &Heard::file);
        if (place == m_lately.end()) return {};
        // Moves the hit to the front and those before it back by one: finding C in A, B, C leaves
        // C, A, B.
        std::rotate(m_lately.begin(), place, place + 1);
        return m_lately.front().pcm;
    }
    void remember(std::size_t file, const Pcm& pcm) {
        constexpr std::size_t MOST_BYTES = 4'000'000;
        if (find(file)) return;
        m_lately.insert(m_lately.begin(), {file, pcm});
        std::size_t bytes = 0;
        // The sum runs from the newest on and counts dropped sounds too: of 3'000'000, 2'000'000
        // and 500'000 bytes only the first stay. The limit is nearly 23 seconds of sound.
        std::erase_if(m_lately, [&](const Heard& one) { return (bytes += one.pcm->alen) > MOST_BYTES; });
    }

    // 176'400 bytes make 1000 milliseconds. The product needs i64: 4'000'000 bytes times 1000
    // would overflow an int.
    static i64 length(const Mix_Chunk& pcm) { return i64{pcm.alen} * 1000 / (RATE * BYTES_PER_SAMPLE); }

    /// The channel on which it plays now; -1 when all are taken.
    int play(const Pcm& pcm, int times, double volume, double pan) {
        const int channel = Mix_GroupAvailable(-1);
        if (channel < 0) return -1;
        setVolume(channel, volume);
        setPan(channel, pan);
        // The mixer counts the repeats after the first time: 1 becomes 0, and 0 becomes -1, which
        // is for ever.
        if (Mix_PlayChannel(channel, pcm.get(), times - 1) < 0) return -1;
        // Freeing a chunk that still plays would cut it off, so it is held here even when its
        // voice is gone.
        m_ringing[static_cast<std::size_t>(channel)] = pcm;
        return channel;
    }
    static int loudness(double volume) {
        return static_cast<int>(std::lround(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME));
    }
    static void setVolume(int channel, double volume) { Mix_Volume(channel, loudness(volume)); }
    static void setPan(int channel, double pan) {
        // One side stays full while the other grows weaker: a pan of 0.5 gives 127 on the left and
        // 255 on the right.
        const auto side = [](double part) { return static_cast<Uint8>(std::clamp(part, 0.0, 1.0) * 255); };
        Mix_SetPanning(channel, side(1 - pan), side(1 + pan));
    }

private:
    static constexpr int RATE = 44'100, SPEAKERS = 2, BYTES_PER_SAMPLE = 2 * SPEAKERS;
    static constexpr int CHANNELS = 64;
    static constexpr int SAMPLES_AT_ONCE = 1024;

    static bool hasCard() { return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(0) > 0; }
    static bool open() {
        // No changes allowed: everybody counts on this rate.
        return Mix_OpenAudioDevice(RATE, AUDIO_S16SYS, SPEAKERS, SAMPLES_AT_ONCE, nullptr, 0) == 0;
    }

    /// The card may still play the last moment of a sound that is over by the game's clock.
    void forgetSilent() {
        for (int channel = 0; channel < CHANNELS; ++channel) {
            Pcm& pcm = m_ringing[static_cast<std::size_t>(channel)];
            if (pcm && !Mix_Playing(channel)) pcm.reset();
        }
    }

    struct Heard {
        std::size_t file;  ///< the hash of its bytes
        Pcm pcm;
    };

    bool m_isOpen = false;
    std::vector<Heard> m_lately;  ///< the last one first
    std::vector<Pcm> m_ringing = std::vector<Pcm>(CHANNELS);
    Subscription m_turn;
};

/// What is heard of a player. The sound ends with it.
class Voice {
public:
    virtual ~Voice() = default;
    virtual i64 length() const = 0;
    /// False when so many are heard that nobody misses one.
    virtual bool begin(const SoundPlayer::How& how) = 0;
    virtual void setVolume(double volume) = 0;
    virtual void setPan(double pan) = 0;
    virtual void pause() = 0;
    virtual void resume() = 0;
    /// The card still plays the last moment.
    virtual void fadeAway() {}
    virtual void fadeOut(i64) {}
};

/// Decoded before it begins.
class ShortVoice : public Voice {
public:
    ShortVoice(std::shared_ptr<Mixer> mixer, Pcm pcm) : m_mixer(std::move(mixer)), m_pcm(std::move(pcm)) {}
    ~ShortVoice() override {
        if (channel() >= 0) Mix_HaltChannel(channel());
    }
    i64 length() const override { return Mixer::length(*m_pcm); }
    bool begin(const SoundPlayer::How& how) override {
        m_usedChannel = m_mixer->play(m_pcm, how.times, how.volume, how.pan);
        return m_usedChannel >= 0;
    }
    void setVolume(double volume) override {
        if (channel() >= 0) Mixer::setVolume(channel(), volume);
    }
    void setPan(double pan) override {
        if (channel() >= 0) Mixer::setPan(channel(), pan);
    }
    void pause() override {
        if (channel() >= 0) Mix_Pause(channel());
    }
    void resume() override {
        if (channel() >= 0) Mix_Resume(channel());
    }
    // Without its channel the destructor has nothing to halt, and the card plays on to the end.
    void fadeAway() override { m_usedChannel = -1; }

private:
    /// -1 when it has none. Once a sound is over, its channel may belong to the next one.
    int channel() const {
        return m_usedChannel >= 0 && Mix_GetChunk(m_usedChannel) == m_pcm.get() ? m_usedChannel : -1;
    }

    std::shared_ptr<Mixer> m_mixer;
    Pcm m_pcm;
    int m_usedChannel = -1;
};

/// Decoded while it is heard. The card has one of them.
class LongVoice : public Voice {
public:
    LongVoice(std::shared_ptr<Mixer> mixer, std::shared_ptr<const std::string> file)
        : m_mixer(std::move(mixer)), m_file(std::move(file)) {
        if (!m_file || m_file->empty()) return;
        if (SDL_RWops* source = SDL_RWFromConstMem(m_file->data(), static_cast<int>(m_file->size())))
            m_music.reset(Mix_LoadMUS_RW(source, 1));
        // An unknown duration comes as -1 and gives -1000, which decode takes for damaged.
        if (m_music) m_length = static_cast<i64>(Mix_MusicDuration(m_music.get()) * 1000);
    }
    ~LongVoice() override {
        if (Mix_FadingMusic() == MIX_FADING_OUT) Mix_HaltMusic();  // the mixer would wait for it
    }
    /// Not positive when the file is damaged.
    i64 length() const override { return m_length; }
    bool begin(const SoundPlayer::How& how) override {
        setVolume(how.volume);
        // Here the number means whole plays, not repeats as on a channel, so nothing is
        // subtracted.
        return Mix_PlayMusic(m_music.get(), how.times > 0 ? how.times : -1) == 0;
    }
    void setVolume(double volume) override { Mix_VolumeMusic(Mixer::loudness(volume)); }
    void setPan(double) override {}
    void pause() override { Mix_PauseMusic(); }
    void resume() override { Mix_ResumeMusic(); }
    void fadeOut(i64 milliseconds) override { Mix_FadeOutMusic(static_cast<int>(milliseconds)); }

private:
    struct Free {
        void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
    };
    // The order matters: m_music is destroyed first, then the bytes it streams from, then the hold
    // on the mixer.
    std::shared_ptr<Mixer> m_mixer;
    std::shared_ptr<const std::string> m_file;
    std::unique_ptr<Mix_Music, Free> m_music;
    i64 m_length = 0;
};

struct SoundPlayer::Playing {
    std::shared_ptr<Mixer> mixer = Mixer::get();
    How how;
    Subscription preparing;  ///< reading, then decoding
    Subscription ending;
    Subscription fading;
    std::unique_ptr<Voice> voice;  ///< once it is ready
    bool hasBegun = false;
    i64 startedAt = 0;
    i64 playedBefore = 0;  ///< up to the last pause
    bool isPaused = false;

    void setVolume(double volume) {
        how.volume = volume;
        if (voice) voice->setVolume(volume);
    }
    i64 length() const { return voice ? voice->length() : 0; }
    // Begun at 1000 and paused at 1400, it stands at 400; resumed at 5000, it has reached 500 at
    // 5100.
    i64 played() const { return playedBefore + (isPaused || !voice ? 0 : clock().now() - startedAt); }
};

SoundPlayer::SoundPlayer() = default;
SoundPlayer::~SoundPlayer() = default;

void SoundPlayer::play(const std::string& address, const How& how) {
    m_playing = std::make_unique<Playing>();
    m_playing->how = how;
    m_playing->preparing = fetch({.address = address}, [this, address](FetchResult result) {
        if (!result) return fail(address + ": " + result.error);
        decode(std::make_shared<const std::string>(std::move(result.body)), address);
    });
}

void SoundPlayer::playBytes(std::shared_ptr<const std::string> file, const How& how) {
    m_playing = std::make_unique<Playing>();
    m_playing->how = how;
    decode(std::move(file), "a sound in memory");
}

void SoundPlayer::decode(std::shared_ptr<const std::string> file, const std::string& name) {
    const auto& mixer = m_playing->mixer;
    if (m_playing->how.isMusic) {
        auto music = std::make_unique<LongVoice>(mixer, std::move(file));
        return music->length() > 0 ? begin(std::move(music)) : fail(name + ": no music, or damaged");
    }
    const std::size_t hash = file ? std::hash<std::string>()(*file) : 0;
    const auto beginWith = [this, mixer](Pcm pcm) {
        begin(std::make_unique<ShortVoice>(mixer, std::move(pcm)));
    };
    if (const Pcm known = mixer->find(hash)) {
        // Even a sound that is at hand waits for a turn, so it doesn't start inside the caller's
        // call.
        m_playing->preparing = clock().after(0, [beginWith, known] { beginWith(known); });
        return;
    }
    // The work holds the mixer and the bytes itself and doesn't touch the player, which may have
    // moved on before it is done.
    m_playing->preparing =
        inBackground([mixer, file = std::move(file)] { return file ? mixer->decode(*file) : Pcm(); },
                     [this, name, mixer, hash, beginWith](Pcm pcm) {
                         if (!pcm) return fail(name + ": not a sound, or damaged");
                         mixer->remember(hash, pcm);
                         beginWith(std::move(pcm));
                     });
}

void SoundPlayer::fail(const std::string& reason) {
    if (!reason.empty()) logLine("Sound not played: {}", reason);
    // Cleared before the signal, so that a listener may call play at once.
    m_playing.reset();
    failed.send();
}

void SoundPlayer::begin(std::unique_ptr<Voice> voice) {
    m_playing->voice = std::move(voice);
    // When paused during the preparation, the voice waits here until resume calls goOn.
    if (!m_playing->isPaused) goOn();
}

void SoundPlayer::goOn() {
    // fail deletes what this refers to, so nothing may use it after that call.
    Playing& it = *m_playing;
    if (it.hasBegun)
        it.voice->resume();
    else if (!it.voice->begin(it.how))
        return fail("");  // so many at once that nobody misses one
    it.hasBegun = true;
    it.startedAt = clock().now();
    // Three times 300 ms with 400 ms already heard leaves 500 ms. With times at 0 no end is set.
    if (it.how.times > 0)
        it.ending = clock().after(it.length() * it.how.times - it.playedBefore, [this] { end(); });
}

void SoundPlayer::end() {
    // Taken out first, so a listener of `ended` finds the player free, and the sound it may start
    // isn't touched by the clean-up here.
    const auto over = std::move(m_playing);
    over->voice->fadeAway();
    ended.send();
}

void SoundPlayer::stop() {
    // Neither `ended` nor `failed` is sent.
    m_playing.reset();
}

void SoundPlayer::pause() {
    if (!m_playing || m_playing->isPaused) return;
    // Must come before isPaused is set, as played() then leaves out the time since startedAt.
    m_playing->playedBefore = m_playing->played();
    m_playing->isPaused = true;
    m_playing->ending.end();
    if (m_playing->voice) m_playing->voice->pause();
}

void SoundPlayer::resume() {
    if (!m_playing || !m_playing->isPaused) return;
    m_playing->isPaused = false;
    if (m_playing->voice) goOn();  // or begins when it is ready
}

bool SoundPlayer::isPlaying() const {
    return m_playing && !m_playing->isPaused;
}

i64 SoundPlayer::position() const {
    // The place within the present repeat: 700 ms into a sound of 300 ms gives 100.
    return m_playing && m_playing->length() > 0 ? m_playing->played() % m_playing->length() : 0;
}

double SoundPlayer::volume() const {
    return m_playing ? m_playing->how.volume : 0;
}

double SoundPlayer::pan() const {
    return m_playing ? m_playing->how.pan : 0;
}

void SoundPlayer::setVolume(double volume) {
    if (!m_playing) return;
    // A fade that still runs would overwrite the new volume at its next step.
    m_playing->fading.end();
    m_playing->setVolume(volume);
}

void SoundPlayer::setPan(double pan) {
    if (!m_playing) return;
    m_playing->how.pan = pan;
    if (m_playing->voice) m_playing->voice->setPan(pan);
}

void SoundPlayer::fadeTo(double volume, i64 milliseconds) {
    if (!m_playing) return;
    const Pace pace{static_cast<double>(milliseconds) / 1000, Ease::LINEAR};
    // The bare pointer holds, as the fade belongs to the very Playing it changes and ends with it.
    // Without kv:: the name would mean the member play.
    m_playing->fading =
        kv::play(change(m_playing->how.volume, volume, pace,
                        [playing = m_playing.get()](double now) { playing->setVolume(now); }));
}

void SoundPlayer::fadeOut(i64 milliseconds) {
    if (!m_playing || !m_playing->voice) return;
    m_playing->fading.end();
    // The mixer does this fade itself, so the stored volume stays as it was. A ShortVoice does
    // nothing here.
    m_playing->voice->fadeOut(milliseconds);
}

}  // namespace kv
