/*
 * Checks the message boxes, tips, questions and notices that CommonBoxes puts on the screen when
 * messages arrive. The fixture gives it a root node on the stage, notes each answer in a string
 * and counts the tip sounds. Most tests send a message, tap or press a key, and see which box is
 * there and which answer was given. The last two go beyond this: one opens a question as a
 * registered window, the other fills system tips from a table without any box.
 */
#include <gtest/gtest.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/CommonBoxes.h"
#include "core/LoadRows.h"
#include "core/OpenedWindowManager.h"
#include "core/PlainBoxes.h"
#include "core/Send.h"
#include "core/SystemTipTool.h"
#include "core/tables/SystemTipData.h"
#include "platform/display/Shapes.h"
#include "platform/display/TextInput.h"
#include "platform/io/Device.h"
#include "support/Drive.h"

namespace kv {
namespace {

class BoxesTest : public testing::Test {
protected:
    BoxesTest() {
        usePlainBoxes();
        // Counts in place of a real sound. It holds on to this fixture, and the next one puts its
        // own in its place.
        boxNeeds().playTipSound = [this] { ++sounds; };
        drive.stage()->add(root);
        boxes.emplace(*root);
    }
    CallBackMessageStruct question(const std::string& text) {
        // The text is copied into both answers, because they run long after this call has
        // returned.
        return {text, [this, text] { happened += text + " yes "; },
                [this, text] { happened += text + " no "; }};
    }

    Drive drive;
    std::shared_ptr<Node> root = std::make_shared<Node>();
    // Optional, so that a test can let the boxes go early. Declared after the root, it is also
    // destroyed before it.
    std::optional<CommonBoxes> boxes;
    std::string happened;
    int sounds = 0;
};

TEST_F(BoxesTest, AMessageStaysUntilItIsClosed) {
    Send::sendMessage(MsgType::MESSAGE_BOX, "one");
    Send::sendMessage(MsgType::MESSAGE_BOX, "two");
    EXPECT_EQ(drive.text("txtContent"), "two");
    EXPECT_EQ(root->children().size(), 1u);
    // The second text goes into the place of the first, so there is one box and only one sound.
    EXPECT_EQ(sounds, 1);
    EXPECT_EQ(drive.find("txtContent")->parent()->toStage({0, 0}), (Point{460, 270}));
    // Much longer than a tip would last, to show that a message does not go by itself.
    drive.step(5000);
    drive.tap("btnCancel");
    EXPECT_TRUE(root->children().empty());
}

TEST_F(BoxesTest, AFieldBeneathABoxHearsNoKeys) {
    const auto field = std::make_shared<TextInput>();
    field->setName("field");
    field->setSize(100, 40);
    root->add(field);
    drive.tap("field");
    drive.type("a");
    // The field had the keys until now; the box takes them away, so the b does not arrive.
    Send::sendMessage(MsgType::MESSAGE_BOX, "one");
    drive.type("b");
    EXPECT_EQ(field->text(), "a");
}

TEST_F(BoxesTest, ATipGoesByItselfTwoSecondsAfterTheLastOne) {
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, "one");
    drive.step(1500);
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, "two");
    // Three seconds after the first tip but only 1.5 after the second: the new one has started the
    // two seconds again. The 600 ms below then go past the end.
    drive.step(1500);
    EXPECT_EQ(drive.text("txtContent"), "two");
    drive.step(600);
    EXPECT_TRUE(root->children().empty());
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, "three");
    drive.tap("btnConfirm");
    EXPECT_TRUE(root->children().empty());
    // Only two sounds for three tips, because the second one took over a box that was already
    // there.
    EXPECT_EQ(sounds, 2);
}

TEST_F(BoxesTest, WhoTapsATipTooLateTapsNothingBeneathIt) {
    int taps = 0;
    root->setSize(1920, 1080);
    const auto beneath = std::make_shared<Box>(0x000000);
    beneath->setSize(1920, 1080);
    // The node keeps the listener itself, so it lasts as long as the node does.
    beneath->keep(beneath->on(EventType::TAP, [&] { ++taps; }));
    root->add(beneath);
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, "one");
    drive.step(2100);
    ASSERT_FALSE(drive.shows("txtContent"));
    // The tip ended 100 ms ago, but for a short while its place still takes the taps meant for it.
    // Another 300 ms later they reach what lies beneath.
    drive.tap(Point{960, 540});
    EXPECT_EQ(taps, 0);
    drive.step(300);
    drive.tap(Point{960, 540});
    EXPECT_EQ(taps, 1);
}

