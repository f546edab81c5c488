#pragma once

#include <fmt/format.h>

#include "core/CModalWindow.h"
#include "platform/display/Button.h"
#include "platform/display/Label.h"
#include "platform/display/Scroller.h"
#include "platform/display/Stage.h"

namespace kv {

/// Looks at all that is shown as somebody would who has never seen the game: what can't be read, and what
/// can't be reached? Each flaw is told with the control that has it.
///
/// Sizes are in units of a screen of 1920 x 1080.
class Flaws {
public:
    static std::vector<std::string> of(const Node& window) {
        Flaws flaws(*window.stage());
        flaws.look(window, {});
        return flaws.m_all;
    }

private:
    struct Around {
        std::string path;
        Rect visible{-1e6, -1e6, 2e6, 2e6};  ///< what clips leave of the stage
        const Button* button = nullptr;
        bool scrolls = false;
    };
    struct Text {
        std::string words;
        Rect place;
    };
    static constexpr double SMALLEST_LETTERS = 23.7, TOLERANCE = 4;

    explicit Flaws(const Stage& stage)
        : m_stage{0, 0, stage.width(), stage.height()},
          m_unit(std::min(stage.width() / 1920, stage.height() / 1080)) {}

    void look(const Node& node, Around around) {
        if (!node.isVisible() || !node.isPresent() || node.alpha() == 0) return;
        // What drives in a battle or flies up may lie on anything. News and the chat cover what is beneath.
        if (node.name() == "scene" || node.name() == "gain") return;
        if (node.name() == "bulletin" || node.name() == "chatPanel") m_texts.clear();
        if (!node.name().empty()) around.path += "/" + node.name();
        const Matrix toStage = node.stageMatrix();
        if (node.clip()) around.visible = around.visible.cutTo(toStage.bounds(*node.clip()));
        if (dynamic_cast<const CModalWindow*>(&node)) m_texts.clear();  // it covers what lies beneath
        if (dynamic_cast<const Scroller*>(&node)) around.scrolls = true;
        if (const auto* button = dynamic_cast<const Button*>(&node)) {
            around.button = button;
            const Rect face = toStage.bounds({0, 0, button->width(), button->height()});
            const Rect reachable = face.cutTo(m_stage);
            if (!around.scrolls && reachable.width * reachable.height < face.width * face.height * 0.7)
                tell(around, "lies beside the screen");
        }
        if (const auto* label = dynamic_cast<const Label*>(&node)) lookAtText(*label, toStage, around);
        for (const auto& child : node.children())
            look(*child, around);
    }

    void lookAtText(const Label& label, const Matrix& toStage, Around around) {
        const Rect place = toStage.bounds(label.lines().inked()), seen = place.cutTo(around.visible);
        if (place.isEmpty() || seen.isEmpty()) return;
        around.path += " \"" + label.text().substr(0, 60) + "\"";
        const double letters = label.style().size * shrinkingOf(label) * toStage.scale() / m_unit;
        constexpr std::string_view WHAT_NOBODY_NEEDS = "lblPing";
        if (letters < SMALLEST_LETTERS && label.name() != WHAT_NOBODY_NEEDS)
            tell(around, fmt::format("has letters of {:.1f}", letters));
        if (isCut(label) && !isFromOthers(around.path)) tell(around, "ends with ...");
        if (around.scrolls) return;
        if (sticksOut(place, around.visible)) tell(around, "is cut off");
        if (sticksOut(place, m_stage)) tell(around, "leaves the screen");
        if (around.button) {  // a caption beneath the face may be higher
            const Rect face =
                around.button->stageMatrix().bounds({0, 0, around.button->width(), around.button->height()});
            const bool isOnIt = face.contains({place.x + place.width / 2, place.y + place.height / 2});
            if (isOnIt && place.width > face.width * 1.1) tell(around, "is wider than its button");
        }
        for (const Text& other : m_texts) {
            const Rect common = place.cutTo(other.place);
            if (common.width > TOLERANCE * m_unit && common.height > TOLERANCE * m_unit)
                tell(around, "lies on \"" + other.words + "\"");
        }
        m_texts.push_back({label.text().substr(0, 60), place});
    }

    /// News, mails and the chat may be longer than any place for them.
    static bool isFromOthers(const std::string& path) {
        constexpr std::string_view PLACES[] = {"/bulletin/", "/lstMail/", "/mail/", "/lblLastMsg"};
        return std::ranges::any_of(PLACES,
                                   [&](std::string_view one) { return path.find(one) != std::string::npos; });
    }
    /// Is there less of it than of the whole text in the same letters?
    static bool isCut(const Label& label) {
        const TextLayout& lines = label.lines();
        const Rect first = lines.caretAt(0), last = lines.caretAt(label.text().size());
        const double shrinking = shrinkingOf(label);
        const auto whole = inFullSize(label);
        if (first.y == last.y)
            return lines.inked().width / shrinking + label.style().size / 2 < whole->lines().inked().width;
        whole->setWrapping(true);
        whole->setWidth(label.width() / shrinking);
        return lines.inked().height / shrinking + label.style().size < whole->lines().inked().height;
    }
    static double shrinkingOf(const Label& label) {
        return label.lines().caretAt(0).height / inFullSize(label)->lines().caretAt(0).height;
    }
    static std::shared_ptr<Label> inFullSize(const Label& label) {
        const auto whole = std::make_shared<Label>(label.text());
        whole->setStyle(label.style());
        return whole;
    }
    bool sticksOut(const Rect& place, const Rect& of) const {
        const double more = TOLERANCE * m_unit;
        return place.x < of.x - more || place.y < of.y - more || place.right() > of.right() + more ||
               place.bottom() > of.bottom() + more;
    }
    void tell(const Around& around, const std::string& flaw) { m_all.push_back(around.path + " " + flaw); }

    Rect m_stage;
    double m_unit;
    std::vector<Text> m_texts;
    std::vector<std::string> m_all;
};

}  // namespace kv
