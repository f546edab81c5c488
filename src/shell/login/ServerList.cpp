/*
 * Turns the child elements of a list node into server records, in document order; text and
 * comments in between are skipped, and a missing attribute gives an empty string, 0 or false.
 */
#include "shell/login/ServerList.h"

namespace kv {

std::vector<serverListStruct> readServerList(pugi::xml_node list) {
    std::vector<serverListStruct> servers;
    for (const pugi::xml_node server : list.children()) {
        if (server.type() != pugi::node_element) continue;
        servers.push_back({.ip = server.attribute("ip").value(),
                           .port = server.attribute("port").as_uint(),
                           .name = server.attribute("name").value(),
                           .sid = server.attribute("sid").as_uint(),
                           .isNew = server.attribute("isNew").as_int() == 1});
    }
    return servers;
}

}  // namespace kv
