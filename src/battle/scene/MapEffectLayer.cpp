/*
 * Puts three sorts of things on the ground: fixed marks for airdrops, remains of destroyed NPCs,
 * and looping effects asked for by dialog messages. The marks are set once in the constructor; the
 * rest comes with messages. A destroyed NPC can leave an animation, a wreck or both; the wreck has
 * to wait for its sprite sheet, and a timer takes it away.
 */
#include "battle/scene/MapEffectLayer.h"

#include "battle/model/BattleObjectTool.h"
#include "battle/model/MapModel.h"
#include "battle/model/NpcModel.h"
#include "battle/scene/Skeletons.h"
#include "battle/tables/DialogData.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/ResPath.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Clock.h"
#include "player/tables/MapTables.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {
namespace {

constexpr const char* MAP_EFFECT_LAYER = "MapEffectLayer";
constexpr i64 IMAGE_LEFT_SECOND = 5;
constexpr i32 HALF_AIR_ICON_EDGE = 60;

std::shared_ptr<Skeleton> play(const std::string& path, const char* complaint, bool isLoop) {
    auto skeleton = makeSkeleton(path, complaint, MAP_EFFECT_LAYER);
    if (skeleton) skeleton->play(isLoop);
    return skeleton;
}

}  // namespace

MapEffectLayer::MapEffectLayer() {
    setTouch(Touch::NONE);
    markAirdrops();
    keep(NpcModel::getInstance().getMessage(NpcEvent::NPC_REMOVE,
                                            [this](const ObjInfo& npc) { onNpcDestroyed(npc); }));
    // A null from play() makes MapDialogs skip the dialog.
    m_dialogs.emplace(*this, DialogType::MAP_EFFECT, [](const DialogTemplet& dialog) {
        return play(ResPath::BATTLE_DIALOG_PATH + dialog.szImage, "找不到地图特效动画文件：", true);
    });
}

void MapEffectLayer::release() {
    Node::release();
    // m_dialogs refers to this layer and adds nodes to it, so it goes with the release instead of
    // living on until the destructor.
    m_dialogs.reset();
}

void MapEffectLayer::markAirdrops() {
    const Image mark = ResourcesPools::instance().picture(ResPath::IMG_SCENE_ITEM, "air");
    if (!mark) return;
    for (const AirPoint& point : MapModel::getInstance().getAirPointList()) {
        const auto picture = std::make_shared<Picture>(mark);
        // The points are centres, while a picture is placed by its corner: a centre at 500, 300
        // puts it at 440, 240.
        picture->setPosition(point.iCenterX - HALF_AIR_ICON_EDGE, point.iCenterY - HALF_AIR_ICON_EDGE);
        add(picture);
    }
}

// ---- what is left of a building

void MapEffectLayer::onNpcDestroyed(const ObjInfo& npc) {
    const NpcTemplet* templet = BattleObjectTool::getLook(npc.m_tplId, npc.m_bCamp);
    if (!templet) return;
    if (!templet->szDestoryAnim.empty() && templet->iDestoryPlayType == NpcDestoryAnimPlayType::USE_FILE)
        showDestroyAnimation(npc, templet->szDestoryAnim);
    if (!templet->szLeftImage.empty()) showWreck(npc, *templet);
}

/// Its last picture stays.
void MapEffectLayer::showDestroyAnimation(const ObjInfo& npc, const std::string& file) {
    const auto animation = play(ResPath::NPC_PATH + file, "找不到全毁特效", false);
    if (!animation) return;
    animation->setPosition(npc.m_x, npc.m_y);
    add(animation);
}

void MapEffectLayer::showWreck(const ObjInfo& npc, const NpcTemplet& templet) {
    const std::string& image = templet.szLeftImage;
    // The sheet is the part before the first underscore: tower_left.png would lie in tower. A name
    // without one is taken whole, with its suffix.
    const std::string sheet = ResPath::NPC_PATH + image.substr(0, image.find('_'));
    // The NPC is copied, as it may be gone when the sheet arrives; the row is only referred to,
    // and has to stay until then.
    keep(ResourcesPools::instance().loadSpriteSheet(
        sheet, [this, npc, &templet](const std::string& path) { placeWreck(npc, templet, path); }));
}

void MapEffectLayer::placeWreck(const ObjInfo& npc, const NpcTemplet& templet, const std::string& sheet) {
    const std::string name = CStringUtility::deleteImageSuffix(templet.szLeftImage);
    const Image image = ResourcesPools::instance().picture(sheet, name);
    if (!image) return CLog::log(sheet + "找不到残留图片" + name, MAP_EFFECT_LAYER);
    const auto wreck = std::make_shared<Picture>(image);
    // Centred by the size given in the row, not by that of the picture.
    wreck->setPosition(npc.m_x - templet.iImageWidth / 2, npc.m_y - templet.iImageHeight / 2);
    add(wreck);
    keep(clock().after(IMAGE_LEFT_SECOND * 1000, [this, wreck] { remove(wreck); }));
}

}  // namespace kv
