#include "core/CommonBoxes.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/OpenedWindowManager.h"
#include "core/Send.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"

namespace kv {

CommonBoxes::CommonBoxes(Node& rootView) : m_rootView(rootView) {
    m_bus += Send::getMessage(MsgType::MESSAGE_BOX,
                              [this](const std::string& text) { show(m_message).setContent(text); });
    m_bus += Send::getMessage(MsgType::CALL_BACK_MESSAGE_BOX,
                              [this](const CallBackMessageStruct& notice) { tell(notice); });
    m_bus += Send::getMessage(MsgType::SHOW_ASK_BOX,
                              [this](const CallBackMessageStruct& question) { ask(question); });
    m_bus += Send::getMessage(MsgType::GAME_EXIT_COMFIRM,
                              [this](const std::string& question) { askToExit(question); });
    m_bus +=
        Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [this](const std::string& text) { showTip(text); });
}

void CommonBoxes::release() {
    m_bus.endAll();
    m_ignoring.end();
    m_ignoredPresses.reset();
    close(m_message);
    close(m_tip);
    closeWhatWasAsked();
}

void CommonBoxes::closeWhatWasAsked() {
    m_notices.clear();
    close(m_notice);
    close(m_question);
    close(m_exit);
}

template <class Box>
Box& CommonBoxes::show(Place<Box>& place) {
    if (!place.box) {
        place.box = std::make_shared<Box>();
        place.subscriptions += place.box->windowClose.listen([this, &place] { close(place); });
    }
    m_ignoredPresses.reset();  // a box that has come since is meant
    m_rootView.add(place.box);
    OpenedWindowManager::getInstance().addOpenWindow(place.box);
    return *place.box;
}

template <class Box>
void CommonBoxes::close(Place<Box>& place) {
    place.subscriptions.endAll();
    place.timeout.end();
    OpenedWindowManager::getInstance().removeOpenWindow(place.box);
    GUITools::releaseChild(std::exchange(place.box, nullptr));
    if (m_rootView.stage()) m_rootView.stage()->returnFocus();
}

/// The same text is read once. It leads where the latest one wants to go, if that leads anywhere.
void CommonBoxes::tell(const CallBackMessageStruct& notice) {
    const auto same = std::ranges::find(m_notices, notice.desc, &CallBackMessageStruct::desc);
    if (same == m_notices.end())
        m_notices.push_back(notice);
    else if (notice.confirmCallBack)
        same->confirmCallBack = notice.confirmCallBack;
    showNotice();
}

void CommonBoxes::tellFirst(CallBackMessageStruct notice) {
    std::erase_if(m_notices, [&](const auto& one) { return one.desc == notice.desc; });
    m_notices.push_front(std::move(notice));
    showNotice();
}

void CommonBoxes::showNotice() {
    show(m_notice).setMessageStruct({m_notices.front().desc, [this] { dismissNotice(); }});
}

/// What follows from it comes before the next one, which a new screen makes pointless.
void CommonBoxes::dismissNotice() {
    const auto callBack = std::move(m_notices.front().confirmCallBack);
    m_notices.pop_front();
    if (callBack) callBack();
    if (m_notices.empty()) return;
    showNotice();
    swallowTaps();  // a second tap was meant for the first one, too
}

void CommonBoxes::ask(const CallBackMessageStruct& question) {
    close(m_question);
    AskBoxView& box = show(m_question);
    box.initByStruct(question);
    GUITools::windowCenter(box);
}

void CommonBoxes::askToExit(const std::string& question) {
    const bool isNew = !m_exit.box;
    AskBoxView& box = show(m_exit);
    if (isNew) m_exit.subscriptions += box.confirmClick.listen([] { device().quit(); });
    box.setContent(question);
    GUITools::windowCenter(box);
}

void CommonBoxes::showTip(const std::string& text) {
    constexpr i64 SHOWN_FOR = 2000;
    show(m_tip).setContent(text);
    m_tip.timeout = clock().after(SHOWN_FOR, [this] {
        close(m_tip);
        swallowTaps();
    });
}

/// The player may just be about to tap the button of the box that has gone: what lies beneath mustn't get
/// that tap.
void CommonBoxes::swallowTaps() {
    constexpr i64 FOR = 300;
    if (!m_rootView.stage()) return;
    m_ignoredPresses = m_rootView.stage()->ignorePresses();
    m_ignoring = clock().after(FOR, [this] { m_ignoredPresses.reset(); });
}

}  // namespace kv
