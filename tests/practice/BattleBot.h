#pragma once

#include <functional>
#include <map>
#include <optional>

#include "practice/battle/Terrain.h"
#include "protocol/BattleMessages.h"
#include "protocol/SceneMessages.h"

namespace kv {

/// A careful beginner who plays through messages alone, as a client does: fires at whoever is nearest,
/// follows who is far away, and drives to the repair point when it gets hot. Uses no skills.
class BattleBot {
public:
    /// `send` takes whole packets to the server.
    BattleBot(const MapContent& map, std::function<void(const Packet&)> send)
        : m_map(map), m_terrain(map), m_send(std::move(send)) {}

    void receive(const Packet& packet);
    /// A 24th of a second has passed.
    void tick();

    struct Seen {
        u32 templateId = 0;
        i32 camp = 0, hp = 0, maxHp = 0;
        CPoint place;

        bool operator==(const Seen&) const = default;
    };
    /// Everything that fights, as this client has been told.
    const std::map<UINT64, Seen>& field() const { return m_field; }
    std::optional<NotifyBattleEnd> result;
    bool isIdle = false;          ///< only watches
    bool isAfterTheBase = false;  ///< shoots at nothing else

private:
    template <IsNetMessage M>
    bool on(const Packet& packet, auto&& take);
    void see(const ObjInfo& object);
    void see(const TankInfo& tank);
    void apply(const SyncSceneData& scene);
    void drive(const Seen* enemy);
    void fire(const Seen& enemy);
    const Seen* nearestEnemy() const;

    const MapContent& m_map;
    field::Terrain m_terrain;
    std::function<void(const Packet&)> m_send;
    std::map<UINT64, Seen> m_field;
    UINT64 m_self;
    CPoint m_place;  ///< where the running step ends
    i32 m_speed = 0;
    i64 m_now = 0, m_steppedUntil = 0;
};

}  // namespace kv
