#pragma once

#include <map>

#include "core/ModelBase.h"
#include "protocol/ChapterMessages.h"

namespace kv {

struct ActInstanceEvent {
    static constexpr Message<> CHAPTER_SCENE_UPDATE{"chapterSceneUpdate"};
};

/// How the player stands in the chapters of the activities today, as the server tells it.
class ActInstanceModel : public ModelBase {
public:
    static ActInstanceModel& getInstance();

    /// These chapters have changed; all others stay.
    void init(const NotifyChapterScenes& notice);
    /// Nothing for a chapter that the server hasn't mentioned.
    const CHAPTER_SCENE* getInstanceInfo(u32 chapterId) const;

    void reset() { m_chapters.clear(); }

private:
    ActInstanceModel() = default;

    std::map<u32, CHAPTER_SCENE> m_chapters;
};

}  // namespace kv
