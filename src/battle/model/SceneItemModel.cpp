/*
 * Stores field items by id and tells listeners when one comes or goes; removing an unknown id
 * tells nobody.
 */
#include "battle/model/SceneItemModel.h"

namespace kv {

SceneItemModel& SceneItemModel::getInstance() {
    static SceneItemModel model;
    return model;
}

void SceneItemModel::addItemFromList(const std::vector<ObjInfo>& items) {
    for (const ObjInfo& item : items) {
        // The held pointer keeps the record alive even if a listener removes the item during the
        // message.
        const auto added = m_items.put(item.m_objId, item);
        dispatchMsg(SceneItemEvent::ITEM_ADD, *added);
    }
}

void SceneItemModel::removeItem(const UINT64& itemId, bool isOverTime) {
    if (const auto item = m_items.take(itemId))
        dispatchMsg(isOverTime ? SceneItemEvent::ITEM_OVERTIME : SceneItemEvent::ITEM_REMOVE, *item);
}

}  // namespace kv
