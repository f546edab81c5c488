/*
 * Shows up to two multiplier cards that fit the chapter, lets the player mark one and sends the
 * request to use it. The place of a card is the same index in m_itemId, m_arrProxy and the arrays
 * of the frame, so these have to be filled together. A click stores the item id in m_selectItemId,
 * where 0 means that nothing is chosen, and the use button works from that id alone.
 */
#include "campaign/instances/ActInstanceUseMultipleView.h"

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {

constexpr Size FIELD{236, 247};
constexpr f64 FIRST_FIELD = 384, FIELD_PITCH = 260, FIELD_TOP = 76;

}  // namespace

HeroUseMultipleFrame::HeroUseMultipleFrame() : Layout(942, 500) {
    const auto light = std::make_shared<Node>();
    light->setPosition(16, 16);
    // Leaves a margin of 16 on all sides of the dialog. The light reaches from x -52 to 428 around
    // its pivot, so it would spill over the left edge without this.
    light->setClip(Rect{0, 0, 910, 468});
    light->add(part<C2DImage>(ui("chest/tank_light.png"))
                   .as(NAMED(imgLight))
                   .sized(480, 480)
                   .set(&Node::setPivot, Point{240, 240})
                   .at(188, 238)
                   .set(&Node::setAlpha, 0.55)
                   .node());
    const auto cards = std::make_shared<Node>();
    for (std::size_t i = 0; i < CARDS; ++i)
        cards->add(
            part<Node>()
                .as(grpCards[i], "")
                .at(FIRST_FIELD + FIELD_PITCH * f64(i), FIELD_TOP)
                .with({
                    // Both backgrounds have the same size, so the hidden one covers this one when
                    // its card is chosen.
                    part<C2DImage>(ui("signin/day_later.png")).sized(FIELD.width, FIELD.height),
                    part<C2DImage>(ui("signin/day_today.png"))
                        .as(itemBgs[i], "")
                        .sized(FIELD.width, FIELD.height)
                        .set(&Node::setVisible, false),
                    part<BagItemNumFrame>(BagItemNumFrame::UP).as(itemFrames[i], "").at(25, 30).scaled(1.107),
                })
                .node());
    // Needs a loop of its own after the one above, since the frames exist only once their parts
    // have been built.
    for (std::size_t i = 0; i < CARDS; ++i)
        itemFrames[i]->setName("itemFrame" + std::to_string(i));
    build({
        part<DialogBackground>(dialog8).filling(),
        light,
        part<DialogTitle>(GameText::CAMPAIGN_CARDS),
        part<C2DImage>(ui("chest/chest_gold_open.png")).at(54, 116).sized(304, 286),
        cards,
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_101).as(NAMED(btnUse)).at(491, 348),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

void HeroUseMultipleFrame::showCards(std::size_t count) {
    for (std::size_t i = 0; i < CARDS; ++i)
        grpCards[i]->setVisible(i < count);
    // Two cards stand at 384 and 644, one alone at 514. The place is not set back, so a later call
    // with two cards would leave the first one there.
    if (count == 1) grpCards[0]->setX(FIRST_FIELD + FIELD_PITCH / 2);
}

ActInstanceUseMultipleView::ActInstanceUseMultipleView(const ActInstanceStruct& chapter)
    : CModalWindow(false) {
    showInMiddle(m_frame);
    initMultiItem(chapter);
    keep(m_frame->btnUse->on(EventType::TAP, [this] { onUseClick(); }));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    // A linear turn of 360 degrees ends where it began and at the same speed, so the repeat shows
    // no jolt.
    m_turning = play(repeat(turnTo(m_frame->imgLight, 360, {40, Ease::LINEAR})), {}, ambience());
}

void ActInstanceUseMultipleView::initMultiItem(const ActInstanceStruct& chapter) {
    for (const ItemTemplet* card : ItemTempletData::getTempletList(ITEM_TYPE::ITEM_T_SOLO_MULT))
        if (u32(card->iReuseA) == chapter.chapterId() && m_itemId.size() < HeroUseMultipleFrame::CARDS)
            m_itemId.push_back(card->nItemId);
    m_frame->showCards(m_itemId.size());
    for (std::size_t i = 0; i < m_itemId.size(); ++i) {
        auto& cell = m_arrProxy[i].emplace(m_frame->itemFrames[i]);
        // Cards the player does not own are shown too, with the number 0, and are refused in
        // onUseClick.
        cell.setItem(m_itemId[i], i32(ItemTool::getItemNum(m_itemId[i])));
        keep(cell.itemClick.listen([this, i](u32) { onItemClick(i); }));
    }
}

void ActInstanceUseMultipleView::onItemClick(std::size_t place) {
    for (std::size_t i = 0; i < m_frame->itemBgs.size(); ++i)
        m_frame->itemBgs[i]->setVisible(i == place);
    m_selectItemId = m_itemId[place];
}

void ActInstanceUseMultipleView::onUseClick() {
    if (m_selectItemId == 0) return tellPlayer(GameText::TIP_437);
    if (ItemTool::getItemNum(m_selectItemId) == 0) return tellPlayer(GameText::CONTROL_TEXT181);
    constexpr i32 CONTAINER = CONTAINER_TYPE::CT_GROCERY;
    // The count above was asked without a container, so it does not prove that an instance lies in
    // this one.
    const ItemPtr card = ItemTool::getFirstItemInstanceById(m_selectItemId, CONTAINER);
    if (!card)
        return CLog::log(fmt::format("未找到物品实例，物品ID：{};容器ID：{}", m_selectItemId, CONTAINER),
                         "ActInstanceUseMultipleView");
    // The request names the container and the slot instead of the item. Without a slot nothing is
    // sent and the window stays open.
    const i32 slot = ItemTool::getSlot(CONTAINER, card->m_itemUuid);
    if (slot < 0) return;
    ItemTool::sendUseItemRequest(CONTAINER, slot, 0, 1);
    closeSelf();
}

}  // namespace kv
