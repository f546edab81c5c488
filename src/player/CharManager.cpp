/*
 * Connects notices of the server with the character model. The constructor registers one handler
 * for each kind of notice and collects the subscriptions, which release ends together. Handlers
 * write into the shared character, which tells its own listeners, and add what the model can't do:
 * messages to the player, windows, changes of the game state, and values that tanks or needs must
 * hear of too.
 */
#include "player/CharManager.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "core/tables/Columns.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "player/AwardStructs.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/ItemTool.h"
#include "player/PlayerNeeds.h"
#include "player/TankInstanceModel.h"
#include "player/tables/LevelTables.h"
#include "protocol/ChapterMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"

namespace kv {
namespace {

constexpr const char* CHAR_MANAGER = "CharManager";

/// The login is complete.
void onCharData(const NotifyCharData& notice) {
    // The model is filled before the game state changes, so whoever reacts to MAIN finds the
    // character there.
    character().initCharData(notice);
    playerNeeds().initSettingFlag(notice.m_charData.setting_flag);
    GameDefine::queryUrl = notice.m_queryUrl;
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
    Send::sendMessage(MsgType::REQUEST_FINISH_OLD_TRANSACTION);
}

void onAddLevel(const NotifyAddLevel& notice) {
    if (notice.m_nChar != character().charOid) return;
    if (notice.m_type == LEVEL_TYPE::LT_CHAR_LEVEL) {
        character().level = notice.m_nLevel;
        // A new level has a new threshold, looked up here, while the experience stays. onCharExp
        // does the reverse: it brings new experience and keeps the threshold.
        character().setExp(character().curExp(), CharLevelTool::getUpgradeNeedExp(notice.m_nLevel));
    } else if (notice.m_type == LEVEL_TYPE::LT_MIL_LEVEL) {
        character().militaryRank = notice.m_nLevel;
    }
}

void onCharExp(const NotifyCharExp& notice) {
    if (notice.m_type == LEVEL_TYPE::LT_CHAR_LEVEL)
        character().setExp(static_cast<i32>(notice.m_nExp), character().upgradeExp());
}

void onRename(const NotifyRenameResult& notice) {
    // The order is that of the result codes, since the result is the index: a refusal with code 2
    // shows LOGIN_TEXT8. Codes from 6 on have no text of their own and are shown as a number
    // behind LOGIN_TEXT13.
    const std::string* const REFUSALS[] = {&GameText::LOGIN_TEXT6,  &GameText::LOGIN_TEXT7,
                                           &GameText::LOGIN_TEXT8,  &GameText::LOGIN_TEXT9,
                                           &GameText::LOGIN_TEXT10, &GameText::LOGIN_TEXT11};
    const bool isRenamed = notice.m_result == CharCreateFail::ERROR_NO_ERROR;
    const bool isFirstName = notice.m_result == CharCreateFail::ERR_INIT_OK;
    if (isRenamed || isFirstName) character().charName = notice.m_name;
    // SEX_NONE means that the notice says nothing about the sex, so the present one stays.
    if (notice.m_sexes != SEX_TYPE::SEX_NONE) character().sex = notice.m_sexes;
    // The first name is taken without a word to the player; a later change is confirmed.
    if (isFirstName) return;
    if (isRenamed)
        tellPlayer(GameText::LOGIN_TEXT12);
    else if (notice.m_result < std::size(REFUSALS))
        tellPlayer(*REFUSALS[notice.m_result]);
    else
        tellPlayer(GameText::LOGIN_TEXT13 + std::to_string(notice.m_result));
}

/// New balances. Selling is the one thing whose gain is told.
void onCurrency(const CharCurrencyAction& notice) {
    // Says nothing for a gain of zero, so a sale that brings only gold doesn't mention cash.
    const auto tellGain = [](const std::string& text, i64 gain) {
        if (gain != 0) tellPlayer(fill(text, {{GameText::WILDCARD_NUM_1, gain}}));
    };
    if (notice.m_flow == COIN_FLOW::COIN_DEPOSIT) {
        if (notice.m_reason == COIN_OPERATE::ITEM_SALE_GET) {
            // The notice carries balances, not gains, so the old ones must be read before
            // setCurrency replaces them: from 500 to 650 gold the player reads 150. The
            // subtraction is done in 64 bits so that it can't overflow.
            tellGain(GameText::TIP_419, i64{notice.m_currency.m_iGolden} - character().gold);
            tellGain(GameText::TIP_439, i64{notice.m_currency.m_iCash} - character().cash);
        }
    } else if (notice.m_flow != COIN_FLOW::COIN_WITHDRAW) {
        CLog::log(fmt::format("未处理的货币流向类型：{}", notice.m_flow), CHAR_MANAGER);
    }
    // Taken over for an unknown flow too, since the balances are complete in themselves.
    character().setCurrency(notice.m_currency);
}

void onStageReapResult(const NotifyStageReapResult& notice) {
    switch (notice.m_nResult) {
        case STAGE_REAP_ERROR::SRE_NOERROR: break;
        case STAGE_REAP_ERROR::SRE_ALREADYREAPED: tellPlayer(GameText::TIP_123); break;
        case STAGE_REAP_ERROR::SRE_NOSUCHSTAGE: tellPlayer(GameText::TIP_124); break;
        default: tellPlayer(GameText::TIP_125);
    }
}

void onBattleTechno(const UpdateBattleTechno& notice) {
    // Counts of somebody else must not reach the own character.
    if (notice.m_szUuid != character().charUuid()) return;
    constexpr std::size_t ELO = GAME_COUNT_TYPE::GCOUNT_ELO;
    // A list too short to hold the rating counts as a rating of 0.
    const u32 elo = notice.m_technoVec.size() > ELO ? static_cast<u32>(notice.m_technoVec[ELO]) : 0;
    character().setCharTech(notice.m_technoVec);
    TankInstanceModel::getInstance().updatePvpTankElo(elo);
    playerNeeds().updateCharElo(notice.m_szUuid, elo);
}

/// The change of power is a movie of its own, which must not disturb a battle or a window with a celebration
/// of its own.
bool canShowPowerChange() {
    constexpr i64 PAUSE_AFTER_SKILL_UPDATE = 1000;
    constexpr AnyWindow CELEBRATIONS[] = {WindowId::TANK_UPGRADE_SUCCESS, WindowId::TANK_ADD_STAR_SUCCESS,
                                          WindowId::GET_NEW_TANK,         WindowId::UI_CHEST,
                                          WindowId::UI_CHEST_RESULT,      WindowId::TANK_USE_EXP,
                                          WindowId::BATTLE_RESEARCH};
    const GameState state = GameViewData::getGameState();
    if (state == GameState::BATTLE || state == GameState::SELF_INFO) return false;
    const i64 skillUpdate = TankInstanceModel::getInstance().skillUpdateTime;
    // An update time of 0 stands for no update. Otherwise the movie is held back while less than
    // 1000 has passed: at 999 still, at 1000 no longer.
    if (skillUpdate != 0 && clock().now() - skillUpdate < PAUSE_AFTER_SKILL_UPDATE) return false;
    return std::ranges::none_of(
        CELEBRATIONS, [](AnyWindow id) { return CWindowManager::getInstance().isWindowOpened(id); });
}

void changePower(i32 power) {
    // Both ends of the movie are needed, so the old value is saved before it is overwritten. If
    // the movie can't be shown, the old value is stored in the model and the new one is already in
    // milExp.
    const i32 before = character().milExp;
    character().milExp = power * GameDefine::CHAR_POWER_SCALE;
    if (canShowPowerChange())
        CharTool::showMilExpMovie(before, character().milExp);
    else
        character().storeMilExpMovieData(before);
}

void onUpdateCharData(const NotifyUpdateCharData& notice) {
    u32 value = 0;
    // Whatever the kind, the value comes as text in the same field, so it is read once and the
    // switch only decides where it goes. A new kind needs a case below, or it is just logged.
    readColumn(notice.m_upData.c_str(), value);
    switch (notice.m_bType) {
        case NotifyUpdateCharData::CHAR_UPDATE_SIGN_IN: character().signIn = value; break;
        case NotifyUpdateCharData::CHAR_UPDATE_POWER: changePower(static_cast<i32>(value)); break;
        case NotifyUpdateCharData::CHAR_UPDATE_INVESTMENT: character().investTime = value; break;
        case NotifyUpdateCharData::CHAR_UPDATE_INVESTMENT_BACK: character().investFlag = value; break;
        default: CLog::log(fmt::format("未定义的同步类型：{}", notice.m_bType));
    }
}

void onWorshipData(const NotifyWorshipData& notice) {
    // A reset goes through the comparison with the levels before, which also announces the
    // attribute that changed. Other kinds replace the data and announce only that.
    if (notice.m_notifyType == NotifyWorshipData::WORSHIP_RESET)
        character().updateWorshipData(notice.m_data);
    else
        character().initWorshipData(notice.m_data);
}

/// How it went to help a player of the ranking.
void onWorshipChar(const NotifyWorshipChar& notice) {
    // For refusals after which the ranking is to be loaded again as well. WCRES_CONT_FULL doesn't
    // use it: there the player only gets the text.
    const auto refuse = [](const std::string& text) {
        Send::sendMessage(MsgType::REFRESH_CHAR_RANK);
        tellPlayer(text);
    };
    switch (notice.m_result) {
        case NotifyWorshipChar::WCRES_OK: {
            // The notice doesn't say how much was earned; the number comes from the model.
            const AwardItemStruct award{.m_awardtype = AwardItemStruct::AWARD_TYPE_ITEM,
                                        .m_count = static_cast<i32>(character().getHelpItemCount),
                                        .m_itemId = ItemTool::TECH_ITEM_ID};
            CWindowManager::getInstance().openWindow(WindowId::GET_AWARD,
                                                     GetAwardStruct{{award}, GameText::TIP_135});
            Send::sendMessage(MsgType::CHAR_WORSHIP_SUCCESS);
            break;
        }
        case NotifyWorshipChar::WCRES_CONT_FULL: tellPlayer(GameText::TIP_325); break;
        case NotifyWorshipChar::WCRES_RANK_ERR: refuse(GameText::TIP_134); break;
        case NotifyWorshipChar::WCRES_GIVE_ERR: refuse(GameText::TIP_326); break;
        case NotifyWorshipChar::WCRES_REMAIN_ERR: refuse(GameText::TIP_327); break;
        default: CLog::log(fmt::format("未处理的协助结果类型：{}", notice.m_result));
    }
}

void onHeroEnterCount(const NotifyHeroEnterCount& notice) {
    character().bFreeCount = notice.m_bFreeCount;
    character().bBuyCount = notice.m_bBuyCount;
    character().bDayCount = notice.m_bDayCount;
}

}  // namespace

CharManager::CharManager() {
    // Finds the kind of notice from the handler's parameter, so a handler can't be registered for
    // the wrong one. This works only with a real function pointer: lambdas need the plus sign in
    // front, which converts them, and can't capture anything.
    const auto on = [this]<class Notice>(void (*handler)(const Notice&)) {
        m_handlers += NetMsg::on<Notice>(handler);
    };

    on(onCharData);
    on(onAddLevel);
    on(onCharExp);
    on(onRename);
    on(onUpdateCharData);
    on(onBattleTechno);
    on(+[](const NotifyThew& notice) { character().curThew = notice.m_thew; });
    on(+[](const NotifyFizz& notice) { character().curFizz = static_cast<u32>(notice.m_iFizz); });
    on(+[](const NotifyUseAvatar& notice) { character().charAvatarId = notice.m_avatarId; });
    on(+[](const NotifyChangeSpray& notice) { character().sprayId = notice.m_sprayId; });
    on(+[](const NotifyHonor& notice) { character().honorId = notice.m_honorID; });
    on(+[](const NotifyTryTank& notice) { character().tryTankId = notice.m_nTankId; });
    on(+[](const NotifyCharOpFlag& notice) { character().opFlag = notice.m_nOpFlag; });
    on(+[](const NotifyActionFlag& notice) { character().actionFlag = notice.m_nActionFlag; });
    on(+[](const NotifyLimitInfo& notice) { character().updateLimitInfo(notice.m_infos); });
    on(+[](const NotifySkillPoints& notice) {
        character().skillPoint = notice.m_skillPoints;
        // Points and refresh time come in one notice and belong together, since the time says when
        // the points are refreshed.
        character().skillPointRefreshUtcSecond = notice.m_nRefreshTime;
    });
    on(+[](const NotifyRouletteCount& notice) {
        character().gamblingTotalCount = notice.m_nRlteCount;
        character().gamblingStageCount = notice.m_nRlteStageCount;
    });

    // Money
    on(onCurrency);
    on(+[](const NotifyVipChange& notice) { character().vipPoint = notice.m_nPoints; });
    on(+[](const NotifyFirstCharge& notice) { character().initFirstPay(notice); });
    on(+[](const NotifyCashbackInfo& notice) { character().cashbackTime = notice.m_RemainTimes; });

    // Step-by-step rewards
    on(+[](const NotifyStageReward& notice) { character().setReward(notice); });
    on(+[](const NotifyStageCleared& notice) { character().setRewardClear(notice.m_nStage); });
    on(onStageReapResult);

    // The tech centre
    on(onWorshipData);
    on(onWorshipChar);
    on(+[](const NotifyWorshipProduce& notice) { character().updateProductNum(notice); });

    // The campaign
    on(onHeroEnterCount);

    // These change nothing.
    on(+[](const NotifyCharOptionTime&) {});
    on(+[](const NotifyCharState&) {});
    on(+[](const NotifyPvePass&) {});
    on(+[](const NotifyTankOpFail&) {});
    // Registered by its number, as there is no notice type to find it from.
    m_handlers += NetMsg::registMessage(MSG_NOTIFY_DYNAMIC_CONFIG, [] {});
}

}  // namespace kv
