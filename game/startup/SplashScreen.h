#pragma once

#include <cmath>
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/time/Clock.h"
#include "game/foundation/constants/Experiments.h"
#include "game/screens/InputLock.h"

class Button;
class Image;
class SplashScreenLoader;
class Text;
struct JigsawPuzzleInstance;

// The way from the app's icon to the first level or the home screen. It reads from top to bottom: what this launch needs, the
// login, and all that waits for the player's record.
class SplashScreen : public Component {
public:
    static inline Ref<SplashScreen> Instance;

    // ---- The first steps: SplashScreen.ColdStart.cpp ----

    void Restart();  // all of it, from the first step
    // The versions and variants of these experiments, and of every live event, that the game was built with
    static std::map<std::string, Constants::ABTestVariables::LatestVersionAndVariantIds>& GetExperimentDataFromFile(
        std::span<const char* const> slugs);
    static bool CheckIsAppVersionChanged();

    // ---- Login, experiments and what else is fetched: SplashScreen.Login.cpp ----

    Task<> Initilize();
    Task<> InitializeExternalSDK();  // throws where the game can't go on without
    Task<> GetExistingUserProfileData();

    // ---- With the player's record: SplashScreen.AfterData.cpp ----

    void HandleDataReceived();

    // The gate before the game: whichever comes first waits for the other, the permission to play or the load of the game, which
    // leaves a listener here.
    bool IsUserPermissionCatch = false;
    Event<> AutoEventCatch;
    void OnGameStart();
    void HandleIsDataOverrideLogic();

    Ref<SceneObject> ScreenIntro = Maybe("ScreenIntro");  // plays before all else
    void OnScreenIntroFinish();

    // ---- Older saves and the present content: SplashScreen.Repairs.cpp ----

    void HandleAreaMovement();  // the player stays in their castle area, wherever it is offered now
    void FixAreaTaskOrder();
    // The puzzle that the player plays, when there is a newer version of its pictures
    static Shared<JigsawPuzzleInstance> GetPuzzleInstance(const List<Shared<JigsawPuzzleInstance>>& instances);
    static void LogJigsawEventUpdate(const std::string& startTime, float newVersion, const std::string& bundleName);
    static void NotifyTrainRaceColdLaunchOnce();

    // ---- What the player sees meanwhile: SplashScreen.cpp ----

    Ref<SceneObject> Reporter = Maybe("Reporter");
    Ref<Image> Overlays = InScene("Overlays");  // dims the screen behind a popup
    Ref<Text> LoadingText = InScene("LoadingText");
    Ref<SplashScreenLoader> splashScreenLoader = InScene("SplashScreenLoader");
    void LoadingTextSetter();                  // dots run behind the word "Loading"
    void UpdateLoadingText(float percentage);  // of a download

    // For a control that lets the player choose before the game begins
    void LanguageEnglish();
    void LanguageFrench();
    void LanguagePortugues();

    // ---- Prompts that hold the start up: SplashScreen.Prompts.cpp ----

    void ShowNewInternetPopup();  // asks for the network, and goes on when it is there

    Ref<SceneObject> ServerException = InScene("ServerException");
    Ref<Button> BtnTryAgain = InScene("ServerException/TryAgainButton");
    Ref<Text> ExceptionHeaderText = InScene("ServerException/Ribbon/Title"), ExceptionInfoText = InScene("ServerException/Info");
    // An empty text stands for that of the missing network, any other for that of missing ads.
    void ExceptionRaise(const std::string& headerText, const std::string& infoText);
    void OpenServerException();  // its button does what it did before

    Ref<SceneObject> PrivacyPolicy = InScene("PrivacyPolicy");
    Ref<Text> PrivacyPolicyText = InScene("PrivacyPolicyText"), TermsAndConditionText = InScene("TermsAndConditionText");
    void OnPrivacyPolicyRequire();
    void OnAcceptPrivacyPolicy();
    void OnPrivacyPolicyBtnClick();
    void OnTermsConditionBtnClick();

    // ---- A newer version is in the store: SplashScreen.Update.cpp ----

    Ref<SceneObject> AppUpdated = InScene("AppUpdated");
    Ref<Button> BtnAppUpdate = InScene("BtnAppUpdate");
    Ref<Text> UpdatePopupHeaderText = InScene("AppUpdated/Ribbon/Title"), TextAppUpdate = InScene("TextAppUpdate");
    static bool IsNewerVersionOut();
    static bool IsUpdateForced();
    void IsAppUpdateFound();  // offers it, or insists on it
    static void NoteInstalledUpdate();
    void OpenUpdatepopup();
    void OnUpdate(bool isForced);

    // ---- Content that the player needs right now: SplashScreen.Download.cpp ----

    Ref<SceneObject> NewContent = InScene("NewContent");
    void ShowNewContentPopup(std::function<void()> primary, bool shouldAutoTrigger);
    void ShowNewContentPopup(std::function<void()> onSuccessDownload, bool shouldSetToCurrentArea, bool shouldAutoTrigger);
    void OnCompleteDownload(std::function<void()> next);  // into the first level, or on with `next`

    // ---- The way out: SplashScreen.Leave.cpp ----

    Ref<SceneObject> LeaveGame = InScene("LeaveGame");
    void OnLeaveButton();  // asks whether to leave, or takes the question back
    void OnStayButton();   // with a click, which the X has of its own
    void ExitGame();

private:
    std::optional<InputLock> quiet_;  // while nothing is asked

    struct Stopwatch {
        double Start = Clock::RealNow();
        int64_t Milliseconds() const { return std::llround((Clock::RealNow() - Start) * 1000); }
    };
    static Task<> Timed(Task<> task, int64_t* milliseconds);
    static void LogSplashTiming(const char* operation, int64_t milliseconds);

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    void LoadGame();  // the player's data is there: on to the content

    void SetProgress(int progress);
    void ShowLoadingBar();
    Task<> LoadingDotsAnim(double delay, Ref<Text> text);

    // The first steps
    Task<> ColdStart();
    Task<> ResumeSignIn();
    Task<> EnsureLanguageInitializedAsync();
    void NoteFirstLaunch();
    void NoteNotificationPermission();
    void NoteSecondDay();

    // Login
    Task<> FetchAll(int start);
    Task<> LogIn();
    Task<> InitializeFrameProgressForCompletedPuzzles();
    Task<std::optional<List<std::string>>> FetchCompletedBundleNamesAsync(List<std::string> bundleNames);  // none: no answer

    // With the player's record
    Task<> GoOnWithData();
    bool IsHeldByPrompt();
    Task<> ForceLoadJigsaw();
    void CheckAndShowDownloadPopupIfNeeded();
    Task<> DeferredLoadGameStart();
    bool GrantStart();
    void StartFirstLevel();
    void SetLapserRewardIfEligible();

    // Prompts
    void HoldForNetwork();
    void RetryNetwork();
    void ShowServerException(bool hasNetworkHeader, bool hasNetworkInfo);
    void TryAgain();
    void GoOnAfterRetry();
    void LeaveUpdatePrompt();
    Task<> DownloadNewContent(std::function<void()> onSuccess, bool shouldSetToCurrentArea);

    Task<> PlayPanelPopUpCloseSound();
    Task<> ExitQuitGame();

    int starts_ = 0;  // of this scene. What belongs to an earlier one ends by itself.
    int loaderProgress = 0;
    Stopwatch splashStopwatch;
    Running loadingAnimation_;
};
