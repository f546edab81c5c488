/*
 * Opens an SDL window with a renderer, passes the system's input to the stage and shows what the
 * stage draws. A turn of the loop takes in the events, runs the caller's function, advances the
 * stage by the time gone by, draws if something calls for it and waits for the next frame. The
 * stage counts in pixels of the renderer while SDL counts the mouse and the typing place in window
 * units, so density converts between them. A picture that isn't whole is not presented: the last
 * one stays until the work is done.
 */
#include "platform/display/Window.h"

#include <SDL.h>
#include <array>

#include "platform/base/Log.h"
#include "platform/base/Turn.h"
#include "platform/display/Canvas.h"
#include "platform/display/Dissolve.h"

namespace kv {

namespace {

constexpr int SMALLEST_WIDTH = 640;  // that a player can make the window

constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
    {SDLK_ESCAPE, Key::BACK},
    {SDLK_AC_BACK, Key::BACK},
    {SDLK_RETURN, Key::ENTER},
    {SDLK_KP_ENTER, Key::ENTER},
    {SDLK_TAB, Key::TAB},
    {SDLK_BACKSPACE, Key::BACKSPACE},
    {SDLK_DELETE, Key::DELETE},
    {SDLK_LEFT, Key::LEFT},
    {SDLK_RIGHT, Key::RIGHT},
    {SDLK_UP, Key::UP},
    {SDLK_DOWN, Key::DOWN},
    {SDLK_HOME, Key::HOME},
    {SDLK_END, Key::END},
    {SDLK_KP_MULTIPLY, Key::KEYPAD_STAR},
    {SDLK_KP_PLUS, Key::KEYPAD_PLUS},
    {SDLK_KP_MINUS, Key::KEYPAD_MINUS},
    {SDLK_KP_DIVIDE, Key::KEYPAD_DIVIDE},
};

/// The character of a key, or nothing. Where a keyboard writes another script, a key counts as the Latin
/// letter that is commonly printed on it: the game steers by letters.
std::string characterOf(const SDL_Keysym& key) {
    // Shift changes nothing here: SDL names a letter key by its small letter. A Cyrillic letter on
    // the key of A is beyond 127 and gets "a" by its place; a foreign character on a key outside A
    // to Z gives nothing.
    if (key.sym >= ' ' && key.sym < 127) return {char(key.sym)};
    if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return {char('a' + key.scancode - SDL_SCANCODE_A)};
    return {};
}

Event keyEvent(EventType type, const SDL_Keysym& pressed) {
    Event event{type};
    event.text = characterOf(pressed);
    if (!event.text.empty()) event.key = Key::CHARACTER;
    // The table comes last, so a named key keeps its name even where its place on the keyboard
    // gave it a letter.
    for (const auto& [code, key] : KEYS)
        if (code == pressed.sym) event.key = key;
    event.shift = (pressed.mod & KMOD_SHIFT) != 0;
    // The Command key of a Mac counts as control.
    event.control = (pressed.mod & (KMOD_CTRL | KMOD_GUI)) != 0;
    return event;
}

/// The wanted size, or the largest one of that shape which the screen has room for, beside the window's
/// frame.
Size fittingSize(int width, int height) {
    constexpr int FRAME = 4, TITLE_BAR = 48;
    SDL_Rect room{};
    if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0) return {double(width), double(height)};
    // The 1.0 keeps a window from growing beyond the wanted size. 1920 x 1080 in a room of 1444 x
    // 900: the width allows 1440 / 1920 = 0.75, the height more, so it becomes 1440 x 810.
    const double scale = std::min({1.0, double(room.w - FRAME) / width, double(room.h - TITLE_BAR) / height});
    return {std::floor(width * scale), std::floor(height * scale)};
}

bool isForFullScreen(const SDL_Keysym& key) {
    return key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && (key.mod & KMOD_ALT));
}

