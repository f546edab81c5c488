#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "net/NetMsg.h"

namespace kv {

/// The game's link without a server: tests see what was sent, and say what comes back.
///
///     FakeLink link;
///     drive.tap("btnBuy");
///     EXPECT_EQ(link.sent<RequestStorePurchase>()->m_itemPos, 3);
///     link.tell(NotifyStoreError{.m_errorNo = NotifyStoreError::ITEM_SOLDOUT});
class FakeLink {
public:
    FakeLink() { NetMsg::connect = m_link; }
    ~FakeLink() {
        if (NetMsg::connect == m_link) NetMsg::connect.reset();
    }
    FakeLink(const FakeLink&) = delete;
    FakeLink& operator=(const FakeLink&) = delete;

    /// While this is false, sends fail.
    void setUp(bool isUp) { m_link->isUp = isUp; }

    /// The oldest message of this class that was sent and not asked for yet.
    template <IsNetMessage M>
    std::optional<M> sent() {
        for (auto packet = m_link->packets.begin(); packet != m_link->packets.end(); ++packet) {
            if (packetType(*packet) != M::THIS_MSG_TYPE) continue;
            M message;
            WireReader reader(packetBody(*packet));
            if (!readFromStream(reader, message)) return std::nullopt;
            m_link->packets.erase(packet);
            return message;
        }
        return std::nullopt;
    }
    /// The types of all messages that were sent and not asked for yet.
    std::vector<u16> sentTypes() const {
        std::vector<u16> types;
        for (const Packet& packet : m_link->packets)
            types.push_back(packetType(packet));
        return types;
    }

    /// A message from the server. True when somebody handled it.
    template <IsNetMessage M>
    bool tell(const M& message) {
        return m_link->tell(buildPacket(message));
    }

private:
    struct Link : CNetConnection {
        Link() : CNetConnection(GATE_SERVER) {}
        bool send(const Packet& packet) override {
            if (isUp) packets.push_back(packet);
            return isUp;
        }
        bool tell(const Packet& packet) {
            isHandled = true;
            setUnhandleNetMsgCallBack([this](u16) { isHandled = false; });
            dispatch(packet);
            return isHandled;
        }

        bool isUp = true, isHandled = true;
        std::vector<Packet> packets;
    };

    std::shared_ptr<Link> m_link = std::make_shared<Link>();
};

}  // namespace kv
