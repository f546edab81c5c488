#pragma once

#include <functional>
#include <limits>
#include <memory>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace kv {

/// What nodes paint on, within the matrix, alpha, clip and filters of the node that is being drawn.
///
/// Neighbours from one sheet go out in one call. The same canvas draws into a window or, without any display,
/// into a picture.
///
/// What is on the screen doesn't wait for a better look: until that is there, it is drawn with what the
/// graphics card has of another size, and without new colours.
class Canvas {
public:
    explicit Canvas(SDL_Renderer* renderer);
    ~Canvas();

    /// A new picture, on the screen or in a texture of its size. What is drawn for the first time is much
    /// work: files are unpacked and reach the graphics card, texts are painted. This drawing does about
    /// `mostWork` milliseconds of it, and leaves the rest to the next ones.
    void begin(Colour background, SDL_Texture* into = nullptr,
               double mostWork = std::numeric_limits<double>::infinity());
    void end();
    /// Is everything there? Otherwise the picture is of no use to anybody: the next one may be whole.
    bool isWhole() const;
    /// A part of that work, for a node that is being painted. False when this drawing has done enough: then
    /// the node has nothing to draw yet.
    bool work(const std::function<void()>& part);
    /// How much of it the frames of a running game can do.
    static constexpr double WORK_IN_A_FRAME = 12;

    /// The image, stretched over `target`. Drawn upright and at its own size, it lands on whole pixels: texts
    /// and icons stay crisp wherever a layout puts them.
    void draw(const Image& image, const Rect& target, Colour tint = 0xffffff);
    void drawNineSlice(const Image& image, const NineSlice& slices, const Rect& target,
                       Colour tint = 0xffffff);
    void fill(const Rect& target, Colour colour);
    /// Pixels, not blurred, where they are stretched: map tiles. Holds for what the present node draws next.
    void setSmooth(bool smooth);

    /// Brings a texture to the graphics card, to be drawn at this scale later, as far as this drawing has
    /// time for it. True when all of it is there.
    bool prepare(Texture& texture, double scale);

    /// From the coordinates of the node that is being painted to physical pixels.
    const Matrix& matrix() const;

    /// Has nothing changed in this tree since it was drawn here last?
    bool isUpToDate(const Node& root) const;

    /// What has been drawn since `begin`. Called before `end`.
    Pixels read();

private:
    friend class Node;
    /// Draws a node's inside within its place, alpha, blend, clip and filters. False where the inside needn't
    /// be drawn: it can't be seen, or its picture is still there. Each call is followed by `leave`.
    bool enter(Node& node);
    void leave(Node& node);

    struct Impl;
    std::unique_ptr<Impl> m_impl;
};

}  // namespace kv
