#pragma once

#include "core/tables/GameTable.h"

namespace kv {

namespace GuideType {
inline constexpr i32 QUEST = 1;
inline constexpr i32 CONDITION = 2;
}  // namespace GuideType

/// How guides name what is on top of the screen.
struct GuideWindowDefine {
    // screens without a window over them
    static constexpr const char* MAIN = "Main";
    static constexpr const char* BATTLE = "Battle";
    static constexpr const char* PVP_MAIN = "PvpMain";
    static constexpr const char* SELF_INFO = "SelfInfo";

    // windows
    static constexpr const char* TANK_LIST = "TankList";
    static constexpr const char* QUEST = "Quest";
    static constexpr const char* TANK_VIEW = "TankView";
    static constexpr const char* CHOISE_TANK = "ChoiseTank";
    static constexpr const char* INSTANCE = "Instance";
    static constexpr const char* EQUIP_INFO = "EquipInfo";
    static constexpr const char* CHEST = "Chest";
    static constexpr const char* CHALLENGE = "Sports";
    static constexpr const char* CHALLENGE_SELECT_TANK = "SportsChoiseTeam";
    static constexpr const char* STATION_DETAIL = "Station";
    static constexpr const char* TANK_USE_EXP = "TankUpdate";
    static constexpr const char* SELECT_ASSIST_TANK = "ChoiseAides";
    static constexpr const char* TECH_CENTER = "TechCenter";
    static constexpr const char* BATTLE_RESEARCH = "BattleResearch";
    static constexpr const char* RANK_ENTRANCE = "RankEnter";
    static constexpr const char* CHAR_POWER_RANK = "CharPowerRank";
    static constexpr const char* TANK_RANK = "TankRank";

    /// No screen: a step that begins with it forgets the stage that was chosen last.
    static constexpr const char* CLEAR_MAP_RECORD = "ClearMapRecord";
};

/// How the function menu of a screen must stand.
struct UIState {
    static constexpr const char* MENU_OPEN = "menuOpen";
    static constexpr const char* MENU_CLOSE = "menuClose";
};

/// A step of a guide that points at something on the screen. Steps belong to a quest and its state, or to a
/// condition such as a first mail.
struct QuestGuideTemplet {
    i32 iGuideType{};   ///< GuideType; any other value counts as a condition
    u32 nQuestId{};     ///< the quest, or the condition
    i32 iQuestState{};  ///< 2 going, 3 claimable; of a condition step 1: a click ends the guide
    u32 nStep{};        ///< from 1, without a gap
    bool canSkip{};     ///< a later step may show although this one was not handled
    u32 nNeedBattleEnd{};
    bool isModal{};                   ///< the rest of the screen is dimmed
    std::vector<std::string> uiList;  ///< GuideWindowDefine names, one of which must be on top
    std::string uiState;              ///< UIState of the function menu; empty: any
    std::string szArrowType;
    std::string iPosX, iPosY;  ///< corner of the box to press; in a battle lists of places, split at ","
    i32 iWidth{}, iHeight{};
    std::string szTipContent;          ///< in a battle a list of pictures, split at ","
    std::string szDialogX, szDialogY;  ///< empty: where the pointer puts the tip
    u32 nMap{};                        ///< tutorial map to enter instead of showing anything

    KV_COLUMNS(iGuideType, nQuestId, iQuestState, nStep, canSkip, nNeedBattleEnd, as("iIsModal", isModal),
               as("szUI", uiList), as("szState", uiState), szArrowType, iPosX, iPosY, iWidth, iHeight,
               translated(szTipContent), szDialogX, szDialogY, nMap)
    auto key() const { return std::pair(iGuideType == GuideType::QUEST, nQuestId); }
};
class QuestGuideData : public GroupedTable<QuestGuideTemplet> {
public:
    static const QuestGuideTemplet* getQuestTemplet(u32 questId, i32 questState, u32 step);
    static const QuestGuideTemplet* getConditionTemplet(u32 conditionId, u32 step);
    /// The steps of a quest in table order, or nothing.
    static const std::vector<QuestGuideTemplet>* getQuestTempletList(u32 questId) {
        return getTempletList({true, questId});
    }
};

namespace DirectGuideType {
inline constexpr i32 DIALOG = 1;
inline constexpr i32 ENTER_MAP = 2;
inline constexpr i32 GET_FIRST_TANK = 3;
}  // namespace DirectGuideType

/// A link in a chain of guides that happen by themselves: a dialog, the way into a map, the gift of a tank.
struct DirectTemplet {
    u32 nId{}, nNextId{};
    std::vector<std::string> uiList;  ///< GuideWindowDefine names; empty: starts anywhere
    u32 nGuideType{};                 ///< DirectGuideType
    std::string szContent;
    u32 nMapId{};    ///< the map to enter; in a dialog a click enters it and ends the chain
    u32 nQuestId{};  ///< in a dialog a click claims this quest's reward

    KV_COLUMNS(nId, nNextId, as("szUI", uiList), nGuideType, translated(szContent), nMapId, nQuestId)
    u32 key() const { return nId; }
    void loaded() {
        if (uiList.size() == 1 && uiList[0].empty()) uiList.clear();
    }
};
using DirectData = KeyedTable<DirectTemplet>;

}  // namespace kv
