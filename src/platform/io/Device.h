#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/base/Signal.h"
#include "platform/base/Types.h"
#include "platform/io/BillingStore.h"
#include "platform/io/ProductStore.h"

namespace kv {

struct NetworkInterface {
    std::string name;
    std::string displayName;
    bool isActive;
};

/// What a memory report shows, in bytes.
struct MemoryFigures {
    i64 freeInHeap;
    i64 total;
    i64 ofProcess;
};

/// What the device says about itself and the application that runs on it. Options and tests may write here.
struct DeviceFacts {
    /// "Linux" in it means an Android phone to the game, "iPhone" an iPhone, anything else a desktop.
    std::string systemText = "Desktop";
    /// The device in plain ASCII, in more words: it goes into identities that must differ between devices.
    std::string capabilities = "Desktop";
    std::string applicationId = "com.pellomar.korvenhale";
    std::string version = "1.0.0";  ///< three numbers with points between
    std::string dataFolder;         ///< what the game writes: downloads, settings
    std::string packageFolder;  ///< what came with the application: paths that don't begin with "/" lie here
    bool isDevelopment = false;
};

/// The machine around the game. The functions of this class do nothing and know nothing: a test starts from
/// here, a real device overrides them.
class Device {
public:
    Device() = default;
    virtual ~Device() = default;
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;

    DeviceFacts facts;

    /// Nothing when the device doesn't tell.
    virtual std::optional<std::vector<NetworkInterface>> networkInterfaces() const { return {}; }
    virtual MemoryFigures memory() const { return {}; }
    /// What has been freed goes back to the system. Pictures leave holes that it doesn't get by itself.
    virtual void giveBackMemory() {}
    /// Shows an http or https address in the player's browser; others are refused. False when none opens.
    virtual bool openBrowser(const std::string&) { return false; }
    /// While it is on, the screen neither dims nor locks.
    virtual void keepAwake(bool) {}
    /// The main loop ends after this turn.
    virtual void quit() {}

    /// The game has left or taken the foreground.
    Signal<> deactivated;
    Signal<> activated;
    virtual bool isActive() const { return true; }

    /// The shops of phones; nothing where there is none.
    virtual std::shared_ptr<ProductStore> openProductStore() { return {}; }
    virtual std::shared_ptr<BillingStore> openBillingStore() { return {}; }

    using ExtensionValue = std::variant<i32, bool, std::string>;
    /// Services that only phones have (push messages, package updates) lie in a native extension, which is
    /// called by name. False where there is none: the desktop.
    virtual bool callExtension(std::string_view, const std::vector<ExtensionValue>&) { return false; }
    /// A code and a level, as the extension reports them.
    Signal<const std::string&, const std::string&> extensionStatus;
};

/// The device that the game runs on: the desktop, until somebody sets another one.
Device& device();
void setDevice(std::shared_ptr<Device> device);

}  // namespace kv
