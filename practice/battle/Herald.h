#pragma once

#include <functional>

#include "protocol/SceneMessages.h"

namespace kv::field {

/// Brings a battle's notices to those who play it.
class Herald {
public:
    /// Account 0 means everybody.
    using Mail = std::function<void(u32 accountId, const Packet& packet)>;

    explicit Herald(Mail mail) : m_mail(std::move(mail)) {}

    template <IsNetMessage M>
    void tellAll(const M& message) {
        m_mail(0, buildPacket(message));
    }
    template <IsNetMessage M>
    void tell(u32 accountId, const M& message) {
        if (accountId != 0) m_mail(accountId, buildPacket(message));
    }

    /// What moves, fires, is hit and goes is gathered for a tick, and then told at once.
    SyncSceneData scene;
    void tellScene() {
        if (!scene.m_moveVec.empty() || !scene.m_fireVec.empty() || !scene.m_hpVec.empty() ||
            !scene.m_blowUpVec.empty() || !scene.m_delVec.empty())
            tellAll(scene);
        scene = {};
    }

private:
    Mail m_mail;
};

}  // namespace kv::field
