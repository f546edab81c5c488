/*
 * Runs the two benches that improve a worn piece, one by advancing it to another item, the other
 * by raising its level. The shared base finds the selected piece and asks the subclass for a cost
 * row; that row, or its absence, decides what is shown and whether a press counts. A press plays
 * the charging clip, whose end sends the request. The result arrives separately as a message to
 * the subclass, which redraws the bench first and then plays the clips for it.
 */
#include "commander/CharEquipImproveProxy.h"

#include <fmt/format.h>

#include "commander/ChangeArrows.h"
#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/EquipTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "shell/SoundTool.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// Where the clips play on the bench.
constexpr Point CHARGE{199, 168}, ARROW{523, 167}, RELEASE{723, 168}, WORD{472, 408};

// Returns null after logging when the table has no such row, so callers have to check before they
// read attributes.
const CharEquipTemplet* equipRow(u32 itemId) {
    const CharEquipTemplet* row = CharEquipData::getTemplet(itemId);
    if (!row) CLog::log(fmt::format("找不到对应的角色装备数据：{}", itemId));
    return row;
}

auto centredText(const std::string& text, const Rect& place, f64 size, Colour colour) {
    return part<TextLabel>(text)
        .at(place.x, place.y)
        .sized(place.width, place.height)
        .set(&Label::setFontSize, size)
        .set(&Label::setColour, colour)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setWrapping, true)
        .set(&Label::setShrinking, true);
}

}  // namespace

// ---- the bench

CharEquipImproveFrame::CharEquipImproveFrame(const std::string& action, const std::string& full,
                                             const Places& places)
    : Layout(944, 888) {
    setTouch(Touch::CHILDREN);
    constexpr f64 COST_Y = 550;
    build({
        part<C2DImage>(ui("char/bench.png")).at(22, 50),
        changeArrows({351, 123, 220, 90}),
        part<BagItemFrame>().as(NAMED(frmItem)).at(115, 84),
        part<BagItemFrame>().as(NAMED(frmResultItem)).at(639, 84),
        part<TextLabel>(GameText::COMMANDER_COST)
            .as(NAMED(lblMeterial))
            .at(60, 588)
            .sized(220, 44)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, 0xc1fbff)
            .set(&Label::setShrinking, true),
        part<MeterialFrame>().as(NAMED(frmMeterial1)).at(places.meterial1, COST_Y),
        part<MeterialFrame>().as(NAMED(frmMeterial2)).at(places.meterial2, COST_Y),
        part<BagItemFrame>().as(NAMED(frmGold)).at(places.gold, COST_Y).scaled(0.7),
        part<NumLabel>()
            .as(NAMED(lblGold))
            .at(places.gold - 21, 672)
            .sized(160, 38)
            .set(&Label::setFontSize, 32)
            .set(&Label::setAlign, TextAlign::CENTRE),
        centredText(GameText::COMMANDER_SELECT, places.selectTip, 36, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(lblSelectTip)),
        centredText(full, {60, 560, 824, 80}, 44, Tone::GOLD).as(NAMED(lblFull)),
        part<C2DButton>(Btn_2_3, action).as(NAMED(btnImprove)).at(303, 726).scaled(0.8),
        part<C2DButton>(Btn_2_5, GameText::COMMANDER_RULES).as(NAMED(btnRule)).at(836, -52),
    });
}

// Leaves the bench unfilled, because filling it calls costOf and showChange, which are pure
// virtual while this constructor runs. Each subclass therefore calls refreshSelectEquip in its own
// constructor, once its frame pointer is set.
CharEquipImproveProxy::CharEquipImproveProxy(std::shared_ptr<CharEquipImproveFrame> frame,
                                             const std::shared_ptr<Node>& panel)
    : m_frame(std::move(frame)),
      m_proxyItem(m_frame->frmItem),
      m_proxyResult(m_frame->frmResultItem),
      m_proxyGold(m_frame->frmGold),
      m_proxyMeterial1(m_frame->frmMeterial1),
      m_proxyMeterial2(m_frame->frmMeterial2),
      m_clips(panel) {
    // The gold icon is the same for every piece, so it is set once; later only its visibility and
    // the amount below it change.
    m_proxyGold.setItem(ItemTool::GOLD_ITEM_ID);
    CharModel& character = CharModel::getInstance();
    const auto refresh = [this] { refreshSelectEquip(); };
    m_subscriptions += m_frame->btnImprove->on(EventType::TAP, [this] { improve(); });
    m_subscriptions += m_frame->btnRule->on(
        EventType::TAP, [] { CWindowManager::getInstance().openWindow(WindowId::CHAR_EQUIP_RULE); });
    m_subscriptions += character.getMessage(CharEvent::SELECT_CHAR_EQUIP_CHANGE, refresh);
    // A change of gold affects no more than the colour of the amount, so this skips the full
    // redraw that the other messages ask for.
    m_subscriptions += character.getMessage(CharEvent::GOLD_CHANGE, [this] { showGold(); });
    m_subscriptions += PackageItemModel::getInstance().getMessage(PackageItemEvent::GROCERY_UPDATE, refresh);
    m_subscriptions += PackageItemModel::getInstance().getMessage(PackageItemEvent::EQUIP_UPDATE, refresh);
    m_subscriptions += Send::getMessage(MsgType::REFRESH_PAGE_GOODS, refresh);
}

