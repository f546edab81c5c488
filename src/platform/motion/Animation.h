#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"
#include "platform/motion/Ease.h"

namespace kv {

/// What an ".anim" file holds: pictures on one sheet, parts that show them, and movements that place the
/// parts. `Clip` and `Skeleton` play it; many of them can share one.
///
/// tools/make-anim makes such files. A file consists of
///     8 bytes    "KVANIM1" and a line feed
///     4 bytes    CRC-32 of all that follows (integers are little-endian)
///     4 bytes    length of the description
///     ...        the description, in JSON
///     ...        the sheet, a PNG
/// and the description of
///     width, height    the nominal size
///     pictures         [x, y, width, height, pivot x, pivot y] on the sheet
///     parts            from back to front: whether they are light, which brightens what lies behind it
///     movements        name, frames, fadeIn (frames), and for each part its keys, by frame:
///                      [frame, picture or -1, x, y, scale x, scale y, rotation, alpha, fill, ease]
class Animation {
public:
    /// How a part stands at one moment.
    struct Look {
        int picture = -1;  ///< -1 shows nothing
        double x = 0, y = 0;
        double scaleX = 1, scaleY = 1;
        double rotation = 0;
        double alpha = 1;
        double fill = 1;  ///< how much of the picture's width is there, from the left

        /// Part of the way to another look. The picture changes at the end.
        Look towards(const Look& other, double part) const;
    };
    struct Key {
        double frame = 0;
        Look look;
        Ease ease = Ease::LINEAR;  ///< of the way here, from the key before
    };
    struct Movement {
        std::string name;
        int frames = 1;                        ///< 24 a second
        double fadeIn = 0;                     ///< frames on the way here from whatever was played before
        std::vector<std::vector<Key>> tracks;  ///< one for each part

        /// The first frame is 0.
        Look look(std::size_t part, double frame) const;
    };
    struct Part {
        bool isLight = false;
    };
    struct Drawing {
        Rect region;
        Point pivot;
    };

    /// Nothing when it is no such file, or damaged; the log says what is wrong.
    static std::shared_ptr<const Animation> read(std::string_view file);
    /// A file below the picture folders, read once as long as anybody holds it. What is missing or damaged
    /// gives a line in the log and the placeholder.
    static std::shared_ptr<const Animation> load(const std::string& path);
    // The same in two steps, for those who read large files beside the game.
    /// The animation of that path if anybody holds it.
    static std::shared_ptr<const Animation> known(const std::string& path);
    /// What has been read is that path's animation from now on.
    static void enter(const std::string& path, const std::shared_ptr<const Animation>& animation);
    /// Does a file begin like one of these? Others may be pictures.
    static bool isOne(std::string_view file);

    double width = 0, height = 0;
    std::shared_ptr<Texture> sheet;
    std::vector<Drawing> drawings;
    std::vector<Part> parts;
    std::vector<Movement> movements;  ///< at least one

    std::optional<std::size_t> find(std::string_view movement) const;
};

/// The parts of an animation as nodes. It has no time of its own.
class AnimatedParts : public Node {
public:
    explicit AnimatedParts(std::shared_ptr<const Animation> animation);

    const Animation& animation() const { return *m_animation; }

protected:
    using Pose = std::vector<Animation::Look>;

    Pose poseAt(std::size_t movement, double frame) const;
    void show(Pose pose);
    const Pose& pose() const { return m_pose; }

private:
    std::shared_ptr<const Animation> m_animation;
    Pose m_pose;
};

}  // namespace kv
