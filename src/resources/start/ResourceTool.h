#pragma once

#include <string>

namespace kv {

/// The quality of the resources, which the player chooses: GameDefine::RES_MODE_HD or RES_MODE_NOR.
struct ResourceTool {
    /// The stored choice; "" before the first one.
    static std::string getResourceMode();
    /// Stores the choice, and then sends RESOURCE_MODE_COMPLETE. If the device refuses, it holds for this
    /// run.
    static void setResourceMode(const std::string& mode);
    /// As the player reads it.
    static std::string getResourceModeName();
    /// Turns all folders to the stored choice. Changes nothing before the first one.
    static void resetResourceUrlPath();

    /// Goes behind the addresses of configuration files: caches answer for a minute at most.
    static std::string getRandomVersion();
};

}  // namespace kv
