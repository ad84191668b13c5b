#pragma once

#include <optional>
#include <string>

#include "engine/data/Shared.h"
#include "engine/outside/PushMessages.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace FirebaseData {
struct AssetBundleData;
struct GoogleAD;
struct StaticRemoteData;
}

// Holds the remote game config and the list of castle areas for the whole run, and brings up the services for push messages.
class FirebaseConfig : public Component {
public:
    static inline Ref<FirebaseConfig> Instance;
    static inline Event<> OnRestoreBegins, OnRestored;  // around RestoreData

    Shared<FirebaseData::StaticRemoteData> FirebaseStaticData;
    Shared<FirebaseData::AssetBundleData> AssetBundleData;
    bool IsGameActivated = false;  // a player record was loaded or made in this run
    bool IsDataFound = false;      // the start has all its data

    // The first thing that the start-up scene does, each time it opens: there is a record to start with, and a new install has
    // nothing left of an older one but the player's save.
    void OnSplashSceneLoaded();

    // ---- The remote config: FirebaseConfig.Remote.cpp ----

    // Takes a new document. One that can't be read changes nothing; then the answer is false.
    bool SetData(const std::string& remoteConfigData);
    // Lays over it what the experiments say for this player ...
    void SetRemoteConfigValueFromExperiment();
    // ... and brings what the player has in line with it.
    void RestoreData();
    // Tells once of each new version of the config; every session then says which one it plays by.
    void CheckAndLogRemoteConfigVersionUpdate();
    static Shared<FirebaseData::GoogleAD> AD();

    // The area list as the content came with, for those that change the one in force
    void SetAssetBundleDataCopy(const FirebaseData::AssetBundleData& data);
    Shared<FirebaseData::AssetBundleData> GetAssetBundleDataCopy() const;

    // ---- Push messages and consent: FirebaseConfig.Push.cpp ----
    void Init();
    void SyncFirebaseAnalyticsConsent(bool granted);
    void SetCrashlyticsUserId(const std::string& userId);
    void SetFirebaseUserId();

    PushMessages::Status dependencyStatus = PushMessages::Status::UnavailableOther;
    bool IsFirebaseInitialized = false;
    bool IsAppPaused = false;
    std::string FCMToken;  // where this device's messages go

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPause(bool paused) override;

    void LoadShippedData();
    void SetDailyBonusFromExperiment();
    void RestoreBoosterMarkers();

    void InitFirebase();
    Task<> CheckDependencies();
    void OnDependenciesChecked(int64_t startTime);
    void ApplyConsent(bool granted);
    void OnTokenReceived(const std::string& token);
    void OnMessageReceived(const PushMessages::Message& message);

    Shared<FirebaseData::AssetBundleData> assetBundleDataCopy_;
    Running initializing_;
    std::optional<bool> pendingConsentGranted_;
};
