/*
 * Draws the harbour behind the login, moving or still, and the logo with its running light. The
 * constructor of the moving scene stacks the pictures from back to front and stores a function of
 * the time for each moving one in m_moves; move() then runs them all with the same second. Places
 * are computed afresh from the time, never added up from frame to frame, so a late or skipped
 * frame does no harm. What stands on the tank hangs in a node of its own, which undoes the
 * stretching of the land.
 */
#include "shell/login/LoginScene.h"

#include <cmath>
#include <numbers>

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "theme/Labels.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

std::string login(const char* file) {
    return ui(std::string("login/") + file);
}

/// Rises and falls between 0 and 1 once in a period.
f64 wave(f64 seconds, f64 period) {
    // Starts at 0 and reaches 1 at half the period: with a period of 1.3 the top comes at 0.65
    // seconds.
    return 0.5 - 0.5 * std::cos(2 * std::numbers::pi * seconds / period);
}

/// How far a round is that begins anew each period, from 0 to 1.
f64 round(f64 seconds, f64 period) {
    // 25 seconds at a period of 9 are 2.78 rounds, which gives 0.78. The result stays below 1, and
    // floor keeps it from going negative.
    const f64 rounds = seconds / period;
    return rounds - std::floor(rounds);
}

/// Crosses the sky, and comes back from the other side. Places are those at the start.
struct Flyer {
    const char* picture;
    Point place;
    f64 scale, alpha, speed;  // units a second
};
// The stored moves refer to the entries of these tables, so the tables have to outlive each scene.
// The high clouds are the fastest, and among the low ones the small are the slowest, which makes
// them look far away.
constexpr Flyer CLOUDS[] = {
    {"cloud_high.png", {250, 330}, 1, 0.75, 9},   {"cloud_high.png", {1640, 250}, 1.15, 0.7, 12},
    {"cloud_low.png", {90, 430}, 0.9, 0.9, 7},    {"cloud_low.png", {860, 455}, 0.75, 0.8, 5},
    {"cloud_low.png", {1280, 420}, 0.95, 0.7, 7}, {"cloud_low.png", {1830, 440}, 0.8, 0.6, 6},
    {"cloud_low.png", {380, 468}, 0.55, 0.8, 4},
};
// All have the same speed, so that they keep their formation.
constexpr Flyer PLANES[] = {
    {"plane.png", {196, 236}, 1, 1, 46},
    {"plane.png", {118, 272}, 0.8, 1, 46},
    {"plane.png", {268, 286}, 0.74, 1, 46},
};

// The alpha swings between darkest and 1 once in a period of so many seconds. Places are in the
// scene's coordinates even for lamps on the tank.
struct Lamp {
    const char* picture;
    Point place;
    f64 size, darkest, period;
    bool isOnTank = false;
};
constexpr Lamp LAMPS[] = {
    {"beacon.png", {600, 369}, 0.45, 0, 2.4},
    {"beacon.png", {955, 517}, 0.35, 0, 3.1},
    {"light.png", {1283.4, 628.7}, 1.15, 0.55, 3.8, true},
    {"light.png", {1579.4, 632.6}, 1.15, 0.55, 3.8, true},
    {"light.png", {295, 775.8}, 0.42, 0.4, 3.2},
    {"light.png", {383.8, 774.6}, 0.38, 0.4, 3.2},
};

// With the pivot in the middle, a position means the centre, and a picture that changes its scale
// grows to all sides.
std::shared_ptr<Picture> centred(const char* file, f64 scale) {
    const auto picture = std::make_shared<Picture>(login(file));
    picture->setPivot({picture->width() / 2, picture->height() / 2});
    picture->setScale(scale);
    return picture;
}
std::shared_ptr<Picture> lightOf(const Lamp& lamp) {
    const auto light = centred(lamp.picture, lamp.size);
    light->setPosition(lamp.place.x, lamp.place.y);
    light->setBlend(Blend::ADD);
    return light;
}

