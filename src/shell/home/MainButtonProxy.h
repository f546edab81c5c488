#pragma once

#include "core/LifeCycle.h"
#include "shell/home/MainFrame.h"

namespace kv {

/// Brings the buildings of the town to life: what each one opens, and the red dots that tell where something
/// waits.
class MainButtonProxy : public IRelease {
public:
    explicit MainButtonProxy(std::shared_ptr<MainFrame> frmMain);
    void release() override { m_subscriptions.endAll(); }

private:
    void showTips();

    std::shared_ptr<MainFrame> m_frmMain;
    Subscriptions m_subscriptions;
};

}  // namespace kv
