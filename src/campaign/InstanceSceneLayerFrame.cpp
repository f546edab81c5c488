/*
 * Shows one chapter of the campaign as a sea chart with its stages, and lets the player turn to
 * the next one by a swipe. showChapter either applies a chapter at once or slides to a neighbour;
 * apply then refills the same stations, boats and pictures, so whatever a former chapter set must
 * be set anew. A swipe or a tap on a stage is only announced through swiped and stageTapped.
 * m_pending holds the chapter that a slide is heading for, and while it is set, dragging is
 * ignored.
 */
#include "campaign/InstanceSceneLayerFrame.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "campaign/MapTool.h"
#include "campaign/PveLockModel.h"
#include "core/CWindowManager.h"
#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/ResPath.h"
#include "platform/display/Stage.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "theme/PressAnswer.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

/// Where the stages stand on the ways that are drawn. Chapters beyond the last begin again with the first.
constexpr std::size_t WAYS = 5;
// A row is chosen by the chapter's place modulo WAYS, and the same row number selects the shoal
// and way pictures, so these must match.
constexpr Point STATIONS[WAYS][5] = {{{140, 600}, {420, 260}, {770, 580}, {1050, 230}, {1390, 500}},
                                     {{150, 240}, {360, 600}, {740, 330}, {1030, 600}, {1380, 310}},
                                     {{140, 430}, {470, 600}, {720, 220}, {1040, 540}, {1390, 230}},
                                     {{150, 600}, {360, 240}, {760, 450}, {1070, 200}, {1380, 560}},
                                     {{140, 240}, {470, 580}, {810, 230}, {1050, 600}, {1400, 340}}};

struct Boat {
    Point place;
    f64 scale = 0;  // there is none
};
// A boat that is left out of a row keeps scale 0, and apply hides it.
constexpr Boat BOATS[WAYS][2] = {{{{660, 836}, 1}, {{960, 208}, 0.8}},
                                 {{{1270, 196}, 0.8}},
                                 {{{660, 214}, 0.8}, {{930, 842}, 0.9}},
                                 {{{1600, 214}, 0.8}, {{1240, 850}, 0.9}},
                                 {{{560, 190}, 0.8}}};

/// It rides the waves.
Part<C2DImage> boat(f64 seconds) {
    auto riding =
        part<C2DImage>(ui("instance/boat.png")).set(&Node::setPivot, Point{92, 100}).touch(Touch::NONE);
    hover(riding.node(), {-12, 6}, seconds);
    return riding;
}

}  // namespace

SceneFrame::SceneFrame() : Layout(400, 300) {
    setTouch(Touch::SELF);
    build({
        part<C2DImage>().as(NAMED(imgBackground)).sized(400, 300),
        part<C2DImage>().as(NAMED(imgStation)).sized(400, 300),
        part<C2DImage>(ui("home/name_plate.png")).as(m_plate, "").at(40, 268).sized(320, 62),
        textLine({50, 270, 300, 54}, 36, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(lblName))
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, 0x06111b, 2),
        part<C2DImage>(ui("instance/closed.png")).as(m_cloud, "imgCloud").sized(400, 300).touch(Touch::NONE),
    });
    for (std::size_t i = 0; i < imgStars.size(); ++i) {
        add(imgStars[i] = std::make_shared<C2DImage>(ResPath::IMG_BIG_STAR));
        // With three stars, the middle one spans 172 to 228 and so is centred in the width of 400.
        imgStars[i]->setPosition(102 + 70 * f64(i), 212);
        imgStars[i]->setSize(56, 60);
    }
}

void SceneFrame::showStage(u32 mapId) {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    const MapTemplet* map = MapTempletData::getTemplet(mapId);
    setVisible(stage != nullptr);
    // An id without a row only hides the frame; the rest, m_isOpen included, stays as it was.
    if (!stage) return;
    // This must be set before showCloud, which reads it.
    m_isOpen = MapTool::isMapOpend(mapId);
    imgStation->setSource(ResPath::IMG_INSTANCE_STATION_PATH + stage->szGuiImage);
    imgBackground->setSource(ResPath::IMG_INSTANCE_STATION_BACKGROUND_PATH + stage->szBackground);
    showStars(mapId);
    showCloud(mapId);
    lblName->setText(map ? map->szMapName : "");
    lblName->setVisible(m_isOpen);
    m_plate->setVisible(m_isOpen);
    // The empty list matters as well: it gives the colours back to a frame that showed a closed
    // stage before.
    setFilters(m_isOpen ? Filters{} : Filters{GUITools::getRemoveColorFiler()});
}

/// Those that the player has won since the last look drop into their places.
void SceneFrame::showStars(u32 mapId) {
    constexpr f64 UNTIL_THE_MAP_IS_THERE = 0.5, APART = 0.25, FROM = 2.2;
    const u32 stars = PveLockModel::getInstance().starsOf(mapId);
    const u32 known = PveLockModel::getInstance().lookAtStars(mapId);
    for (u32 i = 0; i < imgStars.size(); ++i) {
        imgStars[i]->setVisible(i < stars);
        // With 1 star known and 3 won, the second lands after 0.5 seconds and the third after
        // 0.75.
        if (i >= known && i < stars) land(imgStars[i], FROM, UNTIL_THE_MAP_IS_THERE + APART * (i - known));
    }
}

