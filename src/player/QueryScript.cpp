#include "player/QueryScript.h"

#include <cctype>
#include <fmt/format.h>
#include <random>

#include "core/GameDefine.h"
#include "platform/base/Turn.h"
#include "platform/motion/Clock.h"
#include "resources/load/CUrlLoader.h"

namespace kv {
namespace {

/// Everything but letters, digits and "-._~" as %XX, so that it can't be anything but a value.
std::string encoded(const std::string& value) {
    std::string all;
    for (const char c : value) {
        const bool isPlain =
            std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '.' || c == '_' || c == '~';
        all += isPlain ? std::string(1, c) : fmt::format("%{:02X}", static_cast<u8>(c));
    }
    return all;
}

struct Query : Subscription::Life {
    CUrlLoader loader;
    Subscriptions listening;
};

}  // namespace

std::string noCache() {
    static std::mt19937 random{std::random_device()()};
    return fmt::format("noCache={}", std::uniform_real_distribution<f64>()(random));
}

Subscription queryScript(const std::string& script, const FetchRequest::Fields& fields,
                         std::function<void(const std::optional<std::string>& answer)> done) {
    std::string question = GameDefine::queryUrl + script + "?";
    for (const auto& [name, value] : fields)
        question += name + "=" + encoded(value) + "&";
    // The gate server says where the scripts are: it may only name a place on the web.
    const auto address = webAddress(question + noCache());
    if (!address) return clock().after(0, [done = std::move(done)] { done({}); });

    auto query = std::make_shared<Query>();
    const auto finish = [done = std::move(done), place = std::weak_ptr(query)](bool isAnswered) {
        const auto ended = place.lock();
        keepForThisTurn(ended);  // it is telling us so
        ended->alive = false;
        done(isAnswered ? std::optional(ended->loader.takeData()) : std::nullopt);
    };
    query->listening += query->loader.complete.listen([finish] { finish(true); });
    query->listening += query->loader.LOAD_ERROR.listen([finish] { finish(false); });
    query->loader.load({.address = *address, .longest = LONGEST_ANSWER});
    return Subscription(std::move(query));
}

}  // namespace kv
