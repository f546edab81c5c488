#include "theme/StageBackground.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "platform/io/Background.h"
#include "platform/motion/Motion.h"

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
    m_decoding =
        inBackground([file = readPictureFile(path)] { return file ? decodePicture(*file) : Pixels{}; },
                     [this, path](Pixels pixels) {
                         constexpr f64 SECONDS = 0.2;
                         setImage(enterTexture(path, std::move(pixels)));
                         m_fading = play(change(0, 1, SECONDS, [this](f64 alpha) { setAlpha(alpha); }));
                     });
}

}  // namespace kv
