#pragma once

#include <string>
#include <vector>

#include "player/TankInstanceModel.h"
#include "player/tables/EquipTables.h"

namespace kv {

struct OTHER_BRIEF;
struct TankBaseTemplet;

class Label;

/// Rules on the player's tanks: what they are worth, what improves them, how they look and which role they
/// have. Hired tanks whose hire has ended are nowhere among them.
struct TankInstanceTool {
    // Attributes, by one formula: growth with each level, a bonus for the star, and flat values of grade and
    // equipment.
    static i32 getPropertyValue(f64 growth, i32 starPercent, i32 gradeValue, i32 equipSum, u32 level);
    static i32 getMaxHp(const TankInstance& tank);
    static bool isWorn(const TankInstance& tank, std::size_t slot);
    /// The pieces that the tank wears.
    static std::vector<const EquipTemplet*> getEffectEquipTempletList(const TankInstance& tank);

    // The score that is shown. The server tells it for the player's own tanks; `getTankPower` works it out
    // for others and for the time before a change.
    static u32 getTankScoreWithInstance(const TankInstance& tank);
    static u32 getTankScore(u32 level, u32 star, i32 gradePower, i32 skillSum, i32 equipPower);
    static u32 getTankPower(u32 tankId, u32 grade, u32 level, u32 star, const std::vector<u32>& equipVec,
                            u32 skillSum);
    /// Experience to the next level; -1 for a level without a row.
    static i32 getTankUpExp(i32 level);

    // Stars: design material and gold to the next one.
    static u32 getAddStarNeedItemNum(u32 star);
    static u32 getAddStarNeedGold(u32 star);
    /// There is enough material. Gold is asked for later.
    static bool checkTankCanAddStar(const TankPtr& tank);

    // Grades: the step within a colour, shown as "Tiger +2".
    static u32 getGradeNum(i32 grade);
    static u32 getGradeColor(i32 grade);
    /// White, green, blue, purple: 0 to 3.
    static u32 getGradeTier(i32 grade);
    static void setTankNameLabel(Label& label, const TankInstance& tank);
    static void setTankNameLabelByProperty(Label& label, const std::string& name, u32 grade);

    // Looks. A skin goes before the look of the star.
    static u32 getExternalId(const TankPtr& tank);
    static std::string getTankAvatarPath(u32 lookId);
    static std::string getTankAvatar(u32 tankId, u32 star = 1);
    static std::string getTankAvatarByInstance(const TankInstance& tank);
    static std::string getTankAvatarByBrief(const OTHER_BRIEF& tank);
    /// The same avatar with the marks of the enemy's side. Every tank of the garage has one.
    static std::string getFoeAvatar(const std::string& avatar);

    // Roles.
    static bool isOnBattleTank(const TankPtr& tank);
    static bool isAssistTank(const TankPtr& tank);
    static bool isSoloTank(const TankPtr& tank);
    static bool isPVPTank(const TankPtr& tank);
    static std::vector<TankPtr> getAssistTankList();
    static TankPtr getSoloOnBattleTank();
    static TankPtr getPVPOnBattleTank();
    static bool isAssistTank1Opend() { return true; }
    static bool isAssistTank2Opend();
    /// Asks the server to give the tank a role, one bit of TANK_EXT_FLAG_BIT.
    static void setOnBattleTank(const TankPtr& tank, i32 flag);

    static bool hasTank(u32 templateId);
    static u32 getAllTankTotalElo();

    // Tanks to come.
    static bool hasDrawingsFor(const TankBaseTemplet& tank);
    /// The drawings for a new tank are complete.
    static bool hasTankToBuild();

    // Equipment.
    static bool hasAllEquip(const TankInstance& tank);
    /// Some tank has an empty slot that could be filled now.
    static bool hasTankCanEquip();
    /// Some tank has an empty slot for this piece.
    static bool canTankEquip(u32 itemId);

    /// Where a tank stands in lineups: by its number in the table. One that the player no longer has comes
    /// last.
    static u32 placeInLineup(const TankPtr& tank);
    /// Orders the player's tanks: below 0 when `a` comes first. Level, experience, power and template decide,
    /// the higher one first.
    static i32 sortAlreadyHaveTankRule(const TankInstance& a, const TankInstance& b);
};

}  // namespace kv
