#pragma once

#include <string>

#include "net/NetMessage.h"
#include "protocol/CharRecords.h"
#include "protocol/MessageType.h"

// Balances, recharging, VIP, and what diamonds buy directly: gold and the investment plan.

namespace kv {

/// Money came in or went out.
struct CharCurrencyAction : NetMessage<MSG_CHAR_CURRENCYACTION> {
    u16 m_flow{};              // COIN_FLOW
    u16 m_reason{};            // COIN_OPERATE
    CHAR_CURRENCY m_currency;  // the balances afterwards

    void fields(auto& wire) { wire(m_flow, m_reason, m_currency); }
};

/// VIP points that the character has now; the table makes a level of them.
struct NotifyVipChange : NetMessage<MSG_NOTIFY_VIP_CHANGE> {
    u32 m_nPoints{};

    void fields(auto& wire) { wire(m_nPoints); }
};

/// End of the month card. Its number lies among the requests, but only the server sends it.
struct NotifyCashbackInfo : NetMessage<MSG_NOTIFY_CASHBACK_INFO> {
    u32 m_RemainTimes{};  // UTC second, despite the name

    void fields(auto& wire) { wire(m_RemainTimes); }
};

/// Whether the player has ever recharged.
struct NotifyFirstCharge : NetMessage<MSG_NOTIFY_FIRST_CHARGE> {
    u32 m_nChargeCount{};  // above 0: the player has recharged
    u32 m_nRate{}, m_nMin{}, m_nMax{};

    void fields(auto& wire) { wire(m_nChargeCount, m_nRate, m_nMin, m_nMax); }
};

/// Pays with a prepaid card.
struct RequestPaymentRmb : NetMessage<MSG_REQUEST_PAYMENT_RMB> {
    std::string m_dataSerial, m_dataCode;
    std::string m_telco;  // key of the card's issuer
    std::string m_clientOS;

    void fields(auto& wire) { wire(m_dataSerial, m_dataCode, m_telco, m_clientOS); }
};

/// Answers a prepaid card.
struct NotifyPaymentError : NetMessage<MSG_NOTIFY_PAYMENT_ERROR> {
    i32 m_errId{};  // 0: the card is good and the money on its way
    std::string m_strError;

    void fields(auto& wire) { wire(m_errId, m_strError); }
};

/// Exchanges diamonds for gold.
struct RequestLuckyHand : NetMessage<MSG_REQUEST_LUCKY_HAND> {
    u32 m_nIsQuery{};  // 1 only asks for the next price

    void fields(auto& wire) { wire(m_nIsQuery); }
};

/// What an exchange of diamonds brought.
struct NotifyLuckyResult : NetMessage<MSG_NOTIFY_LUCKY_RESULT> {
    u8 m_nLuckLvl{};  // above 1: a lucky exchange, this many times the gold
    u32 m_nCostCash{}, m_nGotGold{};

    void fields(auto& wire) { wire(m_nLuckLvl, m_nCostCash, m_nGotGold); }
};

/// What the next exchange costs and brings, and how many are left today.
struct NotifyLuckyNextime : NetMessage<MSG_NOTIFY_LUCKY_NEXTTIME> {
    u32 m_nNextCash{}, m_nNextGold{}, m_nTodayTimes{}, m_nMaxTimes{};

    void fields(auto& wire) { wire(m_nNextCash, m_nNextGold, m_nTodayTimes, m_nMaxTimes); }
};

/// Buys the investment plan, which pays back level by level.
struct RequestBuyInvestment : NetMessage<MSG_REQUEST_BUY_INVESTMENT> {
    void fields(auto&) {}
};

/// Collects one return of the investment plan.
struct RequestInvestmentBack : NetMessage<MSG_REQUEST_INVESTMENT_BACK> {
    u32 m_nId{};

    void fields(auto& wire) { wire(m_nId); }
};

}  // namespace kv
