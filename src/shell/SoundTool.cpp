/*
 * Plays music, short effects, loops and sounds with an id, and follows the switches in
 * SystemSetModel. Music has a single player: a change of piece fades the old one out, waits, and
 * then begins whatever path is stored by then. An effect lives in a list until its player reports
 * that it has ended or failed, while loops stay until they are stopped by id. Going to the
 * background silences the effects and remembers the player's setting for the return.
 */
#include "shell/SoundTool.h"

#include "platform/base/Turn.h"
#include "platform/motion/Clock.h"
#include "shell/SystemSetModel.h"

namespace kv {

namespace {

// This is 0.0005 a millisecond, so a rise to the usual 0.8 takes about 1.6 seconds.
constexpr double FADE_PER_MILLISECOND = 0.025 / 50;

bool areEffectsOn() {
    return SystemSetModel::getInstance().isSoundEffectOn();
}

}  // namespace

SoundTool::Sounds& SoundTool::sounds() {
    static Sounds all;
    return all;
}

// ---- music

void SoundTool::playMusic(const std::string& path, double volume) {
    Sounds& all = sounds();
    // For a piece that plays already this returns before the volume is stored, so a different
    // volume has no effect.
    if (path.empty() || (all.music.isPlaying() && path == all.musicPath)) return;
    all.musicPath = path;
    all.musicVolume = volume;
    if (!SystemSetModel::getInstance().isMusicOn() || all.isMusicPaused) return;
    endMusic([] {
        // Asked again, because the music may have been paused during the fade.
        if (!sounds().isMusicPaused) beginMusic();
    });
}

void SoundTool::endMusic(std::function<void()> then) {
    constexpr i64 FADE = 250, UNTIL_SILENT = 320;
    Sounds& all = sounds();
    all.musicEnds.end();  // what was to follow the last one
    // With nothing to fade, the next step runs at once, within this call. Otherwise it waits 320
    // ms, which leaves 70 ms after the end of the fade.
    if (!all.music.isPlaying()) return then();
    all.music.fadeOut(FADE);
    all.musicEnds = clock().after(UNTIL_SILENT, std::move(then));
}

void SoundTool::beginMusic() {
    Sounds& all = sounds();
    // continuePlayMusic may come during a fade; the start that was still waiting must not follow
    // as a second one.
    all.musicEnds.end();
    all.music.play(all.musicPath, {.volume = 0, .times = 0, .isMusic = true});
    // While muted the piece runs on at volume 0, and setBGMMute later sets the full volume without
    // a fade.
    if (!all.isMusicMuted) all.music.fadeTo(all.musicVolume, i64(all.musicVolume / FADE_PER_MILLISECOND));
}

void SoundTool::continuePlayMusic() {
    sounds().isMusicPaused = false;
    if (SystemSetModel::getInstance().isMusicOn() && !sounds().musicPath.empty()) beginMusic();
}

void SoundTool::pauseMusic() {
    sounds().isMusicPaused = true;
    sounds().music.pause();
}

void SoundTool::stopMusic() {
    // Cleared before the fade, so that asking for the same piece meanwhile starts it again instead
    // of counting as already playing.
    sounds().musicPath.clear();
    endMusic([] { sounds().music.stop(); });
}

void SoundTool::setBGMMute(bool mute) {
    Sounds& all = sounds();
    all.isMusicMuted = mute;
    all.music.setVolume(mute ? 0 : all.musicVolume);
}

// ---- effects

void SoundTool::playEffect(const std::function<void(SoundPlayer&)>& begin) {
    if (!areEffectsOn()) return;
    const auto effect = std::make_shared<Effect>();
    sounds().effects.push_back(effect);
    // The effect holds this function in its own listeners, so a shared_ptr here would keep it
    // alive for ever.
    const auto forget = [weak = std::weak_ptr(effect)] {
        const auto ended = weak.lock();
        keepForThisTurn(ended);  // it is telling us so
        sounds().effects.remove(ended);
    };
    effect->endings += effect->player.ended.listen(forget);
    effect->endings += effect->player.failed.listen(forget);
    // Begins only after both listeners are set, so that even an immediate failure removes the
    // effect from the list.
    begin(effect->player);
}

void SoundTool::playSoundEffect(const std::string& path, double volume) {
    if (!path.empty()) playEffect([&](SoundPlayer& player) { player.play(path, {.volume = volume}); });
}

void SoundTool::playSoundEffectUseBytes(const std::shared_ptr<const std::string>& file) {
    if (file) playEffect([&](SoundPlayer& player) { player.playBytes(file, {.volume = SOUND_EFFECT_VOL}); });
}

u32 SoundTool::playLoopSoundEffect(const std::string& path, double pan, double volume) {
    Sounds& all = sounds();
    SoundPlayer& player = all.loops[++all.lastLoop];
    player.play(path, {.volume = volume, .pan = pan, .times = 0});
    // Unlike a short effect, a loop is created even while effects are off; it rests until they are
    // switched on.
    if (!areEffectsOn()) player.pause();
    return all.lastLoop;
}

void SoundTool::stopLoopSoundEffect(u32 id) {
    sounds().loops.erase(id);
}

void SoundTool::muteLoopSoundEffect(bool mute) {
    for (auto& [id, player] : sounds().loops)
        mute ? player.pause() : player.resume();
}

// ---- the background

void SoundTool::stopEffectMusic() {
    Sounds& all = sounds();
    // A second call would read the switch that the first one turned off, and the player's own
    // setting would be lost.
    if (all.effectsWereOn) return;  // a second time without having been back
    all.effectsWereOn = areEffectsOn();
    // Without a message, so SoundManager doesn't store this as the player's choice. The loops and
    // the sounds with an id therefore have to be muted by hand below.
    SystemSetModel::getInstance().setIsSoundEffectOn(false, false);
    all.effects.clear();
    muteLoopSoundEffect(true);
    GameSoundTool::instance().mute(true);
}

void SoundTool::startEffectMusic() {
    // Tests whether a setting was remembered, not whether it was on: a remembered false is
    // restored as false. The message then lets SoundManager mute or resume the rest.
    if (const auto wereOn = std::exchange(sounds().effectsWereOn, {}))
        SystemSetModel::getInstance().setIsSoundEffectOn(*wereOn);
}

// ---- sounds with an id

GameSoundTool& GameSoundTool::instance() {
    static GameSoundTool tool;
    return tool;
}

i32 GameSoundTool::play(const std::string& path, i32 times, double volume, double pan) {
    if (m_voices.size() >= LIMIT) return -1;
    const i32 id = ++m_lastId;
    // The local pointer keeps the voice alive to the end of this method, even if playing fails at
    // once and stop takes it out of the map. The id returned then leads to nothing.
    const auto voice = m_voices[id] = std::make_shared<Voice>();
    const auto forget = [this, id] { stop(id); };
    voice->endings += voice->player.ended.listen(forget);
    voice->endings += voice->player.failed.listen(forget);
    voice->player.play(path, {.volume = volume, .pan = pan, .times = times});
    if (m_isMuted) voice->player.pause();
    return id;
}

void GameSoundTool::stop(i32 id) {
    const auto place = m_voices.find(id);
    if (place == m_voices.end()) return;
    keepForThisTurn(place->second);  // it may be telling us that it has ended
    place->second->player.stop();
    m_voices.erase(place);
}

void GameSoundTool::mute(bool mute) {
    // Remembered for sounds that begin later: they are started and paused at once.
    m_isMuted = mute;
    for (const auto& [id, voice] : m_voices)
        mute ? voice->player.pause() : voice->player.resume();
}

SoundPlayer* GameSoundTool::getMp3PlayerById(i32 id) {
    const auto place = m_voices.find(id);
    return place == m_voices.end() ? nullptr : &place->second->player;
}

}  // namespace kv
