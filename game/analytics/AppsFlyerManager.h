#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Tells the service that finds out which advertisement brought a player.
class AppsFlyerManager : public Component {
public:
    static inline Ref<AppsFlyerManager> Instance;

    void Setup() { NotBuiltYet(); }
    void onAppFirstOpen() { NotBuiltYet(); }
    // Whether the player lets the service follow them across apps. Some devices don't ask.
    void AskForATTPermission(std::function<void()> onComplete) {
        NotBuiltYet();
        onComplete();
    }
    void onGameAssistOnLevel1(int /*hints*/) { NotBuiltYet(); }
    void OnLevelCompleted(int /*level*/) { NotBuiltYet(); }
    void sendCustomEvent(const std::string& /*eventName*/, const std::map<std::string, std::string>& /*properties*/) {
        NotBuiltYet();
    }
    void SetUninstallFCMToken(const std::string& /*token*/) { NotBuiltYet(); }
};
