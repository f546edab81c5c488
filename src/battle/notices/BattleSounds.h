#pragma once

#include <set>
#include <string>

#include "platform/base/Subscription.h"
#include "platform/base/Types.h"

namespace kv {

struct BulletFireStruct;
struct ObjInfo;

/// Lets the player hear the battle. However many shots of one kind fall in a frame, they sound once; what
/// happens out of sight isn't heard, but for the loss of a tank.
class BattleSounds {
public:
    BattleSounds();

private:
    using Names = std::set<std::string>;

    void onFire(const BulletFireStruct& shot);
    void playSoon(Names& names, const std::string& name, i32 x, i32 y);
    void play();

    Names m_shots, m_skills;  ///< to be heard with the next frame
    Subscription m_nextFrame;
    Subscriptions m_subscriptions;
};

}  // namespace kv
