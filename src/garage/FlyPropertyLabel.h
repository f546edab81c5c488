#pragma once

#include <deque>

#include "platform/display/Label.h"

namespace kv {

/// A gain that rises over what has gained, and then is gone by itself.
class FlyPropertyLabel : public Label {
public:
    static constexpr u32 GREEN = 0x00ff00;

    void initLabel(const std::string& text, u32 fontSize = 48, u32 colour = GREEN);
    void doFly();
    void release() override;

private:
    Subscription m_move;
};

/// Lets texts rise from one place, one every half second. New ones take the place of those that still wait.
class FlyingTexts {
public:
    FlyingTexts(std::weak_ptr<Node> over, Point from) : m_over(std::move(over)), m_from(from) {}
    void show(std::deque<std::string> texts);

private:
    void showNext();

    std::weak_ptr<Node> m_over;
    Point m_from;
    std::deque<std::string> m_waiting;
    Subscription m_next;
};

}  // namespace kv
