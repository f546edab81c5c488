#include "battle/BattleTool.h"

#include "battle/model/BattleModel.h"
#include "core/ResPath.h"
#include "shell/SoundTool.h"

namespace kv {

void BattleTool::releaseBattleModel() {
    BattleModel::getInstance().reset();
    SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
}

}  // namespace kv
