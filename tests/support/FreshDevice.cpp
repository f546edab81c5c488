// Every test runs on a device of its own that remembers nothing, on a Tuesday at noon.
#include <cstdlib>

#include "platform/io/Background.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"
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
        setenv("TZ", "UTC", 1);
        constexpr i64 A_TUESDAY_NOON = 1'700'568'000'000;
        clock().setDate(A_TUESDAY_NOON);  // it goes on with the game's own time
    }
} freshDevice;

}  // namespace
}  // namespace kv
