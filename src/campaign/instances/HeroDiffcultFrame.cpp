/*
 * Lays out the dialog in which a difficulty is chosen: four cards in a row, and below them a line
 * with the wins left, the cooldown and the multiplier. It sets pictures, captions and the
 * difficulty numbers, while the scores, the counts and the visibility of the two multiplier groups
 * are left to the owner of the frame.
 */
#include "campaign/instances/HeroDiffcultFrame.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "theme/DialogBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

constexpr Size CARD{330, 518};
// The row is centred: the last card ends at 60 + 3 * 352 + 330 = 1446, which is 60 short of the
// dialog's width of 1506.
constexpr f64 FIRST_CARD = 60, CARD_PITCH = 352, CARD_TOP = 74;

Part<TextLabel> caption(const Rect& place, const std::string& words) {
    return textLine<TextLabel>(place, 34, Tone::QUIET, words);
}

// Aligned to the right, so that the words end next to what follows them, however long they are in
// a language. The width is therefore chosen by the place of the neighbour: 438 before a button at
// 462.
Part<TextLabel> offer(f64 width, const std::string& words) {
    return textLine<TextLabel>({0, 4, width, 80}, 34, FontDefine::FONT_COLOR_WHITE, words)
        .set(&Label::setAlign, TextAlign::RIGHT);
}

// Shares top and height with the captions, so both stand on one line. Each number begins 12 after
// its caption: 60 + 140 + 12 = 212.
Part<NumLabel> number(f64 x, f64 width) {
    return textLine<NumLabel>({x, 610, width, 80}, 46, 0xffffff).set(&Label::setOutline, Tone::DARK, 2.5);
}

}  // namespace

// The difficulty counts from 1 and the list of pictures from 0. A 0 would wrap around in the
// unsigned subtraction and read far outside the list.
HeroDiffcultRender::HeroDiffcultRender(std::size_t difficulty) : Layout(CARD.width, CARD.height) {
    setTouch(Touch::SELF);
    build({
        part<C2DImage>(ResPath::IMG_ACT_INSTANCE_DIFFICULT_LIST[difficulty - 1]).as(NAMED(imgIcon)).filling(),
        textLine<NumLabel>({20, 340, 290, 116}, 84, 0xffffff, std::to_string(difficulty))
            .as(NAMED(lblDifficult))
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setFadingColour, 0xffffff, 0xffd75a)
            .set(&Label::setOutline, Tone::DARK, 5),
        part<Row>()
            .anchored({.top = 442, .centreX = 0})
            .high(54)
            .with({
                part<C2DImage>(ui("arena/swords.png")).sized(54, 54),
                part<NumLabel>()
                    .as(NAMED(lblScore))
                    .set(&Label::setFontSize, 40)
                    .set(&Label::setColour, 0xffd75a)
                    .set(&Label::setOutline, Tone::DARK, 2.5),
            }),
    });
}

HeroDiffcultFrame::HeroDiffcultFrame() : Layout(1506, 735) {
    const auto cards = std::make_shared<Node>();
    for (std::size_t i = 0; i < frmDifficults.size(); ++i) {
        cards->add(frmDifficults[i] = std::make_shared<HeroDiffcultRender>(i + 1));
        frmDifficults[i]->setName("frmDifficult" + std::to_string(i + 1));
        // With the pivot in the middle a card can grow or turn without leaving its place. The
        // position then means the centre, 225 and 333 for the first card.
        frmDifficults[i]->setPivot({CARD.width / 2, CARD.height / 2});
        frmDifficults[i]->setPosition(FIRST_CARD + CARD_PITCH * f64(i) + CARD.width / 2,
                                      CARD_TOP + CARD.height / 2);
    }
    // The two groups share space: the words of grpUseBtn reach to x 1198, while grpState begins at
    // 1100. Neither is hidden here, so the owner has to show one at a time. The pivot of
    // lblMultiTimes is its middle, and 281 is 216 + 65, so the label stays where its rectangle
    // puts it.
    build({
        part<DialogBackground>(dialog8).filling(),
        part<DialogTitle>(GameText::CAMPAIGN_DIFFICULTY),
        cards,
        caption({60, 610, 140, 80}, GameText::CAMPAIGN_ENTRIES_LEFT),
        number(212, 60).as(NAMED(lblLeftCount)),
        caption({300, 610, 140, 80}, GameText::CAMPAIGN_COOLDOWN),
        number(452, 160).as(NAMED(lblCooldown)),
        part<Node>()
            .as(NAMED(grpUseBtn))
            .at(760, 606)
            .touch(Touch::CHILDREN)
            .with({
                offer(438, GameText::CAMPAIGN_USE_CARD),
                part<C2DButton>(Btn_4_5, GameText::UI_TEXT_101).as(NAMED(btnUse)).at(462, 0),
            }),
        part<Node>()
            .as(NAMED(grpState))
            .at(1100, 604)
            .with({
                offer(216, GameText::CAMPAIGN_MULTIPLE),
                textLine<NumLabel>({216, 0, 130, 88}, 68, 0xffffff)
                    .as(NAMED(lblMultiTimes))
                    .set(&Node::setPivot, Point{65, 44})
                    .at(281, 44)
                    .set(&Label::setAlign, TextAlign::RIGHT)
                    .set(&Label::setFadingColour, 0xfffbd0, 0xffb020)
                    .set(&Label::setOutline, 0x4a2002, 4),
            }),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

}  // namespace kv
