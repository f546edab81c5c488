/*
 * Builds one layout of 1920 by 1080 from functions that each make the content of a card, scales it
 * to the width under test, lets it run and saves a picture. The looks are left to the eye; the
 * program itself checks that nothing was logged. So the log sink and the picture folders have to
 * be set before the screen is made, since building it already names pictures and loads animations.
 * Skins, rows and fields are defined first and put together at the end by GalleryScreen.
 */
#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/display/Button.h"
#include "platform/display/List.h"
#include "platform/display/ProgressBar.h"
#include "platform/display/Shapes.h"
#include "platform/display/TextArea.h"
#include "platform/display/TextInput.h"
#include "platform/motion/Clip.h"
#include "platform/motion/Skeleton.h"
#include "support/Drive.h"

// One screen that shows every control in every state, texts in both languages, every filter, a clip and a
// skeleton. Look at build/shots/gallery-1920.png and gallery-960.png after a change of the display.

namespace kv {
namespace {

constexpr Colour CREAM = 0xfff1d9, TEAL = 0x7fdcf0, GOLD = 0xffcf4a, QUIET = 0x9fc0cc;

/// Mixes a picture with its grey one, brighter or darker, and adds an offset.
constexpr ColourMatrix tone(float colourful, float brightness = 1, float offset = 0) {
    // The three weights add up to 1, so with the part that stays colourful each row adds up to the
    // brightness. For tone(0.2f, 0.75f) that is 0.185 + 0.366 + 0.049 + 0.15 = 0.75: a grey pixel
    // gets darker but takes on no tint.
    const float r = 0.3086f * (1 - colourful) * brightness, g = 0.6094f * (1 - colourful) * brightness,
                b = 0.082f * (1 - colourful) * brightness, own = colourful * brightness;
    // Four rows of five: the shares of red, green, blue and alpha, then the offset. The last row
    // passes alpha on unchanged, so edges keep their softness.
    return {r + own, g, b, 0, offset, r, g + own, b, 0, offset, r, g, b + own, 0, offset, 0, 0, 0, 1, 0};
}

// Turns "public/inset" into "UI/ui_1920x1080/public/inset.png". Pictures from other folders, such
// as the portraits, are given with their whole path instead.
std::string ui(const std::string& name) {
    return "UI/ui_1920x1080/" + name + ".png";
}

std::shared_ptr<Label> label(const std::string& text, const TextStyle& style) {
    auto made = std::make_shared<Label>(text);
    made->setStyle(style);
    return made;
}

std::shared_ptr<Label> text(const std::string& words, double size, Colour colour = CREAM) {
    return label(words, {.size = size, .colour = colour});
}

// ---- buttons

/// A face with a caption: it shines, sinks or turns grey.
struct FaceSkin : ButtonSkin {
    std::shared_ptr<Label> caption;

    FaceSkin(const std::string& name, const std::string& words, Colour outline)
        : caption(label(
              words,
              {.size = 40, .bold = true, .lowerColour = CREAM, .outline = outline, .outlineWidth = 4})) {
        // The face goes in first, so that the caption lies on top of it.
        add(std::make_shared<Picture>(ui(name)));
        add(caption);
    }
    void showState(ButtonState state, bool) override {
        // The caption sits 6 above the middle and comes down to 3 above it while pressed, which
        // makes the face seem to sink.
        caption->setAnchors({.centreX = 0, .centreY = state == ButtonState::DOWN ? -3.0 : -6.0});
        switch (state) {
            // Each case hands over a whole list of filters, so nothing of the state before
            // remains; the empty one brings the plain picture back.
            case ButtonState::UP: return setFilters({});
            case ButtonState::OVER: return setFilters({tone(1, 1.15f)});
            case ButtonState::DOWN: return setFilters({tone(1, 0.75f)});
            case ButtonState::DISABLED: return setFilters({tone(0.2f, 0.75f)});
        }
    }
};

/// A picture with a mark that lies on it while the toggle is selected, and a text beside it.
struct MarkSkin : ButtonSkin {
    // Held here as well as in the tree, because showState has to show and hide it later.
    std::shared_ptr<Picture> mark;

