#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "platform/base/Subscription.h"

namespace kv {

/// Something that happens, and those who want to know.
///
/// Delivery is synchronous and in order of registration. Who joins during a send hears the next one; who
/// leaves is not called again. Listeners may send again, leave, join, or destroy the signal itself from
/// inside a call. A send allocates nothing.
template <class... Args>
class Signal {
public:
    using Listener = std::function<void(Args...)>;

    Subscription listen(Listener listener) {
        if (!m_list) m_list = std::make_shared<List>();
        if (m_list->sending == 0) m_list->dropEnded();
        auto slot = std::make_shared<Slot>();
        slot->call = std::move(listener);
        m_list->slots.push_back(slot);
        return Subscription(std::move(slot));
    }

    void send(Args... args) const {
        if (!m_list) return;
        const auto list = m_list;
        Sending guard{*list};
        const auto count = list->slots.size();
        for (std::size_t i = 0; i < count; ++i) {
            Slot* slot = list->slots[i].get();
            if (slot->alive) slot->call(args...);
        }
    }

    /// Does anybody listen?
    bool isHeard() const {
        return m_list && std::ranges::any_of(m_list->slots, [](const auto& slot) { return slot->alive; });
    }

private:
    struct Slot : Subscription::Life {
        Listener call;
    };
    struct List {
        std::vector<std::shared_ptr<Slot>> slots;
        int sending = 0;

        void dropEnded() {
            // Destroyed last: what a listener has captured may come back here.
            std::vector<std::shared_ptr<Slot>> ended;
            std::erase_if(slots, [&](std::shared_ptr<Slot>& slot) {
                if (slot->alive) return false;
                ended.push_back(std::move(slot));
                return true;
            });
        }
    };
    struct Sending {
        List& list;
        explicit Sending(List& of) : list(of) { ++list.sending; }
        ~Sending() {
            if (--list.sending == 0 && hasEnded()) list.dropEnded();
        }
        bool hasEnded() const {
            for (const auto& slot : list.slots)
                if (!slot->alive) return true;
            return false;
        }
    };

    std::shared_ptr<List> m_list;
};

}  // namespace kv
