#pragma once

#include <list>
#include <memory>

#include "platform/display/Filter.h"
#include "platform/display/Geometry.h"
#include "platform/display/TextLayout.h"
#include "platform/display/Texture.h"

namespace kv {

/// The pictures of the latest texts, for all labels: rows of lists show the same ones again and again, and so
/// does a window that is opened twice.
class PaintedTexts {
public:
    static PaintedTexts& getInstance();

    /// All that a picture depends on.
    struct Key {
        ColouredText text;
        TextStyle style;
        TextFit fit;
        Size box;    // of the label
        Rect place;  // what is painted of it
        double scale;
        Filters filters;
        friend bool operator==(const Key&, const Key&) = default;
    };
    struct Painted {
        std::shared_ptr<Texture> texture;
        Rect place;  // with glows and shadows
    };

    /// Nothing when it isn't there any more.
    const Painted* find(const Key& key);
    void add(Key key, const Painted& painted);

private:
    struct Entry {
        std::size_t hash;
        Key key;
        Painted painted;
    };
    static std::size_t hashOf(const Key& key);

    std::list<Entry> m_entries;  // what was used last comes first
    std::size_t m_pixels = 0;
};

}  // namespace kv
