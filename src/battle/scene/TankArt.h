#pragma once

#include <string>
#include <vector>

#include "platform/display/Texture.h"

namespace kv {

/// The frames of tanks. All that belongs to one tank lies on the sheets of its hull, which are loaded before
/// the battle: the hull and the engine in eight directions, clockwise from up, and the turret.
///
/// The tanks of camp B have red marks, where there are pictures for that: their names begin with "red_".
///
/// What isn't there gives an empty list, and a line in the log.
struct TankComponentExhibitResModel {
    /// The sheet of a hull. `szImageFile` of a hull names one or more, split at "|".
    static std::string sheetPath(const std::string& file);

    // Angles are degrees, clockwise from up; the nearest of the eight directions counts.
    static std::vector<Image> getBodyImageList(u32 bodyId, f64 degrees, i32 camp);
    static std::vector<Image> getEngineImage(u32 engineId, f64 degrees, u32 bodyId);
    static std::vector<Image> getCannonImageList(u32 bodyId, u32 cannonId, i32 camp);

    /// 0 for up, then clockwise to 7.
    static i32 directionIndex(f64 degrees);
};

}  // namespace kv
