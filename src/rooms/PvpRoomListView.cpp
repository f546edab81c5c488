/*
 * Runs the hall from request to picture. ask() sends for a page, the model tells of its arrival
 * with ROOM_LIST_INIT, and showPage() hands one room or nothing to each entry, slides the entries
 * when the page is another one and sets a timer if places are left. m_isAsking links a request
 * with its outcome, so that an error message can be read as a refusal of the page or of something
 * else. Each entry handles its own taps, working on the copy of the room that it got last.
 */
#include "rooms/PvpRoomListView.h"

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/TankInstanceTool.h"
#include "protocol/ChatMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/MessageType.h"
#include "rooms/RoomTool.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

using namespace ROOM_STATE_TYPE;

std::string withNumber(const std::string& text, i64 number) {
    return fill(text, {{GameText::WILDCARD_NUM_1, number}});
}

}  // namespace

// ---- one room

PvpOneRoomProxy::PvpOneRoomProxy(std::shared_ptr<OneRoomFrame> frame)
    : m_frame(std::move(frame)), m_taps(m_frame->on(EventType::TAP, [this] { join(); })) {
    // Until the first page arrives the entry counts as an empty place, so a tap on it does
    // nothing.
    setRoom(nullptr);
}

void PvpOneRoomProxy::setRoom(const HallRoomStruct* room) {
    // The room is copied because the pointer leads into the model's list, which the next page
    // replaces, while a tap may come at any time between.
    m_room = room ? std::optional(*room) : std::nullopt;
    // An empty place and a room in battle get the plain arrow, since join() stays silent for them.
    // A full or pairing room keeps the other cursor, because a tap there is answered with a tip.
    m_frame->setCursor(room && room->roomState != RST_BATTLE ? Cursor::BY_USE : Cursor::ARROW);
    if (!room) return m_frame->setState(OneRoomFrame::NO_ROOM);
    m_frame->lblRoomID->setText(fmt::to_string(room->id));
    m_frame->lblTitle->setText(room->roomName);
    m_frame->imgLock->setVisible(room->isValidate);
    m_frame->lblMapName->setText(RoomTool::getMapname(room->mapId));
    m_frame->lblPlayerNum->setText(fmt::format("{}/{}", room->curNum, room->maxNum));
    m_frame->lblScore->setText(withNumber(GameText::UI_TEXT_75, room->score));
    m_frame->lblScore->setVisible(room->score > 0);
    showState();
}

// Needs m_room to be set: setRoom() calls it only after the return for an empty place.
void PvpOneRoomProxy::showState() {
    const auto show = [this](const char* state, const std::string& text) {
        m_frame->setState(state);
        m_frame->lblState->setText(text);
    };
    // A waiting room with 3 of 3 players gets the look of one that can't be joined, though its
    // text stays that of a waiting room.
    const bool isFull = m_room->curNum >= m_room->maxNum;
    switch (m_room->roomState) {
        case RST_BATTLE: return show(OneRoomFrame::CAN_NOT_JOIN, GameText::UI_TEXT_85);
        case RST_PAIR: return show(OneRoomFrame::CAN_NOT_JOIN, GameText::UI_TEXT_95);
        case RST_WAIT:
            return show(isFull ? OneRoomFrame::CAN_NOT_JOIN : OneRoomFrame::WAITING, GameText::UI_TEXT_96);
        default: CLog::log(fmt::format("未处理的房间状态：{}", m_room->roomState), "PvpOneRoomProxy");
    }
}

// Goes by the room as the last page described it. The state is looked at before the number of
// players, so a room that is both pairing and full is answered with the tip about pairing.
void PvpOneRoomProxy::join() const {
    if (!m_room) return;
    switch (m_room->roomState) {
        case RST_BATTLE: return;
        case RST_PAIR: return tellPlayer(GameText::TIP_72);
        case RST_WAIT: break;
        default:
            return CLog::log(fmt::format("未处理的加入房间状态：{}", m_room->roomState), "PvpOneRoomProxy");
    }
    // Comes before the question for a password, so that nobody types one for a room that has no
    // place left.
    if (m_room->curNum >= m_room->maxNum) return tellPlayer(GameText::TIP_98);
    if (m_room->isValidate)
        CWindowManager::getInstance().openWindow(WindowId::UI_ENTER_ROOM_PASSWORD, *m_room);
    else
        RoomTool::reqJoinRoom(m_room->id, ROOM_TYPE::ROOM_PVP, BATTLE_MODE::MODE_RANDOM);
}

