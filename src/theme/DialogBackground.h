#pragma once

#include "platform/display/Geometry.h"
#include "platform/display/Label.h"
#include "platform/display/Layout.h"
#include "theme/Pictures.h"

namespace kv {

/// What lies behind the controls of a window, a card or a row. Pictures are files of the interface, see `ui`.
struct DialogLook {
    Size size;
    const char* fill = nullptr;
    /// The file names of eight pieces without their numbers: 1 2 3 above, 4 5 at the sides, 6 7 8 below.
    const char* frame = nullptr;
    const char *lineAbove = nullptr, *lineBelow = nullptr;
    const char* foot = nullptr;  // on the lower edge, in the middle
};

/// Windows.
inline constexpr DialogLook dialog3{
    .size = {1920, 1080}, .fill = "public/dialog.png", .foot = "public/dialog_foot.png"};

// Bands across the screen.
inline constexpr DialogLook dialog2{
    {1920, 500}, "public/band.png", nullptr, "public/line1.png", "public/line4.png"};
inline constexpr DialogLook dialog4{
    {1920, 500}, "public/band.png", nullptr, "public/line5.png", "public/line4.png"};
inline constexpr DialogLook dialog5{
    {1920, 700}, "public/band.png", nullptr, "public/line4.png", "public/line4.png"};
inline constexpr DialogLook dialog6 = dialog5;

// Frames.
inline constexpr DialogLook dialog7{{1080, 1920}, nullptr, "public/scale9_out_"};                 // cards
inline constexpr DialogLook dialog8{{1920, 1080}, "public/frame_fill.png", "public/scale9_in_"};  // panels
inline constexpr DialogLook dialog9{{1920, 1080}, nullptr, "public/scale9_in_"};

inline constexpr DialogLook dialog31{{1200, 800}, "public/card.png"};  // texts to read
inline constexpr DialogLook DialogYellow{{600, 338}, "public/panel_yellow.png"};
inline constexpr DialogLook BlueEdgeBlackContent{{}, "public/panel_blue_edge.png"};  // fills its parent

/// A background in one of these looks. The layout may give it any size:
///
///     part<DialogBackground>(dialog3).filling()
class DialogBackground : public Node {
public:
    explicit DialogBackground(const DialogLook& look);

protected:
    /// Where the layout gives it none.
    Size measure(std::optional<double>) override { return m_size; }

private:
    Size m_size;
};

/// Where a window's close button sits: on the upper right corner of its background.
inline constexpr Anchors CLOSE_CORNER{.right = -34, .top = -30};

/// The plate with a window's name. It sits on the upper edge of the background, in the middle.
class DialogTitle : public Node {
public:
    explicit DialogTitle(const std::string& text = "");
    void setText(const std::string& text);

private:
    std::shared_ptr<Label> m_text;
};

}  // namespace kv
