#pragma once

#include <map>
#include <memory>
#include <string>
#include <typeindex>

#include "practice/PracticeLink.h"

namespace kv {

/// What the servers know of one account, for as long as the practice server runs.
class PracticePlayer {
public:
    std::string name, password;
    u32 accountId = 0;
    u32 session = 0;  ///< proves to the gate and chat servers that the login server let the player in

    /// Each feature keeps its own part of a player, made when it is first asked for:
    ///     auto& offers = player.part<StoreOffers>();
    template <class Part>
    Part& part() {
        auto& place = m_parts[typeid(Part)];
        if (!place) place = std::make_shared<Part>();
        return *static_cast<Part*>(place.get());
    }

    /// The player's links while they stand.
    std::weak_ptr<PracticeLink> gate, chat;
    /// Tells the player something on the gate link, if there is one.
    template <IsNetMessage M>
    void tell(const M& message) const {
        if (const auto link = gate.lock()) link->send(message);
    }

    void tellPacket(const Packet& packet) const {
        if (const auto link = gate.lock()) link->sendPacket(packet);
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> m_parts;
};

}  // namespace kv
