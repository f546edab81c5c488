#pragma once

#include "theme/Pictures.h"

namespace kv {

/// The ground of a row: the first thing in it.
///
///     part<RowPlate>().filling()
///
/// In the row of a list it shows by itself that the row is selected, and that a finger is on it. Where a
/// choice means nothing, `list->setSelectable(false)` says so.
class RowPlate : public Picture {
public:
    RowPlate();
    /// A reward waits here, or one of the best stands here.
    void setGolden(bool golden);

private:
    void followRow();
    void showState();

    bool m_isGolden = false, m_isSelected = false;
    Subscriptions m_row;
};

}  // namespace kv
