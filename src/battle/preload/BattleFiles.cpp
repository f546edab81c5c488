/*
 * Works out which files a battle needs, as paths with a type, from the tables and the state of the
 * models. `filesOfBattle` makes one `Gathering`, which takes the map's row and the tanks when it
 * is constructed and then walks the ground, the vehicles, the objects and the rest, one step after
 * the other. BattleModel must know the room and the map, and MapModel must hold that map, before
 * it is called. An id without a row is skipped, so the list can be shorter but the gathering goes
 * on. `filesOfAllBattles` asks no model and gives a fixed list.
 */
#include "battle/preload/BattleFiles.h"

#include <algorithm>
#include <fmt/format.h>
#include <set>

#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/MapModel.h"
#include "battle/tables/DialogData.h"
#include "battle/tables/SkillTables.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/ResPath.h"
#include "player/TankInstanceTool.h"
#include "player/tables/LookTables.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/TankCodes.h"
#include "shell/GameTool.h"

namespace kv {
namespace {

constexpr const char* BATTLE_FILES = "BattleFiles";

// The id follows the text directly, so a separator has to be part of `what`.
void logMissing(const char* what, i64 id) {
    CLog::log(fmt::format("{}{}", what, id), BATTLE_FILES);
}

/// The row, or a line in the log.
template <class Table>
const auto* rowOf(u32 id, const char* complaint) {
    // Null comes back to the caller after the line is logged, so the result has to be tested
    // before use.
    const auto* row = Table::getTemplet(id);
    if (!row) logMissing(complaint, id);
    return row;
}

/// A tank that takes part, as far as it matters to what is loaded.
struct TankOfBattle {
    // `look` leads to the components and the death animations, `templetId` to the skills, and
    // `grade` says how many of those skills count.
    u32 look, templetId, grade;
};

// Null entries are dropped here, so a solo battle without a tank gives an empty list and the later
// steps need no test.
std::vector<TankOfBattle> tanksOf(const std::vector<TankPtr>& tanks) {
    std::vector<TankOfBattle> some;
    for (const TankPtr& tank : tanks)
        if (tank) some.push_back({TankInstanceTool::getExternalId(tank), tank->m_tpltId, tank->m_grade});
    return some;
}

// In rooms with other players the tanks come from the brief data about each player, not from tank
// instances.
std::vector<TankOfBattle> tanksOfPlayers() {
    std::vector<TankOfBattle> some;
    for (const CHAR_BRIEF& player : BattleModel::getInstance().getAllPlayerInfoList()) {
        const OTHER_BRIEF& tank = player.otherData;
        some.push_back({tank.tankExternal, tank.tankId, tank.tankGrade});
    }
    return some;
}

std::vector<TankOfBattle> tanksOfBattle() {
    using namespace ROOM_TYPE;
    // Rooms without a case of their own fall to the PvE list. ROOM_NONE gives no tanks, but the
    // map, its objects and the tables are still gathered.
    switch (BattleModel::getInstance().roomType) {
        case ROOM_CHALLENGE_MATCH: return tanksOf(BattleTool::getChallengeTankInstanceList());
        case ROOM_EXPEDITION: return tanksOf(BattleTool::getExpeditionTankInstanceList());
        case ROOM_PVP:
        case ROOM_FREELY:
        case ROOM_HAPPY: return tanksOfPlayers();
        case ROOM_SOLO: return tanksOf({TankInstanceTool::getSoloOnBattleTank()});
        case ROOM_NONE: return {};
        default: return tanksOf(BattleTool::getPveTankList());
    }
}

/// Gathers the files, one kind of things after the other.
class Gathering {
public:
    // The tanks are read once, here; a change in the models afterwards doesn't reach this object.
    // `m_map` stays null for an unknown map, which `addGround` and `addDialogs` test for.
    Gathering()
        : m_map(MapTempletData::getTemplet(BattleModel::getInstance().mapId)), m_tanks(tanksOfBattle()) {}

