/*
 * Runs the arena leaderboard and the small window about one of its players. PvpRankProxy collects
 * the pages into one growing list and hands it to the frame, whose rows each keep their own
 * record. A tap on a row sends that record up to PvpRankView, which opens the detail window or
 * refills the one already open. No further request is needed for it, as the record already holds
 * the tanks, the wins and the score.
 */
#include "social/rank/PvpRankView.h"

#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "player/QueryAnswer.h"
#include "player/QueryRows.h"
#include "player/TankInstanceTool.h"
#include "social/rank/RankParts.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"

namespace kv {

// ---- a row

PvpRankRender::PvpRankRender() : RowOf(1120, 112) {
    constexpr f64 AVATAR_SCALE = 0.88;  // of the card, the upper part is seen
    // Takes the part as auto because number and text labels are different types. Since it returns
    // what the chain gives back, a caller can add a name or an alignment: the rank is centred that
    // way, the others aren't.
    const auto text = [](auto label, f64 x, f64 width, f64 size, Colour colour) {
        return label.at(x, 28)
            .wide(width)
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setShrinking, true);
    };
    build({
        part<C2DImage>(ui("rank/top_row.png")).as(NAMED(imgBg1)).filling(),
        part<C2DImage>(ui("public/row.png")).as(NAMED(imgBg2)).filling(),
        part<C2DImage>().as(NAMED(imgRank)).at(24, 4).sized(104, 104),
        text(part<NumLabel>(), 24, 104, 46, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(lblRank))
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<Box>(Tone::DARK)
            .as(NAMED(m_card))
            .at(154, 6)
            .sized(128, 100)
            .with({
                part<Box>(0x35bfd2).at(2, 2).sized(124, 96),
                part<Box>(0x17384a).at(4, 4).sized(120, 92),
                part<Node>()
                    .at(4, 4)
                    .touch(Touch::NONE)
                    .set(&Node::setClip, Rect{0, 0, 120, 92})
                    .with({part<C2DAnimClip>().as(NAMED(imgAvatar)).at(-6, -14).scaled(AVATAR_SCALE)}),
            }),
        text(part<NumLabel>(), 316, 130, 36, 0x8fe9ff).as(NAMED(lblLevel)),
        text(part<TextLabel>(), 456, 340, 40, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblName)),
        text(part<TextLabel>(), 830, 260, 40, 0xffd75a).as(NAMED(lblScore)),
    });
    // The whole row is the button. It sends m_player as it is at the time of the tap, so one
    // listener serves however many records the row has shown.
    keep(on(EventType::TAP, [this] { dispatch(RENDER_CLICK, m_player); }));
}

void PvpRankRender::show(const PvpRankStruct& player) {
    // Kept first, so that a tap sends the player whom the row now shows.
    m_player = player;
    showRank(*this, player.rank);
    lblLevel->setText("LV." + std::to_string(player.charLevel));
    lblName->setText(player.charName);
    lblScore->setText(GameText::UI_TEXT_91 + ":" + player.value);
    // Needs at least one entry in tanks. An id of 0 stands for no tank: the card is hidden then,
    // and no avatar is loaded.
    const PvpRankStruct::Tank& best = player.tanks.front();
    m_card->setVisible(best.id != 0);
    if (best.id != 0) imgAvatar->loadAndPlay(TankInstanceTool::getTankAvatar(best.id, best.star), 0);
}

PvpRankFrame::PvpRankFrame() : Layout(1240, 900) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<List>()
            .as(NAMED(lstRank))
            .at(60, 84)
            .sized(1120, 756)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::RANK_NONE))
            .set(&List::setGap, 8),
        part<DialogTitle>(GameText::RANK_PVP_TITLE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstRank->setRow<PvpRankRender>();
    // Nothing stays marked here; a tap is answered through RENDER_CLICK instead.
    lstRank->setSelectable(false);
}

// ---- the list

