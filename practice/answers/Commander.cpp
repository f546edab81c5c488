/*
 * Fills a commander's record and works out figures from it. `create` wipes the record, then stocks
 * it through `addTank` and `addItem` from a small or a large fixed set. Items are kept per
 * container and by slot, and in the equipment container the slot also tells whether a piece is
 * worn: below `SLOT_EQUIP_CONT_MIN` it is, from there on it lies in store. `updatePower` adds up
 * power from tanks, worn pieces and research. It isn't called here, so whoever changes one of
 * these has to call it before reading `milExp` or a tank's `m_power`.
 */
#include "practice/answers/Commander.h"

#include <fmt/format.h>

#include "core/GameDefine.h"
#include "player/EquipTool.h"
#include "player/TankInstanceTool.h"
#include "player/VipTool.h"
#include "player/tables/WorshipTempletData.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

struct Goods {
    i32 container;
    u32 item;
    i32 count;
};
const std::vector<Goods> STARTER_GOODS = {{CONTAINER_TYPE::CT_GROCERY, 40004, 10},
                                          {CONTAINER_TYPE::CT_GROCERY, 54002, 1},
                                          {CONTAINER_TYPE::CT_MATERIAL, 50002, 5}};
// Rows are handed out in this order and don't merge, so the order decides the slots: the first
// 40004 lands in grocery slot 0, and its second stack, the twelfth grocery row, in slot 11.
const std::vector<Goods> RICH_GOODS = {
    {CONTAINER_TYPE::CT_GROCERY, 40004, 99},
    {CONTAINER_TYPE::CT_GROCERY, 40001, 99},
    {CONTAINER_TYPE::CT_GROCERY, 40002, 50},
    {CONTAINER_TYPE::CT_GROCERY, 40003, 20},
    {CONTAINER_TYPE::CT_GROCERY, 40100, 40},
    {CONTAINER_TYPE::CT_GROCERY, 54001, 3},
    {CONTAINER_TYPE::CT_GROCERY, 56001, 2},
    {CONTAINER_TYPE::CT_MATERIAL, 50001, 40},
    {CONTAINER_TYPE::CT_MATERIAL, 50003, 40},
    {CONTAINER_TYPE::CT_MATERIAL, 50004, 25},
    {CONTAINER_TYPE::CT_MATERIAL, 50006, 12},
    {CONTAINER_TYPE::CT_TANK_SKIN, 58001, 1},
    // tank equipment, and what better pieces are made of
    {CONTAINER_TYPE::CT_EQUIP, 51101, 4},
    {CONTAINER_TYPE::CT_EQUIP, 51102, 5},
    {CONTAINER_TYPE::CT_EQUIP, 51103, 4},
    {CONTAINER_TYPE::CT_EQUIP, 51104, 3},
    {CONTAINER_TYPE::CT_EQUIP, 51105, 2},
    {CONTAINER_TYPE::CT_EQUIP, 51106, 2},
    {CONTAINER_TYPE::CT_EQUIP, 51201, 2},
    {CONTAINER_TYPE::CT_EQUIP, 51205, 1},
    {CONTAINER_TYPE::CT_EQUIP, 51302, 1},
    {CONTAINER_TYPE::CT_EQUIP, 51901, 88},
    {CONTAINER_TYPE::CT_EQUIP, 51902, 41},
    {CONTAINER_TYPE::CT_EQUIP, 51903, 6},
    // the commander's, and what improves it
    {CONTAINER_TYPE::CT_EQUIP, 52011, 1},
    {CONTAINER_TYPE::CT_EQUIP, 52012, 1},
    {CONTAINER_TYPE::CT_EQUIP, 52013, 1},
    {CONTAINER_TYPE::CT_EQUIP, 52024, 1},
    {CONTAINER_TYPE::CT_EQUIP, 52035, 1},
    {CONTAINER_TYPE::CT_GROCERY, 53001, 64},
    {CONTAINER_TYPE::CT_GROCERY, 53002, 30},
    {CONTAINER_TYPE::CT_GROCERY, 53003, 12},
    {CONTAINER_TYPE::CT_GROCERY, 53004, 5},
    {CONTAINER_TYPE::CT_GROCERY, 40004, 12},  // a second stack, for who tidies the bag
    // to be opened, and to be sold
    {CONTAINER_TYPE::CT_GROCERY, 54003, 6},
    {CONTAINER_TYPE::CT_GROCERY, 55001, 2},
    {CONTAINER_TYPE::CT_GROCERY, 56002, 3},
};

