#pragma once

#include <memory>
#include <optional>

#include "app/Feature.h"
#include "app/GameManager.h"
#include "core/MessageBoxes.h"
#include "resources/load/CUrlLoader.h"
#include "resources/start/AppVersion.h"
#include "shell/GameView.h"
#include "shell/console/LogFrame.h"
#include "shell/push/PushStart.h"
#include "shell/start/ApplicationManager.h"
#include "shell/start/LoadServerView.h"
#include "shell/start/WaittingFrame.h"

namespace kv {

/// The game: what lies on the stage from the first moment to the last. It starts when it gets there: reads
/// the configuration, the channel and the translations, asks for a newer version, and then makes the root
/// view (or the update window, which is the end).
///
/// Above the root view it shows what may be needed at any time: the waiting overlay and the log.
class Korvenhale : public Node {
public:
    Korvenhale();
    void release() override;

private:
    // The start, one step after the other.
    void start();
    void listenToBus();
    void loadConfiguration();
    void loadChannel();
    void loadCatalogues();
    void startGame();
    void showUpdate();
    /// There is no way on: the player can only leave.
    void showFailure();

    void addLogButton();
    void beginWaiting(const std::optional<std::string>& text);
    void endWaiting();
    void switchLogView();
    void placeLogView();

    std::vector<Feature> m_features;
    std::optional<PushStart> m_push;
    std::optional<GameManager> m_gameManager;
    std::shared_ptr<LoadServerView> m_configuration;
    CUrlLoader m_channel;
    AppVersion m_version;
    std::optional<ApplicationManager> m_application;

    std::shared_ptr<GameView> m_gameView;
    std::shared_ptr<C2DButton> m_btnLog;
    std::shared_ptr<WaittingFrame> m_waiting;
    std::shared_ptr<LogFrame> m_logFrame;
    std::shared_ptr<CallBackMessageBox> m_failure;
};

}  // namespace kv
