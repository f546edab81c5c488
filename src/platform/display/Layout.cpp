/*
 * Places children in a row or a column, and builds trees of nodes whose properties follow a view
 * state. Row and Column first add up the wanted sizes of the present children, then place them
 * with a running offset. Parts collect the state rules of what lies in them, and build hands all
 * of these to the Layout, which runs them whenever a state is applied. A change of state takes
 * effect at once but is announced after the next layout.
 */
#include "platform/display/Layout.h"

#include <algorithm>

#include "platform/display/Stage.h"

namespace kv {

namespace {

// Elements of an initializer_list are const, so each part is copied before its rules can be moved
// out. The copy shares the node.
void addParts(Node& parent, std::vector<StateRule>& rules, std::initializer_list<AnyPart> parts) {
    for (AnyPart part : parts) {
        parent.add(part.node());
        std::ranges::move(part.rules(), std::back_inserter(rules));
    }
}

}  // namespace

void Row::setGap(double gap) {
    m_gap = gap;
    invalidateLayout();
}

Size Row::measure(std::optional<double>) {
    Size all;
    for (const auto& child : children()) {
        if (!child->isPresent()) continue;
        const Size size = wantedSize(*child, std::nullopt);
        // Children 100 and 50 wide with a gap of 10 make 160: the first adds no gap.
        all.width += size.width * child->scaleX() + (all.width > 0 ? m_gap : 0);
        all.height = std::max(all.height, size.height * child->scaleY());
    }
    return all;
}

void Row::arrange() {
    double x = 0;
    for (const auto& child : children()) {
        if (!child->isPresent()) continue;
        const Size size = wantedSize(*child, std::nullopt);
        // The child gets its unscaled size, since its own matrix scales it. Alignment and the step
        // to the next child use the scaled one.
        place(*child,
              {x, alignedIn(height(), size.height * child->scaleY(), m_align), size.width, size.height});
        x += size.width * child->scaleX() + m_gap;
    }
}

void Column::setGap(double gap) {
    m_gap = gap;
    invalidateLayout();
}

Size Column::measure(std::optional<double> width) {
    Size all;
    for (const auto& child : children()) {
        if (!child->isPresent()) continue;
        const Size size =
            wantedSize(*child, child->anchors() && child->anchors()->percentWidth ? width : std::nullopt);
        all.height += size.height * child->scaleY() + (all.height > 0 ? m_gap : 0);
        all.width = std::max(all.width, size.width * child->scaleX());
    }
    return all;
}

void Column::arrange() {
    double y = 0;
    for (const auto& child : children()) {
        if (!child->isPresent()) continue;
        const Anchors* anchors = child->anchors();
        std::optional<double> room;
        // In a column 400 wide, 50 percent gives 200. Without a percentage the child is asked for
        // its own width.
        if (anchors && anchors->percentWidth) room = width() * *anchors->percentWidth / 100;
        const Size size = wantedSize(*child, room);
        place(*child,
              {alignedIn(width(), size.width * child->scaleX(), m_align), y, size.width, size.height});
        y += size.height * child->scaleY() + m_gap;
    }
}

void AnyPart::takeChildren(std::initializer_list<AnyPart> parts) {
    addParts(*m_node, m_rules, parts);
}

void AnyPart::onlyIn(std::initializer_list<std::string> states) {
    m_rules.push_back([node = m_node, wanted = std::vector<std::string>(states)](const std::string& state) {
        node->setPresent(std::find(wanted.begin(), wanted.end(), state) != wanted.end());
    });
}

// Both this and setStates apply the state, so either may come first.
void Layout::build(std::initializer_list<AnyPart> parts) {
    addParts(*this, m_rules, parts);
    applyState();
}

void Layout::setStates(std::vector<std::string> states) {
    m_states = std::move(states);
    m_state = m_states.empty() ? "" : m_states.front();
    applyState();
    keep(on(EventType::ADDED_TO_STAGE, [this] { announceState(); }));
}

void Layout::setState(const std::string& state) {
    if (state == m_state || std::find(m_states.begin(), m_states.end(), state) == m_states.end()) return;
    m_state = state;
    // Has to be cleared before announceState, which returns early if it is set. Off the stage the
    // announcement waits for ADDED_TO_STAGE.
    m_isAnnounced = false;
    applyState();
    announceState();
}

void Layout::announceState() {
    if (!stage() || m_isAnnounced) return;
    // Going from one state to another and back before the layout queues two calls; the first sets
    // the flag and sends the event, the second finds it set. The weak pointer covers a layout that
    // is gone by then.
    stage()->afterLayout([weak = weak_from_this(), this] {
        const auto alive = weak.lock();
        if (!alive || std::exchange(m_isAnnounced, true)) return;
        dispatch(EventType::STATE_CHANGE);
    });
}

void Layout::applyState() {
    for (const auto& rule : m_rules)
        rule(m_state);
}

}  // namespace kv