TEST_F(BoxesTest, TheEnterKeyAnswersTheLatestBox) {
    OpenedWindowManager::getInstance().listenTo(*root);
    // With no field in focus the keys go to the root, where the window manager listens.
    drive.stage()->setDefaultFocus(root);
    Send::sendMessage(MsgType::SHOW_ASK_BOX, question("first"));
    Send::sendMessage(MsgType::MESSAGE_BOX, "second");
    drive.press(Key::ENTER);
    // The first press closes only the message on top; the question beneath must not be answered by
    // it.
    EXPECT_EQ(happened, "");
    EXPECT_EQ(drive.text("txtContent"), "first");
    drive.press(Key::ENTER);
    EXPECT_EQ(happened, "first yes ");
    EXPECT_TRUE(root->children().empty());
    // The manager outlives the test, so it has to stop listening to a root that is about to go.
    OpenedWindowManager::getInstance().release();
}

TEST_F(BoxesTest, ANoticeHasItsConsequenceHoweverItIsDismissed) {
    for (const char* button : {"btnConfirm", "btnCancel"}) {
        Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX, question(button));
        drive.tap(button);
        EXPECT_TRUE(root->children().empty());
    }
    // Both buttons run the first answer; the second one is not used for a notice.
    EXPECT_EQ(happened, "btnConfirm yes btnCancel yes ");
}

TEST_F(BoxesTest, NoticesWaitForEachOtherUntilTheScreenChanges) {
    const auto tell = [](const CallBackMessageStruct& notice) {
        Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX, notice);
    };
    const auto read = [this] {
        // The place is remembered, because the button may be gone after the first tap. The second
        // tap must not confirm the notice that comes next.
        const Point button = Drive::middleOf(*drive.find("btnConfirm"));
        drive.tap(button);
        drive.tap(button);  // a nervous finger
        drive.step(400);
        return drive.shows("txtContent") ? drive.text("txtContent") : "";
    };
    // The answer sends another notice, which has to queue behind those already waiting.
    tell({"late", [&] { tell(question("again")); }});
    tell(question("lost"));
    // A notice with the same text as a waiting one is dropped, so "lost" is read once and the
    // first one's answer is kept.
    tell({"lost", {}});  // says the same, and leads nowhere
    EXPECT_EQ(drive.text("txtContent"), "late");
    // Goes before the notice being shown, which is not lost but returns once this one has been
    // read.
    boxes->tellFirst(question("first"));
    EXPECT_EQ(read(), "late");
    EXPECT_EQ(read(), "lost");
    EXPECT_EQ(read(), "again");
    EXPECT_EQ(read(), "");
    EXPECT_EQ(happened, "first yes lost yes again yes ");

    tell({"home", [&] {
              // Empties the queue first and tells the new notice afterwards; the other way round
              // the new one would be thrown away too.
              boxes->closeWhatWasAsked();
              tell(question("of the new screen"));
          }});
    tell(question("of the old screen"));
    EXPECT_EQ(read(), "of the new screen");
    EXPECT_EQ(read(), "");
}

TEST_F(BoxesTest, AQuestionHasTwoAnswersAndTheNextOneReplacesIt) {
    Send::sendMessage(MsgType::SHOW_ASK_BOX, question("a"));
    Send::sendMessage(MsgType::SHOW_ASK_BOX, question("b"));
    EXPECT_EQ(root->children().size(), 1u);
    drive.tap("btnCancel");
    // The first question was replaced without an answer, so nothing of it is noted, not even a no.
    EXPECT_EQ(happened, "b no ");

    // The answer leads to the next question.
    Send::sendMessage(
        MsgType::SHOW_ASK_BOX,
        CallBackMessageStruct{"c", [this] { Send::sendMessage(MsgType::SHOW_ASK_BOX, question("d")); }});
    // The next question opens from within this answer and must survive the closing of the box that
    // led to it.
    drive.tap("btnConfirm");
    EXPECT_EQ(drive.text("txtContent"), "d");
    drive.tap("btnConfirm");
    EXPECT_EQ(happened, "b no d yes ");
    EXPECT_TRUE(root->children().empty());
}

