#pragma once

#include <algorithm>
#include <unordered_map>
#include <utility>
#include <vector>

namespace kv {

/// Things by their keys, where a thing may also be missing on purpose: pointers, functions, optionals.
///
/// What is stored as null keeps its key but counts as absent. Where that difference means nothing, a
/// std::unordered_map does the same with less.
template <class Key, class Value>
class HashMap {
public:
    void put(const Key& key, Value value) { m_entries.insert_or_assign(key, std::move(value)); }
    /// Null where the key has nothing.
    Value getByKey(const Key& key) const {
        const auto entry = m_entries.find(key);
        return entry == m_entries.end() ? Value{} : entry->second;
    }
    bool containsKey(const Key& key) const {
        const auto entry = m_entries.find(key);
        return entry != m_entries.end() && static_cast<bool>(entry->second);
    }
    /// Gives what it removed. An entry that holds null stays.
    Value remove(const Key& key) {
        if (!containsKey(key)) return Value{};
        return std::move(m_entries.extract(key).mapped());
    }
    bool containsValue(const Value& value) const {
        return std::ranges::any_of(m_entries, [&](const auto& entry) { return entry.second == value; });
    }

    // In one order, whichever it is.
    std::vector<Key> keys() const {
        std::vector<Key> all;
        for (const auto& [key, value] : m_entries)
            all.push_back(key);
        return all;
    }
    std::vector<Value> values() const {
        std::vector<Value> all;
        for (const auto& [key, value] : m_entries)
            all.push_back(value);
        return all;
    }

    std::size_t length() const { return m_entries.size(); }
    void clear() { m_entries.clear(); }

private:
    std::unordered_map<Key, Value> m_entries;
};

}  // namespace kv
