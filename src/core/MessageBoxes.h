#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/Label.h"

namespace kv {

/// The controls of a box. The theme lays them out.
struct BoxFrame {
    std::shared_ptr<Node> layout;
    std::shared_ptr<Label> txtContent;
    std::shared_ptr<Label> lblConfirm;
    std::shared_ptr<Node> btnConfirm;
    std::shared_ptr<Node> btnCancel;  // the close button of a message box
};

/// What the boxes need from above: the application fills it in.
struct BoxNeeds {
    std::function<BoxFrame()> makeMessageBoxFrame;
    std::function<BoxFrame()> makeAskBoxFrame;
    std::function<void()> playTipSound = [] {};
};
BoxNeeds& boxNeeds();

/// A question or notice, and what follows from the answer. An answer may follow without anything.
struct CallBackMessageStruct {
    std::string desc;
    std::function<void()> confirmCallBack;
    std::function<void()> cancelCallBack = {};
};

/// A text with a button that confirms and one that closes. Both do the same here.
class MessageBoxView : public CModalWindow, public IBack, public IEnter {
public:
    MessageBoxView();

    void setContent(const std::string& text) { m_frame.txtContent->setText(text); }
    void setConfirmButtonLabel(const std::string& text) { m_frame.lblConfirm->setText(text); }
    void back() override { closeSelf(); }
    void enter() override { onConfirmClick(); }

protected:
    virtual void onConfirmClick() { closeSelf(); }
    virtual void onCloseClick() { closeSelf(); }

private:
    BoxFrame m_frame;
};

/// A notice that something follows from, however the player dismisses it.
class CallBackMessageBox : public MessageBoxView {
public:
    void setMessageStruct(CallBackMessageStruct message);

protected:
    void onConfirmClick() override;
    void onCloseClick() override { onConfirmClick(); }

private:
    CallBackMessageStruct m_message;
};

/// A question with two answers.
class AskBoxView : public CModalWindow, public IBack, public IEnter {
public:
    /// One that lies in a scaled view isn't scaled itself. Its owner gives it its place.
    explicit AskBoxView(bool isScaled = true);

    void initByStruct(CallBackMessageStruct message);
    void setContent(const std::string& text) { m_frame.txtContent->setText(text); }
    /// Closes without an answer.
    void back() override { closeSelf(); }
    void enter() override { confirm(); }

    /// Sent before anything else follows from the answer.
    Signal<> confirmClick;

private:
    void confirm();
    void cancel();

    BoxFrame m_frame;
    CallBackMessageStruct m_message;
};

}  // namespace kv
