#pragma once

#include "platform/display/Layout.h"
#include "platform/display/TextArea.h"
#include "theme/C2DButton.h"
#include "theme/Fields.h"

namespace kv {

/// What developers and game masters see of the game's inside: the latest lines of `CLog`, and a line for
/// commands to the game server. It lies over everything, also over a battle.
class LogFrame : public Layout {
public:
    LogFrame();

    std::shared_ptr<C2DRadioButton> btnLog, btnNet;
    std::shared_ptr<TextArea> txtList;
    std::shared_ptr<InputField> txtGm;
    std::shared_ptr<C2DButton> btnGm;

private:
    void showList();
    void sendCommand();
};

}  // namespace kv
