/*
 * Shows many items with few rows, which are filled again with other items as the list scrolls.
 * Changes of items, gap or columns set the size of the content and ask for a layout. Both arrange
 * and a change of position lead to showRows, which takes back rows out of view, refills stale ones
 * and adds the missing ones. Rows wait in m_spare while they aren't in m_shown. The factory has to
 * be set before any row can appear, as it also yields the row size from which all places are
 * reckoned.
 */
#include "platform/display/List.h"

#include "platform/display/Stage.h"

namespace kv {

void ListRow::showSelection(bool selected) {
    // Set first, so that selectionChanged and the listeners read the new value.
    m_selected = selected;
    selectionChanged();
    selectionShown.send();
}

List::List(Direction direction) : Scroller(direction), m_isHorizontal(direction == Direction::HORIZONTAL) {
    constexpr double FADING = 48;
    setFadingEdges(FADING);
    setContent(std::make_shared<Node>());
    // When REMOVED_FROM_STAGE arrives, the node no longer knows its old stage, so the subscription
    // is kept to end the listening.
    keep(on(EventType::ADDED_TO_STAGE,
            [this] { m_taps = stage()->beforeTap.listen([this](Event& tap) { selectTapped(tap); }); }));
    keep(on(EventType::REMOVED_FROM_STAGE, [this] { m_taps.end(); }));
}

void List::setFactory(std::function<std::shared_ptr<ListRow>()> make) {
    m_make = std::move(make);
    for (const auto& row : m_shown)
        row->removeFromParent();
    m_shown.clear();
    // One row is made right away to learn the size, then serves as the first spare. Rows of the
    // former factory are all let go.
    m_spare = {m_make()};
    m_rowSize = {m_spare.front()->width(), m_spare.front()->height()};
    itemsChanged();
}

void List::setGap(double gap) {
    m_gap = gap;
    refill();
}

void List::setColumns(int columns) {
    // placeOf and itemsChanged divide by this, so it can't be 0.
    m_columns = std::max(1, columns);
    refill();
}

void List::replaceItems(std::vector<std::any> items) {
    m_items = std::move(items);
    if (m_note) m_note->setVisible(m_items.empty());
    // The selection is an index: it stays at its position even if another item stands there now.
    // No CHANGE is sent when it is dropped.
    if (m_selected >= itemCount()) m_selected = -1;
    refill();
}

void List::refill() {
    m_isStale = true;
    itemsChanged();
}

void List::addItem(std::any item) {
    m_items.push_back(std::move(item));
    if (m_note) m_note->setVisible(false);
    // The items before it keep their places, so the shown rows needn't be refilled.
    itemsChanged();
}

void List::setNote(std::shared_ptr<Node> note) {
    m_note = std::move(note);
    m_note->setAnchors({.centreX = 0, .centreY = 0});
    m_note->setTouch(Touch::NONE);
    m_note->setVisible(false);
    add(m_note);
}

Rect List::placeOf(int index) const {
    const double along = index / m_columns, across = index % m_columns;
    const double x = (m_isHorizontal ? along : across) * (m_rowSize.width + m_gap);
    const double y = (m_isHorizontal ? across : along) * (m_rowSize.height + m_gap);
    return {x, y, m_rowSize.width, m_rowSize.height};
}

void List::itemsChanged() {
    // 7 items in 3 columns make 3 lines. The end is taken from index 8, the last place of a full
    // line, so a short last line doesn't make the content narrower.
    const int lines = (itemCount() + m_columns - 1) / m_columns;
    const Rect last = placeOf(std::max(0, lines - 1) * m_columns + m_columns - 1);
    content()->setSize(lines ? last.right() : 0, lines ? last.bottom() : 0);
    invalidateLayout();
    if (!stage()) return;
    stage()->afterLayout([weak = weak_from_this()] {
        if (const auto list = weak.lock()) list->dispatch(EventType::UPDATE_COMPLETE);
    });
}

void List::arrange() {
    Scroller::arrange();
    showRows();
}

void List::showRows() {
    if (!m_make) return;
    const Rect view{scrollPosition().x, scrollPosition().y, width(), height()};
    const auto isSeen = [&](int index) {
        return index < itemCount() && !placeOf(index).cutTo(view).isEmpty();
    };

    // Rows whose item no longer exists go here too. This must come before the refill, which reads
    // m_items without a check.
    std::erase_if(m_shown, [&](const std::shared_ptr<ListRow>& each) {
        if (isSeen(each->m_index)) return false;
        each->removeFromParent();
        each->m_index = -1;
        m_spare.push_back(each);
        return true;
    });
    // Filling runs the row's own code, so the loop walks a copy in case m_shown changes.
    if (std::exchange(m_isStale, false))
        for (const auto& each : std::vector(m_shown))
            fillRow(*each, each->m_index);

    const double step = m_isHorizontal ? m_rowSize.width + m_gap : m_rowSize.height + m_gap;
    if (step <= 0) return;
    const double from = m_isHorizontal ? view.x : view.y, room = m_isHorizontal ? view.width : view.height;
    const int first = std::max(0, int(from / step)) * m_columns;
    const int last = std::min(itemCount(), (int((from + room) / step) + 1) * m_columns);
    for (int index = first; index < last; ++index) {
        // Skips a line of which only the gap is in view, and items that have a row already.
        if (!isSeen(index) || row(index)) continue;
        const auto added = takeRow();
        fillRow(*added, index);
        m_shown.push_back(added);
        content()->add(added);
    }
}

std::shared_ptr<ListRow> List::takeRow() {
    if (m_spare.empty()) return m_make();
    auto spare = m_spare.back();
    m_spare.pop_back();
    return spare;
}

void List::fillRow(ListRow& row, int index) {
    const Rect place = placeOf(index);
    row.setPosition(place.x, place.y);
    // Set before fill, so that the row can read its index there. The selection is shown last, even
    // if it is the same, as the row may now hold another item.
    row.m_index = index;
    row.fill(m_items[std::size_t(index)]);
    row.showSelection(index == m_selected);
}

std::shared_ptr<ListRow> List::row(int index) const {
    for (const auto& each : m_shown)
        if (each->m_index == index) return each;
    return nullptr;
}

void List::select(int index) {
    // An index outside the list selects nothing. CHANGE isn't sent from here, only for taps.
    m_selected = index >= 0 && index < itemCount() ? index : -1;
    for (const auto& each : m_shown) {
        const bool isSelected = each->m_index == m_selected;
        if (each->m_selected != isSelected) each->showSelection(isSelected);
    }
}

void List::revealItem(int index) {
    if (index >= 0 && index < itemCount()) reveal(placeOf(index));
}

void List::selectTapped(const Event& tap) {
    if (!m_selectable) return;
    for (const auto& each : std::vector(m_shown)) {
        if (!each->contains(tap.target.get()) || each->m_index == m_selected) continue;
        // Selects before the event goes out, so that listeners read the new index. A tap on the
        // selected row sends nothing.
        select(each->m_index);
        return dispatch(EventType::CHANGE);
    }
}

}  // namespace kv
