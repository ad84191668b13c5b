#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

// Tells the service that finds out which advertisement brought a player what became of them, and hears from it which one it was.
class AppsFlyerManager : public Component {
public:
    static inline Ref<AppsFlyerManager> Instance;
    using Values = std::map<std::string, std::string>;

    bool hasAppsFlyerStarted = false;

    // Starts the service. Events from before that have waited, and go now.
    void Setup();
    // Whether the player lets the service follow them across apps. Some devices don't ask.
    void AskForATTPermission(std::function<void()> onComplete);
    static void LogAttPromptViewed();
    static void SetDeviceLanguage();
    void SetUninstallFCMToken(const std::string& token);

    // ---- What the player does ----
    void sendCustomEvent(const std::string& eventName, const Values& values) { SendEvent(eventName, values); }
    void onAppFirstOpen();
    void onLogin();
    void onRegistrationComplete(const std::string& method);
    void onGameAssistOnLevel1(int count);
    void OnLevelCompleted(int level);
    void OnPurchase(float revenue, const std::string& currency, int quantity, const std::string& content_id);
    // Both only for the first of an installation.
    void SendBoosterPurchaseWithCoinsEvent();
    void SendLivesPurchaseWithCoinsEvent();

private:
    void OnCreate() override;

    void SendEvent(const std::string& name, const Values& values = {});
    void SendOnce(const char* name, const char* flagKey);
    void SendPendingListEvents();
    void CheckRetentionEvents();
    void OnLevelsCompleted(const char* name, int hours);
    void RegisterUninstallMeasurement();
    void FlushUninstallFCMToken();

    void onConversionDataSuccess(const std::string& conversionData);
    void onConversionDataFail(const std::string& error);
    void onAppOpenAttribution(const std::string& attributionData);
    void onAppOpenAttributionFailure(const std::string& error);

    std::vector<std::pair<std::string, Values>> pendingEvents_;
    std::string pendingUninstallFcmToken_;
    std::string lastSentUninstallFcmToken_;
};
