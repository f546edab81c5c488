#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/CModalWindow.h"
#include "platform/base/Types.h"

namespace kv {

struct MilExpChangeStruct;
struct NotifySettleAward;

/// The power-change animation. A second change restarts it.
class IPowerMovie : public CModalWindow {
public:
    using CModalWindow::CModalWindow;
    virtual void update(const MilExpChangeStruct& change) = 0;
};

/// The texts that run across the screen, one after the other.
class IBulletins : public Node {
public:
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

/// What the shell shows and asks for, and what stands above it. The application fills it in when it starts;
/// what is missing (in tests) is left out, and nobody asks about it.
struct ShellNeeds {
    // The campaign
    /// The player has got as far as this stage of the campaign.
    std::function<bool(u32 mapId)> isMapOpend = [](u32) { return false; };
    /// And has won there.
    std::function<bool(u32 mapId)> isMapPassed = [](u32) { return false; };
    /// This tank has fought in this chapter of activities today.
    std::function<bool(u32 tankId, u32 chapterId)> isTankUsed = [](u32, u32) { return false; };
    /// The last stage that is open, of a CITY_TYPE; 0 for none.
    std::function<u32(u32 cityType)> getLastOpenedMapId = [](u32) { return 0; };

    // Things that no window id leads to.
    std::function<std::shared_ptr<CModalWindow>(u32 guideId)> makeDirectTipView;
    std::function<std::shared_ptr<CModalWindow>(const NotifySettleAward&)> makeSettleAwardView;
    std::function<std::shared_ptr<IPowerMovie>(const MilExpChangeStruct&)> makeCharPowerMovieView;
    std::function<std::shared_ptr<IBulletins>()> makeScrollBulletinView;
    /// The bar with the newest line of a CHAT_CHANNEL, which opens the chat. It is released with its screen.
    std::function<std::shared_ptr<Node>(i32 channel)> makeChatBar = [](i32) { return nullptr; };

    // The tutorial
    /// It has got this far.
    std::function<void(u32 guideId)> guideHandle = [](u32) {};
    /// The player has opened a screen that a quest or a hint may wait for: a UI_TYPE.
    std::function<void(i32 uiType)> notifyOpenUI = [](i32) {};

    /// What has to forget the character when the connection to its server is lost, in this order.
    std::vector<std::function<void()>> resets;
};

inline ShellNeeds& shellNeeds() {
    static ShellNeeds needs;
    return needs;
}

}  // namespace kv