/// Puffs that follow each other, grow, and fade away.
struct Chimney {
    // The drift is the whole way of a puff during its life, not a speed; a negative y leads
    // upwards. The size is the scale at the end of that way.
    Point from, drift;
    f64 size, seconds;
};
constexpr Chimney CHIMNEYS[] = {{{479, 534}, {90, -150}, 0.75, 9}, {{513, 534}, {96, -130}, 0.6, 8}};
constexpr Chimney EXHAUST = {{1850, 560}, {90, -260}, 1.7, 5};
constexpr int PUFFS = 6;
// Corners of the pictures, not centres: these two are not made by centred().
constexpr Point TANK{990, 290}, PENNANT{1795.9, 293.2};

/// The land is stretched over the whole screen. What belongs to the tank stands on its rock, and keeps its
/// shape.
std::shared_ptr<Node> unstretched() {
    // Pivot and position are the same point, so it stays put under any scale, and at scale 1 the
    // coordinates inside are those of the layer.
    constexpr Point TRACKS{1480, 790};
    const auto all = std::make_shared<Node>();
    all->setPivot(TRACKS);
    all->setPosition(TRACKS.x, TRACKS.y);
    // Holds a bare pointer because the node itself keeps the subscription; a shared one would make
    // a ring that never frees the node.
    const auto place = [raw = all.get()] {
        // The inverse of the stretch, for each axis by itself: on a stage 1.25 times as wide as
        // the scaled game the tank gets 0.8 across.
        raw->setScale(GameDefine::GAME_WIDTH * Define::scale / GlobalData::stageWidth,
                      GameDefine::GAME_HEIGHT * Define::scale / GlobalData::stageHeight);
    };
    // Needed once by hand, as the subscription acts only when the size changes later.
    place();
    all->keep(Define::resized.listen(place));
    return all;
}

/// Of a fire that nobody sees: they rise in front of everything.
constexpr Specks::Look SPARKS{16, {0, 1100, GameDefine::GAME_WIDTH, 0}, {160, -620}, 0.16, 15};

}  // namespace

Specks::Specks(const Look& look) : m_look(look) {
    setTouch(Touch::NONE);
    for (int i = 0; i < look.count; ++i) {
        const auto speck = std::make_shared<Picture>(login("beacon.png"));
        speck->setPivot({speck->width() / 2, speck->height() / 2});
        speck->setBlend(Blend::ADD);
        add(speck);
    }
    // Places the specks at once, so that they do not lie in a heap at the origin until the first
    // frame.
    moveTo(f64(ambience().now()) / 1000);
    keep(ambience().frame.listen([this](f64) { moveTo(f64(ambience().now()) / 1000); }));
}

// A speck has no state of its own: its index yields its size, its start and its pace, and the time
// yields the rest. Speck 1 has a chance of 0.618, so with 15 seconds for the slowest it takes 15 *
// (0.6 + 0.4 * 0.618) = 12.7 seconds and runs 24.7 seconds ahead.
void Specks::moveTo(f64 seconds) {
    for (int i = 0; i < m_look.count; ++i) {
        // Multiples of such numbers spread evenly.
        const f64 chance = round(i * std::numbers::phi, 1), right = round(i * std::numbers::sqrt2, 1),
                  down = round(i * std::numbers::sqrt3, 1);
        const f64 way = round(seconds + 40 * chance, m_look.seconds * (0.6 + 0.4 * chance));
        // Index and child must match, so nothing but the specks may be added to this node.
        Node& speck = *children()[std::size_t(i)];
        speck.setPosition(
            m_look.from.x + m_look.from.width * right + m_look.way.x * way + 24 * wave(seconds + i, 3),
            m_look.from.y + m_look.from.height * down + m_look.way.y * way);
        speck.setScale(m_look.size * (0.5 + 0.5 * chance));
        // Fades in over the first eighth of the way, then out until the end. It is 0 at both ends,
        // so the jump back to the start is not seen. Halfway the glimmer moves it between 0.25 and
        // 0.5.
        speck.setAlpha(std::min(1.0, 8 * way) * (1 - way) * (0.5 + 0.5 * wave(seconds + i, 0.7)));
    }
}

