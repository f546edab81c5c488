/*
 * Reads animation files into an unchanging Animation and shows poses of it. `load` goes through a
 * cache by path to `read`, which checks the packed file and builds drawings, parts and movements
 * from its JSON description and picture sheet. Later code relies on those checks and indexes
 * pictures and tracks without testing again. AnimatedParts gathers one look for each part in
 * `poseAt`, and `show` passes each look to the child node at the same index.
 */
#include "platform/motion/Animation.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <zlib.h>

#include "platform/base/Log.h"
#include "platform/display/Canvas.h"

namespace kv {

using nlohmann::json;

namespace {
constexpr std::string_view MAGIC = "KVANIM1\n";
// The magic takes 8 bytes, the checksum and the description's length 4 each: 16 in all.
constexpr std::size_t HEADER = MAGIC.size() + 8;
constexpr double LARGEST = 100'000;  // in all that is measured: pixels, frames, degrees

struct Damaged : std::runtime_error {
    using std::runtime_error::runtime_error;
};

void require(bool condition, const char* reason) {
    if (!condition) throw Damaged(reason);
}

// Starts at the highest byte, so 10 02 00 00 in hex gives 0x210, or 528. The cast to `u8` keeps a
// byte above 127 from spreading its sign over the others. The caller makes sure that four bytes
// are there.
u32 littleEndian(std::string_view file, std::size_t at) {
    u32 value = 0;
    for (std::size_t i = 4; i-- > 0;)
        value = value << 8 | static_cast<u8>(file[at + i]);
    return value;
}

double number(const json& value, double least = -LARGEST, double largest = LARGEST) {
    const auto it = value.get<double>();
    require(it >= least && it <= largest, "a number out of range");
    return it;
}
int whole(const json& value, int least, int largest) {
    // The range is checked before the fraction is cut off: 2.7 becomes 2, but -0.5 is refused
    // where the least is 0.
    return static_cast<int>(number(value, least, largest));
}

Animation::Drawing readDrawing(const json& it, const Texture& sheet) {
    // Six numbers in a row: the region's left, top, width and height, then the pivot. Only the
    // pivot may be negative or lie outside the sheet.
    const Rect region{number(it.at(0), 0), number(it.at(1), 0), number(it.at(2), 0), number(it.at(3), 0)};
    require(region.right() <= sheet.width() && region.bottom() <= sheet.height(),
            "a picture outside the sheet");
    return {region, {number(it.at(4)), number(it.at(5))}};
}

Animation::Key readKey(const json& it, int drawings) {
    Animation::Key key;
    key.frame = number(it.at(0), 0);
    // -1 shows no picture. The upper bound lets `PartNode::show` index the drawings unchecked;
    // without any drawings only -1 passes.
    key.look.picture = whole(it.at(1), -1, drawings - 1);
    key.look.x = number(it.at(2));
    key.look.y = number(it.at(3));
    key.look.scaleX = number(it.at(4));
    key.look.scaleY = number(it.at(5));
    key.look.rotation = number(it.at(6));
    key.look.alpha = number(it.at(7), 0, 1);
    key.look.fill = number(it.at(8), 0, 1);
    key.ease = static_cast<Ease>(whole(it.at(9), 0, static_cast<int>(Ease::BOUNCE_IN_OUT)));
    return key;
}

Animation::Movement readMovement(const json& it, std::size_t parts, int drawings) {
    Animation::Movement movement;
    movement.name = it.at("name").get<std::string>();
    movement.frames = whole(it.at("frames"), 1, static_cast<int>(LARGEST));
    movement.fadeIn = number(it.at("fadeIn"), 0);
    // `Movement::look` picks a track by the part's index, so a shorter list would be read past its
    // end.
    require(it.at("tracks").size() == parts, "not one track for each part");
    for (const json& track : it.at("tracks")) {
        auto& keys = movement.tracks.emplace_back();
        for (const json& key : track)
            keys.push_back(readKey(key, drawings));
        // The binary search in `look` needs this order. Two keys may share a frame, which makes a
        // jump.
        require(std::ranges::is_sorted(keys, {}, &Animation::Key::frame), "keys out of order");
    }
    return movement;
}

Animation readDescription(const json& all, std::shared_ptr<Texture> sheet) {
    require(sheet != nullptr, "its pictures can't be read");
    Animation animation;
    animation.width = number(all.at("width"), 0);
    animation.height = number(all.at("height"), 0);
    animation.sheet = std::move(sheet);
    for (const json& it : all.at("pictures"))
        animation.drawings.push_back(readDrawing(it, *animation.sheet));
    for (const json& it : all.at("parts"))
        animation.parts.push_back({it.get<bool>()});
    // The pictures have to be read before the movements, whose keys are checked against their
    // number.
    const int drawings = static_cast<int>(animation.drawings.size());
    for (const json& it : all.at("movements"))
        animation.movements.push_back(readMovement(it, animation.parts.size(), drawings));
    require(!animation.movements.empty(), "no movement");
    return animation;
}

// The weak pointers keep no animation alive. Once its last user is gone the entry stays but yields
// null, and `load` reads the file again.
std::map<std::string, std::weak_ptr<const Animation>>& loaded() {
    static std::map<std::string, std::weak_ptr<const Animation>> animations;
    return animations;
}

std::shared_ptr<const Animation> placeholder() {
    auto texture = std::make_shared<Texture>(placeholderPixels());
    const double side = texture->width();
    Animation animation;
    animation.width = animation.height = side;
    animation.drawings = {{{0, 0, side, side}, {}}};
    animation.sheet = std::move(texture);
    animation.parts.resize(1);
    // A single key holds for the whole movement, since `look` returns it for frames before and
    // after it alike.
    animation.movements = {{.name = "missing", .tracks = {{{.look = {.picture = 0}}}}}};
    return std::make_shared<const Animation>(std::move(animation));
}

/// One part on the screen.
class PartNode : public Node {
public:
    explicit PartNode(bool isLight) { setBlend(isLight ? Blend::ADD : Blend::NORMAL); }

