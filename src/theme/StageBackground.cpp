#include "theme/StageBackground.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "platform/motion/Motion.h"
#include "theme/ReadyPictures.h"

namespace kv {

StageBackground::StageBackground(const std::string& path) {
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    GUITools::bgScale(*this);
    if (const auto known = findTexture(path))
        setImage(known);
    else
        decode(path);
}

void StageBackground::decode(const std::string& path) {
    m_decoding = loadSoon(path, [this, path](const Showable& content) {
        constexpr f64 SECONDS = 0.2;
        setImage(content.picture ? content.picture : enterTexture(path, {}));
        setAlpha(0);  // the fading begins with the next frame
        m_fading = play(change(0, 1, SECONDS, [this](f64 alpha) { setAlpha(alpha); }));
    });
}

}  // namespace kv
