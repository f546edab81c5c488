#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/base/Subscription.h"
#include "platform/display/Uploads.h"
#include "platform/motion/Animation.h"

namespace kv {

/// What a file below the picture folders shows. Neither when it is missing or damaged.
struct Showable {
    std::shared_ptr<const Animation> animation;
    std::shared_ptr<Texture> picture;

    explicit operator bool() const { return animation || picture; }
};

/// Reads and decodes a file beside the game, once however many ask for it: a large one would hold a frame up.
/// `done` gets it in a later turn, or inside this call when somebody holds it already or there is no file.
Subscription loadSoon(const std::string& path, std::function<void(const Showable&)> done);

/// The large files of the screens that may come next. They are decoded before such a screen is made, which
/// then opens within a frame.
class ReadyPictures {
public:
    /// Exactly these are ready from now on.
    void load(const std::vector<std::string>& paths);
    /// Is nothing on its way any more?
    bool isReady() const;
    /// While this lies on a stage, it brings them to the graphics card too.
    const std::shared_ptr<Uploads>& uploads() const { return m_uploads; }

private:
    struct File {
        Showable content;
        bool isThere = false;
        Subscription loading;
    };
    std::map<std::string, std::shared_ptr<File>> m_files;
    std::shared_ptr<Uploads> m_uploads = std::make_shared<Uploads>();
};

}  // namespace kv
