#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"
#include "protocol/RewardRecords.h"

// The player's items: what lies where, and moving, selling, using and improving it.

namespace kv {

/// One item, or a stack of them.
struct ITEM_INSTANCE {
    std::string m_itemUuid;
    u32 m_templateId{}, m_lifeTime{};
    u32 m_extFlag{};  // ITEM_EXT_FLAG_BIT
    i32 m_count{}, m_level{};
    i32 m_upLevel{};  // enhancement level of character equipment
    i32 m_exp{}, m_rank{};
    i32 m_upCost{};  // blessing points toward the next enhancement
    i32 m_rankCost{};

    void fields(auto& wire) {
        wire(m_itemUuid, m_templateId, m_lifeTime, m_extFlag, m_count, m_level, m_upLevel, m_exp, m_rank,
             m_upCost, m_rankCost);
    }
};

/// Which item lies in a slot.
struct ITEM_SLOT_UUID {
    i32 m_slotNo{};
    std::string m_itemUuid;

    void fields(auto& wire) { wire(m_slotNo, m_itemUuid); }
};

/// Items of one container.
struct NotifyItemList : NetMessage<MSG_NOTIFY_ITEM_LIST> {
    static constexpr i32 PLAYER_LOGIN_ITEM = 1;
    static constexpr i32 ADD_ITEM = 2;
    static constexpr i32 REFRESH_ITEM = 3;

    u32 m_contType{};                       // CONTAINER_TYPE
    std::vector<ITEM_SLOT_UUID> m_slotVec;  // for each item its slot
    std::vector<ITEM_INSTANCE> m_itemVec;
    u8 m_notifyType{};

    void fields(auto& wire) { wire(m_contType, m_slotVec, m_itemVec, m_notifyType); }
};

/// An item is new in its slot, or changed.
struct UpdateItemInstance : NetMessage<MSG_UPDATE_ITEM_INSTANCE> {
    u32 m_contType{};
    i32 m_slotNo{};
    ITEM_INSTANCE m_item;

    void fields(auto& wire) { wire(m_contType, m_slotNo, m_item); }
};

/// Slots that are empty now.
struct NotifyDeleteItem : NetMessage<MSG_NOTIFY_ITEM_DELETE> {
    u32 m_contType{};
    std::vector<i32> m_slotVec;
    std::vector<std::string> m_itemUuidVec;  // for each slot its item

    void fields(auto& wire) { wire(m_contType, m_slotVec, m_itemUuidVec); }
};

/// Moves an item to another slot of its container: so character equipment is put on.
struct RequestSwapItem : NetMessage<MSG_REQUEST_SWAP_ITEM> {
    u32 m_contType{};
    i32 m_iOriginSlot{}, m_iDestSlot{}, m_count{};

    void fields(auto& wire) { wire(m_contType, m_iOriginSlot, m_iDestSlot, m_count); }
};

/// The contents of two slots have changed places.
struct ItemSwapOk : NetMessage<MSG_ITEM_SWAP_OK> {
    u32 m_contType{};
    std::string m_itemA;
    i32 m_slotA{};
    std::string m_itemB;
    i32 m_slotB{};

    void fields(auto& wire) { wire(m_contType, m_itemA, m_slotA, m_itemB, m_slotB); }
};

/// Some pieces of one slot.
struct SaleInfo {
    i32 m_slotNo{}, m_iCount{};

    void fields(auto& wire) { wire(m_slotNo, m_iCount); }
};

/// Sells items.
struct RequestSaleItem : NetMessage<MSG_REQUEST_SALE_ITEM> {
    u32 m_contType{};
    std::vector<SaleInfo> m_saleVec;

    void fields(auto& wire) { wire(m_contType, m_saleVec); }
};

/// Sorts the bag.
struct RequestCleanUpCont : NetMessage<MSG_REQUEST_CONT_CLEANUP> {
    u32 m_contType{};

    void fields(auto& wire) { wire(m_contType); }
};

/// Uses an item: opens it, or gives it to a tank.
struct RequestUseItem : NetMessage<MSG_REQUEST_USE_ITEM> {
    u32 m_contType{};
    i32 m_iSlotNo{};
    u32 m_target{};  // template id of the tank that gets the experience, else 0
    i32 m_iCount{};

    void fields(auto& wire) { wire(m_contType, m_iSlotNo, m_target, m_iCount); }
};

/// Nothing in the client uses it.
struct NotifyUseItem : NetMessage<MSG_NOTIFY_USE_ITEM> {
    u32 m_nUserId{}, m_nTargetId{}, m_nItemId{};

    void fields(auto& wire) { wire(m_nUserId, m_nTargetId, m_nItemId); }
};

/// What was paid, or is to be paid, in one currency.
struct GoodsCoinVal {
    u32 m_coinType{};
    i32 m_value{};

    void fields(auto& wire) { wire(m_coinType, m_value); }
};

/// Turns items into others.
struct RequestConvertItem : NetMessage<MSG_REQUEST_CONVERT_ITEM> {
    u32 m_nConvertId{}, m_nConvertCnt{};
    std::vector<GoodsCoinVal> m_coinVec;  // one entry: the whole price

    void fields(auto& wire) { wire(m_nConvertId, m_nConvertCnt, m_coinVec); }
};

/// Upgrades a piece of character equipment.
struct RequestPlantEquip : NetMessage<MSG_REQUEST_EQUIP_PLANT> {
    std::string m_itemUuid;

    void fields(auto& wire) { wire(m_itemUuid); }
};

/// Enhances a piece of character equipment, which can fail.
struct RequestStrengthenEquip : NetMessage<MSG_REQUEST_EQUIP_STTH> {
    std::string m_itemUuid;

    void fields(auto& wire) { wire(m_itemUuid); }
};

/// How an upgrade or an enhancement of character equipment went.
struct NotifyEquipResult : NetMessage<MSG_NOTIFY_EQUIP_OP_RET> {
    u32 m_type{};  // ITEM_ACTION_TYPE
    u8 m_isOk{};
    u32 m_errNo{};  // system tip; 0 after a failed enhancement that was just bad luck
    std::string m_uuid;

    void fields(auto& wire) { wire(m_type, m_isOk, m_errNo, m_uuid); }
};

/// What the player was given, and for what.
struct NotifySettleAward : NetMessage<MSG_NOTIFY_SETTLE_AWARD> {
    u32 m_opType{};  // SETTLE_TYPE
    SettleAwardInfo m_info;
    u8 m_isShow{};
    PVE_Evaluation_Result m_Evaluation;

    void fields(auto& wire) { wire(m_opType, m_info, m_isShow, m_Evaluation); }
};

}  // namespace kv
