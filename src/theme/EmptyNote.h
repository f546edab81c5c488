#pragma once

#include "platform/display/Layout.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// What a list says that has nothing to show, beneath an empty chest:
///
///     part<List>().set(&List::setNote, std::make_shared<EmptyNote>(GameText::MAIL_NONE))
class EmptyNote : public Column {
public:
    explicit EmptyNote(const std::string& text) : Column(24, Align::MIDDLE) {
        add(part<C2DImage>(ui("chest/empty.png")).sized(340, 230).node());
        add(part<TextLabel>(text)
                .set(&Label::setFontSize, 44)
                .set(&Label::setColour, 0xa9c6d8)
                .set(&Label::setOutline, Tone::DARK, 3)
                .node());
    }
};

}  // namespace kv
