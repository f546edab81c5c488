// Every test runs on a device of its own that remembers nothing.
#include "platform/io/Background.h"
#include "platform/io/Device.h"
#include "support/FreshFolder.h"

namespace kv {
namespace {

// The thread sanitizer looks for what the game's own workers do; other builds take the same way in every run.
#ifdef __SANITIZE_THREAD__
constexpr bool HAS_WORKERS = true;
#else
constexpr bool HAS_WORKERS = false;
#endif

struct FreshDevice {
    FreshDevice() {
        auto device = std::make_shared<Device>();
        device->facts.dataFolder = freshFolder();
        device->facts.packageFolder = KV_SOURCE_DIR "/build/app";
        setDevice(std::move(device));
        background::hasThreads = HAS_WORKERS;
    }
} freshDevice;

}  // namespace
}  // namespace kv
