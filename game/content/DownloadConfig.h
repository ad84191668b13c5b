#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class IDownloadManager;
struct AreaSource;

// Brings the content that the game finds by its address: castle areas, level packs and pictures of players. When the player's
// castle area is there, it opens the game. Who waits for a download is told once how it ended.
class DownloadConfig : public Component {
public:
    static inline Ref<DownloadConfig> Instance;
    using Progress = std::function<void(float)>;  // from 0 to 1
    using Done = std::function<void(bool isThere)>;

    // ---- From the player's record into the game: startup/DownloadConfig.LoadGame.cpp ----

    void LoadData() { DownloadBundles(); }
    void DownloadBundles();  // the castle area, and then the game
    void ResetLoginData();   // the same for another account
    static void LoadGame();  // an unfinished level, or the home screen
    void RaiseException();   // gives up all downloads and lets the player try again

    // ---- What the player can't go on without ----

    bool CheckIfAnyDownloadRequired();
    // A level pack, if it has an address, and a castle area by its place from 0, with one bar. Tells whether the player can go
    // on: with their level, and with the area if that is to be loaded.
    Task<bool> DownloadAndTrackProgress(std::string zipFileUrl, int areaIndex, bool shouldSetToCurrentArea, Progress onProgress);

    // ---- The player's castle area: DownloadConfig.Areas.cpp ----

    // Loads it into ServerConfig::AreaScriptable, after moving on from one that is finished. It ends with one of three events.
    void DownloadCurrentArea();
    Event<> Action;                      // the area is there
    static inline Event<> OnAreaNeeded;  // it isn't on the device, and the splash screen has its own way to download
    static inline Event<> OnAreaFailed;
    static inline Event<float> DownloadingAction;  // how far it has come, in percent
    bool shouldAreaDownloadRequired = false;       // it was needed before the start could ask the player

    static bool IsCurrentAreaLoaded();
    static bool CheckIfAreaDownloadRequired();
    static bool IsCachedCurrentArea();
    static bool IsCachedNextArea();
    static constexpr int LocalCacheAreaCount = 3;  // the first areas come with the game

    static void NextAreaUnlocked();  // in the record; saving is up to the caller
    static void UnloadPreviousAssetBundle();

    // The game ended between an area's last task and its chest. areas/DownloadConfig.Castle.cpp pays it.
    bool ShouldRestoreAreaRewards = false;
    int RestoreAreaRewardIndex = 0;
    void RestoreRewards();

    // ---- Other areas, by their place from 0; -1 is the next one ----

    void DownloadSpecificArea(Done action, int Index);  // loads it anew
    static inline Event<int> OnDownloadComplete;        // with 100, when that has succeeded
    bool IsDownloading() const { return areaLoads_.IsTaken(); }
    void AbortRequest();  // of the area that is being loaded

    // Only onto the device. `action` learns how a download went, with where the player was; none is made for an area that is
    // there already, or while the device is offline.
    using CacheAction = std::function<void(bool success, std::string screenName, int areaCode)>;
    void CacheNextArea(int Index, CacheAction action);
    bool IsAreaCaching = false;

    // ---- Level packs: DownloadConfig.Levels.cpp ----

    void DownloadAndExtractLevels(std::string zipFileUrl, Done onComplete);
    void DownloadAndExtract_Davi_Levels(std::string zipFileUrl, Done onComplete);
    // Stores each file of the pack as NAME.dat in that folder, JSON enciphered. For any thread.
    // On an almost full disk only the needed one may come, without which nobody can play on. Tells whether all are there.
    static bool ExtractZipFromBytes(const std::string& zipData, const std::string& folderName, const std::string& needed = "");

    // ---- Pictures of players: DownloadConfig.Pictures.cpp ----

    using Picture = std::function<void(std::string sprite)>;
    static inline std::string DefaultSprite = "profile/default";  // for a player without a picture
    // The player's own, from an address or written as Base64 text. Offline, `action` is called twice with the last copy.
    void DownloadProfile(Picture action, std::string ProfileURL);
    void DownloadUserProfileImage(Picture action, std::string url);  // another player's; only while the home screen is there
    static bool IsBase64(const std::string& url);

    // ---- Themes of live events: DownloadConfig.Events.cpp ----

    // An event's download manager enlists when it is created, for as long as it lives.
    enum class ThemedEvent { StampCollection, Jigsaw, MonthlyPass };
    template <class Manager>
    static void Enlist(ThemedEvent event, Manager& manager) {
        themeManagers_[event] = {Ref<Component>(manager), &manager};
    }
    void StartBackgroundEventDownloads();
    Task<> DownloadThemeRoutine(ThemedEvent event, Progress onProgress);  // while the player waits; a failure is only reported

private:
    struct ThemeManager {
        Ref<Component> Life;
        IDownloadManager* Manager;
    };
    struct PackDownload {
        Running Work;
        float Progress = 0;
        bool IsThere = false;
    };
    struct ShownArea {
        int Number = 0;  // 0 without a home screen
        std::string ScreenName;
    };

    void OnCreate() override;
    void OnStart() override;

    static ShownArea AreaOnScreen();
    void AdvanceFromFinishedArea();
    Task<> LoadCurrentArea();
    Task<> DownloadNextAreaInBackground(Done action, int Index);
    Task<bool> LoadArea(AreaSource source, int currentArea, bool startsAsCached);
    Task<bool> CacheNextAreaRoutine(int Index, ShownArea shown, CacheAction action, Progress onProgress,
                                    bool shouldSetToCurrentArea);

    static bool IsLevelDownloadRequired();
    Task<bool> DownloadPack(std::string zipFileUrl, std::string folderName, Progress onProgress);
    Task<bool> FetchPack(std::string zipFileUrl, std::string folderName, Progress onProgress);

    static IDownloadManager* ManagerOf(ThemedEvent event);
    Task<> BackgroundDownload(ThemedEvent event);

    static inline std::map<ThemedEvent, ThemeManager> themeManagers_;
    std::map<std::string, Shared<PackDownload>> packs_;  // the latest of each address
    Gate areaLoads_, extractions_;
    Running currentAreaLoad_;
    Cancel areaRequest_;
    float cachingProgress_ = 0;
};
