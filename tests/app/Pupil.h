#pragma once

#include <set>
#include <string>

#include "app/Fighter.h"

namespace kv {

struct QuestGuideTemplet;

/// A beginner who does only what the tutorial shows. Each of its words leaves a picture.
class Pupil {
public:
    Pupil(GameRun& run, Fighter& fighter, std::string pictures)
        : m_run(run), m_fighter(fighter), m_pictures(std::move(pictures)) {}

    /// The step that points at the screen now.
    static const QuestGuideTemplet* step();
    /// Where its pointer stands.
    static Point target();
    /// Does the one thing that the game shows. False when it leaves the player alone.
    bool obey();
    /// Fights the battle that comes up.
    bool fight();
    /// Through the training and the first stage to a better tank.
    void followToTheEnd();
    /// He is in haste: taps what is shown twice from now on.
    void tapTwice() { m_tapsTwice = true; }
    /// Begins anew: what was said may be said again.
    void forget() { m_words.clear(); }

private:
    bool tap(const char* control);
    void read(const std::string& text);
    std::string pictureName(const char* what);

    GameRun& m_run;
    Fighter& m_fighter;
    std::string m_pictures;
    std::set<std::string> m_words;
    int m_pictureCount = 0;
    bool m_tapsTwice = false;
};

}  // namespace kv
