#pragma once

#include "shell/GameView.h"

namespace kv {

/// The game: what lies on the stage, from the first moment to the last.
class Korvenhale : public Node {
public:
    Korvenhale();
    void release() override;

private:
    void start();

    std::shared_ptr<GameView> m_gameView;
};

}  // namespace kv
