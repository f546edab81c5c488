#pragma once

#include "practice/answers/Commander.h"
#include "protocol/MailMessages.h"

namespace kv {

/// A player's mails. They wait here until the player is there.
struct Mailbox {
    struct Mail {
        MAIL_BRIEF_INFO brief;
        MAIL_INSIDE_INFO inside;
    };
    std::vector<Mail> mails;
    u32 lastNumber = 0;  ///< of all letters that ever came
    bool hasWelcome = false;

    Mail* find(const std::string& uuid);
    i32 unread() const;
};

/// What a letter says and brings.
struct Letter {
    std::string sender, title, text;
    std::vector<GiveItemStruct> items = {};
    std::vector<u32> coins = {};  // by COIN_TYPE
    u32 daysOld = 0;
};

/// Puts a letter into a player's box, and tells the player. Every feature that sends something by mail does
/// it here.
void post(PracticePlayer& to, const Letter& letter);

}  // namespace kv
