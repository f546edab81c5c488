#pragma once

#include <string>

#include "platform/io/LocalStore.h"

namespace kv {

/// What the device remembers of its player from one run to the next. Each value is on the disk at once.
class AccountLsoManager {
public:
    // The records in use.
    static constexpr const char* ACCOUNT = "vorlaneTank";
    static constexpr const char* LOGIN_SERVER = "vorlaneTankLoginsvr";
    static constexpr const char* SOUND = "vorlaneTankSound";

    explicit AccountLsoManager(const char* record) : m_store(record) {}

    /// Replaces all that the record holds.
    void writeLocalName(const std::string& name, bool remember);
    /// Empty when the name shall not be remembered.
    std::string getLocalName() const;

    bool muteMusic() const { return m_store.flag("muteMusic").value_or(false); }
    void setMuteMusic(bool mute) { set("muteMusic", mute); }
    bool muteSoundEffect() const { return m_store.flag("muteSoundEffect").value_or(false); }
    void setMuteSoundEffect(bool mute) { set("muteSoundEffect", mute); }

    /// The id of the server that was selected last.
    std::string loginServer() const { return m_store.text("loginServer").value_or(""); }
    void setLoginServer(const std::string& id) { set("loginServer", id); }
    /// Under this name the device logs in as a guest; empty before the first time. Whoever knows it can do so
    /// too.
    std::string uuid() const { return m_store.text("uuid").value_or(""); }
    void setUuid(const std::string& uuid) { set("uuid", uuid); }

private:
    void set(const char* field, LocalStore::Value value);

    LocalStore m_store;
};

}  // namespace kv
