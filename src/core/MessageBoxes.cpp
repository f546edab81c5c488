/*
 * Wires the buttons of the message and ask boxes to what follows from an answer. A box gets its
 * controls from a maker in boxNeeds() and registers its clicks in the constructor; its text and
 * callbacks come later in a struct. The order differs: CallBackMessageBox closes and then runs its
 * callback, while AskBoxView runs the callback and closes last.
 */
#include "core/MessageBoxes.h"

#include <utility>

#include "core/GUITools.h"

namespace kv {

namespace {

/// The click goes no further than the button: the box may be gone afterwards.
void onClick(CModalWindow& box, const std::shared_ptr<Node>& button, std::function<void()> action) {
    box.keep(button->on(EventType::TAP, [action = std::move(action)](Event& event) {
        event.stopAtOnce();
        action();
    }));
}

void run(const std::function<void()>& callBack) {
    if (callBack) callBack();
}

}  // namespace

// The maker of a box's frame must be filled in before the first such box is made: calling an empty
// std::function throws.
BoxNeeds& boxNeeds() {
    static BoxNeeds needs;
    return needs;
}

MessageBoxView::MessageBoxView() : CModalWindow(false), m_frame(boxNeeds().makeMessageBoxFrame()) {
    showInMiddle(m_frame.layout);
    // The virtual method is looked up at the click, so a CallBackMessageBox gets its own
    // onConfirmClick.
    onClick(*this, m_frame.btnConfirm, [this] { onConfirmClick(); });
    onClick(*this, m_frame.btnCancel, [this] { onCloseClick(); });
    boxNeeds().playTipSound();
}

void CallBackMessageBox::setMessageStruct(CallBackMessageStruct message) {
    setContent(message.desc);
    m_message = std::move(message);
}

void CallBackMessageBox::onConfirmClick() {
    // A copy, because m_message may be gone with the box once closeSelf has run.
    const auto callBack = m_message.confirmCallBack;
    closeSelf();
    run(callBack);
}

AskBoxView::AskBoxView(bool isScaled) : CModalWindow(false), m_frame(boxNeeds().makeAskBoxFrame()) {
    if (isScaled) GUITools::windowScale(*this);
    add(m_frame.layout);
    springUp(m_frame.layout);
    setSize(m_frame.layout->width(), m_frame.layout->height());
    onClick(*this, m_frame.btnConfirm, [this] { confirm(); });
    onClick(*this, m_frame.btnCancel, [this] { cancel(); });
}

void AskBoxView::initByStruct(CallBackMessageStruct message) {
    setContent(message.desc);
    m_message = std::move(message);
}

// The answer may lead to the next question, which takes this box's place: then nobody hears that it closes.

void AskBoxView::confirm() {
    const auto callBack = m_message.confirmCallBack;
    confirmClick.send();
    run(callBack);
    closeSelf();
}

void AskBoxView::cancel() {
    const auto callBack = m_message.cancelCallBack;
    run(callBack);
    closeSelf();
}

}  // namespace kv
