#pragma once

#include "theme/C2DAnimClip.h"
#include "theme/Skins.h"

namespace kv {

// Buttons come with a caption, which stands in the middle of the button's face, has the colours and the
// outline for it, and shrinks before it touches an edge:
//
//     part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).at(540, 390)
//
// So does any other label that is put into a button. What the layout sets itself holds: a colour, an outline,
// a smaller size, a place.

/// A push button in one of the looks of ButtonLooks.h.
class C2DButton : public Button {
public:
    explicit C2DButton(const ButtonLook& look, const std::string& caption = "");

    /// Turns the whole button grey, or takes all filters away, whoever has put them there.
    void setEnabled(bool enabled) override;
    /// Shows a turning wheel in place of its caption, unless the answer comes at once.
    void setWaiting(bool waiting) override;
    /// A picture in the middle of the face, beneath any caption.
    void setIcon(const std::string& path) { m_dress->setIcon(path); }
    /// The first label in the button. One without any gets it now.
    std::shared_ptr<Label> caption() { return m_dress->caption(); }

private:
    void showWheel(bool isShown);

    std::shared_ptr<PictureSkin> m_dress;
    std::shared_ptr<C2DAnimClip> m_wheel;
    Subscription m_patience;
};

/// A tab, or one of several answers, in one of the looks of ToggleLooks.h.
class C2DRadioButton : public RadioButton {
public:
    explicit C2DRadioButton(const ToggleLook& look, const std::string& caption = "");
    std::shared_ptr<Label> caption() { return m_dress->caption(); }

private:
    std::shared_ptr<ToggleSkin> m_dress;
};

/// A switch, or a box to tick with its caption beside it.
class C2DCheckBox : public Toggle {
public:
    explicit C2DCheckBox(const ToggleLook& look, const std::string& caption = "");
    std::shared_ptr<Label> caption() { return m_dress->caption(); }

private:
    std::shared_ptr<ToggleSkin> m_dress;
};

}  // namespace kv
