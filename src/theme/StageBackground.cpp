/*
 * Sizes the picture to the design area, then fits it with bgCover around a given middle, or with
 * bgScale.
 */
#include "theme/StageBackground.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"

namespace kv {

StageBackground::StageBackground(const std::string& path, std::optional<Point> middle) : Picture(path) {
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    middle ? GUITools::bgCover(*this, *middle) : GUITools::bgScale(*this);
}

}  // namespace kv
