/*
 * Drives a horizontal paged list of three pages through a simulated stage and checks two outputs
 * against each other: the dots in its indicator and the LIST_PAGE_CHANGE messages. Setting the
 * position in code moves the lit dot silently, while a drag also sends one message.
 */
#include <gtest/gtest.h>

#include "core/Send.h"
#include "support/Drive.h"
#include "theme/PagedListSkin.h"

namespace kv {
namespace {

// As large as the list's view, so page n starts at x = 400 * n.
struct Page : RowOf<int> {
    Page() : RowOf(400, 200) {}
    void show(const int&) override {}
};

TEST(PagedList, LightsTheDotOfThePageAndTellsItOnceForEachScroll) {
    Drive drive;
    const auto pages = std::make_shared<PagedListSkin>(Scroller::Direction::HORIZONTAL, 240);
    pages->setSize(400, 200);
    pages->list()->setRow<Page>();
    pages->list()->setItems<int>({1, 2, 3});
    drive.stage()->add(pages);
    drive.turn();
    std::vector<i32> told;
    const auto changes = Send::getMessage(MsgType::LIST_PAGE_CHANGE, [&](i32 page) { told.push_back(page); });

    const auto& indicator = *pages->children()[1];
    ASSERT_EQ(indicator.children().size(), 3u);
    EXPECT_EQ(indicator.x(), (400 - 3 * 24) / 2);
    EXPECT_EQ(indicator.y(), 200);
    EXPECT_EQ(indicator.children()[0]->width(), 12);
    const auto lit = [&] {
        std::string dots;
        for (const auto& dot : indicator.children())
            dots += dot->alpha() == 1 ? "o" : ".";
        return dots;
    };
    EXPECT_EQ(lit(), "o..");
    // 600 is halfway between pages 1 and 2, and the later one is lit.
    pages->list()->setScrollPosition({600, 0});
    EXPECT_EQ(lit(), "..o");
    EXPECT_TRUE(told.empty());

    // Dragging 300 to the right goes back from 600 towards page 1 at 400.
    drive.drag({50, 100}, {350, 100});
    drive.step(2000);
    EXPECT_EQ(lit(), ".o.");
    EXPECT_EQ(told, std::vector<i32>{1});
    pages->list()->clear();
    drive.turn();
    EXPECT_TRUE(indicator.children().empty());
}

}  // namespace
}  // namespace kv
