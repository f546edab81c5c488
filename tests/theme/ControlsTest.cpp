/*
 * Checks the theme's buttons, toggles, labels, steppers, texts and backgrounds on a simulated
 * stage with the real pictures. A test adds a control, drives it with touches, keys or direct
 * state changes, and compares what it shows and reports. The skin tests turn visible pictures into
 * a short string through look(), so a whole state can be compared in one line. Sizes and positions
 * in the expectations depend on the picture files in the build folder.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "core/GUITools.h"
#include "support/Drive.h"
#include "theme/C2DButton.h"
#include "theme/CountStepper.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"
#include "theme/ReadingText.h"

namespace kv {
namespace {

class ThemeControls : public testing::Test {
protected:
    ThemeControls() { setPictureFolders({KV_SOURCE_DIR "/build/app"}); }

    template <class Control, class... Args>
    std::shared_ptr<Control> add(Args&&... args) {
        auto control = std::make_shared<Control>(std::forward<Args>(args)...);
        drive.stage()->add(control);
        // One turn lets the new control load and lay itself out before the test looks at it.
        drive.turn();
        return control;
    }
    /// What can be seen of the pictures in a skin: file, ":" and its alpha where it is faint, "*" where it is
    /// filtered.
    static std::string look(const Node& node) {
        // Direct children are read in drawing order, and those that are hidden or have no image
        // yet are left out. A filtered "ui/Btn_2_1.png" becomes "Btn_2_1* ", with a space after
        // each name, the last included.
        std::string all;
        for (const auto& child : node.children()) {
            const auto picture = std::dynamic_pointer_cast<Picture>(child);
            if (!picture || !picture->isVisible() || !picture->image()) continue;
            const std::string& path = picture->source();
            all += path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1);
            if (picture->alpha() < 1) all += fmt::format(":{}", picture->alpha());
            if (!picture->filters().empty()) all += "*";
            all += " ";
        }
        return all;
    }

    Drive drive;
};

TEST_F(ThemeControls, ADisabledButtonIsGreyAndAnEnabledOneHasNoFilterAtAll) {
    const auto button = add<C2DButton>(Btn_2_1);
    button->setFilters({Glow{}});
    button->setEnabled(false);
    // The grey filter replaces the glow and is not added to it; enabling then clears the list and
    // doesn't bring the glow back.
    EXPECT_EQ(button->filters(), Filters{GUITools::getGrayFilter()});
    button->setEnabled(true);
    EXPECT_TRUE(button->filters().empty());
}

TEST_F(ThemeControls, SkinsShowTheirStates) {
    struct Case {
        ButtonLook look;
        std::string up, down, disabled;
        Size disabledSize;
    };
    // The star marks a filter on a single picture. Disabled looks have none, because the grey lies
    // on the button as a whole; Btn_2_5 changes to another picture instead.
    const Case cases[] = {
        {Btn_2_1, "Btn_2_1 i15_plus ", "Btn_2_1* i15_plus ", "Btn_2_1 i15_plus ", {256, 98}},
        {Btn_2_5, "Btn_2_5 i15_plus ", "Btn_2_5* i15_plus ", "Btn_2_5_1 i15_plus ", {86, 82}},
        {Btn_setting,
         "page_btnbg i17_setting i15_plus ",
         "page_btnbg* i17_setting* i15_plus ",
         "page_btnbg i17_setting i15_plus ",
         {82, 75}},
        {Btn_blank, "blank i15_plus ", "blank* i15_plus* ", "blank i15_plus ", {108, 111}},
        {ButtonSkin1_17_2, "i15_plus ", "i15_plus ", "i15_plus ", {180, 62}},
        {ButtonSkinLeft, "Left i15_plus ", "Left* i15_plus ", "Left i15_plus ", {68, 368}},
    };
    for (const Case& each : cases) {
        const auto button = add<C2DButton>(each.look);
        button->setIcon(ui("icon/i15_plus.png"));
        const Point middle = Drive::middleOf(*button);
        EXPECT_EQ(look(*button->skin()), each.up);
        drive.press(middle);
        EXPECT_EQ(look(*button->skin()), each.down);
        // The finger leaves before it lifts, so the button returns to its resting look without a
        // click.
        drive.move({1900, 1000});
        drive.release({1900, 1000});
        EXPECT_EQ(look(*button->skin()), each.up);
        button->setEnabled(false);
        EXPECT_EQ(look(*button->skin()), each.disabled);
        // A look may have another size while disabled; enabling has to restore the size in the
        // look.
        EXPECT_EQ((Size{button->width(), button->height()}), each.disabledSize);
        button->setEnabled(true);
        EXPECT_EQ((Size{button->width(), button->height()}), each.look.size);
        button->removeFromParent();
    }
}

TEST_F(ThemeControls, TogglesShowTheirStates) {
    using State = ButtonState;
    struct Case {
        ToggleLook look;
        State state;
        bool isSelected;
        std::string shown;
        double alpha;
    };
    // States are set on the skin directly, so no touch is needed. Fading applies to the whole skin
    // and is therefore compared apart from the names: a disabled RadioButton1_1 still reads
    // "radio1_1 radio1_2 ", with 0.5 beside it.
    const Case cases[] = {
        {RadioButton1_1, State::UP, false, "radio1_1 ", 1},
        {RadioButton1_1, State::DOWN, false, "radio1_1 radio1_2 ", 1},
        {RadioButton1_1, State::UP, true, "radio1_1 radio1_2 ", 1},
        {RadioButton1_1, State::OVER, true, "radio1_1* radio1_2 ", 1},
        {RadioButton1_1, State::DISABLED, true, "radio1_1 radio1_2 ", 0.5},
        {CheckBoxTick, State::OVER, true, "check_off* check_on ", 1},
        {RadioButtonNoDotSkin, State::DOWN, false, "tab1_1_1 ", 1},
        {RadioButtonNoDotSkin, State::OVER, true, "tab1_1_2 ", 1},
        {RadioButtonNoDotSkin, State::DISABLED, false, "tab1_1_1 ", 0.5},
        {RadioButtonInstanceHero, State::DISABLED, true, "btnHero ", 0},
        {CheckBoxSkin1, State::DOWN, false, "switch2_1* ", 1},
        {CheckBoxSkin1, State::DOWN, true, "switch2_2 ", 1},
        {CheckBoxSkin1, State::DISABLED, true, "switch2_2 ", 0.5},
    };
    for (const Case& each : cases) {
        const auto skin = std::make_shared<ToggleSkin>(each.look);
        skin->showState(each.state, each.isSelected);
        EXPECT_EQ(look(*skin), each.shown);
        EXPECT_EQ(skin->alpha(), each.alpha) << each.shown;
    }
}

TEST_F(ThemeControls, CaptionsStandOnTheFaceAndKeepWhatTheirLayoutHasChosen) {
    const auto button = add<C2DButton>(Btn_2_2, "一个特别特别长的按钮文字");
    const auto caption = button->caption();
    // However long the caption, it must stay between 10 and 272 across the face, and its middle
    // above 51.
    EXPECT_GT(caption->x(), 10);
    EXPECT_LT(caption->x() + caption->width(), 272);
    EXPECT_LT(caption->y() + caption->height() / 2, 51);
    EXPECT_EQ(caption->style().outline, Colour(0x5f2c00));

    const auto own =
        part<ButtonLabel1>("x").at(20, 30).set(&Label::setColour, 0x00ff00).set(&Label::setFontSize, 20);
    // A label that is added to a button becomes its caption. The colour, size and position it was
    // given must survive the button's own layout.
    const auto other = add<C2DButton>(Btn_2_2);
    other->add(own.node());
    drive.turn();
    EXPECT_EQ(other->caption(), own.node());
    EXPECT_EQ(other->caption()->style().colour, Colour(0x00ff00));
    EXPECT_EQ(other->caption()->style().size, 20);
    EXPECT_EQ(other->caption()->x(), 20);
}

TEST_F(ThemeControls, TabsRecolourTheirCaptionUnlessCodeHasChosenOne) {
    const auto group = std::make_shared<RadioGroup>();
    const auto tab = add<C2DRadioButton>(RadioButtonNoDotSkin, "道具");
    const auto other = add<C2DRadioButton>(RadioButtonNoDotSkin, "装备");
    tab->setGroup(group);
    other->setGroup(group);
    const Colour resting = tab->caption()->style().colour;
    // Selecting a tab recolours its caption, which shows that the colour normally follows the
    // state.
    tab->setSelected(true);
    EXPECT_NE(tab->caption()->style().colour, resting);
    tab->caption()->setColour(0x123456);
    // Both tabs share a group, so this deselects the first. Its caption would now go back to the
    // resting colour, had 0x123456 not been set by hand.
    other->setSelected(true);
    EXPECT_EQ(tab->caption()->style().colour, Colour(0x123456));
}

TEST_F(ThemeControls, TheWordsBesideABoxTickItToo) {
    const auto box = add<C2DCheckBox>(CheckBoxTick, "自动拾取");
    drive.tap(*box->caption());
    EXPECT_TRUE(box->isSelected());
}

TEST_F(ThemeControls, LabelsBeginWithTheirStyleAndLetTouchesThrough) {
    EXPECT_EQ(ButtonLabel1().text(), "label");
    EXPECT_EQ(Label2().text(), "Label2");
    EXPECT_EQ(wTitle().text(), "");
    const auto tab = add<TabsLabel1>("很长很长很长很长很长");
    EXPECT_EQ(tab->width(), 180);
    // A label that took touches would keep them from the control beneath it.
    EXPECT_EQ(tab->hitTest({90, 10}), nullptr);
}

TEST_F(ThemeControls, ACountIsSteppedAndTypedWithinItsBounds) {
    const auto stepper = add<CountStepper>();
    stepper->setLargest(20);
    std::vector<i64> heard;
    // The count is read inside the event, so it must already be up to date when the change is
    // announced.
    stepper->keep(stepper->on(EventType::CHANGE, [&] { heard.push_back(stepper->count()); }));
    const auto typed = [&](const std::string& text) {
        drive.tap(*stepper->txtCount);
        // With the old text selected, typing replaces it: "7" takes the place of "20" and isn't
        // added to it.
        stepper->txtCount->selectAll();
        drive.type(text);
        return stepper->txtCount->text();
    };
    // The count begins at 1. Reducing there and adding at 20 change nothing and so send nothing,
    // which leaves two events for four taps.
    drive.tap("btnReduce");
    drive.tap("btnAdd");
    drive.tap("btnMax");
    drive.tap("btnAdd");
    EXPECT_EQ(heard, (std::vector<i64>{2, 20}));
    // Letters are dropped, and numbers out of bounds are corrected in the field at once: 99 to 20
    // and 0 to 1.
    EXPECT_EQ(typed("7x"), "7");
    EXPECT_EQ(typed("99"), "20");
    EXPECT_EQ(typed("0"), "1");
    EXPECT_EQ(heard, (std::vector<i64>{2, 20, 7, 20, 1}));

    // An empty field says nothing until the player has left it.
    drive.tap("btnMax");
    drive.tap(*stepper->txtCount);
    stepper->txtCount->selectAll();
    drive.press(Key::BACKSPACE);
    EXPECT_EQ(heard.back(), 20);
    // The count is already 1 here, although the last event still says 20. Losing the focus writes
    // the 1 into the field and announces it.
    EXPECT_EQ(stepper->count(), 1);
    drive.stage()->setFocus(nullptr);
    EXPECT_EQ(stepper->txtCount->text(), "1");
    EXPECT_EQ(heard.back(), 1);
}

TEST_F(ThemeControls, ALongTextIsWrittenSmallerAndThenScrolls) {
    const auto text = add<ReadingText>("x");
    text->setSize(400, 200);
    const auto sizeFor = [&](int count) {
        std::string all;
        for (int i = 0; i < count; ++i)
            all += "word ";
        text->setText(all);
        drive.turn();
        return text->label()->style().size;
    };
    // The text shrinks from 32 before it scrolls. Ten words fit at full size, 25 fit when written
    // smaller, and 100 reach the smallest size, 26, and need scrolling.
    EXPECT_EQ(sizeFor(10), 32);
    EXPECT_EQ(text->scrollRange().y, 0);
    const double smaller = sizeFor(25);
    EXPECT_LT(smaller, 32);
    EXPECT_EQ(text->scrollRange().y, 0);
    EXPECT_EQ(sizeFor(100), 26);
    EXPECT_GT(text->scrollRange().y, 200);
    text->setScrollPosition({0, 150});
    // One word more makes this a different text, and a new text begins at its top again, whatever
    // the old scroll position.
    sizeFor(101);
    EXPECT_EQ(text->scrollPosition().y, 0);
    EXPECT_EQ(sizeFor(10), 32);
    EXPECT_EQ(text->scrollRange().y, 0);
}

TEST_F(ThemeControls, BackgroundsHaveASizeOfTheirOwnOrThatOfTheLayout) {
    const auto card = add<DialogBackground>(dialog7);
    // dialog7 keeps its own size when nobody sets one; the other background takes the size of its
    // parent and follows it when it changes.
    EXPECT_EQ((Size{card->width(), card->height()}), (Size{1080, 1920}));
    const auto panel = std::make_shared<Node>();
    const auto inside = std::make_shared<DialogBackground>(BlueEdgeBlackContent);
    panel->setSize(300, 200);
    panel->add(inside);
    EXPECT_EQ(inside->width(), 300);
    panel->setSize(500, 400);
    EXPECT_EQ(inside->height(), 400);
}

}  // namespace
}  // namespace kv
