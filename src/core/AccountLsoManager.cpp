#include "core/AccountLsoManager.h"

#include "platform/base/Log.h"

namespace kv {

void AccountLsoManager::writeLocalName(const std::string& name, bool remember) {
    if (const auto result = m_store.clear(); !result) logLine("The account record stays: {}", result.error);
    set("userName", name);
    set("autowrite", remember);
}

std::string AccountLsoManager::getLocalName() const {
    return m_store.flag("autowrite").value_or(false) ? m_store.text("userName").value_or("") : "";
}

void AccountLsoManager::set(const char* field, LocalStore::Value value) {
    // The value still holds for this run.
    if (const auto result = m_store.set(field, std::move(value)); !result)
        logLine("{} will be forgotten when the game ends: {}", field, result.error);
}

}  // namespace kv
