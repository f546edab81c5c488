/*
 * Works out the resource folders and the scale of the stage, and stores them in static fields. The
 * root folder has to be set before useResourceMode, which builds the local paths from it at that
 * moment and doesn't follow later changes. It also passes the stored server address on to
 * useResourceServer, so that the local and the server paths name the same quality.
 */
#include "core/GlobalData.h"

#include <algorithm>

#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "platform/io/Device.h"

namespace kv {

bool GlobalData::resourceMode() {
    return !device().facts.isDevelopment;
}

bool GlobalData::isBlockFunc() {
    return (device().facts.isDevelopment || CCapabilities::isAndroid()) && androidFuncBlock;
}

void GlobalData::useResourceServer(const std::string& url, const std::string& mode) {
    serverResourceUrl = url;
    // The url has to end in a slash, since the mode is appended to it directly.
    serverResourcePath = url + mode + "/";
    serverInstallPackerPath = serverResourcePath + "InstallPacker/";
    serverInstallPackerTablePath = serverInstallPackerPath + "PackerTable/";
    serverUpdatePackerPath = serverResourcePath + "UpdatePacker/";
}

void GlobalData::useResourceMode(const std::string& mode) {
    localResourceMode = mode;
    localResourceFolderName = localResourceRootFolder + "/" + mode + "/KorvenhaleRes/";
    localResourceTable = localResourceFolderName + "res/zh_CN/ResourceTable/";
    localResourceFileTable = localResourceTable + "fileTable/";
    isLowRAMMode = mode == GameDefine::RES_MODE_NOR;
    useResourceServer(serverResourceUrl, mode);
    ResPath::RES_PATH = localResourceFolderName + "res/zh_CN/";
}

void Define::setStageSize(i32 width, i32 height) {
    GlobalData::stageWidth = width;
    GlobalData::stageHeight = height;
    gameWidth = std::max(width, GameDefine::GAME_WIDTH);
    gameHeight = std::max(height, GameDefine::GAME_HEIGHT);
    // The smaller ratio wins, so that the whole design fits: for a design of 1920 x 1080, a stage
    // of 1280 x 960 gives min(0.667, 0.889) = 0.667.
    scale = std::min(f64(width) / GameDefine::GAME_WIDTH, f64(height) / GameDefine::GAME_HEIGHT);
    resized.send();
}

}  // namespace kv
