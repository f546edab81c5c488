#pragma once

#include "platform/display/Geometry.h"
#include "theme/Face.h"

namespace kv {

/// What a tab, a radio button or a check box looks like. Pictures are files of the interface, see `ui`.
struct ToggleLook {
    enum class Kind : u8 {
        TAB,     // one picture or the other
        SWITCH,  // the same; it darkens while a finger switches it on
        MARK,    // the second picture is a mark on the first; the caption stands beside them
    };

    Size size;
    const char* picture;
    const char* selectedPicture;
    Face face = Face::RESTING, selectedFace = Face::BLUE;
    double disabledAlpha = 0.5;  // at 0 a tab vanishes while it can't be used, but for its caption
    Kind kind = Kind::TAB;
};

// Tabs.
inline constexpr ToggleLook RadioButtonNoDotSkin{
    {248, 88}, "public/tab1_1_1.png", "public/tab1_1_2.png", Face::RESTING, Face::BLUE};
inline constexpr ToggleLook RadioButton_6_2{{295, 60}, "public/Btn_6_2.png", "public/Btn_6_2_selected.png",
                                            Face::ICE, Face::GOLD,           0};
inline constexpr ToggleLook RadioButtonChatChannel{
    {164, 74}, "chat/btn_unselect.png", "chat/btn_select.png", Face::RESTING, Face::BLUE, 0};
/// Beneath each other at the side of a window.
inline constexpr ToggleLook TabSide{
    {300, 110}, "public/tab_side.png", "public/tab_side_selected.png", Face::RESTING, Face::BLUE};
// The difficulties of the campaign.
inline constexpr ToggleLook RadioButtonInstanceEasy{
    {228, 80}, "public/blank.png", "instance/btnEasy.png", Face::RESTING, Face::GREEN};
inline constexpr ToggleLook RadioButtonInstanceDiffcult{
    {245, 80}, "public/blank.png", "instance/btnDiffcult.png", Face::RESTING, Face::GOLD, 0};
inline constexpr ToggleLook RadioButtonInstanceHero{{213, 80},     "public/blank.png", "instance/btnHero.png",
                                                    Face::RESTING, Face::VIOLET,       0};

// One of several answers, and yes or no.
inline constexpr ToggleLook RadioButton1_1{.size = {51, 51},
                                           .picture = "public/radio1_1.png",
                                           .selectedPicture = "public/radio1_2.png",
                                           .face = Face::PANEL,
                                           .selectedFace = Face::PANEL,
                                           .kind = ToggleLook::Kind::MARK};
inline constexpr ToggleLook CheckBoxTick{.size = {64, 64},
                                         .picture = "public/check_off.png",
                                         .selectedPicture = "public/check_on.png",
                                         .face = Face::PANEL,
                                         .selectedFace = Face::PANEL,
                                         .kind = ToggleLook::Kind::MARK};
/// A switch that is selected while it is off.
inline constexpr ToggleLook CheckBoxSkin1{.size = {160, 64},
                                          .picture = "public/switch2_1.png",
                                          .selectedPicture = "public/switch2_2.png",
                                          .kind = ToggleLook::Kind::SWITCH};

}  // namespace kv