/// Made of narrow strips, each of which swings a little later than the one before.
class LoginScene::Pennant : public Node {
public:
    Pennant() {
        setScale(1.02);  // at their own size the strips would jump from pixel to pixel
        const auto texture = loadTexture(login("pennant.png"));
        for (int x = 0; x < texture->width(); x += STRIP) {
            // The last strip takes what is left: a texture 101 wide ends with a strip of 1.
            const f64 width = std::min(STRIP, texture->width() - x);
            const auto strip =
                std::make_shared<Picture>(Image(texture, {f64(x), 0, width, f64(texture->height())}));
            strip->setX(x);
            add(strip);
        }
    }
    void swing(f64 seconds) {
        constexpr f64 PERIOD = 1.3, HEIGHT = 9;
        const f64 count = f64(children().size());
        for (std::size_t i = 0; i < children().size(); ++i) {
            const f64 far = f64(i) / count;  // from the mast
            // The strip at the mast stands still, and the swing grows towards the free end to
            // almost 9 either way. The delay grows to nearly a full period, so about one whole
            // wave lies along the cloth. In the middle it is 4.5 either way, 0.65 seconds late.
            children()[i]->setY(HEIGHT * far * (2 * wave(seconds - far * PERIOD, PERIOD) - 1));
        }
    }

private:
    static constexpr int STRIP = 2;
};

LoginScene::LoginScene() : Layout(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT) {
    const auto layer = std::make_shared<Node>();
    layer->setSize(width(), height());
    layer->setTouch(Touch::NONE);
    // Stretches the layer and all in it; the tank's node takes this back for its own children.
    GUITools::bgScale(*layer);

    const auto tank = unstretched();

    // Hands the picture back, so that it can be added and captured in one expression.
    const auto show = [](Node& in, std::shared_ptr<Picture> picture) {
        in.add(picture);
        return picture;
    };
    const auto fly = [&](const Flyer& flyer) {
        const auto picture = show(*layer, centred(flyer.picture, flyer.scale));
        picture->setAlpha(flyer.alpha);
        m_moves.push_back([picture, &flyer](f64 seconds) {
            constexpr f64 MARGIN = 300, WAY = GameDefine::GAME_WIDTH + 2 * MARGIN;
            // The margin is added before the remainder and taken off after it. A cloud at 250
            // starts with a way of 550 and so stands at 250. Past the right margin it comes back
            // at -300, out of sight as long as its scaled picture is no wider than 600. The speed
            // must not be negative, since fmod keeps the sign.
            const f64 way = flyer.place.x + MARGIN + flyer.speed * seconds;
            picture->setPosition(std::fmod(way, WAY) - MARGIN, flyer.place.y - 22 * flyer.scale);
        });
    };
    const auto smoke = [&](Node& in, const Chimney& chimney) {
        for (int i = 0; i < PUFFS; ++i)
            m_moves.push_back([puff = show(in, centred("smoke.png", 1)), &chimney, i](f64 seconds) {
                // The puffs share one path at even distances: six puffs in 9 seconds follow each
                // other by 1.5. The product is a floating-point number before it is divided, so no
                // part is lost.
                const f64 way = round(seconds + chimney.seconds * i / PUFFS, chimney.seconds);
                // The square lets smoke rise steeply first and bend with the wind later: halfway,
                // a drift of 90, -150 has moved it 22.5 aside and 75 up.
                puff->setPosition(chimney.from.x + chimney.drift.x * way * way,
                                  chimney.from.y + chimney.drift.y * way);
                puff->setScale(chimney.size * (0.2 + 0.8 * way));
                puff->setAlpha(std::min(1.0, 6 * way) * (1 - way));
            });
    };

    // The order of adding is the order of depth: clouds and chimney smoke behind the skyline,
    // planes before it, and the tank before them.
    for (const Flyer& cloud : CLOUDS)
        fly(cloud);
    for (const Chimney& chimney : CHIMNEYS)
        smoke(*layer, chimney);
    const auto skyline = std::make_shared<Picture>(login("skyline.png"));
    skyline->setY(350);
    layer->add(skyline);
    for (const Flyer& plane : PLANES)
        fly(plane);

    layer->add(tank);
    // Exhaust and pennant go in before the body, which thus covers their lower ends.
    smoke(*tank, EXHAUST);
    const auto pennant = std::make_shared<Pennant>();
    pennant->setPosition(PENNANT.x, PENNANT.y);
    tank->add(pennant);
    m_moves.push_back([pennant](f64 seconds) { pennant->swing(seconds); });
    const auto body = std::make_shared<Picture>(login("tank.png"));
    body->setPosition(TANK.x, TANK.y);
    tank->add(body);

    for (const Lamp& lamp : LAMPS) {
        const auto light = show(lamp.isOnTank ? *tank : *layer, lightOf(lamp));
        // The lamp's x shifts its phase, so that lamps with the same period do not blink together:
        // 295 and 383.8 are 88.8 apart, which at 3.2 seconds is 27.75 rounds, a quarter out of
        // step.
        m_moves.push_back([light, &lamp](f64 seconds) {
            light->setAlpha(lamp.darkest + (1 - lamp.darkest) * wave(seconds + lamp.place.x, lamp.period));
        });
    }
    layer->add(std::make_shared<Specks>(SPARKS));
    build({std::make_shared<StageBackground>(login("still.png")), layer});
    wakeAmbience();
    // Puts everything in place before the first frame. After that the frames of clock() give the
    // beat, while the time itself is still read from ambience().
    move();
    keep(clock().frame.listen([this](f64) { move(); }));
}

