#pragma once

#include <optional>

#include "battle/hud/BattleUiView.h"
#include "battle/hud/DynamicJoystickManager.h"
#include "battle/notices/BattleNotices.h"
#include "battle/scene/BattleScene.h"
#include "theme/ReadyPictures.h"

namespace kv {

class Skeleton;

/// The screen of a battle: the field, and the display above it. It lives as
/// long as the battle, brings the server's notices to it, and leads to the result.
class BattleView : public Node {
public:
    BattleView();
    void release() override;

private:
    void routeToResult();
    void showResultMovie(const std::string& path);
    void shake(u32 kind);

    std::shared_ptr<BattleScene> m_scene;
    std::optional<BattleNotices> m_notices;
    std::optional<DynamicJoystickManager> m_joystick;
    std::shared_ptr<BattleUiView> m_uiLayer;
    std::shared_ptr<Skeleton> m_animResult;
    ReadyPictures m_resultPictures;
    Subscription m_shake;
};

}  // namespace kv
