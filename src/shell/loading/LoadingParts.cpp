/*
 * Builds the parts that the loading screens share: two bars, a line that repeats the downloader's
 * messages and a label with changing hints. The bars and the line show what they are told. The
 * hint label runs by itself in a loop: showTip() sets a timer, the timer calls changeTip(), and
 * the end of that fade calls showTip() again, until stop() ends both subscriptions.
 */
#include "shell/loading/LoadingParts.h"

#include <algorithm>

#include "core/CStringUtility.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "player/VipTool.h"
#include "shell/tables/TipsData.h"
#include "theme/Pictures.h"

namespace kv {

LoadingBarFrame::LoadingBarFrame() : Layout(1133, 104) {
    build({part<C2DImage>(ui("loading/bar.png")), part<C2DAnimClip>().as(NAMED(clip)).at(31, 23)});
    clip->loadAndStop(ui("anim/loading1_1.anim"));
}

ColorProgress::ColorProgress() {
    build({
        part<StatusBar>(StatusBar::Kind::GREEN).as(NAMED(bar)).filling(),
        part<TextLabel>()
            .as(NAMED(caption))
            .filling()
            .set(&Label::setFontSize, 30)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setOutline, Colour(0x0a2234), 4.0),
    });
}

// The bar gets a whole percentage, the text keeps two decimals. For 50.0 the bar's value becomes
// 50 / 100.0 = 0.5.
void ColorProgress::showLoaded(f64 percent) {
    setPercent(whole<i32>(percent));
    setLabelText(fill(GameText::RES_DOWNLOAD_TEXT_3,
                      {{GameText::WILDCARD_NUM_1, CStringUtility::getTwoDecimals(percent)}}));
}

DownloadTip::DownloadTip() {
    setFontSize(28);
    setColour(Tone::QUIET);
    setAlign(TextAlign::CENTRE);
    // Both messages write to the same label, so the later one replaces the earlier.
    const auto show = [this](const std::string& text) { setText(text); };
    keep(Send::getMessage(MsgType::UPDATE_DOWN_LOAD_PROGRESS_TIP, show));
    keep(Send::getMessage(MsgType::UPDATE_EXPEND_PROGRESS_TIP, show));
}

LoadingTipsFrame::LoadingTipsFrame() : Layout(800, 80) {
    setTouch(Touch::NONE);
    build({part<TextLabel>()
               .as(NAMED(lblTips))
               .filling()
               .set(&Label::setFontSize, 30)
               .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
               .set(&Label::setWrapping, true)
               .set(&Label::setAlign, TextAlign::CENTRE)
               .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
               .set(&Label::setOutline, Colour(0x0a2234), 4.0)
               .set(&Label::setShrinking, true)});
    keep(on(EventType::ADDED_TO_STAGE, [this] { showTip(); }));
    keep(on(EventType::REMOVED_FROM_STAGE, [this] { stop(); }));
}

void LoadingTipsFrame::release() {
    stop();
    Layout::release();
}

// The timer and the fade can each start the next step of the loop, so both must end for it to
// stand still.
void LoadingTipsFrame::stop() {
    m_change.end();
    m_fade.end();
}

void LoadingTipsFrame::showTip() {
    // The timer starts together with the fade in. The hint therefore begins to fade out after 10
    // seconds, and the next one follows when that fade is over.
    m_change = clock().after(ROUND_TIME, [this] { changeTip(); });
    const u32 level = std::max<u32>(CharModel::getInstance().level, 1);  // before the world it isn't known
    const std::string tip = TipsData::getRundomTipByCondation(level, VipTool::getSelfVipLevel());
    // Without a fitting hint the label keeps its former text and still fades in again.
    if (!tip.empty()) lblTips->setText(fill(GameText::TIP_430, {{GameText::WILDCARD_ITEM, tip}}));
    lblTips->setAlpha(0);
    m_fade = play(fadeTo(lblTips, 1, 1));
}

void LoadingTipsFrame::changeTip() {
    lblTips->setAlpha(1);
    // The text changes only in the callback, when the old hint can no longer be seen.
    m_fade = play(fadeTo(lblTips, 0, 1), [this] { showTip(); });
}

}  // namespace kv
