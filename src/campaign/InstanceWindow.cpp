/*
 * Shows the campaign map one chapter at a time and lets the player change chapter, difficulty or
 * stage. The state is m_chapter, a place in m_chapters, together with m_curCityType; each change
 * sets these first and then calls showChapter, which draws tabs, arrows, heading, map and weather
 * from them. Arrows and swipes both end in turnPage and the tabs in choose, while locateMap and
 * switchCityType are the ways in from outside. What is open is asked of MapTool each time and
 * isn't kept here.
 */
#include "campaign/InstanceWindow.h"

#include <algorithm>

#include "campaign/MapTool.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Tip.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"
#include "protocol/ProgressCodes.h"
#include "shell/SoundTool.h"
#include "shell/home/MainMenuFrame.h"
#include "theme/StageBackground.h"
#include "theme/TopBand.h"

namespace kv {

/// One of the three, and the stages that have to be passed before it opens.
struct InstanceWindow::Difficulty {
    // Names a stage by its place in the tables instead of its map id; choose looks the id up when
    // the tab is tapped.
    struct Gate {
        u32 cityType, chapterId;
        i32 orderId;
    };
    u32 cityType;
    // A pointer to a member, because this table is shared by all windows while each window has
    // buttons of its own.
    std::shared_ptr<C2DRadioButton> InstanceFrame::*tab;
    // All of them have to be passed. An empty list lets choose go straight on to the open stages.
    std::vector<Gate> gates;
    // Null is allowed only beside an empty list of gates, since choose reads it just when a gate
    // holds the player back.
    const std::string* lockTip;
};

// A gate reads difficulty, chapter, order: the last entry asks for stage 5 of chapter 5 in
// CITY_TRUNK and for stage 1 of chapter 1 in CITY_TRUNK_DIFFICULT. The tips are held by address,
// so their text is read when it is shown and not while this table is set up.
const InstanceWindow::Difficulty InstanceWindow::DIFFICULTIES[3] = {
    {CITY_TYPE::CITY_TRUNK, &InstanceFrame::btnNormal, {}, nullptr},
    {CITY_TYPE::CITY_TRUNK_DIFFICULT,
     &InstanceFrame::btnHard,
     {{CITY_TYPE::CITY_TRUNK, 2, 1}},
     &GameText::UI_TEXT_86},
    {CITY_TYPE::CITY_TRUNK_HERO,
     &InstanceFrame::btnHero,
     {{CITY_TYPE::CITY_TRUNK, 5, 5}, {CITY_TYPE::CITY_TRUNK_DIFFICULT, 1, 1}},
     &GameText::UI_TEXT_132},
};

namespace {
// The constructor cuts the list of chapters to this length. For a stage of a chapter beyond it,
// placeOf answers 0, the first chapter.
constexpr std::size_t MOST_CHAPTERS = 8;

/// What lies over the sea: summer, the forest's green, dust of the mines, ice, and the smoke of the
/// stronghold.
constexpr Colour WEATHER[] = {
    {0x1a6f8c, 0}, {0x0f6b4a, 0.42}, {0x32206e, 0.5}, {0xe2f4ff, 0.42}, {0x3d0f24, 0.58}};

// Mixes each channel by itself; way runs from 0 (from) to 1 (to). The difference may be negative,
// as it is taken in int: red 26 to 15 at 0.5 gives 20.5, cut to 20. A way outside 0 to 1 could
// leave the range of u8.
Colour between(Colour from, Colour to, f64 way) {
    const auto mix = [way](u8 a, u8 b) { return u8(a + (b - a) * way); };
    Colour colour;
    colour.red = mix(from.red, to.red);
    colour.green = mix(from.green, to.green);
    colour.blue = mix(from.blue, to.blue);
    colour.alpha = mix(from.alpha, to.alpha);
    return colour;
}

/// It drifts over the sea and back.
Part<C2DImage> cloud(Point middle, f64 scale, f64 seconds) {
    auto drifting = part<C2DImage>(ui("instance/cloud.png"))
                        .at(middle.x, middle.y)
                        .set(&Node::setPivot, Point{190, 120})
                        .scaled(scale)
                        .touch(Touch::NONE);
    // Each caller passes another duration, from 21 to 31 seconds, so the clouds don't drift in
    // step.
    hover(drifting.node(), {80, 16}, seconds);
    return drifting;
}

}  // namespace

InstanceFrame::InstanceFrame() : Layout(1920, 1080) {
    // Negative margins push the weather past the edges: over a design area of 1920 by 1080 it
    // covers 3120 by 2280, so a wider or taller window shows no untinted border.
    constexpr f64 BEYOND = 600;  // the design area, in windows of another shape
    // Shared by the three tabs, so that selecting one releases the others. It is made before the
    // lambda that hands it to each tab.
    const auto tabs = std::make_shared<RadioGroup>();
    const auto tab = [&](const ToggleLook& look, const std::string& name, double x) {
        return part<C2DRadioButton>(look, name).at(x, 15).set(&RadioButton::setGroup, tabs);
    };
    // Listed from back to front: the sea with its clouds, the tint over both, the map of the
    // chapter, and then the controls, which keep to the edges of the window.
    build({
        part<StageBackground>(ui("instance/background.png"))
            .with({cloud({14, 138}, 0.8, 23), cloud({1756, 92}, 0.5, 31), cloud({1905, 160}, 1, 26),
                   cloud({-24, 838}, 0.72, 29), cloud({1912, 836}, 0.78, 21)}),
        part<Box>(WEATHER[0])
            .as(NAMED(boxWeather))
            .anchored({.left = -BEYOND, .right = -BEYOND, .top = -BEYOND, .bottom = -BEYOND}),
        part<InstanceSceneLayerFrame>().as(NAMED(frmSceneLayer)),
        windowEdges({
            part<C2DImage>(ui("public/band.png")).anchored({.left = 0, .right = 0, .bottom = 0}).high(140),
            part<C2DImage>(ui("public/line5.png")).anchored({.bottom = 122, .centreX = 0}).touch(Touch::NONE),
            part<wTitle>("")
                .as(NAMED(lblChapter))
                .anchored({.left = 60, .bottom = 30})
                .set(&Label::setFontSize, 72)
                .set(&Label::setFadingColour, 0xfffbe0, 0xffb42a)
                .set(&Label::setOutline, 0x4a2002, 6),
            part<Node>()
                .anchored({.right = 60, .bottom = 16})
                .sized(760, 108)
                .touch(Touch::CHILDREN)
                .with({
                    part<C2DImage>(ui("instance/difficulty.png")).filling(),
                    tab(RadioButtonInstanceEasy, GameText::CAMPAIGN_NORMAL, 20).as(NAMED(btnNormal)),
                    tab(RadioButtonInstanceDiffcult, GameText::CONTROL_TEXT310, 262).as(NAMED(btnHard)),
                    tab(RadioButtonInstanceHero, GameText::CONTROL_TEXT313, 524).as(NAMED(btnHero)),
                }),
            part<C2DButton>(ButtonSkinLeft).as(NAMED(btnLast)).anchored({.left = 10, .centreY = 0}),
            part<C2DButton>(ButtonSkinRight).as(NAMED(btnNext)).anchored({.right = 10, .centreY = 0}),
            longTopBar("Return").as(NAMED(frmTop)),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)).at(2, 0),
        }),
    });
}

