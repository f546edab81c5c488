/*
 * Lays out and fills the three kinds of row that the window's lists use: the activity tab, the
 * award for a level and the place in a ranking. A constructor builds the parts once; show() then
 * fills them and undoes what earlier data left behind, so a row can be given other data at any
 * time. The award row works out its state from ActivityModel and CharModel while being shown. A
 * place carries its own data, read by fillData() or left blank, and its award is attached later by
 * showPlaces().
 */
#include "progress/activities/OpenServerActRows.h"

#include <nlohmann/json.hpp>

#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/QueryAnswer.h"
#include "player/tables/StageTables.h"
#include "progress/activities/ActivityModel.h"
#include "progress/activities/ActivityTool.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"
#include "theme/Lights.h"

namespace kv {

namespace {

// The side of an item cell before scaling. Both kinds of row divide the size they want by it: 118
// / 168 gives a scale of about 0.70, 108 / 168 about 0.64.
constexpr f64 CELL = 168;

// Takes a part still being built and hands it back, so that the caller can go on chaining names,
// places and sizes.
auto middleLabel(auto label, f64 size) {
    return label.set(&Label::setFontSize, size)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setShrinking, true);
}

}  // namespace

// ---- tabs

OpenServerActRender::OpenServerActRender() : RowOf(300, 110) {
    build({
        part<RowPlate>().filling(),
        middleLabel(part<TextLabel>(), 38)
            .as(NAMED(lblActName))
            .at(26, 0)
            .sized(254, 110)
            .set(&Label::setWrapping, true),
    });
    // Sets the colour at once, as a tab that has never been selected has had no change to react
    // to.
    selectionChanged();
}

void OpenServerActRender::show(const u32& activityId) {
    // An id without a template gives an empty name, which also wipes the name shown before.
    const auto* activity = OpenServiceActivityData::getTempletById(activityId);
    lblActName->setText(activity ? activity->szName : "");
}

void OpenServerActRender::selectionChanged() {
    lblActName->setColour(isSelected() ? 0xffffff : Tone::QUIET);
}

// ---- awards for levels

OpenServerActLevelRender::OpenServerActLevelRender() : RowOf(1216, 152) {
    build({
        part<RowPlate>().as(NAMED(m_ground)).filling(),
        part<Node>().as(NAMED(m_lights)),
        part<C2DImage>(ui("act/level_plate.png")).as(NAMED(m_plate)).at(8, 10),
        middleLabel(part<TextLabel>(), 36)
            .as(NAMED(lblLevel))
            .at(20, 50)
            .sized(192, 52)
            .set(&Label::setOutline, 0x0a3a50, 2),
        part<Node>().as(NAMED(grpItem)).at(262, 17).touch(Touch::CHILDREN),
        part<C2DButton>(Btn_4_5).as(NAMED(btnGetAward)).at(970, 34),
    });
    // Five cells at this pitch end at 4 * 130 + 118 = 638 within grpItem, or 900 in the row, which
    // keeps them clear of the button at 970.
    constexpr f64 SHOWN = 118, PITCH = 130;
    constexpr int CELLS = 5;
    for (int i = 0; i < CELLS; ++i) {
        const auto& cell = m_cells.emplace_back(std::make_shared<BagItemNumFrame>(BagItemNumFrame::UP));
        // The cells are made once and stay hidden or shown by showItems(); their order in m_cells
        // is their order from left to right.
        cell->setX(PITCH * i);
        cell->setScale(SHOWN / CELL);
        grpItem->add(cell);
    }
    // m_award is read at the tap, not here, so the request is for the award shown last.
    keep(btnGetAward->on(EventType::TAP, [this] { ActivityTool::requestLevelAward(m_award); }));
}

