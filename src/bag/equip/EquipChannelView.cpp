/*
 * Leads the player from a piece of equipment down through the inputs of its recipe. The view keeps
 * the way as a list of item ids, and showNextItem() and cutPath() are what change it; both end in
 * showPath(), which redraws everything from the list. The last id decides what is shown: the
 * recipe if the item can be made, else the places where it is found. Taps on inputs that are short
 * lengthen the way, while the steps above and the button shorten it. Bag changes refresh the input
 * counts without touching the way.
 */
#include "bag/equip/EquipChannelView.h"

#include <algorithm>

#include "bag/BagChanges.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"

namespace kv {

// ---- a recipe

EquipFormulaFrame::EquipFormulaFrame() : Layout(620, 460) {
    constexpr f64 INPUT_Y = 262, INPUT_SCALE = 0.7;
    using Places = std::vector<std::pair<std::string, f64>>;
    // Makes the cell of one input, which is there only in `states` and stands at `x` unless
    // `otherwise` names another place for the state. The places of a state are balanced around
    // 251, where a single input stands: two are at 96 and 406, four at 19, 173, 329 and 483, and
    // both groups average 251. A new place has to keep that balance.
    const auto input = [&](std::initializer_list<std::string> states, f64 x, const Places& otherwise) {
        return part<BagItemNumFrame>()
            .at(x, INPUT_Y)
            .scaled(INPUT_SCALE)
            .varies(&Node::setX, x, otherwise)
            .only(states);
    };
    const auto lines = [](int inputs) { return ui(fmt::format("bag/channelline_{}.png", inputs)); };
    build({
        part<C2DImage>(ui("bag/recipe.png")),
        part<C2DImage>().varies(&Picture::setSource, lines(1),
                                {{"l2", lines(2)}, {"l3", lines(3)}, {"l4", lines(4)}}),
        part<BagItemFrame>().as(NAMED(frmResultItem)).at(240, 24).scaled(140.0 / 168),
        input({"l1", "l2", "l3", "l4"}, 251, {{"l2", 96}, {"l3", 44}, {"l4", 19}}).as(NAMED(frmItem1)),
        input({"l2", "l3", "l4"}, 406, {{"l3", 251}, {"l4", 173}}).as(NAMED(frmItem2)),
        input({"l3", "l4"}, 458, {{"l4", 329}}).as(NAMED(frmItem3)),
        input({"l4"}, 483, {}).as(NAMED(frmItem4)),
        part<TextLabel>()
            .as(NAMED(lblPrice))
            .at(12, 416)
            .sized(596, 38)
            .set(&Label::setFontSize, 30)
            .set(&Label::setColour, Tone::GOLD)
            .set(&Label::setOutline, Tone::DARK, 1.5)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
    });
    setStates({"l1", "l2", "l3", "l4"});
}

// The bag is followed from the start, before there is a recipe; refreshInputs() returns at once
// until setItem() has found one.
EquipFormulaProxy::EquipFormulaProxy(std::shared_ptr<EquipFormulaFrame> frame)
    : m_frame(std::move(frame)),
      m_proxyResult(m_frame->frmResultItem),
      m_bag(onBagChange([this] { refreshInputs(); })) {
    for (const auto& cell : {m_frame->frmItem1, m_frame->frmItem2, m_frame->frmItem3, m_frame->frmItem4}) {
        // Taken before the cell's proxy is added, so it is that proxy's own index, 0 to 3.
        const std::size_t place = m_arrNeedItemProxy.size();
        m_clicks += m_arrNeedItemProxy.emplace_back(cell).itemClick.listen([this, place](u32 itemId) {
            const auto inputs = m_convertTemplet->inputs();
            // A tap goes on only where something is short: with 2 of 3 it is passed on, with 3 of
            // 3 it isn't. The index isn't checked here, so cells beyond the recipe's inputs have
            // to stay hidden, which refreshInputs() sees to.
            if (m_arrNeedItemProxy[place].itemNum() < inputs[place].count) itemClick.send(itemId);
        });
    }
}

void EquipFormulaProxy::release() {
    m_bag.endAll();
    m_clicks.endAll();
    m_proxyResult.release();
    for (BagItemNumFrameProxy& input : m_arrNeedItemProxy)
        input.release();
}

void EquipFormulaProxy::setItem(u32 itemId) {
    m_proxyResult.setItem(itemId);
    const ConvertTemplet* recipe = ConvertData::getTempletByResultItem(itemId);
    if (!recipe) return;
    // Has to be set before refreshInputs(), which reads the recipe from the member.
    m_convertTemplet = recipe;
    m_frame->lblPrice->setText(fill(GameText::UI_TEXT_25, {{GameText::WILDCARD_NUM_1, recipe->iPrice}}));
    // Three inputs give "l3". The frame knows "l1" to "l4" only, so a recipe needs one to four
    // inputs.
    m_frame->setState(fmt::format("l{}", recipe->inputs().size()));
    refreshInputs();
    land(m_frame->frmResultItem);
    comeIn({m_frame->frmItem1, m_frame->frmItem2, m_frame->frmItem3, m_frame->frmItem4}, FROM_ABOVE);
}

void EquipFormulaProxy::refreshInputs() {
    if (!m_convertTemplet) return;
    const auto inputs = m_convertTemplet->inputs();
    for (std::size_t i = 0; i < m_arrNeedItemProxy.size(); ++i) {
        // Runs over all four cells and not over the inputs, so that cells left from a longer
        // recipe disappear.
        m_arrNeedItemProxy[i].setVisible(i < inputs.size());
        if (i >= inputs.size()) continue;
        const auto& [itemId, count] = inputs[i];
        m_arrNeedItemProxy[i].setItemWithNeedNum(itemId, static_cast<i32>(ItemTool::getItemNum(itemId)),
                                                 count);
    }
}

// ---- the way down

EquipComposeFrame::EquipComposeFrame() : Layout(684, 912) {
    const auto step = [](f64 x) { return part<BagItemFrame>().at(x, 134).scaled(80.0 / 168); };
    const auto arrow = [](f64 x) {
        return part<C2DImage>(ui("bag/path_arrow.png")).at(x, 159).sized(18, 30);
    };
    build({
        part<C2DImage>(ui("public/dialog.png")).sized(684, 912),
        part<C2DImage>(ui("bag/item_plate.png")).at(42, 44),
        part<BagItemFrame>().as(NAMED(frmCurItem)).at(56, 55),
        part<TextLabel>()
            .as(NAMED(lblItemName))
            .at(246, 62)
            .sized(380, 56)
            .set(&Label::setFontSize, 44)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setShrinking, true),
        step(246).as(NAMED(item1)),
        arrow(326).as(NAMED(imgArrow2)),
        step(344).as(NAMED(item2)),
        arrow(424).as(NAMED(imgArrow3)),
        step(442).as(NAMED(item3)),
        arrow(522).as(NAMED(imgArrow4)),
        step(540).as(NAMED(item4)),
        part<ChannelListFrame>().as(NAMED(frmChannelList)).at(40, 256).only({STATE_CHANNEL}),
        part<EquipFormulaFrame>().as(NAMED(frmConvert)).at(32, 256).only({STATE_CONVERT}),
        part<C2DButton>(Btn_2_3, GameText::EQUIP_BACK)
            .as(NAMED(btnFunction))
            .anchored({.bottom = 62, .centreX = 0})
            .scaled(0.8),
    });
    setStates({STATE_CHANNEL, STATE_CONVERT});
}