InstanceWindow::InstanceWindow()
    : CModalWindow(false), m_chapters(CityTempleteData::arrChapters()), m_curCityType(CITY_TYPE::CITY_TRUNK) {
    // Before any place is looked up, so that m_chapter can't point behind the shortened list.
    if (m_chapters.size() > MOST_CHAPTERS) m_chapters.resize(MOST_CHAPTERS);
    showInMiddle(m_frame);
    keep(m_frame->btnBack->on(EventType::TAP, [this](Event& event) {
        event.stop();
        closeSelf();
    }));
    keep(m_frame->btnLast->on(EventType::TAP, [this] { turnPage(-1); }));
    keep(m_frame->btnNext->on(EventType::TAP, [this] { turnPage(1); }));
    keep(m_frame->frmSceneLayer->stageTapped.listen([this](u32 mapId) { onStageSelected(mapId); }));
    // The reference caught here stays valid because DIFFICULTIES is static. A copy made in the
    // loop would be gone by the time of the tap.
    for (const Difficulty& difficulty : DIFFICULTIES)
        keep(((*m_frame).*difficulty.tab)->on(EventType::TAP, [this, &difficulty] { choose(difficulty); }));
    keep(m_frame->frmSceneLayer->swiped.listen([this](int by) { turnPage(by); }));
    // Opens on the stage furthest ahead. The chapter and the mark are set before showChapter, so
    // the first picture is already the right one.
    const u32 last = MapTool::getLastOpenedMapId(m_curCityType);
    m_chapter = placeOf(last);
    m_frame->frmSceneLayer->markStage(last);
    showChapter();
}

