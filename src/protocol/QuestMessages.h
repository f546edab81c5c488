#pragma once

#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"

// Quests, and the guides that lead a player to a screen.

namespace kv {

namespace QUEST_LIST_TYPE {
inline constexpr i32 QLT_NONE = 0;
inline constexpr i32 QLT_INIT = 1;  // replaces all quests
inline constexpr i32 QLT_ADD = 2;
}  // namespace QUEST_LIST_TYPE

/// One quest of the character.
struct QuestInfo {
    u32 m_nId{};
    u32 m_nState{};       // QUEST_STATE_TYPE
    u32 m_nCheckCount{};  // how far the player has come
    u32 m_nAcceptTime{}, m_nBeginTime{}, m_nEndTime{};

    void fields(auto& wire) { wire(m_nId, m_nState, m_nCheckCount, m_nAcceptTime, m_nBeginTime, m_nEndTime); }
};

/// All quests, or new ones.
struct NotifyQuestList : NetMessage<MSG_NOTIFY_QUEST_LIST> {
    std::vector<QuestInfo> m_questVec;
    i32 m_type{};  // QUEST_LIST_TYPE

    void fields(auto& wire) { wire(m_questVec, m_type); }
};

/// A quest that changed, or a new one.
struct NotifyQuestInfo : NetMessage<MSG_NOTIFY_QUEST_INFO> {
    QuestInfo m_questInfo;

    void fields(auto& wire) { wire(m_questInfo); }
};

/// Quests that are gone, by id.
struct NotifyDeleteQuest : NetMessage<MSG_NOTIFY_DELETE_QUEST> {
    std::vector<u32> m_questIdVec;

    void fields(auto& wire) { wire(m_questIdVec); }
};

/// Claims the reward of a quest.
struct RequestCompleteQuest : NetMessage<MSG_REQUEST_COMPLETE_QUEST> {
    u32 m_nQuestId{}, m_nChoItemId{};

    void fields(auto& wire) { wire(m_nQuestId, m_nChoItemId); }
};

/// The reward of a quest was granted.
struct NotifyCompleteQuest : NetMessage<MSG_NOTIFY_COMPLETE_QUEST> {
    u32 m_questId{};

    void fields(auto& wire) { wire(m_questId); }
};

/// The reward of a quest was refused.
struct NotifyCompleteQuestFail : NetMessage<MSG_NOTIFY_COMPLETE_QUEST_FAIL> {
    u32 m_questId{};

    void fields(auto& wire) { wire(m_questId); }
};

/// Tells of a screen that a quest asked the player to open.
struct RequestOpenUI : NetMessage<MSG_REQUEST_OPEN_UI> {
    u8 m_nUIType{};  // UI_TYPE

    void fields(auto& wire) { wire(m_nUIType); }
};

/// Starts a guide.
struct NotifyGuideProgress : NetMessage<MSG_CHAR_GUIDE_PROGRESS> {
    u32 m_guideId{};

    void fields(auto& wire) { wire(m_guideId); }
};

/// A guide was followed to its end.
struct UpdateCharGuide : NetMessage<MSG_CHAR_GUIDE_UPDATE> {
    u32 m_guideId{};

    void fields(auto& wire) { wire(m_guideId); }
};

}  // namespace kv
