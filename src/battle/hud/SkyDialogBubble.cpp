/*
 * Builds a bubble once, in its constructor, from one dialog row. The words are measured first,
 * because tailOf() needs their size to place them around the origin; the ground and the arrow then
 * follow from that place.
 */
#include "battle/hud/SkyDialogBubble.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/hud/HudParts.h"
#include "battle/tables/DialogData.h"
#include "core/CLog.h"
#include "core/FontDefine.h"

namespace kv {

namespace {

constexpr const char* LINE_END = "#n#";
constexpr f64 EDGE = 10, ARROW_WIDTH = 64, ARROW_LENGTH = 41, LETTERS = 32;

/// Where the words begin, and how the arrow is turned, which is drawn pointing down.
struct Tail {
    Point text;
    f64 turn;
};

// For words of 200 by 64 and DOWN, they begin at -100, -115: 41 for the arrow, 10 for the edge and
// 64 for their height. An unknown arrow gives nothing.
std::optional<Tail> tailOf(i32 arrow, Size text) {
    const f64 left = -std::trunc(text.width / 2), top = -std::trunc(text.height / 2);
    constexpr f64 AWAY = ARROW_LENGTH + EDGE;
    switch (arrow) {
        case SkyDialogArrowType::DOWN: return Tail{{left, -AWAY - text.height}, 0};
        case SkyDialogArrowType::UP: return Tail{{left, AWAY}, 180};
        case SkyDialogArrowType::LEFT: return Tail{{AWAY, top}, 90};
        case SkyDialogArrowType::RIGHT: return Tail{{-AWAY - text.width, top}, -90};
        default: return std::nullopt;
    }
}

}  // namespace

SkyDialogBubble::SkyDialogBubble(const DialogTemplet& dialog) {
    setTouch(Touch::NONE);
    std::string text = dialog.szContent;
    // Each pass removes one mark, and the line break put in its place can't form a new one, so the
    // loop ends.
    for (std::size_t end; (end = text.find(LINE_END)) != std::string::npos;)
        text.replace(end, std::string_view(LINE_END).size(), "\n");
    const auto words = std::make_shared<Label>(text);
    words->setFont(FontDefine::FONT_COMMON);
    words->setFontSize(LETTERS);

    // Measured only after font and size are set, since both change the result.
    const Size size{std::trunc(words->width()), std::trunc(words->height())};
    const auto tail = tailOf(dialog.iReuseC, size);
    if (!tail) CLog::log(fmt::format("未处理的对话箭头类型：{}", dialog.iReuseC), "SkyDialogBubble");
    // With an unknown arrow the words stand alone at the origin, without ground.
    if (tail) {
        const auto ground = std::make_shared<Picture>(hudImage("battletips"));
        ground->setPosition(tail->text.x - EDGE, tail->text.y - EDGE);
        ground->setSize(size.width + 2 * EDGE, size.height + 2 * EDGE);
        const auto arrow = std::make_shared<Picture>(hudImage("tip_arrow"));
        // The pivot is the tip, at the middle of the lower edge. The arrow keeps its position at
        // the origin, so the tip stays there however it is turned.
        arrow->setPivot({ARROW_WIDTH / 2, ARROW_LENGTH});
        arrow->setRotation(tail->turn);
        add(ground);
        add(arrow);
        words->setPosition(tail->text.x, tail->text.y);
    }
    add(words);
}

}  // namespace kv