// Closes the window that onStageSelected may have opened, so that it doesn't stay behind without
// its map. The base class comes last, after the parts that belong to this window.
void InstanceWindow::release() {
    CWindowManager::getInstance().closeWindow(WindowId::STATION_DETAIL_WINDOW);
    m_top.release();
    CModalWindow::release();
}

// A menu that is missing or of another type counts as not expanded, because the cast then gives
// null.
bool InstanceWindow::isMenuExpand() const {
    const auto menu = std::dynamic_pointer_cast<MainMenuFrame>(m_frame->frmTop->frmMenu);
    return menu && menu->state() == MainMenuFrame::STATE_EXPEND;
}

void InstanceWindow::onStageSelected(u32 mapId) {
    CWindowManager::getInstance().openWindow(WindowId::STATION_DETAIL_WINDOW, mapId);
}

// Turns a stage into an index of m_chapters. An unknown stage, or a chapter that isn't in the
// list, gives 0, so a caller can't tell these from the first chapter.
std::size_t InstanceWindow::placeOf(u32 mapId) const {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    const auto place = std::ranges::find(m_chapters, stage ? stage->nChapterId : 0);
    return place == m_chapters.end() ? 0 : std::size_t(place - m_chapters.begin());
}

// An unknown stage changes nothing. Gates and locks aren't asked here: the caller may show a stage
// that is still closed.
void InstanceWindow::locateMap(u32 mapId) {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    if (!stage) return;
    m_curCityType = stage->nCityType;
    m_chapter = placeOf(mapId);
    m_frame->frmSceneLayer->markStage(mapId);
    showChapter();
}

// Unlike choose, this doesn't check the gates. The chapter is looked up anew, because the old
// place says nothing about progress in the other difficulty.
void InstanceWindow::switchCityType(u32 cityType) {
    if (cityType == m_curCityType) return;
    m_curCityType = cityType;
    m_chapter = placeOf(MapTool::getLastOpenedMapId(cityType));
    showChapter();
}

void InstanceWindow::turnPage(int by) {
    // Unsigned arithmetic wraps, so one comparison covers both ends: from 3, a step of -1 gives 2;
    // from 0 it gives the largest size_t, which fails the test below.
    const std::size_t next = m_chapter + std::size_t(by);  // before the first: very large
    if (next >= m_chapters.size()) return;
    constexpr bool SHOWS_TIP = true;
    // Only the way forward can be closed. The call itself tells the player the reason, and the
    // shaken arrow goes with it, also after a swipe.
    if (by > 0 && !MapTool::isChapterOpened(m_chapters[next], m_curCityType, SHOWS_TIP))
        return shake(m_frame->btnNext);
    SoundTool::playUISoundEffect(ResPath::MP3_OPEN_BUILDING);
    m_chapter = next;
    showChapter();
}

