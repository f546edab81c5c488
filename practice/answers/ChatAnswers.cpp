/*
 * Carries chat lines between players and plays the townspeople who talk with them. Each line a
 * client writes is first signed with the speaker's own data and then goes by its channel to one
 * receiver, to a room or to everybody. Townspeople answer private and public lines after a delay,
 * and timers started in answerChat let them speak unasked. The player's chat link is held weakly,
 * so whoever has no open chat is passed over.
 */
#include <algorithm>
#include <random>

#include "core/Language.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Rooms.h"
#include "practice/answers/Townspeople.h"
#include "protocol/ChatMessages.h"
#include "protocol/ProgressCodes.h"

namespace kv {

namespace {

using namespace CHAT_CHANNEL;

constexpr const char* SMALL_TALK[] = {
    "谁有沙狐设计图？拿精密螺栓换！",
    "打了七次，终于三星了",
    "新手求带",
    "竞技场今天人真多",
    "鼹鼠的雷到底埋哪了……",
    "战队招人，每晚一起打英雄战役",
    "刚换了犀牛，门都不用找了",
    "体力又满了，你们呢？",
};
constexpr const char* ANSWERS[] = {
    "收到！",
    "晚上一起打？",
    "哈哈，说得对",
    "稍等，我先修坦克",
};

/// Whom the server plays, in the chat: now and then somebody says something, and who is asked answers.
class Chatterers {
public:
    explicit Chatterers(PracticeServer& server) : m_server(server) {}

