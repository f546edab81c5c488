#include "practice/answers/Commander.h"

#include <fmt/format.h>

#include "core/GameDefine.h"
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
const std::vector<Goods> RICH_GOODS = {
    {CONTAINER_TYPE::CT_GROCERY, 40004, 99},  {CONTAINER_TYPE::CT_GROCERY, 40001, 99},
    {CONTAINER_TYPE::CT_GROCERY, 40002, 50},  {CONTAINER_TYPE::CT_GROCERY, 40003, 20},
    {CONTAINER_TYPE::CT_GROCERY, 40010, 30},  {CONTAINER_TYPE::CT_GROCERY, 40100, 40},
    {CONTAINER_TYPE::CT_GROCERY, 54001, 3},   {CONTAINER_TYPE::CT_GROCERY, 56001, 2},
    {CONTAINER_TYPE::CT_MATERIAL, 50001, 40}, {CONTAINER_TYPE::CT_MATERIAL, 50003, 40},
    {CONTAINER_TYPE::CT_MATERIAL, 50004, 25}, {CONTAINER_TYPE::CT_MATERIAL, 50006, 12},
    {CONTAINER_TYPE::CT_TANK_SKIN, 58001, 1},
};

const std::vector<u32> STARTER_TANKS = {GameDefine::FIRST_TANK_ID};
const std::vector<u32> RICH_TANKS = {GameDefine::FIRST_TANK_ID, 100001, 100003, 100004, 100005};

TankInstance makeTank(const std::string& uuid, u32 templateId, u32 level, bool isFirst) {
    using namespace TANK_EXT_FLAG_BIT;
    return {.m_tankUuid = uuid,
            .m_tpltId = templateId,
            .m_level = level,
            .m_star = 1,
            .m_extFlag = isFirst ? u32(TEF_INIT | TEF_JOIN_BATTLE | TEF_PVP | TEF_SOLO) : 0,
            .m_power = 400 + 90 * level,
            .m_elo = 1200,
            .m_equipVec = std::vector<u32>(6),
            .m_skill_Lv1 = 1,
            .m_skill_Lv2 = 1};
}

}  // namespace

void Commander::create(const PracticePlayer& player, i32 sex, const std::string& name) {
    const bool isRich = player.name == "rich";
    const u32 level = isRich ? 32 : 1;
    constexpr u32 PORTRAITS[] = {57001, 57001, 57002};  // by SEX_TYPE
    character = {.account_oid = player.accountId,
                 .sexes = u32(sex),
                 .level = level,
                 .gmLevel = isRich ? 1U : 0U,
                 .milExp = isRich ? 68'400 : 620,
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
    tanks.clear();
    for (const u32 id : isRich ? RICH_TANKS : STARTER_TANKS)
        tanks.push_back(makeTank(fmt::format("tank-{}-{}", player.accountId, id), id, level, tanks.empty()));
    items.clear();
    for (const Goods& goods : isRich ? RICH_GOODS : STARTER_GOODS)
        items[goods.container].push_back(
            {.m_itemUuid = fmt::format("item-{}-{}", player.accountId, goods.item),
             .m_templateId = goods.item,
             .m_count = goods.count,
             .m_level = 1});
}

}  // namespace kv
