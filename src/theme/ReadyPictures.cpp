/*
 * Loads pictures and animations ahead of their use. A request is answered at once from what is
 * already held; otherwise it joins the load under way for its path, or starts one that reads and
 * decodes in parallel. When that ends, the result is entered under its path and sent to everyone
 * who waits. ReadyPictures holds the results for a list of paths and passes their textures on to
 * be uploaded.
 */
#include "theme/ReadyPictures.h"

#include <algorithm>

#include "core/GlobalData.h"
#include "platform/base/Signal.h"
#include "platform/io/Background.h"
#include "platform/io/Files.h"

namespace kv {
namespace {

/// Runs beside the game.
Showable decode(const std::string& file) {
    auto bytes = readFile(file);
    if (!bytes) return {};
    if (Animation::isOne(*bytes)) return {Animation::read(*bytes), nullptr};
    return {nullptr, Texture::decode(file, std::make_shared<const std::string>(std::move(*bytes)))};
}

Showable known(const std::string& path) {
    if (auto animation = Animation::known(path)) return {std::move(animation), nullptr};
    return {nullptr, findTexture(path)};
}

// Looks again because the path may have been entered while this was decoding. Then the earlier one
// wins and the new copy is dropped, so all share one.
Showable enter(const std::string& path, Showable decoded) {
    if (auto held = known(path)) return held;  // somebody was in a hurry
    if (decoded.picture) enterTexture(path, decoded.picture);
    if (decoded.animation) Animation::enter(path, decoded.animation);
    return decoded;
}

struct Load {
    Signal<const Showable&> done;
    Subscription decoding;
};
std::map<std::string, Load>& loads() {
    static std::map<std::string, Load> underWay;
    return underWay;
}

}  // namespace

Subscription loadSoon(const std::string& path, std::function<void(const Showable&)> done) {
    const Showable held = known(path);
    // The search for a file is skipped when the content is held. Both that case and a missing file
    // leave `file` empty, and `done` is called right here.
    const auto file = held ? std::nullopt : findPictureFile(path);
    if (!file) {
        done(held);
        return {};
    }
    Load& load = loads()[path];
    auto waiting = load.done.listen(std::move(done));
    // Whoever asks second for a path finds the decoding active and only listens.
    if (!load.decoding.isActive())
        load.decoding = inParallel([file = *file] { return decode(file); },
                                   [path](Showable decoded) {
                                       // The entry leaves the map before anyone is told: a
                                       // listener that asks for the same path again must not join
                                       // a load that has ended. The extracted node keeps the
                                       // signal alive while it sends.
                                       const auto ended = loads().extract(path);
                                       ended.mapped().done.send(enter(path, std::move(decoded)));
                                   });
    return waiting;
}

void ReadyPictures::load(const std::vector<std::string>& paths) {
    // What is not asked for again stays in `before` and is released when this call returns.
    const auto before = std::exchange(m_files, {});
    for (const std::string& path : paths) {
        const auto known = before.find(path);
        auto& file = m_files[path] = known == before.end() ? std::make_shared<File>() : known->second;
        if (known != before.end()) continue;
        // The reference stays good because the File keeps its address when its pointer moves to
        // the new map, and it owns the subscription that leads here.
        file->loading = loadSoon(path, [this, &file = *file](const Showable& content) {
            file.content = content;
            file.isThere = true;
            m_uploads->add(content.animation ? content.animation->sheet : content.picture, Define::scale);
        });
    }
}

// A missing or damaged file counts as there, so it can't hold a screen back. With no files at all
// this is true.
bool ReadyPictures::isReady() const {
    return std::ranges::all_of(m_files, [](const auto& file) { return file.second->isThere; });
}

}  // namespace kv
