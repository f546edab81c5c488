#pragma once

#include <memory>

#include "platform/display/Texture.h"
#include "resources/load/CUrlLoader.h"

namespace kv {

/// Fetches a picture and decodes it beside the game. What it fetches, it tries three times, like CUrlLoader.
class CLoader {
public:
    CLoader();

    void load(const std::string& address);
    /// Decodes the bytes of a picture file.
    void loadBytes(std::string file);
    /// Stops, or lets go of the picture.
    void release();

    Signal<> complete;
    /// It can't be had, or is no picture.
    Signal<> LOAD_ERROR;

    const std::shared_ptr<Texture>& content() const { return m_content; }

private:
    CUrlLoader m_file;
    std::shared_ptr<Texture> m_content;
    Subscription m_decoding;
    Subscriptions m_subscriptions;
};

}  // namespace kv
