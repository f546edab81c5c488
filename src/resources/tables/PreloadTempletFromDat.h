#pragma once

#include "resources/ResourceNeeds.h"
#include "resources/load/CUrlLoader.h"

namespace kv {

/// Fills the game tables from the packed file, some of them in each frame.
///
/// The file is one zlib stream of records, each a mark, a length and an XML document, big-endian and in the
/// order of the table list. A record that cannot be read is logged and its table keeps what it held; the next
/// one is read from where the reader stands then. One object reads one file.
class PreloadTempletFromDat {
public:
    void loadAll();
    void release();

    /// After the work of a frame, as long as tables are left.
    Signal<> loadProgress;
    /// Once, on the frame after the last table.
    Signal<> loadComplete;
    /// There is no such file, or it is damaged: no table was touched.
    Signal<> loadFail;

    u32 tableCount() const { return static_cast<u32>(resourceNeeds().gameTables.size()); }
    /// Tables taken so far, filled or skipped.
    u32 curCount() const { return m_taken; }

private:
    void expand();
    bool takeNext();
    void fill(const GameTableEntry& table);
    std::optional<i64> readNumber(std::size_t bytes);

    CUrlLoader m_loader;
    std::string m_records;
    std::size_t m_position = 0;
    u32 m_taken = 0;
    Subscriptions m_subscriptions;
};

}  // namespace kv
