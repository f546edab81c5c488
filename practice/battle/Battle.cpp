/*
 * Runs one battle: it builds the world from the map and the members, moves it on tick by tick and
 * reports the outcome. Most of the work is done by free functions and helpers that all change the
 * same m_world, so their order within tick() decides what each of them sees. Requests of players
 * act on the world between ticks, after a check that the tank belongs to the account. Vehicles
 * with owner 0 belong to no member: they are shown as scene objects, vanish when destroyed and
 * don't appear in the outcome. Once m_winner is set, ticks do nothing more.
 */
#include "practice/battle/Battle.h"

#include "battle/BattleTool.h"
#include "player/SkillTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/TankTables.h"
#include "practice/battle/Buffs.h"
#include "practice/battle/Casualties.h"
#include "practice/battle/Driving.h"
#include "practice/battle/Gunnery.h"
#include "practice/battle/Records.h"
#include "practice/battle/Scripts.h"
#include "practice/battle/Victory.h"

namespace kv::field {
namespace {

using namespace GAME_OBJECT_TYPE;

/// The gun and the skills that the tank's grade has opened.
std::vector<ReadySkill> skillsOf(const TankInstance& tank) {
    std::vector<ReadySkill> skills;
    const auto* row = TankBaseData::getTemplet(tank.m_tpltId);
    if (!row) return skills;
    if (const auto* gun = SkillData::getTemplet(row->nBullet)) skills.push_back({.row = gun});
    const u32 ids[] = {row->nSkill1, row->nSkill2, row->nSkill3, row->nSkill4};
    // The slot is the skill's place in the row, not in the list: if only the first and third are
    // open, they have slots 1 and 3. Code that looks for a skill has to compare slots and not
    // count entries.
    for (std::size_t i = 0; i < std::size(ids); ++i)
        if (const auto* skill = SkillData::getTemplet(ids[i]);
            skill && SkillTool::isSkillUnlock(tank, ids[i]))
            skills.push_back({.row = skill,
                              .slot = static_cast<u8>(i + 1),
                              .level = static_cast<i32>(SkillTool::getSkillLevel(tank, ids[i]))});
    return skills;
}

/// What was lost and gathered on the way stays with the tank.
void continueExpedition(Vehicle& tank, const TankInstance& instance) {
    // The garage counts without what the commander adds.
    const i32 most = std::max(1, TankInstanceTool::getMaxHp(instance));
    // The saved value is a share of the garage's maximum and is scaled to the one in this battle:
    // 600 of 1000 becomes 720 of 1200. The product needs 64 bits, and the clamp keeps a tank with
    // a little left from starting at 0. Without a saved value the tank starts full.
    if (instance.m_expHp > 0)
        tank.hp = std::clamp(i32(i64{instance.m_expHp} * tank.values.hp / most), 1, tank.values.hp);
    // Only slots 1 and 2 carry energy over, the same two that outcome() reports.
    const i32 energies[] = {instance.m_expSp1, instance.m_expSp2};
    for (ReadySkill& skill : tank.skills)
        if (skill.slot == 1 || skill.slot == 2) skill.energy = energies[skill.slot - 1];
}

bool hasBoss(const MapContent& map) {
    return std::ranges::any_of(map.opponentIds(), [](u32 id) {
        const auto* row = AINpcData::getTemplet(id);
        return row && BattleTool::isBoss(row->nType);
    });
}

}  // namespace

// The helpers are built from m_world, so it has to be declared before them in the class: members
// are initialised in the order of declaration, not of this list.
Battle::Battle(const BattleSetup& setup, const MapTemplet& row, const MapContent& content, Herald::Mail mail)
    : m_world(setup, row, content, std::move(mail)), m_reinforcements(m_world), m_speaker(m_world) {
    m_world.hasBoss = hasBoss(content);
    placeObjects();
    placeTanks();
    layMapItems(m_world);
}

void Battle::placeObjects() {
    for (const NpcInstance& object : m_world.map.npcInfo) {
        const NpcTemplet* row = NpcTempletData::getTemplet(object.templetId);
        // Unknown objects and decorations take no part in the battle and get no structure.
        if (!row || isDecoration(*row)) continue;
        auto structure = std::make_unique<Structure>();
        structure->id = BattleObjectTool::getObjectId(BattleObjectType::TYPE_NPC, object.nInstanceId);
        structure->type = QROBJ_NPC;
        structure->templateId = object.templetId;
        structure->camp = object.iCamp;
        structure->place = {object.iCenterX, object.iCenterY};
        structure->values = valuesOf(*row, m_world.level);
        // In a defence the base keeps two fifths of its strength, so 1000 becomes 400. This has to
        // come before hp is set from it.
        if (m_world.map.gameMode == MatchMode::DEFENCE && row->iType == NpcType::BASE)
            structure->values.hp = structure->values.hp * 2 / 5;  // nobody stands idly by
        // An object whose values give no strength still starts with 1.
        structure->hp = std::max(1, structure->values.hp);
        structure->width = row->iBlockWidth;
        structure->height = row->iBlockHeight;
        structure->row = row;
        structure->deathScript = object.arrDeathScript;
        // The obstacle is entered under the structure's id, which ties the two together.
        if (const auto box = obstacleOf(*row, object.iCenterX, object.iCenterY))
            m_world.terrain.add(structure->id, *box);
        m_world.structures.push_back(std::move(structure));
    }
    for (const FlagPoint& flag : m_world.map.flagPointInfo)
        m_world.flags.push_back({.place = {flag.iCenterX, flag.iCenterY},
                                 .camp = flag.iCamp,
                                 .holdingTime = i64{flag.iControlSecond} * 1000});
    // A loop of its own, because the vector may move its flags while it still grows, and hoist()
    // gets them by reference.
    for (Flag& flag : m_world.flags)
        hoist(m_world, flag);
}

void Battle::placeTanks() {
    for (const BattleMember& member : m_world.setup.members)
        for (std::size_t i = 0; i < member.tanks.size(); ++i)
            placeTank(member, i);
}

void Battle::placeTank(const BattleMember& member, std::size_t number) {
    constexpr i32 LIVES_IN_A_STAGE = 2;
    const i32 roomType = m_world.setup.roomType;
    const TankInstance& instance = member.tanks[number];
    auto tank = std::make_unique<Vehicle>();
    tank->owner = member.accountId;
    // The number within the member makes the id unique: 0 is the leading tank, and those from 1 on
    // are its helpers.
    tank->id = {member.accountId, static_cast<u32>(number)};
    tank->leader = {member.accountId, 0};
    tank->type = QROBJ_TANK;
    tank->templateId = instance.m_tpltId;
    tank->isAssistant = number > 0;
    tank->camp = member.camp;
    tank->name = member.name;
    tank->star = instance.m_star;
    tank->values = valuesOf(instance, member.gains);
    tank->hp = tank->values.hp;
    tank->width = tank->height = 60;
    tank->skills = skillsOf(instance);
    // Comes after values, hp and skills are set, since it scales the first and overwrites the
    // others.
    if (roomType == ROOM_TYPE::ROOM_EXPEDITION) continueExpedition(*tank, instance);
    tank->place = m_world.startOf(member.camp);
    if (m_world.isPve() && roomType != ROOM_TYPE::ROOM_TYRO_PVE) tank->lives = LIVES_IN_A_STAGE;
    // Tanks without a pilot wait for their player's requests. A computer's tanks and all helpers
    // have one, and in an automatic battle so does the player's leading tank. For helpers the dice
    // for buildings aren't rolled, as the condition ends before them.
    if (member.isComputer || tank->isAssistant || m_world.isAutomatic())
        tank->pilot = std::make_unique<Pilot>(
            PilotStyle{.reaction = 450,
                       .aimError = 7,
                       .restlessness = 65,
                       .usesSkills = true,
                       .leavesFirstSkill = !member.isComputer && roomType != ROOM_TYPE::ROOM_CHALLENGE_MATCH,
                       .isAfterBuildings = !tank->isAssistant && m_world.dice.falls(30)});
    m_world.vehicles.push_back(std::move(tank));
}

// Tells one player the whole scene: the account's own tanks one by one, then those of other
// members as a list, then structures, ownerless vehicles and items as objects. Each vehicle falls
// into exactly one of these groups by its owner.
void Battle::show(u32 accountId) {
    NotifyOtherList others;
    for (const auto& vehicle : m_world.vehicles)
        if (vehicle->owner == accountId) showTank(m_world, *vehicle, accountId);
    for (const auto& vehicle : m_world.vehicles)
        if (vehicle->owner != 0 && vehicle->owner != accountId)
            others.m_otherList.push_back(tankRecord(*vehicle));
    m_world.herald.tell(accountId, others);

    NotifySceneObject objects;
    for (const auto& structure : m_world.structures)
        objects.m_objVec.push_back(recordOf(*structure));
    for (const auto& vehicle : m_world.vehicles)
        if (vehicle->owner == 0) objects.m_objVec.push_back(recordOf(*vehicle));
    for (const Item& item : m_world.items)
        objects.m_objVec.push_back(recordOf(item));
    m_world.herald.tell(accountId, objects);

    // Who comes back from a lost link has missed this.
    m_world.herald.tell(accountId, scoreOf(m_world));
    if (const Vehicle* tank = m_world.tankOf(accountId)) tellLoss(m_world, *tank);
}

void Battle::tick() {
    if (m_winner) return;
    // The time in milliseconds is reckoned from the number of ticks, 24 to a second, so rounding
    // doesn't add up: the first ticks are at 41, 83 and 125, and the 24th is at exactly 1000.
    m_world.now = ++m_ticks * 1000 / 24;
    returnTanks(m_world);
    m_reinforcements.work(m_world);
    endBuffs(m_world);
    driveOn(m_world);
    // Goes by index and reads the size anew each time, so the loop holds even if a pilot's move
    // adds a vehicle. The reference holds too, since the vector has only pointers to the vehicles.
    for (std::size_t i = 0; i < m_world.vehicles.size(); ++i)
        if (Vehicle& vehicle = *m_world.vehicles[i]; vehicle.pilot) vehicle.pilot->play(m_world, vehicle);
    playTurrets(m_world);
    releaseCharges(m_world);
    flyShots(m_world);
    m_supplies.work(m_world);
    enterZones(m_world);
    m_speaker.speak(m_world);
    countFlags(m_world);
    gainEnergy();
    // What was destroyed in this tick goes before the winner is sought, so winnerOf() no longer
    // finds it in the lists.
    removeDestroyed();
    m_winner = winnerOf(m_world, m_reinforcements.isOver(m_world));
    // Stands last so that the scene holds the changes of all the steps above.
    m_world.herald.tellScene();
}

void Battle::gainEnergy() {
    if (m_world.now < m_nextEnergy) return;
    // Counts on from the time that was due, not from now, so lateness doesn't add up: a gain due
    // at 0 and given at 41 is followed by one at 1000, not at 1041.
    m_nextEnergy += 1000;
    for (const auto& vehicle : m_world.vehicles)
        if (vehicle->isAlive()) addEnergy(m_world, *vehicle, vehicle->values.energyPerSecond);
}

void Battle::removeDestroyed() {
    // Members' tanks stay in the list when destroyed, because they may return with another life
    // and outcome() still reports them.
    std::erase_if(m_world.vehicles, [](const auto& one) { return one->owner == 0 && !one->isAlive(); });
    std::erase_if(m_world.structures, [](const auto& one) { return !one->isAlive(); });
}

void Battle::move(u32 accountId, const RequestMoveForward& request) {
    Vehicle* tank = m_world.tankOf(accountId);
    // A tank with a pilot drives itself, so requests to move it are dropped, as are those that
    // name another tank than the account's.
    if (tank && !tank->pilot && request.m_tankId == tank->id) requestStep(m_world, *tank, request);
}

void Battle::useSkill(u32 accountId, const RequestUseSkill& request) {
    // The caster is looked up by its id, so a player can also use the skills of the helpers; the
    // owner is what has to match.
    Vehicle* tank = m_world.findVehicle(request.m_casterId);
    if (!tank || tank->owner != accountId) return;
    const u8 slot = request.m_soltNo;
    if (tank->pilot && slot == 0) return;  // the computer has its own finger on the trigger
    // Without a target the pilot is told which skill is wanted and gets nothing else from the
    // request. With one, the skill goes the same way as for a tank without a pilot.
    if (tank->pilot && UINT64::isZero(request.m_targetId)) return tank->pilot->obey(m_world, *tank, slot);
    // The namespace has to be named, as the member function of the same name hides the free one
    // here.
    field::useSkill(m_world, *tank, slot,
                    {{request.m_destX, request.m_destY}, request.m_targetId, request.m_iDir});
}

std::optional<NotifyBuyLifeInfo> Battle::lifeForSale(u32 accountId) {
    const Vehicle* tank = m_world.tankOf(accountId);
    return tank ? field::lifeForSale(m_world, *tank) : std::nullopt;
}

void Battle::giveLife(u32 accountId) {
    // A tank that is alive or gone from the battle gets nothing.
    if (Vehicle* tank = m_world.tankOf(accountId); tank && !tank->isAlive()) {
        tank->returnAt = 0;  // a bought life costs none of those that were there
        returnTank(m_world, *tank);
    }
}

void Battle::leave(u32 accountId) {
    // The ids are noted for the scene before the vehicles are erased, as they can't be read
    // afterwards. Helpers leave with their player, and none of these tanks appears in the outcome
    // any more.
    for (const auto& vehicle : m_world.vehicles)
        if (vehicle->owner == accountId) m_world.herald.scene.m_delVec.push_back({vehicle->id, QROBJ_TANK});
    std::erase_if(m_world.vehicles, [=](const auto& one) { return one->owner == accountId; });
}

BattleOutcome Battle::outcome() const {
    // Before there is a winner the camp is CAMP_NONE, so this can be asked at any time. Seconds
    // are rounded down: 1999 milliseconds make 1.
    BattleOutcome outcome{.mapId = m_world.setup.mapId,
                          .winCamp = m_winner.value_or(CAMP_TYPE::CAMP_NONE),
                          .seconds = static_cast<u32>(m_world.now / 1000)};
    for (const auto& vehicle : m_world.vehicles) {
        if (vehicle->owner == 0) continue;
        TankOutcome tank{.accountId = vehicle->owner,
                         .templateId = vehicle->templateId,
                         .camp = vehicle->camp,
                         .isAssistant = vehicle->isAssistant,
                         .hasWon = hasWon(m_world, *vehicle, outcome.winCamp),
                         .hp = vehicle->hp,
                         .maxHp = vehicle->values.hp,
                         .stats = vehicle->stats};
        // Slots 1 and 2 go to places 0 and 1; a skill that isn't open leaves its place untouched.
        for (const ReadySkill& skill : vehicle->skills)
            if (skill.slot == 1 || skill.slot == 2)
                tank.energy[skill.slot - 1] = static_cast<i32>(skill.energy);
        outcome.tanks.push_back(std::move(tank));
    }
    return outcome;
}

}  // namespace kv::field