const std::vector<u32> STARTER_TANKS = {GameDefine::FIRST_TANK_ID};
// An id must not appear twice, as a tank's uuid is made from account and template id, and
// `tankOfKind` stops at the first match.
const std::vector<u32> RICH_TANKS = {GameDefine::FIRST_TANK_ID, 100001, 100003, 100004, 100005};

}  // namespace

// Everything from before is dropped, including the counter for item uuids, which starts at 1
// again. `player.name` is the account's and decides the set; `name` is what the commander will be
// called. The prefix test minds case: "rich2" gets the large set, "Rich2" the starter one.
void Commander::create(const PracticePlayer& player, i32 sex, const std::string& name) {
    const bool isRich = player.name.starts_with("rich");
    const u32 level = isRich ? 32 : 1;
    constexpr u32 PORTRAITS[] = {57001, 57001, 57002};  // by SEX_TYPE
    *this = {};
    // This has to come before tanks and items are added, since their uuids contain `account_oid`.
    // The clamp keeps the portrait index inside the array: -1 picks entry 0, and 7 picks entry 2,
    // which is 57002.
    character = {.account_oid = player.accountId,
                 .sexes = u32(sex),
                 .level = level,
                 .gmLevel = isRich ? 1U : 0U,
                 .vipPoints = isRich ? 3000U : 0U,
                 .avatarId = PORTRAITS[std::clamp(sex, 0, 2)],
                 .thew = isRich ? 90 : 61,
                 .skill_points = 10,
                 .name = name,
                 .charUuid = fmt::format("char-{}", player.accountId)};
    currency = isRich ? CHAR_CURRENCY{.m_iCash = 36'800,
                                      .m_iGolden = 2'480'000,
                                      .m_icrystal = 900,
                                      .m_iChallenge = 1500,
                                      .m_iExpedition = 1200}
                      : CHAR_CURRENCY{.m_iCash = 100, .m_iGolden = 5000};
    // Stamina counts from this moment; left at 0, the last point would seem to have come at second
    // zero of the server's clock.
    staminaSince = serverSecond();
    if (isRich)
        research = {.nPoint = 400,
                    .nHpLv = 2,
                    .nAttackLv = 3,
                    .nCtsisLv = 1,
                    .nECtsisLv = 5,
                    .nItemCount = 36,
                    .nGiveNum = 3,
                    .nWorshipTimes = 12};
    for (const u32 id : isRich ? RICH_TANKS : STARTER_TANKS)
        addTank(id, level, 1);
    using namespace TANK_EXT_FLAG_BIT;
    // `front()` needs at least one tank, which both lists provide. Just the first tank gets these
    // flags; the others keep the default.
    tanks.front().m_extFlag = TEF_INIT | TEF_JOIN_BATTLE | TEF_PVP | TEF_SOLO;
    for (const Goods& goods : isRich ? RICH_GOODS : STARTER_GOODS)
        addItem(goods.container, goods.item, goods.count);
}

u32 Commander::vipLevel() const {
    return VipTool::getVipLevelByPoint(character.vipPoints);
}

TankInstance& Commander::addTank(u32 templateId, u32 level, u8 star) {
    // The reference points into the `tanks` vector and may dangle after the next `addTank`. There
    // is no check for a tank of the same kind, so callers ask `tankOfKind` first. `m_power` stays
    // unset until `updatePower` runs.
    return tanks.emplace_back(
        TankInstance{.m_tankUuid = fmt::format("tank-{}-{}", character.account_oid, templateId),
                     .m_tpltId = templateId,
                     .m_level = level,
                     .m_star = star,
                     .m_elo = 1200,
                     .m_equipVec = std::vector<u32>(6),
                     .m_skill_Lv1 = 1,
                     .m_skill_Lv2 = 1,
                     .m_skill_Lv3 = 1,
                     .m_skill_Lv4 = 1});
}

