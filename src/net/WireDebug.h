#pragma once

#include <fmt/format.h>
#include <iterator>
#include <ostream>
#include <string>
#include <utility>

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
std::string wireText(const T& record) {
    WirePrinter printer;
    const_cast<T&>(record).fields(printer);  // printing changes nothing
    return printer.text;
}

/// How GoogleTest shows a record.
template <WireRecord T>
void PrintTo(const T& record, std::ostream* out) {
    *out << wireText(record);
}

/// Fills a record so that its members can be told apart: each number gets the next of 1, 2, 3 ..., a negative
/// one where it is signed, each text its number behind a Chinese character, each vector two elements.
class WireFiller {
public:
    void operator()(auto&... members) { (fill(members), ...); }

private:
    template <class T>
    void fill(T& member) {
        if constexpr (std::is_floating_point_v<T>) {
            member = T(++m_count) + T(0.5);
        } else if constexpr (std::is_arithmetic_v<T>) {
            member = T(std::is_signed_v<T> ? -++m_count : ++m_count);
        } else if constexpr (std::same_as<T, std::string>) {
            member = "文" + std::to_string(++m_count);
        } else if constexpr (WireRecord<T>) {
            member.fields(*this);
        } else {
            member.resize(2);
            for (auto& element : member)
                fill(element);
        }
    }

    int m_count = 0;
};

template <WireRecord T>
T filled() {
    T record;
    WireFiller filler;
    record.fields(filler);
    return record;
}

}  // namespace kv