    MarkSkin(const std::string& place, const std::string& markName, const std::string& words)
        : mark(std::make_shared<Picture>(ui(markName))) {
        // The inner node lays the mark over its place, while the row sets the text beside both.
        add(part<Row>(12.0)
                .with({part<Node>().with({part<Picture>(ui(place)), mark}), text(words, 26)})
                .node());
    }
    void showState(ButtonState state, bool isSelected) override {
        mark->setVisible(isSelected);
        // Only the disabled state looks different; pointing and pressing leave this skin as it is.
        setFilters(state == ButtonState::DISABLED ? Filters{tone(0.2f, 0.6f)} : Filters{});
    }
};

AnyPart buttons() {
    struct Look {
        const char *name, *words;
        Colour outline;
    };
    const auto rows = std::make_shared<Column>(10);
    for (const Look& look :
         {Look{"public/Btn_2_2", "领取奖励", 0x5f2c00}, Look{"public/Btn_2_4", "开始战斗", 0x123f03},
          Look{"public/Btn_2_6", "返回基地", 0x07294d}}) {
        const auto row = std::make_shared<Row>(12);
        for (const auto state :
             {ButtonState::UP, ButtonState::OVER, ButtonState::DOWN, ButtonState::DISABLED}) {
            const auto button = std::make_shared<Button>();
            button->setSkin(std::make_shared<FaceSkin>(look.name, look.words, look.outline));
            button->setEnabled(state != ButtonState::DISABLED);
            // No pointer touches this screen, so the skin is told its state directly; otherwise
            // the pointed and pressed looks would never be in the picture. It lasts only until the
            // button shows its skin another state.
            button->skin()->showState(state, false);
            row->add(button);
        }
        rows->add(row);
    }
    return rows;
}

// Used with Toggle and RadioButton, which both take a skin and a selection. The three names go to
// MarkSkin: the picture beneath, the mark on it and the words beside it.
template <class T>
std::shared_ptr<T> toggle(const char* place, const char* mark, const char* words, bool isSelected) {
    const auto made = std::make_shared<T>();
    made->setSkin(std::make_shared<MarkSkin>(place, mark, words));
    made->setSelected(isSelected);
    return made;
}

AnyPart toggles() {
    const auto check = [](const char* words, bool isSelected) {
        return toggle<Toggle>("public/check_off", "public/check_on", words, isSelected);
    };
    const auto slide = [](const char* words, bool isSelected) {
        return toggle<Toggle>("public/switch2_2", "public/switch2_1", words, isSelected);
    };
    // These radio buttons join no group, so what is selected comes from the flags alone, and two
    // that are both set would both show their mark.
    const auto radio = [](const char* words, bool isSelected) {
        return toggle<RadioButton>("public/radio1_1", "public/radio1_2", words, isSelected);
    };
    const auto locked = check("已锁定", true);
    locked->setEnabled(false);
    return part<Row>(24.0, Row::Align::START)
        .with({
            part<Column>(8.0).with({check("自动拾取", true), check("好友邀请", false), locked}),
            part<Column>(8.0).with({
                slide("音乐", true),
                slide("音效", false),
                part<Row>(24.0).high(64).with({radio("高", true), radio("低", false)}),
            }),
        });
}

AnyPart tabs() {
    const auto row = std::make_shared<Row>(6);
    for (const auto& [words, isSelected] : {std::pair{"控件", true}, {"战斗", false}, {"商店", false}}) {
        const auto tab = toggle<RadioButton>("public/tab1_1_1", "public/tab1_1_2", "", isSelected);
        // MarkSkin would put its words beside the picture, so the caption of a tab is made here
        // and added to the tab itself, where it lies over the picture.
        const auto caption = label(words, {.size = 32,
                                           .bold = true,
                                           .colour = isSelected ? Colour(0xffffff) : QUIET,
                                           .outline = 0x07294d,
                                           .outlineWidth = 3});
        caption->setAnchors({.centreX = -6, .centreY = 2});
        tab->add(caption);
        row->add(tab);
    }
    return row;
}

// ---- the other cards

AnyPart texts() {
    const auto wrapped = [](const char* markup, TextAlign align) {
        const auto made = label("", {.size = 24, .colour = CREAM, .align = align, .lineGap = 4});
        made->setMarkup(markup);
        made->setWrapping(true);
        // The card is 644 wide and its content starts 28 from the left, which leaves 588 between
        // equal margins; 576 fits into that.
        made->setWidth(576);
        return made;
    };
    // Thirty characters of size 24 need about 720, well over the width of 576, so there is
    // something to cut. A shorter text would no longer show the ellipsis.
    const auto cut = text("这行文字太长，放不下，所以在结尾处省略：一二三四五六七八九十", 24, QUIET);
    cut->setWidth(576);
    cut->setEllipsis(true);
    return part<Column>(12.0).with({
        label("钢铁洪流，即刻出击！",
              {.size = 44, .bold = true, .lowerColour = GOLD, .outline = 0x5f2c00, .outlineWidth = 4}),
        label("Xe tăng đã sẵn sàng!",
              {.size = 36, .bold = true, .colour = CREAM, .outline = 0x07294d, .outlineWidth = 3}),
        wrapped("战斗胜利，获得 <font color=\"#ffcf4a\">1,250</font> 金币和 <font color=\"#6ff0ff\">3</font> "
                "颗钻石。<br>指挥官，下一场战斗已经准备好了。",
                TextAlign::LEFT),
        wrapped("Chỉ huy nhận được <font color=\"#ffcf4a\">1.250</font> đồng vàng và có thể nâng cấp xe tăng "
                "trong nhà chứa.",
                TextAlign::LEFT),
        cut,
    });
}

std::shared_ptr<Picture> portrait() {
    auto made = std::make_shared<Picture>(std::string("char/header/woman.png"));
    made->setSize(116, 116);
    return made;
}

/// A portrait with a badge on it, after a change that tells the words beneath it.
AnyPart changed(const char* words, const std::function<void(Node&)>& change) {
    // Portrait and badge share one group, so a filter or an alpha applies to both together. The
    // words lie outside it and stay readable whatever the change does.
    const auto group = std::make_shared<Node>();
    group->setSize(116, 116);
    group->setPosition(32, 0);
    group->add(portrait());
    const auto badge = std::make_shared<Picture>(std::string("gui_summer/level/level012s.png"));
    badge->setPosition(70, 60);
    group->add(badge);
    // Comes last, because a change may replace the position set above or reach for a child: index
    // 1 is the badge.
    change(*group);
    // The width is 32 + 116 + 32, which centres the group. Ten of these side by side take 1800 of
    // the 1824 that the card has between its margins.
    return part<Node>().sized(180, 156).with({group, part<Label>(words)
                                                         .anchored({.top = 126, .centreX = 0})
                                                         .set(&Label::setFontSize, 22)
                                                         .set(&Label::setColour, QUIET)});
}

AnyPart effects() {
    const auto with = [](const char* words, const Filter& filter) {
        // The filter is captured by reference, which holds because changed() calls the function
        // before it returns and doesn't keep it.
        return changed(words, [&](Node& group) { group.setFilters({filter}); });
    };
    return part<Row>(0.0).with({
        changed("原图", [](Node&) {}),
        with("灰度", tone(0)),
        with("淡彩", tone(0.35f)),
        with("提亮", tone(1, 1, 60)),
        with("外发光", Glow{Colour(0xff9600, 0.9), 20, 20, 2}),
        with("阴影", Shadow{Colour(0x000000, 0.8), 10, 45, 8, 8, 1}),
        changed("叠加", [](Node& group) { group.children()[1]->setBlend(Blend::ADD); }),
        changed("半透明", [](Node& group) { group.setAlpha(0.5); }),
        changed("裁剪",
                [](Node& group) {
                    // Cuts 20 off the top, 20 off the bottom (116 - 96) and 16 off the right, so
                    // three straight edges can be seen.
                    group.setClip(Rect{0, 20, 100, 76});
                }),
        changed("旋转",
                [](Node& group) {
                    // Turns and shrinks around the middle of the 116 wide group. With the pivot
                    // there, the position says where the middle goes: 32 + 58 = 90 and 0 + 58 =
                    // 58, so the group stays centred over its words.
                    group.setPivot({58, 58});
                    group.setPosition(90, 58);
                    group.setScale(0.9);
                    group.setRotation(-12);
                }),
    });
}

AnyPart bars() {
    const auto column = std::make_shared<Column>(12);
    for (const auto& [name, value] :
         {std::pair{"gold", 1.0}, {"green", 0.7}, {"blue", 0.45}, {"violet", 0.12}}) {
        const auto bar = std::make_shared<ProgressBar>();
        bar->setPictures(loadTexture(ui("public/bar_frame")),
                         loadTexture(ui(std::string("public/bar_") + name)), 5);
        // 154 is the card's width of 210 less 28 on both sides. Four bars of 40 with three gaps of
        // 12 take 196 of the 228 below the title's space.
        bar->setSize(154, 40);
        bar->setValue(value);
        column->add(bar);
    }
    return column;
}

template <class T>
std::shared_ptr<T> field(double height, const char* words, const char* prompt) {
    const auto made = std::make_shared<T>();
    const auto back = std::make_shared<Picture>(ui("public/inset"));
    // Tied to all four edges, the back follows the field, so it may be added before the size is
    // set.
    back->setAnchors({.left = 0, .right = 0, .top = 0, .bottom = 0});
    // Index 0 puts it beneath what the field already holds; added at the end it would cover the
    // text.
    made->addAt(back, 0);
    // Two fields of 227 with a gap of 14 make 468, the card's 524 less its two margins of 28.
    made->setSize(227, height);
    made->setFontSize(24);
    made->setColour(CREAM);
    made->setPromptColour(QUIET);
    made->setMargins(18, 8);
    made->setText(words);
    made->setPrompt(prompt);
    return made;
}

struct Commander {
    std::string picture, name, level;
};

struct CommanderRow : RowOf<Commander> {
    std::shared_ptr<Picture> imgBack, imgHead;
    std::shared_ptr<Label> lblName, lblLevel;

