/*
 * Shows the still login picture under a waiting overlay, raised in the constructor and ended in
 * release(), while StartUpFiles does the reading.
 */
#include "shell/start/LoadServerView.h"

#include "core/GUITools.h"
#include "core/Send.h"
#include "shell/login/LoginScene.h"

namespace kv {

LoadServerView::LoadServerView() {
    GUITools::windowScale(*this);
    add(std::make_shared<StillLoginPicture>());
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, "Loading...");
}

void LoadServerView::release() {
    CModalWindow::release();
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
}

}  // namespace kv