// Messages are cut off first, so that none can redraw the icons while they are being released.
void CharEquipImproveProxy::release() {
    m_subscriptions.endAll();
    m_clips.end();
    for (BagItemFrameProxy* icon : {&m_proxyItem, &m_proxyResult, &m_proxyGold})
        icon->release();
    m_proxyMeterial1.release();
    m_proxyMeterial2.release();
}

// Looked up anew at each use, so a changed selection or a replaced piece is noticed. The result
// may be null, which every caller checks.
ItemPtr CharEquipImproveProxy::chosenItem() {
    return PackageItemModel::getInstance().getItem(CONTAINER_TYPE::CT_EQUIP,
                                                   CharModel::getInstance().selectCharEquipIndex);
}

// Tells three states apart. Without a piece, the tip shows and the button stays visible, though
// improve() ignores it. With a piece but no cost, the text for a fully improved piece takes the
// place of the button and the materials. With both, the whole bench is in use.
void CharEquipImproveProxy::refreshSelectEquip() {
    const ItemPtr item = chosenItem();
    const ConsumeLevelTemplate* cost = item ? costOf(*item) : nullptr;
    m_frame->lblSelectTip->setVisible(!item);
    m_frame->lblFull->setVisible(item && !cost);
    m_frame->lblMeterial->setVisible(!item || cost);
    m_frame->btnImprove->setVisible(!item || cost);
    m_proxyItem.setVisible(item != nullptr);
    m_proxyResult.setVisible(item != nullptr);
    showCost(cost);
    // Everything below is for the empty bench only; with a piece, the subclass fills in the rest.
    if (item) return showChange(*item, cost);
    for (const auto& property : m_frame->properties)
        property->setPresent(false);
    m_proxyMeterial1.setNothing();
    m_proxyMeterial2.setNothing();
    showNothing();
}

void CharEquipImproveProxy::showItems(u32 itemId, i32 level, u32 nextId, i32 nextLevel) {
    m_proxyItem.setItem(itemId, static_cast<u32>(level));
    m_proxyResult.setItem(nextId, static_cast<u32>(nextLevel));
}

void CharEquipImproveProxy::showCost(const ConsumeLevelTemplate* cost) {
    m_proxyMeterial1.setVisible(cost);
    // An nItemId2 of 0 means that the step needs one material only, so the second place is hidden
    // and not filled.
    m_proxyMeterial2.setVisible(cost && cost->nItemId2 != 0);
    m_frame->frmGold->setVisible(cost);
    m_frame->lblGold->setVisible(cost);
    if (!cost) return;
    m_proxyMeterial1.setItem(cost->nItemId, cost->iItemCount);
    if (cost->nItemId2 != 0) m_proxyMeterial2.setItem(cost->nItemId2, cost->iItemCount2);
    m_frame->lblGold->setText(fmt::to_string(cost->iCoin));
    showGold();
}

// Works out the cost again instead of taking it as a parameter, because the gold message calls
// this on its own, perhaps with no piece selected or with one that can't be improved.
void CharEquipImproveProxy::showGold() {
    const ItemPtr item = chosenItem();
    const ConsumeLevelTemplate* cost = item ? costOf(*item) : nullptr;
    if (!cost) return;
    const bool isEnough = CharTool::checkCurrencyEnough(COIN_TYPE::COIN_GOLDEN, cost->iCoin);
    m_frame->lblGold->setColour(isEnough ? MeterialProxy::ENOUGH : MeterialProxy::TOO_LITTLE);
}

