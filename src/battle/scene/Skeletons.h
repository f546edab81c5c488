#pragma once

#include "platform/motion/Skeleton.h"

namespace kv {

/// An animation of the battle's resources, which lets touches through and isn't playing yet. When it isn't
/// there: null, and the complaint with its path in the log.
std::shared_ptr<Skeleton> makeSkeleton(const std::string& path, const std::string& complaint,
                                       const std::string& className);

}  // namespace kv
