#include "battle/scene/BattleScene.h"

#include "core/GlobalData.h"

namespace kv {

BattleScene::BattleScene() : m_world(std::make_shared<Node>()) {
    m_world->setScale(GlobalData::scaleInBattle);
    add(m_world);
}

void BattleScene::release() {
    m_world->removeAll();
    Node::release();
}

}  // namespace kv
