/*
 * Shows the mailbox and a single mail, both fed by MailModel. MailView asks for the box and
 * redraws its list from the model when a message tells of a change; a message with a uuid makes it
 * open the window for that mail. MailContentView has the model fetch the text, shows it once it
 * matches its own uuid, and lets the player take what is attached. Both windows register their
 * listeners before they ask, since the answer is shown only from there.
 */
#include "social/mail/MailView.h"

#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/SmallMotions.h"
#include "player/CurrencyTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "social/mail/MailModel.h"
#include "social/mail/MailTool.h"
#include "theme/Celebration.h"

namespace kv {

MailView::MailView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this](Event& event) {
        event.stop();
        closeSelf();
    }));
    MailModel& model = MailModel::getInstance();
    // These three messages lead to the same full redraw. What they carry is ignored, so the model
    // has to be up to date before it sends them.
    keep(model.getMessage(MailEvent::MAIL_LIST_UPDATE, [this] { showMails(); }));
    keep(model.getMessage(MailEvent::MAIL_BRIEFT_UPDATE, [this] { showMails(); }));
    keep(model.getMessage(MailEvent::MAIL_DELETE, [this] { showMails(); }));
    keep(Send::getMessage(MsgType::OPEN_MAIL_CONTENT_VIEW, [](const std::string& uuid) {
        CWindowManager::getInstance().openWindow(WindowId::UI_MAIL_CONTENT, uuid);
    }));
    MailTool::reqMailOperate(MAIL_OPERATE::MAIL_OP_OPEN_BOX);
}

void MailView::showMails() {
    m_frame->lstMail->setItems(MailModel::getInstance().getMailListByType(MailModel::MAIL_ALL));
}

MailContentView::MailContentView(const std::string& uuid) : CModalWindow(false), m_uuid(uuid) {
    setName("mail");
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnGetAward->on(EventType::TAP, [this](Event& event) {
        event.stop();
        takeAttachments();
    }));
    MailModel& model = MailModel::getInstance();
    keep(model.getMessage(MailEvent::MAIL_DETAIL_UPDATE, [this] { showMail(); }));
    // The list knows the title: the window isn't empty until the rest comes.
    if (const auto brief = model.getMailBriefById(uuid)) m_frame->lblTitle->setText(brief->m_strTitle);
    // Comes last because MAIL_DETAIL_UPDATE may be sent within this call, and showMail has to be
    // listening by then.
    model.setReadMailId(uuid);
}

void MailContentView::showMail() {
    const MailModel& model = MailModel::getInstance();
    const auto& mail = model.mailDetail();
    const auto brief = model.getMailBriefById(m_uuid);
    // A text that comes late may belong to the mail that was open before.
    if (!mail || !brief || mail->m_strUuid != m_uuid) return;
    // Until this is set, takeAttachments returns at once, so nothing can be taken before the text
    // is shown.
    m_brief = brief;
    m_frame->lblTitle->setText(brief->m_strTitle);
    m_frame->txtContent->setText(mail->m_strText);
    m_frame->showAward(brief->m_nAffixSign != 0);
    showAttachments(*mail);
    constexpr Point OUT_OF_THE_ENVELOPE{0, 462};
    m_frame->grpLetter->setVisible(true);
    comeIn({m_frame->grpLetter}, OUT_OF_THE_ENVELOPE);
    comeIn({m_frame->grpAward});
}

void MailContentView::showAttachments(const MAIL_INSIDE_INFO& mail) {
    const auto show = [](const std::shared_ptr<Row>& row, const std::string& icon, i64 amount) {
        constexpr f64 ICON_SIZE = 54, NUMBER_SIZE = 32;
        const auto price = std::make_shared<PriceFrame>();
        price->imgCoinType->setSize(ICON_SIZE, ICON_SIZE);
        price->imgCoinType->setSource(icon);
        price->lblPrice->setFontSize(NUMBER_SIZE);
        price->lblPrice->setText(std::to_string(amount));
        row->add(price);
    };
    // showMail runs for each detail update, so the entries of an earlier run have to go or they
    // would stand there twice.
    m_frame->grpAwardCoin->removeAll();
    m_frame->grpAwardItem->removeAll();
    // The index is the coin type. Both bounds are needed: with 3 entries in the vector the last
    // index read is 2, even if COIN_MAX is higher, and entries from COIN_MAX on are ignored.
    for (std::size_t coin = COIN_TYPE::COIN_NONE + 1;
         coin < mail.m_coinVec.size() && coin < COIN_TYPE::COIN_MAX; ++coin)
        if (mail.m_coinVec[coin] != 0)
            show(m_frame->grpAwardCoin, CurrencyTool::getCoinTypeImagePath(i32(coin)), mail.m_coinVec[coin]);
    // An item whose template isn't in the table has no icon to show and is left out.
    for (const GiveItemStruct& item : mail.m_itemVec)
        if (const auto* known = ItemTempletData::getTemplet(item.nTemplateId))
            show(m_frame->grpAwardItem, ResPath::ITEM_ICON_PATH + known->szIconPath1, item.iCount);
}

void MailContentView::takeAttachments() {
    if (!m_brief || m_brief->m_nAffixSign == 0) return;
    // If this returns false, nothing flies and the window stays open.
    if (!sendAndWait(ReuqestPickUpMailItem{.m_strMailUuid = m_uuid},
                     {MSG_NOTIFY_UPDATE_MAIL_INFO, MSG_NOTIFY_MAIL_OP_RET}))
        return;
    // What is scrolled away would come from beside the letter.
    const auto isSeen = [](const std::shared_ptr<Node>& entry) {
        // An entry counts when some part of it lies within the view's width. With the row scrolled
        // to x = -100, an entry at 0 that is 80 wide ends at -20 and is left out; one at 60 ends
        // at 40 and counts.
        const Node &row = *entry->parent(), &view = *row.parent();
        return row.x() + entry->x() + entry->width() > 0 && row.x() + entry->x() < view.width();
    };
    Rewards rewards;
    for (const auto& row : {m_frame->grpAwardCoin, m_frame->grpAwardItem})
        std::ranges::copy_if(row->children(), std::back_inserter(rewards), isSeen);
    // The notice must name this mail and say that nothing is attached any more. The uuid is copied
    // into the condition, which therefore doesn't need this window after closeSelf.
    flyOnce<UpdateMailBriefInfo>(
        [uuid = m_uuid](const UpdateMailBriefInfo& notice) {
            return notice.m_briefInfo.m_strUuid == uuid && notice.m_briefInfo.m_nAffixSign == 0;
        },
        rewards);
    closeSelf();
}

}  // namespace kv
