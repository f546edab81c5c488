#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "player/PendingAnswer.h"
#include "progress/sign_in/SigninTool.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

/// States: Get (a VIP level that the player lacks gets it twice), More (the player gets it twice) and Base.
class QianDaoItemFrame : public Layout {
public:
    QianDaoItemFrame();
    std::shared_ptr<C2DButton> btnClose, btnGetAward, btnGoVip;
    std::shared_ptr<C2DImage> imgRays;
    std::shared_ptr<BagItemNumFrame> csvItem, csvItem2;
    std::shared_ptr<TextLabel> lblDoubleVip;
};

/// The reward of the day to sign. It signs in by opening, unless a higher VIP level would bring more: then
/// the player chooses.
class SigninAwardInfoView : public CModalWindow, public IBack {
public:
    explicit SigninAwardInfoView(const SigninTemplate& day);
    void back() override { closeSelf(); }

private:
    void showExtra(const std::string& text, const SigninTemplate& day);
    void letChoose();

    std::shared_ptr<QianDaoItemFrame> m_frame = std::make_shared<QianDaoItemFrame>();
    BagItemNumFrameProxy m_award{m_frame->csvItem}, m_extra{m_frame->csvItem2};
    PendingAnswer m_signing;
};

class QianDaoTipsFrame : public Layout {
public:
    QianDaoTipsFrame();
    std::shared_ptr<BagItemFrame> cvsItem;
    std::shared_ptr<TextLabel> lblItemname, lblSigninday;
    std::shared_ptr<ReadingText> txtAwardDesc;
};

/// Tells about the reward of any other day. Any touch closes it.
class SigninAwardTipView : public CModalWindow, public IBack {
public:
    explicit SigninAwardTipView(const SigninTemplate& day);
    void back() override { closeSelf(); }

private:
    void stopMouseDown(Event& event) override;

    std::shared_ptr<QianDaoTipsFrame> m_frame = std::make_shared<QianDaoTipsFrame>();
    BagItemFrameProxy m_award{m_frame->cvsItem};
};

class QianDaoRuleFrame : public Layout {
public:
    QianDaoRuleFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<ReadingText> txtContent;
};

/// The rules of the calendar.
class SigninRuleView : public CModalWindow, public IBack {
public:
    SigninRuleView();
    void back() override { closeSelf(); }

private:
    std::shared_ptr<QianDaoRuleFrame> m_frame = std::make_shared<QianDaoRuleFrame>();
};

}  // namespace kv
