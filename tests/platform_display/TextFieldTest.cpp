/*
 * Checks text fields the way a player uses them: a Drive taps, drags, presses keys and types, and
 * the tests compare text, selection, clipboard and place of the caret. A field gets what is typed
 * only while it has the focus, so most tests begin with a tap on it. Offsets are bytes of UTF-8,
 * and places are those of the stage.
 */
#include <gtest/gtest.h>

#include "platform/display/Clipboard.h"
#include "platform/display/TextArea.h"
#include "platform/display/TextInput.h"
#include "support/Drive.h"

namespace kv {
namespace {

// Each test gets a fresh stage with one input on it, from 50 to 350 across and 50 to 110 down. The
// fixture counts its CHANGE events, so a test can tell edits of the player from those of the
// program.
class TextFields : public testing::Test {
protected:
    TextFields() {
        input->setName("txtInput");
        input->setPosition(50, 50);
        input->setSize(300, 60);
        drive.stage()->add(input);
        input->keep(input->on(EventType::CHANGE, [this](Event&) { ++changes; }));
    }

    // Sends a character with the control key held, as for copying or pasting, straight to the
    // stage, which passes it to the field with the focus.
    void control(const std::string& character) {
        Event event{EventType::KEY_DOWN};
        event.key = Key::CHARACTER;
        event.text = character;
        event.control = true;
        drive.stage()->key(EventType::KEY_DOWN, event);
    }
    // Sends a key with shift held; the same event serves for each repetition.
    void shift(Key key, int times = 1) {
        Event event{EventType::KEY_DOWN};
        event.key = key;
        event.shift = true;
        for (; times > 0; --times)
            drive.stage()->key(EventType::KEY_DOWN, event);
    }

