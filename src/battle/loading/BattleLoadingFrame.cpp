/*
 * Lays out the screen shown while a battle loads, and the cells and convoys that stand on it. Each
 * constructor describes its parts as a nested list, and `as` ties a part to the member through
 * which it is filled later. The state given to BattleLoadingFrame picks journey(), teams() or
 * commanders(); members that belong to another branch stay null, and callers test them to learn
 * what there is. Within a cell, the state COMPLETE changes the picture of the frame.
 */
#include "battle/loading/BattleLoadingFrame.h"

#include "core/GameDefine.h"
#include "platform/motion/Motion.h"
#include "theme/StageBackground.h"
#include "theme/TopBand.h"

namespace kv {

namespace {

constexpr Colour CREAM = FontDefine::FONT_COLOR_WHITE, GOLD = 0xffd257;

/// A text in the middle of its place, smaller where it is too long.
template <class LabelType>
Part<LabelType> line(f64 x, f64 y, f64 width, f64 height, f64 letters, Colour colour) {
    // The text starts empty and is written through its member. Callers can chain more settings
    // after these, as the map name does with an outline of 4 in place of 3.
    return part<LabelType>("")
        .at(x, y)
        .sized(width, height)
        .set(&Label::setFontSize, letters)
        .set(&Label::setColour, colour)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setOutline, Tone::DARK, 3.0)
        .set(&Label::setShrinking, true);
}

Part<C2DAnimClip> avatar(f64 x, f64 y, f64 width, f64 height) {
    return part<C2DAnimClip>().at(x, y).sized(width, height).set(&C2DAnimClip::setAutoScale, true);
}

/// A frame that lights up when its player has loaded.
Part<C2DImage> frame(const std::string& normal, const std::string& complete) {
    // The normal picture serves in each state but COMPLETE. Both kinds of cell share that one
    // name, so this works for either.
    return part<C2DImage>().varies(&Picture::setSource, ui("loading/" + normal),
                                   {{BattleLoadingHexagonFrame::COMPLETE, ui("loading/" + complete)}});
}

/// The way that is drawn on it leads to the right, or to the left.
Part<Node> ground(bool leadsToTheLeft) {
    auto map = part<Node>().with({part<StageBackground>(ui("public/bg2.jpg"))});
    // A scale of -1 mirrors around x = 0 and would put the map to the left of the stage. Moved by
    // GAME_WIDTH, a point at x appears at GAME_WIDTH - x.
    if (leadsToTheLeft) map.at(GameDefine::GAME_WIDTH, 0).set(&Node::setScaleX, -1);
    return map;
}

}  // namespace

BattleLoadingHexagonFrame::BattleLoadingHexagonFrame(bool isOfFoe) : Layout(434, 354), isFoe(isOfFoe) {
    // The bar and the percentage belong to State1 only, so they go when the cell turns COMPLETE,
    // while avatar, frame and name stay.
    build({
        part<C2DImage>(ui("loading/hexagon1_1.png")),
        avatar(109, 12, 216, 256).as(NAMED(animTankAvatar)),
        isFoe ? frame("hexagon1_2_foe.png", "hexagon1_3_foe.png") : frame("hexagon1_2.png", "hexagon1_3.png"),
        line<TextLabel>(82, 253, 270, 44, 32, CREAM).as(NAMED(lblPlayerName)),
        part<LoadingBarFrame>().as(NAMED(frmLoading)).at(75, 224).scaled(0.25).only({"State1"}),
        line<NumLabel>(157, 307, 120, 32, 30, GOLD).as(NAMED(lblProgress)).only({"State1"}),
    });
    // These names must match those given to only() and varies() above, or parts would wait for a
    // state that never comes.
    setStates({"State1", COMPLETE});
}

