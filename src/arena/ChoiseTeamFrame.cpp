/*
 * Builds the hall where a lineup is chosen, and the tank icons in it. The kind given at
 * construction is handed down from ChoiseTeamFrame to its five places and from ChoiseTeamRender to
 * its icon, and decides on the size and on whether there are bars. Tanks come in later through
 * setTank, setNothing and show, and a tap on a row goes out through the callback the row was made
 * with.
 */
#include "arena/ChoiseTeamFrame.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/GameText.h"
#include "player/TankInstanceTool.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "theme/PressAnswer.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

constexpr Size BAR{130, 16};

// Clips the bar at the right instead of squeezing it: 30 of 120 is a share of 0.25 and leaves a
// width of 32.5. A maximum of zero gives an empty bar without a division, and shares outside 0 to
// 1 are clamped.
void fillBar(C2DImage& bar, f64 value, f64 most) {
    const f64 share = most > 0 ? std::clamp(value / most, 0.0, 1.0) : 0;
    bar.setClip(Rect{0, 0, BAR.width * share, BAR.height});
}

/// Of a row: with bars below it, a tank is smaller.
f64 widthOf(TankIconHpSpFrame::Kind kind) {
    return kind == TankIconHpSpFrame::Kind::PLAIN ? 201 : 164;
}

// Zero when the tank or its first skill has no row in the tables; fillBar then shows an empty bar.
f64 energyNeededBy(const TankInstance& tank) {
    const auto* row = TankBaseData::getTemplet(tank.m_tpltId);
    const auto* skill = row ? SkillData::getTemplet(row->nSkill1) : nullptr;
    return skill ? skill->iSp : 0;
}

}  // namespace

// ---- a tank

TankIconHpSpFrame::TankIconHpSpFrame(Kind kind) : Layout(150, kind == Kind::PLAIN ? 178 : 220) {
    const auto bar = [](const char* file, f64 y) {
        return part<C2DImage>(ui(file)).at(10, y).sized(BAR.width, BAR.height).touch(Touch::NONE);
    };
    const auto icon = part<TankIconFrame>().as(NAMED(csvTankFrm));
    // A plain one gets no m_bars, imgHp or imgSp. They stay null, so code that uses them has to
    // test m_bars first, as setTank and showBars do.
    if (kind == Kind::PLAIN) {
        build({icon});
        return;
    }
    build({
        icon,
        part<Node>()
            .as(m_bars, "")
            .touch(Touch::NONE)
            .with({
                bar("expedition/bar_empty.png", 184),
                bar("expedition/bar_empty.png", 204),
                bar("expedition/bar_hp.png", 184).as(NAMED(imgHp)),
                bar("expedition/bar_sp.png", 204).as(NAMED(imgSp)),
            }),
    });
}

void TankIconHpSpFrame::setTank(const TankInstance& tank, bool isFoe) {
    TankIconProxy(csvTankFrm, isFoe).setTank(tank);
    const bool isDestroyed = m_bars && tank.m_expHp <= 0;
    // Set in both cases, so that a frame which showed a destroyed tank loses its grey with the
    // next sound one.
    csvTankFrm->setFilters(isDestroyed ? Filters{GUITools::getGrayFilter()} : Filters{});
    showBars(!isDestroyed);
    if (!m_bars || isDestroyed) return;
    fillBar(*imgHp, tank.m_expHp, TankInstanceTool::getMaxHp(tank));
    fillBar(*imgSp, tank.m_expSp1, energyNeededBy(tank));
}

void TankIconHpSpFrame::setNothing() {
    TankIconProxy(csvTankFrm).setNothing();
    showBars(false);
}

void TankIconHpSpFrame::showBars(bool areShown) {
    if (m_bars) m_bars->setVisible(areShown);
}

// ---- a tank to choose

