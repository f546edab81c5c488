#pragma once

#include "platform/base/Types.h"

namespace kv {

/// What the game is doing. Exactly one is current, and each has its screen.
enum class GameState : i32 {
    COM_LOGO = 1,
    LOGIN = 2,
    GAME_RES_PRELOAD = 3,
    CHAR_LIST = 4,
    MAIN = 5,
    CREATE_CHAR = 6,
    PRELOAD_MAP_RES = 7,
    BATTLE = 8,
    EARTH_MINE = 9,
    LADDER_ROOM = 10,
    PVE_RESULT = 11,
    PVP_RESULT = 12,
    PVP_CHOISE_TANK = 13,
    RES_DOWNLOAD = 14,
    REGISTER = 15,
    CHALLENGE_RESULT = 16,
    PVP_ROOM_LIST = 17,
    FREE_ROOM = 18,
    ACT_INSTANCE_RESULT = 19,
    SELF_INFO = 20,
};

/// The current game state. The root view sets it when it has changed the screen; until then there is none.
struct GameViewData {
    static GameState getGameState() { return m_gameState; }
    static void setGameState(GameState state) { m_gameState = state; }

private:
    static inline GameState m_gameState{};
};

}  // namespace kv
