#pragma once

#include <map>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/QuestMessages.h"

namespace kv {

/// What happens to quests; most of it comes with the quest's id.
struct QuestEvent {
    static constexpr Message<u32> QUEST_ADD{"questAdd"};
    static constexpr Message<u32> QUEST_DELETE{"questDelete"};
    static constexpr Message<u32> QUEST_UPDATE{"questUpdate"};
    static constexpr Message<> QUEST_INIT{"questInit"};  ///< all are new, or several came at once
    static constexpr Message<u32> QUEST_COMPLETE{"questComplete"};
};

/// The player's quests, as the server tells them: which there are, how far they have come, whose reward
/// waits. Beside them it remembers which steps of the tutorial were shown for which quest.
class QuestModel : public ModelBase {
public:
    static QuestModel& getInstance();

    void initQuestList(const std::vector<QuestInfo>& quests);
    void addQuestList(const std::vector<QuestInfo>& quests);
    void updateQuest(const QuestInfo& quest);
    void deleteQuest(u32 questId);
    /// The reward was granted.
    void completeQuest(u32 questId);

    /// The ids of a QUEST_TYPE in the order in which they are shown. All kinds of activities share one list.
    std::vector<u32> getQuestIdList(i32 questType) const;
    /// What can be claimed leads, what is over closes the list; among equals the heavier quest stands first.
    std::vector<u32> sortQuestByHeft(std::vector<u32> questIds) const;
    /// Nothing for a quest that the player doesn't have.
    const QuestInfo* getQuestInfo(u32 questId) const;
    std::vector<QuestInfo> getAllQuest() const;

    /// Has the tutorial shown this step, or a later one, while the quest was in this state? Direct guides
    /// are remembered here, too, under their own ids.
    bool isQuestGuide(u32 id, u32 state, u32 step) const;
    void setGuideQuest(u32 id, u32 state, u32 step) { m_guideSteps[{id, state}] = step; }

    /// Follows each of the events, and a refused claim: it may be tried again.
    Signal<> changed;

    void reset();

private:
    QuestModel() = default;

    template <class... Id>
    void tell(const auto& event, Id... questId) {
        dispatchMsg(event, questId...);
        changed.send();
    }
    void store(const QuestInfo& quest);
    std::vector<u32> questsOfList(i32 list) const;

    std::map<u32, QuestInfo> m_quests;
    std::vector<u32> m_arrived;  ///< the ids in the order in which they came
    std::map<std::pair<u32, u32>, u32> m_guideSteps;
};

}  // namespace kv
