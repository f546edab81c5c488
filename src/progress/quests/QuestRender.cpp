/*
 * Draws one row of the quest list and handles its two buttons. show() looks up the template and
 * the progress by id, then fills the texts, the button and the rewards. A row can be filled again
 * and again, so each pass has to set whatever an earlier one may have changed. The go button hands
 * over to QuestTool, while the claim button sends a request whose result returns through
 * QuestModel.
 */
#include "progress/quests/QuestRender.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "player/CurrencyTool.h"
#include "player/VipTool.h"
#include "player/tables/ItemTables.h"
#include "progress/quests/QuestLinkType.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestRewards.h"
#include "progress/quests/QuestTool.h"
#include "progress/tables/QuestData.h"
#include "theme/PriceFrame.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// Both buttons and both counters are placed by this one rectangle. They overlap, so at most one of
// each pair may be visible.
constexpr Rect BUTTON{1088, 78, 282, 102};
constexpr Colour WARM = 0xffe6bd;

/// A text above the button.
Part<NumLabel> counter(f64 size, Colour colour) {
    return textLine<NumLabel>({BUTTON.x, 22, BUTTON.width, 44}, size, colour)
        .set(&Label::setAlign, TextAlign::CENTRE);
}

std::string iconOf(const AwardItemStruct& reward) {
    switch (reward.m_awardtype) {
        case AwardItemStruct::AWARD_TYPE_EXP: return ResPath::IMG_EXP;
        case AwardItemStruct::AWARD_TYPE_THEW: return ResPath::IMG_THEW;
        // The template is used without a check for null, as rewardsOf() leaves out items that have
        // none.
        case AwardItemStruct::AWARD_TYPE_ITEM:
            return ResPath::ITEM_ICON_PATH + ItemTempletData::getTemplet(u32(reward.m_itemId))->szIconPath1;
        default: return CurrencyTool::getCoinTypeImagePath(reward.m_moneytype);
    }
}

}  // namespace

QuestRender::QuestRender() : RowOf(1400, 194) {
    const auto text = [](f64 y, f64 height, f64 size, Colour colour) {
        return textLine({204, y, 860, height}, size, colour);
    };
    // The go group and the claim group share this spot. showQuest() shows the go button only while
    // nothing can be claimed.
    const auto group = [] { return part<Node>().at(BUTTON.x, BUTTON.y).touch(Touch::CHILDREN); };
    build({
        part<RowPlate>().as(NAMED(m_ground)).filling(),
        part<C2DImage>(ui("act/light.png")).as(NAMED(m_glow)).at(16, 9).sized(176, 176),
        part<C2DAnimClip>()
            .as(NAMED(animQuestGetreward))
            .set(&C2DAnimClip::setAutoPlay, true)
            .set(&C2DAnimClip::setSource, ui("anim/quest_ready.anim")),
        part<C2DBitmapImage>().as(NAMED(imgQuest)).at(32, 25).sized(144, 144),
        text(14, 48, 40, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblQuestName)),
        text(68, 36, 28, Tone::QUIET).as(NAMED(txtDesc)),
        part<C2DImage>(ui("public/inset.png")).at(200, 112).sized(862, 66).set(&Node::setAlpha, 0.5),
        part<Row>(22.0).at(222, 112).high(66).with({
            part<TextLabel>(GameText::ARENA_REWARD)
                .set(&Label::setFontSize, 26)
                .set(&Label::setColour, Tone::QUIET),
            part<Row>(20.0).as(NAMED(grpReward)),
        }),
        counter(34, 0xffffff).as(NAMED(lblCheck)),
        counter(28, Tone::GOLD).as(NAMED(lblMonthcard)),
        group().as(NAMED(grpGo)).with({part<C2DButton>(Btn_2_6, GameText::QUEST_GO).as(NAMED(btnGo))}),
        group()
            .as(NAMED(grpGetReward))
            .with({part<C2DButton>(Btn_2_2, GameText::CONTROL_TEXT276).as(NAMED(btnGetReward))}),
    });
    keep(btnGo->on(EventType::TAP, [this] {
        // m_goesFrom is set in showQuest() when a claimable row stops being so. It starts at 0, so
        // a row that never held a reward reacts at once.
        if (clock().now() < m_goesFrom) return;
        // The callback asks the quest view to close. goQuest() calls it only for links that
        // replace the screen, not for those that open a window on top.
        QuestTool::goQuest(m_questId, [] { Send::sendMessage(MsgType::CLOSE_QUEST_VIEW); });
    }));
    keep(btnGetReward->on(EventType::TAP, [this] { claim(); }));
}

