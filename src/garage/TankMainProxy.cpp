/*
 * Shows one tank of the player's with its level, stars, equipment and star material, and turns
 * taps into requests, windows or signals. TankViewMainFrame lays out the controls; TankMainProxy
 * keeps the uuid of the shown tank and fetches the tank from TankInstanceModel whenever it needs
 * it. setTank and the model events lead to refresh, which redraws the whole panel. The number of
 * stars last shown is remembered between refreshes, so that only new ones are animated.
 */
#include "garage/TankMainProxy.h"

#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Tip.h"
#include "garage/TankAttributes.h"
#include "garage/TankBars.h"
#include "platform/motion/SmallMotions.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/TankTables.h"
#include "theme/DialogBackground.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

constexpr Point GAINS_FROM{560, 75};
constexpr bool SHOWS_WHAT_IS_MISSING = true;

Part<C2DAnimClip> bar(double y) {
    return part<C2DAnimClip>().at(233, y).sized(480, 48).set(&C2DAnimClip::setAutoScale, true);
}

Part<TextLabel> outlined(double x, double y, double width, double size) {
    return part<TextLabel>("")
        .at(x, y)
        .sized(width, size * 1.4)
        .set(&Label::setFontSize, size)
        .set(&Label::setShrinking, true)
        .set(&Label::setOutline, 0x06121c, 3);
}

/// What stands on a bar.
Part<TextLabel> barText(double y) {
    // Replaces the height from outlined(), 32 * 1.4 = 44.8, with the 48 of the bar, so that
    // centring the text vertically puts it in the middle of the bar.
    return outlined(233, y, 480, 32)
        .sized(480, 48)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE);
}

/// In some languages it takes two lines.
Part<TextLabel> caption(const std::string& text, double y) {
    // Lifting by 16 puts the middle of the 80 high caption level with that of its 48 high bar: for
    // 612 the caption runs from 596 to 676 and the bar from 612 to 660, both with the middle at
    // 636.
    return part<TextLabel>(text)
        .at(112, y - 16)
        .sized(110, 80)
        .set(&Label::setFontSize, 30)
        .set(&Label::setWrapping, true)
        .set(&Label::setShrinking, true)
        .set(&Label::setAlign, TextAlign::RIGHT)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setColour, Tone::QUIET);
}

/// Runs round a button that can be pressed now.
Part<C2DAnimClip> readyLight(double y) {
    return part<C2DAnimClip>().at(915, y).sized(224, 84).set(&C2DAnimClip::setAutoScale, true);
}

// Keeps the order of frame.equips, where the index is the slot number. The frame must be fully
// built by then, since its pointers are copied here. The ground isn't in a cell: showEquipment
// colours it.
std::vector<EquipImageGridProxy::Cell> cellsOf(const TankViewMainFrame& frame) {
    std::vector<EquipImageGridProxy::Cell> cells;
    for (const auto& equip : frame.equips)
        cells.push_back({equip->imgEquip, equip->imgPlus, equip->lblDesc, equip});
    return cells;
}

}  // namespace

TankEquipRender::TankEquipRender() : Layout(134, 134) {
    build({
        part<C2DImage>(ui("bag/itemGround0.png")).as(NAMED(imgGround)).filling(),
        part<C2DImage>().as(NAMED(imgEquip)).at(9, 7).sized(116, 116),
        part<C2DImage>().as(NAMED(imgPlus)).filling().touch(Touch::NONE),
        outlined(-18, 94, 170, 26)
            .as(NAMED(lblDesc))
            .set(&Label::setOutline, Tone::DARK, 5)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .touch(Touch::NONE)
            .set(&Label::setAlign, TextAlign::CENTRE),
    });
}

