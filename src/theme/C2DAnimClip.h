#pragma once

#include <string>

#include "platform/motion/Clip.h"

namespace kv {

/// Shows an animation file or a picture below ResPath, and plays it with the game's frames.
///
///     m_star->loadAndPlay(ResPath::ANIM_PVE_RESULT_STAR, 1);
///     keep(m_star->on(C2DAnimClip::PLAY_COMPLETE, [this] { showNextStar(); }));
///
/// The file is there in the next turn at the earliest. A file that can't be shown ends with PLAY_COMPLETE
/// too, so that whoever waits for it goes on. Bars are loaded stopped and set with `stopAtFrame`.
class C2DAnimClip : public Node {
public:
    static constexpr const char* PLAY_COMPLETE = "playComplete";
    static constexpr i64 OVER_TIME = 4000;  // milliseconds

    C2DAnimClip() { setTouch(Touch::NONE); }

    /// Plays it `loop` times; 0 is for ever, which leaves out the last frame: it equals the first one. Each
    /// frame stays for `refreshStep` of the game's frames.
    void loadAndPlay(const std::string& url, i32 loop, i32 refreshStep = 1, bool timeout = true,
                     bool scrambled = false);
    void loadAndStop(const std::string& url, i32 beginFrame = 1, i32 refreshStep = 1, bool timeout = true,
                     bool scrambled = false);
    void loadFromBytes(std::string bytes, i32 loop, bool autoPlay = true, i32 beginFrame = 0);

    /// For layouts, which set the other three first. The file that is shown already is not loaded again.
    void setSource(const std::string& url);
    void setAutoPlay(bool autoPlay) { m_isAutoPlay = autoPlay; }
    /// Fills the size that the layout gives.
    void setAutoScale(bool autoScale) { m_isAutoScale = autoScale; }
    /// Shows an animation as a picture.
    void setSingleFrameType(bool single) { m_isSingleFrameType = single; }

    void replay(i32 loop = 1);
    /// One that plays goes on from there.
    void stopAtFrame(i32 frame);
    void stop() { m_frames.end(); }

    /// 0 without an animation: pictures have no frames.
    i32 totalFrames() const { return m_mc ? m_mc->totalFrames() : 0; }
    i32 currentFrame() const { return m_mc ? m_mc->currentFrame() : 0; }
    // The size that the file was drawn for.
    i32 getWidth() const { return m_width; }
    i32 getHeight() const { return m_height; }

    void setMouseEnable(bool enabled) { setTouch(enabled ? Touch::ALL : Touch::NONE); }
    /// Takes the clip off the screen and forgets what it shows. It can be loaded and added again.
    void clearDisplay();
    void release() override;

protected:
    Size measure(std::optional<double> width) override;
    void arrange() override;

private:
    void load(const std::string& url, i32 refreshStep, bool timeout, bool scrambled);
    void clearContent();
    void readFile();
    void readScrambledFile();
    void takeBytes(std::string bytes);
    void show(std::shared_ptr<Node> content, double width, double height);
    void showPicture(const Image& image);
    void showAnimation(std::shared_ptr<const Animation> animation);
    void play();
    void step();
    void loadFailed();

    std::shared_ptr<Node> m_content;
    std::shared_ptr<Clip> m_mc;  // the content, when it has frames to play
    i32 m_width = 0, m_height = 0;

    std::string m_url;
    Subscription m_load, m_loadOverTime;

    i32 m_loop = 0;  // passes that are left
    bool m_isAutoPlay = false, m_isAutoScale = false, m_isSingleFrameType = false;
    i32 m_beginFrame = 0;
    i32 m_refreshFrame = 1, m_frameCount = 0;
    bool m_isPassOver = false;  // the next frame is the first one again
    Subscription m_frames;
};

}  // namespace kv
