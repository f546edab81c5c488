#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DAnimClip.h"
#include "theme/Fields.h"
#include "theme/Labels.h"

namespace kv {

/// The large bar of the loading screens.
class LoadingBarFrame : public Layout {
public:
    LoadingBarFrame();
    /// A whole percentage.
    void setPercent(i32 percent) { clip->stopAtFrame(percent); }

    std::shared_ptr<C2DAnimClip> clip;
};

/// The bar of the downloads, with a text on it.
class ColorProgress : public Layout {
public:
    ColorProgress();
    void setPercent(i32 percent) { bar->setValue(percent / 100.0); }
    void setLabelText(const std::string& text) { caption->setText(text); }
    /// Both: how much of a download is done.
    void showLoaded(f64 percent);

    std::shared_ptr<StatusBar> bar;
    std::shared_ptr<TextLabel> caption;
};

/// Tells the latest step of a download, in the downloader's own words.
class DownloadTip : public TextLabel {
public:
    DownloadTip();
};

/// A hint for players of this level, another one every few seconds, as long as it is on the stage. Needs
/// nobody to drive it.
class LoadingTipsFrame : public Layout {
public:
    /// Milliseconds from the beginning of one fade to that of the next.
    static constexpr i64 ROUND_TIME = 10'000;

    LoadingTipsFrame();
    void release() override;

    std::shared_ptr<TextLabel> lblTips;

private:
    void showTip();
    void changeTip();
    void stop();

    Subscription m_change, m_fade;
};

}  // namespace kv
