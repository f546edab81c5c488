#pragma once

#include <utility>

#include "core/ModelBase.h"
#include "platform/base/Types.h"

namespace kv {

struct GameEvent {
    static constexpr Message<> PAIR_CHANGE{"pairChange"};
};

/// The few things that concern the whole game and no feature in particular.
class GameModel : public ModelBase {
public:
    static GameModel& getInstance() {
        static GameModel model;
        return model;
    }

    /// Is the server looking for opponents for this player alone?
    bool isPairing() const { return m_isPairing; }
    void setPairing(bool isPairing) {
        if (std::exchange(m_isPairing, isPairing) != isPairing) dispatchMsg(GameEvent::PAIR_CHANGE);
    }

    /// The campaign map on which the stage window was last centred; 0 means that it follows the progress.
    u32 lastLocateMapId = 0;

private:
    GameModel() = default;

    bool m_isPairing = false;
};

}  // namespace kv
