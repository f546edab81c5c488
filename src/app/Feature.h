#pragma once

#include "player/CharModel.h"
#include "shell/GameView.h"
#include "shell/session/GateManager.h"

namespace kv {

/// For a window that covers the whole screen: what lies beneath it isn't drawn.
inline constexpr bool FILLS_SCREEN = true;

/// What one feature brings into the game. Its file in `features/` fills this in when the game starts.
class Feature {
public:
    /// A window that anybody can open by its id. Its constructor takes what the id says.
    template <class View, class Data>
    void window(const WindowOf<Data>& id, bool fillsScreen = false) {
        windows.push_back({id, windowType<View>(id), fillsScreen});
    }
    /// The screen of a game state. `View::largePictures()`, if there is such a thing, lists what takes long
    /// to decode: it is ready before the screen is made.
    template <class View>
    void screen(GameState state) {
        screens.push_back({state, classNameOf(typeid(View)), [] { return std::make_shared<View>(); }});
        if constexpr (requires { View::largePictures(); })
            screens.back().largePictures = View::largePictures();
    }

    /// Takes the feature's notices into its models. One is made for each session on the gate server.
    template <class Manager>
    void manager() {
        managers.push_back([] { return std::make_shared<Manager>(); });
    }
    /// Runs when the connection to the character's server is lost: what the next login tells anew.
    void onReset(std::function<void()> forget) { resets.push_back(std::move(forget)); }
    /// Runs when another character comes than the last one. The same one finds all of it again.
    void onAnotherCharacter(std::function<void()> forget) {
        keep(CharModel::getInstance().getMessage(CharEvent::ANOTHER_CHARACTER, std::move(forget)));
    }
    /// Lasts as long as the game.
    void keep(Subscription subscription) { subscriptions += std::move(subscription); }

    std::vector<GameWindow> windows;
    std::vector<GameScreen> screens;
    SessionManagers managers;
    std::vector<std::function<void()>> resets;
    Subscriptions subscriptions;
};

/// All that the features have of one kind, in their order.
template <class Item>
std::vector<Item> allOf(const std::vector<Feature>& features, std::vector<Item> Feature::*kind) {
    std::vector<Item> all;
    for (const Feature& feature : features)
        all.insert(all.end(), (feature.*kind).begin(), (feature.*kind).end());
    return all;
}

}  // namespace kv
