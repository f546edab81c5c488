#pragma once

#include <algorithm>
#include <map>
#include <utility>
#include <vector>

#include "core/tables/Columns.h"

namespace pugi {
class xml_node;
}

namespace kv {

// The stores of the game tables. Each table is a class without instances: `init` fills it from the table's
// element, whose child elements are the rows, and replaces all that it held; who calls it needs ReadTable.h.
// A row struct lists its columns (see Columns.h) and tells its key:
//
//     struct TankStarTemplet {
//         u32 nTankId{}, nStar{};
//         KV_COLUMNS(nTankId, nStar)
//         auto key() const { return std::pair(nTankId, nStar); }
//     };
//
// Rows belong to the table and are only read. They stay valid until the table has been loaded twice more, so
// what is on screen while the tables are loaded again may go on reading; keep ids for longer.

/// One row for each key. Of two rows with the same key the later one stays.
template <class Row>
class KeyedTable {
public:
    using Key = decltype(std::declval<const Row&>().key());

    static void init(pugi::xml_node table);

    /// The row with this key, or nothing.
    static const Row* getTemplet(Key key) {
        const auto found = s_rows.find(key);
        return found == s_rows.end() ? nullptr : &found->second;
    }

    /// All rows by rising key.
    static std::vector<const Row*> getAllTemplet() {
        return select([](const Row&) { return true; });
    }

protected:
    /// Fills the table and shows `also` each row in file order, for what a table keeps besides its rows.
    static void fill(pugi::xml_node table, auto&& also);

    static std::vector<const Row*> select(auto&& isWanted) {
        std::vector<const Row*> rows;
        for (const auto& [key, row] : s_rows)
            if (isWanted(row)) rows.push_back(&row);
        return rows;
    }

    static inline std::map<Key, Row> s_rows, s_before;
};

/// Rows in file order, found by walking them: of two rows with the same key the earlier one is found.
template <class Row>
class ListedTable {
public:
    static void init(pugi::xml_node table);

    /// The first row with this key, or nothing.
    template <class... KeyPart>
    static const Row* getTemplet(KeyPart... part) {
        const decltype(std::declval<const Row&>().key()) key(part...);
        const auto found = std::ranges::find(s_rows, key, &Row::key);
        return found == s_rows.end() ? nullptr : &*found;
    }

    static const std::vector<Row>& getAllTemplet() { return s_rows; }

protected:
    static inline std::vector<Row> s_rows, s_before;
};

/// A list of rows for each key, in file order.
template <class Row>
class GroupedTable {
public:
    using Key = decltype(std::declval<const Row&>().key());

    static void init(pugi::xml_node table);

    /// The rows with this key, or nothing when there is none.
    static const std::vector<Row>* getTempletList(Key key) {
        const auto found = s_groups.find(key);
        return found == s_groups.end() ? nullptr : &found->second;
    }

protected:
    static inline std::map<Key, std::vector<Row>> s_groups, s_before;
};

}  // namespace kv
