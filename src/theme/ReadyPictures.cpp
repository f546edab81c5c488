#include "theme/ReadyPictures.h"

#include "platform/io/Background.h"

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
        m_loading += loadTextureSoon(
            path, [this](std::shared_ptr<Texture> texture) { m_textures.push_back(std::move(texture)); });
}

}  // namespace kv