/// It blows away when the player sees the stage open for the first time.
void SceneFrame::showCloud(u32 mapId) {
    constexpr f64 UNTIL_THE_STARS_ARE_THERE = 1.5, SECONDS = 1, FAR = 150;
    // The set lives in the model, so a stage seen closed is remembered after this frame has moved
    // on to another.
    std::set<u32>& seenClosed = PveLockModel::getInstance().seenClosed;
    if (!m_isOpen) seenClosed.insert(mapId);
    const bool opens = m_isOpen && seenClosed.contains(mapId) && !MapTool::isMapPassed(mapId);
    // The frame may still be blowing away the cloud of another stage, so motion, place and opacity
    // start afresh.
    m_wind.end();
    m_cloud->setPosition(0, 0);
    m_cloud->setAlpha(1);
    m_cloud->setVisible(!m_isOpen || opens);
    if (!opens) return;
    m_wind = play(inOrder({wait(UNTIL_THE_STARS_ARE_THERE),
                           together({moveToX(m_cloud, FAR, SECONDS), fadeTo(m_cloud, 0, SECONDS)})}),
                  [this, &seenClosed, mapId] {
                      m_cloud->setVisible(false);
                      // Forgotten only once the cloud is gone, so that a later look doesn't play
                      // it again.
                      seenClosed.erase(mapId);
                  });
}

InstanceSceneLayerFrame::InstanceSceneLayerFrame() : Layout(1920, 1080) {
    build({
        part<Box>(Colour{0, 0}).filling(),  // the sea takes a finger, too
        part<C2DImage>().as(m_shoal, "").filling().touch(Touch::NONE),
        boat(2.6).as(m_boats[0], ""),
        boat(3.1).as(m_boats[1], ""),
        part<C2DImage>().as(m_path, "").filling().touch(Touch::NONE),
        part<C2DImage>(ui("instance/mark_light.png")).as(m_light, "").touch(Touch::NONE),
    });
    for (std::size_t i = 0; i < m_stations.size(); ++i) {
        add(m_stations[i] = std::make_shared<SceneFrame>());
        m_stations[i]->setName("imgStation" + std::to_string(i));
        answerPress(*m_stations[i]);
        keep(m_stations[i]->on(EventType::TAP, [this, i] {
            // The id is looked up at the time of the tap, so this handler holds for whichever
            // chapter is shown. A closed stage sends nothing.
            if (m_stations[i]->isOpen()) stageTapped.send(m_mapIds[i]);
        }));
    }
    add(part<Node>()
            .as(m_mark, "gpMark")
            .touch(Touch::NONE)
            .with({part<C2DImage>(ui("instance/mark.png")).at(-66, -156)})
            .node());
    keep(on(EventType::PRESS, [this](const Event& press) { follow(press.position); }));
}

/// From here on. Beyond a tap's shake, the whole chapter goes with the finger.
void InstanceSceneLayerFrame::follow(Point pressedAt) {
    constexpr f64 LARGEST_SHAKE = 20;
    // A return that is still running would pull against the finger. The drag goes on from wherever
    // the chapter is now.
    m_return.end();
    m_moves = stage()->pointerMoved.listen(
        [this, pressedAt, from = x(), isDragged = false](const Event& move) mutable {
            if (move.touch != 0 || m_pending) return;
            // Measured in the parent, because this layer moves with the finger and its own
            // coordinates would move too.
            const f64 way = parent()->toLocal(move.position).x - parent()->toLocal(pressedAt).x;
            // A way of 15 does nothing, one of 25 moves the chapter by the full 25. Once dragging,
            // it follows smaller ways as well.
            if (!isDragged && std::abs(way) <= LARGEST_SHAKE) return;
            // Done once, as the drag begins, so that lifting the finger over a stage doesn't open
            // it.
            if (!std::exchange(isDragged, true)) stage()->cancelTap(move.touch);
            setX(from + way);
        });
    m_lift = stage()->pointerReleased.listen([this, pressedAt, began = clock().now()](const Event& lift) {
        if (lift.touch == 0) letGo(lift.position.x - pressedAt.x, clock().now() - began);
    });
}

/// Quick and wide enough, the finger has turned the page; else the chapter comes back.
void InstanceSceneLayerFrame::letGo(f64 way, i64 milliseconds) {
    constexpr f64 SHORTEST = 50;  // pixels of the stage
    constexpr i64 LONGEST = 500;
    constexpr f64 SECONDS = 0.2;
    m_moves.end();
    m_lift.end();
    // A slide has begun in the meantime and controls the position.
    if (m_pending) return;
    // Started before the swipe is announced: if a listener shows another chapter, that ends this
    // motion; if there is none to show, the chapter still comes back.
    if (x() != 0) m_return = play(moveToX(shared_from_this(), 0, SECONDS));
    // 60 pixels to the right within 300 milliseconds ask for the chapter before; the same way in
    // 600 only springs back.
    if (std::abs(way) >= SHORTEST && milliseconds <= LONGEST) swiped.send(way > 0 ? -1 : 1);
}

