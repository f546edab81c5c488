#pragma once

#include "resources/groups/ResourceDownloadModel.h"
#include "resources/groups/StorePackTool.h"
#include "resources/load/CUrlLoaderManager.h"

namespace kv {

/// The packs that a list of pack tables names: first their sizes, then their downloads, one after the other.
class ResourcePackerDownload {
public:
    /// Names of the tables.
    explicit ResourcePackerDownload(std::vector<std::string> tables) : m_tables(std::move(tables)) {}

    void calculateSize() { readTable(0); }
    void startLoad();
    /// The next start goes on with the same pack.
    void stopLoad();

    Signal<> SIZE_COMPLETE;
    Signal<> progress;
    /// A pack is there and unpacked.
    Signal<> LOAD_SINGLE_COMPLETE;
    Signal<> complete;

    i32 percent() const;
    u32 packerSize() const { return m_packerSize; }
    std::size_t packCount() const { return m_packs.size(); }
    i32 currentLoadIndex() const { return m_currentLoadIndex; }

private:
    void readTable(std::size_t index);
    void skipInstalled();
    void loadNext();

    std::vector<std::string> m_tables, m_packs;
    u32 m_packerSize = 0;
    i32 m_packPercent = 0;
    i32 m_currentLoadIndex = -1;
    StorePackTool m_store;
    Subscription m_reading;
    Subscriptions m_subscriptions;
};

/// The download of one resource group, as a screen drives it: wait for RESOURCE_DOWNLOAD_SIZE with the
/// group's id, then start.
struct ResourceItemDownloadManager {
    explicit ResourceItemDownloadManager(const ResourceDownloadTemplateStruct& group);

    void startLoad() { m_packs.startLoad(); }
    void stopLoad() { m_packs.stopLoad(); }

    Signal<> progress;
    Signal<> complete;

    i32 percent() const { return m_packs.percent(); }
    i32 templateId() const { return m_group.id; }
    u32 size() const { return m_packs.packerSize(); }

private:
    void markTable();

    ResourceDownloadTemplateStruct m_group;
    ResourcePackerDownload m_packs;
    Subscriptions m_subscriptions;
};

}  // namespace kv
