#pragma once

#include <functional>
#include <optional>
#include <png.h>
#include <stdexcept>
#include <string>

#include "platform/base/Turn.h"
#include "platform/display/Label.h"
#include "platform/display/Stage.h"
#include "platform/display/Window.h"
#include "platform/motion/Clock.h"

namespace kv {

/// Plays the game as a player would: finds controls by their names, taps, drags, types, lets time pass, and
/// looks at what is shown.
///
/// Time stands still unless a test lets it pass; only a drag takes some. A control that isn't there or can't
/// be seen ends the test with its name.
class Drive {
public:
    explicit Drive(int width = 1920, int height = 1080) : m_stage(Stage::make(width, height)) {}

    const std::shared_ptr<Stage>& stage() const { return m_stage; }

    /// Many turns of the main loop, as smooth as on a good machine.
    void step(i64 milliseconds) {
        for (; milliseconds > 0; milliseconds -= TURN)
            turn(std::min(milliseconds, TURN));
    }
    /// One turn of the main loop: what was only waiting for the next turn happens now.
    void turn(i64 milliseconds = 0) {
        clock().advance(milliseconds);
        m_stage->advance(double(milliseconds));
        finishTurn();
    }

    // Controls are named by their members in the layouts: "btnClose". Of several, the topmost one is meant.
    bool shows(std::string_view name) { return visible(*m_stage, name) != nullptr; }
    template <class T = Node>
    std::shared_ptr<T> find(std::string_view name) {
        m_stage->settle();
        const auto found = std::dynamic_pointer_cast<T>(visible(*m_stage, name));
        if (!found) throw std::runtime_error("There is no " + std::string(name) + " to be seen");
        return found;
    }
    /// All texts that can be seen in a control, from back to front, with a line feed between them.
    std::string text(std::string_view name) { return textIn(*find(name)); }

    void tap(Point at) {
        m_pauses += A_WHILE;
        press(at);
        release(at);
    }
    void tap(std::string_view name) { tap(*find(name)); }
    void tap(const Node& node) { tap(middleOf(node)); }
    /// Where a text stands that begins so.
    void tapText(std::string_view text) {
        m_stage->settle();
        const auto label = labelled(*m_stage, text);
        if (!label) throw std::runtime_error("Nothing says " + std::string(text));
        tap(*label);
    }
    void doubleTap(Point at) {
        for (int i = 0; i < 2; ++i) {
            press(at);
            release(at);
        }
    }

    void press(Point at, int touch = 0) {
        if (touch == 0) m_stage->pointerMove(at);
        m_stage->pointerDown(at, touch);
        finishTurn();
    }
    void move(Point to, int touch = 0) {
        m_stage->pointerMove(to, touch);
        finishTurn();
    }
    void release(Point at, int touch = 0) {
        m_stage->pointerUp(at, clock().now() + m_pauses, touch);
        finishTurn();
    }
    /// Slow enough to be no throw when the finger rests at the end.
    void drag(Point from, Point to, bool restAtEnd = true) {
        press(from);
        constexpr int STEPS = 8;
        for (int i = 1; i <= STEPS; ++i) {
            move({from.x + (to.x - from.x) * i / STEPS, from.y + (to.y - from.y) * i / STEPS});
            turn(TURN);
        }
        if (restAtEnd) step(200);
        release(to);
    }

    /// Into whatever has the focus: tap a text input first.
    void type(const std::string& text) {
        m_stage->typeText(text);
        finishTurn();
    }
    void press(Key key, const std::string& character = "") {
        hold(key, character);
        letGo(key, character);
    }
    void hold(Key key, const std::string& character = "") { send(EventType::KEY_DOWN, key, character); }
    void letGo(Key key, const std::string& character = "") { send(EventType::KEY_UP, key, character); }
    void pressBack() { press(Key::BACK); }

    /// What the player sees now. With a name it is left in build/shots/ too.
    Pixels picture(const std::string& name = "") {
        if (!m_window) {
            const int width = int(m_stage->width()), height = int(m_stage->height());
            m_window.emplace(Window::Options{.width = width, .height = height, .headless = true}, m_stage);
        }
        Pixels pixels = m_window->takePicture();
        if (!name.empty()) {
            write(pixels, name);
            lookAt(*m_stage, name);
        }
        return pixels;
    }
    /// Looks at each picture that is left: see `support/Flaws.cpp`.
    static inline std::function<void(const Stage&, const std::string& name)> lookAt = [](auto&, auto&) {};

    /// Does nothing move any more? Then nothing is drawn, and the machine has a rest too.
    bool isResting() {
        picture();  // what has grown is stretched here,
        picture();  // and sharp here
        step(1000);
        return m_window->isUpToDate();
    }

    /// Into build/shots/. Takes a quarter of the time that small files take.
    static bool write(const Pixels& pixels, const std::string& name) {
        png_image image{.version = PNG_IMAGE_VERSION,
                        .width = u32(pixels.width),
                        .height = u32(pixels.height),
                        .format = PNG_FORMAT_RGBA,
                        .flags = PNG_IMAGE_FLAG_FAST};
        const std::string path = std::string(KV_SHOTS_DIR) + "/" + name + ".png";
        return png_image_write_to_file(&image, path.c_str(), 0, pixels.data.data(), 0, nullptr) != 0;
    }

    static Point middleOf(const Node& node) {
        Rect place{0, 0, node.width(), node.height()};
        if (place.isEmpty()) place = node.extent();
        return node.toStage({place.x + place.width / 2, place.y + place.height / 2});
    }

private:
    static constexpr i64 TURN = 16;

    void send(EventType type, Key key, const std::string& character) {
        Event event{type};
        event.key = key;
        event.text = character;
        m_stage->key(type, event);
        finishTurn();
    }
    void finishTurn() {
        m_stage->settle();
        endTurn();
    }

    static bool isShown(const Node& node) { return node.isVisible() && node.isPresent() && node.alpha() > 0; }

    static std::shared_ptr<Node> visible(Node& in, std::string_view name) {
        if (!isShown(in)) return nullptr;
        for (auto child = in.children().rbegin(); child != in.children().rend(); ++child)
            if (auto found = visible(**child, name)) return found;
        return in.name() == name ? in.shared_from_this() : nullptr;
    }

    static std::shared_ptr<Node> labelled(Node& in, std::string_view text) {
        if (!isShown(in)) return nullptr;
        for (auto child = in.children().rbegin(); child != in.children().rend(); ++child)
            if (auto found = labelled(**child, text)) return found;
        const auto* label = dynamic_cast<const Label*>(&in);
        return label && label->text().starts_with(text) ? in.shared_from_this() : nullptr;
    }
    static std::string textIn(const Node& node) {
        if (!isShown(node)) return "";
        const auto* label = dynamic_cast<const Label*>(&node);
        std::string all = label ? label->text() : "";
        for (const auto& child : node.children()) {
            const std::string more = textIn(*child);
            if (!all.empty() && !more.empty()) all += "\n";
            all += more;
        }
        return all;
    }

    static constexpr i64 A_WHILE = 1000;

    std::shared_ptr<Stage> m_stage;
    std::optional<Window> m_window;
    i64 m_pauses = 0;  ///< between taps: no two of them are a double tap, even where the time stands still
};

}  // namespace kv
