#pragma once

#include <functional>
#include <string_view>

#include "platform/base/Signal.h"
#include "platform/display/Label.h"
#include "platform/display/Shapes.h"

namespace kv {

/// The measures of what lies over the battlefield, in pixels of the stage.
struct HudSizes {
    f64 width = 0, height = 0;  ///< of the stage
    f64 design = 1;             ///< how large the design of the screens is shown
    f64 scale = 1;              ///< of the display's own parts
    f64 skills = 1;             ///< of the skill buttons
    i32 letters = 0, lineHeight = 0;

    static HudSizes now();
};

/// One thing that lies over the battlefield. It gets its place when the display is made, and again whenever
/// the stage changes its size.
class HudPart : public Node {
public:
    virtual void placeOn(const HudSizes& stage) = 0;
    /// Each frame, which took so long: the player wants to see what is in this place of the stage.
    virtual void makeWayFor(const Rect&, f64 /*seconds*/) {}
};

/// Does it lie over this place of the stage?
bool covers(const Node& part, const Rect& place);
/// Makes a part that is in the way translucent, little by little, and opaque again afterwards.
void makeWay(Node& part, bool isInTheWay, f64 seconds);

/// A picture of the display's sheet. Empty when it is missing.
Image hudImage(std::string_view name);

/// A text that can be read on any ground. Touches go through it.
std::shared_ptr<Label> hudLabel(Colour colour = 0xffffff, Colour outline = 0x06121c);
/// The same for the numbers of the battle: clock, scores, lives.
std::shared_ptr<Label> hudNumber(Colour colour = 0xffffff, Colour outline = 0x06121c);
/// Gives a text its letters and a box, in the middle of which it stands.
void placeLine(Label& line, f64 letters, const Rect& box);
/// Grows and shrinks back: something has changed here.
Subscription pulse(const std::shared_ptr<Node>& node, f64 largest, f64 seconds);
/// Shows how many seconds are left, now and each second, down to 0.
Subscription countDown(i64 seconds, std::function<void(i64 left)> show);

/// Something to press over the battlefield. Any finger can press it: one thumb steers, the other one acts.
class HudButton : public Node {
public:
    explicit HudButton(const Image& face = {});

    void addToFace(const std::shared_ptr<Node>& sign) { m_face->add(sign); }
    /// One that is disabled is half translucent.
    void setEnabled(bool enabled);
    /// The finger that pressed it was lifted on it.
    Signal<> tap;

protected:
    /// The finger that pressed it was lifted, at this place of the stage: perhaps beside it.
    virtual void lifted(Point onStage);

private:
    void press(int finger);

    std::shared_ptr<Node> m_face;  ///< sinks when it is pressed
    Subscription m_lift;
};

}  // namespace kv
