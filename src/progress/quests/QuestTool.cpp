/*
 * Answers questions about quests for the views and carries out what their buttons ask. goQuest()
 * finds the target of a quest in a table of links and runs it. The claim only sends a request, and
 * its result reaches QuestModel through the notices. The other functions read the model on each
 * call and keep nothing themselves.
 */
#include "progress/quests/QuestTool.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameModel.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "player/PendingAnswer.h"
#include "player/TankInstanceModel.h"
#include "player/VipTool.h"
#include "progress/quests/QuestLinkType.h"
#include "progress/quests/QuestModel.h"
#include "progress/tables/QuestData.h"
#include "shell/GameTool.h"

namespace kv {

namespace {

// The message is a template argument, so each message yields a plain function without parameters
// that fits the pointer in GoLink.
template <const Message<>& MESSAGE>
void tell() {
    Send::sendMessage(MESSAGE);
}

template <u32 CITY>
void openLastStage() {
    GameModel::getInstance().lastLocateMapId = 0;
    GameTool::openPve(CITY);
}

void openActivityInstances() {
    CWindowManager::getInstance().closeAllOpenedWindow();
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::EARTH_MINE);
}

void openGarage() {
    CWindowManager::getInstance().openWindow(WindowId::UI_TANK);
}

void openFirstTank() {
    // The garage opens in any case. The tank's own window follows on top only if the player has
    // that tank.
    openGarage();
    if (const auto tank = TankInstanceModel::getInstance().getTankInstanceById(GameDefine::FIRST_TANK_ID))
        CWindowManager::getInstance().openWindow(WindowId::UI_TANK_INFO, tank->m_tankUuid);
}

// One target of the go button. closesCaller is true where the target takes the place of the quest
// view, and false where it opens over it.
struct GoLink {
    u32 type;
    bool closesCaller;
    void (*go)();
};

using Link = QuestLinkType;
// A link type works only if it has an entry here: OPEN_SHOP, for one, has none and ends in the
// log. Lambdas in the table can't capture anything, as they must convert to a plain function
// pointer.
constexpr GoLink GO_LINKS[] = {
    {Link::OPEN_GOLD_HAND, false, &tell<MsgType::OPEN_GOLDHAND_VIEW>},
    {Link::OPEN_EXPEDITION, true, &tell<MsgType::OPEN_EXPEDITION_VIEW>},
    {Link::OPEN_CHALLENG_BATTLE, true, &tell<MsgType::OPEN_CHALLENGE_VIEW>},
    {Link::OPEN_CHEST, false, &tell<MsgType::OPEN_CHEST_VIEW>},
    {Link::OPEN_PVP_MATCH, true, &GameTool::openPvp},
    {Link::OPEN_PVE_NORMAL_LASTCHAPTER, true, &openLastStage<CITY_TYPE::CITY_TRUNK>},
    {Link::OPEN_PVE_HARD_LASTCHAPTER, true, &openLastStage<CITY_TYPE::CITY_TRUNK_DIFFICULT>},
    {Link::OPEN_PVE_HERO_LASTCHAPTER, true, &openLastStage<CITY_TYPE::CITY_TRUNK_HERO>},
    {Link::OPEN_LOSTTREASURE, true, &openActivityInstances},
    {Link::OPEN_HEROTRAIN, true, &openActivityInstances},
    {Link::OPEN_TANK_GARAGE, false, &openGarage},
    {Link::OPEN_VIP_CHARGE, false, &VipTool::gotoVipCharge},
    {Link::OPEN_VIP_PRIVILEGE, false, [] { VipTool::gotoSpecVipPrivilege(); }},
    {Link::OPEN_TIANMA, false, &openFirstTank},
    {Link::OPEN_CHARPOWER_RANK, false, &tell<MsgType::OPEN_CHAR_RANK_VIEW>},
    {Link::OPEN_TANKPOWER_RANK, false, &tell<MsgType::OPEN_TANK_RANK_VIEW>},
};

bool isClaimable(u32 questId) {
    const QuestInfo* quest = QuestModel::getInstance().getQuestInfo(questId);
    return quest && quest->m_nState == QUEST_STATE_TYPE::QST_COMPLETE;
}

}  // namespace

