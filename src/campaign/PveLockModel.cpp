/*
 * Keeps the player's stars and the record runs by map id, as messages bring them in. Changes to
 * stages and new records are announced by events after they are stored, so a listener can read
 * them back from here.
 */
#include "campaign/PveLockModel.h"

#include <fmt/format.h>
#include <utility>

#include "core/CLog.h"

namespace kv {

PveLockModel& PveLockModel::getInstance() {
    static PveLockModel model;
    return model;
}

const CITY_INFO* PveLockModel::getCityInfo(u32 mapId) const {
    // The pointer leads into the map: later messages change what it shows, and reset makes it
    // invalid.
    const auto stage = m_stages.find(mapId);
    return stage == m_stages.end() ? nullptr : &stage->second;
}

u32 PveLockModel::starsOf(u32 mapId) const {
    const CITY_INFO* stage = getCityInfo(mapId);
    return stage ? stage->m_bEvalEasy : 0;
}

u32 PveLockModel::lookAtStars(u32 mapId) {
    const u32 stars = starsOf(mapId);
    // Stores today's stars and returns the earlier ones. With 2 stars the first look gives 2;
    // after a rise to 3 the next gives 2, and the one after it 3.
    return std::exchange(m_seenStars.try_emplace(mapId, stars).first->second, stars);
}

void PveLockModel::setPveInfo(const std::vector<CITY_INFO>& stages) {
    for (const CITY_INFO& stage : stages)
        m_stages[stage.m_mapId] = stage;
    // Sent once, after the whole list is in.
    dispatchMsg(PveEvent::CITY_INFO_UPDATE);
}

const OnePveRecord* PveLockModel::getRecord(u32 mapId) const {
    const auto record = m_records.find(mapId);
    return record == m_records.end() ? nullptr : &record->second;
}

void PveLockModel::updateRecords(const NotifyPveRecordList& notice) {
    switch (notice.m_type) {
        case NotifyPveRecordList::PLAYER_LOGIN:
            // Login and removal change the records silently; only new ones are announced.
            for (const OnePveRecord& record : notice.m_recordVec)
                m_records[record.m_mapId] = record;
            break;
        case NotifyPveRecordList::NEW_RECORD:
            for (const OnePveRecord& record : notice.m_recordVec) {
                m_records[record.m_mapId] = record;
                dispatchMsg(PveEvent::RECORD_UPDATE, record);
            }
            break;
        case NotifyPveRecordList::TIMEOUT_REMOVE:
            for (const OnePveRecord& record : notice.m_recordVec)
                m_records.erase(record.m_mapId);
            break;
        default: CLog::log(fmt::format("未处理的副本记录类型：{}", notice.m_type), "PveLockModel");
    }
}

void PveLockModel::reset() {
    m_stages.clear();
    m_seenStars.clear();
    seenClosed.clear();
    m_records.clear();
}

}  // namespace kv
