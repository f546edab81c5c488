#pragma once

#include "platform/display/List.h"
#include "platform/motion/SmallMotions.h"
#include "player/TankInstanceModel.h"

namespace kv {

/// A tank that was chosen comes to its stand: from its row in the list, if that is seen there.
template <class Row>
void bringTank(const std::shared_ptr<Node>& stand, const List& list, const std::string& uuid) {
    for (int i = 0; i < list.itemCount(); ++i) {
        const auto row = std::dynamic_pointer_cast<Row>(list.row(i));
        if (row && row->tank() && row->tank()->m_tankUuid == uuid) return arrive(stand, *row);
    }
    land(stand);
}

}  // namespace kv
