#include "platform/display/Label.h"

#include <gtest/gtest.h>

#include "platform/display/Window.h"

namespace kv {
namespace {

TEST(Label, IsAsLargeAsItsText) {
    const auto label = std::make_shared<Label>("坦克");
    label->setFontSize(40);
    const double width = label->width(), height = label->height();
    EXPECT_NEAR(width, 80, 8);
    label->setText("坦克\n坦克");
    EXPECT_EQ(label->width(), width);
    EXPECT_NEAR(label->height(), height * 2, 2);
    label->setWrapping(true);
    label->setWidth(45);
    EXPECT_NEAR(label->height(), height * 4, 3);
}

}  // namespace
}  // namespace kv
