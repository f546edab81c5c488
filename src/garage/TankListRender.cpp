/*
 * Builds one row of the garage for a given state, then fills it with a tank's data. TankListRender
 * creates the controls its own state needs and leaves those of the other states null.
 * TankListRenderProxy switches on the entry's state and uses the controls without testing them, so
 * the row must have been made with the same state as the entry. A row of an owned tank goes on
 * following the tank model; that of a missing tank is filled once, at construction.
 */
#include "garage/TankListRender.h"

#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "garage/TankBuilding.h"
#include "platform/motion/SmallMotions.h"
#include "player/ItemTool.h"
#include "player/TankInstanceTool.h"
#include "protocol/TankCodes.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

constexpr Size ROW{662, 203}, DIVIDER{1356, 60};
constexpr f64 SLOT = 80, SLOT_MARGIN = 5;

Point slotPlace(std::size_t slot) {
    constexpr f64 LEFT = 382, TOP = 17, PITCH = 88;
    return {LEFT + PITCH * f64(slot % 3), TOP + PITCH * f64(slot / 3)};
}

Part<C2DImage> picture(const char* file) {
    return part<C2DImage>(ui(std::string("tank/") + file));
}

Part<Node> ground() {
    return part<Node>()
        .sized(ROW.width, ROW.height)
        .touch(Touch::NONE)
        .with({
            part<DialogBackground>(dialog31).filling(),
            picture("row_tread.png"),
        });
}

Part<TextLabel> nameLabel() {
    return part<TextLabel>("").at(188, 22).sized(190, 48).set(&Label::setShrinking, true);
}

}  // namespace

TankListRender::TankListRender(TankListRenderState state) {
    const bool isDivider = state == TankListRenderState::CUTTING_LINE;
    setSize(isDivider ? DIVIDER.width : ROW.width, isDivider ? DIVIDER.height : ROW.height);
    // A divider stands for no tank and takes no touch. The proxy hangs its tap on the row itself,
    // which therefore has to accept touches.
    setTouch(isDivider ? Touch::NONE : Touch::ALL);
    switch (state) {
        case TankListRenderState::ALREADY_HAVE: buildOwned(); break;
        case TankListRenderState::NOT_HAVE: buildMissing(); break;
        case TankListRenderState::CUTTING_LINE: buildDivider(); break;
        case TankListRenderState::EXP: buildExp(); break;
    }
}

void TankListRender::buildOwned() {
    build({
        ground(),
        part<TankIconFrame>().as(NAMED(frmTankIcon)).at(18, 12),
        nameLabel().as(NAMED(lblTankName)).at(188, 16).sized(190, 70).set(&Label::setWrapping, true),
        part<C2DAnimClip>()
            .as(NAMED(animTankStarUpgrade))
            .set(&Node::setPivot, Point{70, 56})
            .at(270, 132)
            .sized(140, 112),
    });
    // Each square is added before its picture so that the picture lies on top. The picture is
    // inset by 5 on every side, which leaves 80 - 2 * 5 = 70.
    for (std::size_t slot = 0; slot < imgSlots.size(); ++slot) {
        const Point place = slotPlace(slot);
        imgSlots[slot] = std::make_shared<C2DImage>();
        imgSlots[slot]->setPosition(place.x, place.y);
        imgSlots[slot]->setSize(SLOT, SLOT);
        imgEquips[slot] = std::make_shared<C2DImage>();
        imgEquips[slot]->setName("imgEquip" + std::to_string(slot + 1));
        imgEquips[slot]->setPosition(place.x + SLOT_MARGIN, place.y + SLOT_MARGIN);
        imgEquips[slot]->setSize(SLOT - 2 * SLOT_MARGIN, SLOT - 2 * SLOT_MARGIN);
        add(imgSlots[slot]);
        add(imgEquips[slot]);
    }
    animTankStarUpgrade->setSource(ui("tank/star_can_rise.png"));
    // The pivot set above, 70 by 56, is half of 140 by 112, so the swelling goes out from the
    // middle of the picture.
    keep(breathe(animTankStarUpgrade, 1.08));
}

