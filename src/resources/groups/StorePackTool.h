#pragma once

#include <memory>

#include "platform/base/Signal.h"
#include "resources/update/ResExchangeTool.h"

namespace kv {

/// Unpacks a downloaded pack of a resource group into the local resource folder, and removes it. The bus
/// carries how far it is.
class StorePackTool {
public:
    void storePack(const std::string& pack);

    Signal<> storeComplete;
    /// It was damaged, or the disk refused: it has to be downloaded again.
    Signal<> storeFail;

private:
    bool storeNext();
    void waitForDisk();
    void check(const FileResult& written, const std::string& path);
    void end();

    std::string m_pack;
    std::unique_ptr<PackReader> m_reader;
    bool m_hasFailed = false;
    Subscription m_work;
};

}  // namespace kv