void InstanceSceneLayerFrame::showChapter(const Chapter& chapter) {
    // The newest request wins: a running slide stops and its target is dropped.
    m_slide.end();
    m_pending.reset();
    // Both places are made signed, so that going back gives -1. During a slide out m_shown is
    // still the old chapter: from 2 towards 3, a request for 4 has distance 2 and is applied at
    // once.
    const auto distance = m_shown ? std::ptrdiff_t(chapter.place) - std::ptrdiff_t(m_shown->place) : 0;
    if (std::abs(distance) == 1) return slideTo(chapter);
    apply(chapter);
    setAlpha(1);  // a slide may have begun
}

void InstanceSceneLayerFrame::slideTo(const Chapter& chapter) {
    constexpr f64 AWAY = 0.8, SECONDS = 0.3;
    m_pending = chapter;
    m_return.end();
    // No stage can be pressed on the way out; apply lets the children be touched again.
    setTouch(Touch::NONE);
    const auto self = shared_from_this();
    // A later chapter sends this one off to the left, an earlier one to the right.
    const f64 x = chapter.place > m_shown->place ? -AWAY * width() : AWAY * width();
    m_slide = play(together({moveToX(self, x, SECONDS), fadeTo(self, 0, SECONDS)}), [this] {
        constexpr f64 FADE_SECONDS = 0.5;
        // m_pending is emptied before the chapter is applied, so dragging works again while it
        // fades in.
        apply(*std::exchange(m_pending, {}));
        // apply has put the layer back at 0, so the new chapter appears in place instead of
        // sliding in.
        setAlpha(0);
        m_slide = play(fadeTo(shared_from_this(), 1, FADE_SECONDS));
    });
}

void InstanceSceneLayerFrame::apply(const Chapter& chapter) {
    m_shown = chapter;
    m_return.end();
    setPosition(0, 0);
    setTouch(Touch::CHILDREN);
    // Place 7 gives way 2, which uses the third row and shoal_3.png.
    const std::size_t way = chapter.place % WAYS;
    m_shoal->setSource(ui(fmt::format("instance/shoal_{}.png", way + 1)));
    m_path->setSource(ui(fmt::format("instance/way_{}.png", way + 1)));
    for (std::size_t i = 0; i < m_boats.size(); ++i) {
        const auto& [place, scale] = BOATS[way][i];
        m_boats[i]->setPosition(place.x, place.y);
        m_boats[i]->setScale(scale);
        m_boats[i]->setVisible(scale > 0);
    }
    m_mapIds = MapTool::getMapsIdByChapter(chapter.id, chapter.cityType);
    m_mapIds.resize(m_stations.size());  // there is room for five; 0 is no stage
    for (std::size_t i = 0; i < m_stations.size(); ++i) {
        m_stations[i]->setPosition(STATIONS[way][i].x, STATIONS[way][i].y);
        m_stations[i]->showStage(m_mapIds[i]);
    }
    // Comes last, because it needs the new ids and the stations in their new places.
    placeMark();
}

void InstanceSceneLayerFrame::markStage(u32 mapId) {
    m_markedMapId = mapId;
    // Before the first chapter the id is only remembered, and apply places the mark later.
    if (m_shown) placeMark();
}

void InstanceSceneLayerFrame::placeMark() {
    constexpr Point OFFSET{66, 56}, LIGHT{-100, 18};
    constexpr f64 FAINT = 0.2;
    const auto place = std::ranges::find(m_mapIds, m_markedMapId);
    // Without the test for 0, no marked stage would match the zeros that fill up a short chapter.
    const bool isHere = m_markedMapId != 0 && place != m_mapIds.end();
    m_mark->setVisible(isHere);
    m_light->setVisible(isHere);
    m_pulse.end();
    m_breath.end();
    for (const auto& station : m_stations)
        station->setPose({});  // one may have been breathing in
    if (!isHere) return;
    const auto& station = m_stations[std::size_t(place - m_mapIds.begin())];
    m_mark->setPosition(station->x() + OFFSET.x, station->y() + OFFSET.y);
    m_light->setPosition(station->x() + LIGHT.x, station->y() + LIGHT.y);
    m_breath = breathe(station, 1.05);
    // The pulse that was just ended may have left the mark faint.
    m_mark->setAlpha(1);
    // It runs twice in each round of 2.5 seconds, at 0.2 and 1.5, so the mark gives way or comes
    // back at most 1.3 seconds after the guide's window opens or closes.
    const Motion makeWay = call([this] {  // for the pointer of a guide
        m_mark->setVisible(!CWindowManager::getInstance().isWindowOpened(WindowId::UI_GUIDE_TIP));
    });
    m_pulse = play(repeat(inOrder({wait(0.2), makeWay, wait(0.3), fadeTo(m_mark, FAINT, 1), makeWay,
                                   fadeTo(m_mark, 1, 1)})),
                   {}, ambience());
}

}  // namespace kv
