/*
 * Builds the commander's full screen, with the equipment on one side and the information panel on
 * the other. The constructor wires the buttons; entering the stage registers the screen for going
 * back, starts the motions and offers better equipment from the package. Release undoes the
 * registration and lets go of both proxies.
 */
#include "commander/SelfInfoView.h"

#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/OpenedWindowManager.h"
#include "core/Send.h"
#include "platform/motion/SmallMotions.h"
#include "player/EquipTool.h"
#include "player/tables/ItemTables.h"

namespace kv {

PortraitInfoFrame::PortraitInfoFrame() : Layout(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT) {
    setTouch(Touch::CHILDREN);
    build({
        part<C2DImage>(ui("char/office.png")).as(NAMED(imgBg)),
        part<CharEquipListFrame>().as(NAMED(frmEquip)),
        part<CharInfoRightFrame>().as(NAMED(frmRight)).at(936, 160),
        part<ScreenHeader>(GameText::COMMANDER_TITLE).as(NAMED(frmHeader)),
        part<C2DButton>(Btn_2_1, GameText::COMMANDER_GIFT_CODE)
            .as(NAMED(btnAward))
            .at(1540, 6)
            .sized(220, 84),
        part<C2DButton>(Btn_setting).as(NAMED(btnSystemSet)).at(1788, 6).sized(92, 84),
    });
}

SelfInfoView::SelfInfoView() {
    setTouch(Touch::CHILDREN);
    GUITools::windowScale(*this);
    setSize(m_frame->width(), m_frame->height());
    add(m_frame);
    GUITools::bgScale(*m_frame->imgBg);
    // The id is captured by value, since the reference ends with this call.
    const auto opens = [this](const std::shared_ptr<C2DButton>& button, const WindowOf<>& id) {
        keep(button->on(EventType::TAP, [id] { CWindowManager::getInstance().openWindow(id); }));
    };
    opens(m_frame->btnSystemSet, WindowId::UI_SYSTEM_SET);
    opens(m_frame->btnAward, WindowId::UI_ACT_AWARD);
    keep(m_frame->frmHeader->btnBack->on(EventType::TAP, [this] { back(); }));
    // Entering waits for the stage because shared_from_this() can't be used inside the
    // constructor.
    keep(on(EventType::ADDED_TO_STAGE, [this] { enter(); }));
}

void SelfInfoView::enter() {
    OpenedWindowManager::getInstance().addOpenWindow(std::dynamic_pointer_cast<IBack>(shared_from_this()));
    comeIn({m_frame->frmEquip->imgBigAvatar});
    comeIn({m_frame->frmRight}, FROM_THE_RIGHT);
    offerBetterEquipment();
}

// Takes back the registration made in enter(), then releases the proxies before the node itself.
void SelfInfoView::release() {
    OpenedWindowManager::getInstance().removeOpenWindow(std::dynamic_pointer_cast<IBack>(shared_from_this()));
    m_proxyRight.release();
    m_proxyEquip.release();
    Node::release();
}

// Leaves by asking for the MAIN game state instead of closing a window.
void SelfInfoView::back() {
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
}

// Goes through parts 0 to 5 and gathers the best piece in the package for each. An empty place
// takes any candidate; otherwise its quality must be strictly higher, so 4 replaces 3 but another
// 3 doesn't. All finds go into one window, and none opens without any.
void SelfInfoView::offerBetterEquipment() {
    constexpr i32 PARTS = 6;
    ItemList better;
    for (i32 part = 0; part < PARTS; ++part) {
        const ItemPtr candidate = EquipTool::getMaxQualityCharEquipInPackage(part);
        if (!candidate) continue;
        if (const ItemPtr worn = PackageItemModel::getInstance().getEquip(part)) {
            const ItemTemplet *now = ItemTempletData::getTemplet(worn->m_templateId),
                              *next = ItemTempletData::getTemplet(candidate->m_templateId);
            // Without both templates the qualities can't be compared, so the part is passed over.
            if (!now || !next || next->iQuality <= now->iQuality) continue;
        }
        better.push_back(candidate);
    }
    if (!better.empty()) CWindowManager::getInstance().openWindow(WindowId::UPDATE_CHAR_EQUIP, better);
}

}  // namespace kv
