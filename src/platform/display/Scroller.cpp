/*
 * Turns presses, drags, wheel turns and calls from code into one position, which moveTo() alone
 * writes and passes on to the content. A press listens to the stage's moves, releases and frames;
 * a drag that goes far enough makes it DRAGGING, and letGo() makes it GLIDING or RESTING. glide()
 * runs once a frame: it measures the speed while the finger drags, and spends it afterwards. Only
 * a drag or a glide may hold a position beyond the range, so code that moves the content in
 * another way cuts it first.
 */
#include "platform/display/Scroller.h"

#include "platform/display/Fading.h"
#include "platform/display/Stage.h"

namespace kv {

namespace {

constexpr double DRAG_BEGINS_AT = 12;    // units that a finger may shake within a tap
constexpr double OVERSHOOT_SHARE = 0.4;  // how much of a drag beyond the edge is followed
constexpr double SLOWS_DOWN_IN = 325;    // milliseconds until a throw has a third of its speed
constexpr double SETTLES_IN = 90;        // the same for the way back to a resting place
constexpr double SLOWEST = 0.02;
constexpr double SEEN_MOVING = 0.2;  // who touches it then only wants to stop it

double clampTo(double value, double low, double high) {
    // std::clamp needs low <= high. Where they cross, low wins: reveal() with a part from 100 to
    // 400 in a view 200 high gets low 200 and high 100, and so scrolls to 200, the part's end.
    return std::clamp(value, low, std::max(low, high));
}

// With a range of 300, a wanted 400 becomes 340, and -50 becomes -20.
double pulledBack(double value, double range) {
    if (value < 0) return value * OVERSHOOT_SHARE;
    return value > range ? range + (value - range) * OVERSHOOT_SHARE : value;
}

}  // namespace

Scroller::Scroller(Direction direction) : m_direction(direction) {
    keep(on(EventType::PRESS, [this](Event& event) { press(event); }));
    // The three subscriptions belong to the stage that is being left. A drag cut off here would
    // otherwise stay in its phase, and arrange() would no longer bring the position into range.
    keep(on(EventType::REMOVED_FROM_STAGE, [this] {
        m_moves.end();
        m_releases.end();
        m_frames.end();
        m_phase = Phase::RESTING;
    }));
    keep(on(EventType::WHEEL, [this](Event& event) {
        const Point way = m_direction == Direction::HORIZONTAL ? Point{1, 0} : Point{0, 1};
        const Point before = m_position;
        m_phase = Phase::RESTING;
        // A wheel value of -1 moves 120 units towards the end. Every direction but HORIZONTAL
        // scrolls up and down here, even NONE.
        moveTo(withinRange({before.x - way.x * event.wheel * 120, before.y - way.y * event.wheel * 120}));
        if (m_position != before) event.stop();  // else an outer scroller may have it
    }));
}

void Scroller::setContent(std::shared_ptr<Node> content) {
    if (m_content) remove(m_content);
    m_content = std::move(content);
    if (m_content) add(m_content);
}

void Scroller::arrange() {
    Node::arrange();
    setClip(box());
    // A drag or glide may be beyond the edge at this moment; cutting its position now would make
    // the content jump.
    if (m_phase == Phase::RESTING) moveTo(withinRange(m_position));
    // moveTo() leaves the fading alone when the position is unchanged, but a new size changes the
    // range too.
    fadeEdges();
}

void Scroller::setFadingEdges(double length) {
    m_fadingEdges = length;
    invalidateLayout();
}

void Scroller::fadeEdges() {
    if (m_fadingEdges <= 0 || m_paged) return;  // a page ends where the view does
    const Point range = scrollRange();
    // The fade grows with what is hidden: at length 20, a position of 5 gives 5 at the left edge,
    // and anything from 20 on gives 20.
    const auto upTo = [this](double more) { return std::clamp(more, 0.0, m_fadingEdges); };
    setSoftEdges(
        {upTo(m_position.x), upTo(range.x - m_position.x), upTo(m_position.y), upTo(range.y - m_position.y)});
}

Point Scroller::scrollRange() const {
    if (!m_content) return {};
    return {std::max(0.0, m_content->width() * m_content->scaleX() - width()),
            std::max(0.0, m_content->height() * m_content->scaleY() - height())};
}

Point Scroller::withinRange(Point position) const {
    const Point range = scrollRange();
    return {clampTo(position.x, 0, range.x), clampTo(position.y, 0, range.y)};
}

void Scroller::setScrollPosition(Point position) {
    // Otherwise the next frame would carry the old throw on from the new place.
    if (m_phase == Phase::GLIDING) m_phase = Phase::RESTING;
    moveTo(withinRange(position));
}

void Scroller::keepPlace(Point grown) {
    // Both marks move along with the position. Without the first, the next move of the finger
    // would jump back by what has grown; without the second, glide() would take the growth for
    // speed.
    m_positionAtPress = m_positionAtPress + grown;
    m_lastFramePosition = m_lastFramePosition + grown;
    const Point place = m_position + grown;
    moveTo(m_phase == Phase::RESTING ? withinRange(place) : place);
}

void Scroller::reveal(const Rect& part) {
    setScrollPosition({clampTo(m_position.x, part.right() - width(), part.x),
                       clampTo(m_position.y, part.bottom() - height(), part.y)});
}

void Scroller::moveTo(Point position) {
    if (!m_content) return;
    const bool changed = position != m_position;
    m_position = position;
    // Done even when the position is the same, because the content may be a new node that hasn't
    // been placed yet.
    m_content->setPosition(-position.x, -position.y);
    if (!changed) return;
    fadeEdges();
    positionChanged();
    scrolled.send();
}

Point Scroller::onlyDirection(Point way) const {
    const bool isSideways = m_direction == Direction::HORIZONTAL || m_direction == Direction::BOTH;
    const bool isUpright = m_direction == Direction::VERTICAL || m_direction == Direction::BOTH;
    if (!isSideways) way.x = 0;
    if (!isUpright) way.y = 0;
    return way;
}

void Scroller::press(Event& event) {
    if (!stage()) return;
    // Must be worked out before the phase and the speed are overwritten below.
    const bool isCaught = m_phase == Phase::GLIDING && std::hypot(m_speed.x, m_speed.y) >= SEEN_MOVING;
    if (isCaught) stage()->cancelTap(event.touch);
    m_phase = Phase::PRESSED;
    m_pressedAt = toLocal(event.position);
    m_positionAtPress = m_lastFramePosition = m_position;
    m_speed = {};
    // Listening to the stage keeps the drag going when the finger leaves the scroller.
    m_moves = stage()->pointerMoved.listen([this](Event& moved) {
        if (moved.touch == 0) drag(moved);
    });
    m_releases = stage()->pointerReleased.listen([this](Event& released) {
        if (released.touch == 0) letGo();
    });
    m_frames = stage()->frame.listen([this](double milliseconds) { glide(milliseconds); });
}

void Scroller::drag(Event& event) {
    const Point way = onlyDirection(toLocal(event.position) - m_pressedAt);
    if (m_phase == Phase::PRESSED) {
        // Only the way in the scroller's own direction counts: 40 units sideways and 5 down are
        // still no drag for a vertical one. Once it begins, the content catches up with the whole
        // way since the press.
        if (std::hypot(way.x, way.y) < DRAG_BEGINS_AT) return;
        m_phase = Phase::DRAGGING;
        stage()->cancelTap(event.touch);
        touchScrollBegan.send();
    }
    if (m_phase != Phase::DRAGGING) return;
    const Point wanted = m_positionAtPress - way, range = scrollRange();
    moveTo(m_overshoot ? Point{pulledBack(wanted.x, range.x), pulledBack(wanted.y, range.y)}
                       : withinRange(wanted));
}

void Scroller::letGo() {
    m_moves.end();
    m_releases.end();
    // A throw or bounce that was caught by a press goes on to its resting place.
    if (m_phase == Phase::PRESSED && restingPlace() == m_position) {
        m_phase = Phase::RESTING;
        m_frames.end();
        return;
    }
    // No drag has announced this glide, and touchScrollEnded will follow at its end.
    if (m_phase == Phase::PRESSED) touchScrollBegan.send();
    m_phase = Phase::GLIDING;
}

Point Scroller::restingPlace() const {
    Point place = withinRange(m_position);
    if (!m_paged) return place;
    const auto toPage = [](double position, double speed, double page) {
        if (page <= 0) return position;
        // A quick throw shifts the rounding by half a page. At position 400 with pages of 300,
        // rest gives 1.33, so page 1 at 300; a speed of 0.5 gives 1.83, so page 2 at 600. The
        // result is cut to the range again, since the last page may be a partial one.
        const double ahead = speed > 0.3 ? 0.5 : speed < -0.3 ? -0.5 : 0;
        return std::round(position / page + ahead) * page;
    };
    return withinRange({toPage(m_position.x, m_speed.x, width()), toPage(m_position.y, m_speed.y, height())});
}

void Scroller::glide(double milliseconds) {
    if (milliseconds <= 0) return;
    if (m_phase == Phase::DRAGGING) {
        const Point way = m_position - m_lastFramePosition;
        // The mean of the old speed and this frame's: 8 units in 16 ms are 0.5, which makes 0.25
        // after the first frame and 0.375 after the second. A finger that stands still halves it
        // each frame, so a pause before letting go takes the force out of the throw.
        m_speed = {(m_speed.x + way.x / milliseconds) / 2, (m_speed.y + way.y / milliseconds) / 2};
        m_lastFramePosition = m_position;
        return;
    }
    if (m_phase != Phase::GLIDING) return;

    const Point rest = restingPlace();
    const bool isBeyond = rest != m_position;
    // The share that is left after this frame, so that the speed fades alike at any frame rate:
    // after 325 ms it is 0.37.
    const double slower = std::exp(-milliseconds / (isBeyond ? SETTLES_IN : SLOWS_DOWN_IN));
    if (isBeyond) {
        // Beyond the edge, or between two pages: the speed dies away and the content comes back.
        const Point left = m_position - rest;
        m_speed = {m_speed.x * slower * 0.5, m_speed.y * slower * 0.5};
        moveTo({rest.x + left.x * slower, rest.y + left.y * slower});
        // Shrinking by a share never quite arrives, and the test for the end below compares
        // exactly.
        if (std::hypot(m_position.x - rest.x, m_position.y - rest.y) < 0.5) moveTo(rest);
    } else {
        const Point next{m_position.x + m_speed.x * milliseconds, m_position.y + m_speed.y * milliseconds};
        m_speed = {m_speed.x * slower, m_speed.y * slower};
        const Point allowed = withinRange(next);
        // With overshoot the position may leave the range here, and the next frame finds it beyond
        // and pulls it back.
        if (allowed != next && !m_overshoot) m_speed = {};
        moveTo(m_overshoot ? next : allowed);
    }
    if (restingPlace() != m_position || std::hypot(m_speed.x, m_speed.y) >= SLOWEST) return;
    m_phase = Phase::RESTING;
    m_frames.end();
    touchScrollEnded.send();
}

}  // namespace kv
