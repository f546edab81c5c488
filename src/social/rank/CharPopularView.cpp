/*
 * Builds and fills a stage with three players, each on a step of his own. CharPopularView shows
 * the frame and asks CharPopularProxy for the first page; the answer arrives in take, which hands
 * one row to each step through CharPopularRender::setChar. The steps are built empty and show
 * their content only when a player is set. The view and the proxy share one frame, so the proxy
 * fills just what the window displays.
 */
#include "social/rank/CharPopularView.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/QueryRows.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"

namespace kv {

CharPopularRender::CharPopularRender() : Layout(400, 450) {
    // The three medals lie on the same spot, each tied to one state, so setState alone decides
    // which is seen.
    const auto medal = [](const char* picture, const char* state) {
        return part<C2DImage>(ui(picture)).at(18, -8).sized(116, 116).only({state});
    };
    build({
        part<Node>()
            .as(NAMED(m_content))
            .sized(400, 450)
            .with({
                part<C2DImage>().as(NAMED(imgHead)).at(85, 0).sized(230, 230),
                medal("pvp/1st.png", "NUM1"),
                medal("pvp/2nd.png", "NUM2"),
                medal("pvp/3rd.png", "NUM3"),
                part<TextLabel>()
                    .as(NAMED(lblCharName))
                    .at(30, 284)
                    .wide(340)
                    .set(&Label::setFontSize, 42)
                    .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setOutline, Tone::DARK, 3)
                    .set(&Label::setShrinking, true),
                part<Row>(10.0)
                    .anchored({.top = 340, .centreX = 0})
                    .with({
                        part<C2DImage>(ui("rank/worship.png")).as(NAMED(imgHeart)).sized(58, 58),
                        part<NumLabel>().as(NAMED(lblOrzCount)).set(&Label::setFontSize, 46),
                    }),
                part<Row>(8.0)
                    .anchored({.top = 401, .centreX = 0})
                    .with({
                        part<C2DImage>(ui("arena/swords.png")).sized(46, 46),
                        part<NumLabel_s>()
                            .as(NAMED(lblPower))
                            .set(&Label::setFontSize, 34)
                            .set(&Label::setColour, 0xffd75a),
                    }),
            }),
    });
    setStates({"NUM1", "NUM2", "NUM3"});
    // Hides the empty labels and the heart until setChar has a player. A step for which no row
    // comes stays like this.
    m_content->setVisible(false);
}

void CharPopularRender::setChar(const CharPopularStruct& player) {
    m_content->setVisible(true);
    lblCharName->setText(player.charName);
    lblOrzCount->setText(std::to_string(player.charWorship));
    lblPower->setText(std::to_string(player.charPower));
    imgHead->setSource(CharTool::getCharHead(player.charAvatar));
    // Any rank other than 1 or 2 gets the third medal, so a rank of 3 gives "NUM3", but so would
    // 4.
    setState(player.rank == 1 ? "NUM1" : player.rank == 2 ? "NUM2" : "NUM3");
}

// The steps are 400 wide and stand 20 apart: 160 to 560, 580 to 980, 1000 to 1400. The first is
// centred, as 580 + 200 is half of 1560, and highest, at 238 against 298 and 332.
CharPopularFrame::CharPopularFrame() : Layout(1560, 900) {
    build({
        part<Node>()
            .as(NAMED(grpGround))
            .filling()
            .with({
                part<DialogBackground>(dialog8).filling(),
                part<C2DImage>(ui("rank/popular_stage.png")).at(60, 140),
            }),
        part<DialogTitle>(GameText::RANK_POPULAR_TITLE),
        part<TextLabel>(GameText::RANK_POPULAR_DESC)
            .at(60, 70)
            .wide(1440)
            .set(&Label::setFontSize, 38)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<CharPopularRender>().as(NAMED(csvChar1)).at(580, 238),
        part<CharPopularRender>().as(NAMED(csvChar2)).at(160, 298),
        part<CharPopularRender>().as(NAMED(csvChar3)).at(1000, 332),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

CharPopularProxy::CharPopularProxy(std::shared_ptr<CharPopularFrame> frame)
    : RankProxyBase({"CharPopularProxy", "人气之星排行榜", "/cPopularChar.php", {{"_t", "1"}}}),
      m_frame(std::move(frame)) {}

// Fills the steps in the order of the rows, not by their rank: the first row goes to csvChar1 in
// the middle. The rank only chooses the medal.
void CharPopularProxy::take(const nlohmann::json& answer) {
    const auto players = rowsOf<CharPopularStruct>(answer);
    const std::shared_ptr<CharPopularRender> steps[] = {m_frame->csvChar1, m_frame->csvChar2,
                                                        m_frame->csvChar3};
    // Stops at the shorter of the two: two rows leave the third step empty, and a fourth row is
    // ignored.
    for (std::size_t i = 0; i < std::min(players.size(), std::size(steps)); ++i)
        steps[i]->setChar(players[i]);
    // An empty answer brings no confetti, though the steps still come in.
    if (!players.empty()) throwConfetti(*m_frame->grpGround);
    comeIn({m_frame->csvChar3, m_frame->csvChar2, m_frame->csvChar1}, FROM_ABOVE);  // the best one last
}

// The proxy is built from m_frame before this body runs, so m_frame has to stay declared ahead of
// m_list.
CharPopularView::CharPopularView() : CModalWindow(false) {
    constexpr f64 ONE_AFTER_ANOTHER = 0.7;
    showInMiddle(m_frame);
    // The hearts get offsets of 0.7 and 2 * 0.7 = 1.4 after the first one, so that they don't beat
    // together.
    beat(m_frame->csvChar1->imgHeart);
    beat(m_frame->csvChar2->imgHeart, ONE_AFTER_ANOTHER);
    beat(m_frame->csvChar3->imgHeart, 2 * ONE_AFTER_ANOTHER);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    m_list.showFirstPage();
}

// The list is released before the window, because its proxy fills the frame that the window shows.
void CharPopularView::release() {
    m_list.release();
    CModalWindow::release();
}

}  // namespace kv
