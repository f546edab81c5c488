#pragma once

#include "commander/BlueWindow.h"
#include "core/CModalWindow.h"
#include "theme/CountStepper.h"

namespace kv {

class SetProductNumFrame : public BlueWindow {
public:
    SetProductNumFrame();
    std::shared_ptr<CountStepper> stpCount;
    std::shared_ptr<C2DButton> btnConfirm;
};

/// How many drawings the commander gives to each who helps. Never more than there are.
class SetProductNumView : public CModalWindow, public IBack {
public:
    SetProductNumView();
    void back() override { closeSelf(); }

private:
    void confirm();

    std::shared_ptr<SetProductNumFrame> m_frame = std::make_shared<SetProductNumFrame>();
};

}  // namespace kv