/// One that is held down answers one question, not all that follow.
bool isHeldAnswer(const SDL_KeyboardEvent& event, Key key) {
    return event.repeat && (key == Key::ENTER || key == Key::BACK);
}

}  // namespace

// What belongs to SDL, and what has to be remembered between events and frames. The pointers stay
// null from the step at which opening failed.
struct Window::Impl {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::unique_ptr<Canvas> canvas;
    std::unique_ptr<Dissolve> dissolve;
    std::array<SDL_Cursor*, 4> cursors{};  // by Cursor
    Cursor cursor = Cursor::ARROW;

    bool isClosing = false;
    bool isHidden = false;
    bool mustDraw = true;                                 // though the tree hasn't changed
    std::array<std::optional<SDL_FingerID>, 10> fingers;  // by the number of the touch
    std::optional<Rect> typingPlace;
    // In milliseconds: when the last wait ended, and when a picture was last begun without being
    // late.
    u64 frameBegan = 0, lateSince = 0;

    ~Impl() {
        // The order matters: canvas and dissolve were made with the renderer and go before it, the
        // renderer goes before its window, and the video system ends last.
        canvas.reset();
        dissolve.reset();
        for (SDL_Cursor* each : cursors)
            if (each) SDL_FreeCursor(each);
        if (renderer) SDL_DestroyRenderer(renderer);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    Size pixels() const {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(renderer, &width, &height);
        return {double(width), double(height)};
    }
    /// How many pixels one unit of the system's window coordinates has.
    double density() const {
        // A window 1280 units wide with 2560 pixels of output gives 2. One without a width gives 1
        // instead of a division by zero.
        int width = 0;
        SDL_GetWindowSize(window, &width, nullptr);
        return width > 0 ? pixels().width / width : 1;
    }

    int touchOf(SDL_FingerID finger) {
        // Known fingers are looked for before a free place is given away. When finger 0 has lifted
        // while finger 1 still moves, the latter would otherwise get the free 0 as a second
        // number.
        for (std::size_t i = 0; i < fingers.size(); ++i)
            if (fingers[i] == finger) return int(i);
        for (std::size_t i = 0; i < fingers.size(); ++i)
            if (!fingers[i]) {
                fingers[i] = finger;
                return int(i);
            }
        return -1;  // more fingers than a player has
    }

    void handle(const SDL_Event& event, Window& window);
    void handleMouse(const SDL_Event& event, Stage& stage);
    void handleFinger(const SDL_TouchFingerEvent& event, Stage& stage);
    void handleKey(const SDL_KeyboardEvent& event, Stage& stage);
    void handleWindow(const SDL_WindowEvent& event, Window& window);
    void showTypingPlace(const std::optional<Rect>& place);
    void showCursor(Cursor next);
    void makeCanvas();
    void drawPicture(Stage& stage);
    double mostWork(bool isLate);
    void switchFullScreen();
    void waitForNextFrame();
};

// SDL reads the video driver hint when its video starts, so the hints come first. A step that
// fails writes to the log and returns, which leaves the canvas null and isOpen false.
Window::Window(const Options& options, std::shared_ptr<Stage> stage)
    : m_impl(std::make_unique<Impl>()), m_stage(std::move(stage)) {
    if (options.headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is a finger
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        logLine("No display: {}", SDL_GetError());
        return;
    }
    // When it reaches no display, SDL draws for nobody, which only tests ask for.
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
        logLine("No display can be reached");
        return;
    }
    const Size size = options.headless ? Size{double(options.width), double(options.height)}
                                       : fittingSize(options.width, options.height);
    const u32 flags = options.headless ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    m_impl->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      int(size.width), int(size.height), flags);
    if (!m_impl->window) {
        logLine("No window: {}", SDL_GetError());
        return;
    }
    m_impl->renderer =
        SDL_CreateRenderer(m_impl->window, -1, options.headless ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!m_impl->renderer) {
        logLine("Nothing to draw with: {}", SDL_GetError());
        return;
    }
    if (!options.headless) SDL_SetWindowMinimumSize(m_impl->window, SMALLEST_WIDTH, SMALLEST_WIDTH * 9 / 16);
    // On desktops SDL starts with text input switched on. It stays off until the stage has a
    // typing place.
    SDL_StopTextInput();
    m_impl->makeCanvas();
    const Size pixels = m_impl->pixels();
    m_stage->setSize(pixels.width, pixels.height);
}

