#pragma once

#include "app/Feature.h"

namespace kv {

// Each fills in what its feature brings, and the slots in which lower rooms have declared what they need from
// it. The file of the same name tells.
void plugInPlayer(Feature& feature);
void plugInShell(Feature& feature);
void plugInBattle(Feature& feature);
void plugInBag(Feature& feature);
void plugInGarage(Feature& feature);
void plugInCommander(Feature& feature);
void plugInShop(Feature& feature);
void plugInRecharge(Feature& feature);
void plugInCampaign(Feature& feature);
void plugInRooms(Feature& feature);
void plugInArena(Feature& feature);
void plugInQuests(Feature& feature);
void plugInTutorial(Feature& feature);
void plugInActivities(Feature& feature);
void plugInSocial(Feature& feature);

/// All of them. The game keeps them as long as it runs.
std::vector<Feature> plugInFeatures();

}  // namespace kv
