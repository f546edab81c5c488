/*
 * Builds the nodes of the stage screen: a bay with the tanks at the right, a panel at the left and
 * the bars at the window's edges. The constructor first builds everything, which fills the public
 * members, and then starts the motions on them. The texts, stars and drops stay empty here;
 * whoever owns the frame fills them through those members. Two things change the layout
 * afterwards: arrangePanel() for the height and rows of the panel, and showAssistants() for the
 * stands.
 */
#include "campaign/StationDetailFrame.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "platform/motion/SmallMotions.h"
#include "theme/DialogBackground.h"
#include "theme/PressAnswer.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// The panel grows and shrinks around PANEL_MIDDLE, a height on the screen, so its upper edge moves
// with its content.
constexpr f64 PANEL_WIDTH = 900, PANEL_MIDDLE = 618;

Part<TextLabel> line(double x, double y, Size size, double letters) {
    return textLine({x, y, size.width, size.height}, letters, FontDefine::FONT_COLOR_WHITE);
}

Part<TextLabel> middle(double x, double y, Size size, double letters) {
    return line(x, y, size, letters).set(&Label::setAlign, TextAlign::CENTRE);
}

// Takes no touches. The plus signs and the lock lie over the assistants' icons, and the tap has to
// reach the icon beneath, since that is what is listened to.
Part<C2DImage> picture(const char* file, double x, double y) {
    return part<C2DImage>(ui(file)).at(x, y).touch(Touch::NONE);
}

}  // namespace

// The two build methods must come before the motions: m_rays, m_panel, m_assistants and frmTank
// are null until their parts have been made.
StationDetailFrame::StationDetailFrame() : Layout(1920, 1080) {
    build({part<StageBackground>(ui("launch/bay.png"))});
    buildBay();
    buildPanel();
    turnSlowly(m_rays);
    comeIn({m_panel}, FROM_THE_LEFT);
    comeIn({m_assistants});
    land(frmTank->frmLargeTank->imgTank);
    answerPress(*frmTank);
    for (const auto& assistant : {frmTankIcon0, frmTankIcon1})
        answerPress(*assistant);
}

void StationDetailFrame::buildBay() {
    // The second assistant's stand, place, icon and plus sign are those of the first moved 636 to
    // the right, as 967 becomes 1603 and 1016 becomes 1652; move them together. All of them hang
    // under m_assistants, so that one call can hide them. The rays get a pivot because they turn
    // about it.
    const std::initializer_list<AnyPart> bay{
        picture("launch/rays.png", 1435, 606).as(m_rays, "").set(&Node::setPivot, Point{330, 330}),
        part<CharPowerFrame>().as(NAMED(frmCharPower)).at(1205, 214),
        part<Node>()
            .as(m_assistants, "")
            .touch(Touch::CHILDREN)
            .with({
                picture("launch/stand_small.png", 967, 700),
                picture("launch/stand_small.png", 1603, 700),
                picture("launch/place.png", 1016, 496).sized(202, 240),
                picture("launch/place.png", 1652, 496).sized(202, 240),
                part<TankIconFrame>().as(NAMED(frmTankIcon0)).at(1016, 496).scaled(1.35),
                part<TankIconFrame>().as(NAMED(frmTankIcon1)).at(1652, 496).scaled(1.35),
                picture("pvp/img_plus.png", 1057, 556).as(NAMED(grpAssTank0Select)).sized(120, 120),
                picture("pvp/img_plus.png", 1693, 556).as(NAMED(grpAssTank1Select)).sized(120, 120),
                picture("pvp/btn_lock.png", 1711, 559).as(NAMED(imgTankLock1)),
            }),
        part<TankPodiumFrame>().as(NAMED(frmTank)).at(1200, 398).scaled(0.58),
        part<C2DButton>(Btn_2_7, GameText::CONTROL_TEXT10).as(NAMED(btnQuickJoin)).at(1224, 908),
    };
    for (const AnyPart& control : bay)
        add(control.node());
}

