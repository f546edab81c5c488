#pragma once

#include <array>
#include <optional>

#include "battle/loading/PlayerLoadingProxy.h"
#include "battle/preload/BattleFiles.h"
#include "battle/preload/BattleLoadManager.h"
#include "platform/display/Uploads.h"
#include "protocol/BattleCodes.h"

namespace kv {

struct MapTemplet;

/// The screen between a battle's start on the server and the battle itself. It loads what the battle needs,
/// shows who fights and how far everybody is, and then asks to enter. Without a map, or when the server has
/// nothing more to say, it leads home.
class BattleLoadingView : public Node {
public:
    BattleLoadingView();
    void release() override;

private:
    void start();
    void showJourney();
    void showTeams();
    void showCommanders();
    void showEntrance();

    void listenToPlayers();
    std::vector<PlayerLoadingProxy>& cellsOf(i32 camp) { return m_cells[camp == CAMP_TYPE::CAMP_A ? 0 : 1]; }
    void load();
    void upload(const std::vector<BattleFile>& files);
    void showProgress(i32 percent);
    void enter();
    void waitForTheOthers();

    const MapTemplet* m_map;
    std::shared_ptr<BattleLoadingFrame> m_frame;
    std::array<std::vector<PlayerLoadingProxy>, 2> m_cells;  ///< of camp A and B
    std::optional<BattleLoadManager> m_loader;
    std::shared_ptr<Uploads> m_uploads = std::make_shared<Uploads>();
    Subscription m_enter, m_patience;
    Subscriptions m_movements;
};

}  // namespace kv
