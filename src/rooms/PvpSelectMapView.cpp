/*
 * Lets the player pick a map from a list of pictures. A tapped row dispatches its map id, and the
 * window passes that id to RoomTool and closes. The picture with its name is built by static
 * methods, so that a room's frame can show a map in the same way without being a row of the list.
 */
#include "rooms/PvpSelectMapView.h"

#include "core/GameText.h"
#include "rooms/RoomTool.h"
#include "theme/DialogBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {
constexpr f64 SCALE = 1.15, FRAME = 8;  // how far the frame reaches beyond the picture
}

// The frame reaches beyond the picture on both sides, so a row is (445 + 16) * 1.15 = 530.15 wide.
// Three of them with two gaps of 10 take 1610.45, which just fits the list's 1612.
MapItemRenderer::MapItemRenderer() : RowOf((WIDTH + 2 * FRAME) * SCALE, (HEIGHT + 2 * FRAME) * SCALE) {
    // The frame starts at -FRAME inside the picture; this offset, scaled like it, brings the
    // frame's corner to the row's own.
    build({picture(imgMapIcon, lblMapName).at(FRAME * SCALE, FRAME * SCALE).scaled(SCALE)});
    // The id is read at the tap, so it is that of the map shown last, even if the row has shown
    // another before.
    keep(on(EventType::TAP, [this] { dispatch(RENDER_CLICK, m_mapId); }));
}

Part<Node> MapItemRenderer::picture(std::shared_ptr<C2DImage>& imgMap,
                                    std::shared_ptr<TextLabel>& lblMapName) {
    constexpr f64 FOOT = 53;
    return part<Node>()
        .sized(WIDTH, HEIGHT)
        .with({
            part<C2DImage>().as(NAMED(imgMap)).sized(WIDTH, HEIGHT),
            part<Box>(Tone::shade(0.72)).at(0, HEIGHT - FOOT).sized(WIDTH, FOOT).touch(Touch::NONE),
            part<C2DImage>(ui("pvp/map_frame.png"))
                .at(-FRAME, -FRAME)
                .sized(WIDTH + 2 * FRAME, HEIGHT + 2 * FRAME)
                .touch(Touch::NONE),
            textLine({12, HEIGHT - FOOT, WIDTH - 24, FOOT}, 34, FontDefine::FONT_COLOR_WHITE)
                .as(NAMED(lblMapName))
                .set(&Label::setAlign, TextAlign::CENTRE),
        });
}

void MapItemRenderer::show(u32 mapId, C2DImage& picture, Label& name) {
    picture.setSource(ui(fmt::format("pvp/{}.png", mapId)));
    if (const std::string known = RoomTool::getMapname(mapId); !known.empty()) name.setText(known);
}

void MapItemRenderer::show(const u32& mapId) {
    m_mapId = mapId;
    // The static show() leaves the name alone for an unknown map, so without this a row would keep
    // the name of the map it showed before.
    lblMapName->setText("");
    show(mapId, *imgMapIcon, *lblMapName);
}

PvpSelectMapFrame::PvpSelectMapFrame() : Layout(1716, 822) {
    build({
        part<DialogBackground>(dialog8).filling(),
        part<DialogTitle>(GameText::CONTROL_TEXT132),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<List>()
            .as(NAMED(lstMap))
            .at(52, 104)
            .sized(1612, 670)
            .set(&List::setColumns, 3)
            .set(&List::setGap, 10.0)
            .set(&List::setSelectable, false),
    });
    lstMap->setRow<MapItemRenderer>();
}

PvpSelectMapView::PvpSelectMapView() : CModalWindow(false) {
    showInMiddle(m_frame);
    m_frame->lstMap->setItems(RoomTool::getMapList());
    keep(m_frame->lstMap->on(MapItemRenderer::RENDER_CLICK, [this](Event& event) {
        event.stop();
        // The cast needs the content to be exactly a u32, as m_mapId is; another integer type
        // would make it throw.
        RoomTool::requestSetMap(std::any_cast<u32>(event.content));
        closeSelf();
    }));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

}  // namespace kv
