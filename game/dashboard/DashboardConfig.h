#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/time/After.h"
#include "game/screens/InputLock.h"

// What the home screen does when the player arrives, and what its buttons do. Each section has a .cpp of its own, which names
// the operations that its templates call: COMPONENT(DashboardConfig, OnThis, OnThat);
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

    // ---- The castle: areas/DashboardConfig.Tasks.cpp and .Areas.cpp ----

    void OnTaskButtonClick();
    void TaskButtonClickAction(bool IsAuto, bool IsFromAreaPopup);
    void OnTaskAnimationComplete();  // a task stands, and the stars pay for no other
    void CloseTasksPopup(std::function<void()> OnComplete);
    void OnClickTreasureBoxInTaskPopup();
    void OnClickCloseTreasureBoxRewardToolTip();
    void OnHowToPlayButtonClick();
    void AddAREA();  // for developers: the next task finishes the area

    void OnStarButtonClick();
    void OnNotEnoughStarButtonClick();
    void OnStarContiueButtonClick();

    void OnAreaButtonClick(bool IsButtonClick);
    void OnAreaButtonClickWithAction(std::function<void()> action);  // only when the next area must be downloaded
    void OnAreaCompleteViewStart();
    void CloseAreaScreenButtonSoundPlay();                      // the gallery's close button
    void OnAreaCloseButtonClick(std::function<void()> action);  // without an action, the task window may come back
    bool IsFromTaskPopup = false, isAreaScreenCloseButtonclick = false;

    // ---- The store: DashboardConfig.Store.cpp ----

    void OnShopButtonClick();
    void OnAddCoinButtonClick();
    void OnCoinButtonClick();  // opens the store, unless a tutorial or a popup comes first
    void OpenCoinStore();      // for a player who lacks coins: even then

    // ---- Private to the first two sections ----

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
