/*
 * Answers questions about the player's character from what `character()` holds and from the
 * template tables, and turns some of them into tips, windows and requests to the server. Nothing
 * is stored here, so a result is as current as the model. Counts of limited actions go through
 * `getLimitCount`, on which the stamina price, its VIP prompt and the worship and help checks
 * rest.
 */
#include "player/CharTool.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "player/VipTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

// An unknown type gives -1, less than any amount, so that not even a price of 0 counts as payable
// with it.
i32 balance(i32 coinType) {
    switch (coinType) {
        case COIN_TYPE::COIN_CASH: return character().cash;
        case COIN_TYPE::COIN_GOLDEN: return character().gold;
        case COIN_TYPE::COIN_GIFT: return character().gift;
        case COIN_TYPE::COIN_HONOR: return character().honor;
        case COIN_TYPE::COIN_CRYSTAL: return character().crystal;
        case COIN_TYPE::COIN_CHALLENGE: return character().challengeCoin;
        case COIN_TYPE::COIN_EXPEDITION: return character().expeditionCoin;
        default: return -1;
    }
}

}  // namespace

bool CharTool::checkCurrencyEnough(i32 coinType, u32 amount) {
    // Both sides are compared as i64. As u32, a balance of -1 would turn into 4294967295 and seem
    // to be enough.
    return balance(coinType) >= i64{amount};
}

void CharTool::dealCashNotEnough(u32 coinType) {
    if (coinType == COIN_TYPE::COIN_CASH)
        Send::sendMessage(MsgType::OPEN_MONEY_NOT_ENOUGH_VIEW);
    else if (coinType == COIN_TYPE::COIN_GOLDEN)
        Send::sendMessage(MsgType::OPEN_GOLDEN_NOT_ENOUGH_VIEW);
    else
        tellPlayer(GameText::TIP_15);
}

bool CharTool::checkPriceIsSame(i64 read, i64 now) {
    if (read != now) tellPlayer(GameText::TIP_77);
    return read == now;
}

i32 CharTool::getLimitCount(i32 limitId) {
    const auto* limit = character().getLimitInfoById(static_cast<u32>(limitId));
    return limit ? limit->m_iCount : 0;
}

void CharTool::buyThewHandle() {
    if (VipTool::getSelfVipLevel() == 0 && getLimitCount(LIMIT_ID_TYPE::CHAR_BUY_THEW) > 0)
        VipTool::showLookVipConfirm(GameText::TIP_409, 1);
    else
        CWindowManager::getInstance().openWindow(WindowId::UI_BUY_THEW);
}

u32 CharTool::getBuyThewDiamond() {
    const u32 vipLevel = VipTool::getSelfVipLevel();
    const auto* vip = VipData::getTemplet(vipLevel);
    const i32 bought = getLimitCount(LIMIT_ID_TYPE::CHAR_BUY_THEW);
    // Without a row for the VIP level, level 0 is passed on, which switches off the doubling in
    // `getThewPrice`.
    return getThewPrice(bought, vip ? vipLevel : 0, vip ? vip->nBuyThew : 0);
}

// The price doubles with every fourth purchase: 0 to 2 bought give 50, 3 to 6 give 100, 7 to 10
// give 200. A VIP who has used up `discounted` pays twice that: with 3 bought and 3 discounted,
// 100 becomes 200.
u32 CharTool::getThewPrice(i32 bought, u32 vipLevel, u32 discounted) {
    constexpr i64 MOST = std::numeric_limits<u32>::max();
    constexpr i64 MOST_DOUBLINGS = 30;
    // Widening comes before the + 1, so the largest `bought` can't overflow; a negative one is
    // clamped to no doubling. 30 doublings give 53687091200, which fits i64 even when doubled
    // again, and the cap to u32 comes last.
    const i64 price = i64{50} << std::clamp((i64{bought} + 1) / 4, i64{0}, MOST_DOUBLINGS);
    const bool isDearer = vipLevel > 0 && bought >= i64{discounted};
    return static_cast<u32>(std::min(isDearer ? price * 2 : price, MOST));
}

void CharTool::reqBuyThew() {
    sendAndWait(RequestBuyThew(), {MSG_NOTIFY_LIMIT_INFO});  // the next price
}

void CharTool::reqGetStageReward(u32 stage, u8 isShow) {
    sendAndWait(RequestReapStageReward{.m_nStage = stage, .m_isShow = isShow},
                {MSG_NOTIFY_STAGE_REAP_RESULT});
}

void CharTool::reqGetRewardByType(i32 stageType) {
    const auto* reward = character().getReward(stageType);
    if (reward && reward->m_bReward == 1) reqGetStageReward(reward->m_nStage);
}

bool CharTool::hasFirstPayAward(const NotifyStageReward& reward) {
    return reward.m_bReward == 1 && !character().isRewardClear(CSTAGE_TYPE::CSTAGE_FIRST_CHARGE);
}

u32 CharTool::getSelfMilRank() {
    // A negative power counts as 0. Cast as it is, it would become a huge u32 and give far too
    // high a rank.
    return getMilRankByPower(static_cast<u32>(std::max(character().milExp.get(), 0)));
}

