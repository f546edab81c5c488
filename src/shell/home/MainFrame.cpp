/*
 * Draws the town and keeps it moving. `MainFrame` is a scroller whose content, `Town`, places
 * scenery, buildings, name plates and dots, and stores those that others need in the members of
 * the frame. Afterwards vehicles and ships are added to the two empty nodes `roads` and `sea`, so
 * they are drawn above the ground and behind the buildings. Their endless motions, like the
 * animated buildings, run on the shared `ambience` clock. What a tap opens is decided outside.
 */
#include "shell/home/MainFrame.h"

#include <span>

#include "core/GameText.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Clip.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "theme/Labels.h"
#include "theme/RedDot.h"

namespace kv {

namespace {

std::string home(const char* file) {
    return ui(std::string("home/") + file);
}

/// The name of a building, on a plate below it. Who touches it touches the building. The campaign's is
/// golden, larger than the others, and a light runs over it: there one goes on.
class NamePlate : public Layout {
public:
    // The width follows the text: a label 100 wide gives a plate of 100 + 2 * 26 = 152, or 200 if
    // golden. The pivot is set after the width, as it is the middle of the finished plate, and
    // scaling then keeps that middle in place.
    NamePlate(const std::string& name, const std::shared_ptr<Node>& building, bool isGolden) : Layout(0, 62) {
        constexpr double EDGE = 26, GOLDEN_EDGE = 50;
        setTouch(Touch::SELF);
        // The plate stands beside the building in the tree, not inside it, so touches would not
        // reach the building by themselves. Each of these events is stopped here and sent out anew
        // from the building, whose own listeners then answer as if it had been touched.
        for (const EventType type :
             {EventType::PRESS, EventType::RELEASE, EventType::ROLL_OUT, EventType::TAP})
            keep(on(type, [building, type](Event& event) {
                event.stop();
                building->dispatch(type);
            }));
        const auto label = std::make_shared<TextLabel>(name);
        label->setFontSize(32);
        label->setColour(FontDefine::FONT_COLOR_WHITE);
        label->setOutline(0x06111b, 3);
        const double edge = isGolden ? GOLDEN_EDGE : EDGE;
        setWidth(label->width() + 2 * edge);
        setPivot({width() / 2, height() / 2});
        setScale(isGolden ? 1.35 : 0.9);
        const auto plate =
            std::make_shared<C2DImage>(home(isGolden ? "name_plate_gold.png" : "name_plate.png"));
        // The picture is stretched to the size found from the label.
        plate->setSize(width(), height());
        build({
            Part<C2DImage>(plate),
            Part<TextLabel>(label).anchored({.centreX = 0, .centreY = -2}),
        });
        constexpr double PAUSE = 5;
        if (isGolden) runLight(plate, PAUSE);
    }
};

/// A point of the road net, as the town is drawn: seen from the side, and then made smaller.
Point onRoad(Point p) {
    // Growing x leads right and down on the screen, growing y leads left and down. The point {468,
    // 618} becomes x = (468 - 618 + 1412) * 0.85 = 1072.7 and y = (543 + 100) * 0.85 = 546.55.
    constexpr double SCALE = 0.85;
    return {(p.x - p.y + 1412) * SCALE, ((p.x + p.y) / 2 + 100) * SCALE};
}

/// A way that a vehicle drives. It comes out from behind a building, and goes behind another one.
struct Route {
    const char* vehicle;
    // Corners in units of the road net, not of the screen. At least one point is needed, as
    // `drive` reads the first without asking.
    std::initializer_list<Point> way;
    double pause;  // seconds until the next one comes
};

// Vehicles are drawn for one direction and mirrored for the other, so all ways lead down on the screen.
const Route ROUTES[] = {
    {"truck_blue.png", {{468, 618}, {748, 618}, {748, 720}}, 6},
    {"truck_sand.png", {{748, 200}, {748, 388}, {982, 388}, {982, 490}}, 3},
    {"tank.png", {{236, 736}, {236, 862}, {468, 862}, {468, 960}}, 9},
    {"truck_sand.png", {{747, 850}, {747, 1477}}, 5},  // over the bridge
};
constexpr double ROAD_SPEED = 62;  // units of the road net a second

struct Voyage {
    const char* ship;
    Point from, to;
    double scale, seconds, pause;
};
const Voyage VOYAGES[] = {
    {"freighter.png", {1760, 905}, {1280, 1145}, 0.8, 80, 12},
    {"patrol_boat.png", {560, 890}, {120, 1110}, 0.85, 44, 16},
    {"patrol_boat.png", {1190, 258}, {1020, 343}, 0.35, 60, 5},
};

/// Puts the vehicle on the road, and lets it come again and again.
Motion drive(const Route& route, Node& roads) {
    const auto vehicle = std::make_shared<C2DImage>(home(route.vehicle));
    // The position means a point two thirds down the picture, in the middle of its width, and
    // mirroring turns the vehicle around that same middle.
    vehicle->setPivot({vehicle->width() / 2, vehicle->height() * 0.67});
    vehicle->setAlpha(0);
    roads.add(vehicle);

    Point from = *route.way.begin();
    // Each round begins with a jump back to the start while the vehicle is still unseen, and only
    // then makes it visible.
    Motion way = call([vehicle, start = onRoad(from)] {
        vehicle->setPosition(start.x, start.y);
        vehicle->setAlpha(1);
    });
    for (const Point to : std::span(route.way.begin() + 1, route.way.end())) {
        // The ways run along one axis at a time. From {468, 618} to {748, 618} x grows, so the
        // vehicle faces right with 1; on to {748, 720} x stays equal, the way leads left, and -1
        // mirrors it.
        const double side = to.x > from.x ? 1 : -1;
        // The length is measured in the road net, before `onRoad`, so the speed is the same there
        // on all legs: 280 units at 62 a second take about 4.5 seconds, 102 units about 1.6.
        const double seconds = std::hypot(to.x - from.x, to.y - from.y) / ROAD_SPEED;
        // The turn comes before the move, so the vehicle already faces its new direction when the
        // leg begins.
        way = inOrder({way, call([vehicle, side] { vehicle->setScaleX(side); }),
                       moveTo(vehicle, onRoad(to), {seconds, Ease::LINEAR})});
        from = to;
    }
    const Motion leave = call([vehicle] { vehicle->setAlpha(0); });
    // The pause is split around the way. With 6 seconds the first vehicle comes after 3, and
    // between two of them lie 3 + 3.
    return repeat(inOrder({wait(route.pause / 2), way, leave, wait(route.pause / 2)}));
}

Motion sail(const Voyage& voyage, Node& sea) {
    const auto ship = std::make_shared<C2DImage>(home(voyage.ship));
    ship->setAlpha(0);
    ship->setScale(voyage.scale);
    sea.add(ship);
    // A round lasts both fades, the voyage and the pause: 3 + 80 + 3 + 12 = 98 seconds for the
    // freighter. The ship stands still while it fades, and is moved back to its start when it
    // can't be seen.
    return repeat(inOrder({
        call([ship, &voyage] { ship->setPosition(voyage.from.x, voyage.from.y); }),
        fadeTo(ship, 1, {3, Ease::LINEAR}),
        moveTo(ship, voyage.to, {voyage.seconds, Ease::LINEAR}),
        fadeTo(ship, 0, {3, Ease::LINEAR}),
        wait(voyage.pause),
    }));
}

}  // namespace

TownBuilding::TownBuilding(const std::string& picture, const std::string& animation) {
    setTouch(Touch::SELF);
    const auto shape = std::make_shared<C2DImage>(home((picture + ".png").c_str()));
    shape->setHitShape(true);
    add(shape);
    // A building without an animation is just its picture and needs no tick.
    if (animation.empty()) return;
    const auto clip = std::make_shared<Clip>(Animation::load(home(animation.c_str())));
    keep(ambience().tick.listen([clip] {
        // Frames count from 1. With 10 frames 9 differ: frame 3 is followed by 4, and frame 9 by 9
        // % 9 + 1 = 1, so the doubled picture is skipped. The lower bound of 1 keeps a clip of a
        // single frame from a division by zero.
        const int different = std::max(1, clip->totalFrames() - 1);  // the last one equals the first
        clip->showFrame(clip->currentFrame() % different + 1);
    }));
    add(clip);
}

/// All that lies in the town, in the order in which it is drawn.
class MainFrame::Town : public Layout {
public:
    std::shared_ptr<Node> sea, roads;

