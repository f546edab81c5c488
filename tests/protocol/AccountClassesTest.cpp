/*
 * Holds the classes for login, characters, currency and rewards against the headers that declare
 * them, one test for each header. The template arguments of checkHeader become a list of Tested,
 * whose names must be the same set as the structs found in the header's text. Each class is then
 * compared with its line in expected_bytes.txt, and the list as a whole goes through the damaged
 * streams.
 */
#include <gtest/gtest.h>

#include "protocol/CharMessages.h"
#include "protocol/CharRecords.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/EveryClass.h"
#include "protocol/LoginMessages.h"
#include "protocol/RewardMessages.h"

namespace kv::test {

TEST(EveryClass, LoginMessages) {
    checkHeader<REGION_INFO, RequestProtocolVersion, VersionFail, RequestAuthLogin, RequestCreateAcct,
                LoginOk, LoginFail, RegionServerList, RequestServerLogin, CloseSessionConfirm,
                WorldEnterMessage, WorldEnterConfirm, WorldEnterRejected, WorldEnterTrackConfirm,
                NotifyBackToMain, RequestPing, NotifyPingGateSvr, SystemErrorMessage, GmCommand>(
        "LoginMessages.h");
}

// If no class in a list has a THIS_MSG_TYPE, the streams carry only the handshake and the expected
// number of messages is 0.
TEST(EveryClass, CharRecords) {
    checkHeader<CHAR_BASIC, CHAR_CURRENCY, LimitInfo, PLAYER_BRIEF, OTHER_BRIEF, CHAR_BRIEF>("CharRecords.h");
}

// The order is free, since names are compared as sets; it only decides the order of the messages
// in a stream.
TEST(EveryClass, CharMessages) {
    checkHeader<CharPickInfo, NotifyCharList, CharPickApprovedMessage, NotifyCreateNewChar, RequestCharCreate,
                CharCreateOk, CharCreateFail, NotifyCharData, NotifyAddLevel, NotifyCharExp, NotifyThew,
                RequestBuyThew, NotifySkillPoints, RequestBuySkillPoints, NotifyLimitInfo,
                NotifyUpdateCharData, UpdateBattleTechno, NotifyRenameResult, NotifyUseAvatar,
                NotifyChangeSpray, NotifyFizz, NotifyHonor, NotifyRouletteCount, NotifyCharOpFlag,
                NotifyActionFlag, RequestChangeSetting, RequestAdoredChar, NotifyCharState,
                NotifyCharOptionTime>("CharMessages.h");
}

TEST(EveryClass, CurrencyMessages) {
    checkHeader<CharCurrencyAction, NotifyVipChange, NotifyCashbackInfo, NotifyFirstCharge, RequestPaymentRmb,
                NotifyPaymentError, RequestLuckyHand, NotifyLuckyResult, NotifyLuckyNextime,
                RequestBuyInvestment, RequestInvestmentBack>("CurrencyMessages.h");
}

TEST(EveryClass, RewardMessages) {
    checkHeader<NotifyStageReward, NotifyStageCleared, RequestReapStageReward, NotifyStageReapResult,
                RequestSingIn, RequestDrawAward, DrawAwardResult>("RewardMessages.h");
}

}  // namespace kv::test
