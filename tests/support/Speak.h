#pragma once

#include <gtest/gtest.h>

#include "app/tables/GameTables.h"
#include "core/GameDefine.h"
#include "core/Language.h"
#include "platform/io/Device.h"

namespace kv {

/// From now on the game speaks this language, and so do its tables. None but Chinese can be left again.
inline void speak(const std::string& locale) {
    GameDefine::LOCALE = locale;
    if (locale == LOCALE_DEF::ZH_CN) return;
    ASSERT_TRUE(Language::readCatalogues(device().facts.packageFolder + "/res/" + locale).empty());
    ASSERT_TRUE(readGameTables(device().facts.packageFolder).empty());
}

}  // namespace kv