PvpRankProxy::PvpRankProxy(std::shared_ptr<PvpRankFrame> frame)
    : RankProxyBase({"PvpRankProxy", "竞技排行榜", "/cRankQuery.php", {{"rt", "4"}, {"rd", "0"}}, 50}),
      m_frame(std::move(frame)) {}

/// Each page continues the one before.
void PvpRankProxy::take(const nlohmann::json& answer) {
    setRowCount(wholeNumber(answer, "amount"));
    const auto more = rowsOf<PvpRankStruct>(answer, "rank");
    // Adds to the rows, where CharRankProxy replaces them: with 50 rows held, 50 more make 100,
    // and the list gets all of them again. Nothing here empties m_rows, so asking for the first
    // page a second time would repeat its players.
    m_rows.insert(m_rows.end(), more.begin(), more.end());
    m_frame->lstRank->setItems(m_rows);
}

// ---- a player

PvpRankDetailView::PvpRankDetailView() {
    showWithin(m_frame);
    // Moves the frame down from where showWithin has put it, so the two lines can't change places.
    m_frame->setY(m_frame->y() + RankSportsDetailFrame::BELOW_MIDDLE);
    // One proxy for each icon, in the same order. setDetail relies on that when it uses one index
    // for the icon, its proxy and the player's tank.
    for (const auto& tank : m_frame->tanks())
        m_tanks.push_back(std::make_unique<TankIconProxy>(tank));
    keep(m_frame->on(EventType::TAP, [this] { closeSelf(); }));
}

// Can be called again while the window is open, so it sets everything anew, including the
// visibility of each icon.
void PvpRankDetailView::setDetail(const PvpRankStruct& player) {
    PortraitProxy(m_frame->frmHead).setPlayer(u32(player.avatarId), u32(player.charLevel), player.charName);
    const auto number = [](const std::string& text, u32 value) {
        return fill(text, {{GameText::WILDCARD_NUM_1, value}});
    };
    m_frame->lblRank->setText(number(GameText::UI_TEXT_48, u32(player.rank)));
    m_frame->lblWin->setText(number(GameText::UI_TEXT_53, player.winmatch));
    m_frame->lblScore->setText(GameText::UI_TEXT_91 + ":" + player.value);
    for (std::size_t i = 0; i < m_tanks.size(); ++i) {
        // The player's record must have at least as many tanks as the frame has icons. A place
        // with id 0 is hidden and its proxy left alone: with ids 7, 0 and 9, the second icon
        // disappears and the third keeps its position.
        const PvpRankStruct::Tank& tank = player.tanks[i];
        m_frame->tanks()[i]->setVisible(tank.id != 0);
        if (tank.id != 0) m_tanks[i]->setTank(tank.id, tank.star, tank.level, tank.grade, tank.power);
    }
}

void PvpRankDetailView::stopMouseDown(Event& event) {
    event.stopAtOnce();
    closeSelf();
}

// ---- the window

PvpRankView::PvpRankView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->lstRank->on(PvpRankRender::RENDER_CLICK, [this](Event& event) {
        event.stop();
        // The cast matches what PvpRankRender sends, a PvpRankStruct; another type would throw.
        showDetail(std::any_cast<const PvpRankStruct&>(event.content));
    }));
    m_list.showFirstPage();
}

void PvpRankView::showDetail(const PvpRankStruct& player) {
    if (!m_detail) {
        m_detail = std::make_shared<PvpRankDetailView>();
        // Once the detail window closes, m_detail is empty again, and the next tap on a row makes
        // a new one. While it is open, a tap only changes what it shows.
        m_detail->keep(m_detail->windowClose.listen(
            [this] { GUITools::releaseChild(std::exchange(m_detail, nullptr)); }));
        add(m_detail);
    }
    m_detail->setDetail(player);
}

// The list goes first and the base class last, so the detail window is gone before the window it
// was added to.
void PvpRankView::release() {
    m_list.release();
    GUITools::releaseChild(std::exchange(m_detail, nullptr));
    CModalWindow::release();
}

}  // namespace kv
