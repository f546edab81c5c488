/*
 * Finds the pictures of a tank part by the beginning of their names. Each public getter reads
 * table rows by id, builds a prefix from them and has it looked up in the shared pools, on the
 * sheets that the hull's row names. Engines and turrets go the same way, so both need a hull row
 * besides their own. An unknown id and a missing picture end alike, in a log line and an empty
 * list.
 */
#include "battle/scene/TankArt.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/ResPath.h"
#include "player/tables/LookTables.h"
#include "protocol/BattleCodes.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {
namespace {

constexpr const char* TANK_COMPONENT_EXHIBIT_RES_MODEL = "TankComponentExhibitResModel";

/// The frames whose names begin like this, on the first sheet of the hull that has any.
std::vector<Image> framesOf(const TankComponentExhibitTemplet& body, const std::string& prefix) {
    // Frames of several sheets are never put together: the search ends at the first sheet with a
    // match.
    for (const std::string& file : CStringUtility::parseSeparatorText(body.szImageFile))
        if (auto frames =
                ResourcesPools::instance().pictures(TankComponentExhibitResModel::sheetPath(file), prefix);
            !frames.empty())
            return frames;
    return {};
}

std::vector<Image> framesOf(const TankComponentExhibitTemplet& body, const std::string& prefix, i32 camp) {
    // A hull without red pictures falls back to its plain ones here.
    if (battle().colourCamp(camp) == CAMP_TYPE::CAMP_B)
        if (auto frames = framesOf(body, "red_" + prefix); !frames.empty()) return frames;
    return framesOf(body, prefix);
}

std::vector<Image> logged(std::vector<Image> frames, const char* complaint, u32 id) {
    if (frames.empty()) CLog::log(fmt::format("{}{}", complaint, id), TANK_COMPONENT_EXHIBIT_RES_MODEL);
    return frames;
}

}  // namespace

std::string TankComponentExhibitResModel::sheetPath(const std::string& file) {
    return ResPath::IMG_TANK_BODY_PATH + file;
}

i32 TankComponentExhibitResModel::directionIndex(f64 degrees) {
    // The remainder lies between -180 and 180, so the eighths run from -4 to 4, and adding 8 keeps
    // the modulo from going negative. 270 degrees become -90, then -2, then 6.
    const i32 eighths = static_cast<i32>(std::lround(std::remainder(degrees, 360) / 45));
    return (eighths + 8) % 8;
}

std::vector<Image> TankComponentExhibitResModel::getBodyImageList(u32 bodyId, f64 degrees, i32 camp) {
    const auto* body = TankComponentExhibitData::getTemplet(bodyId);
    std::vector<Image> frames;
    if (body) {
        const std::string& file = body->szImageFile;
        // The first sheet's name begins the frame names, even when the frames lie on a later
        // sheet.
        const std::string name = file.substr(0, file.find('|'));
        const i32 direction = directionIndex(degrees);
        frames = framesOf(*body, fmt::format("{}_{:02}_", name, direction), camp);
        // Names may carry the direction with two digits or one: for direction 2, "_02_" is tried
        // before "_2_".
        if (frames.empty()) frames = framesOf(*body, fmt::format("{}_{}_", name, direction), camp);
    }
    return logged(std::move(frames), "未找到对应的车身组件资源：", bodyId);
}

std::vector<Image> TankComponentExhibitResModel::getEngineImage(u32 engineId, f64 degrees, u32 bodyId) {
    const auto* engine = TankComponentExhibitData::getTemplet(engineId);
    const auto* body = TankComponentExhibitData::getTemplet(bodyId);
    std::vector<Image> frames;
    if (engine && body)
        frames = framesOf(*body, fmt::format("{}_{}_", engine->szImageFile, directionIndex(degrees)));
    return logged(std::move(frames), "未找到对应的引擎组件资源：", engineId);
}

std::vector<Image> TankComponentExhibitResModel::getCannonImageList(u32 bodyId, u32 cannonId, i32 camp) {
    const auto* cannon = TankComponentExhibitData::getTemplet(cannonId);
    const auto* body = TankComponentExhibitData::getTemplet(bodyId);
    std::vector<Image> frames;
    if (cannon && body) frames = framesOf(*body, cannon->szImageFile, camp);
    return logged(std::move(frames), "未找到对应的炮台组件资源：", cannonId);
}

}  // namespace kv
