/*
 * Shows where an item can be won: up to three stages, beside the item and the number held and
 * needed. The window hands the item id to ChannelListProxy, which takes the sorted maps from the
 * output table and gives one to each row. A row keeps its map id, and a tap on it opens that stage
 * or tells that it is still closed. Id 0 stands for an empty row all along this path.
 */
#include "bag/ItemChannelView.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "shell/GameTool.h"
#include "shell/ShellNeeds.h"
#include "theme/DialogBackground.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

/// In the order of the campaign; maps that are no stages come last.
std::vector<u32> stagesOf(u32 itemId) {
    const ItemOutputTemplate* sources = ItemOutputData::getTemplet(itemId);
    // An item without a row in the output table is logged and gives an empty list, which setItem()
    // turns into the text for no stages.
    if (!sources) {
        CLog::log(fmt::format("找不到对应物品的产出数据： {}", itemId));
        return {};
    }
    // Sorts a copy, as the row belongs to the table and is read through a const pointer.
    std::vector<u32> maps = sources->arrMapId;
    std::ranges::stable_sort(maps, {}, [](u32 mapId) {
        const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
        // Chapter 2 order 1, chapter 1 order 3 and a map without a stage give (false, 2, 1),
        // (false, 1, 3) and (true, 0, 0), so the second comes first and the plain map last.
        return std::tuple(!stage, stage ? stage->nChapterId : 0, stage ? stage->nOrderId : 0);
    });
    return maps;
}

}  // namespace

// ---- a stage

ChannelRender::ChannelRender() : Layout(604, 144) {
    // The row itself is the target of the tap, which ChannelRenderProxy listens for on the whole
    // frame.
    setTouch(Touch::SELF);
    const auto text = [](f64 y, f64 high, f64 size, f64 outline) {
        return part<TextLabel>()
            .at(222, y)
            .sized(300, high)
            .set(&Label::setFontSize, size)
            .set(&Label::setOutline, Tone::DARK, outline)
            .set(&Label::setShrinking, true);
    };
    build({
        part<C2DImage>(ui("bag/source_row.png")),
        part<C2DImage>().as(NAMED(imgMap)).at(6, -10).sized(208, 156),
        text(24, 52, 38, 2.5).as(NAMED(lblMapName)),
        text(80, 36, 30, 2).as(NAMED(lblChapter)).set(&Label::setColour, 0x8fe9ff),
    });
}

ChannelRenderProxy::ChannelRenderProxy(std::shared_ptr<ChannelRender> frame)
    : m_frame(std::move(frame)), m_taps(m_frame->on(EventType::TAP, [this] { goThere(); })) {
    answerPress(*m_frame);
    // Starts hidden, so a list that never gets an item shows no blank rows.
    setMap(0);
}

void ChannelRenderProxy::setMap(u32 mapId) {
    m_mapId = mapId;
    m_frame->setVisible(mapId != 0);
    // A map that is no stage shows its name, with an empty chapter and picture. An id without a
    // map row clears all three, so nothing stays from the stage shown before.
    const MapTemplet* map = MapTempletData::getTemplet(mapId);
    const CityTemplete* stage = map ? CityTempleteData::getTemplete(mapId) : nullptr;
    m_frame->lblMapName->setText(map ? map->markedName() : "");
    m_frame->lblChapter->setText(stage ? CityTempleteData::chapterName(stage->nChapterId) : "");
    m_frame->imgMap->setSource(stage ? ResPath::IMG_INSTANCE_STATION_PATH + stage->szGuiImage : "");
}

void ChannelRenderProxy::goThere() const {
    // Asked at the tap and not in setMap(), so a stage that opens while the window stands can be
    // entered. A closed one shakes the row and gives a message.
    if (shellNeeds().isMapOpend(m_mapId)) return GameTool::openIntanceByMapId(m_mapId);
    shake(m_frame);
    tellPlayer(GameText::UI_TEXT_58);
}

// ---- all of them

