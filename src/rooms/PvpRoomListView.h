#pragma once

#include <array>
#include <optional>

#include "match/RoomModel.h"
#include "rooms/LobbyScreen.h"
#include "rooms/PvpRoomListFrame.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// Shows one entry of the hall. A tap joins the room, asks for its password, or tells why nobody can join.
class PvpOneRoomProxy {
public:
    explicit PvpOneRoomProxy(std::shared_ptr<OneRoomFrame> frame);
    /// Nothing is an empty place.
    void setRoom(const HallRoomStruct* room);

private:
    void showState();
    void join() const;

    std::shared_ptr<OneRoomFrame> m_frame;
    std::optional<HallRoomStruct> m_room;
    Subscription m_taps;
};

/// The hall, where players find each other: rooms, four on a page, and the search for a match.
///
/// A page with free places is asked for again after a while, from the first one on.
class PvpRoomListView : public LobbyScreen {
public:
    PvpRoomListView();
    void release() override;

private:
    static constexpr i32 PAGE_ROOM_NUM = 4;

    explicit PvpRoomListView(const std::shared_ptr<PvpRoomListFrame>& frame);
    void listenToControls();
    void showPage();
    void slideIn(i32 site);
    void ask(i32 site);
    void turnPage(i32 by);
    void showTank();
    void matchAlone();

    std::shared_ptr<PvpRoomListFrame> m_frame;
    std::array<PvpOneRoomProxy, PAGE_ROOM_NUM> m_rooms;
    TopMenuProxy m_topMenu;
    TankIconProxy m_tank;
    i32 m_site = 0;           ///< of the page on show
    bool m_isAsking = false;  ///< for a page
    Subscription m_refresh, m_sliding;
};

}  // namespace kv