ChoiseTeamRender::ChoiseTeamRender(TankIconHpSpFrame::Kind kind, const Choose& choose)
    : RowOf(widthOf(kind), 240), m_hasWounds(kind == TankIconHpSpFrame::Kind::WITH_BARS) {
    // An icon is 150 wide before scaling. A plain one gets 201 / 150 = 1.34 and becomes about 239
    // high, which fits the row's 240. cardHeight leaves out the bars, so the picture for a chosen
    // tank covers the icon alone.
    const f64 cardWidth = widthOf(kind), scale = cardWidth / 150, cardHeight = 178 * scale;
    const auto word = [&](const std::string& text, f64 y, Colour colour) {
        return textLine({8, y, cardWidth - 16, 42}, 28, colour, text)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, Tone::DARK, 3);
    };
    build({
        part<TankIconHpSpFrame>(kind).as(NAMED(frmIcon)).scaled(scale),
        part<C2DImage>(ui("launch/chosen.png"))
            .as(NAMED(imgOnBattle))
            .sized(cardWidth, cardHeight)
            .touch(Touch::NONE),
        word(GameText::GARAGE_IN_BATTLE, cardHeight * 0.75, 0xc8ff8a).as(NAMED(lblOnBattle)),
        word(GameText::EXPEDITION_DESTROYED, 76, 0xff8a6a).as(NAMED(lblDeath)),
    });
    answerPress(*frmIcon);
    // choose is copied, as the reference may not outlive the constructor. m_tank is read at the
    // tap, so the row reports the tank it shows by then, and nothing before the first show.
    keep(on(EventType::TAP, [this, choose] {
        if (m_tank) choose(*m_tank);
    }));
}

void ChoiseTeamRender::show(const OnBattleTankStruct& item) {
    m_tank = item.tankInst;
    frmIcon->setTank(*m_tank);
    imgOnBattle->setVisible(item.isOnbattle);
    lblOnBattle->setVisible(item.isOnbattle);
    lblDeath->setVisible(m_hasWounds && m_tank->m_expHp <= 0);
}

// ---- the hall

ChoiseTeamFrame::ChoiseTeamFrame(TankIconHpSpFrame::Kind kind) : Layout(1920, 1080) {
    constexpr f64 PITCH = 276;
    struct Place {
        f64 left, top, scale;
    };
    // Plain places begin at 60, 336, 612, 888 and 1164. An icon is 150 * 1.6 = 240 wide, so 36
    // stays free between two, and the last ends at 1404, left of the power display at 1420.
    const Place first = kind == TankIconHpSpFrame::Kind::PLAIN ? Place{60, 226, 1.6} : Place{81, 222, 1.32};
    const auto places = std::make_shared<Node>();
    for (std::size_t i = 0; i < PLACES; ++i) {
        frmOnBattle[i] = std::make_shared<TankIconHpSpFrame>(kind);
        frmOnBattle[i]->setName("frmOnBattle" + std::to_string(i + 1));
        frmOnBattle[i]->setPosition(first.left + PITCH * f64(i), first.top);
        frmOnBattle[i]->setScale(first.scale);
        places->add(frmOnBattle[i]);
    }
    build({
        part<StageBackground>(ui("arena/lineup.jpg")),
        part<C2DImage>(ui("arena/lineup_places.png")).touch(Touch::NONE),
        part<ScreenHeader>(GameText::ARENA_LINEUP).as(NAMED(frmHeader)),
        part<CharPowerFrame>().as(NAMED(csvCharPower)).at(1420, 14),
        places,
        part<C2DImage>(ui("public/labelbg1.png")).at(1471, 452).sized(362, 76),
        part<C2DImage>(ui("arena/swords.png")).at(1500, 452).sized(73, 73),
        part<NumLabel_s>()
            .as(NAMED(lblScore))
            .at(1580, 452)
            .sized(228, 76)
            .set(&Label::setFontSize, 46)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true)
            .set(&Label::setColour, 0xffd75a),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).at(1441, 548),
        part<C2DImage>(ui("public/card.png"))
            .anchored({.left = -400, .right = -400, .top = 706, .bottom = -400}),
        part<TextLabel>(GameText::GARAGE_MY_TANKS)
            .at(60, 728)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        part<List>(List::Direction::HORIZONTAL)
            .as(NAMED(lstTank))
            .at(60, 786)
            .sized(1860, 244)
            .set(&List::setGap, 25.0)
            .set(&List::setSelectable, false),
    });
}

}  // namespace kv
