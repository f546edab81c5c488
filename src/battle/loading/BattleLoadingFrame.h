#pragma once

#include "shell/loading/LoadingParts.h"
#include "theme/Pictures.h"

namespace kv {

/// The cell of a player before a battle. `PlayerLoadingProxy` fills it. In the state COMPLETE the player has
/// loaded the battle.
class BattleLoadingHexagonFrame : public Layout {
public:
    static constexpr const char* COMPLETE = "COMPLETE";
    BattleLoadingHexagonFrame();
    std::shared_ptr<C2DAnimClip> animTankAvatar;
    std::shared_ptr<TextLabel> lblPlayerName;
    std::shared_ptr<LoadingBarFrame> frmLoading;
    std::shared_ptr<NumLabel> lblProgress;
};

/// The larger cell of who chooses a tank. `ReadySelfProxy` fills it.
class BattleLoadingHexagon2Frame : public Layout {
public:
    static constexpr const char* COMPLETE = BattleLoadingHexagonFrame::COMPLETE;
    BattleLoadingHexagon2Frame();
    std::shared_ptr<C2DAnimClip> animTankAvatar;
    std::shared_ptr<TextLabel> lblPlayerName, lblLevel;
};

/// The cells of one side, as many as it has seats: one to three. The first player stands nearest to the
/// enemy.
class BattleLoadingTeamFrame : public Layout {
public:
    enum class Side : u8 { LEFT, RIGHT };
    BattleLoadingTeamFrame(u32 seats, Side side);
    std::shared_ptr<BattleLoadingHexagonFrame> cvsLoading0, cvsLoading1, cvsLoading2;
};

/// Who fights where, while a battle is loaded: the player's tanks against a boss (PVE), two teams (PVP), or
/// two commanders (HERO). What doesn't belong to the state is null.
class BattleLoadingFrame : public Layout {
public:
    static constexpr const char *STATE_PVE = "PVE", *STATE_PVP = "PVP", *STATE_HERO = "HERO";
    BattleLoadingFrame(const std::string& state, u32 seatsOfA, u32 seatsOfB);

    std::shared_ptr<TextLabel> lblMapName;
    std::shared_ptr<LoadingBarFrame> frmLoading;
    std::shared_ptr<NumLabel> lblProgress;
    std::shared_ptr<BattleLoadingTeamFrame> frmTeam, frmBlueTeam;
    std::shared_ptr<C2DBitmapImage> imgVersus, imgBoss;
    std::shared_ptr<C2DAnimClip> imgSelfAvatar, imgEnemyAvatar;
    std::shared_ptr<TextLabel> lblSelfDesc, lblEnmeyDesc;

private:
    AnyPart fighters(const std::string& state, u32 seatsOfA, u32 seatsOfB);
};

}  // namespace kv
