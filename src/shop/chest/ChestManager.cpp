/*
 * Receives the chest notices and passes them on: prices and opened tanks into ChestModel, results
 * as a message to whoever shows them, errors as a tip.
 */
#include "shop/chest/ChestManager.h"

#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "shop/chest/ChestModel.h"

namespace kv {

namespace {

const std::string& reasonOf(u32 error) {
    switch (error) {
        case NotifyChestError::NO_ENOUGH_COIN: return GameText::TIP_106;
        case NotifyChestError::NO_FREE_TIMES: return GameText::CHEST_TIP7;
        // Errors without a text of their own share this one.
        default: return GameText::CHEST_TIP8;
    }
}

}  // namespace

ChestManager::ChestManager() {
    // The model is a static object, so the handlers may safely refer to it after the constructor
    // has returned.
    ChestModel& model = ChestModel::getInstance();
    m_handlers +=
        NetMsg::on<NotifyCharChest>([&](const NotifyCharChest& notice) { model.setCharChestInfo(notice); });
    m_handlers += NetMsg::on<NotifyChestResult>([&](const NotifyChestResult& notice) {
        Send::sendMessage(MsgType::CHEST_OPEN_RESULT, notice.m_result);
    });
    m_handlers += NetMsg::on<NotifyChestError>(
        [](const NotifyChestError& notice) { tellPlayer(reasonOf(notice.m_errorNo)); });
    m_handlers += Send::getMessage(MsgType::CHEST_OPENED_TANK,
                                   [&](const NotifyGiveTank& notice) { model.setOpendTankInfo(notice); });
}

}  // namespace kv
