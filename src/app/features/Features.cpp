#include "app/features/Features.h"

#include "shell/ShellNeeds.h"

namespace kv {

std::vector<Feature> plugInFeatures() {
    // What forgets the character does so in this order, and notices are taken in it.
    constexpr void (*ALL[])(Feature&) = {plugInPlayer,   plugInShell,      plugInBattle,    plugInRooms,
                                         plugInBag,      plugInGarage,     plugInCommander, plugInShop,
                                         plugInRecharge, plugInCampaign,   plugInArena,     plugInQuests,
                                         plugInTutorial, plugInActivities, plugInSocial};
    std::vector<Feature> features;
    for (const auto plugIn : ALL)
        plugIn(features.emplace_back());
    shellNeeds().resets = allOf(features, &Feature::resets);
    return features;
}

}  // namespace kv
