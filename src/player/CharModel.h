#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/ValueModel.h"
#include "protocol/CharMessages.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/ItemMessages.h"
#include "protocol/RewardMessages.h"
#include "protocol/WorshipMessages.h"

namespace kv {

/// A word of flags before and after a change.
struct ActionFlagChange {
    u32 oldFlag = 0, newFlag = 0;
};

/// What `CharModel` tells. Most of it only says that a value of that name has changed.
struct CharEvent {
    static constexpr Message<u32> LEVEL_CHANGE{"levelChange"};  // the new level
    static constexpr Message<> LEVEL_UP{"levelUp"};
    static constexpr Message<> EXP_CHANGE{"expChange"};
    static constexpr Message<> CASH_CHANGE{"cashChange"};  // all balances have been replaced
    static constexpr Message<> GOLD_CHANGE{"goldChange"};
    static constexpr Message<> CHALLENGECOIN_CHANGE{"challengecoinChange"};
    static constexpr Message<> EXPEDITIONCOIN_CHANGE{"expeditioncoinChange"};
    static constexpr Message<> CRYSTAL_CHANGE{"crystalChange"};
    static constexpr Message<> THEW_CHANGE{"thewChange"};
    static constexpr Message<> FIZZ_CHANGE{"fizzChange"};
    static constexpr Message<> VIP_POINT_CHANGE{"vipPointChange"};
    static constexpr Message<> FIRST_PAY_CHANGE{"firstPayChange"};
    static constexpr Message<> CASHBACK_TIME_CHANGE{"cashbackTimeChange"};
    static constexpr Message<> MILITARY_RANK_CHANGE{"militaryRankChange"};
    static constexpr Message<> MILEXP_CHANGE{"milExpChange"};
    static constexpr Message<> SKILL_POINT_UPDATE{"skillPointUpdate"};
    static constexpr Message<> SKILL_POINT_TIME_UPDATE{"skillPointTimeUpdate"};
    static constexpr Message<> CHAR_AVATAR_CHANGE{"charAvatarChange"};
    static constexpr Message<> SPRAY_CHANGE{"sprayChange"};
    static constexpr Message<> HONORID_CHANGE{"honorIdChange"};
    static constexpr Message<> TRY_TANK_CHANGE{"tryTankChange"};
    static constexpr Message<> GAMBLING_COUNT_CHANGE{"gamblingCountChange"};
    static constexpr Message<> SIGN_IN_CHANGE{"signInChange"};
    static constexpr Message<> INVESTTIME_CHANGE{"investtimeChange"};
    static constexpr Message<> INVESTMENT_FLAG_CHANGE{"investmentFlagChange"};
    static constexpr Message<> LIMIT_INFO_UPDATE{"limitInfoUpdate"};
    static constexpr Message<> PING_CHANGE{"pingChange"};
    static constexpr Message<> GM_CHANGE{"gmChange"};
    static constexpr Message<> SELECT_CHAR_EQUIP_CHANGE{"selectCharEquipChange"};
    static constexpr Message<ActionFlagChange> ACTION_FLAG_CHANGE{"actionFlagChange"};
    static constexpr Message<ActionFlagChange> OP_FLAG_CHANGE{"opFlagChange"};

    // Step-by-step rewards: one is there, or a kind of them is cleared. The notice comes with a new one only.
    static constexpr Message<> ONLINE_REWARD_INIT{"onlineRewardInit"};
    static constexpr Message<> LOGIN_REWARD_INIT{"loginRewardInit"};
    static constexpr Message<> LEVEL_REWARD_INIT{"levelRewardInit"};
    static constexpr Message<> VIP_REWARD_INIT{"vipRewardInit"};
    static constexpr Message<std::optional<NotifyStageReward>> NEWBIE_REWARD_INIT{"newbieRewardInit"};
    static constexpr Message<std::optional<NotifyStageReward>> CHARGE_REWARD_INIT{"chargeRewardInit"};
    static constexpr Message<> FIZZ_REWARD_INIT{"fizzRewardInit"};
    static constexpr Message<> RETURN_REWARD_INIT{"returnRewardInit"};
    static constexpr Message<> GAMBLING_REWARD_INIT{"gamblingRewardInit"};
    static constexpr Message<> MCLIENT_REWARD_INIT{"mclientRewardInit"};
    static constexpr Message<> ELO_WEEK_INIT{"eloWeekInit"};
    static constexpr Message<> ELO_SESSION_INIT{"eloSessionInit"};
    static constexpr Message<> REWARD_CHANGE{"rewardChange"};  // after each of them

