/*
 * Plays back the result of a sweep as a chain: opening calls showNext, which adds a block for a
 * run and calls itself again when that block has been revealed. After the last run showEnd drops
 * the closing mark, and its end leads to showExtra. Each step goes through append, which puts the
 * block at the bottom of the list and scrolls down to it. m_shown counts the runs begun so far,
 * and m_next holds whatever the chain is waiting for.
 */
#include "campaign/PveSweepResultWindow.h"

#include <algorithm>
#include <map>

#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "theme/C2DAnimClip.h"
#include "theme/DialogBackground.h"
#include "theme/PriceFrame.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// WIDTH serves the blocks and the scroller alike: the frame of 940 less 40 on either side.
constexpr f64 WIDTH = 860, HEAD_SECONDS = 0.8, ITEM_SECONDS = 0.3;

/// The additional items of all runs, each kind once.
std::vector<SettleItemInfo> extraOf(const std::vector<SettleAwardInfo>& runs) {
    // Adds up the counts by id: 1 of item 7 in one run and 2 in another become a single entry of
    // 3. The map also puts the items in order of their ids.
    std::map<u32, i32> counts;
    for (const SettleAwardInfo& run : runs)
        for (const SettleItemInfo& item : run.m_addItemVec)
            counts[item.m_itemId] += item.m_count;
    std::vector<SettleItemInfo> items;
    for (const auto& [itemId, count] : counts)
        items.push_back({itemId, count});
    return items;
}

}  // namespace

MopupResultRender::MopupResultRender(const std::string& title, const std::vector<SettleItemInfo>& items)
    : Layout(WIDTH, 180) {
    constexpr f64 GAP = 24, TOP = 98;
    constexpr std::size_t IN_A_ROW = 6;
    build({
        part<Node>()
            .as(m_head, "gpEffect")
            .sized(WIDTH, 56)
            .with({
                part<C2DImage>(ui("public/row.png")).filling(),
                textLine({28, 0, 400, 54}, 36, 0xffe27a, title).set(&Label::setOutline, Tone::DARK, 2.5),
            }),
    });
    if (items.empty())
        add(part<TextLabel>(GameText::UI_TEXT_65)
                .anchored({.top = 92, .centreX = 0})
                .set(&Label::setFontSize, 34)
                .set(&Label::setColour, Tone::QUIET)
                .node());
    const auto rows = std::make_shared<Column>(GAP, Column::Align::MIDDLE);
    rows->setTouch(Touch::CHILDREN);
    for (const SettleItemInfo& item : items) {
        if (item.m_count == 0) continue;
        // Counts the cells made and not the items, because items with a count of 0 are skipped.
        // The first cell finds 0 and so makes the first row; seven cells give rows of 6 and 1.
        if (m_cells.size() % IN_A_ROW == 0) rows->add(std::make_shared<Row>(GAP));
        rows->children().back()->add(
            m_cells.emplace_back(std::make_shared<BagItemNumFrame>(BagItemNumFrame::UP)));
        // A deque leaves its elements where they are when it grows at the end, so the proxies made
        // earlier don't move.
        m_items.emplace_back(m_cells.back(), BagItemNumFrameProxy::Options{.isShowEquipTip = true})
            .setItem(item.m_itemId, item.m_count);
    }
    // Without cells the block keeps its height of 180.
    if (m_cells.empty()) return;
    add(rows);
    // The width and height read below exist only after this.
    rows->layOut();
    // Shrinks rows that are too wide but never enlarges: a width of 1000 gives 0.86, and 600 stays
    // at 1 and is placed at x = 130.
    const f64 scale = std::min(1., WIDTH / rows->width());
    rows->setScale(scale);
    rows->setPosition((WIDTH - rows->width() * scale) / 2, TOP);
    // The list stacks blocks by their height, so it has to follow the scaled rows: 200 high at
    // full scale makes 98 + 200 + 24 = 322.
    setHeight(TOP + rows->height() * scale + GAP);
}

// Adds to the head and not to the block, so that experience and gold fade in together with the
// title when reveal runs.
void MopupResultRender::showCoins(i32 experience, i64 gold) {
    const auto price = std::make_shared<PriceFrame>();
    price->lblPrice->setText(std::to_string(gold));
    price->setPosition(660, 0);
    m_head->add(price);
    m_head->add(part<NumLabel>(fill(GameText::INSTANCE_TEXT_5, {{GameText::WILDCARD_NUM_1, experience}}))
                    .anchored({.right = 220, .centreY = 0})
                    .set(&Label::setFontSize, 34)
                    .set(&Label::setColour, 0xd3b0ff)
                    .set(&Label::setOutline, 0x1a0c38, 2)
                    .node());
}

