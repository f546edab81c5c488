/*
 * Lets the commander choose how many drawings to give, and asks the server for that number. The
 * constructor fills the stepper from the worship data that CharModel holds, with the drawings
 * owned as the upper end. The confirming button sends the choice if it is new, and both buttons
 * close the window.
 */
#include "commander/SetProductNumView.h"

#include "commander/ChangeArrows.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"

namespace kv {

SetProductNumFrame::SetProductNumFrame() : BlueWindow(740, 600, GameText::TECH_GIVE_TITLE) {
    constexpr f64 SMALL = 0.68;
    // A drawing goes to a helper.
    build({
        part<C2DImage>(ui("char/bench.png")).at(64, 76).scaled(SMALL),
        changeArrows({288, 126, 150, 61}),
        part<C2DImage>(ui("bag/itemGround2.png")).at(127, 99).scaled(SMALL),
        part<C2DImage>(ResPath::ITEM_ICON_PATH + "tech.png").at(131, 103).sized(106, 106),
        part<C2DImage>(ui("bag/itemBorder2.png")).at(127, 99).scaled(SMALL),
        part<C2DImage>(ResPath::IMG_CHAR_HEAD_PATH + "man.png").at(484, 99).sized(114, 114),
        part<CountStepper>().as(NAMED(stpCount)).at(100, 278).sized(540, 84),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).at(201, 422).scaled(0.8),
    });
}

SetProductNumView::SetProductNumView() : CModalWindow(false) {
    showInMiddle(m_frame);
    const WorshipData data = CharModel::getInstance().worshipData().value_or(WorshipData());
    m_frame->stpCount->setLargest(data.nItemCount);
    m_frame->stpCount->setCount(data.nGiveNum);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
}

void SetProductNumView::confirm() {
    // A count below 1 goes out as 1, so a stepper left at 0 asks for 1.
    const u32 count = static_cast<u32>(std::max<i64>(m_frame->stpCount->count(), 1));
    const auto& data = CharModel::getInstance().worshipData();
    // The number already in force is not sent again. Without worship data there is nothing to
    // compare with, so the request goes out.
    if (!data || data->nGiveNum != count) NetMsg::send(RequestWorshipLimit{.m_nLimit = count});
    closeSelf();
}

}  // namespace kv
