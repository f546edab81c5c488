/*
 * Holds the latest record of each chapter that the server has sent and tells listeners of news.
 */
#include "campaign/instances/ActInstanceModel.h"

namespace kv {

ActInstanceModel& ActInstanceModel::getInstance() {
    static ActInstanceModel model;
    return model;
}

void ActInstanceModel::init(const NotifyChapterScenes& notice) {
    // A later record replaces an earlier one with the same id. Listeners are told once, after the
    // loop, so they see all changes together.
    for (const CHAPTER_SCENE& chapter : notice.m_scenes)
        m_chapters[chapter.m_nChapterId] = chapter;
    dispatchMsg(ActInstanceEvent::CHAPTER_SCENE_UPDATE);
}

const CHAPTER_SCENE* ActInstanceModel::getInstanceInfo(u32 chapterId) const {
    const auto chapter = m_chapters.find(chapterId);
    return chapter == m_chapters.end() ? nullptr : &chapter->second;
}

}  // namespace kv
