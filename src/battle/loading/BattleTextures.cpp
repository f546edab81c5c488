/*
 * Queues the textures behind the battle's files and hands them to the canvas, with at most two
 * calls per frame. begin() fills the queue and asks for the first repaint; paint() asks for the
 * next one while anything waits, so the repaints stop once the queue is empty.
 */
#include "battle/loading/BattleTextures.h"

#include "battle/preload/BattleFiles.h"
#include "core/GlobalData.h"
#include "platform/display/Canvas.h"

namespace kv {
namespace {

std::shared_ptr<Texture> textureOf(const BattleFile& file) {
    const ResourcesPools& pools = ResourcesPools::instance();
    if (file.type == PreloadBase::IMAGE) return pools.getTexture(file.path);
    if (file.type == PreloadBase::SPRITE_SHEET) {
        const auto sheet = pools.getTextureAtlas(file.path);
        return sheet ? sheet->texture() : nullptr;
    }
    const auto animation = pools.getSkeletonFactory(file.path);
    return animation ? animation->sheet : nullptr;
}

}  // namespace

void BattleTextures::begin() {
    for (const auto& files : {filesOfBattle(), filesOfAllBattles()})
        for (const BattleFile& file : files)
            if (auto texture = textureOf(file)) m_waiting.push_back(std::move(texture));
    repaint();
}

void BattleTextures::paint(Canvas& canvas) {
    constexpr int PIECES = 2;
    // A texture stays in front until prepare() returns 0, so a single one can take up several
    // frames.
    for (int i = 0; i < PIECES && !m_waiting.empty(); ++i)
        if (canvas.prepare(*m_waiting.front(), GlobalData::scaleInBattle) == 0) m_waiting.pop_front();
    if (!m_waiting.empty()) repaint();
}

}  // namespace kv
