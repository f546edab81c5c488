// Whoever leaves a picture in build/shots/ has it looked at, as far as a program can.
#include "support/Flaws.h"

#include <gtest/gtest.h>

#include "support/Drive.h"

namespace kv {
namespace {

[[maybe_unused]] const bool isWatching = [] {
    Drive::lookAt = [](const Stage& stage, const std::string& name) {
        for (const std::string& flaw : Flaws::of(stage))
            ADD_FAILURE() << name << ": " << flaw;
    };
    return true;
}();

}  // namespace
}  // namespace kv
