#include "platform/display/Uploads.h"

#include "platform/display/Canvas.h"

namespace kv {

void Uploads::add(const std::shared_ptr<Texture>& texture, double scale) {
    if (!texture) return;
    m_waiting.push_back({texture, scale});
    repaint();
}

void Uploads::paint(Canvas& canvas) {
    while (!m_waiting.empty()) {
        const auto texture = m_waiting.front().texture.lock();
        if (texture && !canvas.prepare(*texture, m_waiting.front().scale)) break;
        m_waiting.pop_front();
    }
    if (!m_waiting.empty()) repaint();
}

}  // namespace kv
