#include "platform/io/LocalStore.h"

#include <cctype>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "platform/base/Log.h"
#include "platform/io/Device.h"

namespace kv {

using nlohmann::json;

namespace {
/// One file for each name, whatever characters are in it.
std::string fileName(std::string_view name) {
    std::string safe;
    for (const char c : name) {
        const auto byte = static_cast<unsigned char>(c);
        safe += std::isalnum(byte) || c == '-' || c == '_' ? std::string(1, c) : fmt::format("%{:02x}", byte);
    }
    return safe + ".json";
}

std::optional<LocalStore::Value> fromJson(const json& value) {
    if (value.is_boolean()) return value.get<bool>();
    if (value.is_number()) return value.get<double>();
    if (value.is_string()) return value.get<std::string>();
    return {};
}
}  // namespace

LocalStore::LocalStore(std::string_view name)
    : m_record(open(device().facts.dataFolder + "/stores/" + fileName(name))) {}

FileResult LocalStore::set(std::string_view field, Value value) {
    m_record->values.insert_or_assign(std::string(field), std::move(value));
    return save();
}

FileResult LocalStore::clear() {
    m_record->values.clear();
    return save();
}

std::shared_ptr<LocalStore::Record> LocalStore::open(const std::string& path) {
    static std::map<std::string, std::weak_ptr<Record>> openRecords;
    auto& known = openRecords[path];
    if (auto record = known.lock()) return record;

    auto record = std::make_shared<Record>();
    record->path = path;
    known = record;
    const auto content = readFile(path);
    if (!content) return record;
    const json fields = json::parse(*content, nullptr, false);
    if (!fields.is_object()) {
        logLine("The local store {} is damaged; it starts empty", path);
        return record;
    }
    for (const auto& [name, value] : fields.items())
        if (auto held = fromJson(value)) record->values.emplace(name, std::move(*held));
    return record;
}

FileResult LocalStore::save() const {
    json fields = json::object();
    for (const auto& [name, value] : m_record->values)
        std::visit([&](const auto& held) { fields[name] = held; }, value);
    // Text that is no valid UTF-8 is kept readable rather than refused.
    return writeFile(m_record->path, fields.dump(1, ' ', false, json::error_handler_t::replace));
}

}  // namespace kv
