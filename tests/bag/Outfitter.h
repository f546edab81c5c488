#pragma once

#include <gtest/gtest.h>

#include "core/GameText.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "support/Drive.h"

namespace kv {

/// Puts a piece of equipment on whose window is open, as a player does who lacks it: composes it, and before
/// it what that is made of.
class Outfitter {
public:
    /// Lets time pass until the server has answered, which makes something so.
    using Wait = std::function<void(const std::function<bool()>&)>;

    Outfitter(Drive& drive, Wait wait) : m_drive(drive), m_wait(std::move(wait)) {}

    void putOn(u32 itemId) {
        if (m_drive.text("btnFunction") == GameText::UI_TEXT_18) {
            m_drive.tap("btnFunction");
            m_drive.step(300);
            compose(itemId);
        }
        EXPECT_EQ(m_drive.text("btnFunction"), GameText::UI_TEXT_16) << itemId;
        const u32 spare = ItemTool::getItemNum(itemId);
        m_drive.tap("btnFunction");
        m_wait([&] { return ItemTool::getItemNum(itemId) < spare; });
    }

private:
    void compose(u32 itemId) {
        const auto inputs = ConvertData::getTempletByResultItem(itemId)->inputs();
        for (std::size_t i = 0; i < inputs.size(); ++i)
            if (i64{ItemTool::getItemNum(inputs[i].itemId)} < inputs[i].count) {
                m_drive.tap("frmItem" + std::to_string(i + 1));
                m_drive.step(100);
                compose(inputs[i].itemId);
            }
        const u32 owned = ItemTool::getItemNum(itemId);
        m_drive.tap(*m_drive.find("frmConvert")->parent()->find("btnFunction"));
        m_wait([&] { return ItemTool::getItemNum(itemId) > owned; });
        m_drive.step(300);
    }

    Drive& m_drive;
    Wait m_wait;
};

}  // namespace kv
