/*
 * Lays out the screens of a room. RoomFrame builds what both kinds share, and the derived frames
 * then add their line, their seats and, for two teams, the map and the button for changing sides.
 * Seats are made by addSeat() and gathered in seatsA and seatsB, where the index is the place
 * within the camp.
 */
#include "rooms/RoomFrames.h"

#include "core/GameText.h"
#include "protocol/BattleCodes.h"
#include "rooms/PvpSelectMapView.h"
#include "theme/StageBackground.h"
#include "theme/TopBand.h"

namespace kv {

namespace {
using namespace CAMP_TYPE;
}

RoomFrame::RoomFrame(const char* stage) : Layout(1920, 1080) {
    // The floor runs from -400 to 2320, so its width is 1920 + 2 * 400 = 2720.
    constexpr f64 BEYOND = 400;  // the design area, in windows of another shape
    build({
        part<StageBackground>(ui("public/bg2.jpg")),
        part<C2DImage>(ui(stage)).at(-BEYOND, 0).touch(Touch::NONE),
        part<Box>(Colour(0x050d15, 0.92))  // the floor goes on
            .at(-BEYOND, 1080)
            .sized(1920 + 2 * BEYOND, BEYOND)
            .touch(Touch::NONE),
        windowEdges({part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack))}),
        part<TextLabel>()
            .as(NAMED(lblRoomId))
            .at(1292, 50)
            .sized(460, 52)
            .set(&Label::setFontSize, 40)
            .set(&Label::setAlign, TextAlign::RIGHT)
            .set(&Label::setColour, 0xc0f2ff)
            .set(&Label::setOutline, 0x0a2234, 2.4),
        part<C2DButton>(BtnLock).as(NAMED(btnLock)).at(1777, 24),
        part<C2DButton>(Btn_2_7)
            .as(NAMED(btnStart))
            .set(&Node::setPivot, Point{211, 70})
            .at(1649, 978)
            .with({
                part<ButtonLabel1>("").as(NAMED(lblStart)),
            }),
    });
}

// Puts the seat on the screen but into neither list. The caller must store what it gets back in
// the list of the same camp, or code that goes through the seats won't find it.
std::shared_ptr<RoomPlayerFrame> RoomFrame::addSeat(i32 camp, const std::string& name, f64 x, f64 y,
                                                    f64 scale) {
    auto seat = std::make_shared<RoomPlayerFrame>(camp);
    seat->setName(name);
    seat->setPosition(x, y);
    seat->setScale(scale);
    add(seat);
    return seat;
}

LadderRoomFrame::LadderRoomFrame() : RoomFrame("pvp/team_stage.png") {
    // The seats stand at 427, 803 and 1179. seatsB stays empty in this frame, so code for every
    // room must not count on finding a seat there.
    constexpr f64 FIRST = 427, PITCH = 376;
    build({part<C2DImage>(ui("pvp/room_line.png")).at(330, 780).sized(1260, 12).touch(Touch::NONE)});
    for (int i = 0; i < 3; ++i)
        seatsA.push_back(addSeat(CAMP_A, fmt::format("frmPlayer{}", i + 1), FIRST + i * PITCH, 206, 1.6));
}

FreeRoomFrame::FreeRoomFrame() : RoomFrame("pvp/camps_stage.png") {
    // Camp A stands at 60, 315 and 570, camp B at 1115, 1370 and 1625. The wider space between
    // them holds the sign at 840.
    constexpr f64 FIRST_A = 60, FIRST_B = 1115, PITCH = 255;
    build({
        part<C2DImage>(ui("pvp/room_line.png")).at(160, 606).sized(1600, 12).touch(Touch::NONE),
        part<C2DImage>(ui("pvp/img_vs.png")).at(840, 296).sized(240, 200).touch(Touch::NONE),
        MapItemRenderer::picture(imgMap, lblMapName).at(737, 664),
        part<C2DButton>(Btn_3_1, GameText::ROOMS_CHANGE_TEAM).as(NAMED(btnChangeTeam)).at(1472, 748),
    });
    // Between the lamps.
    lblRoomId->setX(598);
    // The base constructor had put the label and the lock at the right. The label is 460 wide and
    // now ends at 1058, so the lock follows 18 further on; moving one means moving the other.
    btnLock->setX(1076);
    // Each turn adds one seat to both lists, which keeps them equally long, with the same index
    // for the same place in either camp.
    for (int i = 0; i < 3; ++i) {
        seatsA.push_back(addSeat(CAMP_A, fmt::format("frmPlayerA{}", i + 1), FIRST_A + i * PITCH, 180, 1.2));
        seatsB.push_back(addSeat(CAMP_B, fmt::format("frmPlayerB{}", i + 1), FIRST_B + i * PITCH, 180, 1.2));
    }
}

}  // namespace kv
