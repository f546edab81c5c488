#pragma once

#include "platform/motion/Skeleton.h"

namespace kv {

/// Something that lies on the map to be taken, around its own middle.
class SceneItemView : public Node {
public:
    /// A row of SceneItemTempletData.
    explicit SceneItemView(u32 templetId);

    void updateVisible();

private:
    void addPictures(u32 templetId);

    std::shared_ptr<Skeleton> m_cover;
    bool m_coverLoops = false;
};

}  // namespace kv
