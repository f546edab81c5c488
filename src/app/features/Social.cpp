/*
 * Registers the mail and ranking windows and the managers for mails and relations, and supplies
 * the shell with its chat bar and scrolling bulletin. Two subscriptions are kept: one writes
 * system tips into the chat, the other tells home that the number of unread mails has changed.
 * Mails, chat and friends are forgotten together when another character comes in.
 */
#include "app/features/Features.h"
#include "core/Send.h"
#include "shell/ShellNeeds.h"
#include "shell/home/HomeNeeds.h"
#include "social/bulletin/ScrollBulletinView.h"
#include "social/chat/ChatModel.h"
#include "social/chat/ChatProxy.h"
#include "social/friend/BuddyModel.h"
#include "social/friend/RelationManager.h"
#include "social/friend/RelationModel.h"
#include "social/mail/MailManager.h"
#include "social/mail/MailModel.h"
#include "social/mail/MailView.h"
#include "social/rank/CharPopularView.h"
#include "social/rank/CharRankView.h"
#include "social/rank/PvpRankView.h"
#include "social/rank/RankEntranceView.h"
#include "social/rank/TankTopRankView.h"

namespace kv {

namespace {

/// The same character finds its mails and lines again after a lost connection; another one finds nothing.
void forget() {
    MailModel::getInstance().reset();
    // The count is cleared by a call of its own. Otherwise a new character without mail would
    // inherit the old number, since no notice would come to correct it.
    MailModel::getInstance().setUnreadMailNum(0);  // which the server tells only when there are some
    ChatModel::getInstance().reset();
    RelationModel::getInstance().reset();
    BuddyModel::getInstance().reset();
}

}  // namespace

void plugInSocial(Feature& feature) {
    feature.window<MailView>(WindowId::UI_MAIL);
    feature.window<MailContentView>(WindowId::UI_MAIL_CONTENT);
    feature.window<PvpRankView>(WindowId::UI_PVP_RANK);
    feature.window<RankEntranceView>(WindowId::UI_RANK_ENTRANCE);
    feature.window<CharRankView>(WindowId::UI_CHAR_RANK);
    feature.window<TankTopRankView>(WindowId::UI_TANKTOP_RANK);
    feature.window<CharPopularView>(WindowId::UI_CHAR_POPULAR);

    feature.manager<MailManager>();
    feature.manager<RelationManager>();
    // Registered as onAnotherCharacter and not as onReset, which is what lets a reconnecting
    // character keep its data.
    feature.onAnotherCharacter(forget);

    shellNeeds().makeChatBar = &makeChatBar;
    shellNeeds().makeScrollBulletinView = [] { return std::make_shared<ScrollBulletinView>(); };
    // The sender in core knows just the message type; this listener is what brings the text into
    // the chat.
    feature.keep(Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_CHAT, [](const std::string& text) {
        ChatModel::getInstance().appendSystemChat(text);
    }));

    // Home pulls the answer through this slot, and the subscription below tells it when to ask
    // again. The two belong together.
    homeNeeds().hasUnreadMail = [] { return MailModel::getInstance().unreadMailNum() > 0; };
    feature.keep(MailModel::getInstance().getMessage(MailEvent::UNREAD_MAIL_NUM_CHANGE,
                                                     [] { homeNeeds().changed.send(); }));
}

}  // namespace kv
