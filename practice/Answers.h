#pragma once

#include "practice/PracticeServer.h"

namespace kv {

// What the practice server answers, as Answers.cpp lists it.

/// To everybody who connects.
void answerStrangers(PracticeLink& link);
/// To a player who has logged in, on the gate or the chat link.
void answerPlayer(PracticeLink& link, PracticePlayer& player);
/// To a commander who enters the world: what features have to tell before the game goes home.
void answerEntry(PracticeLink& link, PracticePlayer& player);
/// To those who ask over HTTP.
void answerHttp(PracticeServer& server);

}  // namespace kv
