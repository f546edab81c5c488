#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "net/crypt/CryptFactory.h"
#include "platform/io/TcpListener.h"
#include "practice/PracticeHttp.h"
#include "practice/PracticeLink.h"
#include "practice/PracticePlayer.h"
#include "protocol/LoginMessages.h"

namespace kv {

/// All the servers of the game at once, on this machine only: for trying the client out, and for its tests.
///
/// It works in the turns of the clock, like the game itself, and forgets everything when it ends. What it
/// answers is in answers/, a file for each feature; Answers.cpp lists them.
class PracticeServer {
public:
    /// A part of the world with its own players, which the client chooses from a list before it logs in.
    struct Region {
        u32 id;
        std::string name;
        bool isNew = false;
        std::optional<LoginFail> refusal = {};  ///< what everybody hears who wants in
    };
    /// Two to play in, and one for each reason to be refused.
    static std::vector<Region> practiceRegions();

    struct Options {
        // 0 is any free port.
        u16 loginPort = 0, gatePort = 0, chatPort = 0, httpPort = 0;
        i8 cipher = CryptFactory::CRYPT_BLOWFISH;

        // What the configuration tells the client.
        std::string language = "zh_CN";
        std::string newestVersion = "1.0.0";  ///< of the application
        std::string resources;                ///< the folder of resource packs
        std::string package;                  ///< the folder of the application package, which has the maps
        bool isTalkative = true;              ///< whom it plays chats without being asked
        bool guidesBeginners = true;          ///< else new commanders have been through the tutorial
        bool remindsOfFavours = true;         ///< whom it plays finds the most popular players at home
        bool hidesLastUpdate = false;         ///< of the resources: who installs now sees it come later

        std::vector<Region> regions = practiceRegions();

        // A line to far away: how many milliseconds everything takes each way, and by how much that varies.
        i64 delay = 0, jitter = 0;
        std::optional<u32> battleSeed;  ///< the same one makes every battle come out the same

        // What to refuse, to see how the client takes it.
        bool refusesVersion = false;
        std::optional<LoginFail> refusesLogin;
        // Messages, by their types, that make it hang up, or that it leaves without an answer.
        std::optional<u16> hangsUpAt, ignores;
        std::optional<u16> refuses;  ///< the same with a tip that says so
        bool refusesAll = false;     ///< but the time it still tells
    };

    PracticeServer() : PracticeServer(Options()) {}
    explicit PracticeServer(const Options& options);

    /// May be changed at any time; ports and cipher count for what comes later.
    Options& options() { return m_options; }
    /// 0 when the port could not be had.
    u16 port(PracticeLink::Role role) const { return m_listeners.at(role)->port(); }
    PracticeHttp& http() { return m_http; }

    /// What a feature keeps for all players together, made when it is first asked for with the server:
    ///     server.part<BattleHall>().start(...);
    template <class Part>
    Part& part() {
        auto& place = m_parts[typeid(Part)];
        if (!place) place = std::make_shared<Part>(*this);
        return *static_cast<Part*>(place.get());
    }

    PracticePlayer& addPlayer(const std::string& name, const std::string& password);
    PracticePlayer* findPlayer(const std::string& name) const;
    /// Null also for whom a computer plays.
    PracticePlayer* findPlayer(u32 accountId) const;
    /// Who the login server let in with this session.
    PracticePlayer* findPlayer(u32 accountId, u32 session) const;
    const std::vector<std::unique_ptr<PracticePlayer>>& players() const { return m_players; }

private:
    friend class PracticeLink;
    void forget(const PracticeLink& link);
    void accept(PracticeLink::Role role, std::unique_ptr<TcpSocket> socket);

    Options m_options;
    std::map<PracticeLink::Role, std::unique_ptr<TcpListener>> m_listeners;
    std::vector<std::unique_ptr<PracticePlayer>> m_players;
    std::vector<std::shared_ptr<PracticeLink>> m_links;
    std::map<std::type_index, std::shared_ptr<void>> m_parts;
    PracticeHttp m_http;  ///< the last one: at its end it still answers who waits, from all of the above
};

}  // namespace kv
