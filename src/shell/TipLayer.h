#pragma once

#include "shell/ShellNeeds.h"

namespace kv {

/// Lies over the windows: texts that run across the screen, and the change of the commander's power.
class TipLayer : public Node {
public:
    TipLayer();

private:
    void showBulletin(const std::string& text);
    void setBulletinVisible(bool isVisible);
    void showPowerChange(const MilExpChangeStruct& change);

    std::shared_ptr<IBulletins> m_viewBulletin;  ///< once made, it stays for the next text
    std::shared_ptr<IPowerMovie> m_viewMilExpChange;
};

}  // namespace kv
