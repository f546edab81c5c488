/*
 * Lists the recipes that turn one material into another and lets the player pick one, choose how
 * many to make and pay in gold. A tapped row sends its recipe to the window, which stores it in
 * m_recipe and redraws names, stock and cost from it. The stepper changes only the cost, while a
 * GROCERY_UPDATE counts the rows and the stock anew. A conversion is only requested here, so the
 * numbers change when that update comes.
 */
#include "commander/MeterialConvertView.h"

#include <algorithm>
#include <fmt/format.h>

#include "commander/ChangeArrows.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "protocol/EconomyCodes.h"
#include "theme/TextLine.h"

namespace kv {

// ---- the list

MeterialConvertRenderer::MeterialConvertRenderer() : RowOf(380, 80) {
    const auto text = [](auto label, f64 x, f64 width, f64 size) {
        return label.at(x, 0)
            .sized(width, 80)
            .set(&Label::setFontSize, size)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true);
    };
    build({
        part<C2DImage>(ui("char/convert_row.png")).as(m_ground, "").sized(380, 80),
        text(part<TextLabel>().as(NAMED(lblItemName)), 34, 206, 36),
        text(part<NumLabel>().as(NAMED(lblCanConvertNum)), 240, 116, 34)
            .set(&Label::setAlign, TextAlign::RIGHT),
    });
    // Gives a fresh row its unselected colours. It has to follow build(), which fills m_ground and
    // the two labels.
    selectionChanged();
    // The raw tap ends here and goes on as RENDER_CLICK. The window casts the content to exactly
    // const ConvertTemplet*, so m_recipe must keep that type or the any_cast throws.
    keep(on(EventType::TAP, [this](Event& event) {
        event.stop();
        dispatch(RENDER_CLICK, m_recipe);
    }));
}

// Puts a recipe into the row; list rows can be given another one later, so everything shown is set
// again. A count of 999 reads "(999)", 1000 reads "(999+)", and 0 hides the number.
void MeterialConvertRenderer::show(const ConvertTemplet* const& recipe) {
    constexpr u32 MOST_SHOWN = 999;
    m_recipe = recipe;
    lblItemName->setText(ItemTool::getItemName(recipe->nNewItemId));
    const u32 count = ItemTool::getMaxConvertNum(*recipe);
    lblCanConvertNum->setText(count > MOST_SHOWN ? fmt::format("({}+)", MOST_SHOWN)
                                                 : fmt::format("({})", count));
    lblCanConvertNum->setVisible(count > 0);
}

void MeterialConvertRenderer::selectionChanged() {
    m_ground->setSource(ui(isSelected() ? "char/convert_row_selected.png" : "char/convert_row.png"));
    lblItemName->setColour(isSelected() ? Colour(0xffffff) : FontDefine::FONT_COLOR_WHITE);
    lblCanConvertNum->setColour(isSelected() ? 0xffffff : 0x8fe9ff);
}

// ---- the layout

MeterialConvertFrame::MeterialConvertFrame() : BlueWindow(1470, 770, GameText::CONVERT_TITLE) {
    // Both label columns are 320 wide and start 76 left of their item frames at 603 and 1127, so
    // their texts centre on x 687 and 1211.
    constexpr f64 SOURCE_X = 527, RESULT_X = 1051;
    // The height follows the font: size 40 gives 50, so a name at y 318 ends at 368, just where
    // the number under it begins.
    const auto below = [](auto label, f64 x, f64 y, f64 size) {
        return label.at(x, y)
            .sized(320, size * 1.25)
            .set(&Label::setFontSize, size)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, Tone::DARK, 2.5)
            .set(&Label::setShrinking, true);
    };
    // Takes the y and height of the control beside it, so that caption and control line up.
    const auto caption = [](const std::string& text, f64 y, f64 height) {
        return textLine({510, y, 174, height}, 36, 0xa9c6d8, text);
    };
    build({
        part<TextLabel>(GameText::CONVERT_CHOOSE)
            .at(60, 66)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, 0xc1fbff),
        part<C2DImage>(ui("public/inset.png")).at(60, 118).sized(420, 592),
        part<C2DImage>(ui("char/convert_shelf.png")).at(64, 484),
        part<List>().as(NAMED(lstMeterial)).at(80, 134).sized(380, 560).set(&List::setGap, 12),
        part<C2DImage>(ui("char/bench.png")).at(510, 70),
        changeArrows({839, 143, 220, 90}),
        part<BagItemFrame>().as(NAMED(frmSourceItem)).at(603, 104),
        part<BagItemFrame>().as(NAMED(frmResultItem)).at(1127, 104),
        below(part<TextLabel>().as(NAMED(lblSourceName)), SOURCE_X, 318, 40),
        below(part<TextLabel>().as(NAMED(lblResultName)), RESULT_X, 318, 40),
        below(part<NumLabel>().as(NAMED(lblSourceNum)), SOURCE_X, 368, 38),
        below(part<NumLabel>("x1").as(NAMED(lblResultNum)), RESULT_X, 368, 38),
        part<Box>(Colour(0x5b8aa5, 0.6)).at(510, 436).sized(900, 2),
        caption(GameText::CONVERT_COUNT, 460, 84),
        part<CountStepper>().as(NAMED(stpCount)).at(700, 460).sized(710, 84),
        caption(GameText::CONVERT_COST, 582, 112),
        part<C2DImage>(ui("icon/i0_gold.png")).at(700, 602).sized(72, 72),
        textLine<NumLabel>({784, 582, 270, 112}, 54, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblCostCoin)),
        part<C2DButton>(Btn_2_3, GameText::CONVERT_DO).as(NAMED(btnConvert)).at(1072, 584).scaled(0.8),
    });
    lstMeterial->setRow<MeterialConvertRenderer>();
}

