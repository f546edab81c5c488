#pragma once

#include <deque>

#include "core/CModalWindow.h"
#include "player/ItemStructs.h"
#include "shell/widgets/BagItemFrame.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

/// A stage where an item can be won. `ChannelRenderProxy` fills it.
class ChannelRender : public Layout {
public:
    ChannelRender();
    std::shared_ptr<C2DImage> imgMap;
    std::shared_ptr<TextLabel> lblMapName, lblChapter;
};

/// Up to three of them, or a text that there are none.
class ChannelListFrame : public Layout {
public:
    ChannelListFrame();
    std::shared_ptr<ChannelRender> frmChannel1, frmChannel2, frmChannel3;
    std::shared_ptr<ReadingText> txtNoChannelDesc;
};

/// Leads to the stage that it shows.
class ChannelRenderProxy : public IRelease {
public:
    explicit ChannelRenderProxy(std::shared_ptr<ChannelRender> frame);
    void release() override { m_taps.end(); }
    /// 0 hides it.
    void setMap(u32 mapId);

private:
    void goThere() const;

    std::shared_ptr<ChannelRender> m_frame;
    u32 m_mapId = 0;
    Subscription m_taps;
};

/// Where an item can be won: the first stages of the campaign that drop it.
class ChannelListProxy : public IRelease {
public:
    explicit ChannelListProxy(std::shared_ptr<ChannelListFrame> frame, std::string noChannelDesc = "");
    void release() override;
    void setItem(u32 itemId);

private:
    std::shared_ptr<ChannelListFrame> m_frame;
    std::string m_noChannelDesc;
    std::deque<ChannelRenderProxy> m_entries;
};

class ChannelFrame : public Layout {
public:
    ChannelFrame();
    std::shared_ptr<BagItemFrame> frmItem;
    std::shared_ptr<TextLabel> lblItemName;
    std::shared_ptr<NumLabel> lblNum;
    std::shared_ptr<ChannelListFrame> frmChannel;
    std::shared_ptr<C2DButton> btnClose;
};

/// Tells where to win an item that the player lacks. Stays open beneath the campaign's map.
class ItemChannelView : public CModalWindow, public IBack {
public:
    explicit ItemChannelView(const ItemChannelInitStruct& wanted);
    void back() override { closeSelf(); }

private:
    std::shared_ptr<ChannelFrame> m_frame = std::make_shared<ChannelFrame>();
    BagItemFrameProxy m_proxyItem{m_frame->frmItem};
    ChannelListProxy m_proxyChannel;
};

}  // namespace kv
