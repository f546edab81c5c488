/*
 * Checks how labels read markup, break and measure their lines, shrink or shorten text and paint
 * it. Most tests set up a bare Label and ask it for its size or for lines(), which give caret
 * places and the rectangle covered by ink, so they need no stage. The others put the label on the
 * stage of a Drive and look at the picture it takes, by counting pixels of an exact colour or by
 * comparing whole pictures. Expected numbers mostly follow from the font size: a Chinese character
 * is as wide as the font size and a line is 1.2 times as high.
 */
#include <gtest/gtest.h>

#include "platform/base/Utf8.h"
#include "platform/display/Label.h"
#include "platform/display/Layout.h"
#include "support/Drive.h"

namespace kv {
namespace {

/// How many pixels of a picture have exactly this colour.
int countOf(const Pixels& pixels, Colour colour, Rect in = {0, 0, 1e6, 1e6}) {
    int count = 0;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            // Four bytes a pixel, rows without gaps, in the order red, green, blue; the fourth
            // byte is not looked at. The index is widened before it is multiplied, so a large
            // picture does not overflow an int.
            const u8* pixel = pixels.data.data() + (std::ptrdiff_t(y) * pixels.width + x) * 4;
            const Colour here{u32(pixel[0]) << 16 | u32(pixel[1]) << 8 | pixel[2]};
            // The comparison is exact, so pixels blended at the edge of a letter count for neither
            // colour. A pixel belongs to the area if its upper left corner does.
            count += here == colour && in.contains({double(x), double(y)});
        }
    return count;
}

TEST(Markup, ReadsColoursAndBreaksAndLeavesEverythingElseInTheText) {
    const Colour red{0xff0000}, blue{0x0033ff};
    // The ranges are byte offsets into the text that is left once the tags are gone: 红 takes three
    // bytes, hence 0 to 3. A tag inside another splits the outer range, so "abcd" has b red, c
    // blue and d red again. A tag that is not closed holds to the end, while a colour that cannot
    // be read or a tag without its bracket remains as text.
    const struct {
        std::string markup;
        ColouredText read;
    } cases[] = {
        {"<font color=\"#FF0000\">红</font>方", {"红方", {{0, 3, red}}}},
        {"a<font color='#ff0000'>b<FONT COLOR=\"#0033ff\">c</font>d</font>",
         {"abcd", {{1, 2, red}, {2, 3, blue}, {3, 4, red}}}},
        {"<br><br> 解锁<br/>&lt;br&gt; &amp;", {"\n\n 解锁\n<br> &", {}}},
        {"R&D <ace> a < b > c </font> &x; <3", {"R&D <ace> a < b > c </font> &x; <3", {}}},
        {"<font color=\"#ff0000\">never closed", {"never closed", {{0, 12, red}}}},
        {"<font color=\"red\">x <font color=\"#ff0000\"",
         {"<font color=\"red\">x <font color=\"#ff0000\"", {}}},
        {"&", {"&", {}}},
        {"<", {"<", {}}},
    };
    for (const auto& [markup, read] : cases)
        EXPECT_EQ(readMarkup(markup), read) << markup;
}

TEST(Label, LeavesNoWordAloneInTheLastOfAFewLines) {
    constexpr double WIDTH = 400;
    // Gives the caret behind the last byte, so x tells how wide the last line is and y which line
    // it is.
    const auto endOf = [](const std::string& text, bool even) {
        const auto label = std::make_shared<Label>(text);
        label->setFontSize(40);
        label->setWrapping(true);
        label->setLinesEven(even);
        label->setWidth(WIDTH);
        return label->lines().caretAt(text.size());
    };
    // Ten characters of 40 fit into 400, so filling the first line would leave three of the
    // thirteen for the second. The break comes after the comma instead, and the four behind it end
    // at 4 * 40 = 160.
    EXPECT_EQ(endOf("最多六人自由对抗，没有积分", true).x, 160) << "the lines part where a speaker would pause";
    // Eleven characters, one more than a line holds, and 34, which need four lines.
    const std::string two = "坦克坦克坦克坦克坦克坦", four = two + two + two + "克";
    EXPECT_EQ(endOf(two, false).x, 40);
    // At least five characters have to stand in the last line, and the next check makes sure that
    // no third line was needed for it.
    EXPECT_GE(endOf(two, true).x, 200);
    EXPECT_EQ(endOf(two, true).y, endOf(two, false).y);
    EXPECT_EQ(endOf(four, true), endOf(four, false));  // who reads that much reads on
}

TEST(Label, IsAsLargeAsItsText) {
    const auto label = std::make_shared<Label>("坦克");
    label->setFontSize(40);
    // Two characters of 40 side by side, and one line of 40 * 1.2 = 48.
    EXPECT_EQ(Size(label->width(), label->height()), Size(80, 48));
    label->setText("坦克\n坦克");
    EXPECT_EQ(Size(label->width(), label->height()), Size(80, 96));
    label->setWrapping(true);
    label->setWidth(45);
    // Only one character of 40 fits into 45, so each of the two paragraphs takes two lines.
    EXPECT_EQ(label->height(), 4 * 48);
    // Without this the width of 45 would still hold, and the widths compared below would not be
    // those of the text.
    label->clearSize();
    label->setText("坦  克");
    // Two blanks in a row must both keep their room; if they were drawn together or dropped, the
    // difference below would be too small.
    const double withBlanks = label->width();
    label->setText("坦克");
    EXPECT_GT(withBlanks, label->width() + 15);
    label->setText("");
    // An empty text is still one line high, so what stands below it does not jump when text
    // arrives.
    EXPECT_EQ(label->height(), 48);
}

TEST(Label, ShowsAnyBytesAsTextAndReadsMarkupOnlyWhereAsked) {
    // The length is given because the zero byte before the b would otherwise end the string. FF
    // occurs nowhere in UTF-8, and ED A0 80 would be half of a surrogate pair, which UTF-8
    // forbids.
    const std::string bytes("<br>\xFF\xED\xA0\x80 a\0b", 13);
    const auto label = std::make_shared<Label>(bytes);
    EXPECT_TRUE(isValidUtf8(label->text()));
    EXPECT_TRUE(label->text().starts_with("<br>"));
    EXPECT_GT(label->width(), 0);
    // The same bytes once more, now as markup: the tag that was plain text above becomes a line
    // break.
    label->setMarkup(bytes);
    EXPECT_TRUE(label->text().starts_with("\n"));
}

TEST(Label, KeepsWithinItsSizeWhereTold) {
    const std::string text = "太长的玩家名字 a name that is far too long\nand more";
    // Both ways of fitting a text have to keep the same promise, with and without wrapping, so
    // they are called through a pointer to the member.
    for (const auto setter : {&Label::setEllipsis, &Label::setShrinking})
        for (const bool wraps : {false, true}) {
            const auto label = std::make_shared<Label>(text);
            label->setWrapping(wraps);
            label->setSize(150, 62);
            // The text has to stick out on one side at least before the setter is called.
            // Otherwise the limits below would hold without it having done anything.
            EXPECT_GT(std::max(label->lines().inked().right() - 150, label->lines().inked().bottom() - 62),
                      5);
            (label.get()->*setter)(true);
            const Rect inked = label->lines().inked();
            EXPECT_LE(inked.right(), 151);
            EXPECT_LE(inked.bottom(), 64);
            // Cutting or shrinking the text to almost nothing would keep within the size as well,
            // so a good part of the width must be used.
            EXPECT_GT(inked.width, 100);
        }
}

TEST(Label, StaysReadableHoweverLongItIs) {
    constexpr double READABLE = 24 * 1.2;  // a line of the smallest letters
    const auto label = std::make_shared<Label>();
    label->setFontSize(36);
    label->setShrinking(true);
    // Returns the height of the caret in the first line, which grows with the font size and so
    // tells how far the text was shrunk: 43.2 at the full size of 36, 28.8 at 24. The label is
    // used again for each text, so a smaller size must not stick to it.
    const auto lineOf = [&](const std::string& text, Size place) {
        label->setText(text);
        label->setSize(place.width, place.height);
        EXPECT_LE(label->lines().inked().right(), place.width + 1);
        return label->lines().caretAt(0).height;
    };
    std::string news;
    for (int i = 0; i < 40; ++i)
        news += "Máy chủ bảo trì ";
    EXPECT_LT(lineOf("Máy chủ sẽ bảo trì", {300, 44}), 36 * 1.2);
    // Far too long for one line, but the letters stop shrinking at 24 and the rest of the text is
    // left out.
    EXPECT_NEAR(lineOf(news, {300, 44}), READABLE, 0.1);
    // Where there is room for more lines, they are used before anything is left out.
    EXPECT_GE(lineOf("Máy chủ sẽ bảo trì từ 5 giờ đến 6 giờ", {300, 72}), READABLE);
    // Two lines of 28.8 fit into 72 but not into 44. The caret at the end is lower than the one at
    // the start, so the text was broken although wrapping was not asked for.
    EXPECT_GT(label->lines().caretAt(label->text().size()).y, label->lines().caretAt(0).y);
    // Half a number would be a wrong one.
    EXPECT_LT(lineOf("123456789012345678901234567890", {300, 44}), READABLE);
}

TEST(Label, SaysSoWhereParagraphsAreLeftOut) {
    const auto label = std::make_shared<Label>(), expected = std::make_shared<Label>();
    // Each call paints the same area whatever the height of the label is, so pictures of labels
    // with different heights can be compared byte by byte.
    const auto painted = [](Label& in, const std::string& text, double height) {
        in.setWrapping(true);
        in.setShrinking(true);
        in.setFontSize(24);
        in.setText(text);
        in.setSize(200, height);
        return in.lines().paint({0, 0, 200, 120}, 1).data;
    };
    // Lines of font size 24 are 28.8 high: two of them fit into 60 and four into 120.
    constexpr double TWO_LINES = 60, ENOUGH = 120;
    const std::string news = "Xin chào\nBảo trì\nlúc 5 giờ", allThatFits = "Xin chào\nBảo trì";
    EXPECT_EQ(painted(*label, news, TWO_LINES), painted(*expected, allThatFits + "…", TWO_LINES));
    // What does not fit here is only the empty paragraph behind the last line break, and nobody
    // misses that, so no dots are added.
    EXPECT_EQ(painted(*label, allThatFits + "\n", TWO_LINES), painted(*expected, allThatFits, TWO_LINES));
    // The label gets the long text back and is cut short again. Then its height alone changes,
    // which has to bring back the paragraph that was left out.
    painted(*label, news, TWO_LINES);
    label->setHeight(ENOUGH);
    EXPECT_EQ(label->lines().paint({0, 0, 200, 120}, 1).data, painted(*expected, news, ENOUGH));
}

TEST(Label, PaintsItsColoursItsOutlineAndItsGlow) {
    Drive drive(400, 200);
    const auto label = std::make_shared<Label>();
    label->setFontSize(80);
    label->setBold(true);
    label->setColour(0xffffff);
    label->setMarkup("坦<font color=\"#00ff00\">克</font>");
    label->setPosition(50, 50);
    drive.stage()->add(label);
    // The cells of the two characters, each 80 wide and 96 high (80 * 1.2), the second starting at
    // 50 + 80.
    const Rect first{50, 50, 80, 96}, second{130, 50, 80, 96};
    Pixels picture = drive.picture();
    EXPECT_GT(countOf(picture, 0xffffff, first), 500);
    EXPECT_EQ(countOf(picture, 0x00ff00, first), 0);
    EXPECT_GT(countOf(picture, 0x00ff00, second), 500);

    label->setOutline(0xff0000, 4);
    picture = drive.picture();
    EXPECT_GT(countOf(picture, 0xff0000), 1000);
    // The outline lies around and beneath the letters; if it were painted over them, their white
    // would be gone.
    EXPECT_GT(countOf(picture, 0xffffff, first), 500);

    // A width of 0 takes the outline away again, so blue is the only colour around the letters now
    // and no red may be left.
    label->setOutline(0xff0000, 0);
    label->setFilters({Glow{0x0000ff, 8, 8, 50}});
    picture = drive.picture();
    EXPECT_EQ(countOf(picture, 0xff0000), 0);
    EXPECT_GT(countOf(picture, 0x0000ff), 500);
    // The upper edge of the ink on the stage. Blue above it can only come from the glow, which
    // reaches further than the letters.
    const double letters = 50 + label->lines().inked().y;
    EXPECT_GT(countOf(picture, 0x0000ff, {0, 0, 400, letters}), 0);  // outside of them too
}

TEST(Label, AWordWithoutAnEndIsBrokenWhereTheLineEnds) {
    // There is no place for a break in 30000 equal letters, so lines have to end inside the word.
    // The checks below want them full, but not wider than the label.
    const auto label = std::make_shared<Label>(std::string(30000, 'a'));
    label->setWrapping(true);
    label->setShrinking(true);
    label->setSize(800, 250);
    EXPECT_LE(label->lines().inked().right(), 801);
    EXPECT_GT(label->lines().inked().width, 700);
}

TEST(Label, BoldChineseCanStillBeRead) {
    Drive drive(200, 100);
    const auto label = std::make_shared<Label>("量");
    label->setFontSize(40);
    label->setPosition(20, 20);
    drive.stage()->add(label);
    // No colour is set, so the counts rely on white letters over a black stage.
    const int plain = countOf(drive.picture(), 0xffffff);
    label->setBold(true);
    const Pixels bold = drive.picture();
    EXPECT_GT(countOf(bold, 0xffffff), plain);
    // The rooms between its nine lines are still there.
    EXPECT_GT(countOf(bold, 0x000000, {24, 26, 32, 36}), 250);

    // Nor do narrow ones between upright strokes fill in.
    label->setText("配");
    label->setFontSize(80);
    label->setPosition(0, 0);
    const Rect betweenStrokes{4, 30, 30, 10};
    EXPECT_GT(countOf(drive.picture(), 0x000000, betweenStrokes), 0);
}

TEST(Label, StaysAsItIsWhenItsNeighboursChange) {
    Drive drive(400, 300);
    const auto column = std::make_shared<Column>();
    column->setAnchors({.left = 0, .right = 0});
    const auto text =
        std::make_shared<Label>("a text that is broken into several lines, whoever measures it");
    text->setWrapping(true);
    text->setAnchors({.percentWidth = 50});
    const auto neighbour = std::make_shared<Label>("x");
    column->add(text);
    column->add(neighbour);
    drive.stage()->add(column);
    const Pixels before = drive.picture();
    neighbour->setText("longer\n");
    // This picture makes the column lay itself out with the longer neighbour. If the text were set
    // back before that, the change would not have reached the layout and the test would show
    // nothing.
    drive.picture();
    neighbour->setText("x");
    EXPECT_EQ(drive.picture().data, before.data);
}

TEST(Label, IsStretchedWhileItGrowsAndSharpWhenItRests) {
    // Draws one picture for each scale on a fresh stage and returns the last, so the list is the
    // history of the label.
    const auto pictureAt = [](std::vector<double> scales) {
        Drive drive(400, 200);
        const auto label = std::make_shared<Label>("坦克 tank");
        drive.stage()->add(label);
        Pixels picture;
        for (const double scale : scales) {
            label->setScale(scale);
            picture = drive.picture();
        }
        return picture.data;
    };
    const auto sharp = pictureAt({1.3});
    // The first picture after a change of scale still differs from one drawn at 1.3 from the
    // start. One more picture at the same scale is enough to be equal to it, byte for byte.
    EXPECT_NE(pictureAt({1, 1.3}), sharp);
    EXPECT_EQ(pictureAt({1, 1.3, 1.3}), sharp);
}

TEST(Label, EmojiAreColourfulAndAsLargeAsTheLetters) {
    // Bold letters and an outline are painted in colours of their own, which must not cover those
    // of the emoji.
    for (const double outline : {0.0, 3.0}) {
        Drive drive(400, 200);
        const auto label = std::make_shared<Label>("😀");
        label->setStyle({.size = 30, .bold = true, .colour = 0xffffff, .outlineWidth = outline});
        label->setPosition(50, 50);
        drive.stage()->add(label);
        EXPECT_LT(label->width(), 45);
        const Pixels picture = drive.picture();
        // Yellow is much red with little blue. The other number counts pixels with red in them
        // outside a square of 50 around the emoji, where nothing may be painted.
        int yellow = 0, beside = 0;
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                const u8* pixel = picture.data.data() + (std::ptrdiff_t(y) * picture.width + x) * 4;
                yellow += pixel[0] > 200 && pixel[2] < 120;
                beside += pixel[0] > 0 && !Rect{45, 45, 50, 50}.contains({double(x), double(y)});
            }
        EXPECT_GT(yellow, 200);
        EXPECT_EQ(beside, 0);
    }
}

TEST(Label, AVeryLongTextIsThereWhereverItIsLookedAt) {
    Drive drive(300, 200);
    std::string text;
    for (int i = 0; i < 4000; ++i)
        text += "line\n";
    const auto label = std::make_shared<Label>(text + "end");
    drive.stage()->add(label);
    // The top, a little further down, far down, and the end: the last value puts the lower edge of
    // the label at 190, so its last line is just inside the picture, which is 200 high.
    for (const double y : {0.0, -100.0, -50000.0, 190 - label->height()}) {
        label->setY(y);
        EXPECT_GT(countOf(drive.picture(), 0xffffff), 50) << y;
    }
}

}  // namespace
}  // namespace kv
