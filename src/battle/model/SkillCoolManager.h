#pragma once

#include <map>

#include "core/ModelBase.h"
#include "net/UINT64.h"

namespace kv {

/// A skill of a tank that can't be used yet: it cools down, or fills up with skill points (SP).
struct SkillCoolStruct {
    UINT64 tankId;
    u32 templetId = 0;        // the skill
    i32 coolMilliSecond = 0;  // how long it cools in all; 0: it fills up
    i64 beginTime = 0;        // by the game's clock
    i32 nowSp = 0;
};
/// It can be used again.
struct EndCoolStruct {
    UINT64 tankId;
    u32 skillId = 0;
};

struct SkillCoolEvent {
    static constexpr Message<SkillCoolStruct> BEGIN_COOL{"beginCool"};
    /// Only when the server says so: when a time runs out by itself, nobody is told.
    static constexpr Message<EndCoolStruct> END_COOL{"endCool"};
};

/// When the skills of all tanks can be used again. The server decides.
class SkillCoolManager : public ModelBase {
public:
    static SkillCoolManager& getInstance();
    void resetData();

    /// 0 or less: it is ready.
    void updateSkillCoolTime(const UINT64& tankId, u32 skillId, i32 milliseconds);
    void updateSkillSp(const UINT64& tankId, u32 skillId, i32 sp);

    /// Whole seconds, or the points that are missing. 0 or less: it is ready.
    i32 getSkillLeftCoolSecond(const UINT64& tankId, u32 skillId) const;
    i32 getSkillNowSp(const UINT64& tankId, u32 skillId) const;

private:
    using Skills = std::map<std::pair<UINT64, u32>, SkillCoolStruct>;

    SkillCoolManager() = default;
    static const SkillCoolStruct* find(const Skills& skills, const UINT64& tankId, u32 skillId);

    Skills m_cooling, m_filling;
};

}  // namespace kv
