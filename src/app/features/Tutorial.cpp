#include "app/features/Features.h"

namespace kv {

void plugInTutorial(Feature& feature) {
    feature.notBuilt(WindowId::UI_GUIDE_TIP, "QuestGuideView");
}

}  // namespace kv
