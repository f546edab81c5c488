#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/display/Texture.h"

namespace kv {

/// One texture with many named pictures on it, as tools/pack_sheet makes them. Pictures of one sheet are
/// drawn together, so what appears side by side in large numbers belongs on one.
///
///     <sheet>
///         <picture name="fire_01" x="0" y="0" width="64" height="40"/>
///     </sheet>
///
/// `<sheet density="2">` has two pixels for each unit: its pictures stay sharp where they are shown enlarged.
class SpriteSheet {
public:
    /// Nothing when the description can't be read. Pictures that lie outside the texture are logged and left
    /// out.
    static std::shared_ptr<SpriteSheet> read(std::string_view description, std::shared_ptr<Texture> texture);

    const std::shared_ptr<Texture>& texture() const { return m_texture; }
    /// All of it as one picture.
    Image whole() const;
    /// An empty image where there is none of exactly that name.
    Image picture(std::string_view name) const;
    /// All whose names begin like this, by name without regard to case: the frames of a clip.
    std::vector<Image> pictures(std::string_view prefix = "") const;

private:
    std::shared_ptr<Texture> m_texture;
    double m_density = 1;
    std::map<std::string, Rect, std::less<>> m_regions;
};

}  // namespace kv