    std::vector<BattleFile> gather() {
        addGround();
        addVehicles();
        addObjects();
        addSkillNames();
        addShots();
        addDialogs();
        addBuffs();
        addItems();
        // A member isn't moved by itself on return, hence the explicit move. Afterwards `m_files`
        // is given away while `m_paths` still knows the paths, so one object serves for one call.
        return std::move(m_files);
    }

private:
    void addGround();
    void addVehicles();
    void addLook(u32 look);
    void addComponent(const TankComponentExhibitTemplet& component);
    void addObjects();
    void addObjectPictures(const NpcTemplet& object);
    void addSkillNames();
    void addShots();
    void addDialogs();
    void addBuffs();
    void addItems();

    // An empty name names no file.
    void add(const std::string& folder, const std::string& name, PreloadBase::FileType type) {
        // The path alone decides what counts as a repeat. If the same path comes with a second
        // type, the type that came first stays.
        if (!name.empty() && m_paths.insert(folder + name).second) m_files.push_back({folder + name, type});
    }
    void addAnimation(const std::string& folder, const std::string& name) {
        add(folder, name, PreloadBase::SKELETON);
    }
    void addSheet(const std::string& folder, const std::string& picture) {
        // Sheets are named without the suffix of the picture, so a table may give the name with it
        // or without it.
        add(folder, CStringUtility::deleteImageSuffix(picture), PreloadBase::SPRITE_SHEET);
    }
    void addPicture(const std::string& folder, const std::string& picture) {
        // The test has to come before the suffix is put on: an empty name would become a bare
        // suffix, which `add` no longer recognises as empty.
        if (!picture.empty())
            add(folder, CStringUtility::deleteImageSuffix(picture) + ResourcesPools::IMAGE_TYPE,
                PreloadBase::IMAGE);
    }
    void addAnimationOrSheet(const std::string& folder, const std::string& name) {
        // The name itself tells whether it is an animation; the tables have no separate field for
        // that here.
        GameTool::isFileNameAnim(name) ? addAnimation(folder, name) : addSheet(folder, name);
    }

