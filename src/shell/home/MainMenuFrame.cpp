/*
 * Builds the column of menu entries beneath the top bar's button and keeps its red dots in step
 * with the player's waiting work. The frame holds pictures and states only; the proxy adds the
 * behaviour, with handlers that open windows, fold the column and refresh the dots. Whatever
 * changes, the refresh goes through one method that asks the models anew, so no flag for a dot is
 * stored. The top bar gets both halves through a pair of factories, registered once at the start.
 */
#include "shell/home/MainMenuFrame.h"

#include "core/CWindowManager.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/display/Stage.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"
#include "player/TankInstanceTool.h"
#include "protocol/ProgressCodes.h"
#include "shell/SoundTool.h"
#include "shell/home/HomeNeeds.h"
#include "theme/Labels.h"
#include "theme/PressAnswer.h"
#include "theme/RedDot.h"
#include "theme/TopMenuProxy.h"

namespace kv {

MainMenuFrame::MainMenuFrame() : Layout(160, 908) {
    // An entry's top is 127 + place * 198: place 0 stands at 127 and place 3 at 721. With its
    // height of 160 the last one ends at 881, inside the layout's 908. A fifth entry would need a
    // taller layout and picture.
    constexpr double FIRST_ENTRY = 127, ENTRY_PITCH = 198;  // between the lines of the picture
    const auto entry = [](const char* icon, const std::string& name, int place) {
        return part<Node>()
            .at(0, FIRST_ENTRY + place * ENTRY_PITCH)
            .sized(160, 160)
            .touch(Touch::SELF)
            .with({
                part<Box>(Colour{0, 0}).sized(160, 160),  // takes a finger between the pictures, too
                part<C2DImage>(ui(std::string("home/menu_") + icon + ".png")).at(32, 8),
                part<TextLabel>(name)
                    .at(10, 106)
                    .wide(140)
                    .set(&Label::setFontSize, 28)
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setOutline, 0x06111b, 3)
                    .set(&Label::setShrinking, true),
            });
    };
    // Dots are siblings of the entries, not their children, so they repeat the same formula to
    // land on the right row. Place 1, the bag, has no dot.
    const auto dot = [](int place) { return part<RedDot>().at(112, FIRST_ENTRY + place * ENTRY_PITCH); };
    setTouch(Touch::CHILDREN);
    build({
        part<Node>()
            .only({STATE_EXPEND})
            .with({
                part<C2DImage>(ui("home/menu_bg.png")),
                entry("tanks", GameText::CONTROL_TEXT109, 0).as(NAMED(btnTank)),
                entry("bag", GameText::TOWN_BAG, 1).as(NAMED(btnPackage)),
                entry("quests", GameText::UI_TITLE_18, 2).as(NAMED(btnQuest)),
                entry("daily", GameText::TOWN_DAILY, 3).as(NAMED(btnDailyAct)),
                dot(0).as(NAMED(imgEquipTip)),
                dot(2).as(NAMED(imgQuestTip)),
                dot(3).as(NAMED(imgDailyQuestTip)),
            }),
        part<C2DButton>(Btn_blank)
            .as(NAMED(btnExpand))
            .at(-26, 0)
            .sized(212, 98)
            .set(&C2DButton::setIcon, ui("home/menu_unfold.png")),
        part<RedDot>().as(NAMED(imgAllTip)).at(112, 0).only({STATE_CLOSE}),
    });
    // The button's icon doesn't depend on the state. It is built with the unfolding icon, which
    // fits STATE_CLOSE, and from then on fold() has to change both together.
    setStates({STATE_CLOSE, STATE_EXPEND});
}

