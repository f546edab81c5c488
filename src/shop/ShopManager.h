#pragma once

#include "core/LifeCycle.h"
#include "core/MessageBoxes.h"
#include "player/PackageItemModel.h"

namespace kv {

/// Tells the player what has become of a purchase, in the stores and in the mall, and lets the open store ask
/// for its goods again. One lives for each session.
class ShopManager : public IRelease {
public:
    ShopManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

/// A pack was bought: shall it be opened at once?
class UseBuyItemView : public MessageBoxView {
public:
    explicit UseBuyItemView(const ItemPtr& item);

private:
    void onConfirmClick() override;

    ItemPtr m_item;
};

}  // namespace kv
