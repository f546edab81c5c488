#pragma once

#include <fmt/format.h>
#include <iterator>
#include <ostream>
#include <random>
#include <string>

#include "net/Wire.h"

namespace kv {

// For tests and for looking at messages: not needed to send or read them.

/// The values of a record in the order of the wire, as {7, "name", [1, 2], {3, 4}}.
class WirePrinter {
public:
    std::string text;

    void operator()(auto&... members) {
        text += '{';
        const char* separator = "";
        ((text += std::exchange(separator, ", "), print(members)), ...);
        text += '}';
    }

private:
    template <class T>
    void print(T& member) {
        if constexpr (std::is_arithmetic_v<T>) {
            fmt::format_to(std::back_inserter(text), "{}", member);
        } else if constexpr (std::same_as<T, std::string>) {
            fmt::format_to(std::back_inserter(text), "\"{}\"", member);
        } else if constexpr (WireRecord<T>) {
            member.fields(*this);
        } else {
            text += '[';
            const char* separator = "";
            for (auto& element : member) {
                text += std::exchange(separator, ", ");
                print(element);
            }
            text += ']';
        }
    }
};

template <WireRecord T>
std::string toText(const T& record) {
    WirePrinter printer;
    const_cast<T&>(record).fields(printer);  // printing changes nothing
    return printer.text;
}

/// How GoogleTest shows a record.
template <WireRecord T>
void PrintTo(const T& record, std::ostream* out) {
    *out << toText(record);
}

/// Fills a record with values that tell its members apart: no two neighbours are likely to be equal, texts
/// have Chinese in them, vectors hold up to three elements.
class WireFiller {
public:
    explicit WireFiller(u32 seed) : m_random(seed) {}

    void operator()(auto&... members) { (fill(members), ...); }

private:
    template <class T>
    void fill(T& member) {
        if constexpr (std::is_floating_point_v<T>) {
            member = T(i32(m_random())) / 16;
        } else if constexpr (std::is_arithmetic_v<T>) {
            member = T(m_random());
        } else if constexpr (std::same_as<T, std::string>) {
            member = m_random() % 4 == 0 ? "" : "战车" + std::to_string(m_random());
        } else if constexpr (WireRecord<T>) {
            member.fields(*this);
        } else {
            member.resize(m_random() % 4);
            for (auto& element : member)
                fill(element);
        }
    }

    std::mt19937 m_random;
};

template <WireRecord T>
T filledRandomly(u32 seed) {
    T record;
    WireFiller filler(seed);
    record.fields(filler);
    return record;
}

}  // namespace kv
