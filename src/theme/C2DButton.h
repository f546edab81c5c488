#pragma once

#include "theme/Skins.h"

namespace kv {

/// A push button in one of the looks of ButtonLooks.h.
///
/// A label in it is its caption: it stands in the middle of the button's face, has the colours and outline
/// for it, and shrinks before it touches an edge. What the layout sets itself holds: a colour, an outline, a
/// size, a place.
///
///     part<C2DButton>(Btn_2_2).as(NAMED(btnConfirm)).at(540, 390).with({
///         part<ButtonLabel1>(GameText::CONFIRM),
///     })
class C2DButton : public Button {
public:
    explicit C2DButton(const ButtonLook& look);

    /// Turns the whole button grey, or takes all filters away, whoever has put them there.
    void setEnabled(bool enabled) override;
    /// A picture in the middle of the face, beneath any caption.
    void setIcon(const std::string& path) { m_dress->setIcon(path); }

private:
    std::shared_ptr<PictureSkin> m_dress;
};

/// A tab, or one of several answers, in one of the looks of ToggleLooks.h. Its label is its caption too. It
/// stands on the tab, or beside the ring.
class C2DRadioButton : public RadioButton {
public:
    explicit C2DRadioButton(const ToggleLook& look);
};

/// A switch or a box to tick. A caption stands beside it.
class C2DCheckBox : public Toggle {
public:
    explicit C2DCheckBox(const ToggleLook& look);
};

}  // namespace kv
