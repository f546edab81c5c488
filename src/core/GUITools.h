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

    // Places on the stage. They hold from then on, also when the player resizes the window.
    /// Scales a view to the stage, so that the design area that it is drawn for lies in the middle.
    static void windowScale(Node& view);
    /// Puts a scaled view into the middle of the stage.
    static void windowCenter(Node& view);
    /// Stretches a picture of 1920 x 1080, in a view that `windowScale` has placed, over the whole stage.
    static void bgScale(Node& image);
    /// The same for pictures of round things: it keeps its proportions and grows over the stage. The point
    /// `middle` stays in its place as long as no edge of the stage is left bare.
    static void bgCover(Node& image, Point middle);
    /// Puts what stands on a picture that `bgScale` stretches on that point of it.
    static void bgPlace(Node& node, Point place);
    /// Gives a layout, in a view that `windowScale` has placed, the size of the whole stage: what it anchors
    /// to its edges then stands at the edges of the window, whatever the window's shape.
    static void stageSize(Node& layout);
    /// The same for a scene that is 1080 high and scrolls sideways: it fills a higher stage by growing.
    static void sceneSize(Node& scene);
    /// Enlarges a picture that is smaller than the design area until it covers it.
    static void bgStandardScale(Node& image);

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