    CommanderRow() : RowOf(326, 76) {
        // NAMED ties a part to its member, so show() and selectionChanged() can reach it. The head
        // is 60 high and starts at 8, which centres it in the 76 of the row.
        build({
            part<Picture>().as(NAMED(imgBack)).filling(),
            part<Picture>().as(NAMED(imgHead)).at(26, 8).sized(60, 60),
            part<Label>()
                .as(NAMED(lblName))
                .anchored({.left = 100, .centreY = 0})
                .set(&Label::setFontSize, 26),
            part<Label>()
                .as(NAMED(lblLevel))
                .anchored({.right = 24, .centreY = 0})
                .set(&Label::setFontSize, 22)
                .set(&Label::setColour, GOLD),
        });
    }
    // Sets everything that depends on the item, because a row that scrolls out of sight is used
    // again for another item and would keep what is left out here.
    void show(const Commander& item) override {
        imgHead->setSource("char/header/" + item.picture + ".png");
        lblName->setText(item.name);
        lblLevel->setText(item.level);
    }
    void selectionChanged() override {
        // The back gets its picture here alone, neither from build() nor from show(), so a row has
        // none until this has been called.
        imgBack->setSource(ui(isSelected() ? "public/row_selected" : "public/row"));
    }
};

std::shared_ptr<List> list() {
    const auto made = std::make_shared<List>();
    made->setSize(326, 200);
    // Rows start at 0, 82 and 164, so the third is cut off at 200, which shows both the clipping
    // and that there is more to scroll to.
    made->setGap(6);
    made->setRow<CommanderRow>();
    made->setItems(std::vector<Commander>{{"man", "雷霆", "12 级"},
                                          {"woman", "Hồng Vân", "11 级"},
                                          {"screw", "扳手", "9 级"},
                                          {"oak", "老橡树", "25 级"},
                                          {"rival", "红狐", "30 级"}});
    // One row is selected so that both of the row's backs are in the picture.
    made->select(1);
    return made;
}

/// A panel with a title.
AnyPart card(const std::string& title, const Rect& place, const AnyPart& content) {
    // Places the content below the title and overrides any position it had. Content that needs an
    // offset of its own must carry it on a child, as the animations do.
    content.node()->setPosition(28, 62);
    return part<Node>()
        .at(place.x, place.y)
        .sized(place.width, place.height)
        .with({
            part<Picture>(ui("public/card")).filling(),
            part<Label>(title)
                .at(28, 15)
                .set(&Label::setFontSize, 24)
                .set(&Label::setBold, true)
                .set(&Label::setColour, TEAL),
            content,
        });
}

// The number is tied to the right, so a longer one grows to the left, towards the icon.
AnyPart amount(const char* icon, const char* number) {
    const TextStyle style{.font = "KV_Xolonium", .size = 34, .colour = CREAM};
    return part<Node>().with({
        part<Picture>(ui("public/labelbg1")),
        part<Picture>(ui(std::string("icon/") + icon)),
        part<Label>(number).anchored({.right = 40, .centreY = 0}).set(&Label::setStyle, style),
    });
}

struct GalleryScreen : Layout {
    // Members are made before the constructor's body runs, so build() can use them. They are kept
    // because the constructor or the test still has to reach them afterwards.
    std::shared_ptr<TextInput> txtName = field<TextInput>(60, "铁甲先锋", "");
    std::shared_ptr<List> lstCommanders = list();
    std::shared_ptr<Clip> mcStar = std::make_shared<Clip>(Animation::load("anim/ui/pveResultStar.anim"));
    std::shared_ptr<Skeleton> aim = std::make_shared<Skeleton>(Animation::load("tank/aim.anim"));

