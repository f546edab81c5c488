#pragma once

#include "platform/display/Node.h"

namespace kv {

struct DialogTemplet;

/// Where the arrow of a bubble stands.
namespace SkyDialogArrowType {
inline constexpr i32 UP = 0;  // above the words: the bubble lies below the place
inline constexpr i32 RIGHT = 1;
inline constexpr i32 DOWN = 2;
inline constexpr i32 LEFT = 3;
}  // namespace SkyDialogArrowType

/// Words in the sky of the battle. The tip of their arrow, which is the origin, marks a place of the map.
class SkyDialogBubble : public Node {
public:
    explicit SkyDialogBubble(const DialogTemplet& dialog);
};

}  // namespace kv
