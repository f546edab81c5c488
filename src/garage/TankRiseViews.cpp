/*
 * Works out what a tank's new star or grade has changed and shows it in a window with an old icon,
 * a new icon and rows of numbers. Each view's constructor takes the tank as it stands after the
 * step, rebuilds the previous step from the tables and passes the rows to a TankRiseFrame. show()
 * has to run before the icons are filled, because it sets m_frmSuccess. If the tank or a table row
 * isn't found, the window still opens, with less in it.
 */
#include "garage/TankRiseViews.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/SkillTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/TankCodes.h"
#include "shell/SoundTool.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {

// The rows start at FIRST_ROW, and the frame's height is summed from the same four numbers, so a
// change to one moves both. Two rows and a skill take 416 + 2 * 82 + 176 + 60 = 816.
constexpr f64 ROW_HEIGHT = 82, FIRST_ROW = 416, SKILL_HEIGHT = 176, FOOT = 60;

u32 skillSum(const TankInstance& tank) {
    return u32(tank.m_skill_Lv1) + tank.m_skill_Lv2 + tank.m_skill_Lv3 + tank.m_skill_Lv4;
}

// The caption and the skill's name share the line at y 18: the caption starts at the left, and the
// name is set flush right in its 720 wide box. The row is 156 high in the 176 reserved for it,
// which leaves a gap of 20 before the foot.
AnyPart skillRow(const TankRiseFrame::Skill& skill, f64 y) {
    return part<Node>().at(70, y).sized(920, 156).with({
        part<C2DImage>(ui("public/row_selected.png")).filling(),
        part<C2DImage>(skill.picture).at(28, 18).sized(120, 120),
        part<TextLabel>(GameText::GARAGE_SKILL_UNLOCKED)
            .at(174, 18)
            .set(&Label::setFontSize, 28)
            .set(&Label::setColour, 0xbff2ff),
        part<TextLabel>(skill.name)
            .at(174, 18)
            .sized(720, 48)
            .set(&Label::setFontSize, 38)
            .set(&Label::setAlign, TextAlign::RIGHT),
        part<TextLabel>(skill.desc)
            .at(174, 70)
            .sized(720, 74)
            .set(&Label::setFontSize, 30)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
    });
}

/// What a star gives: values of the tank's table with the star's percent, and how much more that is at the
/// tank's level.
std::vector<Stat> starGains(const TankInstance& tank) {
    const auto* base = TankBaseData::getTemplet(tank.m_tpltId);
    const auto* up = TankUpData::getTemplet(tank.m_tpltId);
    const auto* star = TankStarData::getTemplet(tank.m_tpltId, tank.m_star);
    // Star 0 has no star below it, and 0 - 1u would wrap to 4294967295, so the star is tested
    // before the lookup. The list of gains is then empty.
    const auto* before =
        tank.m_star > 0 ? TankStarData::getTemplet(tank.m_tpltId, tank.m_star - 1u) : nullptr;
    if (!base || !up || !star || !before) return {};

    // Two values that differ in the star's percent alone, so the difference is what the star adds
    // at the present level. Grade and equipment are passed as 0 to keep them out of it.
    const auto gain = [&](f64 growth, i32 percent, i32 percentBefore) {
        return TankInstanceTool::getPropertyValue(growth, percent, 0, 0, tank.m_level) -
               TankInstanceTool::getPropertyValue(growth, percentBefore, 0, 0, tank.m_level);
    };
    // The percent is applied to the base value from the table, without the level: 200 with a bonus
    // of 25 becomes 200 * 1.25 = 250. The point in 100. matters, since whole number division would
    // turn 25 / 100 into 0.
    const auto row = [](const std::string& name, u32 value, i32 percentBefore, i32 percent, i32 more) {
        const auto with = [value](i32 bonus) {
            return fmt::to_string(whole<i32>(value * (1 + bonus / 100.)));
        };
        return Stat{.name = name,
                    .value = with(percentBefore),
                    .gain = fmt::format("(+{})", more),
                    .next = with(percent)};
    };
    // Attack has two percents, iAttack and iEgAtk, but one row. The larger percent is taken for
    // each star and the larger gain for the bracket, all on the base value nAttack.
    return {
        row(GameText::UI_TEXT_28, base->nHp, before->iHp, star->iHp, gain(up->iHp, star->iHp, before->iHp)),
        row(GameText::UI_TEXT_118, base->nAttack, std::max(before->iAttack, before->iEgAtk),
            std::max(star->iAttack, star->iEgAtk),
            std::max(gain(up->iAttack, star->iAttack, before->iAttack),
                     gain(up->iEgAtk, star->iEgAtk, before->iEgAtk))),
        row(GameText::GARAGE_ARMOUR, base->nArmor, before->iArmor, star->iArmor,
            gain(up->iArmor, star->iArmor, before->iArmor)),
        row(GameText::UI_TEXT_36, base->nEgArmor, before->iEgArmor, star->iEgArmor,
            gain(up->iEgArmor, star->iEgArmor, before->iEgArmor))};
}

