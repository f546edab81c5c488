#pragma once

#include <string_view>

#include "core/ModelBase.h"
#include "platform/base/Types.h"
#include "platform/io/LocalStore.h"

namespace kv {

struct SystemSetEvent {
    static constexpr Message<bool> MUSIC_SET_CHANGE{"musicSetChange"};
    /// Also when nothing has changed.
    static constexpr Message<bool> SOUND_EFFECT_SET_CHANGE{"soundEffectSetChange"};
    static constexpr Message<> SHOW_FPS_CHANGE{"showFpsChange"};
    static constexpr Message<> SHOW_SKILL_EFFECT_CHANGE{"showSkillEffectChange"};
    static constexpr Message<> ASK_BUY_LIFE_CHANGE{"askBuyLifeChange"};
};

/// The player's settings. What the battle shows is remembered by the device, whether a life is bought without
/// a question by the server. Music and sound effects are remembered by whoever plays them: see `SoundTool`.
class SystemSetModel : public ModelBase {
public:
    static SystemSetModel& getInstance();

    bool isMusicOn() const { return m_isMusicOn; }
    void setIsMusicOn(bool on);
    bool isSoundEffectOn() const { return m_isSoundEffectOn; }
    void setIsSoundEffectOn(bool on, bool notify = true);

    // Remembered by the device.
    bool isShowSkillEffect() const { return m_isShowSkillEffect; }
    void setIsShowSkillEffect(bool show);
    bool isShowJoystick() const { return m_isShowJoystick; }
    void setIsShowJoystick(bool show) {
        keep(m_isShowJoystick, show, "isShowJoystick", "移动方式存储LSO错误： ");
    }
    bool isShowEnemySkillTip() const { return m_isShowEnemySkillTip; }
    void setIsShowEnemySkillTip(bool show) {
        keep(m_isShowEnemySkillTip, show, "isShowEnemySkillTip", "显示敌方技能提示存储LSO错误： ");
    }
    bool isShowSkillIcon() const { return m_isShowSkillIcon; }
    void setIsShowSkillIcon(bool show) {
        keep(m_isShowSkillIcon, show, "isShowSkillIcon", "显示技能图标存储LSO错误： ");
    }
    bool isHighQuality() const { return m_store.flag("isHighQuality").value_or(false); }
    void setIsHighQuality(bool high) { write("isHighQuality", high, "画质存储LSO错误： "); }

    bool isShowFps() const { return m_isShowFps; }
    void setIsShowFps(bool show);

    // CHAR_SETTING_FLAG_BIT: the word comes with the character, and goes back whole when the player changes a
    // bit.
    void initSettingFlag(u32 word) { m_settingFlag = word; }
    bool isAskBuyLife() const;
    void setIsAskBuyLife(bool ask);

private:
    SystemSetModel();
    void keep(bool& setting, bool value, std::string_view field, std::string_view complaint);
    void write(std::string_view field, bool value, std::string_view complaint);

    LocalStore m_store{"tankSysLsoKey"};
    bool m_isMusicOn = true, m_isSoundEffectOn = true, m_isShowFps = false;
    bool m_isShowSkillEffect, m_isShowJoystick, m_isShowEnemySkillTip, m_isShowSkillIcon;
    u32 m_settingFlag = 0;
};

}  // namespace kv
