#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "net/WireDebug.h"

namespace kv::test {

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

/// Sends the messages among the classes over a link that damages, cuts and repeats what passes, with and
/// without a cipher. Whatever arrives, nobody reads past its end or makes room for what isn't there.
void checkDamagedStreams(const std::vector<Tested>& classes);

/// Checks the classes of one header, and that the list names all of them.
void checkHeader(const std::string& header, const std::vector<Tested>& classes);

template <class... T>
void checkHeader(const std::string& header) {
    checkHeader(header, {tested<T>()...});
}

}  // namespace kv::test
