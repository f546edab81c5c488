#pragma once

#include <nlohmann/json.hpp>
#include <vector>

namespace kv {

/// The objects of an array, made into rows. Nothing for anything else.
template <class Row>
std::vector<Row> rowsOf(const nlohmann::json& array) {
    std::vector<Row> rows;
    if (!array.is_array()) return rows;
    for (const auto& row : array)
        if (row.is_object()) rows.push_back(Row::fillData(row));
    return rows;
}

/// The same for an array that is a field of an object.
template <class Row>
std::vector<Row> rowsOf(const nlohmann::json& object, const char* field) {
    const auto array = object.find(field);
    return array == object.end() ? std::vector<Row>() : rowsOf<Row>(*array);
}

}  // namespace kv
