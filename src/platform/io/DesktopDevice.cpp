/*
 * Answers the game's questions about a desktop computer through SDL, the C library and `/proc`.
 * The constructor fills in the facts and starts two listeners that work as a pair: `watchWindow`
 * notes in `m_shown` what SDL says about the window, and `reportActivity` compares that with
 * `m_active` once a turn and sends the signal. Stores are simulated, made when first asked for and
 * then kept.
 */
#include "platform/io/DesktopDevice.h"

#include <SDL.h>
#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <ifaddrs.h>
#include <malloc.h>
#include <map>
#include <net/if.h>
#include <ranges>
#include <string_view>
#include <unistd.h>

#include "platform/base/Log.h"
#include "platform/io/Fetch.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {
// The variable counts only as an absolute path, and then `belowHome` is not added. Unset or
// relative, it gives way to `HOME`: "/home/a" becomes "/home/a/.local/share". Without a home,
// "/tmp" takes its place.
std::string homeFolder(const char* variable, const std::string& belowHome) {
    if (const char* set = std::getenv(variable); set && *set == '/') return set;
    const char* home = std::getenv("HOME");
    return (home && *home ? std::string(home) : std::string("/tmp")) + belowHome;
}

/// The game warns before it uses a mobile connection, and knows the others by this name. On a desktop only a
/// modem is one, however the rest is connected.
std::string kindOfConnection(std::string_view interfaceName) {
    // "wwan0" is mobile by its first two letters, "wlan0" and "eth0" are not.
    return interfaceName.starts_with("ww") || interfaceName.starts_with("ppp") ? "MOBILE" : "WIFI";
}

// SDL's path ends with a separator, as does the fallback, so a name can be appended directly. The
// string belongs to the caller and goes back through `SDL_free`.
std::string programFolder() {
    char* path = SDL_GetBasePath();
    const std::string folder = path ? path : "./";
    SDL_free(path);
    return folder;
}

bool isInstalled(const std::string& program) {
    const char* const path = std::getenv("PATH");
    return std::ranges::any_of(std::views::split(std::string_view(path ? path : ""), ':'), [&](auto folder) {
        return access((std::string(folder.begin(), folder.end()) + "/" + program).c_str(), X_OK) == 0;
    });
}
}  // namespace

// The limit, 1 << 18, is 262144 bytes. The event watch keeps a bare pointer to this object, so the
// destructor has to remove it with the same two arguments.
DesktopDevice::DesktopDevice() {
    // Pictures always have pages of their own, which go back at once. Otherwise the limit rises with the
    // first one, and later ones leave holes between what stays.
    mallopt(M_MMAP_THRESHOLD, 1 << 18);
    facts.capabilities = fmt::format("Desktop; bits={}; cores={}; memory={}", sizeof(void*) * 8,
                                     SDL_GetCPUCount(), SDL_GetSystemRAM());
    facts.dataFolder = homeFolder("XDG_DATA_HOME", "/.local/share") + "/" + facts.applicationId;
    facts.packageFolder = programFolder() + "app";
    SDL_AddEventWatch(&watchWindow, this);
    m_turn = clock().turn.listen([this] { reportActivity(); });
}

DesktopDevice::~DesktopDevice() {
    SDL_DelEventWatch(&watchWindow, this);
}

std::optional<std::vector<NetworkInterface>> DesktopDevice::networkInterfaces() const {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return {};
    std::map<std::string, bool> activeByName;  // an interface comes once for each of its addresses
    for (const ifaddrs* one = first; one; one = one->ifa_next) {
        if (one->ifa_flags & IFF_LOOPBACK) continue;
        // Active as soon as one of its entries is running.
        activeByName[one->ifa_name] |= (one->ifa_flags & IFF_RUNNING) != 0;
    }
    freeifaddrs(first);
    if (activeByName.empty()) return {};

    std::vector<NetworkInterface> interfaces;
    for (const auto& [name, isActive] : activeByName)
        interfaces.push_back({name, kindOfConnection(name), isActive});
    return interfaces;
}

// The total adds blocks mapped on their own (`hblkhd`), where the constructor sends large
// pictures, to the ordinary heap. The second number in `statm` counts resident pages: 5000 pages
// of 4096 bytes are 20480000 bytes.
MemoryFigures DesktopDevice::memory() const {
    const auto heap = mallinfo2();
    i64 pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return {static_cast<i64>(heap.fordblks), static_cast<i64>(heap.arena + heap.hblkhd),
            residentPages * sysconf(_SC_PAGESIZE)};
}

void DesktopDevice::giveBackMemory() {
    malloc_trim(0);
}

bool DesktopDevice::openBrowser(const std::string& address) {
    const auto clean = webAddress(address);
    if (!clean) {
        logLine("The browser opens web addresses only");
        return false;
    }
    // SDL asks this program for a browser, and reports success also where it is missing.
    const bool isOpen = isInstalled("xdg-open") && SDL_OpenURL(clean->c_str()) == 0;
    if (!isOpen) logLine("No browser opens");
    return isOpen;
}

void DesktopDevice::keepAwake(bool on) {
    on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

// Takes effect when the event queue is next read, not inside this call.
void DesktopDevice::quit() {
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
}

// Unfinished purchases are reported at each opening, also when the store is already there.
std::shared_ptr<ProductStore> DesktopDevice::openProductStore() {
    if (!m_productStore) m_productStore = std::make_shared<SimulatedProductStore>();
    m_productStore->reportUnfinished();
    return m_productStore;
}

std::shared_ptr<BillingStore> DesktopDevice::openBillingStore() {
    if (!m_billingStore) m_billingStore = std::make_shared<SimulatedBillingStore>();
    return m_billingStore;
}

// SDL ignores what a watcher returns. Sending no signal from here keeps listeners out of SDL's
// event handling.
int DesktopDevice::watchWindow(void* self, SDL_Event* event) {
    if (event->type != SDL_WINDOWEVENT) return 0;
    auto& shown = static_cast<DesktopDevice*>(self)->m_shown;
    if (event->window.event == SDL_WINDOWEVENT_MINIMIZED) shown = false;
    if (event->window.event == SDL_WINDOWEVENT_RESTORED) shown = true;
    return 0;
}

void DesktopDevice::reportActivity() {
    // A window minimised and restored between two turns causes no signal. `m_active` changes
    // before the sending, so listeners who ask `isActive` get the new answer.
    if (m_active == m_shown) return;
    m_active = m_shown;
    (m_active ? activated : deactivated).send();
}

}  // namespace kv
