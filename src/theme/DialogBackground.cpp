#include "theme/DialogBackground.h"

#include <algorithm>

#include "theme/Labels.h"

namespace kv {

namespace {

/// The eight pieces of a frame, by their numbers. Corners keep their size, the others reach from one to the
/// next.
void addFrame(Node& background, const std::string& pieces) {
    std::vector<std::shared_ptr<Picture>> piece{nullptr};
    for (int number = 1; number <= 8; ++number) {
        piece.push_back(std::make_shared<Picture>(ui(pieces + std::to_string(number) + ".png")));
        background.add(piece.back());
    }
    const double corner = piece[1]->image().size().width;
    piece[1]->setAnchors({.left = 0, .top = 0});
    piece[2]->setAnchors({.left = corner, .right = corner, .top = 0});
    piece[3]->setAnchors({.right = 0, .top = 0});
    piece[4]->setAnchors({.left = 0, .top = corner, .bottom = corner});
    piece[5]->setAnchors({.right = 0, .top = corner, .bottom = corner});
    piece[6]->setAnchors({.left = 0, .bottom = 0});
    piece[7]->setAnchors({.left = corner, .right = corner, .bottom = 0});
    piece[8]->setAnchors({.right = 0, .bottom = 0});
}

void addPicture(Node& background, const char* file, const Anchors& anchors) {
    if (!file) return;
    const auto picture = std::make_shared<Picture>(ui(file));
    picture->setAnchors(anchors);
    background.add(picture);
}

constexpr double TITLE_MARGIN = 96;

/// The plate of a title grows with its text, as far as the window has room beside its close button: the
/// letters of most titles have the same size.
double plateWidth(const Label& title, const Node* window) {
    constexpr double USUAL = 508, CLOSE_BUTTON = 130;
    if (!window) return USUAL;
    Label alone(title.text());
    alone.setStyle(title.style());
    return std::min(std::max(USUAL, alone.width() + 2 * TITLE_MARGIN), window->width() - 2 * CLOSE_BUTTON);
}

}  // namespace

DialogBackground::DialogBackground(const DialogLook& look) : m_size(look.size) {
    if (look.size == Size{}) setAnchors({.left = 0, .right = 0, .top = 0, .bottom = 0});
    constexpr double LINE = 14;  // half the height of a line: its middle is the band's edge
    addPicture(*this, look.fill, {.left = 0, .right = 0, .top = 0, .bottom = 0});
    if (look.frame) addFrame(*this, look.frame);
    addPicture(*this, look.lineAbove, {.left = 0, .right = 0, .top = -LINE});
    addPicture(*this, look.lineBelow, {.left = 0, .right = 0, .bottom = -LINE});
    addPicture(*this, look.foot, {.bottom = 2, .centreX = 0});
}

DialogTitle::DialogTitle(const std::string& text) : m_text(std::make_shared<TextLabel>(text)) {
    setAnchors({.top = -38, .centreX = 0});
    setHeight(92);
    addPicture(*this, "public/dialog_title.png", {.left = 0, .right = 0, .top = 0});
    m_text->setAnchors({.left = TITLE_MARGIN, .right = TITLE_MARGIN, .top = 0, .bottom = 6});
    m_text->setFontSize(42);
    m_text->setFadingColour(0xffffff, 0xffe6bd);
    m_text->setOutline(Tone::DARK, 3);
    m_text->setAlign(TextAlign::CENTRE);
    m_text->setVerticalAlign(VerticalAlign::MIDDLE);
    m_text->setShrinking(true);
    add(m_text);
    keep(on(EventType::ADDED_TO_STAGE, [this] { setWidth(plateWidth(*m_text, parent())); }));
}

void DialogTitle::setText(const std::string& text) {
    m_text->setText(text);
    setWidth(plateWidth(*m_text, parent()));
}

}  // namespace kv
