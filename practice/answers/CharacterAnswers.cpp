/*
 * Takes a connected account from the login to the home screen and also serves the debug console.
 * The client hears either of its commander or that it must create one; a creation is checked,
 * stored and answered with the new uuid. The client then enters the world with that uuid, and
 * enterWorld sends the whole state in a fixed order, with the character data at the end. The
 * commander, a part of the player, is the state that all these steps share.
 */
#include <algorithm>
#include <charconv>

#include "platform/base/Utf8.h"
#include "practice/Answers.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/RechargeAnswers.h"
#include "practice/answers/TrialBattles.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/LoginMessages.h"
#include "protocol/WorshipMessages.h"

namespace kv {

namespace {

constexpr std::size_t LONGEST_NAME = 9;

/// Nothing when the name can be given.
std::optional<u32> refusalOf(const PracticeServer& server, const std::string& name) {
    // Only the plain space is looked for, at any position in the name.
    if (name.empty() || name.find(' ') != std::string::npos) return CharCreateFail::ERR_CHARNAME_INVALID;
    // Counts UTF-16 units: nine Chinese characters of the basic plane pass, but a character
    // outside that plane counts as two.
    if (utf16Length(name) > LONGEST_NAME) return CharCreateFail::ERR_CHARNAME_LENGTH;
    const bool isTaken = std::ranges::any_of(server.players(), [&](const auto& player) {
        return player->template part<Commander>().character.name == name;
    });
    // The optional is spelled out because an error code and nullopt have no common type for the
    // conditional.
    return isTaken ? std::optional<u32>(CharCreateFail::ERR_CHARNAME_EXIST) : std::nullopt;
}

void create(PracticeLink& link, PracticePlayer& player, const RequestCharCreate& request) {
    Commander& commander = player.part<Commander>();
    if (commander.exists()) return;  // a second one would take the first one's place
    // A refusal leaves the commander untouched, so the client can ask again with another name.
    if (const auto reason = refusalOf(link.server(), request.m_name))
        return link.send(CharCreateFail{.m_reason = *reason});
    // Must come before the two messages, which read the uuid of the new character. The client has
    // to repeat that uuid to enter the world.
    commander.create(player, request.m_sexes, request.m_name);
    link.send(CharCreateOk{.m_charUuid = commander.character.charUuid});
    link.send(CharPickApprovedMessage{.m_charUuid = commander.character.charUuid});
}

void sendGarage(PracticeLink& link, const Commander& commander) {
    link.send(
        NotifyTankList{.m_tankVec = commander.tanks, .m_notifyType = NotifyTankList::PLAYER_LOGIN_TANK});
    using namespace CONTAINER_TYPE;
    // Each container goes out as a list of its own, marked as part of the login and not as newly
    // won.
    for (const i32 container : {CT_EQUIP, CT_GROCERY, CT_MATERIAL, CT_TANK_SKIN})
        link.send(commander.listItems(container, NotifyItemList::PLAYER_LOGIN_ITEM));
    // The client takes no list of portraits: they come one by one.
    if (const auto portraits = commander.items.find(CT_CLOSET); portraits != commander.items.end())
        for (const auto& [slot, portrait] : portraits->second)
            link.send(UpdateItemInstance{.m_contType = CT_CLOSET, .m_slotNo = slot, .m_item = portrait});
}

/// What was done today.
void sendLimits(PracticeLink& link, Commander& commander) {
    NotifyLimitInfo limits;
    // Both bounds are mere markers and are left out: the ids run from CLIENT_LIMIT_BEGIN + 1 to
    // CLIENT_LIMIT_END - 1.
    for (u32 id = LIMIT_ID_TYPE::CLIENT_LIMIT_BEGIN + 1; id < LIMIT_ID_TYPE::CLIENT_LIMIT_END; ++id)
        limits.m_infos.push_back({id, (*commander.limits)[id]});
    link.send(limits);
}

/// Everything about the character. Its data come last: with them the game goes home.
void enterWorld(PracticeLink& link, PracticePlayer& player, const WorldEnterMessage& request) {
    Commander& commander = player.part<Commander>();
    // Entering needs an existing commander and exactly its uuid. After a rejection nothing else is
    // sent and no timer is started.
    if (!commander.exists() || request.m_char_uuid != commander.character.charUuid)
        return link.send(WorldEnterRejected{.m_accountId = player.accountId});
    // Done before the messages, since they copy their values from the commander.
    commander.updatePower();
    link.send(WorldEnterConfirm{.m_account_oid = player.accountId});
    link.send(WorldEnterTrackConfirm{});
    sendGarage(link, commander);
    sendLimits(link, commander);
    // The timers keep references, so the link and the commander must live for as long as these can
    // fire.
    everyMorning(link, [&link, &commander] { sendLimits(link, commander); });
    // Once more at home, where the game looks whether a favour is still to be given today.
    constexpr i64 IS_HOME = 2500;
    if (link.server().options().remindsOfFavours)
        link.after(IS_HOME, [&link, &commander] { sendLimits(link, commander); });
    Quartermaster(player).addSkillPoints(0);
    link.send(NotifyFirstCharge{.m_nChargeCount = commander.hasCharged()});
    link.send(
        NotifyWorshipData{.m_notifyType = NotifyWorshipData::WORSHIP_INIT, .m_data = commander.research});
    // Whatever this sends directly still goes out ahead of the character data. New login messages
    // belong above that last send too.
    answerEntry(link, player);
    link.send(NotifyCharData{.m_charData = commander.character,
                             .m_currency = commander.currency,
                             .m_queryUrl = link.server().http().address(""),
                             .m_technoVec = commander.battles});
}

/// What a tester types in the game's debug console, to see how the client takes it.
void obey(PracticeLink& link, PracticePlayer& player, const std::string& command) {
    Commander& commander = player.part<Commander>();
    if (commander.character.gmLevel == 0) return;
    const auto space = command.find(' ');
    // Without a space, find gives npos and substr takes the whole command as the word.
    const std::string word = command.substr(0, space);
    i32 number = 0;
    // Reads a leading minus but no plus, and stops at the first character that is no digit. "item
    // 50007 3" gives 50007, while "item" or "item x" leaves 0.
    if (space != std::string::npos)
        std::from_chars(command.data() + space + 1, command.data() + command.size(), number);

    if (word == "levelup") {
        // The number is ignored: each command adds one level and leaves the experience as it is.
        ++commander.character.level;
        link.send(NotifyAddLevel{.m_nChar = player.accountId,
                                 .m_nLevel = commander.character.level,
                                 .m_type = u8(LEVEL_TYPE::LT_CHAR_LEVEL)});
        link.send(
            NotifyCharExp{.m_nExp = u32(commander.character.exp), .m_type = u8(LEVEL_TYPE::LT_CHAR_LEVEL)});
    } else if (word == "power") {
        // A negative number takes power away. The client is told the new total, not the
        // difference.
        commander.character.milExp += number;
        link.send(NotifyUpdateCharData{.m_bType = NotifyUpdateCharData::CHAR_UPDATE_POWER,
                                       .m_upData = std::to_string(commander.character.milExp)});
    } else if (word == "vip") {
        commander.character.vipPoints += u32(number);
        link.send(NotifyVipChange{.m_nPoints = commander.character.vipPoints});
    } else if (word == "charge") {
        creditRecharge(player, u32(number));
    } else if (word == "item") {
        // The number is the item's id; the amount is fixed at ten.
        Quartermaster(player).award(SETTLE_TYPE::ST_NONE, {.m_itemVec = {{u32(number), 10}}});
    } else if (word == "tip") {
        link.send(SystemErrorMessage{.m_ErrNo = number, .m_errParamVec = {player.name, "1"}});
    } else if (word == "battle") {
        tryBattle(link.server(), player, u32(number));
    } else if (word == "lost") {
        link.close();
    }
}

}  // namespace

/// The way into the world: the account's commander, or a new one.
void answerCharacter(PracticeLink& link, PracticePlayer& player) {
    const Commander& commander = player.part<Commander>();
    if (commander.exists())
        link.send(NotifyCharList{.m_list = {{commander.character, commander.character.charUuid}}});
    else
        link.send(NotifyCreateNewChar{});
    // All three are registered whether or not a commander exists, so create and enterWorld check
    // that themselves.
    link.on<RequestCharCreate>([&](const RequestCharCreate& request) { create(link, player, request); });
    link.on<WorldEnterMessage>([&](const WorldEnterMessage& request) { enterWorld(link, player, request); });
    link.on<GmCommand>([&](const GmCommand& request) { obey(link, player, request.m_command); });
}

}  // namespace kv
