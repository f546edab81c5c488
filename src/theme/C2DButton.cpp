/*
 * Builds the push button, the radio button and the check box from a look, and runs the push
 * button's waiting state. Each constructor goes through `dress`, and the skin it returns is kept
 * to reach the caption later. While a button waits, a timer decides whether the wheel appears at
 * all.
 */
#include "theme/C2DButton.h"

#include "core/GUITools.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {

/// Gives a button its skin, and its caption if there is one.
template <class Skin, class Look>
std::shared_ptr<Skin> dress(Button& button, const Look& look, const std::string& caption) {
    auto skin = std::make_shared<Skin>(look);
    skin->wearOn(button);
    // Asking the skin for its caption makes a label if there is none, so a button without text
    // must not ask.
    if (!caption.empty()) skin->caption()->setText(caption);
    return skin;
}

}  // namespace

C2DButton::C2DButton(const ButtonLook& look, const std::string& caption)
    : m_dress(dress<PictureSkin>(*this, look, caption)) {}

void C2DButton::setEnabled(bool enabled) {
    Button::setEnabled(enabled);
    setFilters(enabled ? Filters{} : Filters{GUITools::getGrayFilter()});
}

void C2DButton::setWaiting(bool waiting) {
    // A repeated call would otherwise start the patience anew.
    if (waiting == isWaiting()) return;
    Button::setWaiting(waiting);
    if (waiting)
        m_patience = clock().after(Waiting::UNNOTICED, [this] { showWheel(true); });
    else
        showWheel(false);
}

void C2DButton::showWheel(bool isShown) {
    constexpr f64 SHARE = 0.8;  // of the button's height
    // An answer that comes before the timer fires ends it here, and the wheel is never seen.
    m_patience.end();
    if (m_wheel) remove(std::exchange(m_wheel, nullptr));
    // The skin stays visible. Everything else comes back with alpha 1, whatever it had before.
    for (const auto& content : children())
        if (content != skin()) content->setAlpha(isShown ? 0 : 1);
    if (!isShown) return;
    const f64 size = height() * SHARE;
    m_wheel = std::make_shared<C2DAnimClip>();
    m_wheel->setAutoScale(true);
    m_wheel->setSize(size, size);
    m_wheel->setAnchors({.centreX = 0, .centreY = 0});
    m_wheel->loadAndPlay(ui("anim/waiting.anim"), 0);
    add(m_wheel);
}

C2DRadioButton::C2DRadioButton(const ToggleLook& look, const std::string& caption)
    : m_dress(dress<ToggleSkin>(*this, look, caption)) {}

C2DCheckBox::C2DCheckBox(const ToggleLook& look, const std::string& caption)
    : m_dress(dress<ToggleSkin>(*this, look, caption)) {}

}  // namespace kv
