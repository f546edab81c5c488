#pragma once

#include "platform/display/Button.h"
#include "theme/ButtonLooks.h"
#include "theme/Pictures.h"
#include "theme/ToggleLooks.h"

namespace kv {

/// A skin that also takes care of the captions on its button.
class CaptionedSkin : public ButtonSkin {
public:
    /// Labels that come into the button stand on its face, as long as their layout gives them no place.
    void wearOn(Button& button);
    /// The first label in the button, which is made if there is none.
    std::shared_ptr<Label> caption();

protected:
    /// Where captions stand in the skin's box, and whether they are for that face or beside it.
    struct CaptionPlace {
        Anchors anchors;
        double size;  // of the letters, where the layout doesn't tell
        bool isBeside = false;
    };
    virtual CaptionPlace captionPlace() const = 0;
    void showCaptions(Face face, const std::function<void(Label&)>& inThisState);

private:
    std::vector<std::shared_ptr<Label>> captions() const;
    void take(Label& caption);

    Face m_face = Face::SIGN;
};

/// Dresses a push button.
class PictureSkin : public CaptionedSkin {
public:
    explicit PictureSkin(const ButtonLook& look);

    /// An icon in the button's middle; an empty path takes it away.
    void setIcon(const std::string& path) { m_icon->setSource(path); }
    void showState(ButtonState state, bool isSelected) override;

protected:
    CaptionPlace captionPlace() const override;
    void arrange() override;

private:
    ButtonLook m_look;
    std::shared_ptr<Picture> m_picture = std::make_shared<Picture>();
    std::shared_ptr<Picture> m_sign = std::make_shared<Picture>();
    std::shared_ptr<Picture> m_icon = std::make_shared<Picture>();
};

/// Dresses a tab, a radio button or a check box.
class ToggleSkin : public CaptionedSkin {
public:
    explicit ToggleSkin(const ToggleLook& look);
    void showState(ButtonState state, bool isSelected) override;

protected:
    CaptionPlace captionPlace() const override;
    void arrange() override;

private:
    ToggleLook m_look;
    std::shared_ptr<Picture> m_resting, m_selected;
};

}  // namespace kv
