#pragma once

#include <set>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "progress/quests/QuestRender.h"
#include "theme/DialogBackground.h"

namespace kv {

class QuestFrame : public Layout {
public:
    QuestFrame();
    std::shared_ptr<DialogTitle> lblTitle;
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<List> lstQuest;
};

/// The main quests, or the day's activities.
class QuestView : public CModalWindow, public IBack {
public:
    /// Takes a QUEST_TYPE.
    explicit QuestView(i32 questType);
    void back() override { closeSelf(); }

private:
    void onOpen() override;
    /// What has just been done comes into sight; otherwise the list stays where the player has it.
    void showQuests();
    /// The rewards fly out of the row.
    void throwRewards(u32 questId);

    i32 m_questType;
    std::set<u32> m_claimable;  ///< as the list shows them
    std::shared_ptr<QuestFrame> m_frame = std::make_shared<QuestFrame>();
};

}  // namespace kv