    // Fills the members of `frame` while it builds. A plate copies the pointer to its building
    // when it is made, and a braced list is worked through from left to right, so the buildings
    // have to stand before their plates.
    explicit Town(MainFrame& frame) : Layout(2100, 1080) {
        const auto building = [](const char* name, double x, double y, const char* animation = "") {
            return part<TownBuilding>(name, animation).at(x, y);
        };
        const auto plate = [](const std::string& name, const std::shared_ptr<Node>& owner, double centre,
                              double y, bool isGolden = false) {
            auto made = part<NamePlate>(name, owner, isGolden);
            // Callers give the top edge before scaling, but the pivot is the middle, so half the
            // height is added: 546 becomes 546 + 31 = 577.
            return made.at(centre, y + made.node()->height() / 2);
        };
        const auto dot = [](double x, double y) { return part<RedDot>().at(x, y); };
        constexpr double FAR = 10'000, HORIZON_TOP = -34, HORIZON_END = 1000;
        // A wide area of one colour above or below the picture. The upper one starts at -34 -
        // 10000 = -10034 and so ends exactly where the horizon begins; the lower one starts at
        // 1000.
        const auto beyond = [](Colour colour, double top) {
            return part<Box>(colour).at(-FAR, top).sized(2 * FAR, FAR).touch(Touch::NONE);
        };
        setTouch(Touch::CHILDREN);
        build({
            beyond(0x061226, HORIZON_TOP - FAR),
            beyond(0x0a2440, HORIZON_END),
            part<C2DImage>(home("horizon.png")).at(-960, HORIZON_TOP).touch(Touch::NONE),
            part<C2DImage>(home("town.png")).touch(Touch::NONE),
            part<Node>().as(NAMED(sea)).touch(Touch::NONE),
            part<Node>().as(NAMED(roads)).touch(Touch::NONE),
            building("expedition", 269, 299, "expedition.anim").as(frame.btnExpedition, "btnExpedition"),
            building("mail", 688, 249).as(frame.btnEmail, "btnEmail"),
            building("rank", 1268, 243).as(frame.btnRank, "btnRank"),
            building("mine", 1631, 288).as(frame.btnMine, "btnMine"),
            building("pvp", 182, 580).as(frame.btnPvp, "btnPvp"),
            building("shop", 564, 533).as(frame.btnPublicShop, "btnPublicShop"),
            building("pve", 898, 240, "pve.anim").as(frame.btnPve, "btnPve"),
            building("arena", 1366, 567).as(frame.btnChallenge, "btnChallenge"),
            building("chest", 1738, 582).as(frame.btnChest, "btnChest"),
            part<C2DImage>(home("town_front.png")).at(439, 712).touch(Touch::NONE),
            plate(GameText::TOWN_EXPEDITION, frame.btnExpedition, 473, 546),
            plate(GameText::UI_TITLE_12, frame.btnEmail, 859, 521),
            plate(GameText::TOWN_RANK, frame.btnRank, 1423, 535),
            plate(GameText::TOWN_MINE, frame.btnMine, 1802, 538),
            plate(GameText::TOWN_PVP, frame.btnPvp, 374, 843),
            plate(GameText::TOWN_SHOP, frame.btnPublicShop, 726, 818),
            plate(GameText::TOWN_PVE, frame.btnPve, 1137, 844, true),
            plate(GameText::TOWN_CHALLENGE, frame.btnChallenge, 1557, 844),
            plate(GameText::UI_TITLE_13, frame.btnChest, 1899, 824),
            dot(912, 505).as(frame.imgTipEmail, "imgTipEmail"),
            dot(1488, 519).as(frame.imgTipRank, "imgTipRank"),
            dot(1622, 828).as(frame.imgTipChallenge, "imgTipChallenge"),
            dot(1952, 808).as(frame.imgTipChest, "imgTipChest"),
        });
    }
};

MainFrame::MainFrame() : C2DScroller(Direction::NONE) {
    setTouch(Touch::CHILDREN);
    setOvershootEnabled(false);
    // The town has to be complete before the loops below, which put their vehicles and ships into
    // its `roads` and `sea`.
    const auto town = std::make_shared<Town>(*this);
    setContent(town);
    for (const Route& route : ROUTES)
        keep(play(drive(route, *town->roads), {}, ambience()));
    for (const Voyage& voyage : VOYAGES)
        keep(play(sail(voyage, *town->sea), {}, ambience()));
    wakeAmbience();
}

void MainFrame::arrange() {
    C2DScroller::arrange();
    // The clip is emptied after the base class has arranged, so that its work can't bring one
    // back. Parts of the town lie outside its own bounds, such as the horizon at x = -960, and
    // shall stay visible.
    setClip({});
}

}  // namespace kv
