#pragma once

#include <functional>
#include <string_view>

#include "core/ModelBase.h"
#include "platform/base/Types.h"

namespace kv {

struct SystemSetEvent {
    static constexpr Message<bool> MUSIC_SET_CHANGE{"musicSetChange"};
    /// Also when nothing has changed.
    static constexpr Message<bool> SOUND_EFFECT_SET_CHANGE{"soundEffectSetChange"};
    static constexpr Message<> SHOW_FPS_CHANGE{"showFpsChange"};
    static constexpr Message<> SHOW_SKILL_EFFECT_CHANGE{"showSkillEffectChange"};
    static constexpr Message<> ASK_BUY_LIFE_CHANGE{"askBuyLifeChange"};
};

/// A switch that the device remembers, under the name of its field. It is on until the player switches it
/// off, and asked like a function: `isShowJoystick()`.
class StoredSwitch {
public:
    /// Where the device refuses to store it, a line in the log begins with the complaint.
    StoredSwitch(std::string_view field, std::string_view complaint, std::function<void()> onChange = {});
    bool operator()() const { return m_isOn; }
    void set(bool on);

private:
    std::string_view m_field, m_complaint;
    std::function<void()> m_onChange;
    bool m_isOn;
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

    StoredSwitch isShowSkillEffect{"isShowSkillEffect", "显示技能存储LSO错误： ",
                                   [this] { dispatchMsg(SystemSetEvent::SHOW_SKILL_EFFECT_CHANGE); }};
    StoredSwitch isShowJoystick{"isShowJoystick", "移动方式存储LSO错误： "};
    StoredSwitch isShowEnemySkillTip{"isShowEnemySkillTip", "显示敌方技能提示存储LSO错误： "};
    StoredSwitch isShowSkillIcon{"isShowSkillIcon", "显示技能图标存储LSO错误： "};
    bool isHighQuality() const;
    void setIsHighQuality(bool high);

    bool isShowFps() const { return m_isShowFps; }
    void setIsShowFps(bool show);

    // CHAR_SETTING_FLAG_BIT: the word comes with the character, and goes back whole when the player changes a
    // bit.
    void initSettingFlag(u32 word) { m_settingFlag = word; }
    bool isAskBuyLife() const;
    void setIsAskBuyLife(bool ask);

private:
    SystemSetModel() = default;

    bool m_isMusicOn = true, m_isSoundEffectOn = true, m_isShowFps = false;
    u32 m_settingFlag = 0;
};

}  // namespace kv
