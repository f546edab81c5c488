/*
 * Passes server notices about the lucky hand and prepaid cards on as local messages, so that
 * windows such as GoldHandView and ChargeCardView need not listen to the network themselves.
 */
#include "recharge/ChargeManager.h"

#include "core/Send.h"
#include "net/NetMsg.h"
#include "protocol/CurrencyMessages.h"

namespace kv {

ChargeManager::ChargeManager() {
    m_handlers += NetMsg::on<NotifyLuckyNextime>(
        [](const NotifyLuckyNextime& notice) { Send::sendMessage(MsgType::GOLDHAND_REC_DATA, notice); });
    m_handlers += NetMsg::on<NotifyLuckyResult>(
        [](const NotifyLuckyResult& notice) { Send::sendMessage(MsgType::GOLDHAND_REC_RESULT, notice); });
    m_handlers += NetMsg::on<NotifyPaymentError>([](const NotifyPaymentError& notice) {
        // Error id 0 means that the card was accepted.
        if (notice.m_errId == 0) return Send::sendMessage(MsgType::PAYMENT_VALIDATE_SUCCESS);
        Send::sendMessage(MsgType::PAYMENT_ERROR_INFO, notice.m_strError);
    });
}

}  // namespace kv
