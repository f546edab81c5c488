#pragma once

#include <deque>

#include "core/MessageBoxes.h"

namespace kv {

/// Shows the boxes that anybody can ask for on the bus, on top of all that lies in the root view, which owns
/// it: notices, questions, tips that go by themselves, and whether to leave the game. There is one of each
/// kind at a time. Notices that something follows from wait for each other, so that none loses its way on.
class CommonBoxes {
public:
    explicit CommonBoxes(Node& rootView);
    ~CommonBoxes() { release(); }
    /// Closes what is open; nothing follows from it.
    void release();
    /// A notice that comes before all others.
    void tellFirst(CallBackMessageStruct notice);
    /// The screen has gone on which they were asked: nobody waits for the answers.
    void closeWhatWasAsked();

private:
    template <class Box>
    struct Place {
        std::shared_ptr<Box> box;
        Subscriptions subscriptions;
        Subscription timeout;
    };

    /// The box that is shown there, or a new one, on top.
    template <class Box>
    Box& show(Place<Box>& place);
    template <class Box>
    void close(Place<Box>& place);

    void tell(const CallBackMessageStruct& notice);
    void showNotice();
    void dismissNotice();
    void ask(const CallBackMessageStruct& question);
    void askToExit(const std::string& question);
    void showTip(const std::string& text);
    void swallowTaps();

    Node& m_rootView;
    Place<MessageBoxView> m_message, m_tip;
    Place<CallBackMessageBox> m_notice;
    std::deque<CallBackMessageStruct> m_notices;  ///< the first one is shown
    Place<AskBoxView> m_question, m_exit;
    std::shared_ptr<const void> m_ignoredPresses;  // while they are
    Subscription m_ignoring;
    Subscriptions m_bus;
};

}  // namespace kv
