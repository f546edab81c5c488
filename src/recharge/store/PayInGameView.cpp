/*
 * Lists the products of the device's store and turns a tap on a buy button into a purchase
 * request. The view hands the product ids to the list once, when it is built, and each row looks
 * up its icon, diamonds and price by its id. A row doesn't talk to the store's manager directly:
 * it sends a message, and the manager that listens does the buying.
 */
#include "recharge/store/PayInGameView.h"

#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "recharge/store/IiapAssist.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"
#include "theme/Lights.h"
#include "theme/TextLine.h"

namespace kv {

InAppPayRender::InAppPayRender() : RowOf(464, 364) {
    build({
        part<C2DImage>(ui("vip/product.png")),
        part<C2DImage>().as(NAMED(imgCharge)).at(112, 10).sized(240, 196),
        textLine({24, 218, 416, 44}, 34, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblDec)),
        textLine({24, 274, 188, 60}, 40, Tone::GOLD).as(NAMED(lblCost)),
        part<C2DButton>(Btn_4_5, GameText::CONTROL_TEXT150).as(NAMED(btnBuy)).at(222, 264),
    });
    // The handler is set up once for each row and reads the id at the moment of the tap, so a row
    // that has been given another product buys that one. Before the first show the id is empty and
    // a tap does nothing.
    keep(btnBuy->on(EventType::TAP, [this] {
        if (!m_productId.empty()) Send::sendMessage(MsgType::REQUEST_BUY_PRODUCT, m_productId);
    }));
}

void InAppPayRender::show(const std::string& productId) {
    m_productId = productId;
    const IiapAssist* store = IapAssistProxy::iapAssist();
    // Either the store or the template can be missing. The row then shows an empty icon and empty
    // texts instead of failing.
    const InAppPayItemTemplate* item = store ? store->getProductTemplate(productId) : nullptr;
    imgCharge->setSource(item ? ResPath::CHARGE_ICON_PATH + item->itemIcon : "");
    lblDec->setText(
        item ? kv::fill(GameText::CONTROL_TEXT407, {{GameText::WILDCARD_NUM_1, item->itemGameCash}}) : "");
    // The store needs no check of its own here, since item is only set when there is a store.
    lblCost->setText(item ? store->getProductPriceDec(productId) : "");
}

// As large as the recharge window, which mostly lies beneath it.
InAppPayFrame::InAppPayFrame() : Layout(1560, 960) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::CONTROL_TEXT183),
        part<List>()
            .as(NAMED(lstCharge))
            .at(60, 104)
            .sized(1440, 768)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::SHOP_NONE))
            .set(&List::setColumns, 3)
            .set(&List::setGap, 24)
            .set(&List::setSelectable, false),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstCharge->setRow<InAppPayRender>();
}

PayInGameView::PayInGameView() {
    showInMiddle(m_frame);
    glitter(*m_frame, {{250, 220}, {1270, 200}, {780, 170}, {320, 590}, {800, 560}, {1250, 560}});
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    const IiapAssist* store = IapAssistProxy::iapAssist();
    // On a device without a store the list is given no items at all.
    m_frame->lstCharge->setItems(store ? store->arrProductId() : std::vector<std::string>());
}

}  // namespace kv
