#include "theme/StageBackground.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "platform/display/Stage.h"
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
        m_lastScreen.reset();
        if (stage()) stage()->dissolve();
        setImage(content.picture ? content.picture : enterTexture(path, {}));
    });
    keep(on(EventType::ADDED_TO_STAGE, [this] {
        const bool isGround = parent()->children().front().get() == this;  // else something is there already
        if (!image() && isGround) m_lastScreen = stage()->holdLastPicture();
    }));
    keep(on(EventType::REMOVED_FROM_STAGE, [this] { m_lastScreen.reset(); }));
}

}  // namespace kv
