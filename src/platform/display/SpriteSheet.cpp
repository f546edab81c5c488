/*
 * Reads an XML description into a map from names to regions of one texture, and makes images from
 * it on request. Each image shares the texture and carries the sheet's density. The map's order
 * serves the search by prefix, while the result is sorted anew without regard to case.
 */
#include "platform/display/SpriteSheet.h"

#include <algorithm>
#include <pugixml.hpp>

#include "platform/base/Log.h"

namespace kv {

namespace {

std::string lowerCase(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
    return text;
}

}  // namespace

std::shared_ptr<SpriteSheet> SpriteSheet::read(std::string_view description,
                                               std::shared_ptr<Texture> texture) {
    pugi::xml_document document;
    if (!texture || !document.load_buffer(description.data(), description.size())) return nullptr;
    auto sheet = std::make_shared<SpriteSheet>();
    // A missing attribute reads as 0, and sensibleDensity() deals with that.
    sheet->m_density = sensibleDensity(document.child("sheet").attribute("density").as_double());
    const Rect whole{0, 0, double(texture->width()), double(texture->height())};
    for (const auto& picture : document.child("sheet").children("picture")) {
        const auto number = [&](const char* name) { return picture.attribute(name).as_double(); };
        const Rect region{number("x"), number("y"), number("width"), number("height")};
        const std::string name = picture.attribute("name").value();
        // A region that changes when it is cut to the texture sticks out of it: x 500 and width 64
        // on a texture 512 wide would keep only 12. Of two pictures with the same name, the later
        // one stays.
        if (region.isEmpty() || region.cutTo(whole) != region)
            logLine("The picture {} lies outside its sheet", name);
        else
            sheet->m_regions[name] = region;
    }
    sheet->m_texture = std::move(texture);
    return sheet;
}

Image SpriteSheet::whole() const {
    Image all(m_texture);
    all.density = m_density;
    return all;
}

Image SpriteSheet::picture(std::string_view name) const {
    const auto found = m_regions.find(name);
    return found == m_regions.end() ? Image{} : Image{m_texture, found->second, m_density};
}

std::vector<Image> SpriteSheet::pictures(std::string_view prefix) const {
    std::vector<std::pair<std::string, Rect>> found;
    // Names with the same beginning are neighbours in the map, so the first that differs ends the
    // search. The prefix itself must match in case.
    for (auto each = m_regions.lower_bound(prefix);
         each != m_regions.end() && each->first.starts_with(prefix); ++each)
        found.emplace_back(lowerCase(each->first), each->second);
    // The map puts "B" before "a"; this puts "a" first. Names that differ only in case keep the
    // map's order.
    std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.first < b.first; });
    std::vector<Image> images;
    for (const auto& [name, region] : found)
        images.emplace_back(m_texture, region, m_density);
    return images;
}

}  // namespace kv