    void show(const Animation& animation, const Animation::Look& look) {
        setVisible(look.picture >= 0 && look.alpha > 0 && look.fill > 0);
        if (!isVisible()) return;
        const auto& drawing = animation.drawings[static_cast<std::size_t>(look.picture)];
        setPivot(drawing.pivot);
        setPosition(look.x, look.y);
        setScale(look.scaleX, look.scaleY);
        setRotation(look.rotation);
        setAlpha(look.alpha);
        Rect region = drawing.region;
        // Fill cuts the picture from the right: of one 80 wide, 0.25 leaves the 20 on the left.
        region.width *= look.fill;
        // Moving, turning or fading needs no new painting, only another region does. Comparing
        // regions is enough because a node is always shown with the same animation, and so the
        // same sheet.
        if (m_image.texture && m_image.region == region) return;
        m_image = Image(animation.sheet, region);
        repaint();
    }

protected:
    void paint(Canvas& canvas) override { canvas.draw(m_image, paintedExtent()); }
    Rect paintedExtent() const override { return {0, 0, m_image.region.width, m_image.region.height}; }

private:
    Image m_image;
};
}  // namespace

Animation::Look Animation::Look::towards(const Look& other, double part) const {
    // Pictures can't be blended, so the old one stays until the way is complete and then the other
    // look is taken whole. Numbers move evenly: x from 10 to 20 is 12.5 at 0.25.
    if (part >= 1) return other;
    const auto between = [part](double from, double to) { return from + (to - from) * part; };
    return {picture,
            between(x, other.x),
            between(y, other.y),
            between(scaleX, other.scaleX),
            between(scaleY, other.scaleY),
            between(rotation, other.rotation),
            between(alpha, other.alpha),
            between(fill, other.fill)};
}

// Finds the first key after the frame and blends towards it from the one before, with the later
// key's ease. Between keys at 0 and 10, frame 4 is 0.4 of the way. Before the first key and after
// the last, the nearest one holds; a track without keys gives a default look. The divisor can't be
// zero, because `next` lies strictly after the frame and `last` doesn't.
Animation::Look Animation::Movement::look(std::size_t part, double frame) const {
    const auto& keys = tracks[part];
    const auto next = std::ranges::upper_bound(keys, frame, {}, &Key::frame);
    if (next == keys.begin()) return keys.empty() ? Look{} : next->look;
    const auto last = std::prev(next);
    if (next == keys.end()) return last->look;
    const double way = (frame - last->frame) / (next->frame - last->frame);
    return last->look.towards(next->look, kv::ease(next->ease, way));
}

bool Animation::isOne(std::string_view file) {
    return file.starts_with(MAGIC);
}

// The handler around the whole body also catches what the JSON parser throws, so a damaged file
// ends in a log line and null.
std::shared_ptr<const Animation> Animation::read(std::string_view file) try {
    require(isOne(file) && file.size() >= HEADER, "it is none");
    // The checksum covers everything behind itself, including the length, so it starts 12 bytes
    // into the file.
    const auto content = file.substr(MAGIC.size() + 4);
    const auto sum =
        crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size()));
    require(sum == littleEndian(file, MAGIC.size()), "the checksum differs");
    const u32 length = littleEndian(file, MAGIC.size() + 4);
    // The size was found to be at least HEADER above, so this subtraction can't wrap around.
    require(length <= file.size() - HEADER, "it is cut off");
    const auto description = file.substr(HEADER, length);
    const auto sheet = std::make_shared<const std::string>(file.substr(HEADER + length));
    return std::make_shared<const Animation>(
        readDescription(json::parse(description), Texture::decode("of an animation", sheet)));
} catch (const std::exception& problem) {
    logLine("An animation can't be read: {}", problem.what());
    return nullptr;
}

