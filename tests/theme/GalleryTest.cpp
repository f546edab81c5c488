#include <gmock/gmock.h>

#include "core/CommonBoxes.h"
#include "core/GameText.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/tables/LevelTables.h"
#include "support/Drive.h"
#include "theme/C2DButton.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"
#include "theme/MessageBoxFrame.h"
#include "theme/SellFrame.h"
#include "theme/TopMenuProxy.h"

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
            auto button = part<C2DButton>(*look, "领取奖励").at(x, y).node();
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

TEST(Gallery, Boxes) {
    setPictureFolders({std::string(KV_SOURCE_DIR) + "/build/app"});
    dressMessageBoxes();
    Drive drive;
    const auto root = std::make_shared<Node>();
    root->add(std::make_shared<Picture>(ui("login/background.png")));
    drive.stage()->add(root);
    CommonBoxes boxes(*root);
    Send::sendMessage(MsgType::MESSAGE_BOX, GameText::TIP_15);
    drive.step(500);
    drive.picture("theme-message-box");
    drive.tap("btnClose");
    Send::sendMessage(MsgType::SHOW_ASK_BOX,
                      CallBackMessageStruct{"是否花费50钻石购买10点技能点？\n(今日已购买2次)", [] {}});
    drive.step(500);
    drive.picture("theme-ask-box");
}

TEST(Gallery, Window) {
    setPictureFolders({std::string(KV_SOURCE_DIR) + "/build/app"});
    Drive drive;
    drive.stage()->add(std::make_shared<Picture>(ui("login/background.png")));
    const auto window = std::make_shared<SellFrame>();
    window->setPosition(430, 140);
    window->btnItem->setSelected(true);
    window->lstGoods->setItems<Goods>({{"金币", "icon/i0_gold.png", 1200},
                                       {"体力", "icon/i0_power.png", 60},
                                       {"远征币", "icon/i0_expedition.png", 88000},
                                       {"竞技勋章", "icon/i0_challenge.png", 15},
                                       {"钻石", "icon/i0_diamond2.png", 15}});
    window->lstGoods->select(1);
    window->frmPrice->lblPrice->setText("128500");
    drive.stage()->add(window);
    drive.step(500);
    const auto bar = std::make_shared<TopFunctionsFrame>();
    CharModel::getInstance().level = 1;
    CharModel::getInstance().curThew = 86;
    CharModel::getInstance().setCurrency({.m_iCash = 2360, .m_iGolden = 128500});
    loadRows<CharLevelData>("<r><nLevel>1</nLevel><nThewMax>120</nThewMax></r>");
    TopMenuProxy proxy(bar);
    drive.stage()->add(bar);
    drive.stage()->add(std::make_shared<C2DButton>(ButtonSkin_back));
    drive.press(Drive::middleOf(*bar->frmThew->lblNum));
    drive.picture("theme-window");
}

}  // namespace
}  // namespace kv