void CharEquipImproveProxy::improve() {
    const ItemPtr item = chosenItem();
    const ConsumeLevelTemplate* cost = item ? costOf(*item) : nullptr;
    if (!cost) return;
    // Materials are checked before gold, so a player short of both hears about the materials
    // first. The second material counts only if the row names one.
    if (ItemTool::getItemNum(cost->nItemId) < cost->iItemCount ||
        (cost->nItemId2 != 0 && ItemTool::getItemNum(cost->nItemId2) < cost->iItemCount2))
        return tellPlayer(GameText::UI_TEXT_23);
    if (!CharTool::checkCurrencyEnough(COIN_TYPE::COIN_GOLDEN, cost->iCoin))
        return CharTool::dealCashNotEnough(COIN_TYPE::COIN_GOLDEN);
    // The clips of a result run on the same player as the charge, so a new press is ignored during
    // those too.
    if (m_clips.isPlaying()) return;
    // The uuid is copied into the callback because the selection can change while the bench
    // charges. Reading the selection at the end could improve a different piece from the one whose
    // cost was just checked.
    m_clips.play(ResPath::ANIM_EQUIP_CHARGE, CHARGE, [this, uuid = item->m_itemUuid] { sendFor(uuid); });
}

// Looks for the piece among those worn now, since it may have been taken off during the charge. In
// that case nothing is sent and the player is told nothing. Empty entries in the list are skipped.
void CharEquipImproveProxy::sendFor(const std::string& itemUuid) {
    for (const ItemPtr& worn : PackageItemModel::getInstance().getEquipedEquipList())
        if (worn && worn->m_itemUuid == itemUuid) return request(itemUuid);
}

// Runs in steps: the arrow first, then release, word and sound together, and the check for the
// power movie last, when the word is done. Word and sound are captured by value because this call
// has returned by the time they are needed.
void CharEquipImproveProxy::playSuccess(ResFile word, ResFile sound) {
    m_clips.play(ResPath::ANIM_EQUIP_ARROW, ARROW, [this, word, sound] {
        m_clips.play(ResPath::ANIM_EQUIP_RELEASE, RELEASE);
        m_clips.play(word, WORD, [] { CharTool::checkIsNeedShowMilExpMovie(); });
        SoundTool::playUISoundEffect(sound);
    });
}

// Starts both clips at once and chains nothing to them, as a failure has no release clip and no
// power movie to follow.
void CharEquipImproveProxy::playFailure() {
    m_clips.play(ResPath::ANIM_EQUIP_ENHANCE_FAIL_ARROW, ARROW);
    m_clips.play(ResPath::ANIM_EQUIP_ENHANCE_FAIL, WORD);
}

// ---- advancing

CharEquipUpgradeFrame::CharEquipUpgradeFrame()
    : CharEquipImproveFrame(GameText::COMMANDER_UPGRADE, GameText::COMMANDER_FULL_GRADE,
                            {306, 536, 766, {60, 292, 824, 238}}) {
    // Goes in at index 0, ahead of the children that the base constructor has already added, so
    // that the bench's own parts are not covered by it.
    addAt(part<C2DImage>(ui("public/inset.png")).at(60, 292).sized(824, 238).node(), 0);
    const auto lines = part<Column>().at(84, 296).node();
    // showChange writes to indices 0 to 5 without checking the size, so this count must match the
    // lines it fills: one strengthened attribute and five base ones.
    for (int line = 0; line < 6; ++line) {
        properties.push_back(std::make_shared<OneChangePropertyFrame>());
        lines->add(properties.back());
    }
    add(lines);
}

CharEquipUpgradeProxy::CharEquipUpgradeProxy(const std::shared_ptr<CharEquipUpgradeFrame>& frame,
                                             const std::shared_ptr<Node>& panel)
    : CharEquipImproveProxy(frame, panel), m_frmUpgrade(frame) {
    // Safe to call only from here on: m_frmUpgrade is set, and the virtual calls now reach this
    // class.
    refreshSelectEquip();
    m_subscriptions += Send::getMessage(MsgType::NOTIFY_EQUIP_UPGRADE_SUCCESS, [this] {
        refreshSelectEquip();
        playSuccess(ResPath::ANIM_EQUIP_UPGRADE_SUCCESS, ResPath::MP3_EQUIP_UPGRADE_SUCCESS);
    });
}

