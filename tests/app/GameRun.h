#pragma once

#include <chrono>
#include <filesystem>
#include <future>
#include <gtest/gtest.h>
#include <thread>

#include "app/Korvenhale.h"
#include "core/GUITools.h"
#include "net/Waiting.h"
#include "platform/io/Background.h"
#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "player/CharModel.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Commander.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/LoginMessages.h"
#include "shell/GameTool.h"
#include "support/Drive.h"
#include "theme/Fields.h"

namespace kv {

inline bool isOpen(AnyWindow id) {
    return CWindowManager::getInstance().isWindowOpened(id);
}

/// The whole game against the practice server, both in this process, over real sockets. Time passes only in
/// the calls of `Drive` and while `until` waits.
class GameRun : public Drive {
public:
    struct Options {
        bool isDevelopment = true;
        std::string language = "zh_CN";
        int width = 1920, height = 1080;
        bool guidesBeginners = false;   ///< see PracticeServer::Options: the tutorial takes them by the hand
        bool remindsOfFavours = false;  ///< see PracticeServer::Options: a window comes up by itself
    };

    GameRun() : GameRun(Options()) {}
    explicit GameRun(const Options& options)
        : Drive(options.width, options.height),
          server({.language = options.language,
                  .resources = KV_SOURCE_DIR "/build/server",
                  .package = KV_SOURCE_DIR "/build/app",
                  .guidesBeginners = options.guidesBeginners,
                  .remindsOfFavours = options.remindsOfFavours}),
          m_isAtRealPace(!options.isDevelopment) {
        DeviceFacts& facts = device().facts;
        facts.isDevelopment = options.isDevelopment;
        facts.packageFolder = packageFor(server.http().address("/"));
    }
    ~GameRun() { quit(); }

    void start() {
        game = std::make_shared<Korvenhale>();
        stage()->add(game);
    }
    void quit() {
        if (game) GameTool::clearModelAndDisconnect();  // as little as a new process would know
        GUITools::releaseChild(std::exchange(game, nullptr));
        turn();
    }

    /// Lets the game run until something is so. False when that takes for ever.
    [[nodiscard]] bool until(const std::function<bool()>& condition) {
        using namespace std::chrono;
        auto last = steady_clock::now();
        const auto deadline = last + 4min;  // the machine may be busy
        while (!condition()) {
            if (last > deadline) return false;
            std::this_thread::sleep_for(200us);
            const auto passed = duration_cast<milliseconds>(steady_clock::now() - last);
            last += passed;
            // Other threads don't get faster with the clock. What a machine is too slow for isn't made up.
            const bool isAtRealPace = m_isAtRealPace || (background::hasThreads && isBackgroundBusy());
            step(isAtRealPace ? std::min<i64>(passed.count(), 48) : 16);
        }
        return true;
    }
    [[nodiscard]] bool untilShown(std::string_view control) {
        return until([&] { return shows(control); });
    }
    [[nodiscard]] bool untilState(GameState state) {
        return until([=] { return GameViewData::getGameState() == state; });
    }
    /// Until the server has answered all that was asked.
    void settle() {
        bool isAnswered = false;
        const auto waiting = NetMsg::after<NotifyPingGateSvr>([&] { isAnswered = true; });
        NetMsg::send(RequestPing());
        EXPECT_TRUE(until([&] { return isAnswered; }));
    }
    /// The login screen is there, with all that it loads.
    [[nodiscard]] bool untilLogin() {
        return untilState(GameState::LOGIN) && until([&] { return !shows("WaittingFrame"); });
    }
    /// Through login and the choice of a commander to the home screen.
    void goHome(const std::string& name = "铁甲先锋") {
        start();
        ASSERT_TRUE(untilLogin());
        tap("btnGuestLogin");
        tap("btnConfirm");
        ASSERT_TRUE(untilState(GameState::CREATE_CHAR));
        tap("txtCharName");
        type(name);
        tap("btnCreateChar");
        ASSERT_TRUE(untilState(GameState::MAIN));
    }
    /// Logs in, with a commander who exists already, and goes home. "rich" has come far.
    [[nodiscard]] bool goHomeAs(const std::string& account) {
        PracticePlayer& player = server.addPlayer(account, "123456");
        player.part<Commander>().create(player, SEX_TYPE::SEX_MAN, "铁甲先锋");
        if (!game) start();
        return untilLogin() && enterAs(account);
    }
    /// The same for an account that exists, from the login screen.
    [[nodiscard]] bool enterAs(const std::string& account) {
        for (const auto& [field, text] : {std::pair("txtAccount", account), {"txtPassword", "123456"}}) {
            find<InputField>(field)->setText("");
            tap(field);
            type(text);
        }
        tap("btnEnterGame");
        if (!untilState(GameState::CHAR_LIST)) return false;
        tap("btnLogin");
        return untilState(GameState::MAIN);
    }
    /// The line of whoever plays breaks, and leads back to the login.
    void loseLink() {
        server.findPlayer(CharModel::getInstance().charOid)->gate.lock()->close();
        ASSERT_TRUE(untilShown("txtContent"));
        tap("btnConfirm");
        ASSERT_TRUE(untilLogin());
    }
    /// So much the player has paid until now.
    void setVipPoints(PracticePlayer& player, u32 points) {
        player.part<Commander>().character.vipPoints = points;
        player.tell(NotifyVipChange{.m_nPoints = points});
        ASSERT_TRUE(until([=] { return CharModel::getInstance().vipPoint == points; }));
    }
    /// Leaves a picture in build/shots/ once everything has come to rest.
    void shoot(const std::string& name) {
        constexpr i64 UNTIL_ALL_HAS_COME = 200, UNTIL_IT_RESTS = 1000;
        step(UNTIL_ALL_HAS_COME);
        EXPECT_TRUE(until([] { return !isBackgroundBusy(); }));  // large pictures are decoded beside the game
        step(UNTIL_IT_RESTS);
        m_written.push_back(std::async(std::launch::async, write, picture(), name));
        lookAt(*stage(), name);
    }

    PracticeServer server;
    std::shared_ptr<Korvenhale> game;

private:
    /// Players' games download, and give up when nothing comes.
    bool m_isAtRealPace;
    std::vector<std::future<bool>> m_written;  ///< pictures; each waits at the end until it is

    /// The application package, but with the address of this server.
    static std::string packageFor(const std::string& configuration) {
        namespace fs = std::filesystem;
        const std::string original = KV_SOURCE_DIR "/build/app",
                          copy = device().facts.dataFolder + "/package";
        fs::remove_all(copy);  // of an earlier run
        fs::create_directories(copy + "/res");
        for (const char* shared : {"/cp.txt", "/res/zh_CN", "/res/vi_VN"})
            fs::create_symlink(original + shared, copy + shared);
        const std::string local = readFile(original + "/res/local.cub").value_or("");
        const auto address = local.find("http"), end = local.find('<', address);
        static_cast<void>(
            writeFile(copy + "/res/local.cub", local.substr(0, address) + configuration + local.substr(end)));
        return copy;
    }
};

}  // namespace kv
