#include "theme/C2DButton.h"

#include "core/GUITools.h"

namespace kv {

C2DButton::C2DButton(const ButtonLook& look) : m_dress(std::make_shared<PictureSkin>(look)) {
    m_dress->wearOn(*this);
}

void C2DButton::setEnabled(bool enabled) {
    Button::setEnabled(enabled);
    setFilters(enabled ? Filters{} : Filters{GUITools::getGrayFilter()});
}

C2DRadioButton::C2DRadioButton(const ToggleLook& look) {
    std::make_shared<ToggleSkin>(look)->wearOn(*this);
}

C2DCheckBox::C2DCheckBox(const ToggleLook& look) {
    std::make_shared<ToggleSkin>(look)->wearOn(*this);
}

}  // namespace kv
