#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/time/After.h"
#include "game/screens/InputLock.h"

// Lets the player into the home screen, and leads from there to the next level and into the store.
class DashboardConfig : public Component {
public:
    static inline Ref<DashboardConfig> Instance;

    // ---- The player arrives: DashboardConfig.cpp ----

    Task<> CloseLoadingScreen();  // then the popups that are due begin
    static bool IsProfileUnlocked();
    std::optional<InputLock> Covered;  // by the loading screen

    void GetLevelCompleteReward();  // the star and the coins of a won level fly to the header
    void SkipLevelRewardAnimation();
    bool isLevelWinRewardAnimationStarted = false, isLevelWinRewardAnimationInProcess = false;

    // Runs the action after this many seconds of real time, unless the player has left by then.
    void SetEvent(std::function<void()> action, float Secounds) { Run(After(Secounds, std::move(action))); }

    // ---- The way into a level: levelstart/DashboardConfig.*.cpp ----

    static inline Event<> OnLevelDataOpen;  // the popup before a level
    static void RaiseOnLevelDataOpen() { OnLevelDataOpen(); }

    // The level button. Whoever sends the player back to it passes false.
    void OnLevelButtonClick(bool isButtonClick);
    void OnLevelButtonClickWithAction(std::function<void()> Action);  // which runs when the popup has opened
    Task<> AutoLevelOn();
    void StartPrelevelPopupAfterDelay(int delay);  // milliseconds
    void OnMoreLevelButton();
    bool isPrelevelPopupProcessing = false;  // the popup is still opening

    static bool CheckIsLevelDownloaded();
    // Offers to download what is missing: the level's pack, and the castle area.
    void ShowExceptionRaisePopup(std::function<void()> onSuccessDownload, bool shouldSetToCurrentArea, bool startAutoDownload);

    // ---- The store: DashboardConfig.Store.cpp ----

    void OnShopButtonClick();
    void OnAddCoinButtonClick();
    void OnCoinButtonClick();  // opens the store, unless a tutorial or a popup comes first
    void OpenCoinStore();      // for a player who lacks coins: even then

private:
    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnDestroy() override;
    void OnLoadingScreenGone();

    bool IsHeldByLeagueOrLastLevel(bool isButtonClick);
    void HandOverToLeague(bool isButtonClick);
    Task<> DownloadNewContent(std::function<void()> onSuccessDownload, bool shouldSetToCurrentArea);

    Running downloadContentRoutine;
    bool isLeagueToastShowing = false;
};
