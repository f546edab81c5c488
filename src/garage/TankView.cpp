/*
 * Lists the tanks of the game in a scrolling window and builds the list again whenever the player
 * gets a tank or one changes its level, grade or stars. A refresh only sorts the entries and
 * starts a clock. The clock then calls the filling step, which makes a few rows per call and stops
 * itself at the end of the entries. Entries, row proxies and the children of the list share one
 * index, so additions and removals have to keep all three in step. The layout runs one walk over
 * its children both for measuring and for placing.
 */
#include "garage/TankView.h"

#include <algorithm>

#include "core/GameText.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "player/TankInstanceTool.h"
#include "theme/StageBackground.h"
#include "theme/TopBand.h"

namespace kv {

namespace {

// Starts the row invisible and shifted by its pivot, then brings both to rest in 0.2 seconds. The
// row keeps its own animation, so the callback holds a raw pointer: a shared one would make the
// row own itself.
void rise(const std::shared_ptr<Node>& row) {
    constexpr f64 FROM = 40, SECONDS = 0.2;
    row->setAlpha(0);
    row->setPivot({0, -FROM});
    row->keep(play(together({fadeTo(row, 1, SECONDS), change(-FROM, 0, SECONDS, [raw = row.get()](f64 y) {
                                 raw->setPivot({0, y});
                             })})));
}

}  // namespace

// With gap 32 and width 1356, children 430 wide start at 0, 462 and 924. The third ends at 1354
// and fits; the next would start at 1386 and wraps. The gap behind the last child of a line
// doesn't count.
f64 MyTankListLayout::flow(f64 width, const std::function<void(Node&, const Rect&)>& put) const {
    f64 x = 0, y = 0, bottom = 0;
    for (const auto& child : children()) {
        const Size size = wantedSize(*child, std::nullopt);
        // Without x > 0, a child wider than the line would first leave an empty line above itself.
        if (x > 0 && x + size.width > width) {
            x = 0;
            y = bottom + m_gap.height;
        }
        put(*child, {x, y, size.width, size.height});
        x += size.width + m_gap.width;
        bottom = std::max(bottom, y + size.height);
    }
    return bottom;
}

// Walks with a callback that places nothing, so the height can't differ from what arrange() does
// at the same width. Without children it is 0.
Size MyTankListLayout::measure(std::optional<double> width) {
    const f64 line = width.value_or(this->width());
    return {line, flow(line, [](Node&, const Rect&) {})};
}

void MyTankListLayout::arrange() {
    flow(width(), [](Node& child, const Rect& at) { place(child, at); });
}

TankListFrame::TankListFrame() : Layout(1920, 1080) {
    constexpr f64 BEYOND = 600;  // the design area, in windows of another shape
    build({
        part<StageBackground>(ui("createchar/background.png")),
        part<C2DImage>(ui("tank/list_shade.png"))
            .at(-BEYOND, -BEYOND)
            .sized(1920 + 2 * BEYOND, 1080 + 2 * BEYOND)
            .touch(Touch::NONE),
        part<wTitle>(GameText::UI_TITLE_9).at(60, 12),
        part<Scroller>().as(NAMED(lstTank)).at(60, 132).sized(1356, 948).set(&Scroller::setFadingEdges, 40),
        windowEdges({part<C2DImage>("res/zh_CN/char/screw.png")
                         .anchored({.bottom = 0, .centreX = 770})
                         .touch(Touch::NONE)}),
        part<C2DImage>(ui("public/line1.png")).at(0, 104).touch(Touch::NONE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).at(1756, 8),
        part<CharPowerFrame>().as(NAMED(csvCharPower)).at(1440, 134),
    });
    // The rows get the scroller's width, since the flow needs a fixed line length to wrap at.
    constexpr f64 HORIZONTAL_GAP = 32, VERTICAL_GAP = 12;
    rows = std::make_shared<MyTankListLayout>(HORIZONTAL_GAP, VERTICAL_GAP);
    rows->setWidth(lstTank->width());
    lstTank->setContent(rows);
}

TankView::TankView() : CModalWindow(false) {
    showInMiddle(m_frmTankList);
    keep(m_frmTankList->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    keep(tanks.getMessage(TankInstanceEvent::TANK_ADD, [this] { refresh(); }));
    for (const auto& change :
         {TankInstanceEvent::LEVEL_UPDATE, TankInstanceEvent::GRADE_UPDATE, TankInstanceEvent::STAR_UPDATE})
        keep(tanks.getMessage(change, [this] { refresh(); }));
}

void TankView::onOpen() {
    refresh();
}

// Missing tanks 7, 3 and 5, with drawings for 5 only, are sorted to 3, 5, 7 and parted into 5 | 3,
// 7. The list then shows 5, the owned tanks, the cutting line, 3 and 7.
void TankView::refresh() {
    std::vector<TankPtr> owned = TankInstanceModel::getInstance().getTankList();
    std::ranges::stable_sort(owned, [](const TankPtr& a, const TankPtr& b) {
        return TankInstanceTool::sortAlreadyHaveTankRule(*a, *b) < 0;
    });
    std::vector<const TankBaseTemplet*> missing = TankBaseData::getAllTemplet();
    std::erase_if(missing,
                  [](const auto* tank) { return TankInstanceModel::getInstance().hasTank(tank->nTankId); });
    std::ranges::sort(missing, {}, &TankBaseTemplet::nTankId);
    // Gives the range of those without drawings, so its begin is the border between the two
    // groups. Being stable, it keeps the order by id within both.
    const auto later = std::ranges::stable_partition(
        missing, [](const TankBaseTemplet* tank) { return TankInstanceTool::hasDrawingsFor(*tank); });

    m_entries.clear();
    for (auto tank = missing.begin(); tank != later.begin(); ++tank)
        m_entries.push_back({TankListRenderState::NOT_HAVE, nullptr, *tank});
    for (const TankPtr& tank : owned)
        m_entries.push_back({TankListRenderState::ALREADY_HAVE, tank});
    if (!later.empty()) m_entries.push_back({TankListRenderState::CUTTING_LINE});
    for (const TankBaseTemplet* tank : later)
        m_entries.push_back({TankListRenderState::NOT_HAVE, nullptr, tank});

    // Counting starts at the top again, so a refresh in the middle of a fill also replaces the
    // rows made so far.
    m_filled = 0;
    // Two ticks in milliseconds, rounded down: 60 ticks a second would give 33.
    constexpr i64 TWO_FRAMES = 2 * 1000 / Clock::TICKS_PER_SECOND;
    m_filling = clock().every(TWO_FRAMES, [this] { fillRows(); });
}

/// A few at a time: none of them is felt. Those that are there already give way one by one, so that the list
/// stays where it is.
void TankView::fillRows() {
    constexpr int AT_ONCE = 2;
    Node& list = *m_frmTankList->rows;
    for (int i = 0; i < AT_ONCE && m_filled < m_entries.size(); ++i) {
        const std::size_t place = m_filled++;
        const auto row = std::make_shared<TankListRender>(m_entries[place].state);
        auto proxy = std::make_unique<TankListRenderProxy>(row, m_entries[place]);
        if (place < m_rows.size()) {
            // The copied pointer keeps the old row alive while the list drops its own entry for
            // it.
            list.remove(std::shared_ptr(list.children()[place]));
            list.addAt(row, place);
            m_rows[place] = std::move(proxy);
        } else {
            list.add(row);
            m_rows.push_back(std::move(proxy));
            rise(row);
        }
    }
    // Five entries take three calls, which leave m_filled at 2, 4 and 5. Only the last one gets
    // past this line.
    if (m_filled < m_entries.size()) return;
    m_filling.end();
    // Rows left over from a longer list go from the back, which leaves the indices of the others
    // alone. With no entries at all, the first call comes straight here and empties the list.
    for (; m_rows.size() > m_entries.size(); m_rows.pop_back())
        list.remove(std::shared_ptr(list.children().back()));
}

}  // namespace kv
