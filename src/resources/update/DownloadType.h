#pragma once

namespace kv {

/// The two kinds of resource downloads.
namespace DownloadType {
inline constexpr const char* INIT = "init";      // the first installation, and what can be added to it
inline constexpr const char* UPDATE = "update";  // what has changed since, and what was damaged
}  // namespace DownloadType

}  // namespace kv
