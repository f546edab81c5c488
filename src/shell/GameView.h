#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/CommonBoxes.h"
#include "core/GameState.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "shell/GameUILayer.h"
#include "shell/TipLayer.h"
#include "theme/ReadyPictures.h"

namespace kv {

/// The screen of a game state.
struct GameScreen {
    GameState state;
    std::string className;
    std::function<std::shared_ptr<Node>()> make;
    /// What takes long to decode: it is done before the screen is made.
    std::vector<std::string> largePictures = {};
};

/// The root of all that the game shows once it has started: the screen of the present game state, above it
/// the windows, the tips, and the common boxes.
///
/// Everybody changes the screen with CHANGE_GAME_STATE, and opens the windows here that have a message of
/// their own. A screen is made anew each time that its state is entered, and released when it is left.
class GameView : public Node {
public:
    GameView(std::vector<GameScreen> screens, const std::vector<GameWindow>& windows);

    /// The present screen; none before the first one.
    static std::shared_ptr<Node> getGameStateObj() { return m_curGameStateObj.lock(); }
    /// To the screen of a state. The dialogs of the last one have no business there.
    static void goTo(GameState state);
    /// Back to where the player came from: the hall of the PvP rooms, or home.
    static void changeToMainState(i32 roomType);
    /// Hears a notice that leads to another screen. Who is still on the way into the world can't follow it:
    /// neither the character nor what all battles show is there. The server calls again once he is home.
    template <IsNetMessage M>
    static Subscription onCall(void (*follow)(const M&)) {
        return NetMsg::on<M>([follow](const M& notice) {
            if (isInWorld()) follow(notice);
        });
    }

    void release() override;

private:
    static bool isInWorld();
    void setGameState(GameState state);
    void showScreen(const GameScreen& screen);
    void readyWhatFollows();
    std::vector<std::string> picturesOfWhatFollows() const;
    void takeFocus();
    void tellTutorial();

    void listenToStates();
    void listenToOffers();
    void listenToEntrances();

    void onDisconnected(const std::string& text);
    void showDirectTip(u32 guideId);
    void closeDirectTip();

    static inline std::weak_ptr<Node> m_curGameStateObj;

    std::vector<GameScreen> m_screens;
    std::shared_ptr<Node> m_screen;
    bool m_isChanging = false;
    bool m_hasLostLink = false;  ///< only the login may follow, whatever the last session still wants
    std::optional<GameState> m_nextState;  ///< asked for while another screen was being made
    Subscription m_tidying;

    ReadyPictures m_nextPictures;
    std::shared_ptr<GameUILayer> m_viewGameUI;
    std::shared_ptr<TipLayer> m_tipLayer;
    std::optional<CommonBoxes> m_boxes;
    std::shared_ptr<CModalWindow> m_viewDirectTip;
    Subscription m_directTip;
    Subscriptions m_bus;
};

}  // namespace kv
