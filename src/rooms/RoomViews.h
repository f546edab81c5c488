#pragma once

#include <map>

#include "rooms/LobbyScreen.h"
#include "rooms/RoomFrames.h"

namespace kv {

/// The room in which the player sits. It only shows what the models know: each action is a request, and what
/// comes of it arrives as a notice. What the kinds of rooms do differently is left to them.
class RoomView : public LobbyScreen {
public:
    void release() override;

protected:
    explicit RoomView(const std::shared_ptr<RoomFrame>& frame);

    virtual std::string masterCaption() const;
    /// The master begins, and everybody is ready.
    virtual void start() = 0;
    virtual void masterTapped() { startIfReady(); }
    virtual void leave();
    void startIfReady();
    void showStart();

private:
    void listenToRoom();
    void listenToCountdowns();
    void startTapped();
    /// The button asks a master to begin as soon as the whole team is ready.
    void breatheWhenReady();
    void showPlayers();
    void showCountdowns();
    RoomPlayerProxy* seatOf(u32 accountId);

    std::shared_ptr<RoomFrame> m_frmRoom;
    std::vector<std::unique_ptr<RoomPlayerProxy>> m_seats;
    std::map<u32, i64> m_sentAwayAt;  ///< who isn't ready by then, by account id
    Subscription m_seconds, m_breath;
};

/// One team, which searches for another one.
class LadderRoomView : public RoomView {
public:
    LadderRoomView();
    static std::vector<std::string> largePictures();

private:
    std::string masterCaption() const override;
    void masterTapped() override;
    void start() override;
    void leave() override;
};

/// Two teams that fight each other, on a map of their choice.
class FreeRoomView : public RoomView {
public:
    FreeRoomView();
    static std::vector<std::string> largePictures();

private:
    explicit FreeRoomView(const std::shared_ptr<FreeRoomFrame>& frame);
    void start() override;
    void showMap();

    std::shared_ptr<FreeRoomFrame> m_frame;
};

}  // namespace kv
