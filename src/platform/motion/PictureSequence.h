#pragma once

#include <vector>

#include "platform/display/Shapes.h"
#include "platform/motion/Clock.h"

namespace kv {

/// Shows pictures one after the other, so many a second: explosions, muzzle fire. It needs at least one.
class PictureSequence : public Picture {
public:
    explicit PictureSequence(std::vector<Image> pictures, double perSecond = 12, Clock& on = clock());

    /// Other pictures, at the place that it has reached.
    void setPictures(std::vector<Image> pictures);
    int count() const { return static_cast<int>(m_pictures.size()); }
    int current() const { return m_current; }
    /// The first picture is 0; a number outside shows the first or the last one.
    void showPicture(int index);

    /// Goes on from the present picture; from the first one when it rests on the last.
    void play(bool isLoop = false);
    void pause() { m_frames.end(); }
    /// Back to the first picture.
    void stop();
    bool isPlaying() const { return m_frames.isActive(); }
    /// The last picture had its time. In a loop, sent in every round.
    Signal<> ended;

    void release() override;

private:
    void advance(double seconds);

    std::vector<Image> m_pictures;
    double m_perSecond;
    Clock& m_clock;
    int m_current = 0;
    double m_shownFor = 0;  ///< in pictures: 1 is the time of one
    bool m_isLoop = false;
    Subscription m_frames;
};

}  // namespace kv
