/*
 * Keeps the equipment slots of one tank in step with the bag and the tank. SixEquipProxy reads
 * from the tank's grade which piece belongs in each slot and gives it to that slot's proxy, which
 * chooses picture, mark and words. Changes in the bag or to this tank's level, grade or equipment
 * run setTank() again with the same id, so there is one way of drawing and no partial update. A
 * tap opens the window about the piece last set.
 */
#include "bag/equip/SixEquipProxy.h"

#include <fmt/format.h>

#include "bag/BagChanges.h"
#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "player/EquipTool.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "player/tables/TankTables.h"

namespace kv {

namespace {

constexpr Colour DESC_GREEN = 0x6cff00, DESC_BLUE = 0x00a6ff;

}  // namespace

// ---- one slot

EquipImageGridProxy::EquipImageGridProxy(Cell cell, bool isShowIconWhenNull)
    : m_cell(std::move(cell)),
      m_isShowIconWhenNull(isShowIconWhenNull),
      m_taps((m_cell.whole ? m_cell.whole : m_cell.image)->on(EventType::TAP, [this](Event& event) {
          // Stops the tap here, so that a node around the slot doesn't act on it as well.
          event.stop();
          openInfo();
      })) {}

void EquipImageGridProxy::setEquip(u32 itemId, const std::string& tankUuid, i32 slot) {
    // Kept before any check, because openInfo() uses these three and has to match the latest call.
    m_itemId = itemId;
    m_tankUuid = tankUuid;
    m_equipSlot = slot;
    const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid);
    if (!tank) return;
    if (!ItemTempletData::getTemplet(itemId)) return CLog::log(fmt::format("找不到对应的物品ID:{}", itemId));

    const std::string icon = ItemTool::getItemIcon(itemId);
    constexpr bool GREY = true;
    // Clears the words of the piece before; the branches below write new ones only where they have
    // something to say.
    describe("", DESC_BLUE);
    // Comes first because a worn piece is shown in full colour, whatever the bag holds or the
    // level is.
    if (TankInstanceTool::isWorn(*tank, static_cast<std::size_t>(slot))) return show(icon, !GREY);

    const bool isOwned = EquipTool::hasItemToEquip(itemId);
    // Neither in the bag nor to be made. The slot then shows the piece in grey with a few words,
    // or stays empty, as the constructor's flag says.
    if (!isOwned && !EquipTool::hasEquipToConvert(itemId)) {
        if (m_isShowIconWhenNull) describe(GameText::UI_TEXT_56, DESC_BLUE);
        return show(m_isShowIconWhenNull ? icon : "", GREY);
    }
    const EquipTemplet* equip = EquipData::getTemplet(itemId);
    if (!equip) return CLog::log(fmt::format("找不到对应的装备模板ID:{}", itemId));
    // The limit itself is enough: with a limit of 10, a tank of level 10 gets the green words and
    // one of level 9 the blue ones.
    const bool isLevelEnough = tank->m_level >= equip->nLimit;
    const std::string mark = isLevelEnough ? ResPath::IMG_PLUS_OK : ResPath::IMG_PLUS_NO_ENOUGH;
    describe(isOwned ? GameText::UI_TEXT_54 : GameText::UI_TEXT_55, isLevelEnough ? DESC_GREEN : DESC_BLUE);
    // With a picture for the mark, the mark lies over the grey icon. A cell without one shows the
    // mark in place of the icon, and ungreyed, since its colour carries the message.
    if (m_cell.plus)
        show(icon, GREY, mark);
    else
        show(mark, !GREY);
}

void EquipImageGridProxy::show(const std::string& picture, bool isGrey, const std::string& mark) {
    m_cell.image->setSource(picture);
    m_cell.image->setFilters(isGrey ? Filters{GUITools::getGrayFilter()} : Filters{});
    // Callers that give no mark pass an empty one, which takes away the mark of an earlier piece.
    if (m_cell.plus) m_cell.plus->setSource(mark);
}

void EquipImageGridProxy::describe(const std::string& text, Colour colour) {
    if (!m_cell.desc) return;
    m_cell.desc->setText(text);
    m_cell.desc->setColour(colour);
}

void EquipImageGridProxy::openInfo() const {
    CWindowManager::getInstance().openWindow(
        WindowId::EQUIP_INFO_VIEW, TankEquipInfoStruct{m_itemId, m_tankUuid, static_cast<u32>(m_equipSlot)});
}

// ---- all six

SixEquipProxy::SixEquipProxy(const std::vector<EquipImageGridProxy::Cell>& cells, bool isShowIconWhenNull) {
    // Each slot's tap listener holds the address of its proxy. A deque leaves its elements where
    // they are when more are added at the end; a vector would move them and break those listeners.
    for (const auto& cell : cells)
        m_arrEquipProxy.emplace_back(cell, isShowIconWhenNull);
    m_bag = onBagChange([this] { refresh(); });
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    // News about other tanks is dropped. Level and grade events hand over the id itself, the
    // equipment event a struct, from which the id is taken below.
    const auto follow = [this](const std::string& tankUuid) {
        if (tankUuid == m_tankUuid) refresh();
    };
    m_tanks += tanks.getMessage(TankInstanceEvent::LEVEL_UPDATE, follow);
    m_tanks += tanks.getMessage(TankInstanceEvent::GRADE_UPDATE, follow);
    m_tanks += tanks.getMessage(TankInstanceEvent::EQUIP_UPDATE,
                                [follow](const EquipUpdateStruct& update) { follow(update.tankUuid); });
}

void SixEquipProxy::release() {
    m_bag.endAll();
    m_tanks.endAll();
    for (EquipImageGridProxy& cell : m_arrEquipProxy)
        cell.release();
}

void SixEquipProxy::setTank(const std::string& tankUuid) {
    m_tankUuid = tankUuid;
    const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid);
    if (!tank) return;
    const auto* grade = TankStrengthData::getTemplet(tank->m_tpltId, u32{tank->m_grade});
    if (!grade)
        return CLog::log(
            fmt::format("找不到对应的坦克阶级数据，坦克ID:{}  阶级：{}", tank->m_tpltId, tank->m_grade));
    const auto pieces = grade->equipment();
    // Stops at the shorter of the two lists. The position counts three times: as the cell, as the
    // piece in the grade's list and as the slot on the tank.
    for (std::size_t slot = 0; slot < m_arrEquipProxy.size() && slot < pieces.size(); ++slot)
        m_arrEquipProxy[slot].setEquip(pieces[slot], tankUuid, static_cast<i32>(slot));
}

}  // namespace kv
