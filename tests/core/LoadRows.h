#pragma once

#include <gtest/gtest.h>
#include <string>

#include "core/tables/ReadTable.h"

namespace kv {

/// Fills a table from the XML of its rows.
template <class Table>
void loadRows(const std::string& rows) {
    pugi::xml_document document;
    ASSERT_TRUE(document.load_string(("<Sample>" + rows + "</Sample>").c_str()));
    Table::init(document.first_child());
}

}  // namespace kv