    static constexpr Message<> WORSHIP_DATA_UPDATE{"worshipDataUpdate"};
    static constexpr Message<i32> WORSHIP_ATTR_UPDATE{"worshipAttrUpdate"};  // WORSHIP_ATTR_TYPE, 0 for none
    static constexpr Message<NotifyWorshipProduce> TECH_PRODUCT_NUM_UPDATE{"techProductNumUpdate"};

    /// Another character is about to enter: whoever holds something of the last one drops it now.
    static constexpr Message<> ANOTHER_CHARACTER{"anotherCharacter"};
};

/// What is known of the character without an event of its own.
struct CharFacts {
    u32 charOid = 0;  // by which rooms, battles and the chat know the character
    std::string charName;
    i32 sex = 0;   // SEX_TYPE
    i32 cash = 0;  // diamonds; CASH_CHANGE tells of them
    i32 gift = 0, honor = 0;
    i32 totalGame = 0, winGame = 0, escapeGame = 0;  // PvP
    u32 createTime = 0, onlineTime = 0;
    u32 bFreeCount = 0, bDayCount = 0, bBuyCount = 0;  // entries to hero stages: free, of the day, bought
    u32 gamblingTotalCount = 0;
    std::optional<NotifySettleAward> gamblingReward;  // the last one of the roulette
    u32 getHelpItemCount = 0;  // what the player who is being helped gives: shown when the server says yes

    bool showPopularRank = false;    // the home screen has shown the entry of the popularity ranking
    bool isLevelUpInBattle = false;  // the level-up window waits for the end of the battle
    u32 celebratedLevel = 0;         // the one that the window has shown last, or that of the login
};

/// The one character that the player is logged in with.
///
/// Notices of the gate server fill it; screens read it and listen to `CharEvent`. Events come while a value
/// is being set: what is told later is not yet known.
class CharModel : public ValueModel, public CharFacts {
public:
    static CharModel& getInstance();

    /// Which character is picked. Another one than before finds all models of the player empty.
    const std::string& charUuid() const { return m_charUuid; }
    void setCharUuid(const std::string& uuid);
    /// The connection has closed. Only what the same character must not meet again is dropped.
    void reset();

    /// Fills everything in when the character enters the world.
    void initCharData(const NotifyCharData& notice);
    /// Counts of PvP battles, by GAME_COUNT_TYPE. What a short list lacks is 0.
    void setCharTech(const std::vector<i32>& counts);
    /// All balances at once; afterwards CASH_CHANGE tells so, whatever has changed.
    void setCurrency(const CHAR_CURRENCY& currency);
    /// `needed` for the next level; -1 when the table has no row for this one.
    void setExp(i32 exp, i32 needed);
    i32 curExp() const { return m_curExp; }
    i32 upgradeExp() const { return m_upgradeExp; }

