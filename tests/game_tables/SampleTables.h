/*
 * Reads a built table file into rows that map a column name to its text, for tests that check the
 * tables as data. sampleRows does the whole way: contentOf fetches the bytes, pugixml parses them,
 * and nested values are joined with commas, which split can take apart again.
 */
#pragma once

#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "app/tables/GameTables.h"
#include "core/CXmlTool.h"

namespace kv {

inline const std::string BUILT = KV_SOURCE_DIR "/build";

// A missing file fails the test but doesn't stop it; the caller then gets an empty text.
inline std::string contentOf(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    EXPECT_TRUE(file) << path << " is missing: build the target \"tables\"";
    return {std::istreambuf_iterator<char>(file), {}};
}

// Empty parts in the middle are kept, so "1,,2" gives three. An empty text gives none, and a
// separator at the end adds none.
inline std::vector<std::string> split(const std::string& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);)
        parts.push_back(part);
    return parts;
}

/// The rows of a table as they stand in its file: column to text.
using SampleRow = std::map<std::string, std::string>;

inline std::vector<SampleRow> sampleRows(const std::string& table) {
    pugi::xml_document document;
    EXPECT_TRUE(document.load_string(contentOf(BUILT + "/app/res/zh_CN/xml/" + table + ".xml").c_str()));
    std::vector<SampleRow> rows;
    for (const auto element : CXmlTool::cutRoot(document.document_element())) {
        SampleRow& row = rows.emplace_back();
        // Attributes and child elements share one row; a child with the name of an attribute
        // replaces its value.
        for (const auto attribute : element.attributes())
            row[attribute.name()] = attribute.value();
        for (const auto column : element) {
            // A column holding two elements with 5 and 7 becomes "5,7". The comma is left out
            // while the text is still empty.
            std::string& text = row[column.name()] = column.text().get();
            for (const auto one : column.select_nodes("*"))
                text += std::string(text.empty() ? "" : ",") + one.node().text().get();
        }
    }
    // Loops over an empty table would check nothing and pass, so it counts as a failure here.
    EXPECT_FALSE(rows.empty()) << table;
    return rows;
}

}  // namespace kv