EquipChannelView::EquipChannelView(u32 itemId)
    : m_proxyChannel(m_frame->frmChannelList, GameText::UI_TEXT_121) {
    add(m_frame);
    for (const auto& cell : {m_frame->item1, m_frame->item2, m_frame->item3, m_frame->item4}) {
        // The length of the way that ends at this step: 1 for the first cell, 4 for the last. A
        // tap on a step therefore keeps that step and drops what comes after it.
        const std::size_t length = m_arrItemGridProxy.size() + 1;
        m_clicks +=
            m_arrItemGridProxy.emplace_back(cell).itemClick.listen([this, length] { cutPath(length); });
    }
    m_clicks += m_proxyConvert.itemClick.listen([this](u32 input) { showNextItem(input); });
    // The button has one listener for both of its meanings and asks for the state at the tap.
    // showPath() sets state and caption from the same condition, so the two agree.
    keep(m_frame->btnFunction->on(EventType::TAP, [this] {
        if (m_frame->state() == EquipComposeFrame::STATE_CONVERT)
            compose();
        else
            goBack();
    }));
    showNextItem(itemId);
}

void EquipChannelView::showNextItem(u32 itemId) {
    m_arrItemId.push_back(itemId);
    showPath();
}

void EquipChannelView::cutPath(std::size_t length) {
    // goBack() asks for one less than there is. From three steps that leaves two; from the first
    // step it gives 0, and the owner is told to close. The list itself is never emptied, which
    // showPath() needs for its back().
    if (length == 0) return windowClose.send();
    // Without the minimum, resize() would lengthen a shorter way with items of id 0.
    m_arrItemId.resize(std::min(length, m_arrItemId.size()));
    showPath();
}