TankViewMainFrame::TankViewMainFrame() : Layout(1146, 926) {
    // Both tabs join one group, so choosing one clears the other. They stand at 1216 and 1472, to
    // the right of this frame's own width of 1146.
    const auto tabs = std::make_shared<RadioGroup>();
    const auto tab = [&](const std::string& name, double x) {
        return part<C2DRadioButton>(RadioButtonNoDotSkin, name).at(x, -30).set(&RadioButton::setGroup, tabs);
    };
    // Later parts lie over earlier ones, hence frame, bar and text in that order. The texts take
    // no touch, so that a tap on the count reaches animStarItem beneath it, which opens the
    // sources.
    build({
        part<C2DImage>(ui("tank/turntable_rays.png"))
            .as(m_rays, "")
            .set(&Node::setPivot, Point{500, 500})
            .at(573, 270)
            .set(&Node::setAlpha, 0.42)
            .touch(Touch::NONE),
        part<LargeTankFrame>().as(NAMED(frmLargeTank)).at(322, 8).scaled(0.62),
        part<C2DImage>(ui("public/labelbg1.png")).at(383, 456).sized(380, 76).touch(Touch::NONE),
        part<C2DImage>(ui("public/labelbg1.png")).at(368, -44).sized(410, 74),
        outlined(378, -44, 390, 46)
            .as(NAMED(lblTankName))
            .sized(390, 70)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE),
        outlined(100, -30, 260, 34).as(NAMED(lblLevel)).set(&Label::setAlign, TextAlign::RIGHT),
        outlined(786, -30, 260, 34).as(NAMED(lblScore)).set(&Label::setColour, 0xffc94e),
        part<C2DImage>(ui("public/card.png")).at(0, 540).sized(885, 291),
        part<C2DImage>(ui("builtin/exp.png")).at(21, 590).sized(92, 92),
        part<C2DImage>().as(NAMED(imgStarItem)).at(19, 688).sized(96, 96),
        caption(GameText::CONTROL_TEXT40, 612),
        caption(GameText::GARAGE_DESIGN, 712),
        part<C2DImage>(ui("public/bar_frame.png")).at(228, 607).sized(490, 58),
        part<C2DImage>(ui("public/bar_frame.png")).at(228, 707).sized(490, 58),
        bar(612).as(NAMED(animExp)),
        bar(712).as(NAMED(animStarItem)).set(&C2DAnimClip::setMouseEnable, true),
        barText(612).as(NAMED(lblExp)).touch(Touch::NONE),
        barText(712).as(NAMED(lblStarCount)).touch(Touch::NONE),
        part<C2DButton>(Btn_2_5)
            .as(NAMED(btnLevelPlus))
            .at(741, 595)
            .set(&C2DButton::setIcon, ui("icon/i15_plus.png")),
        part<C2DButton>(Btn_2_5)
            .as(NAMED(btnGetStarItem))
            .at(741, 695)
            .set(&C2DButton::setIcon, ui("tank/find.png")),
        part<C2DButton>(Btn_4_9, GameText::GARAGE_UPGRADE).as(NAMED(btnUpgrade)).at(915, 648),
        part<C2DButton>(Btn_4_5, GameText::GARAGE_ADD_STAR).as(NAMED(btnAddStar)).at(915, 747),
        readyLight(648).as(NAMED(animCanUpgrade)),
        readyLight(747).as(NAMED(animCanAddStar)),
        tab(GameText::GARAGE_SKILLS, 1216).as(NAMED(btnSkillUpgrade)),
        tab(GameText::GARAGE_ATTRIBUTES, 1472).as(NAMED(btnDetail)),
    });

    // Five stars of 62 at a pitch of 65 run from 412 to 412 + 4 * 65 + 62 = 734, which centres
    // them on 573, half the frame's width.
    for (std::size_t i = 0; i < imgStars.size(); ++i) {
        add(imgStars[i] = std::make_shared<C2DImage>());
        imgStars[i]->setPosition(412 + 65 * f64(i), 460);
        imgStars[i]->setSize(62, 67);
        imgStars[i]->setTouch(Touch::NONE);
    }
    // Slots 0 to 2 go down the left side and 3 to 5 down the right: slot 4 stands at 862 and 36 +
    // 158 = 194. Both columns keep 150 from the frame's edge, as 862 + 134 + 150 = 1146.
    for (std::size_t slot = 0; slot < equips.size(); ++slot) {
        add(equips[slot] = std::make_shared<TankEquipRender>());
        equips[slot]->setName("equip" + std::to_string(slot + 1));
        answerPress(*equips[slot]);
        equips[slot]->setPosition(slot < 3 ? 150 : 862, 36 + 158 * f64(slot % 3));
    }
    btnSkillUpgrade->setSelected(true);
    turnSlowly(m_rays);
    animExp->loadAndStop(ResPath::ANIM_PROGRESS_EXP);
    animStarItem->loadAndStop(ResPath::ANIM_PROGRESS_STAR_ITEM);
    for (const auto& light : {animCanUpgrade, animCanAddStar}) {
        light->setVisible(false);
        light->loadAndPlay(ResPath::ANIM_TANK_UPGRADE_EFFECT, 0);
    }
}

// m_frmTank has to be declared before m_proxySixEquip, because cellsOf reads it; the parameter has
// been moved from by then. The handlers capture this, so the proxy must not change its address
// while they are subscribed.
TankMainProxy::TankMainProxy(std::shared_ptr<TankViewMainFrame> frmTank)
    : m_frmTank(std::move(frmTank)),
      m_proxySixEquip(cellsOf(*m_frmTank), SHOWS_WHAT_IS_MISSING),
      m_gains(m_frmTank, GAINS_FROM) {
    listenToControls();
    listenToModels();
}

