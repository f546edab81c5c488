#pragma once

#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"
#include "theme/TopFunctionsFrame.h"

namespace kv {

/// One entry of the hall. States: "waiting" for players, "can_not_join", "no_room".
class OneRoomFrame : public Layout {
public:
    static constexpr const char *WAITING = "waiting", *CAN_NOT_JOIN = "can_not_join", *NO_ROOM = "no_room";
    OneRoomFrame();
    std::shared_ptr<Label> lblRoomID, lblTitle, lblMapName, lblPlayerNum, lblScore, lblState;
    std::shared_ptr<C2DImage> imgLock;
};

/// The hall: four entries, the player's own tank, and the ways to a battle.
class PvpRoomListFrame : public Layout {
public:
    PvpRoomListFrame();
    std::shared_ptr<TopFunctionsFrame> frmTopMenu;
    std::shared_ptr<IconLabelFrame> frmPvpCoin;
    std::shared_ptr<OneRoomFrame> frmRoom1, frmRoom2, frmRoom3, frmRoom4;
    std::shared_ptr<Node> grpNoRooms;
    std::shared_ptr<TankIconFrame> frmTankIcon;
    std::shared_ptr<TextLabel> lblScore, lblTotalScore, lblWin;
    std::shared_ptr<C2DButton> btnBack, btnLastPage, btnNextPage, btnRank, btnShop, btnFindRoom,
        btnCreateRoom, btnSinglePair;
    std::shared_ptr<C2DImage> imgLight;  // under the match for one
};

}  // namespace kv
