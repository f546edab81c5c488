#pragma once

#include <array>

#include "shell/loading/LoadingParts.h"
#include "shell/widgets/LargeTankFrame.h"
#include "theme/Pictures.h"

namespace kv {

/// The cell of a player before a battle, red around an enemy. `PlayerLoadingProxy` fills it. In the state
/// COMPLETE the player has loaded the battle.
class BattleLoadingHexagonFrame : public Layout {
public:
    static constexpr const char* COMPLETE = "COMPLETE";
    explicit BattleLoadingHexagonFrame(bool isOfFoe = false);
    const bool isFoe;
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
/// other side. Friends are on the left, enemies on the right.
class BattleLoadingTeamFrame : public Layout {
public:
    enum class Side : u8 { LEFT, RIGHT };
    BattleLoadingTeamFrame(u32 seats, Side side);
    std::shared_ptr<BattleLoadingHexagonFrame> cvsLoading0, cvsLoading1, cvsLoading2;
};

/// The player's tanks on their way to a stage: the one to drive in front, behind it those that help.
class TanksOnTheirWay : public Layout {
public:
    TanksOnTheirWay();
    /// Of these cards. The name stands beneath the first one.
    void show(const std::vector<std::string>& cards, const std::string& playerName);
    /// So much of the way lies behind them.
    void driveTo(i32 percent);

private:
    std::array<std::shared_ptr<LargeTankFrame>, 3> frmTanks;
    std::shared_ptr<TextLabel> lblPlayerName;
    std::shared_ptr<Node> m_convoy;
    Subscription m_driving;
};

struct LoadingTeams {
    u32 seatsOfA = 0, seatsOfB = 0;
    bool isPlayerInB = false;
};

/// Who fights where, while a battle is loaded: the player's tanks and where they go (PVE), two teams (PVP),
/// or two commanders (HERO). What doesn't belong to the state is null.
class BattleLoadingFrame : public Layout {
public:
    static constexpr const char *STATE_PVE = "PVE", *STATE_PVP = "PVP", *STATE_HERO = "HERO";
    BattleLoadingFrame(const std::string& state, const LoadingTeams& teams);

    std::shared_ptr<TextLabel> lblMapName;
    std::shared_ptr<LoadingBarFrame> frmLoading;
    std::shared_ptr<NumLabel> lblProgress;
    std::shared_ptr<BattleLoadingTeamFrame> frmTeam, frmBlueTeam;
    std::shared_ptr<TanksOnTheirWay> frmTanks;
    std::shared_ptr<C2DBitmapImage> imgVersus;
    std::shared_ptr<C2DBitmapImage> imgGoal;  ///< where the tanks go
    std::shared_ptr<C2DAnimClip> imgSelfAvatar, imgEnemyAvatar;
    std::shared_ptr<TextLabel> lblSelfDesc, lblEnmeyDesc;

private:
    AnyPart journey();
    AnyPart teams(const LoadingTeams& teams);
    AnyPart commanders();
    AnyPart clash(const AnyPart& sides);
};

}  // namespace kv
