#pragma once

#include <map>

#include "core/ResPath.h"
#include "theme/C2DAnimClip.h"

namespace kv {

/// Clips that play once over a panel, and then are gone. One that plays already isn't started again.
class OneShotClips {
public:
    explicit OneShotClips(std::shared_ptr<Node> over) : m_over(std::move(over)) {}
    ~OneShotClips() { end(); }

    bool isPlaying() const { return !m_playing.empty(); }
    /// A file that can't be shown ends too, so whatever follows comes in any case.
    void play(ResFile file, Point at, std::function<void()> atEnd = {});
    void end();

private:
    std::shared_ptr<Node> m_over;
    std::map<std::string, std::shared_ptr<C2DAnimClip>> m_playing;
};

}  // namespace kv