// Goes through in order: the gates, then whether any stage is open at all, and only then the
// change of state. Up to that point a return leaves chapter and difficulty as they were.
void InstanceWindow::choose(const Difficulty& difficulty) {
    if (difficulty.cityType == m_curCityType) return;
    for (const Difficulty::Gate& gate : difficulty.gates) {
        const CityTemplete* stage =
            CityTempleteData::getTempletByInfo(gate.cityType, gate.chapterId, gate.orderId);
        if (stage && MapTool::isMapPassed(stage->nMapId)) continue;
        // Selects the tab of m_curCityType again, which hasn't changed yet. Without this the
        // refused tab would stay lit over the old map.
        showTabs();  // the pressed one has selected itself
        // A gate that the tables don't know keeps the difficulty closed too, but without a tip.
        if (stage) tellPlayer(*difficulty.lockTip);
        return;
    }
    const u32 last = MapTool::getLastOpenedMapId(difficulty.cityType);
    if (last == 0) return showTabs();
    m_frame->frmSceneLayer->markStage(last);
    // Keeps the player in the same chapter where the new difficulty has it open. Someone in
    // chapter 4 who has only reached chapter 2 there is taken to chapter 2.
    if (!MapTool::isChapterOpened(m_chapters[m_chapter], difficulty.cityType)) m_chapter = placeOf(last);
    m_curCityType = difficulty.cityType;
    showChapter();
    // Only the difficulties with gates are reported, and only after they are on screen.
    if (!difficulty.gates.empty()) shellNeeds().notifyOpenUI(UI_TYPE::UI_DIFFICULT_INSTANCE);
}

void InstanceWindow::showChapter() {
    showTabs();
    // The arrows come before the test for an empty list, so that both are hidden when there are no
    // chapters.
    m_frame->btnLast->setVisible(m_chapter > 0);
    // Asks whether the next chapter has stages in this difficulty, not whether it is open: a
    // closed one keeps its arrow, and turnPage explains the lock. Adding 1 on the left avoids
    // size() - 1, which would wrap for an empty list.
    m_frame->btnNext->setVisible(
        m_chapter + 1 < m_chapters.size() &&
        !MapTool::getMapsIdByChapter(m_chapters[m_chapter + 1], m_curCityType).empty());
    if (m_chapters.empty()) return;
    m_frame->lblChapter->setText(CityTempleteData::chapterName(m_chapters[m_chapter]));
    m_frame->frmSceneLayer->showChapter({m_chapter, m_chapters[m_chapter], m_curCityType});
    changeWeather();
}

void InstanceWindow::changeWeather() {
    constexpr f64 SECONDS = 0.6;
    Box& weather = *m_frame->boxWeather;
    // Starts from the colour of this moment, so turning pages quickly goes on from a half-finished
    // fade without a jump. The five weathers repeat: the sixth chapter, place 5, has the first one
    // again.
    const Colour from = weather.colour(), to = WEATHER[m_chapter % std::size(WEATHER)];
    // Without a stage there is nobody to watch a fade, so the colour is set at once.
    if (!stage()) return weather.setColour(to);
    m_weather = play(
        change(0, 1, SECONDS, [&weather, from, to](f64 way) { weather.setColour(between(from, to, way)); }));
}

// Derives all three tabs from m_curCityType and not from the last tap, so it can be called at any
// time to put them right.
void InstanceWindow::showTabs() {
    constexpr Colour RESTING{0x107417}, CHOSEN{0xffffff};
    for (const Difficulty& difficulty : DIFFICULTIES) {
        C2DRadioButton& tab = *((*m_frame).*difficulty.tab);
        const bool isShown = difficulty.cityType == m_curCityType;
        tab.setSelected(isShown);
        tab.caption()->setColour(isShown ? CHOSEN : RESTING);
        tab.caption()->setOutline(0x0a2234, isShown ? 4 : 0);
    }
}

}  // namespace kv
