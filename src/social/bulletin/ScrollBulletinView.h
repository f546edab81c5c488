#pragma once

#include <deque>
#include <string>

#include "shell/ShellNeeds.h"
#include "theme/Labels.h"

namespace kv {

/// What the makers of the game have to say, in a strip across the top: one text after the other, each for
/// five seconds.
class ScrollBulletinView : public IBulletins {
public:
    static constexpr i64 SHOWN_FOR = 5000;

    ScrollBulletinView();
    void addBulletin(const std::string& text) override;
    void release() override;

private:
    void show(const std::string& text);
    void showNext();

    std::shared_ptr<TextLabel> txtContent;
    std::string m_text;  ///< empty while nothing is shown
    std::deque<std::string> m_waiting;
    Subscription m_timeout;
};

}  // namespace kv
