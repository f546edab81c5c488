#pragma once

#include "core/CModalWindow.h"
#include "platform/display/Layout.h"
#include "resources/start/AppVersion.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

class AppUpdateFrame : public Layout {
public:
    AppUpdateFrame();
    std::shared_ptr<ReadingText> lblUpdateTip;
    std::shared_ptr<Node> grpConfirm;
    std::shared_ptr<C2DButton> btnConfirm;
};

/// A newer version of the application is out. There is no way past this window; its button opens the page
/// from which the player gets the new version.
class AppUpdateView : public CModalWindow {
public:
    explicit AppUpdateView(const AppUpdateStruct& update);
};

}  // namespace kv
