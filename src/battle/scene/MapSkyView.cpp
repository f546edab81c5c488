/*
 * Fills the layer above the battle: tiles of the sky picture, where the current map's row names
 * one, and bubbles for sky dialogs. Both attach themselves to this node, and release() lets go of
 * them after the node itself.
 */
#include "battle/scene/MapSkyView.h"

#include "battle/hud/SkyDialogBubble.h"
#include "battle/model/BattleModel.h"
#include "battle/tables/DialogData.h"
#include "player/tables/MapTables.h"

namespace kv {

MapSkyView::MapSkyView() {
    setTouch(Touch::NONE);
    const MapTemplet* map = MapTempletData::getTemplet(BattleModel::getInstance().mapId);
    if (map && !map->szSkyImgFile.empty()) m_tiles.emplace(*this, map->szSkyImgFile);
    m_dialogs.emplace(*this, DialogType::SKY_DIALOG,
                      [](const DialogTemplet& dialog) { return std::make_shared<SkyDialogBubble>(dialog); });
}

void MapSkyView::release() {
    Node::release();
    m_dialogs.reset();
    m_tiles.reset();
}

}  // namespace kv
