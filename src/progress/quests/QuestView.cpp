/*
 * Lists the quests of one type in a dialog and keeps the list in step with QuestModel. The
 * constructor builds the window, subscribes to the model and fills the list; each later change in
 * the model fills it again. When a quest is claimed, its rewards fly from its row to the top bar.
 * Opening the window also reports the matching screen through QuestTool.
 */
#include "progress/quests/QuestView.h"

#include <algorithm>

#include "core/GameText.h"
#include "core/Send.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestTool.h"
#include "theme/Celebration.h"
#include "theme/EmptyNote.h"

namespace kv {

QuestFrame::QuestFrame() : Layout(1520, 840) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>().as(NAMED(lblTitle)),
        part<List>()
            .as(NAMED(lstQuest))
            .at(60, 84)
            .sized(1400, 706)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::QUEST_NONE))
            .set(&List::setGap, 16)
            .set(&List::setSelectable, false),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstQuest->setRow<QuestRender>();
}

QuestView::QuestView(i32 questType) : CModalWindow(false), m_questType(questType) {
    showInMiddle(m_frame);
    const bool isMain = questType == QUEST_TYPE::QTT_COMMON;
    m_frame->lblTitle->setText(isMain ? GameText::UI_TITLE_18 : GameText::UI_TITLE_19);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(Send::getMessage(MsgType::CLOSE_QUEST_VIEW, [this] { closeSelf(); }));
    QuestModel& quests = QuestModel::getInstance();
    // The row still shows what is claimed: `changed` comes after it.
    keep(quests.getMessage(QuestEvent::QUEST_COMPLETE, [this](u32 questId) { throwRewards(questId); }));
    keep(quests.changed.listen([this] { showQuests(); }));
    showQuests();
}

void QuestView::onOpen() {
    const bool isMain = m_questType == QUEST_TYPE::QTT_COMMON;
    QuestTool::notifyOpenUI(isMain ? UI_TYPE::UI_QUEST : UI_TYPE::UI_DAILY_AWARD);
}

// m_claimable still holds the claimable quests of the previous fill, so whatever is only in the
// new set has just been finished. If it held 7 and the list now has 7 and 9 claimable, 9 is
// revealed. At the first fill it is empty, so the first claimable quest counts as new.
void QuestView::showQuests() {
    const QuestModel& quests = QuestModel::getInstance();
    const std::vector<u32> ids = quests.getQuestIdList(m_questType);
    m_frame->lstQuest->setItems(ids);
    std::set<u32> claimable;
    std::ranges::copy_if(ids, std::inserter(claimable, claimable.end()), [&](u32 id) {
        return quests.getQuestInfo(id)->m_nState == QUEST_STATE_TYPE::QST_COMPLETE;
    });
    const auto isNew = [&](u32 id) { return claimable.contains(id) && !m_claimable.contains(id); };
    // Without a new one the index equals ids.size(), which is no row.
    m_frame->lstQuest->revealItem(int(std::ranges::find_if(ids, isNew) - ids.begin()));
    // Stored last, because isNew compares with the old set.
    m_claimable = std::move(claimable);
}

void QuestView::throwRewards(u32 questId) {
    List& list = *m_frame->lstQuest;
    list.layOut();  // what was claimed at the same moment has moved the rows
    // Searched by id, since a row's position may have changed; items without a QuestRender row are
    // skipped.
    for (int i = 0; i < list.itemCount(); ++i)
        if (const auto row = std::dynamic_pointer_cast<QuestRender>(list.row(i));
            row && std::any_cast<u32>(list.item(i)) == questId)
            flyToTopBar(row->grpReward->children());
}

}  // namespace kv
