/*
 * Makes whole paths from short names of game files, under a root that can change while the game
 * runs. A ResFile holds only the part below the root and joins it to ResPath::RES_PATH when it is
 * converted to text or added to a file name. FileNames picks a bare name by number, and ResList
 * puts its folder before such a name. A change of RES_PATH reaches later conversions only: text
 * made earlier keeps the old root.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace kv {

/// A file or folder of the resource tree. Its whole path is made at each use, since the tree moves when the
/// player changes the quality: keep the ResFile, not the text.
///
///     player.play(ResPath::MP3_SHOW_TIP, {});
///     image.load(ResPath::ITEM_ICON_PATH + item->szIcon);
struct ResFile {
    // Held as a bare pointer, not as a copy, so the text must outlive the ResFile, as string
    // literals do. It also lets the constants below be constexpr.
    const char* path;  // below the root

    // Implicit, so a ResFile can be handed to whatever takes a std::string. With the initial root,
    // "tank/aim.anim" becomes "res/zh_CN/tank/aim.anim". The body stands at the end of the header,
    // because it needs RES_PATH.
    operator std::string() const;
    // Puts no separator between the two, so a folder must bring its own "/": ITEM_ICON_PATH +
    // "a.png" gives "res/zh_CN/icon/item/a.png" under the initial root. An empty file name gives
    // the path of the folder itself, so test a name that comes from FileNames before adding it.
    std::string operator+(std::string_view fileName) const { return std::string(*this).append(fileName); }
};

/// File names by number. A number that has none gives the empty text.
class FileNames {
public:
    // Not explicit, so a plain vector of names can be passed where FileNames is wanted; the
    // ResList definitions that call numbered() depend on it.
    FileNames(std::vector<std::string> names) : m_names(std::move(names)) {}
    // The number is unsigned, so a negative int arrives as a huge one and fails the test like any
    // other that is too big. With 31 names, 30 is the last that has one; 31 and -1 give the empty
    // text.
    std::string operator[](std::size_t number) const {
        return number < m_names.size() ? m_names[number] : std::string();
    }
    // Counts empty names too: a list of "", "1st.png", "2nd.png" and "3rd.png" has size 4 but
    // three pictures. Use it as the bound for numbers, not as the count of files.
    std::size_t size() const { return m_names.size(); }

private:
    std::vector<std::string> m_names;
};

/// Files of one folder by number. A number that has none gives the empty text.
class ResList {
public:
    // Keeps the folder as a ResFile and not as text, so a list that is built at program start
    // still follows a later change of the root.
    ResList(ResFile folder, FileNames names) : m_folder(folder), m_names(std::move(names)) {}
    std::string operator[](std::size_t number) const;
    std::size_t size() const { return m_names.size(); }

private:
    // Must end with "/", since the name is put right behind it.
    ResFile m_folder;
    FileNames m_names;
};

/// Where everything lies that the game loads.
class ResPath {
public:
    /// The root of the resource tree; ends with "/".
    static inline std::string RES_PATH = "res/zh_CN/";
    /// The file name of the packed tables, once the start-up files have told it.
    static inline std::string dataName;

    /// The packed tables lie beside the resource tree and don't move with it.
    static std::string XML_PACK_FILE();

    // Pictures by number: level 0 to 30, military rank minus 1, VIP level 0 to 15, grade of a tank,
    // difficulty minus 1, rank 1 to 3 (twice), kind of chest.
    static const ResList IMG_LEVEL_LIST;
    // Takes the level itself, like the list above, and differs by an "s" before the ending: level
    // 7 is "level007s.png" here and "level007.png" there.
    static const ResList IMG_SMALL_LEVEL_LIST;
    // Rank 1 is number 0 and "mil_01.png", rank 20 is number 19. A rank passed without subtracting
    // 1 gets the picture of the next rank, and rank 20 gets none.
    static const ResList IMG_MIL_LEVEL_LIST;
    // Number and file name agree: level 3 is "VIP03.png".
    static const ResList IMG_VIP_LEVEL_LIST;
    // One row of numbers for names that count in two parts. Group g has g borders, so
    // "tankBorder<g>_<n>.png" stands at g * (g - 1) / 2 + n: "tankBorder3_1.png" is 3 + 1 = 4, and
    // the last, "tankBorder4_3.png", is 6 + 3 = 9.
    static const ResList IMG_TANK_BORDER_IMAGE_LIST;
    // The file name is one higher than the number: number 0 is "1.png", number 3 is "4.png".
    static const ResList IMG_ACT_INSTANCE_DIFFICULT_LIST;
    // Number 0 is an empty name, which lets the rank itself be the number: rank 1 gives "1st.png",
    // while 0 and ranks from 4 on give the empty text.
    static const ResList IMG_RANK_ICON;
    static const ResList IMG_OSACT_RANK_ICON;
    // Number 0 is "chest_gold.png", 1 is "chest_cash.png" and 2 is "chest_sole.png"; from 3 on
    // there is no picture.
    static const ResList IMG_CHEST_LIST;

    // File names in IMG_SHOP_STATE_SOURCT_PATCH, by the first and the second label of goods and by kind of
    // shop.
    static const FileNames GOODS_STATE_SOURCE_UP_LIST;
    // Numbers 0 to 4 are empty, and the reductions begin at 5: "sign_off50.png" is 5,
    // "sign_off30.png" is 7 and "sign_off10.png" is 9. Test for the empty text before adding the
    // folder, or the result is the folder's own path.
    static const FileNames GOODS_STATE_SOURCE_UP_OFFSET_LIST;
    // Bare names, unlike those of a ResList, so the caller adds the folder:
    // IMG_SHOP_STATE_SOURCT_PATCH + SHOP_CARD_IMG[1] ends in "shop/shop_rove.png".
    static const FileNames SHOP_CARD_IMG;
    // File names in IMG_RANK_SOURCT_PATCH.
    static const FileNames RANK_CARD_IMG;

    // Pictures that come with the application, wherever the resource tree is.
    static constexpr const char* IMG_SILVER_COIN = "res/zh_CN/UI/ui_1920x1080/builtin/silver_coin.png";
    // Plain text and not a ResFile, so RES_PATH isn't put before it. The path is already whole;
    // wrapped in a ResFile it would have a root twice.
    static constexpr const char* IMG_CASH = "res/zh_CN/UI/ui_1920x1080/builtin/cash.png";
    static constexpr const char* IMG_EXPEDITION_COIN =
        "res/zh_CN/UI/ui_1920x1080/builtin/expedition_coin.png";
    static constexpr const char* IMG_CHALLENGE_COIN = "res/zh_CN/UI/ui_1920x1080/builtin/challenge_coin.png";
    static constexpr const char* IMG_PVP_COIN = "res/zh_CN/UI/ui_1920x1080/builtin/pvp_coin.png";
    static constexpr const char* IMG_BIG_STAR = "res/zh_CN/UI/ui_1920x1080/builtin/big_star.png";
    static constexpr const char* IMG_BIG_STAR_EMPTY = "res/zh_CN/UI/ui_1920x1080/builtin/big_star_empty.png";
    static constexpr const char* IMG_THEW = "res/zh_CN/UI/ui_1920x1080/builtin/thew.png";
    static constexpr const char* IMG_EXP = "res/zh_CN/UI/ui_1920x1080/builtin/exp.png";

    // Game tables.
    static constexpr ResFile XML_BULLET_EXHIBIT_TEMPLET{"xml/BulletExhibit_table.xml"};
    static constexpr ResFile XML_CITY_TEMPLET{"xml/CityTemplate_table.xml"};
    static constexpr ResFile XML_MAP_TEMPLET{"xml/MapTemplate_table.xml"};
    static constexpr ResFile XML_SYS_TIP_TEMPLET{"xml/SystemTip_table.xml"};
    static constexpr ResFile XML_TANK_BASE_TEMPLET{"xml/TankBaseTemplate_table.xml"};
    static constexpr ResFile XML_TANK_UP_TEMPLET{"xml/TankUpTemplate_table.xml"};
    // The file says External where the constant says Exhibit. File names don't follow from the
    // constants, so look them up instead of deriving them: XML_CHAR_POWER_TEMPLET, for one, is
    // "MedalTemplate_table.xml".
    static constexpr ResFile XML_TANK_EXHIBIT_TEMPLET{"xml/TankExternalTemplate_table.xml"};
    static constexpr ResFile XML_TANK_COMPONENT_EXHIBIT_TEMPLET{"xml/TankComponentExhibit_table.xml"};
    static constexpr ResFile XML_TANK_STRENGTHEN_TEMPLET{"xml/TankStrengthenTemplate_table.xml"};
    static constexpr ResFile XML_AI_NPC_TEMPLET{"xml/AINpcTemplate_table.xml"};
    static constexpr ResFile XML_AI_NPC_ARMS_TEMPLET{"xml/AINpcArmsTemplate_table.xml"};
    static constexpr ResFile XML_ITEM_TEMPLET{"xml/ItemTemplate_table.xml"};
    static constexpr ResFile XML_ITEM_PRESENT{"xml/ItemPresentTemplate_table.xml"};
    static constexpr ResFile XML_NPC_TEMPLET{"xml/NpcTemplate_table.xml"};
    static constexpr ResFile XML_SKILL_TEMPLET{"xml/SkillTemplate_table.xml"};
    // This name and that of XML_ITEM_OUTPUT_TEMPLET are the two that don't end in "_table.xml", so
    // code that builds table names from that ending would miss them.
    static constexpr ResFile XML_SCENE_ITEM_TEMPLET{"xml/SceneItem_Templet.xml"};
    static constexpr ResFile XML_PROP_TEMPLET{"xml/PropsTemplate_table.xml"};
    static constexpr ResFile XML_BUFF_TEMPLET{"xml/BuffTemplate_table.xml"};
    static constexpr ResFile XML_CHAR_LEVEL_TEMPLET{"xml/CharLevelTemplate_table.xml"};
    static constexpr ResFile XML_DIALOG_TEMPLET{"xml/DialogTemplate_table.xml"};
    static constexpr ResFile XML_CONVERT_TEMPLET{"xml/ItemConvertTemplate_table.xml"};
    static constexpr ResFile XML_SKILL_EFFECT_TEMPLET{"xml/EffectTemplate_table.xml"};
    static constexpr ResFile XML_EXPRESSION_TEMPLET{"xml/MathScriptTemplate_table.xml"};
    static constexpr ResFile XML_VIP_TEMPLET{"xml/VipTemplate_table.xml"};
    static constexpr ResFile XML_QUEST_TEMPLET{"xml/QuestTemplate_table.xml"};
    static constexpr ResFile XML_QUEST_GUIDE_TEMPLET{"xml/QuestGuide_table.xml"};
    static constexpr ResFile XML_TANK_STAR_TEMPLET{"xml/TankStarTemplate_table.xml"};
    static constexpr ResFile XML_EQUIP_TEMPLET{"xml/EquipTemplate_table.xml"};
    // The path has to match the file letter for letter, so the two can only be renamed together.
    static constexpr ResFile XML_ITEM_OUTPUT_TEMPLET{"xml/ItemOutputChannle.xml"};
    static constexpr ResFile XML_MAP_DROP_TEMPLET{"xml/MapDropTemplate_table.xml"};
    static constexpr ResFile XML_CHARGE_TEMPLET{"xml/ChargeTemplate_table.xml"};
    static constexpr ResFile XML_CHALLENGE_AWARD_TEMPLET{"xml/BoosterDailyAwardTemplate_table.xml"};
    static constexpr ResFile XML_EXPEDITION_TEMPLET{"xml/ExpeditionTemplate_table.xml"};
    static constexpr ResFile XML_DIRECT_TEMPLET{"xml/DirectTemplate_table.xml"};
    static constexpr ResFile XML_SIGNIN_TEMPLET{"xml/SignInTemplate_table.xml"};
    static constexpr ResFile XML_STAGE_REWARD_TEMPLET{"xml/StageTemplate_table.xml"};
    static constexpr ResFile XML_CHAR_POWER_TEMPLET{"xml/MedalTemplate_table.xml"};
    static constexpr ResFile XML_TIPS_TEMPLET{"xml/TipsTemple_table.xml"};
    static constexpr ResFile XML_CHAR_EQUIP{"xml/CharEquipTemplate_table.xml"};
    static constexpr ResFile XML_CONSUME_LEVEL{"xml/ConsumeLevelTemplate_table.xml"};
    static constexpr ResFile XML_OPEN_SERVICE_ACTIVITY_TEMPLET{"xml/OpenServiceActivityTemplate_table.xml"};
    static constexpr ResFile XML_INVESTMENT_TEMPLET{"xml/InvestmentTemplate_table.xml"};
    static constexpr ResFile XML_WORSHIP_TEMPLET{"xml/WorshipTemplate_table.xml"};

    // Folders: a file name follows.
    static constexpr ResFile MAP_PATH{"map/"};
    // The same folder as MAP_PATH: if the maps move, both must change.
    static constexpr ResFile MAP_FILE_PATH{"map/"};
    static constexpr ResFile MAP_ICON_PATH{"/UI/ui_1920x1080/pvp/"};
    static constexpr ResFile IMG_TANK_BODY_PATH{"tank/body/"};
    static constexpr ResFile IMG_TANK_CANNON_PATH{"tank/cannon/"};
    static constexpr ResFile ANIM_TANK_DEATH_PATH{"anim/tank/death/"};
    static constexpr ResFile ANIM_TANK_BLOW_PATH{"anim/tank/blow/"};
    static constexpr ResFile IMG_AVATAR_PATH{"avatar/"};
    static constexpr ResFile IMG_CHAR_AVATAR_PATH{"char/"};
    // Lies inside IMG_CHAR_AVATAR_PATH, so moving "char/" concerns both.
    static constexpr ResFile IMG_CHAR_HEAD_PATH{"char/header/"};
    static constexpr ResFile NPC_PATH{"npc/"};
    // The same folder as ANIM_TANK_SKILL_PATH. ANIM_SKILL_NAME_ANIM_PATH and the atlas
    // IMG_BLOW_PATH lie in it too, so moving "anim/skills/" means changing four constants.
    static constexpr ResFile IMG_BLOW_ANIM_PATH{"anim/skills/"};
    static constexpr ResFile ANIM_TANK_SKILL_PATH{"anim/skills/"};
    static constexpr ResFile ANIM_SKILL_NAME_ANIM_PATH{"anim/skills/name/"};
    static constexpr ResFile ANIM_BUFF_EFFECT_PATH{"anim/buff/"};
    static constexpr ResFile ANIM_SCENE_ITEM_PATH{"anim/sceneItem/"};
    // The parent of the other "anim/" folders. A file in one of them needs its subfolder in the
    // name: ANIM_PATH + "buff/a.anim" is the same file as ANIM_BUFF_EFFECT_PATH + "a.anim".
    static constexpr ResFile ANIM_PATH{"anim/"};
    static constexpr ResFile ITEM_ICON_PATH{"icon/item/"};
    static constexpr ResFile SKILL_ICON_PATH{"icon/skills/"};
    static constexpr ResFile QUEST_ICON_PATH{"icon/quest/"};
    static constexpr ResFile CHARGE_ICON_PATH{"icon/charge/"};
    static constexpr ResFile VIP_ICON_PATH{"icon/vip/"};
    // The folder of IMG_VIP_LEVEL_LIST, not a part of VIP_ICON_PATH.
    static constexpr ResFile VIP_BIG_ICON_PATH{"UI/ui_1920x1080/vip/"};
    // Shared with IMG_CHEST_LIST, which reaches its three pictures by number.
    static constexpr ResFile CHEST_ICON_PATH{"UI/ui_1920x1080/chest/"};
    static constexpr ResFile IMG_EXPEDITION_CHEST_PATH{"UI/ui_1920x1080/expedition/"};
    static constexpr ResFile IMG_INSTANCE_STATION_PATH{"mapres/"};
    static constexpr ResFile IMG_INSTANCE_STATION_BACKGROUND_PATH{"mapres/background/"};
    static constexpr ResFile IMG_SHOP_STATE_SOURCT_PATCH{"UI/ui_1920x1080/shop/"};
    // Takes the names of RANK_CARD_IMG, but isn't theirs alone: IMG_EXPEDITION_REWARD lies here as
    // well.
    static constexpr ResFile IMG_RANK_SOURCT_PATCH{"UI/ui_1920x1080/icon/"};
    static constexpr ResFile BATTLE_DIALOG_PATH{"gui_summer/controls/tips/"};
    static constexpr ResFile MP3_TANK_SELECTED_PATH{"sound/tank/"};
    static constexpr ResFile MP3_NPC_PATH{"sound/npc/"};
    static constexpr ResFile MP3_BULLET_PATH{"sound/bullet/"};

    // Texture atlases: a description and a texture bear this name.
    static constexpr ResFile IMG_BULLET_PATH{"tank/bullet"};
    // Neither "/" nor an ending: in this group even a name with PATH in it is no folder. An ending
    // can be added directly, but a file name would run into the text: IMG_FIRE_PATH + "a.png" ends
    // in "tank/firea.png".
    static constexpr ResFile IMG_FIRE_PATH{"tank/fire"};
    static constexpr ResFile IMG_PLAYTER_FIRE{"tank/playerFire"};
    static constexpr ResFile IMG_TANK_ICON{"tank/tankIcon"};
    static constexpr ResFile SPRITESHEET_SPEED_BUFF{"tank/speed/jiasu"};
    // The atlas itself; IMG_BLOW_ANIM_PATH is the folder in which it lies.
    static constexpr ResFile IMG_BLOW_PATH{"anim/skills/blow"};
    static constexpr ResFile IMG_FEIJI{"battle/feiji"};
    static constexpr ResFile IMG_BATTLE_TRACES{"battle/traces"};
    static constexpr ResFile IMG_SCENE_ITEM{"icon/scene/sceneItem"};
    static constexpr ResFile GAME_UI{"UI/ui_1920x1080/GameUI"};

    // Animations.
    static constexpr ResFile ANIM_LOGO{"anim/logo.anim"};
    static constexpr ResFile ANIM_GAME_CG{"anim/game_cg.anim"};
    static constexpr ResFile ANIM_SKIP_TIP{"anim/ui/click_to_skip.anim"};
    static constexpr ResFile ANIM_PROGRESS_1{"UI/ui_1920x1080/anim/loading1_1.anim"};
    static constexpr ResFile ANIM_PROGRESS_EXP{"UI/ui_1920x1080/anim/loading3_1.anim"};
    static constexpr ResFile ANIM_PROGRESS_STAR_ITEM{"UI/ui_1920x1080/anim/loading3_2.anim"};
    static constexpr ResFile CHEST_OPEN{"UI/ui_1920x1080/anim/chestOpen.anim"};
    static constexpr ResFile ANIM_TANK_UPGRADE_EFFECT{"/UI/ui_1920x1080/anim/tank_upgrade.anim"};
    static constexpr ResFile ANIM_TANK_LEVEL_UPGRADE_EFFECT{"/UI/ui_1920x1080/anim/tank_level_upgrade.anim"};
    static constexpr ResFile ANIM_TANK_UPGRADE_SUCC_EFFECT{"/UI/ui_1920x1080/anim/tank_upgrade_succ.anim"};
    static constexpr ResFile ANIM_EXP_CHEST_OPEN_EFFECT_Y{"/UI/ui_1920x1080/anim/expChestOpendEffect_y.anim"};
    static constexpr ResFile ANIM_EXP_CHEST_OPEN_EFFECT_B{"/UI/ui_1920x1080/anim/expChestOpendEffect_b.anim"};
    static constexpr ResFile ANIM_BULLET_DISAPPEAR{"anim/event/bullet_disappear.anim"};
    static constexpr ResFile ANIM_PLANE_ITEM{"anim/battle/plane_item.anim"};
    static constexpr ResFile ANIM_SKILL_TAP_TIP{"anim/battle/skill_tap_tip.anim"};
    static constexpr ResFile ANIM_EXPEDITION_USE_SKILL_TIP{"anim/battle/expedition_use_skill_tip.anim"};
    static constexpr ResFile ANIM_EXPEDITION_SKILL_FULL{"anim/battle/expedition_skill_full.anim"};
    // This one and the next two lie under "gui_summer/", apart from the animations in
    // "anim/battle/".
    static constexpr ResFile ANIM_BATTLE_WIN{"gui_summer/controls/gameplay/winword.anim"};
    static constexpr ResFile ANIM_BATTLE_LOSE{"gui_summer/controls/gameplay/loseword.anim"};
    static constexpr ResFile ANIM_SKILL_USE_TIP{"gui_summer/controls/gameplay/skill_use_tip.anim"};
    static constexpr ResFile ANIM_AIM{"tank/aim.anim"};
    static constexpr ResFile ANIM_SWEEP_END{"/anim/ui/sweepEndEffect.anim"};
    static constexpr ResFile ANIM_PVE_RESULT_STAR{"/anim/ui/pveResultStar.anim"};
    static constexpr ResFile ANIM_POWER_ADVANCE_EFFECT{"/anim/ui/advanceEffect.anim"};
    static constexpr ResFile ANIM_POWER_LEVELUP_EFFECT{"/anim/ui/levelUpEffect.anim"};
    static constexpr ResFile ANIM_POWER_COPPER_LIGHT{"/anim/ui/copperLight.anim"};
    static constexpr ResFile ANIM_POWER_IRON_LIGHT{"/anim/ui/ironLight.anim"};
    static constexpr ResFile ANIM_POWER_GOLDEN_LIGHT{"/anim/ui/goldenLight.anim"};
    static constexpr ResFile ANIM_EQUIP_CHARGE{"/anim/ui/equip_charge.anim"};
    static constexpr ResFile ANIM_EQUIP_ARROW{"/anim/ui/equip_arrow.anim"};
    static constexpr ResFile ANIM_EQUIP_ENHANCE_FAIL_ARROW{"/anim/ui/equip_enhance_fail_arrow.anim"};
    static constexpr ResFile ANIM_EQUIP_RELEASE{"/anim/ui/equip_release.anim"};
    static constexpr ResFile ANIM_EQUIP_UPGRADE_SUCCESS{"/anim/ui/equip_upgrade_success.anim"};
    static constexpr ResFile ANIM_EQUIP_ENHANCE_SUCCESS{"/anim/ui/equip_enhance_success.anim"};
    static constexpr ResFile ANIM_EQUIP_ENHANCE_FAIL{"/anim/ui/equip_enhance_fail.anim"};
    static constexpr ResFile ANIM_CHEM_MERGE{"/anim/ui/chem_merge.anim"};
    static constexpr ResFile ANIM_NUCLEAR_MERGE{"/anim/ui/nuclear_merge.anim"};
    static constexpr ResFile ANIM_TECH_UPGRADE{"/anim/ui/tech_upgrade.anim"};
    static constexpr ResFile ANIM_PRODUCT_X2{"/anim/ui/product_X2.anim"};
    static constexpr ResFile ANIM_PRODUCT_X3{"/anim/ui/product_X3.anim"};

    // Pictures.
    static constexpr ResFile IMG_RESEARCH_HP_ICON{"UI/ui_1920x1080/tech/img_hp.png"};
    static constexpr ResFile IMG_RESEARCH_ATK_ICON{"UI/ui_1920x1080/tech/img_atk.png"};
    static constexpr ResFile IMG_RESEARCH_ARMOR_ICON{"UI/ui_1920x1080/tech/img_armor.png"};
    static constexpr ResFile IMG_RESEARCH_E_ARMOR_ICON{"UI/ui_1920x1080/tech/img_e_armor.png"};
    static constexpr ResFile IMG_RESEARCH_CTS_ICON{"UI/ui_1920x1080/tech/img_cts.png"};
    static constexpr ResFile IMG_RESEARCH_E_CTS_ICON{"UI/ui_1920x1080/tech/img_e_cts.png"};
    static constexpr ResFile IMG_EXPEDITION_REWARD{"UI/ui_1920x1080/icon/expedition_reward.png"};
    static constexpr ResFile IMG_CHAR_POWER_IRON{"UI/ui_1920x1080/char/charpower.png"};
    // The files count from a first one without a number: iron is "charpower.png", copper
    // "charpower2.png" and golden "charpower3.png".
    static constexpr ResFile IMG_CHAR_POWER_COPPER{"UI/ui_1920x1080/char/charpower2.png"};
    static constexpr ResFile IMG_CHAR_POWER_GOLDEN{"UI/ui_1920x1080/char/charpower3.png"};
    // The two mail pictures are .jpg while the others in this group are .png, so don't assume the
    // ending.
    static constexpr ResFile IMG_MAIL_READ{"UI/ui_1920x1080/mail/mail_read.jpg"};
    static constexpr ResFile IMG_MAIL_UNREAD{"UI/ui_1920x1080/mail/mail_unread.jpg"};
    // Lies beside the pictures of SHOP_CARD_IMG but isn't in that list, so no shop number leads to
    // it.
    static constexpr ResFile DIAMOND_SHOP_CARD_IMG{"UI/ui_1920x1080/shop/shop_diamond.png"};
    static constexpr ResFile IMG_HELPER_SCORE_NUMBER{"/gui_summer/controls/public/number5.png"};
    static constexpr ResFile IMG_PLUS_NO_ENOUGH{"/UI/ui_1920x1080/tank/equip1_1.png"};
    static constexpr ResFile IMG_PLUS_OK{"/UI/ui_1920x1080/tank/equip1_2.png"};
    static constexpr ResFile IMG_LT_ENEMY_1{"/UI/ui_1920x1080/mine/1.png"};
    static constexpr ResFile IMG_LT_ENEMY_2{"/UI/ui_1920x1080/mine/2.png"};
    // The constants start again at 1 here, but the files count on from the pair above: 3 and 4.
    static constexpr ResFile IMG_HERO_ENEMY_1{"/UI/ui_1920x1080/mine/3.png"};
    static constexpr ResFile IMG_HERO_ENEMY_2{"/UI/ui_1920x1080/mine/4.png"};

    // Sounds.
    static constexpr ResFile MP3_LOGIN_BGM{"sound/login_bgm.mp3"};
    static constexpr ResFile MP3_BATTLE_BGM{"sound/battle.mp3"};
    static constexpr ResFile MP3_BATTLE_BEGIN{"sound/kaichang.mp3"};
    static constexpr ResFile MP3_SELF_RELIVE{"sound/tankechongsheng.mp3"};
    static constexpr ResFile MP3_SCENE_ITEM_SHOW{"sound/chuxiandaoju.mp3"};
    static constexpr ResFile MP3_SCENE_ITEM_PICK{"sound/jianquedaoju.mp3"};
    static constexpr ResFile MP3_FIGHT_BOSS{"sound/fight_boss.mp3"};
    static constexpr ResFile MP3_TANK_DEAD{"sound/tank_dead.mp3"};
    // The sounds for winning and losing lie in "sound/ui/", not beside the battle music in
    // "sound/".
    static constexpr ResFile MP3_BATTLE_WIN{"sound/ui/win.mp3"};
    static constexpr ResFile MP3_BATTLE_LOSE{"sound/ui/lose.mp3"};
    static constexpr ResFile MP3_MENU_EXPEND{"sound/ui/menu_expend.mp3"};
    static constexpr ResFile MP3_DO_EQUIP{"sound/ui/do_equip.mp3"};
    static constexpr ResFile MP3_OPEN_BUILDING{"sound/ui/open_building.mp3"};
    static constexpr ResFile MP3_SKILL_UPGRADE{"sound/ui/skill_upgrade.mp3"};
    static constexpr ResFile MP3_PLAYER_LEVEL_UP{"sound/ui/player_level_up.mp3"};
    static constexpr ResFile MP3_GET_NEW_TANK{"sound/ui/build_tank.mp3"};
    static constexpr ResFile MP3_SHOW_TIP{"sound/ui/show_tip.mp3"};
    static constexpr ResFile MP3_TANK_ADD_UPGRADE{"sound/ui/tank_add_upgrade.mp3"};
    static constexpr ResFile MP3_EQUIP_UPGRADE_SUCCESS{"sound/ui/equip_upgrade.mp3"};
    static constexpr ResFile MP3_SHOP_BUY{"sound/ui/shop_buy.mp3"};
    static constexpr ResFile MP3_QUEST_COMPLETE{"sound/ui/quest_complete.mp3"};
    static constexpr ResFile MP3_CHEST_OPEN{"sound/ui/chest_open.mp3"};
    static constexpr ResFile MP3_CHEST_TANK{"sound/ui/chest_tank.mp3"};
    static constexpr ResFile MP3_CHEST_ITEM{"sound/ui/chest_item.mp3"};
};

// Stands behind ResPath, since RES_PATH must be declared before it can be read. It is inline
// because each source file that includes the header gets this definition, and linking would fail
// on the duplicates otherwise.
inline ResFile::operator std::string() const {
    // Reads the root at each call and joins the two as they are. That is why RES_PATH must end
    // with "/": "a/" and "map/" give "a/map/", but "a" would give "amap/".
    return ResPath::RES_PATH + path;
}

}  // namespace kv
