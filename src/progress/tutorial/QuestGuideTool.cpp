/*
 * Decides which guide the player sees next. checkQuestGuide picks one quest and tries, in this
 * order, its dialogue, its pointing steps, the queue of waiting condition guides, and a hint for
 * beginners. Two memories steer it: QuestModel records what is done by id, state and step, and
 * m_lastGuideTemplet holds the step handled last, which lets its successor follow. Steps are
 * matched by name against the screen or window on top, so a check has to be made again when that
 * changes.
 */
#include "progress/tutorial/QuestGuideTool.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "campaign/InstanceWindow.h"
#include "campaign/MapTool.h"
#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameModel.h"
#include "core/GameState.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/TankInstanceTool.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestTool.h"
#include "progress/sign_in/SigninTool.h"
#include "progress/tables/QuestData.h"
#include "progress/tutorial/ConditionGuideTool.h"
#include "progress/tutorial/DirectTipView.h"
#include "progress/tutorial/QuestGuideView.h"
#include "protocol/EconomyCodes.h"
#include "shell/GameView.h"
#include "shell/home/HomeNeeds.h"

namespace kv {

using namespace QUEST_STATE_TYPE;

namespace {

/// Stands for all steps of a direct guide.
constexpr u32 DONE = std::numeric_limits<u32>::max();

struct ScreenName {
    std::string_view name;
    GameState state;
};
constexpr ScreenName SCREENS[] = {
    {GuideWindowDefine::MAIN, GameState::MAIN},
    {GuideWindowDefine::BATTLE, GameState::BATTLE},
    {GuideWindowDefine::PVP_MAIN, GameState::PVP_ROOM_LIST},
    {GuideWindowDefine::SELF_INFO, GameState::SELF_INFO},
};

struct WindowName {
    std::string_view name;
    AnyWindow window;
};
constexpr WindowName WINDOWS[] = {
    {GuideWindowDefine::TANK_LIST, WindowId::UI_TANK},
    {GuideWindowDefine::QUEST, WindowId::QUEST_VIEW},
    {GuideWindowDefine::TANK_VIEW, WindowId::UI_TANK_INFO},
    {GuideWindowDefine::CHOISE_TANK, WindowId::UI_ROOM_SELECT_TANK},
    {GuideWindowDefine::INSTANCE, WindowId::INSTANCE},
    {GuideWindowDefine::EQUIP_INFO, WindowId::EQUIP_INFO_VIEW},
    {GuideWindowDefine::CHEST, WindowId::UI_CHEST},
    {GuideWindowDefine::CHALLENGE, WindowId::UI_CHALLENGE},
    {GuideWindowDefine::CHALLENGE_SELECT_TANK, WindowId::CHALLENGE_SELECT_TANK},
    {GuideWindowDefine::STATION_DETAIL, WindowId::STATION_DETAIL_WINDOW},
    {GuideWindowDefine::TANK_USE_EXP, WindowId::TANK_USE_EXP},
    {GuideWindowDefine::SELECT_ASSIST_TANK, WindowId::SELECT_ASSIST_TANK},
    {GuideWindowDefine::TECH_CENTER, WindowId::TECH_CENTER},
    {GuideWindowDefine::BATTLE_RESEARCH, WindowId::BATTLE_RESEARCH},
    {GuideWindowDefine::RANK_ENTRANCE, WindowId::UI_RANK_ENTRANCE},
    {GuideWindowDefine::CHAR_POWER_RANK, WindowId::UI_CHAR_RANK},
    {GuideWindowDefine::TANK_RANK, WindowId::UI_TANKTOP_RANK},
};

CWindowManager& windows() {
    return CWindowManager::getInstance();
}

/// The screen or window of this name, when it is on top.
std::shared_ptr<Node> getTopWindow(std::string_view name) {
    const auto& openings = windows().tutorial.arrIsLastOpenState;
    // The last entry tells whether a screen or a window was opened last. With no entries, the
    // search goes to the windows.
    const bool isScreenOnTop = !openings.empty() && openings.back();
    if (isScreenOnTop) {
        const auto screen = std::ranges::find(SCREENS, name, &ScreenName::name);
        const bool isCurrent = screen != std::end(SCREENS) && screen->state == GameViewData::getGameState();
        // A screen's name counts only while no window has opened over it, and only for the current
        // game state.
        return isCurrent ? GameView::getGameStateObj() : nullptr;
    }
    const auto window = std::ranges::find(WINDOWS, name, &WindowName::name);
    const bool isNewest = window != std::end(WINDOWS) && windows().isWindowOnTop(window->window);
    return isNewest ? windows().getWindow(window->window) : nullptr;
}

// The order of the names matters when more than one could match: the first that is on top is
// taken.
std::shared_ptr<Node> firstOnTop(const std::vector<std::string>& names) {
    for (const std::string& name : names)
        if (auto window = getTopWindow(name)) return window;
    return nullptr;
}

/// New quests are guided like those that go on.
u32 guidedState(const QuestInfo& quest) {
    return quest.m_nState == QST_NEW_QUEST ? u32(QST_GOING) : quest.m_nState;
}

// Asks whether there are rows for the quest's state, not whether they have been shown. A quest
// whose steps are all recorded can therefore still be the guided one. For a complete quest just
// the dialogue counts.
bool hasGuide(u32 questId) {
    const QuestInfo* quest = QuestModel::getInstance().getQuestInfo(questId);
    const QuestTemplet* row = QuestData::getTemplet(questId);
    if (!quest || !row) return false;
    switch (guidedState(*quest)) {
        case QST_COMPLETE: return DirectData::getTemplet(row->nCompleteDtID);
        case QST_GOING:
            return DirectData::getTemplet(row->nGoingDtID) ||
                   QuestGuideData::getQuestTemplet(questId, QST_GOING, 1);
        default: return false;
    }
}

bool beginsWith(const QuestGuideTemplet& step, std::string_view name) {
    return !step.uiList.empty() && step.uiList.front() == name;
}

bool isDone(const QuestGuideTemplet& step) {
    return QuestModel::getInstance().isQuestGuide(step.nQuestId, u32(step.iQuestState), step.nStep);
}

void record(const QuestGuideTemplet& step) {
    QuestModel::getInstance().setGuideQuest(step.nQuestId, u32(step.iQuestState), step.nStep);
}

// Step 1 has nothing before it and passes. Step 3 passes only if rows 1 and 2 both exist and can
// be skipped; a gap in the numbers blocks it.
bool canSkipAllBefore(const QuestGuideTemplet& step) {
    for (u32 number = 1; number < step.nStep; ++number) {
        const auto* earlier = QuestGuideData::getQuestTemplet(step.nQuestId, step.iQuestState, number);
        if (!earlier || !earlier->canSkip) return false;
    }
    return true;
}

/// The step that shows at present.
const QuestGuideTemplet* shownStep() {
    // The result points into the open view, so it must not be used once that window is closed.
    const auto* view = dynamic_cast<const QuestGuideView*>(windows().getWindow(WindowId::UI_GUIDE_TIP).get());
    return view ? &view->templet() : nullptr;
}

}  // namespace

void QuestGuideTool::checkQuestGuide() {
    const GameState state = GameViewData::getGameState();
    // Nothing begins over a battle's result or an opened chest; a later check has to pick the
    // guide up.
    if (state == GameState::PVE_RESULT || windows().isWindowOpened(WindowId::UI_CHEST_RESULT)) return;
    const u32 questId = guidedQuest();
    // In battle there are only pointing steps: no dialogue, no queue and no hints.
    if (state == GameState::BATTLE) {
        oneArrowQuestGuideHandle(questId);
        return;
    }
    // Quests may come and go while a step shows.
    if (const QuestGuideTemplet* shown = shownStep()) {
        // The step may stay if it still belongs to the guided quest in its present state.
        // Otherwise it is closed, condition guides included, so that the choice below starts
        // afresh.
        const QuestInfo* quest = QuestModel::getInstance().getQuestInfo(questId);
        if (shown->iGuideType == GuideType::QUEST && shown->nQuestId == questId && quest &&
            u32(shown->iQuestState) == guidedState(*quest))
            return;
        windows().closeWindow(WindowId::UI_GUIDE_TIP);
    }
    // While the instructor talks, nothing may point elsewhere, even if this call has started no
    // dialogue itself.
    if (directQuestGuideHandle(questId) || DirectTipView::isShown()) return;
    if (oneArrowQuestGuideHandle(questId) || ConditionGuideTool::storeGuideHandle()) return;
    lowLevelGuideHandle();
}

/// The first of the main and direct quests for which there is something to show; 0 for none.
u32 QuestGuideTool::guidedQuest() {
    const QuestModel& quests = QuestModel::getInstance();
    std::vector<u32> ids = quests.getQuestIdList(QUEST_TYPE::QTT_COMMON);
    for (const u32 id : quests.getQuestIdList(QUEST_TYPE::QTT_DIRECT))
        ids.push_back(id);
    // Filtered before sorting, so that a heavy quest without any guide can't keep a lighter one
    // from being shown.
    std::erase_if(ids, [](u32 id) { return !hasGuide(id); });
    ids = quests.sortQuestByHeft(std::move(ids));
    return ids.empty() ? 0 : ids.front();
}

bool QuestGuideTool::canUIBeGuided(const QuestGuideTemplet& step) {
    const auto window = firstOnTop(step.uiList);
    if (!window) return false;
    if (step.uiState.empty()) return true;
    // A top window that is no IMenu fails both menu states. A state that isn't known is logged and
    // holds nothing up.
    const auto* menu = dynamic_cast<const IMenu*>(window.get());
    if (step.uiState == UIState::MENU_OPEN) return menu && menu->isMenuExpand();
    if (step.uiState == UIState::MENU_CLOSE) return menu && !menu->isMenuExpand();
    CLog::log("未处理的界面状态：" + step.uiState, "QuestGuideTool");
    return true;
}

// ---- what happens by itself

bool QuestGuideTool::directQuestGuideHandle(u32 questId) {
    QuestModel& quests = QuestModel::getInstance();
    const QuestInfo* quest = quests.getQuestInfo(questId);
    const QuestTemplet* row = QuestData::getTemplet(questId);
    if (!quest || !row) return false;
    const u32 state = guidedState(*quest);
    if (state != QST_GOING && state != QST_COMPLETE) return false;
    const u32 directId = state == QST_GOING ? row->nGoingDtID : row->nCompleteDtID;
    const DirectTemplet* guide = DirectData::getTemplet(directId);
    // The record uses the direct guide's id where steps use the quest's id. DONE as the step
    // number keeps it apart from the numbered steps in the same store.
    if (!guide || quests.isQuestGuide(directId, state, DONE)) return false;
    // Without its screen the dialogue isn't recorded, so a later check tries it again. An empty
    // list means that it may begin anywhere.
    if (!guide->uiList.empty() && !firstOnTop(guide->uiList)) return false;
    directGuideHandle(directId);
    // Recorded as soon as it is started, not when the player has tapped through it, so the next
    // check doesn't start it again.
    quests.setGuideQuest(directId, state, DONE);
    return true;
}

void QuestGuideTool::directGuideHandle(u32 directId) {
    const DirectTemplet* guide = DirectData::getTemplet(directId);
    if (!guide) return CLog::log(fmt::format("无效的指引ID：{}", directId), "QuestGuideTool");
    switch (guide->nGuideType) {
        case DirectGuideType::DIALOG: return Send::sendMessage(MsgType::OPEN_DIRECT_TIP, directId);
        case DirectGuideType::ENTER_MAP: MapTool::requestSelectMap(guide->nMapId); return;
        case DirectGuideType::GET_FIRST_TANK: {
            // The next id is copied because the callback may run after this method has returned.
            // Through it the chain goes on from the tank window.
            const auto goOn = [next = guide->nNextId] {
                if (next != 0) directGuideHandle(next);
            };
            windows().openWindow(WindowId::GET_NEW_TANK, {GameDefine::FIRST_TANK_ID, 1, goOn});
            return;
        }
        default: CLog::log(fmt::format("未处理的指引类型：{}", guide->nGuideType), "QuestGuideTool");
    }
}

// ---- steps that point at something

bool QuestGuideTool::oneArrowQuestGuideHandle(u32 questId) {
    const QuestInfo* quest = QuestModel::getInstance().getQuestInfo(questId);
    const auto* steps = QuestGuideData::getQuestTempletList(questId);
    if (!quest || !steps) return false;
    for (const QuestGuideTemplet& step : *steps) {
        if (u32(step.iQuestState) != guidedState(*quest) || isDone(step)) continue;
        // Clearing the map record and entering a map point at nothing, so these steps don't depend
        // on what is on top.
        const bool needsScreen = !beginsWith(step, GuideWindowDefine::CLEAR_MAP_RECORD) && step.nMap == 0;
        if (needsScreen && !canUIBeGuided(step)) continue;
        // After step 2 of this quest, step 3 is next even if the earlier ones can't be skipped.
        // Without that memory, it is reached only if steps 1 and 2 can be.
        const bool isNext = m_lastGuideTemplet && m_lastGuideTemplet->nQuestId == questId &&
                            step.nStep == m_lastGuideTemplet->nStep + 1;
        // Stops the search instead of passing over the step, so nothing further on is shown before
        // the battle has ended.
        if (isNext && step.nNeedBattleEnd != 0 && !isBattleEnd) return false;
        if (isNext || canSkipAllBefore(step)) return questGuideHandler(step);
    }
    return false;
}

bool QuestGuideTool::questGuideHandler(const QuestGuideTemplet& step) {
    const auto& last = m_lastGuideTemplet;
    // A check made again must not open the same step twice. Step 1 is exempt, so a guide can begin
    // anew.
    if (step.nStep != 1 && last && last->nQuestId == step.nQuestId && last->nStep == step.nStep &&
        last->iQuestState == step.iQuestState)
        return false;
    // The copy stays valid even if the argument refers to the remembered step or to a view, which
    // the calls below may replace or close.
    const QuestGuideTemplet shown = step;
    if (beginsWith(shown, GuideWindowDefine::CLEAR_MAP_RECORD)) {
        showLastStage();
        // Recording and remembering come before the nested check. Otherwise that check would find
        // this same step again, and a first step would call itself without end.
        record(shown);
        m_lastGuideTemplet = shown;
        checkQuestGuide();
        return true;
    }
    if (shown.nMap != 0) {
        // A refused request leaves both memories untouched, so the step can be tried again. On
        // success a map step is recorded at once, while the tips opened below are only remembered
        // here.
        if (!MapTool::requestSelectMap(shown.nMap)) return false;
        record(shown);
    } else if (beginsWith(shown, GuideWindowDefine::BATTLE)) {
        Send::sendMessage(MsgType::OPEN_GUIDE_TIP, shown);
    } else {
        windows().openWindow(WindowId::UI_GUIDE_TIP, shown);
    }
    m_lastGuideTemplet = shown;
    return true;
}

/// The campaign forgets where the player has been, and shows how far he has come.
void QuestGuideTool::showLastStage() {
    GameModel::getInstance().lastLocateMapId = 0;
    const auto campaign = std::dynamic_pointer_cast<InstanceWindow>(windows().getWindow(WindowId::INSTANCE));
    // The stored place is cleared even when the campaign isn't open; moving the view needs its
    // window, and a map id other than 0.
    if (!campaign) return;
    if (const u32 mapId = MapTool::getLastOpenedMapId(campaign->cityType())) campaign->locateMap(mapId);
}

// ---- hints for beginners

void QuestGuideTool::lowLevelGuideHandle() {
    constexpr u32 HIGHEST_LEVEL = 10;
    // Level 10 still gets hints. An empty quest list ends them too.
    if (!CharTool::isUiVisible(CHAR_ACTION_FLAG_BIT::CAFB_IC_OPEN_RED_DOT_GUIDE) ||
        CharModel::getInstance().level > HIGHEST_LEVEL || QuestModel::getInstance().getAllQuest().empty())
        return;
    struct Hint {
        u32 guideId;
        bool (*isWanted)();
    };
    // The order is the priority. The campaign is wanted at any time, so it is the fallback until
    // it has been guided.
    static constexpr Hint HINTS[] = {
        {CONDITION_ID_SIGN, [] { return !SigninTool::isTodaySignin(); }},
        {CONDITION_ID_MAIL, [] { return homeNeeds().hasUnreadMail(); }},
        {CONDITION_ID_CHEST, [] { return homeNeeds().isChestCanFreeOpenNow(); }},
        {CONDITION_ID_DAILY, [] { return QuestTool::hasQuestComplete(QUEST_TYPE::QTT_STABLE_DAILY); }},
        {CONDITION_ID_QUEST, [] { return QuestTool::hasQuestComplete(QUEST_TYPE::QTT_COMMON); }},
        {CONDITION_ID_EQUIP, [] { return TankInstanceTool::hasTankCanEquip(); }},
        {CONDITION_ID_CAMPAIGN, [] { return true; }},
    };
    const auto hint = std::ranges::find_if(HINTS, [](const Hint& each) {
        return !ConditionGuideTool::isGuided(each.guideId) && each.isWanted();
    });
    if (hint == std::end(HINTS)) return;
    // It doesn't wait for its screen: by then there may be no need for it.
    const QuestGuideTemplet* step = QuestGuideData::getConditionTemplet(hint->guideId, 1);
    // Tested here because guideHandle would put the step into the queue. If this hint's screen
    // isn't on top, the ones after it aren't tried either.
    if (step && canUIBeGuided(*step)) ConditionGuideTool::guideHandle(hint->guideId, 1);
}

void QuestGuideTool::reset() {
    // A step left over from before could make a later step of the same quest count as next, past
    // steps that can't be skipped.
    m_lastGuideTemplet.reset();
    isBattleEnd = false;
}

}  // namespace kv
