#pragma once

#include <array>

#include "platform/display/Layout.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// A stage on the map of its chapter.
class SceneFrame : public Layout {
public:
    SceneFrame();
    /// Grey, beneath a cloud and without its name, while it isn't open.
    void showStage(u32 mapId);
    bool isOpen() const { return m_isOpen; }

    std::shared_ptr<C2DImage> imgBackground, imgStation;
    std::array<std::shared_ptr<C2DImage>, 3> imgStars;
    std::shared_ptr<Label> lblName;

private:
    void showStars(u32 mapId);
    void showCloud(u32 mapId);

    std::shared_ptr<C2DImage> m_plate, m_cloud;
    Subscription m_wind;
    bool m_isOpen = false;
};

/// A chapter of the campaign: five stages along a way. It follows a finger that drags it, and slides out to
/// the side when a neighbour takes its place.
class InstanceSceneLayerFrame : public Layout {
public:
    struct Chapter {
        std::size_t place = 0;  ///< among all chapters, from 0
        u32 id = 0, cityType = 0;
        friend bool operator==(const Chapter&, const Chapter&) = default;
    };
    InstanceSceneLayerFrame();

    void showChapter(const Chapter& chapter);
    /// Marks a stage, if it belongs to the chapter that is shown.
    void markStage(u32 mapId);

    /// An open stage was tapped.
    Signal<u32> stageTapped;
    /// A finger wants the next chapter (1) or the one before (-1).
    Signal<int> swiped;

private:
    void follow(Point pressedAt);
    void letGo(f64 way, i64 milliseconds);
    void slideTo(const Chapter& chapter);
    void apply(const Chapter& chapter);
    void placeMark();

    std::shared_ptr<C2DImage> m_shoal, m_path, m_light;
    std::array<std::shared_ptr<C2DImage>, 2> m_boats;
    std::array<std::shared_ptr<SceneFrame>, 5> m_stations;
    std::shared_ptr<Node> m_mark;
    std::vector<u32> m_mapIds;
    u32 m_markedMapId = 0;
    std::optional<Chapter> m_shown, m_pending;
    Subscription m_slide, m_return, m_pulse, m_breath, m_moves, m_lift;
};

}  // namespace kv