f64 MopupResultRender::reveal() {
    const f64 all = f64(m_cells.size());
    // Hidden at once, or the whole block would be seen before its turn.
    m_head->setAlpha(0);
    for (const auto& cell : m_cells)
        cell->setAlpha(0);
    // One number drives all cells. At 2.5 the first two are full, the third is half visible and
    // the rest are hidden. It has to run linearly to give each cell the same 0.3 seconds.
    const auto showUpTo = [this](f64 shown) {
        for (std::size_t i = 0; i < m_cells.size(); ++i)
            m_cells[i]->setAlpha(std::clamp(shown - f64(i), 0., 1.));
    };
    m_reveal = play(inOrder(
        {fadeTo(m_head, 1, HEAD_SECONDS), change(0, all, {all * ITEM_SECONDS, Ease::LINEAR}, showUpTo)}));
    return HEAD_SECONDS + all * ITEM_SECONDS;
}

MopupResultFrame::MopupResultFrame() : Layout(940, 680) {
    // The shade reaches far past the frame on all sides, to darken what lies around the dialog
    // too.
    constexpr f64 FAR = 4000;
    build({
        part<Box>(Tone::shade(0.66)).at(-FAR, -FAR).sized(2 * FAR, 2 * FAR).touch(Touch::NONE),
        part<C2DImage>(ui("award/rays.png"))
            .as(m_rays, "")
            .set(&Node::setPivot, Point{280, 280})
            .at(470, -42)
            .sized(560, 560)
            .touch(Touch::NONE),
        part<DialogBackground>(dialog3).filling(),
        part<C2DImage>(ui("instance/sweep_crest.png"))
            .as(m_ticket, "")
            .at(342, -134)
            .sized(256, 184)
            .touch(Touch::NONE),
        part<Scroller>().as(NAMED(scRewards)).at(40, 90).sized(WIDTH, 540).set(&Scroller::setFadingEdges, 40),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    vgRewards = std::make_shared<Column>();
    vgRewards->setTouch(Touch::CHILDREN);
    scRewards->setContent(vgRewards);
    // The pivot at 280 is the middle of the 560 wide picture, so the rays turn on the spot.
    turnSlowly(m_rays);
    land(m_ticket, 1.5);
}

// Takes a copy of the runs, because they are read over many seconds, long after the constructor
// has returned.
PveSweepResultWindow::PveSweepResultWindow(const std::vector<SettleAwardInfo>& runs) : m_runs(runs) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

void PveSweepResultWindow::showNext() {
    // Also the way for an empty list, which goes straight to the closing mark.
    if (m_shown == m_runs.size()) return showEnd();
    // Raises m_shown before the title is made, so the runs are numbered from 1.
    const SettleAwardInfo& run = m_runs[m_shown++];
    const auto block = std::make_shared<MopupResultRender>(
        fill(GameText::INSTANCE_TEXT_9, {{GameText::WILDCARD_NUM_1, m_shown}}), run.m_itemVec);
    block->showCoins(run.m_exp + run.m_expVip, run.m_golden);
    append(block);
    // Starts the reveal and turns its seconds into milliseconds: 2 seconds become a wait of 2000.
    m_next = clock().after(i64(block->reveal() * 1000), [this] { showNext(); });
}

void PveSweepResultWindow::showEnd() {
    constexpr f64 FROM = 3, SECONDS = 1, HEIGHT = 220;  // leaves room for the heading of the last run
    const auto mark = std::make_shared<C2DAnimClip>();
    mark->setAutoScale(true);
    mark->setSize(630, 165);
    // About the middle of 630 by 165, so the mark shrinks from three times its size without
    // leaving its place.
    mark->setPivot({315, 82});
    mark->setPosition(WIDTH / 2, HEIGHT / 2);
    mark->setScale(FROM);
    mark->loadAndPlay(ResPath::ANIM_SWEEP_END, 1);
    const auto light = part<C2DImage>(ui("award/rays.png")).at(40, -70).sized(780, 360).node();
    light->setAlpha(0);
    // A holder of fixed size: the list reserves 220 for it, however large the mark is at the start
    // of its fall.
    const auto place = std::make_shared<Node>();
    place->setSize(WIDTH, HEIGHT);
    // The light goes in first, to lie behind the mark.
    place->add(light);
    place->add(mark);
    append(place);
    m_next = play(together({scaleTo(mark, 1, {SECONDS, Ease::BOUNCE_OUT}), fadeTo(light, 0.7, SECONDS)}),
                  [this] { showExtra(); });
}

void PveSweepResultWindow::showExtra() {
    const auto items = extraOf(m_runs);
    // With nothing on top, the closing mark is the end of the show.
    if (items.empty()) return;
    const auto block = std::make_shared<MopupResultRender>(GameText::INSTANCE_TEXT_10, items);
    append(block);
    // The returned time isn't needed, as nothing follows.
    block->reveal();
}

void PveSweepResultWindow::append(const std::shared_ptr<Node>& block) {
    constexpr f64 SECONDS = 0.5;
    Scroller& view = *m_frame->scRewards;
    m_frame->vgRewards->add(block);
    // Before the range is read: otherwise the scroll would stop at the old end, above the new
    // block.
    view.layOut();
    // Starts where the view stands now, also if the player has scrolled meanwhile. Its 0.5 seconds
    // are shorter than the fade of a head, so the view rests before the first item of a run
    // appears.
    m_scroll = play(change(view.scrollPosition().y, view.scrollRange().y, SECONDS, [&view](f64 y) {
        view.setScrollPosition({0, y});
    }));
}

}  // namespace kv
