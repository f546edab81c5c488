#pragma once

#include <array>
#include <memory>
#include <optional>
#include <set>

#include "platform/base/Signal.h"
#include "platform/base/Types.h"

namespace kv {

/// A downloaded pack, and what shall become of it.
struct PackToExpend {
    std::string name;
    std::string file;
    std::string folder;                           ///< to unpack into; ends with "/"
    std::optional<u32> sum;                       ///< of the whole pack, where it is known
    std::optional<std::set<std::string>> wanted;  ///< only these files, not all
};

/// Unpacks resource packs beside the game, in slices of a frame's length, and notes in the folder's list what
/// came from where. All of it is on the disk when it says that it is complete.
///
/// Paths that lead out of the folder are logged and left out.
class ExpendResPackProxy {
public:
    void expend(PackToExpend pack);
    /// What is written already stays.
    void release();

    /// The part of the pack that is done, 0 to 1.
    Signal<f64> PROGRESS;
    Signal<> COMPLETE;
    /// The pack is damaged: it has to be downloaded again. Nothing was written.
    Signal<> DAMAGED;
    /// The disk refuses.
    Signal<> FAIL;

private:
    enum class State { GOES_ON, DONE, DAMAGED, REFUSED };
    struct Slice {
        State state;
        f64 done;
    };
    class Work;

    void start(Subscription& slice);
    void end(State state);

    std::shared_ptr<Work> m_work;
    std::array<Subscription, 2> m_slices;  ///< while one reports, the other goes on
};

}  // namespace kv
