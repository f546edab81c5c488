#pragma once

#include "platform/display/Node.h"

namespace kv {

/// A view over content that is larger than it: dragged, thrown, and pulled back from beyond its edges.
///
/// The content is one node, clipped to the scroller's size. A drag inside it is no tap.
class Scroller : public Node {
public:
    enum class Direction : u8 { HORIZONTAL, VERTICAL, BOTH, NONE };  // NONE: only code scrolls

    explicit Scroller(Direction direction = Direction::VERTICAL);

    void setContent(std::shared_ptr<Node> content);
    const std::shared_ptr<Node>& content() const { return m_content; }

    /// Which point of the content is at the top left. Set by code, it stays within the content and sends no
    /// event.
    Point scrollPosition() const { return m_position; }
    void setScrollPosition(Point position);
    /// The largest position: the content's size without what is shown of it.
    Point scrollRange() const;
    /// The content has grown by this much before what is shown: that stays where it is, and so do a drag and
    /// a throw.
    void keepPlace(Point grown);
    /// Scrolls as little as is needed to show that part of the content.
    void reveal(const Rect& part);

    /// Without it, no position ever leaves the content, by drag or by throw.
    void setOvershootEnabled(bool enabled) { m_overshoot = enabled; }
    /// Throws come to rest at multiples of the view's size.
    void setPaged(bool paged) { m_paged = paged; }
    /// Where more follows beyond an edge, the content fades towards it over this length.
    void setFadingEdges(double length);

    /// The player begins and ends a drag; a throw belongs to it and ends it later.
    Signal<> touchScrollBegan, touchScrollEnded;
    /// After every change of the position, by whomever.
    Signal<> scrolled;

protected:
    bool hits(Point point) const override { return box().contains(point); }
    void arrange() override;
    virtual void positionChanged() {}

private:
    void press(Event& event);
    void drag(Event& event);
    void letGo();
    void glide(double milliseconds);
    void moveTo(Point position);
    void fadeEdges();
    Point onlyDirection(Point way) const;
    Point withinRange(Point position) const;
    Point restingPlace() const;

    std::shared_ptr<Node> m_content;
    Direction m_direction;
    bool m_overshoot = true, m_paged = false;
    double m_fadingEdges = 0;
    Point m_position;

    // A drag, and the throw after it.
    enum class Phase : u8 { RESTING, PRESSED, DRAGGING, GLIDING } m_phase = Phase::RESTING;
    Point m_pressedAt, m_positionAtPress;
    Point m_speed, m_lastFramePosition;  // speed in units a millisecond
    Subscription m_moves, m_releases, m_frames;
};

}  // namespace kv