// The uuid goes in first, as refresh looks the tank up by it. refresh then sets m_shownStars to
// the real count, so a star gained later does land. For a uuid the model doesn't know, refresh
// returns and the old contents stay.
void TankMainProxy::setTank(const std::string& tankUuid) {
    m_tankUuid = tankUuid;
    m_shownStars = GameDefine::MAX_TANK_STAR;  // nothing is new on a tank that has just come
    refresh();
    m_proxySixEquip.setTank(tankUuid);
}

void TankMainProxy::listenToControls() {
    const auto on = [this](const std::shared_ptr<Node>& control, auto action) {
        m_subscriptions += control->on(EventType::TAP, std::move(action));
    };
    on(m_frmTank->btnAddStar, [this] { addStar(); });
    on(m_frmTank->btnUpgrade, [this] { upgrade(); });
    on(m_frmTank->btnGetStarItem, [this] { showSources(); });
    on(m_frmTank->animStarItem, [this] { showSources(); });
    on(m_frmTank->btnLevelPlus,
       [this] { CWindowManager::getInstance().openWindow(WindowId::TANK_USE_EXP, m_tankUuid); });
    on(m_frmTank->btnDetail, [this] { DETAIL_CLICK.send(); });
    on(m_frmTank->btnSkillUpgrade, [this] { SKILL_UPGRADE_CLICK.send(); });
}

/// Almost everything shows on several controls, and little of it is dear: the whole panel follows.
void TankMainProxy::listenToModels() {
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    for (const auto& change : {TankInstanceEvent::STAR_UPDATE, TankInstanceEvent::GRADE_UPDATE,
                               TankInstanceEvent::EXP_UPDATE, TankInstanceEvent::LEVEL_UPDATE})
        m_subscriptions += tanks.getMessage(change, [this] { refresh(); });
    m_subscriptions += tanks.getMessage(TankInstanceEvent::SKILL_UPDATE, [this](const auto&) { refresh(); });
    m_subscriptions +=
        tanks.getMessage(TankInstanceEvent::EQUIP_UPDATE, [this](const EquipUpdateStruct& update) {
            refresh();
            tellGains(update);
        });
    // Design material lives in the package and not in the tank, so its count and the light on the
    // star button need this event as well.
    m_subscriptions += PackageItemModel::getInstance().getMessage(PackageItemEvent::METERIAL_UPDATE,
                                                                  [this](const auto&) { refresh(); });
}

void TankMainProxy::refresh() {
    const TankPtr shown = tank();
    if (!shown) return;
    TankInstanceTool::setTankNameLabel(*m_frmTank->lblTankName, *shown);
    m_frmTank->frmLargeTank->setCard(TankInstanceTool::getTankAvatarByInstance(*shown));
    m_frmTank->lblScore->setText(
        fill(GameText::UI_TEXT_75,
             {{GameText::WILDCARD_NUM_1, TankInstanceTool::getTankScoreWithInstance(*shown)}}));
    showLevel(*shown);
    showStars(*shown);
    showDesignMaterial(*shown);
    showEquipment(*shown);
}

void TankMainProxy::showLevel(const TankInstance& tank) {
    m_frmTank->lblLevel->setText(fill(GameText::UI_TEXT_4, {{GameText::WILDCARD_NUM_1, tank.m_level}}));
    m_frmTank->lblExp->setText(
        fmt::format("{}/{}", tank.m_iExp, TankInstanceTool::getTankUpExp(i32(tank.m_level))));
    m_frmTank->animExp->stopAtFrame(TankBars::expStep(tank));
}

// Only stars between the old and the new count land: going from 2 to 3, star 2 meets both
// conditions, while 0 and 1 are below m_shownStars and 3 and 4 aren't earned. The count is stored
// last, so the next refresh animates nothing.
void TankMainProxy::showStars(const TankInstance& tank) {
    constexpr f64 FROM = 2.5;
    for (std::size_t i = 0; i < m_frmTank->imgStars.size(); ++i) {
        const auto& star = m_frmTank->imgStars[i];
        star->setSource(i < tank.m_star ? ResPath::IMG_BIG_STAR : ResPath::IMG_BIG_STAR_EMPTY);
        if (i >= m_shownStars && i < tank.m_star) land(star, FROM);
    }
    m_shownStars = tank.m_star;
}