    const MapTemplet* m_map;
    const std::vector<TankOfBattle> m_tanks;
    std::vector<BattleFile> m_files;
    // Paths already in `m_files`. The vector keeps the order of gathering, the set finds repeats.
    std::set<std::string> m_paths;
};

void Gathering::addGround() {
    if (!m_map) return;
    // Both fields may name several sheets in one text, which is split before the sheets are added.
    for (const std::string& sheets : {m_map->szBackgroundImgFile, m_map->szSkyImgFile})
        for (const std::string& sheet : CStringUtility::parseSeparatorText(sheets))
            addSheet(ResPath::MAP_PATH, sheet);
}

// ---- tanks, and the computer's

void Gathering::addVehicles() {
    // Tanks and opponents often share a look; the set has its components walked once for all of
    // them.
    std::set<u32> looks;
    for (const TankOfBattle& tank : m_tanks)
        looks.insert(tank.look);
    for (const u32 id : MapModel::getInstance().opponentIds()) {
        const auto* opponent = rowOf<AINpcData>(id, "无效的AI NPC ID：");
        // An opponent leads to its arms, and the arms to the look. When the opponent's row is
        // missing, the arms aren't looked up, so one line is logged and not two.
        const auto* arms =
            opponent ? rowOf<AINpcArmsData>(opponent->nArmsId, "无效的AI NPC兵种ID：") : nullptr;
        if (arms) looks.insert(arms->exhibitId);
    }
    for (const u32 look : looks)
        addLook(look);
}

void Gathering::addLook(u32 look) {
    for (const u32 id : TankComponentExhibitTool::getTankExhibitComponentIdList(look))
        if (const auto* component = rowOf<TankComponentExhibitData>(id, "无效的坦克组件"))
            addComponent(*component);
    // Comes after the components, so a look without a row of its own still brings the pictures of
    // its parts. Nothing is logged for it.
    const auto* row = TankExhibitData::getTemplet(look);
    if (!row) return;
    addAnimationOrSheet(ResPath::ANIM_TANK_DEATH_PATH, row->szDeathMovie);
    addAnimation(ResPath::ANIM_TANK_BLOW_PATH, row->szBlowMovie);
}

/// Engines, and turrets that don't move, are drawn with the pictures of the hull.
void Gathering::addComponent(const TankComponentExhibitTemplet& component) {
    const bool isHull = component.iType == TankPartType::TANK_PT_BODY;
    const bool isTurret = component.iType == TankPartType::TANK_PT_CRENEL;
    // A hull may name several sheets, while a turret's name is taken as one animation. Parts that
    // are neither add nothing.
    if (isHull)
        for (const std::string& sheet : CStringUtility::parseSeparatorText(component.szImageFile))
            addSheet(ResPath::IMG_TANK_BODY_PATH, sheet);
    else if (isTurret && GameTool::isFileNameAnim(component.szImageFile))
        addAnimation(ResPath::IMG_TANK_CANNON_PATH, component.szImageFile);
}

// ---- buildings, turrets and decorations

void Gathering::addObjects() {
    for (const NpcInstance& placed : MapModel::getInstance().getNpcInstanceList())
        if (const auto* object = rowOf<NpcTempletData>(placed.templetId, "无效的NPC模板ID")) {
            // The pictures depend on the camp, so they come from the look for `iCamp`; the
            // animation of the destruction comes from the row of the templet. The same object
            // placed twice adds its files once, because `add` drops repeats.
            addObjectPictures(*BattleObjectTool::getLook(placed.templetId, placed.iCamp));
            addAnimation(ResPath::NPC_PATH, object->szDestoryAnim);
        }
}

/// One that looks the same until it falls may have its picture alone in a file.
void Gathering::addObjectPictures(const NpcTemplet& object) {
    const std::string& whole = object.szImageFile;
    if (GameTool::isFileNameAnim(whole)) return addAnimation(ResPath::NPC_PATH, whole);
    // All three stages of damage have to name the same picture as the whole object; one that
    // differs is enough to need the sheet.
    const bool isSame =
        whole == object.szBrokenImage1 && whole == object.szBrokenImage2 && whole == object.szBrokenImage3;
    // The left picture counts as belonging to the sheet if its name contains the name of the whole
    // one. With "house.png" and "house_left.png", "house" is found, so the object is loaded as a
    // sheet although its damage stages are the same.
    const bool isWreckBeside =
        !object.szLeftImage.empty() &&
        object.szLeftImage.find(CStringUtility::deleteImageSuffix(whole)) != std::string::npos;
    isSame && !isWreckBeside ? addPicture(ResPath::NPC_PATH, whole) : addSheet(ResPath::NPC_PATH, whole);
}

// ---- skills

void Gathering::addSkillNames() {
    using namespace TANK_GRADE_TYPE;
    // Tanks with a skill in common bring its name animation once.
    std::set<u32> skills;
    for (const TankOfBattle& tank : m_tanks) {
        const auto* row = rowOf<TankBaseData>(tank.templetId, "无效的坦克模板ID:");
        if (!row) continue;
        skills.insert(row->nSkill1);
        // The bounds are inclusive: a tank of exactly TANK_GREEN already brings its second skill.
        // The first skill is taken whatever the grade.
        if (tank.grade >= TANK_GREEN) skills.insert(row->nSkill2);
        if (tank.grade >= TANK_BLUE) skills.insert(row->nSkill3);
        if (tank.grade >= TANK_PURPLE) skills.insert(row->nSkill4);
    }
    // A skill id without a row is passed over without a line in the log, unlike a tank's.
    for (const u32 id : skills)
        if (const SkillTemplet* skill = SkillData::getTemplet(id))
            addAnimation(ResPath::ANIM_SKILL_NAME_ANIM_PATH, skill->szSkillNameAnim);
}

// ---- shots, buffs and items: all that there are, since one brings the other forth

void Gathering::addShots() {
    for (const BulletExhibitTemplete* look : BulletExhibitTableData::getAllTemplet()) {
        addAnimationOrSheet(ResPath::IMG_BLOW_ANIM_PATH, look->szExplodeFileName);
        addAnimationOrSheet(ResPath::ANIM_TANK_SKILL_PATH, look->szUseEffectAnim);
        // Sounds go to `add` with the name as it stands, since only pictures have their suffix
        // cut.
        add(ResPath::MP3_BULLET_PATH, look->szFireSound, PreloadBase::EFFECT_SOUND);
    }
}

void Gathering::addBuffs() {
    for (const BuffTemplet* buff : BuffTempletData::getAllTemplet())
        addAnimation(ResPath::ANIM_BUFF_EFFECT_PATH, buff->szBuffAnim);
}

void Gathering::addItems() {
    for (const SceneItemTemplet* item : SceneItemTempletData::getAllTemplet()) {
        addAnimation(ResPath::ANIM_SCENE_ITEM_PATH, item->szCoverAnim);
        addAnimation(ResPath::ANIM_PATH, item->szRemoveAnim);
        // Shares its folder with the sounds of shots, so a sound named by both tables is listed
        // once.
        add(ResPath::MP3_BULLET_PATH, item->szRemoveMp3, PreloadBase::EFFECT_SOUND);
    }
}

// ---- what the map's scripts show

void Gathering::addDialogs() {
    std::set<u32> ids = MapModel::getInstance().dialogIds();
    // The map's row adds to the dialogs that MapModel knows of, and zeros are left out: "3,0,7"
    // adds 3 and 7, and the set drops those already there.
    if (m_map)
        for (const i32 id : CStringUtility::parseSeparatorNumbers(m_map->szDialogIds, ","))
            if (id) ids.insert(static_cast<u32>(id));
    for (const u32 id : ids)
        if (const auto* dialog = rowOf<DialogData>(id, "无效的对话脚本ID:"))
            GameTool::isFileNameAnim(dialog->szImage)
                ? addAnimation(ResPath::BATTLE_DIALOG_PATH, dialog->szImage)
                : addPicture(ResPath::BATTLE_DIALOG_PATH, dialog->szImage);
}

}  // namespace

std::vector<BattleFile> filesOfBattle() {
    // A new object for each call, so the list follows the models as they are at that moment.
    return Gathering().gather();
}

std::vector<BattleFile> filesOfAllBattles() {
    std::vector<BattleFile> files;
    // The type follows from the name, as it does for the files of one battle. BattleLoadCommon
    // calls this once to count and once to load; as the list is fixed, both agree.
    for (const std::string path :
         {ResPath::IMG_BULLET_PATH, ResPath::IMG_SCENE_ITEM, ResPath::GAME_UI, ResPath::IMG_FIRE_PATH,
          ResPath::IMG_PLAYTER_FIRE, ResPath::SPRITESHEET_SPEED_BUFF, ResPath::ANIM_BULLET_DISAPPEAR,
          ResPath::ANIM_BATTLE_WIN, ResPath::ANIM_BATTLE_LOSE, ResPath::ANIM_SKILL_USE_TIP, ResPath::ANIM_AIM,
          ResPath::ANIM_SKILL_TAP_TIP, ResPath::IMG_TANK_ICON, ResPath::IMG_FEIJI, ResPath::IMG_BATTLE_TRACES,
          ResPath::ANIM_PLANE_ITEM, ResPath::ANIM_EXPEDITION_SKILL_FULL,
          ResPath::ANIM_EXPEDITION_USE_SKILL_TIP})
        files.push_back(
            {path, GameTool::isFileNameAnim(path) ? PreloadBase::SKELETON : PreloadBase::SPRITE_SHEET});
    return files;
}

}  // namespace kv
