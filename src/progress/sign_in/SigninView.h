#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "progress/sign_in/SigninTool.h"
#include "theme/C2DButton.h"

namespace kv {

/// A day of the calendar. States: SIGNIN_HAVENOT, SIGNIN_HAVE (signed) and SIGNIN_TODAY (to be signed now).
class QianDaoRender : public Layout {
public:
    QianDaoRender();
    std::shared_ptr<BagItemNumFrame> csvItem;
    std::shared_ptr<Node> grpVipDb;
    std::shared_ptr<C2DImage> imgVipDoubleBg, imgGeted, imgTip, imgLight;
    std::shared_ptr<TextLabel> lblVipDouble;
};

/// A day in the list. A tap asks the calendar to sign in, or to tell about the reward. Without a day the cell
/// is empty, and deaf.
class QianDaoItemRender : public RowOf<const SigninTemplate*> {
public:
    QianDaoItemRender();
    /// The day has just been signed: the check mark falls on it.
    void stamp();

    std::shared_ptr<QianDaoRender> frmItem;

protected:
    void show(const SigninTemplate* const& day) override;

private:
    void showState(const char* state);
    void choose() const;

    const SigninTemplate* m_day = nullptr;
    std::optional<BagItemNumFrameProxy> m_award;
    Subscription m_breathing, m_falling;
};

class QianDaoFrame : public Layout {
public:
    QianDaoFrame();
    std::shared_ptr<Picture> imgBg;
    std::shared_ptr<C2DImage> imgMechanic;
    std::shared_ptr<Label> lblTitle, lblTotalSignin;
    std::shared_ptr<List> lstSignin;
    std::shared_ptr<C2DButton> btnDesc, btnClose;
};

/// The sign-in calendar: what each sign-in of this month brings, and how many there have been.
class SigninView : public CModalWindow, public IBack {
public:
    SigninView();
    void back() override { closeSelf(); }

private:
    void onOpen() override;
    void landDays();
    void listenToControls();
    void refresh();

    std::shared_ptr<QianDaoFrame> m_frame = std::make_shared<QianDaoFrame>();
    SigninMonth m_month;  // stays while the window is open
};

}  // namespace kv
