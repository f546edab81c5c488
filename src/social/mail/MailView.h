#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "social/mail/MailFrames.h"

namespace kv {

/// The mailbox. It asks for its mails when it opens, and is empty until they come.
class MailView : public CModalWindow, public IBack {
public:
    MailView();
    void back() override { closeSelf(); }

private:
    void showMails();

    std::shared_ptr<EmailFrame> m_frame = std::make_shared<EmailFrame>();
};

/// One mail, which the server may still have to send. What is attached is taken at once, and comes with the
/// server's own notices.
class MailContentView : public CModalWindow, public IBack {
public:
    explicit MailContentView(const std::string& uuid);
    void back() override { closeSelf(); }

private:
    void showMail();
    void showAttachments(const MAIL_INSIDE_INFO& mail);
    void takeAttachments();

    std::string m_uuid;
    std::optional<MAIL_BRIEF_INFO> m_brief;
    std::shared_ptr<EmailContentFrame> m_frame = std::make_shared<EmailContentFrame>();
};

}  // namespace kv
