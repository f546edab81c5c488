/*
 * Shows a newly won tank in a window, stages its entrance and, on confirmation, leads on to
 * whatever still waits. The constructor fills the frame with picture, name and stars, and onOpen()
 * sets the starting poses and runs the motions. confirm() closes the window and takes the next id
 * from PackageItemModel::arrTankIdForDisplay; once that queue is empty, the award kept in
 * useItemNotify is announced. Queue and award live in the model, so they outlast the single
 * window.
 */
#include "garage/GetNewTankView.h"

#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/TankTables.h"
#include "protocol/EconomyCodes.h"
#include "protocol/RewardMessages.h"
#include "shell/SoundTool.h"
#include "theme/Celebration.h"
#include "theme/Lights.h"
#include "theme/StageBackground.h"

namespace kv {

namespace {

constexpr Point MIDDLE{960, 430};

/// The server has turned tanks that the player has already into drawings.
void changeTankToDesign(std::vector<SettleItemInfo>& items) {
    for (SettleItemInfo& given : items) {
        const auto* item = ItemTempletData::getTemplet(given.m_itemId);
        if (!item || item->nType != ITEM_TYPE::ITEM_T_TANK) continue;
        // For a tank item iReuseA holds the tank's id. The row found with it names in nItemId the
        // drawings, the same item that buildTank() counts as material.
        const u32 tankId = u32(item->iReuseA);
        const auto* tank = TankBaseData::getTemplet(tankId);
        if (!tank) continue;
        given.m_itemId = tank->nItemId;
        // The count comes from the model's store, keyed by tank id, and replaces the one in the
        // award; so this must run before clearStoreTankDesign().
        given.m_count = i32(PackageItemModel::getInstance().getStoreTankDesginNum(tankId));
    }
}

/// The award that has waited for the last new tank.
void showWaitingAward() {
    PackageItemModel& items = PackageItemModel::getInstance();
    if (!items.useItemNotify) return;
    // The exchange empties the slot before anything is sent, so one award is announced once.
    NotifySettleAward award = *std::exchange(items.useItemNotify, {});
    changeTankToDesign(award.m_info.m_itemVec);
    changeTankToDesign(award.m_info.m_addItemVec);
    items.clearStoreTankDesign();
    Send::sendMessage(MsgType::SHOW_SETTLE_ITEM_TIP, award);
}

/// True when there was another one.
bool showNextTank() {
    auto& waiting = PackageItemModel::getInstance().arrTankIdForDisplay;
    if (waiting.empty()) return false;
    const u32 next = waiting.front();
    // Taken out before the window opens, so that its own confirm() finds the one after it.
    waiting.pop_front();
    if (const auto* tank = TankBaseData::getTemplet(next))
        CWindowManager::getInstance().openWindow(WindowId::GET_NEW_TANK, {next, tank->nStar, {}});
    return true;
}

}  // namespace

GetNewTankFrame::GetNewTankFrame() : Layout(1920, 1080) {
    const auto picture = [](const char* file) {
        return part<C2DImage>(ui(std::string("tank/") + file)).touch(Touch::NONE);
    };
    const auto foot =
        part<Node>().sized(1920, 1080).touch(Touch::NONE).with({picture("new_foot_shade.png").at(0, 660)});
    GUITools::bgScale(*foot.node());
    build({
        part<StageBackground>(ui("tank/new_scene.png")),
        picture("new_rays.png")
            .as(NAMED(imgRays))
            .set(&Node::setPivot, Point{1300, 1300})
            .at(MIDDLE.x, MIDDLE.y),
        foot,
        part<LargeTankFrame>().as(NAMED(frmLargeTank)).at(660, 121).scaled(0.74),
        part<Node>().as(NAMED(grpConfetti)).filling(),
        picture("new_title.png")
            .as(NAMED(imgTitle))
            .set(&Node::setPivot, Point{620, 110})
            .at(960, 86)
            .scaled(0.9),
        part<TextLabel>(GameText::GARAGE_NEW_TANK)
            .as(NAMED(lblTitle))
            .set(&Node::setPivot, Point{300, 44})
            .at(960, 84)
            .sized(600, 88)
            .touch(Touch::NONE)
            .set(&Label::setFontSize, 68)
            .set(&Label::setShrinking, true)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setFadingColour, 0xfffbd6, 0xffb52e)
            .set(&Label::setOutline, 0x4a2002, 5),
        part<TextLabel>("")
            .as(NAMED(lblTankName))
            .at(560, 714)
            .sized(800, 92)
            .set(&Label::setFontSize, 76)
            .set(&Label::setShrinking, true)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, 0x06121c, 5),
        part<Node>().at(960, 806).with({part<TankIconStarsFrame>().as(NAMED(frmStar)).scaled(2.77)}),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).at(749, 900),
    });
}

