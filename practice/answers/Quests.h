#pragma once

#include <optional>
#include <set>

#include "practice/PracticePlayer.h"
#include "practice/answers/Day.h"
#include "protocol/ProgressCodes.h"
#include "protocol/QuestMessages.h"

namespace kv {

struct QuestTemplet;

/// A player's quests, which fill by themselves. Whoever answers something that a quest may ask for says so,
/// by the CHECK_TYPE of the quest table:
///
///     Quests(player).count(CHECK_TYPE::CKT_OPEN_CHEST);
///     Quests(player).count(CHECK_TYPE::CKT_BATTLE_MAP_ID_WIN, mapId);
///
/// Power, levels and the like are looked up; nobody has to report them.
class Quests {
public:
    explicit Quests(PracticePlayer& player) : m_player(player), m_book(player.part<Book>()) {}

    /// `id` says what was done, where quests tell things of a kind apart.
    void count(i32 checkType, u32 id = 0, u32 times = 1);

    /// The player has logged in, and will be told when the game has loaded its tables.
    void greet() { m_book.told.reset(); }
    void tellAll();
    /// What has changed since the player was told last.
    void tellChanges();
    /// The quests by which the tutorial leads a new commander are over.
    void passTutorial();
    /// Hands out a reward, once.
    void claim(u32 questId);

private:
    /// What was done, by its CHECK_TYPE and id; the id 0 counts all of them together.
    using Deeds = std::map<std::pair<i32, u32>, u32>;
    using QuestList = std::map<u32, QuestInfo>;
    struct Page {
        Deeds deeds;
        std::set<u32> claimed;
    };
    struct Book {
        Page ever;
        Today<Page> today;
        std::optional<QuestList> told;  ///< as the client knows them
    };

    /// Notes who is there at which hour.
    void lookAtTheClock();
    Page& pageOf(const QuestTemplet& quest) const;
    bool isClaimed(const QuestTemplet& quest) const;
    bool isOffered(const QuestTemplet& quest) const;
    u32 progressOf(const QuestTemplet& quest) const;
    QuestList present() const;
    void give(const QuestTemplet& quest);

    PracticePlayer& m_player;
    Book& m_book;
};

}  // namespace kv
