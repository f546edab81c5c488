#pragma once

#include <string>

namespace kv {

/// A folder for the files of this process alone, which goes with it. It is what `testing::TempDir()` gives.
const std::string& freshFolder();

}  // namespace kv
