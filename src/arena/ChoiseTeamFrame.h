#pragma once

#include <array>
#include <functional>

#include "platform/display/List.h"
#include "player/TankInstanceModel.h"
#include "shell/widgets/CharPowerFrame.h"
#include "shell/widgets/ScreenHeader.h"
#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// A tank that fights in a lineup. In the expedition two bars show what is left of it: hit points, and the
/// energy of its first skill.
class TankIconHpSpFrame : public Layout {
public:
    enum class Kind : u8 { PLAIN, WITH_BARS };
    explicit TankIconHpSpFrame(Kind kind = Kind::WITH_BARS);

    /// One that is destroyed is grey. A foe's has the marks of the enemy's side.
    void setTank(const TankInstance& tank, bool isFoe = false);
    void setNothing();

    std::shared_ptr<TankIconFrame> csvTankFrm;
    std::shared_ptr<C2DImage> imgHp, imgSp;

private:
    void showBars(bool areShown);

    std::shared_ptr<Node> m_bars;  // none for a plain one
};

/// One of the player's tanks below the lineup. A tap on it goes to whoever has made the list.
class ChoiseTeamRender : public RowOf<OnBattleTankStruct> {
public:
    using Choose = std::function<void(const TankInstance&)>;
    ChoiseTeamRender(TankIconHpSpFrame::Kind kind, const Choose& choose);
    const TankPtr& tank() const { return m_tank; }

private:
    void show(const OnBattleTankStruct& item) override;

    const bool m_hasWounds;
    TankPtr m_tank;
    std::shared_ptr<TankIconHpSpFrame> frmIcon;
    std::shared_ptr<C2DImage> imgOnBattle;
    std::shared_ptr<Label> lblOnBattle, lblDeath;
};

/// The hall before the battlefield: five lit places for the tanks that go, and all others below.
class ChoiseTeamFrame : public Layout {
public:
    static constexpr std::size_t PLACES = 5;
    explicit ChoiseTeamFrame(TankIconHpSpFrame::Kind kind);

    std::shared_ptr<CharPowerFrame> csvCharPower;
    std::array<std::shared_ptr<TankIconHpSpFrame>, PLACES> frmOnBattle;
    std::shared_ptr<Label> lblScore;
    std::shared_ptr<List> lstTank;
    std::shared_ptr<ScreenHeader> frmHeader;
    std::shared_ptr<C2DButton> btnConfirm;
};

}  // namespace kv
