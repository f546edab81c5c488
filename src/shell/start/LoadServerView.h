#pragma once

#include "core/CModalWindow.h"
#include "resources/start/StartUpFiles.h"

namespace kv {

/// The first thing that the player sees: a picture, while the configuration is read. With downloaded
/// resources the tables and translations are brought up to date, too.
class LoadServerView : public CModalWindow {
public:
    LoadServerView();
    void loadLocalConfig() { m_files.loadLocalConfig(); }
    /// Ends the waiting overlay that the window has raised.
    void release() override;

    Signal<>& complete() { return m_files.complete; }

private:
    StartUpFiles m_files;
};

}  // namespace kv
