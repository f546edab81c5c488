/*
 * Draws pages of the theme's controls and saves them as pictures at two widths. Most tests pass a
 * page builder to shoot(), which stages it afresh for each width; message boxes and the trading
 * window need real messages, models and touches, so those tests run their own loops. Helpers build
 * the repeated pieces, and a state is often forced onto a skin so that several can be seen at
 * once. Apart from a few checks that boxes close and answer, nothing is asserted: the result is
 * for the eye.
 */
#include <gtest/gtest.h>

#include "core/CommonBoxes.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/tables/LevelTables.h"
#include "support/Drive.h"
#include "theme/CountStepper.h"
#include "theme/Fields.h"
#include "theme/MessageBoxFrame.h"
#include "theme/PagedListSkin.h"
#include "theme/ReadingText.h"
#include "theme/RedDot.h"
#include "theme/SellFrame.h"
#include "theme/StatRow.h"
#include "theme/TitleRibbon.h"
#include "theme/TopMenuProxy.h"

namespace kv {
namespace {

// Pages that show everything the theme has, for people to look at: build/shots/theme-*.png, at full size and
// at half of it.

class Gallery : public testing::Test {
protected:
    Gallery() { setPictureFolders({KV_SOURCE_DIR "/build/app"}); }

    // The builder is called once for each width, when that width's Drive already stands, so no
    // node is shared between two stages. Inside this function `makePage` means the parameter, not
    // the function of that name below.
    static void shoot(const std::string& name, const std::function<std::shared_ptr<Node>()>& makePage) {
        for (const int width : {1920, 960}) {
            Drive drive(width, width * 9 / 16);
            const auto page = makePage();
            // Pages are laid out for 1920 by 1080 and scaled as a whole: at 960 the stage is 540
            // high and the factor 0.5, so builders need only one set of coordinates.
            page->setScale(width / 1920.0);
            drive.stage()->add(page);
            // Half a second passes before the picture is taken, so that what loads or moves in has
            // time to appear.
            drive.step(500);
            drive.picture("theme-" + name + (width == 1920 ? "" : "-small"));
        }
    }
};

/// A page on the dark of a hangar, with a heading.
std::shared_ptr<Node> makePage(const std::string& title, std::initializer_list<AnyPart> parts) {
    // Later parts are drawn over earlier ones: the background, a dark veil at three quarters, the
    // heading, then the content. The content's node starts at the page's corner, so its
    // coordinates are page coordinates and it has to leave room for the heading itself.
    return part<Node>()
        .sized(1920, 1080)
        .with({
            part<C2DImage>(ui("createchar/background.png")).sized(1920, 1080),
            part<Box>(Colour{0x0a1826, 0.75}).sized(1920, 1080),
            part<wTitle>(title).at(40, 10).set(&Label::setFontSize, 48),
            part<Node>().with(parts),
        })
        .node();
}

// The order counts: buttonColumn() turns the value into a row number and statesOf() uses it as an
// index into its captions, so UP must stay 0, DOWN 1 and DISABLED 2.
enum class Look { UP, DOWN, DISABLED };

/// A button as it looks in that state.
AnyPart buttonIn(Look state, const ButtonLook& look, const std::string& caption, double x, double y,
                 const std::string& icon = "") {
    auto button = part<C2DButton>(look, caption).at(x, y);
    // The part wraps the node that was just made as a C2DButton, so the cast can't miss. Changes
    // made through `control` show in the part that is returned.
    const auto control = std::static_pointer_cast<C2DButton>(button.node());
    control->setIcon(icon);
    // The pressed look is put on the skin alone. A real touch would press one button at a time,
    // while a page shows many of them pressed together.
    if (state == Look::DOWN) control->skin()->showState(ButtonState::DOWN, false);
    // Disabling goes through the control and not its skin, since the grey filter is laid on the
    // button itself.
    if (state == Look::DISABLED) control->setEnabled(false);
    return button;
}

/// One colour in all its sizes: the main action, dialogs, rows.
Part<Node> buttonColumn(double x, const std::string& title, const ButtonLook* const (&looks)[4],
                        const char* const (&captions)[3]) {
    // `looks` holds the main action, the dialog button, the row button and the small one with an
    // icon, in that order. There are three captions because the small one has none.
    auto column = part<Node>().at(x, 112).with({
        part<C2DImage>(ui("public/card.png")).sized(596, 944),
        part<TextLabel>(title)
            .at(32, 22)
            .set(&Label::setFontSize, 26)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
    });
    for (const Look state : {Look::UP, Look::DOWN, Look::DISABLED}) {
        // Each state is one row lower. Main buttons stand at 84, 236 and 388, and dialog buttons,
        // which start at 560 with a step of 116, at 560, 676 and 792, all within a card 944 high.
        const double row = double(state);
        column.with({
            buttonIn(state, *looks[0], captions[0], 32, 84 + row * 152),
            buttonIn(state, *looks[3], "", 470, 104 + row * 152, ui("icon/i15_plus.png")),
            buttonIn(state, *looks[1], captions[1], 32, 560 + row * 116),
            buttonIn(state, *looks[2], captions[2], 340, 570 + row * 116),
        });
    }
    return column;
}

TEST_F(Gallery, Buttons) {
    shoot("buttons", [] {
        // Columns are 596 wide and start 628 apart, which leaves 32 between them: the first ends
        // at 630 and the second begins at 662. A wider card in buttonColumn() means moving all
        // three.
        return makePage(
            "界面套件",
            {
                buttonColumn(34, "奖励 · 主要操作", {&Btn_2_3, &Btn_2_2, &Btn_4_5, &Btn_4_7},
                             {"领取奖励", "升级", "领取"}),
                buttonColumn(662, "出发 · 确认", {&Btn_2_7, &Btn_2_4, &Btn_223_83_green, &Btn_4_7},
                             {"开始战斗", "出战", "前往"}),
                buttonColumn(1290, "普通操作", {&Btn_3_1, &Btn_2_6, &Btn_180_75_blue, &Btn_B1_9},
                             {"返回基地", "取消", "详情"}),
            });
    });
}

/// Each look as it is at rest, pressed and disabled, one after the other, from left to right and downwards.
std::shared_ptr<Node> statesOf(const std::vector<const ButtonLook*>& looks) {
    // WIDTH is the right edge that a row may reach, not the room between the margins, and TOP
    // leaves space for the page's heading.
    constexpr double GAP = 10, WIDTH = 1890, TOP = 84;
    const auto page = std::make_shared<Node>();
    double x = GAP, y = TOP, rowHeight = 0;
    for (const ButtonLook* look : looks) {
        // A look is never split over two rows, so the room for its three states is tested at once.
        // At a width of 256 it needs 798: the first starts at 10, the second at 828, and a third
        // at 1646 would reach 2444, so it wraps.
        const double needed = 3 * (look->size.width + GAP);
        if (x + needed > WIDTH) {
            x = GAP;
            // The row that is being left was as high as its highest look, and the height starts
            // from nothing for the next.
            y += rowHeight + GAP;
            rowHeight = 0;
        }
        // Captions go on faces that have room for words. Narrow ones, and those whose picture
        // already says what they do, would only be covered by the text.
        const bool hasCaption = look->face != Face::SIGN && !look->sign && look->size.width > 130;
        // Indexed by state. The pressed one is Vietnamese, so each captioned look is also seen
        // with Latin letters and their marks.
        const char* captions[] = {"领取奖励", "Nhận thưởng", "领取奖励"};
        // These looks would appear empty without an icon: two that are named here, and the blue
        // faces that got neither a caption nor a sign.
        const bool hasIcon = look == &Btn_blank || look == &ButtonSkin1_17_2 ||
                             (look->face == Face::BLUE && !hasCaption && !look->sign);
        const std::string icon = hasIcon ? ui("icon/i15_plus.png") : "";
        for (const Look state : {Look::UP, Look::DOWN, Look::DISABLED}) {
            page->add(buttonIn(state, *look, hasCaption ? captions[int(state)] : "", x, y, icon).node());
            x += look->size.width + GAP;
        }
        // Together with the gap after the last state this leaves 30 between two looks, against 10
        // between the states of one, so that the groups of three can be told apart.
        x += 2 * GAP;
        rowHeight = std::max(rowHeight, look->size.height);
    }
    return page;
}

TEST_F(Gallery, EveryButton) {
    // The hook belongs to the Drive class, so it can be replaced here, before shoot() makes its
    // own Drives.
    Drive::lookAt = [](auto&, auto&) {};  // a caption on each, also on those that only have a picture in use
    shoot("buttons-1", [] {
        return makePage("按钮：常态、按下、停用",
                        {statesOf({&Btn_2_3, &Btn_2_7, &Btn_3_1, &Btn_2_2, &Btn_2_4, &Btn_2_6, &Btn_2_1,
                                   &Btn_2_8, &Btn_5_1, &Btn_4_5, &Btn_223_83_green, &Btn_180_75_blue,
                                   &Btn_180_75_green, &Btn_6_7})});
    });
    // Btn_4_2 stands outside the flow at the foot of the page. Only its disabled state is here;
    // the other two are on the third page.
    shoot("buttons-2", [] {
        return makePage(
            "按钮：常态、按下、停用",
            {statesOf({&Btn_6_6, &Btn_4_1, &Btn_4_6, &Btn_Act, &Btn_4_7, &Btn_B1_9, &Btn_2_5, &ButtonSkin2,
                       &BtnClose, &BtnClose_2, &ButtonSkin_back, &Btn_add, &Btn_reduce, &Btn_setting,
                       &Btn_shopPagePre, &Btn_shopPageNext, &BtnLock, &BtnKick, &Btn_buy_meterial}),
             buttonIn(Look::DISABLED, Btn_4_2, "领取奖励", 10, 960)});
    });
    // The resting and pressed Btn_4_2 share the last line, at 10 and 810, which completes the
    // three states begun on the page before.
    shoot("buttons-3", [] {
        return makePage(
            "按钮：常态、按下、停用",
            {statesOf({&ButtonSkinLeft, &ButtonSkinRight, &ButtonSkinPageLeft, &ButtonSkinPageRight, &Btn_4_8,
                       &Btn_ActAwardGet, &Btn_ActAwardGet_2, &ButtonSkin1_2_3, &Btn_6_1, &Btn_6_5, &Btn_6_2,
                       &Btn_blank, &ButtonSkin1_17_2}),
             buttonIn(Look::UP, Btn_4_2, "领取奖励", 10, 960),
             buttonIn(Look::DOWN, Btn_4_2, "Nhận thưởng", 810, 960)});
    });
}

/// A tab, radio button or check box in all its states: at rest, pressed, disabled, and the same selected.
template <class Control>
Part<Node> togglesOf(const ToggleLook& look, const std::string& caption, double x, double y, double pitch) {
    // The control type is a template argument because radio buttons and check boxes are separate
    // classes that take the same look and caption.
    auto row = part<Node>().at(x, y);
    for (int i = 0; i < 6; ++i) {
        const auto control = std::make_shared<Control>(look, caption);
        // Six controls at a pitch of 280 span 1400 from the first to the last, so a row that
        // begins at 80 has its last one at 1480.
        control->setX(i * pitch);
        // Index 0 to 2 are unselected and 3 to 5 selected, and the remainder by 3 gives the state:
        // 4 is selected and pressed, 5 selected and disabled. Selection comes first, because the
        // pressed look asks the control whether it is selected.
        control->setSelected(i > 2);
        if (i % 3 == 1) control->skin()->showState(ButtonState::DOWN, control->isSelected());
        if (i % 3 == 2) control->setEnabled(false);
        row.with({control});
    }
    return row;
}

TEST_F(Gallery, Toggles) {
    shoot("toggles", [] {
        // Each row is one look. The pitch is 280 except for RadioButton_6_2, which gets 300; its
        // last tab then starts at 1580 and still lies on the panel.
        return makePage("常态、按下、停用 · 选中",
                        {
                            part<DialogBackground>(dialog3).at(20, 80).sized(1880, 980),
                            togglesOf<C2DRadioButton>(RadioButtonNoDotSkin, "道具", 80, 130, 280),
                            togglesOf<C2DRadioButton>(RadioButton_6_2, "每日任务", 80, 240, 300),
                            togglesOf<C2DRadioButton>(RadioButtonChatChannel, "世界", 80, 320, 280),
                            togglesOf<C2DRadioButton>(RadioButtonInstanceEasy, "普通", 80, 420, 280),
                            togglesOf<C2DRadioButton>(RadioButtonInstanceDiffcult, "困难", 80, 520, 280),
                            togglesOf<C2DRadioButton>(RadioButtonInstanceHero, "英雄", 80, 620, 280),
                            togglesOf<C2DRadioButton>(RadioButton1_1, "高画质", 80, 730, 280),
                            togglesOf<C2DCheckBox>(CheckBoxTick, "自动拾取", 80, 810, 280),
                            togglesOf<C2DCheckBox>(CheckBoxSkin1, "", 80, 910, 280),
                        });
    });
}

/// A card as the shop and the chests have them: a picture, a name, a price and a button in a frame.
Part<Node> card(const std::string& picture, const std::string& name, const std::string& price, double x,
                double y) {
    // Built ahead of the layout because the price is set on a label inside it.
    // Part<PriceFrame>(frame) then wraps this very node instead of making another.
    const auto frame = std::make_shared<PriceFrame>();
    frame->lblPrice->setText(price);
    // The fill lies under the frame. dialog7 has a large size of its own, so filling() is what
    // brings it down to the card. A centreX of 0 keeps picture, name, price and button on the
    // middle line, whatever their widths.
    return part<Node>().at(x, y).sized(330, 560).with({
        part<C2DImage>(ui("public/frame_fill.png")).filling(),
        part<DialogBackground>(dialog7).filling(),
        part<C2DImage>(ui(picture)).sized(200, 200).anchored({.top = 70, .centreX = 0}),
        part<TextLabel>(name).anchored({.top = 290, .centreX = 0}),
        Part<PriceFrame>(frame).anchored({.top = 350, .centreX = 0}),
        part<C2DButton>(Btn_2_2, "购买").anchored({.bottom = 36, .centreX = 0}),
    });
}

TEST_F(Gallery, Backgrounds) {
    shoot("backgrounds-1", [] {
        // Each background is shown with content that it might carry, since margins and contrast
        // can't be judged on an empty frame. BlueEdgeBlackContent is the one without filling(), as
        // it takes the size of its parent by itself.
        return makePage(
            "窗口底图",
            {
                card("icon/i0_gold.png", "金币宝箱", "12000", 40, 90),
                card("icon/i0_diamond2.png", "钻石宝箱", "880", 390, 90),
                part<Node>().at(760, 90).sized(1120, 560).with({
                    part<DialogBackground>(dialog8).filling(),
                    part<TextLabel>("创建房间").anchored({.top = 34, .centreX = 0}),
                    part<C2DButton>(BtnClose).anchored(CLOSE_CORNER),
                    part<C2DRadioButton>(RadioButton1_1, "2 对 2").at(90, 140),
                    part<C2DRadioButton>(RadioButton1_1, "3 对 3").at(90, 220),
                    part<C2DCheckBox>(CheckBoxTick, "需要密码").at(90, 300),
                    part<C2DButton>(Btn_2_4, "创建").anchored({.bottom = 50, .centreX = 0}),
                }),
                part<Node>().at(40, 680).sized(900, 203).with({
                    part<DialogBackground>(dialog9).filling(),
                    part<TextLabel>("猎豹坦克").at(220, 40),
                    part<NumLabel_s>("战力 12850").at(220, 100),
                    part<C2DButton>(Btn_2_1, "出战").anchored({.right = 40, .centreY = 0}),
                }),
                part<Node>().at(980, 680).sized(440, 260).with({
                    part<DialogBackground>(DialogYellow).filling(),
                    part<TextLabel>("点击这里，升级你的坦克！")
                        .anchored({.left = 50, .right = 40, .top = 40, .bottom = 40})
                        .set(&Label::setColour, 0x5f2c00)
                        .set(&Label::setFontSize, 34)
                        .set(&Label::setWrapping, true)
                        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE),
                }),
                part<Node>().at(1450, 680).sized(430, 260).with({
                    part<DialogBackground>(BlueEdgeBlackContent),
                    part<TextLabel>("输入房间号")
                        .anchored({.top = 30, .centreX = 0})
                        .set(&Label::setFontSize, 30),
                    part<NumLabel>("203 517")
                        .anchored({.top = 90, .centreX = 0})
                        .set(&Label::setFontSize, 52),
                    part<C2DButton>(Btn_180_75_blue, "查找").anchored({.bottom = 24, .centreX = 0}),
                }),
            });
    });
    shoot("backgrounds-2", [] {
        // The title is empty and the login picture covers the background and veil that makePage()
        // has drawn. dialog2 and dialog4 are given a height alone, so their width stays their own.
        return makePage("",
                        {
                            part<C2DImage>(ui("login/background.png")).at(0, 0),
                            part<DialogBackground>(dialog2).at(0, 60).high(300),
                            part<wTitle>("登录").anchored({.left = 870, .top = 120}),
                            part<C2DButton>(Btn_2_3, "进入游戏").at(750, 230),
                            part<DialogBackground>(dialog4).at(0, 400).high(260),
                            part<wTitle>("第三章").at(840, 440),
                            part<Node>().at(560, 690).sized(800, 370).with({
                                part<DialogBackground>(dialog31).filling(),
                                part<TextLabel>("远征规则").anchored({.top = 20, .centreX = 0}),
                                part<C2DButton>(BtnClose_2).anchored({.right = -20, .top = -20}),
                                part<Label>("1. 每天可以重置一次远征。\n2. 坦克的血量会保留到下一关。\n3. "
                                            "每通过一关，都能打开一个宝箱。")
                                    .at(50, 100)
                                    .set(&Label::setFontSize, 30)
                                    .set(&Label::setLineGap, 16)
                                    .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
                            }),
                        });
    });
}

// One page of the paged list on the labels page. Its 760 by 160 is the size the list is given
// there, so one item fills the view.
struct NoticePage : RowOf<std::string> {
    NoticePage() : RowOf(760, 160) {
        // build() also stores the label in lblText under that name, and show() relies on it, so
        // this has to happen in the constructor, before the first item arrives.
        build({part<C2DImage>(ui("public/card.png")).filling(),
               part<TextLabel>().as(NAMED(lblText)).anchored({.centreX = 0, .centreY = 0})});
    }
    void show(const std::string& text) override { lblText->setText(text); }
    std::shared_ptr<TextLabel> lblText;
};

TEST_F(Gallery, Labels) {
    shoot("labels", [] {
        // The list is told its row type before it gets items, and is filled before it becomes part
        // of the page.
        const auto pages = std::make_shared<PagedListSkin>(Scroller::Direction::HORIZONTAL);
        pages->list()->setRow<NoticePage>();
        pages->list()->setItems<std::string>({"第一页", "第二页", "第三页"});
        // Labels on the left carry the name of their class in the text, so a style seen in the
        // picture can be found in the code. Most add Chinese and Vietnamese words to show both
        // scripts. The bars have different values, with a full one among them, and of the two
        // input fields one shows its hint and the other typed text.
        return makePage(
            "文字样式",
            {
                part<DialogBackground>(dialog3).at(60, 90).sized(1800, 960),
                part<DialogTitle>("物资仓库").anchored({.top = 52, .centreX = 0}),
                part<wTitle>("wTitle 我的车库 Nhà xe").at(130, 160),
                part<Label1>("Label1 胜利奖励 Phần thưởng").at(130, 280),
                part<TextLabel>("TextLabel 完成三次战斗 Hoàn thành 3 trận").at(130, 360),
                part<ButtonLabel1>("ButtonLabel1 领取 Nhận").at(130, 430),
                part<ButtonNumLabel1>("ButtonNumLabel1 128500").at(130, 510),
                part<NumLabel>("NumLabel 86/120 04:35").at(130, 590),
                part<Label2>("Label2 正在下载 Đang tải").at(130, 650),
                part<ButtonLabel_24>("ButtonLabel_24 详情 Chi tiết").at(130, 700),
                part<TabsLabel1>("道具").at(130, 760),
                part<PriceFrame>().at(130, 860),
                part<StatusBar>(StatusBar::Kind::GOLD)
                    .at(1000, 300)
                    .wide(760)
                    .set(&ProgressBar::setValue, 0.72),
                part<StatusBar>(StatusBar::Kind::GREEN)
                    .at(1000, 370)
                    .wide(760)
                    .set(&ProgressBar::setValue, 0.6),
                part<StatusBar>(StatusBar::Kind::BLUE)
                    .at(1000, 440)
                    .wide(760)
                    .set(&ProgressBar::setValue, 0.4),
                part<StatusBar>(StatusBar::Kind::VIOLET)
                    .at(1000, 510)
                    .wide(760)
                    .set(&ProgressBar::setValue, 1),
                part<InputField>("请输入账号").at(1000, 600).sized(760, 80),
                part<InputField>("").at(1000, 700).sized(760, 80).set(&InputField::setText, "北风 Gió bắc"),
                Part<PagedListSkin>(pages).at(1000, 810).sized(760, 160),
            });
    });
}

// isBest is false unless given, so an entry in the list can be a name alone.
struct Rival {
    std::string name;
    bool isBest = false;
};

// A row 800 wide, the width of the list that holds it on the controls page.
struct RivalRow : RowOf<Rival> {
    RivalRow() : RowOf(800, 96) {
        build({part<RowPlate>().as(NAMED(plate)).filling(),
               part<TextLabel>().as(NAMED(lblName)).anchored({.left = 40, .centreY = 0})});
    }
    void show(const Rival& rival) override {
        lblName->setText(rival.name);
        // Set for false as well as true, so the plate depends on the rival shown now and not on
        // one that this row may have shown earlier.
        plate->setGolden(rival.isBest);
    }
    std::shared_ptr<RowPlate> plate;
    std::shared_ptr<TextLabel> lblName;
};

// Children are placed from the panel's corner, not the page's. The inner node fills the panel, so
// parts that are anchored to an edge find the panel's edge.
Part<Node> panel(double x, double y, double width, double height, std::initializer_list<AnyPart> parts) {
    return part<Node>()
        .at(x, y)
        .sized(width, height)
        .with({
            part<C2DImage>(ui("public/card.png")).filling(),
            part<Node>().filling().with(parts),
        });
}

TEST_F(Gallery, Controls) {
    shoot("controls", [] {
        const auto stats = std::make_shared<List>();
        // The argument goes to the row's constructor as its width and matches the 800 that the
        // list gets in the layout.
        stats->setRow<StatRow>(800.0);
        // The entries cover the combinations a row has to cope with: a value alone, a value with a
        // gain, a gain without a value, and a value with the next one.
        stats->setItems<Stat>({{.name = "生命", .value = "3395"},
                               {.name = "物理攻击", .value = "429", .gain = "+36"},
                               {.name = "总战力", .gain = "+3626"},
                               {.name = "Giáp vật lý", .value = "183", .next = "240"},
                               {.name = "移动速度", .value = "174"},
                               {.name = "射击频率", .value = "68"}});
        const auto rivals = std::make_shared<List>();
        rivals->setGap(10);
        rivals->setRow<RivalRow>();
        // Five rows of 96 with gaps of 10 need 520, but the list is 340 high: three fit, the
        // fourth is cut off and the rest has to be scrolled to.
        rivals->setItems<Rival>({{"赤焰狂狮", true}, {"北风"}, {"钢铁黎明"}, {"Hồng Vân"}, {"老橡树"}});
        // Counted from zero, so this is the second row. The golden plate of the first and the
        // selected look can then be compared side by side.
        rivals->select(1);
        const auto rules = std::make_shared<ReadingText>();
        rules->setChapters(
            {{"进阶", "消耗两种材料和金币，提升装备的品质。进阶必定成功，强化等级保持不变。"},
             {"强化", "消耗材料和金币，让装备的强化等级提升一级。等级越高，成功率越低。"},
             {"祝福值", "强化失败时装备不会损坏，祝福值还会增加。祝福值越高，就离成功越近。"}});
        // Twelve sentences of more than sixty characters each, to see how a narrow ReadingText
        // deals with far more than fits at full size. The short greeting beside it shows the
        // opposite case.
        std::string longText;
        for (int i = 1; i <= 12; ++i)
            longText +=
                "Phần thưởng mùa giải đã được gửi qua thư, hãy nhận trước ngày " + std::to_string(i) + ". ";
        // Two steppers of different widths stand below the lists, one set to 20 and one as it
        // begins, so its buttons can be seen both inside the range and at its lower end.
        return makePage(
            "控件", {
                        panel(40, 90, 860, 400, {Part<List>(stats).at(30, 30).sized(800, 340)}),
                        panel(40, 510, 860, 400, {Part<List>(rivals).at(30, 30).sized(800, 340)}),
                        part<CountStepper>().at(40, 950).sized(540, 84).set(&CountStepper::setCount, 20),
                        part<CountStepper>().at(640, 950).sized(440, 84),
                        panel(940, 90, 940, 400, {Part<ReadingText>(rules).at(40, 30).sized(860, 340)}),
                        panel(940, 510, 460, 400, {part<ReadingText>(longText).at(30, 30).sized(400, 340)}),
                        panel(1420, 510, 460, 400,
                              {part<ReadingText>("欢迎来到科尔文海尔！")
                                   .at(30, 30)
                                   .sized(400, 340)
                                   .set(&ReadingText::setAlign, TextAlign::CENTRE)
                                   .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE)}),
                    });
    });
}

