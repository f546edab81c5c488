/*
 * Plays each animation file at most once at a time over a node. The map, keyed by path, holds a
 * clip until it completes or end() drops them all; only completion calls atEnd.
 */
#include "commander/OneShotClips.h"

#include "core/GUITools.h"

namespace kv {

void OneShotClips::play(ResFile file, Point at, std::function<void()> atEnd) {
    const auto [place, isNew] = m_playing.try_emplace(file.path);
    if (!isNew) return;
    const auto clip = place->second = std::make_shared<C2DAnimClip>();
    clip->setPosition(at.x, at.y);
    clip->keep(clip->on(C2DAnimClip::PLAY_COMPLETE,
                        [this, name = place->first, atEnd = std::move(atEnd)](Event& event) {
                            event.stop();
                            // Releasing the clip may destroy this very handler, so its callback is
                            // copied out first.
                            const auto next = atEnd;
                            GUITools::releaseChild(m_playing.extract(name).mapped());
                            if (next) next();
                        }));
    m_over->add(clip);
    clip->loadAndPlay(file, 1);
}

void OneShotClips::end() {
    for (const auto& [name, clip] : std::exchange(m_playing, {}))
        GUITools::releaseChild(clip);
}

}  // namespace kv