// The item's iReuseB names the next form, and 0 marks the last one. The cost row is looked up
// under that id: a piece with iReuseB 502 uses row 502. A missing row is logged and then treated
// like the last form, so the bench shows the piece as complete.
const ConsumeLevelTemplate* CharEquipUpgradeProxy::costOf(const ITEM_INSTANCE& item) const {
    const ItemTemplet* row = ItemTempletData::getTemplet(item.m_templateId);
    if (!row || row->iReuseB == 0) return nullptr;
    const u32 next = static_cast<u32>(row->iReuseB);
    const auto* cost = ConsumeLevelTemplateData::getTemplet(u32{CONSUME_TYPE::CS_T_EQUIP_PLANT}, next);
    if (!cost) CLog::log(fmt::format("找不到对应的进阶数据：{}", next));
    return cost;
}

void CharEquipUpgradeProxy::showChange(const ITEM_INSTANCE& item, const ConsumeLevelTemplate* cost) {
    // The cost row's nLevel serves as the item id of the next form here. Without a cost both sides
    // show the same item, so every line compares a value with itself. The enhancement level is
    // carried over unchanged.
    const u32 nextId = cost ? cost->nLevel : item.m_templateId;
    showItems(item.m_templateId, item.m_upLevel, nextId, item.m_upLevel);
    const CharEquipTemplet *now = equipRow(item.m_templateId), *next = equipRow(nextId);
    if (!now || !next) return;
    // Both forms are reckoned at the piece's current level, so the difference shown comes from the
    // forms alone.
    const auto enhanced = [&](const CharEquipTemplet& row) {
        return EquipTool::getCharEquipEnhanceValue(item.m_upLevel, static_cast<i32>(row.nStthVal));
    };
    const auto& lines = m_frmUpgrade->properties;
    // The attribute is named after the next form while the values are paired by position, so both
    // rows must list their attributes in the same order.
    lines[0]->setPercentDisplay(next->nStthAttr, enhanced(*now), enhanced(*next));
    lines[1]->setDisplay(next->nBaseAttr1, now->nBaseVal1, next->nBaseVal1);
    lines[2]->setDisplay(next->nBaseAttr2, now->nBaseVal2, next->nBaseVal2);
    lines[3]->setDisplay(next->nBaseAttr3, now->nBaseVal3, next->nBaseVal3);
    lines[4]->setDisplay(next->nBaseAttr4, now->nBaseVal4, next->nBaseVal4);
    lines[5]->setDisplay(next->nBaseAttr5, now->nBaseVal5, next->nBaseVal5);
}

// Only sends; the redraw and the success clips start from the message subscribed to in the
// constructor.
void CharEquipUpgradeProxy::request(const std::string& itemUuid) {
    sendAndWait(RequestPlantEquip{.m_itemUuid = itemUuid}, {MSG_NOTIFY_EQUIP_OP_RET});
}

// ---- enhancing

CharEquipEnhanceFrame::CharEquipEnhanceFrame()
    : CharEquipImproveFrame(GameText::COMMANDER_ENHANCE, GameText::COMMANDER_FULL_ENHANCE,
                            {290, 290, 537, {60, 388, 824, 100}}) {
    constexpr f64 TEXT_HEIGHT = 46;
    // This frame gives both materials the same x, 290, so a second one would lie on top of the
    // first.
    frmMeterial2->setPresent(false);  // one will do
    // Kept in a variable so that its node can also be put into properties, where showChange finds
    // it at index 0 and the base hides it when no piece is selected.
    const auto property = part<OneChangePropertyFrame>().at(84, 315);
    properties.push_back(std::dynamic_pointer_cast<OneChangePropertyFrame>(property.node()));
    build({
        part<C2DImage>(ui("public/inset.png")).at(60, 302).sized(824, 64),
        property,
        part<TextLabel>()
            .as(NAMED(lblEnhenceRate))
            .at(60, 388)
            .sized(420, TEXT_HEIGHT)
            .set(&Label::setFontSize, 36)
            .set(&Label::setColour, Tone::GOLD)
            .set(&Label::setShrinking, true),
        part<Node>()
            .as(NAMED(grpBless))
            .at(60, 388)
            .with({
                textLine({424, 0, 400, TEXT_HEIGHT}, 30, FontDefine::FONT_COLOR_WHITE)
                    .as(NAMED(lblBlessValue))
                    .set(&Label::setAlign, TextAlign::RIGHT),
                part<C2DImage>(ui("public/bar_frame.png")).at(0, 52).sized(824, 48),
                part<C2DImage>(ui("public/bar_violet.png")).as(NAMED(imgEnhenceBar)).at(5, 57).sized(814, 38),
            }),
    });
}