// Connects everything first and calls showTips() last: the events report only changes, so work
// that already waits needs this first look.
MainMenuProxy::MainMenuProxy(std::shared_ptr<MainMenuFrame> frmMenu) : m_frmMenu(std::move(frmMenu)) {
    // The window and its arguments are copied into the handler, because it runs long after this
    // constructor has returned. The pack lets a window take extra arguments, as QUEST_VIEW does
    // with its quest type.
    const auto opens = [this](const std::shared_ptr<Node>& entry, auto... window) {
        answerPress(*entry, {FilterDefine::getButtonGlowFilter()});
        m_subscriptions +=
            entry->on(EventType::TAP, [=] { CWindowManager::getInstance().openWindow(window...); });
    };
    // A tap clears the tank dot at once, without asking whether the work is done. The next
    // showTips() brings it back if something still waits.
    m_subscriptions +=
        m_frmMenu->btnTank->on(EventType::TAP, [this] { m_frmMenu->imgEquipTip->setVisible(false); });
    opens(m_frmMenu->btnTank, WindowId::UI_TANK);
    opens(m_frmMenu->btnPackage, WindowId::UI_BAG);
    opens(m_frmMenu->btnQuest, WindowId::QUEST_VIEW, QUEST_TYPE::QTT_COMMON);
    opens(m_frmMenu->btnDailyAct, WindowId::QUEST_VIEW, QUEST_TYPE::QTT_ACT_DAILY);

    m_subscriptions += m_frmMenu->btnExpand->on(EventType::TAP, [this] { fold(); });
    m_subscriptions += homeNeeds().changed.listen([this] { showTips(); });
    // Equipment and materials both bear on whether a tank can be equipped or built. The event's
    // content is ignored, since showTips() reads the current state itself.
    for (const auto& update : {PackageItemEvent::EQUIP_UPDATE, PackageItemEvent::METERIAL_UPDATE})
        m_subscriptions +=
            PackageItemModel::getInstance().getMessage(update, [this](const auto&) { showTips(); });
    m_subscriptions +=
        TankInstanceModel::getInstance().getMessage(TankInstanceEvent::TANK_ADD, [this] { showTips(); });
    showTips();
}

// Switches between the two states and refreshes the dots, so that a tank dot cleared by a tap
// returns if its reason remains.
void MainMenuProxy::fold() {
    SoundTool::playUISoundEffect(ResPath::MP3_MENU_EXPEND);
    // A node has no stage while it isn't displayed; the menu then still folds, just without the
    // dissolve. The call has to come before the state changes.
    if (m_frmMenu->stage()) m_frmMenu->stage()->dissolve();
    // This is the state before the tap: if the menu was closed, it now expands and the button gets
    // the icon for folding.
    const bool isFolded = m_frmMenu->state() == MainMenuFrame::STATE_CLOSE;
    m_frmMenu->setState(isFolded ? MainMenuFrame::STATE_EXPEND : MainMenuFrame::STATE_CLOSE);
    m_frmMenu->btnExpand->setIcon(ui(isFolded ? "home/menu_fold.png" : "home/menu_unfold.png"));
    showTips();
}

// Works out all four dots from scratch. If only a common quest is complete, imgQuestTip and
// imgAllTip are switched on and the other two off. Both levels are set whatever the state, because
// the dot on the button belongs to STATE_CLOSE and the others to STATE_EXPEND.
void MainMenuProxy::showTips() {
    const bool hasWork = TankInstanceTool::hasTankCanEquip() || TankInstanceTool::hasTankToBuild();
    const bool hasQuest = homeNeeds().hasQuestComplete(QUEST_TYPE::QTT_COMMON);
    const bool hasDaily = homeNeeds().hasQuestComplete(QUEST_TYPE::QTT_STABLE_DAILY);
    m_frmMenu->imgEquipTip->setVisible(hasWork);
    m_frmMenu->imgQuestTip->setVisible(hasQuest);
    m_frmMenu->imgDailyQuestTip->setVisible(hasDaily);
    m_frmMenu->imgAllTip->setVisible(hasWork || hasQuest || hasDaily);
}

void fillTopBarMenu() {
    topMenuNeeds().makeMenuFrame = [] { return std::make_shared<MainMenuFrame>(); };
    // The cast isn't checked at run time: this factory must be given a frame that came from
    // makeMenuFrame, as any other node would be undefined behaviour.
    topMenuNeeds().makeMenuProxy = [](const std::shared_ptr<Node>& frmMenu) {
        return std::make_shared<MainMenuProxy>(std::static_pointer_cast<MainMenuFrame>(frmMenu));
    };
}

}  // namespace kv
