/*
 * Turns events of the battle into sounds. Shots and skills don't play at once: playSoon collects
 * their names in two sets, and a single callback at the next frame plays each name once and
 * empties the sets. Music and the sounds for tanks and items skip this path and start as soon as
 * their event comes.
 */
#include "battle/notices/BattleSounds.h"

#include <fmt/format.h>

#include "battle/BattleStructs.h"
#include "battle/map/ScrollTool.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "core/FrameManager.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "player/SkillTool.h"
#include "player/tables/LookTables.h"
#include "player/tables/MapTables.h"
#include "resources/cache/ResourcesPools.h"
#include "shell/SoundTool.h"

namespace kv {
namespace {

void onItemTaken(const ObjInfo& item) {
    const auto* templet = SceneItemTempletData::getTemplet(item.m_tplId);
    if (!templet) return;
    // The sound comes from the pool of loaded ones; if it isn't there, the item goes silently,
    // without a log entry.
    if (const auto sound = ResourcesPools::instance().getSkillSound(templet->szRemoveMp3))
        SoundTool::playSoundEffectUseBytes(sound);
}

void playAll(const std::set<std::string>& names, const char* complaint) {
    for (const std::string& name : names) {
        // A name whose sound isn't in the pool is logged and the rest still play.
        if (const auto sound = ResourcesPools::instance().getSkillSound(name))
            SoundTool::playSoundEffectUseBytes(sound);
        else
            CLog::log(complaint + name, "BattleSounds");
    }
}

}  // namespace

BattleSounds::BattleSounds() {
    m_subscriptions +=
        Send::getMessage(MsgType::BULLET_FIRE, [this](const BulletFireStruct& shot) { onFire(shot); });
    m_subscriptions +=
        Send::getMessage(MsgType::PLAY_SKILL_USE_SOUND, [this](const SkillUseSoundStruct& use) {
            playSoon(m_skills, use.soundName, use.usePosX, use.usePosY);
        });
    m_subscriptions += AINpcModel::getInstance().getMessage(
        AINpcEvent::BOSS_ADD, [] { SoundTool::playMusic(ResPath::MP3_FIGHT_BOSS); });
    TankModel& tanks = TankModel::getInstance();
    m_subscriptions += tanks.getMessage(TankEvent::SELF_TANK_RELIVE,
                                        [] { SoundTool::playSoundEffect(ResPath::MP3_SELF_RELIVE); });
    m_subscriptions +=
        tanks.getMessage(TankEvent::TANK_DEAD, [] { SoundTool::playSoundEffect(ResPath::MP3_TANK_DEAD); });
    m_subscriptions += SceneItemModel::getInstance().getMessage(SceneItemEvent::ITEM_REMOVE, onItemTaken);
}

void BattleSounds::onFire(const BulletFireStruct& shot) {
    // An exhibit id of 0 has no look to search for, and a shot out of sight is dropped before the
    // lookup, so neither leads to a log entry.
    if (shot.bulletExhibitId == 0 || !ScrollTool::isInScroll(shot.fireX, shot.fireY)) return;
    const auto* look = BulletExhibitTableData::getTemplet(shot.bulletExhibitId);
    if (!look)
        return CLog::log(fmt::format("找不到对应id的子弹发射音效：{}", shot.bulletExhibitId), "BattleSounds");
    playSoon(m_shots, look->szFireSound, shot.fireX, shot.fireY);
}

void BattleSounds::playSoon(Names& names, const std::string& name, i32 x, i32 y) {
    // Skill sounds come here directly, so sight is tested here as well as in onFire. An empty name
    // means that there is nothing to play.
    if (name.empty() || !ScrollTool::isInScroll(x, y)) return;
    names.insert(name);
    // One callback serves both sets. If three shots share a sound and a skill follows in the same
    // frame, the callback is set up once and two sounds are played.
    if (!m_nextFrame.isActive()) m_nextFrame = FrameManager::getInstance().atEnterFrame([this] { play(); });
}

void BattleSounds::play() {
    // The subscription ends first, so this runs once and the next call of playSoon can set up a
    // new one.
    m_nextFrame.end();
    // The set is emptied as it is handed over, so names that arrive from now on wait for the next
    // callback.
    playAll(std::exchange(m_shots, {}), "未预加载音效的子弹：");
    playAll(std::exchange(m_skills, {}), "未预加载音效的技能：");
}

}  // namespace kv