TEST_F(Gallery, Marks) {
    shoot("marks", [] {
        // Made inside the builder, so each width has its own group and the tabs of one stage can't
        // deselect those of the other.
        const auto kinds = std::make_shared<RadioGroup>();
        const auto tab = [&](const char* text, double y) {
            // The group is set here, before the caller selects a tab, so the selection is already
            // made as a member of the group.
            return part<C2DRadioButton>(TabSide, text).at(40, y).set(&RadioButton::setGroup, kinds);
        };
        // Tabs follow each other at steps of 124. The dot is a child of the button, so its place
        // counts from the button's corner, and the -10 lets it stick out at the top. It is
        // switched visible by hand, as no game data stands behind this page.
        const auto page = makePage("标记", {
                                               tab("步步高升", 100).set(&RadioButton::setSelected, true),
                                               tab("等级榜", 224),
                                               tab("Bảng chặng đường", 348),
                                               part<C2DButton>(Btn_2_5).at(60, 500).with(
                                                   {part<RedDot>().at(60, -10).set(&Node::setVisible, true)}),
                                               part<TitleRibbon>("VICTORY").at(400, 60),
                                               part<TitleRibbon>("胜利").at(1020, 230),
                                           });
        return page;
    });
}

/// An item on the ground of its quality, with how many there are.
Part<Node> item(const std::string& file, int quality, const std::string& count, double x, double y) {
    // Ground and border come in matching pairs by quality: 3 gives itemGround3.png and
    // itemBorder3.png. The callers here use 0 to 4.
    const std::string number = std::to_string(quality) + ".png";
    // Drawn from the bottom up: ground, item, border, then the count, whose dark outline keeps it
    // readable on any picture.
    return part<Node>().at(x, y).sized(140, 140).with({
        part<C2DImage>(ui("bag/itemGround" + number)).filling(),
        part<C2DImage>("res/zh_CN/icon/item/" + file).filling(),
        part<C2DImage>(ui("bag/itemBorder" + number)).filling(),
        part<NumLabel>(count).anchored({.right = 14, .bottom = 8}).set(&Label::setOutline, 0x04101a, 3),
    });
}

