#pragma once

#include <functional>
#include <map>

#include "platform/base/Subscription.h"
#include "platform/display/Node.h"

namespace kv {

struct DialogTemplet;

/// Puts the battle's dialogs of one kind onto a layer of the map, and takes them away again, each in its
/// time.
class MapDialogs {
public:
    /// What to show; null when it can't be shown.
    using Make = std::function<std::shared_ptr<Node>(const DialogTemplet&)>;

    /// The layer has to outlive this.
    MapDialogs(Node& layer, i32 dialogType, Make make);

private:
    const DialogTemplet* find(u32 dialogId) const;
    /// At once for 0 seconds.
    void later(i64 seconds, std::function<void()> call);
    void show(const DialogTemplet& dialog);
    void remove(u32 dialogId);

    Node& m_layer;
    const i32 m_type;
    const Make m_make;
    std::map<u32, std::shared_ptr<Node>> m_shown;
    Subscriptions m_subscriptions;
};

}  // namespace kv