void QuestTool::goQuest(u32 questId, const std::function<void()>& close) {
    const QuestTemplet* quest = QuestData::getTemplet(questId);
    if (!quest) return;
    const auto* link = std::ranges::find(GO_LINKS, quest->nLinkType, &GoLink::type);
    if (link == std::end(GO_LINKS))
        return CLog::log(fmt::format("未处理的任务连接类型：{}", quest->nLinkType), "QuestTool");
    // The caller closes before the target opens, so the closing comes ahead of any window that
    // go() brings up. An unknown link has returned by now and leaves the caller open.
    if (link->closesCaller && close) close();
    link->go();
}

bool QuestTool::requestGetQuestReward(u32 questId) {
    return sendAndWait(RequestCompleteQuest{.m_nQuestId = questId},
                       {MSG_NOTIFY_COMPLETE_QUEST, MSG_NOTIFY_COMPLETE_QUEST_FAIL});
}

// The server is told of an opened screen only if a quest is waiting for it, which spares a message
// at every other opening. uiType has to lie within 0 to 255, because the message carries it as a
// u8.
void QuestTool::notifyOpenUI(i32 uiType) {
    const auto waitsForIt = [=](const QuestInfo& quest) {
        const QuestTemplet* known = QuestData::getTemplet(quest.m_nId);
        return quest.m_nState != QUEST_STATE_TYPE::QST_COMPLETE && known &&
               known->nCheckType == CHECK_TYPE::CKT_OPEN_UI && known->nCheckId == u32(uiType);
    };
    if (std::ranges::any_of(QuestModel::getInstance().getAllQuest(), waitsForIt))
        NetMsg::send(RequestOpenUI{.m_nUIType = u8(uiType)});
}

bool QuestTool::hasQuestComplete(i32 questType) {
    // For most activity types getQuestIdList() returns the shared list, so asking for QTT_RANK
    // also finds a claimable daily activity.
    return std::ranges::any_of(QuestModel::getInstance().getQuestIdList(questType), &isClaimable);
}

std::vector<u32> QuestTool::getCompleteQuestList(std::size_t count) {
    const QuestModel& quests = QuestModel::getInstance();
    std::vector<u32> ids = quests.getQuestIdList(AHIEVEMENT_TYPE);
    const auto progress = [&](u32 id) {
        // The share of the target decides, not the bare count: 30 of 40 (0.75) comes before 1 of 2
        // (0.5). A target of 0 counts as no progress, which avoids a division by zero. Nothing is
        // filtered by state, so unfinished quests are in the list too.
        const u32 wanted = QuestData::getTemplet(id)->nCheckCount;
        return wanted == 0 ? 0.0 : f64(quests.getQuestInfo(id)->m_nCheckCount) / wanted;
    };
    // Stable, so quests with equal progress keep the order that getQuestIdList() gave them.
    std::ranges::stable_sort(ids, std::greater(), progress);
    // The smaller number is taken because resize() would otherwise fill a short list up with ids
    // of 0.
    ids.resize(std::min(ids.size(), count));
    return ids;
}

const QuestInfo* QuestTool::getMonthcardQuestInfo() {
    const QuestModel& quests = QuestModel::getInstance();
    // The month card is recognised by its link, not by an id. This list keeps it even when it is
    // over, so null means that the player doesn't have the quest.
    for (const u32 id : quests.getQuestIdList(QUEST_TYPE::QTT_STABLE_DAILY))
        if (QuestData::getTemplet(id)->nLinkType == QuestLinkType::OPEN_VIP_CHARGE)
            return quests.getQuestInfo(id);
    return nullptr;
}

bool QuestTool::checkTodayMonthcardQuestComplete() {
    const QuestInfo* quest = getMonthcardQuestInfo();
    // False without the quest, and also once the reward was granted, because the state is then no
    // longer QST_COMPLETE.
    return quest && isClaimable(quest->m_nId);
}

}  // namespace kv
