#pragma once

#include "core/CModalWindow.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// A shop in the street, beneath its awning. All of it is the button.
class ShopEntranceRender : public Layout {
public:
    struct Shop {
        std::string title, desc, picture;
        const char* awning;  // its colour
    };
    explicit ShopEntranceRender(const Shop& shop);
    void setClosed(bool isClosed);
    std::shared_ptr<C2DImage> imgAwning;

protected:
    bool hits(Point point) const override { return box().contains(point); }
};

class ShopEntranceFrame : public Layout {
public:
    ShopEntranceFrame();
    std::shared_ptr<Node> grpStreet;  // the shops, with what hangs and stands between them
    std::shared_ptr<ShopEntranceRender> csvDiamondShop, csvPublicShop, csvRoveShop, csvTreasureShop;
    std::shared_ptr<TopFunctionsFrame> frmMenu;
    std::shared_ptr<C2DButton> btnBack;
};

/// The street with the mall, the public store and two merchants, who open for an hour each week, and for good
/// to those who have paid for it.
class ShopEntranceView : public CModalWindow, public IBack {
public:
    ShopEntranceView();
    void release() override;
    void back() override { closeSelf(); }

private:
    struct Merchant;
    static const Merchant MERCHANTS[2];

    void showMerchants();
    void visit(const Merchant& merchant) const;

    std::shared_ptr<ShopEntranceFrame> m_frmEntrance = std::make_shared<ShopEntranceFrame>();
    TopMenuProxy m_proxyTopMenu{m_frmEntrance->frmMenu};
};

}  // namespace kv
