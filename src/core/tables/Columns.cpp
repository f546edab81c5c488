/*
 * Finds the child elements of a table row and turns their texts into member values. ColumnNames
 * takes the element names from the KV_COLUMNS list, ColumnReader asks textOf for each in turn, and
 * the readColumn overload for the member's type converts what comes back. A text that is no number
 * raises no error but counts as 0.
 */
#include <charconv>
#include <cmath>
#include <cstring>

#include "core/CStringUtility.h"
#include "core/Language.h"
#include "core/tables/ReadTable.h"

namespace kv {
namespace {

template <class Number>
bool isWholly(std::string_view text, Number& number) {
    const auto end = text.data() + text.size();
    // std::from_chars skips no blanks and stops at the first foreign character, so the end must be
    // checked too: "12a" is refused.
    const auto read = std::from_chars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end;
}

f64 realNumber(std::string_view text) {
    f64 number = 0;
    // std::from_chars also reads "inf" and "nan", which count as 0 here.
    return isWholly(CStringUtility::trimmed(text), number) && std::isfinite(number) ? number : 0;
}

/// The whole part, wrapped to 32 bits.
u32 wholeNumber(std::string_view text) {
    i64 whole = 0;
    if (isWholly(text, whole)) return static_cast<u32>(whole);
    constexpr f64 RANGE = 4294967296.0;
    // Goes through i64 because turning a negative f64 into a u32 is undefined: "-1.5" becomes -1,
    // then 4294967295.
    return static_cast<u32>(static_cast<i64>(std::fmod(std::trunc(realNumber(text)), RANGE)));
}

}  // namespace

void readColumn(const char* text, u32& value) {
    value = wholeNumber(text);
}
void readColumn(const char* text, i32& value) {
    value = static_cast<i32>(wholeNumber(text));
}
void readColumn(const char* text, f64& value) {
    value = realNumber(text);
}
void readColumn(const char* text, bool& value) {
    value = realNumber(text) == 1;
}
void readColumn(const char* text, std::string& value) {
    value = text;
}
void readColumn(const char* text, std::vector<std::string>& value) {
    value.clear();
    const std::string_view all = text;
    for (std::size_t start = 0, comma = 0; comma != std::string_view::npos; start = comma + 1) {
        comma = all.find(',', start);
        // At the last entry comma is npos, and substr cuts the huge length down to the rest.
        value.emplace_back(all.substr(start, comma - start));
    }
}
void readColumn(const char* text, Translated column) {
    column.text = _(text);
}
void readColumn(const char* text, OnWhenZero column) {
    column.value = realNumber(text) == 0;
}

/// A column stands there as `member`, `tag(member)`, `as("element", member)` or `as("element", tag(member))`.
ColumnNames::ColumnNames(std::string_view list) {
    std::string name;
    int depth = 0;
    bool isInQuotes = false, isNamed = false;
    for (const char c : list) {
        if (c == '"') {
            isInQuotes = !isInQuotes;
            isNamed = true;
            if (isInQuotes) name.clear();
        } else if (isInQuotes) {
            name += c;
        } else if (c == ',' && depth == 0) {
            m_names.push_back(std::exchange(name, {}));
            isNamed = false;
        } else if (c == '(' || c == ')') {
            depth += c == '(' ? 1 : -1;
            // What stood before the bracket was a tag, not a name: "translated(szName)" starts
            // afresh and yields "szName".
            if (c == '(' && !isNamed) name.clear();
        } else if (c != ' ' && !isNamed) {
            name += c;
        }
    }
    m_names.push_back(name);
}

const char* ColumnReader::textOf(const char* name) {
    auto column = m_next;
    if (!column || std::strcmp(column.name(), name) != 0) column = m_row.child(name);
    if (column)
        m_next = column.next_sibling();
    else
        (m_missing += m_missing.empty() ? "" : " ") += name;
    // pugixml gives an empty text for a null column, so a missing one is read like an element
    // without text.
    return column.text().get();
}

}  // namespace kv
