/*
 * Runs the practice server as a console program: it reads the options, loads texts and game tables
 * if a package is given, opens the server and prints its ports. After that one loop on the main
 * thread moves the clock and ends turns until a signal sets the shared flag. The exit code is 2
 * for bad options, 1 when a port is missing and 0 after an interruption.
 */
#include <atomic>
#include <charconv>
#include <chrono>
#include <csignal>
#include <fmt/format.h>
#include <string_view>
#include <thread>

#include "app/tables/GameTables.h"
#include "core/Language.h"
#include "platform/base/Turn.h"
#include "platform/io/Files.h"
#include "practice/PracticeServer.h"

namespace kv {

namespace {

constexpr const char* USAGE =
    R"(korvenhale-practice [--login PORT] [--gate PORT] [--chat PORT] [--http PORT] [--plain]
                    [--package FOLDER] [--resources FOLDER [--old-resources]] [--language NAME]
                    [--delay MILLISECONDS] [--refuse-version]
Plays the game's servers on this machine until it is interrupted. A port that is not given is any free one.
--package: the game's application package, for prices, levels, rewards and battles. --plain turns the cipher off.
--language: zh_CN, or a folder of assets/texts, such as vi_VN.
--delay: everything takes so many milliseconds each way, a third more or less.
Who installs the old resources gets an update from a server without this option.
--refuse-version turns every client away as too old. Some regions of the server list refuse everybody, each for another
reason. An account name that begins with "rich" gets a commander who has come far, and the game's debug console (keypad
plus): levelup, power NUMBER, vip POINTS, charge DIAMONDS, item ID, tip ID, battle MAP, lost.
)";

// Written by the signal handler and read by the loop in run, which is why it is atomic.
std::atomic<bool> isInterrupted = false;

// Gives false for an unknown word, a missing value or a bad number; what was read before that
// stays in the options.
bool readOptions(std::span<char*> words, PracticeServer::Options& options) {
    // Read into a variable of its own, since both the delay and the jitter are set from it at the
    // end.
    u16 delay = 0;
    const std::map<std::string_view, u16*> numbers{{"--login", &options.loginPort},
                                                   {"--gate", &options.gatePort},
                                                   {"--chat", &options.chatPort},
                                                   {"--http", &options.httpPort},
                                                   {"--delay", &delay}};
    const std::map<std::string_view, std::string*> texts{{"--package", &options.package},
                                                         {"--resources", &options.resources},
                                                         {"--language", &options.language}};
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string_view word = words[i];
        if (word == "--plain") {
            options.cipher = CryptFactory::CRYPT_NONE;
            continue;
        }
        if (word == "--refuse-version") {
            options.refusesVersion = true;
            continue;
        }
        if (word == "--old-resources") {
            options.hidesLastUpdate = true;
            continue;
        }
        const auto text = texts.find(word);
        // A text option that is the last word falls through to the numbers, isn't found there and
        // is refused. Otherwise the next word is taken as it is, even if it looks like an option.
        if (text != texts.end() && i + 1 < words.size()) {
            *text->second = words[++i];
            continue;
        }
        const auto number = numbers.find(word);
        // The step to the value happens only when the name is known.
        if (number == numbers.end() || ++i == words.size()) return false;
        const std::string_view value = words[i];
        const auto end = std::from_chars(value.begin(), value.end(), *number->second);
        // The whole word must be a number that fits 16 bits: 70000 fails by its range and 80x by
        // what is left over.
        if (end.ec != std::errc() || end.ptr != value.end()) return false;
    }
    options.delay = delay;
    // Whole milliseconds: a delay of 100 gives a jitter of 33.
    options.jitter = delay / 3;
    return true;
}

/// Names of rooms, titles of letters and the like come out of the game's own texts and tables.
void speakAsPlayersDo(const std::string& package, const std::string& language) {
    // The texts are Chinese without a catalogue, so there is nothing to read. For other languages
    // a missing catalogue is reported but doesn't stop the start.
    if (language == LOCALE_DEF::ZH_CN) return;
    for (const auto& lost : Language::readCatalogues(package + "/res/" + language))
        fmt::print(stderr, "no catalogue {} of {}\n", lost, language);
}

int run(std::span<char*> words) {
    PracticeServer::Options options;
    if (!readOptions(words, options)) {
        fmt::print(stderr, "{}", USAGE);
        return 2;
    }
    // Texts and tables are read before the server is made, so that it finds them from its first
    // moment. Without a package both are left out.
    if (!options.package.empty()) {
        speakAsPlayersDo(options.package, options.language);
        for (const std::string& path : readGameTables(options.package))
            fmt::print(stderr, "no game table {}\n", path);
    }
    PracticeServer server(options);
    // Asked of the server and not of the options, where a port that was not given has no number
    // yet.
    const u16 login = server.port(PracticeLink::Role::LOGIN), gate = server.port(PracticeLink::Role::GATE),
              chat = server.port(PracticeLink::Role::CHAT), http = server.http().port();
    if (!login || !gate || !chat || !http) return 1;
    fmt::print("login {}  gate {}  chat {}  {}\n", login, gate, chat, server.http().address("/"));
    // Output into a pipe or file is held back in a buffer, and the loop prints nothing more that
    // would push it out.
    std::fflush(stdout);

    // The handler does no more than set the flag, as little else is allowed inside a signal
    // handler.
    for (int signal : {SIGINT, SIGTERM})
        std::signal(signal, [](int) { isInterrupted = true; });
    while (!isInterrupted) {
        // The clock moves first, so that what endTurn sets off sees the present time. The short
        // sleep keeps the loop from using up a processor core.
        clock().advanceToPresent();
        endTurn();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return 0;
}

}  // namespace
}  // namespace kv

// Leaves out the program's own name, which readOptions would refuse as an unknown word.
int main(int count, char** words) {
    return kv::run({words + 1, words + count});
}
