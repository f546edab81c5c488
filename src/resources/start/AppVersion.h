#pragma once

#include "resources/load/XmlFile.h"

namespace kv {

/// What came of the version check.
struct AppVersionCheckStruct {
    bool needUpdate = false;
    std::string apkUrl;
};

/// What the update window shows, and the address that it opens.
struct AppUpdateStruct {
    std::string m_tip;
    std::string m_apkUrl;
};

/// Asks the configuration server whether a newer version of the application is out, and sends
/// APP_VERSION_CHECK_COMPLETE. Whatever goes wrong on the server's side counts as "no".
class AppVersion {
public:
    void checkVersion() { loadLocalConfig(); }
    void release() { m_file.release(); }

    /// Compares up to three numbers with points between, from the left.
    static bool isNewer(const std::string& version, const std::string& than);

private:
    void loadLocalConfig();
    void loadServerAPPVersion(const std::string& folder);
    void readVersion(const std::string& address);

    XmlFile m_file;
};

}  // namespace kv
