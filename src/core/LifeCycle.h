#pragma once

#include <string>
#include <string_view>

#include "platform/base/ClassName.h"

namespace kv {

/// Has a day after which it must hold nothing any more: no listeners, children, timers or callbacks. Whoever
/// owns it calls `release` before letting go of it.
class IRelease {
public:
    virtual ~IRelease() = default;
    virtual void release() = 0;
};

/// Closes, or steps back by one level. The device's Back key doesn't call it: that asks whether to leave the
/// game.
class IBack {
public:
    virtual ~IBack() = default;
    virtual void back() = 0;
};

/// Asks something, or tells it: the Enter key does what its main button does.
class IEnter {
public:
    virtual ~IEnter() = default;
    virtual void enter() = 0;
};

/// Goes into a pool when it has had its day, and comes out again for another one.
class IReusable {
public:
    virtual ~IReusable() = default;
    /// Called when it has got its new data; not on one that has just been made.
    virtual void activeReusableObject() = 0;
    /// Called before it is taken out of the display tree.
    virtual void deactiveReusableObject() = 0;
};

/// Knows what it is called, for log lines.
class GetClassInformation {
public:
    virtual ~GetClassInformation() = default;
    std::string className() const { return classNameOf(typeid(*this)); }
};

}  // namespace kv
