/*
 * Short-lived effects are made here in answer to messages from the models, the network and the
 * scene. Each effect is a node that plays once and takes itself out of the layer when it ends, so
 * nothing else has to keep track of it. Table rows decide what is shown, while the setting for
 * skill effects and the visible part of the map hold some of it back. Numbers live in a child of
 * their own that stays the last one, and the other effects are inserted just below it. Skills draw
 * on the same routines as fired and exploding bullets.
 */
#include "battle/scene/EffectLayer.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/map/RoomKinds.h"
#include "battle/map/ScrollTool.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/NpcModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/TankModel.h"
#include "battle/scene/CShakeTools.h"
#include "battle/scene/FlyNumber.h"
#include "battle/scene/Skeletons.h"
#include "core/CLog.h"
#include "core/CMath.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "net/NetMsg.h"
#include "platform/motion/Motion.h"
#include "player/SkillTool.h"
#include "player/tables/LookTables.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/BattleMessages.h"
#include "protocol/SceneMessages.h"
#include "resources/cache/ResourcesPools.h"
#include "shell/GameTool.h"
#include "shell/SystemSetModel.h"

namespace kv {

namespace {

constexpr const char* EFFECT_LAYER = "EffectLayer";

namespace DeathBlowHaloType {
// Not the numbers of the barrel's HaloType: here 0 is already a small halo, and 1 is none.
constexpr i32 SMALL = 0, NONE = 1, BIG = 2;
}

// In degrees, as setRotation takes them.
f64 bearing(CPoint from, CPoint to) {
    return CMath::getRotation(from.x, from.y, to.x, to.y);
}

bool showsEffects() {
    return SystemSetModel::getInstance().isShowSkillEffect();
}

std::vector<Image> picturesOf(const std::string& sheet, std::string_view prefix = "") {
    return ResourcesPools::instance().pictures(sheet, prefix);
}

}  // namespace

// Only a reference to the actors is kept, so they have to outlive the layer.
EffectLayer::EffectLayer(const Actors& actors) : m_actors(actors) {
    setTouch(Touch::NONE);
    setSize(0, 0);
    m_numbers->setSize(0, 0);
    // Has to be added before any effect: put counts on it being the last child, and without
    // children its index would wrap below zero.
    add(m_numbers);
    listenToHits();
    keep(Send::getMessage(MsgType::SHOW_FIRE_USE_EFFECT, [this](const FireUseStruct& use) { showUse(use); }));
    keep(NetMsg::on<NotifyUseSkill>([this](const NotifyUseSkill& use) { onUseSkill(use); }));
    keep(NetMsg::on<NotifyAirDropProp>([this](const NotifyAirDropProp& drop) { onAirDrop(drop); }));
    keep(SceneItemModel::getInstance().getMessage(SceneItemEvent::ITEM_REMOVE, [this](const ObjInfo& item) {
        const auto* templet = SceneItemTempletData::getTemplet(item.m_tplId);
        if (templet && !templet->szRemoveAnim.empty())
            playOnce(ResPath::ANIM_PATH + templet->szRemoveAnim, {item.m_x, item.m_y});
    }));
    // Bases are left out, and so are objects whose way of playing isn't FRAME_TO_END.
    keep(NpcModel::getInstance().getMessage(NpcEvent::NPC_REMOVE, [this](const ObjInfo& npc) {
        const auto* templet = NpcTempletData::getTemplet(npc.m_tplId);
        if (!templet || templet->iType == NpcType::BASE || templet->szDestoryAnim.empty()) return;
        if (templet->iDestoryPlayType == NpcDestoryAnimPlayType::FRAME_TO_END)
            playOnce(ResPath::NPC_PATH + templet->szDestoryAnim, {npc.m_x, npc.m_y});
    }));
}

// ---- one-shot animations

void EffectLayer::removeAtEnd(const std::shared_ptr<Node>& effect, Signal<>& end) {
    effect->setTouch(Touch::NONE);
    // The effect keeps this subscription itself. A shared pointer in the closure would make it own
    // itself, so a plain one is captured; the shared one taken at the end holds the node while it
    // is removed.
    effect->keep(end.listen([gone = effect.get()] { GUITools::releaseChild(gone->shared_from_this()); }));
    put(effect);
}

std::shared_ptr<Node> EffectLayer::playOnce(const std::string& path, CPoint place, f64 degrees) {
    // The loader gets the text for its log, so callers needn't report a missing animation.
    const auto effect = makeSkeleton(path, "找不到对应的骨骼资源：", EFFECT_LAYER);
    if (!effect) return nullptr;
    effect->setPosition(place.x, place.y);
    effect->setRotation(degrees);
    effect->play(false);
    removeAtEnd(effect, effect->ended);
    return effect;
}

/// Without a pivot it lies around the place.
std::shared_ptr<Node> EffectLayer::playOnce(std::vector<Image> pictures, CPoint place,
                                            std::optional<Point> pivot, f64 degrees) {
    if (pictures.empty()) return nullptr;
    // Read before the pictures are moved into the sequence.
    const Size size = pictures.front().size();
    const auto effect = std::make_shared<PictureSequence>(std::move(pictures));
    // Cut to whole pixels: a picture of 101 by 51 turns about (50, 25).
    effect->setPivot(pivot.value_or(Point{std::trunc(size.width / 2), std::trunc(size.height / 2)}));
    effect->setPosition(place.x, place.y);
    effect->setRotation(degrees);
    effect->play();
    removeAtEnd(effect, effect->ended);
    return effect;
}

// ---- hits

void EffectLayer::showBlow(const BulletBlowStruct& blow) {
    constexpr i32 HALF_BULLET_BLOW_EDGE = 50;
    const auto* look = BulletExhibitTableData::getTemplet(blow.bulletExhibitId);
    // With effects switched off, only explosions that the table marks to be kept are shown.
    if (!look || look->szExplodeFileName.empty() || (!showsEffects() && !look->isKeepExplodeEffect)) return;
    // The margin of 50 lets an explosion through whose middle lies just outside the view.
    if (!ScrollTool::isInScroll(blow.blowX, blow.blowY, HALF_BULLET_BLOW_EDGE, HALF_BULLET_BLOW_EDGE)) return;

    const std::string& name = look->szExplodeFileName;
    const CPoint place{blow.blowX, blow.blowY};
    const f64 degrees = CMath::radianToAngle(blow.blowRadian);
    const Point centre{f64(look->iExplodeCenterX), f64(look->iExplodeCenterY)};
    // The name tells the kind: an animation file, a sheet of its own if there is no dot in it, or
    // else a prefix within the common sheet.
    if (GameTool::isFileNameAnim(name)) {
        playOnce(ResPath::IMG_BLOW_ANIM_PATH + name, place, degrees);
    } else if (name.find('.') == std::string::npos) {
        // A centre of (0, 0) stands for none given here, and the middle of the picture is used.
        // For the common sheet below, the centre is taken as it is.
        playOnce(picturesOf(ResPath::IMG_BLOW_ANIM_PATH + name), place,
                 centre == Point{} ? std::nullopt : std::optional(centre), degrees);
    } else if (look->nExplodeRefreshFrame == 0) {
        CLog::log(fmt::format("爆炸序列帧刷新次数不能为0，效果ID:{}", look->nBulletId), EFFECT_LAYER);
    } else {
        playOnce(picturesOf(ResPath::IMG_BLOW_PATH, name), place, centre, degrees);
    }
}

void EffectLayer::showBulletDisappear(CPoint place) {
    constexpr i32 HALF_BULLET_DISAPPEAR_EDGE = 50;
    // This one doesn't ask for the effects setting.
    if (ScrollTool::isInScroll(place.x, place.y, HALF_BULLET_DISAPPEAR_EDGE, HALF_BULLET_DISAPPEAR_EDGE))
        playOnce(ResPath::ANIM_BULLET_DISAPPEAR, place);
}

void EffectLayer::listenToHits() {
    constexpr i32 HALF_TANK = TANK_EDGE / 2;
    keep(TankModel::getInstance().getMessage(TankEvent::HP_UPDATE, [this](const TankHpUpdateStruct& hit) {
        const CTank* tank = m_actors.getTank(hit.tankId);
        // A tank that can't be seen shows its losses but not its gains, nor a change of 0.
        if (!tank || (hit.changeValue >= 0 && !tank->isVisible())) return;
        const CPoint place = tank->place();
        if (ScrollTool::isInScroll(place.x, place.y, HALF_TANK, HALF_TANK))
            showNumber(place, hit.changeValue, hit.isCritical && hit.changeValue < 0);
    }));
    // Negative changes are losses here, as with tanks, but there is no test for visibility.
    keep(AINpcModel::getInstance().getMessage(AINpcEvent::HP_UPDATE, [this](const NpcHpUpdateStruct& hit) {
        const AINpcObject* npc = m_actors.getAINpc(hit.npcId);
        if (!npc) return;
        const CPoint place = npc->place();
        if (ScrollTool::isInScroll(place.x, place.y, HALF_TANK, HALF_TANK))
            showNumber(place, hit.changeValue, hit.isCritical);
    }));
    keep(NpcModel::getInstance().getMessage(NpcEvent::HP_UPDATE, [this](const NpcHpUpdateStruct& hit) {
        // These are found in the model and not among the actors; their record has the place, and
        // the template the size for the margin.
        const auto* npc = NpcModel::getInstance().getNpc(hit.npcId);
        const auto* templet = npc ? NpcTempletData::getTemplet(npc->m_tplId) : nullptr;
        if (!templet || !templet->isShowLifeBar) return;
        // For these objects the change counts what was lost, so the sign is turned: 30 becomes -30
        // and flies up in red.
        if (ScrollTool::isInScroll(npc->m_x, npc->m_y, templet->iImageWidth / 2, templet->iImageHeight / 2))
            showNumber({npc->m_x, npc->m_y}, -hit.changeValue, hit.isCritical);
    }));
}

void EffectLayer::showNumber(CPoint place, i32 change, bool isCritical) {
    using Look = NumberImageDefine;
    const bool isLoss = change < 0;
    // The number takes its size and its sign apart. The loss is turned positive in 64 bits and
    // capped, since -2147483648 has no positive partner in 32 bits and becomes 2147483647. A
    // change of 0 counts as a gain.
    const auto number = std::make_shared<FlyNumber>(
        isLoss ? Look::TYPE_RED : Look::TYPE_GREEN,
        isLoss ? static_cast<i32>(std::min(-i64{change}, i64{INT32_MAX})) : change,
        isLoss ? Look::DEC : Look::INC, isCritical);
    constexpr f64 ABOVE = 40;
    number->setPosition(place.x, place.y - ABOVE);
    // Listens before the flight starts, and holds a plain pointer because the number owns the
    // subscription.
    number->keep(number->FLY_COMPLETE.listen(
        [gone = number.get()] { GUITools::releaseChild(gone->shared_from_this()); }));
    m_numbers->add(number);
    number->doFly();
}

// ---- deaths

void EffectLayer::showDeath(u32 exhibitId, CPoint place, std::optional<CPoint> hunter) {
    const auto* look = TankExhibitData::getTemplet(exhibitId);
    if (!look) return;
    // Null without a movie. Then nothing is thrown, but halo and explosion still appear.
    const auto wreck = showDeathMovie(look->szDeathMovie, place);
    if (wreck && hunter && look->deadFlyRange > 0) {
        const CPoint end = CShakeTools::pushedAway(place, *hunter, static_cast<i32>(look->deadFlyRange));
        // Only the wreck moves, and it holds its own motion; halo and explosion stay where the
        // tank was lost.
        wreck->keep(play(moveTo(wreck, {f64(end.x), f64(end.y)}, {0.3, Ease::LINEAR})));
    }
    showHalo(look->iDeathHalo, place);
    if (!look->szBlowMovie.empty()) playOnce(ResPath::ANIM_TANK_BLOW_PATH + look->szBlowMovie, place);
}

std::shared_ptr<Node> EffectLayer::showDeathMovie(const std::string& name, CPoint place) {
    if (name.empty()) return nullptr;
    const std::string path = ResPath::ANIM_TANK_DEATH_PATH + name;
    if (GameTool::isFileNameAnim(name)) return playOnce(path, place);
    const auto effect = playOnce(picturesOf(path), place, std::nullopt);
    // Only sheets are reported here, as the animations above have a log line of their own.
    if (!effect) CLog::log("找不到死亡动画" + path, EFFECT_LAYER);
    return effect;
}

void EffectLayer::showHalo(i32 kind, CPoint place) {
    if (kind == DeathBlowHaloType::NONE) return;
    if (kind != DeathBlowHaloType::SMALL && kind != DeathBlowHaloType::BIG)
        return CLog::log(fmt::format("未处理的死亡爆炸光晕类型：{}", kind), EFFECT_LAYER);
    const Image picture = ResourcesPools::instance().picture(ResPath::IMG_PLAYTER_FIRE, "fire_halo");
    if (!picture) return CLog::log("找不到开火效果", EFFECT_LAYER);
    const auto halo = std::make_shared<Picture>(picture);
    const bool isBig = kind == DeathBlowHaloType::BIG;
    halo->setTouch(Touch::NONE);
    // 125 is half of 249, rounded up, to go with the scale of 0.5, so that both sizes lie alike
    // around the place.
    halo->setPosition(place.x - (isBig ? 249 : 125), place.y - (isBig ? 249 : 125));
    halo->setScale(isBig ? 1 : 0.5);
    halo->setBlend(Blend::ADD);
    put(halo);
    halo->keep(play(fadeTo(halo, 0, {0.92, Ease::LINEAR}),
                    [gone = halo.get()] { GUITools::releaseChild(gone->shared_from_this()); }));
}

// ---- skills

void EffectLayer::onUseSkill(const NotifyUseSkill& use) {
    const i32 type = BattleObjectTool::getObjectType(use.m_nCasterId);
    CTank* tank = m_actors.getTank(use.m_nCasterId);
    AINpcObject* npc = m_actors.getAINpc(use.m_nCasterId);
    // The kind comes from the caster's id. Players and AI NPCs must also have an actor on the
    // field to go on; TYPE_NPC has none here and passes without.
    if (type != BattleObjectType::TYPE_PLAYER && type != BattleObjectType::TYPE_AI_NPC &&
        type != BattleObjectType::TYPE_NPC)
        return CLog::log(fmt::format("未处理的技能使用对象类型{}", type), EFFECT_LAYER);
    const auto* skill = SkillData::getTemplet(use.m_nSkillId);
    const bool isOnField = tank || npc || type == BattleObjectType::TYPE_NPC;
    if (!skill || !isOnField) return;

    const CPoint from = tank ? tank->place() : npc ? npc->place() : CPoint{}, to{use.m_x, use.m_y};
    // Casters that aren't tanks get -1, which can't pass for the first skill further down.
    const i32 skillIndex = tank ? SkillTool::getSkillIndex(tank->tankTempletId(), use.m_nSkillId) : -1;
    const bool isCharging = use.m_isReady == 1;
    // The factor is applied in 64 bits, so a long ready time can't overflow: 1000 becomes 1200. A
    // tank shows its charge movement only for the skill in nSkill1 of its row.
    if (isCharging) {
        // The gun rests a little longer than the charge.
        if (npc && skill->iReadyTime > 0)
            npc->beginAccumulate(static_cast<u32>(u64{skill->iReadyTime} * 12 / 10));
        const auto* base = tank ? TankBaseData::getTemplet(tank->tankTempletId()) : nullptr;
        if (base && base->nSkill1 == use.m_nSkillId) tank->showStunChargeMovie();
    }
    // One message shows one effect: that of the charge, or that of the skill itself.
    showSkill(isCharging ? skill->iChargeEffectId : skill->iSkillEffectId, from, to);

    // In automatic rooms only a tank's skill with index 0 shows its name; in other rooms any skill
    // that has a name animation does.
    const bool isNamed = !isAutomatic(BattleModel::getInstance().roomType) || skillIndex == 0;
    if (!skill->szSkillNameAnim.empty() && isNamed)
        playOnce(ResPath::ANIM_SKILL_NAME_ANIM_PATH + skill->szSkillNameAnim, from);
}

void EffectLayer::showSkill(i32 exhibitId, CPoint from, CPoint to) {
    // Zero and less mean no effect. The test comes before the cast, which would turn a negative id
    // into a large row number.
    const auto* look =
        exhibitId > 0 ? BulletExhibitTableData::getTemplet(static_cast<u32>(exhibitId)) : nullptr;
    if (!look) return;
    showUse({look, from.x, from.y, to.x, to.y});
    // The struct carries radians, so the bearing is converted here and turned back into degrees in
    // showBlow. The blow looks its row up again and applies its own tests, so it may be left out
    // though the use is shown.
    showBlow({look->nBulletId, to.x, to.y, look->isRotateBlow ? CMath::angleToRadian(bearing(from, to)) : 0});
    if (!look->szFireSound.empty())
        Send::sendMessage(MsgType::PLAY_SKILL_USE_SOUND, {look->szFireSound, from.x, from.y, to.x, to.y});
}

void EffectLayer::showUse(const FireUseStruct& use) {
    // Senders of SHOW_FIRE_USE_EFFECT have to supply the row, as it is used unchecked.
    const auto& look = *use.effectTemplet;
    // Has a mark of its own for staying when effects are off, apart from that of the explosion.
    if (look.szUseEffectAnim.empty() || (!showsEffects() && !look.isKeepFireEffect)) return;
    const CPoint from{use.usePosX, use.usePosY}, to{use.destX, use.destY};
    playOnce(ResPath::ANIM_TANK_SKILL_PATH + look.szUseEffectAnim, from,
             look.isNeedDirection ? bearing(from, to) : 0);
}

// ---- supplies

void EffectLayer::onAirDrop(const NotifyAirDropProp& drop) {
    constexpr f64 HELICOPT_HEIGHT = 240, WAY = 500;
    auto pictures = picturesOf(ResPath::IMG_FEIJI, "feiji");
    if (pictures.empty()) return;
    const auto plane = std::make_shared<PictureSequence>(std::move(pictures), GameDefine::TOTAL_FRAME);
    // An odd second of the server's clock brings the plane from the left. With a drop at x = 800
    // it then flies from 300 to 1300, otherwise from 1300 to 300.
    const bool isFromLeft = ServerTimeManager::getInstance().serverUtcSecond() % 2 == 1;
    plane->setTouch(Touch::NONE);
    // The picture is used as it is for flying left, and mirrored for flying right.
    plane->setScale(isFromLeft ? -1 : 1, 1);
    plane->setPosition(drop.m_x + (isFromLeft ? -WAY : WAY), drop.m_y - HELICOPT_HEIGHT);
    plane->play(true);
    put(plane);
    const f64 end = drop.m_x + (isFromLeft ? WAY : -WAY);
    // The way of 1000 pixels takes 2 seconds at an even speed, so after 1 second the plane is
    // right above the drop, and the item's animation starts. Changing the way's duration or its
    // curve means changing the wait too. The message is copied into the closure, because the
    // reference is not there to be used a second later.
    plane->keep(play(together({moveToX(plane, end, {2, Ease::LINEAR}),
                               inOrder({wait(1), call([this, drop] {
                                            playOnce(ResPath::ANIM_PLANE_ITEM, CPoint{drop.m_x, drop.m_y});
                                        })})}),
                     [gone = plane.get()] { GUITools::releaseChild(gone->shared_from_this()); }));
}

}  // namespace kv