    GalleryScreen() : Layout(1920, 1080) {
        const auto secret = field<TextInput>(60, "secret", "");
        secret->setPassword(true);
        // Places are in units of the 1920 wide layout. Cards keep 20 from the left and right, 16
        // between columns and 10 between rows: 20 + 1220 + 16 = 1256, and 1256 + 644 = 1900.
        // Whoever widens one card has to move its neighbours. The background comes first because
        // later parts lie over earlier ones.
        build({
            part<Box>(Colour(0x10242f)).filling(),
            part<Picture>(ui("main/m0_0")),
            part<Label>("控件总览")
                .at(36, 20)
                .set(&Label::setStyle, TextStyle{.size = 44,
                                                 .bold = true,
                                                 .lowerColour = GOLD,
                                                 .outline = 0x0a1a24,
                                                 .outlineWidth = 3}),
            part<Node>().at(290, 6).with({tabs()}),
            part<Row>(8.0).at(1078, 8).with({amount("i0_gold", "128,450"), amount("i0_diamond2", "3,260")}),
            card("按钮：常态、指向、按下、停用", {20, 108, 1220, 416}, buttons()),
            card("文字", {1256, 108, 644, 416}, texts()),
            card("滤镜与绘制", {20, 534, 1880, 230}, effects()),
            card("选择", {20, 774, 480, 290}, toggles()),
            card("进度", {516, 774, 210, 290}, bars()),
            card("输入", {742, 774, 524, 290},
                 part<Row>(14.0).with({
                     part<Column>(8.0).with({txtName, secret, field<TextInput>(60, "", "请输入名字")}),
                     field<TextArea>(196,
                                     "今天的任务：\n1. 赢得三场战斗\n2. Nâng cấp xe tăng\n3. "
                                     "邀请一位好友\n4. 领取每日奖励",
                                     ""),
                 })),
            card("列表", {1282, 774, 382, 290}, lstCommanders),
            card("动画", {1680, 774, 220, 290}, part<Node>().with({mcStar, aim})),
        });
        mcStar->setScale(0.55);
        // Counted from the content of the card, not from the screen; the negative y lifts the star
        // towards the title.
        mcStar->setPosition(22, -20);
        aim->setScale(0.55);
        aim->setPosition(82, 148);
    }
};

class Gallery : public testing::TestWithParam<int> {};

TEST_P(Gallery, ShowsEverything) {
    std::string log;
    // The sink writes into a local string, so the one before has to be back in place before this
    // test returns.
    const LogSink before = setLogSink([&](std::string_view line) { log += line; });
    setPictureFolders({KV_SOURCE_DIR "/build/app/res/zh_CN"});
    const int width = GetParam();
    // Keeps the shape of the layout: 1920 gives 1080 and 960 gives 540, both without a remainder.
    Drive drive(width, width * 9 / 16);
    const auto screen = std::make_shared<GalleryScreen>();
    // Divided as a double: 960 gives 0.5, where whole numbers would give 0 and an empty picture.
    screen->setScale(width / 1920.0);
    drive.stage()->add(screen);
    // Shows one field with its text selected and the focus on it, beside others without. The focus
    // is given once the screen is on the stage.
    screen->txtName->selectAll();
    drive.stage()->setFocus(screen->txtName);
    // Puts the star at the end of its animation, while the aim below keeps playing until the
    // picture is taken.
    screen->mcStar->showFrame(screen->mcStar->totalFrames());
    screen->aim->play(true);
    drive.step(300);
    // The width is part of the name, so the two sizes don't overwrite each other's picture.
    drive.picture("gallery-" + std::to_string(width));
    setLogSink(before);
    EXPECT_EQ(log, "");  // about a missing picture, for example
}

// One size draws the layout as it is, the other at half its size, where small texts and thin
// outlines suffer first.
INSTANTIATE_TEST_SUITE_P(Sizes, Gallery, testing::Values(1920, 960));

}  // namespace
}  // namespace kv
