#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include "platform/display/Node.h"

namespace kv {

/// Puts its children after each other, from left to right, with a gap between them.
class Row : public Node {
public:
    enum class Align : u8 { START, MIDDLE, END };
    explicit Row(double gap = 0, Align align = Align::MIDDLE) : m_gap(gap), m_align(align) {}
    void setGap(double gap);

protected:
    Size measure(std::optional<double> width) override;
    void arrange() override;

private:
    double m_gap;
    Align m_align;
};

/// Puts its children beneath each other, with a gap between them.
class Column : public Node {
public:
    using Align = Row::Align;
    explicit Column(double gap = 0, Align align = Align::START) : m_gap(gap), m_align(align) {}
    void setGap(double gap);

protected:
    Size measure(std::optional<double> width) override;
    void arrange() override;

private:
    double m_gap;
    Align m_align;
};

/// What a view state changes: run each time that the state changes, with the new one.
using StateRule = std::function<void(const std::string& state)>;

/// A node of a layout that is being written down, with its place, its name and what lies in it.
class AnyPart {
public:
    template <std::derived_from<Node> T>
    AnyPart(std::shared_ptr<T> node) : m_node(std::move(node)) {}

    const std::shared_ptr<Node>& node() const { return m_node; }
    std::vector<StateRule>& rules() { return m_rules; }

protected:
    void takeChildren(std::initializer_list<AnyPart> parts);
    void onlyIn(std::initializer_list<std::string> states);

    std::shared_ptr<Node> m_node;
    std::vector<StateRule> m_rules;
};

/// The same, knowing the node's class. Layouts are trees of these:
///
///     part<Column>(20.0).centred().with({
///         part<Label>(GameText::LOGIN_TITLE).set(&Label::setFontSize, 40),
///         part<TextInput>().as(NAMED(txtAccount)).sized(480, 80),
///         part<Button>().as(NAMED(btnGuest)).only({"login"}),
///     })
template <class T>
class Part : public AnyPart {
public:
    explicit Part(std::shared_ptr<T> node) : AnyPart(node), m_typed(std::move(node)) {}

    /// Keeps the control in a public member of the layout, and gives it that member's name. The member may be
    /// of a base class: std::shared_ptr<Label> holds every kind of label.
    template <class Member>
    Part& as(std::shared_ptr<Member>& member, const char* name) {
        member = m_typed;
        m_node->setName(name);
        return *this;
    }
    Part& at(double x, double y) {
        m_node->setPosition(x, y);
        return *this;
    }
    Part& sized(double width, double height) {
        m_node->setSize(width, height);
        return *this;
    }
    Part& wide(double width) {
        m_node->setWidth(width);
        return *this;
    }
    Part& high(double height) {
        m_node->setHeight(height);
        return *this;
    }
    Part& scaled(double scale) {
        m_node->setScale(scale);
        return *this;
    }
    Part& anchored(const Anchors& anchors) {
        m_node->setAnchors(anchors);
        return *this;
    }
    Part& centred() { return anchored({.centreX = 0, .centreY = 0}); }
    Part& filling() { return anchored({.left = 0, .right = 0, .top = 0, .bottom = 0}); }
    Part& touch(Touch touch) {
        m_node->setTouch(touch);
        return *this;
    }
    /// Any setter of the control: set(&Label::setFontSize, 40).
    template <class C, class R, class... P, class... A>
    Part& set(R (C::*setter)(P...), A&&... values) {
        (m_typed.get()->*setter)(std::forward<A>(values)...);
        return *this;
    }
    Part& with(std::initializer_list<AnyPart> children) {
        takeChildren(children);
        return *this;
    }

    // View states.
    /// The control is there in these states only. It keeps what is written to it in the others.
    Part& only(std::initializer_list<std::string> states) {
        onlyIn(states);
        return *this;
    }
    /// A property that differs in some states: varies(&Node::setX, 40.0, {{"wide", 80.0}}).
    template <class C, class P, class V>
    Part& varies(void (C::*setter)(P), V normally, std::vector<std::pair<std::string, V>> inStates) {
        m_rules.push_back([node = m_typed, setter, normally, inStates](const std::string& state) {
            for (const auto& [name, value] : inStates)
                if (name == state) return (node.get()->*setter)(value);
            (node.get()->*setter)(normally);
        });
        return *this;
    }

private:
    std::shared_ptr<T> m_typed;
};

template <class T, class... Args>
Part<T> part(Args&&... args) {
    return Part<T>(std::make_shared<T>(std::forward<Args>(args)...));
}

/// A member of a layout and its name, for Part::as.
#define NAMED(member) member, #member

/// A screen, window, panel or list row as a declarative tree. Its named controls are public members; the view
/// or window that owns it holds the behaviour. View states are data: which controls are there, which
/// properties differ.
class Layout : public Node {
public:
    /// All states that `setState` knows; the first one is current from the start.
    void setStates(std::vector<std::string> states);
    /// Sends STATE_CHANGE after the next layout: once for all changes until then, also when they lead back to
    /// where they began. The state that is current already, or one that the layout doesn't know, changes
    /// nothing. The first state is announced when the layout first reaches the stage.
    void setState(const std::string& state);
    const std::string& state() const { return m_state; }

protected:
    Layout() = default;
    Layout(double width, double height) { setSize(width, height); }
    /// Called once, by the constructor of a concrete layout.
    void build(std::initializer_list<AnyPart> parts);

private:
    void applyState();
    void announceState();

    std::vector<std::string> m_states;
    std::string m_state;
    bool m_isAnnounced = false;  // has everybody heard of the present state?
    std::vector<StateRule> m_rules;
};

}  // namespace kv
