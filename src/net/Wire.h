#pragma once

#include <algorithm>
#include <bit>
#include <concepts>
#include <cstring>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "net/UINT64.h"
#include "platform/base/Types.h"

namespace kv {

// How messages and records travel. Each declares its members and lists them once, in the order of the wire:
//
//     struct BuffInfo {
//         u32 m_nBuffTpltId{};
//         UINT64 m_nBuffInstId;
//
//         void fields(auto& wire) { wire(m_nBuffTpltId, m_nBuffInstId); }
//     };
//
// The type of a member is its width: a number its bytes, low byte first; a text or a vector a 16-bit count
// and what it counts; a record its own members. There are no booleans, and nothing says which member comes
// next: both sides know the class.

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

struct WireSize;

/// Whatever lists its members.
template <class T>
concept WireRecord = requires(T& record, WireSize& wire) {
    record.fields(wire);
};

/// What a 16-bit count can say. A longer text or vector is cut here; no link carries so much anyway.
constexpr std::size_t MAX_WIRE_COUNT = 0xFFFF;

/// Counts the bytes that a record takes.
struct WireSize {
    std::size_t bytes = 0;

    void operator()(auto&... members) { (count(members), ...); }

private:
    template <class T>
    void count(T& member) {
        static_assert(!std::same_as<T, bool>, "a flag is a number on the wire: declare it with its width");
        if constexpr (std::is_arithmetic_v<T>) {
            bytes += sizeof(T);
        } else if constexpr (WireRecord<T>) {
            member.fields(*this);
        } else {
            bytes += sizeof(u16);
            const std::size_t size = std::min(member.size(), MAX_WIRE_COUNT);
            if constexpr (std::is_arithmetic_v<typename T::value_type>) {
                bytes += size * sizeof(typename T::value_type);
            } else {
                for (std::size_t i = 0; i < size; ++i)
                    count(member[i]);
            }
        }
    }
};

template <WireRecord T>
std::size_t wireSize(const T& record) {
    WireSize size;
    const_cast<T&>(record).fields(size);  // one `fields` serves readers too; counting changes nothing
    return size.bytes;
}

/// Reads records from bytes that came from outside. A read past the end marks the reader as failed; from then
/// on it reads nothing, and what it was reading is of no use.
class WireReader {
public:
    explicit WireReader(std::span<const u8> bytes) : m_at(bytes.data()), m_end(m_at + bytes.size()) {}

    void operator()(auto&... members) { (read(members), ...); }

    bool failed() const { return m_failed; }
    std::size_t bytesLeft() const { return std::size_t(m_end - m_at); }

private:
    template <class T>
    void read(T& member) {
        if constexpr (std::is_arithmetic_v<T>) {
            if (const u8* from = take(sizeof(T))) std::memcpy(&member, from, sizeof(T));
        } else if constexpr (std::same_as<T, std::string>) {
            readText(member);
        } else if constexpr (WireRecord<T>) {
            member.fields(*this);
        } else {
            readVector(member);
        }
    }

    template <class T>
    void readVector(std::vector<T>& elements) {
        u16 count = 0;
        read(count);
        elements.clear();
        if (count * smallest<T>() > bytesLeft()) return fail();
        elements.resize(count);
        for (T& element : elements)
            read(element);
    }

    /// The fewest bytes that an element can take: no count makes room for more than the bytes can hold.
    template <class T>
    static std::size_t smallest() {
        if constexpr (std::is_arithmetic_v<T>) {
            return sizeof(T);
        } else if constexpr (WireRecord<T>) {
            return wireSize(T{});
        } else {
            return sizeof(u16);
        }
    }

    const u8* take(std::size_t bytes) {
        if (bytesLeft() < bytes) {
            fail();
            return nullptr;
        }
        const u8* from = m_at;
        m_at += bytes;
        return from;
    }

    void fail() {
        m_at = m_end;
        m_failed = true;
    }

    void readText(std::string& text);

    const u8* m_at;
    const u8* m_end;
    bool m_failed = false;
};

/// Writes records into room that was made for them: `wireSize` tells how much.
class WireWriter {
public:
    explicit WireWriter(u8* to) : m_at(to) {}

    void operator()(auto&... members) { (write(members), ...); }

private:
    template <class T>
    void write(T& member) {
        if constexpr (std::is_arithmetic_v<T>) {
            put(&member, sizeof(T));
        } else if constexpr (WireRecord<T>) {
            member.fields(*this);
        } else {
            const u16 count = u16(std::min(member.size(), MAX_WIRE_COUNT));
            put(&count, sizeof(count));
            if constexpr (std::is_arithmetic_v<typename T::value_type>) {
                put(member.data(), count * sizeof(typename T::value_type));
            } else {
                for (std::size_t i = 0; i < count; ++i)
                    write(member[i]);
            }
        }
    }

    void put(const void* from, std::size_t bytes) {
        if (bytes > 0) std::memcpy(m_at, from, bytes);
        m_at += bytes;
    }

    u8* m_at;
};

template <WireRecord T>
std::vector<u8> wireBytes(const T& record) {
    std::vector<u8> bytes(wireSize(record));
    WireWriter writer(bytes.data());
    const_cast<T&>(record).fields(writer);  // as above
    return bytes;
}

/// Records are equal when they travel as the same bytes.
template <WireRecord T>
bool operator==(const T& one, const T& other) {
    return wireBytes(one) == wireBytes(other);
}

}  // namespace kv
