/*
 * Starts a reader for each table without waiting for the one before, and passes the rows on when a
 * file arrives. Each reader turns the outcome of its XmlFile into loadComplete or loadFail.
 */
#include "resources/tables/PreloadTempletFromXml.h"

#include "core/CLog.h"
#include "resources/ResourceNeeds.h"

namespace kv {
namespace {

void logError(const std::string& what) {
    CLog::log("解析XML文件出错。\n" + what, "XmlTemplateReader");
}

}  // namespace

void XmlTemplateReader::load() {
    m_errors = m_file.ioError().listen([this](const std::string&) { logError(m_path); });
    m_file.load(m_path, [this] { end(); });
}

void XmlTemplateReader::end() {
    if (m_file.content()) return loadComplete.send();
    if (m_file.hasArrived()) logError(m_file.error());
    loadFail.send();
}

void PreloadTempletFromXml::loadAll() {
    for (const auto& table : resourceNeeds().gameTables) {
        // The callbacks keep a reference to the reader; it stays valid while the vector grows,
        // because the vector holds only pointers.
        auto& reader = *m_readers.emplace_back(std::make_unique<XmlTemplateReader>(table.file));
        m_subscriptions += reader.loadComplete.listen([this, &reader, &table] {
            table.init(reader.getXml());
            reader.disposeXml();
            loadSingleComplete.send();
        });
        m_subscriptions += reader.loadFail.listen([this] { loadFail.send(); });
        reader.load();
    }
}

}  // namespace kv
