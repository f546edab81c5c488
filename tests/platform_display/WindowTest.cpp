/*
 * Checks the window from both sides: what it makes of SDL's events and when it paints. Input tests
 * push events into SDL's queue, let pollInput() take them out and look at what the stage heard.
 * Drawing tests count how often a box is painted, or hold back the unpacking of picture files to
 * see what is shown meanwhile. All windows are headless, so no display is needed.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include "platform/base/Turn.h"
#include "platform/display/DisplayNeeds.h"
#include "platform/display/Shapes.h"
#include "platform/display/TextInput.h"
#include "platform/display/Window.h"

namespace kv {
namespace {

using testing::ElementsAre;

class WindowInput : public testing::Test {
protected:
    WindowInput() {
        // Keeps a copy of each event in the order in which it came, so tests can compare whole
        // sequences.
        for (const EventType type : {EventType::TAP, EventType::TOUCH_BEGIN, EventType::TOUCH_END,
                                     EventType::WHEEL, EventType::KEY_DOWN, EventType::DOUBLE_TAP})
            stage.keep(stage.on(type, [this](Event& event) { heard.push_back(event); }));
    }
    // SDL copies the event into its queue, so the address of a parameter will do.
    static void push(SDL_Event event) { SDL_PushEvent(&event); }
    static void pushButton(u32 type, int x, int y, u32 time, u8 button = SDL_BUTTON_LEFT) {
        SDL_Event event{};
        event.type = type;
        // The fields in SDL's order: type, time, window, mouse, button, pressed or not, clicks,
        // padding and place. The clicks are 1 each time, so a double tap can only be found from
        // times and places.
        event.button = {type, time, 0, 0, button, u8(type == SDL_MOUSEBUTTONDOWN), 1, 0, x, y};
        push(event);
    }
    // SDL gives the place of a finger as a fraction of the window, from 0 to 1.
    static void pushFinger(u32 type, SDL_FingerID finger, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = finger;
        event.tfinger.x = x;
        event.tfinger.y = y;
        push(event);
    }
    // Control is held for each key. The scancode tells the place on the keyboard, whatever script
    // the code belongs to.
    static void pushKey(SDL_Keycode code, SDL_Scancode scancode = SDL_SCANCODE_UNKNOWN) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {scancode, code, KMOD_LCTRL, 0};
        push(event);
    }

    Window window{{.width = 200, .height = 100, .headless = true}};
    // Refers into the window, which is therefore declared first.
    Stage& stage = *window.stage();
    std::vector<Event> heard;
};

TEST_F(WindowInput, TheMouseTapsAndTapsTwice) {
    for (const u32 time : {100u, 300u}) {
        pushButton(SDL_MOUSEBUTTONDOWN, 20, 30, time);
        pushButton(SDL_MOUSEBUTTONUP, 20, 30, time + 50);
        // The right button is pressed between the two taps and must neither be heard nor disturb
        // the double tap.
        pushButton(SDL_MOUSEBUTTONDOWN, 20, 30, time + 60, SDL_BUTTON_RIGHT);
    }
    EXPECT_TRUE(window.pollInput());
    std::vector<EventType> types;
    for (const Event& event : heard)
        types.push_back(event.type);
    EXPECT_THAT(types, ElementsAre(EventType::TOUCH_BEGIN, EventType::TOUCH_END, EventType::TAP,
                                   EventType::TOUCH_BEGIN, EventType::TOUCH_END, EventType::TAP,
                                   EventType::DOUBLE_TAP));
    EXPECT_EQ(heard.front().position, (Point{20, 30}));
}

TEST_F(WindowInput, FingersHaveNumbersAndTheFirstOneTaps) {
    pushFinger(SDL_FINGERDOWN, 71, 0.5f, 0.5f);
    pushFinger(SDL_FINGERDOWN, 72, 0.25f, 0.5f);
    pushFinger(SDL_FINGERUP, 71, 0.5f, 0.5f);
    pushFinger(SDL_FINGERDOWN, 73, 0.75f, 0.5f);
    window.pollInput();
    std::vector<std::pair<int, double>> touches;
    for (const Event& event : heard)
        if (event.type == EventType::TOUCH_BEGIN) touches.emplace_back(event.touch, event.position.x);
    // SDL's numbers become small ones: 71 is 0 and 72 is 1. When 71 goes up its number is free,
    // and 73 gets it. The places are fractions of a width of 200, so 0.75 is 150.
    EXPECT_THAT(touches, ElementsAre(std::pair{0, 100.0}, std::pair{1, 50.0}, std::pair{0, 150.0}));
    // Follows two beginnings and one end: the finger with number 0 taps although another is still
    // down.
    EXPECT_EQ(heard[3].type, EventType::TAP);
}

TEST_F(WindowInput, KeysAreNamedAndBackLeavesUnlessSomebodyMinds) {
    pushKey('w');
    pushKey(0x446, SDL_SCANCODE_W);  // the same key of another script
    pushKey(SDLK_LEFT);
    EXPECT_TRUE(window.pollInput());
    ASSERT_EQ(heard.size(), 3u);
    EXPECT_EQ(heard[0].text, "w");
    EXPECT_EQ(heard[1].text, "w");
    EXPECT_TRUE(heard[0].control);
    EXPECT_EQ(heard[2].key, Key::LEFT);
    {
        // The listener goes at the end of this block. While it is there it stops Escape from
        // leaving; without it pollInput() returns false.
        const auto minds = stage.on(EventType::KEY_DOWN, [](Event& event) { event.preventDefault(); });
        pushKey(SDLK_ESCAPE);
        EXPECT_TRUE(window.pollInput());
    }
    pushKey(SDLK_ESCAPE);
    EXPECT_FALSE(window.pollInput());
}

TEST_F(WindowInput, TextIsTypedAndComposed) {
    std::vector<std::pair<std::string, bool>> typed;
    const auto listening = stage.textTyped.listen(
        [&](const std::string& text, bool composing) { typed.emplace_back(text, composing); });
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    SDL_strlcpy(event.edit.text, "ni", sizeof event.edit.text);
    push(event);
    const std::string longText(100, 'n');
    event = {};
    event.type = SDL_TEXTEDITING_EXT;
    // This kind of event carries a pointer instead of a short array, and whoever takes it from the
    // queue has to free the text. So it gets a copy made by SDL, not a pointer into the string.
    event.editExt.text = SDL_strdup(longText.c_str());
    push(event);
    event = {};
    event.type = SDL_TEXTINPUT;
    SDL_strlcpy(event.text.text, "你", sizeof event.text.text);
    push(event);
    window.pollInput();
    EXPECT_THAT(typed, ElementsAre(std::pair<std::string, bool>{"ni", true},
                                   std::pair<std::string, bool>{longText, true},
                                   std::pair<std::string, bool>{"你", false}));

    const auto input = std::make_shared<TextInput>();
    input->setSize(100, 40);
    stage.add(input);
    // Moves the focus and draws once, after which SDL's text input has to be on or off to match
    // the focus.
    const auto isTypingWith = [&](const std::shared_ptr<Node>& focus) {
        stage.setFocus(focus);
        window.draw();
        return SDL_IsTextInputActive() == SDL_TRUE;
    };
    EXPECT_FALSE(isTypingWith(nullptr));
    EXPECT_TRUE(isTypingWith(input));
    EXPECT_FALSE(isTypingWith(nullptr));
}

// A box that counts its paintings and otherwise paints as usual, which shows whether a frame was
// drawn anew or left as it was.
struct CountingBox : Box {
    int painted = 0;
    using Box::Box;
    void paint(Canvas& canvas) override {
        ++painted;
        Box::paint(canvas);
    }
};

TEST_F(WindowInput, OnlyChangesAreDrawn) {
    const auto box = std::make_shared<CountingBox>(0xff0000);
    const auto group = std::make_shared<Node>();
    box->setSize(10, 10);
    group->add(box);
    stage.add(group);
    // Draws twice after the change: a result of 1 means that the first frame painted the box and
    // the second found nothing to do.
    const auto paintedBy = [&](const std::function<void()>& change) {
        const int before = box->painted;
        change();
        window.draw();
        window.draw();
        return box->painted - before;
    };
    EXPECT_EQ(paintedBy([] {}), 1);
    EXPECT_EQ(paintedBy([] {}), 0);
    EXPECT_EQ(paintedBy([&] { box->setX(5); }), 1);
    EXPECT_EQ(paintedBy([&] { box->setColour(0x00ff00); }), 1);
    EXPECT_EQ(paintedBy([&] { group->setVisible(false); }), 0);
    // The box moves while its group is hidden, which needs no new frame.
    EXPECT_EQ(paintedBy([&] { box->setX(6); }), 0);
    EXPECT_EQ(paintedBy([&] { group->setVisible(true); }), 1);
    EXPECT_EQ(paintedBy([&] { window.takePicture(); }), 2);

    // With a glow it is painted into a picture, which moves and grows with it, and gets its proper size at
    // rest.
    EXPECT_EQ(paintedBy([&] { group->setFilters({Glow{}}); }), 1);
    EXPECT_EQ(paintedBy([&] { group->setPosition(20, 20); }), 0);
    // Three frames, each at another scale, only stretch the picture that is there. The first frame
    // at an unchanged scale paints it once in its proper size.
    const int before = box->painted;
    for (const double scale : {1.1, 1.2, 1.3}) {
        group->setScale(scale);
        window.draw();
    }
    EXPECT_EQ(box->painted, before);
    EXPECT_EQ(paintedBy([] {}), 1);
}

TEST_F(WindowInput, TheMainLoopRunsUntilTheWindowIsClosed) {
    int turns = 0, frames = 0;
    const auto listening = stage.frame.listen([&](double) { ++frames; });
    window.run([&] {
        SDL_Event event{};
        event.type = SDL_QUIT;
        // The window is closed during the third turn, and that turn still gets its frame.
        if (++turns == 3) push(event);
    });
    EXPECT_EQ(turns, 3);
    EXPECT_EQ(frames, 3);
}

/// A window that is shown, with time for little more than a frame, and hands that are slow to unpack files.
class LatePicture : public testing::Test {
protected:
    LatePicture() {
        // Takes the place of the work beside the main thread: orders are only put on a list, and
        // unpack() runs them when the test wants it. Order and subscription share one life, so an
        // order whose subscription has ended does nothing.
        displayNeeds().workBeside = [this](auto work) {
            const auto life = std::make_shared<Subscription::Life>();
            orders.push_back([work, life] {
                if (life->alive) work();
            });
            return Subscription(life);
        };
        Pixels red{SIDE, SIDE, std::vector<u8>(std::size_t(SIDE) * SIDE * 4, 255)};
        // Clears green and blue and leaves red and alpha at 255.
        for (std::size_t i = 0; i < red.data.size(); ++i)
            if (i % 4 == 1 || i % 4 == 2) red.data[i] = 0;
        setPictureFolders({testing::TempDir()});
        savePicture(red, testing::TempDir() + "/late.png");
    }
    // The needs are shared by the whole program and hold a function that points to this fixture,
    // so they are reset before it goes.
    ~LatePicture() override { displayNeeds() = {}; }
    void unpack() {
        // The list is emptied before its orders run, so an order placed by one of them goes to the
        // new list and does not disturb this loop.
        for (const auto& order : std::exchange(orders, {}))
            order();
    }
    // One whole turn: draws, ends the turn and tells whether a picture was still missing.
    bool isLateAfterDrawing() {
        window.draw();
        endTurn();
        return stage.isPictureLate();
    }
    /// In how few frames depends on the machine.
    bool untilUpToDate() {
        // Only a limit so that a failure ends; as a rule the loop returns long before.
        constexpr u64 A_MINUTE = 60'000;
        for (const u64 end = SDL_GetTicks64() + A_MINUTE; SDL_GetTicks64() < end;)
            if (!isLateAfterDrawing() && window.isUpToDate()) return true;
        return false;
    }

    static constexpr int SIDE = 600;
    Window window{{.width = 200, .height = 100, .headless = true}};
    Stage& stage = *window.stage();
    std::vector<std::function<void()>> orders;
};

TEST_F(LatePicture, TheLastOneStaysUntilALargeFileIsUnpacked) {
    EXPECT_FALSE(isLateAfterDrawing());
    const auto picture = std::make_shared<Picture>("late.png");
    EXPECT_EQ(picture->image().size(), (Size{SIDE, SIDE}));  // known before
    stage.add(picture);
    EXPECT_TRUE(isLateAfterDrawing());
    EXPECT_TRUE(isLateAfterDrawing());
    EXPECT_FALSE(window.isUpToDate());
    // Two frames have asked for the file, but it is ordered only once.
    EXPECT_EQ(orders.size(), 1u);
    unpack();
    EXPECT_TRUE(untilUpToDate());
    // The first byte is the red of the upper left pixel, which the picture covers.
    EXPECT_EQ(window.takePicture().data[0], 255);
}

TEST_F(LatePicture, NobodyUnpacksWhatIsNotSeen) {
    auto picture = std::make_shared<Picture>("late.png");
    picture->setVisible(false);
    stage.add(picture);
    EXPECT_FALSE(isLateAfterDrawing());
    EXPECT_TRUE(orders.empty());
    picture->setVisible(true);
    EXPECT_TRUE(isLateAfterDrawing());
    // Gives away the test's own pointer, so nothing holds the picture any longer and its texture
    // can go with it.
    stage.remove(std::exchange(picture, nullptr));
    EXPECT_FALSE(isLateAfterDrawing());
    EXPECT_EQ(findTexture("late.png"), nullptr);
    unpack();  // the order has ended with the picture
}

TEST_F(LatePicture, KeepsItsLookUntilTheNewOneIsReady) {
    const auto picture = std::make_shared<Picture>("late.png");
    const Texture& texture = *picture->image().texture;
    stage.add(picture);
    window.takePicture();
    ASSERT_TRUE(savePicture({1500, 1500, std::vector<u8>(9'000'000)}, testing::TempDir() + "/large.png"));
    // 1500 * 1500 * 4 bytes are unpacked. After that the first texture has to be packed again,
    // while the window goes on showing its red.
    loadTexture("large.png")->pixels();
    EXPECT_EQ(window.takePicture().data[0], 255);
    EXPECT_TRUE(texture.isPacked());

    // Neither a copy for this size nor these colours are there. Nobody waits for them.
    EXPECT_FALSE(isLateAfterDrawing());
    picture->setScale(0.2);
    // Each row of five makes one channel out of red, green, blue, alpha and a constant. Here the
    // new red is 0, the new green is the old red, and blue and alpha stay.
    picture->setFilters({ColourMatrix{0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0}});
    // No picture is missing, since the old look can still be shown, yet the window knows that it
    // is not the final one.
    EXPECT_FALSE(isLateAfterDrawing());
    EXPECT_FALSE(window.isUpToDate());
    unpack();
    EXPECT_TRUE(untilUpToDate());
    EXPECT_EQ(window.takePicture().data[1], 255);  // red has become green
}

TEST_F(LatePicture, InTheEndItTakesAsLongAsItTakes) {
    stage.add(std::make_shared<Picture>("late.png"));
    // Nobody calls unpack() here, so the order is not carried out. The window still has to get
    // there by itself and not wait for good.
    EXPECT_TRUE(untilUpToDate());
    EXPECT_EQ(window.takePicture().data[0], 255);
}

}  // namespace
}  // namespace kv
