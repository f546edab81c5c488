#pragma once

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// A bar of lives: its track is as long as what is left.
class CProgressBar : public Node {
public:
    /// Either can be missing. The track stretches between its round ends.
    CProgressBar(Image track, Image background);

    /// Nothing is left when there can be nothing.
    void setProgress(i32 current, i32 total);

protected:
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override;

private:
    Image m_track, m_background;
    f64 m_part = 1;
};

/// The pictures of the bars, by camp: blue for A, red for B, yellow for nobody's.
struct ResTool {
    /// Whose colours the bar of a map object has.
    static i32 getLifeCamp(i32 camp);
    static Image getLifeBarBackground(i32 camp);
    static Image getLifeTrack(i32 camp);
    /// Of a base; there is none for objects without a camp.
    static Image getHomeLifeTrack(i32 camp);
    /// The life bar of something on the map; none, and a line in the log, without its pictures.
    static std::shared_ptr<CProgressBar> makeLifeBar(i32 camp);
};

}  // namespace kv