// This cell has no bar and no percentage: the level takes that place, and COMPLETE changes only
// the frame.
BattleLoadingHexagon2Frame::BattleLoadingHexagon2Frame() : Layout(457, 373) {
    build({
        part<C2DImage>(ui("loading/hexagon2_1.png")),
        avatar(114, 12, 229, 272).as(NAMED(animTankAvatar)),
        frame("hexagon2_2.png", "hexagon2_3.png"),
        line<TextLabel>(88, 268, 281, 44, 34, CREAM).as(NAMED(lblPlayerName)),
        line<TextLabel>(158, 320, 141, 38, 32, GOLD).as(NAMED(lblLevel)),
    });
    setStates({"State1", COMPLETE});
}

BattleLoadingTeamFrame::BattleLoadingTeamFrame(u32 seats, Side side) {
    /// By seats: the size of the team, how large its cells are, and where they stand on the left side.
    struct Places {
        Size size;
        f64 scale;
        std::array<Point, 3> cells;
    };
    // In each row the first cell is the one nearest to the other side. A single cell is shown at
    // 1.33, where its 434 pixels become 577 and fill the width of 578.
    constexpr Places PLACES[] = {{{578, 502}, 1.33, {{{72, 125}}}},
                                 {{766, 600}, 1, {{{332, 240}, {0, 63}}}},
                                 {{766, 708}, 1, {{{332, 177}, {0, 0}, {0, 354}}}}};
    constexpr Size CELL{434, 354};
    constexpr Point MIDDLE{CELL.width / 2, CELL.height / 2};  // cells grow around it
    // No seats still gives one cell and five give three, which keeps the index into PLACES between
    // 0 and 2.
    const u32 count = std::clamp<u32>(seats, 1, 3);
    const auto& [size, scale, cells] = PLACES[count - 1];
    // Seats beyond the count get a cell too, at a zeroed place, but it isn't present. So all three
    // members can be used without a check, however small the team is.
    const auto cell = [&](u32 seat) {
        // The right side mirrors the left. With two seats the first cell stands at 332 on the left
        // and at 766 - 434 - 332 = 0 on the right, both times towards the middle of the screen.
        const f64 x = side == Side::LEFT ? cells[seat].x : size.width - CELL.width - cells[seat].x;
        return part<BattleLoadingHexagonFrame>(side == Side::RIGHT)
            .set(&Node::setPivot, MIDDLE)
            .at(x + MIDDLE.x, cells[seat].y + MIDDLE.y)
            .scaled(scale)
            .set(&Node::setPresent, seat < count);
    };
    setSize(size.width, size.height);
    build({cell(0).as(NAMED(cvsLoading0)), cell(1).as(NAMED(cvsLoading1)), cell(2).as(NAMED(cvsLoading2))});
}

TanksOnTheirWay::TanksOnTheirWay() : Layout(1920, 1080) {
    const auto tank = [this](std::size_t i, Point place, f64 scale) {
        return part<LargeTankFrame>(LargeTankFrame::On::NOTHING)
            .as(frmTanks[i], "frmTank")
            .at(place.x, place.y)
            .scaled(scale);
    };
    // The tank to drive, number 0, is the largest and comes after the other two, so that it lies
    // over them. All of them and the name hang on m_convoy, which driveTo() moves as one.
    build({part<Node>()
               .as(m_convoy, "")
               .with({
                   tank(1, {1490, 100}, 0.5),
                   tank(2, {1530, 430}, 0.5),
                   tank(0, {1080, 200}, 0.76),
                   line<TextLabel>(1180, 766, 420, 56, 40, CREAM).as(NAMED(lblPlayerName)),
               })});
}

void TanksOnTheirWay::show(const std::vector<std::string>& cards, const std::string& playerName) {
    // Places without a card are set to an empty one, so nothing stays from an earlier call. Cards
    // after the third are ignored.
    for (std::size_t i = 0; i < frmTanks.size(); ++i)
        frmTanks[i]->setCard(i < cards.size() ? cards[i] : "");
    lblPlayerName->setText(playerName);
}

void TanksOnTheirWay::driveTo(i32 percent) {
    constexpr f64 WHOLE_WAY = 80, SECONDS = 0.4;
    // The target is counted from the start, not from where the convoy is: 50 percent is x = -40
    // and 100 percent is -80. Percentages that are skipped or repeated therefore don't add up to a
    // wrong place.
    m_driving = play(moveToX(m_convoy, -WHOLE_WAY * percent / 100, SECONDS));
}

