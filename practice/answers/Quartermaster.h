#pragma once

#include "practice/answers/Commander.h"
#include "protocol/RewardRecords.h"

namespace kv {

/// Gives a player things and takes them, and tells the client. Every feature that hands something out or
/// wants to be paid does it here:
///
///     Quartermaster stores(player);
///     if (stores.take({.coinType = COIN_TYPE::COIN_CASH, .amount = 50}))
///         stores.award(SETTLE_TYPE::ST_OPEN_CHEST, {.m_itemVec = {{40004, 5}}});
class Quartermaster {
public:
    struct Price {
        i32 coinType{};
        i64 amount{};
        i32 reason{};  // COIN_OPERATE
        std::vector<SettleItemInfo> items = {};
    };

    explicit Quartermaster(PracticePlayer& player)
        : m_player(player), m_commander(player.part<Commander>()) {}

    /// False, and nothing is taken, when there is too little of anything.
    bool take(const Price& price);
    /// Takes an item from its slot, or some of it.
    void takeFrom(i32 container, i32 slot, i32 count);

    void addMoney(i32 coinType, i64 amount, i32 reason);
    /// An item that stands for a tank gives the tank.
    void addItem(u32 templateId, i32 count, u8 howTanksCome = NotifyGiveTank::TANK_AWARD);
    void addStamina(i32 amount);
    /// Experience of the commander, who may rise by levels.
    void addExperience(i32 amount);
    /// Experience of a tank. At the highest level that its commander's allows, it only gathers what the next
    /// one takes: false for more than that.
    bool train(TankInstance& tank, i32 exp);
    void addSkillPoints(i32 amount);
    /// What has come back on its own by now, also while the player was away: stamina, up to what the
    /// commander's level holds, and the first ten skill points.
    void recover();
    /// Who has the tank already gets its design drawings. `how` is a code of `NotifyGiveTank`.
    void addTank(u32 templateId, u8 how);
    /// Everything in the award. `howTanksCome` is a code of `NotifyGiveTank`.
    void give(const SettleAwardInfo& award, u8 howTanksCome = NotifyGiveTank::TANK_AWARD);
    /// The same, and the client shows it. `settleType` is a SETTLE_TYPE.
    void award(i32 settleType, const SettleAwardInfo& award);

    /// Nothing when the commander has no such tank.
    TankInstance* findTank(const std::string& uuid);
    /// After a change of a tank: `operation` is a TANK_INST_OP_TYPE.
    void tellTank(const TankInstance& tank, i32 operation);
    /// After a change of what the commander wears or has researched. The client celebrates it at once, so it
    /// waits for whatever is to be seen before.
    void tellPower(i64 delay = 0);
    /// After a change of an item in its slot.
    void tellItem(i32 container, i32 slot, bool isNew = false);

    i32 doneToday(u32 limitId) const;
    void countToday(u32 limitId);

private:
    i64 countOf(u32 templateId) const;
    void takeItem(u32 templateId, i64 count);

    PracticePlayer& m_player;
    Commander& m_commander;
};

/// What a gift pack holds, so many times.
SettleAwardInfo contentsOfPack(u32 presentId, i32 times = 1);

}  // namespace kv