void QuestRender::show(const u32& questId) {
    const QuestTemplet* quest = QuestData::getTemplet(questId);
    // If the template or the progress is missing, the row stays as it was. m_questId is set only
    // after both checks, so the buttons still act on the quest that is displayed.
    if (!quest) return CLog::log(fmt::format("无效的任务模板ID:{}", questId), "QuestRender");
    const QuestInfo* progress = QuestModel::getInstance().getQuestInfo(questId);
    if (!progress) return CLog::log(fmt::format("无效的任务ID:{}", questId), "QuestRender");
    m_questId = questId;
    showQuest(*quest, *progress);
    showRewards(rewardsOf(*quest, VipTool::getSelfVipLevel()));
}

void QuestRender::showQuest(const QuestTemplet& quest, const QuestInfo& progress) {
    const bool isClaimable = progress.m_nState == QUEST_STATE_TYPE::QST_COMPLETE;
    // Who has just claimed a reward here may tap once more, and doesn't want to go anywhere.
    constexpr i64 NERVOUS_TIME = 500;
    // exchange() must stay on the left of the && so that the new state is stored on every pass. If
    // the row turns from claimable to not claimable at 10000 on the clock, go taps are ignored
    // until 10500. The flag belongs to the row, so this also holds when another quest moves into
    // it.
    if (std::exchange(m_isClaimable, isClaimable) && !isClaimable) m_goesFrom = clock().now() + NERVOUS_TIME;
    // For a VIP level or a login within certain hours, a count such as "3 / 10" would say nothing.
    const bool isCounted = quest.nCheckType != CHECK_TYPE::CKT_CHAR_VIP_LEVEL &&
                           quest.nCheckType != CHECK_TYPE::CKT_LOGIN_IN_TIME_RANGE;
    imgQuest->setSource(ResPath::QUEST_ICON_PATH + quest.szIcon);
    lblQuestName->setText(quest.szName);
    txtDesc->setText(quest.szCheckDesc);
    txtDesc->setColour(isClaimable ? WARM : Tone::QUIET);
    lblCheck->setText(fmt::format("{} / {}", progress.m_nCheckCount, quest.nCheckCount));
    lblCheck->setVisible(isCounted);
    // Hidden on every pass, because the row may have held the month card before. showMonthcard()
    // brings it back.
    lblMonthcard->setVisible(false);

    m_ground->setGolden(isClaimable);
    m_glow->setVisible(!isClaimable);
    animQuestGetreward->setVisible(isClaimable);
    grpGetReward->setVisible(isClaimable);
    btnGetReward->setEnabled(isClaimable);
    showGo(quest.nLinkType != QuestLinkType::NONE && !isClaimable);
    // Must come after the general settings above, since it overrides two of them: the counter is
    // hidden, and the go button shows only when no days are left. In the other order, a running
    // card would offer the button.
    if (quest.nLinkType == QuestLinkType::OPEN_VIP_CHARGE && !isClaimable) showMonthcard();
}

void QuestRender::showMonthcard() {
    const u32 daysLeft = VipTool::getMonthCardLeftDay();
    lblCheck->setVisible(false);
    lblMonthcard->setVisible(true);
    lblMonthcard->setText(daysLeft == 0
                              ? GameText::CONTROL_TEXT401
                              : kv::fill(GameText::CONTROL_TEXT400, {{GameText::WILDCARD_NUM_1, daysLeft}}));
    // With 5 days left the row shows the remaining time and no button. With 0 it shows the other
    // text and the way to the purchase.
    showGo(daysLeft == 0);
}

void QuestRender::showGo(bool isShown) {
    grpGo->setVisible(isShown);
    btnGo->setEnabled(isShown);
}

void QuestRender::showRewards(const std::vector<AwardItemStruct>& rewards) {
    constexpr f64 ICON_SIZE = 58, NUMBER_SIZE = 34;
    // Without this, the icons of the previous filling would stay in front of the new ones.
    grpReward->removeAll();
    for (const AwardItemStruct& reward : rewards) {
        const auto price = std::make_shared<PriceFrame>();
        price->imgCoinType->setSize(ICON_SIZE, ICON_SIZE);
        price->imgCoinType->setSource(iconOf(reward));
        price->lblPrice->setFontSize(NUMBER_SIZE);
        price->lblPrice->setText(fmt::to_string(reward.m_count));
        grpReward->add(price);
    }
}

/// The answer fills the row anew.
void QuestRender::claim() {
    // Either notice ends the wait, the granted claim or the refused one. QuestManager handles
    // both, and `changed` follows in each case.
    m_claim.askBy(btnGetReward, RequestCompleteQuest{.m_nQuestId = m_questId},
                  {MSG_NOTIFY_COMPLETE_QUEST, MSG_NOTIFY_COMPLETE_QUEST_FAIL});
}

}  // namespace kv
