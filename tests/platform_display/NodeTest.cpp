/*
 * Checks the tree of nodes: the order of children, who gets a touch, how long a closed window
 * lives, anchors, the states of a layout, and drawing. Most tests make a Stage without a window
 * and pass it touches with times of their own, so nothing depends on the clock. Places and sizes
 * can be read at once, while changes of state are announced by settle(), and released nodes go
 * when endTurn() is called.
 */
#include <gmock/gmock.h>

#include "platform/base/Turn.h"
#include "platform/display/Layout.h"
#include "platform/display/Node.h"
#include "platform/display/Shapes.h"
#include "platform/display/Stage.h"
#include "platform/display/Window.h"

namespace kv {
namespace {

using testing::ElementsAre;

// Gives the box a size of its own, which goes before its anchors; a test that wants the anchors to
// decide has to clear it. The last test looks for 0x99, the blue part of this colour.
std::shared_ptr<Box> boxAt(double x, double y, double width, double height) {
    auto box = std::make_shared<Box>(0x336699);
    box->setPosition(x, y);
    box->setSize(width, height);
    return box;
}

TEST(Node, AddingAgainMovesToTheTopWithoutBeingAddedTwice) {
    const auto stage = Stage::make(100, 100);
    const auto a = boxAt(0, 0, 10, 10), b = boxAt(0, 0, 10, 10), c = boxAt(0, 0, 10, 10);
    int added = 0;
    // keep() ties the subscription to the node itself; the counter it writes to has to outlive the
    // events.
    a->keep(a->on(EventType::ADDED_TO_STAGE, [&](Event&) { ++added; }));
    stage->add(a);
    stage->add(b);
    stage->add(a);
    EXPECT_THAT(stage->children(), ElementsAre(b, a));
    // Moving a node within its parent does not take it off the stage, so the event came only the
    // first time.
    EXPECT_EQ(added, 1);
    stage->addAt(a, 0);
    EXPECT_THAT(stage->children(), ElementsAre(a, b));
    stage->add(c);
    // The index is meant as it is before the node is taken out: c stands at 2 in a, b, c, and a
    // lands right beneath it, at 1. Taking a out first and then inserting at 2 would put it above
    // c.
    stage->addAt(a, *stage->indexOf(c.get()));
    EXPECT_THAT(stage->children(), ElementsAre(b, a, c));
}

TEST(Node, AWindowMayCloseItselfInsideItsOwnButton) {
    const auto stage = Stage::make(100, 100);
    auto window = boxAt(0, 0, 100, 100);
    auto button = boxAt(10, 10, 20, 20);
    std::weak_ptr<Node> gone = window;
    bool finished = false;
    // The handler holds a plain pointer, because the window owns the button and the button owns
    // the handler; a shared pointer would keep all three alive for good. Reading the children
    // after release() works only because the window lives until the turn ends.
    button->keep(button->on(EventType::TAP, [&, raw = window.get()](Event&) {
        raw->removeFromParent();
        raw->release();
        finished = raw->children().size() == 1;
    }));
    // The exchanges leave the test without a pointer of its own. The tree is the only owner, so
    // removing the window really takes away its last regular holder.
    window->add(std::exchange(button, nullptr));
    stage->add(std::exchange(window, nullptr));
    stage->pointerDown({15, 15});
    stage->pointerUp({15, 15}, 10);
    EXPECT_TRUE(finished);
    endTurn();
    EXPECT_TRUE(gone.expired());
}

TEST(Node, ADoubleTapStaysOutOfWhatLiesBeneathAWindowThatItCloses) {
    const auto stage = Stage::make(100, 100);
    const auto beneath = boxAt(0, 0, 100, 100), window = boxAt(0, 0, 100, 100);
    int taps = 0;
    beneath->keep(beneath->on(EventType::TAP, [&](Event&) { ++taps; }));
    window->keep(window->on(EventType::TAP, [raw = window.get()](Event&) { raw->removeFromParent(); }));
    // A tap of 10 milliseconds, at a time chosen by the test.
    const auto tap = [&](Point at, i64 now) {
        stage->pointerDown(at);
        stage->pointerUp(at, now + 10);
    };
    stage->add(beneath);
    stage->add(window);
    tap({50, 50}, 1000);
    // A tenth of a second after the first tap closed the window, and two pixels beside it: this is
    // the second half of a double tap and must not reach the box that has just come into view.
    tap({52, 50}, 1100);
    EXPECT_EQ(taps, 0);
    tap({90, 50}, 1150);
    EXPECT_EQ(taps, 1) << "somewhere else it is meant";
    for (const i64 now : {1250, 1300, 1350})
        tap({90, 50}, now);
    EXPECT_EQ(taps, 4) << "as are all taps on what stays";
    stage->add(window);
    tap({50, 50}, 2000);
    // After 400 milliseconds at the same place it is a tap of its own and counts.
    tap({50, 50}, 2400);
    EXPECT_EQ(taps, 5) << "and those that take their time";
}

TEST(Node, TouchSwitchesDecideWhoIsMeant) {
    const auto stage = Stage::make(100, 100);
    const auto beneath = boxAt(0, 0, 50, 50), group = boxAt(0, 0, 50, 50), child = boxAt(0, 0, 20, 20);
    stage->add(beneath);
    stage->add(group);
    group->add(child);
    struct Case {
        Touch touch;
        std::shared_ptr<Node> onChild, besides;
    };
    // The first point lies in all three boxes, the second outside the child but inside the group.
    // With SELF the group takes the touch that falls on its child, with CHILDREN its own surface
    // lets touches through, and with NONE both points reach the box beneath.
    for (const auto& [touch, onChild, besides] :
         {Case{Touch::ALL, child, group}, Case{Touch::CHILDREN, child, beneath},
          Case{Touch::SELF, group, group}, Case{Touch::NONE, beneath, beneath}}) {
        group->setTouch(touch);
        EXPECT_EQ(stage->hitTest({10, 10}), onChild);
        EXPECT_EQ(stage->hitTest({40, 40}), besides);
    }
}

TEST(Node, AnchorsFollowTheParentAndColumnsFollowTheirContent) {
    const auto stage = Stage::make(200, 100);
    const auto panel = boxAt(0, 0, 0, 0);
    // The size of 0 by 0 from boxAt() would win over the anchors, as the box with its own size
    // shows further down.
    panel->clearSize();
    panel->setAnchors({.left = 10, .right = 10, .top = 5, .bottom = 5});
    const auto column = std::make_shared<Column>(4);
    column->setAnchors({.right = 0, .bottom = 0});
    column->add(boxAt(0, 0, 30, 10));
    column->add(boxAt(0, 0, 20, 10));
    panel->add(column);
    stage->add(panel);
    // 200 - 10 - 10 = 180. The column is 10 + 4 + 10 = 24 high and as wide as its widest box, so
    // held at the right edge it starts at 180 - 30 = 150.
    EXPECT_EQ(panel->width(), 180);
    EXPECT_EQ(column->height(), 24);
    EXPECT_EQ(column->x(), 150);
    const auto withOwnSize = boxAt(0, 0, 30, 20);
    withOwnSize->setAnchors({.left = 0, .right = 0, .top = 0, .bottom = 0});
    panel->add(withOwnSize);
    EXPECT_EQ(Size(withOwnSize->width(), withOwnSize->height()), Size(30, 20));
    stage->setSize(400, 100);
    EXPECT_EQ(panel->width(), 380);
    EXPECT_EQ(column->x(), 350);
}

// A layout with two states. One button is there only while busy, the other moves from 1 to 2.
// build() fills the pointers, and the first state listed is the one it starts in.
struct SampleLayout : Layout {
    std::shared_ptr<Box> btnWait, btnGo;
    SampleLayout() : Layout(100, 100) {
        setStates({"idle", "busy"});
        build({
            part<Box>().as(NAMED(btnGo)).sized(10, 10).varies(&Node::setX, 1.0, {{"busy", 2.0}}),
            part<Box>().as(NAMED(btnWait)).only({"busy"}),
        });
    }
};

TEST(Layout, StatesDecideWhatIsThereAndAreAnnouncedOnce) {
    const auto layout = std::make_shared<SampleLayout>();
    int changes = 0;
    layout->keep(layout->on(EventType::STATE_CHANGE, [&](Event&) { ++changes; }));
    const auto stage = Stage::make(100, 100);
    stage->add(layout);
    EXPECT_EQ(changes, 0);
    // The starting state is announced too, but not before the stage settles.
    stage->settle();
    EXPECT_EQ(changes, 1);
    EXPECT_FALSE(layout->btnWait->isPresent());
    layout->setState("busy");
    layout->setState("busy");
    // A name that is not among the states changes nothing: the layout stays busy, as the checks
    // below see.
    layout->setState("unknown");
    stage->settle();
    EXPECT_EQ(changes, 2);
    EXPECT_TRUE(layout->btnWait->isPresent());
    EXPECT_EQ(layout->btnGo->x(), 2);
    EXPECT_EQ(layout->find("btnWait"), layout->btnWait);
    layout->setState("idle");
    // Away and back before the stage settles is announced once, although the state is the same as
    // at the last announcement.
    layout->setState("busy");
    stage->settle();
    EXPECT_EQ(changes, 3);
    stage->remove(layout);
    // Coming back to the stage is no change of state, so the count stays.
    stage->add(layout);
    stage->settle();
    EXPECT_EQ(changes, 3);
}

TEST(Window, DrawsTheTreeWithoutADisplay) {
    Window window({.width = 64, .height = 32, .headless = true});
    ASSERT_TRUE(window.isOpen());
    window.stage()->add(boxAt(8, 8, 16, 16));
    const Pixels picture = window.takePicture();
    // Reads the third byte of a pixel, the blue one. The box covers 8 to 24 in both directions, so
    // the first point is background and the second is box.
    const auto at = [&](int x, int y) { return picture.data[std::size_t(y * picture.width + x) * 4 + 2]; };
    EXPECT_EQ(at(2, 2), 0x00);
    EXPECT_EQ(at(10, 10), 0x99);
}

}  // namespace
}  // namespace kv