    template <std::size_t SIZE>
    std::string pick(const char* const (&talks)[SIZE]) {
        // The length comes from the array's type, so either list can grow without a change here.
        return _(talks[m_random() % SIZE]);
    }
    // Needs at least one townsperson, as the remainder by zero is undefined. The reference points
    // into the shared list and holds only while that list stays unchanged.
    const Townsperson& anybody() {
        const auto& people = m_server.part<Townspeople>().people;
        return people[m_random() % people.size()];
    }
    const Townsperson* find(const std::string& name) const {
        const auto& people = m_server.part<Townspeople>().people;
        const auto person = std::ranges::find(people, name, &Townsperson::name);
        return person == people.end() ? nullptr : &*person;
    }

private:
    PracticeServer& m_server;
    // The fixed seed gives the same sequence of choices on every run of the server.
    std::minstd_rand m_random{1};
};

ChatMessage lineOf(const Townsperson& speaker, i32 channel, const std::string& text) {
    return {.m_contents = {.channel = channel,
                           .senderVipLvl = u8(speaker.vipLevel),
                           .sender = speaker.name,
                           .senderUuid = speaker.uuid,
                           .senderGid = {speaker.oid, 0},
                           .content = text}};
}

void tellEverybody(const PracticeServer& server, const ChatMessage& line) {
    // The speaker gets the line too if that chat is open. Locking keeps a link alive while it
    // sends.
    for (const auto& player : server.players())
        if (const auto listener = player->chat.lock()) listener->send(line);
}

void tellRoom(PracticeServer& server, const PracticePlayer& speaker, const ChatMessage& line) {
    Rooms& rooms = server.part<Rooms>();
    for (const auto& player : server.players())
        if (rooms.shareRoom(speaker.accountId, player->accountId))
            if (const auto listener = player->chat.lock()) listener->send(line);
}

/// To the receiver, and back to who wrote it.
void tellOne(PracticeLink& link, ChatMessage line) {
    const PracticeServer& server = link.server();
    const std::string& name = line.m_contents.receiver;
    Chatterers& town = link.server().part<Chatterers>();
    // Townspeople are looked up first, so one of them gets the line even if a player has the same
    // name.
    if (const Townsperson* person = town.find(name)) {
        link.send(line);
        ChatMessage answer = lineOf(*person, CHANNEL_PRIVATE, town.pick(ANSWERS));
        // The sender was set by signedBy, so the answer goes to the commander's real name.
        answer.m_contents.receiver = line.m_contents.sender;
        return link.after(1500, [&link, answer] { link.send(answer); });
    }
    const auto player = std::ranges::find_if(server.players(), [&](const auto& one) {
        return !one->chat.expired() && one->template part<Commander>().character.name == name;
    });
    // An empty name is refused whatever the search found, because it could match a player who has
    // no name yet.
    if (name.empty() || player == server.players().end())
        return link.send(ChatErrorInfo{.m_errNo = ENUM_CHAT_ERROR::ECE_PRIVATE_NO_PLAYER});
    link.send(line);
    const auto receiver = (*player)->chat.lock();
    // Whoever writes to himself sees the line once.
    if (receiver.get() != &link) receiver->send(line);
}

struct LastLine {
    // -1 means that nothing was said yet, as 0 could be a real time of the clock.
    i64 toWorld = -1;
};

/// A client can't speak for somebody else.
ChatMessage signedBy(PracticePlayer& speaker, ChatMessage line) {
    // Overwrites the four fields about the sender; channel, receiver and content stay as the
    // client wrote them.
    const Commander& commander = speaker.part<Commander>();
    line.m_contents.sender = commander.character.name;
    line.m_contents.senderUuid = commander.character.charUuid;
    line.m_contents.senderGid = {speaker.accountId, 0};
    line.m_contents.senderVipLvl = u8(commander.vipLevel());
    return line;
}

void onLine(PracticeLink& link, PracticePlayer& speaker, const ChatMessage& written) {
    // One second less than the client's count, so a line sent right at its end isn't refused.
    // After a line at 20'000, one at 28'999 is too early and one at 29'000 passes.
    constexpr i64 PAUSE = 9'000;  // the client counts ten whole seconds
    const ChatMessage line = signedBy(speaker, written);
    switch (line.m_contents.channel) {
        case CHANNEL_PRIVATE: return tellOne(link, line);
        case CHANNEL_ROOM: return tellRoom(link.server(), speaker, line);
        case CHANNEL_NORMAL: break;
        default: return;
    }
    i64& last = speaker.part<LastLine>().toWorld;
    if (last >= 0 && clock().now() - last < PAUSE)
        return link.send(ChatErrorInfo{.m_errNo = ENUM_CHAT_ERROR::ECE_NORMAL_CHANNEL_LIMIT});
    // Set only for a line that is let through: a refused one doesn't lengthen the wait. Private
    // and room lines never get here.
    last = clock().now();
    tellEverybody(link.server(), line);
    Chatterers& town = link.server().part<Chatterers>();
    const Townsperson& listener = town.anybody();
    // Speaker and words are chosen now and kept by value, since the locals are gone when the timer
    // fires.
    link.after(4000, [&link, answer = lineOf(listener, CHANNEL_NORMAL, town.pick(ANSWERS))] {
        tellEverybody(link.server(), answer);
    });
}

}  // namespace

void answerChat(PracticeLink& link, PracticePlayer& player) {
    constexpr i64 FIRST_WORDS = 3'000, SOMEBODY_TALKS = 40'000, SOMEBODY_ASKS = 75'000;
    link.send(ChatErrorInfo{.m_errNo = ENUM_CHAT_ERROR::ECE_AUTH_OK});
    link.on<ChatMessage>([&](const ChatMessage& line) { onLine(link, player, line); });

    // Unlike the answers to public lines, this goes to this link alone. The option is looked up
    // whenever a timer fires, not once at the login.
    const auto talk = [&link](i32 channel) {
        if (!link.server().options().isTalkative) return;
        Chatterers& town = link.server().part<Chatterers>();
        link.send(lineOf(town.anybody(), channel, town.pick(SMALL_TALK)));
    };
    // The timers copy talk, which itself ends with this function.
    link.after(FIRST_WORDS, [talk] { talk(CHANNEL_NORMAL); });
    link.every(SOMEBODY_TALKS, [talk] { talk(CHANNEL_NORMAL); });
    link.after(SOMEBODY_ASKS, [talk] { talk(CHANNEL_PRIVATE); });
}

}  // namespace kv