Part<Node> member(const std::string& rank, const std::string& name, const std::string& state, int stars,
                  bool isSelected, double y) {
    // Three stars are drawn whatever the number, full ones first: with 2 they are full, full and
    // empty. A number above 3 looks like 3.
    const auto starRow = std::make_shared<Row>(8);
    for (int i = 0; i < 3; ++i)
        starRow->add(part<C2DImage>(ui(i < stars ? "public/star_full.png" : "public/star_empty.png"))
                         .sized(44, 47)
                         .node());
    // Selection is no more than another background picture here; nothing reacts to a touch on the
    // row itself. Three members or more would need a higher window, since a row takes 96 and the
    // two below are 108 apart.
    return part<Node>().at(66, y).sized(858, 96).with({
        part<C2DImage>(ui(isSelected ? "public/row_selected.png" : "public/row.png")).filling(),
        part<C2DImage>("res/zh_CN/gui_summer/military/" + rank)
            .anchored({.left = 32, .centreY = 0})
            .sized(76, 76),
        part<TextLabel>(name)
            .at(134, 10)
            .set(&Label::setFontSize, 32)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        part<Label>(state).at(134, 54).set(&Label::setFontSize, 24).set(&Label::setColour, 0xa9c6d8),
        Part<Row>(starRow).anchored({.left = 400, .centreY = 0}),
        part<C2DButton>(Btn_180_75_blue, "查看").anchored({.right = 14, .centreY = 0}),
    });
}

