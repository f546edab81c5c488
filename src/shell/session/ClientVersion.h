#pragma once

#include "protocol/LoginMessages.h"

namespace kv {

/// The first thing that login and gate server want to know.
inline RequestProtocolVersion clientVersion() {
    return {.m_auth_ver = PROTOCOL_VERSION::QR_AUTH_NET_VERSION,
            .m_gate_ver = PROTOCOL_VERSION::QR_GAME_NET_VERSION,
            .m_game_ver = PROTOCOL_VERSION::QR_MGMT_NET_VERSION,
            .m_client_ver = "1.0.1.8480"};
}

}  // namespace kv
