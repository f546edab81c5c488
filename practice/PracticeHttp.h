#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "platform/base/Types.h"

namespace kv {

/// The HTTP servers of the game on one port: files to download, and query scripts.
class PracticeHttp {
public:
    /// 0 is any free port.
    explicit PracticeHttp(u16 port);
    ~PracticeHttp();

    /// 0 when the port could not be had.
    u16 port() const;
    /// "http://127.0.0.1:port" and this path.
    std::string address(const std::string& path) const;

    /// Offers the files in a folder below `path`, whole or in ranges. Of several folders that hold a file the
    /// one with the longest path gives it.
    void serveFolder(const std::string& path, const std::string& folder);

    /// Answers a path with what a script would print, or "not found". It gets the fields behind the "?" and
    /// those of a posted form, and is called in the turns of the clock: it may look at players.
    using Fields = std::map<std::string, std::string>;
    using Script = std::function<std::optional<std::string>(const Fields& fields)>;
    void serve(const std::string& path, Script script);

private:
    struct Server;
    std::unique_ptr<Server> m_server;
};

/// A whole number in a field.
u32 numberIn(const PracticeHttp::Fields& fields, const std::string& name, u32 otherwise = 0);

}  // namespace kv
