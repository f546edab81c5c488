#pragma once

#include <map>
#include <memory>
#include <vector>

#include "net/UINT64.h"

namespace kv {

/// The objects of one kind that are on the field, as the server last described them, in the order of their
/// ids.
///
/// A record can be looked at until its object leaves, or its id is given anew. Who does something that may
/// end it meanwhile (it tells listeners) holds the pointer.
template <class Record>
class FieldRecords {
public:
    using Ptr = std::shared_ptr<Record>;

    Ptr find(const UINT64& id) const {
        const auto entry = m_records.find(id);
        return entry == m_records.end() ? nullptr : entry->second;
    }
    /// Takes the place of one with the same id.
    Ptr put(const UINT64& id, const Record& record) {
        return m_records.insert_or_assign(id, std::make_shared<Record>(record)).first->second;
    }
    /// Null when there is none.
    Ptr take(const UINT64& id) {
        auto entry = m_records.extract(id);
        return entry ? std::move(entry.mapped()) : nullptr;
    }
    void clear() { m_records.clear(); }

    std::vector<const Record*> all() const {
        return allThat([](const Record&) { return true; });
    }
    std::vector<const Record*> allThat(auto isWanted) const {
        std::vector<const Record*> some;
        for (const auto& [id, record] : m_records)
            if (isWanted(*record)) some.push_back(record.get());
        return some;
    }

private:
    std::map<UINT64, Ptr> m_records;
};

}  // namespace kv
