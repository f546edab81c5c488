/*
 * Adds up the commander's power by source and sets it beside the full ladder of military ranks.
 * The frame puts the power plate, the rank's name and three sums on the left and a list of ranks
 * on the right, each drawn by MilitaryInfoRenderer. The view reads the player's models in its
 * constructor and subscribes to none of them here, so the three sums are those of the moment of
 * opening.
 */
#include "commander/CharPowerInfoView.h"

#include <algorithm>
#include <fmt/format.h>

#include "commander/Research.h"
#include "core/GameText.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/EquipTool.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"
#include "player/tables/WorshipTempletData.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

u32 tankPower() {
    u32 sum = 0;
    for (const TankPtr& tank : TankInstanceModel::getInstance().getTankList())
        sum += tank->m_power;
    return sum;
}

// Each research names its own level field through a pointer to member, so
// `(*data).*research.level` reads that field from the shared worship data. The level and type then
// find the table row. No data at all gives 0, and a research without a row is left out of the sum.
u32 researchPower() {
    u32 sum = 0;
    if (const auto& data = CharModel::getInstance().worshipData())
        for (const Research& research : allResearch())
            if (const auto* row = WorshipTempletData::getTemplet(research.type, (*data).*research.level))
                sum += row->nPower;
    return sum;
}

}  // namespace

MilitaryInfoRenderer::MilitaryInfoRenderer() : RowOf(520, 64) {
    build({
        part<C2DBitmapImage>().as(NAMED(imgMil)).at(0, 2).sized(112, 60),
        textLine({118, 0, 208, 64}, 34, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblMilName)),
        part<C2DImage>(ui("arena/swords.png")).at(332, 8).sized(48, 48),
        textLine<NumLabel>({388, 0, 128, 64}, 34, Tone::GOLD).as(NAMED(lblNeedPower)),
    });
}

// The threshold of a rank is therefore the end of the one before: the row for rank 5 shows the
// power held by rank 4. The lowest rank has no proper predecessor, and the clamp keeps a negative
// number from appearing there.
void MilitaryInfoRenderer::show(const CharPowerLevelTemplet* const& rank) {
    imgMil->setSource(CharTool::getMilRankImagePath(rank->nLv));
    lblMilName->setText(rank->szName);
    // Each row holds the power at which its rank ends.
    lblNeedPower->setText(fmt::to_string(std::max(0, CharTool::getMilRankPower(rank->nLv - 1))));
}

CharPowerInfoFrame::CharPowerInfoFrame() : BlueWindow(1280, 800, GameText::POWER_TITLE) {
    // One source of power: picture, name and a right-aligned sum. The three calls step y by 126,
    // which leaves 14 between rows 112 high.
    const auto row = [](const std::string& picture, const std::string& name, f64 y,
                        std::shared_ptr<NumLabel>& number, const char* id) {
        return part<Node>().at(60, y).sized(560, 112).with({
            part<C2DImage>(ui("public/row.png")).filling(),
            part<C2DImage>(picture).at(16, 12).sized(88, 88),
            textLine({126, 0, 220, 112}, 36, 0xa9c6d8, name),
            textLine<NumLabel>({340, 0, 192, 112}, 48, FontDefine::FONT_COLOR_WHITE)
                .as(number, id)
                .set(&Label::setAlign, TextAlign::RIGHT),
        });
    };
    build({
        part<C2DImage>(ui("char/power_light.png")).at(8, 8),
        part<CharPowerFrame>().as(NAMED(frmPower)).at(64, 84).scaled(1.2),
        part<wTitle>()
            .as(NAMED(lblPowerName))
            .at(60, 262)
            .sized(560, 80)
            .set(&Label::setFontSize, 60)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
        part<Node>()
            .as(NAMED(grpSums))
            .with({
                row(ui("home/menu_tanks.png"), GameText::POWER_OF_TANKS, 376, NAMED(lblTankPower)),
                row(ResPath::ITEM_ICON_PATH + "coat.png", GameText::POWER_OF_EQUIP, 502,
                    NAMED(lblEquipPower)),
                row(ui("tech/point.png"), GameText::POWER_OF_TECH, 628, NAMED(lblTechPower)),
            }),
        part<TextLabel>(GameText::POWER_RANKS)
            .at(660, 70)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, 0xc1fbff),
        part<C2DImage>(ui("public/inset.png")).at(660, 122).sized(560, 618),
        part<List>().as(NAMED(lstMilitary)).at(680, 126).sized(520, 608).set(&List::setSelectable, false),
    });
    // Has to follow build(), which is what fills lstMilitary.
    lstMilitary->setRow<MilitaryInfoRenderer>();
}

// m_frame is declared ahead of m_proxyPower, so the plate exists when the proxy takes it; swapping
// those members would hand over a frame not yet made.
CharPowerInfoView::CharPowerInfoView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    // If the table has no row for the player's rank, the title is left without text.
    if (const auto* rank = CharPowerLevelData::getTemplet(CharTool::getSelfMilRank()))
        m_frame->lblPowerName->setText(rank->szName);
    m_frame->lblTankPower->setText(fmt::to_string(tankPower()));
    m_frame->lblEquipPower->setText(
        fmt::to_string(EquipTool::getPowerOf(PackageItemModel::getInstance().getEquipedEquipList())));
    m_frame->lblTechPower->setText(fmt::to_string(researchPower()));
    auto ranks = CharPowerLevelData::getAllTemplet();
    // Sorted by nLv, so the ladder climbs whatever order the table yields.
    std::ranges::sort(ranks, {}, &CharPowerLevelTemplet::nLv);
    m_frame->lstMilitary->setItems(ranks);
    land(m_frame->frmPower);
    comeIn(m_frame->grpSums->children(), FROM_THE_LEFT);
}

}  // namespace kv
