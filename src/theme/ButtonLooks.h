/*
 * Constant looks that tie a button's picture to its measurements and to the face its caption is
 * coloured for. A look is plain data: C2DButton's constructor takes one and hands it to its
 * PictureSkin. The entries are aggregates, filled either by position or by member name, so the
 * order of the members in ButtonLook is part of what each entry means. They are built at compile
 * time, and `inline` lets many source files include them while sharing one object each.
 */
#pragma once

#include <optional>

#include "platform/display/Geometry.h"
#include "theme/Face.h"

namespace kv {

/// What a button looks like. Pictures are files of the interface, see `ui`.
struct ButtonLook {
    // First because the short entries fill the members by position: size, picture, face,
    // captionMargin. A member put in between would shift their values. Entries with names must
    // keep this order too, or they don't compile.
    Size size;
    // Null means that the button has no picture of its own, as in ButtonSkin1_17_2.
    const char* picture = nullptr;
    Face face = Face::SIGN;
    // Empty is not the same as 0: it says that the look names no margin, while 0 would let the
    // caption reach the edges.
    std::optional<double> captionMargin = {};  // at the left and the right
    // Lets several buttons share one background: Btn_setting and the two shop page buttons differ
    // in their sign, not in their picture.
    const char* sign = nullptr;                // a second picture over the first
    // C2DButton::setEnabled lays its grey filter over the button whether or not this is set.
    const char* disabledPicture = nullptr;     // in place of the first
    std::optional<Size> disabledSize = {};
    // Counted inwards from the edge: with a height of 100 and iconBottom 10, the icon's room ends
    // at 90. A negative value reaches beyond the button: a width of 180 and iconRight -100 end at
    // 280.
    double iconBottom = 0, iconRight = 0;  // how far the icon's room ends before the button does
    // One picture can serve both directions, as for the two page buttons.
    bool isMirrored = false;
    bool pressesIcon = false;  // a pressed button darkens its icon too
};

// Buttons for captions.
inline constexpr ButtonLook Btn_180_75_blue{{180, 75}, "public/Btn_180_75_blue.png", Face::BLUE};
// As large as the blue one, so a layout can change between them without moving anything.
inline constexpr ButtonLook Btn_180_75_green{{180, 75}, "public/Btn_180_75_green.png", Face::GREEN};
inline constexpr ButtonLook Btn_223_83_green{{223, 83}, "public/Btn_223_83_green.png", Face::GREEN};
inline constexpr ButtonLook Btn_2_1{{256, 98}, "public/Btn_2_1.png", Face::BLUE};
inline constexpr ButtonLook Btn_2_2{{282, 102}, "public/Btn_2_2.png", Face::GOLD};
// The fourth value is captionMargin. 72 on both sides of 422 leave 278 for the caption.
inline constexpr ButtonLook Btn_2_3{{422, 140}, "public/Btn_2_3.png", Face::GOLD, 72};
inline constexpr ButtonLook Btn_2_4{{282, 102}, "public/Btn_2_4.png", Face::GREEN};
// Written with names because it skips captionMargin and sign, which a list by position would have
// to fill first.
inline constexpr ButtonLook Btn_2_5{.size = {86, 82},
                                    .picture = "public/Btn_2_5.png",
                                    .face = Face::BLUE,
                                    .disabledPicture = "public/Btn_2_5_1.png"};
inline constexpr ButtonLook Btn_2_6{{282, 102}, "public/Btn_2_6.png", Face::BLUE};
inline constexpr ButtonLook Btn_2_7{{422, 140}, "public/Btn_2_7.png", Face::GREEN, 72};
inline constexpr ButtonLook Btn_2_8{{255, 97}, "public/Btn_2_8.png", Face::RED};
inline constexpr ButtonLook Btn_3_1{{354, 102}, "public/Btn_3_1.png", Face::BLUE};
inline constexpr ButtonLook Btn_4_1{{476, 82}, "public/Btn_4_1.png", Face::NAVY};
inline constexpr ButtonLook Btn_4_2{{782, 110}, "public/Btn_4_2.png", Face::NAVY};
inline constexpr ButtonLook Btn_4_5{{224, 84}, "public/Btn_4_5.png", Face::GOLD};
inline constexpr ButtonLook Btn_4_6{{345, 83}, "public/Btn_4_6.png", Face::GREEN};
inline constexpr ButtonLook Btn_4_7{{110, 98}, "public/Btn_4_7.png", Face::BLUE};
// The picture's file name doesn't follow the constant's name, so a search for one won't find the
// other. The margins leave 335 - 2 * 80 = 175 for the caption.
inline constexpr ButtonLook Btn_4_8{{335, 335}, "public/button4_8.png", Face::GOLD, 80};
inline constexpr ButtonLook Btn_4_9{{224, 84}, "public/Btn_4_9.png", Face::BLUE};
inline constexpr ButtonLook Btn_5_1{{271, 88}, "public/Btn_5_1.png", Face::GOLD};
inline constexpr ButtonLook Btn_6_1{{209, 60}, "public/Btn_6_1.png", Face::ICE};
inline constexpr ButtonLook Btn_6_2{{295, 60}, "public/Btn_6_2.png", Face::ICE};
inline constexpr ButtonLook Btn_6_5{{157, 48}, "public/Btn_6_5.png", Face::ICE};
// The caption gets 463 - 2 * 56 = 351.
inline constexpr ButtonLook Btn_6_6{.size = {463, 103},
                                    .picture = "public/Btn_6_6.png",
                                    .face = Face::GOLD,
                                    .captionMargin = 56,
                                    .disabledPicture = "public/Btn_6_6_disable.png"};
inline constexpr ButtonLook Btn_6_7{{295, 60}, "public/Btn_6_7.png", Face::BLUE};
inline constexpr ButtonLook Btn_B1_9{
    .size = {98, 100}, .picture = "public/btn_b1_9.png", .face = Face::BLUE, .iconBottom = 10};
/// Draws nothing itself: only its icon, which may stick out at the right.
inline constexpr ButtonLook ButtonSkin1_17_2{.size = {180, 62}, .iconBottom = 8, .iconRight = -100};
inline constexpr ButtonLook ButtonSkin1_2_3{{146, 56}, "public/btn_y1_5.png", Face::GOLD};
// A margin of 44 leaves 83 of the 171 for a caption.
inline constexpr ButtonLook ButtonSkin2{{171, 171}, "public/button2_2.png", Face::BLUE, 44};

// Buttons with a sign, for any screen.
inline constexpr ButtonLook BtnClose{{140, 106}, "public/button_off1.png"};
// Without a face given, it keeps the default SIGN, as do the other looks here that name none.
inline constexpr ButtonLook BtnClose_2{{86, 73}, "public/button_off2.png"};
inline constexpr ButtonLook ButtonSkin_back{{200, 120}, "icon/i12_back.png"};
inline constexpr ButtonLook Btn_add{.size = {69, 68}, .picture = "shop/btn_add.png", .iconBottom = 10};
inline constexpr ButtonLook Btn_reduce{.size = {69, 68}, .picture = "shop/btn_reduce.png", .iconBottom = 10};
inline constexpr ButtonLook Btn_setting{
    .size = {82, 75}, .picture = "shop/page_btnbg.png", .face = Face::BLUE, .sign = "icon/i17_setting.png"};
inline constexpr ButtonLook ButtonSkinPageLeft{{110, 363}, "public/buttonPage.png"};
// The same file as ButtonSkinPageLeft, turned round. A new picture there changes both.
inline constexpr ButtonLook ButtonSkinPageRight{
    .size = {110, 363}, .picture = "public/buttonPage.png", .isMirrored = true};
// Disabled, the arrow is 42 narrower and 5 higher than enabled, so whatever is aligned to its edge
// must allow for both sizes.
inline constexpr ButtonLook ButtonSkinLeft{
    .size = {110, 363}, .picture = "public/Left.png", .disabledSize = Size{68, 368}};
inline constexpr ButtonLook ButtonSkinRight{
    .size = {110, 363}, .picture = "public/Right.png", .disabledSize = Size{68, 368}};
/// A button that is all icon.
inline constexpr ButtonLook Btn_blank{
    .size = {108, 111}, .picture = "public/blank.png", .iconBottom = 10, .pressesIcon = true};

// Buttons of one feature.
inline constexpr ButtonLook BtnLock{{83, 113}, "pvp/btn_lock.png"};
inline constexpr ButtonLook BtnKick{{94, 95}, "pvp/btn_kick.png"};
inline constexpr ButtonLook Btn_Act{{408, 119}, "act/button.png", Face::RED, 48};
inline constexpr ButtonLook Btn_buy_meterial{{65, 116}, "char/btn_buy.png"};
inline constexpr ButtonLook Btn_ActAwardGet{
    .size = {151, 56}, .picture = "act/osact_getaward.png", .face = Face::GOLD, .iconBottom = 10};
// A look of its own, not the disabled state of Btn_ActAwardGet, and 6 lower than that one:
// changing between them changes the button's height.
inline constexpr ButtonLook Btn_ActAwardGet_2{
    .size = {151, 50}, .picture = "act/osact_getAwardDisable.png", .face = Face::GOLD, .iconBottom = 10};
// Keep the size and picture equal to Btn_shopPageNext, so that the pair matches. Only the signs
// differ.
inline constexpr ButtonLook Btn_shopPagePre{.size = {82, 75},
                                            .picture = "shop/page_btnbg.png",
                                            .face = Face::BLUE,
                                            .sign = "shop/btn_pre.png",
                                            .iconBottom = 10};
inline constexpr ButtonLook Btn_shopPageNext{.size = {82, 75},
                                             .picture = "shop/page_btnbg.png",
                                             .face = Face::BLUE,
                                             .sign = "shop/btn_next.png",
                                             .iconBottom = 10};

}  // namespace kv
