#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/CLog.h"
#include "resources/support/SmallWorld.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckProxy.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

/// Plays a start of the game up to the end of the resource check.
struct ResourceCheck : testing::Test, SmallWorld {
    struct Start {
        std::string type;  ///< of the download; "" when there was none
        bool isOver = false, hasFailed = false;
        f64 progress = 0;
    };
    static Start start(bool withExtend = false) {
        Start told;
        ResourceCheckProxy check;
        check.isLoadExtend = withExtend;
        Subscriptions subscriptions;
        subscriptions += check.INIT_COMPLETE.listen([&] {
            told.type = check.downloadType();
            check.beginLoad();
        });
        subscriptions += check.PROGRESS.listen([&](f64 percent) { told.progress = percent; });
        subscriptions += check.COMPLETE.listen([&](bool hadNothingToDo) {
            EXPECT_EQ(hadNothingToDo, told.type.empty());
            told.isOver = true;
            told.hasFailed = check.hasFailed();
        });
        check.initLoad();
        EXPECT_TRUE(turnUntil([&] { return told.isOver; }));
        return told;
    }
    ~ResourceCheck() override {
        if (HasFailure())
            for (const auto& line : CLog::infoList())
                std::cerr << line << '\n';
    }
    static std::string version() { return ResLocalConfigTool::resourceVersionNum(); }

    const Files common{{"zh_CN/a.txt", content(70'000, 1)}, {"zh_CN/ui/b.png", content(2'100'000, 2)}};
    const Files tanks{{"zh_CN/tank/c.atf", content(900'000, 3)}, {"zh_CN/tank/old.atf", content(5'000, 4)}};
    Files all{common};

    ResourceCheck() {
        all.insert(tanks.begin(), tanks.end());
        addPack("resPublic", common);
        addPack("tankPublic", tanks);
        addVersion("1.0.0");
    }
};

TEST_F(ResourceCheck, InstallsOnceAndStartsAtOnceAfterwards) {
    const Start first = start();
    EXPECT_EQ(first.type, DownloadType::INIT);
    EXPECT_FALSE(first.hasFailed);
    EXPECT_DOUBLE_EQ(first.progress, 100);
    EXPECT_EQ(installed(), summary(all));
    EXPECT_EQ(version(), "1.0.0");

    server.takeRequests();
    EXPECT_EQ(start().type, "");
    EXPECT_EQ(server.takeRequests().size(), 2u);  // the two lists
}

}  // namespace
}  // namespace kv
