#include "theme/C2DButton.h"

#include "core/GUITools.h"

namespace kv {

namespace {

/// Gives a button its skin, and its caption if there is one.
template <class Skin, class Look>
std::shared_ptr<Skin> dress(Button& button, const Look& look, const std::string& caption) {
    auto skin = std::make_shared<Skin>(look);
    skin->wearOn(button);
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

C2DRadioButton::C2DRadioButton(const ToggleLook& look, const std::string& caption)
    : m_dress(dress<ToggleSkin>(*this, look, caption)) {}

C2DCheckBox::C2DCheckBox(const ToggleLook& look, const std::string& caption)
    : m_dress(dress<ToggleSkin>(*this, look, caption)) {}

}  // namespace kv