TEST_F(Gallery, Windows) {
    shoot("windows", [] {
        const auto items = std::make_shared<Node>();
        // The loop below takes the fields apart by position, so their order here, the order in
        // each entry and the names in the loop must change together.
        const struct {
            const char *file, *count;
            int quality;
        } ITEMS[] = {{"barrel.png", "12", 0},   {"engine.png", "3", 1},   {"plate.png", "48", 2},
                     {"sight.png", "5", 3},     {"belt.png", "1", 4},     {"pack_big.png", "9", 4},
                     {"exp_3.png", "320", 2},   {"track.png", "16", 1},   {"tank_fox.png", "24", 3},
                     {"plan_owl.png", "60", 2}, {"gold.png", "5000", 0},  {"coat.png", "1", 3},
                     {"watch.png", "2", 4},     {"cloth_3.png", "77", 1}, {"core.png", "8", 3},
                     {"bolt.png", "999", 0}};
        int index = 0;
        for (const auto& [file, count, quality] : ITEMS) {
            // Eight to a row, 158 apart, which leaves 18 between items of 140. The division is in
            // whole numbers: index 9 is column 1 of row 1, at 224 and 358. The last column ends at
            // 1312, inside the inset that reaches to 1360.
            items->add(item(file, quality, count, 66 + index % 8 * 158, 200 + index / 8 * 158).node());
            ++index;
        }
        const auto selected = std::make_shared<C2DRadioButton>(RadioButtonNoDotSkin, "道具");
        // No group is set for these three tabs, so the first is selected by hand and the other two
        // are simply left off.
        selected->setSelected(true);
        // Later windows are drawn over earlier ones, and the member list covers the lower right
        // part of the warehouse. Bars and labels aren't connected: 86/120 is about 0.717, and the
        // bar beside it is set to 0.71 separately.
        return makePage("",
                        {
                            part<Node>().at(40, 130).sized(1400, 700).with({
                                part<DialogBackground>(dialog3).filling(),
                                part<DialogTitle>("物资仓库"),
                                part<C2DButton>(BtnClose).anchored(CLOSE_CORNER),
                                Part<C2DRadioButton>(selected).at(50, 96),
                                part<C2DRadioButton>(RadioButtonNoDotSkin, "装备").at(306, 96),
                                part<C2DRadioButton>(RadioButtonNoDotSkin, "图纸").at(562, 96),
                                part<TextLabel>("容量 128 / 200")
                                    .anchored({.right = 60, .top = 128})
                                    .set(&Label::setFontSize, 26)
                                    .set(&Label::setBold, false)
                                    .set(&Label::setColour, 0x8fb0c4),
                                part<C2DImage>(ui("public/inset.png")).at(40, 182).sized(1320, 470),
                                items,
                            }),
                            part<Node>().at(46, 850).sized(820, 210).with({
                                part<C2DImage>(ui("public/card.png")).filling(),
                                part<TextLabel>("正在装填弹药")
                                    .at(32, 24)
                                    .set(&Label::setFontSize, 30)
                                    .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
                                part<NumLabel>("72%")
                                    .anchored({.right = 32, .top = 24})
                                    .set(&Label::setFontSize, 32)
                                    .set(&Label::setColour, 0xffd24c),
                                part<StatusBar>(StatusBar::Kind::GOLD)
                                    .at(28, 74)
                                    .sized(764, 48)
                                    .set(&ProgressBar::setValue, 0.72),
                                part<C2DImage>(ui("icon/i0_power.png")).at(28, 134).sized(64, 64),
                                part<StatusBar>(StatusBar::Kind::GREEN)
                                    .at(110, 148)
                                    .sized(420, 38)
                                    .set(&ProgressBar::setValue, 0.71),
                                part<NumLabel>("86/120").at(554, 150).set(&Label::setFontSize, 30),
                            }),
                            part<Node>().at(900, 540).sized(990, 520).with({
                                part<DialogBackground>(dialog3).filling(),
                                part<DialogTitle>("军团成员"),
                                part<C2DButton>(BtnClose_2).anchored({.right = -20, .top = -20}),
                                member("mil_18.png", "北风", "31 级 · 在线", 3, true, 86),
                                member("mil_09.png", "老橡树", "28 级 · 3 小时前", 2, false, 194),
                                part<C2DButton>(Btn_2_6, "取消").anchored({.bottom = 56, .centreX = -170}),
                                part<C2DButton>(Btn_2_2, "邀请").anchored({.bottom = 56, .centreX = 170}),
                            }),
                        });
    });
}

