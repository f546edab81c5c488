/*
 * Loads a file as an animation or a picture, puts it into the node and steps an animation through
 * its frames. Each way to load first stores how to play, then drops the old content and leaves the
 * reading to a later turn of the clock. Whatever is read ends in `show`; an animation that should
 * run then gets `step` called at the game's frames until its passes are used up. The pending read,
 * the time-out and the stepping are each held in a Subscription, and clearContent ends all three
 * before new content can come.
 */
#include "theme/C2DAnimClip.h"

#include "core/CLog.h"
#include "core/FrameManager.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Clock.h"
#include "theme/CBinary.h"
#include "theme/ReadyPictures.h"

namespace kv {

// ---- loading

void C2DAnimClip::loadAndPlay(const std::string& url, i32 loop, i32 refreshStep, bool timeout,
                              bool scrambled) {
    // Stored before the load, because showAnimation reads these only when the file has arrived.
    m_loop = loop;
    m_isAutoPlay = true;
    m_beginFrame = 0;
    load(url, refreshStep, timeout, scrambled);
}

void C2DAnimClip::loadAndStop(const std::string& url, i32 beginFrame, i32 refreshStep, bool timeout,
                              bool scrambled) {
    m_isAutoPlay = false;
    m_beginFrame = beginFrame;
    load(url, refreshStep, timeout, scrambled);
}

void C2DAnimClip::loadFromBytes(std::string bytes, i32 loop, bool autoPlay, i32 beginFrame) {
    m_loop = loop;
    m_isAutoPlay = autoPlay;
    m_beginFrame = beginFrame;
    clearContent();
    // The closure owns the bytes, so the caller's copy needn't live until the next turn.
    m_load = clock().after(0, [this, bytes = std::move(bytes)] { takeBytes(bytes); });
}

void C2DAnimClip::setSource(const std::string& url) {
    // clearDisplay empties m_url, so the same file is loaded again after it.
    if (url == m_url) return;
    if (m_isAutoPlay)
        loadAndPlay(url, 0);
    else
        loadAndStop(url, 0);
}

void C2DAnimClip::load(const std::string& url, i32 refreshStep, bool timeout, bool scrambled) {
    clearContent();
    m_url = url;
    m_refreshFrame = refreshStep;
    // Runs from the request on, so it covers the reading as well. `show` or loadFailed ends it.
    if (timeout) m_loadOverTime = clock().after(OVER_TIME, [this] { loadFailed(); });
    m_load = clock().after(0, [this, scrambled] { scrambled ? readScrambledFile() : readFile(); });
}

void C2DAnimClip::clearContent() {
    // Stepping must end before m_mc goes: `step` uses it without a check.
    stop();
    m_load.end();
    m_loadOverTime.end();
    m_mc.reset();
    remove(std::exchange(m_content, nullptr));
}

void C2DAnimClip::readFile() {
    // The loader's subscription takes the place of the timer's in m_load, so clearContent can
    // still call the reading off. A failure is reported at once only while the time-out runs;
    // without one, or after it has fired, nothing is dispatched.
    m_load = loadSoon(m_url, [this](const Showable& content) {
        if (content.animation)
            showAnimation(content.animation);
        else if (content.picture)
            showPicture(content.picture);
        else if (m_loadOverTime.isActive())
            loadFailed();
    });
}

void C2DAnimClip::readScrambledFile() {
    auto bytes = readPictureFile(m_url);
    if (bytes && CBinary::decryptData(*bytes)) takeBytes(std::move(*bytes));
    // What can't be read is only told by the time-out.
}

void C2DAnimClip::takeBytes(std::string bytes) {
    if (Animation::isOne(bytes)) {
        if (auto animation = Animation::read(bytes)) showAnimation(std::move(animation));
    } else if (auto picture = Texture::decode(m_url, std::make_shared<const std::string>(std::move(bytes)))) {
        showPicture(std::move(picture));
    }
}

void C2DAnimClip::showPicture(const Image& image) {
    show(std::make_shared<Picture>(image), image.size().width, image.size().height);
}

void C2DAnimClip::showAnimation(std::shared_ptr<const Animation> animation) {
    const auto clip = std::make_shared<Clip>(animation);
    show(clip, animation->width, animation->height);
    // m_mc stays empty, so the clip counts as a picture: totalFrames is 0 and `replay` does
    // nothing.
    if (m_isSingleFrameType) return;
    m_mc = clip;
    m_mc->showFrame(m_beginFrame);
    if (m_isAutoPlay) play();
}

void C2DAnimClip::show(std::shared_ptr<Node> content, double width, double height) {
    // Otherwise the time-out would send PLAY_COMPLETE in the middle of the playing.
    m_loadOverTime.end();
    m_width = i32(width);
    m_height = i32(height);
    m_content = std::move(content);
    add(m_content);
}

void C2DAnimClip::loadFailed() {
    // When the loader fails early the timer is still running, and would report a second time.
    m_loadOverTime.end();
    CLog::log("动画加载超时：" + m_url);
    dispatch(PLAY_COMPLETE);
}

// ---- playing

void C2DAnimClip::replay(i32 loop) {
    if (!m_mc) return;
    m_loop = loop;
    m_mc->showFrame(1);
    play();
}

void C2DAnimClip::stopAtFrame(i32 frame) {
    // Without this, a pass that has just ended would send the next step to frame 1 instead of
    // `frame` + 1.
    m_isPassOver = false;
    if (m_mc)
        m_mc->showFrame(frame);
    else
        m_beginFrame = frame;
}

void C2DAnimClip::play() {
    m_frameCount = 0;
    m_isPassOver = false;
    m_frames = FrameManager::getInstance().atEnterFrame([this] { step(); });
}

void C2DAnimClip::step() {
    // With a refreshStep of 3, two calls return here and the third moves on.
    if (++m_frameCount < m_refreshFrame) return;
    m_frameCount = 0;
    // With 10 frames and 2 passes: frames up to 9 are shown below, then 10, which leaves one pass
    // and sets the flag. The next step starts again at 1. At the second 10 no pass is left, and
    // the clip stops there.
    const i32 next = std::exchange(m_isPassOver, false) ? 1 : m_mc->currentFrame() + 1;
    if (next < m_mc->totalFrames()) return m_mc->showFrame(next);
    if (m_loop == 0) return m_mc->showFrame(1);

    m_mc->showFrame(m_mc->totalFrames());
    if (--m_loop > 0) {
        m_isPassOver = true;
        return;
    }
    // Before the dispatch, so that a listener that calls `replay` doesn't have its new run
    // stopped.
    stop();
    dispatch(PLAY_COMPLETE);
}

// ---- place and life

Size C2DAnimClip::measure(std::optional<double>) {
    return m_content ? Size{double(m_width), double(m_height)} : Size{};
}

void C2DAnimClip::arrange() {
    // The drawn size is the divisor, so it must not be 0. A side for which the layout gives no
    // size keeps scale 1.
    if (m_content && m_isAutoScale && m_width > 0 && m_height > 0)
        m_content->setScale(width() > 0 ? width() / m_width : 1, height() > 0 ? height() / m_height : 1);
    Node::arrange();
}

void C2DAnimClip::clearDisplay() {
    clearContent();
    removeAll();
    removeFromParent();
    m_url.clear();
}

void C2DAnimClip::release() {
    clearDisplay();
    Node::release();
}

}  // namespace kv
