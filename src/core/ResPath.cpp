/*
 * Builds the numbered picture lists at program start and makes a path from a number at each
 * lookup. The lists hold bare names and a folder below the root, so building them doesn't read the
 * root. A name's position is its number: one inserted in the middle shifts the numbers of those
 * behind it.
 */
#include "core/ResPath.h"

#include <fmt/format.h>

#include "core/GlobalData.h"

namespace kv {

namespace {
/// "level000.png", "level001.png" and so on.
std::vector<std::string> numbered(std::string_view pattern, int first, int last) {
    // Both ends are included, and the position is i - first: 1 to 20 gives 20 names, with
    // "mil_01.png" at 0.
    std::vector<std::string> names;
    // The pattern is a parameter, which fmt can't check while compiling, hence runtime(). A
    // malformed one throws as the lists are built.
    for (int i = first; i <= last; ++i)
        names.push_back(fmt::format(fmt::runtime(pattern), i));
    return names;
}
}  // namespace

std::string ResList::operator[](std::size_t number) const {
    // An empty name is handed on alone. With the folder before it, a number without a picture
    // would look like a path to load.
    const std::string name = m_names[number];
    return name.empty() ? name : m_folder + name;
}

std::string ResPath::XML_PACK_FILE() {
    // Needs dataName to be set; before that the result names only the folder.
    return GlobalData::localResourceRootFolder + "/res/xml/" + dataName;
}

const ResList ResPath::IMG_LEVEL_LIST(ResFile{"gui_summer/level/"}, numbered("level{:03}.png", 0, 30));
const ResList ResPath::IMG_SMALL_LEVEL_LIST(ResFile{"gui_summer/level/"}, numbered("level{:03}s.png", 0, 30));
const ResList ResPath::IMG_MIL_LEVEL_LIST(ResFile{"gui_summer/military/"}, numbered("mil_{:02}.png", 1, 20));
const ResList ResPath::IMG_VIP_LEVEL_LIST(ResFile{"UI/ui_1920x1080/vip/"}, numbered("VIP{:02}.png", 0, 15));
const ResList ResPath::IMG_TANK_BORDER_IMAGE_LIST(
    ResFile{"UI/ui_1920x1080/tank/"},
    FileNames({"tankBorder1_0.png", "tankBorder2_0.png", "tankBorder2_1.png", "tankBorder3_0.png",
               "tankBorder3_1.png", "tankBorder3_2.png", "tankBorder4_0.png", "tankBorder4_1.png",
               "tankBorder4_2.png", "tankBorder4_3.png"}));
const ResList ResPath::IMG_ACT_INSTANCE_DIFFICULT_LIST(ResFile{"UI/ui_1920x1080/act/"},
                                                       numbered("{}.png", 1, 4));
const ResList ResPath::IMG_RANK_ICON(ResFile{"UI/ui_1920x1080/pvp/"},
                                     FileNames({"", "1st.png", "2nd.png", "3rd.png"}));
const ResList ResPath::IMG_OSACT_RANK_ICON(ResFile{"UI/ui_1920x1080/act/"},
                                           FileNames({"", "osact_r1.png", "osact_r2.png", "osact_r3.png"}));
const ResList ResPath::IMG_CHEST_LIST(ResFile{"UI/ui_1920x1080/chest/"},
                                      FileNames({"chest_gold.png", "chest_cash.png", "chest_sole.png"}));

const FileNames ResPath::GOODS_STATE_SOURCE_UP_LIST({"sign_discount.png", "sign_hot.png",
                                                     "sign_limitquantity.png", "sign_limittime.png",
                                                     "sign_new.png"});
const FileNames ResPath::GOODS_STATE_SOURCE_UP_OFFSET_LIST({"", "", "", "", "", "sign_off50.png",
                                                            "sign_off40.png", "sign_off30.png",
                                                            "sign_off20.png", "sign_off10.png"});
const FileNames ResPath::SHOP_CARD_IMG({"shop_public.png", "shop_rove.png", "shop_treasure.png"});
const FileNames ResPath::RANK_CARD_IMG({"rank_char.png", "rank_tank.png", "rank_guild.png"});

}  // namespace kv
