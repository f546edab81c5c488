/*
 * Lets the player pick one of two figures, type a name and ask the server to create the character.
 * The view holds the chosen sex and the request; the frame only shows the choice, by swapping
 * pictures and moving the figures forward or back. An empty name is stopped here, other objections
 * come back from the server as a code that is turned into text. A waiting begun by a request ends
 * on a refusal or when the view is released.
 */
#include "shell/login/CreateCharView.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "platform/display/Stage.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "protocol/CharMessages.h"
#include "protocol/EconomyCodes.h"
#include "shell/GameTool.h"
#include "shell/login/LoginScene.h"
#include "theme/DialogBackground.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"
#include "theme/TopBand.h"

namespace kv {

namespace {

constexpr f64 FIGURE_WIDTH = 480, FIGURE_HEIGHT = 660;
// Their feet, so to speak: the figures end behind the band.
constexpr Point BOY{640, 776}, GIRL{1280, 776};
constexpr f64 BEYOND = 400;        // the design area, in windows of another shape
constexpr Point BEACON{895, 332};  // on the tower behind the door
constexpr Specks::Look DUST{26, {0, 260, GameDefine::GAME_WIDTH, 620}, {90, -150}, 0.09, 22};
constexpr f64 BEHIND = 0.86, BEFORE = 1.04, STEP_SECONDS = 0.28;

// Holds the address of a text rather than a copy, so the text is read when a refusal is shown and
// not when the table is built.
struct Refusal {
    u32 reason;
    const std::string* text;
};
const Refusal REFUSALS[] = {
    {CharCreateFail::ERR_CHARNAME_INVALID, &GameText::LOGIN_TEXT6},
    {CharCreateFail::ERR_CHARNAME_EXIST, &GameText::LOGIN_TEXT7},
    {CharCreateFail::ERR_WRONG_POSITION, &GameText::LOGIN_TEXT8},
    {CharCreateFail::ERR_CHARNAME_SENSE, &GameText::LOGIN_TEXT9},
    {CharCreateFail::ERR_CHARNAME_LENGTH, &GameText::LOGIN_TEXT10},
    {CharCreateFail::ERR_TEMP_SVR_ERROR, &GameText::LOGIN_TEXT11},
};

// A code without an entry in the table gets the general text with its number appended, so that no
// refusal goes unexplained.
std::string textOf(u32 reason) {
    const auto* known = std::ranges::find(REFUSALS, reason, &Refusal::reason);
    return known == std::end(REFUSALS) ? GameText::LOGIN_TEXT5 + std::to_string(reason) : *known->text;
}

Part<C2DImage> picture(const char* file) {
    return part<C2DImage>(ui(std::string("createchar/") + file));
}

/// Placed and scaled by the middle of its lower edge.
Part<Node> figure(Point feet) {
    // The pivot lies at (240, 660) in the figure's own box, so a change of scale leaves the feet
    // in place. With the feet at y = 776, the top moves from about 208 at the back to about 90 in
    // front.
    return part<Node>()
        .sized(FIGURE_WIDTH, FIGURE_HEIGHT)
        .set(&Node::setPivot, Point{FIGURE_WIDTH / 2, FIGURE_HEIGHT})
        .at(feet.x, feet.y)
        .scaled(BEHIND);
}

/// The chest of a living person rises.
void raiseChest(const std::shared_ptr<Node>& person) {
    constexpr f64 HIGHER = 1.013, SECONDS = 1.7;
    // Pivot and position get the same values, so the picture stays where it was in its parent
    // while its lower edge becomes the fixed line. At the largest scale the top rises by 660 *
    // 0.013, about 8.6.
    person->setPivot({FIGURE_WIDTH / 2, FIGURE_HEIGHT});
    person->setPosition(FIGURE_WIDTH / 2, FIGURE_HEIGHT);
    // The person keeps its own motion, so the callback takes a bare pointer. A shared one would
    // make the person own itself, and it would never be freed.
    person->keep(play(repeat(change(1, HIGHER, {SECONDS, Ease::QUAD_IN_OUT, true},
                                    [raw = person.get()](f64 height) { raw->setScaleY(height); })),
                      {}, ambience()));
}

/// What moves in the hall: the beacon behind its door, dust in the light of its lamps.
Part<Node> air() {
    const auto beacon = part<C2DImage>(ui("login/beacon.png"))
                            .at(BEACON.x - 80, BEACON.y - 80)
                            .set(&Node::setBlend, Blend::ADD);
    glow(beacon.node(), 0);
    const auto layer = part<Node>()
                           .sized(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT)
                           .touch(Touch::NONE)
                           .with({beacon, part<Specks>(DUST)});
    GUITools::bgScale(*layer.node());
    return layer;
}

// The caller has to hold the returned subscription for as long as the step should run.
Subscription step(const std::shared_ptr<Node>& figure, bool forward) {
    return play(scaleTo(figure, forward ? BEFORE : BEHIND, {STEP_SECONDS, Ease::CUBIC_OUT}));
}

}  // namespace

CreateCharFrame::CreateCharFrame() : Layout(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT) {
    // Places a button by the middle of its figure: for the boy at 640 it starts at 640 - 120 =
    // 520.
    const auto button = [](const char* file, f64 centre) { return picture(file).at(centre - 120, 716); };
    // Later children lie over earlier ones. The band starts at 770 and so covers the last 6 units
    // above the feet at 776, while the buttons come after it and stay in front.
    build({
        part<StageBackground>(ui("createchar/background.png")).as(NAMED(imgBg)),
        air(),
        figure(BOY)
            .as(NAMED(m_boy))
            .with({picture("boy.png").as(NAMED(imgBoy)), picture("boy_select.png").as(NAMED(imgBoySelect))}),
        figure(GIRL)
            .as(NAMED(m_girl))
            .with({picture("girl.png").as(NAMED(imgGirl)),
                   picture("girl_select.png").as(NAMED(imgGirlSelect))}),
        part<DialogBackground>(dialog6).anchored(
            {.left = -BEYOND, .right = -BEYOND, .top = 770, .bottom = -BEYOND}),
        windowEdges({
            picture("title.png").anchored({.top = 24, .centreX = 0}),
            part<wTitle>(GameText::CHAR_CREATE_TITLE)
                .anchored({.top = 34, .centreX = 0})
                .set(&Label::setFontSize, 66)
                .set(&Label::setFadingColour, Colour(0xfffbe0), Colour(0xffb42a))
                .set(&Label::setOutline, Colour(0x4a2002), 6),
        }),
        button("btn_boy.png", BOY.x).as(NAMED(imgBtnBoyUnSelect)),
        button("btn_boy_select.png", BOY.x).as(NAMED(imgBtnBoySelect)),
        button("btn_girl.png", GIRL.x).as(NAMED(imgBtnGirlUnSelect)),
        button("btn_girl_select.png", GIRL.x).as(NAMED(imgBtnGirlSelect)),
        textLine({320, 872, 130, 92}, 40, 0xffffff, GameText::CHAR_CREATE_NAME)
            .set(&Label::setAlign, TextAlign::RIGHT),
        part<InputField>(GameText::CHAR_CREATE_TEXT1).as(NAMED(txtCharName)).at(480, 872).sized(560, 92),
        part<C2DButton>(Btn_2_3, GameText::CHAR_CREATE_ENTER).as(NAMED(btnCreateChar)).at(1100, 850),
        part<TextLabel>()
            .as(NAMED(txtInfomation))
            .at(480, 980)
            .sized(1040, 56)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, 0xff8f7a)
            .set(&Label::setShrinking, true),
    });
    // Only the pictures of the chosen look breathe; the plain ones stand still.
    raiseChest(imgBoySelect);
    raiseChest(imgGirlSelect);
}

