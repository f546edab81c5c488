/*
 * Keeps the numbers in a top bar equal to those of the character and connects the plus buttons to
 * the ways to get more. The constructor shows all values once and then subscribes to the changes,
 * so the bar is right before the first event comes. Everything it listens to is held in
 * m_subscriptions, which release ends before it lets go of the bar.
 */
#include "theme/TopMenuProxy.h"

#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/PlayerNeeds.h"
#include "player/tables/LevelTables.h"

namespace kv {

// One object for the whole program, made at the first call. The slots are read when they are used:
// the menu ones for each new bar or proxy, openChargePage at each tap.
TopMenuNeeds& topMenuNeeds() {
    static TopMenuNeeds needs;
    return needs;
}

// The second initialiser reads m_frmTop, so that member must stay declared before m_proxyMenu.
TopMenuProxy::TopMenuProxy(std::shared_ptr<TopFunctionsFrame> frmTop)
    : m_frmTop(std::move(frmTop)), m_proxyMenu(topMenuNeeds().makeMenuProxy(m_frmTop->frmMenu)) {
    showGold();
    showCash();
    showThew();
    if (GlobalData::isBlockFunc())
        for (const auto& cell : {m_frmTop->frmCash, m_frmTop->frmGold, m_frmTop->frmThew})
            cell->btnAddCash->setVisible(false);
    listenToModel();
    listenToControls();
}

TopMenuProxy::~TopMenuProxy() {
    release();
}

// The callbacks use m_frmTop, so they have to end before it becomes null. The destructor calls
// this again after an explicit release; by then both pointers are null, and releaseChild is handed
// null.
void TopMenuProxy::release() {
    m_subscriptions.endAll();
    if (const auto menu = std::exchange(m_proxyMenu, nullptr)) menu->release();
    GUITools::releaseChild(std::exchange(m_frmTop, nullptr));
}

void TopMenuProxy::showGold() {
    m_frmTop->frmGold->lblNum->setText(std::to_string(CharModel::getInstance().gold));
}

void TopMenuProxy::showCash() {
    m_frmTop->frmCash->lblNum->setText(std::to_string(CharModel::getInstance().cash));
}

void TopMenuProxy::showThew() {
    const CharModel& character = CharModel::getInstance();
    const auto* level = CharLevelData::getTemplet(character.level);
    // Without a row for this level there is no maximum to show, and the label keeps its last text
    // and colour.
    if (!level) return;
    const bool isFull = character.curThew >= i64(level->nThewMax);
    const auto& label = m_frmTop->frmThew->lblNum;
    label->setText(std::to_string(character.curThew) + "/" + std::to_string(level->nThewMax));
    label->setColour(isFull ? 0x69e4ff : 0xffffff);
}

void TopMenuProxy::listenToModel() {
    CharModel& character = CharModel::getInstance();
    // The inner lambda holds its own copy of the cell's pointer, because the reference it was
    // given ends with this function.
    const auto follow = [this, &character](const auto& change, void (TopMenuProxy::*show)(),
                                           const std::shared_ptr<IconLabelFrame>& cell) {
        m_subscriptions += character.getMessage(change, [this, show, cell] {
            (this->*show)();
            land(cell->lblNum);
        });
    };
    follow(CharEvent::GOLD_CHANGE, &TopMenuProxy::showGold, m_frmTop->frmGold);
    follow(CharEvent::CASH_CHANGE, &TopMenuProxy::showCash, m_frmTop->frmCash);
    follow(CharEvent::THEW_CHANGE, &TopMenuProxy::showThew, m_frmTop->frmThew);
    // A new level can change the maximum while the stamina itself stays the same.
    m_subscriptions += character.getMessage(CharEvent::LEVEL_UP, [this] { showThew(); });
}

void TopMenuProxy::listenToControls() {
    m_subscriptions +=
        m_frmTop->frmCash->btnAddCash->on(EventType::TAP, [] { topMenuNeeds().openChargePage(); });
    m_subscriptions += m_frmTop->frmGold->btnAddCash->on(
        EventType::TAP, [] { Send::sendMessage(MsgType::OPEN_GOLDHAND_VIEW); });
    m_subscriptions += m_frmTop->frmThew->btnAddCash->on(EventType::TAP, [] { CharTool::buyThewHandle(); });

    const auto showTip = [tip = m_frmTop->frmThewTip](bool isShown) {
        tip->txtDesc->setText(GameText::TIP_397);
        tip->setVisible(isShown);
    };
    const auto& cell = *m_frmTop->frmThew;
    // The number has to take touches itself, since holding it shows the tip just as holding the
    // icon does.
    cell.lblNum->setTouch(Touch::ALL);
    for (const std::shared_ptr<Node>& part :
         std::initializer_list<std::shared_ptr<Node>>{cell.imgIcon, cell.lblNum}) {
        m_subscriptions += part->on(EventType::PRESS, [=](Event& event) {
            event.stop();
            showTip(true);
        });
        m_subscriptions += part->on(EventType::RELEASE, [=] { showTip(false); });
        // A finger that slides off before it lifts must hide the tip as well.
        m_subscriptions += part->on(EventType::ROLL_OUT, [=] { showTip(false); });
    }
}

}  // namespace kv
