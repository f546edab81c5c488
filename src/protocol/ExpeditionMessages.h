#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/BattleRecords.h"
#include "protocol/MessageType.h"
#include "protocol/TankRecords.h"

// The expedition: thirty steps, by turns a battle and a chest. Damage stays with the tanks until a reset.

namespace kv {

/// The enemy of a battle step.
struct EXPEDITION_BRIEF {
    u32 m_nOid{};
    std::string m_szUuid, m_szName;
    u32 m_nLevel{}, m_nAvatar{};
    std::vector<TankInstance> m_vecTank;

    void fields(auto& wire) { wire(m_nOid, m_szUuid, m_szName, m_nLevel, m_nAvatar, m_vecTank); }
};

/// Asks for the current step.
struct ReqExpeditionInfo : NetMessage<MSG_REQUEST_EXPEDITION_INFO> {
    void fields(auto&) {}
};

/// The current step. All before it are done.
struct NotifyExpeditionInfo : NetMessage<MSG_NOTIFY_EXPEDITION_INFO> {
    u32 m_nCurStage{};  // from 0; even steps are battles, odd ones chests
    u32 m_nReset{};     // resets left

    void fields(auto& wire) { wire(m_nCurStage, m_nReset); }
};

/// Asks who waits at the current step.
struct ReqExpeditionEnemyInfo : NetMessage<MSG_REQUEST_EXPEDITION_ENEMY_INFO> {
    void fields(auto&) {}
};

/// Who waits at the current step.
struct NotifyExpeditionEnemyInfo : NetMessage<MSG_NOTIFY_EXPEDITION_ENEMY_INFO> {
    EXPEDITION_BRIEF m_expeditionBrief;

    void fields(auto& wire) { wire(m_expeditionBrief); }
};

/// Fights at the current step. The battle starts like one of the arena.
struct ReqExpeditionBattle : NetMessage<MSG_REQUEST_EXPEDITION_BATTLE> {
    std::vector<std::string> m_vecTank;  // tank uuids

    void fields(auto& wire) { wire(m_vecTank); }
};

/// The battle of a step is over.
struct NotifyExpeditionBattleEnd : NetMessage<MSG_NOTIFY_EXPEDITION_BATTLE_END> {
    u32 m_nSceneId{};
    u32 m_roomType{};  // four bytes here
    u8 m_bwin{};       // 1: won
    std::vector<TankExpeditionStatInfo> m_vecTank;

    void fields(auto& wire) { wire(m_nSceneId, m_roomType, m_bwin, m_vecTank); }
};

/// Takes the chest of the current step.
struct ReqExpeditionAward : NetMessage<MSG_REQUEST_EXPEDITION_AWARD> {
    void fields(auto&) {}
};

/// Begins again at the first step, with all tanks repaired.
struct RequestResetExpedition : NetMessage<MSG_REQUEST_RESET_EXPEDITION> {
    void fields(auto&) {}
};

}  // namespace kv
