#pragma once

#include "core/CModalWindow.h"
#include "player/tables/GuideTables.h"
#include "progress/tutorial/GuideMovieCanvas.h"
#include "progress/tutorial/HelpTipsFrame.h"

namespace kv {

/// Shows one step of a guide over the screen: darkness with a hole around what is to be pressed, a pointer
/// that flies there, and the instructor's words. A tap in the hole reaches what lies beneath, and leads on to
/// the next step. What is to be pressed may be smaller than the hole, or round: a tap beside it is meant for
/// it, and not for its neighbours.
///
/// Nobody is locked in. Where the hole holds nothing to press, any tap leads on. And who taps beside the hole
/// again and again has other plans: from then on the guides only point, and everything is within reach.
class QuestGuideView : public CModalWindow {
public:
    explicit QuestGuideView(const QuestGuideTemplet& step);

    const QuestGuideTemplet& templet() const { return m_templet; }

    /// Another player may be held again.
    static void reset() { m_isPlayerFree = false; }

protected:
    /// Testers see the box itself.
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override { return hitBox(); }

private:
    void onOpen() override;
    void show();
    void findControl();
    void darken();
    void point();
    void showWords();
    void onStageTap(const Event& tap);
    bool isBelow(const Node* other) const;
    bool isInside(const Event& tap) const;
    void showSuccess();
    std::shared_ptr<Node> controlAt(Point point) const;
    std::shared_ptr<Node> controlInBox() const;
    bool isBesideControl(Point point) const;
    f64 fitOf(const std::shared_ptr<Node>& control) const;
    bool holdsControl() const { return fitOf(controlInBox()) > 0; }
    void advance();

    Rect hitBox() const;
    bool hasPointer() const { return m_templet.szArrowType != "none"; }
    bool isHolding() const { return m_templet.isModal && !m_isPlayerFree; }

    static inline bool m_isPlayerFree = false;

    QuestGuideTemplet m_templet;
    Point m_shift;  ///< of what has moved with the edges of the screen
    std::shared_ptr<GuideMovieCanvas> m_sprGuide = std::make_shared<GuideMovieCanvas>();
    std::shared_ptr<GuideBoundingBox> m_spriteBoundingBox = std::make_shared<GuideBoundingBox>();
    std::shared_ptr<HelpTipsFrame> m_frmQuestGuide = std::make_shared<HelpTipsFrame>();
    i64 m_openedAt = 0;
    int m_tapsBeside = 0;
    bool m_isForOthers = false;  ///< the present tap, which meets something that lies over this
    Subscription m_darkening, m_tlMoveFinger;
    Subscriptions m_taps;
};

}  // namespace kv
