#include "theme/Fields.h"

#include "core/FontDefine.h"
#include "theme/Pictures.h"

namespace kv {

InputField::InputField(const std::string& prompt) {
    const auto back = std::make_shared<Picture>(ui("public/input.png"));
    back->setAnchors({.left = 0, .right = 0, .top = 0, .bottom = 0});
    addAt(back, 0);
    keep(on(EventType::FOCUS_IN, [back](Event&) { back->setSource(ui("public/input_focused.png")); }));
    keep(on(EventType::FOCUS_OUT, [back](Event&) { back->setSource(ui("public/input.png")); }));
    setMargins(24, 14);
    setFontSize(34);
    setColour(FontDefine::FONT_COLOR_WHITE);
    setPromptColour(0x6f8ea3);
    setPrompt(prompt);
}

StatusBar::StatusBar(Kind kind) {
    constexpr const char* FILES[] = {"public/bar_gold.png", "public/bar_green.png", "public/bar_blue.png",
                                     "public/bar_violet.png"};
    constexpr double MARGIN = 5;
    setPictures(loadTexture(ui("public/bar_frame.png")), loadTexture(ui(FILES[std::size_t(kind)])), MARGIN);
}

}  // namespace kv
