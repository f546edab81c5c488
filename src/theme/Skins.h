#pragma once

#include "platform/display/Button.h"
#include "theme/ButtonLooks.h"
#include "theme/Pictures.h"
#include "theme/ToggleLooks.h"

namespace kv {

/// A skin that also takes care of the captions on its button: the labels that lie in it.
class CaptionedSkin : public ButtonSkin {
public:
    /// Captions that come into the button get their place and size, unless the layout has given them one.
    void wearOn(Button& button);
    /// The first caption, which is made if there is none.
    std::shared_ptr<Label> caption();
    void showState(ButtonState state, bool isSelected) final;

protected:
    struct CaptionPlace {
        Anchors anchors;
        double size;            // of the letters
        bool isBeside = false;  // it doesn't stand on the button
    };
    virtual CaptionPlace captionPlace() const = 0;
    /// What captions stand on in the present state.
    virtual Face captionFace() const = 0;
    virtual void showPictures() = 0;
    virtual void showCaption(Label& caption) = 0;

    bool is(ButtonState state) const { return m_state == state; }
    bool isSelected() const { return m_isSelected; }
    /// How a picture of that face looks now that it is pressed or pointed at.
    Filters touchedFilters(Face face) const;

private:
    std::vector<std::shared_ptr<Label>> captions() const;
    void take(Label& caption);

    ButtonState m_state = ButtonState::UP;
    bool m_isSelected = false;
    std::optional<Face> m_dressedFor;
};

/// Dresses a push button.
class PictureSkin : public CaptionedSkin {
public:
    explicit PictureSkin(const ButtonLook& look);

    /// An icon in the button's middle; an empty path takes it away.
    void setIcon(const std::string& path) { m_icon->setSource(path); }

protected:
    CaptionPlace captionPlace() const override;
    Face captionFace() const override { return m_look.face; }
    void showPictures() override;
    void showCaption(Label& caption) override;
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

protected:
    /// A finger needs more room than a mark fills.
    bool hits(Point point) const override;
    CaptionPlace captionPlace() const override;
    Face captionFace() const override;
    void showPictures() override;
    void showCaption(Label& caption) override;
    void arrange() override;

private:
    ToggleLook m_look;
    std::shared_ptr<Picture> m_resting, m_selected;
};

}  // namespace kv