ChannelListFrame::ChannelListFrame() : Layout(604, 464) {
    // Rows are 144 high and start 160 apart, so the third ends at 320 + 144 = 464, the height of
    // the frame. The text for no stages lies where the third row would be; the two never show
    // together.
    build({
        part<C2DImage>(ui("bag/source_map.png")).at(192, 165),  // seen when there are fewer
        part<ChannelRender>().as(NAMED(frmChannel1)),
        part<ChannelRender>().as(NAMED(frmChannel2)).at(0, 160),
        part<ChannelRender>().as(NAMED(frmChannel3)).at(0, 320),
        part<ReadingText>()
            .as(NAMED(txtNoChannelDesc))
            .at(12, 322)
            .sized(580, 96)
            .set(&ReadingText::setFontSize, 36)
            .set(&ReadingText::setColour, 0xa9c6d8)
            .set(&ReadingText::setAlign, TextAlign::CENTRE),
    });
}

ChannelListProxy::ChannelListProxy(std::shared_ptr<ChannelListFrame> frame, std::string noChannelDesc)
    : m_frame(std::move(frame)), m_noChannelDesc(std::move(noChannelDesc)) {
    // The entries sit in a deque because their tap handlers hold their address: emplace_back on it
    // leaves earlier elements in place, where a growing vector would move them.
    for (const auto& entry : {m_frame->frmChannel1, m_frame->frmChannel2, m_frame->frmChannel3})
        m_entries.emplace_back(entry);
}

void ChannelListProxy::release() {
    for (ChannelRenderProxy& entry : m_entries)
        entry.release();
}

void ChannelListProxy::setItem(u32 itemId) {
    const std::vector<u32> maps = stagesOf(itemId);
    // With five maps the first three are shown. With one, the other two rows get 0 and hide.
    for (std::size_t i = 0; i < m_entries.size(); ++i)
        m_entries[i].setMap(i < maps.size() ? maps[i] : 0);
    m_frame->txtNoChannelDesc->setText(maps.empty() ? m_noChannelDesc : "");
}

// ---- the window

ChannelFrame::ChannelFrame() : Layout(1200, 640) {
    // Takes the part by value and returns it, so the caller can go on chaining. Both texts are
    // centred on x = 80 + 200 = 280.
    const auto centred = [](auto text, f64 y, f64 high, f64 size) {
        return text.at(80, y)
            .sized(400, high)
            .set(&Label::setFontSize, size)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true);
    };
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::UI_TEXT_19),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<C2DImage>(ui("bag/source_stand.png")).at(60, 92),
        part<BagItemFrame>().as(NAMED(frmItem)).at(168, 164).scaled(1.333),
        centred(part<TextLabel>().as(NAMED(lblItemName)), 438, 56, 46)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, Tone::DARK, 3),
        centred(part<NumLabel>().as(NAMED(lblNum)), 494, 46, 40)
            .set(&Label::setColour, Tone::GOLD)
            .set(&Label::setOutline, Tone::DARK, 2.5),
        part<ChannelListFrame>().as(NAMED(frmChannel)).at(536, 92),
    });
}

ItemChannelView::ItemChannelView(const ItemChannelInitStruct& wanted)
    : CModalWindow(false), m_proxyChannel(m_frame->frmChannel, wanted.noChannelDesc) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    m_proxyItem.setItem(wanted.itemId);
    const ItemTemplet* item = ItemTempletData::getTemplet(wanted.itemId);
    // An unknown item leaves the name and count empty and the rows hidden, but the close button
    // already works.
    if (!item) return;
    m_frame->lblItemName->setText(item->szName);
    // Held first, then needed: 3 of 10 reads "( 3 / 10 )".
    m_frame->lblNum->setText(fmt::format("( {} / {} )", ItemTool::getItemNum(wanted.itemId), wanted.needNum));
    m_proxyChannel.setItem(wanted.itemId);
    land(m_frame->frmItem);
    const ChannelListFrame& stages = *m_frame->frmChannel;
    // Runs after the rows are filled. Rows without a stage are passed too, but setMap(0) has
    // hidden them.
    comeIn({stages.frmChannel1, stages.frmChannel2, stages.frmChannel3}, FROM_THE_RIGHT);
}

}  // namespace kv
