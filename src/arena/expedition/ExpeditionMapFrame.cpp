/*
 * Draws the expedition as a wide scrolling land with thirty steps, and turns taps on them into
 * requests. The constructor builds the layers from back to front, then `refresh` brings them into
 * line with the stage in `expedition()`, and does so again after each info notice. A tap changes
 * nothing here by itself: the server's answer goes into the model, whose message leads back to
 * `refresh`. Chests that lie ahead are reported through `chestClick` instead.
 */
#include "arena/expedition/ExpeditionMapFrame.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/PendingAnswer.h"

namespace kv {

namespace {

constexpr f64 LAND_WIDTH = 4466, LAND_HEIGHT = 1080;
constexpr Size CHEST{166, 157};

constexpr Point BUILDINGS[] = {{587, 165},  {830, 757},  {1097, 235}, {1340, 745}, {1601, 221},
                               {1882, 766}, {2215, 210}, {2398, 722}, {2689, 218}, {2951, 715},
                               {3161, 222}, {3452, 733}, {3743, 177}, {4019, 701}, {4257, 295}};
// Indexed by the step as the model counts it: even entries are battles, odd ones chests.
constexpr Point STEPS[ExpeditionModel::STEPS] = {
    {290, 208},  {488, 546},  {550, 623},  {774, 496},  {828, 231},  {988, 550},  {1078, 655}, {1300, 485},
    {1354, 204}, {1518, 530}, {1614, 650}, {1838, 544}, {1892, 181}, {2052, 496}, {2142, 673}, {2364, 550},
    {2418, 213}, {2582, 485}, {2678, 646}, {2902, 530}, {2956, 208}, {3116, 544}, {3206, 623}, {3428, 496},
    {3482, 231}, {3646, 550}, {3742, 655}, {3966, 485}, {4020, 204}, {4180, 530}};
constexpr Point CLOUDS[] = {{1036, 296}, {1701, 270}, {2366, 300}, {3031, 280}, {3696, 290}};
// `LAST` is 29 and so a chest, while 14 and 28 are even and so battles; `addSteps` compares them
// on its battle branch.
constexpr i32 LAST = ExpeditionModel::STEPS - 1, CRAB = 14, FORTRESS = 28;

std::string chestPicture(i32 step, bool isOpen) {
    // The last step must be tested first, because 29 % 6 is also 5. Otherwise every third chest
    // gets the second picture: steps 5, 11, 17 and 23.
    const char* kind = step == LAST ? "chest_03" : step % 6 == 5 ? "chest_02" : "chest_01";
    return ResPath::IMG_EXPEDITION_CHEST_PATH + fmt::format("{}{}.png", kind, isOpen ? "k" : "");
}

}  // namespace

ExpeditionMapFrame::ExpeditionMapFrame() : C2DScroller(Direction::HORIZONTAL) {
    GUITools::sceneSize(*this);
    setOvershootEnabled(false);
    m_land->setSize(LAND_WIDTH, LAND_HEIGHT);
    setContent(m_land);
    // The order matters. `addScenery` switches off touch for whatever the land holds at that
    // moment, so steps added earlier would get no taps. The clouds come last to lie over the
    // steps, and `refresh` needs both arrays filled.
    addScenery();
    addSteps();
    addClouds();
    refresh();
    // A finger on the map ends the automatic glide, which would otherwise go on setting the scroll
    // position against the drag.
    keep(touchScrollBegan.listen([this] { m_glide.end(); }));
    keep(expedition().getMessage(ExpeditionEvent::REQUEST_INFO_COMPLETE, [this] { refresh(); }));
}

void ExpeditionMapFrame::show(const std::shared_ptr<Node>& node, Point place) {
    node->setPosition(place.x, place.y);
    m_land->add(node);
}

void ExpeditionMapFrame::addScenery() {
    // Three pieces make 4467, just enough for the land's width of 4466.
    constexpr f64 PIECE = 1489;  // textures may be no wider than 4096
    for (int i = 0; i < 3; ++i) {
        const auto piece = std::make_shared<C2DImage>(ui(fmt::format("expedition/ground_{}.jpg", i + 1)));
        piece->setSize(PIECE + 1, LAND_HEIGHT);  // the next one covers its edge: no line between them
        show(piece, {PIECE * i, 0});
    }
    constexpr f64 DRIFT = 120, DRIFT_SECONDS = 30;
    for (const Point sky : {Point{420, 84}, Point{1180, 56}, Point{2060, 70}}) {
        const auto cloud = std::make_shared<C2DImage>(ui("expedition/sky_cloud.png"));
        hover(cloud, {DRIFT, 0}, DRIFT_SECONDS);
        show(cloud, sky);
    }
    for (std::size_t i = 0; i < std::size(BUILDINGS); ++i)
        show(std::make_shared<C2DImage>(ui(fmt::format("expedition/building_{}.png", i + 1))), BUILDINGS[i]);
    const auto sails = std::make_shared<C2DImage>(ui("expedition/sails.png"));
    sails->setScale(1.6);
    sails->setPivot({76, 76});
    turnSlowly(sails, 16);
    show(sails, {692, 271});
    // At this point the children are scenery alone: ground, sky, buildings and sails. None of them
    // may take a tap meant for a step or a drag of the map.
    for (const auto& piece : m_land->children())
        piece->setTouch(Touch::NONE);
}

void ExpeditionMapFrame::addSteps() {
    for (i32 step = 0; step < ExpeditionModel::STEPS; ++step) {
        const auto image = std::make_shared<C2DImage>();
        image->setName(fmt::format("btnStage{}", step + 1));
        // A chest gets just its size here. Its picture depends on the progress and is set by
        // `showStep`.
        if (ExpeditionModel::isChest(step))
            image->setSize(CHEST.width, CHEST.height);
        else
            image->setSource(ui(step == CRAB       ? "expedition/battle_crab.png"
                                : step == FORTRESS ? "expedition/battle_fortress.png"
                                                   : "expedition/battle.png"));
        // The event is stopped because a tap on the window around the map hides the chest tip: it
        // would vanish with the same tap that asked for it.
        keep(image->on(EventType::TAP, [this, step](Event& event) {
            event.stop();
            onStepClick(step);
        }));
        m_steps[std::size_t(step)] = image;
    }
    // Enemies have room for the arrow above them: it mustn't take the taps on chests.
    for (const bool isChest : {false, true})
        for (i32 step = isChest; step < ExpeditionModel::STEPS; step += 2)
            show(m_steps[std::size_t(step)], STEPS[step]);

    const auto arrow = std::make_shared<C2DImage>(ui("expedition/arrow.png"));
    arrow->setPosition(-60, -140);  // its tip is what it points with
    m_arrow->setTouch(Touch::NONE);
    // The picture bobs inside this node, so `markCurrent` can move the node without disturbing the
    // motion.
    m_arrow->add(arrow);
    hover(arrow, {0, -14}, 0.5);
    m_land->add(m_arrow);
}

void ExpeditionMapFrame::addClouds() {
    for (std::size_t i = 0; i < m_clouds.size(); ++i) {
        m_clouds[i] =
            std::make_shared<C2DImage>(ui(i % 2 == 0 ? "expedition/cloud_1.png" : "expedition/cloud_2.png"));
        m_clouds[i]->setName(fmt::format("yun{}", i + 1));
        m_clouds[i]->setTouch(Touch::NONE);
        show(m_clouds[i], CLOUDS[i]);
    }
}

// ---- where the player is

void ExpeditionMapFrame::refresh() {
    for (i32 step = 0; step < ExpeditionModel::STEPS; ++step)
        showStep(step);
    // The stage of the previous call is swapped out here, so a chest drops in once, when the stage
    // has moved exactly one step past it: from 5 to 6 chest 5 lands. The first call compares with
    // -2, and a repeated notice or a reset to 0 doesn't match either.
    const i32 current = expedition().curStage(), last = std::exchange(m_lastStage, current);
    if (current == last + 1 && ExpeditionModel::isChest(last)) land(m_steps[std::size_t(last)], 1.3);
    partClouds();
    markCurrent();
    // When all is done the stage is 30, one past the end of `STEPS`; the clamp keeps the view on
    // the last chest.
    glideTo(STEPS[std::size_t(std::clamp(current, 0, LAST))].x);
}

/// They hide what lies ahead, and fade when the first of their steps is reached.
void ExpeditionMapFrame::partClouds() {
    constexpr i32 STEPS_TO_A_CLOUD = 5;
    constexpr f64 SECONDS = 0.8;
    // Running fades must end first, or one of them could go on dimming a cloud that a reset has
    // just made opaque again.
    m_parting.endAll();
    // Cloud i goes once stage / 5 exceeds i: at stage 4 all five are there, at stage 5 the first
    // fades, at stage 25 the last. Those already at alpha 0 get no new fade.
    for (std::size_t i = 0; i < m_clouds.size(); ++i)
        if (i32(i) >= expedition().curStage() / STEPS_TO_A_CLOUD)
            m_clouds[i]->setAlpha(1);
        else if (m_clouds[i]->alpha() > 0)
            m_parting += play(fadeTo(m_clouds[i], 0, SECONDS));
}

/// Brings a place into the middle, as far as the land reaches.
void ExpeditionMapFrame::glideTo(f64 x) {
    // In a view 1920 wide, the step at 1838 gives 878, the first at 290 is held at 0 and the last
    // at 4180 at 2546. The view must not be wider than the land, or the limits of the clamp would
    // be reversed.
    const f64 target = std::clamp(x - width() / 2, 0.0, LAND_WIDTH - width());
    m_glide = play(change(scrollPosition().x, target, {0.6, Ease::QUAD_IN_OUT}, [this](f64 position) {
        setScrollPosition({position, 0});
    }));
}

void ExpeditionMapFrame::showStep(i32 step) {
    C2DImage& image = *m_steps[std::size_t(step)];
    const i32 current = expedition().curStage();
    // Chests before the present step are shown open, the present one and later ones closed. A
    // battle has colour only while it is the present step; those won and those ahead are both
    // grey.
    if (ExpeditionModel::isChest(step))
        image.setSource(chestPicture(step, step < current));
    else
        image.setFilters(step == current ? Filters{} : Filters{GUITools::getGpuGrayFilter()});
}

/// An arrow points at a battle, and light comes out of a chest.
void ExpeditionMapFrame::markCurrent() {
    constexpr Point ENEMY_TOP{140, 140}, CHEST_LID{80, 30};
    // The old effect is taken off on each call, before any return, so there is at most one and
    // none is left on a chest already emptied.
    GUITools::releaseChild(std::exchange(m_chestEffect, nullptr));
    const i32 current = expedition().curStage();
    const bool isThere = current >= 0 && current <= LAST, isChest = ExpeditionModel::isChest(current);
    m_arrow->setVisible(isThere && !isChest);
    // At stage 30 neither arrow nor light is shown, and `STEPS` must not be read with that index.
    if (!isThere) return;
    const Point place = STEPS[std::size_t(current)];
    m_arrow->setPosition(place.x + ENEMY_TOP.x, place.y + ENEMY_TOP.y);
    if (!isChest) return;
    m_chestEffect = std::make_shared<C2DAnimClip>();
    m_chestEffect->loadAndPlay(
        current == LAST ? ResPath::ANIM_EXP_CHEST_OPEN_EFFECT_B : ResPath::ANIM_EXP_CHEST_OPEN_EFFECT_Y, 0);
    show(m_chestEffect, {place.x + CHEST_LID.x, place.y + CHEST_LID.y});
}

void ExpeditionMapFrame::onStepClick(i32 step) {
    const i32 current = expedition().curStage();
    // Taps on battles other than the present one do nothing, and neither do taps on chests already
    // opened.
    if (!ExpeditionModel::isChest(step)) {
        if (step == current)
            sendAndWait(ReqExpeditionEnemyInfo(),
                        {MSG_NOTIFY_EXPEDITION_ENEMY_INFO, MSG_NOTIFY_EXPEDITION_INFO},
                        {.text = GameText::CONTROL_TEXT402});
    } else if (step == current) {
        // The chest isn't opened here. The info notice that answers brings the next stage, and
        // `refresh` then shows the change.
        sendAndWait(ReqExpeditionAward(), {MSG_NOTIFY_EXPEDITION_INFO});
    } else if (step > current) {
        chestClick.send(step);
    }
}

}  // namespace kv
