/*
 * Sets up a battlefield from a setup, a map row and the map's content, and answers what the rules
 * ask about it: which thing has an id, who fights whom, where a side starts and what is in view.
 * Lookups give pointers to things that the World owns, or null when nothing fits.
 */
#include "practice/battle/World.h"

namespace kv::field {

using namespace ROOM_TYPE;

namespace {

/// What the map recommends, or the level of those who fight there.
i32 levelOf(const BattleSetup& setup, const MapTemplet& row) {
    if (row.nRecommendPower > 0) return levelForPower(row.nRecommendPower);
    i32 sum = 0, count = 0;
    for (const BattleMember& member : setup.members)
        for (const TankInstance& tank : member.tanks) {
            sum += static_cast<i32>(tank.m_level);
            ++count;
        }
    // The average is cut off: levels 10, 11 and 13 give 34 / 3 = 11. Without tanks the level is 1.
    return count ? std::max(1, sum / count) : 1;
}

}  // namespace

// The setup is copied, but the row and the content are kept as references and must outlive the
// World. The level is read from members that are declared, and so filled, before it.
World::World(const BattleSetup& theSetup, const MapTemplet& theRow, const MapContent& content,
             Herald::Mail mail)
    : setup(theSetup),
      row(theRow),
      map(content),
      herald(std::move(mail)),
      dice(setup.seed),
      terrain(content),
      level(levelOf(setup, row)) {}

Vehicle* World::findVehicle(UINT64 id) {
    for (const auto& vehicle : vehicles)
        if (vehicle->id == id) return vehicle.get();
    return nullptr;
}

Thing* World::find(UINT64 id) {
    if (Vehicle* vehicle = findVehicle(id)) return vehicle;
    for (const auto& structure : structures)
        if (structure->id == id) return structure.get();
    return nullptr;
}

Vehicle* World::tankOf(u32 accountId) {
    // Account 0 finds nobody, and assistants are passed over even if they have the same owner.
    for (const auto& vehicle : vehicles)
        if (vehicle->owner == accountId && accountId != 0 && !vehicle->isAssistant) return vehicle.get();
    return nullptr;
}

bool World::areEnemies(UINT64 fighter, i32 camp, const Thing& other) const {
    // Must come first: in happy battles the next line would make a vehicle its own enemy.
    if (fighter == other.id) return false;
    return setup.roomType == ROOM_HAPPY || other.camp != camp || camp == CAMP_TYPE::CAMP_NONE;
}

bool World::hasRoom(CPoint place, const Vehicle& vehicle) const {
    return terrain.hasRoom(place, edgeOf(vehicle));
}

CPoint World::startOf(i32 camp) {
    const bool isForAll = setup.roomType == ROOM_HAPPY;
    const CPoint middle = this->middle();
    std::vector<CPoint> places;
    for (const StartPoint& start : map.startPointInfo)
        if (start.iCamp == camp || isForAll) places.push_back({start.iCenterX, start.iCenterY});
    if (places.empty()) return terrain.nearestRoom(middle);
    // Each camp has its own counter, so three places are given out as 0, 1, 2, 0.
    const CPoint place = places[m_nextStart[camp]++ % places.size()];
    // In automatic battles places move inwards: 800 pixels beside the middle become 500, and 200
    // below the map's centre become 80.
    if (!isAutomatic()) return terrain.nearestRoom(place);
    // The camera rests on the middle of the map: there they are seen from the first moment on.
    return terrain.nearestRoom(
        {middle.x + (place.x - middle.x) * 5 / 8, middle.y + (place.y - map.mapHeight / 2) * 2 / 5});
}

CPoint World::middle() const {
    constexpr i32 ABOVE_CARDS = 75;
    return {map.mapWidth / 2, map.mapHeight / 2 - (setup.roomType == ROOM_EXPEDITION ? ABOVE_CARDS : 0)};
}

bool World::isOnStage(CPoint place) const {
    constexpr i32 HALF_WIDTH = 420;
    const i32 halfHeight = setup.roomType == ROOM_EXPEDITION ? 140 : 210;
    return !isAutomatic() ||
           (std::abs(place.x - middle().x) < HALF_WIDTH && std::abs(place.y - middle().y) < halfHeight);
}

}  // namespace kv::field