void LoginScene::move() {
    const f64 seconds = f64(ambience().now()) / 1000;
    for (const auto& moveTo : m_moves)
        moveTo(seconds);
}

StillLoginPicture::StillLoginPicture() : Layout(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT) {
    const auto tank = unstretched();
    // The pennant is one whole picture here, without strips, as it does not swing.
    tank->add(part<Picture>(login("pennant.png")).at(PENNANT.x, PENNANT.y).node());
    tank->add(part<Picture>(login("tank.png")).at(TANK.x, TANK.y).node());
    // The other lamps are left out; those on the tank shine with their full light.
    for (const Lamp& lamp : LAMPS)
        if (lamp.isOnTank) tank->add(lightOf(lamp));
    const auto layer = part<Node>().sized(width(), height()).touch(Touch::NONE);
    layer.node()->add(tank);
    GUITools::bgScale(*layer.node());
    build({part<StageBackground>(login("background.png")), layer});
}

GameLogo::GameLogo() : Layout(1220, 322) {
    constexpr f64 PAUSE = 4.5, SECONDS = 1.1, WIDTHS[] = {150, 90, 30};
    setTouch(Touch::NONE);
    build({
        part<Picture>(login("logo.png")),
        part<Picture>(login("logo_name.png")).at(234, 226),
        textLine({480, 240, 260, 60}, 46, 0xffd873, GameText::GAME_NAME)
            .set(&Label::setOutline, 0x2a1602, 4.5)
            .set(&Label::setAlign, TextAlign::CENTRE),
    });
    // Each adds 0.3 of light: 0.9 within the middle 30, 0.6 out to 90 and 0.3 out to 150.
    for (const f64 width : WIDTHS) {  // lies over each other: brightest in the middle
        const auto letters = std::make_shared<Picture>(login("logo_flash.png"));
        letters->setBlend(Blend::ADD);
        letters->setAlpha(0.3);
        const auto light = std::make_shared<Node>();
        light->add(letters);
        light->setClip(Rect{0, 0, width, this->height()});
        add(light);
        // The window moves and the letters in it move back by as much, so they stay exactly over
        // the logo. With a width of 90 and the middle at 500, the window is at 455 and the letters
        // in it at -455.
        const auto shine = [light, letters, width](f64 middle) {
            light->setX(middle - width / 2);
            letters->setX(width / 2 - middle);
        };
        // Hides the light during the first pause: the widest window then ends at -25. At 1320 it
        // begins at 1245, beyond the logo's 1220.
        shine(-100);
        keep(play(repeat(inOrder({wait(PAUSE), change(-100, 1320, {SECONDS, Ease::LINEAR}, shine)})), {},
                  ambience()));
    }
}

}  // namespace kv
