#pragma once

#include "core/Dispatcher.h"

namespace kv {

/// Holds a part of the game's state and tells its listeners when it changes. There is one of each model:
///
///     struct GameEvent {
///         static constexpr Message<> PAIR_CHANGE{"pairChange"};
///     };
///
///     class GameModel : public ModelBase {
///     public:
///         static GameModel& getInstance();
///         ...
///     private:
///         GameModel() = default;
///     };
///
///     m_subscriptions += GameModel::getInstance().getMessage(GameEvent::PAIR_CHANGE, [this] { refresh(); });
class ModelBase : private Dispatcher {
public:
    ModelBase(const ModelBase&) = delete;
    ModelBase& operator=(const ModelBase&) = delete;

    using Dispatcher::getMessage;

protected:
    ModelBase() = default;
    ~ModelBase() = default;

    template <class Payload, class... Content>
    void dispatchMsg(const Message<Payload>& message, const Content&... content) {
        sendMessage(message, content...);
    }
};

}  // namespace kv
