#include "platform/base/ClassName.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace kv {

std::string classNameOf(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> text(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    const std::string full = text ? text.get() : type.name();
    const auto end = full.find('<');  // what a template is made for may have namespaces of its own
    const auto colon = full.rfind(':', end);
    return colon == std::string::npos ? full : full.substr(colon + 1);
}

}  // namespace kv