GetNewTankView::GetNewTankView(const GetNewTankStruct& data)
    : CModalWindow(false), m_tankId(data.tankId), m_funcCloseCallback(data.funcCloseCallback) {
    showInMiddle(m_frmGetTank);
    m_frmGetTank->frmLargeTank->setCard(TankInstanceTool::getTankAvatar(m_tankId, data.tankStar));
    if (const auto* tank = TankBaseData::getTemplet(m_tankId))
        m_frmGetTank->lblTankName->setText(tank->szName);
    TankIconStarsFrame& stars = *m_frmGetTank->frmStar;
    // The stars are set before the width is read. Half the scaled width to the left centres the
    // row on its parent at x 960: a width of 100 at scale 2.77 gives x -138.5.
    stars.setStars(data.tankStar);
    stars.setX(-stars.width() * stars.scaleX() / 2);
    keep(m_frmGetTank->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
    SoundTool::playUISoundEffect(ResPath::MP3_GET_NEW_TANK);
}

/// The turntable grows, the tank drops onto it, the title lands, the button comes last.
void GetNewTankView::onOpen() {
    const auto& title = m_frmGetTank->imgTitle;
    const auto& words = m_frmGetTank->lblTitle;
    const auto& button = m_frmGetTank->btnConfirm;
    land(m_frmGetTank->frmLargeTank->imgStand, 0.6);
    land(m_frmGetTank->frmLargeTank->imgTank, 2.2, 0.15);
    constexpr f64 FROM = 2;
    // Read before setScale() overwrites it, since the motion below has to end at the scale of the
    // layout, 0.9.
    const f64 titleScale = title->scaleX();
    title->setScale(FROM);
    // The words rest at scale 1, the title at 0.9. Starting at 2 / 0.9, about 2.22, the words
    // shrink by the same factor as the title, so both stay in step.
    words->setScale(FROM / titleScale);
    for (const std::shared_ptr<Node>& late :
         std::initializer_list<std::shared_ptr<Node>>{title, words, button})
        late->setAlpha(0);
    // Both chains start at once. Title and words wait 0.3 and shrink for 0.2, so they land at 0.5,
    // just when the button begins to fade in; it is fully there at 0.7.
    keep(play(together({
        inOrder({wait(0.3), together({scaleTo(title, titleScale, {0.2, Ease::QUAD_IN}), fadeTo(title, 1, 0.1),
                                      scaleTo(words, 1, {0.2, Ease::QUAD_IN}), fadeTo(words, 1, 0.1)})}),
        inOrder({wait(0.5), fadeTo(button, 1, 0.2)}),
    })));
    land(m_frmGetTank->lblTankName, 1.4, 0.5);
    land(m_frmGetTank->frmStar, 2, 0.7);
    turnSlowly(m_frmGetTank->imgRays);
    throwConfetti(*m_frmGetTank->grpConfetti);
    glitter(*m_frmGetTank, {{745, 440}, {955, 290}, {1195, 385}, {1228, 556}, {780, 652}});
    keep(breathe(button));
}

void GetNewTankView::confirm() {
    // Moved into a local, so that nothing after closeSelf() has to read a member of this view.
    // m_tankId is used before it as well.
    const auto whenClosed = std::move(m_funcCloseCallback);
    Send::sendMessage(MsgType::GET_NEW_TANK_CLOSED, m_tankId);
    closeSelf();
    if (!showNextTank()) {
        // Reached when no tank is left. An open chest result holds back the check for the movie,
        // but not the waiting award.
        if (!CWindowManager::getInstance().isWindowOpened(WindowId::UI_CHEST_RESULT))
            CharTool::checkIsNeedShowMilExpMovie();
        showWaitingAward();
    }
    // Comes last, after the next window or the award has been asked for. A view opened without a
    // callback skips it.
    if (whenClosed) whenClosed();
}

}  // namespace kv