BattleLoadingFrame::BattleLoadingFrame(const std::string& state, const LoadingTeams& sides)
    : Layout(1920, 1080) {
    // Later parts lie over earlier ones: first the ground, then who fights, then the name of the
    // map, the bar and the percentage. A state that is neither PVE nor PVP gets the commanders.
    build({
        ground(state == STATE_PVE),
        state == STATE_PVE   ? journey()
        : state == STATE_PVP ? teams(sides)
                             : commanders(),
        windowEdges({part<Node>()
                         .sized(1080, 130)
                         .anchored({.top = 0, .centreX = 0})
                         .with({
                             part<C2DImage>(ui("loading/map_plate.png")),
                             line<TextLabel>(200, 14, 680, 76, 56, 0xffffff)
                                 .as(NAMED(lblMapName))
                                 .set(&Label::setFadingColour, 0xffffff, 0xffe6bd)
                                 .set(&Label::setOutline, Tone::DARK, 4.0),
                         })}),
        part<LoadingBarFrame>().as(NAMED(frmLoading)).at(393, 932),
        line<NumLabel>(860, 954, 200, 56, 44, 0xffffff)
            .as(NAMED(lblProgress))
            .set(&Label::setOutline, 0x5f2c00, 4.0),
    });
    // Only the chosen state is made known, as the parts of the others were never built. To show
    // another one, a new frame is needed.
    setStates({state});
}

AnyPart BattleLoadingFrame::journey() {
    // The goal has no picture yet; it is set once that picture has loaded.
    return part<Node>().filling().with({
        part<C2DBitmapImage>().as(NAMED(imgGoal)).at(130, 230).sized(800, 600),
        part<TanksOnTheirWay>().as(NAMED(frmTanks)),
        part<LoadingTipsFrame>().at(560, 842),
    });
}

/// The player's own side stands on the left.
AnyPart BattleLoadingFrame::teams(const LoadingTeams& teams) {
    using Side = BattleLoadingTeamFrame::Side;
    const auto side = [&](Side where) {
        // A player in B gets B on the left (true == true) and A on the right (true == false). For
        // a player in A it is the other way round. frmTeam is A and frmBlueTeam is B wherever they
        // stand, so they can be filled by camp without asking for the side.
        const bool isB = teams.isPlayerInB == (where == Side::LEFT);
        return part<BattleLoadingTeamFrame>(isB ? teams.seatsOfB : teams.seatsOfA, where)
            .as(isB ? frmBlueTeam : frmTeam, isB ? "frmBlueTeam" : "frmTeam");
    };
    return clash(part<Row>(60.0).centred().with({side(Side::LEFT), side(Side::RIGHT)}));
}

AnyPart BattleLoadingFrame::commanders() {
    const auto commander = [](f64 x) { return avatar(x, 150, 560, 700); };
    // Each text is centred under its portrait: 180 + 560 / 2 and 160 + 600 / 2 are both 460, and
    // on the other side both are 1460.
    return clash(part<Node>().filling().with({
        commander(180).as(NAMED(imgSelfAvatar)),
        commander(1180).as(NAMED(imgEnemyAvatar)),
        line<TextLabel>(160, 850, 600, 60, 44, CREAM).as(NAMED(lblSelfDesc)),
        line<TextLabel>(1160, 850, 600, 60, 44, CREAM).as(NAMED(lblEnmeyDesc)),
    }));
}

// Shared by teams and commanders. The letters come last to lie over both sides. This is the only
// place that sets imgVersus, so it is null in a journey.
AnyPart BattleLoadingFrame::clash(const AnyPart& sides) {
    return part<Node>().filling().with({
        part<StageBackground>(ui("loading/clash.png")),
        sides,
        part<C2DBitmapImage>(ui("loading/versus.png")).as(NAMED(imgVersus)).at(734, 134),
    });
}

}  // namespace kv
