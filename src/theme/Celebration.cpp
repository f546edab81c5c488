#include "theme/Celebration.h"

#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "platform/motion/SmallMotions.h"
#include "theme/C2DAnimClip.h"
#include "theme/Pictures.h"

namespace kv {

void throwConfetti(Node& over) {
    const auto paper = std::make_shared<C2DAnimClip>();
    paper->setPosition((over.width() - GameDefine::GAME_WIDTH) / 2,
                       (over.height() - GameDefine::GAME_HEIGHT) / 2);
    paper->keep(paper->on(C2DAnimClip::PLAY_COMPLETE, [raw = paper.get()] { raw->removeFromParent(); }));
    over.add(paper);
    paper->loadAndPlay(ui("anim/confetti.anim"), 1);
}

void flyToTopBar(const std::vector<std::shared_ptr<Node>>& rewards) {
    constexpr Point BESIDE_THE_MIDDLE{250, 46};  // the bar's own, in units
    flyTo({GlobalData::stageWidth / 2 + BESIDE_THE_MIDDLE.x * Define::scale,
           BESIDE_THE_MIDDLE.y * Define::scale},
          rewards);
}

}  // namespace kv
