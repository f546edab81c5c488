#pragma once

#include "app/GameRun.h"

namespace kv {

/// A commander who has come far, and is at home. Pictures are named after the language.
struct RichRun : testing::Test {
    std::optional<GameRun> run;
    std::string language;

    void enter(const GameRun::Options& options = {}) {
        language = options.language;
        run.emplace(options);
        ASSERT_TRUE(run->goHomeAs("rich"));
        run->step(1000);
    }
    PracticePlayer& player() { return *run->server.findPlayer("rich"); }
};

}  // namespace kv
