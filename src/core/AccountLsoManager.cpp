/*
 * Keeps a few values in a record of LocalStore, and logs a failed write instead of passing the
 * failure to the caller.
 */
#include "core/AccountLsoManager.h"

#include "platform/base/Log.h"

namespace kv {

namespace {
/// The value still holds for this run.
void tellFailure(const char* what, const FileResult& result) {
    if (!result) logLine("{} will be forgotten when the game ends: {}", what, result.error);
}
}  // namespace

void AccountLsoManager::writeLocalName(const std::string& name, bool remember) {
    tellFailure("The account", m_store.replace({{"userName", name}, {"autowrite", remember}}));
}

std::string AccountLsoManager::getLocalName() const {
    // The name is on record even when it shall not be remembered; the flag decides whether it
    // comes out.
    return m_store.flag("autowrite").value_or(false) ? m_store.text("userName").value_or("") : "";
}

void AccountLsoManager::set(const char* field, LocalStore::Value value) {
    tellFailure(field, m_store.set(field, std::move(value)));
}

}  // namespace kv
