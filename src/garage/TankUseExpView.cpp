/*
 * Lets the player feed experience books to a tank, with the tank on the left and four kinds of
 * book on the right. A tap on a book goes to use(), which either sends a request, offers a way to
 * get the book or explains why it can't be used. The counts aren't changed on the tap: they are
 * read again when the bag reports GROCERY_UPDATE.
 */
#include "garage/TankUseExpView.h"

#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/TankInstanceTool.h"
#include "player/VipTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {
// The order is that of the cells from left to right. refreshItems() uses one index for both, so
// there must be no more cells than books here.
constexpr u32 BOOKS[] = {ItemTool::TANK_EXP_ITEM_1_ID, ItemTool::TANK_EXP_ITEM_2_ID,
                         ItemTool::TANK_EXP_ITEM_3_ID, ItemTool::TANK_EXP_ITEM_4_ID};

/// The commander's level holds the tank back, and this much would not fit in any more.
bool isTooMuch(const TankInstance& tank, i32 experience, u32 highestLevel) {
    return tank.m_level >= highestLevel &&
           i64{tank.m_iExp} + experience > TankInstanceTool::getTankUpExp(i32(tank.m_level));
}
}  // namespace

TankUpdateFrame::TankUpdateFrame() : Layout(1568, 400) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::GARAGE_USE_EXP),
        part<C2DImage>(ui("tank/exp_line.png")).at(726, 140).touch(Touch::NONE),
        part<TankListRender>(TankListRenderState::EXP).as(NAMED(frmTank)).at(60, 108),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    for (std::size_t i = 0; i < items.size(); ++i) {
        add(items[i] = std::make_shared<BagItemNumFrame>());
        items[i]->setName("item" + std::to_string(i + 1));
        items[i]->setPosition(764 + 192 * f64(i), 106);
    }
}

TankUseExpView::TankUseExpView(const std::string& tankUuid) : CModalWindow(false), m_tankUuid(tankUuid) {
    showInMiddle(m_frmUseExp);
    comeIn({m_frmUseExp->frmTank}, FROM_THE_LEFT);
    if (const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid))
        m_proxyTank.emplace(m_frmUseExp->frmTank, TankRendererStruct{TankListRenderState::EXP, tank});
    for (const auto& cell : m_frmUseExp->items) {
        auto& book =
            m_arrProxyItem.emplace_back(cell, BagItemNumFrameProxy::Options{.enableAutoClick = true});
        keep(book.itemClick.listen([this](u32 itemId) { use(itemId); }));
    }
    // Comes after the loop because it fills the proxies made there.
    refreshItems();
    keep(m_frmUseExp->btnClose->on(EventType::TAP, [this] { back(); }));
    keep(PackageItemModel::getInstance().getMessage(PackageItemEvent::GROCERY_UPDATE,
                                                    [this](const auto&) { refreshItems(); }));
}

void TankUseExpView::back() {
    closeSelf();
    CharTool::checkIsNeedShowMilExpMovie();
}

void TankUseExpView::refreshItems() {
    for (std::size_t i = 0; i < m_arrProxyItem.size(); ++i)
        m_arrProxyItem[i].setItem(BOOKS[i], i32(ItemTool::getGroceryItemNum(BOOKS[i])));
}

void TankUseExpView::use(u32 itemId) {
    constexpr u32 VIP_THAT_BUYS = 2;
    const TankPtr tank = TankInstanceModel::getInstance().getTank(m_tankUuid);
    if (!tank) return;
    const ItemPtr book = ItemTool::getFirstItemInstanceById(itemId, CONTAINER_TYPE::CT_GROCERY);
    // With no such book in the bag, a player below VIP_THAT_BUYS is shown what that level brings;
    // from level 2 on, the quick purchase opens for this book.
    if (!book) {
        if (VipTool::getSelfVipLevel() < VIP_THAT_BUYS)
            return VipTool::showLookVipConfirm(GameText::TIP_103, VIP_THAT_BUYS);
        CWindowManager::getInstance().openWindow(WindowId::QUICK_BUY_ITEM, {itemId});
        return;
    }
    const auto* item = ItemTempletData::getTemplet(itemId);
    const auto* commander = CharLevelData::getTemplet(CharModel::getInstance().level);
    if (!item || !commander) return;
    // Checked before anything is sent, so a book that wouldn't fit isn't spent.
    if (isTooMuch(*tank, i32(item->iReuseA), commander->nTankLvMax)) return tellPlayer(GameText::UI_TEXT_67);
    // The request names the book by its slot, which is looked up at the last moment. If the book
    // has no slot, nothing is sent.
    const i32 slot = ItemTool::getSlot(CONTAINER_TYPE::CT_GROCERY, book->m_itemUuid);
    if (slot >= 0) ItemTool::reqUseItem(CONTAINER_TYPE::CT_GROCERY, slot, tank->m_tpltId);
}

}  // namespace kv
