/*
 * Finds one guide step by scanning the rows of a single quest or condition; the first match in
 * table order wins, and nullptr means that there is none.
 */
#include "player/tables/GuideTables.h"

namespace kv {
namespace {

const QuestGuideTemplet* firstOf(const std::vector<QuestGuideTemplet>* steps, auto&& isWanted) {
    if (!steps) return nullptr;
    const auto step = std::ranges::find_if(*steps, isWanted);
    return step == steps->end() ? nullptr : &*step;
}

}  // namespace

const QuestGuideTemplet* QuestGuideData::getQuestTemplet(u32 questId, i32 questState, u32 step) {
    return firstOf(getQuestTempletList(questId), [=](const QuestGuideTemplet& row) {
        return row.iQuestState == questState && row.nStep == step;
    });
}

const QuestGuideTemplet* QuestGuideData::getConditionTemplet(u32 conditionId, u32 step) {
    // False in the key stands for every guide type other than QUEST.
    return firstOf(getTempletList({false, conditionId}),
                   [=](const QuestGuideTemplet& row) { return row.nStep == step; });
}

}  // namespace kv
