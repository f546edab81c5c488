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
    static std::shared_ptr<Mixer> get() {
        static const auto mixer = std::make_shared<Mixer>();
        return mixer;
    }

    Mixer() {
        m_isOpen = hasCard() && open();
        if (!m_isOpen) {
            logLine("No sound card: nobody hears the game");
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
            SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
            m_isOpen = open();
        }
        if (m_isOpen) Mix_AllocateChannels(CHANNELS);
        m_turn = clock().turn.listen([this] { forgetSilent(); });
    }
    ~Mixer() {
        if (!m_isOpen) return;
        Mix_HaltChannel(-1);
        for (Pcm& pcm : m_ringing)
            pcm.reset();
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

    static i64 length(const Mix_Chunk& pcm) { return i64{pcm.alen} * 1000 / (RATE * BYTES_PER_SAMPLE); }

    /// The channel on which it plays now; -1 when all are taken.
    int play(const Pcm& pcm, int times, double volume, double pan) {
        const int channel = Mix_GroupAvailable(-1);
        if (channel < 0) return -1;
        setVolume(channel, volume);
        setPan(channel, pan);
        if (Mix_PlayChannel(channel, pcm.get(), times - 1) < 0) return -1;
        m_ringing[static_cast<std::size_t>(channel)] = pcm;
        return channel;
    }
    static void setVolume(int channel, double volume) {
        Mix_Volume(channel, static_cast<int>(std::lround(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME)));
    }
    static void setPan(int channel, double pan) {
        const auto loudness = [](double part) {
            return static_cast<Uint8>(std::clamp(part, 0.0, 1.0) * 255);
        };
        Mix_SetPanning(channel, loudness(1 - pan), loudness(1 + pan));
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

    bool m_isOpen = false;
    std::vector<Pcm> m_ringing = std::vector<Pcm>(CHANNELS);
    Subscription m_turn;
};

struct SoundPlayer::Playing {
    std::shared_ptr<Mixer> mixer = Mixer::get();
    How how;
    Subscription preparing;  ///< reading, then decoding
    Subscription ending;
    Subscription fading;
    Pcm pcm;
    int usedChannel = -1;
    i64 length = 0;
    i64 startedAt = 0;
    i64 playedBefore = 0;  ///< up to the last pause
    bool isPaused = false;

    ~Playing() {
        if (channel() >= 0) Mix_HaltChannel(channel());
    }
    /// -1 when it has none. Once a sound is over, its channel may belong to the next one.
    int channel() const {
        return usedChannel >= 0 && Mix_GetChunk(usedChannel) == pcm.get() ? usedChannel : -1;
    }
    void setVolume(double volume) {
        how.volume = volume;
        if (channel() >= 0) Mixer::setVolume(channel(), volume);
    }
    i64 played() const { return playedBefore + (isPaused || !pcm ? 0 : clock().now() - startedAt); }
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
    m_playing->preparing = inBackground(
        [mixer = m_playing->mixer, file = std::move(file)] { return file ? mixer->decode(*file) : Pcm(); },
        [this, name](Pcm pcm) {
            if (!pcm) return fail(name + ": not a sound, or damaged");
            m_playing->pcm = std::move(pcm);
            m_playing->length = Mixer::length(*m_playing->pcm);
            begin();
        });
}

void SoundPlayer::fail(const std::string& reason) {
    if (!reason.empty()) logLine("Sound not played: {}", reason);
    m_playing.reset();
    failed.send();
}

void SoundPlayer::begin() {
    Playing& it = *m_playing;
    if (it.isPaused) return;
    it.startedAt = clock().now();
    if (it.usedChannel < 0) it.usedChannel = it.mixer->play(it.pcm, it.how.times, it.how.volume, it.how.pan);
    if (it.usedChannel < 0) return fail("");  // so many at once that nobody misses one
    if (it.how.times > 0)
        it.ending = clock().after(it.length * it.how.times - it.playedBefore, [this] { end(); });
}

void SoundPlayer::end() {
    const auto over = std::move(m_playing);
    over->usedChannel = -1;  // lets the card play the last moment
    ended.send();
}

void SoundPlayer::stop() {
    m_playing.reset();
}

void SoundPlayer::pause() {
    if (!m_playing || m_playing->isPaused) return;
    m_playing->playedBefore = m_playing->played();
    m_playing->isPaused = true;
    m_playing->ending.end();
    if (m_playing->channel() >= 0) Mix_Pause(m_playing->channel());
}

void SoundPlayer::resume() {
    if (!m_playing || !m_playing->isPaused) return;
    m_playing->isPaused = false;
    if (!m_playing->pcm) return;  // begins when it is ready
    if (m_playing->channel() >= 0) Mix_Resume(m_playing->channel());
    begin();
}

bool SoundPlayer::isPlaying() const {
    return m_playing && !m_playing->isPaused;
}

i64 SoundPlayer::position() const {
    return m_playing && m_playing->length > 0 ? m_playing->played() % m_playing->length : 0;
}

double SoundPlayer::volume() const {
    return m_playing ? m_playing->how.volume : 0;
}

double SoundPlayer::pan() const {
    return m_playing ? m_playing->how.pan : 0;
}

void SoundPlayer::setVolume(double volume) {
    if (!m_playing) return;
    m_playing->fading.end();
    m_playing->setVolume(volume);
}

void SoundPlayer::setPan(double pan) {
    if (!m_playing) return;
    m_playing->how.pan = pan;
    if (m_playing->channel() >= 0) Mixer::setPan(m_playing->channel(), pan);
}

void SoundPlayer::fadeTo(double volume, i64 milliseconds) {
    if (!m_playing) return;
    const Pace pace{static_cast<double>(milliseconds) / 1000, Ease::LINEAR};
    m_playing->fading =
        kv::play(change(m_playing->how.volume, volume, pace,
                        [playing = m_playing.get()](double now) { playing->setVolume(now); }));
}

}  // namespace kv
