/*
 * Turns two global messages into views that lie over the windows. A bulletin text goes to one
 * lasting view, which is hidden and shown again; a power change goes to a movie view that is let
 * go when it closes. Showing or hiding the bulletin also sets `hasNews`, so that the home screen
 * can react.
 */
#include "shell/TipLayer.h"

#include "core/GUITools.h"
#include "core/Send.h"
#include "player/CharTool.h"
#include "shell/home/HomeNeeds.h"

namespace kv {

TipLayer::TipLayer() {
    setTouch(Touch::CHILDREN);
    keep(Send::getMessage(MsgType::SHOW_SCROLL_BULLETIN,
                          [this](const std::string& text) { showBulletin(text); }));
    keep(Send::getMessage(MsgType::SHOW_MILEXP_CHANGE_MOVIE,
                          [this](const MilExpChangeStruct& change) { showPowerChange(change); }));
}

void TipLayer::showBulletin(const std::string& text) {
    if (!m_viewBulletin) {
        // Without a maker the text is dropped, not kept for later.
        if (!shellNeeds().makeScrollBulletinView) return;
        m_viewBulletin = shellNeeds().makeScrollBulletinView();
        keep(m_viewBulletin->displayComplete.listen([this] { setBulletinVisible(false); }));
        add(m_viewBulletin);
    }
    m_viewBulletin->addBulletin(text);
    setBulletinVisible(true);
}

void TipLayer::setBulletinVisible(bool isVisible) {
    m_viewBulletin->setVisible(isVisible);
    homeNeeds().hasNews = isVisible;
    homeNeeds().changed.send();
}

void TipLayer::showPowerChange(const MilExpChangeStruct& change) {
    if (m_viewMilExpChange) return m_viewMilExpChange->update(change);
    if (!shellNeeds().makeCharPowerMovieView) return;
    m_viewMilExpChange = shellNeeds().makeCharPowerMovieView(change);
    // The member is emptied before the release, so the next change builds a new movie.
    m_viewMilExpChange->keep(m_viewMilExpChange->windowClose.listen(
        [this] { GUITools::releaseChild(std::exchange(m_viewMilExpChange, nullptr)); }));
    add(m_viewMilExpChange);
}

}  // namespace kv
