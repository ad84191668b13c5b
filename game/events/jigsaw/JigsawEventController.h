#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class JigsawEventPopup;
class JigsawFrameRewardPopup;
class JigsawGrandPrizePopup;
class JigsawIcon;
class JigsawXlPopup;
class Payment;
struct JigsawLook;
struct JigsawPuzzleEvent;
struct JigsawPuzzleEventUserProgress;
struct JigsawThemeDetails;
struct PuzzleDetails;
struct PuzzleItem;
struct PuzzleThemePack;

// The jigsaw event on the home screen: it joins the week, keeps its tokens and puzzles, opens its screens and ends it.
class JigsawEventController : public Component {
public:
    static inline Ref<JigsawEventController> Instance;
    using Progress = JigsawPuzzleEventUserProgress;

    // ---- The week: JigsawEventController.cpp ----

    void SetEventUI();
    Shared<JigsawPuzzleEvent> GetJigsawEvent() const { return jigsawEvent; }  // none while no week runs
    Shared<Progress> GetUserJigsawEventProgress() const;                      // the stored one even then
    Shared<Progress> GetUserEventProgress() const { return GetUserJigsawEventProgress(); }
    std::string GetCurrentEventStartTime() const;
    std::string GetNextEventStartDate() const;
    static std::string GetBundleNameFromServerData();
    static float GetParsedBundleVersionFromServerData();
    bool IsXLVersionRunning() const;

    Event<bool, std::string> OnTimerUpdate;  // whether it runs, and what it says
    void NotifyTimerTo(const std::function<void(bool, std::string)>& handler) const;
    bool IsEventTimerCompleted() const;
    bool ShouldShowLastChance() const;  // the time is over, but the player still has something to take
    bool isLastChance = false;          // the week ends when the player leaves its screens

    // ---- Tokens and puzzles: JigsawEventController.Puzzles.cpp ----

    Event<int> OnPuzzleTokensUpdate;  // without those that still fly
    int GetTotalPuzzleTokens() const;
    void ConsumeUserPuzzleTokens(int tokens);
    void UpdatePuzzleTokenUI();
    int GetDooberAmount() const;  // the week's first tokens are a gift: enough for the first piece

    struct Reckoning {
        int Affordable = 0;  // covered pieces, the cheapest first
        float Fraction = 1;  // of the next one's cost
        bool CanCompleteAll = true;
    };
    static Reckoning CalculateProgress(List<int> costs, int tokens);
    Reckoning CalculateProgress() const { return CalculateProgress(GetUnfinishedCellCosts(), GetTotalPuzzleTokens()); }
    int NumberOfPuzzlePiecesThatCanBeCompleted() const { return CalculateProgress().Affordable; }
    List<int> GetUnfinishedCellCosts() const;

    int GetCurrentPuzzleIndex() const;  // counts from 1
    int GetPreviousPuzzleOrder() const;
    int GetCompletedPuzzleCount() const;
    bool HasCompletedAllPuzzles() const;
    Shared<PuzzleDetails> GetCurrentPuzzleDetails() const;
    Shared<PuzzleDetails> GetLastPuzzleDetails() const;
    List<List<int>> GetCurrentPuzzleProgress() const;
    int GetCurrentPuzzleCoveredPiecesCount() const;
    int GetCurrentPuzzleRevealedPiecesCount() const;
    void UpdatePuzzleProgress(List<List<int>> states);

    bool ShouldShowGrandPrize() const;  // a puzzle, any of the six, is uncovered and not paid yet
    // Pays the current puzzle and goes on to the next, in one save with what `alsoMark` does.
    Payment PayCurrentPuzzle(const std::function<void()>& alsoMark = nullptr);

    // ---- The week's pictures and look: JigsawEventController.Theme.cpp ----

    static Shared<PuzzleThemePack> CurrentPuzzlePack();
    static List<Shared<PuzzleItem>> GetPuzzles();
    static std::string GetPuzzleTitle();
    static std::string GetDooberSprite();
    Shared<PuzzleItem> GetCurrentPuzzleContent() const;
    JigsawLook GetCurrentTheme() const;
    std::string GetHtpGrandPrizeImage() const;
    Shared<JigsawThemeDetails> GetCurrentThemeDetails() const;  // the month; none while no week runs
    std::string GetCurrentThemeIdentifier() const;

    // ---- From a won level: JigsawEventController.HandOff.cpp ----

    Task<> ShowEventProgressOnGameStart();
    static void SkipEventProgressOnGameStart();

    // ---- What opens by itself: JigsawEventController.AutoOpen.cpp ----

    bool ShouldShowJigsawPuzzleAutoPopup() const;
    bool ShouldShowEventProgressPopup() const;
    bool ShouldShowXLStartPopup() const;
    static TimeSpan JigsawAutoPopupRemainingCooldownTime();
    static bool IsCoolDownTimerCompleted() { return JigsawAutoPopupRemainingCooldownTime() == TimeSpan(); }
    static bool IsJigsawPopupEvent();  // it is the turn of one of ours

    // ---- The screens: JigsawEventController.Popups.cpp ----

    Ref<JigsawEventPopup> jigsawEventPopup;  // once it has been opened
    void OnJigsawPuzzleHUDIconClick(bool IsAutoOpen);
    void OpenJigsawEventPopupAction(bool isAutoOpen);
    void CloseJigsawEventPopup(bool isAutoClose);  // true: the grand prize follows
    void OpenHowToPlay();
    void EnsureAlbumReady();                               // loads it ahead of time
    void EnsureAlbumReady(std::function<void()> onReady);  // calls back even when it can't be loaded
    void ShowXLStartPopup();

