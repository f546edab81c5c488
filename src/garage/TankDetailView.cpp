/*
 * Lists the attributes of one tank and keeps them current. The view remembers just the uuid;
 * setTank() and the four tank events all end in refreshProperty(), which looks the tank up again
 * and computes the rows anew.
 */
#include "garage/TankDetailView.h"

#include "garage/TankAttributes.h"

namespace kv {

TankDetailView::TankDetailView() : Layout(634, 785) {
    constexpr f64 ROW_WIDTH = 586;
    build({
        part<C2DImage>(ui("public/card.png")).filling(),
        part<List>().as(NAMED(lstProperty)).at(24, 22).sized(ROW_WIDTH, 741).set(&List::setSelectable, false),
    });
    lstProperty->setRow<StatRow>(ROW_WIDTH);
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    // The events are not filtered by tank: a change to another one merely computes the same rows
    // again.
    for (const auto& change :
         {TankInstanceEvent::STAR_UPDATE, TankInstanceEvent::GRADE_UPDATE, TankInstanceEvent::LEVEL_UPDATE})
        keep(tanks.getMessage(change, [this] { refreshProperty(); }));
    keep(tanks.getMessage(TankInstanceEvent::EQUIP_UPDATE, [this] { refreshProperty(); }));
}

void TankDetailView::setTank(const std::string& tankUuid) {
    m_tankUuid = tankUuid;
    refreshProperty();
}

void TankDetailView::refreshProperty() {
    const TankPtr tank = TankInstanceModel::getInstance().getTank(m_tankUuid);
    const auto attributes = tank ? TankAttributes::of(*tank) : std::vector<Stat>();
    // When the tank or a table row is missing, the list keeps its former rows.
    if (!attributes.empty()) lstProperty->setItems(attributes);
}

}  // namespace kv
