#pragma once

#include "practice/PracticeHttp.h"
#include "practice/PracticeServer.h"

namespace kv {

/// Money has come in for so many diamonds. False for an amount that no recharge tier sells.
bool creditRecharge(PracticePlayer& player, u32 diamonds);

/// Somebody claims the diamonds of a purchase that was paid in the store of a phone.
std::string checkPurchase(PracticeServer& server, const PracticeHttp::Fields& form);

}  // namespace kv
