#pragma once

#include <vector>

#include "platform/base/Types.h"

// What the player is given: by a battle, a chest, a quest, a mail.

namespace kv {

/// An item that a reward names.
struct SettleItemInfo {
    u32 m_itemId{};
    i32 m_count{};

    void fields(auto& wire) { wire(m_itemId, m_count); }
};

/// An item of a mail or a battle.
struct GiveItemStruct {
    u32 nTemplateId{};
    i32 iCount{};
    u8 bBind{};
    i32 iLifeTime{};

    void fields(auto& wire) { wire(nTemplateId, iCount, bBind, iLifeTime); }
};

/// One bundle of rewards: what was gained, not what the player has now.
struct SettleAwardInfo {
    i32 m_cash{}, m_gift{}, m_golden{};
    i32 m_expVip{};     // extra experience for the VIP level
    i16 m_tokenType{};  // COIN_TYPE of the next amount
    i32 m_tokenNum{};
    std::vector<SettleItemInfo> m_itemVec;
    std::vector<SettleItemInfo> m_addItemVec;  // extra items, always listed last
    std::vector<u32> m_tankVec;
    i32 m_exp{}, m_tankExp{};
    i32 m_thew{};  // stamina

    void fields(auto& wire) {
        wire(m_cash, m_gift, m_golden, m_expVip, m_tokenType, m_tokenNum, m_itemVec, m_addItemVec, m_tankVec,
             m_exp, m_tankExp, m_thew);
    }
};

/// How well a PvE battle was fought. Nothing shows it.
struct PVE_Evaluation_Result {
    i32 m_iTotalEval{}, m_iHarmEval{}, m_iDeadEval{};

    void fields(auto& wire) { wire(m_iTotalEval, m_iHarmEval, m_iDeadEval); }
};

}  // namespace kv
