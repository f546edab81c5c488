#pragma once

#include "shell/loading/LoadingParts.h"
#include "theme/C2DButton.h"

namespace kv {

/// What the download screen is doing.
namespace DownloadFrameState {
inline constexpr const char* READY = "Ready";        // looking what is missing
inline constexpr const char* RESMODE = "Resmode";    // the player chooses the quality
inline constexpr const char* CHOOSE = "Choose";      // and whether to take the extension too
inline constexpr const char* UPDATE = "Update";      // something is newer on the server
inline constexpr const char* DOWNLOAD = "DownLoad";  // a bar shows how far it is
inline constexpr const char* ASK = "Ask";            // leave the game before the download is done?
inline constexpr const char* COMPLETE = "Complete";
inline constexpr const char* FAIL = "Fail";  // something could not be had
}  // namespace DownloadFrameState

/// Its pictures come with the application: it stands before anything has been downloaded.
class FirstDownloadFrame : public Layout {
public:
    FirstDownloadFrame();

    std::shared_ptr<TextLabel> lblMessage, lblResModeTip;
    std::shared_ptr<DownloadTip> lblDownloadTip;
    std::shared_ptr<ColorProgress> cpPercent;
    std::shared_ptr<C2DCheckBox> cbInit, cbChoose;
    std::shared_ptr<C2DRadioButton> rbtnStandard, rbtnFHD;
    std::shared_ptr<C2DButton> btnResMode, btnStart, btnCancel, btnSureCancel, btnNoCancel, btnEnterGame,
        btnRetry;
};

}  // namespace kv
