#pragma once

#include <string_view>
#include <type_traits>
#include <vector>

#include "core/CPoint.h"
#include "platform/base/Types.h"

namespace kv {

/// Reads the content of a map file, which is made of 32-bit little-endian integers only. Records list their
/// members once, in a `fields` operation; lists begin with their length.
///
/// Past the end everything reads as 0 and every list as empty, and `isGood` becomes false.
class MapBytes {
public:
    explicit MapBytes(std::string_view bytes) : m_left(bytes) {}

    void operator()(auto&... members) { (read(members), ...); }
    bool isGood() const { return m_isGood; }

    std::string_view left() const { return m_left; }
    void skip(std::size_t bytes);

private:
    void read(i32& value) { value = static_cast<i32>(next()); }
    void read(u32& value) { value = next(); }
    void read(CPoint& point) { (*this)(point.x, point.y); }
    void read(auto& record) { record.fields(*this); }

    template <class Element>
    void read(std::vector<Element>& list) {
        const i32 count = static_cast<i32>(next());
        list.clear();
        for (i32 i = 0; i < count && m_isGood; ++i)
            read(list.emplace_back());
    }

    u32 next();

    std::string_view m_left;
    bool m_isGood = true;
};

}  // namespace kv
