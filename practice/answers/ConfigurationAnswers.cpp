#include <fmt/format.h>

#include "practice/PracticeServer.h"

namespace kv {

namespace {

std::string settingsFile(const std::string& settings) {
    return "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<server><client><settings>" + settings +
           "</settings></client></server>\n";
}

std::string element(const char* name, const auto& value) {
    return fmt::format("<{0}>{1}</{0}>", name, value);
}

std::string serverConfiguration(PracticeServer& server) {
    return settingsFile(
        element("serverIp", "127.0.0.1") + element("port", server.port(PracticeLink::Role::LOGIN)) +
        element("localeDefine", server.options().language) +
        element("resourceUrl", server.http().address("/resources/")) + element("isShowGuestBtn", 1));
}

}  // namespace

/// What the client asks before it logs in: where everything is, whether it is up to date, and its resources.
void answerConfiguration(PracticeServer& server) {
    server.http().serve("/server.cub", [&server](auto&) { return serverConfiguration(server); });
    server.http().serve("/version.com.pellomar.korvenhale.cub", [&server](auto&) {
        const std::string& version = server.options().newestVersion;
        return settingsFile(element("version_apk", version) + element("version_ios", version));
    });
    if (!server.options().resources.empty())
        server.http().serveFolder("/resources/", server.options().resources);
}

}  // namespace kv
