#pragma once

#include <optional>

#include "battle/scene/MapDialogs.h"

namespace kv {

struct NpcTemplet;
struct ObjInfo;

/// What lies on the ground of the battle, below tanks and buildings, in map pixels: where supplies come down,
/// what is left of buildings, and the effects of the map's scripts.
class MapEffectLayer : public Node {
public:
    MapEffectLayer();
    void release() override;

private:
    void markAirdrops();
    void onNpcDestroyed(const ObjInfo& npc);
    void showDestroyAnimation(const ObjInfo& npc, const std::string& file);
    void showWreck(const ObjInfo& npc, const NpcTemplet& templet);
    void placeWreck(const ObjInfo& npc, const NpcTemplet& templet, const std::string& sheet);

    std::optional<MapDialogs> m_dialogs;
};

}  // namespace kv
