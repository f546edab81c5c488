/*
 * Builds the month card window and keeps it in step with the days left on the card and the state
 * of its daily quest. The frame lays out the parts once, and the view animates them and listens to
 * the buttons. A tap on the claim button only sends a request. The answer comes back by way of
 * QuestModel, whose `changed` signal runs refresh(), and that reads days and quest state anew
 * instead of keeping copies.
 */
#include "progress/quests/MonthcardView.h"

#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/SmallMotions.h"
#include "player/VipTool.h"
#include "progress/quests/QuestModel.h"
#include "progress/quests/QuestTool.h"
#include "shell/GameTool.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/TextLine.h"

namespace kv {

namespace {
/// Where the button for another month stands: in the corner, if there are no diamonds to claim.
constexpr f64 BESIDE_THE_DIAMONDS = 522, ALONE = 968;
}  // namespace

MonthcardFrame::MonthcardFrame() : Layout(1310, 773) {
    // The picture of the scene and the clipped node over it both take their place from SCENE, so
    // they have to move together.
    constexpr Rect SCENE{60, 84, 1190, 460};
    // EDGE keeps the moving figure off the border of the scene: the clip starts 5 from the left
    // and is 460 - 5 = 455 high.
    constexpr f64 GENERAL = 0.917, EDGE = 5;
    // The label is a child of its picture, so it moves along when the picture comes in. Wrapping
    // and shrinking keep longer translations within 212 by 106.
    const auto tip = [](f64 y, const char* picture, const std::string& text) {
        return part<C2DImage>(ui(picture))
            .at(880, y)
            .with({part<TextLabel>(text)
                       .at(116, 0)
                       .sized(212, 106)
                       .set(&Label::setFontSize, 35)
                       .set(&Label::setFadingColour, 0xfffbd0, 0xffc83d)
                       .set(&Label::setOutline, 0x1a0a40, 3)
                       .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                       .set(&Label::setWrapping, true)
                       .set(&Label::setShrinking, true)});
    };
    // Each button stands in a group of its own: refresh() shows, hides or moves the group, and
    // enabling the button stays a separate matter.
    const auto group = [](f64 x, f64 y) { return part<Node>().at(x, y).touch(Touch::CHILDREN); };
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::TOWN_MONTHCARD),
        part<C2DImage>(ui("act/month_scene.png")).at(SCENE.x, SCENE.y),
        part<Node>()
            .at(SCENE.x, SCENE.y)
            .sized(SCENE.width, SCENE.height)
            .touch(Touch::NONE)
            .set(&Node::setClip, Rect{EDGE, 0, SCENE.width, SCENE.height - EDGE})
            .with(
                {part<C2DAnimClip>()
                     .as(NAMED(animJaoguan))
                     .at(-14, 8)
                     .scaled(GENERAL)
                     .set(&C2DAnimClip::setSource, std::string(ResPath::IMG_CHAR_AVATAR_PATH + "oak.png"))}),
        part<C2DImage>(ui("act/month_card.png")).as(NAMED(imgCard)).at(406, 84),
        tip(158, "act/month_diamonds.png", GameText::MONTHCARD_DAILY).as(NAMED(imgDiamonds)),
        tip(294, "act/month_days.png", GameText::MONTHCARD_DAYS).as(NAMED(imgDays)),
        textLine({66, 568, 420, 130}, 46, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblMcardLeft)),
        group(BESIDE_THE_DIAMONDS, 586)
            .as(NAMED(grpCharge))
            .with({part<C2DButton>(Btn_2_4, GameText::CONTROL_TEXT157).as(NAMED(btnCharge))}),
        group(828, 568)
            .as(NAMED(grpGetCash))
            .with({part<C2DButton>(Btn_2_3)
                       .as(NAMED(btnGetCash))
                       .with({
                           part<ButtonLabel1>("").as(NAMED(lblGetCash)),
                       })}),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

MonthcardView::MonthcardView() : CModalWindow(false) {
    // m_frame is made by its initialiser in the class, before this body runs, so its named parts
    // can be used from here on.
    showInMiddle(m_frame);
    hover(m_frame->animJaoguan, {0, 6});  // he nods
    glitter(*m_frame, {{752, 128}, {520, 250}, {700, 330}}, 1.2);
    turnUp({m_frame->imgCard});
    comeIn({m_frame->imgDiamonds, m_frame->imgDays}, FROM_THE_LEFT);
    keep(m_frame->btnClose->on(EventType::TAP, [this](Event& event) {
        event.stop();
        closeSelf();
    }));
    keep(m_frame->btnCharge->on(EventType::TAP, [] { GameTool::openChargePage(); }));
    // The check must come first: it is false when the player has no month card quest, and
    // getMonthcardQuestInfo() returns null just then.
    keep(m_frame->btnGetCash->on(EventType::TAP, [] {
        if (QuestTool::checkTodayMonthcardQuestComplete())
            QuestTool::requestGetQuestReward(QuestTool::getMonthcardQuestInfo()->m_nId);
    }));
    keep(QuestModel::getInstance().getMessage(QuestEvent::QUEST_COMPLETE,
                                              [this](u32) { flyToTopBar({m_frame->imgDiamonds}); }));
    // `changed` also follows a refused claim, so the claim button is then set again from the
    // quest's state.
    keep(QuestModel::getInstance().changed.listen([this] { refresh(); }));
    // The signal tells only of later changes, so the first state has to be fetched by hand.
    refresh();
}

void MonthcardView::refresh() {
    constexpr u32 RUNS_OUT = 3;
    const u32 daysLeft = VipTool::getMonthCardLeftDay();
    const bool isClaimable = QuestTool::checkTodayMonthcardQuestComplete();
    // With 0 days left only the charge button shows, at 968. With 1 to 3 days both buttons show,
    // and the charge button moves to 522 to make room. From 4 days on only the claim button is
    // left.
    m_frame->grpCharge->setVisible(daysLeft <= RUNS_OUT);
    m_frame->grpCharge->setX(daysLeft > 0 ? BESIDE_THE_DIAMONDS : ALONE);
    m_frame->grpGetCash->setVisible(daysLeft > 0);
    m_frame->lblMcardLeft->setText(fill(GameText::MONTHCARD_TIP1, {{GameText::WILDCARD_NUM_1, daysLeft}}));
    // While the card runs, the claim button stays visible after the claim, but disabled and with
    // the other text.
    m_frame->btnGetCash->setEnabled(isClaimable);
    m_frame->lblGetCash->setText(isClaimable ? GameText::MONTHCARD_TIP2 : GameText::MONTHCARD_TIP3);
}

}  // namespace kv
