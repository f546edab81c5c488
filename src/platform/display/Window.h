#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/display/Stage.h"
#include "platform/display/Texture.h"

namespace kv {

/// The window that shows a stage, and hands it what the player does. The stage is as large as the window, in
/// physical pixels. Without a display it draws the same pictures into memory.
///
/// F11, or Alt and Enter, let it fill the screen and take that back.
class Window {
public:
    struct Options {
        std::string title = "Korvenhale";
        int width = 1920, height = 1080;  // less where the screen has no room for it
        bool headless = false;
    };

    /// Nothing is thrown: `isOpen` tells whether there is a window to draw in.
    explicit Window(const Options& options) : Window(options, Stage::make(options.width, options.height)) {}
    Window(const Options& options, std::shared_ptr<Stage> stage);
    ~Window();

    bool isOpen() const;
    /// What the desktop shows for the program.
    void setIcon(const Pixels& picture);
    const std::shared_ptr<Stage>& stage() const { return m_stage; }

    /// The main loop, until the player closes the window. `turn` is called once for each frame, before layout
    /// and drawing: it lets the clock go on. One turn is `pollInput`, `turn`, `Stage::advance`, `draw`,
    /// `endTurn`.
    void run(const std::function<void()>& turn);

    /// Hands on what has happened since the last call. False once the player has closed the window.
    bool pollInput();
    /// Lays out, draws if anything has changed and can be seen, and waits until the next frame is due.
    void draw();
    /// Has nothing changed since the last drawing?
    bool isUpToDate() const;
    /// Draws the stage as it stands and gives it back as a picture.
    Pixels takePicture();

    /// The player turns to another program, and comes back.
    Signal<> deactivated, activated;

private:
    struct Impl;
    std::unique_ptr<Impl> m_impl;
    std::shared_ptr<Stage> m_stage;
};

}  // namespace kv
