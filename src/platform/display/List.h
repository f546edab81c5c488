#pragma once

#include <any>
#include <functional>
#include <vector>

#include "platform/display/Layout.h"
#include "platform/display/Scroller.h"

namespace kv {

/// One row of a list. It is used again for other items as the list scrolls, so `fill` must set all that it
/// shows.
class ListRow : public Layout {
public:
    int index() const { return m_index; }
    bool isSelected() const { return m_selected; }
    /// It is selected, or no longer, or shows another item. For what lies in the row: `selectionChanged` is
    /// its own way to hear of it.
    Signal<> selectionShown;

protected:
    ListRow() = default;
    ListRow(double width, double height) : Layout(width, height) {}
    /// A tap beside the pictures and texts of a row is a tap on the row.
    bool hits(Point point) const override { return box().contains(point); }
    virtual void fill(const std::any& item) = 0;
    virtual void selectionChanged() {}

private:
    friend class List;
    void showSelection(bool selected);
    int m_index = -1;
    bool m_selected = false;
};

/// The same, for items of one type. Anything else leaves the row as it is.
template <class Item>
class RowOf : public ListRow {
protected:
    using ListRow::ListRow;
    virtual void show(const Item& item) = 0;

private:
    void fill(const std::any& item) final {
        if (const Item* known = std::any_cast<Item>(&item)) show(*known);
    }
};

/// Items under each other, beside each other, or in several columns. Only the rows that can be seen exist.
/// Its edges fade where more follows.
///
/// A tap selects a row before the row itself hears of the tap. CHANGE tells that the player selected another
/// one; UPDATE_COMPLETE that new items have been laid out.
class List : public Scroller {
public:
    explicit List(Direction direction = Direction::VERTICAL);

    /// What makes a row. All rows have the size of the first one.
    template <class Row, class... Args>
    void setRow(Args... args) {
        setFactory([args...] { return std::make_shared<Row>(args...); });
    }
    void setFactory(std::function<std::shared_ptr<ListRow>()> make);
    void setGap(double gap);
    /// How many rows lie side by side across the scrolling direction.
    void setColumns(int columns);

    /// Puts other items in place of the present ones. Position and selection stay as far as they still fit,
    /// and so do the rows: a button that is being pressed still hears of its tap.
    template <class Item>
    void setItems(const std::vector<Item>& items) {
        replaceItems(std::vector<std::any>(items.begin(), items.end()));
    }
    void addItem(std::any item);
    void clear() { replaceItems({}); }
    /// What stands in the middle where there are no items. It waits until somebody has set them: before,
    /// nobody knows.
    void setNote(std::shared_ptr<Node> note);
    int itemCount() const { return int(m_items.size()); }
    const std::any& item(int index) const { return m_items[std::size_t(index)]; }

    /// -1 where none is selected.
    int selectedIndex() const { return m_selected; }
    void select(int index);
    void setSelectable(bool selectable) { m_selectable = selectable; }
    /// Does nothing where there is no such row.
    void revealItem(int index);
    /// The row that shows the item now, if it can be seen.
    std::shared_ptr<ListRow> row(int index) const;

protected:
    void arrange() override;
    void positionChanged() override { showRows(); }

private:
    void replaceItems(std::vector<std::any> items);
    /// The shown rows are filled and placed anew with the next layout, each where it is.
    void refill();
    void itemsChanged();
    void showRows();
    void fillRow(ListRow& row, int index);
    std::shared_ptr<ListRow> takeRow();
    Rect placeOf(int index) const;
    void selectTapped(const Event& tap);

    std::function<std::shared_ptr<ListRow>()> m_make;
    std::vector<std::any> m_items;
    std::vector<std::shared_ptr<ListRow>> m_shown, m_spare;
    std::shared_ptr<Node> m_note;
    Size m_rowSize;
    double m_gap = 0;
    int m_columns = 1;
    bool m_isHorizontal;
    bool m_selectable = true, m_isStale = false;
    int m_selected = -1;
    Subscription m_taps;
};

}  // namespace kv
