/*
 * Sends pointer events to a 400 by 400 stage and checks what buttons, radio groups, the cursor,
 * lists and a sinking card make of them. One fixture turns taps and drags into pointer calls; the
 * list fixture builds on it with a thousand rows of height 40, so that a y divided by 40 gives the
 * row. Handlers count what they hear and go to keep(), because listening ends with its handle.
 * After new items the tests settle the stage, and after a throw they let it rest, before they read
 * the outcome.
 */
#include <gmock/gmock.h>
#include <numeric>

#include "platform/display/Button.h"
#include "platform/display/List.h"
#include "platform/display/Shapes.h"
#include "platform/display/Stage.h"
#include "platform/display/TextInput.h"

namespace kv {
namespace {

using testing::ElementsAre;

class Controls : public testing::Test {
protected:
    void tap(Point at) {
        stage->pointerDown(at);
        stage->pointerUp(at, 10);
    }
    // Moves in equal steps and advances the stage after each, so the list sees a speed that it can
    // throw with. From y 180 to 60 the moves go to 156, 132, 108, 84 and 60; the last one lands
    // exactly on the target.
    void drag(Point from, Point to, int steps = 5) {
        stage->pointerDown(from);
        for (int i = 1; i <= steps; ++i) {
            stage->pointerMove({from.x + (to.x - from.x) * i / steps, from.y + (to.y - from.y) * i / steps});
            stage->advance(16);
        }
        stage->pointerUp(to, 100);
    }
    // Runs a fixed 300 frames instead of waiting for a standstill, so a throw or a spring back has
    // to end within them.
    void rest() {
        for (int i = 0; i < 300; ++i)
            stage->advance(16);
    }

    std::shared_ptr<Stage> stage = Stage::make(400, 400);
};

struct SpySkin : ButtonSkin {
    std::vector<ButtonState> states;
    void showState(ButtonState state, bool) override { states.push_back(state); }
    // The test gives its button no size of its own, so this is the area that the tap at {50, 25}
    // has to hit.
    SpySkin() { setSize(100, 50); }
};

TEST_F(Controls, AButtonFollowsThePointerAndADisabledOneLetsTouchesThrough) {
    const auto beneath = std::make_shared<Box>();
    beneath->setSize(400, 400);
    const auto button = std::make_shared<Button>();
    const auto skin = std::make_shared<SpySkin>();
    button->setSkin(skin);
    stage->add(beneath);
    stage->add(button);
    int taps = 0, tapsBeneath = 0;
    button->keep(button->on(EventType::TAP, [&](Event&) { ++taps; }));
    beneath->keep(beneath->on(EventType::TAP, [&](Event&) { ++tapsBeneath; }));

    // Drops what was recorded while the skin was put on, so that the list below holds the states
    // of one tap.
    skin->states.clear();
    tap({50, 25});
    EXPECT_THAT(skin->states, ElementsAre(ButtonState::OVER, ButtonState::DOWN, ButtonState::OVER));
    drag({50, 25}, {300, 300});
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(button->state(), ButtonState::UP);
    // The button moves away between press and release: it then covers x 200 to 300 and y 200 to
    // 250, so the release at {50, 25} misses it and makes no tap.
    stage->pointerDown({50, 25});
    button->setPosition(200, 200);  // its window grows
    stage->pointerUp({50, 25}, 10);
    EXPECT_EQ(button->state(), ButtonState::UP);
    EXPECT_EQ(taps, 1);
    button->setPosition(0, 0);
    button->setEnabled(false);
    tap({50, 25});
    EXPECT_EQ(taps, 1);
    // One in total: the earlier gestures began on the enabled button, and none of them may count
    // as a tap on the box either.
    EXPECT_EQ(tapsBeneath, 1);
}

TEST_F(Controls, ARadioGroupHasOneSelectedMemberAndTellsOnlyWhatThePlayerChanged) {
    const auto group = std::make_shared<RadioGroup>();
    int changes = 0;
    std::vector<std::shared_ptr<RadioButton>> buttons;
    for (int i = 0; i < 3; ++i) {
        auto button = std::make_shared<RadioButton>();
        button->setSize(50, 50);
        // The buttons cover x 0 to 50, 60 to 110 and 120 to 170, so a tap at x 130 hits the third,
        // index 2.
        button->setX(i * 60);
        button->setGroup(group);
        button->keep(button->on(EventType::CHANGE, [&](Event&) { ++changes; }));
        stage->add(button);
        buttons.push_back(button);
    }
    EXPECT_EQ(group->selectedIndex(), -1);
    // A selection made by code must stay silent; the one CHANGE counted below comes from the first
    // tap.
    buttons[0]->setSelected(true);
    EXPECT_EQ(changes, 0);
    tap({130, 10});
    tap({130, 10});  // the selected one stays selected
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(group->selectedIndex(), 2);
    EXPECT_FALSE(buttons[0]->isSelected());
}

struct NumberRow : RowOf<int> {
    // Counts the rows built in the whole process. Nothing sets it back between tests, so a limit
    // on it includes rows of tests that ran before.
    static inline int made = 0;
    int number = -1;
    std::shared_ptr<Box> back;
    NumberRow() : RowOf(200, 40) {
        ++made;
        build({part<Box>().as(NAMED(back)).filling()});
    }
    void show(const int& item) override { number = item; }
};

TEST_F(Controls, TheMouseShowsWhatItMeets) {
    // Puts the node at x, then moves the pointer to its middle, because the cursor is read after a
    // move. A second call for the same node shows the cursor after a change.
    const auto at = [&](const std::shared_ptr<Node>& node, double x) {
        node->setSize(50, 50);
        node->setPosition(x, 0);
        stage->add(node);
        stage->pointerMove({x + 25, 25});
        return stage->cursor();
    };
    EXPECT_EQ(at(std::make_shared<Box>(), 0), Cursor::ARROW);
    EXPECT_EQ(at(std::make_shared<TextInput>(), 60), Cursor::TEXT);
    const auto button = std::make_shared<Button>();
    EXPECT_EQ(at(button, 120), Cursor::HAND);
    button->setEnabled(false);
    EXPECT_EQ(at(button, 120), Cursor::ARROW);
    const auto building = std::make_shared<Box>();
    {
        // A plain box shows the hand just as long as somebody listens for its taps; the handle
        // ends that at the closing brace.
        const auto listening = building->on(EventType::TAP, [] {});
        EXPECT_EQ(at(building, 180), Cursor::HAND);
    }
    EXPECT_EQ(at(building, 180), Cursor::ARROW);
}

class Lists : public Controls {
protected:
    Lists() {
        list->setSize(200, 200);
        list->setRow<NumberRow>();
        std::vector<int> items(1000);
        std::iota(items.begin(), items.end(), 0);
        list->setItems(items);
        stage->add(list);
        stage->settle();
    }
    // Names the item in the row at the upper edge: at y 70 that is row 1, since 70 / 40 is cut to
    // 1. The cast holds only while the list is made of NumberRow, so tests with other rows must
    // not call this.
    int topNumber() const {
        const auto row = list->row(int(list->scrollPosition().y / 40));
        return row ? std::static_pointer_cast<NumberRow>(row)->number : -1;
    }

