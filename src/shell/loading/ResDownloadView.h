#pragma once

#include <optional>

#include "resources/update/ResourceCheckProxy.h"
#include "shell/loading/FirstDownloadFrame.h"

namespace kv {

/// The first screen of a player: it makes sure that the resources are there and up to date. At the very first
/// start it asks for their quality. Then the logo follows.
class ResDownloadView : public Node {
public:
    ResDownloadView();
    void release() override;

private:
    void listen();
    void chooseQuality();

    void startCheck();
    void onChecked();
    void beginLoad();
    void onComplete(bool hadNothingToDo);
    void enterGame();

    std::shared_ptr<FirstDownloadFrame> m_frame;
    std::string m_quality;  ///< the player's choice so far
    std::optional<ResourceCheckProxy> m_check;
    Subscriptions m_checking;
};

}  // namespace kv