// Doesn't use shoot(), because the boxes are opened by messages and closed by taps, which a page
// builder can't do. Several pictures come from one stage, so each box is closed before the next is
// asked for.
TEST_F(Gallery, Boxes) {
    dressMessageBoxes();
    for (const int width : {1920, 960}) {
        const std::string size = width == 1920 ? "" : "-small";
        // The boxes are not scaled by the test as the other pages are, so the game's own stage
        // size is set to each width. Only the background picture gets a factor.
        Define::setStageSize(width, width * 9 / 16);
        Drive drive(width, width * 9 / 16);
        const auto root = std::make_shared<Node>();
        root->add(part<C2DImage>(ui("login/background.png")).scaled(width / 1920.0).node());
        drive.stage()->add(root);
        // Must exist before the first message is sent, and stays for the whole round, as the
        // messages below are answered by the boxes it puts on `root`.
        CommonBoxes boxes(*root);

        Send::sendMessage(MsgType::MESSAGE_BOX, GameText::TIP_15);
        drive.step(500);
        drive.picture("theme-message-box" + size);
        drive.tap("btnClose");
        // Without this check a box that stayed open would be photographed again under the next
        // name.
        ASSERT_FALSE(drive.shows("btnClose"));

        // Forty notices in one text, far more than the box can show at once, so that it has to
        // scroll.
        std::string notice;
        for (int day = 1; day <= 40; ++day)
            notice +=
                std::to_string(day) + "日凌晨2点到6点，服务器停机维护，请提前下线。补偿将通过邮件发放。";
        Send::sendMessage(MsgType::MESSAGE_BOX, notice);
        drive.step(500);
        // The text is pulled up by three hundredths of the width, 57.6 at 1920 and 28.8 at 960, so
        // both pictures show it at the same relative place, already moved from its start.
        drive.drag({width / 2.0, width * 0.28}, {width / 2.0, width * 0.25});
        drive.picture("theme-message-box-long" + size);
        drive.tap("btnClose");

        // The callback writes to this variable by reference, so it has to outlive the box. Its new
        // value proves that the tap on the confirm button ran the callback.
        std::string answer;
        Send::sendMessage(MsgType::SHOW_ASK_BOX,
                          CallBackMessageStruct{"是否花费50钻石购买10点技能点？\n(今日已购买2次)",
                                                [&] { answer = "yes"; }});
        drive.step(500);
        drive.picture("theme-ask-box" + size);
        drive.tap("btnConfirm");
        ASSERT_EQ(answer, "yes");

        Send::sendMessage(MsgType::SHOW_ASK_BOX,
                          CallBackMessageStruct{"Bạn có muốn dùng 50 kim cương để mua 10 điểm kỹ năng không? "
                                                "(Hôm nay đã mua 2 lần)"});
        // The captions are replaced on the finished box, so the words are seen in the buttons
        // without changing the language of the whole game.
        drive.find<C2DButton>("btnConfirm")->caption()->setText("Xác nhận");
        drive.find<C2DButton>("btnCancel")->caption()->setText("Hủy");
        // Pressed and not released: the picture shows the button held down, no answer is given,
        // and the box is still open when the round ends.
        drive.press(Drive::middleOf(*drive.find("btnConfirm")));
        drive.step(500);
        drive.picture("theme-ask-box-vietnamese" + size);
    }
}

