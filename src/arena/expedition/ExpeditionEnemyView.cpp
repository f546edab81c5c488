/*
 * Two windows lead from a battle step of the expedition to the fight: one shows the opponent, the
 * other takes the player's choice of tanks. The first is filled once, from the notice it is built
 * with, and its fight button opens the second. That one starts from the survivors of the last
 * lineup, asks `mayGo` about a tank and sends the result from `onConfirm`. Both read the shared
 * `expedition()` model, for the stage or for the last lineup.
 */
#include "arena/expedition/ExpeditionEnemyView.h"

#include "arena/expedition/ExpeditionModel.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/TankInstanceModel.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

/// The lineup of the last battle, as far as it has come out of it.
std::vector<std::string> survivors() {
    // This is a copy: the model keeps its full list, which the constructor below passes on
    // separately.
    std::vector<std::string> lineup = expedition().onBattleTankUuidList;
    std::erase_if(lineup, [](const std::string& uuid) {
        const TankPtr tank = ownTank(uuid);
        // A uuid can outlive its tank, so a null from `ownTank` counts as lost and is tested
        // before the hit points are read.
        return !tank || tank->m_expHp <= 0;
    });
    return lineup;
}

}  // namespace

// ---- the opponent

ExpeditionEnemyInfoFrame::ExpeditionEnemyInfoFrame() : Layout(1440, 918) {
    const auto tanks = part<Row>(75.0).anchored({.top = 392, .centreX = 0});
    for (std::size_t i = 0; i < frmTank.size(); ++i) {
        frmTank[i] = std::make_shared<TankIconHpSpFrame>();
        frmTank[i]->setName("frmTank" + std::to_string(i + 1));
        frmTank[i]->setScale(1.36);
        tanks.node()->add(frmTank[i]);
    }
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::EXPEDITION_ENEMY),
        part<C2DImage>(ui("expedition/camp.png")).at(60, 74),
        lampLight({1103, 272}, 150, 0.7),
        part<C2DImage>().as(NAMED(imgEnemyHead)).at(96, 100).sized(224, 224),
        part<C2DImage>(ui("expedition/head.png")).at(84, 88),
        textLine<NumLabel>({244, 274, 84, 54}, 36, 0xffe07a)
            .as(NAMED(lblLevel))
            .set(&Label::setAlign, TextAlign::CENTRE),
        textLine({366, 138, 420, 68}, 56, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(lblEnemyName))
            .set(&Label::setOutline, 0x16060c, 4),
        textLine<NumLabel>({432, 232, 300, 52}, 42, 0xffd75a).as(NAMED(lblStage)),
        tanks,
        part<C2DButton>(Btn_2_7, GameText::EXPEDITION_FIGHT).as(NAMED(btnFight)).at(509, 716),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

ExpeditionEnemyView::ExpeditionEnemyView(const NotifyExpeditionEnemyInfo& notice) : CModalWindow(false) {
    showInMiddle(m_frame);
    const EXPEDITION_BRIEF& enemy = notice.m_expeditionBrief;
    m_frame->imgEnemyHead->setSource(CharTool::getCharHead(enemy.m_nAvatar));
    m_frame->lblEnemyName->setText(enemy.m_szName);
    m_frame->lblLevel->setText(std::to_string(enemy.m_nLevel));
    // Battles are the even steps, so two steps make one stage: step 4 gives 4 / 2 + 1 = 3, shown
    // as 3 of 15.
    m_frame->lblStage->setText(
        fmt::format("( {} / {})", expedition().curStage() / 2 + 1, ExpeditionModel::STEPS / 2));
    for (std::size_t i = 0; i < m_frame->frmTank.size(); ++i) {
        // The five places are fixed. With three tanks in the notice the last two places are set as
        // not present, and `m_vecTank` isn't read beyond its end.
        const bool isThere = i < enemy.m_vecTank.size();
        m_frame->frmTank[i]->setPresent(isThere);
        if (isThere) m_frame->frmTank[i]->setTank(enemy.m_vecTank[i], true);
    }
    comeIn({m_frame->frmTank.begin(), m_frame->frmTank.end()}, FROM_ABOVE);
    keep(breathe(m_frame->btnFight, 1.02));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnFight->on(
        EventType::TAP, [] { CWindowManager::getInstance().openWindow(WindowId::EXPEDITION_SELECT_TANK); }));
}

// ---- the player's tanks

ExpeditionSelectTankView::ExpeditionSelectTankView()
    : SelectTeamView(TankIconHpSpFrame::Kind::WITH_BARS, survivors(), expedition().onBattleTankUuidList) {}

bool ExpeditionSelectTankView::mayGo(const TankInstance& tank) const {
    constexpr u32 LOWEST_LEVEL = 20;
    // A destroyed tank is refused silently and before the level is looked at, so the tip below is
    // about the level alone. Level 20 itself is enough.
    if (tank.m_expHp <= 0) return false;
    if (tank.m_level >= LOWEST_LEVEL) return true;
    tellPlayer(GameText::UI_TEXT_78);
    return false;
}

void ExpeditionSelectTankView::onConfirm(const Uuids& lineup) {
    // With nothing picked the player gets a tip, no request goes out and the window stays as it
    // is.
    if (lineup.empty()) return tellPlayer(GameText::TIP_396);
    m_battle.askBy(m_frame->btnConfirm, ReqExpeditionBattle{.m_vecTank = lineup},
                   {MSG_NOTIFY_EXPEDITION_INFO});  // instead of a battle, when something has changed
}

}  // namespace kv
