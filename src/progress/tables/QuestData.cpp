/*
 * Cleans up quest rows after loading, and finds them by type or by the currency they reward.
 */
#include "progress/tables/QuestData.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/tables/ReadTable.h"
#include "protocol/EconomyCodes.h"

namespace kv {

void QuestTemplet::loaded() {
    szDesc = CStringUtility::replaceAll(szDesc, "\\\"", "\"");
}

void QuestData::init(pugi::xml_node table) {
    KeyedTable::init(table);
    s_rows.erase(0);
}

std::vector<const QuestTemplet*> QuestData::getTempletListByType(u32 questType) {
    return select([=](const QuestTemplet& quest) { return quest.nType == questType; });
}

std::optional<CurrenyStruct> QuestData::getCurrenyReward(u32 questId) {
    const QuestTemplet* quest = getTemplet(questId);
    if (!quest) {
        CLog::log(fmt::format("无效的任务id{}", questId), "QuestData");
        return {};
    }
    // A gift amount hides the gold: with nRewardGift 5 and nRewardGolden 100 the caller sees just
    // the 5. With both 0 the answer is gold with the amount 0, not an empty one.
    if (quest->nRewardGift != 0) return CurrenyStruct{COIN_TYPE::COIN_GIFT, quest->nRewardGift};
    return CurrenyStruct{COIN_TYPE::COIN_GOLDEN, quest->nRewardGolden};
}

}  // namespace kv
