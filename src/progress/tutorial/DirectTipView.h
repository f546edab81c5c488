#pragma once

#include "core/CModalWindow.h"
#include "progress/tutorial/TalkFrame.h"

namespace kv {

struct DirectTemplet;

/// The instructor talks to the player. Each tap leads on in the chain of direct guides: to his next words,
/// into a map, to the first tank, or to a reward.
///
/// It is no window with an id: it comes and goes without the tutorial looking at what is on top.
class DirectTipView : public CModalWindow {
public:
    explicit DirectTipView(u32 directId);

    /// Does he talk at present?
    static bool isShown();

private:
    void onOpen() override;
    void setDirect(u32 directId);
    void goOn();
    void handleNextDirect(u32 directId);

    static inline std::weak_ptr<Node> m_shown;

    std::shared_ptr<TalkFrame> m_frmTip = std::make_shared<TalkFrame>();
    u32 m_directId = 0;
};

}  // namespace kv
