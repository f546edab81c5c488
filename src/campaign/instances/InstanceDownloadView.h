#pragma once

#include <optional>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "resources/groups/ResourceItemDownloadManager.h"
#include "resources/load/XmlFile.h"
#include "shell/loading/InGameDownloadFrame.h"

namespace kv {

/// Downloads what one map needs, without the rest of the extension. Whoever stops it, or loses the line, goes
/// on later from there.
class InstanceDownloadView : public CModalWindow, public IBack {
public:
    explicit InstanceDownloadView(u32 mapId);
    void release() override;
    void back() override { closeSelf(); }

private:
    void download();
    void begin();
    void showProgress();
    void fail();
    void confirm();

    const u32 m_mapId;
    std::shared_ptr<InGameDownloadFrame> m_frame;
    XmlFile m_groups;
    std::optional<ResourceItemDownloadManager> m_job;
    Subscriptions m_loading;
};

}  // namespace kv
