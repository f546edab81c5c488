#include <gmock/gmock.h>

#include "support/Drive.h"
#include "theme/C2DButton.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {
namespace {

TEST(Gallery, Buttons) {
    setPictureFolders({std::string(KV_SOURCE_DIR) + "/build/app"});
    Drive drive;
    const auto back = std::make_shared<Picture>(ui("login/background.png"));
    drive.stage()->add(back);
    const ButtonLook* looks[] = {&Btn_2_3, &Btn_2_7,         &Btn_3_1,          &Btn_2_2, &Btn_2_4, &Btn_2_1,
                                 &Btn_2_8, &Btn_180_75_blue, &Btn_180_75_green, &Btn_6_2, &Btn_4_1};
    double y = 20;
    for (const auto* look : looks) {
        double x = 40;
        for (int state = 0; state < 3; ++state) {
            auto button = part<C2DButton>(*look).at(x, y).with({part<ButtonLabel1>("领取奖励")}).node();
            drive.stage()->add(button);
            auto typed = std::static_pointer_cast<C2DButton>(button);
            if (state == 1) typed->skin()->showState(ButtonState::DOWN, false);
            if (state == 2) typed->setEnabled(false);
            x += look->size.width + 20;
        }
        y += look->size.height + 8;
    }
    drive.picture("theme-buttons");
}

}  // namespace
}  // namespace kv
