#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "core/ModelBase.h"

namespace kv {

/// When a value tells its listeners.
enum class Tells { CHANGES, EACH_SET };

/// A model with values that tell by themselves what happens to them:
///
///     class CharModel : public ValueModel {
///     public:
///         Value<i32> gold{*this, CharEvent::GOLD_CHANGE};
///     };
///
///     CharModel::getInstance().gold = 5;
class ValueModel : public ModelBase {
public:
    /// Behaves like the value that it holds.
    template <class T, Tells TELLS = Tells::CHANGES>
    class Value {
    public:
        Value(ValueModel& model, const Message<>& event)
            : Value(model, [&model, event](const T&, const T&) { model.dispatchMsg(event); }) {}
        /// `tell` is called after the value has been set.
        Value(ValueModel& model, std::function<void(const T& before, const T& now)> tell)
            : m_tell(std::move(tell)) {
            model.m_forget.push_back([this] { m_value = T(); });
        }
        Value(const Value&) = delete;

        operator const T&() const { return m_value; }
        const T& get() const { return m_value; }
        Value& operator=(T value) {
            const bool isNew = value != m_value;
            const T before = std::exchange(m_value, std::move(value));
            if (isNew || TELLS == Tells::EACH_SET) m_tell(before, m_value);
            return *this;
        }
        void setSilently(T value) { m_value = std::move(value); }

    private:
        T m_value = T();
        std::function<void(const T&, const T&)> m_tell;
    };

protected:
    ValueModel() = default;
    ~ValueModel() = default;

    /// Sets all values back to what they were at first, and tells nobody.
    void forgetValues() {
        for (const auto& forget : m_forget)
            forget();
    }

private:
    std::vector<std::function<void()>> m_forget;
};

}  // namespace kv
