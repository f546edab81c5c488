#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"
#include "protocol/TankRecords.h"

// The player's garage: the tanks owned, and everything that improves them. Requests are answered by
// `UpdateTankInstance` with the operation that was done.

namespace kv {

/// All tanks, or new ones.
struct NotifyTankList : NetMessage<MSG_NOTIFY_TANK_LIST> {
    static constexpr i32 PLAYER_LOGIN_TANK = 1;
    static constexpr i32 ADD_TANK = 2;

    std::vector<TankInstance> m_tankVec;
    u8 m_notifyType{};
    u8 m_contType{};  // TANK_CONTAINER_TYPE

    void fields(auto& wire) { wire(m_tankVec, m_notifyType, m_contType); }
};

/// Something about a tank is new. The record is always whole.
struct UpdateTankInstance : NetMessage<MSG_UPDATE_TANK_INSTANCE> {
    TankInstance m_tankInst;
    u8 m_opType{};  // TANK_INST_OP_TYPE: what of the tank is new

    void fields(auto& wire) { wire(m_tankInst, m_opType); }
};

/// A tank is gone.
struct NotifyDeleteTank : NetMessage<MSG_NOTIFY_TANK_DELETE> {
    std::string m_tankUuid;

    void fields(auto& wire) { wire(m_tankUuid); }
};

/// A tank as a gift. Who owns it already gets design drawings instead.
struct NotifyGiveTank : NetMessage<MSG_TANK_GIVE_TANK> {
    static constexpr i32 TANK_BECKON = 1;
    static constexpr i32 TANK_CHEST = 2;
    static constexpr i32 TANK_SINGIN = 3;
    static constexpr i32 TANK_AWARD = 4;
    static constexpr i32 TANK_USEITEM = 5;

    u8 m_bType{};
    u32 m_nTankId{};
    u32 m_nTankChip{};  // the drawings given instead, 0 = the tank itself
    i32 m_iChipCount{};
    u32 m_nItemId{};  // what gave the tank

    void fields(auto& wire) { wire(m_bType, m_nTankId, m_nTankChip, m_iChipCount, m_nItemId); }
};

/// The character has another tank on trial.
struct NotifyTryTank : NetMessage<MSG_NOTIFY_TANK_TRY> {
    u32 m_nTankId{};

    void fields(auto& wire) { wire(m_nTankId); }
};

/// A request for a tank was refused: whoever waits for its answer waits no more.
struct NotifyTankOpFail : NetMessage<MSG_NOTIFY_TANK_OP_FAIL> {
    std::string m_tankUuid;
    u32 m_nType{};

    void fields(auto& wire) { wire(m_tankUuid, m_nType); }
};

/// Chooses the tank for one kind of battle.
struct ChangeBattleTank : NetMessage<MSG_REQUEST_TANK_BATTLE> {
    std::string m_tankUuid;
    u32 m_nFlag{};  // one bit of TANK_EXT_FLAG_BIT

    void fields(auto& wire) { wire(m_tankUuid, m_nFlag); }
};

/// Adds a star.
struct RequestTankUp : NetMessage<MSG_REQUEST_TANK_UP> {
    std::string m_tankUuid;

    void fields(auto& wire) { wire(m_tankUuid); }
};

/// Raises the grade.
struct RequestTankStrengthen : NetMessage<MSG_REQUEST_TANK_STTH> {
    std::string m_tankUuid;
    u32 m_type{};

    void fields(auto& wire) { wire(m_tankUuid, m_type); }
};

/// Raises one of the tank's four skills by a level.
struct RequestTankSkillUp : NetMessage<MSG_REQUEST_TANK_SKILL_UP> {
    std::string m_tankUuid;
    u32 m_nSlot{};  // 1 to 4

    void fields(auto& wire) { wire(m_tankUuid, m_nSlot); }
};

/// Fills a slot of the tank with the piece that belongs there.
struct RequestTankEquipItem : NetMessage<MSG_REQUEST_TANK_EQUIP_ITEM> {
    std::string m_tankUuid;
    i32 m_tankSlot{};  // 0 to 5

    void fields(auto& wire) { wire(m_tankUuid, m_tankSlot); }
};

/// Builds a tank from its design drawings.
struct RequestTankCreate : NetMessage<MSG_REQUEST_TANK_CREATE> {
    u32 m_tankId{};

    void fields(auto& wire) { wire(m_tankId); }
};

/// Chooses the two tanks that assist in PvE; an empty uuid leaves a place empty.
struct RequestTankAssistant : NetMessage<MSG_REQUEST_TANK_ASSISTANT> {
    std::string m_tankUuid1, m_tankUuid2;

    void fields(auto& wire) { wire(m_tankUuid1, m_tankUuid2); }
};

}  // namespace kv