// The rows may come in any order, as the highest rank left behind is sought. Suppose rank 1 ends
// at 100 and rank 2 at 300: power 99 gives rank 1, 100 gives 2, and 300 gives 3 even if that has
// no row.
u32 CharTool::getMilRankByPower(u32 power) {
    u32 passed = 0;
    for (const auto* row : CharPowerLevelData::getAllTemplet())
        if (row->nUpNeedPower <= power) passed = std::max(passed, row->nLv);
    return passed + 1;
}

i32 CharTool::getMilRankPower(u32 rank) {
    const auto* row = CharPowerLevelData::getTemplet(rank);
    return row ? static_cast<i32>(row->nUpNeedPower) : -1;
}

std::string CharTool::getMilRankName(u32 rank) {
    const auto* row = CharPowerLevelData::getTemplet(rank);
    return row ? row->szName : "";
}

bool CharTool::isMaxMilRankLevel(u32 rank) {
    return std::ranges::none_of(CharPowerLevelData::getAllTemplet(),
                                [=](const auto* row) { return row->nLv > rank; });
}

std::string CharTool::getMilRankImagePath(u32 rank) {
    // Rank 1 is at index 0. Rank 0 is raised to 1 first, since 0 - 1 would wrap round in u32.
    return ResPath::IMG_MIL_LEVEL_LIST[std::max(rank, 1u) - 1];
}

// Ranks up to 9 are iron, 10 to 13 copper, 14 and above golden. `getPowerBackgroundLight` must
// keep the same limits for the light to match.
std::string CharTool::getPowerBackgroundImg(u32 rank) {
    if (rank < COPPER_MIN) return ResPath::IMG_CHAR_POWER_IRON;
    return rank < GOLDEN_MIN ? ResPath::IMG_CHAR_POWER_COPPER : ResPath::IMG_CHAR_POWER_GOLDEN;
}
std::string CharTool::getPowerBackgroundLight(u32 rank) {
    if (rank < COPPER_MIN) return ResPath::ANIM_POWER_IRON_LIGHT;
    return rank < GOLDEN_MIN ? ResPath::ANIM_POWER_COPPER_LIGHT : ResPath::ANIM_POWER_GOLDEN_LIGHT;
}

void CharTool::showMilExpMovie(i32 oldPower, i32 newPower) {
    Send::sendMessage(MsgType::SHOW_MILEXP_CHANGE_MOVIE, {oldPower, newPower});
}

void CharTool::checkIsNeedShowMilExpMovie() {
    const i32 before = character().oldMilExpMovieData();
    if (before == 0) return;
    showMilExpMovie(before, character().milExp);
    // The model keeps the first old power until it is cleared, so this makes room for the next
    // change. Two held changes, 100 to 120 to 150, are shown as one from 100 to 150.
    character().clearMilExpMovieData();
}

std::string CharTool::getLevelImagePath(u32 level, bool isSmall) {
    return (isSmall ? ResPath::IMG_SMALL_LEVEL_LIST : ResPath::IMG_LEVEL_LIST)[level];
}

std::string CharTool::getCharAvatarSource(u32 avatarItemId) {
    const auto* avatar = ItemTempletData::getTemplet(avatarItemId);
    return avatar ? ResPath::IMG_CHAR_AVATAR_PATH + avatar->szIconPath1 : "";
}

std::string CharTool::getCharHead(u32 avatarItemId) {
    if (const auto* avatar = ItemTempletData::getTemplet(avatarItemId))
        return ResPath::IMG_CHAR_HEAD_PATH + avatar->szIconPath1;
    CLog::log(fmt::format("无效的时装物品ID：{}", avatarItemId));
    return {};
}

std::string CharTool::getSexDesc(i32 sex) {
    if (sex == SEX_TYPE::SEX_MAN) return GameText::MALE;
    return sex == SEX_TYPE::SEX_WOMAN ? GameText::FEMALE : "";
}

bool CharTool::isUiVisible(u32 bits) {
    return character().actionFlag & bits;
}
bool CharTool::isOpVisible(u32 bits) {
    return character().opFlag & bits;
}
bool CharTool::checkHadBuyInvestment() {
    return character().investTime != 0;
}
bool CharTool::checkHadGetInvestBack(u32 index) {
    // Shifting a u32 by 32 or more is undefined, hence the check first. With `investFlag` 5,
    // binary 101, returns 0 and 2 are collected and 1 is not.
    return index < 32 && character().investFlag >> index & 1;
}
bool CharTool::checkCanWorship() {
    return getLimitCount(LIMIT_ID_TYPE::LIMIT_DAILY_ADORED) == 0;
}
bool CharTool::checkCanHelp() {
    return getLimitCount(LIMIT_ID_TYPE::LIMIT_DAILY_WORSHIP) == 0;
}
u32 CharTool::getSelfTechPoint() {
    const auto& data = character().worshipData();
    return data ? data->nPoint : 0;
}

}  // namespace kv
