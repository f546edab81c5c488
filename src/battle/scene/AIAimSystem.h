#pragma once

#include <map>

#include "battle/scene/Actors.h"

namespace kv {

struct NotifyFire;

/// Keeps the guns of computer opponents on the tank that they shoot at, also between the shots. The server
/// only tells of shots, so whom they mean is guessed from those: the nearest tank that lies about on the
/// line.
class AIAimSystem {
public:
    explicit AIAimSystem(const Actors& actors) : m_actors(actors) {}

    /// The shots of one update, before they are shown.
    void updateAimInfo(const std::vector<NotifyFire>& fires);
    /// Turns all guns whose owners neither fire nor charge.
    void aim();

private:
    const Actors& m_actors;
    std::map<UINT64, UINT64> m_targets;  ///< by shooter
};

}  // namespace kv