// Each figure has a plain and a chosen picture, and so does its button. The first loop shows the
// chosen look of the boy and the plain look of the girl, the second the reverse, so exactly one
// look of each is visible after every call.
void CreateCharFrame::choose(bool isBoy) {
    for (const auto& look : {imgBoySelect, imgBtnBoySelect, imgGirl, imgBtnGirlUnSelect})
        look->setVisible(isBoy);
    for (const auto& look : {imgGirlSelect, imgBtnGirlSelect, imgBoy, imgBtnBoyUnSelect})
        look->setVisible(!isBoy);
    // Both figures move with each choice. The members hold the running steps, and a new choice
    // puts new steps in their place.
    m_boyStep = step(m_boy, isBoy);
    m_girlStep = step(m_girl, !isBoy);
}

std::vector<std::string> CreateCharView::largePictures() {
    return {ui("createchar/background.png"), ui("createchar/boy.png"), ui("createchar/boy_select.png"),
            ui("createchar/girl.png"), ui("createchar/girl_select.png")};
}

CreateCharView::CreateCharView() : m_frame(std::make_shared<CreateCharFrame>()) {
    GameTool::windowScale(*this);
    add(m_frame);
    m_frame->txtCharName->setMaxLength(GameDefine::CHAR_NAME_LENGTH_LIMIT);
    // Makes a first choice, so that m_sex and the pictures agree before any tap.
    chooseSex(SEX_TYPE::SEX_MAN);
    const auto chooseBy = [this](const std::shared_ptr<Node>& look, i32 sex) {
        keep(look->on(EventType::TAP, [this, sex] {
            chooseSex(sex);
            stage()->setFocus(m_frame->txtCharName);  // what is typed next is the name, or Enter
        }));
    };
    // Only the plain looks listen. They are visible just while the other figure is chosen, so a
    // tap on them changes the choice.
    for (const auto& look : {m_frame->imgBtnBoyUnSelect, m_frame->imgBoy})
        chooseBy(look, SEX_TYPE::SEX_MAN);
    for (const auto& look : {m_frame->imgBtnGirlUnSelect, m_frame->imgGirl})
        chooseBy(look, SEX_TYPE::SEX_WOMAN);
    keep(m_frame->btnCreateChar->on(EventType::TAP, [this] { create(); }));
    // Enter in the name field takes the same way as the button, including the test for an empty
    // name.
    keep(m_frame->txtCharName->on(EventType::ENTER, [this] { create(); }));
    keep(Send::getMessage(MsgType::CREATE_CHAR_FAIL, [this](u32 reason) { onRefused(reason); }));
}