// The pointer leads into the `tanks` vector, so don't keep it while tanks are added or removed.
TankInstance* Commander::tankOfKind(u32 templateId) {
    const auto tank = std::ranges::find(tanks, templateId, &TankInstance::m_tpltId);
    return tank == tanks.end() ? nullptr : &*tank;
}

// Starts a new stack even if the same template is already there. Equipment is searched for a free
// slot from `SLOT_EQUIP_CONT_MIN` on, so a new piece never counts as worn.
i32 Commander::addItem(i32 container, u32 templateId, i32 count) {
    auto& slots = items[container];
    i32 slot = container == CONTAINER_TYPE::CT_EQUIP ? ITEM_SLOT_DIVIDE::SLOT_EQUIP_CONT_MIN : 0;
    // Gaps are filled first: with slots 0, 1 and 3 taken, the item goes to 2.
    while (slots.contains(slot))
        ++slot;
    // The counter is shared by the containers, so two items of a commander can't get the same
    // uuid, whatever their slots.
    slots[slot] = {.m_itemUuid = fmt::format("item-{}-{}", character.account_oid, m_nextUuid++),
                   .m_templateId = templateId,
                   .m_count = count,
                   .m_level = 1};
    return slot;
}

// A container that has never held an item gives a list without entries that still names the
// container.
NotifyItemList Commander::listItems(i32 container, u8 notifyType) const {
    NotifyItemList list{.m_contType = u32(container), .m_notifyType = notifyType};
    if (const auto slots = items.find(container); slots != items.end())
        for (const auto& [slot, item] : slots->second) {
            // Both vectors grow together in slot order, so entry n of one belongs to entry n of
            // the other.
            list.m_slotVec.push_back({slot, item.m_itemUuid});
            list.m_itemVec.push_back(item);
        }
    return list;
}

std::vector<ITEM_INSTANCE> Commander::worn() const {
    std::vector<ITEM_INSTANCE> pieces;
    if (const auto slots = items.find(CONTAINER_TYPE::CT_EQUIP); slots != items.end())
        for (const auto& [slot, item] : slots->second)
            if (slot < ITEM_SLOT_DIVIDE::SLOT_EQUIP_CONT_MIN) pieces.push_back(item);
    return pieces;
}

// `milExp` starts from 0 each time, so repeated calls give the same sum instead of piling up.
void Commander::updatePower() {
    character.milExp = 0;
    for (TankInstance& tank : tanks) {
        // The four skill levels count as one sum: a new tank has 1 + 1 + 1 + 1 = 4.
        const i32 skills = tank.m_skill_Lv1 + tank.m_skill_Lv2 + tank.m_skill_Lv3 + tank.m_skill_Lv4;
        tank.m_power = TankInstanceTool::getTankPower(tank.m_tpltId, tank.m_grade, tank.m_level, tank.m_star,
                                                      tank.m_equipVec, u32(skills));
        character.milExp += i32(tank.m_power);
    }
    for (const ITEM_INSTANCE& piece : worn())
        character.milExp += i32(EquipTool::getCharEquipPower(piece.m_templateId, u32(piece.m_upLevel)));
    // Types count from 1 and the array from 0, hence `type - 1`. A level without a row in the
    // table adds nothing. With `nHpLv` 2, for example, type 1 adds the `nPower` of its row for
    // level 2.
    for (u32 type = 1; type <= std::size(RESEARCH_LEVELS); ++type)
        if (const auto* level = WorshipTempletData::getTemplet(type, research.*RESEARCH_LEVELS[type - 1]))
            character.milExp += i32(level->nPower);
}

// Looks through the server's players one by one. Those without a commander are passed over, so an
// empty `charUuid` can't match someone who hasn't created one yet.
PracticePlayer* playerOf(const PracticeServer& server, const std::string& charUuid) {
    for (const auto& player : server.players())
        if (const Commander& commander = player->part<Commander>();
            commander.exists() && commander.character.charUuid == charUuid)
            return player.get();
    return nullptr;
}

}  // namespace kv
