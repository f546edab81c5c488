#pragma once

#include <deque>

#include "core/CModalWindow.h"
#include "player/PackageItemModel.h"
#include "shell/widgets/BagItemFrame.h"
#include "theme/C2DButton.h"

namespace kv {

class UpdateCharEquipFrame : public Layout {
public:
    UpdateCharEquipFrame();
    std::shared_ptr<Row> grpEquip;
    std::shared_ptr<C2DButton> btnEquip;
};

/// Offers better equipment from the bag, at most one piece for each part. Its button puts all of it on, and
/// is the only way out.
class UpdateCharEquipView : public CModalWindow {
public:
    explicit UpdateCharEquipView(const ItemList& items);

private:
    void putOn();

    ItemList m_items;
    std::shared_ptr<UpdateCharEquipFrame> m_frame = std::make_shared<UpdateCharEquipFrame>();
    std::deque<BagItemFrameProxy> m_icons;
};

}  // namespace kv
