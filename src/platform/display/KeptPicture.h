#pragma once

#include "platform/display/Texture.h"

namespace kv {

/// What a node and all that lies in it look like after its filters: drawn again until something changes in
/// there.
struct KeptPicture {
    std::shared_ptr<Texture> texture;
    Rect place;             // in the node's coordinates
    u64 drawing = 0;        // the number of the drawing that made it
    double scale = 0;       // of the node at that time
    double lastScale = 0;   // of the node when it was drawn last
    double resolution = 0;  // pixels for each unit: the scale, unless the node is huge
};

}  // namespace kv
