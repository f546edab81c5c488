/*
 * Holds the display tree together: parents and children, place and look, layout, events, touches
 * and drawing. A parent shares ownership of its children, while the way back up is a bare pointer
 * that addAt, detach and the destructor keep right. News of changes climbs: invalidateLayout marks
 * ancestors for a new layout, repaint stamps them for the next drawing. Layout runs down from the
 * root, with wantedSize asking for sizes and arrange handing them out, and reading a width or
 * height sets it off. Drawing goes from the lowest child to the topmost, and hit tests go the
 * other way.
 */
#include "platform/display/Node.h"

#include <numbers>

#include "platform/base/ClassName.h"
#include "platform/base/Turn.h"
#include "platform/display/Canvas.h"
#include "platform/display/Fading.h"
#include "platform/display/FilterPixels.h"
#include "platform/display/KeptPicture.h"
#include "platform/display/Stage.h"

namespace kv {

namespace {

// The types listed concern one node alone. setStage sends its events to each node of a subtree, so
// a parent would hear one for every descendant if they climbed.
bool climbs(EventType type) {
    switch (type) {
        case EventType::ROLL_OVER:
        case EventType::ROLL_OUT:
        case EventType::CHILD_ADDED:
        case EventType::CHILD_REMOVED:
        case EventType::ADDED_TO_STAGE:
        case EventType::REMOVED_FROM_STAGE:
        case EventType::RESIZED:
        case EventType::STATE_CHANGE:
        case EventType::UPDATE_COMPLETE: return false;
        default: return true;
    }
}

// Reading a size lays the tree out first; while that goes on, sizes are read as they stand.
bool layingOut = false;

// Clears the flag on every way out of layOut. It isn't made for nesting, which layOut prevents by
// returning while the flag is set.
struct LayingOut {
    LayingOut() { layingOut = true; }
    ~LayingOut() { layingOut = false; }
};

}  // namespace

/// The listeners of one node by type. Few nodes have any, and those have one or two.
struct Node::Listeners {
    std::vector<std::pair<EventType, Signal<Event&>>> byType;

