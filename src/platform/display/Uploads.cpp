/*
 * Each paint offers the waiting textures to the canvas, drops those that are prepared or that
 * nobody holds, and asks for another paint until none waits.
 */
#include "platform/display/Uploads.h"

#include "platform/display/Canvas.h"

namespace kv {

void Uploads::add(const Image& image, double scale) {
    if (!image) return;
    // At scale 1, with 2 pixels for each unit, a pixel is drawn at 0.5.
    m_waiting.push_back({image.texture, scale / image.density});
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
