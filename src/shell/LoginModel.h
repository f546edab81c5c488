#pragma once

#include <string>
#include <vector>

#include "protocol/CharMessages.h"

namespace kv {

/// What is known of the present login, or of the last one: nobody resets it, the next login overwrites it.
struct LoginModel {
    static LoginModel& getInstance() {
        static LoginModel model;
        return model;
    }

    // The login server: from the configuration, until the player chooses another one.
    std::string serverIP;
    i32 serverPort = 0;

    // How the player logs in.
    std::string userName, passWord;
    bool isGuestLogin = false;
    std::string timeStamp;  ///< GameTool::getLoginFormatTimestamp at the request
    std::string chName;     ///< "ios" or "android"
    std::string cpNum;      ///< the channel that the application was sold through
    i32 regionId = 0;

    // What the login server has answered.
    u32 sessionKey = 0, accId = 0;
    std::string platToken;
    std::string gateHost, chatHost;
    i32 gatePort = 0, chatPort = 0;

    /// From the gate server: the characters of the account.
    std::vector<CharPickInfo> arrCanLoginChar;
};

}  // namespace kv
