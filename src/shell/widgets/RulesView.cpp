/*
 * Builds a dialog with a speaker's portrait beside a text of chapters, and closes it by the button
 * or by back().
 */
#include "shell/widgets/RulesView.h"

#include "core/ResPath.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {

struct RulesFrame : Layout {
    RulesFrame(const std::string& title, const std::string& speaker) : Layout(1240, 720) {
        build({
            part<DialogBackground>(dialog3).filling(),
            part<C2DImage>(ResPath::IMG_CHAR_AVATAR_PATH + speaker).at(13, 58).sized(462, 636),
            part<C2DImage>(ui("public/inset.png")).at(450, 84).sized(730, 576),
            part<ReadingText>().as(NAMED(txtContent)).at(482, 108).sized(676, 528),
            part<DialogTitle>(title),
            part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        });
    }
    // Both members are filled by build through their names, so they can be used only after it.
    std::shared_ptr<ReadingText> txtContent;
    std::shared_ptr<C2DButton> btnClose;
};

}  // namespace

RulesView::RulesView(const std::string& title, const std::string& speaker,
                     const std::vector<ReadingText::Chapter>& rules)
    : CModalWindow(false) {
    const auto frame = std::make_shared<RulesFrame>(title, speaker);
    frame->txtContent->setChapters(rules);
    showInMiddle(frame);
    // The handler uses this window, so the window keeps the subscription.
    keep(frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

}  // namespace kv
