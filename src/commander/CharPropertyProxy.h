#pragma once

#include "commander/CharInfoRightFrame.h"
#include "theme/Labels.h"

namespace kv {

/// How far the commander has come, and what the worn equipment adds to the tanks.
class CharPropertyFrame : public Layout {
public:
    CharPropertyFrame();
    std::shared_ptr<NumLabel> lblLevel, lblExp, lblTankLimit;
    std::shared_ptr<List> lstProperty;
};

class CharPropertyProxy : public CharInfoTab {
public:
    CharPropertyProxy();
    void release() override { m_equipment.end(); }
    std::shared_ptr<Node> frame() const override { return m_frame; }

private:
    void showLevel();
    void showAttributes();

    std::shared_ptr<CharPropertyFrame> m_frame = std::make_shared<CharPropertyFrame>();
    Subscription m_equipment;
};

}  // namespace kv
