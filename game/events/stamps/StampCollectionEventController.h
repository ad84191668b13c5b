#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/Milestone.h"
#include "game/events/stamps/StampCollectionThemeAsset.h"
#include "game/screens/Animating.h"

class Canvas;
class HomeIcon;
class StampCollectionCompletionReward;
class StampCollectionLobby;
class StampPackCompletionReward;
class StampUnclaimedRewards;
enum class PackTheme;
struct PackReward;
struct StampCollectionEvent;
struct StampCollectionEventUserProgress;
struct StampCollectionPack;

// The stamp collection on the home screen: its icon and timer, the season's album, and the way to all its popups. Every screen
// of the event asks it about the collection.
class StampCollectionEventController : public Component {
public:
    static inline Ref<StampCollectionEventController> Instance;

    // ---- The event: StampCollectionEventController.cpp ----

    void SetEventUI();
    void SetHUDJewelIconVisibility();
    void SetPacksInUserProgress();  // once for each collection, as soon as the album is there
    void OnCompletingAllStamps();
    void ResetEvent();  // the season is over and paid

    using TimerUpdateHandler = std::function<void(bool isRunning, const std::string& text)>;
    Event<bool, const std::string&> OnTimerUpdate;
    void NotifyTimerTo(const TimerUpdateHandler& handler) const;  // for a new listener, which starts in step
    bool IsEventTimerCompleted() const;

    // ---- What the screens ask. Names, badges and prizes are those of the grand collection while that runs. ----

    Shared<StampCollectionEvent> GetStampCollectionEvent() const { return stampCollectionEvent; }
    Shared<StampCollectionPack> GetCollection() const { return currentStampCollectionPack; }  // none until it is loaded
    Shared<StampCollectionEventUserProgress> GetUserStampCollectionEventProgress() const;     // the stored one without an event
    Shared<StampCollectionEventUserProgress> GetUserEventProgress() const { return GetUserStampCollectionEventProgress(); }

    bool IsGrandCollectionRunning() const;
    bool CanStartGrandCollection() const;
    std::string GetCurrentCollectionName() const;
    std::string GetCurrentCollectionBadgeId() const;  // empty without the album
    std::string GetCurrentCollectionBadgeName() const;
    const PackReward* GetCurrentCollectionCompletionReward() const;
    const StampCollectionThemeAsset& GetStampPackTheme(PackTheme theme) const;

    int GetAvailableStars() const;
    bool CanAnyStarChestBeOpened() const;
    int GetCurrentCollectedStampsCount() const;
    int GetTotalStampsCount() const;

    // ---- Its popups: StampCollectionEventController.Popups.cpp ----

    bool ShouldShowStartPopup() const;
    bool ShouldShowEndPopup() const;
    bool ShouldShowGrandPrizePopup() const;
    bool ShouldShowPackCompletionPopup() const;
    // The queue asks for prizes after every turn, so one that can't be shown must not be due: it waits for the next visit.
    bool CanShowPrizes() const { return currentStampCollectionPack && !HasPrizeFailed; }
    bool HasPrizeFailed = false;
    void OpenStampCollectionEventStartPopup();
    void OpenStampCollectionEventEndPopup();
    void OpenStampCollectionGrandPrizePopup();
    void OpenStampCollectionPackCompletionPopup();

    void ShowFtueIfApplicable(bool hasSeemFtue);  // a hand leads to the icon, and on through the lobby
    void EndFtue();
    std::optional<Animating> isFtueRunning;

    void OnHUDIconClick();
    void OpenStampCollectionLobby(std::function<void()> OnComplete = nullptr);
    void ShowHowToPlayPopup();
    void OnCloseHTPPopup();
    void CloseStampCollectionLobbyPopup();
    void CloseStampPackDetailsPopup();
    void CloseStampPacksPagedViewPopup();
    void RefreshStampLobbyAfterPurchase();
    void CleanupLazyPopups();

    // ---- When the season is over: prizes/StampUnclaimedRewards.cpp ----

    List<PackReward> GetBestPossibleChestRewards(int stars) const;
    // Merged by name, without envelopes: what the last stars buy, and with it the prizes that couldn't be shown.
    List<Milestone> GetPendingChestRewards() const;
    List<Milestone> GetListOfUnclaimedRewards() const;
    void MarkUserHasClaimedRewards();  // unsaved
    void OpenUnclaimedRewardsPopup();

private:
    // A popup that is loaded when it is needed
    struct Lazy {
        Ref<SceneObject> Content;
        Running Loading;
    };

    void OnCreate() override;
    void OnStart() override { Run(BindEvent()); }
    void OnDisable() override;
    void OnDestroy() override;

    Task<> BindEvent();
    Task<> SetUpEvent();
    Task<Shared<StampCollectionPack>> LoadCurrentStampCollectionPack();
    void ReleaseStampCollectionAssets();
    void ToggleEventIconVisibilty(bool visible);
    void StartTimer();
    void OnTimeUpdate();
    void SetTimerText(std::string text);
    void StorePendingStampData();

    Task<> QueueWhatWaitedForAlbum();  // Queue.cpp
    void PreWarmPopupTemplate();
    bool LoadAllStampCollectionPopups();
    Task<bool> Place(Lazy& popup, const char* path, const char* context);
    Task<> LoadAndOpenStartPopupAsync();
    Task<> LoadAndOpenEndPopupAsync();
    Task<> LoadAndShowHtpPopupAsync();

    // ---- An album that is missing: StampCollectionEventController.Download.cpp ----
    void HandleCollectionPackDownload();
    Task<> CheckAndDownload();
    Task<> DownloadCollectionPackWithProgress(std::function<void(float)> progress);
    void ShowDownloadPopup(bool isFailure);
    void CloseDownloadPopup();

    Ref<StampPackThemes> themes_ = InScene("PackThemes");
    Ref<HomeIcon> EventIcon = InScene("StampIcon");
    Ref<Canvas> EventIconCanvas = InScene("StampIcon");
    Ref<SceneObject> FtueHand = InScene("StampIcon/FtueHand");
    Ref<SceneObject> popupParent_ = InScene("Stamp_Collection_PopUp_Parent");
    Ref<StampPackCompletionReward> stampPackCompletionReward = InScene("StampPackReward");
    Ref<StampCollectionCompletionReward> stampCollectionCompletionReward = InScene("StampCollectionReward");
    Ref<StampUnclaimedRewards> unclaimedRewards_ = InScene("StampUnclaimedRewards");

    Shared<StampCollectionEvent> stampCollectionEvent;
    Shared<StampCollectionPack> currentStampCollectionPack;
    bool isEventTimerOn = false;
    std::string timerText_;

    Ref<SceneObject> _scPopupsInstance;
    Ref<StampCollectionLobby> lobby_;
    Lazy startPopup_, endPopup_, defaultEndPopup_, htpPopup_;
    Running download_;
};
