/*
 * Drives CWindowManager and the classes around it through a simulated stage: windows are
 * registered by id, opened onto a layer above a plain screen, pressed or closed, and then the
 * tests look at what is left. The fixture registers three kinds of window for each test, while the
 * managers behind getInstance() are shared by the tests of the program. Presses that reach the
 * screen and calls of the tutorial's check are counted, which shows what a window let through. The
 * last tests open no window and check the sizes, colour matrices and sheet cells of the drawing
 * helpers.
 */
#include <gtest/gtest.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GlobalData.h"
#include "core/OpenedWindowManager.h"
#include "core/Send.h"
#include "platform/display/Button.h"
#include "platform/display/Shapes.h"
#include "support/Drive.h"

namespace kv {

struct QuestGuideTemplet {};

namespace {

CWindowManager& windows() {
    return CWindowManager::getInstance();
}

/// A window with a button that closes it, a listener on the bus and a timer.
class ShopView : public CModalWindow, public IBack {
public:
    explicit ShopView(i32 type = 0) : CModalWindow(false), storeType(type) {
        ++alive;
        auto button = std::make_shared<Button>();
        button->setName("btnClose");
        button->setSize(200, 100);
        button->setPosition(300, 300);
        add(button);
        // The handler closes the window while its own button is still handling the tap, so the
        // window is taken down from inside a call that began in one of its children.
        keep(button->on(EventType::TAP, [this](Event&) { back(); }));
        keep(Send::getMessage(MsgType::STORE_REFRESH, [] { ++heard; }));
        keep(clock().every(100, [] { ++ticks; }));
    }
    ~ShopView() override { --alive; }
    void back() override { closeSelf(); }

    i32 storeType;
    // These belong to the class because the tests read them after the window is gone. BagView
    // inherits them and counts into the same three.
    static inline int alive = 0, heard = 0, ticks = 0;
};

class BagView : public ShopView {};

/// Closes when somebody presses beside it.
class TipView : public CModalWindow {
public:
    explicit TipView(const QuestGuideTemplet&) {}

protected:
    // The base handles the press first and the tip closes afterwards. The press still doesn't
    // reach the screen below, as the tutorial test checks.
    void stopMouseDown(Event& event) override {
        CModalWindow::stopMouseDown(event);
        closeSelf();
    }
};

class WindowsTest : public testing::Test {
protected:
    WindowsTest() {
        layer->setName("layer");
        // The screen is added before the layer, so the windows in the layer lie above it and can
        // keep presses from it.
        drive.stage()->add(screen);
        drive.stage()->add(layer);
        screen->setSize(1920, 1080);
        screen->keep(screen->on(EventType::PRESS, [this](Event&) { ++pressesOnScreen; }));
        // The fourth argument is what needHidBackground() later answers for the class. The fifth
        // is false for the tip alone, whose opening must neither add a tutorial state nor start a
        // check.
        windows().registerWindow(WindowId::UI_SHOP, windowType<ShopView>(WindowId::UI_SHOP), layer, true);
        windows().registerWindow(WindowId::UI_BAG, windowType<BagView>(WindowId::UI_BAG), layer);
        windows().registerWindow(WindowId::UI_GUIDE_TIP, windowType<TipView>(WindowId::UI_GUIDE_TIP), layer,
                                 false, false);
        windows().tutorial.checkQuestGuide = [this] { ++guideChecks; };
    }

