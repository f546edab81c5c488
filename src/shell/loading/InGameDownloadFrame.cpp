/*
 * Builds the smaller download dialog that is shown during the game, with six states from question
 * to result. Parts appear, move and change their text by state, while an arrow over the map
 * picture is animated separately in answer to state changes. The owner switches the states and
 * feeds the progress bar.
 */
#include "shell/loading/InGameDownloadFrame.h"

#include "core/GameText.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "theme/DialogBackground.h"
#include "theme/MessageBoxFrame.h"

namespace kv {

namespace {
// Shared by the layout and moveArrow(), so that the arrow returns to exactly the place where it
// was built.
constexpr f64 ARROW_TOP = 88;
}  // namespace

InGameDownloadFrame::InGameDownloadFrame(const std::string& question) : Layout(1000, 540) {
    // The wildcard is filled with 0 right away, so that the bar's label never shows the raw
    // placeholder.
    const std::string loading = fill(GameText::RES_DOWNLOAD_TEXT_3, {{GameText::WILDCARD_NUM_1, 0}});
    // MIDDLE lies halfway between the two button columns: (352 + 658) / 2 = 505. A button that is
    // alone in its state stands there.
    constexpr f64 LEFT = 352, RIGHT = 658, MIDDLE = 505, BUTTONS = 382;
    // The question is the default text, seen in STATE_ASK and STATE_INFORCER; both results replace
    // it. The bar ends at 352 + 588 = 940, level with the texts' right margin of 60. btnCancel
    // moves to the middle in STATE_INGAME, where btnSureDown is hidden, and is missing in
    // STATE_DOWNLOAD, which offers no way to stop. On completion a tick takes the arrow's place.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<C2DImage>(ui("instance/offer_maps.png")).at(60, 72),
        part<C2DImage>(ui("instance/offer_down.png"))
            .as(m_arrow, "")
            .at(124, ARROW_TOP)
            .only({STATE_ASK, STATE_INFORCER, STATE_DOWNLOAD, STATE_INGAME, STATE_FAIL}),
        part<C2DImage>(ui("signin/day_check.png")).at(134, 96).sized(120, 103).only({STATE_COMPLETE}),
        boxText()
            .as(NAMED(txtAskTip))
            .anchored({.left = LEFT, .right = 60, .top = 72, .bottom = 172})
            .varies(&ReadingText::setText, question,
                    {{STATE_COMPLETE, GameText::DOWNLOAD_DONE}, {STATE_FAIL, GameText::DOWNLOAD_FAILED}})
            .only({STATE_ASK, STATE_INFORCER, STATE_COMPLETE, STATE_FAIL}),
        part<ColorProgress>()
            .as(NAMED(cpPercent))
            .at(LEFT, 190)
            .sized(588, 64)
            .set(&ColorProgress::setLabelText, loading)
            .only({STATE_DOWNLOAD, STATE_INGAME}),
        part<DownloadTip>()
            .as(NAMED(lblDownTip))
            .anchored({.left = LEFT, .right = 60, .top = 276})
            .only({STATE_DOWNLOAD, STATE_INGAME}),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83)
            .as(NAMED(btnCancel))
            .at(LEFT, BUTTONS)
            .varies(&Node::setX, LEFT, {{STATE_INGAME, MIDDLE}})
            .only({STATE_ASK, STATE_INFORCER, STATE_INGAME}),
        part<C2DButton>(Btn_2_4, GameText::DOWNLOAD_START)
            .as(NAMED(btnSureDown))
            .at(RIGHT, BUTTONS)
            .only({STATE_ASK, STATE_INFORCER}),
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84)
            .as(NAMED(btnConfirm))
            .at(MIDDLE, BUTTONS)
            .only({STATE_COMPLETE, STATE_FAIL}),
    });
    setStates({STATE_ASK, STATE_DOWNLOAD, STATE_COMPLETE, STATE_INFORCER, STATE_INGAME, STATE_FAIL});
    // The frame keeps this subscription itself, so the captured pointer is used only during the
    // frame's own life.
    keep(on(EventType::STATE_CHANGE, [this] { moveArrow(); }));
}

/// It bobs over the map while something comes.
void InGameDownloadFrame::moveArrow() {
    constexpr f64 HEIGHT = 10, SECONDS = 0.4;
    const bool isLoading = state() == STATE_DOWNLOAD || state() == STATE_INGAME;
    // An interrupted bob can leave the arrow anywhere between 88 and 98, so it is put back first,
    // both for resting and for a new start.
    m_arrow->setY(ARROW_TOP);
    // Holding the subscription keeps the motion running; assigning an empty one in the other
    // states ends it.
    m_bobbing = isLoading
                    ? play(repeat(moveToY(m_arrow, ARROW_TOP + HEIGHT, {SECONDS, Ease::QUAD_IN_OUT, true})),
                           {}, ambience())
                    : Subscription();
}

}  // namespace kv