// ---- the hall

PvpRoomListView::PvpRoomListView() : PvpRoomListView(std::make_shared<PvpRoomListFrame>()) {}

// The public constructor delegates here so that the frame exists before the base class is built:
// LobbyScreen, the entries, the menu and the tank icon must all work on the same one.
PvpRoomListView::PvpRoomListView(const std::shared_ptr<PvpRoomListFrame>& frame)
    : LobbyScreen(frame, CHAT_CHANNEL::CHANNEL_NORMAL),
      m_frame(frame),
      m_rooms{PvpOneRoomProxy(frame->frmRoom1), PvpOneRoomProxy(frame->frmRoom2),
              PvpOneRoomProxy(frame->frmRoom3), PvpOneRoomProxy(frame->frmRoom4)},
      m_topMenu(frame->frmTopMenu),
      m_tank(frame->frmTankIcon) {
    CharModel& character = CharModel::getInstance();
    // This runs again on each CRYSTAL_CHANGE, long after the constructor has ended. The captured
    // reference stays good because it names the model itself and not a local variable.
    const auto showCrystals = [this, &character] {
        m_frame->frmPvpCoin->lblNum->setText(fmt::to_string(character.crystal.get()));
    };
    showCrystals();
    m_frame->lblWin->setText(withNumber(GameText::UI_TEXT_8, character.winGame));
    showTank();
    listenToControls();
    keep(RoomModel::getInstance().getMessage(RoomEvent::ROOM_LIST_INIT, [this] { showPage(); }));
    // Who isn't let into a room has seen an old page. But the page itself may be what was refused: then none
    // comes that would start the timer.
    keep(NetMsg::after(MSG_SYSTEM_ERRORMESSAGE, [this] {
        // With no page under way, the error belongs to something else, such as a refused join, and
        // the page is fetched anew at once. If the page itself was refused, asking at once could
        // bring one refusal after another, so the flag is cleared and the timer waits 10 seconds
        // before it asks for the page last shown.
        if (!std::exchange(m_isAsking, false)) return turnPage(0);
        constexpr i64 WHEN_REFUSED = 10'000;
        m_refresh = clock().after(WHEN_REFUSED, [this] { ask(m_site); });
    }));
    keep(character.getMessage(CharEvent::CRYSTAL_CHANGE, showCrystals));
    keep(TankInstanceModel::getInstance().getMessage(TankInstanceEvent::PVP_STATE_CHANGE,
                                                     [this] { showTank(); }));
    // Comes last, when the listeners for the page and for a refusal are already in place.
    ask(0);
}

void PvpRoomListView::release() {
    // The timer's callback uses this view, so it must end before the parts it works with are
    // released; the base class comes last.
    m_refresh.end();
    m_sliding.end();
    m_tank.release();
    m_topMenu.release();
    LobbyScreen::release();
}

void PvpRoomListView::listenToControls() {
    const auto does = [this](const std::shared_ptr<Node>& control, std::function<void()> act) {
        keep(control->on(EventType::TAP, [act = std::move(act)] { act(); }));
    };
    // The id and the data are captured by copy, because the references end with this call while
    // the tap comes later.
    const auto opens = [&](const std::shared_ptr<Node>& control, const auto& id, const auto&... data) {
        does(control, [id, data...] { CWindowManager::getInstance().openWindow(id, data...); });
    };
    does(m_frame->btnBack, [] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN); });
    // Sites count rooms, not pages: from site 4 the two buttons ask for 0 and 8.
    does(m_frame->btnLastPage, [this] { turnPage(-PAGE_ROOM_NUM); });
    does(m_frame->btnNextPage, [this] { turnPage(PAGE_ROOM_NUM); });
    does(m_frame->btnSinglePair, [this] { matchAlone(); });
    glow(m_frame->imgLight, 0.5, 1.5);
    opens(m_frame->btnShop, WindowId::UI_SHOP, STORE_TYPE::STORE_BATTLEARENA);
    opens(m_frame->btnRank, WindowId::UI_PVP_RANK);
    opens(m_frame->btnCreateRoom, WindowId::UI_PVP_CREATE_ROOM);
    opens(m_frame->btnFindRoom, WindowId::UI_FIND_ROOM);
    answerPress(*m_frame->frmTankIcon);
    opens(m_frame->frmTankIcon, WindowId::UI_ROOM_SELECT_TANK, std::optional(ROOM_TYPE::ROOM_PVP));
}

