/*
 * Builds the standing objects of the map from their templates and keeps their look in step with
 * their life. make() picks the class, and setHp() turns life into a damage from 0 to 3 and has the
 * matching picture shown, either from a sheet or, without one, as a single picture or animation. A
 * turret follows the same path but splits the picture into a base and a gun, which fire() turns
 * before it sends the bullet on its way.
 */
#include "battle/scene/NpcObject.h"

#include <fmt/format.h>

#include "battle/map/MapRecords.h"
#include "battle/map/ScrollTool.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/scene/BulletTool.h"
#include "core/CLog.h"
#include "core/CMath.h"
#include "core/CStringUtility.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Motion.h"
#include "player/tables/MapTables.h"
#include "protocol/BattleRecords.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

std::shared_ptr<NpcObject> NpcObject::make(const ObjInfo& npc) {
    const auto* templet = BattleObjectTool::getLook(npc.m_tplId, npc.m_bCamp);
    if (!templet) {
        CLog::log(fmt::format("无效的NPC模板ID:{}", npc.m_tplId), "NpcObject");
        return nullptr;
    }
    std::shared_ptr<NpcObject> object;
    // The constructor of NpcObject is protected, out of reach for make_shared, hence the plain new
    // in the other branch.
    if (templet->iType == NpcType::CANNON)
        object = std::make_shared<CannonNpc>(npc, *templet);
    else
        object.reset(new NpcObject(npc, *templet));
    // This has to wait until the object is complete: setHp() is virtual and leads to showDamage(),
    // which for a turret needs the barrel that its own constructor makes.
    object->setHp(npc.m_hp, npc.m_maxHp);
    object->updateVisible();
    return object;
}

NpcObject::NpcObject(const ObjInfo& npc, const NpcTemplet& templet)
    : m_id(npc.m_objId),
      m_camp(npc.m_bCamp),
      m_templet(templet),
      m_path(ResPath::NPC_PATH + CStringUtility::deleteImageSuffix(templet.szImageFile)) {
    setTouch(Touch::NONE);
    setPosition(npc.m_x, npc.m_y);
    if (!templet.isShowLifeBar) return;
    m_lifeBar = ResTool::makeLifeBar(ResTool::getLifeCamp(npc.m_bCamp));
    if (m_lifeBar) add(m_lifeBar);
}

bool NpcObject::canDestoryByPlayer() const {
    constexpr i32 MOST_ARMOUR = 3;
    return m_templet.iEquipLevel <= MOST_ARMOUR;
}

void NpcObject::updateVisible() {
    // Some objects are seen only while they glow, so whoever starts or ends the glow must call
    // this afterwards.
    const bool isHidden = !hasPicture() || (m_templet.isOnlyVisibleWhenGlow && !m_glow.isActive());
    setVisible(!isHidden && ScrollTool::isInScroll(place().x, place().y, m_templet.iImageWidth / 2,
                                                   m_templet.iImageHeight / 2));
}

// ---- damage

void NpcObject::setHp(i32 hp, i32 maxHp) {
    // At 0 the last look and the last bar stay. An object that is made with 0 gets no picture at
    // all and so remains hidden.
    if (hp == 0) return;
    if (m_lifeBar) m_lifeBar->setProgress(hp, maxHp);
    // Counts in 64 bits, as hp * 100 would overflow an i32 from about 21 million on. The division
    // rounds down: 51 of 200 is 25 percent and shows damage 3, 52 of 200 is 26 and shows 2.
    const i64 percent = maxHp > 0 ? i64{hp} * 100 / maxHp : 100;  // nothing hurts some
    i32 damage = percent <= 25 ? 3 : percent <= 50 ? 2 : percent <= 75 ? 1 : 0;
    const auto sheet = ResourcesPools::instance().getTextureAtlas(m_path);
    if (!sheet && hasPicture()) return;  // there are no others
    // A sheet with one picture has nothing for the hurt states, so damage() stays 0 for such an
    // object however little life it has.
    if (sheet && sheet->pictures().size() == 1) damage = 0;
    // m_damage begins at -1, so the first call gets past this and creates the picture.
    if (damage == std::exchange(m_damage, damage)) return;
    if (m_lifeBar) m_lifeBar->setPosition(-45, 50);
    sheet ? showDamage(*sheet, damage) : showWithoutSheet();
}

