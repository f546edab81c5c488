#pragma once

#include "platform/display/Shapes.h"

namespace kv {

/// A track, and a bar over it that shows how far something has got.
class ProgressBar : public Node {
public:
    ProgressBar();
    /// The bar fills the track inside a margin. Both stretch as nine-slices where that is told.
    void setPictures(Image track, Image bar, double margin = 0, std::optional<Rect> trackMiddle = {},
                     std::optional<Rect> barMiddle = {});
    /// From 0 to 1; anything beyond is cut.
    virtual void setValue(double value);
    double value() const { return m_value; }

protected:
    Size measure(std::optional<double> width) override;
    void arrange() override;

private:
    std::shared_ptr<Picture> m_track, m_bar;
    double m_margin = 0, m_value = 0;
};

}  // namespace kv
