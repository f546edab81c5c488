#include "protocol/EveryClass.h"

#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "support/Hex.h"

namespace kv::test {
namespace {

/// For each class the number of its message (0 for a record), its size with empty texts and lists, and the
/// bytes that it makes when a `WireFiller` has filled it. Another program wrote them, from the servers' own
/// list of messages.
struct Expected {
    int type = 0;
    std::size_t smallestSize = 0;
    std::string bytes;
};
const std::map<std::string, Expected>& expectedBytes() {
    static const auto ALL = [] {
        std::map<std::string, Expected> all;
        std::ifstream file(KV_SOURCE_DIR "/tests/protocol/expected_bytes.txt");
        for (std::string line; std::getline(file, line);) {
            std::istringstream words(line);
            std::string name, member;
            words >> name;
            Expected& expected = all[name];
            words >> expected.type >> expected.smallestSize;
            while (words >> member)
                expected.bytes += member;
        }
        return all;
    }();
    return ALL;
}

std::set<std::string> declaredIn(const std::string& header) {
    std::ifstream file(KV_SOURCE_DIR "/src/protocol/" + header);
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    const std::regex declaration("\nstruct (\\w+)");
    std::set<std::string> names;
    for (std::sregex_iterator it(text.begin(), text.end(), declaration), end; it != end; ++it)
        names.insert((*it)[1]);
    return names;
}

/// Everything that must hold for a class, whatever it is for.
void check(const Tested& tested) {
    SCOPED_TRACE(tested.name);
    const auto expected = expectedBytes().find(tested.name);
    ASSERT_NE(expected, expectedBytes().end());
    EXPECT_EQ(tested.type, expected->second.type);

    EXPECT_EQ(tested.smallestSize, expected->second.smallestSize);

    const auto bytes = tested.filled();
    EXPECT_EQ(toHex(bytes), expected->second.bytes);

    std::vector<u8> copy;
    EXPECT_TRUE(tested.copy(bytes, copy));
    EXPECT_EQ(toHex(copy), toHex(bytes));

    auto padded = bytes;
    padded.resize(bytes.size() + 7);
    EXPECT_TRUE(tested.copy(padded, copy)) << "zeros fill a frame up";
    EXPECT_EQ(toHex(copy), toHex(bytes));

    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const auto end = bytes.begin() + static_cast<std::ptrdiff_t>(i);
        EXPECT_FALSE(tested.copy({bytes.begin(), end}, copy)) << "cut after " << i;
        auto damaged = bytes;
        damaged[i] = 0xff;  // where it is a count, it promises far more than follows
        tested.copy(damaged, copy);
    }
}

TEST(EveryClass, IsDeclaredInAHeader) {
    std::set<std::string> declared, expected;
    for (const auto& file : std::filesystem::directory_iterator(KV_SOURCE_DIR "/src/protocol"))
        declared.merge(declaredIn(file.path().filename()));
    for (const auto& [name, bytes] : expectedBytes())
        expected.insert(name);
    EXPECT_EQ(declared, expected);
}

}  // namespace

void checkHeader(const std::string& header, const std::vector<Tested>& classes) {
    std::set<std::string> names;
    for (const Tested& tested : classes)
        names.insert(tested.name);
    EXPECT_EQ(names, declaredIn(header));
    for (const Tested& tested : classes)
        check(tested);
    checkDamagedStreams(classes);
}

}  // namespace kv::test
