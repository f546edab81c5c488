#include "theme/ReadyPictures.h"

#include "platform/io/Background.h"
#include "platform/motion/Animation.h"

namespace kv {

Subscription loadTextureSoon(const std::string& path, std::function<void(std::shared_ptr<Texture>)> done) {
    return inBackground([file = readPictureFile(path)] { return file ? decodePicture(*file) : Pixels{}; },
                        [path, done = std::move(done)](Pixels pixels) {
                            // Somebody may have been in a hurry.
                            const auto known = findTexture(path);
                            done(known ? known : enterTexture(path, std::move(pixels)));
                        });
}

void ReadyPictures::load(const std::vector<std::string>& paths) {
    for (const std::string& path : paths)
        if (path.ends_with(".anim"))  // these are read in the game's own time, after the pictures before them
            m_loading += inBackground([] { return 0; },
                                      [this, path](int) { m_ready.push_back(Animation::load(path)); });
        else
            m_loading += loadTextureSoon(
                path, [this](std::shared_ptr<Texture> texture) { m_ready.push_back(std::move(texture)); });
}

}  // namespace kv
