#include "progress/tables/QuestData.h"

#include "core/CStringUtility.h"

namespace kv {

void QuestData::init(pugi::xml_node table) {
    KeyedTable::init(table);
    s_rows.erase(0);
}

const QuestTemplet* QuestData::getTemplet(u32 questId) {
    const auto* quest = KeyedTable::getTemplet(questId);
    if (!quest) return nullptr;
    auto& description = s_rows.at(questId).szDesc;
    description = CStringUtility::replaceAll(description, "\\\"", "\"");
    return quest;
}

std::vector<const QuestTemplet*> QuestData::getTempletListByType(u32 questType) {
    return select([=](const QuestTemplet& quest) { return quest.nType == questType; });
}

}  // namespace kv
