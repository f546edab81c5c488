#pragma once

#include <memory>
#include <utility>
#include <vector>

namespace kv {

/// A claim on something that goes on until its owner has had enough: a listener, a timer, a tween, a request.
/// It ends when this value is destroyed, overwritten or told to. What it stood for is then never called
/// again, not even by a send that is already under way.
class [[nodiscard]] Subscription {
public:
    /// Shared with whoever does the calling, who skips and forgets what is no longer alive.
    struct Life {
        bool alive = true;
    };

    Subscription() = default;
    explicit Subscription(std::shared_ptr<Life> life) : m_life(std::move(life)) {}
    Subscription(Subscription&& other) noexcept = default;
    Subscription& operator=(Subscription&& other) noexcept {
        if (this != &other) {
            end();
            m_life = std::move(other.m_life);
        }
        return *this;
    }
    ~Subscription() { end(); }

    void end() {
        if (m_life) m_life->alive = false;
        m_life.reset();
    }
    bool isActive() const { return m_life && m_life->alive; }

private:
    std::shared_ptr<Life> m_life;
};

/// The subscriptions of one owner, which end together.
class Subscriptions {
public:
    Subscriptions& operator+=(Subscription subscription) {
        std::erase_if(m_all, [](const Subscription& one) { return !one.isActive(); });
        m_all.push_back(std::move(subscription));
        return *this;
    }
    void endAll() {
        auto ending = std::move(m_all);
        m_all.clear();
    }

private:
    std::vector<Subscription> m_all;
};

}  // namespace kv
