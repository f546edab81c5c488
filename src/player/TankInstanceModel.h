#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/TankMessages.h"

namespace kv {

/// A tank as it was when somebody asked for it. An update brings another object; only the flags and the
/// rating change in this one.
using TankPtr = std::shared_ptr<const TankInstance>;

/// Which skill of a tank has a new level: 0 to 3.
struct SkillUpdateStruct {
    std::string tankUuid;
    i32 skillIndex = 0;
};

/// Which slot of a tank was filled; -1 when none has changed.
struct EquipUpdateStruct {
    std::string tankUuid;
    i32 equipSlot = -1;
};

/// What the new-tank window is opened with.
struct GetNewTankStruct {
    u32 tankId = 0, tankStar = 1;
    std::function<void()> funcCloseCallback;  // may be missing
};

/// A row where the player chooses a tank.
struct OnBattleTankStruct {
    TankPtr tankInst;
    bool isOnbattle = false;
};
/// The same for a chapter in which each tank fights only once.
struct SelectTankStruct {
    TankPtr tankInst;
    u32 checkChapterId = 0;
    bool isOnbattle = false;
};

/// What `TankInstanceModel` tells. A text is the tank's uuid.
struct TankInstanceEvent {
    static constexpr Message<> TANK_ADD{"tankAdd"};
    static constexpr Message<> TANK_DELETE{"tankDelete"};
    static constexpr Message<std::string> EXP_UPDATE{"expUpdate"};
    static constexpr Message<std::string> LEVEL_UPDATE{"levelUpdate"};
    static constexpr Message<std::string> STAR_UPDATE{"starUpdate"};
    static constexpr Message<std::string> GRADE_UPDATE{"gradeUpdate"};
    static constexpr Message<SkillUpdateStruct> SKILL_UPDATE{"skillUpdate"};
    static constexpr Message<EquipUpdateStruct> EQUIP_UPDATE{"equipUpdate"};
    static constexpr Message<std::string> BOOSTER_UPDATE{"boosterUpdate"};
    static constexpr Message<TankInstance> TANK_SKIN_UPDATE{"tankSkinUpdate"};
    static constexpr Message<std::string> BATTLE_STATE_CHANGE{"battleStateChange"};  // the tank for PvE
    static constexpr Message<> ASSIST_STATE_CHANGE{"assistStateChange"};
    static constexpr Message<> PVP_STATE_CHANGE{"pvpStateChange"};
};

/// The player's tanks, owned and hired, in the order in which the server has named them.
///
/// A hire that has ended only drops out of `getTankList`: everything else still finds the tank.
class TankInstanceModel : public ModelBase {
public:
    static TankInstanceModel& getInstance();

    // What notices bring.
    void initTankList(const std::vector<TankInstance>& tanks);
    void addTankList(const std::vector<TankInstance>& tanks);
    void updateTankInstance(const UpdateTankInstance& update);
    void deleteTank(const std::string& uuid);
    /// The tank for PvP has another rating.
    void updatePvpTankElo(u32 elo);

    std::vector<TankPtr> getTankList() const;
    TankPtr getTank(const std::string& uuid) const;
    TankPtr getTankInstanceById(u32 templateId) const;
    bool hasTank(u32 templateId) const { return getTankInstanceById(templateId) != nullptr; }
    /// The tank for PvE.
    TankPtr getOnBattleTank() const;

    i64 skillUpdateTime = 0;  // when a skill was last raised, by the game's clock
    i32 pvpChangeElo = 0;     // what the last PvP battle changed

private:
    TankInstanceModel();
    std::shared_ptr<TankInstance>* find(const std::string& uuid);
    TankPtr firstThat(auto&& isWanted) const;
    void updateFlags(TankInstance& tank, u32 flags);

    std::vector<std::shared_ptr<TankInstance>> m_tanks;
    Subscription m_anotherCharacter;
};

/// The player's tank with this uuid, if there is one.
inline TankPtr ownTank(const std::string& uuid) {
    return TankInstanceModel::getInstance().getTank(uuid);
}

}  // namespace kv
