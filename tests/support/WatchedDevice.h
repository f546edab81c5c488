#pragma once

#include <fmt/format.h>
#include <string>
#include <vector>

#include "platform/io/Device.h"

namespace kv {

/// A device that remembers what the game has asked of it. It takes the place of the present one, with its
/// facts.
struct WatchedDevice : Device {
    int quits = 0;
    bool isKeptAwake = false;
    std::vector<std::string> pages;  ///< opened in the browser
    std::vector<std::string> extensionCalls;
    std::optional<std::vector<NetworkInterface>> interfaces;

    static std::shared_ptr<WatchedDevice> install() {
        const auto watched = std::make_shared<WatchedDevice>();
        watched->facts = device().facts;
        setDevice(watched);
        return watched;
    }

    void quit() override { ++quits; }
    void keepAwake(bool on) override { isKeptAwake = on; }
    bool openBrowser(const std::string& address) override {
        pages.push_back(address);
        return true;
    }
    std::optional<std::vector<NetworkInterface>> networkInterfaces() const override { return interfaces; }
    bool callExtension(std::string_view name, const std::vector<ExtensionValue>& values) override {
        std::string call(name);
        for (const ExtensionValue& value : values)
            call += std::visit([](const auto& one) { return fmt::format(" {}", one); }, value);
        extensionCalls.push_back(call);
        return true;
    }
};

}  // namespace kv
