#pragma once

#include "core/CModalWindow.h"
#include "player/ItemStructs.h"
#include "shell/widgets/BagItemFrame.h"

namespace kv {

struct ItemTemplet;

/// What the tip of an item shows. As high as its content.
class ItemTipFrame : public Layout {
public:
    ItemTipFrame();
    std::shared_ptr<BagItemFrame> frmItem;
    std::shared_ptr<TextLabel> lblItemName, lblPower, txtAwardDesc;
};

/// Tells about the item whose cell is pressed. The cells open and close it by themselves.
///
/// It lies above the cell, or beside it where the screen ends, never on it. Touches go through.
class ItemTipWindow : public CModalWindow {
public:
    explicit ItemTipWindow(const ItemTipStruct& about);
    void onOpen() override;

private:
    void showDescription(const ItemTemplet& item);
    void showCharEquip();
    void addTitle(const std::string& text);
    void addAttribute(const std::string& text, Colour colour);
    void addLine(f64 x, const std::string& text, Colour colour);

    ItemTipStruct m_struct;
    bool m_isCharEquip = false;
    std::shared_ptr<ItemTipFrame> m_frmItemTip = std::make_shared<ItemTipFrame>();
    BagItemFrameProxy m_proxyItem{m_frmItemTip->frmItem};
    f64 m_beginY = 0;  // where the next line goes
    Subscription m_growing;
};

}  // namespace kv
