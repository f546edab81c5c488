#pragma once

#include <pugixml.hpp>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// A login server that the player can choose: one region of the game.
struct serverListStruct {
    std::string ip;
    u32 port = 0;
    std::string name;
    u32 sid = 0;  ///< the region's id
    bool isNew = false;
};

/// All elements in the list of serverList.cub, whatever their names.
std::vector<serverListStruct> readServerList(pugi::xml_node list);

}  // namespace kv
