/*
 * Reads a counted text, makes it valid UTF-8 before OthersWords::text gets it, and leaves the
 * member alone when bytes run short.
 */
#include "net/Wire.h"

#include "core/OthersWords.h"
#include "platform/base/Utf8.h"

namespace kv {

void WireReader::readText(std::string& text) {
    u16 count = 0;
    read(count);
    const u8* from = take(count);
    if (!from) return;
    text.assign(reinterpret_cast<const char*>(from), count);
    if (!isValidUtf8(text)) text = validUtf8(text);
    text = OthersWords::text(text);
}

}  // namespace kv
