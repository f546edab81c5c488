#pragma once

#include <string>
#include <typeinfo>

namespace kv {

/// A class without its namespaces, as windows, skins and log lines name it: "ShopView".
std::string classNameOf(const std::type_info& type);

}  // namespace kv
