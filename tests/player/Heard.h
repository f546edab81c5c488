#pragma once

#include <fmt/format.h>
#include <string>
#include <vector>

#include "core/Dispatcher.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"

namespace kv {

/// Writes down what models and the bus tell, in order: the name, and what comes with it where that is a
/// number, a text or a few of them.
class Heard {
public:
    /// `channel` is a model, or anything else with `getMessage`.
    template <class... Payload>
    void listenTo(auto& channel, const Message<Payload>&... message) {
        (listen(channel, message), ...);
    }

    /// What was heard since the last call, joined by ", ".
    std::string take() {
        std::string all;
        for (const std::string& line : m_lines)
            all += (all.empty() ? "" : ", ") + line;
        m_lines.clear();
        return all;
    }

private:
    template <class Payload>
    void listen(auto& channel, const Message<Payload>& message) {
        const std::string name = message.type;
        if constexpr (std::is_void_v<Payload>)
            m_listening += channel.getMessage(message, [=, this] { m_lines.push_back(name); });
        else
            m_listening += channel.getMessage(
                message, [=, this](const Payload& payload) { m_lines.push_back(name + text(payload)); });
    }

    static std::string text(const auto&) { return {}; }
    static std::string text(const std::string& value) { return " " + value; }
    static std::string text(u32 value) { return fmt::format(" {}", value); }
    static std::string text(i32 value) { return fmt::format(" {}", value); }
    static std::string text(bool value) { return value ? " true" : " false"; }
    template <class T>
    static std::string text(const std::optional<T>& value) {
        return value ? " with it" : " alone";
    }
    template <class T>
    static std::string text(const std::vector<T>& values) {
        std::string all;
        for (const T& value : values)
            all += text(value);
        return all;
    }
    static std::string text(const PackageItemUpdate& update) { return text(update.slotList); }
    static std::string text(const SkillUpdateStruct& update) {
        return text(update.tankUuid) + text(update.skillIndex);
    }
    static std::string text(const EquipUpdateStruct& update) {
        return text(update.tankUuid) + text(update.equipSlot);
    }

    std::vector<std::string> m_lines;
    Subscriptions m_listening;
};

}  // namespace kv
