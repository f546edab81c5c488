#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"

namespace kv {

/// A map that can be chosen. A tap is told as "renderClick", with its id.
class MapItemRenderer : public RowOf<u32> {
public:
    static constexpr const char* RENDER_CLICK = "renderClick";
    static constexpr f64 WIDTH = 445, HEIGHT = 260;

    MapItemRenderer();
    /// The map's picture with its name at the foot, as rooms show it too.
    static Part<Node> picture(std::shared_ptr<C2DImage>& imgMap, std::shared_ptr<TextLabel>& lblMapName);
    /// A map that nobody knows leaves the name as it was.
    static void show(u32 mapId, C2DImage& picture, Label& name);

protected:
    void show(const u32& mapId) override;

private:
    std::shared_ptr<C2DImage> imgMapIcon;
    std::shared_ptr<TextLabel> lblMapName;
    u32 m_mapId = 0;
};

class PvpSelectMapFrame : public Layout {
public:
    PvpSelectMapFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<List> lstMap;
};

/// The maps on which a free room can fight.
class PvpSelectMapView : public CModalWindow, public IBack {
public:
    PvpSelectMapView();
    void back() override { closeSelf(); }

private:
    std::shared_ptr<PvpSelectMapFrame> m_frame = std::make_shared<PvpSelectMapFrame>();
};

}  // namespace kv
