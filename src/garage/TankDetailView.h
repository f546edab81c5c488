#pragma once

#include "platform/display/List.h"

namespace kv {

/// What a tank can do, in numbers. It follows the tank.
class TankDetailView : public Layout {
public:
    TankDetailView();
    void setTank(const std::string& tankUuid);

    std::shared_ptr<List> lstProperty;

private:
    void refreshProperty();

    std::string m_tankUuid;
};

}  // namespace kv
