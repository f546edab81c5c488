#pragma once

#include <memory>
#include <string>

#include "platform/display/Stage.h"
#include "platform/display/Texture.h"

namespace kv {

/// The window that shows a stage, and hands it what the player does. Without a display it draws the same
/// pictures into memory.
class Window {
public:
    struct Options {
        std::string title = "Korvenhale";
        int width = 1920, height = 1080;
        bool headless = false;
    };

    /// Nothing is thrown: `isOpen` tells whether there is a window to draw in.
    explicit Window(const Options& options) : Window(options, Stage::make(options.width, options.height)) {}
    Window(const Options& options, std::shared_ptr<Stage> stage);
    ~Window();

    bool isOpen() const;
    const std::shared_ptr<Stage>& stage() const { return m_stage; }

    /// Hands on what has happened since the last call. False once the player has closed the window.
    bool pollInput();
    void draw();
    /// Draws the stage as it stands and gives it back as a picture.
    Pixels takePicture();

private:
    struct Impl;
    std::unique_ptr<Impl> m_impl;
    std::shared_ptr<Stage> m_stage;
};

}  // namespace kv
