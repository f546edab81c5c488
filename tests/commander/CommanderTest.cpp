/*
 * Walks through the commander's screens as a player would: wearing, advancing and enhancing
 * equipment, converting materials, producing drawings and researching. The fixture registers the
 * windows, enters the world with a stock of materials and opens SelfInfoView on the stage. Tests
 * tap named nodes, let time pass and call settle, and then compare the labels with the character
 * and the items behind them. Since an improvement is charged before it is carried out, time and
 * settle have to alternate in the right order.
 */
#include "bag/BagGame.h"
#include "commander/CharLevelUpView.h"
#include "commander/CharPowerInfoView.h"
#include "commander/CharPowerMovieView.h"
#include "commander/MeterialConvertView.h"
#include "commander/ResearchView.h"
#include "commander/RuleViews.h"
#include "commander/SelfInfoView.h"
#include "commander/SetProductNumView.h"
#include "commander/TechCenterView.h"
#include "commander/UpdateCharEquipView.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "player/CharTool.h"
#include "player/EquipTool.h"
#include "support/Unhurried.h"

namespace kv {
namespace {

constexpr u32 CANVAS = 53002, FIBRE = 53003;
// The number of the part as getEquip takes it; the piece next to it is 1.
constexpr i32 GOGGLES = 0;
// Milliseconds: the first lets the charge after a press run out, the second lets what is shown
// afterwards play to its end.
constexpr i64 UNTIL_CHARGED = 2000, UNTIL_ALL_IS_SHOWN = 6000;

struct CommanderScreen : BagGame {
    CommanderScreen() {
        window<UpdateCharEquipView>(WindowId::UPDATE_CHAR_EQUIP);
        window<MeterialConvertView>(WindowId::METERIAL_CONVERT);
        window<CharEquipRuleView>(WindowId::CHAR_EQUIP_RULE);
        window<CharPowerInfoView>(WindowId::CHAR_POWER_INFO);
        window<CharLevelUpView>(WindowId::CHAR_LEVEL_UP);
        window<TechCenterView>(WindowId::TECH_CENTER);
        window<TechRuleView>(WindowId::TECH_RULE);
        window<SetProductNumView>(WindowId::SET_PRODUCT_NUM);
        window<ResearchView>(WindowId::BATTLE_RESEARCH);
        // Entered with 400 each of the first three materials and 100 of the last, enough for the
        // many attempts at enhancement below.
        enterWorld(CONTAINER_TYPE::CT_GROCERY, {{53001, 400}, {53002, 400}, {53003, 400}, {53004, 100}});
    }
    // Released here, while the stage and the windows of the base class still exist.
    ~CommanderScreen() override { leave(); }
    void open() {
        screen = std::make_shared<SelfInfoView>();
        // Placed at the very bottom, so that the windows appear above the screen.
        drive.stage()->addAt(screen, 0);
        drive.step(500);
    }
    void leave() {
        // The member is emptied before the view is released, so leaving twice does no harm. The
        // destructor relies on that after tests that have already left.
        if (screen) GUITools::releaseChild(std::exchange(screen, nullptr));
    }
    void wearBetterEquipment() {
        drive.tap("btnEquip");
        settle();
        drive.step(100);
    }
    ItemPtr worn(i32 part) { return items.getEquip(part); }
    /// Presses the golden button, and lets everything that follows come to its end.
    void improve() {
        drive.tap("btnImprove");
        // The request goes out only when the charge is full, so settling earlier would find
        // nothing to do. The second settle takes up what arises while the result is being shown.
        stepUnhurried(drive, UNTIL_CHARGED);
        settle();
        stepUnhurried(drive, UNTIL_ALL_IS_SHOWN);
        settle();
    }

