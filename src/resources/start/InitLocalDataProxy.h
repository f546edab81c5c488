#pragma once

#include <memory>

#include "resources/load/SingleFileLoader.h"
#include "resources/load/XmlFile.h"
#include "resources/tables/PreloadTempletFromDat.h"

namespace kv {

/// Brings the packed game tables and the translations up to date, and reads them. What is there and whole is
/// not downloaded again. The waiting overlay shows how far it is.
class InitLocalDataProxy {
public:
    InitLocalDataProxy();

    void init();
    void release();

    /// When the tables can't be had, the overlay says so, LOAD_SERVERCUB_FAIL is sent, and this never comes.
    Signal<> complete;

private:
    void readConfig();
    void stop();

    void onTablesLoaded();
    void expandTables();
    void repairTables();

    void checkCatalogues();
    void loadCatalogue();
    void loadNextCatalogue();
    void installCatalogues();

    XmlFile m_config;
    std::string m_moVersion, m_xmlPack;
    u32 m_stepCount = 0;

    SingleFileLoader m_tableLoader, m_catalogueLoader;
    std::vector<std::string> m_wanted;  ///< catalogues that are still to come, the next one first
    std::unique_ptr<PreloadTempletFromDat> m_tables;
    u32 m_tableRepairs = 0;
    Subscriptions m_subscriptions, m_tableSubscriptions;
};

}  // namespace kv
