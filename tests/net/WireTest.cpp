/*
 * Pins down the byte format of messages: what a writer puts out, and what a reader accepts,
 * refuses or repairs. Each type lists its members once in fields(), and the same list serves for
 * writing and for reading, so its order is the order on the wire. Since readers get bytes from
 * outside, several tests give them bodies that are cut short, counts that promise too much, and
 * texts that are not valid.
 */
#include <gtest/gtest.h>

#include "net/NetMessage.h"
#include "net/Samples.h"
#include "net/WireDebug.h"

namespace kv {
namespace {

struct Wheel {
    i8 m_side{};
    std::string m_name;

    void fields(auto& wire) { wire(m_side, m_name); }
};

/// One member of every kind.
struct EveryKind : NetMessage<513> {
    u8 m_u8{};
    i16 m_i16{};
    u32 m_u32{};
    f32 m_f32{};
    UINT64 m_id;
    std::string m_text;
    std::vector<u16> m_numbers;
    std::vector<std::string> m_texts;
    std::vector<Wheel> m_wheels;
    Wheel m_wheel;

    void fields(auto& wire) {
        wire(m_u8, m_i16, m_u32, m_f32, m_id, m_text, m_numbers, m_texts, m_wheels, m_wheel);
    }
};

TEST(Wire, WritesEachMemberInItsWidthLowByteFirst) {
    EveryKind message{.m_u8 = 0xFF,
                      .m_i16 = -2,
                      .m_u32 = 0x01020304,
                      .m_f32 = 1.5F,
                      .m_id = {5, 0x04000000},
                      .m_text = "坦克",
                      .m_numbers = {1, 0xABCD},
                      .m_texts = {"", "a"},
                      .m_wheels = {{-1, "x"}},
                      .m_wheel = {2, ""}};
    // clang-format off
    EXPECT_EQ(toHex(buildPacket(message)),
              "0102000000000000000000000000"                    // type and the rest of the header
              "fffeff040302010000c03f"                          // numbers
              "0500000000000004"                                // an id: its low half first
              "0600e59da6e5858b"                                // a text counts bytes
              "02000100cdab"                                    // vectors count elements
              "02000000010061"
              "0100ff010078"
              "020000");                                        // a record has no count
    // clang-format on
    EXPECT_EQ(toHex(buildPacket(Ping{})), "3d00000000000000000000000000");
    EXPECT_EQ(toHex(buildPacket(VERSION)),
              "3400000000000000000000000000010000000100000060000000"
              "0a00312e302e312e38343830");
}

TEST(Wire, ReadsBackWhatItWroteAndLeavesTheRest) {
    const auto sent = filled<EveryKind>();
    auto bytes = wireBytes(sent);
    bytes.resize(bytes.size() + 7);
    WireReader reader(bytes);
    // The old elements must be gone afterwards: reading replaces the content of a vector and does
    // not append to it.
    EveryKind received{.m_numbers = {1, 2, 3, 4}, .m_texts = {"old"}};
    ASSERT_TRUE(readFromStream(reader, received));
    EXPECT_EQ(received, sent);
    EXPECT_EQ(reader.bytesLeft(), 7U);
}

TEST(Wire, FailsOnEveryBodyThatIsTooShort) {
    const auto sent = filled<EveryKind>();
    const auto bytes = wireBytes(sent);
    for (std::size_t length = 0; length < bytes.size(); ++length) {
        WireReader reader({bytes.data(), length});
        EveryKind received;
        EXPECT_FALSE(readFromStream(reader, received)) << length;
        // A failed read uses up the reader, so nothing can go on reading from the middle of a
        // member.
        EXPECT_EQ(reader.bytesLeft(), 0U);
    }
}

struct Crowd {
    std::vector<Wheel> m_wheels;
    void fields(auto& wire) { wire(m_wheels); }
};

TEST(Wire, MakesNoRoomForElementsThatCannotBeThere) {
    // 40 elements of at least 3 bytes are announced, 119 bytes follow.
    std::vector<u8> bytes(2 + 119);
    // The low byte of the count. A Wheel takes at least 3 bytes, one for the side and two for the
    // length of its name, so 40 need 120. With 119 the reader must refuse before it reserves
    // memory.
    bytes[0] = 40;
    WireReader tooShort(bytes);
    Crowd crowd;
    EXPECT_FALSE(readFromStream(tooShort, crowd));
    EXPECT_EQ(crowd.m_wheels.capacity(), 0U);

    bytes.push_back(0);
    WireReader whole(bytes);
    EXPECT_TRUE(readFromStream(whole, crowd));
    EXPECT_EQ(crowd.m_wheels.size(), 40U);
}

TEST(Wire, TextsFromOutsideAreValidAfterReading) {
    // Side 1, a length of 4, then the four bytes of the text. FF and the unfinished E5 each become
    // the three bytes EF BF BD, so the name ends up with 8.
    const std::vector<u8> bytes{1, 4, 0, 'a', 0xFF, 0xE5, 'b'};
    WireReader reader(bytes);
    Wheel wheel;
    EXPECT_TRUE(readFromStream(reader, wheel));
    EXPECT_EQ(wheel.m_name,
              "a\xEF\xBF\xBD\xEF\xBF\xBD"
              "b");
}

TEST(Wire, CutsWhatA16BitCountCannotSay) {
    // A count that merely wrapped would say 70000 - 65536 = 4464. Instead 65535 elements are
    // announced and just as many written, which is why no bytes are left over at the end.
    Crowd crowd{std::vector<Wheel>(70000)};
    crowd.m_wheels[0].m_name.assign(70000, 'n');
    const auto bytes = wireBytes(crowd);
    WireReader reader(bytes);
    Crowd received;
    EXPECT_TRUE(readFromStream(reader, received));
    EXPECT_EQ(received.m_wheels.size(), 65535U);
    EXPECT_EQ(received.m_wheels[0].m_name.size(), 65535U);
    EXPECT_EQ(reader.bytesLeft(), 0U);
}

TEST(UINT64, IsAKeyOfItsTwoHalves) {
    UINT64 id{7, 1};
    EXPECT_EQ(id.toString(), " low:7 high:1");
    EXPECT_TRUE(id == (UINT64{7, 1}));
    EXPECT_FALSE(id == (UINT64{1, 7}));
    EXPECT_NE(std::hash<UINT64>{}(id), std::hash<UINT64>{}({1, 7}));
    EXPECT_FALSE(UINT64::isZero(id));
    id.reset();
    EXPECT_TRUE(UINT64::isZero(id));
}

}  // namespace
}  // namespace kv
