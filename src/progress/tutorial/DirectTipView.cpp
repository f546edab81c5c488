/*
 * Runs a chain of direct guides inside one modal window. A tap looks the current row up again and
 * acts on it: it requests a map or a reward, puts the next text into the same window, or closes
 * and hands over to QuestGuideTool. The window remembers just the id of the row, so setDirect must
 * store that before the next tap.
 */
#include "progress/tutorial/DirectTipView.h"

#include <fmt/format.h>

#include "campaign/MapTool.h"
#include "core/CLog.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "player/CharModel.h"
#include "player/tables/GuideTables.h"
#include "progress/quests/QuestTool.h"
#include "progress/tutorial/QuestGuideTool.h"

namespace kv {

namespace {

constexpr std::string_view WILDCARD_LINE = "#n#", WILDCARD_SELF_NAME = "#name#";

/// Only the first one: what stands in the player's name stays as it is.
void fillFirst(std::string& text, std::string_view wildcard, const std::string& value) {
    if (const auto place = text.find(wildcard); place != std::string::npos)
        text.replace(place, wildcard.size(), value);
}

}  // namespace

DirectTipView::DirectTipView(u32 directId) : CModalWindow(false) {
    GUITools::windowScale(*this);
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    m_frmTip->setPosition((GameDefine::GAME_WIDTH - m_frmTip->width()) / 2,
                          (GameDefine::GAME_HEIGHT - m_frmTip->height()) / 2);
    add(m_frmTip);
    setDirect(directId);
    keep(on(EventType::TAP, [this](Event& event) {
        event.stop();
        goOn();
    }));
}

void DirectTipView::onOpen() {
    // A weak reference lets isShown ask about the window without keeping it alive.
    m_shown = weak_from_this();
    m_frmTip->open();
}

bool DirectTipView::isShown() {
    const auto shown = m_shown.lock();
    return shown && shown->stage();
}

void DirectTipView::setDirect(u32 directId) {
    // Stored even when the row is unknown: the text then stays as it was, and the next tap finds
    // no row and closes the window.
    m_directId = directId;
    const DirectTemplet* guide = DirectData::getTemplet(directId);
    if (!guide) return CLog::log(fmt::format("无效的指引模板ID:{}", directId), "DirectTipView");
    std::string text = guide->szContent;
    fillFirst(text, WILDCARD_LINE, "\n");
    fillFirst(text, WILDCARD_SELF_NAME, CharModel::getInstance().charName);
    m_frmTip->say(text);
}

void DirectTipView::goOn() {
    const DirectTemplet* guide = DirectData::getTemplet(m_directId);
    if (!guide) return closeSelf();
    // A map ends the chain here: a quest or a next guide in the same row is not looked at.
    if (guide->nMapId != 0) {
        MapTool::requestSelectMap(guide->nMapId);
        return closeSelf();
    }
    if (guide->nQuestId != 0) QuestTool::requestGetQuestReward(guide->nQuestId);
    if (guide->nNextId != 0) return handleNextDirect(guide->nNextId);
    closeSelf();
    // After a reward the server's notices lead on.
    if (guide->nQuestId == 0) QuestGuideTool::checkQuestGuide();
}

void DirectTipView::handleNextDirect(u32 directId) {
    const DirectTemplet* next = DirectData::getTemplet(directId);
    // Another dialogue reuses this window. Other kinds need it closed first, and an unknown id is
    // logged by directGuideHandle before the general check takes over.
    if (next && next->nGuideType == DirectGuideType::DIALOG) return setDirect(directId);
    closeSelf();
    QuestGuideTool::directGuideHandle(directId);
    if (!next) QuestGuideTool::checkQuestGuide();
}

}  // namespace kv
