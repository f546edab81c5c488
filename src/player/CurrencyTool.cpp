/*
 * Looks up a currency's name and picture in one table by its COIN_TYPE; a type without a row is
 * logged and gives an empty text.
 */
#include "player/CurrencyTool.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {
struct Currency {
    i32 type;
    // Points at the text instead of copying it, so the name is read when it is asked for.
    const std::string* name;
    const char* picture;
};
const Currency CURRENCIES[] = {
    {COIN_TYPE::COIN_CASH, &GameText::CURRENCY_3, ResPath::IMG_CASH},
    {COIN_TYPE::COIN_GOLDEN, &GameText::CURRENCY_1, ResPath::IMG_SILVER_COIN},
    {COIN_TYPE::COIN_GIFT, &GameText::CURRENCY_2, ResPath::IMG_CASH},
    {COIN_TYPE::COIN_HONOR, &GameText::CURRENCY_4, nullptr},
    {COIN_TYPE::COIN_CRYSTAL, &GameText::CURRENCY_7, ResPath::IMG_PVP_COIN},
    {COIN_TYPE::COIN_CHALLENGE, &GameText::CURRENCY_6, ResPath::IMG_CHALLENGE_COIN},
    {COIN_TYPE::COIN_EXPEDITION, &GameText::CURRENCY_5, ResPath::IMG_EXPEDITION_COIN},
};
}  // namespace

std::string CurrencyTool::getCoinName(i32 coinType) {
    for (const Currency& currency : CURRENCIES)
        if (currency.type == coinType) return *currency.name;
    CLog::log(fmt::format("未处理的货币类型：{}", coinType), "CurrencyTool");
    return "";
}

std::string CurrencyTool::getCoinTypeImagePath(i32 coinType) {
    // COIN_HONOR has a row but a null picture, so the search runs past it and ends in the log and
    // the empty text, like an unknown type.
    for (const Currency& currency : CURRENCIES)
        if (currency.type == coinType && currency.picture) return currency.picture;
    CLog::log(fmt::format("未处理的获取货币图标类型：{}", coinType));
    return "";
}

}  // namespace kv
