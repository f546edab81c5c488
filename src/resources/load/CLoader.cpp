/*
 * Chains a download and a decoding: the bytes from `m_file` go to a parallel task, and its picture
 * is kept in `m_content` before `complete` is sent; either stage can end in `LOAD_ERROR`.
 */
#include "resources/load/CLoader.h"

#include "core/CLog.h"
#include "platform/io/Background.h"

namespace kv {

CLoader::CLoader() {
    m_subscriptions += m_file.complete.listen([this] { loadBytes(m_file.takeData()); });
    m_subscriptions += m_file.LOAD_ERROR.listen([this] { LOAD_ERROR.send(); });
}

void CLoader::load(const std::string& address) {
    // Drops the old picture and any decoding still running, so no late result is mixed with the
    // new load.
    release();
    m_file.load({.address = address});
}

void CLoader::loadBytes(std::string file) {
    auto content = std::make_shared<const std::string>(std::move(file));
    m_decoding = inParallel(
        [content = std::move(content), path = m_file.path()] { return Texture::decode(path, content); },
        [this](std::shared_ptr<Texture> picture) {
            if (!picture) {
                CLog::log("CLoader加载错误：   Path:" + m_file.path());
                return LOAD_ERROR.send();
            }
            m_content = std::move(picture);
            complete.send();
        });
}

void CLoader::release() {
    m_file.release();
    m_decoding.end();
    m_content.reset();
}

}  // namespace kv
