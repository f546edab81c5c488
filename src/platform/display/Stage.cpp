/*
 * Takes pointer, wheel and key input, finds the node it is meant for, and sends it events. A press
 * is remembered for each touch until its release, which decides whether it was a tap; only touch 0
 * hovers, presses and taps. Signals such as pointerMoved go out before the node's own events, so a
 * scroller can take over a drag and call cancelTap() in time. Nodes are remembered weakly, since
 * handlers may remove them, and must be locked before use. Focus falls back to the stage itself,
 * and settle() alternates layout with the notices that wait for it.
 */
#include "platform/display/Stage.h"

#include <cmath>

#include "platform/display/Button.h"
#include "platform/display/List.h"

namespace kv {

namespace {

constexpr i64 DOUBLE_TAP_MS = 500;

/// The node and all its parents, from the inside out.
std::vector<std::shared_ptr<Node>> roadUp(const std::shared_ptr<Node>& node) {
    // Owning pointers keep the whole road alive while handlers take the tree apart.
    std::vector<std::shared_ptr<Node>> road;
    for (Node* each = node.get(); each; each = each->parent())
        road.push_back(each->shared_from_this());
    return road;
}

}  // namespace

std::shared_ptr<Stage> Stage::make(double width, double height) {
    auto stage = std::make_shared<Stage>();
    // The stage is its own root, so it counts as being on a stage like the nodes below it.
    stage->m_stage = stage.get();
    stage->setSize(width, height);
    return stage;
}

std::shared_ptr<Node> Stage::nodeAt(Point position) {
    // Positions may be out of date since the last change, and the hit test would then find the
    // wrong node.
    layOut();
    return hitTest(position);
}

void Stage::send(EventType type, const std::shared_ptr<Node>& target, Point position, int touch,
                 bool pressed) {
    Event event{type};
    event.target = target;
    event.position = position;
    event.touch = touch;
    event.pressed = pressed;
    event.shift = m_isShiftHeld;
    target->dispatch(event);
}

void Stage::pointerDown(Point position, int touch) {
    playerActed.send();
    // The stage holds one reference itself; each further one keeps presses out. Such a press isn't
    // remembered, so its release makes no tap.
    if (m_deaf.use_count() > 1) return;
    const auto target = nodeAt(position);
    // Must come before the events: a handler such as Scroller::press() may call cancelTap(), which
    // looks for the touch here.
    m_pressed[touch] = {target, position};
    send(EventType::TOUCH_BEGIN, target, position, touch, true);
    if (touch != 0) return;
    hover(target, position, true);
    send(EventType::PRESS, target, position, touch, true);
}

void Stage::pointerMove(Point position, int touch) {
    playerActed.send();
    const auto target = nodeAt(position);
    const bool pressed = m_pressed.contains(touch);
    tell(pointerMoved, EventType::MOVE, target, position, touch);
    // A further finger is reported only while it is down; touch 0 may be a mouse that moves
    // without being pressed.
    if (pressed || touch == 0) send(EventType::TOUCH_MOVE, target, position, touch, pressed);
    if (touch != 0) return;
    hover(target, position, pressed);
    send(EventType::MOVE, target, position, touch, pressed);
}

void Stage::pointerUp(Point position, i64 now, int touch) {
    const auto target = nodeAt(position);
    const auto found = m_pressed.find(touch);
    // Copied and erased before any event goes out, so handlers find the touch no longer pressed. A
    // release without a press gets a record that can't tap.
    const Pressed pressed = found == m_pressed.end() ? Pressed{{}, {}, false} : found->second;
    m_pressed.erase(touch);
    tell(pointerReleased, EventType::RELEASE, target, position, touch);
    send(EventType::TOUCH_END, target, position, touch, false);
    if (touch != 0) return;
    // What was pressed may have moved away beneath a pointer that stood still.
    hover(target, position, false);
    send(EventType::RELEASE, target, position, touch, false);
    const auto tapped = pressed.target.lock();
    if (!pressed.canTap || !tapped || isMeantForWhatHasGone(position, now)) return;
    if (tapped == target || isWithinTap(pressed, *target, position)) tap(tapped, position, now);
}

/// A finger that was lifted from another node has still tapped what it had pressed, if both belong to one
/// thing with several pictures: anywhere within what shows the press, else as far as a finger trembles.
/// Buttons and rows keep to themselves.
bool Stage::isWithinTap(const Pressed& pressed, const Node& released, Point position) const {
    const auto tappable = [](const Node* node) {
        while (node && !node->listensTo(EventType::TAP) && !dynamic_cast<const ListRow*>(node))
            node = node->parent();
        return node;
    };
    // Climbs to the nearest node that listens for taps, or to a list row. The raw pointers stay
    // valid because pointerUp() holds both nodes.
    const Node *from = tappable(pressed.target.lock().get()), *to = tappable(&released);
    const auto isButton = [](const Node* node) { return dynamic_cast<const Button*>(node) != nullptr; };
    if (!from || !to || isButton(from) || isButton(to)) return false;
    if (from == to && from->listensTo(EventType::ROLL_OUT)) return true;
    const double way = std::hypot(position.x - pressed.position.x, position.y - pressed.position.y);
    // On a stage 1000 high, the finger may move 20 units.
    return way <= height() / 50 && (from->contains(to) || to->contains(from));
}

/// The second half of a double tap, when the first has closed the window that was there.
bool Stage::isMeantForWhatHasGone(Point position, i64 now) const {
    constexpr i64 HASTE_MS = 250;
    constexpr double NEAR = 32;
    // After a tap at 1000 ms, one at 1200 ms and less than 32 units away is swallowed if the first
    // target has left the stage; at 1300 ms it counts again.
    if (!m_lastTap || now <= m_lastTap->time || now - m_lastTap->time > HASTE_MS) return false;
    const auto [x, y] = m_lastTap->position;
    const auto before = m_lastTap->target.lock();
    return std::hypot(position.x - x, position.y - y) < NEAR && (!before || before->stage() != this);
}

void Stage::tell(const Signal<Event&>& signal, EventType type, const std::shared_ptr<Node>& target,
                 Point position, int touch) {
    Event event{type};
    event.target = target;
    event.position = position;
    event.touch = touch;
    signal.send(event);
}

void Stage::tap(const std::shared_ptr<Node>& target, Point position, i64 now) {
    tell(beforeTap, EventType::TAP, target, position, 0);
    send(EventType::TAP, target, position, 0, false);
    tell(afterTap, EventType::TAP, target, position, 0);

    // A second tap can't be the first half of another pair: of four taps on one node, 300 ms
    // apart, the second and the fourth make a double tap.
    const bool isSecond = m_lastTap && !m_lastTap->isSecond && m_lastTap->target.lock() == target &&
                          now - m_lastTap->time <= DOUBLE_TAP_MS;
    m_lastTap = {target, position, now, isSecond};
    if (isSecond) send(EventType::DOUBLE_TAP, target, position, 0, false);
}

void Stage::wheel(Point position, double turns) {
    playerActed.send();
    Event event{EventType::WHEEL};
    event.target = nodeAt(position);
    event.position = position;
    event.wheel = turns;
    event.target->dispatch(event);
}

void Stage::cancelTap(int touch) {
    const auto found = m_pressed.find(touch);
    // A press is cancelled once, so repeated calls don't send ROLL_OUT again.
    if (found == m_pressed.end() || !found->second.canTap) return;
    found->second.canTap = false;
    if (touch != 0) return;
    // The pressed control, and what it lies in, look unpressed again.
    for (const auto& node : roadUp(found->second.target.lock())) {
        Event event{EventType::ROLL_OUT};
        event.target = node;
        event.pressed = true;
        node->dispatch(event);
    }
    // Otherwise the next hover() would send ROLL_OUT to these nodes a second time.
    m_hovered.clear();
}

// Compares the old road with the new one and tells only the nodes that are on one of them. From
// one button to its neighbour, the parent they share hears nothing. Nodes are left from the inside
// out and entered from the outside in.
void Stage::hover(const std::shared_ptr<Node>& target, Point position, bool pressed) {
    const auto now = roadUp(target);
    const auto before = std::exchange(m_hovered, {now.begin(), now.end()});
    const auto isIn = [](const auto& road, const std::shared_ptr<Node>& node) {
        return std::any_of(road.begin(), road.end(),
                           [&](const std::shared_ptr<Node>& each) { return each == node; });
    };
    std::vector<std::shared_ptr<Node>> old;
    for (const auto& each : before)
        if (auto node = each.lock()) old.push_back(std::move(node));
    for (const auto& node : old)
        if (!isIn(now, node)) send(EventType::ROLL_OUT, node, position, 0, pressed);
    for (auto node = now.rbegin(); node != now.rend(); ++node)
        if (!isIn(old, *node)) send(EventType::ROLL_OVER, *node, position, 0, pressed);
}

Cursor Stage::cursor() const {
    for (const auto& each : m_hovered) {
        const auto node = each.lock();
        if (!node) continue;
        // The innermost node comes first, and its own choice of cursor goes before the hand that a
        // tap listener brings.
        if (node->m_cursor != Cursor::BY_USE) return node->m_cursor;
        if (node->listensTo(EventType::TAP)) return Cursor::HAND;
    }
    return Cursor::ARROW;
}

std::shared_ptr<Node> Stage::tappableAt(Point position) {
    for (const auto& node : roadUp(nodeAt(position)))
        if (node->listensTo(EventType::TAP)) return node;
    return nullptr;
}

bool Stage::key(EventType type, Event key) {
    playerActed.send();
    // Pointer events carry no key state of their own; send() gives them this one.
    m_isShiftHeld = key.shift;
    key.type = type;
    key.target = focus();
    key.target->dispatch(key);
    if (key.isDefaultPrevented()) return false;
    if (type == EventType::KEY_DOWN && key.key == Key::TAB) moveFocus(key.shift ? -1 : 1);
    return true;
}

std::vector<std::shared_ptr<Node>> Stage::fieldsIn(Node& node) {
    std::vector<std::shared_ptr<Node>> fields;
    const std::function<void(Node&)> collect = [&](Node& each) {
        // A hidden node hides its children too, so the search stops here. Depth first in the order
        // of the children is also the order in which Tab goes.
        if (!each.isShown()) return;
        if (each.takesFocus()) fields.push_back(each.shared_from_this());
        for (const auto& child : each.children())
            collect(*child);
    };
    collect(node);
    return fields;
}

void Stage::focusFirstField(Node& in) {
    const auto fields = fieldsIn(in);
    const auto empty = std::ranges::find_if(fields, [](const auto& field) { return field->isEmptyField(); });
    if (empty != fields.end()) setFocus(*empty);
}

void Stage::moveFocus(int way) {
    const auto fields = fieldsIn(*this);
    const auto here = std::find(fields.begin(), fields.end(), m_focus.lock());
    if (here == fields.end()) return;
    const auto count = std::ptrdiff_t(fields.size());
    // Adding the count keeps the remainder from being negative: from field 0 of 3, a way of -1
    // gives 2, the last.
    setFocus(fields[std::size_t((here - fields.begin() + way + count) % count)]);
}

void Stage::typeText(const std::string& text) {
    textTyped.send(text, false);
}
void Stage::composeText(const std::string& text) {
    textTyped.send(text, true);
}

void Stage::setFocus(const std::shared_ptr<Node>& node) {
    // Any new call ends a loan, even one that leaves the focus where it is. That is why
    // lendFocus() notes the lender after calling this.
    m_focusLender.reset();
    const auto before = m_focus.lock();
    if (before == node) return;
    // Set before the events, so that their handlers already see the new focus.
    m_focus = node;
    m_typingPlace.reset();
    if (before) before->dispatch(EventType::FOCUS_OUT);
    if (node) node->dispatch(EventType::FOCUS_IN);
}

void Stage::lendFocus(const std::shared_ptr<Node>& to) {
    const auto now = focus();
    // A loan can be passed on: when a field lends to one button and that to another, the field
    // remains the lender. It must be read before setFocus() forgets it.
    const auto lender = now->takesFocus() ? now : m_focusLender.lock();
    setFocus(to);
    m_focusLender = lender;
}

void Stage::returnFocus() {
    // Waits for layout, because the test below needs to know what lies over the lender then. If
    // something covers its middle, or another field has the focus by now, the lender doesn't get
    // it back.
    afterLayout([this] {
        const auto lender = m_focusLender.lock();
        if (!lender || lender->stage() != this || focus()->takesFocus()) return;
        const Point middle = lender->toStage({lender->width() / 2, lender->height() / 2});
        if (lender->contains(nodeAt(middle).get())) setFocus(lender);
    });
}

std::shared_ptr<Node> Stage::focus() const {
    // A node with a hidden parent doesn't count. It isn't forgotten either: shown again, it has
    // the focus as before.
    const auto isHere = [this](const std::shared_ptr<Node>& node) {
        if (!node || node->stage() != this) return false;
        for (const Node* each = node.get(); each; each = each->parent())
            if (!each->isShown()) return false;
        return true;
    };
    if (auto node = m_focus.lock(); isHere(node)) return node;
    if (auto node = m_defaultFocus.lock(); isHere(node)) return node;
    return const_cast<Stage*>(this)->shared_from_this();
}

std::optional<Rect> Stage::typingPlace() const {
    // Who has left the stage with the focus types no more.
    return focus() == m_focus.lock() ? m_typingPlace : std::nullopt;
}

void Stage::settle() {
    // A notice may change the tree, and give more notices; lists that were resized have new rows. What a few
    // rounds bring still belongs to this frame.
    for (int round = 0; round < 4; ++round) {
        layOut();
        if (m_notices.empty() && !m_needsLayout) return;
        // The swap gives each round its own list. A notice given meanwhile waits for the next
        // round and doesn't change the list that is being walked through. After four rounds, what
        // is left stays for the next call, so notices that call each other can't hold up the
        // frame.
        for (const auto& notice : std::exchange(m_notices, {}))
            notice();
    }
    layOut();
}

void Stage::advance(double milliseconds) {
    frame.send(milliseconds);
}

}  // namespace kv
