/*
 * Listens for key presses on the root view and answers the keypad: a message that switches the log
 * view, or a line of memory figures in the log. The listening hangs on the subscription kept in
 * the object.
 */
#include "shell/console/KeyboardManager.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/Send.h"
#include "platform/io/Device.h"

namespace kv {

namespace {

void logMemory() {
    // Divides by 1024 twice: 1572864 bytes are printed as 1.50Mb.
    const auto megabytes = [](i64 bytes) { return f64(bytes) / 1024 / 1024; };
    const MemoryFigures memory = device().memory();
    CLog::log(fmt::format("free memory = {:.2f}Mb / Total memory = {:.2f}Mb / Private memory = {:.2f}Mb",
                          megabytes(memory.freeInHeap), megabytes(memory.total),
                          megabytes(memory.ofProcess)));
}

}  // namespace

KeyboardManager::KeyboardManager(Node& rootView) {
    m_keys = rootView.on(EventType::KEY_DOWN, [](Event& event) {
        switch (event.key) {
            case Key::KEYPAD_PLUS:
            case Key::KEYPAD_MINUS: return Send::sendMessage(MsgType::SWITCH_LOG_VIEW);
            case Key::KEYPAD_DIVIDE: return logMemory();
            default: return;
        }
    });
}

}  // namespace kv
