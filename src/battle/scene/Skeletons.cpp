/*
 * Builds a new Skeleton on each call around the animation that the resource pools give for the
 * path, so each caller can scale, play and remove its own.
 */
#include "battle/scene/Skeletons.h"

#include "core/CLog.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

std::shared_ptr<Skeleton> makeSkeleton(const std::string& path, const std::string& complaint,
                                       const std::string& className) {
    const auto animation = ResourcesPools::instance().getSkeletonFactory(path);
    if (!animation) {
        CLog::log(complaint + path, className);
        return nullptr;
    }
    auto skeleton = std::make_shared<Skeleton>(animation);
    skeleton->setTouch(Touch::NONE);
    return skeleton;
}

}  // namespace kv