Window::~Window() = default;

bool Window::isOpen() const {
    // The canvas is made last, so it stands for all the steps before it. A wish to close doesn't
    // show here: pollInput reports that.
    return m_impl->canvas != nullptr;
}

void Window::setIcon(const Pixels& picture) {
    if (!m_impl->window || picture.data.empty()) return;
    // The surface only borrows the pixels, and SDL keeps a converted copy for the window, so both
    // may go after this call. The cast is there because SDL takes no const data; nothing is
    // written to it.
    SDL_Surface* const icon =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<u8*>(picture.data.data()), picture.width,
                                           picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(m_impl->window, icon);
    SDL_FreeSurface(icon);
}

// Used when the window opens and again when the graphics card has lost its contents. The screen
// then needs a new picture though the tree may be unchanged, hence mustDraw.
void Window::Impl::makeCanvas() {
    canvas = std::make_unique<Canvas>(renderer);
    dissolve = std::make_unique<Dissolve>(renderer);
    mustDraw = true;
}

// ---- frames

void Window::run(const std::function<void()>& turn) {
    u64 last = SDL_GetTicks64();
    while (isOpen() && pollInput()) {
        turn();
        // Measured from one turn to the next at the same point, so that input, the caller's
        // function, drawing and waiting all count towards the stage's time.
        const u64 now = SDL_GetTicks64();
        m_stage->advance(double(now - last));
        last = now;
        draw();
        endTurn();
    }
}

void Window::draw() {
    m_stage->settle();
    m_impl->showTypingPlace(m_stage->typingPlace());
    m_impl->showCursor(m_stage->cursor());
    // A hidden window isn't drawn, but the wait below still happens; without it the loop would
    // spin. A fading dissolve needs new frames even when the tree stands still.
    if (!m_impl->isHidden && (m_impl->mustDraw || !isUpToDate() || m_impl->dissolve->isFading()))
        m_impl->drawPicture(*m_stage);
    m_impl->waitForNextFrame();
}

void Window::Impl::drawPicture(Stage& stage) {
    const auto change = stage.takeDissolve();
    if (change) dissolve->begin(*change);
    // When a dissolve merely goes on, the tree isn't drawn again: show and present are enough.
    if (change || mustDraw || !canvas->isUpToDate(stage)) {
        canvas->begin(0x000000, dissolve->canvas(), mostWork(stage.isPictureLate()));
        stage.draw(*canvas);
        canvas->end();
        stage.setPictureLate(!canvas->isWhole());
        // mustDraw keeps its value here, since nothing has reached the screen. The stage remembers
        // that it is late, and mostWork learns of it at the next drawing.
        if (stage.isPictureLate()) return;  // the last one stays on the screen
    }
    dissolve->show(SDL_GetTicks64());
    SDL_RenderPresent(renderer);
    mustDraw = false;
}

/// Nobody waits for long: in the end a picture takes as long as it takes. Something that is new in each frame
/// would be late for ever.
double Window::Impl::mostWork(bool isLate) {
    constexpr u64 LONGEST_WAIT = 300;
    const u64 now = SDL_GetTicks64();
    // lateSince moves along while pictures are on time and stands still once they are late. With
    // the last one on time at 1000, the work is limited up to 1299 and unlimited from 1300 on.
    if (!isLate) lateSince = now;
    return now < lateSince + LONGEST_WAIT ? Canvas::WORK_IN_A_FRAME : std::numeric_limits<double>::infinity();
}

bool Window::isUpToDate() const {
    return m_impl->canvas->isUpToDate(*m_stage);
}