void CreateCharView::release() {
    // After a success no refusal arrives to end the waiting, so it ends with the view.
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    Node::release();
    GameTool::releaseChild(m_frame);
}

// The value for the request and the look of the frame change together here. Setting one alone
// would create a character other than the one shown.
void CreateCharView::chooseSex(i32 sex) {
    m_sex = sex;
    m_frame->choose(sex == SEX_TYPE::SEX_MAN);
}

void CreateCharView::create() {
    const std::string& name = m_frame->txtCharName->text();
    // An empty name shows the prompt, any other clears the message of an earlier refusal before
    // the new request goes out.
    m_frame->txtInfomation->setText(name.empty() ? GameText::CHAR_CREATE_TEXT1 : "");
    if (name.empty()) return;
    // The name goes out as typed, blanks included; judging it is left to the server.
    sendUntilEnded(RequestCharCreate{.m_sexes = m_sex, .m_name = name}, {.text = GameText::CONTROL_TEXT230});
}

void CreateCharView::onRefused(u32 reason) {
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    // The hint about blanks is added only if the name contains one and the server called the name
    // invalid. "Ann Lee" refused as invalid gets both texts, but refused as already existing it
    // gets just LOGIN_TEXT7, since the blank isn't the cause.
    const bool hasBlank = m_frame->txtCharName->text().find(' ') != std::string::npos;
    const bool isTheReason = hasBlank && reason == CharCreateFail::ERR_CHARNAME_INVALID;
    m_frame->txtInfomation->setText(textOf(reason) + (isTheReason ? GameText::CHAR_CREATE_BLANK : ""));
}

}  // namespace kv
