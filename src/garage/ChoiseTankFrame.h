#pragma once

#include <vector>

#include "garage/TankPodiumFrame.h"
#include "platform/display/List.h"
#include "shell/widgets/CharPowerFrame.h"
#include "shell/widgets/ScreenHeader.h"
#include "theme/C2DButton.h"

namespace kv {

/// One of the player's tanks in the list on the left. A tap on it goes to whoever has made the list.
class ChoiseATankRender : public RowOf<SelectTankStruct> {
public:
    using Choose = std::function<void(const TankPtr&)>;
    explicit ChoiseATankRender(const Choose& choose);
    const TankPtr& tank() const { return m_tank; }

private:
    void show(const SelectTankStruct& item) override;

    std::shared_ptr<TankIconFrame> frmIcon;
    std::shared_ptr<C2DImage> imgOnBattle;
    std::shared_ptr<Label> lblOnBattle, lblReadyBattle;
    TankPtr m_tank;
    bool m_isUsed = false;  ///< has fought today
};

/// The bay from which tanks leave: the player's tanks on the left, those that go on turntables in the gate.
class ChoiseTankFrame : public Layout {
public:
    ChoiseTankFrame(const std::string& caption, std::size_t places);

    std::shared_ptr<List> lstTank;
    std::vector<std::shared_ptr<TankPodiumFrame>> frmOnBattle;
    std::vector<std::shared_ptr<Node>> lights;  ///< behind those who stand there
    std::shared_ptr<Node> imgTankLock;          ///< over the second podium
    std::shared_ptr<Label> lblSelectedPower;
    std::shared_ptr<CharPowerFrame> csvCharPower;
    std::shared_ptr<ScreenHeader> frmHeader;
    std::shared_ptr<C2DButton> btnSure;

    /// Puts tanks on the podiums, the others stay empty, and shows what they are worth together.
    void showOnBattle(const std::vector<TankPtr>& tanks);
    /// The player's tanks, the highest level first. `isChosen` gives them their tick.
    void showTanks(std::vector<TankPtr> tanks, u32 chapterId,
                   const std::function<bool(const TankInstance&)>& isChosen);

private:
    std::vector<std::string> m_standing;  ///< uuids: a new one comes to its place
};

}  // namespace kv
