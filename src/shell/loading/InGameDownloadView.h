#pragma once

#include <optional>

#include "core/CModalWindow.h"
#include "resources/update/ResourceCheckProxy.h"
#include "resources/update/SwitchResQualityProxy.h"
#include "shell/loading/InGameDownloadFrame.h"

namespace kv {

/// Downloads the resources of the quality in force while the game runs. Who opened it closes it, when the
/// player gives up or `complete` tells that they are there.
class InGameDownloadView : public CModalWindow, public QualityDownload {
public:
    explicit InGameDownloadView(bool withExtend = false);
    void release() override;

private:
    void startCheck();
    void onComplete(bool hadNothingToDo);
    void confirm();

    bool m_withExtend;
    std::shared_ptr<InGameDownloadFrame> m_frame;
    std::optional<ResourceCheckProxy> m_check;
    Subscriptions m_checking;
};

}  // namespace kv
