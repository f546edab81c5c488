#pragma once

#include "core/CModalWindow.h"
#include "progress/activities/OpenServerActivityContent.h"

namespace kv {

class OpenServerActivityFrame : public Layout {
public:
    OpenServerActivityFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<Node> grpGround;  ///< confetti falls in front of it
    std::shared_ptr<C2DImage> imgPopper;
    std::shared_ptr<List> lstAct;
    std::shared_ptr<OpenServerActivityContent> actContent;
};

/// The activities of a young server, a tab for each.
class OpenServerActView : public CModalWindow, public IBack {
public:
    OpenServerActView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void refreshActList();
    /// The first one that runs, if there is any.
    void autoSelectFirst();
    void showActivity(u32 id);

    std::shared_ptr<OpenServerActivityFrame> m_frame = std::make_shared<OpenServerActivityFrame>();
    OpenServerActivityContentProxy m_actContentproxy{m_frame->actContent};
    std::vector<u32> m_actList;
};

}  // namespace kv
