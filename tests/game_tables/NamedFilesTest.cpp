/*
 * Checks that files named by the sample tables or by the sources were really built. Names come
 * from three places: a list made beside the tables, the table rows themselves, and the quoted
 * texts found by scanning the source folder as plain text. They are then looked up below the built
 * res/zh_CN folder, as files, sheets or pictures inside a sheet. Since a scan that finds nothing
 * would pass, several tests also ask for a least number of names.
 */
#include <algorithm>
#include <filesystem>
#include <regex>

#include "game_tables/SampleTables.h"

namespace kv {
namespace {

bool exists(const std::string& path) {
    return std::filesystem::exists(BUILT + "/app/res/zh_CN/" + path);
}

/// "SHEET#NAME", or "SHEET#NAM*" for any picture that begins so.
bool isInSheet(const std::string& region) {
    const auto hash = region.find('#');
    pugi::xml_document sheet;
    // The result isn't checked because a sheet that can't be read has no pictures, and the search
    // below then answers false.
    sheet.load_file((BUILT + "/app/res/zh_CN/" + region.substr(0, hash) + ".xml").c_str());
    std::string name = region.substr(hash + 1);
    const bool isPrefix = name.ends_with('*');
    if (isPrefix) name.pop_back();
    return std::ranges::any_of(sheet.document_element(), [&](pugi::xml_node picture) {
        const std::string found = picture.attribute("name").value();
        return isPrefix ? found.starts_with(name) : found == name;
    });
}

// A "sheet" needs both of its files, a "region" is a picture looked up inside a sheet, and for
// other kinds the path is taken as it is.
bool isThere(const std::string& kind, const std::string& path) {
    if (kind == "sheet") return exists(path + ".atf") && exists(path + ".xml");
    if (kind == "region") return isInSheet(path);
    return exists(path);
}

TEST(SampleTables, EveryFileThatTheyNameExists) {
    const auto lines = split(contentOf(BUILT + "/files-of-tables.tsv"), '\n');
    EXPECT_GT(lines.size(), 500u);
    for (const auto& line : lines) {
        const auto parts = split(line, '\t');
        ASSERT_GE(parts.size(), 2u) << line;
        EXPECT_TRUE(isThere(parts[0], parts[1])) << line;
    }
}

/// A tank of the players has three pictures of one name: its card, the one with the enemy's marks, and the
/// large tank.
TEST(SampleTables, TanksOfThePlayersHaveAllTheirPictures) {
    // The way to a picture goes from a star's nExternal to the look, from its nBodyId to the body,
    // and from there to the card's name. A break in this chain makes at() throw, so it can't pass
    // unseen.
    std::map<std::string, std::string> bodies, cards;
    for (const SampleRow& look : sampleRows("TankExternalTemplate_table"))
        bodies[look.at("nId")] = look.at("nBodyId");
    for (const SampleRow& body : sampleRows("TankComponentExhibit_table"))
        cards[body.at("nTemplateId")] = body.at("szAvatarImage1");
    for (const SampleRow& star : sampleRows("TankStarTemplate_table")) {
        const std::string card = cards.at(bodies.at(star.at("nExternal")));
        for (const char* path : {"avatar/", "avatar/foe_", "UI/ui_1920x1080/hero/"})
            EXPECT_TRUE(exists(path + card)) << path << card;
    }
}

/// ResPath.h holds the paths that the code names.
TEST(SampleFiles, EveryFileThatTheCodeNamesExists) {
    const std::string source = contentOf(KV_SOURCE_DIR "/src/core/ResPath.h");
    // The first group is the path without a leading slash and without res/zh_CN/, which exists()
    // adds itself: "/res/zh_CN/UI/a.png" gives "UI/a.png". The pattern contains a bracket followed
    // by a quote, so the raw string needs its own delimiter.
    const std::regex path(R"re("/?(?:res/zh_CN/)?([^"]+/[^"]+\.(png|jpg|anim|mp3))")re");
    int count = 0;
    for (std::sregex_iterator found(source.begin(), source.end(), path), end; found != end; ++found, ++count)
        EXPECT_TRUE(exists((*found)[1])) << (*found)[1];
    EXPECT_GT(count, 50);
}

/// A tank turns around the middle of its pictures: the offsets in the table must fit the sheets.
TEST(SampleTables, TanksStandInTheMiddleOfTheirPictures) {
    std::map<std::string, SampleRow> parts;
    for (const SampleRow& row : sampleRows("TankComponentExhibit_table"))
        parts[row.at("nTemplateId")] = row;
    for (const SampleRow& look : sampleRows("TankExternalTemplate_table")) {
        const std::string body = parts.at(look.at("nBodyId")).at("szImageFile");
        pugi::xml_document sheet;
        ASSERT_TRUE(sheet.load_file((BUILT + "/app/res/zh_CN/tank/body/" + body + ".xml").c_str())) << body;
        const double density = sheet.document_element().attribute("density").as_double();
        for (const char* part : {"nBodyId", "nCrenelId"}) {
            // A part of "0" means that this look has none.
            if (look.at(part) == "0") continue;
            const SampleRow& row = parts.at(look.at(part));
            int count = 0;
            for (const auto picture : sheet.document_element()) {
                const std::string name = picture.attribute("name").value();
                if (!name.starts_with(row.at("szImageFile"))) continue;
                ++count;
                // Pixels divided by the density give the size on the stage, and the offset must be
                // minus half of it: 200 pixels at a density of 2 are 100 wide and need -50. The
                // comparison is exact, so an odd size can't fit a whole offset.
                EXPECT_EQ(picture.attribute("width").as_int() / density, -2 * std::stoi(row.at("iOffsetX")))
                    << name;
                EXPECT_EQ(picture.attribute("height").as_int() / density, -2 * std::stoi(row.at("iOffsetY")))
                    << name;
            }
            // The pictures of both parts are sought in the body's sheet by the beginning of their
            // names; without this count a name that matches nothing would pass.
            EXPECT_GT(count, 0) << body << " has no picture of " << row.at("szImageFile");
        }
    }
}

// ---- files that the code names

/// What no screen or battle of the sample world asks for.
const std::set<std::string> UNUSED{"rank_guild.png", "images/icon.png", "anim/skills/blow"};

/// Texts between double quotes in the sources, with the file that has them.
std::map<std::string, std::string> textsInTheCode() {
    std::map<std::string, std::string> texts;
    for (const auto& file : std::filesystem::recursive_directory_iterator(KV_SOURCE_DIR "/src")) {
        if (!file.is_regular_file()) continue;
        std::istringstream lines(contentOf(file.path()));
        for (std::string line; std::getline(lines, line);) {
            // Everything after // is dropped first. Splitting at the quotes then leaves the quoted
            // texts at the odd places: f("a", "b") gives f( then a, a comma, b and the closing
            // bracket.
            const auto parts = split(line.substr(0, line.find("//")), '"');
            // A text that occurs in several files keeps the first one found, which is enough for
            // the failure message.
            for (std::size_t i = 1; i < parts.size(); i += 2)
                texts.emplace(parts[i], file.path().filename());
        }
    }
    return texts;
}

/// Whether a text is the name of a file, and not only its end or a pattern.
bool isFileName(const std::string& text) {
    const std::string suffix = std::filesystem::path(text).extension();
    // The order matters: a text with one of these suffixes has a character other than a slash, so
    // the index in the next condition is valid. "_big.png" is refused as an ending, and a text
    // with a brace as a pattern.
    return std::set<std::string>{".png", ".jpg", ".anim", ".mp3"}.contains(suffix) &&
           std::isalnum(static_cast<unsigned char>(text[text.find_first_not_of('/')])) &&
           text.find('{') == std::string::npos;
}

TEST(NamedInTheCode, EveryFileExists) {
    std::set<std::string> present;  // each path, and all ends of it
    for (const auto& file : std::filesystem::recursive_directory_iterator(BUILT + "/app/res/zh_CN")) {
        // The 5 skips "/app/", so a path begins with res/. The loop then stores it again after
        // each slash: res/zh_CN/UI/a.png, zh_CN/UI/a.png, UI/a.png and at last a.png. The code may
        // thus name just the end of a path and have the folder put in front elsewhere.
        std::string path = file.path().string().substr(BUILT.size() + 5);
        for (auto slash = path.find('/'); slash != std::string::npos; slash = path.find('/')) {
            present.insert(path);
            path.erase(0, slash + 1);
        }
        present.insert(path);
    }
    int count = 0;
    for (const auto& [text, source] : textsInTheCode()) {
        if (!isFileName(text) || UNUSED.contains(text)) continue;
        EXPECT_TRUE(present.contains(text.substr(text.find_first_not_of('/')))) << source << ": " << text;
        ++count;
    }
    EXPECT_GT(count, 200);
}

TEST(NamedInTheCode, EverySheetExists) {
    std::istringstream lines(contentOf(KV_SOURCE_DIR "/src/core/ResPath.h"));
    int count = 0;
    for (std::string line; std::getline(lines, line);) {
        const auto parts = split(line, '"');
        // Three parts mean a single quoted text on the line, and a brace right before it means an
        // initial value. Texts that end in a slash are folders, and those with a dot are files,
        // which the test above covers.
        const bool isSheet = parts.size() == 3 && parts[0].ends_with("{") && !parts[1].ends_with("/") &&
                             parts[1].find('.') == std::string::npos;
        if (isSheet && !UNUSED.contains(parts[1])) {
            EXPECT_TRUE(isThere("sheet", parts[1])) << parts[1];
            ++count;
        }
    }
    EXPECT_GT(count, 5);
}

TEST(NamedInTheCode, EveryNumberHasItsPicture) {
    // The paths are tested below as they stand, without the folder that exists() would add, so the
    // root has to be set before the lists are read.
    ResPath::RES_PATH = BUILT + "/app/res/zh_CN/";
    for (const ResList* list :
         {&ResPath::IMG_LEVEL_LIST, &ResPath::IMG_SMALL_LEVEL_LIST, &ResPath::IMG_MIL_LEVEL_LIST,
          &ResPath::IMG_VIP_LEVEL_LIST, &ResPath::IMG_TANK_BORDER_IMAGE_LIST,
          &ResPath::IMG_ACT_INSTANCE_DIFFICULT_LIST, &ResPath::IMG_RANK_ICON, &ResPath::IMG_OSACT_RANK_ICON,
          &ResPath::IMG_CHEST_LIST})
        for (std::size_t number = 0; number < list->size(); ++number) {
            const std::string path = (*list)[number];
            // A number may have no picture, and its path is then empty.
            EXPECT_TRUE(path.empty() || std::filesystem::exists(path)) << path;
        }
}

}  // namespace
}  // namespace kv
