#pragma once

#include <string>

namespace kv {

struct DecryptTool {
    /// The plain content of a resource file: some come from the server with two of their blocks exchanged.
    /// What is not such a file, or a damaged one, comes back as it is.
    static std::string decryptBytes(std::string file);
};

}  // namespace kv
