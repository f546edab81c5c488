#pragma once

#include <memory>
#include <vector>

#include "platform/display/Filter.h"
#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// What views need again and again. Nothing happens to a null pointer.
struct GUITools {
    /// Ends the life of a view: it leaves its parent, lets go of all that it holds, and of its children.
    static void releaseChild(const std::shared_ptr<Node>& view);
    /// Empties a container and takes it out of its parent.
    static void removeAllChildren(const std::shared_ptr<Node>& container);

    /// Scales a view to the stage, so that the design area that it is drawn for lies in the middle.
    static void windowScale(Node& view);
    /// Puts a scaled view into the middle of the stage.
    static void windowCenter(Node& view);

    // The looks of what can't be used now.
    static ColourMatrix getGrayFilter();        // disabled: takes the red of a colour for all of it
    static ColourMatrix getGpuGrayFilter();     // not reached yet: a trace of colour stays
    static ColourMatrix getRemoveColorFiler();  // used up: no colour, as bright as before
};

struct GpuStageTool {
    /// -1 takes all colour away, 0 changes nothing, more than 0 strengthens it.
    static ColourMatrix getSaturationMatrix(f64 level);
};

struct CBitmapUtil {
    /// Cuts a sheet of digits or icons into its cells, row by row. What is too narrow or low for a cell is
    /// left over.
    static std::vector<Image> splitBitmap(const std::shared_ptr<Texture>& picture, int width, int height);
};

}  // namespace kv
