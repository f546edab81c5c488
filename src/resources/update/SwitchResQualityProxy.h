#pragma once

#include <memory>

#include "resources/cache/PreloadBase.h"

namespace kv {

/// The window that downloads the resources of a quality while the game runs (UI_INGAME_DOWNLOAD): it tells
/// that they are there, or wants to be closed.
class QualityDownload {
public:
    virtual ~QualityDownload() = default;
    Signal<> complete;
};

/// Changes the quality of the resources while the game runs. What is missing in the new one is downloaded
/// first; if the player abandons that, everything stays as it was.
class SwitchResQualityProxy : public IRelease {
public:
    SwitchResQualityProxy();

    /// GameDefine::RES_MODE_HD or RES_MODE_NOR.
    void switchTo(const std::string& quality);
    void release() override;

    /// The quality that was asked for is in effect.
    Signal<> complete;

private:
    void download(bool withExtend);
    void endDownload();
    void takeEffect();
    void showProgress(i32 count);

    std::string m_quality, m_target;
    std::unique_ptr<PreloadBase> m_common;  ///< what all battles share, to be loaded in the new quality
    i32 m_loadedCount = 0;
    bool m_isDownloading = false;
    Subscriptions m_window, m_subscriptions;
};

}  // namespace kv
