#pragma once

#include <memory>
#include <span>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

struct SDL_Renderer;

namespace kv {

/// What nodes paint on, within the matrix, alpha, clip and filters of the node that is being drawn.
///
/// Neighbours from one sheet go out in one call. The same canvas draws into a window or, without any display,
/// into a picture.
class Canvas {
public:
    explicit Canvas(SDL_Renderer* renderer);
    ~Canvas();

    void begin(Colour background);
    void end();

    /// `region` of the texture, in its pixels, stretched over `target`.
    void draw(const Image& image, const Rect& target, Colour tint = 0xffffff);
    /// A nine-slice: corners keep their size, edges and middle stretch. `middle` is in pixels of the image.
    void drawNineSlice(const Image& image, const Rect& middle, const Rect& target);
    void fill(const Rect& target, Colour colour);
    /// Pixels, not blurred, where they are stretched: map tiles.
    void setSmooth(bool smooth);

    /// From the coordinates of the node that is being painted to physical pixels.
    const Matrix& matrix() const;

    /// Draws a node's inside within its place, alpha, blend, clip and filters. Called by Node::draw only.
    void enter(const Node& node);
    void leave(const Node& node);

    /// What has been drawn since `begin`.
    Pixels read();

private:
    struct Impl;
    std::unique_ptr<Impl> m_impl;
};

}  // namespace kv
