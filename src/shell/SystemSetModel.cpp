/*
 * Holds the player's settings and tells listeners when they change. They are kept in different
 * places: the music and effect switches in memory, with messages that let others store them, the
 * picture quality in a local store, and the question before buying a life as a bit that is sent to
 * the server. StoredSwitch joins a value in memory with its field in that store.
 */
#include "shell/SystemSetModel.h"

#include <string>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "net/NetMsg.h"
#include "platform/io/LocalStore.h"
#include "protocol/CharMessages.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

LocalStore& store() {
    static LocalStore store("tankSysLsoKey");
    return store;
}

void write(std::string_view field, bool value, std::string_view complaint) {
    // A failed write is only logged; a StoredSwitch keeps its new value for this run.
    if (const auto result = store().set(field, value); !result)
        CLog::log(std::string(complaint).append(result.error), "SystemSetModel");
}

}  // namespace

StoredSwitch::StoredSwitch(std::string_view field, std::string_view complaint, std::function<void()> onChange)
    : m_field(field),
      m_complaint(complaint),
      m_onChange(std::move(onChange)),
      m_isOn(store().flag(field).value_or(true)) {}

void StoredSwitch::set(bool on) {
    if (on == m_isOn) return;
    // Changed before the callback, so that it already reads the new value.
    m_isOn = on;
    if (m_onChange) m_onChange();
    write(m_field, on, m_complaint);
}

SystemSetModel& SystemSetModel::getInstance() {
    static SystemSetModel model;
    return model;
}

void SystemSetModel::setIsMusicOn(bool on) {
    if (on == m_isMusicOn) return;
    m_isMusicOn = on;
    dispatchMsg(SystemSetEvent::MUSIC_SET_CHANGE, on);
}

void SystemSetModel::setIsSoundEffectOn(bool on, bool notify) {
    // Not compared with the old value, unlike the music: after a silent change the same value may
    // still have to be announced.
    m_isSoundEffectOn = on;
    if (notify) dispatchMsg(SystemSetEvent::SOUND_EFFECT_SET_CHANGE, on);
}

void SystemSetModel::setIsShowFps(bool show) {
    if (show == m_isShowFps) return;
    m_isShowFps = show;
    dispatchMsg(SystemSetEvent::SHOW_FPS_CHANGE);
}

bool SystemSetModel::isHighQuality() const {
    return store().flag("isHighQuality").value_or(false);
}

void SystemSetModel::setIsHighQuality(bool high) {
    write("isHighQuality", high, "画质存储LSO错误： ");
}

bool SystemSetModel::isAskBuyLife() const {
    const bool isBitSet = m_settingFlag & CHAR_SETTING_FLAG_BIT::CSFB_BUY_LIFE_NO_ASK;
    // The bit means a departure from the default. If asking is the default, a set bit gives false;
    // if it isn't, a set bit gives true.
    return isBitSet != GameDefine::isShowBuyLifeAskInDefault;
}

void SystemSetModel::setIsAskBuyLife(bool ask) {
    constexpr u32 BIT = CHAR_SETTING_FLAG_BIT::CSFB_BUY_LIFE_NO_ASK;
    // The reverse of isAskBuyLife. Only this bit changes, and the others are sent along as they
    // were.
    m_settingFlag = ask != GameDefine::isShowBuyLifeAskInDefault ? m_settingFlag | BIT : m_settingFlag & ~BIT;
    NetMsg::send(RequestChangeSetting{.m_setting = m_settingFlag});
    dispatchMsg(SystemSetEvent::ASK_BUY_LIFE_CHANGE);
}

}  // namespace kv
