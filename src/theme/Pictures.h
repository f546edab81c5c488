#pragma once

#include <string>
#include <string_view>

#include "platform/display/Shapes.h"

namespace kv {

/// A picture of the interface. These come with the application, so a screen is complete as soon as it exists:
///
///     part<C2DImage>(ui("public/row.png")).sized(900, 96)
inline std::string ui(std::string_view file) {
    return std::string("res/zh_CN/UI/ui_1920x1080/").append(file);
}

/// Any picture: one of the interface, or a file below ResPath. Frames and bars stretch without spoiling their
/// corners.
using C2DImage = Picture;
using C2DBitmapImage = Picture;

}  // namespace kv
