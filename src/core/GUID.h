#pragma once

#include <string>

namespace kv {

struct GUID {
    /// A new name for a device or a guest, such as "0A1B2C3D-0123-4567-89AB-0123456789AB". Nobody can guess
    /// it, since a guest logs in with nothing else.
    static std::string create();
};

}  // namespace kv
