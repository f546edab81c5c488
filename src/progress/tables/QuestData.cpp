#include "progress/tables/QuestData.h"

namespace kv {

void QuestData::init(pugi::xml_node table) {
    KeyedTable::init(table);
    s_rows.erase(0);
}

const QuestTemplet* QuestData::getTemplet(u32 questId) {
    const auto* quest = KeyedTable::getTemplet(questId);
    if (!quest) return nullptr;
    auto& description = s_rows.at(questId).szDesc;
    for (auto at = description.find("\\\""); at != std::string::npos; at = description.find("\\\"", at))
        description.erase(at, 1);
    return quest;
}

std::vector<const QuestTemplet*> QuestData::getTempletListByType(u32 questType) {
    return select([=](const QuestTemplet& quest) { return quest.nType == questType; });
}

}  // namespace kv
