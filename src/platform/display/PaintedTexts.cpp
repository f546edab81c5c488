/*
 * Keeps painted texts in a list ordered by last use, so that a label can take over a finished
 * picture. A hit moves to the front; adding drops entries from the back until pixels and count are
 * within their limits.
 */
#include "platform/display/PaintedTexts.h"

#include <algorithm>
#include <functional>

namespace kv {

namespace {

constexpr std::size_t MOST_PIXELS = 2'000'000, MOST_TEXTS = 512;

std::size_t pixelsOf(const Texture& texture) {
    return std::size_t(texture.width()) * std::size_t(texture.height());
}

}  // namespace

PaintedTexts& PaintedTexts::getInstance() {
    static PaintedTexts texts;
    return texts;
}

// Only a quick sieve: fit, filters, scale and place are left out, so unlike keys may share a hash
// and `find` still compares the whole key.
std::size_t PaintedTexts::hashOf(const Key& key) {
    const std::size_t look = std::size_t(key.style.size * 64) ^ std::size_t(key.style.colour.rgb()) << 20;
    return std::hash<std::string>{}(key.text.text) ^ look ^ std::size_t(key.box.width * 16) << 8;
}

const PaintedTexts::Painted* PaintedTexts::find(const Key& key) {
    const std::size_t hash = hashOf(key);
    const auto found = std::ranges::find_if(
        m_entries, [&](const Entry& entry) { return entry.hash == hash && entry.key == key; });
    if (found == m_entries.end()) return nullptr;
    // Splicing relinks the entry without moving it, so `found` and the returned pointer stay
    // valid, until a later `add` drops the entry.
    m_entries.splice(m_entries.begin(), m_entries, found);
    return &found->painted;
}

void PaintedTexts::add(Key key, const Painted& painted) {
    const std::size_t pixels = pixelsOf(*painted.texture), hash = hashOf(key);
    // The limit is 250,000 pixels, so the loop below can't reach the new entry.
    if (pixels > MOST_PIXELS / 8) return;  // it would push out all others
    m_entries.push_front({hash, std::move(key), painted});
    m_pixels += pixels;
    while (m_pixels > MOST_PIXELS || m_entries.size() > MOST_TEXTS) {
        m_pixels -= pixelsOf(*m_entries.back().painted.texture);
        m_entries.pop_back();
    }
}

}  // namespace kv