/// The tank as it was one grade lower, with all six pieces of that grade on.
struct BeforeGrade {
    // The hit points before include the lower grade's pieces; hpNow has the present grade's
    // percent and no pieces. The present power isn't kept here, as the tank carries it in m_power.
    i32 hp = 0, hpNow = 0;
    u32 power = 0;
};

std::optional<BeforeGrade> beforeGrade(const TankInstance& tank) {
    // Grade 0 and a grade without a table row both end in an empty result, and the upgrade view
    // then shows no number rows and leaves its icons unfilled.
    const auto* before =
        tank.m_grade > 0 ? TankStrengthData::getTemplet(tank.m_tpltId, tank.m_grade - 1u) : nullptr;
    if (!before) {
        CLog::log(
            fmt::format("找不到对应的坦克阶级数据，坦克ID:{}  阶级：{}", tank.m_tpltId, tank.m_grade - 1));
        return {};
    }
    const auto* now = TankStrengthData::getTemplet(tank.m_tpltId, tank.m_grade);
    const auto* up = TankUpData::getTemplet(tank.m_tpltId);
    const auto* star = TankStarData::getTemplet(tank.m_tpltId, tank.m_star);
    if (!now || !up || !star) return {};
    i32 equipHp = 0, equipPower = 0;
    // A piece that EquipData doesn't know is left out of both sums.
    for (const u32 itemId : before->equipment())
        if (const auto* equip = EquipData::getTemplet(itemId)) {
            equipHp += equip->iHp;
            equipPower += i32(equip->nPower);
        }
    // The values are matched to the fields by position: hp, hpNow, power. Level and star are the
    // same in all three calls.
    return BeforeGrade{
        TankInstanceTool::getPropertyValue(up->iHp, star->iHp, before->iHp, equipHp, tank.m_level),
        TankInstanceTool::getPropertyValue(up->iHp, star->iHp, now->iHp, 0, tank.m_level),
        TankInstanceTool::getTankScore(tank.m_level, tank.m_star, i32(before->nPower), i32(skillSum(tank)),
                                       equipPower)};
}

/// The skill that a grade has opened.
std::optional<TankRiseFrame::Skill> openedSkill(const TankInstance& tank) {
    const auto* base = TankBaseData::getTemplet(tank.m_tpltId);
    if (!base) return {};
    // Green, blue and purple open the second, third and fourth skill. Other grades leave the id at
    // 0, and a skill is returned only if SkillData has a row for the id.
    const u32 skillId = tank.m_grade == TANK_GRADE_TYPE::TANK_GREEN    ? base->nSkill2
                        : tank.m_grade == TANK_GRADE_TYPE::TANK_BLUE   ? base->nSkill3
                        : tank.m_grade == TANK_GRADE_TYPE::TANK_PURPLE ? base->nSkill4
                                                                       : 0;
    const auto* skill = SkillData::getTemplet(skillId);
    if (!skill) return {};
    return TankRiseFrame::Skill{ResPath::SKILL_ICON_PATH + skill->szIconPath1, skill->szName,
                                SkillTool::getSkillDesc(skillId, 1)};
}

}  // namespace

