/*
 * Shows one of three pictures as the ground of a row, and follows the list row it lies in. It
 * starts to listen when it comes onto the stage and stops when it leaves, so it can be moved to
 * another row. Outside a list it stays a plain or golden picture.
 */
#include "theme/RowPlate.h"

#include "platform/display/Button.h"
#include "platform/display/List.h"
#include "theme/Face.h"

namespace kv {

RowPlate::RowPlate() {
    showState();
    keep(on(EventType::ADDED_TO_STAGE, [this] { followRow(); }));
    keep(on(EventType::REMOVED_FROM_STAGE, [this] {
        m_row.endAll();
        // A finger may still be down, and its release would no longer be heard.
        setFilters({});
    }));
}

void RowPlate::setGolden(bool golden) {
    m_isGolden = golden;
    showState();
}

void RowPlate::followRow() {
    ListRow* row = nullptr;
    for (Node* node = parent(); node && !row; node = node->parent())
        row = dynamic_cast<ListRow*>(node);
    if (!row) return;
    const auto showChoice = [this, row] {
        m_isSelected = row->isSelected();
        showState();
    };
    // Ends what an earlier call listened to, so that nothing is answered twice.
    m_row.endAll();
    m_row += row->selectionShown.listen(showChoice);
    m_row += row->on(EventType::PRESS, [this](Event& event) {
        const bool isForButton = dynamic_cast<const Button*>(event.target.get());
        if (!isForButton) setFilters(pressedFilters(Face::NAVY));
    });
    for (const EventType end : {EventType::RELEASE, EventType::ROLL_OUT})
        m_row += row->on(end, [this] { setFilters({}); });
    // The signal tells only of later changes, so the present choice is read once here.
    showChoice();
}

// Selected goes before golden.
void RowPlate::showState() {
    setSource(ui(m_isSelected ? "public/row_selected.png"
                 : m_isGolden ? "public/row_golden.png"
                              : "public/row.png"));
}

}  // namespace kv
