#pragma once

#include <optional>

#include "resources/cache/PreloadBase.h"
#include "resources/tables/PreloadTempletManager.h"
#include "shell/loading/LoadingParts.h"

namespace kv {

class PreloaderFrame : public Layout {
public:
    PreloaderFrame();
    std::shared_ptr<LoadingBarFrame> frmLoading;
    std::shared_ptr<NumLabel> lblProgress;
};

/// Lies between the choice of a character and the world: reads what all battles share, and while developing
/// the game tables too. Then it asks the server to let the character in, which leads home.
class PreloaderView : public Node {
public:
    PreloaderView();
    void release() override;

private:
    void loadTables();
    void loadCommon();
    /// Nobody enters the world without what a battle needs.
    void endCommon();
    void offerRetry(std::function<void()> again);
    void showProgress(i32 count);
    static void enterWorld();

    std::shared_ptr<PreloaderFrame> m_frame;
    std::optional<PreloadTempletManager> m_tables;
    std::unique_ptr<PreloadBase> m_common;
    i32 m_loadedCount = 0;
};

}  // namespace kv
