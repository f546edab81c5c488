/*
 * Fills the match result frame from the battle's models and runs its entrance. The constructor
 * does all of it once: rating first, then awards, then the buttons. Each timed step goes into one
 * shared set of movements, which must be ended before the frame goes. The buttons only send an
 * exit request and don't close the view themselves.
 */
#include "battle/result/PvpResultView.h"

#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/base/Whole.h"
#include "platform/motion/Motion.h"
#include "player/TankInstanceTool.h"
#include "shell/SoundTool.h"
#include "theme/Celebration.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// A change is written with its sign, such as +12 or -8. For zero a text gives the reason instead:
// a draw, a room other than PvP and a rating of exactly 1000 share the first one, and otherwise
// the rating is compared with the tank's power. Without a stored battle result it doesn't count as
// a draw.
std::string hintOf(i32 change, const TankInstance& tank) {
    constexpr u32 MIN_ELO = 1000;
    if (change != 0) return fmt::format("{:+}", change);
    const auto& result = BattleResultModel::getInstance().battleResult;
    const bool isDrawn = result && result->m_winCamp == CAMP_TYPE::CAMP_NONE;
    if (isDrawn || battle().roomType != ROOM_TYPE::ROOM_PVP || tank.m_elo == MIN_ELO)
        return GameText::UI_TEXT_105;
    return tank.m_elo > tank.m_power ? GameText::UI_TEXT_106 : GameText::UI_TEXT_107;
}

Colour colourOf(i32 change) {
    return change > 0 ? 0x8dea45 : change < 0 ? 0xff7a62 : FontDefine::FONT_COLOR_WHITE;
}

}  // namespace

// The frame is built from m_isWon, so that member has to stay declared before m_frame.
PvpResultView::PvpResultView()
    : m_isWon(BattleResultModel::getInstance().hasWon()), m_frame(std::make_shared<PvpResultFrame>(m_isWon)) {
    GUITools::windowScale(*this);
    add(m_frame);
    showTank();
    showAwards();
    // The exit type is captured by value, since the handler outlives this constructor.
    const auto leaves = [this](const std::shared_ptr<C2DButton>& button, i32 exitType) {
        keep(button->on(EventType::TAP, [exitType](Event& event) {
            event.stop();
            BattleTool::requestExitBattleHandle(exitType);
        }));
    };
    leaves(m_frame->btnBack, BATTLEEND_EXIT_TYPE::BE_T_EXIT);
    leaves(m_frame->btnPair, BATTLEEND_EXIT_TYPE::BE_T_PAIR);
}

// The movements end first, because their callbacks use this view and its frame.
void PvpResultView::release() {
    m_movements.endAll();
    Node::release();
    GUITools::releaseChild(m_frame);
    SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
}

// Without a tank the rating stays blank, and the entrance with its confetti is left out.
void PvpResultView::showTank() {
    const TankPtr tank = TankInstanceTool::getPVPOnBattleTank();
    if (!tank) return;
    m_tank.emplace(m_frame->frmTank1);
    m_tank->setTank(*tank);
    // The tank's rating is taken as the new one and the old is worked out: 1230 after a change of
    // +15 runs from 1215.
    const i32 change = TankInstanceModel::getInstance().pvpChangeElo, elo = i32(tank->m_elo);
    m_frame->lblEloChange->setText("(" + hintOf(change, *tank) + ")");
    m_frame->lblEloChange->setColour(colourOf(change));
    showEntrance(elo - change, elo);
}

/// The panel rises, the rating runs to its new value, and then the change lands beside it.
void PvpResultView::showEntrance(i32 oldElo, i32 newElo) {
    constexpr f64 RISE = 60;
    const auto& panel = m_frame->grpResult;
    const auto& change = m_frame->lblEloChange;
    // The final place is read before the panel is pushed down by 60, so that it rises back to
    // exactly there.
    const f64 place = panel->y();
    panel->setY(place + RISE);
    m_movements += play(moveToY(panel, place, {0.25, Ease::QUAD_OUT}));
    m_frame->lblElo->setText(std::to_string(oldElo));
    change->setVisible(false);
    // The qualifier is needed, as the local label hides the function of the same name. The count
    // starts together with the rise and outlasts it, 0.6 seconds against 0.25. The label is
    // captured as a shared pointer of its own.
    m_movements +=
        play(kv::change(oldElo, newElo, 0.6,
                        [this](f64 elo) { m_frame->lblElo->setText(std::to_string(whole<i32>(elo))); }),
             [this, change] {
                 change->setVisible(true);
                 change->setScale(1.5);
                 m_movements += play(scaleTo(change, 1, 0.2));
                 if (m_isWon) throwConfetti(*m_frame->grpScene);
             });
}

void PvpResultView::showAwards() {
    constexpr f64 ROOM = 860, APART = 0.09;
    const BattleResultModel& result = BattleResultModel::getInstance();
    if (result.rewardItemList.empty())
        return m_frame->grpAward->add(
            textLine({0, 0, ROOM, 60}, 34, Tone::QUIET, GameText::UI_TEXT_65).node());
    // A copy, so that joining the two lists leaves the model as it was.
    std::vector<SettleItemInfo> items = result.rewardItemList;
    items.insert(items.end(), result.plusRewardItemList.begin(), result.plusRewardItemList.end());
    for (const SettleItemInfo& item : items) {
        const auto cell = std::make_shared<BagItemNumFrame>(BagItemNumFrame::UP);
        m_frame->grpAward->add(cell);
        m_awards.emplace_back(cell).setItem(item.m_itemId, item.m_count);
        cell->setVisible(false);
        // The size already includes this cell: the first shows after 0.59 seconds, the second
        // after 0.68.
        m_movements += play(wait(0.5 + APART * f64(m_awards.size())), [cell] {
            cell->setVisible(true);
            SoundTool::playUISoundEffect(ResPath::MP3_CHEST_ITEM);
        });
    }
    const auto& row = m_frame->grpAward;
    // Measured once all cells are in. A row 1075 wide shrinks to 0.8, and at a height of 168 it
    // moves down by 16.8 to keep its middle line. A row that fits keeps scale 1 and its place.
    const f64 scale = std::min(1.0, ROOM / row->width());
    row->setY(row->y() + row->height() * (1 - scale) / 2);
    row->setScale(scale);
}

}  // namespace kv
