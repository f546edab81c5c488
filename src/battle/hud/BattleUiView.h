#pragma once

#include <array>
#include <vector>

#include "battle/hud/HudParts.h"
#include "net/UINT64.h"

namespace kv {

class BattleReliveUi;
class BattleTankIcon;
class Joystick;
class SkillGrid;
struct PropsInfo;
struct QuestGuideTemplet;

/// What lies over the battlefield: how the battle stands, the joystick, the skills, the lives, and what
/// somebody has to say. The kind of room decides what is there. It lies in pixels of the stage, and touches
/// beside its parts go to the map.
///
/// Keys do the same as the buttons: 1 to 4 use skills, Enter buys a life, and Back leaves.
class BattleUiView : public Node {
public:
    BattleUiView();
    void release() override;
    /// The own tank is at this place of the stage: what lies over it lets it be seen.
    void makeWayFor(const Rect& tank, f64 seconds);

private:
    void addParts();
    void place();
    void hearKeys();
    void onKey(const Event& key);

    // The joystick, which follows the finger that steers
    void addJoystick();
    void putJoystickHome();

    // The skills of the own tank and of those that assist it
    void refreshSkillIcon();
    void showSkill(std::size_t place, const UINT64& tankId, const PropsInfo* skill, bool isNeedCheckRange);
    void placeSkill(std::size_t place);

    // The tanks that fight by themselves
    void refreshTankIcon();
    void placeTankIcons();

    void addExit();
    void exitBattleCheck();
    void addPing();
    void showBattleTip(const std::string& text, i64 milliseconds);
    f64 tipMiddle() const;

    // What a quest points out
    void onOpenGuideTip(const QuestGuideTemplet& guide);
    void closeGuide();

    static constexpr std::size_t SKILLS = 4;

    HudSizes m_sizes = HudSizes::now();
    std::vector<std::shared_ptr<HudPart>> m_parts;
    std::shared_ptr<Joystick> m_joystick;
    std::shared_ptr<Node> m_wheel = std::make_shared<Node>();  ///< holds it: both can be translucent
    bool m_isShowJoystick = false;                             ///< while nobody steers
    std::shared_ptr<Node> m_skills = std::make_shared<Node>();
    std::array<std::shared_ptr<SkillGrid>, SKILLS> m_arrSkillGrid;
    std::shared_ptr<BattleReliveUi> m_relive;
    std::vector<std::shared_ptr<BattleTankIcon>> m_arrTankIcon;
    std::shared_ptr<HudButton> m_btnExit;
    bool m_isSecondExit = false;  ///< the next press leaves
    Subscription m_timeExitCheck;
    std::shared_ptr<Label> m_txtBattleTip, m_ping;
    Subscription m_tipClearing;
    std::shared_ptr<Node> m_guide, m_modalBg;
    bool m_hasTouched = false;
    Subscriptions m_firstTouch;  ///< of the battle, which closes what a quest points out
    Subscription m_keys;
};

}  // namespace kv
