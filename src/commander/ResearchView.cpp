/*
 * Shows six attribute cards and raises an attribute for tech points. Each card's proxy reads the
 * level from CharModel and looks up the rows for this level and the next. An upgrade is only
 * requested; WORSHIP_DATA_UPDATE then redraws all cards, and WORSHIP_ATTR_UPDATE plays the film on
 * the card concerned. When that film is over, a short wait leads to the check for a further movie.
 */
#include "commander/ResearchView.h"

#include <fmt/format.h>

#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/WorshipTempletData.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// nAttrVal counts hundredths of a percent: 1250 becomes "12.5%".
std::string percentOf(const WorshipTemplet& row) {
    return fmt::format("{:.1f}%", row.nAttrVal / 100.0);
}

}  // namespace

// ---- one attribute

ResearchPropertyFrame::ResearchPropertyFrame() : Layout(496, 348) {
    const auto name = [](const std::string& text, f64 y) {
        return textLine({210, y, 136, 48}, 30, 0xa9c6d8, text);
    };
    const auto value = [](f64 y, Colour colour) {
        return textLine<NumLabel>({350, y, 120, 48}, 38, colour).set(&Label::setAlign, TextAlign::RIGHT);
    };
    // The next value and the "full" text share the line at y 156; refresh() shows one or the
    // other.
    build({
        part<C2DImage>(ui("tech/card.png")),
        part<C2DImage>().as(NAMED(imgAttr)).at(34, 42).sized(140, 140),
        part<TextLabel>()
            .as(NAMED(lblName))
            .at(210, 16)
            .sized(262, 74)
            .set(&Label::setFontSize, 36)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true),
        name(GameText::RESEARCH_NOW, 94),
        value(94, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblNowValue)),
        name(GameText::RESEARCH_NEXT, 156).as(NAMED(lblNext)),
        value(156, 0x22f17d).as(NAMED(lblNextValue)),
        textLine({210, 156, 260, 48}, 38, 0x22f17d, GameText::CONTROL_TEXT83).as(NAMED(lblFull)),
        part<Node>()
            .as(NAMED(grpNeedPoint))
            .at(30, 258)
            .with({
                part<C2DImage>(ui("tech/point.png")).sized(64, 64),
                part<NumLabel>()
                    .as(NAMED(lblTechPoint))
                    .at(74, 4)
                    .sized(136, 56)
                    .set(&Label::setFontSize, 42)
                    .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
            }),
        part<C2DButton>(Btn_4_5, GameText::CONTROL_TEXT81).as(NAMED(btnUpgrade)).at(250, 250),
    });
}

// m_clips gets m_frmProperty, as the parameter is already moved from, so the members must stay
// declared in this order. The research entry is held by reference and has to outlive the proxy.
ResearchPropertyProxy::ResearchPropertyProxy(std::shared_ptr<ResearchPropertyFrame> frame,
                                             const Research& research)
    : m_frmProperty(std::move(frame)), m_research(research), m_clips(m_frmProperty) {
    m_frmProperty->imgAttr->setSource(research.icon);
    m_subscriptions += m_frmProperty->btnUpgrade->on(EventType::TAP, [this] { upgrade(); });
    // Every card hears of each risen attribute and answers only to its own type.
    m_subscriptions += CharModel::getInstance().getMessage(CharEvent::WORSHIP_ATTR_UPDATE, [this](i32 type) {
        if (static_cast<u32>(type) == m_research.type) risen();
    });
}

// Ends the waiting check, the listeners and the clips, whose handlers all point back to this
// object.
void ResearchPropertyProxy::release() {
    m_movieCheck.end();
    m_subscriptions.endAll();
    m_clips.end();
}

// Counts as level 0 while there is no worship data.
u32 ResearchPropertyProxy::level() const {
    const auto& data = CharModel::getInstance().worshipData();
    return data ? (*data).*m_research.level : 0;
}

// The price comes from the row of the current level, not from the next one. Without a next row the
// attribute is full, and the next value, the price and the button give way to the "full" text.
void ResearchPropertyProxy::refresh() {
    m_frmProperty->lblName->setText(fmt::format("LV.{} {}", level(), *m_research.name));
    if (const auto* now = WorshipTempletData::getTemplet(m_research.type, level())) {
        m_frmProperty->lblNowValue->setText(percentOf(*now));
        m_frmProperty->lblTechPoint->setText(fmt::to_string(now->nUpVal));
    }
    const auto* next = WorshipTempletData::getTemplet(m_research.type, level() + 1);
    if (next) m_frmProperty->lblNextValue->setText(percentOf(*next));
    m_frmProperty->lblFull->setVisible(!next);
    for (const std::shared_ptr<Node>& node :
         std::initializer_list<std::shared_ptr<Node>>{m_frmProperty->lblNext, m_frmProperty->lblNextValue,
                                                      m_frmProperty->grpNeedPoint, m_frmProperty->btnUpgrade})
        node->setVisible(next);
}