    // The pointer holds only until another type is added, as the vector may then move its entries.
    Signal<Event&>* find(EventType type) {
        for (auto& [of, signal] : byType)
            if (of == type) return &signal;
        return nullptr;
    }
};

Point Event::local() const {
    // The answer depends on whose listeners are running, since callListeners sets current for each
    // node on the road.
    return current ? current->toLocal(position) : position;
}

Node::Node() = default;

Node::~Node() {
    for (const auto& child : m_children) {
        // Others may still own the child, so it must not keep a pointer to this node. The link is
        // cut before its listeners hear of leaving the stage.
        child->m_parent = nullptr;
        child->setStage(nullptr);
    }
}

// ---- the tree

void Node::add(std::shared_ptr<Node> child) {
    addAt(std::move(child), m_children.size());
}

void Node::addAt(std::shared_ptr<Node> child, std::size_t index) {
    // A node contains itself, so this refuses adding it to itself as well as to anything that lies
    // in it; either would close a circle.
    if (!child || child->contains(this)) return;
    if (child->m_parent == this) {
        const std::size_t from = *indexOf(child.get());
        m_children.erase(m_children.begin() + std::ptrdiff_t(from));
        // In A B C D, moving A to index 2 means beneath C. Without A that is index 1, which gives
        // B A C D.
        if (from < index) --index;  // whatever it was to lie beneath has moved down
        m_children.insert(m_children.begin() + std::ptrdiff_t(std::min(index, m_children.size())), child);
        return invalidateLayout();
    }
    child->removeFromParent();
    // Listeners of the removal may have changed this list, so the index is limited only now. One
    // that is too large puts the child on top.
    m_children.insert(m_children.begin() + std::ptrdiff_t(std::min(index, m_children.size())), child);
    child->m_parent = this;
    invalidateLayout();
    // Comes after the list and the parent are set, so that listeners of ADDED_TO_STAGE find the
    // child in its place.
    child->setStage(m_stage);
    Event event{EventType::CHILD_ADDED};
    event.child = std::move(child);
    dispatch(event);
}

void Node::remove(const std::shared_ptr<Node>& child) {
    if (const auto index = indexOf(child.get())) detach(*index);
}

void Node::detach(std::size_t index) {
    // A copy of the pointer, not a reference: the child has to outlive its erasure from the list
    // until the event is sent.
    const auto child = m_children[index];
    m_children.erase(m_children.begin() + std::ptrdiff_t(index));
    keepForThisTurn(child);
    child->m_parent = nullptr;
    child->setStage(nullptr);
    invalidateLayout();
    Event event{EventType::CHILD_REMOVED};
    event.child = child;
    dispatch(event);
}

void Node::removeAll() {
    // Asks anew each time, since listeners may add or remove children in between.
    while (!m_children.empty())
        detach(m_children.size() - 1);
}

void Node::removeFromParent() {
    // indexOf can be read unchecked because a node with a parent is always in that parent's list.
    if (m_parent) m_parent->detach(*m_parent->indexOf(this));
}

std::optional<std::size_t> Node::indexOf(const Node* child) const {
    for (std::size_t i = 0; i < m_children.size(); ++i)
        if (m_children[i].get() == child) return i;
    return std::nullopt;
}

bool Node::contains(const Node* node) const {
    for (; node; node = node->m_parent)
        if (node == this) return true;
    return false;
}

// Looks at the node itself, then goes through each child's whole subtree in turn; the first match
// wins.
std::shared_ptr<Node> Node::find(std::string_view wanted) {
    if (m_name == wanted) return shared_from_this();
    for (const auto& child : m_children)
        if (auto found = child->find(wanted)) return found;
    return nullptr;
}

std::string Node::className() const {
    return classNameOf(typeid(*this));
}

void Node::setStage(Stage* stage) {
    if (m_stage == stage || this == stage) return;
    m_stage = stage;
    const auto children = m_children;  // listeners may change them
    dispatch(stage ? EventType::ADDED_TO_STAGE : EventType::REMOVED_FROM_STAGE);
    // A listener may have taken the child away or moved this node to another stage, so both are
    // read again here.
    for (const auto& child : children)
        if (child->m_parent == this) child->setStage(m_stage);
}

// ---- place and look

void Node::setPosition(double x, double y) {
    if (x == m_x && y == m_y) return;
    m_x = x;
    m_y = y;
    lookChanged();
    moved();
}

void Node::setScale(double scaleX, double scaleY) {
    if (scaleX == m_scaleX && scaleY == m_scaleY) return;
    m_scaleX = scaleX;
    m_scaleY = scaleY;
    lookChanged();
}

void Node::setRotation(double degrees) {
    if (degrees == m_rotation) return;
    m_rotation = degrees;
    const double radians = degrees * std::numbers::pi / 180;
    // Kept because placeMatrix needs them each time that a matrix is asked for.
    m_cos = std::cos(radians);
    m_sin = std::sin(radians);
    lookChanged();
}

void Node::setPivot(Point pivot) {
    if (pivot == m_pivot) return;
    m_pivot = pivot;
    lookChanged();
}

void Node::setPose(const Pose& pose) {
    if (pose == (m_pose ? *m_pose : Pose())) return;
    // A plain pose is stored as none, which lets matrix return early.
    m_pose = pose == Pose() ? nullptr : std::make_unique<Pose>(pose);
    lookChanged();
}

void Node::setAlpha(double alpha) {
    if (alpha == m_alpha) return;
    m_alpha = alpha;
    lookChanged();
}

void Node::setBlend(Blend blend) {
    if (blend == m_blend) return;
    m_blend = blend;
    lookChanged();
}

void Node::setVisible(bool visible) {
    if (visible == m_visible) return;
    m_visible = visible;
    lookChanged();
}

void Node::setPresent(bool present) {
    if (m_present == present) return;
    m_present = present;
    lookChanged();
    // Unlike an invisible node, an absent one takes up no room, so the parent has to lay out
    // again.
    if (m_parent) m_parent->invalidateLayout();
}

void Node::setFilters(Filters filters) {
    if (filters == this->filters()) return;
    m_filters = filters.empty() ? nullptr : std::make_unique<Filters>(std::move(filters));
    // It was made with the old filters.
    m_keptPicture.reset();
    repaint();
    lookChanged();
}

const Filters& Node::filters() const {
    // Static, so that the reference stays good for nodes without filters.
    static const Filters none;
    return m_filters ? *m_filters : none;
}

void Node::setClip(std::optional<Rect> clip) {
    // Nothing to do if the new clip equals the present one, or if there is none before and after.
    if (clip ? m_clip && *m_clip == *clip : !m_clip) return;
    m_clip = clip ? std::make_unique<Rect>(*clip) : nullptr;
    repaint();
}

void Node::setSoftEdges(const SoftEdges& edges) {
    if (edges == (m_softEdges ? *m_softEdges : SoftEdges{})) return;
    m_softEdges = edges.isNone() ? nullptr : std::make_unique<SoftEdges>(edges);
    repaint();
}

// ---- coordinates

Matrix Node::placeMatrix() const {
    const Matrix placed{m_cos * m_scaleX, m_sin * m_scaleX, -m_sin * m_scaleY, m_cos * m_scaleY, m_x, m_y};
    // The pivot is the point that lands on the position. With pivot 50, 50, position 200, 100 and
    // scale 2, the node's corner 0, 0 comes to 100, 0.
    return m_pivot == Point{} ? placed : placed * Matrix{1, 0, 0, 1, -m_pivot.x, -m_pivot.y};
}

Matrix Node::matrix() const {
    Matrix placed = placeMatrix();
    if (!m_pose) return placed;
    // The pose grows the node about its middle: at a width of 100 and a factor of 1.2 the shift is
    // -10, so it reaches from -10 to 110. The offset added afterwards is in the parent's
    // coordinates.
    const double across = m_pose->growth * m_pose->breadth, down = m_pose->growth;
    placed =
        placed * Matrix{across, 0, 0, down, m_size.width * (1 - across) / 2, m_size.height * (1 - down) / 2};
    placed.tx += m_pose->aside.x;
    placed.ty += m_pose->aside.y;
    return placed;
}

Matrix Node::stageMatrix() const {
    Matrix all = matrix();
    for (const Node* node = m_parent; node; node = node->m_parent)
        all = node->matrix() * all;
    return all;
}

Rect Node::extent() const {
    return united(&Node::extent);
}

// The caller chooses which extent the children give, with or without the reach of their filters.
// Hidden and absent children don't count, and the clip cuts the sum at the end.
Rect Node::united(Rect (Node::*ofChild)() const) const {
    Rect all = paintedExtent();
    for (const auto& child : m_children)
        if (child->m_visible && child->m_present)
            all = all.unitedWith(child->matrix().bounds((child.get()->*ofChild)()));
    return m_clip ? all.cutTo(*m_clip) : all;
}

// ---- size and layout

double Node::width() const {
    layOutTree();
    return m_size.width;
}

double Node::height() const {
    layOutTree();
    return m_size.height;
}

// Starts at the root, since a size may depend on any ancestor. Merely reading a size can therefore
// run arrange and RESIZED listeners all over the tree.
void Node::layOutTree() const {
    if (layingOut) return;
    const Node* top = this;
    while (top->m_parent)
        top = top->m_parent;
    const_cast<Node*>(top)->layOut();
}

void Node::setSize(double width, double height) {
    if (m_setWidth == width && m_setHeight == height) return;
    m_setWidth = width;
    m_setHeight = height;
    invalidateLayout();
}

void Node::setWidth(double width) {
    setSize(width, m_setHeight);
}
void Node::setHeight(double height) {
    setSize(m_setWidth, height);
}
void Node::clearSize() {
    setSize(UNSET, UNSET);
}

void Node::setAnchors(const Anchors& anchors) {
    m_anchors = std::make_unique<Anchors>(anchors);
    invalidateLayout();
}

void Node::invalidateLayout() {
    repaint();
    // A marked node without a measured size has told its parents already. One that is marked but
    // was measured since has to tell them again, as they may have used that size.
    for (Node* node = this; node && (!node->m_needsLayout || node->m_measured); node = node->m_parent) {
        node->m_needsLayout = true;
        node->m_measured.reset();
    }
}

void Node::layOut() {
    if (layingOut || !m_needsLayout) return;
    const LayingOut guard;
    resize(wantedSize(*this, std::nullopt));
}

// A size set on the child wins over the width offered here; NaN means not set. With both sides
// known nothing is measured. Otherwise the last measurement is kept together with its width, and
// an offer of another width measures anew.
Size Node::wantedSize(Node& child, std::optional<double> width) {
    if (!std::isnan(child.m_setWidth)) width = child.m_setWidth;
    if (width && !std::isnan(child.m_setHeight)) return {*width, child.m_setHeight};
    if (!child.m_measured || child.m_measured->forWidth != width)
        child.m_measured = {width, child.measure(width)};
    const Size content = child.m_measured->content;
    return {width.value_or(content.width),
            std::isnan(child.m_setHeight) ? content.height : child.m_setHeight};
}

Size Node::measure(std::optional<double>) {
    const Rect own = paintedExtent();
    Size all{own.right(), own.bottom()};
    for (const auto& child : m_children) {
        if (!child->m_present) continue;
        const Anchors* anchors = child->m_anchors.get();
        const Size size = wantedSize(*child, std::nullopt);
        // Margins count as room: left 10, right 20 and a width of 100 ask for 130. Children sized
        // in percent are left out, because their size follows from the one sought here.
        const double x = anchors ? anchors->left.value_or(0) + anchors->right.value_or(0) : child->m_x;
        const double y = anchors ? anchors->top.value_or(0) + anchors->bottom.value_or(0) : child->m_y;
        if (!anchors || !anchors->percentWidth)
            all.width = std::max(all.width, x + size.width * child->m_scaleX);
        if (!anchors || !anchors->percentHeight)
            all.height = std::max(all.height, y + size.height * child->m_scaleY);
    }
    return all;
}

void Node::resize(Size size) {
    const bool changed = size != m_size;
    if (!changed && !m_needsLayout) return;
    m_size = size;
    // Cleared before arrange, so that whatever is invalidated during it stays marked. RESIZED is
    // sent last, when the children have been arranged.
    m_needsLayout = false;
    if (changed) repaint();
    arrange();
    if (changed) dispatch(EventType::RESIZED);
}

void Node::place(Node& child, const Rect& place) {
    child.setPosition(place.x, place.y);
    child.resize({place.width, place.height});
}

void Node::arrange() {
    for (const auto& child : m_children) {
        if (!child->m_present) continue;
        if (!child->m_anchors) {
            // Without anchors a child keeps its position, and its size is only worked out again if
            // it is marked.
            if (child->m_needsLayout) child->resize(wantedSize(*child, std::nullopt));
            continue;
        }
        const Anchors& a = *child->m_anchors;
        std::optional<double> width, height;
        if (a.percentWidth) width = m_size.width * *a.percentWidth / 100;
        // Two opposite margins overrule a percentage: in a parent 400 wide, left 10 and right 20
        // leave 370.
        if (a.left && a.right) width = m_size.width - *a.left - *a.right;
        if (a.percentHeight) height = m_size.height * *a.percentHeight / 100;
        if (a.top && a.bottom) height = m_size.height - *a.top - *a.bottom;
        Size size = wantedSize(*child, width);
        // A height set on the child itself wins over its anchors, just as wantedSize does it for
        // the width.
        if (height && std::isnan(child->m_setHeight)) size.height = *height;
        // A scaled child takes up its scaled size.
        const double w = size.width * child->m_scaleX, h = size.height * child->m_scaleY;
        double x = child->m_x, y = child->m_y;
        // Left goes before right, right before centre, and with none of them x stays. A child 100
        // wide at scale 2 takes 200, so centred in 400 it stands at 100.
        if (a.left)
            x = *a.left;
        else if (a.right)
            x = m_size.width - *a.right - w;
        else if (a.centreX)
            x = (m_size.width - w) / 2 + *a.centreX;
        if (a.top)
            y = *a.top;
        else if (a.bottom)
            y = m_size.height - *a.bottom - h;
        else if (a.centreY)
            y = (m_size.height - h) / 2 + *a.centreY;
        place(*child, {x, y, size.width, size.height});
    }
}

// ---- events

Subscription Node::on(EventType type, Handler handler) {
    if (!m_listeners) m_listeners = std::make_unique<Listeners>();
    // The signal calls all its listeners whatever happens, so each one checks for itself whether
    // an earlier one stopped the event at once.
    auto unlessStopped = [handler = std::move(handler)](Event& event) {
        if (!event.isStoppedAtOnce()) handler(event);
    };
    if (auto* signal = m_listeners->find(type)) return signal->listen(std::move(unlessStopped));
    return m_listeners->byType.emplace_back(type, Signal<Event&>{}).second.listen(std::move(unlessStopped));
}

Subscription Node::on(std::string name, Handler handler) {
    // All named events share one type, so these listeners are called for every name and pick out
    // their own.
    return on(EventType::NAMED, [name = std::move(name), handler = std::move(handler)](Event& event) {
        if (event.name == name) handler(event);
    });
}

bool Node::listensTo(EventType type) const {
    const auto* signal = m_listeners ? m_listeners->find(type) : nullptr;
    return signal && signal->isHeard();
}

void Node::callListeners(Event& event) {
    if (!m_listeners) return;
    const auto* found = m_listeners->find(event.type);
    if (!found) return;
    const Signal<Event&> signal = *found;  // shares the list: a handler may add other types, and move it
    event.current = this;
    signal.send(event);
}

void Node::dispatch(Event& event) {
    // The road is fixed before the first call: handlers may take the tree apart.
    std::vector<std::shared_ptr<Node>> road;
    // Gives null instead of throwing if no shared pointer owns the node, as in its destructor.
    if (!event.target) event.target = weak_from_this().lock();
    if (!climbs(event.type)) return callListeners(event);
    for (Node* node = this; node; node = node->m_parent)
        if (node->m_listeners && node->m_listeners->find(event.type))
            road.push_back(node->shared_from_this());
    for (const auto& node : road) {
        node->callListeners(event);
        // Checked between nodes: after a plain stop the other listeners of the same node are still
        // called.
        if (event.isStopped()) return;
    }
}

void Node::dispatch(EventType type) {
    Event event{type};
    dispatch(event);
}

void Node::dispatch(std::string name, std::any content) {
    Event event{EventType::NAMED};
    event.name = std::move(name);
    event.content = std::move(content);
    dispatch(event);
}

std::shared_ptr<Node> Node::hitTest(Point local) {
    if (!m_visible || !m_present || m_touch == Touch::NONE) return nullptr;
    if (m_clip && !m_clip->contains(local)) return nullptr;
    // Later children are drawn over earlier ones, so they are asked first.
    for (auto child = m_children.rbegin(); child != m_children.rend(); ++child) {
        // A pressed child is tested where it stands without its pose, so it can't shrink or move
        // away from under the finger that presses it.
        const bool isPressed = (*child)->m_pose && (*child)->m_pose->isPressed;
        const Matrix touched = isPressed ? (*child)->placeMatrix() : (*child)->matrix();
        const auto hit = (*child)->hitTest(touched.inverse().apply(local));
        // With Touch::SELF a hit on any descendant counts as one on this node.
        if (hit) return m_touch == Touch::SELF ? shared_from_this() : hit;
    }
    // With Touch::CHILDREN the node's own area lets touches through.
    return m_touch != Touch::CHILDREN && hits(local) ? shared_from_this() : nullptr;
}

// ---- drawing

void Node::repaint() {
    // Who is stamped already has told its parents. Nobody needs to know what goes on in a hidden group:
    // showing it again is a change of its parent.
    for (Node* node = this; node && node->m_changedFor != nextDrawing; node = node->m_parent) {
        node->m_changedFor = nextDrawing;
        if (!node->isShown()) return;
    }
}

void Node::draw(Canvas& canvas) {
    if (!isShown()) return;
    if (canvas.enter(*this)) {
        paint(canvas);
        for (const auto& child : m_children)
            child->draw(canvas);
    }
    // Runs even if enter returned false, so each enter is paired with a leave.
    canvas.leave(*this);
}

/// The extent with the soft edges of what lies in it.
Rect Node::drawnExtent() const {
    // Counts the filters of the children but not the node's own, which filteredExtent adds.
    return united(&Node::filteredExtent);
}

/// The same, with the node's own soft edges.
Rect Node::filteredExtent() const {
    const Rect inside = drawnExtent();
    if (!m_filters || inside.isEmpty()) return inside;
    const Size reach = reachOf(*m_filters);
    // The reach is added on both sides: an extent of 100 by 50 at 0, 0 with a reach of 5 each way
    // becomes 110 by 60 at -5, -5.
    return {inside.x - reach.width, inside.y - reach.height, inside.width + 2 * reach.width,
            inside.height + 2 * reach.height};
}

/// Does nothing in this node cover anything else in it, nor the others?
bool Node::paintsApart(const Matrix& toGroup, std::vector<Rect>& others) const {
    // Each new rectangle is compared with all before it, so the work grows with the square of
    // their number. Past this limit the answer is false, as if something overlapped.
    constexpr std::size_t TOO_MANY_TO_COMPARE = 128;
    // All rectangles are kept in the group's coordinates, whatever the depth, so that they can be
    // compared. They are bounds, so turned nodes may seem to meet although their pictures don't.
    if (const Rect own = toGroup.bounds(paintedExtent()); !own.isEmpty()) {
        const auto meets = [&](const Rect& other) { return !own.cutTo(other).isEmpty(); };
        if (others.size() == TOO_MANY_TO_COMPARE || std::any_of(others.begin(), others.end(), meets))
            return false;
        others.push_back(own);
    }
    // The children go on with the same list, so each is compared with its parent's own picture and
    // with everything visited before it, not just with its siblings.
    return std::all_of(m_children.begin(), m_children.end(), [&](const std::shared_ptr<Node>& child) {
        return !child->isShown() || child->paintsApart(toGroup * child->matrix(), others);
    });
}

}  // namespace kv