void NpcObject::showDamage(const SpriteSheet& sheet, i32 damage) {
    const std::string name = pictureName(damage);
    const Image image = sheet.picture(name);
    if (!image) return CLog::log("找不到npc纹理" + name, "NpcObject");
    if (!m_picture) {
        m_picture = std::make_shared<Picture>();
        m_picture->setPosition(-(m_templet.iImageWidth / 2), -(m_templet.iImageHeight / 2));
        // Goes to the bottom, beneath the life bar and, for a turret, beneath the gun, which were
        // both added earlier.
        addAt(m_picture, 0);
    }
    m_picture->setImage(image);
}

/// One picture or one animation for all its life.
void NpcObject::showWithoutSheet() {
    auto& pools = ResourcesPools::instance();
    if (const auto texture = pools.getTexture(m_path + ResourcesPools::IMAGE_TYPE)) {
        m_picture = std::make_shared<Picture>(Image(texture));
        m_picture->setPosition(-(m_templet.iImageWidth / 2), -(m_templet.iImageHeight / 2));
        if (m_lifeBar) m_lifeBar->setPosition(-45, 60);
        return addAt(m_picture, 0);
    }
    if (const auto animation = pools.getSkeletonFactory(m_path)) {
        m_animation = std::make_shared<Skeleton>(animation);
        m_animation->play(true);
        return addAt(m_animation, 0);
    }
    CLog::log("NPC资源缺失" + m_path, "NpcObject");
}

std::string NpcObject::pictureName(i32 damage) const {
    // The damage is the index, so it must lie between 0 and 3, as setHp() makes it.
    const std::string* names[] = {&m_templet.szImageFile, &m_templet.szBrokenImage1,
                                  &m_templet.szBrokenImage2, &m_templet.szBrokenImage3};
    return CStringUtility::deleteImageSuffix(*names[damage]);
}

// ---- glow

void NpcObject::addGlow() {
    setAlpha(1);
    // Needs a shared_ptr that already owns the object, so it can't be called from a constructor.
    // The glow must be running before updateVisible() asks for it.
    m_glow = play(repeat(fadeTo(shared_from_this(), 0, {0.8, Ease::LINEAR})));
    updateVisible();
}

void NpcObject::releaseGlow() {
    m_glow.end();
    setAlpha(1);
    updateVisible();
}

// ---- turrets

CannonNpc::CannonNpc(const ObjInfo& npc, const NpcTemplet& templet)
    : NpcObject(npc, templet), m_gun(std::make_shared<Node>()), m_barrel(std::make_shared<Picture>()) {
    m_gun->add(m_barrel);
    addAt(m_gun, 0);  // the picture of the turret goes beneath it
    auto pictures = ResourcesPools::instance().pictures(ResPath::IMG_FIRE_PATH, "fire");
    if (pictures.empty()) return;
    m_fire = std::make_shared<PictureSequence>(std::move(pictures));
    m_fire->setPosition(-58, -140);
    m_fire->setVisible(false);
    keep(m_fire->ended.listen([this] { m_fire->setVisible(false); }));
    m_gun->add(m_fire);
}

void CannonNpc::setHp(i32 hp, i32 maxHp) {
    NpcObject::setHp(hp, maxHp);
    // The base class returns early at 0 and would leave the bar at its last value.
    if (lifeBar()) lifeBar()->setProgress(hp, maxHp);  // also when nothing is left
}

void CannonNpc::showDamage(const SpriteSheet& sheet, i32 damage) {
    NpcObject::showDamage(sheet, damage);
    // Names the base class on purpose: the turret's own pictureName() would add "_base". A picture
    // x thus gives x_base for the turret and x_gun for the barrel.
    const std::string name = NpcObject::pictureName(damage) + "_gun";
    const Image image = sheet.picture(name);
    if (!image) return CLog::log("找不到npc纹理" + name, "CannonNpcGun");
    m_barrel->setImage(image);
    // Puts the middle of the barrel on the origin of m_gun, around which takeAim() turns it.
    m_barrel->setPosition(-std::trunc(image.size().width / 2), -std::trunc(image.size().height / 2));
}

void CannonNpc::fire(BulletFireStruct shot) {
    takeAim(CMath::getRotation(shot.fireX, shot.fireY, shot.destX, shot.destY));
    shot.campType = camp();
    Send::sendMessage(MsgType::BULLET_FIRE, shot);
    // The bullet is already on its way, so missing pictures cost only the flame. The flame starts
    // from its first picture even when the last one is still burning.
    if (!m_fire) return;
    m_fire->setVisible(true);
    m_fire->showPicture(0);
    m_fire->play();
}

u32 CannonNpc::getBulletExhibitId(u32 skillId) const {
    return BulletTool::exhibitOf(skillId);
}

}  // namespace kv