    std::shared_ptr<List> list = std::make_shared<List>();
};

TEST_F(Lists, OnlySeenRowsExistAndAreUsedAgain) {
    // Steps of 35 are shorter than a row, so no row is skipped on the way down.
    for (int y = 0; y < 5000; y += 35) {
        list->setScrollPosition({0, double(y)});
        ASSERT_EQ(topNumber(), y / 40);
    }
    // A window of 200 touches at most six rows of 40 when it starts within one, which leaves two
    // to spare.
    EXPECT_LE(NumberRow::made, 8);
    list->setScrollPosition({0, 1e9});
    EXPECT_EQ(list->scrollPosition().y, 1000 * 40 - 200);
}

TEST_F(Lists, ADragScrollsAndThrowsAndIsNoTap) {
    int changes = 0, ended = 0;
    list->keep(list->on(EventType::CHANGE, [&](Event&) { ++changes; }));
    list->keep(list->touchScrollEnded.listen([&] { ++ended; }));
    // The finger goes up by 120, so the list has scrolled by about 120 at release; what comes on
    // top during the rest is the throw.
    drag({100, 180}, {100, 60});
    const double released = list->scrollPosition().y;
    EXPECT_NEAR(released, 120, 1);
    rest();
    EXPECT_GT(list->scrollPosition().y, released + 50);
    EXPECT_EQ(changes, 0);
    EXPECT_EQ(ended, 1);

    list->setScrollPosition({0, 0});
    drag({100, 20}, {100, 120});
    EXPECT_LT(list->scrollPosition().y, 0);  // pulled beyond its edge
    rest();
    EXPECT_EQ(list->scrollPosition().y, 0);

    list->setOvershootEnabled(false);
    drag({100, 20}, {100, 120});
    EXPECT_EQ(list->scrollPosition().y, 0);

    drag({100, 180}, {100, 60});
    // The list is still moving from the drag. The same tap selects once it has come to rest.
    tap({100, 100});  // only stops it
    EXPECT_EQ(changes, 0);
    rest();
    tap({100, 100});
    EXPECT_EQ(changes, 1);
}

TEST_F(Lists, ATapSelectsBeforeTheRowHearsOfIt) {
    std::vector<int> heard;
    const auto row = list->row(2);
    row->keep(row->on(EventType::TAP, [&](Event& event) {
        heard.push_back(list->selectedIndex());
        // Keeps the event from going further, so the selection seen here can't depend on the list
        // hearing the tap after its row.
        event.stopAtOnce();
    }));
    tap({100, 100});
    EXPECT_THAT(heard, ElementsAre(2));
    EXPECT_TRUE(row->isSelected());
    list->setItems(std::vector<int>{7, 8});
    stage->settle();
    EXPECT_EQ(list->selectedIndex(), -1);
    EXPECT_EQ(topNumber(), 7);
}

/// Shows nothing but a button at its left.
struct ButtonRow : RowOf<int> {
    int number = -1;
    std::shared_ptr<Button> button;
    ButtonRow() : RowOf(200, 40) { build({part<Button>().as(NAMED(button)).sized(40, 40)}); }
    void show(const int& item) override { number = item; }
};

TEST_F(Lists, ARowHearsTapsWhereItShowsNothingAndAPressOutlivesNewItems) {
    list->setRow<ButtonRow>();
    stage->settle();
    // The button ends at x 40, so this point lies on an empty part of row 2, which still has to
    // take the tap.
    tap({190, 100});
    EXPECT_EQ(list->selectedIndex(), 2);

    const auto row = std::static_pointer_cast<ButtonRow>(list->row(1));
    int taps = 0;
    row->keep(row->button->on(EventType::TAP, [&] { ++taps; }));
    // Presses the button of row 1, then replaces the items before the release. The row object must
    // be used again for the new item, or the press would have lost its target.
    stage->pointerDown({20, 60});
    list->setItems(std::vector<int>{10, 11, 12});
    stage->settle();
    stage->pointerUp({20, 60}, 0);
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(list->row(1), row);
    EXPECT_EQ(row->number, 11);
}

/// Two pictures and a button.
struct PictureRow : RowOf<int> {
    PictureRow() : RowOf(200, 40) {
        // The pictures meet at x 60, the button covers 120 to 160, and the rest of the row is
        // empty. The cases below cross these borders.
        build({part<Box>().sized(60, 40), part<Box>().at(60, 0).sized(60, 40),
               part<Button>().at(120, 0).sized(40, 40)});
    }
    void show(const int&) override {}
};

TEST_F(Lists, AFingerMayMoveWithinTheRowThatItTaps) {
    constexpr int NOTHING = -1;
    list->setRow<PictureRow>();
    stage->settle();
    const auto answering = list->row(0);
    // Row 0 alone listens for ROLL_OUT. That is why a move of 60 still taps there and doesn't in
    // row 1.
    answering->keep(answering->on(EventType::ROLL_OUT, [] {}));
    int tapsOnList = 0;
    list->keep(list->on(EventType::TAP, [&] { ++tapsOnList; }));
    struct Case {
        Point from, to;
        int tapped;
    };
    for (const auto& [from, to, tapped] : {
             Case{{58, 60}, {63, 58}, 1},          // from picture to picture
             Case{{118, 60}, {121, 60}, NOTHING},  // onto the button
             Case{{121, 60}, {118, 60}, NOTHING},  // and off it
             Case{{30, 78}, {30, 82}, NOTHING},    // into the next row
             Case{{30, 60}, {90, 60}, NOTHING},    // more than a tremble
             Case{{30, 20}, {90, 20}, 0},          // where it can be seen what is pressed
         }) {
        // Clears the selection of the case before, which would otherwise pass for a result of this
        // one.
        list->select(NOTHING);
        tapsOnList = 0;
        stage->pointerDown(from);
        stage->pointerMove(to);
        stage->pointerUp(to, 0);
        EXPECT_EQ(list->selectedIndex(), tapped) << from.x << "," << from.y;
        EXPECT_EQ(tapsOnList, tapped == NOTHING ? 0 : 1) << from.x << "," << from.y;
    }
}

TEST_F(Controls, WhatSinksUnderAFingerStaysUnderIt) {
    const auto card = std::make_shared<Box>();
    card->setSize(100, 50);
    stage->add(card);
    int taps = 0;
    card->keep(card->on(EventType::PRESS, [&] {
        // The pressed pose shifts and shrinks the card, so a corner one unit inside its edge could
        // fall outside what is drawn. The release must count all the same.
        card->setPose({.aside = {0, 5}, .growth = 0.9, .isPressed = true});
    }));
    card->keep(card->on(EventType::TAP, [&] { ++taps; }));
    for (const Point corner : {Point{1, 1}, {99, 1}, {1, 49}, {99, 49}}) {
        card->setPose({});
        tap(corner);
    }
    EXPECT_EQ(taps, 4);
}

TEST_F(Lists, NewRowsOfALargerListHaveTheirPlacesInTheSameFrame) {
    list->setSize(200, 400);
    stage->settle();
    // Row 9 covers y 360 to 400 and comes into view only with the new height; a back of height 40
    // shows that its layout has already run.
    const auto row = std::static_pointer_cast<NumberRow>(list->row(9));
    ASSERT_TRUE(row);
    EXPECT_EQ(row->back->height(), 40);
}

TEST_F(Lists, ANoteStandsThereOnceThereIsKnownToBeNothing) {
    const auto note = std::make_shared<Box>();
    // The fixture's list has items already, so a new one is needed that was never told what it
    // holds.
    list = std::make_shared<List>();
    list->setRow<NumberRow>();
    list->setNote(note);
    EXPECT_FALSE(note->isVisible());
    list->clear();
    EXPECT_TRUE(note->isVisible());
    list->addItem(1);
    EXPECT_FALSE(note->isVisible());
}

}  // namespace
}  // namespace kv
