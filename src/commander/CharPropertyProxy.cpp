/*
 * Fills the property tab with the commander's level, experience and tank limit, and below them a
 * list of what the worn equipment gives. CharPropertyProxy writes both parts when it is made, then
 * listens for EQUIP_UPDATE and rebuilds the list alone. For that list, attributesOf() merges the
 * pieces into one sum per attribute, and showAttributes() turns each sum into a row of text.
 */
#include "commander/CharPropertyProxy.h"

#include <fmt/format.h>
#include <map>

#include "core/CLog.h"
#include "core/GameText.h"
#include "player/CharModel.h"
#include "player/EquipTool.h"
#include "player/PackageItemModel.h"
#include "player/tables/EquipTables.h"
#include "player/tables/LevelTables.h"
#include "theme/EmptyNote.h"
#include "theme/StatRow.h"

namespace kv {

namespace {

/// What all worn pieces give of an attribute. The first of them decides whether it is a percentage.
struct AttrStruct {
    f64 value = 0;
    bool isPercentType = false;
};

// Expects no null pieces; showAttributes() removes them beforehand. The map is ordered by type, so
// the rows keep the same order whichever piece is worn first.
std::map<u32, AttrStruct> attributesOf(const ItemList& worn) {
    std::map<u32, AttrStruct> sums;
    const auto add = [&](u32 type, f64 value, bool isPercent) {
        // try_emplace makes an entry the first time and otherwise returns the existing one with
        // its flag untouched. Two pieces giving 10 and 15 of type 5 end as one entry of 25. Type 0
        // stands for no attribute and is dropped.
        if (type != 0) sums.try_emplace(type, AttrStruct{0, isPercent}).first->second.value += value;
    };
    for (const ItemPtr& item : worn) {
        const CharEquipTemplet* equip = CharEquipData::getTemplet(item->m_templateId);
        if (!equip) continue;
        for (const auto& [type, value] : equip->baseAttributes())
            add(type, value, false);
        // The enhancement attribute is a percentage, worked out from the piece's own level. It is
        // added after the base attributes, so if both have the same type within the first piece to
        // bring it, the sum is shown as a flat number.
        add(equip->nStthAttr,
            EquipTool::getCharEquipEnhanceValue(item->m_upLevel, static_cast<i32>(equip->nStthVal)), true);
    }
    return sums;
}

}  // namespace

CharPropertyFrame::CharPropertyFrame() : Layout(944, 888) {
    setTouch(Touch::CHILDREN);
    const auto heading = [](const std::string& text, f64 y) {
        return part<TextLabel>(text).at(60, y).set(&Label::setColour, 0xc1fbff);
    };
    const auto caption = [](const std::string& text, f64 x, f64 width) {
        return part<TextLabel>(text)
            .at(x, 158)
            .sized(width, 36)
            .set(&Label::setFontSize, 28)
            .set(&Label::setColour, Tone::QUIET)
            .set(&Label::setShrinking, true);
    };
    const auto number = [](f64 x, f64 width) {
        return part<NumLabel>()
            .at(x, 194)
            .sized(width, 52)
            .set(&Label::setFontSize, 42)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setShrinking, true);
    };
    const auto line = [](f64 x) { return part<Box>(Colour(0x5b8aa5, 0.6)).at(x, 160).sized(2, 80); };
    build({
        heading(GameText::COMMANDER_ATTRIBUTES, 88),
        part<C2DImage>(ui("public/row.png")).at(60, 138).sized(824, 124),
        line(264),
        line(574),
        part<C2DImage>(ui("home/stronger.png")).at(80, 162).sized(76, 76),
        caption(GameText::CONTROL_TEXT39, 172, 86),
        number(172, 86).as(NAMED(lblLevel)),
        part<C2DImage>(ui("public/star_full.png")).at(292, 162).sized(72, 77),
        caption(GameText::CONTROL_TEXT40, 380, 184),
        number(380, 184).as(NAMED(lblExp)),
        part<C2DImage>(ui("home/menu_tanks.png")).at(598, 160).sized(80, 80),
        caption(GameText::COMMANDER_TANK_LIMIT, 694, 184),
        number(694, 184).as(NAMED(lblTankLimit)),
        heading(GameText::CONTROL_TEXT6, 292),
        part<List>()
            .as(NAMED(lstProperty))
            .at(60, 342)
            .sized(824, 486)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::UI_TEXT_56))
            .set(&List::setSelectable, false),
    });
    // Comes after build(), which creates the list; the row width repeats the list's 824 and must
    // change with it.
    lstProperty->setRow<StatRow>(824.0, 57.0);
}

// The message covers equipment alone: a change of level does not pass through this subscription.
CharPropertyProxy::CharPropertyProxy() {
    showLevel();
    showAttributes();
    m_equipment = PackageItemModel::getInstance().getMessage(PackageItemEvent::EQUIP_UPDATE,
                                                             [this] { showAttributes(); });
}

void CharPropertyProxy::showLevel() {
    const CharModel& character = CharModel::getInstance();
    m_frame->lblLevel->setText(fmt::to_string(u32(character.level)));
    // An upgradeExp() of -1 means there is no next goal, so a fixed text replaces the fraction;
    // otherwise 40 of 100 reads "40/100".
    m_frame->lblExp->setText(character.upgradeExp() == -1
                                 ? GameText::UI_TEXT_43
                                 : fmt::format("{}/{}", character.curExp(), character.upgradeExp()));
    // A level missing from the table leaves the tank limit without a number and is logged, while
    // the level and experience above still show.
    if (const CharLevelTemplet* level = CharLevelData::getTemplet(character.level))
        m_frame->lblTankLimit->setText(fmt::to_string(level->nTankLvMax));
    else
        CLog::log(fmt::format("找不到对应的角色升级模板：{}", u32(character.level)));
}

void CharPropertyProxy::showAttributes() {
    ItemList worn = PackageItemModel::getInstance().getEquipedEquipList();
    // `worn` is a local list, so dropping empty places here leaves the model's own as it is. It
    // has to happen before attributesOf(), which reads each item without a check.
    std::erase(worn, nullptr);
    std::vector<Stat> rows;
    // Power comes first, and only above 0. With nothing worn no row is made at all, so the list is
    // truly empty rather than holding a "+0".
    if (const u32 power = EquipTool::getPowerOf(worn); power > 0)
        rows.push_back({.name = GameText::UI_TEXT_94 + GameText::COLON, .gain = fmt::format("+{}", power)});
    // Percentages are cut to one decimal, so 12.34 becomes "+12.3%"; flat sums are printed as they
    // are.
    for (const auto& [type, sum] : attributesOf(worn))
        rows.push_back(
            {.name = EquipTool::getAttrDesc(type) + GameText::COLON,
             .gain = sum.isPercentType ? fmt::format("+{:.1f}%", sum.value) : fmt::format("+{}", sum.value)});
    m_frame->lstProperty->setItems(rows);
}

}  // namespace kv
