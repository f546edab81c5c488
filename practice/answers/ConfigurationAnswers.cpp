/*
 * Serves over HTTP the settings, version, server list and pages that a client fetches before it
 * logs in. `answerConfiguration` registers the paths once, and the handlers build their text on
 * each request from the server's options and ports. They hold the server by reference, so it must
 * outlive its HTTP part. Resource paths are added only if a resource folder is set.
 */
#include <fmt/format.h>

#include "core/Language.h"
#include "platform/io/Files.h"
#include "practice/PracticeServer.h"

namespace kv {

namespace {

std::string settingsFile(const std::string& settings) {
    return "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<server><client><settings>" + settings +
           "</settings></client></server>\n";
}

// The value goes in without escaping, so it must not contain characters that have a meaning in
// XML.
std::string element(const char* name, const auto& value) {
    return fmt::format("<{0}>{1}</{0}>", name, value);
}

// The `{cp}` and `{token}` in the addresses are no format fields here: they reach `fmt::format` as
// part of an argument, which it doesn't scan, and so arrive at the client unchanged.
std::string serverConfiguration(PracticeServer& server) {
    return settingsFile(
        element("serverIp", "127.0.0.1") + element("port", server.port(PracticeLink::Role::LOGIN)) +
        element("localeDefine", server.options().language) +
        element("resourceUrl", server.http().address("/resources/")) +
        element("appUpdateUrl", server.http().address("/update?channel={cp}")) +
        element("regionUrl", server.http().address("")) + element("iosAppInPurchase", 1) +
        element("androidIAB", 1) + element("chargeUrl", server.http().address("/recharge?token={token}")) +
        element("isShowGuestBtn", 1));
}

/// What the game opens in the player's browser.
std::string page(const char* text) {
    return fmt::format("<!doctype html><title>Korvenhale</title><h1>{}</h1>", text);
}

std::string serverList(PracticeServer& server) {
    std::string rows;
    // The regions share one login port, so a client has to name the id of the one it wants.
    // `isNew` is cast because fmt would write a bool as true or false instead of 1 or 0.
    for (const PracticeServer::Region& region : server.options().regions)
        rows +=
            fmt::format(R"(<server ip="127.0.0.1" port="{}" name="{}" sid="{}" isNew="{}"/>)",
                        server.port(PracticeLink::Role::LOGIN), _(region.name), region.id, int(region.isNew));
    return "<root><client><regions><servers>" + rows + "</servers></regions></client></root>\n";
}

/// Nothing when the list in the folder holds.
std::optional<std::string> updatesWithoutLast(PracticeServer& server, const std::string& quality) {
    if (!server.options().hidesLastUpdate) return std::nullopt;
    auto list = readFile(server.options().resources + "/" + quality + "/updateList.cub");
    // `rfind` finds the last entry. A list that has no entry is returned whole, and one that can't
    // be read stays empty.
    const auto last = list ? list->rfind("<update ") : std::string::npos;
    // The 2 takes the closing characters along: an entry from position 100 whose end mark is at
    // 140 loses 42 characters.
    if (last != std::string::npos) list->erase(last, list->find("/>", last) + 2 - last);
    return list;
}

}  // namespace

/// What the client asks before it logs in: where everything is, whether it is up to date, and its resources.
void answerConfiguration(PracticeServer& server) {
    server.http().serve("/server.cub", [&server](auto&) { return serverConfiguration(server); });
    server.http().serve("/version.com.pellomar.korvenhale.cub", [&server](auto&) {
        const std::string& version = server.options().newestVersion;
        return settingsFile(element("version_apk", version) + element("version_ios", version));
    });
    server.http().serve("/serverList.cub", [&server](auto&) { return serverList(server); });
    server.http().serve("/update", [](auto&) { return page("Here players would get the new version."); });
    server.http().serve("/recharge", [](auto&) { return page("Here players would buy diamonds."); });
    // The paths above work without a resource folder; those below would have nothing to serve.
    if (server.options().resources.empty()) return;
    server.http().serveFolder("/resources/", server.options().resources);
    // The client asks for translations without naming a language, so this path leads to the folder
    // of the one set in the options.
    server.http().serveFolder("/resources/res/mo/",
                              server.options().resources + "/mo/" + server.options().language);
    // `quality` is a string rather than a literal so that the paths can be joined with `+`. The
    // handler takes a copy, since it runs long after the loop variable is gone.
    for (const std::string quality : {"HD", "LOW"})
        server.http().serve("/resources/" + quality + "/updateList.cub",
                            [&server, quality](auto&) { return updatesWithoutLast(server, quality); });
}

}  // namespace kv
