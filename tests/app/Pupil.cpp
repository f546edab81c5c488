/*
 * Plays the tutorial by reacting to what is on the screen. Each call of obey() does one thing, and
 * the order of its checks decides which: battle, result and dialogs come before hints, and the
 * guide's pointer comes last. followToTheEnd() repeats this until the last quest is gone, while
 * read() keeps the words and fails when one comes again.
 */
#include "app/Pupil.h"

#include <fmt/format.h>

#include "core/CWindowManager.h"
#include "progress/quests/QuestModel.h"
#include "progress/tutorial/DirectTipView.h"
#include "progress/tutorial/QuestGuideView.h"

namespace kv {
const QuestGuideTemplet* Pupil::step() {
    const auto view = CWindowManager::getInstance().getWindow(WindowId::UI_GUIDE_TIP);
    return view ? &dynamic_cast<const QuestGuideView&>(*view).templet() : nullptr;
}

// Doesn't check for the guide window, so call it only while step() gives a step.
Point Pupil::target() {
    return CWindowManager::getInstance()
        .getWindow(WindowId::UI_GUIDE_TIP)
        ->find("frmQuestGuide")
        ->toStage({0, 0});
}

bool Pupil::obey() {
    constexpr i64 UNTIL_ALL_IS_SAID = 1500;
    m_run.step(UNTIL_ALL_IS_SAID);
    const GameState state = GameViewData::getGameState();
    if (state == GameState::PRELOAD_MAP_RES || state == GameState::BATTLE) return fight();
    if (state == GameState::PVE_RESULT) return m_run.untilShown("btnContinue") && tap("btnContinue");
    if (m_run.shows("btnConfirm")) return tap("btnConfirm");
    if (isOpen(WindowId::CHAR_LEVEL_UP)) return tap("btnClose");
    const Point middle{m_run.stage()->width() / 2, m_run.stage()->height() / 2};
    const auto front = m_run.stage()->tappableAt(middle);
    if (front && front->className() == "CharPowerMovieView") {
        m_run.tap(middle);
        return true;
    }
    if (DirectTipView::isShown()) {
        read(m_run.text("txtDesc"));
        return tap("txtDesc");
    }
    if (!step()) return false;
    read(step()->szTipContent);
    // Kept for the second tap, because the first one may move the pointer or close the guide.
    const Point at = target();
    m_run.tap(at);
    constexpr i64 HASTE = 60;
    if (m_tapsTwice) m_run.step(HASTE);
    if (m_tapsTwice) m_run.tap(at);
    return true;
}

bool Pupil::fight() {
    if (!m_run.until([&] { return m_fighter.battle(); })) return false;
    m_run.step(2000);
    m_run.picture(pictureName("battle"));
    m_fighter.fightToTheEnd();
    return m_run.until([] { return GameViewData::getGameState() != GameState::BATTLE; });
}

void Pupil::followToTheEnd() {
    constexpr u32 TRAINING = 30001, FIRST_STAGE = 30002, FIRST_BOOK = 30011;
    constexpr int MOST = 40;
    // A quest is gone when its reward was taken.
    const auto isOver = [](u32 questId) { return !QuestModel::getInstance().getQuestInfo(questId); };
    // The bound ends a tutorial that goes round in circles. obey() may return false once the last
    // reward is taken, hence the second look at the quest.
    for (int i = 0; i < MOST && !isOver(FIRST_BOOK); ++i)
        ASSERT_TRUE(obey() || isOver(FIRST_BOOK)) << "left alone after " << m_words.size() << " hints";
    EXPECT_TRUE(isOver(TRAINING) && isOver(FIRST_STAGE) && isOver(FIRST_BOOK));
}

bool Pupil::tap(const char* control) {
    m_run.tap(control);
    return true;
}

void Pupil::read(const std::string& text) {
    EXPECT_TRUE(m_words.insert(text).second) << "nobody wants to read this twice: " << text;
    m_run.shoot(pictureName("words"));
}

std::string Pupil::pictureName(const char* what) {
    // The count goes up first, so names run from "x-01-words" on and sort in the order of play.
    return fmt::format("{}-{:02}-{}", m_pictures, ++m_pictureCount, what);
}

}  // namespace kv
