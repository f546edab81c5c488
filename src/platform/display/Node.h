#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Signal.h"
#include "platform/display/Event.h"
#include "platform/display/Filter.h"
#include "platform/display/Geometry.h"

namespace kv {

class Canvas;
class Stage;
struct SoftEdges;
struct KeptPicture;

/// Who takes the touches on a node and on what lies in it. What nobody takes goes to whatever lies beneath.
enum class Touch : u8 {
    ALL,       // each painted thing for itself
    CHILDREN,  // my children, but not I
    SELF,      // I, also for touches on my children
    NONE,      // neither I nor my children
};

enum class Blend : u8 { NORMAL, ADD };

/// How a mouse looks over a node.
enum class Cursor : u8 {
    BY_USE,  // a hand where anybody waits for a tap, else as over its parent
    ARROW,
    HAND,
    TEXT,
};

/// Where a node lies in its parent when that follows from the parent's size. What is left unset follows from
/// the node's own position and size.
struct Anchors {
    std::optional<double> left, right, top, bottom;  // distances to the parent's edges
    std::optional<double> centreX, centreY;          // distance of the centres
    std::optional<double> percentWidth, percentHeight;
};

/// One thing on the screen, and the parent of what lies in it. Child 0 is at the back.
///
/// Nodes are made with std::make_shared and owned by their parents. What is taken out of the tree stays alive
/// until the turn ends (platform/base/Turn.h), so a handler may close the very thing that it runs in.
class Node : public std::enable_shared_from_this<Node> {
public:
    Node();
    virtual ~Node();
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;

    // The tree. Adding puts a child on top, also one that is already here.
    void add(std::shared_ptr<Node> child);
    /// Below whatever has that index now.
    void addAt(std::shared_ptr<Node> child, std::size_t index);
    /// Does nothing with a node that is not a child of this one.
    void remove(const std::shared_ptr<Node>& child);
    void removeAll();
    void removeFromParent();
    Node* parent() const { return m_parent; }
    Stage* stage() const { return m_stage; }
    const std::vector<std::shared_ptr<Node>>& children() const { return m_children; }
    std::optional<std::size_t> indexOf(const Node* child) const;
    /// Is it this node, or does it lie in it at any depth?
    bool contains(const Node* node) const;
    /// The first one of that name, in this node or at any depth in it.
    std::shared_ptr<Node> find(std::string_view name);
    template <class T>
    std::shared_ptr<T> find(std::string_view name) {
        return std::dynamic_pointer_cast<T>(find(name));
    }
    const std::string& name() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    /// The class without its namespace, as windows and logs name it.
    std::string className() const;

    // Place and look, in the parent's coordinates. Rotation is in degrees, clockwise, around the pivot; scale
    // too.
    double x() const { return m_x; }
    double y() const { return m_y; }
    double scaleX() const { return m_scaleX; }
    double scaleY() const { return m_scaleY; }
    double rotation() const { return m_rotation; }
    Point pivot() const { return m_pivot; }
    double alpha() const { return m_alpha; }
    bool isVisible() const { return m_visible; }
    void setX(double x) { setPosition(x, m_y); }
    void setY(double y) { setPosition(m_x, y); }
    void setPosition(double x, double y);
    void setScale(double scale) { setScale(scale, scale); }
    void setScale(double scaleX, double scaleY);
    void setScaleX(double scaleX) { setScale(scaleX, m_scaleY); }
    void setScaleY(double scaleY) { setScale(m_scaleX, scaleY); }
    void setRotation(double degrees);
    /// The point of the node that lies at (x, y), and around which it turns and grows.
    void setPivot(Point pivot);
    /// Shows the node beside its place, larger around its middle, and turned away like a card, for as long as
    /// it moves. Place, scale and pivot stay what the layout has made of them.
    struct Pose {
        Point aside;  // in the parent's coordinates
        double growth = 1;
        double breadth = 1;      // what is seen of it from the side: its edge alone is 0
        bool isPressed = false;  // by a finger, from which it doesn't slip away: it is touched at its place
        friend bool operator==(const Pose&, const Pose&) = default;
    };
    void setPose(const Pose& pose);
    /// A group fades as one picture: what overlaps in it does not shine through.
    void setAlpha(double alpha);
    void setVisible(bool visible);
    void setFilters(Filters filters);
    const Filters& filters() const;
    /// Halos and flashes brighten what lies beneath; in a group, everything does.
    void setBlend(Blend blend);
    Blend blend() const { return m_blend; }
    /// Shows only what lies in this rectangle of the node's own coordinates.
    void setClip(std::optional<Rect> clip);
    const Rect* clip() const { return m_clip.get(); }
    /// What is shown fades towards the edges of the clip.
    void setSoftEdges(const SoftEdges& edges);

    // Size: what was set, else what the anchors give, else what the content takes.
    double width() const;
    double height() const;
    /// All of it, in the node's own coordinates.
    Rect box() const { return {0, 0, width(), height()}; }
    void setSize(double width, double height);
    void setWidth(double width);
    void setHeight(double height);
    /// Back to the size of the content.
    void clearSize();
    void setAnchors(const Anchors& anchors);
    const Anchors* anchors() const { return m_anchors.get(); }
    /// A node that is not present is neither drawn, nor touched, nor laid out, whatever its `visible` says:
    /// view states use it, so that a screen can go on writing to controls which the state doesn't show.
    void setPresent(bool present);
    bool isPresent() const { return m_present; }

