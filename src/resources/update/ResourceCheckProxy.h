#pragma once

#include <memory>

#include "resources/load/XmlFile.h"
#include "resources/update/DownloadType.h"
#include "resources/update/ResPackLoadAndExpProxy.h"

namespace kv {

/// Finds out what has to be downloaded before the game can use its resources in the quality in force:
/// nothing, the packs of a first installation, or those of the updates since and of files that are damaged.
/// Then does it, when its owner says so.
///
///     m_check.isLoadExtend = ...;        // if it is known already
///     m_check.initLoad();                // COMPLETE(true): go on. INIT_COMPLETE: look at the sizes, ask the
///     m_check.beginLoad();               // player, and begin. Then PROGRESS and COMPLETE(false).
///
/// One object does this once. It may be released or destroyed inside any of its signals.
class ResourceCheckProxy {
public:
    void initLoad();
    void beginLoad();
    void release();

    /// Shall the packs of the extension come too? Counts at both calls and at the end.
    bool isLoadExtend = false;

    /// There is something to download.
    Signal<> INIT_COMPLETE;
    Signal<> LOAD_BEGIN;
    /// In percent, download and unpacking together.
    Signal<f64> PROGRESS;
    /// True when there was nothing to download. Look at `hasFailed`.
    Signal<bool> COMPLETE;

    // From INIT_COMPLETE on.
    const std::string& downloadType() const { return m_downloadType; }  ///< DownloadType::INIT or UPDATE
    i64 initPackSize() const { return m_initSize; }
    i64 extendPackSize() const { return m_extendSize; }

    /// From COMPLETE on: the server could not be asked, or a pack could not be installed. What is missing
    /// will be noticed again at the next check.
    bool hasFailed() const { return !m_hasLists || !m_failed.empty(); }

private:
    using DamagedFiles = ResPackLoadAndExpProxy::DamagedFiles;

    void loadList(const std::string& address, void (*take)(pugi::xml_node),
                  void (ResourceCheckProxy::*next)());
    void loadSizes();
    void findDamage();
    void decide(const DamagedFiles& damaged);
    void addRepairs(const DamagedFiles& damaged);
    void measure();
    void showProgress();
    void end(bool hadNothingToDo);
    std::string completedVersion() const;

    std::string m_downloadType;
    std::vector<std::string> m_packs, m_extendPacks, m_newVersions, m_failed;
    DamagedFiles m_toRepair;
    i64 m_initSize = 0, m_extendSize = 0, m_loadedSize = 0;
    std::size_t m_totalCount = 0;
    f64 m_expanded = 0;  ///< the part of the packs that is unpacked
    bool m_hasLists = true;

    XmlFile m_config;
    std::unique_ptr<ResPackLoadAndExpProxy> m_install;
    Subscription m_besides;  ///< work on the disk
    Subscriptions m_subscriptions;
};

}  // namespace kv
