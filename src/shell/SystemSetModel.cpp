#include "shell/SystemSetModel.h"

#include <string>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "net/NetMsg.h"
#include "protocol/CharMessages.h"
#include "protocol/EconomyCodes.h"

namespace kv {

SystemSetModel& SystemSetModel::getInstance() {
    static SystemSetModel model;
    return model;
}

SystemSetModel::SystemSetModel()
    : m_isShowSkillEffect(m_store.flag("isShowSkillEffect").value_or(true)),
      m_isShowJoystick(m_store.flag("isShowJoystick").value_or(true)),
      m_isShowEnemySkillTip(m_store.flag("isShowEnemySkillTip").value_or(true)),
      m_isShowSkillIcon(m_store.flag("isShowSkillIcon").value_or(true)) {}

void SystemSetModel::setIsMusicOn(bool on) {
    if (on == m_isMusicOn) return;
    m_isMusicOn = on;
    dispatchMsg(SystemSetEvent::MUSIC_SET_CHANGE, on);
}

void SystemSetModel::setIsSoundEffectOn(bool on, bool notify) {
    m_isSoundEffectOn = on;
    if (notify) dispatchMsg(SystemSetEvent::SOUND_EFFECT_SET_CHANGE, on);
}

void SystemSetModel::setIsShowSkillEffect(bool show) {
    if (show == m_isShowSkillEffect) return;
    m_isShowSkillEffect = show;
    dispatchMsg(SystemSetEvent::SHOW_SKILL_EFFECT_CHANGE);
    write("isShowSkillEffect", show, "显示技能存储LSO错误： ");
}

void SystemSetModel::setIsShowFps(bool show) {
    if (show == m_isShowFps) return;
    m_isShowFps = show;
    dispatchMsg(SystemSetEvent::SHOW_FPS_CHANGE);
}

void SystemSetModel::keep(bool& setting, bool value, std::string_view field, std::string_view complaint) {
    if (value == setting) return;
    setting = value;
    write(field, value, complaint);
}

void SystemSetModel::write(std::string_view field, bool value, std::string_view complaint) {
    if (const auto result = m_store.set(field, value); !result)
        CLog::log(std::string(complaint).append(result.error), "SystemSetModel");
}

bool SystemSetModel::isAskBuyLife() const {
    const bool isBitSet = m_settingFlag & CHAR_SETTING_FLAG_BIT::CSFB_BUY_LIFE_NO_ASK;
    return isBitSet != GameDefine::isShowBuyLifeAskInDefault;
}

void SystemSetModel::setIsAskBuyLife(bool ask) {
    constexpr u32 BIT = CHAR_SETTING_FLAG_BIT::CSFB_BUY_LIFE_NO_ASK;
    m_settingFlag = ask != GameDefine::isShowBuyLifeAskInDefault ? m_settingFlag | BIT : m_settingFlag & ~BIT;
    NetMsg::send(RequestChangeSetting{.m_setting = m_settingFlag});
    dispatchMsg(SystemSetEvent::ASK_BUY_LIFE_CHANGE);
}

}  // namespace kv
