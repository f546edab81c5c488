/*
 * Carries the sound switches between the stored settings and the players. A change in
 * SystemSetModel is passed on to what plays, and stored inverted, as a mute flag.
 */
#include "shell/SoundManager.h"

#include "shell/SoundTool.h"
#include "shell/SystemSetModel.h"

namespace kv {

SoundManager::SoundManager() {
    SystemSetModel& settings = SystemSetModel::getInstance();
    m_settings += settings.getMessage(SystemSetEvent::MUSIC_SET_CHANGE, [this](bool on) {
        on ? SoundTool::continuePlayMusic() : SoundTool::stopMusic();
        m_store.setMuteMusic(!on);
    });
    m_settings += settings.getMessage(SystemSetEvent::SOUND_EFFECT_SET_CHANGE, [this](bool on) {
        m_store.setMuteSoundEffect(!on);
        GameSoundTool::instance().mute(!on);
        SoundTool::muteLoopSoundEffect(!on);
    });
    // Comes after the listeners, so that changes made by the stored values reach the players, too.
    settings.setIsMusicOn(!m_store.muteMusic());
    settings.setIsSoundEffectOn(!m_store.muteSoundEffect());
}

}  // namespace kv
