#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "platform/io/Files.h"

namespace kv {

/// A named record of small values that outlasts the run, such as the player's settings.
///
/// Every change is on the disk when the call returns, whole or not at all. All stores of one name see the
/// same values.
///
/// Some of it can't be had again: a guest's commander belongs to whoever knows the name that is kept here. So
/// only the user may read it, and each record lies there twice: when one file is damaged, the other counts. A
/// file that can't be read is logged and put aside, never written over.
class LocalStore {
public:
    using Value = std::variant<bool, double, std::string>;

    explicit LocalStore(std::string_view name);

    bool isEmpty() const { return m_record->values.empty(); }
    // Nothing when the field was never written, or holds another kind of value.
    std::optional<std::string> text(std::string_view field) const { return get<std::string>(field); }
    std::optional<bool> flag(std::string_view field) const { return get<bool>(field); }
    std::optional<double> number(std::string_view field) const { return get<double>(field); }

    // When the device refuses, the value still holds for this run.
    FileResult set(std::string_view field, Value value);
    using Values = std::map<std::string, Value, std::less<>>;
    /// All that the record holds from now on, in one step.
    FileResult replace(Values values);
    FileResult clear() { return replace({}); }

private:
    struct Record {
        std::string path;
        Values values;
    };

    template <class T>
    std::optional<T> get(std::string_view field) const {
        const auto found = m_record->values.find(field);
        if (found == m_record->values.end()) return {};
        const T* value = std::get_if<T>(&found->second);
        return value ? std::optional<T>(*value) : std::nullopt;
    }
    static std::shared_ptr<Record> open(const std::string& folder, const std::string& file);
    static FileResult save(const Record& record);

    std::shared_ptr<Record> m_record;
};

}  // namespace kv
