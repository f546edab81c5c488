// Every test runs on a device of its own that remembers nothing: its data folder is new and goes with the
// test.
#include <cstdlib>
#include <filesystem>

#include "platform/io/Background.h"
#include "platform/io/Device.h"

namespace kv {
namespace {

// The thread sanitizer looks for what the game's own workers do; other builds take the same way in every run.
#ifdef __SANITIZE_THREAD__
constexpr bool HAS_WORKERS = true;
#else
constexpr bool HAS_WORKERS = false;
#endif

struct FreshDevice {
    std::string folder = (std::filesystem::temp_directory_path() / "korvenhale-test-XXXXXX").string();

    FreshDevice() {
        if (!mkdtemp(folder.data())) std::abort();
        auto device = std::make_shared<Device>();
        device->facts.dataFolder = folder;
        device->facts.packageFolder = KV_SOURCE_DIR "/build/app";
        setDevice(std::move(device));
        background::hasThreads = HAS_WORKERS;
    }
    ~FreshDevice() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }
} freshDevice;

}  // namespace
}  // namespace kv