void TankMainProxy::showDesignMaterial(const TankInstance& tank) {
    const TankBaseTemplet* base = TankBaseData::getTemplet(tank.m_tpltId);
    if (!base) return;
    const bool isFull = tank.m_star >= GameDefine::MAX_TANK_STAR;
    const u32 owned = ItemTool::getMeterialItemNum(base->nItemId);
    const u32 needed = TankInstanceTool::getAddStarNeedItemNum(tank.m_star);
    m_frmTank->imgStarItem->setSource(ItemTool::getItemIcon(base->nItemId));
    // The three controls have different types, so the list names their common base Node; a plain
    // braced list wouldn't compile in the loop.
    for (const std::shared_ptr<Node>& control : std::initializer_list<std::shared_ptr<Node>>{
             m_frmTank->animStarItem, m_frmTank->btnAddStar, m_frmTank->btnGetStarItem})
        control->setVisible(!isFull);
    m_frmTank->animStarItem->stopAtFrame(TankBars::step(owned, needed));
    m_frmTank->lblStarCount->setText(isFull ? GameText::UI_TEXT_59 : fmt::format("{}/{}", owned, needed));
    // The light is a control apart from the button, so it has to be hidden at full stars too,
    // whatever the two counts say.
    m_frmTank->animCanAddStar->setVisible(!isFull && owned >= needed);
}

void TankMainProxy::showEquipment(const TankInstance& tank) {
    m_frmTank->animCanUpgrade->setVisible(TankInstanceTool::hasAllEquip(tank));
    for (std::size_t slot = 0; slot < m_frmTank->equips.size(); ++slot) {
        const bool isWorn = TankInstanceTool::isWorn(tank, slot);
        const auto& ground = m_frmTank->equips[slot]->imgGround;
        ground->setSource(ui(
            fmt::format("bag/itemGround{}.png", isWorn ? TankInstanceTool::getGradeTier(tank.m_grade) : 0)));
        ground->setTint(isWorn ? 0xffffff : 0x737373);
    }
}

void TankMainProxy::tellGains(const EquipUpdateStruct& update) {
    const TankPtr shown = tank();
    // Events for other tanks are dropped here. A negative slot has to go before the casts below,
    // which would turn -1 into a huge index.
    if (!shown || update.tankUuid != m_tankUuid || update.equipSlot < 0) return;
    if (std::size_t(update.equipSlot) < m_frmTank->equips.size())
        land(m_frmTank->equips[std::size_t(update.equipSlot)], 1.4);
    const auto* grade = TankStrengthData::getTemplet(shown->m_tpltId, shown->m_grade);
    // The grade's equipment list has a length of its own, so the slot is checked against it
    // separately from the six renders.
    if (!grade || std::size_t(update.equipSlot) >= grade->equipment().size()) return;
    if (const auto* equip = EquipData::getTemplet(grade->equipment()[std::size_t(update.equipSlot)]))
        m_gains.show(TankAttributes::gainsOf(*equip));
}

void TankMainProxy::addStar() {
    const TankPtr shown = tank();
    // A null tank gives a null base, so the one test below covers both, and shown may be used
    // after it.
    const TankBaseTemplet* base = shown ? TankBaseData::getTemplet(shown->m_tpltId) : nullptr;
    if (!base) return;
    if (ItemTool::getMeterialItemNum(base->nItemId) < TankInstanceTool::getAddStarNeedItemNum(shown->m_star))
        return tellPlayer(GameText::TIP_172);
    // No request goes out from here: material is the one cost checked, and whoever listens to the
    // signal decides what follows.
    ADD_STAR_CONFIRM.send(m_tankUuid);
}

void TankMainProxy::upgrade() {
    const TankPtr shown = tank();
    if (!shown) return;
    if (!TankInstanceTool::hasAllEquip(*shown)) return tellPlayer(GameText::UI_TEXT_52);
    // Nothing on the panel is changed here; it follows when the model reports the new grade. The
    // two codes are the answers waited for, an update or a failure.
    sendAndWait(RequestTankStrengthen{.m_tankUuid = m_tankUuid},
                {MSG_UPDATE_TANK_INSTANCE, MSG_NOTIFY_TANK_OP_FAIL});
}

// Hands over the whole count needed for the next star, not the number still lacking.
void TankMainProxy::showSources() {
    const TankPtr shown = tank();
    const TankBaseTemplet* base = shown ? TankBaseData::getTemplet(shown->m_tpltId) : nullptr;
    if (!base) return;
    CWindowManager::getInstance().openWindow(
        WindowId::ITEM_CHANNEL,
        {base->nItemId, TankInstanceTool::getAddStarNeedItemNum(shown->m_star), GameText::UI_TEXT_79});
}

}  // namespace kv
