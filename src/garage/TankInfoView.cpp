/*
 * Shows one tank in large with its skills or its attributes beside it, and lets the player page
 * through the tank list. The tank changes through setTank(): it passes the uuid to both proxies
 * and to the detail view if that is open, and finds the index from which step() goes on. The main
 * proxy reports clicks back through signals, which lead to the star question or switch the side
 * between skills and details.
 */
#include "garage/TankInfoView.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/TankInstanceTool.h"
#include "player/tables/TankTables.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"
#include "shell/ShellNeeds.h"
#include "shell/SoundTool.h"
#include "theme/StageBackground.h"

namespace kv {

TankViewFrame::TankViewFrame() : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("tank/garage_floor.png")),
        part<wTitle>(GameText::CONTROL_TEXT109).at(60, 4),
        part<C2DImage>(ui("public/line1.png")).at(0, 90).touch(Touch::NONE),
        part<TankViewMainFrame>().as(NAMED(frmMain)).at(40, 160).touch(Touch::CHILDREN),
        part<TankViewSideFrame>().as(NAMED(frmSkill)).at(1226, 206),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).at(1756, 4),
        part<C2DButton>(ButtonSkinPageLeft).as(NAMED(btnLastTank)).at(44, 252),
        part<C2DButton>(ButtonSkinPageRight).as(NAMED(btnNextTank)).at(1072, 252),
    });
}

TankInfoView::TankInfoView(const std::string& tankUuid)
    : CModalWindow(false), m_arrTank(TankInstanceModel::getInstance().getTankList()) {
    showInMiddle(m_frmTank);
    // The rule gives a negative number when the first tank goes ahead; ties keep the order of the
    // model's list.
    std::ranges::stable_sort(m_arrTank, [](const TankPtr& a, const TankPtr& b) {
        return TankInstanceTool::sortAlreadyHaveTankRule(*a, *b) < 0;
    });
    // After the sort, because it stores an index into the sorted list.
    setTank(tankUuid);
    land(m_frmTank->frmMain->frmLargeTank->imgTank);
    comeIn({m_frmTank->frmSkill}, FROM_THE_RIGHT);
    keep(m_frmTank->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmTank->btnLastTank->on(EventType::TAP, [this] { step(-1); }));
    keep(m_frmTank->btnNextTank->on(EventType::TAP, [this] { step(1); }));
    keep(m_proxyMain.ADD_STAR_CONFIRM.listen([this](const std::string& uuid) { askForStar(uuid); }));
    keep(m_proxyMain.DETAIL_CLICK.listen([this] { showDetail(true); }));
    keep(m_proxyMain.SKILL_UPGRADE_CLICK.listen([this] { showDetail(false); }));
    shellNeeds().notifyOpenUI(UI_TYPE::UI_TANK);
}

void TankInfoView::setTank(const std::string& tankUuid) {
    m_proxyMain.setTank(tankUuid);
    m_proxySkill.setTank(tankUuid);
    if (m_viewDetail) m_viewDetail->setTank(tankUuid);
    const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid);
    const TankBaseTemplet* base = tank ? TankBaseData::getTemplet(tank->m_tpltId) : nullptr;
    if (base && !base->szSelectSound.empty())
        SoundTool::playUISoundEffect(ResPath::MP3_TANK_SELECTED_PATH + base->szSelectSound);
    const auto place =
        std::ranges::find(m_arrTank, tankUuid, [](const TankPtr& one) { return one->m_tankUuid; });
    // A uuid that is not in the list counts as the first place.
    m_curTankIndex = place == m_arrTank.end() ? 0 : std::size_t(place - m_arrTank.begin());
}

void TankInfoView::step(int by) {
    constexpr f64 SIDEWAYS = 160;
    // Without tanks the modulo below would divide by 0.
    if (m_arrTank.empty()) return;
    const std::size_t count = m_arrTank.size();
    // The count is added before the cast, so the number is not negative. With 5 tanks, from place
    // 0 and by -1: (0 + 5 + 4) % 5 = 4, the last; from 4 and by 1: (4 + 5 + 6) % 5 = 0.
    setTank(m_arrTank[(m_curTankIndex + count + std::size_t(by + int(count))) % count]->m_tankUuid);
    comeIn({m_frmTank->frmMain->frmLargeTank->imgTank}, {SIDEWAYS * by, 0});
}

void TankInfoView::askForStar(const std::string& tankUuid) {
    const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid);
    if (!tank) return;
    const u32 price = TankInstanceTool::getAddStarNeedGold(tank->m_star);
    // Runs when the box is answered, so it holds copies of uuid and price and no pointer to the
    // tank.
    const auto pay = [tankUuid, price] {
        const TankPtr now = TankInstanceModel::getInstance().getTank(tankUuid);
        // The tank may have gone or gained a star while the question stood. The player was asked
        // about the old price, so it is compared with the present one before anything is sent.
        if (!now || !CharTool::checkPriceIsSame(price, TankInstanceTool::getAddStarNeedGold(now->m_star)))
            return;
        if (CharTool::checkCurrencyEnough(COIN_TYPE::COIN_GOLDEN, price))
            sendAndWait(RequestTankUp{.m_tankUuid = tankUuid},
                        {MSG_UPDATE_TANK_INSTANCE, MSG_NOTIFY_TANK_OP_FAIL});
        else
            CharTool::dealCashNotEnough(COIN_TYPE::COIN_GOLDEN);
    };
    Send::sendMessage(MsgType::SHOW_ASK_BOX,
                      {fill(GameText::TIP_131, {{GameText::WILDCARD_NUM_1, price}}), pay});
}

void TankInfoView::showDetail(bool isShown) {
    m_frmTank->frmSkill->setVisible(!isShown);
    // Made when first asked for and placed where the skills stand; asking again while it is open
    // keeps the one there.
    if (isShown && !m_viewDetail) {
        m_viewDetail = std::make_shared<TankDetailView>();
        m_viewDetail->setPosition(m_frmTank->frmSkill->x(), m_frmTank->frmSkill->y());
        m_viewDetail->setTank(m_arrTank.empty() ? "" : m_arrTank[m_curTankIndex]->m_tankUuid);
        m_frmTank->add(m_viewDetail);
    } else if (!isShown) {
        // The member is emptied first, so setTank() no longer feeds a view that is being taken
        // away.
        GUITools::releaseChild(std::exchange(m_viewDetail, nullptr));
    }
}

}  // namespace kv
