/*
 * Builds the screen where tanks are picked from a list and stand on podiums. showTanks sorts the
 * tanks and fills the list, whose rows are expected to be ChoiseATankRender; a tap on a row hands
 * its tank to the Choose callback, and showOnBattle puts the tanks it is given on the podiums. The
 * frame doesn't keep the choice itself, just the uuids that stand there, to tell newcomers from
 * tanks that stay. lights, frmOnBattle and m_standing share one index for each podium.
 */
#include "garage/ChoiseTankFrame.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "garage/BringTank.h"
#include "platform/motion/SmallMotions.h"
#include "shell/ShellNeeds.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"
#include "theme/PressAnswer.h"
#include "theme/StageBackground.h"

namespace kv {

namespace {

constexpr Size CARD{202, 240};

/// Where a podium is, and how large.
struct Podium {
    f64 x, y, scale;
};
std::vector<Podium> podiumsFor(std::size_t places) {
    // Any count but 1, even 0 or 3, gives two podiums.
    if (places == 1) return {{1192, 316, 0.6}};
    return {{1087, 420, 0.44}, {1427, 420, 0.44}};
}

}  // namespace

ChoiseATankRender::ChoiseATankRender(const Choose& choose) : RowOf(CARD.width, CARD.height) {
    const auto mark = [](const std::string& text, double y, double size, Colour colour) {
        return part<TextLabel>(text)
            .at(8, y)
            .sized(CARD.width - 16, 50)
            .touch(Touch::NONE)
            .set(&Label::setFontSize, size)
            .set(&Label::setShrinking, true)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setColour, colour)
            .set(&Label::setOutline, Tone::DARK, 4);
    };
    build({
        part<TankIconFrame>().as(NAMED(frmIcon)).scaled(1.35),
        part<C2DImage>(ui("launch/chosen.png"))
            .as(NAMED(imgOnBattle))
            .sized(CARD.width, CARD.height)
            .touch(Touch::NONE),
        mark(GameText::GARAGE_IN_BATTLE, 182, 30, 0xc8ff8a).as(NAMED(lblOnBattle)),
        mark(GameText::GARAGE_USED_TODAY, 66, 38, 0xffc2b0)
            .as(NAMED(lblReadyBattle))
            .sized(CARD.width - 16, 106)
            .set(&Label::setWrapping, true)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE),
    });
    answerPress(*frmIcon);
    keep(on(EventType::TAP, [this, choose] {
        // m_tank is empty until the first show. A used tank still takes the tap but just shakes,
        // so choose is called for unused tanks alone.
        if (m_tank) m_isUsed ? shake(frmIcon) : choose(m_tank);
    }));
}

void ChoiseATankRender::show(const SelectTankStruct& item) {
    m_tank = item.tankInst;
    // The item must hold a tank, for it is dereferenced here.
    TankIconProxy(frmIcon).setTank(*m_tank);
    m_isUsed = shellNeeds().isTankUsed(m_tank->m_tpltId, item.checkChapterId);
    // Sets an empty list too, so that a row that showed a used tank before gets its colours back.
    frmIcon->setFilters(m_isUsed ? Filters{GUITools::getRemoveColorFiler()} : Filters{});
    imgOnBattle->setVisible(item.isOnbattle);
    // For a tank that is both chosen and used, the picture stays, but this text gives way to the
    // one about its use.
    lblOnBattle->setVisible(item.isOnbattle && !m_isUsed);
    lblReadyBattle->setVisible(m_isUsed);
}

