#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "resources/update/CheckResSizeProxy.h"
#include "resources/update/ResPackLoadAndExpProxy.h"
#include "shell/loading/InGameDownloadFrame.h"

namespace kv {

/// Downloads the maps and tanks that the first installation leaves out. A player who owns one of those tanks
/// can't go on without: the window is then enforced.
class ExtendDownloadView : public CModalWindow, public IBack {
public:
    explicit ExtendDownloadView(bool isEnforced = false);
    void onOpen() override;
    void release() override;
    void back() override { closeSelf(); }

private:
    void cancel();
    void confirm();
    void download();
    void install();
    void showProgress();
    void onComplete();
    static void record();

    bool m_isEnforced;
    std::shared_ptr<InGameDownloadFrame> m_frame;
    std::vector<std::string> m_packs;  ///< that are missing
    i64 m_loadedSize = 0;
    f64 m_expanded = 0;  ///< packs
    CheckResSizeProxy m_size;
    ResPackLoadAndExpProxy m_install;
};

}  // namespace kv
