#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"

namespace kv::test {

/// Fills whatever a class lists: each number gets the next of 1, 2, 3 …, a negative one where it is signed,
/// each text its number behind a Chinese character, each list two elements.
class Filler {
public:
    void operator()(auto&... member) { (fill(member), ...); }

private:
    template <class T>
    void fill(T& member) {
        if constexpr (std::is_floating_point_v<T>)
            member = static_cast<T>(++m_count) + T(0.5);
        else if constexpr (std::is_integral_v<T>)
            member = static_cast<T>(std::is_signed_v<T> ? -++m_count : ++m_count);
        else
            member.fields(*this);
    }
    void fill(std::string& member) { member = "文" + std::to_string(++m_count); }
    template <class T>
    void fill(std::vector<T>& member) {
        member.resize(2);
        for (T& element : member)
            fill(element);
    }

    int m_count = 0;
};

template <class T>
T filled() {
    T object;
    Filler filler;
    object.fields(filler);
    return object;
}

/// "NotifyThew" for kv::NotifyThew.
template <class T>
std::string nameOf() {
    const std::string signature = __PRETTY_FUNCTION__;
    const auto start = signature.find("T = kv::") + 8;
    return signature.substr(start, signature.find_first_of(";]", start) - start);
}

/// What the checks need of a class, so that they are compiled only once.
struct Tested {
    std::string name;
    int type = 0;
    std::size_t smallestSize = 0;
    std::vector<u8> (*filled)();
    /// Reads an object and writes it again. Fails when the bytes end too early.
    bool (*copy)(const std::vector<u8>& from, std::vector<u8>& to);
};

template <class T>
Tested tested() {
    Tested it;
    it.name = nameOf<T>();
    if constexpr (requires { T::THIS_MSG_TYPE; }) it.type = T::THIS_MSG_TYPE;
    it.smallestSize = wireSize(T{});
    it.filled = [] { return wireBytes(filled<T>()); };
    it.copy = [](const std::vector<u8>& from, std::vector<u8>& to) {
        auto object = filled<T>();  // what it held must be gone afterwards
        WireReader reader(from);
        const bool isWhole = readFromStream(reader, object);
        to = wireBytes(object);
        return isWhole;
    };
    return it;
}

/// Checks the classes of one header, and that the list names all of them.
void checkHeader(const std::string& header, const std::vector<Tested>& classes);

template <class... T>
void checkHeader(const std::string& header) {
    checkHeader(header, {tested<T>()...});
}

}  // namespace kv::test
