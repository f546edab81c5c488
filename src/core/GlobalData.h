#pragma once

#include <string>

#include "platform/base/Signal.h"
#include "platform/base/Types.h"

namespace kv {

/// Where the resources lie, and what the server's configuration has switched on. Set at start-up, read
/// everywhere.
struct GlobalData {
    // The stage in pixels.
    static inline i32 stageWidth = 1920, stageHeight = 1080;
    /// Of the battle map and all that is on it; set before each battle.
    static inline f64 scaleInBattle = 1;

    /// False while developing: everything comes from the application package and nothing is downloaded.
    static bool resourceMode();
    /// The quality of the downloaded resources: GameDefine::RES_MODE_HD or RES_MODE_NOR.
    static inline std::string localResourceMode = "HD";
    /// With the low quality, battles draw reduced pictures and leave effects out.
    static inline bool isLowRAMMode = false;
    /// The file directly below the root folder that remembers the quality.
    static constexpr const char* resourceModeFile = "ResMode.cub";

    // Folders on the device. The root is set at start-up, the others follow from the quality.
    static inline std::string localResourceRootFolder;
    static inline std::string localResourceFolderName;
    static inline std::string localResourceTable;
    static inline std::string localResourceFileTable;

    // Folders on the resource server. The first holds server.cub; the others follow from the second.
    static inline std::string serverCubUrl;
    static inline std::string serverResourceUrl = "https://resources.korvenhale.example/";
    static inline std::string serverResourcePath = serverResourceUrl;
    static inline std::string serverInstallPackerPath = serverResourcePath + "InstallPacker/";
    static inline std::string serverInstallPackerTablePath = serverInstallPackerPath + "PackerTable/";
    static inline std::string serverUpdatePackerPath = serverResourcePath + "UpdatePacker/";

    /// The login server that the configuration names: the player may choose another one.
    static inline std::string loginServerIP;
    static inline i32 loginServerPort = 0;

    /// The server's configuration has named the resource server. The quality is "" before the first choice.
    static void useResourceServer(const std::string& url, const std::string& mode);
    /// Switches all folders, and with them ResPath, to the resources of a quality.
    static void useResourceMode(const std::string& mode);

    // Switches of the server's configuration.
    static inline bool iosAppInPurchase = false;
    static inline bool androidIAB = false;
    static inline bool androidFuncBlock = false;
    /// Paid functions are hidden on this device.
    static bool isBlockFunc();
    static inline bool closeRegister = false;
    static inline bool isUseDAT = false;  // game tables come packed in one file
};

/// The size of the stage in the units of the design, which is 1920 x 1080 and always fits in.
struct Define {
    static inline i32 gameWidth = 1920, gameHeight = 1080;
    static inline f64 scale = 1;

    /// The stage has got this size: at start-up, and when a desktop window is resized.
    static void setStageSize(i32 width, i32 height);
    /// After each change. What `GUITools` has placed has followed already, or is about to.
    static inline Signal<> resized;
};

}  // namespace kv