void TankListRender::buildMissing() {
    // The fill is inset by 5 on each side of this frame, so it is 430 by 38 at full scale;
    // showMissing shrinks it sideways from there.
    constexpr Size BAR{440, 48};
    build({
        ground(),
        picture("row_can_build.png").as(NAMED(imgCanGetTank)).touch(Touch::NONE),
        part<TankIconFrame>().as(NAMED(frmTankIcon)).at(18, 12),
        nameLabel().as(NAMED(lblTankName)).sized(430, 48),
        part<Node>()
            .at(188, 108)
            .sized(BAR.width, BAR.height)
            .touch(Touch::NONE)
            .with({
                part<C2DImage>(ui("public/bar_frame.png")).filling(),
                part<C2DImage>().as(NAMED(imgBarCv)).at(5, 5).sized(BAR.width - 10, BAR.height - 10),
                part<TextLabel>("")
                    .as(NAMED(lblConvertProcess))
                    .filling()
                    .set(&Label::setFontSize, 30)
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE),
            }),
        picture("build_badge.png")
            .as(NAMED(animCanGetTank))
            .set(&Node::setPivot, Point{66, 66})
            .at(596, 122)
            .touch(Touch::NONE),
        picture("row_lock.png").as(NAMED(imgLock)).at(73, 138).sized(40, 47),
    });
    frmTankIcon->setState("Unable");
    keep(breathe(animCanGetTank, 1.08));
    glitter(*imgCanGetTank, {{300, 4}, {656, 30}, {420, 198}, {8, 120}}, 1.4);
}

void TankListRender::buildDivider() {
    build({
        part<TextLabel>(GameText::GARAGE_NOT_OWNED)
            .centred()
            .set(&Label::setBold, false)
            .set(&Label::setFontSize, 30)
            .set(&Label::setColour, Tone::QUIET),
    });
}

// grpProgress is left empty here; the proxy hands the whole row to m_exp instead of filling it
// itself.
void TankListRender::buildExp() {
    build({
        ground(),
        part<TankIconFrame>().as(NAMED(frmTankIcon)).at(18, 12),
        nameLabel()
            .as(NAMED(lblTankName))
            .at(188, 26)
            .sized(440, 48)
            .set(&Label::setFontSize, 40)
            .set(&Label::setOutline, 0x06121c, 2),
        part<C2DImage>(ui("public/bar_frame.png")).at(188, 106).sized(450, 56),
        part<Node>().as(NAMED(grpProgress)).at(193, 111).sized(440, 46),
    });
}

// An owned entry needs a non-null instance and a missing one a non-null tmpTank, as both are
// dereferenced without a test. The model handler in showOwned captures this, so the proxy must
// stay at its address while subscribed.
TankListRenderProxy::TankListRenderProxy(std::shared_ptr<TankListRender> row, const TankRendererStruct& entry)
    : m_row(std::move(row)) {
    switch (entry.state) {
        case TankListRenderState::ALREADY_HAVE: showOwned(entry.instance); break;
        case TankListRenderState::NOT_HAVE: showMissing(*entry.tmpTank); break;
        case TankListRenderState::CUTTING_LINE: break;
        case TankListRenderState::EXP: m_exp.emplace(m_row, entry.instance); break;
    }
}

