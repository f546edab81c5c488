#include "platform/display/Uploads.h"

#include "platform/display/Canvas.h"

namespace kv {

void Uploads::add(const std::shared_ptr<Texture>& texture, double scale) {
    if (!texture) return;
    m_waiting.push_back({texture, scale});
    repaint();
}

void Uploads::paint(Canvas& canvas) {
    std::erase_if(m_waiting, [&](const Upload& upload) {
        const auto texture = upload.texture.lock();
        return !texture || canvas.prepare(*texture, upload.scale);
    });
    if (!m_waiting.empty()) repaint();
}

}  // namespace kv
