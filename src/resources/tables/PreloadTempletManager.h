#pragma once

#include "resources/tables/PreloadTempletFromDat.h"
#include "resources/tables/PreloadTempletFromXml.h"

namespace kv {

namespace TempletLoadType {
inline constexpr i32 FROM_XML = 0;
inline constexpr i32 FROM_DAT = 1;
}  // namespace TempletLoadType

/// Fills the game tables from the packed file or from the separate ones, as the configuration says. Without a
/// packed file the separate ones are read, whatever it says.
class PreloadTempletManager {
public:
    PreloadTempletManager();

    void loadAll();

    /// How many tables have come; only with separate files.
    Signal<u32> loadProgress;
    Signal<> loadComplete;
    /// Once, when something could not be read: `loadComplete` will not come.
    Signal<> loadFail;

    static inline i32 resLoadType = TempletLoadType::FROM_XML;
    static inline u32 loadNum = 0;

private:
    void loadPacked();
    void loadSeparate();
    void fail();

    PreloadTempletFromDat m_packed;
    PreloadTempletFromXml m_separate;
    u32 m_filled = 0;
    bool m_hasFailed = false;
    Subscriptions m_subscriptions;
};

}  // namespace kv