ChoiseTankFrame::ChoiseTankFrame(const std::string& caption, std::size_t places) : Layout(1920, 1080) {
    const auto picture = [](const char* file) { return part<C2DImage>(ui(file)).touch(Touch::NONE); };
    build({
        part<StageBackground>(ui("launch/bay.png")),
        part<ScreenHeader>(caption).as(NAMED(frmHeader)),
        part<DialogBackground>(dialog3).at(60, 150).sized(774, 896),
        part<Node>()
            .at(60, 150)
            .sized(774, 896)
            .touch(Touch::NONE)
            .with({part<DialogTitle>(GameText::GARAGE_MY_TANKS)}),
        part<List>()
            .as(NAMED(lstTank))
            .at(120, 234)
            .sized(654, 764)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::GARAGE_NONE))
            .set(&List::setColumns, 3)
            .set(&List::setGap, 20.0)
            .set(&List::setSelectable, false),
        part<CharPowerFrame>().as(NAMED(csvCharPower)).at(1205, 214),
    });
    const auto podiums = podiumsFor(places);
    for (const auto& [x, y, scale] : podiums) {
        constexpr f64 SIZE = 1100;
        constexpr Point TANK{405, 400};  // its middle
        const auto light = picture("launch/rays.png").sized(SIZE * scale, SIZE * scale);
        lights.push_back(light.node());
        // Puts the middle of the light on the middle of the tank. For the single podium at 1192,
        // 316 with scale 0.6, x is 1192 + (405 - 550) * 0.6 = 1105; the light is 660 wide, so its
        // middle is at 1435, which is also 1192 + 405 * 0.6.
        lights.back()->setPosition(x + (TANK.x - SIZE / 2) * scale, y + (TANK.y - SIZE / 2) * scale);
        add(lights.back());
    }
    // A loop of its own, so that all lights are added before the first podium; in a shared loop
    // the second light would come after the first tank and could cover it.
    for (const auto& [x, y, scale] : podiums) {
        frmOnBattle.push_back(std::make_shared<TankPodiumFrame>());
        frmOnBattle.back()->setName("frmOnBattle" + std::to_string(frmOnBattle.size() - 1));
        frmOnBattle.back()->setPosition(x, y);
        frmOnBattle.back()->setScale(scale);
        add(frmOnBattle.back());
    }
    const std::initializer_list<AnyPart> foot{
        part<Node>()
            .as(NAMED(imgTankLock))
            .at(1512, 464)
            .sized(246, 292)
            .scaled(0.752)
            .set(&Node::setVisible, false)
            .with({picture("launch/place_locked.png").filling(),
                   picture("pvp/btn_lock.png").at(73, 70).sized(100, 136)}),
        picture("public/labelbg1.png").at(1254, 812).sized(362, 76),
        picture("arena/swords.png").at(1280, 818).sized(64, 64),
        part<NumLabel_s>()
            .as(NAMED(lblSelectedPower))
            .at(1290, 812)
            .sized(290, 76)
            .set(&Label::setFontSize, 46)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setColour, 0xffd75a),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_84).as(NAMED(btnSure)).at(1224, 908),
    };
    for (const AnyPart& control : foot)
        add(control.node());
}

void ChoiseTankFrame::showOnBattle(const std::vector<TankPtr>& tanks) {
    // On the first call this adds empty uuids, so the tanks count as new.
    m_standing.resize(frmOnBattle.size());
    i64 power = 0;
    for (std::size_t i = 0; i < frmOnBattle.size(); ++i) {
        // Podiums without a tank get null; tanks beyond the last podium are neither shown nor
        // counted in the power.
        const TankPtr tank = i < tanks.size() ? tanks[i] : nullptr;
        lights[i]->setVisible(tank != nullptr);
        frmOnBattle[i]->setTank(tank);
        if (!tank) {
            // Forgets the tank, so that it comes in again if it is put back here later.
            m_standing[i].clear();
            continue;
        }
        // Moves the tank in only when this podium held another uuid or none; a refresh with the
        // same tank leaves it standing. Without a list row for the tank, bringTank lets it land
        // instead.
        if (std::exchange(m_standing[i], tank->m_tankUuid) != tank->m_tankUuid)
            bringTank<ChoiseATankRender>(frmOnBattle[i]->frmLargeTank->imgTank, *lstTank, tank->m_tankUuid);
        // Widened to i64 before the multiplication, so that the product isn't limited to 32 bits.
        power += i64{tank->m_power} * GameDefine::CHAR_POWER_SCALE;
    }
    lblSelectedPower->setText(std::to_string(power));
}

void ChoiseTankFrame::showTanks(std::vector<TankPtr> tanks, u32 chapterId,
                                const std::function<bool(const TankInstance&)>& isChosen) {
    // Stable, so tanks of one level keep the order they came in: levels 3, 5, 3 become 5, then the
    // first 3, then the second.
    std::ranges::stable_sort(tanks, std::greater(), [](const TankPtr& tank) { return tank->m_level; });
    std::vector<SelectTankStruct> rows;
    for (const TankPtr& tank : tanks)
        rows.push_back({tank, chapterId, isChosen(*tank)});
    lstTank->setItems(rows);
}

}  // namespace kv
