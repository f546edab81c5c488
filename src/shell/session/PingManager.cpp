/*
 * Pings the gate server once at construction and then after every 240 ticks, which makes ten
 * seconds at 24 ticks a second; each answer sets the server time and the player's ping value.
 */
#include "shell/session/PingManager.h"

#include "core/FrameManager.h"
#include "core/ServerTimeManager.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "protocol/LoginMessages.h"

namespace kv {

PingManager::PingManager() {
    m_subscriptions +=
        NetMsg::on<NotifyPingGateSvr>([this](const NotifyPingGateSvr& answer) { onAnswer(answer); });
    m_subscriptions += FrameManager::getInstance().keepFrameRate([this] { tick(); });
    ping();
}

void PingManager::tick() {
    if (++m_ticks < TEN_SECOND_FRAME) return;
    m_ticks -= TEN_SECOND_FRAME;
    ping();
}

void PingManager::ping() {
    NetMsg::send(RequestPing());
    m_sendTime = clock().now();
}

void PingManager::onAnswer(const NotifyPingGateSvr& answer) {
    ServerTimeManager& time = ServerTimeManager::getInstance();
    time.setServerUtcSecond(answer.m_time);
    time.setServerMillisecond(answer.m_recvTime.lowpart);
    // Time since the latest ping: sent at 5,000 and answered at 5,080, it stores 80.
    CharModel::getInstance().ping = i32(clock().now() - m_sendTime);
}

}  // namespace kv
