/*
 * Checks small independent helpers: angles and distances, the way into an XML document, the
 * cleaning of text written by other people, identifiers, and the restoring of scrambled files.
 * Most tests walk through a table of inputs and expected results, so a new case is one more row.
 * They share no state with each other.
 */
#include <gtest/gtest.h>
#include <regex>
#include <set>

#include "core/CMath.h"
#include "core/CXmlTool.h"
#include "core/DecryptTool.h"
#include "core/GUID.h"
#include "core/OthersWords.h"

namespace kv {
namespace {

// The y axis points down, so (0, -5) is straight up and 0 degrees. Results are not brought into
// one range: straight left is 270, but up and left is -45. A point without any distance gives 180.
TEST(HelpersTest, DirectionsCountClockwiseFromUp) {
    const struct {
        i32 x, y, degrees;
    } CASES[] = {{0, -5, 0}, {0, 5, 180}, {0, 0, 180}, {5, 0, 90}, {-5, 0, 270}, {-5, -5, -45}, {5, 5, 135}};
    for (const auto& one : CASES)
        EXPECT_EQ(CMath::getRotation(0, 0, one.x, one.y), one.degrees) << one.x << ", " << one.y;

    // Negative angles come out as their remainder plus 360, so -360 gives 360 while +360 gives 0.
    // INT32_MIN leaves -128 and therefore 232.
    const std::pair<i32, i32> TURNS[] = {{0, 0},      {360, 0},    {725, 5},    {-90, 270},
                                         {-361, 359}, {-360, 360}, {-720, 360}, {INT32_MIN, 232}};
    for (const auto& [degrees, in360] : TURNS)
        EXPECT_EQ(CMath::getRotationIn360(degrees), in360) << degrees;
    EXPECT_EQ(CMath::getDistance(0, 0, 3, 4), 5);
}

TEST(HelpersTest, TheRootOfADocumentIsCutDownToWhatItHolds) {
    pugi::xml_document document;
    // By default pugixml drops the declaration and the comment while parsing, so neither counts as
    // a level.
    document.load_string("<?xml version='1.0'?><!-- made by hand --><root><list><row/></list></root>");
    EXPECT_STREQ(CXmlTool::cutRoot(document).name(), "list");
    EXPECT_STREQ(CXmlTool::cutRoot(document, 1).name(), "root");
    EXPECT_EQ(CXmlTool::cutRoot(document, 0), document);
    EXPECT_FALSE(CXmlTool::cutRoot(document, 9));
}

TEST(HelpersTest, OthersWordsStayBesideTheGamesOwn) {
    const struct {
        std::string written, text, line;
    } CASES[] = {
        {"坦克 xe tăng 🚀", "坦克 xe tăng 🚀", "坦克 xe tăng 🚀"},
        {"hi\n[系统]：\u2028you have won", "hi\n[系统]：\u2028you have won", "hi [系统]： you have won"},
        {"\u202Ebackwards\t\x7f\u0085", " backwards   ", " backwards   "},
        {"\u2067a\u2069\r\n", " a  \n", " a   "}};
    for (const auto& [written, text, line] : CASES) {
        EXPECT_EQ(OthersWords::text(written), text);
        EXPECT_EQ(OthersWords::line(written), line);
    }
    EXPECT_EQ(OthersWords::line(std::string(30'000, 'w')).size(), OthersWords::LONGEST_LINE);
}

TEST(HelpersTest, EveryIdentifierIsNew) {
    std::set<std::string> made;
    for (int i = 0; i < 100; ++i)
        made.insert(GUID::create());
    EXPECT_EQ(made.size(), 100u);
    EXPECT_TRUE(std::regex_match(*made.begin(), std::regex("[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}")));
}

TEST(HelpersTest, ScrambledFilesAreRestoredAndAllOthersLeftAlone) {
    // The length is given because the marker ends in a zero byte, where a plain C string would
    // stop.
    const std::string marker("\x20\x1e\x20\x00", 4);
    const struct {
        std::string file, content;
    } SCRAMBLED[] = {
        {marker + "\x02" + "78345612", "12345678"},
        {marker + std::string(1, '\0') + "plain", "plain"},
        {marker + "\x02" + "3412", "1234"},
        {marker + std::string(1, '\0'), ""},
    };
    for (const auto& one : SCRAMBLED)
        EXPECT_EQ(DecryptTool::decryptBytes(one.file), one.content);

    // Content too short for both swapped ends, such as 123 with a count of 2, comes back whole,
    // marker included.
    const std::string DAMAGED_OR_PLAIN[] = {
        "", "abc", "\x20\x1e\x20\x01\x02xyxyxy", marker, marker + "\x02" + "123", marker + "\xff" + "1234"};
    for (const auto& file : DAMAGED_OR_PLAIN)
        EXPECT_EQ(DecryptTool::decryptBytes(file), file);
}

}  // namespace
}  // namespace kv
