#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/foundation/Enlist.h"
#include "game/screens/TriggerName.h"
#include "game/screens/WinOrLose.h"

class Animator;
class FadeGroup;
class SplashScreenLoader;

// What the whole game is busy with: whoever acts on a tap asks it first. It also changes the scenes, behind the loading overlay
// of falling leaves, and lives as long as the app.
class ProcessConfig : public Component {
public:
    static inline Ref<ProcessConfig> Instance;
    static inline Event<> OnLevelEndTrigger;
    static inline Event<::TriggerName> OnTriggerChange;

    // ---- Is the game busy? ----

    static inline Reasons<> BusyReasons, BlockingAnimations;  // those that features have besides the flags below

    // For every tap
    static bool IsBusy() { return Instance->InProcess(false); }
    // The same. A caller that may act during an animation passes true.
    bool InProcess(bool IsPopupException) const;
    // For the countdown of pirate cards, which stands still under any popup
    bool InBombProcess(bool IsPopupException) const;
    static bool IsTrainRaceTicketAnimationBlocking();
    // Ends what a screen that is gone may have left busy.
    void ResetProcess();
    // Whether the back key may leave the area view, although the game is busy with it
    bool IsViewAreaAllow() const;

    bool IsViewing = false;  // the castle area is shown alone, or a frozen card is being unlocked
    bool IsAdDisplaying = false;
    bool IsAreaViewLoading = false;
    bool IsPurchasing = false;  // only the store's own buttons wait for it
    bool IsSceneUpdating = false;
    bool IsPopupProcessing = false;  // a popup opens or closes
    bool IsPurchaseLoading = false;
    bool IsDownloading = false;  // a download that the player has to wait for
    bool IsLogging = false;      // a social sign-in is under way
    bool IsRebooting = false;    // the game starts anew for another account

    // ---- Why popups open by themselves ----

    void SetCurrentTrigger(::TriggerName triggerName);
    ::TriggerName GetCurrentTrigger() const { return TriggerName; }

    // ---- What several features share ----

    ::TriggerName TriggerName = ::TriggerName::APP_LAUNCH;
    bool IsTapToSkipClicked = false;  // the player is in a hurry: the animations of a won level are shortened
    bool IsPirateStopped = false;
    bool ShouldAnimateButton = true;
    WinOrLose UpdateScoreForWildRush = WinOrLose::EMPTY;
    bool IsPersistingOnLastWildRushReward = false;
    Setting<int> ScoreOnLevelStart{"ScoreOnLevelStart"};
    int MonthlyPassAutoPopupPowerUpsAndBoostersCount = 0;
    std::vector<Ref<SceneObject>> MovingCards;  // cards in flight
    bool canCacheNextArea = true;
    int dbEventCount = 0;  // come-back events that the daily bonus sent in this run

    // Runs the action after this many seconds of real time.
    void SetEvent(std::function<void()> action, float Seconds);

    // ---- Scenes: ProcessConfig.Scenes.cpp ----

    // Changes to a scene ("Dashboard", "ZovOrazi" ...). The overlay opens first, unless the caller already shows a loading
    // screen. The scene that arrives closes it.
    void LoadScene(const std::string& name, bool IsLoadingScreenRequired);
    static std::string ActiveScene();
    static bool IsDashboardSceneActive();
    static bool IsGameSceneActive();
    const std::string& GetCurrentScreen() const { return switchingToScreen; }
    static void RestartLoginGame();  // the first scene anew, for the account that has just signed in
    // Lets go of all downloaded assets that aren't pinned. LoadScene doesn't: the themes of events outlast their screens.
    static void ReleaseAddressablesOnSceneTransition();

    // ---- The loading overlay: ProcessConfig.Loading.cpp ----

    // The action runs once, when the leaves have closed or opened the view.
    void OpenLoading(std::function<void()> action = nullptr);
    void CloseLoading(std::function<void()> action = nullptr);
    // Leaves or no leaves: the splash screen has a loading bar of its own.
    void EnableLeafLoader();
    void DisableLeafLoader();
    void DisalbeLoadingText();
    void CompleteLoading();
    bool IsLoading = false;
    // A scene may show something between the leaves and the action: it answers true, and calls back when it has done.
    static inline Reasons<std::function<void()>> Interludes;

    Ref<Animator> LoadingSkeleton = InScene("LoadingSkeleton");
    Ref<SceneObject> Leaves = InScene("Leaves");
    Ref<FadeGroup> Picture = InScene("Picture");  // stands in for the leaves on the way from the splash screen
    Ref<SceneObject> LoadingElements = InScene("LoadingElements");
    Ref<FadeGroup> LoadingText = InScene("LoadingText");
    Ref<SplashScreenLoader> splashScreenLoader = Maybe("SplashScreenLoader");

private:
    void OnCreate() override;
    void OnEnable() override;

    Task<> LoadYourAsyncScene(std::string LevelIndex);
    Task<> RefreshExperiments();

    Task<> Cover();
    Task<> Uncover();
    void FinishLoading();
    void LogLoadingEvent(const std::string& phase) const;

    std::function<void()> LoadingAction;
    Running leavesFly_;
    bool isLeafLoaderEnabled = true;
    std::string switchingToScreen = "SplashScreen";
};