    Task<> DebugShowGrandPrizePopup();
    Task<> DebugShowFrameRewardPopup();
    Task<> DebugShowXlPopup();

    // ---- The sixth puzzle and the frames: JigsawEventController.GrandPrize.cpp ----

    void OpenGrandPrizePopup();
    void OnGrandPrizePopupClaimButtonClick();
    static bool UpdateFrameProgressForCompletedPuzzle(const std::string& bundleName);  // whether it won a frame to show

private:
    void OnCreate() override;
    void OnStart() override;

    // The week
    void OnThemePackLoaded(Shared<PuzzleThemePack> pack);
    void DropPackOfAnotherWeek();
    void ToggleEventIconVisibilty(bool visible);
    void UpdateEventIconProgress(bool ShouldAnimate);
    void StartTimer();
    void SetTimerText(std::string text);
    void OnTimeUpdate();
    void OnTimerComplete();
    Task<> EndWeekUnlessLastChance();
    bool HasSomethingLeft() const;
    void EndWeek();
    void ResetEvent();
    void JoinNextWeek();
    void LogWeek(const char* event, const char* kingdom, std::optional<std::string> analyticsClass = {},
                 std::optional<std::string> order = {}, std::optional<int> value = {}) const;
    void LogJigsawEventStart(bool isAuto) const;
    void LogJigsawEventStartFail(bool isAuto) const;
    void LogJigsawFtueViewed(bool isAuto) const;
    void LogJigsawEventEnd(bool isAuto) const;

    // The larger run: JigsawEventController.XL.cpp
    bool ShouldStartXLVersion() const;
    void CheckAndStartStickyXlVersion();
    void ResetUserProgressForXLVersion();
    void UpdateXlEventUserProgressOnEventOver();

    // Puzzles
    void OnTokensLanded();
    void CompleteCurrentPuzzle();

    // Finished weeks, for the server: JigsawEventController.History.cpp
    void PreserveOldWeekProgressIfNeeded();
    void StorePendingPuzzleData();
    static bool IsOnline();
    static Task<> CheckAndSavePendingPuzzleHistory();
    static Task<bool> SavePendingPuzzleHistoryFirst(std::function<void(float)> onProgress);

    // The queue
    static bool IsReadyForFTUE();
    void StartCooldownTimerAfterJigsawAutoPopup();

    // Screens
    static constexpr auto RES_EVENT_POPUP = "Popups/Jigsaw/JigsawEventPopup", RES_XL_POPUP = "Popups/Jigsaw/XlPopup",
                          RES_GRAND_PRIZE_POPUP = "Popups/Jigsaw/GrandPrizePopup", RES_HTP_POPUP = "Popups/Jigsaw/HtpPopup",
                          RES_FRAME_REWARD_POPUP = "Popups/Jigsaw/FrameRewardPopup", RES_ALBUM_POPUP = "Popups/Jigsaw/AlbumPopup";
    Task<> PreWarmEventPopupTemplate();
    bool EnsureEventPopupLoaded();
    void BeginLastChance();  // the screens that are open are the last of this week
    Task<> LoadHtpPopupAsync();
    Task<> LoadAlbumPopupAsync();
    Task<> LoadGrandPrizePopupAsync();
    Task<> LoadFrameRewardPopupAsync();
    Task<> LoadXlPopupAsync();
    Task<> ShowHowToPlay();
    Task<> WaitForAlbumReady(std::function<void()> onReady);
    Task<> StartFtueWithAlbumReady(bool isAutoOpen);
    Task<> LoadAndOpenXlPopupAsync();
    void LogJigsawEventIconClick(bool isStarted) const;
    bool IsAnyScreenShown() const;

    Task<> LoadAndOpenGrandPrizeAsync();
    Task<> AnimateGrandPrizeRewards();
    bool CountFinishedRun();  // whether it won a frame to show
    void PayUncoveredPuzzleUnseen();
    Task<> ShowFrameRewardPopup();

    // What must be downloaded first: JigsawEventController.Download.cpp
    void ShowDownloadContent(bool isAutoOpen);
    void StartPuzzlePackDownload();
    Task<> HandlePuzzlePackDownload();
    Task<> DownloadPuzzlePackWithProgress(std::function<void(float)> onProgress);
    void ShowDownloadPopup(bool isFailure);
    void CloseDownloadPopup();
    bool MayCachePack() const;
    Task<> CachePuzzleThemePackByEvent();
    Task<> CachePuzzleThemePackByLevel();

    Ref<JigsawIcon> EventIcon = InScene("JigsawIcon");
    Setting<int> JigsawEventThemeDownloadLevelDifference{"JigsawEventThemeDownloadLevelDifference", 10};
    Setting<std::string> grandPriceHtp{"grandPriceHtp"}, grandPrizeHtpXl{"grandPrizeHtpXl"};

    Shared<JigsawPuzzleEvent> jigsawEvent;
    std::string timerText_, nextPuzzleInstanceStartDate;
    bool isEventTimerOn = false, isCooldownTimerRunning = false;
    bool isBundleCaching = false, isPackCachedByLevel = false, isPackCachedByEvent = false;
    Running ending_, download_, claim_;

    Ref<JigsawXlPopup> jigsawXlPopup;
    Ref<JigsawGrandPrizePopup> grandPrizePopup;
    Ref<JigsawFrameRewardPopup> frameRewardPopup;
    Gate loading_;  // one popup at a time, so that none is made twice
};
