#pragma once

#include <map>

#include "resources/load/SingleFileLoader.h"
#include "resources/update/DeleteResProxy.h"
#include "resources/update/ExpendResPackProxy.h"
#include "resources/update/PackRecords.h"

namespace kv {

/// Installs resource packs of the present quality, one after the other: what an update replaces is deleted,
/// the pack is downloaded, unpacked, recorded, and its file removed.
///
/// A pack that fails is left out, and the next one follows. What was interrupted goes on where it was. The
/// bus carries a line of text about each step.
class ResPackLoadAndExpProxy {
public:
    using DamagedFiles = std::map<std::string, std::set<std::string>>;

    ResPackLoadAndExpProxy();

    /// Of packs that are only here to repair files, nothing but these files is written.
    void downloadPacks(std::vector<std::string> packs, DamagedFiles toRepair = {});
    void release();

    /// Bytes downloaded, over all packs.
    Signal<i64> PROGRESS;
    /// Packs that are through, with a fraction for the present one.
    Signal<f64> EXPEND_PROGRESS;
    /// The last pack is through, whether it worked or not.
    Signal<> COMPLETE;

    /// The packs that could not be installed.
    const std::vector<std::string>& failedPacks() const { return m_failed; }

    /// "2.50M" or "4K".
    static std::string sizeText(i64 bytes);

private:
    const std::string& pack() const { return m_packs[m_index]; }
    SingleFileLoader& loader();

    void next();
    void download();
    void showDownload(i64 loaded);
    void expend(i64 length);
    void showExpansion(f64 part);
    void onDamaged();
    void record();
    void fail();
    void endPack();

    PackRecords m_records;
    std::vector<std::string> m_packs, m_failed;
    DamagedFiles m_toRepair;
    std::size_t m_index = 0;
    i64 m_curLoadedByte = 0;  ///< of the packs before the present one
    bool m_isSecondTry = false;
    i32 m_silentPacks = 0;  ///< in a row, of which the server didn't send a byte

    DeleteResProxy m_delete;
    SingleFileLoader m_installLoader, m_updateLoader;
    ExpendResPackProxy m_expend;
    Subscription m_next;
    Subscriptions m_subscriptions;
};

}  // namespace kv