void OpenServerActLevelRender::show(const OpenServiceActivityTemplet* const& award) {
    m_award = award->nIdIndex;
    const bool isClaimed = ActivityModel::getInstance().isDrawed(m_award);
    // Reaching the level is enough: for a condition of 20, level 20 makes the award claimable and
    // level 19 does not. A claimed award never waits, whatever the level.
    const bool isWaiting = !isClaimed && CharModel::getInstance().level >= award->nAwardCond;
    lblLevel->setText(kv::fill(GameText::CONTROL_TEXT410, {{GameText::WILDCARD_NUM_1, award->nAwardCond}}));
    showItems(*award);

    // An empty set of filters is needed too: it gives the colours back when a row that showed a
    // claimed award gets an unclaimed one.
    const Filters look = isClaimed ? Filters{GUITools::getRemoveColorFiler()} : Filters{};
    m_plate->setFilters(look);
    grpItem->setFilters(look);
    m_ground->setGolden(isWaiting);
    // The old lights go first, or each further show() would add another set on top of them.
    m_lights->removeAll();
    if (isWaiting) glitter(*m_lights, {{1212, 4}, {420, 3}, {760, 149}}, 1.6);
    // Only a claimed award has its own caption. One that is out of reach reads like one that waits
    // and differs by the disabled button.
    btnGetAward->caption()->setText(isClaimed ? GameText::CONTROL_TEXT414 : GameText::CONTROL_TEXT418);
    btnGetAward->setEnabled(isWaiting);
}

/// Money first, then as many items as there are cells left.
void OpenServerActLevelRender::showItems(const OpenServiceActivityTemplet& award) {
    // From here on the size of m_items is also the index of the next free cell, so it has to start
    // at zero.
    m_items.clear();
    for (const auto& cell : m_cells)
        cell->setVisible(false);
    // Takes the next free cell, makes it visible and puts a proxy on it. There is no check of the
    // range here; callers must make sure that a cell is left. The returned reference stays good
    // because a deque doesn't move its elements when it grows at the end.
    const auto nextCell = [this]() -> BagItemNumFrameProxy& {
        const auto& cell = m_cells[m_items.size()];
        cell->setVisible(true);
        return m_items.emplace_back(cell);
    };
    // The two currencies need no check, as they take two of the five cells at most. An amount of
    // zero takes none, so the next entry moves up.
    if (award.nCash > 0) nextCell().setCurrency(COIN_TYPE::COIN_CASH, static_cast<i32>(award.nCash));
    if (award.nGolden > 0) nextCell().setCurrency(COIN_TYPE::COIN_GOLDEN, static_cast<i32>(award.nGolden));
    // Items beyond the last cell are dropped: with both currencies and four items, the first three
    // items are shown and the fourth is not.
    for (const auto& item : award.items())
        if (m_items.size() < m_cells.size()) nextCell().setItem(item.id, static_cast<i32>(item.count));
}

// ---- places in a ranking

OpenServerActRankStruct OpenServerActRankStruct::fillData(const nlohmann::json& row) {
    // isBlank has to be cleared here because a place is blank by default. actTemplate stays null,
    // since the row of the answer says nothing about awards. The power is multiplied by the game's
    // scale once, here, so the row can print it as it is.
    return {
        .rank = wholeNumber(row, "rank"),
        .name = textField(row, "name"),
        .uid = textField(row, "uid"),
        .power = wholeCount(row, "power") * static_cast<u32>(GameDefine::CHAR_POWER_SCALE),
        .lv = wholeCount(row, "lv"),
        .avatar = wholeCount(row, "avatar"),
        .param = wholeCount(row, "param"),
        .isBlank = false,
    };
}

OpenServerActRankRender::OpenServerActRankRender() : RowOf(389, 462) {
    // The cells are 108 wide when scaled. At 76 and 204 they leave 20 between them and sit in the
    // middle of the 389 wide card.
    const auto item = [](f64 x) {
        return part<BagItemNumFrame>(BagItemNumFrame::UP).at(x, 331).scaled(108 / CELL);
    };
    // Both heads get the same spot, the one for nobody and the one of the player; show() makes
    // exactly one of them visible. The number and the medal share a square in the same way.
    const auto head = [](auto picture) { return picture.at(114, 24).sized(160, 160); };
    build({
        part<C2DImage>(ui("public/card.png")).filling(),
        part<C2DImage>(ui("act/light.png")).at(4, -50).sized(380, 308).touch(Touch::NONE),
        part<Box>(Tone::shade(0.5)).at(20, 324).sized(349, 122),
        head(part<C2DImage>(ui("act/nobody.png"))).as(NAMED(imgWenhaoHead)),
        head(part<C2DImage>()).as(NAMED(imgHead)),
        middleLabel(part<NumLabel>(), 56)
            .as(NAMED(lblRank))
            .at(8, 16)
            .sized(112, 112)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        part<C2DImage>().as(NAMED(imgRankIcon)).at(8, 16).sized(112, 112),
        middleLabel(part<TextLabel>(), 38)
            .as(NAMED(lblCharName))
            .at(20, 190)
            .sized(349, 48)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        part<Row>(10.0)
            .anchored({.top = 236, .centreX = 0})
            .high(46)
            .with({
                part<NumLabel>()
                    .as(NAMED(lblLv))
                    .set(&Label::setFontSize, 30)
                    .set(&Label::setColour, 0x6fe6f7),
                part<C2DImage>(ui("arena/swords.png")).as(NAMED(iconPower)).sized(46, 46),
                part<NumLabel_s>()
                    .as(NAMED(lblPower))
                    .set(&Label::setFontSize, 32)
                    .set(&Label::setColour, Tone::GOLD),
            }),
        middleLabel(part<TextLabel>(), 28)
            .as(NAMED(lblProcess))
            .at(20, 282)
            .sized(349, 36)
            .set(&Label::setColour, Tone::QUIET),
        item(76).as(NAMED(frmItem0)),
        item(204).as(NAMED(frmItem1)),
    });
}

