#pragma once

#include <string>

#include "platform/io/Device.h"

namespace kv {

// The services of phones that the game's native extension offers, each as one call by name. A desktop has no
// extension: nothing happens there. What the extension reports comes as Device::extensionStatus.

/// Push messages, and reminders that the device shows by itself, on iPhones.
struct IosPushInterface {
    static void startApp(i32 appId, const std::string& appKey, i32 isAccount = 0,
                         const std::string& account = "d") {
        device().callExtension("ane_init", {appId, appKey, isAccount, account});
    }
    static void setTag(const std::string& tag) { deal({1, tag}); }
    static void delTag(const std::string& tag) { deal({2, tag}); }
    static void unRegisterDevice() { deal({3, "xx"}); }
    static void setAccount(const std::string& account) { deal({4, account}); }
    static void delLocationNotification(const std::string& key, const std::string& value) {
        deal({5, key, value});
    }
    static void clearLocalNotifications() { deal({6}); }
    static void localNotification(const std::string& text, i32 activateTime, i32 badge,
                                  const std::string& action, const std::string& key,
                                  const std::string& value) {
        deal({7, text, activateTime, badge, action, key, value});
    }

private:
    static void deal(const std::vector<Device::ExtensionValue>& values) {
        device().callExtension("ane_deal", values);
    }
};

/// Push messages on Android.
struct XingeInterface {
    static void registerPush() { call({1}); }
    static void registerPush(const std::string& account) { call({2, account}); }
    static void unregisterPush() { call({3}); }
    static void setTag(const std::string& tag) { call({4, tag}); }
    static void deleteTag(const std::string& tag) { call({5, tag}); }
    static void enableDebug(bool debug) { call({6, debug}); }
    static void setAccessId(const std::string& appId) { call({7, appId}); }
    static void setAccessKey(const std::string& appKey) { call({8, appKey}); }
    static void onActivityStarted(const std::string& key) { call({9, key}); }
    static void onActivityStoped() { call({10}); }
    static void getToken() { call({11}); }

private:
    static void call(const std::vector<Device::ExtensionValue>& values) {
        device().callExtension("ane_pushService", values);
    }
};

/// Updates of the package itself, the device's id, and its own push service, on Android.
struct APKUpdateInterface {
    static void update(const std::string& url, const std::string& fileName, const std::string& title,
                       const std::string& text, const std::string& nowVersion,
                       const std::string& newVersion) {
        device().callExtension("ane_update", {url, fileName, title, text, nowVersion, newVersion});
    }
    static void getDeviceID() {
        device().callExtension("ane_getDeviceId", {0});
        device().callExtension("ane_getDeviceId", {1});
    }
    static void pushMessage(const std::string& title, const std::string& message, const std::string& time) {
        device().callExtension("ane_pushLocal", {title, message, time});
    }
    static void servicePushInit(bool debug, bool isAccount, const std::string& account = "device",
                                const std::string& key = "key", const std::string& icon = "images/icon.png") {
        device().callExtension("ane_pushService", {debug, isAccount, account, key, icon});
    }
    static void serviceStopPush() { device().callExtension("ane_pushStopService", {}); }
};

/// Lines for the device's own log.
struct TraceInterface {
    static void trace(const std::string& name, const std::string& message) {
        device().callExtension("ane_trace", {name, message});
    }
};

}  // namespace kv