    Value<u32> level{*this, [this](u32 before, u32 now) { tellLevel(before, now); }};
    Value<i32> gold{*this, CharEvent::GOLD_CHANGE};
    Value<i32> challengeCoin{*this, CharEvent::CHALLENGECOIN_CHANGE};
    Value<i32> expeditionCoin{*this, CharEvent::EXPEDITIONCOIN_CHANGE};
    Value<i32> crystal{*this, CharEvent::CRYSTAL_CHANGE};
    Value<i32> curThew{*this, CharEvent::THEW_CHANGE};  // stamina
    Value<u32> curFizz{*this, CharEvent::FIZZ_CHANGE};  // activity points
    Value<u32> vipPoint{*this, CharEvent::VIP_POINT_CHANGE};
    Value<u32> cashbackTime{*this, CharEvent::CASHBACK_TIME_CHANGE};  // server second: end of the month card
    Value<u32> militaryRank{*this, CharEvent::MILITARY_RANK_CHANGE};
    Value<i32, Tells::EACH_SET> milExp{*this, CharEvent::MILEXP_CHANGE};  // the character's power
    Value<u32> skillPoint{*this, CharEvent::SKILL_POINT_UPDATE};
    Value<u32> skillPointRefreshUtcSecond{*this, CharEvent::SKILL_POINT_TIME_UPDATE};
    Value<u32> charAvatarId{*this, CharEvent::CHAR_AVATAR_CHANGE};  // an item: the portrait
    Value<u32> sprayId{*this, CharEvent::SPRAY_CHANGE};
    Value<u32> honorId{*this, CharEvent::HONORID_CHANGE};
    Value<u32> tryTankId{*this, CharEvent::TRY_TANK_CHANGE};
    Value<u32> gamblingStageCount{*this, CharEvent::GAMBLING_COUNT_CHANGE};
    Value<u32> signIn{*this, CharEvent::SIGN_IN_CHANGE};  // low half: sign-ins of the month; high half: today
    Value<u32, Tells::EACH_SET> investTime{*this, CharEvent::INVESTTIME_CHANGE};  // 0 = not bought
    Value<u32, Tells::EACH_SET> investFlag{
        *this, CharEvent::INVESTMENT_FLAG_CHANGE};   // bit n: return n was collected
    Value<i32> ping{*this, CharEvent::PING_CHANGE};  // milliseconds
    Value<bool, Tells::EACH_SET> isGM{*this, CharEvent::GM_CHANGE};
    Value<i32, Tells::EACH_SET> selectCharEquipIndex{*this, CharEvent::SELECT_CHAR_EQUIP_CHANGE};
    Value<u32, Tells::EACH_SET> actionFlag{
        *this, [this](u32 before, u32 now) {  // CHAR_ACTION_FLAG_BIT
            dispatchMsg(CharEvent::ACTION_FLAG_CHANGE, ActionFlagChange{before, now});
        }};
    Value<u32, Tells::EACH_SET> opFlag{
        *this, [this](u32 before, u32 now) {  // CHAR_OP_FLAG_BIT
            dispatchMsg(CharEvent::OP_FLAG_CHANGE, ActionFlagChange{before, now});
        }};

    void initFirstPay(const NotifyFirstCharge& notice);
    bool hasFirstPay() const { return m_firstPay.m_nChargeCount > 0; }

    // Step-by-step rewards. The newest of a kind (CSTAGE_TYPE) counts.
    void setReward(const NotifyStageReward& notice);
    void setRewardClear(u32 stage);
    const NotifyStageReward* getReward(i32 stageType) const;
    bool isRewardClear(i32 stageType) const { return m_mapRewardClear.contains(stageType); }

    // Counters of limited actions, by LIMIT_ID_TYPE.
    void updateLimitInfo(const std::vector<LimitInfo>& infos);
    /// Nothing before the first count.
    const LimitInfo* getLimitInfoById(u32 limitId) const;

    // The tech centre.
    void initWorshipData(const WorshipData& data);
    /// Also tells which research level has changed.
    void updateWorshipData(const WorshipData& data);
    void updateProductNum(const NotifyWorshipProduce& notice);
    const std::optional<WorshipData>& worshipData() const { return m_worshipData; }

    // The power before a change that could not be shown at once. Of several changes the first one counts; 0
    // means that nothing is held back.
    void storeMilExpMovieData(i32 power) {
        if (m_oldMilExpMovieData == 0) m_oldMilExpMovieData = power;
    }
    void clearMilExpMovieData() { m_oldMilExpMovieData = 0; }
    i32 oldMilExpMovieData() const { return m_oldMilExpMovieData; }

private:
    CharModel() = default;
    void clear();
    void tellLevel(u32 before, u32 now);
    void tellReward(i32 stageType, const NotifyStageReward* notice);

    std::string m_charUuid;
    i32 m_curExp = 0, m_upgradeExp = 0;
    NotifyFirstCharge m_firstPay;
    std::map<i32, NotifyStageReward> m_mapReward;
    std::set<i32> m_mapRewardClear;
    std::map<u32, LimitInfo> m_mapLimitInfo;
    std::optional<WorshipData> m_worshipData;
    i32 m_oldMilExpMovieData = 0;
};

/// The player's own commander.
inline CharModel& character() {
    return CharModel::getInstance();
}

}  // namespace kv
