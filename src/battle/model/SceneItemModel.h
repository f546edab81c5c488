#pragma once

#include "battle/model/FieldRecords.h"
#include "core/ModelBase.h"
#include "protocol/BattleRecords.h"

namespace kv {

/// What `SceneItemModel` tells. An item that has gone isn't in the model any more.
struct SceneItemEvent {
    static constexpr Message<ObjInfo> ITEM_ADD{"itemAdd"};
    static constexpr Message<ObjInfo> ITEM_REMOVE{
        "itemRemove"};  // somebody has taken it, or it was destroyed
    static constexpr Message<ObjInfo> ITEM_OVERTIME{"itemOvertime"};  // nobody has
};

/// The items that lie on the field.
class SceneItemModel : public ModelBase {
public:
    static SceneItemModel& getInstance();
    void clearData() { m_items.clear(); }

    void addItemFromList(const std::vector<ObjInfo>& items);
    void removeItem(const UINT64& itemId, bool isOverTime);

    const ObjInfo* getItem(const UINT64& itemId) const { return m_items.find(itemId).get(); }

private:
    SceneItemModel() = default;

    FieldRecords<ObjInfo> m_items;
};

}  // namespace kv