CharEquipEnhanceProxy::CharEquipEnhanceProxy(const std::shared_ptr<CharEquipEnhanceFrame>& frame,
                                             const std::shared_ptr<Node>& panel)
    : CharEquipImproveProxy(frame, panel), m_frmEnhance(frame) {
    refreshSelectEquip();
    // Redraws on failure as well, because a failed try changes the blessing shown in the bar.
    m_subscriptions += Send::getMessage(MsgType::NOTIFY_EQUIP_ENHANCE_RESULT, [this](bool isOk) {
        refreshSelectEquip();
        if (isOk)
            playSuccess(ResPath::ANIM_EQUIP_ENHANCE_SUCCESS, ResPath::MP3_TANK_ADD_UPGRADE);
        else
            playFailure();
    });
}

// Rows are keyed by the level to be reached: a piece at level 4 pays the cost of row 5. No row for
// the next level means that the piece is at its highest, which is normal and so not logged.
const ConsumeLevelTemplate* CharEquipEnhanceProxy::costOf(const ITEM_INSTANCE& item) const {
    return ConsumeLevelTemplateData::getTemplet(u32{CONSUME_TYPE::CS_T_EQUIP_STTH},
                                                static_cast<u32>(item.m_upLevel) + 1);
}

void CharEquipEnhanceProxy::showChange(const ITEM_INSTANCE& item, const ConsumeLevelTemplate* cost) {
    // At the highest level the next level equals the present one, so both icons and both values
    // come out alike.
    const i32 next = cost ? item.m_upLevel + 1 : item.m_upLevel;
    showItems(item.m_templateId, item.m_upLevel, item.m_templateId, next);
    m_frmEnhance->lblEnhenceRate->setVisible(cost);
    m_frmEnhance->grpBless->setVisible(cost);
    if (cost) showChance(item, *cost);
    const CharEquipTemplet* equip = equipRow(item.m_templateId);
    if (!equip) return;
    const i32 base = static_cast<i32>(equip->nStthVal);
    m_frmEnhance->properties[0]->setPercentDisplay(equip->nStthAttr,
                                                   EquipTool::getCharEquipEnhanceValue(item.m_upLevel, base),
                                                   EquipTool::getCharEquipEnhanceValue(next, base));
}

void CharEquipEnhanceProxy::showChance(const ITEM_INSTANCE& item, const ConsumeLevelTemplate& cost) {
    // iFakeRate counts in ten-millionths: 2,500,000 gives 0.25 and is shown as 25%. The cast drops
    // fractions, so 1,999,999 shows as 19%.
    constexpr f64 RATE_MAX = 10'000'000;
    const i32 rate = static_cast<i32>(cost.iFakeRate / RATE_MAX * 100);
    m_frmEnhance->lblEnhenceRate->setText(fill(GameText::UI_TEXT_117, {{GameText::WILDCARD_NUM_1, rate}}) +
                                          "%");
    // Clamped so that the bar never outgrows its frame; std::clamp needs iCostMax to be at least
    // 0. With 50 of 200 the bar is 814 * 50 / 200 = 203.5 wide, and 250 of 200 counts as 200 and
    // fills all 814. The test for full > 0 avoids a division by zero.
    const i64 full = cost.iCostMax, bless = std::clamp<i64>(item.m_upCost, 0, full);
    m_frmEnhance->imgEnhenceBar->setWidth(full > 0 ? 814.0 * f64(bless) / f64(full) : 0);
    m_frmEnhance->imgEnhenceBar->setVisible(bless > 0);
    m_frmEnhance->lblBlessValue->setText(
        fill(GameText::UI_TEXT_114, {{GameText::WILDCARD_NUM_1, bless}, {GameText::WILDCARD_NUM_2, full}}));
}

// Hides just what this bench adds; refreshSelectEquip has already dealt with the shared parts
// before it calls this.
void CharEquipEnhanceProxy::showNothing() {
    m_frmEnhance->lblEnhenceRate->setVisible(false);
    m_frmEnhance->grpBless->setVisible(false);
}

void CharEquipEnhanceProxy::request(const std::string& itemUuid) {
    sendAndWait(RequestStrengthenEquip{.m_itemUuid = itemUuid}, {MSG_NOTIFY_EQUIP_OP_RET});
}

}  // namespace kv
