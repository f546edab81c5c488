#include "resources/tables/PreloadTempletFromXml.h"

#include "core/CLog.h"
#include "core/CXmlTool.h"

namespace kv {
namespace {

void logError(const std::string& what) {
    CLog::log("解析XML文件出错。\n" + what, "XmlTemplateReader");
}

}  // namespace

void XmlTemplateReader::load() {
    m_subscriptions += m_loader.complete.listen([this] { parse(); });
    m_subscriptions += m_loader.ioError.listen([this](const std::string&) { logError(m_path); });
    m_subscriptions += m_loader.LOAD_ERROR.listen([this] { loadFail.send(); });
    m_loader.load({.address = m_path});
}

void XmlTemplateReader::parse() {
    const auto& text = m_loader.data();
    const auto result =
        m_document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) logError(result.description());
    m_table = CXmlTool::cutRoot(m_document.document_element());
    if (result && m_table)
        loadComplete.send();
    else
        loadFail.send();
}

void XmlTemplateReader::disposeXml() {
    m_table = {};
    m_document.reset();
}

void PreloadTempletFromXml::loadAll() {
    for (const auto& table : INIT_TEMPLATE_HANDLE_LIST) {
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
