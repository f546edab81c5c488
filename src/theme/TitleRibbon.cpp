/*
 * Lays a centred word with fading colours over a ribbon picture, and takes its size from that
 * picture.
 */
#include "theme/TitleRibbon.h"

#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

TitleRibbon::TitleRibbon(const std::string& text) {
    const auto ribbon = std::make_shared<Picture>(ui("public/ribbon_won.png"));
    const auto word = std::make_shared<TextLabel>(text);
    // The margins belong to this picture: of 900 x 230 they leave 580 x 128 for the word, which
    // shrinks from 104 where it needs more.
    word->setAnchors({.left = 160, .right = 160, .top = 28, .bottom = 74});
    word->setFontSize(104);
    word->setLetterGap(8);
    word->setAlign(TextAlign::CENTRE);
    word->setVerticalAlign(VerticalAlign::MIDDLE);
    word->setShrinking(true);
    word->setFadingColour(0xfff6c0, 0xffb52e);
    word->setOutline(0x6b2a04, 9);
    setTouch(Touch::NONE);
    setSize(ribbon->image().size().width, ribbon->image().size().height);
    add(ribbon);
    add(word);
}

}  // namespace kv
