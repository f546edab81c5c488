#include "app/Korvenhale.h"
#include "core/GUITools.h"
#include "platform/display/Window.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"

namespace kv {
namespace {

int run() {
    device().facts.isDevelopment = true;
    Window window({});
    if (!window.isOpen()) return 1;
    const auto game = std::make_shared<Korvenhale>();
    window.stage()->add(game);
    window.run([] { clock().advanceToPresent(); });
    GUITools::releaseChild(game);
    return 0;
}

}  // namespace
}  // namespace kv

int main() {
    return kv::run();
}
