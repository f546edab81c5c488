#pragma once

#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// Rules of the campaign: which stages and chapters are open, and the requests about them.
///
/// A stage is passed with its first star. One that the server has mentioned without any star isn't, but what
/// stands behind it is open.
struct MapTool {
    /// `showTip` tells the player why it is closed.
    static bool isMapOpend(u32 mapId, bool showTip = false);
    static bool isMapPassed(u32 mapId);
    /// In the order in which they are fought.
    static std::vector<u32> getMapsIdByChapter(u32 chapterId, u32 cityType);
    static bool isChapterOpened(u32 chapterId, u32 cityType, bool showTip = false);
    /// The stage furthest ahead that is open, or 0.
    static u32 getLastOpenedMapId(u32 cityType);

    /// Leads the player into a battle, without a window that does. False when nothing was sent.
    static bool requestSelectMap(u32 mapId);
    /// Passes a stage again without a battle, for tickets or for diamonds.
    static void requestSweepMap(u32 mapId, u32 times = 1, bool useDiamonds = false);
    /// Buys new entries for a stage.
    static void requestRestMapEnterCount(u32 mapId);
};

}  // namespace kv