    std::shared_ptr<SelfInfoView> screen;
};

TEST_F(CommanderScreen, OffersWhatIsBetterThanWhatIsWorn) {
    const i32 power = character.milExp;
    open();
    // Five pieces are better than what is worn. The sixth part has none, which its frame says
    // below.
    EXPECT_EQ(drive.find("grpEquip")->children().size(), 5u);
    wearBetterEquipment();
    EXPECT_FALSE(windows.isWindowOpened(WindowId::UPDATE_CHAR_EQUIP));
    EXPECT_EQ(drive.text("frmEquip6"), GameText::UI_TEXT_113) << "nothing for this part";
    EXPECT_GT(character.milExp, power);
    EXPECT_EQ(drive.text("lblPower"), fmt::to_string(i32(character.milExp)));
    // The old screen has to go first, since open would overwrite the pointer and leave the old
    // view on the stage.
    leave();
    open();
    // With the better pieces on there is nothing to offer, so the window does not open by itself
    // this time.
    EXPECT_FALSE(windows.isWindowOpened(WindowId::UPDATE_CHAR_EQUIP));
}

TEST_F(CommanderScreen, EquipmentIsAdvancedAndEnhancedWithAFailureAmongIt) {
    open();
    wearBetterEquipment();
    drive.tap("btnUpgrade");
    drive.step(100);
    const u32 before = worn(GOGGLES)->m_templateId;
    const i32 power = character.milExp;
    improve();
    // The piece is replaced by the one whose template number is 10 higher.
    EXPECT_EQ(worn(GOGGLES)->m_templateId, before + 10);
    EXPECT_GT(character.milExp, power);

    drive.tap("btnEquipEnhance");
    drive.step(100);
    bool hasFailed = false;
    // The listener is held in a variable so that it lasts through the loop. It checks at the
    // moment of a failure that the piece has a cost recorded in m_upCost.
    const auto results = Send::getMessage(MsgType::NOTIFY_EQUIP_ENHANCE_RESULT, [&](bool isOk) {
        if (isOk) return;
        hasFailed = true;
        EXPECT_GT(worn(GOGGLES)->m_upCost, 0);
    });
    // Goes on until the piece is at level 10 and a failure has been seen. The limit of 40 keeps
    // the test from running for ever if one of them never comes.
    for (int attempt = 0; attempt < 40 && (worn(GOGGLES)->m_upLevel < 10 || !hasFailed); ++attempt) {
        const i32 level = worn(GOGGLES)->m_upLevel;
        improve();
        // One press may raise the piece by one level at most, and a failure by none.
        EXPECT_LE(worn(GOGGLES)->m_upLevel, level + 1);
    }
    EXPECT_TRUE(hasFailed);
    EXPECT_EQ(worn(GOGGLES)->m_upLevel, 10);
    drive.step(500);
    // At the highest level a text takes the place of the button, so there is nothing left to
    // press.
    EXPECT_EQ(drive.text("lblFull"), GameText::COMMANDER_FULL_ENHANCE);
    EXPECT_FALSE(drive.shows("btnImprove"));
    EXPECT_EQ(drive.text("lblPower"), fmt::to_string(i32(character.milExp)));
}

TEST_F(CommanderScreen, AChargeIsForThePieceThatLayThere) {
    open();
    wearBetterEquipment();
    drive.tap("btnEquipEnhance");
    drive.step(100);
    drive.tap("btnImprove");
    // Another piece is chosen while the charge is still running. The inner frame is looked for
    // within frmEquip2, because the name frmEquip alone would not say which slot is meant.
    drive.tap(*drive.find("frmEquip2")->find("frmEquip"));
    stepUnhurried(drive, UNTIL_CHARGED);
    settle();
    EXPECT_EQ(worn(1)->m_upLevel, 0);
    // The goggles lay there when the button was pressed, so they get the level and not the piece
    // chosen since.
    EXPECT_EQ(worn(GOGGLES)->m_upLevel, 1);
}

TEST_F(CommanderScreen, HowAnEnhancementWentIsSeenOverAnyTab) {
    open();
    wearBetterEquipment();
    drive.tap("btnEquipEnhance");
    drive.step(100);
    // The panel that holds the tab buttons stays when the tab changes, so its children are counted
    // before the press.
    const Node& panel = *drive.find("btnEquipEnhance")->parent();
    const std::size_t parts = panel.children().size();
    drive.tap("btnImprove");
    // The tab is left before the charge is full, and the result must still appear.
    drive.tap("btnProperty");
    stepUnhurried(drive, UNTIL_CHARGED);
    settle();
    drive.step(100);
    // What is shown was added to the panel itself; on the tab it would have gone out of sight
    // together with it.
    EXPECT_GT(panel.children().size(), parts);
}

TEST_F(CommanderScreen, MaterialsBecomeBetterOnes) {
    windows.openWindow(WindowId::METERIAL_CONVERT, FIBRE);
    drive.step(300);
    const u32 canvas = ItemTool::getItemNum(CANVAS), fibre = ItemTool::getItemNum(FIBRE);
    const i32 gold = character.gold;
    // Raises the number from one to two. Each piece of fibre takes 3 canvas and 300 gold, so 6
    // canvas and 600 gold go for 2 fibre.
    drive.tap("btnAdd");
    EXPECT_EQ(drive.text("lblCostCoin"), "600");
    drive.tap("btnConvert");
    settle();
    EXPECT_EQ(ItemTool::getItemNum(CANVAS), canvas - 6);
    EXPECT_EQ(ItemTool::getItemNum(FIBRE), fibre + 2);
    EXPECT_EQ(character.gold, gold - 600);
    // The label sets what is owned against what one piece needs: of 400 canvas, 394/3 remains.
    EXPECT_EQ(drive.text("lblSourceNum"), fmt::format("{}/3", canvas - 6));
}

TEST_F(CommanderScreen, DrawingsAreProducedGivenAndBecomeResearch) {
    windows.openWindow(WindowId::TECH_CENTER);
    drive.step(300);
    EXPECT_EQ(drive.text("lblTechItemNum"), "36");
    const i32 cash = character.cash;
    drive.tap("btnChemMerge");
    settle();
    // Gives the display time to finish before the numbers are read.
    drive.step(5000);
    EXPECT_EQ(character.cash, cash - 250);
    // Only the growth is certain here, so the label is compared with the character's own count and
    // not with a fixed number.
    EXPECT_GT(character.worshipData()->nItemCount, 36u);
    EXPECT_EQ(drive.text("lblTechItemNum"), fmt::to_string(character.worshipData()->nItemCount));

    drive.tap("btnSetNum");
    drive.step(300);
    drive.tap("btnAdd");
    drive.tap("btnConfirm");
    settle();
    EXPECT_EQ(drive.text("lblSendNum"), "4");

    drive.tap("btnEnterResearch");
    drive.step(300);
    // The research frame is the last child of its window, and the card is the first of its
    // properties.
    const auto card = std::dynamic_pointer_cast<ResearchCenterFrame>(
                          windows.getWindow(WindowId::BATTLE_RESEARCH)->children().back())
                          ->properties[0];
    EXPECT_EQ(card->lblName->text(), "LV.2 生命");
    const i32 power = character.milExp;
    drive.tap(*card->btnUpgrade);
    settle();
    EXPECT_EQ(card->lblName->text(), "LV.3 生命");
    EXPECT_EQ(card->lblNowValue->text(), "1.5%");
    // The card already shows the new level, but the gain in power is read only after everything
    // has been played and settled.
    stepUnhurried(drive, UNTIL_ALL_IS_SHOWN);
    settle();
    EXPECT_EQ(character.milExp, power + 80);
}

TEST_F(CommanderScreen, TheFilmOfPowerGoesThroughARankAndCloses) {
    const auto film = std::make_shared<CharPowerMovieView>(MilExpChangeStruct{65000, 67000});
    bool isClosed = false;
    // Kept in a variable, so that the listener is still there when the film closes itself much
    // later.
    const auto closing = film->windowClose.listen([&] { isClosed = true; });
    drive.stage()->add(film);
    drive.step(1000);
    // For the first second the old number stands still; a second later the new one has been
    // reached.
    EXPECT_EQ(drive.text("lblPower"), "65000");
    drive.step(1000);
    EXPECT_EQ(drive.text("lblPower"), "67000");
    EXPECT_EQ(drive.text("lblResult"), "+2000");
    drive.step(1500);
    drive.picture("commander-power");
    EXPECT_FALSE(isClosed);
    // A change that comes while the film is still open starts it anew with its own numbers, here
    // 66900 - 67000 = -100. It therefore closes only some time after this second run.
    film->update({67000, 66900});
    drive.step(2100);
    EXPECT_EQ(drive.text("lblResult"), "-100");
    drive.step(4000);
    EXPECT_TRUE(isClosed);
    // The test put the film on the stage without the window manager, so it also has to release it.
    GUITools::releaseChild(film);
}

/// Otherwise nobody would hear of what the levels between them open.
TEST_F(CommanderScreen, LevelsThatComeTogetherAreCelebratedTogether) {
    // Set without telling anyone, so that the listeners first hear of 14. That becomes the old
    // level, and the rise to 16 is counted from there.
    character.level.setSilently(0);
    character.level = 14;
    character.level = 16;
    windows.openWindow(WindowId::CHAR_LEVEL_UP);
    drive.step(1500);
    EXPECT_EQ(drive.text("lblOldLevel"), "14");
    EXPECT_EQ(drive.text("lblNewLevel"), "16");
    EXPECT_EQ(drive.text("txtDesc"), "对战\n晶矿寻宝");
    windows.closeWindow(WindowId::CHAR_LEVEL_UP);
}

TEST_F(CommanderScreen, IsAPictureInBothLanguages) {
    for (const std::string language : {"zh_CN", "vi_VN"}) {
        // The language is set before the screen is built, so that its texts are made in it.
        speak(language);
        open();
        ASSERT_TRUE(windows.isWindowOpened(WindowId::UPDATE_CHAR_EQUIP));
        drive.picture("commander-better-" + language);
        // The better pieces are put on only in the second and last round. Worn in the first, they
        // would leave nothing to offer, and the check above would fail in the next round.
        if (language == "vi_VN")
            wearBetterEquipment();
        else
            windows.closeWindow(WindowId::UPDATE_CHAR_EQUIP);
        drive.picture("commander-" + language);
        drive.tap("btnUpgrade");
        drive.step(300);
        drive.picture("commander-upgrade-" + language);
        drive.tap("btnEquipEnhance");
        drive.step(300);
        drive.picture("commander-enhance-" + language);
        // Takes any window with whatever data it needs. It is closed again after its picture, so
        // that it does not stand in the next one.
        const auto shoot = [&](const auto& id, const std::string& name, const auto&... data) {
            windows.openWindow(id, data...);
            drive.step(1500);
            drive.picture("commander-" + name + "-" + language);
            windows.closeWindow(id);
        };
        shoot(WindowId::METERIAL_CONVERT, "convert", FIBRE);
        shoot(WindowId::CHAR_EQUIP_RULE, "rules");
        shoot(WindowId::CHAR_POWER_INFO, "power-info");
        shoot(WindowId::CHAR_LEVEL_UP, "level-up");
        shoot(WindowId::TECH_CENTER, "tech");
        shoot(WindowId::SET_PRODUCT_NUM, "give");
        shoot(WindowId::BATTLE_RESEARCH, "research");
        // Without this the next round would open a second screen above the first.
        leave();
    }
}

}  // namespace
}  // namespace kv