    Drive drive{400, 300};
    std::shared_ptr<TextInput> input = std::make_shared<TextInput>();
    int changes = 0;
};

TEST_F(TextFields, ThePlayerWritesSelectsCutsAndPastes) {
    drive.tap("txtInput");
    drive.type("坦克大战 xe");
    drive.press(Key::HOME);
    drive.press(Key::RIGHT);
    shift(Key::RIGHT, 2);
    // One step to the right passes 坦 and two more select 克大, at three bytes each: 3 to 9.
    EXPECT_EQ(input->selection().begin, 3u);
    EXPECT_EQ(input->selection().end, 9u);
    control("x");
    EXPECT_EQ(input->text(), "坦战 xe");
    EXPECT_EQ(clipboardText(), "克大");
    drive.press(Key::END);
    control("v");
    EXPECT_EQ(input->text(), "坦战 xe克大");
    // Takes the whole character 大 in one go, not one of its bytes; it would be the last one, 大,
    // that goes.
    drive.press(Key::BACKSPACE);
    control("a");
    drive.type("b");
    EXPECT_EQ(input->text(), "b");
    EXPECT_EQ(changes, 5);  // typed, cut, pasted, erased, replaced
}

TEST_F(TextFields, ADragAShiftedAndADoubleTapSelect) {
    input->setText("steel rain");
    const double y = 80;
    const auto isAllSelected = [this] {
        return input->selection().begin == 0 && input->selection().end == input->text().size();
    };
    // Starts near the left edge of the field and ends far behind the text, half way down; the
    // selection stops at the last letter.
    drive.drag({56, y}, {340, y});
    EXPECT_TRUE(isAllSelected());
    drive.tap({56, y});
    EXPECT_TRUE(input->selection().isEmpty());
    // Lets enough time go by that the next tap does not count as the second of a double tap.
    drive.step(1000);
    // The stage knows from key events whether shift is held, so one with shift is sent before the
    // tap. The tap then selects from the caret, which the last tap left at the start. The press
    // further down lets go of shift again.
    shift(Key::OTHER);
    drive.tap({340, y});
    EXPECT_TRUE(isAllSelected());
    drive.press(Key::OTHER);
    drive.step(1000);
    // Falls on the second word and selects it, so typing replaces that word alone.
    drive.doubleTap({160, y});
    drive.type("hail");
    EXPECT_EQ(input->text(), "steel hail");
}

TEST_F(TextFields, OnlyEditsOfThePlayerAreReportedAndAHandlerMayRewriteThem) {
    input->setText("12");
    EXPECT_EQ(changes, 0);
    // The handler sets the text while the edit is being reported. That must not report again, or
    // it would call itself without end.
    input->keep(input->on(EventType::CHANGE, [this](Event&) { input->setText("99"); }));
    drive.tap("txtInput");
    drive.type("5");
    EXPECT_EQ(input->text(), "99");
    EXPECT_EQ(changes, 1);
    drive.type("7");
    EXPECT_EQ(changes, 2);
    drive.press(Key::DELETE);  // nothing stands behind the caret
    EXPECT_EQ(changes, 2);
}

TEST_F(TextFields, LimitsHoldForWhatThePlayerWritesAndPastes) {
    input->setMaxLength(5);
    drive.tap("txtInput");
    drive.type("坦🚀克🚀");
    // The length is counted in UTF-16 units: 坦 and 克 take one each and a rocket two, which makes
    // four. The second rocket would make six and is dropped whole, not cut in half.
    EXPECT_EQ(input->text(), "坦🚀克");
    drive.type("x\ny");
    // One unit was left, which the x takes; the rest of what was typed is dropped.
    EXPECT_EQ(input->text(), "坦🚀克x");
    control("a");
    setClipboardText("a\nb\xFF");
    control("v");
    // In a field of one line a pasted line break becomes a blank, and a byte that is not UTF-8
    // becomes the replacement character U+FFFD.
    EXPECT_EQ(input->text(), "a b\xEF\xBF\xBD");
    input->setAllowed([](char32_t c) { return c >= '0' && c <= '9'; });
    control("a");
    drive.type("-1a2");
    // Characters that are not allowed are dropped one by one; the others still go in.
    EXPECT_EQ(input->text(), "12");
}

TEST_F(TextFields, AnInputMethodComposesInPlace) {
    drive.tap("txtInput");
    EXPECT_TRUE(drive.stage()->typingPlace());
    drive.type("大战");
    drive.press(Key::HOME);
    drive.stage()->composeText("tan ke");
    // The unfinished text is shown at the caret, but it is not yet part of the field's text and no
    // change is reported.
    EXPECT_EQ(drive.text("txtInput"), "tan ke大战");
    EXPECT_EQ(input->text(), "大战");
    drive.press(Key::BACKSPACE);  // belongs to the input method
    drive.type("坦克");
    // The finished text takes the place of the unfinished one. Together with the first typing that
    // makes two changes.
    EXPECT_EQ(input->text(), "坦克大战");
    EXPECT_EQ(changes, 2);
}

TEST_F(TextFields, TheFocusComesByTapAndTabAndGoesWithATapElsewhere) {
    const auto password = std::make_shared<TextInput>();
    password->setPosition(50, 150);
    password->setPassword(true);
    drive.stage()->add(password);
    int in = 0, out = 0, entered = 0;
    input->keep(input->on(EventType::FOCUS_IN, [&](Event&) { ++in; }));
    input->keep(input->on(EventType::FOCUS_OUT, [&](Event&) { ++out; }));
    password->keep(password->on(EventType::ENTER, [&](Event&) { ++entered; }));

    drive.tap("txtInput");
    // Tab takes the focus from the first field to the password, which gives one FOCUS_IN and one
    // FOCUS_OUT.
    drive.press(Key::TAB);
    drive.type("secret");
    drive.press(Key::ENTER);
    EXPECT_EQ(std::tuple(in, out, entered), std::tuple(1, 1, 1));
    EXPECT_EQ(password->text(), "secret");
    EXPECT_EQ(drive.text(""), "••••••");
    // The clipboard may still hold something from before. Emptied first, it shows that copying
    // from a password field puts nothing there.
    setClipboardText("");
    control("a");
    control("c");
    EXPECT_EQ(clipboardText(), "");

    // There is no field in this corner, so the focus goes and the next letter reaches nobody.
    drive.tap({390, 290});
    EXPECT_FALSE(drive.stage()->typingPlace());
    drive.type("x");
    EXPECT_EQ(password->text(), "secret");
    drive.tap("txtInput");
    // A hidden field takes no letters but keeps its claim to the focus: shown again, it can be
    // typed into without a tap. Taking it off the stage ends that.
    input->setVisible(false);
    EXPECT_FALSE(drive.stage()->typingPlace());
    drive.type("x");
    input->setVisible(true);
    EXPECT_TRUE(drive.stage()->typingPlace());
    input->removeFromParent();
    EXPECT_FALSE(drive.stage()->typingPlace());
    drive.type("x");
    EXPECT_EQ(input->text(), "");
}

TEST_F(TextFields, ALongTextScrollsWithTheCaret) {
    drive.tap("txtInput");
    std::string text;
    for (int i = 0; i < 30; ++i)
        text += "word ";
    drive.type(text);
    const auto isCaretSeen = [&] {
        // The caret's rectangle on the stage; there is one only while a field has the focus, which
        // the tap at the start sees to.
        const Rect place = *drive.stage()->typingPlace();
        return place.x >= 50 && place.right() <= 350;
    };
    EXPECT_TRUE(isCaretSeen());
    // 100 of the 150 characters, checked at every step, because the text has to scroll back as
    // soon as the caret reaches the left edge. HOME then jumps over the rest.
    for (int i = 0; i < 100; ++i) {
        drive.press(Key::LEFT);
        ASSERT_TRUE(isCaretSeen()) << i;
    }
    drive.press(Key::HOME);
    EXPECT_TRUE(isCaretSeen());
}

TEST_F(TextFields, AnAreaGrowsWithItsTextOrScrollsIt) {
    const auto area = std::make_shared<TextArea>("one\ntwo\nthree");
    area->setWidth(200);
    drive.stage()->add(area);
    const double high = area->height();
    area->setText("one\ntwo\nthree\nfour");
    // With only a width set, the height follows the text, here from three lines to four.
    EXPECT_NEAR(area->height(), high * 4 / 3, 1);

    area->setSize(200, 60);
    drive.drag({100, 50}, {100, 20});
    // With a fixed height the text scrolls instead: a finger that moves up by 30 moves it by 30.
    EXPECT_NEAR(area->scroller()->scrollPosition().y, 30, 1);
    drive.type("x");
    EXPECT_EQ(area->text(), "one\ntwo\nthree\nfour");

    area->setEditable(true);
    // The text is still scrolled by 30, so this point is 80 down in it, on the third line.
    drive.tap(Point{100, 50});
    drive.press(Key::END);
    drive.press(Key::ENTER);
    drive.type("more");
    drive.press(Key::UP);
    drive.press(Key::DOWN);
    drive.press(Key::DOWN);
    // One step more than there are lines below; the caret stays on the last one.
    drive.press(Key::DOWN);
    drive.press(Key::END);
    drive.type("!");
    EXPECT_EQ(area->text(), "one\ntwo\nthree\nmore\nfour!");
    // The area has followed the caret down to the end of its range.
    EXPECT_EQ(area->scroller()->scrollPosition().y, area->scroller()->scrollRange().y);
}

TEST_F(TextFields, TheCaretStaysOnItsLineWhereTheTextIsBroken) {
    const auto area = std::make_shared<TextArea>("坦克大战坦克大战坦克大战");
    area->setEditable(true);
    area->setSize(110, 200);
    drive.stage()->add(area);
    drive.tap(Point{50, 5});
    drive.press(Key::END);
    const double y = drive.stage()->typingPlace()->y;
    // The end of a broken line and the start of the next are the same offset in the text. A second
    // END must not take the caret for one on the next line and run on to the end of that.
    drive.press(Key::END);
    EXPECT_EQ(drive.stage()->typingPlace()->y, y);
    drive.press(Key::DOWN);
    EXPECT_GT(drive.stage()->typingPlace()->y, y);
}

}  // namespace
}  // namespace kv
