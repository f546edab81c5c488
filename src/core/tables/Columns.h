#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// Lists the columns of a row struct, once. Each column is an element named like its member, unless `as`
/// gives another name:
///
///     struct TankUpTemplet {
///         u32 nTankId{};
///         f64 iHp{};
///         std::string szName;
///         KV_COLUMNS(nTankId, as("fHp", iHp), translated(szName))
///     };
///
/// The type of the member says how the text becomes its value:
///
///     u32, i32                   whole part of the number, wrapped to 32 bits; 0 for anything else
///     f64                        the number
///     bool                       true exactly for 1
///     std::string                the text
///     std::vector<std::string>   the text split at ","; an empty text gives one empty entry
///
/// What else a table does to a row when it is loaded stands in a member `void loaded()`.
#define KV_COLUMNS(...)                               \
    void columns(auto&& column) {                     \
        static const ColumnNames NAMES(#__VA_ARGS__); \
        column(NAMES, __VA_ARGS__);                   \
    }

decltype(auto) as(const char*, auto&& column) {
    return std::forward<decltype(column)>(column);
}

/// A text that is shown in the player's language.
struct Translated {
    std::string& text;
};
inline Translated translated(std::string& text) {
    return {text};
}

/// A switch that is on when the column holds 0 or is missing.
struct OnWhenZero {
    bool& value;
};
inline OnWhenZero onWhenZero(bool& value) {
    return {value};
}

/// The element names in a KV_COLUMNS list.
class ColumnNames {
public:
    explicit ColumnNames(std::string_view list);
    const char* operator[](std::size_t column) const { return m_names[column].c_str(); }

private:
    std::vector<std::string> m_names;
};

void readColumn(const char* text, u32& value);
void readColumn(const char* text, i32& value);
void readColumn(const char* text, f64& value);
void readColumn(const char* text, bool& value);
void readColumn(const char* text, std::string& value);
void readColumn(const char* text, std::vector<std::string>& value);
void readColumn(const char* text, Translated column);
void readColumn(const char* text, OnWhenZero column);

}  // namespace kv