// Refuses at the last level first, then for too few points; having exactly nUpVal is enough. The
// level isn't touched here but comes back with the server's data.
void ResearchPropertyProxy::upgrade() {
    const auto* now = WorshipTempletData::getTemplet(m_research.type, level());
    if (!WorshipTempletData::getTemplet(m_research.type, level() + 1)) return tellPlayer(GameText::TIP_336);
    if (!now) return;
    if (CharTool::getSelfTechPoint() < now->nUpVal) return tellPlayer(GameText::TIP_338);
    // A new upgrade calls off the check still waiting from the one before, so it can't break in
    // between.
    m_movieCheck.end();
    sendAndWait(RequestWorshipUpSkill{.m_skillType = m_research.type}, {MSG_NOTIFY_WORSHIP_DATA});
}

void ResearchPropertyProxy::risen() {
    constexpr i64 UNTIL_THE_LAST = 500;  // several upgrades in a row end in one film
    // play() ignores a file that is already running, so the old film is ended to start afresh. Its
    // callback goes with it, and only the last film leads to the check.
    m_clips.end();
    m_clips.play(ResPath::ANIM_TECH_UPGRADE, {-46, -38}, [this] {
        m_movieCheck = clock().after(UNTIL_THE_LAST, [] { CharTool::checkIsNeedShowMilExpMovie(); });
    });
}

// ---- all six

ResearchCenterFrame::ResearchCenterFrame() : BlueWindow(1656, 940, GameText::RESEARCH_TITLE) {
    constexpr f64 EDGE = 6;
    // Put in at child index 2 instead of on top, with an edge of 6 left free on each side.
    addAt(part<C2DImage>(ui("tech/wall.png")).at(EDGE, EDGE).sized(1656 - 2 * EDGE, 940 - 2 * EDGE).node(),
          2);
    build({
        part<Row>(12.0)
            .anchored({.top = 74, .centreX = 0})
            .with({
                part<C2DImage>(ui("tech/point.png")).sized(64, 64),
                part<TextLabel>()
                    .as(NAMED(lblTechPoint))
                    .set(&Label::setFontSize, 42)
                    .set(&Label::setColour, Tone::GOLD),
            }),
    });
    for (std::size_t i = 0; i < allResearch().size(); ++i) {
        const auto card = std::make_shared<ResearchPropertyFrame>();
        // The columns start at 60, 580 and 1100. Cards 496 wide leave gaps of 24 and a margin of
        // 60 at the right; the rows at 158 and 530 are 24 apart too.
        card->setPosition(60 + 520.0 * f64(i % 3), i < 3 ? 158 : 530);
        properties.push_back(card);
        add(card);
    }
}

ResearchView::ResearchView() : CModalWindow(false) {
    showInMiddle(m_frame);
    // The proxies' handlers capture their own address, so the elements must not move. A deque
    // keeps them in place while it grows at the end.
    for (std::size_t i = 0; i < allResearch().size(); ++i)
        m_properties.emplace_back(m_frame->properties[i], allResearch()[i]);
    refresh();
    turnUp({m_frame->properties.begin(), m_frame->properties.end()});
    for (std::size_t i = 0; i < m_frame->properties.size(); ++i)
        hover(m_frame->properties[i]->imgAttr, {0, -8}, 1.5 + 0.1 * f64(i));  // soon each to its own measure
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(CharModel::getInstance().getMessage(CharEvent::WORSHIP_DATA_UPDATE, [this] { refresh(); }));
}

// The cards let go of their listeners, timers and clips before the window itself is released.
void ResearchView::release() {
    for (ResearchPropertyProxy& property : m_properties)
        property.release();
    CModalWindow::release();
}

void ResearchView::refresh() {
    for (ResearchPropertyProxy& property : m_properties)
        property.refresh();
    m_frame->lblTechPoint->setText(
        fill(GameText::UI_TEXT_135, {{GameText::WILDCARD_NUM_1, CharTool::getSelfTechPoint()}}));
}

}  // namespace kv
