#include "shell/loading/InGameDownloadFrame.h"

#include "core/GameText.h"
#include "theme/DialogBackground.h"
#include "theme/MessageBoxFrame.h"

namespace kv {

InGameDownloadFrame::InGameDownloadFrame(const std::string& question) : Layout(1000, 540) {
    const std::string loading = fill(GameText::RES_DOWNLOAD_TEXT_3, {{GameText::WILDCARD_NUM_1, 0}});
    build({
        part<DialogBackground>(dialog3).filling(),
        boxPanel(),
        boxText()
            .as(NAMED(txtAskTip))
            .varies(&ReadingText::setText, question,
                    {{STATE_COMPLETE, GameText::DOWNLOAD_DONE}, {STATE_FAIL, GameText::DOWNLOAD_FAILED}})
            .only({STATE_ASK, STATE_INFORCER, STATE_COMPLETE, STATE_FAIL}),
        part<ColorProgress>()
            .as(NAMED(cpPercent))
            .sized(800, 56)
            .anchored({.top = 150, .centreX = 0})
            .set(&ColorProgress::setLabelText, loading)
            .only({STATE_DOWNLOAD, STATE_INGAME}),
        part<DownloadTip>()
            .as(NAMED(lblDownTip))
            .anchored({.left = 100, .right = 100, .top = 240})
            .only({STATE_DOWNLOAD, STATE_INGAME}),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83)
            .as(NAMED(btnCancel))
            .at(189, 382)
            .varies(&Node::setX, 189.0, {{STATE_INGAME, 359.0}})
            .only({STATE_ASK, STATE_INFORCER, STATE_INGAME}),
        part<C2DButton>(Btn_2_4, GameText::DOWNLOAD_START)
            .as(NAMED(btnSureDown))
            .at(529, 382)
            .only({STATE_ASK, STATE_INFORCER}),
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84)
            .as(NAMED(btnConfirm))
            .at(359, 382)
            .only({STATE_COMPLETE, STATE_FAIL}),
    });
    setStates({STATE_ASK, STATE_DOWNLOAD, STATE_COMPLETE, STATE_INFORCER, STATE_INGAME, STATE_FAIL});
}

}  // namespace kv