/// Not every system waits for its display, least of all when the window is covered or nothing was drawn.
void Window::Impl::waitForNextFrame() {
    SDL_DisplayMode mode{};
    SDL_GetWindowDisplayMode(window, &mode);
    // 60 Hz gives 16 ms and 144 Hz gives 6. An unknown rate, which SDL reports as 0, counts as 60.
    // Rounding down keeps this wait shorter than the display's own frame.
    const u64 frame = u64(1000 / std::max(60, mode.refresh_rate));
    const u64 now = SDL_GetTicks64();
    if (now < frameBegan + frame) SDL_Delay(u32(frameBegan + frame - now));
    frameBegan = SDL_GetTicks64();
}

Pixels Window::takePicture() {
    m_stage->settle();
    m_impl->canvas->begin(0x000000);
    m_stage->draw(*m_impl->canvas);
    // Read before end, while the canvas is still at this picture. Nothing is presented, so
    // mustDraw makes the next draw go through whatever isUpToDate says.
    Pixels picture = m_impl->canvas->read();
    m_impl->canvas->end();
    m_impl->mustDraw = true;
    return picture;
}

// ---- input

bool Window::pollInput() {
    SDL_Event event;
    // Takes in what is queued to the end, even after a wish to close, so that a frame sees all the
    // input before it.
    while (SDL_PollEvent(&event))
        m_impl->handle(event, *this);
    return !m_impl->isClosing;
}

void Window::Impl::handle(const SDL_Event& event, Window& of) {
    Stage& stage = *of.stage();
    switch (event.type) {
        case SDL_QUIT: isClosing = true; break;
        case SDL_WINDOWEVENT: handleWindow(event.window, of); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEMOTION:
        case SDL_MOUSEWHEEL: handleMouse(event, stage); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERUP:
        case SDL_FINGERMOTION: handleFinger(event.tfinger, stage); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: handleKey(event.key, stage); break;
        case SDL_TEXTINPUT: stage.typeText(event.text.text); break;
        case SDL_TEXTEDITING: stage.composeText(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:  // the same for a longer text
            stage.composeText(event.editExt.text ? event.editExt.text : "");
            // SDL allocates this text for the receiver, who has to free it, and not before the
            // stage has taken it.
            SDL_free(event.editExt.text);
            break;
        case SDL_RENDER_TARGETS_RESET:
        case SDL_RENDER_DEVICE_RESET:
            // All that the graphics card held is gone.
            makeCanvas();
            break;
        default: break;
    }
}

void Window::Impl::handleMouse(const SDL_Event& event, Stage& stage) {
    const auto at = [scale = density()](int x, int y) { return Point{x * scale, y * scale}; };
    const SDL_MouseButtonEvent& button = event.button;
    if (event.type == SDL_MOUSEWHEEL)
        return stage.wheel(at(event.wheel.mouseX, event.wheel.mouseY), double(event.wheel.preciseY));
    if (event.type == SDL_MOUSEMOTION) {
        // Some mice report a thousand times a second: the last of several moves is enough.
        SDL_Event next;
        // Peeking leaves the next event in the queue. Only moves in direct succession are merged:
        // one that is followed by a button still counts, so the stage learns the place before the
        // press or release.
        const bool isLast = SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) < 1 ||
                            next.type != event.type;
        if (isLast) stage.pointerMove(at(event.motion.x, event.motion.y));
    } else if (button.button == SDL_BUTTON_LEFT && button.state == SDL_PRESSED) {
        stage.pointerDown(at(button.x, button.y));
    } else if (button.button == SDL_BUTTON_LEFT) {
        stage.pointerUp(at(button.x, button.y), button.timestamp);
    }
}