void TankListRenderProxy::showOwned(const TankPtr& tank) {
    m_icon.emplace(m_row->frmTankIcon).setTank(*tank);
    TankInstanceTool::setTankNameLabel(*m_row->lblTankName, *tank);
    constexpr bool SHOWS_WHAT_IS_MISSING = false;
    std::vector<EquipImageGridProxy::Cell> cells;
    for (const auto& picture : m_row->imgEquips)
        cells.push_back({picture});
    m_equips.emplace(cells, SHOWS_WHAT_IS_MISSING);
    m_equips->setTank(tank->m_tankUuid);
    m_row->animTankStarUpgrade->setVisible(TankInstanceTool::checkTankCanAddStar(tank));
    showGrounds(*tank);
    // Updates for other tanks are dropped, and so is one whose tank the model no longer has. The
    // uuid is copied and the tank looked up again, so nothing here depends on the reference passed
    // in. One generic lambda serves both events.
    const auto follow = [this, uuid = tank->m_tankUuid](const auto& update) {
        const TankPtr changed = TankInstanceModel::getInstance().getTank(uuid);
        if (update.tankUuid != uuid || !changed) return;
        m_icon->setTank(*changed);
        showGrounds(*changed);
    };
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    m_subscriptions += tanks.getMessage(TankInstanceEvent::EQUIP_UPDATE, follow);
    m_subscriptions += tanks.getMessage(TankInstanceEvent::SKILL_UPDATE, follow);
    answerPress(*m_row);
    m_subscriptions += m_row->on(EventType::TAP, [uuid = tank->m_tankUuid] {
        CWindowManager::getInstance().openWindow(WindowId::UI_TANK_INFO, uuid);
    });
}

void TankListRenderProxy::showGrounds(const TankInstance& tank) {
    // All worn slots share the ground of the tank's own grade; the single piece has no say in it.
    const std::string ground =
        fmt::format("bag/itemGround{}.png", TankInstanceTool::getGradeTier(tank.m_grade));
    for (std::size_t slot = 0; slot < m_row->imgSlots.size(); ++slot) {
        const bool isWorn = TankInstanceTool::isWorn(tank, slot);
        m_row->imgSlots[slot]->setSource(ui(isWorn ? ground : "bag/itemGround0.png"));
        m_row->imgSlots[slot]->setTint(isWorn ? 0xffffff : 0x6b6b6b);
    }
}

void TankListRenderProxy::showMissing(const TankBaseTemplet& tank) {
    constexpr u32 NO_LEVEL = 0;
    m_icon.emplace(m_row->frmTankIcon)
        .setTank(tank.nTankId, tank.nStar, NO_LEVEL, TANK_GRADE_TYPE::TANK_WHITE);
    TankInstanceTool::setTankNameLabelByProperty(*m_row->lblTankName, tank.szName,
                                                 TANK_GRADE_TYPE::TANK_WHITE);

    const u32 owned = ItemTool::getMeterialItemNum(tank.nItemId);
    // A needed count of 0 makes isEnough true, so the division below is never reached with a zero
    // divisor. Owning more than needed gives 1 as well, so the bar can't outgrow its frame.
    const bool isEnough = owned >= tank.iItemCount;
    const f64 part = isEnough ? 1 : f64(owned) / tank.iItemCount;
    m_row->imgBarCv->setSource(ui(isEnough ? "public/bar_gold_full.png" : "public/bar_blue_full.png"));
    m_row->imgBarCv->setVisible(part > 0);
    // Rounds to whole hundredths: 1 of 8 gives 12.5 + 0.5 = 13, so a scale of 0.13. With nothing
    // owned the bar is hidden.
    m_row->imgBarCv->setScaleX(std::floor(part * 100 + 0.5) / 100);
    m_row->lblConvertProcess->setText(isEnough ? GameText::UI_TEXT_12
                                               : fmt::format("{}/{}", owned, tank.iItemCount));
    m_row->lblConvertProcess->setOutline(isEnough ? 0x5f2c00 : 0x07294d, 3);
    m_row->imgCanGetTank->setVisible(isEnough);
    m_row->animCanGetTank->setVisible(isEnough);
    m_row->imgLock->setVisible(!isEnough);
    answerPress(*m_row);
    // Wired whether or not there are enough items, so buildTank is called in both cases. The
    // templet is captured by reference and must outlive this subscription.
    m_subscriptions += m_row->on(EventType::TAP, [&tank] { buildTank(tank); });
}

}  // namespace kv
