#pragma once

#include "platform/display/Layout.h"
#include "platform/display/List.h"
#include "protocol/MailMessages.h"
#include "theme/C2DButton.h"
#include "theme/C2DScroller.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"
#include "theme/PriceFrame.h"

namespace kv {

/// A mail in the box. A tap sends OPEN_MAIL_CONTENT_VIEW with its uuid.
class EmailRender : public RowOf<MAIL_BRIEF_INFO> {
public:
    EmailRender();
    std::shared_ptr<C2DImage> imgMail;
    std::shared_ptr<TextLabel> lblTitle, lblSender;
    std::shared_ptr<NumLabel> lblTime;

protected:
    void show(const MAIL_BRIEF_INFO& brief) override;

private:
    std::string m_uuid;
};

class EmailFrame : public Layout {
public:
    EmailFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<List> lstMail;
};

/// A letter, and what is attached to it.
class EmailContentFrame : public Layout {
public:
    EmailContentFrame();
    /// Without attachments, the paper takes their place.
    void showAward(bool hasAward);

    std::shared_ptr<TextLabel> lblTitle, txtContent;
    std::shared_ptr<Node> grpLetter, grpAward, cvsAwardButton, cvsCloseButton;
    std::shared_ptr<Row> grpAwardCoin, grpAwardItem;
    std::shared_ptr<C2DButton> btnGetAward, btnClose;

private:
    std::shared_ptr<C2DImage> m_paper;
    std::shared_ptr<C2DScroller> m_scroller;
};

}  // namespace kv
