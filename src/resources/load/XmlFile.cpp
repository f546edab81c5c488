#include "resources/load/XmlFile.h"

#include "core/CXmlTool.h"

namespace kv {

namespace {
/// Milliseconds without a byte, in the first try. The file is small, and the player waits for it with nothing
/// else to do.
constexpr i64 PATIENCE = 4'000;
}  // namespace

void XmlFile::load(const std::string& address, std::function<void()> atEnd, unsigned wrappers) {
    release();
    m_subscriptions.endAll();
    m_subscriptions += m_loader.complete.listen([this, atEnd, wrappers] {
        read(wrappers);
        atEnd();
    });
    m_subscriptions += m_loader.LOAD_ERROR.listen(std::move(atEnd));
    m_loader.load({.address = address, .patience = PATIENCE});
}

void XmlFile::release() {
    m_loader.release();
    m_hasArrived = false;
    m_content = {};
    m_document.reset();
}

void XmlFile::read(unsigned wrappers) {
    const auto text = m_loader.takeData();
    m_hasArrived = true;
    m_result = m_document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (m_result) m_content = CXmlTool::cutRoot(m_document.document_element(), wrappers);
}

std::string XmlFile::error() const {
    return m_result ? "no settings in it" : m_result.description();
}

std::string settingOf(pugi::xml_node settings, const char* name) {
    return settings.child(name).text().get();
}

}  // namespace kv
