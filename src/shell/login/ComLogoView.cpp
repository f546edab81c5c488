/*
 * Plays the logo, then the intro movie, and switches to the login. The end of the logo triggers
 * the loading of the movie, and the movie's end or a tap leads on; a movie that can't be read is
 * passed over. Each stage keeps its subscription in a member, so that release() can stop the
 * sequence at any point.
 */
#include "shell/login/ComLogoView.h"

#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Clock.h"
#include "shell/GameTool.h"

namespace kv {

namespace {

constexpr f64 LOGO_HEIGHT = 628, LOGO_LOWER = 16;      // of the space that the maker's mark needs
constexpr f64 MOVIE_WIDTH = 1138, MOVIE_HEIGHT = 640;  // what the movie is drawn for
constexpr i64 SKIP_TIP_TIME = 3000;

void goToLogin() {
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::LOGIN);
}

}  // namespace

ComLogoView::ComLogoView() : m_logo(std::make_shared<C2DAnimClip>()) {
    // The logo is scaled by height alone and sits a little below the middle. On a stage 1256 high
    // the scale is 2 and the centre lies at 628 + 16 * 2 = 660.
    const f64 scale = GlobalData::stageHeight / LOGO_HEIGHT;
    m_logo->setScale(scale);
    m_logo->setPosition(GlobalData::stageWidth / 2, GlobalData::stageHeight / 2 + LOGO_LOWER * scale);
    add(m_logo);
    // It also ends when there is none.
    m_logoEnd = m_logo->on(C2DAnimClip::PLAY_COMPLETE, [this] { loadMovie(); });
    m_logo->loadAndPlay(ResPath::ANIM_LOGO, 1);
}

void ComLogoView::release() {
    Node::release();
    // A callback still pending, such as the one that reads the movie, would otherwise act on a
    // released view.
    for (Subscription* running : {&m_skipTipEnd, &m_load, &m_movieEnd, &m_logoEnd})
        running->end();
    GameTool::releaseChild(m_skipTip);
    GameTool::releaseChild(m_movie);
    GameTool::releaseChild(m_logo);
}

void ComLogoView::loadMovie() {
    m_logoEnd.end();
    // The reading is handed to the clock, so it doesn't run inside the logo's own end event.
    m_load = clock().after(0, [this] {
        const auto file = readPictureFile(ResPath::ANIM_GAME_CG);
        // A missing file and one that can't be parsed both give null, and both lead to the login.
        const auto movie = file ? Animation::read(*file) : nullptr;
        movie ? playMovie(movie) : goToLogin();
    });
}

void ComLogoView::playMovie(const std::shared_ptr<const Animation>& animation) {
    // The smaller ratio lets the whole movie fit. On a stage of 2276 by 960 the ratios are 2 and
    // 1.5, so the movie becomes 1707 by 960 and starts at x = 284, cut from 284.5, and y = 0.
    const f64 scale = std::min(GlobalData::stageWidth / MOVIE_WIDTH, GlobalData::stageHeight / MOVIE_HEIGHT);
    m_movie = std::make_shared<Clip>(animation);
    m_movie->setName("movie");
    m_movie->setScale(scale);
    m_movie->setPosition(int((GlobalData::stageWidth - MOVIE_WIDTH * scale) / 2),
                         int((GlobalData::stageHeight - MOVIE_HEIGHT * scale) / 2));
    // Cuts off whatever the animation draws outside its frame, which would otherwise show in the
    // margins.
    m_movie->setClip(Rect{0, 0, MOVIE_WIDTH, MOVIE_HEIGHT});
    add(m_movie);
    m_movieEnd = m_movie->ended.listen(goToLogin);
    m_movie->play();
    showSkipTip();

    // Wherever the finger lands.
    setTouch(Touch::SELF);
    // An invisible box as large as the stage gives the view a surface to tap, also in the margins
    // beside the movie. Before this point a tap doesn't skip anything.
    const auto everywhere = std::make_shared<Box>(Colour(0x000000, 0));
    everywhere->setSize(GlobalData::stageWidth, GlobalData::stageHeight);
    add(everywhere);
    keep(on(EventType::TAP, [] { goToLogin(); }));
}

void ComLogoView::showSkipTip() {
    constexpr int FROM_RIGHT = 150, TOP = 30;
    m_skipTip = std::make_shared<C2DAnimClip>();
    m_skipTip->setName("skipTip");
    m_skipTip->setSingleFrameType(true);
    m_skipTip->setPosition(GlobalData::stageWidth - FROM_RIGHT, TOP);
    m_skipTip->loadAndStop(ResPath::ANIM_SKIP_TIP);
    add(m_skipTip);
    // The exchange empties the member before the node is released, so release() won't release the
    // same node again.
    m_skipTipEnd =
        clock().after(SKIP_TIP_TIME, [this] { GameTool::releaseChild(std::exchange(m_skipTip, nullptr)); });
}

}  // namespace kv