TEST_F(BoxesTest, TheGameIsLeftOnlyWhenThePlayerSaysSo) {
    struct Machine : Device {
        int quits = 0;
        // Counts the call, so that the test itself is not ended.
        void quit() override { ++quits; }
    };
    const auto machine = std::make_shared<Machine>();
    // The facts are copied from the present device before it is replaced, since device() gives the
    // new one afterwards.
    machine->facts = device().facts;
    setDevice(machine);

    Send::sendMessage(MsgType::GAME_EXIT_COMFIRM, "leave?");
    Send::sendMessage(MsgType::GAME_EXIT_COMFIRM, "leave??");
    EXPECT_EQ(drive.text("txtContent"), "leave??");
    drive.tap("btnCancel");
    EXPECT_EQ(machine->quits, 0);
    Send::sendMessage(MsgType::GAME_EXIT_COMFIRM, "leave?");
    drive.tap("btnConfirm");
    EXPECT_EQ(machine->quits, 1);
    EXPECT_TRUE(root->children().empty());
}

TEST_F(BoxesTest, ReleasedBoxesAreGoneAndHearNothing) {
    Send::sendMessage(MsgType::MESSAGE_BOX, "one");
    Send::sendMessage(MsgType::SHOW_ASK_BOX, question("a"));
    boxes.reset();
    EXPECT_TRUE(root->children().empty());
    Send::sendMessage(MsgType::MESSAGE_BOX, "two");
    EXPECT_TRUE(root->children().empty());
    // Taking the boxes away is not an answer: neither yes nor no is called for the open question.
    EXPECT_EQ(happened, "");
}

TEST_F(BoxesTest, AQuestionCanBeARegisteredWindow) {
    auto& windows = CWindowManager::getInstance();
    windows.registerWindow(WindowId::COMMON_ASK_WINDOW, windowType<AskBoxView>(WindowId::COMMON_ASK_WINDOW),
                           root);
    const auto box =
        std::dynamic_pointer_cast<AskBoxView>(windows.openWindow(WindowId::COMMON_ASK_WINDOW, false));
    // Stops here if the window is of another type, as the lines below use the pointer.
    ASSERT_TRUE(box);
    box->initByStruct(question("a"));
    auto click = box->confirmClick.listen([this] { happened += "first "; });
    drive.tap("btnConfirm");
    // Listeners on confirmClick run before the answer given in the struct.
    EXPECT_EQ(happened, "first a yes ");
    EXPECT_FALSE(windows.isWindowOpened(WindowId::COMMON_ASK_WINDOW));
}

TEST(SystemTipTest, TipsAreFilledFromLeftToRight) {
    loadRows<SystemTipData>(R"(
        <r><iId>1</iId><iType>2</iType><szContent>%s hit %s</szContent></r>
        <r><iId>2</iId><iType>1</iType><szContent>chat</szContent></r>
        <r><iId>3</iId><iType>4</iType><szContent>battle</szContent></r>)");
    std::vector<std::string> tips;
    auto shown = Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI,
                                  [&](const std::string& text) { tips.push_back(text); });
    // Inserted text is not searched again, so the %s from the first value stays as it is and b
    // goes to the second place. The c has no place and is dropped.
    SystemTipTool::showSystemTip(1, {"%s", "b", "c"});
    // A place without a value keeps its %s.
    SystemTipTool::showSystemTip(1, {"a"});
    SystemTipTool::showSystemTip(2);
    EXPECT_EQ(tips, (std::vector<std::string>{"%s hit b", "a hit %s"}));
    // The tip of type 1 appeared neither among these tips nor in the log, unlike type 4 below,
    // which is logged as not handled.
    EXPECT_TRUE(CLog::infoList().empty());
    SystemTipTool::showSystemTip(3);
    EXPECT_EQ(CLog::infoList().front(), "未处理的系统提示类型：4 @SystemTipTool");
    SystemTipTool::showSystemTip(9);
    // A number that is not in the table is logged and nothing is shown. The newest entry stands at
    // the front of the list.
    EXPECT_EQ(CLog::infoList().front(), "无效的系统提示ID:9 @SystemTipTool");
}

}  // namespace
}  // namespace kv
