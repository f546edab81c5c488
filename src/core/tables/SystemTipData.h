#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// How a system tip is shown. Only SHOW_ON_UI shows anything.
namespace SystemTipType {
inline constexpr i32 SHOW_ON_CHAT = 1;
inline constexpr i32 SHOW_ON_UI = 2;
inline constexpr i32 SHOW_ON_BATTLE = 4;
inline constexpr i32 SHOW_ON_BOX = 8;
}  // namespace SystemTipType

/// A text that the server asks for by its number. Each "%s" takes one argument.
struct SystemTipTemplate {
    i32 id{}, iType{};
    std::string szContent;

    KV_COLUMNS(as("iId", id), iType, translated(szContent))
    i32 key() const { return id; }
};
using SystemTipData = KeyedTable<SystemTipTemplate>;

}  // namespace kv
