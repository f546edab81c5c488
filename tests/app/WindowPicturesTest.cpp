/*
 * Checks that windows let go of their large textures: each window is opened, drawn and closed
 * twice, and weak pointers then tell whether the textures are gone. Shared pointers in the map
 * would keep the textures alive themselves and make the test fail. What the home screen shows is
 * gathered beforehand, since those pictures may rightly stay.
 */
#include <gtest/gtest.h>
#include <map>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "platform/display/Shapes.h"
#include "player/TankInstanceModel.h"
#include "shop/ShopModel.h"

namespace kv {
namespace {

/// The large picture files in there, by their names.
std::map<std::string, std::weak_ptr<Texture>> largePicturesIn(const Node& node) {
    // An area, not a side: 1024 by 256 is just large enough, 512 by 256 is not.
    constexpr int LARGE = 512 * 512;
    std::map<std::string, std::weak_ptr<Texture>> found;
    const auto* const picture = dynamic_cast<const Picture*>(&node);
    const auto texture = picture ? picture->image().texture : nullptr;
    if (texture && texture->width() * texture->height() >= LARGE) found[picture->source()] = texture;
    // Merging keeps the entry that is already there, so a file shown by several nodes is listed
    // once.
    for (const auto& child : node.children())
        found.merge(largePicturesIn(*child));
    return found;
}

/// A window's large pictures live as long as it is open, however often that is.
TEST(WindowPictures, GoWithTheirWindow) {
    GameRun run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    run.shoot("");
    CWindowManager& windows = CWindowManager::getInstance();
    const u32 tank = TankInstanceModel::getInstance().getTankList().front()->m_tpltId;
    const std::pair<const char*, std::function<std::shared_ptr<CModalWindow>()>> openings[] = {
        {"shop", [&] { return windows.openWindow(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC); }},
        {"map", [&] { return windows.openWindow(WindowId::UI_SELECT_MAP); }},
        {"bag", [&] { return windows.openWindow(WindowId::UI_BAG); }},
        {"tank",
         [&] {
             return windows.openWindow(WindowId::GET_NEW_TANK, GetNewTankStruct{tank, 1, {}});
         }},
    };
    const auto home = largePicturesIn(*run.stage());
    for (const auto& [name, open] : openings) {
        // The second round proves that a window finds its pictures again after the first round has
        // let them go.
        for (int round = 0; round < 2; ++round) {
            // The window returned by open() is held only until the end of this statement, so the
            // test doesn't keep it alive past its closing.
            const auto pictures = largePicturesIn(*open());
            EXPECT_FALSE(pictures.empty()) << name;
            run.shoot("");
            windows.closeAllOpenedWindow();
            run.shoot("");
            for (const auto& [file, texture] : pictures)
                EXPECT_TRUE(texture.expired() || home.contains(file)) << name << " leaves " << file;
        }
    }
}

}  // namespace
}  // namespace kv
