#pragma once

#include "shell/loading/LoadingParts.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

/// The windows that download resources while the game runs: a question, a bar, and "done".
class InGameDownloadFrame : public Layout {
public:
    static constexpr const char* STATE_ASK = "Ask";
    static constexpr const char* STATE_DOWNLOAD = "DownLoad";
    static constexpr const char* STATE_COMPLETE = "Complete";
    static constexpr const char* STATE_INFORCER = "Inforcer";  // the player can't go on without
    static constexpr const char* STATE_INGAME = "DownLoadCancelable";
    static constexpr const char* STATE_FAIL = "Fail";

    explicit InGameDownloadFrame(const std::string& question);

    std::shared_ptr<ReadingText> txtAskTip;
    std::shared_ptr<ColorProgress> cpPercent;
    std::shared_ptr<DownloadTip> lblDownTip;
    std::shared_ptr<C2DButton> btnCancel, btnSureDown, btnConfirm;

private:
    void moveArrow();

    std::shared_ptr<C2DImage> m_arrow;
    Subscription m_bobbing;
};

}  // namespace kv
