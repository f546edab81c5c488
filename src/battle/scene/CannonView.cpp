/*
 * Turrets are built and fired here, in two kinds that CannonBase::make chooses between by the name
 * of the image file. A turret of pictures plays its sequence and lays a halo and a muzzle flash
 * over it, both kept and reused from shot to shot. An animated turret switches between movements,
 * and the end of a fire or charge movement leads back to idle. In both kinds the firing flag is
 * raised by a shot and lowered when the turret's playback ends.
 */
#include "battle/scene/CannonView.h"

#include <fmt/format.h>

#include "battle/scene/Skeletons.h"
#include "battle/scene/TankArt.h"
#include "core/CLog.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "platform/motion/Motion.h"
#include "player/tables/LookTables.h"
#include "resources/cache/ResourcesPools.h"
#include "shell/GameTool.h"
#include "shell/SystemSetModel.h"

namespace kv {

namespace {

/// Where the fire of a muzzle lies in the turret, and on which sheet.
struct MuzzleFire {
    const ResFile* sheet;
    const char* prefix;
    Point place;
    f64 scale;
};

constexpr MuzzleFire COMMON_FIRE{&ResPath::IMG_FIRE_PATH, "fire", {-55, -145}, 1};

// Tanks that aren't players' have the common fire whatever the bullet says. For players' tanks a
// kind outside the three, such as 3, gives null and so no flash.
const MuzzleFire* muzzleFireOf(u32 fireLight, bool isPlayerTank) {
    // Static, because the function hands out their addresses.
    static constexpr MuzzleFire SMALL{&ResPath::IMG_PLAYTER_FIRE, "playerFire", {-70, -139}, 0.5};
    static constexpr MuzzleFire BIG{&ResPath::IMG_PLAYTER_FIRE, "playerFire", {-127, -227}, 1};
    if (!isPlayerTank || fireLight == HaloType::DEFAULT) return &COMMON_FIRE;
    if (fireLight == HaloType::SMALL) return &SMALL;
    return fireLight == HaloType::BIG ? &BIG : nullptr;
}

}  // namespace

CannonBase::CannonBase(u32 cannonId) : m_cannonId(cannonId) {
    setTouch(Touch::NONE);
}

std::shared_ptr<CannonBase> CannonBase::make(u32 cannonId, u32 bodyId, i32 camp, bool isPlayerTank) {
    // The constructors read this row without a check of their own, so an unknown id has to be
    // turned away here.
    const auto* cannon = TankComponentExhibitData::getTemplet(cannonId);
    if (!cannon) return nullptr;
    if (GameTool::isFileNameAnim(cannon->szImageFile)) return std::make_shared<TankSkeletonCannon>(cannonId);
    return std::make_shared<TankSpriteSheetCannon>(cannonId, bodyId, camp, isPlayerTank);
}

// ---- pictures

TankSpriteSheetCannon::TankSpriteSheetCannon(u32 cannonId, u32 bodyId, i32 camp, bool isPlayerTank)
    : CannonBase(cannonId), m_isPlayerTank(isPlayerTank) {
    auto pictures = TankComponentExhibitResModel::getCannonImageList(bodyId, cannonId, camp);
    // Without pictures there is no turret, and fire does nothing.
    if (pictures.empty()) return;
    const auto& cannon = *TankComponentExhibitData::getTemplet(cannonId);
    m_playsByItself = cannon.iReuseD == 1;
    m_turret = std::make_shared<PictureSequence>(std::move(pictures));
    m_turret->setPosition(cannon.iOffsetX, cannon.iOffsetY);
    keep(m_turret->ended.listen([this] { m_isFiring = false; }));
    add(m_turret);
    m_turret->play(m_playsByItself);  // it rests on its last picture
}

void TankSpriteSheetCannon::fire(u32 bulletExhibitId) {
    if (!m_turret) return;
    m_isFiring = true;
    // A turret that plays by itself is left to run; any other starts again from its first picture,
    // even in the middle of the last shot.
    if (!m_playsByItself) {
        m_turret->showPicture(0);
        m_turret->play();
    }
    // With skill effects switched off the turret still moves, but has neither halo nor flash.
    if (!SystemSetModel::getInstance().isShowSkillEffect()) return;
    if (const auto* look = BulletExhibitTableData::getTemplet(bulletExhibitId); look && m_isPlayerTank)
        showHalo(look->nFireLight);
    showMuzzleFire(bulletExhibitId);
}

void TankSpriteSheetCannon::showHalo(u32 fireLight) {
    if (fireLight != HaloType::SMALL && fireLight != HaloType::BIG) {
        // A halo from the last shot may still be fading; it mustn't go on beside a bullet that has
        // none.
        if (m_halo) m_halo->setVisible(false);
        if (fireLight != HaloType::DEFAULT)
            CLog::log(fmt::format("未处理的光晕类型：{}", fireLight), "TankCannon");
        return;
    }
    // Made at the first shot that needs it, then reused, so place, scale and alpha are set afresh
    // each time below.
    if (!m_halo) {
        const Image halo = ResourcesPools::instance().picture(ResPath::IMG_PLAYTER_FIRE, "fire_halo");
        if (!halo) return CLog::log("找不到开火效果", "TankCannon");
        m_halo = std::make_shared<Picture>(halo);
        m_halo->setBlend(Blend::ADD);
        add(m_halo);
    }
    const bool isBig = fireLight == HaloType::BIG;
    m_halo->setPosition(isBig ? -249 : -145, isBig ? -289 : -173);
    m_halo->setScale(isBig ? 1 : 0.5);
    // The last fade took it down to 0.
    m_halo->setAlpha(1);
    m_halo->setVisible(true);
    m_haloFades = play(fadeTo(m_halo, 0, {0.42, Ease::LINEAR}), [this] { m_halo->setVisible(false); });
}

void TankSpriteSheetCannon::showMuzzleFire(u32 bulletExhibitId) {
    // The flash is rebuilt only when the bullet changes. The id is stored before anything can
    // fail, so a bullet without a flash isn't looked up and logged again at its next shot.
    if (bulletExhibitId != std::exchange(m_fireOfBullet, bulletExhibitId)) {
        // The member is emptied first, so that the early returns below leave no flash of the
        // former bullet behind.
        GUITools::releaseChild(std::exchange(m_fire, nullptr));
        const auto* look = BulletExhibitTableData::getTemplet(bulletExhibitId);
        const MuzzleFire* fire = look ? muzzleFireOf(look->nFireLight, m_isPlayerTank) : nullptr;
        if (!fire) return;
        auto pictures = ResourcesPools::instance().pictures(*fire->sheet, fire->prefix);
        if (pictures.empty()) return CLog::log("找不到开火效果", "TankCannon");
        m_fire = std::make_shared<PictureSequence>(std::move(pictures), GameDefine::TOTAL_FRAME);
        m_fire->setPosition(fire->place.x, fire->place.y);
        m_fire->setScale(fire->scale);
        m_fire->keep(m_fire->ended.listen([this] { m_fire->setVisible(false); }));
        add(m_fire);
    }
    // Still empty when this same bullet found no flash before.
    if (!m_fire) return;
    m_fire->setVisible(true);
    // Back to the first picture, as the last flash may have stopped at its end or may still be
    // running.
    m_fire->showPicture(0);
    m_fire->play();
}

// ---- animations

TankSkeletonCannon::TankSkeletonCannon(u32 cannonId) : CannonBase(cannonId) {
    const std::string path =
        ResPath::IMG_TANK_CANNON_PATH + TankComponentExhibitData::getTemplet(cannonId)->szImageFile;
    m_skeleton = makeSkeleton(path, "找不到炮管动画：", "TankSkeletonCannon");
    // Without a skeleton idle must not run, since it uses the skeleton unchecked; fire and the
    // charge test for it themselves.
    if (!m_skeleton) return;
    // Fire and charge play once, and their end brings the turret back to idle.
    keep(m_skeleton->ended.listen([this] { idle(); }));
    add(m_skeleton);
    idle();
}

void TankSkeletonCannon::idle() {
    m_isFiring = m_isCharging = false;
    m_skeleton->play("idle", true);
}

void TankSkeletonCannon::fire(u32) {
    // A shot must not cut off the charge movement.
    if (!m_skeleton || m_isCharging) return;
    m_isFiring = true;
    m_skeleton->play("fire", false);
}

void TankSkeletonCannon::showStunChargeMovie() {
    constexpr const char* CHARGE = "dazhaoxuli";
    // A turret without this movement must not get the flag: only idle clears it, after a movement
    // ends, and fire refuses until then.
    if (!m_skeleton || !m_skeleton->has(CHARGE)) return;
    m_isCharging = true;
    m_skeleton->play(CHARGE, false);
}

}  // namespace kv
