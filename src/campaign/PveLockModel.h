#pragma once

#include <map>
#include <set>

#include "core/ModelBase.h"
#include "protocol/ChapterMessages.h"

namespace kv {

struct PveEvent {
    static constexpr Message<> CITY_INFO_UPDATE{"cityInfoUpdate"};
    static constexpr Message<OnePveRecord> RECORD_UPDATE{"recordUpdate"};
};

/// How far the player has come on the stages of the campaign, as the server tells it.
class PveLockModel : public ModelBase {
public:
    static PveLockModel& getInstance();

    /// Nothing for a stage that the server hasn't mentioned.
    const CITY_INFO* getCityInfo(u32 mapId) const;
    /// The best result so far: 0 to 3.
    u32 starsOf(u32 mapId) const;
    /// As many as the player has seen at the last look; at the first one, all are old.
    u32 lookAtStars(u32 mapId);
    /// These have changed; all others stay.
    void setPveInfo(const std::vector<CITY_INFO>& stages);

    /// The fastest run of a stage, and who made it.
    const OnePveRecord* getRecord(u32 mapId) const;
    void updateRecords(const NotifyPveRecordList& notice);

    /// Stages that the player has seen closed, and not open yet.
    std::set<u32> seenClosed;

    void reset();

private:
    PveLockModel() = default;

    std::map<u32, CITY_INFO> m_stages;
    std::map<u32, u32> m_seenStars;
    std::map<u32, OnePveRecord> m_records;
};

}  // namespace kv