void EquipChannelView::showPath() {
    // An arrow belongs to the step that it points to. The first step has none, and the empty entry
    // keeps both indexes equal.
    const std::shared_ptr<C2DImage> arrows[] = {nullptr, m_frame->imgArrow2, m_frame->imgArrow3,
                                                m_frame->imgArrow4};
    for (std::size_t i = 0; i < m_arrItemGridProxy.size(); ++i) {
        const bool isThere = i < m_arrItemId.size();
        if (isThere) m_arrItemGridProxy[i].setItem(m_arrItemId[i]);
        m_arrItemGridProxy[i].setVisible(isThere);
        if (arrows[i]) arrows[i]->setVisible(isThere);
    }

    const u32 current = m_arrItemId.back();
    m_proxyCurItem.setItem(current);
    m_frame->lblItemName->setText(ItemTool::getItemName(current));
    // The one choice between recipe and places. Only the proxy of the chosen state is filled; the
    // other keeps what it had, as its frame isn't part of this state.
    const bool canMake = ConvertData::canConvert(current);
    m_frame->setState(canMake ? EquipComposeFrame::STATE_CONVERT : EquipComposeFrame::STATE_CHANNEL);
    m_frame->btnFunction->caption()->setText(canMake ? GameText::EQUIP_COMPOSE : GameText::EQUIP_BACK);
    if (canMake)
        m_proxyConvert.setItem(current);
    else
        m_proxyChannel.setItem(current);
}

void EquipChannelView::compose() {
    const ConvertTemplet* recipe = ConvertData::getTempletByResultItem(m_arrItemId.back());
    if (!recipe) return;
    // Everything is checked before the request goes out, and the first input that is short ends
    // the attempt with a message. Both sides are compared as signed 64-bit numbers, so that an
    // unsigned count can't turn the comparison round.
    for (const auto& [itemId, count] : recipe->inputs())
        if (i64{ItemTool::getItemNum(itemId)} < count) return tellPlayer(GameText::UI_TEXT_23);
    // A recipe without a price skips the check. The test for more than 0 also keeps a negative
    // price from becoming a huge unsigned one.
    if (recipe->iPrice > 0 &&
        !CharTool::checkCurrencyEnough(recipe->nCoinType, static_cast<u32>(recipe->iPrice)))
        return tellPlayer(GameText::UI_TEXT_24);
    // Makes a single piece and goes one step up, to the item that needed it. If it was the first
    // item, goBack() closes the view instead.
    ItemTool::reqConvertItem(*recipe, 1);
    goBack();
}

}  // namespace kv