void PvpRoomListView::ask(i32 site) {
    // Stays set until showPage() or an error message clears it, so a request for a page must go
    // through here to be recognised when it is refused.
    m_isAsking = true;
    RoomTool::notifyInHall(ROOM_TYPE::ROOM_PVP, site);
}

// Counts from the site the model holds. A step of 0 fetches the same page again.
void PvpRoomListView::turnPage(i32 by) {
    ask(RoomModel::getInstance().curPageSite() + by);
}

void PvpRoomListView::showPage() {
    m_isAsking = false;
    const auto& rooms = RoomModel::getInstance().getRoomList();
    // Goes over the entries and not the rooms, so that with 3 rooms the fourth entry is emptied
    // instead of keeping a room of the page before.
    for (std::size_t i = 0; i < m_rooms.size(); ++i)
        m_rooms[i].setRoom(i < rooms.size() ? &rooms[i] : nullptr);
    m_frame->grpNoRooms->setVisible(rooms.empty());
    slideIn(RoomModel::getInstance().curPageSite());
    constexpr i64 WHEN_EMPTY = 5000, WHEN_NOT_FULL = 10'000;
    // The old timer ends in any case, so a full page stays until the player turns it. With 2 rooms
    // the first page is asked for after 10 seconds, with none after 5.
    m_refresh.end();
    if (rooms.size() < m_rooms.size())
        m_refresh = clock().after(rooms.empty() ? WHEN_EMPTY : WHEN_NOT_FULL, [this] { ask(0); });
}

/// Another page comes from the side where it lies.
void PvpRoomListView::slideIn(i32 site) {
    // A refresh of the page on show moves nothing. As m_site starts at 0, the first page of the
    // hall also appears without sliding.
    if (site == m_site) return;
    constexpr f64 WAY = 120, SECONDS = 0.2;
    const f64 from = site > m_site ? WAY : -WAY;
    m_site = site;
    // `left` runs from 1 to 0. Going from site 4 to 8, the left column starts at 320, fully
    // transparent, and ends at 200, opaque; going back it starts at 80. The callback holds the
    // frame and not the view.
    m_sliding = play(change(1, 0, SECONDS, [frame = m_frame, from](f64 left) {
        constexpr f64 LEFT = 200, RIGHT = 972;
        for (const auto& [room, x] : {std::pair(frame->frmRoom1, LEFT), std::pair(frame->frmRoom2, RIGHT),
                                      std::pair(frame->frmRoom3, LEFT), std::pair(frame->frmRoom4, RIGHT)}) {
            room->setX(x + from * left);
            room->setAlpha(1 - left);
        }
    }));
}

void PvpRoomListView::showTank() {
    const TankPtr tank = TankInstanceTool::getPVPOnBattleTank();
    if (!tank) return m_tank.setNothing();
    m_tank.setTank(*tank);
    m_frame->lblScore->setText(withNumber(GameText::UI_TEXT_104, tank->m_elo));
    m_frame->lblTotalScore->setText(
        withNumber(GameText::UI_TEXT_103, TankInstanceTool::getAllTankTotalElo()));
}

void PvpRoomListView::matchAlone() {
    // A match needs a tank chosen for it, so without one the player gets a message and the pairing
    // window stays closed.
    if (!TankInstanceTool::getPVPOnBattleTank()) return tellPlayer(GameText::UI_TEXT_92);
    CWindowManager::getInstance().openWindow(WindowId::UI_PVP_PAIR);
}

}  // namespace kv