// The base class takes the height before a row exists, so it is computed from the arguments and
// must agree with the positions used below. Four star rows without a skill give 416 + 4 * 82 + 60
// = 804.
TankRiseFrame::TankRiseFrame(const std::vector<Stat>& gains, const std::optional<Skill>& skill)
    : Layout(1060, FIRST_ROW + ROW_HEIGHT * f64(gains.size()) + (skill ? SKILL_HEIGHT : 0) + FOOT) {
    build({
        part<C2DImage>(ui("tank/new_rays.png"))
            .as(m_rays, "")
            .set(&Node::setPivot, Point{1300, 1300})
            .at(530, 80)
            .set(&Node::setAlpha, 0.7)
            .touch(Touch::NONE),
        part<DialogBackground>(dialog3).filling(),
        part<C2DAnimClip>()
            .as(NAMED(mcUpgradeLight))
            .at(730, 250)
            .sized(480, 480)
            .set(&Node::setPivot, Point{240, 240})
            .set(&C2DAnimClip::setAutoScale, true),
        part<C2DImage>(ui("tank/rise_title.png")).at(107, -126).scaled(0.92).touch(Touch::NONE),
        part<TankIconFrame>().as(NAMED(frmOldIcon)).at(219, 140).scaled(1.24),
        part<C2DImage>(ui("tank/rise_arrow.png")).at(443, 196),
        part<TankIconFrame>().as(NAMED(frmNewIcon)).at(617, 116).scaled(1.5),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).at(954, -30),
    });
    std::vector<std::shared_ptr<Node>> rows;
    // rows.size() is read before the push, so it is the index of the row being made: the first
    // stands at 416, the second at 498.
    for (const Stat& gain : gains)
        rows.push_back(part<Node>()
                           .at(70, FIRST_ROW + ROW_HEIGHT * f64(rows.size()))
                           .with({part<C2DImage>(ui("public/row.png")).sized(920, ROW_HEIGHT - 8),
                                  part<StatRow>(920., ROW_HEIGHT - 8).set(&StatRow::show, gain)})
                           .node());
    if (skill) rows.push_back(skillRow(*skill, FIRST_ROW + ROW_HEIGHT * f64(gains.size())).node());
    for (const auto& row : rows)
        add(row);
    comeIn(rows, FROM_THE_RIGHT);
    add(frmNewIcon);  // lands from above all of it
    frmNewIcon->setVisible(false);
    mcUpgradeLight->setVisible(false);
    mcUpgradeLight->setSource(ui("chest/tank_light.png"));
    add(mcUpgrade = std::make_shared<C2DAnimClip>());
    mcUpgrade->setPosition(width() / 2, 0);
    // Listening starts before the clip plays, so its end can't be missed. The icon and the light
    // are made visible here and nowhere else; until PLAY_COMPLETE arrives they stay hidden.
    keep(mcUpgrade->on(C2DAnimClip::PLAY_COMPLETE, [this] {
        GUITools::releaseChild(mcUpgrade);
        mcUpgradeLight->setVisible(true);
        frmNewIcon->setVisible(true);
        land(frmNewIcon, 1.6);
    }));
    mcUpgrade->loadAndPlay(ResPath::ANIM_TANK_UPGRADE_SUCC_EFFECT, 1);
    turnSlowly(m_rays);
    turnSlowly(mcUpgradeLight);
}

void TankRiseView::show(std::shared_ptr<TankRiseFrame> frame) {
    m_frmSuccess = std::move(frame);
    showInMiddle(m_frmSuccess);
    keep(m_frmSuccess->btnClose->on(EventType::TAP, [this] { back(); }));
    SoundTool::playUISoundEffect(ResPath::MP3_TANK_ADD_UPGRADE);
}

// The close button and IBack both come through here. After closeSelf() no member is used, so the
// window may be gone by then.
void TankRiseView::back() {
    closeSelf();
    CharTool::checkIsNeedShowMilExpMovie();
}

TankAddStarSuccessView::TankAddStarSuccessView(const std::string& tankUuid) {
    const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid);
    show(std::make_shared<TankRiseFrame>(tank ? starGains(*tank) : std::vector<Stat>()));
    if (!tank) return;
    // The old icon never shows less than one star: star 4 gives 3, and star 1 gives max(1, 0) = 1.
    // Its power is recomputed with that star and the present grade, level, equipment and skills.
    const u32 before = std::max(1, tank->m_star - 1);
    TankIconProxy(m_frmSuccess->frmOldIcon)
        .setTank(tank->m_tpltId, before, tank->m_level, tank->m_grade,
                 TankInstanceTool::getTankPower(tank->m_tpltId, tank->m_grade, tank->m_level, before,
                                                tank->m_equipVec, skillSum(*tank)));
    TankIconProxy(m_frmSuccess->frmNewIcon).setTank(*tank);
}

TankUpgradeSuccessView::TankUpgradeSuccessView(const std::string& tankUuid) {
    const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid);
    const auto before = tank ? beforeGrade(*tank) : std::nullopt;
    std::vector<Stat> gains;
    // before is set only if the tank was found, so tank can be used here and below the next check.
    // It also means the grade is at least 1, and m_grade - 1u can't wrap.
    if (before)
        gains = {{.name = GameText::UI_TEXT_28,
                  .value = fmt::to_string(before->hp),
                  .next = fmt::to_string(before->hpNow)},
                 {.name = GameText::GARAGE_POWER,
                  .value = fmt::to_string(before->power),
                  .next = fmt::to_string(tank->m_power)}};
    show(std::make_shared<TankRiseFrame>(gains, tank ? openedSkill(*tank) : std::nullopt));
    if (!before) return;
    TankIconProxy(m_frmSuccess->frmOldIcon)
        .setTank(tank->m_tpltId, tank->m_star, tank->m_level, tank->m_grade - 1u, before->power);
    TankIconProxy(m_frmSuccess->frmNewIcon).setTank(*tank);
}

}  // namespace kv
