/*
 * Keeps each player's mailbox and answers the requests to list, read, delete and empty letters.
 * post adds a letter and announces it; a mail has a brief part for the list, with its state and
 * attachment sign, and an inside with text, items and coins. The brief carries the changing state,
 * so read and pickUp alter it and send it again. tellMails fills a new box with the welcome
 * letters before it counts the unread ones.
 */
#include <algorithm>
#include <fmt/format.h>

#include "core/CTime.h"
#include "core/Language.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Post.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"

namespace kv {

// Null when there is no such letter. The pointer goes into the vector, so it holds only until a
// letter is added or removed.
Mailbox::Mail* Mailbox::find(const std::string& uuid) {
    const auto place = std::ranges::find(mails, uuid, [](const Mail& one) { return one.brief.m_strUuid; });
    return place == mails.end() ? nullptr : &*place;
}

i32 Mailbox::unread() const {
    return i32(std::ranges::count_if(
        mails, [](const Mail& one) { return one.brief.m_nMailState == u32(MAIL_STATE::MAIL_STATE_NOREAD); }));
}

void post(PracticePlayer& to, const Letter& letter) {
    Mailbox& box = to.part<Mailbox>();
    // The number only goes up, so deleting a letter doesn't free its uuid: with lastNumber at 4,
    // account 7 gets "mail-7-5" next.
    const std::string uuid = fmt::format("mail-{}-{}", to.accountId, ++box.lastNumber);
    // Letters can be dated back: daysOld 2 puts both times two days before now.
    const u32 time = serverSecond() - letter.daysOld * CTime::DAY_SECOND;
    // This becomes the attachment sign, without which pickUp refuses the letter.
    const bool bringsSomething = !letter.items.empty() || !letter.coins.empty();
    box.mails.push_back({{.m_strUuid = uuid,
                          .m_strSender = letter.sender,
                          .m_strTitle = letter.title,
                          .m_nArriveTime = time,
                          .m_nAffixSign = bringsSomething,
                          .m_nCreateTime = time},
                         {uuid, letter.text, letter.items, letter.coins}});
    to.tell(UpdateMailBriefInfo{.m_briefInfo = box.mails.back().brief});
}

namespace {

/// What everybody finds in the box at first.
void welcome(PracticePlayer& player) {
    // The place of a number in coins is its coin type, and place 0 isn't used: {0, 50, 5000} gives
    // 50 of type 1 and 5000 of type 2.
    post(player, {.sender = "",
                  .title = _("停机维护补偿"),
                  .text = _("昨晚的维护比计划多花了一个小时。给大家添麻烦了，请收下这点心意。"),
                  .coins = {0, 50, 5000},
                  .daysOld = 2});
    post(player, {.sender = _("北风呼呼"),
                  .title = _("欢迎来到前线"),
                  .text = _("新来的，听说你开铁锤？\n等你练到10级，竞技场见，输的请喝汽水。"),
                  .daysOld = 1});
    post(player, {.sender = _("军需处"),
                  .title = _("军需处的见面礼"),
                  .text = _("指挥官，军需处给您装了一箱东西，请查收。胜败乃兵家常事，补给从不缺席。"),
                  .items = {{40010, 2}, {40004, 3}},
                  .coins = {0, 20, 3000, 0, 0, 0, 60}});
}

void read(PracticeLink& link, PracticePlayer& player, const std::string& uuid) {
    Mailbox::Mail* letter = player.part<Mailbox>().find(uuid);
    if (!letter) return;
    // The content goes out first, then the brief with the new state. An unknown uuid gets no
    // answer.
    link.send(NotifyMailInsideInfo{.m_info = letter->inside});
    letter->brief.m_nMailState = MAIL_STATE::MAIL_STATE_READ;
    link.send(UpdateMailBriefInfo{.m_briefInfo = letter->brief});
}

void remove(PracticeLink& link, PracticePlayer& player, const std::string& uuid) {
    // Attachments that weren't picked up are lost with the letter. The result is 0 when nothing
    // had this uuid.
    const auto count = std::erase_if(player.part<Mailbox>().mails,
                                     [&](const auto& one) { return one.brief.m_strUuid == uuid; });
    link.send(NotifyMailOperateResult{.m_result = count > 0 ? RESULT_TYPE::RESULT_TYPE_SUCCEED : 0,
                                      .m_opType = MAIL_OPERATE::MAIL_OP_DELETE,
                                      .m_strMailUuid = uuid});
}

/// Once.
void pickUp(PracticeLink& link, PracticePlayer& player, const std::string& uuid) {
    Mailbox::Mail* letter = player.part<Mailbox>().find(uuid);
    // A missing letter and one already emptied get the same answer, a result without success.
    if (!letter || letter->brief.m_nAffixSign == 0)
        return link.send(
            NotifyMailOperateResult{.m_opType = MAIL_OPERATE::MAIL_OP_PICKUP_ITEM, .m_strMailUuid = uuid});
    Quartermaster stores(player);
    // The index is the coin type, hence the start at 1.
    for (std::size_t coin = 1; coin < letter->inside.m_coinVec.size(); ++coin)
        if (letter->inside.m_coinVec[coin] > 0)
            stores.addMoney(i32(coin), letter->inside.m_coinVec[coin], COIN_OPERATE::MAIL_PICKUP_CASH);
    for (const GiveItemStruct& item : letter->inside.m_itemVec)
        stores.addItem(item.nTemplateId, item.iCount);
    // The contents stay in the letter, so clearing this sign is what prevents a second pickup.
    // Taking them also counts as reading.
    letter->brief.m_nAffixSign = 0;
    letter->brief.m_nMailState = MAIL_STATE::MAIL_STATE_READ;
    link.send(UpdateMailBriefInfo{.m_briefInfo = letter->brief});
}

}  // namespace

void answerMails(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestMailOperate>([&](const RequestMailOperate& request) {
        switch (request.m_opType) {
            case MAIL_OPERATE::MAIL_OP_OPEN_BOX: {
                NotifyMailList list;
                // The list holds only the briefs; the text of a letter is sent when it is read.
                for (const auto& letter : player.part<Mailbox>().mails)
                    list.m_briefList.push_back(letter.brief);
                return link.send(list);
            }
            case MAIL_OPERATE::MAIL_OP_READ: return read(link, player, request.m_strUuid);
            case MAIL_OPERATE::MAIL_OP_DELETE: return remove(link, player, request.m_strUuid);
            default: return;
        }
    });
    link.on<ReuqestPickUpMailItem>(
        [&](const ReuqestPickUpMailItem& request) { pickUp(link, player, request.m_strMailUuid); });
}

/// The number of unread mails, for the red dot.
void tellMails(PracticeLink& link, PracticePlayer& player) {
    Mailbox& box = player.part<Mailbox>();
    // exchange sets the mark and returns the old one, so the welcome is posted once for a box.
    if (!std::exchange(box.hasWelcome, true)) welcome(player);
    link.send(NotifyNoReadMailCount{.m_count = box.unread()});
}

}  // namespace kv
