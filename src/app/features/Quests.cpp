#include "app/features/Features.h"

namespace kv {

void plugInQuests(Feature& feature) {
    feature.notBuilt(WindowId::QUEST_VIEW, "QuestView");
    feature.notBuilt(WindowId::UI_MONTHCARD, "MonthcardView");
}

}  // namespace kv