void StationDetailFrame::buildPanel() {
    // The stars are made without a picture; it is set once the number of stars won is known.
    const auto star = [](std::shared_ptr<C2DImage>& image, double x, double y, Size size) {
        return part<C2DImage>().as(image, "imgStar").at(x, y).sized(size.width, size.height);
    };
    // At y 0, because these buttons sit in m_sweeps, which is moved as a whole.
    const auto button = [](std::shared_ptr<C2DButton>& member, const char* name, const std::string& caption,
                           double x) { return part<C2DButton>(Btn_2_1, caption).as(member, name).at(x, 0); };
    // Positions inside are relative to the panel, whose own y of 0 is only a start: arrangePanel()
    // sets it. The 844 of the ground is the full height with both optional rows. The stars are
    // centred at 328, 450 and 572, so the middle one sits at half of the width of 900, and their
    // negative y lets them stand out above the upper edge.
    const auto panel =
        part<Node>()
            .as(m_panel, "")
            .at(60, 0)
            .sized(PANEL_WIDTH, 0)
            .touch(Touch::CHILDREN)
            .with({
                part<DialogBackground>(dialog3).as(m_ground, "").sized(PANEL_WIDTH, 844),
                picture("launch/stage_header.png", 16, 16),
                star(imgStars[0], 272, -58, {112, 120}),
                star(imgStars[1], 384, -86, {132, 142}),
                star(imgStars[2], 516, -58, {112, 120}),
                middle(60, 84, {780, 72}, 60)
                    .as(NAMED(lblMapName))
                    .set(&Label::setFadingColour, 0xffffff, 0xffe6bd)
                    .set(&Label::setOutline, Tone::DARK, 4),
                middle(60, 160, {780, 68}, 32).as(NAMED(txtDesc)).set(&Label::setWrapping, true),
                part<C2DImage>(ui("public/row.png")).at(60, 236).sized(436, 72),
                part<C2DImage>(ui("public/row.png")).at(520, 236).sized(320, 72),
                middle(84, 236, {388, 72}, 34).as(NAMED(lblRecommandPower)),
                middle(544, 236, {272, 72}, 34).as(NAMED(lblThewCost)),
                line(60, 530, {480, 48}, 34).as(NAMED(lblEnterCount)),
                part<C2DButton>(Btn_2_1, GameText::CAMPAIGN_RESET).as(NAMED(btnReset)).at(584, 506),
                part<Node>()
                    .as(m_sweeps, "")
                    .sized(780, 160)
                    .touch(Touch::CHILDREN)
                    .with({
                        picture("public/line4.png", 60, -46).sized(780, 28),
                        part<C2DImage>("res/zh_CN/icon/item/sweep.png").at(48, 14).sized(72, 72),
                        line(128, 14, {164, 72}, 28).as(NAMED(lblAutoCost)),
                        button(NAMED(btnAuto), GameText::CONTROL_TEXT314, 304),
                        button(NAMED(btnAutoTriple), "", 584),
                    }),
            });
    add(panel.node());
    // The cells go into m_panel, which has to exist by now. With a step of 160.5 they start at 60,
    // 220.5, 381, 541.5 and 702.
    for (std::size_t i = 0; i < frmItems.size(); ++i) {
        m_panel->add(frmItems[i] = std::make_shared<BagItemFrame>());
        frmItems[i]->setName("frmItem" + std::to_string(i));
        frmItems[i]->setPosition(60 + 160.5 * f64(i), 338);
        frmItems[i]->setScale(0.82);
    }
    add(windowEdges({
                        longTopBar("Return").as(NAMED(frmTopMenu)),
                        part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)).at(2, 0),
                    })
            .node());
}

// Sets the height, the position and the visible rows together, so it has to run again whenever one
// of the two conditions changes. It works from the constants and not from the present height, so
// repeated calls don't add up.
void StationDetailFrame::arrangePanel(bool hasEntries, bool hasSweeps) {
    constexpr f64 BASE = 540, ENTRIES = 124, SWEEPS = 180;
    // Gives 540 with neither row, 664 with entries only, 720 with sweeps only and 844 with both.
    const f64 height = BASE + (hasEntries ? ENTRIES : 0) + (hasSweeps ? SWEEPS : 0);
    m_ground->setHeight(height);
    // Keeps the middle in place: a height of 844 puts the upper edge at 196, one of 540 at 348.
    m_panel->setY(PANEL_MIDDLE - height / 2);
    // Without the row of entries the sweeps move up by 110 into its place.
    m_sweeps->setY(hasEntries ? 662 : 552);
    m_sweeps->setVisible(hasSweeps);
    btnReset->setVisible(hasEntries);
    lblEnterCount->setVisible(hasEntries);
}

// Hides the plus signs and the lock along with the stands, however their own visibility is set.
void StationDetailFrame::showAssistants(bool isShown) {
    m_assistants->setVisible(isShown);
}

}  // namespace kv
