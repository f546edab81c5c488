#include "platform/io/LocalStore.h"

#include <cctype>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <zlib.h>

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

/// Tells a file that was changed by accident from a whole one. Files of the first versions don't have it.
constexpr const char* CHECKSUM = "#";

/// Text that is no valid UTF-8 is kept readable rather than refused.
std::string textOf(const json& fields) {
    return fields.dump(1, ' ', false, json::error_handler_t::replace);
}

u32 checksumOf(const json& fields) {
    const std::string text = textOf(fields);
    return u32(crc32(0, reinterpret_cast<const Bytef*>(text.data()), uInt(text.size())));
}

std::optional<LocalStore::Value> fromJson(const json& value) {
    if (value.is_boolean()) return value.get<bool>();
    if (value.is_number()) return value.get<double>();
    if (value.is_string()) return value.get<std::string>();
    return {};
}

/// Nothing for a file that is missing or damaged; a damaged one is put aside.
std::optional<LocalStore::Values> readValues(const std::string& path) {
    if (!fileLength(path)) return {};
    json fields = json::parse(readFile(path).value_or(""), nullptr, false);
    bool isWhole = fields.is_object();
    if (isWhole && fields.contains(CHECKSUM)) {
        const json noted = fields[CHECKSUM];
        fields.erase(CHECKSUM);
        isWhole = noted == checksumOf(fields);
    }
    if (!isWhole) {
        const FileResult moved = moveAside(path);
        logLine("The local store {} is damaged{}", path, moved ? "" : ", and stays: " + moved.error);
        return {};
    }
    LocalStore::Values values;
    for (const auto& [name, value] : fields.items())
        if (auto held = fromJson(value)) values.emplace(name, std::move(*held));
    return values;
}

std::string secondOf(const std::string& path) {
    return path + ".copy";
}
}  // namespace

LocalStore::LocalStore(std::string_view name)
    : m_record(open(device().facts.dataFolder + "/stores", fileName(name))) {}

FileResult LocalStore::set(std::string_view field, Value value) {
    m_record->values.insert_or_assign(std::string(field), std::move(value));
    return save(*m_record);
}

FileResult LocalStore::replace(Values values) {
    m_record->values = std::move(values);
    return save(*m_record);
}

std::shared_ptr<LocalStore::Record> LocalStore::open(const std::string& folder, const std::string& file) {
    static std::map<std::string, std::weak_ptr<Record>> openRecords;
    const std::string path = folder + "/" + file;
    auto& known = openRecords[path];
    if (auto record = known.lock()) return record;

    static_cast<void>(makePrivateFolder(folder));  // what matters is said when something is to be written
    auto record = std::make_shared<Record>();
    record->path = path;
    known = record;
    if (auto values = readValues(path)) {
        record->values = std::move(*values);
    } else if (auto copy = readValues(secondOf(path))) {
        record->values = std::move(*copy);
        static_cast<void>(save(*record));  // so that it lies there twice again
    }
    return record;
}

FileResult LocalStore::save(const Record& record) {
    json fields = json::object();
    for (const auto& [name, value] : record.values)
        std::visit([&](const auto& held) { fields[name] = held; }, value);
    fields[CHECKSUM] = checksumOf(fields);
    const std::string text = textOf(fields);
    if (auto copied = writeFile(secondOf(record.path), text, Readers::OWNER); !copied) return copied;
    return writeFile(record.path, text, Readers::OWNER);
}

}  // namespace kv
