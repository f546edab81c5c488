#include "battle/BattleView.h"

#include "battle/map/RoomKinds.h"
#include "battle/model/BattleModel.h"
#include "battle/result/ResultScene.h"
#include "battle/scene/CShakeTools.h"
#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Skeleton.h"
#include "player/tables/MapTables.h"
#include "resources/cache/ResourcesPools.h"
#include "shell/SoundTool.h"
#include "shell/SystemSetModel.h"

namespace kv {

namespace {

using namespace BATTLE_MAP_TYPE;

/// Where a battle on such a map leads. Lessons end without a result.
std::optional<GameState> resultOf(u32 mapType) {
    switch (mapType) {
        case MAPT_TYRO_PVE:
        case MAPT_TYRO_HAPPY: return std::nullopt;
        case MAPT_PVE: return GameState::PVE_RESULT;
        case MAPT_PVE_SOLO: return GameState::ACT_INSTANCE_RESULT;
        default: return GameState::PVP_RESULT;
    }
}

}  // namespace

/// Who is made first hears first: the field places a tank before the display asks about it.
BattleView::BattleView() : m_scene(std::make_shared<BattleScene>()) {
    CWindowManager::getInstance().closeAllOpenedWindow();
    m_notices.emplace(m_scene->field());
    m_scene->setName("scene");
    add(m_scene);
    if (!isAutomatic(BattleModel::getInstance().roomType)) m_joystick.emplace(*m_scene);
    m_uiLayer = std::make_shared<BattleUiView>();
    add(m_uiLayer);

    // While the own tank is lost, nothing has to make way.
    keep(clock().frame.listen(
        [this](f64 seconds) { m_uiLayer->makeWayFor(m_scene->ownTank().value_or(Rect()), seconds); }));

    add(m_resultPictures.uploads());

    keep(Send::getMessage(MsgType::SHOW_BATTLE_RESULT, [this] { routeToResult(); }));
    keep(Send::getMessage(MsgType::SHOW_BATTLE_RESULT_MOVIE,
                          [this](const std::string& path) { showResultMovie(path); }));
    keep(Send::getMessage(MsgType::HIDE_BATTLE_RESULT_MOVIE,
                          [this] { GUITools::releaseChild(std::exchange(m_animResult, nullptr)); }));
    keep(Send::getMessage(MsgType::SHAKE_BATTLE_FIELD, [this](u32 kind) { shake(kind); }));
    SoundTool::playMusic(ResPath::MP3_BATTLE_BGM);
}

void BattleView::release() {
    Node::release();
    m_shake.end();
    m_notices.reset();
    m_joystick.reset();
    GUITools::releaseChild(m_animResult);
    GUITools::releaseChild(m_uiLayer);
    GUITools::releaseChild(m_scene);
    ResourcesPools& pools = ResourcesPools::instance();
    GlobalData::isLowRAMMode ? pools.release() : pools.releaseLater();
    // Who comes home without a result screen hears the town already.
    if (SoundTool::music() != std::string(ResPath::MP3_LOGIN_BGM)) SoundTool::stopMusic();
}

/// The new screen takes this one's place before the message returns.
void BattleView::routeToResult() {
    const MapTemplet* map = MapTempletData::getTemplet(BattleModel::getInstance().mapId);
    if (!map) return;
    if (const auto result = resultOf(map->iMapType)) Send::sendMessage(MsgType::CHANGE_GAME_STATE, *result);
}

/// Beneath the display. Meanwhile the screen that follows gets ready.
void BattleView::showResultMovie(const std::string& path) {
    const std::string victory = ResPath::ANIM_BATTLE_WIN;
    m_resultPictures.load(resultPictures(BattleModel::getInstance().roomType, path == victory));
    const auto animation = ResourcesPools::instance().getSkeletonFactory(path);
    if (!animation) return CLog::log("找不到对应的骨骼资源：" + path, "BattleView");
    GUITools::releaseChild(m_animResult);
    m_animResult = std::make_shared<Skeleton>(animation);
    m_animResult->setName("resultMovie");
    m_animResult->setTouch(Touch::NONE);
    m_animResult->setScale(HudSizes::now().scale);
    m_animResult->setPosition(GlobalData::stageWidth / 2, GlobalData::stageHeight / 2);
    m_animResult->play(true);
    addAt(m_animResult, *indexOf(m_uiLayer.get()));
}

void BattleView::shake(u32 kind) {
    if (SystemSetModel::getInstance().isShowSkillEffect())
        m_shake = CShakeTools::shake(shared_from_this(), kind);
}

}  // namespace kv
