/*
 * Prepares what the bag and equipment tests share: tables, message boxes, a stage and a commander
 * logged in to the practice server. The constructor stops once the character is created, so that a
 * derived fixture can register its windows and change the commander before it calls enterWorld.
 * Each request is followed by settle(), which lets the answer arrive before the next step builds
 * on it.
 */
#pragma once

#include "app/tables/GameTables.h"
#include "core/CWindowManager.h"
#include "core/CommonBoxes.h"
#include "core/GlobalData.h"
#include "platform/io/Device.h"
#include "player/ItemTool.h"
#include "player/PlayerLink.h"
#include "practice/answers/Commander.h"
#include "protocol/EconomyCodes.h"
#include "shell/widgets/ItemTipWindow.h"
#include "support/Drive.h"
#include "support/Speak.h"
#include "theme/MessageBoxFrame.h"

namespace kv {

constexpr u32 ALLOY = 51902;  // what most equipment is made of

/// A commander who has come far, on a real link to the practice server, with the sample tables.
struct BagGame : PlayerLink {
    explicit BagGame(int width = 1920, int height = 1080) : drive(width, height) {
        Define::setStageSize(width, height);
        setPictureFolders({device().facts.packageFolder});
        EXPECT_TRUE(readGameTables(device().facts.packageFolder).empty());
        dressMessageBoxes();
        boxes.emplace(*drive.stage());
        window<ItemTipWindow>(WindowId::ITEM_TIP_WINDOW);

        PracticePlayer& rich = server.addPlayer("rich", "1");
        logIn(rich);
        NetMsg::send(RequestCharCreate{.m_sexes = SEX_TYPE::SEX_WOMAN, .m_name = "铁甲先锋"});
        settle();
        commander = &rich.part<Commander>();
    }
    /// With these things, too, by item and count.
    void enterWorld(i32 container = CONTAINER_TYPE::CT_GROCERY, const std::map<u32, i32>& things = {}) {
        // Added on the server's side before the world is entered, so that the client receives them
        // along with everything else.
        for (const auto& [item, count] : things)
            commander->addItem(container, item, count);
        character.setCharUuid(commander->character.charUuid);
        NetMsg::send(WorldEnterMessage{.m_char_uuid = character.charUuid()});
        settle();
    }

    // The data type follows from the id, so callers name only the view, as in
    // window<BagView>(WindowId::UI_BAG).
    template <class View, class Data>
    void window(const WindowOf<Data>& id) {
        windows.registerWindow(id, windowType<View>(id), drive.stage());
    }
    // Gives the first match if several slots hold the item, and null if none does.
    ItemPtr itemOf(u32 templateId) {
        for (const ItemPtr& item : items.getAllItemInSlots())
            if (item->m_templateId == templateId) return item;
        return nullptr;
    }

    Drive drive;
    CWindowManager& windows = CWindowManager::getInstance();
    std::optional<CommonBoxes> boxes;
    Commander* commander = nullptr;
};

}  // namespace kv
