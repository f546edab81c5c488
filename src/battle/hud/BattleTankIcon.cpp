/*
 * Shows one tank on a card that can be tapped, with a bar for life and one for the energy of its
 * skill. setTank() binds the card to a tank and fills it from the models; after that, messages
 * about cooling, hit points and loss keep it current. Those messages concern other tanks as well,
 * so each handler first compares ids. setSp() and setDead() decide whether the energy counts as
 * full, and only then does a tap send the request for the skill.
 */
#include "battle/hud/BattleTankIcon.h"

#include "battle/BattleTool.h"
#include "battle/map/Directions.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "battle/scene/CProgressBar.h"
#include "battle/scene/Skeletons.h"
#include "core/GUITools.h"
#include "core/ResPath.h"
#include "player/tables/LookTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/TankCodes.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {

// Hidden until there is something to show. Null when the skeleton can't be made, which the users
// of both effects check.
std::shared_ptr<Skeleton> hiddenSkeleton(const std::string& path, Point place) {
    auto skeleton = makeSkeleton(path, "找不到对应的骨骼资源：", "BattleTankIcon");
    if (!skeleton) return nullptr;
    skeleton->setPosition(place.x, place.y);
    skeleton->setVisible(false);
    return skeleton;
}

}  // namespace

BattleTankIcon::BattleTankIcon()
    : HudButton(hudImage("tank_bg")),
      m_life(std::make_shared<CProgressBar>(hudImage("green_bar"), hudImage("blood_bg"))),
      m_sp(std::make_shared<CProgressBar>(hudImage("yellow_bar"), hudImage("blood_bg"))),
      m_picture(std::make_shared<Picture>()),
      m_fullLight(hiddenSkeleton(ResPath::ANIM_EXPEDITION_SKILL_FULL, {51, 49})),
      m_flash(hiddenSkeleton(ResPath::ANIM_EXPEDITION_USE_SKILL_TIP, {54, 54})) {
    constexpr f64 BAR_X = 10;
    m_life->setPosition(BAR_X, 104);
    m_sp->setPosition(BAR_X, 116);
    // The order is the order of drawing: the light lies under the tank's picture, the flash above
    // it. Effects that are missing are left out.
    for (const std::shared_ptr<Node>& part :
         std::initializer_list<std::shared_ptr<Node>>{m_life, m_sp, m_fullLight, m_picture, m_flash})
        if (part) addToFace(part);
    // The flash is played once and has to be hidden when it ends, or its last picture would stay
    // on the card.
    if (m_flash) keep(m_flash->ended.listen([this] { m_flash->setVisible(false); }));
    listen();
}

void BattleTankIcon::listen() {
    auto& cooling = SkillCoolManager::getInstance();
    keep(cooling.getMessage(SkillCoolEvent::BEGIN_COOL, [this](const SkillCoolStruct& cool) {
        // isOf() has made sure that m_skill isn't null.
        if (isOf(cool.tankId, cool.templetId)) setSp(cool.nowSp, m_skill->iSp);
    }));
    keep(cooling.getMessage(SkillCoolEvent::END_COOL, [this](const EndCoolStruct& end) {
        if (!isOf(end.tankId, end.skillId)) return;
        // The energy is set to the whole amount because the end of cooling means that it is full.
        setSp(m_skill->iSp, m_skill->iSp);
        flash();
    }));
    auto& tanks = TankModel::getInstance();
    keep(tanks.getMessage(TankEvent::HP_UPDATE, [this](const TankHpUpdateStruct& update) {
        // The message only tells that something changed; the hit points themselves are read from
        // the model.
        const TankInfo* tank = TankModel::getInstance().getTankInfo(update.tankId);
        if (tank && update.tankId == m_tankId) m_life->setProgress(tank->m_hp, tank->m_maxHp);
    }));
    keep(tanks.getMessage(TankEvent::TANK_DEAD, [this](const TankInfo& tank) {
        if (tank.m_tankObjId == m_tankId) setDead();
    }));
}

/// Nothing happens to the energy of a tank that is lost, nor to skills that need none.
bool BattleTankIcon::isOf(const UINT64& tankId, u32 skillId) const {
    return !m_isDead && tankId == m_tankId && m_skill && m_skill->nId == skillId && m_skill->iSp > 0;
}

void BattleTankIcon::setTank(const TankInfo& tank) {
    // Setting the same tank again changes nothing, so the bars and a running light aren't
    // disturbed.
    if (tank.m_tankObjId == m_tankId) return;
    m_tankId = tank.m_tankObjId;
    m_isDead = false;
    // Takes away the filter that setDead() put on for the tank before.
    setFilters({});
    if (const TankBaseTemplet* base = TankBaseData::getTemplet(tank.m_tpltId))
        m_skill = SkillData::getTemplet(base->nSkill1);
    showPicture(tank);
    m_life->setProgress(tank.m_hp, tank.m_maxHp);
    if (m_skill) setSp(SkillCoolManager::getInstance().getSkillNowSp(m_tankId, m_skill->nId), m_skill->iSp);
    // This comes last: setSp() may just have lit the card, and a lost tank must not keep the light
    // or the tap.
    if (tank.m_hp <= 0) setDead();
}

void BattleTankIcon::showPicture(const TankInfo& tank) {
    const TankExhibitTemplet* look = TankExhibitData::getTemplet(BattleTool::getTankExternalId(tank));
    const auto* body = look ? TankComponentExhibitData::getTemplet(look->nBodyId) : nullptr;
    if (!body) return;
    // The atlas knows the picture without its suffix: "a.png" becomes "a". A name without a dot is
    // kept whole, since rfind() then gives npos.
    const Image picture = ResourcesPools::instance().picture(
        ResPath::IMG_TANK_ICON, body->szAvatarImage1.substr(0, body->szAvatarImage1.rfind('.')));
    if (picture) m_picture->setImage(picture);
}

void BattleTankIcon::setSp(i32 now, i32 whole) {
    // A skill that needs no energy counts as full, since 0 >= 0. The bar then gets 1 of 1 and not
    // 0 of 0.
    m_isSpFull = now >= whole;
    m_sp->setProgress(m_isSpFull ? 1 : now, m_isSpFull ? 1 : whole);
    if (!m_fullLight) return;
    // The light starts only when it wasn't visible, so that repeated full values don't set it back
    // to its beginning.
    if (m_isSpFull && !m_fullLight->isVisible()) m_fullLight->play(true);
    m_fullLight->setVisible(m_isSpFull);
}

void BattleTankIcon::flash() {
    if (!m_flash) return;
    m_flash->setVisible(true);
    m_flash->play(false);
}

void BattleTankIcon::setDead() {
    m_isDead = true;
    // useSkill() asks for this flag, so a tap on a lost tank's card sends nothing.
    m_isSpFull = false;
    if (m_fullLight) m_fullLight->setVisible(false);
    setFilters({GpuStageTool::getSaturationMatrix(-1)});
}

void BattleTankIcon::useSkill() {
    if (m_isSpFull) BattleTool::reqUseSkill(DirectionType::NONE, 0, 0, SKILL_SLOT::SSLOT_STUNT, {}, m_tankId);
}

}  // namespace kv