namespace {

/// What has earned a player the place.
std::string progressOf(const OpenServerActRankStruct& place) {
    using namespace OPEN_SERVICE_ACTIVITY_TYPE;
    // The kind of ranking is taken from the award. A place beyond the last award has none and is
    // sent to the default branch, so it shows no progress.
    switch (place.actTemplate ? static_cast<i32>(place.actTemplate->nType) : OS_ACTIVITY_MAX) {
        case OS_ACTIVITY_TOP_LEVEL: return GameText::TIP_235 + fmt::to_string(place.lv);
        case OS_ACTIVITY_TOP_CHG_RANK:
            return kv::fill(GameText::CONTROL_TEXT371, {{GameText::WILDCARD_NUM_1, place.rank}});
        case OS_ACTIVITY_TOP_INSTANCE:
            // In this ranking param is the id of a map, which is turned into chapter and order. An
            // unknown map gives an empty text.
            if (const auto* stage = CityTempleteData::getTemplete(place.param))
                return kv::fill(GameText::CONTROL_TEXT415, {{GameText::WILDCARD_NUM_1, stage->nChapterId},
                                                            {GameText::WILDCARD_NUM_2, stage->nOrderId}});
            return "";
        default: return "";
    }
}

}  // namespace

void OpenServerActRankRender::show(const OpenServerActRankStruct& place) {
    constexpr i32 MEDALS = 3;
    // Ranks 1 to 3 get a medal, any other its number. The lower bound matters as well: the rank
    // itself is the index of the icon, so zero or a negative rank must not get that far.
    const bool hasMedal = place.rank >= 1 && place.rank <= MEDALS;
    lblRank->setText(fmt::to_string(place.rank));
    lblRank->setVisible(!hasMedal);
    imgRankIcon->setSource(hasMedal ? ResPath::IMG_OSACT_RANK_ICON[static_cast<std::size_t>(place.rank)]
                                    : "");
    for (const auto& part : std::initializer_list<std::shared_ptr<Node>>{imgHead, iconPower})
        part->setVisible(!place.isBlank);
    imgWenhaoHead->setVisible(place.isBlank);
    showPlayer(place);
    showItems(place);
}

// The texts are emptied for a blank place, as the row may have shown a player before. The picture
// of the head can keep its old source, because show() hides it.
void OpenServerActRankRender::showPlayer(const OpenServerActRankStruct& place) {
    lblCharName->setText(place.name);
    lblLv->setText(place.isBlank ? "" : fmt::format("LV.{}", place.lv));
    lblPower->setText(place.isBlank ? "" : fmt::to_string(place.power));
    lblProcess->setText(place.isBlank ? "" : progressOf(place));
    if (!place.isBlank) imgHead->setSource(CharTool::getCharHead(place.avatar));
}

void OpenServerActRankRender::showItems(const OpenServerActRankStruct& place) {
    // The old proxies go before new ones are put on the same two cells.
    m_items.clear();
    const auto items =
        place.actTemplate ? place.actTemplate->items() : std::vector<OpenServiceActivityTemplet::Item>{};
    const std::shared_ptr<BagItemNumFrame> cells[] = {frmItem0, frmItem1};
    // Goes over the cells, not the items: a cell without an item is hidden, and items after the
    // second are left out.
    for (std::size_t i = 0; i < std::size(cells); ++i) {
        cells[i]->setVisible(i < items.size());
        if (i < items.size())
            m_items.emplace_back(cells[i]).setItem(items[i].id, static_cast<i32>(items[i].count));
    }
}

}  // namespace kv