std::shared_ptr<const Animation> Animation::known(const std::string& path) {
    const auto place = loaded().find(path);
    return place == loaded().end() ? nullptr : place->second.lock();
}

void Animation::enter(const std::string& path, const std::shared_ptr<const Animation>& animation) {
    loaded()[path] = animation;
}

std::shared_ptr<const Animation> Animation::load(const std::string& path) {
    if (auto animation = known(path)) return animation;
    const auto file = readPictureFile(path);
    auto animation = file ? read(*file) : nullptr;
    if (!animation) {
        logLine("The animation {} is {}", path, file ? "damaged" : "missing");
        animation = placeholder();
    }
    // The placeholder is entered too: while someone holds it, further loads of this path share it
    // and don't try the file again.
    enter(path, animation);
    return animation;
}

std::optional<std::size_t> Animation::find(std::string_view movement) const {
    const auto found = std::ranges::find(movements, movement, &Movement::name);
    if (found == movements.end()) return {};
    return static_cast<std::size_t>(found - movements.begin());
}

AnimatedParts::AnimatedParts(std::shared_ptr<const Animation> animation) : m_animation(std::move(animation)) {
    setTouch(Touch::NONE);
    setSize(m_animation->width, m_animation->height);
    // One child for each part, in the same order; `show` relies on this when it casts children by
    // index.
    for (const auto& part : m_animation->parts)
        add(std::make_shared<PartNode>(part.isLight));
}

// The movement's index isn't checked here; one that came from `Animation::find` fits.
AnimatedParts::Pose AnimatedParts::poseAt(std::size_t movement, double frame) const {
    Pose pose;
    for (std::size_t part = 0; part < m_animation->parts.size(); ++part)
        pose.push_back(m_animation->movements[movement].look(part, frame));
    return pose;
}

void AnimatedParts::show(Pose pose) {
    m_pose = std::move(pose);
    for (std::size_t part = 0; part < m_pose.size(); ++part)
        static_cast<PartNode&>(*children()[part]).show(*m_animation, m_pose[part]);
}

}  // namespace kv
