#pragma once

#include <map>
#include <memory>

#include "battle/scene/AINpcObject.h"
#include "battle/scene/NpcObject.h"
#include "battle/scene/SceneItemView.h"
#include "battle/scene/SelfTank.h"

namespace kv {

/// Who is on the field now, by object ids. Cameras, targets and shots keep the ids of others, and ask here
/// each time. What leaves the battle isn't found any more, but lives to the end of the turn.
struct Actors {
    template <class Actor>
    using ById = std::map<UINT64, std::shared_ptr<Actor>>;

    ById<CTank> tanks;
    ById<AINpcObject> aiNpcs;
    ById<NpcObject> npcs;
    ById<NpcObject> decorations;  ///< placed by the map file; nobody aims at them
    ById<SceneItemView> items;
    std::shared_ptr<SelfTank> selfTank;  ///< also among the tanks, unless it is dead

    // Nothing for those who aren't here.
    CTank* getTank(const UINT64& id) const { return find(tanks, id); }
    AINpcObject* getAINpc(const UINT64& id) const { return find(aiNpcs, id); }
    NpcObject* getNpc(const UINT64& id) const { return find(npcs, id); }
    /// A tank or a computer opponent.
    TankActor* getTankActor(const UINT64& id) const;
    AimObject* getAimObject(const UINT64& id) const;
    IFire* getShooter(const UINT64& id) const;

    template <class Actor>
    static Actor* find(const ById<Actor>& among, const UINT64& id) {
        const auto found = among.find(id);
        return found == among.end() ? nullptr : found->second.get();
    }
};

}  // namespace kv
