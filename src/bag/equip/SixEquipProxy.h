#pragma once

#include <deque>
#include <vector>

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// One equipment slot of a tank: the piece that it wears, the one that could be put on, or nothing. A tap
/// opens the window about that piece.
class EquipImageGridProxy : public IRelease {
public:
    struct Cell {
        std::shared_ptr<C2DImage> image;
        std::shared_ptr<C2DImage> plus = nullptr;  ///< lies over it, and marks what could be put on
        std::shared_ptr<Label> desc = nullptr;     ///< says it in words
        std::shared_ptr<Node> whole = nullptr;     ///< what a finger sees pressed, where the image isn't all
    };
    EquipImageGridProxy(Cell cell, bool isShowIconWhenNull);
    void release() override { m_taps.end(); }
    void setEquip(u32 itemId, const std::string& tankUuid, i32 slot);

private:
    void show(const std::string& picture, bool isGrey, const std::string& mark = "");
    void describe(const std::string& text, Colour colour);
    void openInfo() const;

    Cell m_cell;
    bool m_isShowIconWhenNull;
    u32 m_itemId = 0;
    std::string m_tankUuid;
    i32 m_equipSlot = 0;
    Subscription m_taps;
};

/// The six equipment slots of a tank, always up to date:
///
///     SixEquipProxy m_equipment{{{m_frame->imgEquip1, m_frame->imgPlus1, m_frame->lblDesc1}, ...}, true};
///     m_equipment.setTank(tank->m_tankUuid);
///
/// Rows of a list have the pictures alone. With `isShowIconWhenNull`, a slot that can't be filled yet shows
/// in grey what belongs there.
class SixEquipProxy : public IRelease {
public:
    SixEquipProxy(const std::vector<EquipImageGridProxy::Cell>& cells, bool isShowIconWhenNull);
    void release() override;
    void setTank(const std::string& tankUuid);

private:
    void refresh() { setTank(std::string(m_tankUuid)); }

    std::string m_tankUuid;
    std::deque<EquipImageGridProxy> m_arrEquipProxy;
    Subscriptions m_bag, m_tanks;
};

}  // namespace kv
