#pragma once

#include <pugixml.hpp>

#include "core/tables/GameTable.h"
#include "platform/base/Log.h"

// How the game tables are filled: for those who load them.

namespace kv {

/// Fills a row from its element. Columns are found by name; those that stand in the order of the list cost no
/// search.
class ColumnReader {
public:
    explicit ColumnReader(pugi::xml_node row) : m_row(row), m_next(row.first_child()) {}

    void operator()(const ColumnNames& names, auto&&... column) {
        std::size_t i = 0;
        (readColumn(textOf(names[i++]), column), ...);
    }

    /// Names of the columns that the row does not have, joined by blanks.
    const std::string& missing() const { return m_missing; }

private:
    const char* textOf(const char* name);

    pugi::xml_node m_row, m_next;
    std::string m_missing;
};

/// Calls `take` with each row of a table's element, in file order. A column that the first row lacks is
/// logged: its values are 0 or empty.
template <class Row>
void readRows(pugi::xml_node table, auto&& take) {
    bool isFirst = true;
    for (const auto element : table.children()) {
        if (element.type() != pugi::node_element) continue;
        Row row;
        if constexpr (requires { row.read(element); }) {
            row.read(element);
        } else {
            ColumnReader column(element);
            row.columns(column);
            if (std::exchange(isFirst, false) && !column.missing().empty())
                logLine("game table {}: no column {}", table.name(), column.missing());
        }
        if constexpr (requires { row.loaded(); }) row.loaded();
        take(std::move(row));
    }
}

template <class Row>
void KeyedTable<Row>::fill(pugi::xml_node table, auto&& also) {
    s_before = std::exchange(s_rows, {});
    std::size_t number = 0;
    readRows<Row>(table, [&](Row row) {
        ++number;
        also(std::as_const(row));
        const auto key = row.key();
        if (!s_rows.insert_or_assign(key, std::move(row)).second)
            logLine("game table {}: row {} has the key of an earlier one", table.name(), number);
    });
}

template <class Row>
void KeyedTable<Row>::init(pugi::xml_node table) {
    fill(table, [](const Row&) {});
}

template <class Row>
void ListedTable<Row>::init(pugi::xml_node table) {
    s_before = std::exchange(s_rows, {});
    readRows<Row>(table, [](Row row) { s_rows.push_back(std::move(row)); });
}

template <class Row>
void GroupedTable<Row>::init(pugi::xml_node table) {
    s_before = std::exchange(s_groups, {});
    readRows<Row>(table, [](Row row) { s_groups[row.key()].push_back(std::move(row)); });
}

}  // namespace kv
