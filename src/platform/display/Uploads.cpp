#include "platform/display/Uploads.h"

#include "platform/display/Canvas.h"

namespace kv {

void Uploads::add(const std::shared_ptr<Texture>& texture, double scale) {
    if (!texture) return;
    m_waiting.push_back({texture, scale});
    repaint();
}

void Uploads::paint(Canvas& canvas) {
    constexpr int PIXELS_IN_A_FRAME = 1 << 19;
    for (int pixels = 0; pixels < PIXELS_IN_A_FRAME && !m_waiting.empty();) {
        const auto texture = m_waiting.front().texture.lock();
        const int piece = texture ? canvas.prepare(*texture, m_waiting.front().scale) : 0;
        if (piece == 0) m_waiting.pop_front();
        pixels += piece;
    }
    if (!m_waiting.empty()) repaint();
}

}  // namespace kv
