/*
 * Enters windows and screens that are not built yet: opening such a window calls tellNotBuilt and
 * gives null, while such a screen has no maker.
 */
#include "app/Feature.h"

#include "shell/NotBuilt.h"

namespace kv {

void Feature::notBuilt(AnyWindow id, const std::string& className) {
    windows.push_back({id, {className, [className](const void*) {
                                tellNotBuilt(className);
                                return nullptr;
                            }}});
}

void Feature::notBuilt(GameState state, const std::string& className) {
    screens.push_back({state, className, nullptr});
}

}  // namespace kv
