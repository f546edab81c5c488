/*
 * Holds what is known about the player's own character and announces its changes. A login fills it
 * in one go, and single notices change parts of it later. Setters store first and dispatch
 * afterwards, so listeners that read the model see the new state. Rewards, limits and worship data
 * have containers of their own beside the plain facts, and these must be emptied separately when
 * another character comes.
 */
#include "player/CharModel.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "player/tables/LevelTables.h"
#include "player/tables/StageRewardData.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"

namespace kv {
namespace {

constexpr const char* CHAR_MODEL = "CharModel";
constexpr u32 STAGE_REWARD_OFFSET = 100;

/// How the kinds of step-by-step rewards differ.
struct StageKind {
    i32 type;  // CSTAGE_TYPE
    // Each row sets either this or eventWithNotice; one left out is null. tellReward takes the
    // second without a test when the first is null, so a row with neither would crash.
    const Message<>* event;
    const Message<std::optional<NotifyStageReward>>* eventWithNotice = nullptr;
    bool isReopened = true;  // a new reward means that the kind is not cleared any more
    bool isDropped = false;  // clearing the kind drops its reward
};
constexpr StageKind STAGE_KINDS[] = {
    {CSTAGE_TYPE::CSTAGE_ONLINE, &CharEvent::ONLINE_REWARD_INIT},
    {CSTAGE_TYPE::CSTAGE_LOGINS, &CharEvent::LOGIN_REWARD_INIT},
    {.type = CSTAGE_TYPE::CSTAGE_LEVELS, .event = &CharEvent::LEVEL_REWARD_INIT, .isReopened = false},
    {.type = CSTAGE_TYPE::CSTAGE_NEWBIE,
     .eventWithNotice = &CharEvent::NEWBIE_REWARD_INIT,
     .isReopened = false},
    {.type = CSTAGE_TYPE::CSTAGE_CHARGE,
     .eventWithNotice = &CharEvent::CHARGE_REWARD_INIT,
     .isDropped = true},
    {CSTAGE_TYPE::CSTAGE_VIP, &CharEvent::VIP_REWARD_INIT},
    {CSTAGE_TYPE::CSTAGE_FIZZ, &CharEvent::FIZZ_REWARD_INIT},
    {CSTAGE_TYPE::CSTAGE_RETURN, &CharEvent::RETURN_REWARD_INIT},
    {CSTAGE_TYPE::CSTAGE_ROULETTE, &CharEvent::GAMBLING_REWARD_INIT},
    {CSTAGE_TYPE::CSTAGE_MCLIENT, &CharEvent::MCLIENT_REWARD_INIT},
    {CSTAGE_TYPE::CSTAGE_ELO_WEEK, &CharEvent::ELO_WEEK_INIT},
    {CSTAGE_TYPE::CSTAGE_ELO_SESSION, &CharEvent::ELO_SESSION_INIT},
    {.type = CSTAGE_TYPE::CSTAGE_FIRST_CHARGE,
     .eventWithNotice = &CharEvent::CHARGE_REWARD_INIT,
     .isReopened = false,
     .isDropped = true},
};

// Null for a type that has no row; callers log that and go on.
const StageKind* stageKind(i32 type) {
    const auto* kind = std::ranges::find(STAGE_KINDS, type, &StageKind::type);
    return kind == std::end(STAGE_KINDS) ? nullptr : kind;
}

i32 countOf(const std::vector<i32>& counts, i32 type) {
    // The cast also covers negative types: they become huge and give 0, as do counts missing at
    // the end of a short list.
    return static_cast<std::size_t>(type) < counts.size() ? counts[static_cast<std::size_t>(type)] : 0;
}

}  // namespace

CharModel& CharModel::getInstance() {
    static CharModel model;
    return model;
}

void CharModel::setCharUuid(const std::string& uuid) {
    // The same character again keeps its data, and nobody is told.
    if (uuid == m_charUuid) return;
    clear();
    // Set after clearing and before telling, so listeners find an empty model that already has the
    // new uuid.
    m_charUuid = uuid;
    dispatchMsg(CharEvent::ANOTHER_CHARACTER);
}

void CharModel::clear() {
    forgetValues();
    // Assigns only the base with the plain facts. Members of CharModel itself are not touched by
    // it, so a new one needs its own line here.
    static_cast<CharFacts&>(*this) = {};
    m_curExp = m_upgradeExp = 0;
    m_firstPay = {};
    m_mapReward.clear();
    m_mapRewardClear.clear();
    m_mapLimitInfo.clear();
    m_worshipData.reset();
    m_oldMilExpMovieData = 0;
}

// Does less than clear: rewards, experience and first payment stay.
void CharModel::reset() {
    level.setSilently(0);  // so the first level of the next login is no level-up
    m_mapLimitInfo.clear();
    showPopularRank = false;
    m_worshipData.reset();
}

void CharModel::tellLevel(u32 before, u32 now) {
    dispatchMsg(CharEvent::LEVEL_CHANGE, now);
    // A level before of 0 means that the level has just become known. From 0 to 12 only
    // celebratedLevel is set to 12; from 12 to 13 LEVEL_UP follows LEVEL_CHANGE.
    if (before == 0)
        celebratedLevel = now;
    else
        dispatchMsg(CharEvent::LEVEL_UP);
}

void CharModel::initCharData(const NotifyCharData& notice) {
    const CHAR_BASIC& data = notice.m_charData;
    charOid = data.account_oid;
    charName = data.name;
    level = data.level;
    setExp(data.exp, CharLevelTool::getUpgradeNeedExp(data.level));
    sex = static_cast<i32>(data.sexes);
    setCharTech(notice.m_technoVec);
    militaryRank = data.milLevel;
    sprayId = data.sprayId;
    charAvatarId = data.avatarId;
    curFizz = static_cast<u32>(data.iFizz);
    curThew = data.thew;
    // Set silently, like the other flags below, so that loading them at login isn't announced as a
    // change.
    tryTankId.setSilently(data.tryTank);
    honorId = data.honor_id;
    actionFlag.setSilently(data.actionFlag);
    opFlag.setSilently(data.opFlag);
    createTime = data.create_time;
    onlineTime = data.online_time;
    skillPoint = data.skill_points;
    isGM = data.gmLevel > 0;
    // The same scale as for a later change of power, so that both values can be compared in the
    // movie.
    milExp = data.milExp * GameDefine::CHAR_POWER_SCALE;
    gamblingStageCount = data.rlteStageCount;
    gamblingTotalCount = data.rlteCount;
    cashbackTime = data.cashback_time;
    vipPoint = data.vipPoints;
    setCurrency(notice.m_currency);
    signIn = data.sign_in;
    investTime.setSilently(data.investTime);
    investFlag.setSilently(data.investmentFlag);
}

void CharModel::setCharTech(const std::vector<i32>& counts) {
    winGame = countOf(counts, GAME_COUNT_TYPE::GCOUNT_WIN);
    escapeGame = countOf(counts, GAME_COUNT_TYPE::GCOUNT_ESCAPE);
    // The total is the sum of three counts: 10 won, 2 escaped and 8 lost give 20 games.
    totalGame = winGame + escapeGame + countOf(counts, GAME_COUNT_TYPE::GCOUNT_LOST);
}

void CharModel::setCurrency(const CHAR_CURRENCY& currency) {
    cash = currency.m_iCash;
    gold = currency.m_iGolden;
    gift = currency.m_iSilver;
    honor = currency.m_iHonor;
    challengeCoin = currency.m_iChallenge;
    expeditionCoin = currency.m_iExpedition;
    crystal = currency.m_icrystal;
    // Sent once, after all balances are in, so nobody sees a mixture of old and new ones through
    // it.
    dispatchMsg(CharEvent::CASH_CHANGE);
}

void CharModel::setExp(i32 exp, i32 needed) {
    m_curExp = exp;
    m_upgradeExp = needed;
    dispatchMsg(CharEvent::EXP_CHANGE);
}

void CharModel::initFirstPay(const NotifyFirstCharge& notice) {
    // Compared before the notice is overwritten. Other fields are taken over too, but only another
    // count is announced.
    const bool isNew = notice.m_nChargeCount != m_firstPay.m_nChargeCount;
    m_firstPay = notice;
    if (isNew) dispatchMsg(CharEvent::FIRST_PAY_CHANGE);
}

void CharModel::tellReward(i32 stageType, const NotifyStageReward* notice) {
    if (const StageKind* kind = stageKind(stageType)) {
        // Listeners of a plain event must fetch the reward with getReward. The others get the
        // notice itself, or nothing when the kind was cleared.
        if (kind->event)
            dispatchMsg(*kind->event);
        else
            dispatchMsg(*kind->eventWithNotice, notice ? std::optional(*notice) : std::nullopt);
    }
    // Follows the special event, and is sent for types without a row too.
    dispatchMsg(CharEvent::REWARD_CHANGE);
}

void CharModel::setReward(const NotifyStageReward& notice) {
    const StageRewardTemplet* stage = StageRewardData::getTemplet(notice.m_nStage);
    if (!stage) {
        CLog::log(fmt::format("无效的奖励阶段：{}", notice.m_nStage), CHAR_MODEL);
        // Without a template the type isn't known, so nothing is stored or told. An unknown type,
        // further down, is logged but still announced.
        return;
    }
    const i32 type = static_cast<i32>(stage->nType);
    if (const StageKind* kind = stageKind(type)) {
        // One reward for each type: a new stage replaces the one before.
        m_mapReward[type] = notice;
        if (kind->isReopened) m_mapRewardClear.erase(type);
    } else {
        CLog::log(fmt::format("未处理的阶段奖励类型：{}", type), CHAR_MODEL);
    }
    tellReward(type, &notice);
}

void CharModel::setRewardClear(u32 stage) {
    // Here the type comes from the number of the stage and not from its template: stage 305 gives
    // 305 / 100 = 3.
    const i32 type = static_cast<i32>(stage / STAGE_REWARD_OFFSET);
    if (const StageKind* kind = stageKind(type)) {
        if (kind->isDropped) m_mapReward.erase(type);
        // Unless the kind drops its reward, the last one stays readable beside the mark that it is
        // cleared.
        m_mapRewardClear.insert(type);
    } else {
        CLog::log(fmt::format("未处理的已完成阶段奖励类型：{}", type), CHAR_MODEL);
    }
    tellReward(type, nullptr);
}

// The result points into the map, so it mustn't be kept: clearing the kind or the model can remove
// the entry.
const NotifyStageReward* CharModel::getReward(i32 stageType) const {
    const auto found = m_mapReward.find(stageType);
    return found == m_mapReward.end() ? nullptr : &found->second;
}

void CharModel::updateLimitInfo(const std::vector<LimitInfo>& infos) {
    // Merged by id: limits that the list doesn't name keep their last values.
    for (const LimitInfo& info : infos)
        m_mapLimitInfo[info.m_nLimitId] = info;
    dispatchMsg(CharEvent::LIMIT_INFO_UPDATE);
}

const LimitInfo* CharModel::getLimitInfoById(u32 limitId) const {
    const auto found = m_mapLimitInfo.find(limitId);
    return found == m_mapLimitInfo.end() ? nullptr : &found->second;
}

void CharModel::initWorshipData(const WorshipData& data) {
    m_worshipData = data;
    dispatchMsg(CharEvent::WORSHIP_DATA_UPDATE);
}

void CharModel::updateWorshipData(const WorshipData& data) {
    // A copy, made before initWorshipData replaces the data. Without earlier data the comparison
    // is with default levels.
    const WorshipData before = m_worshipData.value_or(WorshipData());
    initWorshipData(data);
    constexpr std::pair<u32 WorshipData::*, i32> LEVELS[] = {
        {&WorshipData::nHpLv, WORSHIP_ATTR_TYPE::WAT_HP},
        {&WorshipData::nAttackLv, WORSHIP_ATTR_TYPE::WAT_ATTACK},
        {&WorshipData::nArmorLv, WORSHIP_ATTR_TYPE::WAT_ARMOR},
        {&WorshipData::nEArmorLv, WORSHIP_ATTR_TYPE::WAT_EARMOR},
        {&WorshipData::nCtsisLv, WORSHIP_ATTR_TYPE::WAT_CTSIS},
        {&WorshipData::nECtsisLv, WORSHIP_ATTR_TYPE::WAT_ECTSIS},
    };
    i32 changed = 0;
    // Only the first difference in the order of the table is reported. If attack goes from 2 to 3
    // and armor from 1 to 2, the event carries WAT_ATTACK; with no difference it carries 0.
    for (const auto& [researchLevel, attribute] : LEVELS)
        if (changed == 0 && before.*researchLevel != data.*researchLevel) changed = attribute;
    dispatchMsg(CharEvent::WORSHIP_ATTR_UPDATE, changed);
}

void CharModel::updateProductNum(const NotifyWorshipProduce& notice) {
    // The number may come before the worship data; it is then kept in a default entry, which later
    // data replaces as a whole.
    if (!m_worshipData) m_worshipData.emplace();
    m_worshipData->nItemCount = notice.m_nRemain;
    dispatchMsg(CharEvent::TECH_PRODUCT_NUM_UPDATE, notice);
}

}  // namespace kv