    // Declared first, so it is made before the nodes that join its stage and destroyed after them.
    Drive drive;
    std::shared_ptr<Box> screen = std::make_shared<Box>();
    std::shared_ptr<Node> layer = std::make_shared<Node>();
    int pressesOnScreen = 0, guideChecks = 0;
};

TEST_F(WindowsTest, AWindowClosesInsideItsOwnButtonAndLeavesNothingBehind) {
    // Holding only a weak pointer lets expired() show below that nobody owns the window any more;
    // a shared pointer here would keep it alive.
    const auto window = std::weak_ptr(windows().openWindow(WindowId::UI_SHOP, 3));
    ASSERT_FALSE(window.expired());
    EXPECT_EQ(std::dynamic_pointer_cast<ShopView>(window.lock())->storeType, 3);
    EXPECT_EQ(OpenedWindowManager::getInstance().openWindows().size(), 1u);
    drive.tap("btnClose");
    EXPECT_FALSE(windows().isWindowOpened(WindowId::UI_SHOP));
    EXPECT_TRUE(layer->children().empty());
    EXPECT_TRUE(window.expired());
    EXPECT_EQ(ShopView::alive, 0);
    EXPECT_TRUE(OpenedWindowManager::getInstance().openWindows().empty());

    // The message and the step of 500, against a timer set to 100, would raise the counters if a
    // listener or timer had outlived the window.
    Send::sendMessage(MsgType::STORE_REFRESH);
    drive.step(500);
    EXPECT_EQ(ShopView::heard + ShopView::ticks, 0);
    drive.tap({50, 50});
    EXPECT_EQ(pressesOnScreen, 1) << "the screen can be reached again";
}

TEST_F(WindowsTest, NothingBeneathAWindowCanBeReachedWhereverItLiesAndHoweverLargeTheStageIs) {
    const auto window = windows().openWindow(WindowId::UI_BAG);
    // Small and moved, the window leaves the four corners outside its own area, so what stops
    // these taps is not its content.
    window->setScale(0.5);
    window->setPosition(400, 200);
    for (const Point corner : {Point{1, 1}, {1919, 1}, {1, 1079}, {1919, 1079}})
        drive.tap(corner);
    drive.stage()->setSize(2500, 1400);
    // The screen grows along with the stage; otherwise the tap at 2499, 1399 would miss it and the
    // count would stay 0 for the wrong reason.
    screen->setSize(2500, 1400);
    drive.tap({2499, 1399});
    EXPECT_EQ(pressesOnScreen, 0);
    // The button begins at 300 and is 200 wide, which gives 500. The scale of 0.5 doesn't change
    // this width.
    EXPECT_EQ(window->width(), 500) << "the window is as large as its content";
}

TEST_F(WindowsTest, AWindowDarkensTheWholeScreen) {
    screen->setColour(0xffffff);
    const auto colourAt = [&](int x, int y) {
        const Pixels pixels = drive.picture();
        // A pixel takes four bytes, and reading the first is enough because the colours here run
        // from white to black.
        return int(pixels.data[std::size_t(y * pixels.width + x) * 4]);
    };
    EXPECT_EQ(colourAt(5, 5), 255);
    const auto window = windows().openWindow(WindowId::UI_BAG);
    window->setPosition(100, 100);
    // White under black at an alpha of 0.4 gives 255 * 0.6 = 153. The window stands at 100, 100,
    // yet the pixel at 1, 1 is darkened as well.
    EXPECT_NEAR(colourAt(1, 1), 153, 1);
    EXPECT_NEAR(colourAt(1918, 1078), 153, 1);
    window->setBackgroundAlpha(1);
    EXPECT_EQ(colourAt(1918, 1078), 0);
    window->setAlpha(0.5);
    window->setPosition(0, 0);
    // The backdrop is opaque black by now, so half the window's alpha leaves half of the white:
    // 255 * 0.5 = 127.5.
    EXPECT_NEAR(colourAt(1918, 1078), 128, 1) << "it fades with the window";
}

TEST_F(WindowsTest, OpeningAnOpenWindowReplacesIt) {
    // Keeping the first window alive also keeps its address in use, so the comparison with the
    // second can't be upset by a reused address.
    const auto first = windows().openWindow(WindowId::UI_SHOP, 1);
    windows().openWindow(WindowId::UI_BAG);
    EXPECT_TRUE(windows().isWindowOnTop(WindowId::UI_BAG));
    const auto second = windows().openWindow(WindowId::UI_SHOP, 2);
    EXPECT_NE(first, second);
    // The bag and the second shop; the first shop has left the layer although the test still holds
    // it.
    EXPECT_EQ(layer->children().size(), 2u);
    EXPECT_TRUE(windows().isWindowOnTop(WindowId::UI_SHOP));
    windows().closeWindow(WindowId::UI_SHOP);
    EXPECT_TRUE(windows().isWindowOnTop(WindowId::UI_BAG));
    windows().closeAllOpenedWindow();
    EXPECT_FALSE(windows().isWindowOnTop(WindowId::UI_BAG));
    EXPECT_TRUE(layer->children().empty());
}

TEST_F(WindowsTest, WhatCannotBeOpenedLeavesEverythingAsItWas) {
    // UI_CHEST is never registered by the fixture, UI_SHOP is closed without being open, and
    // UI_BAG is opened after its registration is gone. None of the three may touch the tutorial's
    // states.
    EXPECT_EQ(windows().openWindow(WindowId::UI_CHEST), nullptr);
    windows().closeWindow(WindowId::UI_SHOP);
    windows().unRegisterWindow(WindowId::UI_BAG);
    EXPECT_EQ(windows().openWindow(WindowId::UI_BAG), nullptr);
    EXPECT_EQ(guideChecks, 0);
    EXPECT_EQ(windows().tutorial.arrIsLastOpenState, std::vector<bool>{true});
}

TEST_F(WindowsTest, TheTutorialLooksAtEachChangeButNotAtItsOwn) {
    auto& states = windows().tutorial.arrIsLastOpenState;
    windows().openWindow(WindowId::UI_GUIDE_TIP, {});
    EXPECT_EQ(guideChecks, 0);
    EXPECT_EQ(states, std::vector<bool>{true});

    // Each check now opens the tip, replacing one that is open. If the tip's own opening or
    // closing started a check, this would call itself without end.
    windows().tutorial.checkQuestGuide = [this] {
        ++guideChecks;
        windows().openWindow(WindowId::UI_GUIDE_TIP, {});
    };
    windows().openWindow(WindowId::UI_SHOP, 1);
    windows().openWindow(WindowId::UI_SHOP, 1);
    EXPECT_EQ(states, (std::vector<bool>{true, false}));
    // The first opening counts one. Opening the shop again closes the old one and opens a new one,
    // which counts two more, while the states still hold a single entry for the shop.
    EXPECT_EQ(guideChecks, 3);
    EXPECT_TRUE(windows().isWindowOnTop(WindowId::UI_GUIDE_TIP));

    states = {true};  // another screen
    windows().closeWindow(WindowId::UI_SHOP);
    // The shop's own entry is gone already, so closing it must not take away the last one that is
    // left.
    EXPECT_EQ(states, std::vector<bool>{true});
    drive.tap({5, 5});
    EXPECT_FALSE(windows().isWindowOpened(WindowId::UI_GUIDE_TIP)) << "it closes when pressed beside";
    EXPECT_EQ(pressesOnScreen, 0);
}

TEST_F(WindowsTest, WindowsThatFillTheScreenAreKnownByTheirClass) {
    EXPECT_TRUE(windows().needHidBackground("ShopView"));
    EXPECT_FALSE(windows().needHidBackground("BagView"));
}

TEST_F(WindowsTest, TheBackKeyAsksToLeaveTheGameExceptInABattle) {
    OpenedWindowManager::getInstance().listenTo(*drive.stage());
    std::string heard;
    // The results are kept in variables because the listeners are needed until the test ends.
    auto back = Send::getMessage(MsgType::COMMOM_KEYDOWN_BACK, [&] { heard += "back "; });
    auto exit = Send::getMessage(MsgType::GAME_EXIT_COMFIRM, [&](const std::string& text) { heard += text; });
    Event key{EventType::KEY_DOWN};
    key.key = Key::BACK;
    EXPECT_FALSE(drive.stage()->key(EventType::KEY_DOWN, key)) << "the platform doesn't leave by itself";
    EXPECT_EQ(heard, "back 确定退出游戏？");

    heard.clear();
    GameViewData::setGameState(GameState::BATTLE);
    drive.pressBack();
    drive.press(Key::ENTER);
    // In a battle the back key is still announced, but the question about leaving isn't, and ENTER
    // adds nothing.
    EXPECT_EQ(heard, "back ");
}

TEST_F(WindowsTest, AWindowThatComesBackWhenItClosesIsOpenOnce) {
    const auto window = windows().openWindow(WindowId::UI_BAG);
    // Only this first window has the listener. Opening the bag again removes it, which opens
    // another bag in the middle of the replacement, and still just one may remain.
    window->keep(window->on(EventType::REMOVED_FROM_STAGE, [] { windows().openWindow(WindowId::UI_BAG); }));
    EXPECT_NE(windows().openWindow(WindowId::UI_BAG), nullptr);
    EXPECT_EQ(layer->children().size(), 1u);
    windows().closeWindow(WindowId::UI_BAG);
    EXPECT_TRUE(layer->children().empty());
}

TEST_F(WindowsTest, AWindowOpensOnceWhoeverShowsIt) {
    struct Counting : CModalWindow {
        void onOpen() override { ++opened; }
        int opened = 0;
    };
    const auto window = std::make_shared<Counting>();
    // The window goes into the layer without the manager, and coming back after a removal must not
    // count as a second opening.
    layer->add(window);
    layer->remove(window);
    layer->add(window);
    EXPECT_EQ(window->opened, 1);
}

TEST_F(WindowsTest, ViewsAreScaledToTheStage) {
    Define::setStageSize(2880, 1080);
    GUITools::windowScale(*screen);
    // The height allows a scale of 1, so the 1920 wide view is centred in 2880: (2880 - 1920) / 2
    // = 480.
    EXPECT_EQ(screen->x(), 480);
    EXPECT_EQ(screen->scaleX(), 1);
    screen->setSize(1001, 540);
    GUITools::windowCenter(*screen);
    // (2880 - 1001) / 2 is 939.5, and the half is dropped.
    EXPECT_EQ(screen->x(), 939);
    EXPECT_EQ(screen->y(), 270);
}

TEST(GuiToolsTest, ColoursAreTakenAway) {
    EXPECT_EQ(GpuStageTool::getSaturationMatrix(0),
              (ColourMatrix{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0}));
    // A tenth of the colour is kept. For red that is 0.299 * 0.9 = 0.2691, plus 0.1 on the
    // diagonal = 0.3691. The weights of a colour row add up to 1, so white stays white.
    const ColourMatrix expected{0.3691f, 0.5283f, 0.1026f, 0, 0, 0.2691f, 0.6283f, 0.1026f, 0, 0,
                                0.2691f, 0.5283f, 0.2026f, 0, 0, 0,       0,       0,       1, 0};
    const ColourMatrix gray = GUITools::getGpuGrayFilter();
    for (std::size_t i = 0; i < gray.size(); ++i)
        EXPECT_NEAR(gray[i], expected[i], 1e-5) << i;
}

TEST(GuiToolsTest, ASheetIsCutIntoWholeCells) {
    const auto sheet = std::make_shared<Texture>(Pixels{100, 50, std::vector<u8>(100 * 50 * 4)});
    const auto cells = CBitmapUtil::splitBitmap(sheet, 30, 20);
    // Three cells of 30 fit into 100 and two of 20 into 50; the 10 pixels left over on the right
    // and at the bottom are dropped. Cells are numbered row by row, so number 4 is the second of
    // the second row.
    ASSERT_EQ(cells.size(), 6u);
    EXPECT_EQ(cells[4].region, (Rect{30, 20, 30, 20}));
    EXPECT_TRUE(CBitmapUtil::splitBitmap(sheet, 101, 10).empty());
    // A cell width of 0 gives an empty list, the same answer as a cell wider than the sheet.
    EXPECT_TRUE(CBitmapUtil::splitBitmap(sheet, 0, 10).empty());
}

}  // namespace
}  // namespace kv
