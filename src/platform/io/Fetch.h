#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/base/Subscription.h"
#include "platform/base/Types.h"

namespace kv {

struct ByteRange {
    i64 first;
    i64 last;  ///< the last byte itself belongs to the range
};

/// Something to fetch: an http or https address, or the path of a file. A path that doesn't begin with "/"
/// lies in the application's package, and what follows a "?" in it is left out.
struct FetchRequest {
    using Fields = std::vector<std::pair<std::string, std::string>>;

    std::string address;
    Fields headers;
    /// Posts these as an ordinary form.
    std::optional<Fields> form;
    /// Asks for this part only. The answer is this part even from a server that sends the whole file.
    std::optional<ByteRange> range;
    /// An answer that is longer than this fails.
    i64 longest = 256 << 20;
    /// So many milliseconds without a byte, and it fails.
    i64 patience = 30'000;
};

struct FetchProgress {
    i64 loaded;
    i64 total;              ///< 0 when the server doesn't tell
    std::string_view body;  ///< what has arrived so far
};

struct FetchResult {
    std::string body;   ///< what had arrived, also of a failed fetch
    std::string error;  ///< for the log; empty when all went well
    int status = 0;     ///< the server's, when there was an answer; 400 and above is an error
    /// The address may not be fetched at all: trying again is no use.
    bool isRefused = false;

    explicit operator bool() const { return error.empty(); }
};

/// Fetches without ever holding a frame up. Nothing is reported inside this call; `atEnd` is called once in a
/// later turn, after at least one `atProgress` if it worked (the first with the first bytes of the body, or
/// with 0 of 0 for an empty file). When the subscription ends, the transfer stops and nothing more is
/// reported.
Subscription fetch(FetchRequest request, std::function<void(FetchResult)> atEnd,
                   std::function<void(const FetchProgress&)> atProgress = {});

/// The file on the device that an address means; nothing for one with a scheme, such as http.
std::optional<std::string> localFile(std::string_view address);
/// An http or https address, ready to be asked for: what may not stand in an address is encoded. Nothing for
/// any other text.
std::optional<std::string> webAddress(std::string_view text);

}  // namespace kv