void Window::Impl::handleFinger(const SDL_TouchFingerEvent& event, Stage& stage) {
    const int touch = touchOf(event.fingerId);
    if (touch < 0) return;
    const Size size = pixels();
    // SDL gives a finger's place from 0 to 1 across the window, so the size in pixels is the
    // factor, not density.
    const Point at{double(event.x) * size.width, double(event.y) * size.height};
    if (event.type == SDL_FINGERDOWN) return stage.pointerDown(at, touch);
    if (event.type == SDL_FINGERMOTION) return stage.pointerMove(at, touch);
    // The number is free again from here on; without this, ten touches would use up the places.
    fingers[std::size_t(touch)].reset();
    stage.pointerUp(at, event.timestamp, touch);
    // A lifted finger points nowhere, unlike a mouse after a click, so the stage is told the same
    // as when the mouse leaves the window.
    if (touch == 0) stage.pointerGone();
}

void Window::Impl::handleKey(const SDL_KeyboardEvent& event, Stage& stage) {
    const EventType type = event.type == SDL_KEYDOWN ? EventType::KEY_DOWN : EventType::KEY_UP;
    const Event key = keyEvent(type, event.keysym);
    // Neither press nor release reaches the stage, so Alt with Enter can't also count as an answer
    // there. Repeats are dropped too, or a held key would switch back and forth.
    if (isForFullScreen(event.keysym)) {
        if (type == EventType::KEY_DOWN && !event.repeat) switchFullScreen();
        return;
    }
    if (isHeldAnswer(event, key.key)) return;
    const bool doDefault = stage.key(type, key);
    // The stage can hold back the default by returning false; otherwise Escape or the back key of
    // a phone closes the window.
    if (doDefault && type == EventType::KEY_DOWN && key.key == Key::BACK) isClosing = true;
}

void Window::Impl::switchFullScreen() {
    const bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
    // This mode keeps the desktop's resolution. The new size comes back as an event, and
    // handleWindow passes it to the stage.
    SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::Impl::handleWindow(const SDL_WindowEvent& event, Window& of) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            // The event carries window units, so the size is asked of the renderer instead.
            of.stage()->setSize(pixels().width, pixels().height);
            mustDraw = true;
            break;
        case SDL_WINDOWEVENT_EXPOSED: mustDraw = true; break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN: isHidden = true; break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_SHOWN:
            isHidden = false;
            mustDraw = true;
            break;
        case SDL_WINDOWEVENT_LEAVE: of.stage()->pointerGone(); break;
        case SDL_WINDOWEVENT_FOCUS_LOST: of.deactivated.send(); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: of.activated.send(); break;
        default: break;
    }
}

void Window::Impl::showTypingPlace(const std::optional<Rect>& place) {
    // Called at each draw, so an unchanged place must not reach SDL again.
    if (place == typingPlace) return;
    const bool wasTyping = typingPlace.has_value();
    typingPlace = place;
    if (!place) return SDL_StopTextInput();
    const double scale = density();
    // With a density of 2, a place at x 400 on the stage is at 200 in the window.
    const SDL_Rect onWindow{int(place->x / scale), int(place->y / scale), int(place->width / scale),
                            int(place->height / scale)};
    if (!wasTyping) SDL_StartTextInput();  // a second call would interrupt what is being composed
    SDL_SetTextInputRect(&onWindow);
}

void Window::Impl::showCursor(Cursor next) {
    if (next == cursor) return;
    // Noted before the cursor is made, so that a failure isn't tried again in each frame.
    cursor = next;
    // Indexed by Cursor, as cursors is: a new kind needs a place in both.
    constexpr SDL_SystemCursor SYSTEM[] = {SDL_SYSTEM_CURSOR_ARROW, SDL_SYSTEM_CURSOR_ARROW,
                                           SDL_SYSTEM_CURSOR_HAND, SDL_SYSTEM_CURSOR_IBEAM};
    SDL_Cursor*& shown = cursors[std::size_t(next)];
    // Made when first shown and kept until the window goes, as SDL goes on using the cursor that
    // is set.
    if (!shown) shown = SDL_CreateSystemCursor(SYSTEM[std::size_t(next)]);
    if (shown) SDL_SetCursor(shown);
}

}  // namespace kv
