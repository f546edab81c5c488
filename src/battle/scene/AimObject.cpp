/*
 * Shows the aim mark on a target and, in its place, a blinking icon for a skill that is ready to
 * be used on it. While it is aimed at, messages about cooling and about tanks coming or dying make
 * it choose the skill again. The chosen skill is held in m_skill, which a tap then sends off.
 * Mark, icon and tip are made on first use and afterwards only shown or hidden.
 */
#include "battle/scene/AimObject.h"

#include "battle/model/BattleModel.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "battle/scene/Skeletons.h"
#include "core/CStringUtility.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/motion/Motion.h"
#include "player/tables/SkillData.h"
#include "protocol/TankCodes.h"
#include "resources/cache/ResourcesPools.h"
#include "shell/SystemSetModel.h"

namespace kv {

namespace {

// Null when the animation can't be made, so callers have to check.
std::shared_ptr<Skeleton> loopOf(const std::string& path) {
    auto skeleton = makeSkeleton(path, "找不到动画：", "AimObject");
    if (skeleton) skeleton->play(true);
    return skeleton;
}

// Skills for oneself, for the camp or for random places need no target and aren't offered on one.
bool isForTargets(const SkillTemplet& skill) {
    using namespace SKILL_TARGET_TYPE;
    return skill.iSType != STARGET_SELF && skill.iSType != STARGET_CAMP && skill.iSType != STARGET_POS_RANDOM;
}

}  // namespace

CPoint AimObject::place() const {
    return {whole<i32>(x()), whole<i32>(y())};
}

void AimObject::addAimEffect() {
    m_isAiming = true;
    if (!m_mark) {
        m_mark = loopOf(ResPath::ANIM_AIM);
        // Without the mark nothing is watched and no skill is offered, which is why the handlers
        // below may use it unchecked.
        if (!m_mark) return;
        add(m_mark);
    }
    // Shown before the refresh, since a ready skill hides it again.
    m_mark->setVisible(true);
    refreshSkillIcon();

    const auto refresh = [this] { refreshSkillIcon(); };
    // Ended before subscribing anew, so that aiming twice doesn't double the handlers.
    m_watching.endAll();
    auto& cooling = SkillCoolManager::getInstance();
    m_watching += cooling.getMessage(SkillCoolEvent::BEGIN_COOL, [this](const SkillCoolStruct& cool) {
        // Only the offered skill matters here. Once it cools the mark returns, unless the refresh
        // finds another skill and covers it again.
        if (cool.templetId != m_skill.skillId) return;
        m_mark->setVisible(true);
        refreshSkillIcon();
    });
    m_watching += cooling.getMessage(SkillCoolEvent::END_COOL, refresh);
    m_watching += TankModel::getInstance().getMessage(TankEvent::OTHER_TANK_ADD, refresh);
    m_watching += TankModel::getInstance().getMessage(TankEvent::TANK_DEAD, refresh);
}

void AimObject::removeAimEffect() {
    m_isAiming = false;
    // Ended before hiding, or a later message could bring the icon back.
    m_watching.endAll();
    if (m_mark) m_mark->setVisible(false);
    hideSkill();
}

/// The skills that can be used now and need a target: the own big one, in PvE those of the player's other
/// tanks, and the own small one.
std::vector<AimObject::Suggestion> AimObject::readySkills() {
    using namespace SKILL_SLOT;
    const auto* self = TankModel::getInstance().getSelfTankInfo();
    // Onlookers and players without a tank get no offers.
    if (!self || BattleModel::getInstance().isLook) return {};
    const auto& skills = BattleSkillModel::getInstance();
    std::vector<Suggestion> all;
    // Adds a skill if it exists, has a template, needs a target and has cooled down. Cooling is
    // asked for per tank, as two tanks may carry the same skill.
    const auto offer = [&](const UINT64& tankId, const PropsInfo* skill, i32 slot) {
        if (!skill) return;
        const auto* templet = SkillData::getTemplet(skill->nPropsId);
        const auto& cools = SkillCoolManager::getInstance();
        if (templet && isForTargets(*templet) && cools.getSkillLeftCoolSecond(tankId, skill->nPropsId) <= 0)
            all.push_back({tankId, skill->nPropsId, slot});
    };
    // The order of these offers is their priority, because only the first of the list is shown.
    offer(self->m_tankObjId, skills.getSkill(SSLOT_STUNT), SSLOT_STUNT);
    if (BattleModel::getInstance().roomType == ROOM_TYPE::ROOM_PVE)
        for (const TankInfo* tank : TankModel::getInstance().getAllTankInfo())
            if (tank != self && tank->m_hp > 0)
                if (const auto* slots = skills.getOtherTankSkillList(tank->m_tankObjId))
                    if (const auto skill = slots->find(SSLOT_STUNT); skill != slots->end())
                        offer(tank->m_tankObjId, &skill->second, SSLOT_STUNT);
    offer(self->m_tankObjId, skills.getSkill(SSLOT_TRAIT), SSLOT_TRAIT);
    return all;
}

void AimObject::refreshSkillIcon() {
    // With the tip switched off in the settings, nothing is chosen or changed.
    if (!SystemSetModel::getInstance().isShowEnemySkillTip()) return;
    const auto skills = readySkills();
    skills.empty() ? hideSkill() : showSkill(skills.front());
}

void AimObject::showSkill(const Suggestion& skill) {
    // Stored before the picture is looked up, so a tap works even if there is no icon and the mark
    // stays.
    m_skill = skill;
    const Image icon = ResourcesPools::instance().picture(
        ResPath::GAME_UI,
        CStringUtility::deleteImageSuffix(SkillData::getTemplet(skill.skillId)->szIconPath1));
    if (!icon) return;
    if (!m_skillImage) {
        m_skillImage = std::make_shared<Picture>();
        m_skillImage->setTouch(Touch::NONE);
        m_skillImage->setScale(0.75);
        m_skillImage->setPosition(-32, -32);
        add(m_skillImage);
    }
    m_skillImage->setImage(icon);
    m_skillImage->setVisible(true);
    // An earlier blink may have stopped halfway, so the icon starts fully visible. It fades for 1
    // second and rests for 0.5.
    m_skillImage->setAlpha(1);
    m_blink = play(repeat(inOrder({fadeTo(m_skillImage, 0, {1, Ease::QUAD_IN}), wait(0.5)})));
    if (!m_tapTip) {
        m_tapTip = loopOf(ResPath::ANIM_SKILL_TAP_TIP);
        if (m_tapTip) add(m_tapTip);
    }
    if (m_tapTip) m_tapTip->setVisible(true);
    m_mark->setVisible(false);
}

void AimObject::hideSkill() {
    m_skill = {};
    m_blink.end();
    if (m_skillImage) m_skillImage->setVisible(false);
    if (m_tapTip) m_tapTip->setVisible(false);
}

void AimObject::useSkill() {
    const auto* templet = SkillData::getTemplet(m_skill.skillId);
    const auto* self = TankModel::getInstance().getSelfTankInfo();
    // A tap does nothing once aiming has ended, without a known skill or without an own tank.
    if (!m_isAiming || !templet || !self) return;
    // The last field tells whether the own tank uses the skill or, in PvE, another one of the
    // player's.
    Send::sendMessage(MsgType::SKILL_CLICK, SkillClickStruct{m_skill.tankId, templet, m_skill.slot,
                                                             m_skill.tankId == self->m_tankObjId});
}

}  // namespace kv
