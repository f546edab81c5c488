#pragma once

#include "platform/display/List.h"
#include "player/PendingAnswer.h"
#include "protocol/QuestMessages.h"
#include "theme/C2DAnimClip.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/RowPlate.h"

namespace kv {

struct AwardItemStruct;
struct QuestTemplet;

/// A quest in the list, by its id: what it asks for, what it gives, and the way there. When the reward waits,
/// the row is golden, and the button claims it.
class QuestRender : public RowOf<u32> {
public:
    QuestRender();
    std::shared_ptr<C2DBitmapImage> imgQuest;
    std::shared_ptr<TextLabel> lblQuestName, txtDesc;
    std::shared_ptr<NumLabel> lblCheck, lblMonthcard;
    std::shared_ptr<Row> grpReward;
    std::shared_ptr<Node> grpGo, grpGetReward;
    std::shared_ptr<C2DButton> btnGo, btnGetReward;
    std::shared_ptr<C2DAnimClip> animQuestGetreward;

protected:
    void show(const u32& questId) override;

private:
    void showQuest(const QuestTemplet& quest, const QuestInfo& progress);
    void showRewards(const std::vector<AwardItemStruct>& rewards);
    /// The month card tells how long it still runs, and can be bought here when it is over.
    void showMonthcard();
    void showGo(bool isShown);
    void claim();

    std::shared_ptr<RowPlate> m_ground;
    std::shared_ptr<C2DImage> m_glow;
    u32 m_questId = 0;
    bool m_isClaimable = false;
    i64 m_goesFrom = 0;  // the time until which a tap still means the reward that stood here
    PendingAnswer m_claim;
};

}  // namespace kv
