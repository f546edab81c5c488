#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/CModalWindow.h"
#include "protocol/BattleCodes.h"

namespace kv {

struct MilExpChangeStruct;
struct NotifySettleAward;

/// The power-change animation. A second change restarts it.
class IPowerMovie {
public:
    virtual ~IPowerMovie() = default;
    virtual void update(const MilExpChangeStruct& change) = 0;
};

/// The texts that run across the screen, one after the other.
class IBulletins {
public:
    virtual ~IBulletins() = default;
    virtual void addBulletin(const std::string& text) = 0;
    /// Nothing is left to show.
    Signal<> displayComplete;
};

/// The window of the campaign's stages.
class IStageWindow {
public:
    virtual ~IStageWindow() = default;
    virtual void locateMap(u32 mapId) = 0;
};

/// Players of both camps that a map has room for, and the fewest that a battle needs.
struct MapSeats {
    u32 all = 0, fewest = 0;
};

/// What the shell shows and asks for, and what stands above it. The application fills it in when it starts;
/// what is missing (a feature that is not built yet) is left out, and nobody asks about it.
struct ShellNeeds {
    // Maps
    /// False: the map belongs to the extension pack, which isn't installed.
    std::function<bool(u32 mapId)> checkIsDownLoad = [](u32) { return true; };
    std::function<std::vector<u32>()> getPvpMaps = [] { return std::vector<u32>(); };
    /// Nothing for an unknown map.
    std::function<std::optional<MapSeats>(u32 mapId)> getMapSeats = [](u32) { return std::nullopt; };
    /// The player has got as far as this stage of the campaign.
    std::function<bool(u32 mapId)> isMapOpend = [](u32) { return false; };
    /// The CITY_TYPE of a stage; the main line's for a map that is no stage.
    std::function<u32(u32 mapId)> getCityType = [](u32) { return CITY_TYPE::CITY_TRUNK; };
    /// The last stage that is open, of a CITY_TYPE; 0 for none.
    std::function<u32(u32 cityType)> getLastOpenedMapId = [](u32) { return 0; };

    // Things that no window id leads to.
    std::function<std::shared_ptr<CModalWindow>(u32 guideId)> makeDirectTipView;
    std::function<std::shared_ptr<CModalWindow>(const NotifySettleAward&)> makeSettleAwardView;
    /// Also an IPowerMovie.
    std::function<std::shared_ptr<CModalWindow>(const MilExpChangeStruct&)> makeCharPowerMovieView;
    /// Also IBulletins.
    std::function<std::shared_ptr<Node>()> makeScrollBulletinView;

    /// The tutorial has got this far.
    std::function<void(u32 guideId)> guideHandle = [](u32) {};

    /// What has to forget the character when the connection to its server is lost, in this order.
    std::vector<std::function<void()>> resets;
};

inline ShellNeeds& shellNeeds() {
    static ShellNeeds needs;
    return needs;
}

}  // namespace kv
