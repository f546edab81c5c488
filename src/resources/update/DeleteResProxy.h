#pragma once

#include "resources/load/XmlFile.h"

namespace kv {

/// Removes the files that an update names, some of them in each frame.
class DeleteResProxy {
public:
    /// `folder` ends with "/", and nothing outside it is touched. Without a list there is nothing to delete.
    void deleteByConfig(const std::string& address, const std::string& folder);
    void release();

    /// How much is done, in percent.
    Signal<f64> PROGRESS;
    Signal<> COMPLETE;

private:
    void begin(const std::string& folder);
    void deleteFiles(std::vector<std::string> places);

    XmlFile m_config;
    Subscription m_work;
};

}  // namespace kv
