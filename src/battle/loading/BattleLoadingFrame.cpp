#include "battle/loading/BattleLoadingFrame.h"

#include <array>

#include "theme/StageBackground.h"

namespace kv {

namespace {

constexpr Colour DARK = 0x04101a, CREAM = 0xfff1d9, GOLD = 0xffd257;

/// A text in the middle of its place, smaller where it is too long.
template <class LabelType>
Part<LabelType> line(f64 x, f64 y, f64 width, f64 height, f64 letters, Colour colour) {
    return part<LabelType>("")
        .at(x, y)
        .sized(width, height)
        .set(&Label::setFontSize, letters)
        .set(&Label::setColour, colour)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setOutline, DARK, 3.0)
        .set(&Label::setShrinking, true);
}

Part<C2DAnimClip> avatar(f64 x, f64 y, f64 width, f64 height) {
    return part<C2DAnimClip>().at(x, y).sized(width, height).set(&C2DAnimClip::setAutoScale, true);
}

/// A frame that turns green when its player has loaded.
Part<C2DImage> frame(const std::string& normal, const std::string& complete) {
    return part<C2DImage>().varies(&Picture::setSource, normal,
                                   {{BattleLoadingHexagonFrame::COMPLETE, complete}});
}

}  // namespace

BattleLoadingHexagonFrame::BattleLoadingHexagonFrame() : Layout(434, 354) {
    build({
        part<C2DImage>(ui("loading/hexagon1_1.png")),
        avatar(109, 12, 216, 256).as(NAMED(animTankAvatar)),
        frame(ui("loading/hexagon1_2.png"), ui("loading/hexagon1_3.png")),
        line<TextLabel>(82, 253, 270, 44, 32, CREAM).as(NAMED(lblPlayerName)),
        part<LoadingBarFrame>().as(NAMED(frmLoading)).at(75, 224).scaled(0.25).only({"State1"}),
        line<NumLabel>(157, 307, 120, 32, 30, GOLD).as(NAMED(lblProgress)).only({"State1"}),
    });
    setStates({"State1", COMPLETE});
}

BattleLoadingHexagon2Frame::BattleLoadingHexagon2Frame() : Layout(457, 373) {
    build({
        part<C2DImage>(ui("loading/hexagon2_1.png")),
        avatar(114, 12, 229, 272).as(NAMED(animTankAvatar)),
        frame(ui("loading/hexagon2_2.png"), ui("loading/hexagon2_3.png")),
        line<TextLabel>(88, 268, 281, 44, 34, CREAM).as(NAMED(lblPlayerName)),
        line<TextLabel>(158, 320, 141, 38, 32, GOLD).as(NAMED(lblLevel)),
    });
    setStates({"State1", COMPLETE});
}

BattleLoadingTeamFrame::BattleLoadingTeamFrame(u32 seats, Side side) {
    /// By seats: the size of the team, and where its cells stand on the left side.
    struct Places {
        Size size;
        std::array<Point, 3> cells;
    };
    constexpr Places PLACES[] = {{{434, 502}, {{{0, 125}}}},
                                 {{766, 600}, {{{332, 240}, {0, 63}}}},
                                 {{766, 708}, {{{332, 177}, {0, 0}, {0, 354}}}}};
    constexpr Size CELL{434, 354};
    constexpr Point MIDDLE{CELL.width / 2, CELL.height / 2};  // cells grow around it
    const u32 count = std::clamp<u32>(seats, 1, 3);
    const auto& [size, cells] = PLACES[count - 1];
    const auto cell = [&](u32 seat) {
        const f64 x = side == Side::LEFT ? cells[seat].x : size.width - CELL.width - cells[seat].x;
        return part<BattleLoadingHexagonFrame>()
            .set(&Node::setPivot, MIDDLE)
            .at(x + MIDDLE.x, cells[seat].y + MIDDLE.y)
            .set(&Node::setPresent, seat < count);
    };
    setSize(size.width, size.height);
    build({cell(0).as(NAMED(cvsLoading0)), cell(1).as(NAMED(cvsLoading1)), cell(2).as(NAMED(cvsLoading2))});
}

BattleLoadingFrame::BattleLoadingFrame(const std::string& state, u32 seatsOfA, u32 seatsOfB)
    : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("public/bg2.jpg")),
        fighters(state, seatsOfA, seatsOfB),
        part<C2DImage>(ui("loading/map_plate.png")).at(420, 0),
        line<TextLabel>(620, 14, 680, 76, 56, 0xffffff)
            .as(NAMED(lblMapName))
            .set(&Label::setFadingColour, 0xffffff, 0xffe6bd)
            .set(&Label::setOutline, DARK, 4.0),
        part<LoadingBarFrame>().as(NAMED(frmLoading)).at(393, 932),
        line<NumLabel>(860, 954, 200, 56, 44, 0xffffff)
            .as(NAMED(lblProgress))
            .set(&Label::setOutline, 0x5f2c00, 4.0),
    });
    setStates({state});
}

AnyPart BattleLoadingFrame::fighters(const std::string& state, u32 seatsOfA, u32 seatsOfB) {
    using Side = BattleLoadingTeamFrame::Side;
    if (state == STATE_PVE)
        return part<Row>(60.0)
            .anchored({.top = 117, .centreX = 0})
            .with({part<BattleLoadingTeamFrame>(seatsOfA, Side::LEFT).as(NAMED(frmTeam)),
                   part<C2DBitmapImage>().as(NAMED(imgBoss)).sized(960, 720)});

    const auto commander = [](f64 x) { return avatar(x, 150, 560, 700); };
    const AnyPart sides =
        state == STATE_PVP
            ? AnyPart(part<Row>(60.0).centred().with(
                  {part<BattleLoadingTeamFrame>(seatsOfA, Side::LEFT).as(NAMED(frmTeam)),
                   part<BattleLoadingTeamFrame>(seatsOfB, Side::RIGHT).as(NAMED(frmBlueTeam))}))
            : AnyPart(part<Node>().filling().with({
                  commander(180).as(NAMED(imgSelfAvatar)),
                  commander(1180).as(NAMED(imgEnemyAvatar)),
                  line<TextLabel>(160, 850, 600, 60, 44, CREAM).as(NAMED(lblSelfDesc)),
                  line<TextLabel>(1160, 850, 600, 60, 44, CREAM).as(NAMED(lblEnmeyDesc)),
              }));
    return part<Node>().filling().with({
        part<StageBackground>(ui("loading/clash.png")),
        sides,
        part<C2DBitmapImage>(ui("loading/versus.png")).as(NAMED(imgVersus)).at(734, 134),
    });
}

}  // namespace kv