// ---- the window

MeterialConvertView::MeterialConvertView(u32 itemId) : CModalWindow(false) {
    showInMiddle(m_frame);
    // The update listener below takes its own copy of this list, because the local one is gone
    // once the constructor ends.
    const auto recipes = ConvertData::getTypeTemplet(ConvertType::CHAR_EQUIP_METERIAL);
    m_frame->lstMeterial->setItems(recipes);
    keep(m_frame->lstMeterial->on(MeterialConvertRenderer::RENDER_CLICK, [this](Event& event) {
        event.stop();
        showRecipe(*std::any_cast<const ConvertTemplet*>(event.content));
    }));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnConvert->on(EventType::TAP, [this] { convert(); }));
    keep(m_frame->stpCount->on(EventType::CHANGE, [this] { showCost(); }));
    // The member pointer is resolved at the tap, so these two listeners serve whatever recipe is
    // shown by then.
    keep(m_proxySource.itemClick.listen([this] { showSource(&ConvertTemplet::nItemId1); }));
    keep(m_proxyResult.itemClick.listen([this] { showSource(&ConvertTemplet::nNewItemId); }));
    keep(PackageItemModel::getInstance().getMessage(PackageItemEvent::GROCERY_UPDATE, [this, recipes] {
        m_frame->lstMeterial->setItems(recipes);  // they count anew
        showStock();
    }));
    // With no recipes m_recipe stays null, which is why the handlers test it before use.
    if (recipes.empty()) return;
    // Looks for the recipe whose result is the wanted item and falls back to the first one. If the
    // third recipe makes it, row 2 is selected.
    const auto wanted = std::ranges::find(recipes, itemId, &ConvertTemplet::nNewItemId);
    const auto first = wanted == recipes.end() ? recipes.begin() : wanted;
    m_frame->lstMeterial->select(static_cast<int>(first - recipes.begin()));
    // A tap would bring the recipe through RENDER_CLICK; for the opening one it is shown directly.
    showRecipe(**first);
}

// Keeps a pointer to the recipe, not a copy, so the recipe must outlive its time on show. The
// count goes back to 1 before showStock() sets the new limit and cost.
void MeterialConvertView::showRecipe(const ConvertTemplet& recipe) {
    m_recipe = &recipe;
    m_proxySource.setItem(recipe.nItemId1);
    m_proxyResult.setItem(recipe.nNewItemId);
    const auto showName = [](Label& label, u32 itemId) {
        const ItemTemplet* item = ItemTempletData::getTemplet(itemId);
        // An item without a template leaves the label as it was.
        if (!item) return;
        label.setText(item->szName);
        label.setColour(ItemTool::getQualityColor(item->iQuality));
    };
    showName(*m_frame->lblSourceName, recipe.nItemId1);
    showName(*m_frame->lblResultName, recipe.nNewItemId);
    m_frame->stpCount->setCount(1);
    showStock();
}

// Works out the stock and the limit for the current recipe. With 25 owned and 10 needed for one,
// the label reads "25/10".
void MeterialConvertView::showStock() {
    if (!m_recipe) return;
    m_most = ItemTool::getMaxConvertNum(*m_recipe);
    m_frame->lblSourceNum->setText(
        fmt::format("{}/{}", ItemTool::getItemNum(m_recipe->nItemId1), m_recipe->iCount1));
    m_frame->stpCount->setLargest(m_most);
    // Stock may have shrunk since the count was chosen: 5 chosen with 2 possible becomes 2. With
    // none possible the count stays at 1, so a price for one is still shown.
    if (m_frame->stpCount->count() > m_most) m_frame->stpCount->setCount(std::max(m_most, 1u));
    // Called even if the count is unchanged, since another recipe may have another price.
    showCost();
}

void MeterialConvertView::showCost() {
    if (m_recipe)
        m_frame->lblCostCoin->setText(fmt::to_string(m_frame->stpCount->count() * m_recipe->iPrice));
}

// Gold is tested before material, so a player short of both is told about the gold.
void MeterialConvertView::convert() {
    if (!m_recipe) return;
    const u32 count = static_cast<u32>(std::max<i64>(m_frame->stpCount->count(), 1));
    // Multiplied in 64 bits, because 50,000 times a price of 100,000 is already more than 32 bits
    // hold.
    if (i64{CharModel::getInstance().gold} < i64{count} * m_recipe->iPrice)
        return CharTool::dealCashNotEnough(COIN_TYPE::COIN_GOLDEN);
    if (m_most == 0) return tellPlayer(GameText::UI_TEXT_23);
    ItemTool::reqConvertItem(*m_recipe, count);
}

void MeterialConvertView::showSource(u32 ConvertTemplet::*item) const {
    if (m_recipe)
        CWindowManager::getInstance().openWindow(
            WindowId::ITEM_CHANNEL, ItemChannelInitStruct{m_recipe->*item, 1, GameText::UI_TEXT_121});
}

}  // namespace kv