    // Coordinates.
    Point toStage(Point local) const { return stageMatrix().apply(local); }
    Point toLocal(Point onStage) const { return stageMatrix().inverse().apply(onStage); }
    Matrix matrix() const;
    Matrix stageMatrix() const;
    /// What the node and its children take up, in its own coordinates.
    Rect extent() const;

    // Events.
    using Handler = std::function<void(Event&)>;
    Subscription on(EventType type, Handler handler);
    /// One of the game's own events, such as "renderClick" of a list row.
    Subscription on(std::string name, Handler handler);
    /// For who only wants to know that it has happened.
    template <class Listener>
    requires std::is_invocable_v<Listener&> Subscription on(const auto& type, Listener listener) {
        return on(type, [listener = std::move(listener)](Event&) mutable { listener(); });
    }
    /// Calls the listeners of this node and, for types that climb, of its parents.
    void dispatch(Event& event);
    void dispatch(EventType type);
    void dispatch(std::string name, std::any content = {});
    void setTouch(Touch touch) { m_touch = touch; }
    Touch touch() const { return m_touch; }
    void setCursor(Cursor cursor) { m_cursor = cursor; }
    /// Holds a subscription (to anything) as long as this node lives and is not released.
    void keep(Subscription subscription) { m_kept += std::move(subscription); }
    /// Lets go of all that the node listens to or waits for. The owner calls it when the node has had its
    /// day; a second call does nothing.
    virtual void release() { m_kept.endAll(); }

    /// Lays out this node and what lies in it, as far as anything has changed.
    void layOut();
    /// Draws this node and what lies in it.
    void draw(Canvas& canvas);
    /// The topmost node at this point (in this node's coordinates) that takes touches.
    std::shared_ptr<Node> hitTest(Point local);

protected:
    /// Paints what the node itself shows, in its own coordinates, beneath its children. It must not change
    /// the tree, but may call `repaint` to be painted again in the next frame.
    virtual void paint(Canvas&) {}
    /// What the node paints has changed. Without this call the old picture may stay: a window draws only when
    /// something has changed, and filtered groups are kept as pictures. All that the node's own setters and
    /// `invalidateLayout` do is taken care of.
    void repaint();
    /// Does the node put its glows and shadows on what it paints by itself? Labels do.
    virtual bool filtersItself() const { return false; }
    /// Does the Tab key stop here? Text fields say so.
    virtual bool takesFocus() const { return false; }
    /// A field that nobody has written into yet.
    virtual bool isEmptyField() const { return false; }
    /// Does a touch at this point meet what the node itself shows? Groups show nothing.
    virtual bool hits(Point) const { return false; }
    /// The size that the content wants; `width` is what it must do with, if that is settled.
    virtual Size measure(std::optional<double> width);
    /// Gives the children their places once the node's own size is known.
    virtual void arrange();
    /// What the node itself shows takes up this much, children not counted. Every node that paints something
    /// says so.
    virtual Rect paintedExtent() const { return {}; }
    /// Its position has changed.
    virtual void moved() {}

    /// The content or size has changed: the next layout comes by here.
    void invalidateLayout();
    /// For containers that place their children. Within `arrange`, setters would ask for another layout.
    static void place(Node& child, const Rect& place);
    static Size wantedSize(Node& child, std::optional<double> width);

private:
    friend class Stage;
    friend class Canvas;
    struct Listeners;

    void detach(std::size_t index);
    void setStage(Stage* stage);
    void resize(Size size);
    bool listensTo(EventType type) const;
    void callListeners(Event& event);
    void layOutTree() const;
    Matrix placeMatrix() const;
    bool isShown() const { return m_visible && m_present && m_alpha > 0; }
    void lookChanged() { (m_parent ? m_parent : this)->repaint(); }
    Rect united(Rect (Node::*ofChild)() const) const;
    Rect drawnExtent() const;
    Rect filteredExtent() const;
    bool paintsApart(const Matrix& toGroup, std::vector<Rect>& others) const;

    /// Changes are stamped with the number of the drawing that will show them first.
    static inline u64 nextDrawing = 1;

    std::vector<std::shared_ptr<Node>> m_children;
    Node* m_parent = nullptr;
    Stage* m_stage = nullptr;

    double m_x = 0, m_y = 0;
    double m_scaleX = 1, m_scaleY = 1;
    double m_rotation = 0, m_cos = 1, m_sin = 0;
    Point m_pivot;
    double m_alpha = 1;
    bool m_visible = true, m_present = true, m_needsLayout = true;
    Touch m_touch = Touch::ALL;
    Cursor m_cursor = Cursor::BY_USE;
    Blend m_blend = Blend::NORMAL;
    u64 m_changedFor = 0;
    u64 m_firstDrawing = 0;

    static constexpr double UNSET = std::numeric_limits<double>::quiet_NaN();
    double m_setWidth = UNSET, m_setHeight = UNSET;
    Size m_size;
    /// What the content wants, kept until the content changes.
    struct Measured {
        std::optional<double> forWidth;
        Size content;
    };
    std::optional<Measured> m_measured;

    // Most nodes have none of these.
    std::unique_ptr<Anchors> m_anchors;
    std::unique_ptr<Pose> m_pose;
    std::unique_ptr<Rect> m_clip;
    std::unique_ptr<SoftEdges> m_softEdges;
    std::unique_ptr<Filters> m_filters;
    std::unique_ptr<KeptPicture> m_keptPicture;
    std::unique_ptr<Listeners> m_listeners;
    std::string m_name;
    Subscriptions m_kept;
};

}  // namespace kv
