/*
 * Dresses buttons and toggles with pictures and looks after the labels that lie in them. The
 * button reports its state to showState, which stores it, lets the derived skin update its
 * pictures and then adapts each caption. Labels added later pass through take, which gives them
 * place, size and face. Captions are children of the button and not of the skin, so whatever moves
 * or fades the skin has to be done to them separately.
 */
#include "theme/Skins.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "theme/Labels.h"

namespace kv {

namespace {

/// The face of a button ends above its side: its middle lies above the picture's.
constexpr double FACE_HEIGHT = 0.9;

/// How far a pressed button sinks.
constexpr double SINKS = 4;

/// A caption in a disabled button is toned down too.
const Filters FADED{ColourMatrix{0.25f, 0.46f, 0.09f, 0, 0, 0.25f, 0.46f, 0.09f, 0, 0,
                                 0.25f, 0.46f, 0.09f, 0, 0, 0,     0,     0,     1, 0}};

/// Letters that look right on a button of that height.
double captionSize(double height) {
    // A button 100 high gets letters of 41; one 150 high would get 62 and stops at 58.
    return std::min(58.0, std::round(height * 0.41));
}

/// A picture lies in the middle of its room: as it is, or smaller where it is too large.
Rect placeIn(const Rect& room, const Picture& picture) {
    const Size drawn = picture.image().size();
    // A picture without an image has no size to divide by and gets an empty place.
    if (drawn.width <= 0 || drawn.height <= 0) return {};
    // The 1.0 keeps small pictures from growing. One of 200 x 90 in a room of 100 x 90 is halved
    // to 100 x 45 and begins 22.5 below the room's top.
    const double scale = std::min({1.0, room.width / drawn.width, room.height / drawn.height});
    const double width = drawn.width * scale, height = drawn.height * scale;
    return {room.x + (room.width - width) / 2, room.y + (room.height - height) / 2, width, height};
}

}  // namespace

// ---- captions

void CaptionedSkin::wearOn(Button& button) {
    // shared_from_this needs a skin that a shared_ptr already owns, so this can't be called from a
    // constructor.
    button.setSkin(std::static_pointer_cast<ButtonSkin>(shared_from_this()));
    keep(button.on(EventType::CHILD_ADDED, [this](Event& event) {
        if (const auto caption = std::dynamic_pointer_cast<Label>(event.child)) take(*caption);
    }));
}

std::vector<std::shared_ptr<Label>> CaptionedSkin::captions() const {
    std::vector<std::shared_ptr<Label>> found;
    if (!parent()) return found;
    for (const auto& child : parent()->children())
        if (auto caption = std::dynamic_pointer_cast<Label>(child)) found.push_back(std::move(caption));
    return found;
}

// The skin must lie in a button already, since a new caption is added to its parent. Where wearOn
// is listening, that new label goes through take like any other.
std::shared_ptr<Label> CaptionedSkin::caption() {
    if (captions().empty()) parent()->add(std::make_shared<ButtonLabel1>(""));
    return captions().front();
}

void CaptionedSkin::take(Label& caption) {
    const CaptionPlace place = captionPlace();
    // A label at exactly 0, 0 without anchors counts as not placed.
    const bool isPlacedByLayout = caption.anchors() || caption.x() != 0 || caption.y() != 0;
    if (!isPlacedByLayout) {
        // The large styles stand for "a caption", the small ones for a size.
        const double size = caption.style().size, largest = place.size * 1.2;
        // On a push button 100 high the place asks for 41: styles smaller than BUTTON_1 keep their
        // size up to 49.2, and all others get 41.
        caption.setFontSize(size < LabelLooks::BUTTON_1.size ? std::min(size, largest) : place.size);
        caption.clearSize();
        caption.setAnchors(place.anchors);
        caption.setAlign(place.isBeside ? TextAlign::LEFT : TextAlign::CENTRE);
        caption.setVerticalAlign(VerticalAlign::MIDDLE);
        // A caption beside its mark has no right edge to shrink to.
        caption.setShrinking(!place.isBeside);
    }
    if (place.isBeside) caption.setTouch(Touch::ALL);  // whoever taps the words means the box
    dressCaption(caption, captionFace());
    showCaption(caption);
}

void CaptionedSkin::showState(ButtonState state, bool isSelected) {
    // Stored first, because the pictures, the face and the captions are all worked out from it.
    m_state = state;
    m_isSelected = isSelected;
    showPictures();
    // Puts the new face in and compares the old one with it. m_dressedFor begins empty, so the
    // first state always dresses the captions; later only a change of face does.
    const bool isNewFace = std::exchange(m_dressedFor, captionFace()) != captionFace();
    for (const auto& each : captions()) {
        if (isNewFace) dressCaption(*each, captionFace());
        showCaption(*each);
    }
}

Filters CaptionedSkin::touchedFilters(Face face) const {
    if (is(ButtonState::DOWN)) return pressedFilters(face);
    return is(ButtonState::OVER) ? pointedFilters() : Filters{};
}

// ---- push buttons

PictureSkin::PictureSkin(const ButtonLook& look) : m_look(look) {
    if (look.picture) m_picture->setSource(ui(look.picture));
    if (look.sign) m_sign->setSource(ui(look.sign));
    add(m_picture);
    add(m_sign);
    add(m_icon);
}

void PictureSkin::showPictures() {
    const bool isPressed = is(ButtonState::DOWN), isDisabled = is(ButtonState::DISABLED);
    // Only the skin's own size changes when disabled; captions are still placed by the normal
    // size.
    const Size size = isDisabled ? m_look.disabledSize.value_or(m_look.size) : m_look.size;
    setSize(size.width, size.height);
    if (m_look.disabledPicture)
        m_picture->setSource(ui(isDisabled ? m_look.disabledPicture : m_look.picture));

    m_picture->setFilters(touchedFilters(m_look.face));
    m_sign->setFilters(touchedFilters(Face::SIGN));
    m_icon->setFilters(m_look.pressesIcon ? touchedFilters(Face::SIGN) : Filters{});
    // Fading is for looks without a disabled picture of their own; otherwise the change of picture
    // says enough.
    setFilters(isDisabled && !m_look.disabledPicture ? fadedFilters(m_look.face) : Filters{});
    // A pivot 4 higher draws everything 4 lower, without touching the layout.
    setPivot({0, isPressed ? -SINKS : 0});
}

void PictureSkin::showCaption(Label& caption) {
    // The caption doesn't lie in the skin, so it has to sink by the same amount itself.
    caption.setPivot({0, is(ButtonState::DOWN) ? -SINKS : 0});
    // Glows that a layout has given to a caption stay.
    if (caption.filters().empty() || caption.filters() == FADED)
        caption.setFilters(is(ButtonState::DISABLED) ? FADED : Filters{});
}

// For a button of 200 x 100 the margin is the smaller of 28 and 22, so 22, and the lowest 10 are
// left to the button's side. The letters are 41.
CaptionedSkin::CaptionPlace PictureSkin::captionPlace() const {
    const auto [width, height] = m_look.size;
    const double margin = m_look.captionMargin.value_or(std::min(width * 0.14, height * 0.22));
    return {{.left = margin, .right = margin, .top = 0, .bottom = height * (1 - FACE_HEIGHT)},
            captionSize(height)};
}

void PictureSkin::arrange() {
    const Rect all = box(), face{0, 0, width(), height() * FACE_HEIGHT};
    place(*m_picture, placeIn(all, *m_picture));
    if (m_look.isMirrored) {
        // Mirrored about its left edge the picture would land beside its place; with the pivot at
        // its full width it stays where it was.
        m_picture->setPivot({m_picture->image().size().width, 0});
        m_picture->setScaleX(-1);
    }
    place(*m_sign, placeIn(face, *m_sign));
    // Either value gives the icon a room measured from the button's top left corner. With both at
    // zero it stands in the middle of the face, like the sign.
    const bool hasOwnRoom = m_look.iconBottom != 0 || m_look.iconRight != 0;
    const Rect ownRoom{0, 0, width() - m_look.iconRight, height() - m_look.iconBottom};
    place(*m_icon, placeIn(hasOwnRoom ? ownRoom : face, *m_icon));
    Node::arrange();
}

// ---- toggles

/// Around a mark, and between it and its caption.
constexpr double MARK_ROOM = 12;

ToggleSkin::ToggleSkin(const ToggleLook& look)
    : m_look(look),
      m_resting(std::make_shared<Picture>(ui(look.picture))),
      m_selected(std::make_shared<Picture>(ui(look.selectedPicture))) {
    setSize(look.size.width, look.size.height);
    add(m_resting);
    add(m_selected);
}

// A mark 40 wide takes points from -12 to 52, which also covers the gap before its caption. For
// the other kinds this is false.
bool ToggleSkin::hits(Point point) const {
    const Rect room{-MARK_ROOM, -MARK_ROOM, width() + 2 * MARK_ROOM, height() + 2 * MARK_ROOM};
    return m_look.kind == ToggleLook::Kind::MARK && room.contains(point);
}

void ToggleSkin::showPictures() {
    const bool isPressed = is(ButtonState::DOWN);
    const bool isMark = m_look.kind == ToggleLook::Kind::MARK,
               isSwitch = m_look.kind == ToggleLook::Kind::SWITCH;
    // A mark keeps its resting picture under the selected one, and shows the selected one as soon
    // as it is pressed. Tabs and switches show exactly one of the two.
    m_resting->setVisible(!isSelected() || isMark);
    m_selected->setVisible(isSelected() || (isMark && isPressed));
    const bool isSunk = isPressed && !isSwitch;  // tabs and marks answer by changing
    m_resting->setFilters(isSunk ? Filters{} : touchedFilters(Face::SIGN));
    setAlpha(is(ButtonState::DISABLED) ? m_look.disabledAlpha : 1);
}

Face ToggleSkin::captionFace() const {
    // With an alpha of 0 the pictures vanish when disabled, so the caption can't be dressed for
    // the selected face.
    const bool isGone = is(ButtonState::DISABLED) && m_look.disabledAlpha == 0;
    if (isGone) return Face::RESTING;
    return isSelected() ? m_look.selectedFace : m_look.face;
}

void ToggleSkin::showCaption(Label& caption) {
    const bool isLower = captionFace() == Face::RESTING;  // than on a selected tab
    caption.setPivot({0, isLower ? -SINKS : 0});
    // The skin's alpha doesn't reach the caption, which gets its own.
    caption.setAlpha(is(ButtonState::DISABLED) ? 0.5 : 1);
}

CaptionedSkin::CaptionPlace ToggleSkin::captionPlace() const {
    const auto [width, height] = m_look.size;
    // Beside a mark 40 wide the caption begins at 52, with letters of 30. This goes for switches
    // too.
    if (m_look.kind != ToggleLook::Kind::TAB) return {{.left = width + MARK_ROOM, .centreY = 0}, 30, true};
    return {{.left = 16, .right = 16, .top = 0, .bottom = 0}, captionSize(height)};
}

void ToggleSkin::arrange() {
    for (const auto& picture : {m_resting, m_selected})
        place(*picture, placeIn(box(), *picture));
    Node::arrange();
}

}  // namespace kv