TEST_F(Gallery, Window) {
    // A table with one row, for level 27, the same level the character gets below. The two numbers
    // must agree, or there is no maximum of 120 to go with the 86.
    loadRows<CharLevelData>("<r><nLevel>27</nLevel><nThewMax>120</nThewMax></r>");
    CharModel& character = CharModel::getInstance();
    character.level = 27;
    character.curThew = 86;
    // These values sit in the shared character model, so they are set once and serve both widths.
    character.setCurrency({.m_iCash = 2360, .m_iGolden = 128500});

    for (const int width : {1920, 960}) {
        Drive drive(width, width * 9 / 16);
        // The frame is used without the code that fills it in the game, so the test chooses the
        // tab, the goods, the selected row and the price by itself.
        const auto window = std::make_shared<SellFrame>();
        window->btnItem->setSelected(true);
        window->lstGoods->setItems<Goods>({{"金币", "icon/i0_gold.png", 1200},
                                           {"体力", "icon/i0_power.png", 60},
                                           {"远征币", "icon/i0_expedition.png", 88000},
                                           {"竞技勋章", "icon/i0_challenge.png", 15},
                                           {"钻石", "icon/i0_diamond2.png", 15}});
        // Selects the second entry, so that one row differs from its neighbours. The price is
        // written as plain text and has nothing to do with that choice.
        window->lstGoods->select(1);
        window->frmPrice->lblPrice->setText("128500");
        // Kept in a variable because the proxy and the press below need it after it has been put
        // on the stage.
        const auto bar = std::make_shared<TopFunctionsFrame>();
        // The scale is on the outer node, so all positions inside remain those of a 1920 page: the
        // window at 430, 200 appears at 215, 100 on the small stage.
        drive.stage()->add(part<Node>()
                               .scaled(width / 1920.0)
                               .with({
                                   part<C2DImage>(ui("login/background.png")),
                                   Part<SellFrame>(window).at(430, 200),
                                   bar,
                                   part<C2DButton>(ButtonSkin_back),
                               })
                               .node());
        // Connects the bar with the character's numbers set above, and must live until the picture
        // has been taken.
        TopMenuProxy proxy(bar);
        // Held down for the half second that follows and never released, so the picture shows what
        // the bar does while a finger rests on that number.
        drive.press(Drive::middleOf(*bar->frmThew->lblNum));
        drive.step(500);
        drive.picture(width == 1920 ? "theme-window" : "theme-window-small");
    }
}

}  // namespace
}  // namespace kv
