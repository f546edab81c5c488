/*
 * Dresses the platform's text input and progress bar in pictures of the interface. Both swap
 * pictures when their state changes: the input on focus events, the bar when its value reaches or
 * leaves 1.
 */
#include "theme/Fields.h"

#include "core/FontDefine.h"
#include "theme/Pictures.h"

namespace kv {

InputField::InputField(const std::string& prompt) {
    const auto back = std::make_shared<Picture>(ui("public/input.png"));
    back->setAnchors({.left = 0, .right = 0, .top = 0, .bottom = 0});
    // Index 0 puts it beneath the children that are there already.
    addAt(back, 0);
    keep(on(EventType::FOCUS_IN, [back] { back->setSource(ui("public/input_focused.png")); }));
    keep(on(EventType::FOCUS_OUT, [back] { back->setSource(ui("public/input.png")); }));
    setMargins(24, 14);
    setFontSize(34);
    setColour(FontDefine::FONT_COLOR_WHITE);
    setPromptColour(0x6f8ea3);
    setPrompt(prompt);
}

StatusBar::StatusBar(Kind kind) : m_kind(kind) {
    showPictures();
}

void StatusBar::setValue(double value) {
    const double before = this->value();
    ProgressBar::setValue(value);
    // Compares what the base class holds, not the argument. Going from 0.4 to 0.5 loads nothing,
    // from 0.9 to 1 or back does.
    if ((before == 1) != (this->value() == 1)) showPictures();
}

/// A full bar has no tip: it ends as its frame does.
void StatusBar::showPictures() {
    constexpr const char* COLOURS[] = {"gold", "green", "blue", "violet"};
    constexpr double MARGIN = 5;
    // The kind is the index, so COLOURS must keep the order of Kind.
    const std::string file = std::string("public/bar_") + COLOURS[std::size_t(m_kind)];
    setPictures(loadTexture(ui("public/bar_frame.png")),
                loadTexture(ui(file + (value() == 1 ? "_full.png" : ".png"))), MARGIN);
}

}  // namespace kv
