/*
 * Claims paid purchases from the server one after another and closes in the store those that were
 * credited. An id leaves m_waiting for m_claimed while its request is under way, or for m_unknown
 * when the store can't make a claim of it yet. A failed request, or an answer that is no record,
 * sends it back to the end of m_waiting.
 */
#include "recharge/store/PurchaseQueue.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "platform/base/Whole.h"
#include "player/QueryScript.h"
#include "recharge/store/ScriptAnswer.h"

namespace kv {

PurchaseQueue::PurchaseQueue(Store store) : m_store(std::move(store)) {
    m_listening += m_loader.complete.listen([this] { onAnswer(); });
    m_listening += m_loader.LOAD_ERROR.listen([this] { tryLater(); });
}

void PurchaseQueue::put(const std::string& purchaseId) {
    remove(purchaseId);
    if (purchaseId != m_claimed) m_waiting.push_back(purchaseId);
}

void PurchaseQueue::remove(const std::string& purchaseId) {
    std::erase(m_waiting, purchaseId);
    std::erase(m_unknown, purchaseId);
}

void PurchaseQueue::clear() {
    m_waiting.clear();
    m_unknown.clear();
}

void PurchaseQueue::enterGame() {
    m_isInGame = true;
    claimNext();
}

void PurchaseQueue::productsHaveCome() {
    if (m_unknown.empty()) return;
    // put also erases from m_unknown, so the loop runs over a list taken out of the member.
    for (const auto& purchaseId : std::exchange(m_unknown, {}))
        put(purchaseId);
    claimNext();
}

void PurchaseQueue::claimNext() {
    if (!m_isInGame) return;
    if (!m_claimed.empty()) {
        // Kept for tryLater; after a proper answer the queue goes on anyway.
        m_isNextDue = true;
        return;
    }
    while (!m_waiting.empty()) {
        const std::string purchaseId = m_waiting.front();
        m_waiting.pop_front();
        if (const auto claim = m_store.claim(purchaseId)) return send(*claim);
        CLog::log("订单验证失败 " + purchaseId, m_store.className);
        m_unknown.push_back(purchaseId);
    }
}

void PurchaseQueue::send(const PurchaseClaim& claim) {
    m_claimed = claim.id;
    m_isNextDue = false;
    m_loader.release();  // this one has its three tries, too
    // The gate server says where the scripts are: it may only name a place on the web.
    const auto address = webAddress(GameDefine::queryUrl + "/cChargebill.php");
    if (!address) return tryLater();
    m_loader.load({.address = *address, .form = claim.form(), .longest = LONGEST_ANSWER});
}

void PurchaseQueue::onAnswer() {
    constexpr int CREDITED = 1, CREDITED_BEFORE = -18;
    const ScriptAnswer answer(m_loader.data());
    if (!answer.isRecord()) {
        CLog::log(m_loader.data().empty() ? m_store.noAnswer : answer.error(), m_store.className);
        return tryLater();
    }
    // m_claimed has to be empty before the claimNext below, which would otherwise take this claim
    // for one still under way.
    const std::string claimed = std::exchange(m_claimed, ""), purchaseId = answer.text("id");
    const int code = whole<i32>(answer.number("code"));
    const bool isCredited = answer.number("ret") == CREDITED;
    CLog::log(fmt::format("APP订单验证结果 id:{}状态：{} Code : {}", purchaseId, isCredited, code),
              m_store.className);
    // A purchase credited earlier is closed like a new one, provided the answer names the id that
    // was sent.
    if ((isCredited || code == CREDITED_BEFORE) && purchaseId == claimed) m_store.close(claimed);
    claimNext();
}

void PurchaseQueue::tryLater() {
    m_waiting.push_back(std::exchange(m_claimed, ""));
    // Goes on only if claimNext was called during this claim. send has cleared the mark, so
    // without a connection the queue stops here instead of asking round and round.
    if (m_isNextDue) claimNext();
}

}  // namespace kv
