#pragma once

#include <optional>

#include "core/CModalWindow.h"
#include "player/PendingAnswer.h"
#include "shop/ShopFrame.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// A store of the server: what it sells today, and new goods for those who don't want to wait.
class ShopView : public CModalWindow, public IBack {
public:
    /// `storeType` is a STORE_TYPE.
    explicit ShopView(i32 storeType);
    void release() override;
    void back() override { closeSelf(); }

private:
    struct Store;
    static const Store STORES[6];

    void onOpen() override;
    void showTopBar();
    void showBalance();
    void requestGoods();
    void showGoods();
    void showNextUpdate();
    void askToRefresh() const;

    i32 m_shopType;
    const Store* m_store;  // nothing for a store that this window doesn't know
    std::shared_ptr<ShopFrame> m_frmShop = std::make_shared<ShopFrame>();
    std::shared_ptr<IRelease> m_proxyTop;
    std::optional<PendingAnswer> m_opening;
    bool m_isAsking = false;  // for goods
    u32 m_askedAt = 0;        // the server's second
    Subscription m_timer;
};

}  // namespace kv
