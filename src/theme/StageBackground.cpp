#include "theme/StageBackground.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"

namespace kv {

StageBackground::StageBackground(const std::string& path) : Picture(path) {
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    GUITools::bgScale(*this);
}

}  // namespace kv
