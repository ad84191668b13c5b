#pragma once

#include <string>

#include "engine/scene/Component.h"

class Button;
class Image;
class Text;
class ZovoraziPopup;

// The popup before the dog's daily puzzle: the streak, the time left, boosters to take along and, the first time, what it is all
// about. It sees to it that the puzzle is on the device, and starts it.
class DaviDashboardManager : public Component {
public:
    static inline Ref<DaviDashboardManager> Instance;

    Ref<SceneObject> FTUE_For_Pre_Level_Popup = InScene("FTUE_For_Pre_Level_Popup");
    Ref<SceneObject> DaviBoostersGroup = InScene("DaviBoostersGroup");

    void OnDaviLevelButtonClick(bool isButtonClick);
    void OnDaviPlayButtonClick();

    static bool CheckIsDaviLevelDownloaded();  // asks for it when it isn't
    void ShowNoInternetPopupWithRetry();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void Open(bool isButtonClick);
    void ShowExplanation(bool isShown);
    static void SetDaviLevelData();
    static void LogPlayButtonClicked();

    void FetchPuzzle();
    Task<> DownloadPuzzle();

    void RestartCountdown();
    void EnableSolveButton(bool isEnabled);
    void HandleTimeUpdated(std::string text);
    void HandleTimerExpired();

    Ref<ZovoraziPopup> daviLevelStartPopup = InScene("DaviLevelStart");
    Ref<SceneObject> Choices = InScene("Choices");
    Ref<Text> TimerText = InScene("DayTimer/TimerText"), FTUE_Timertext = InScene("FTUE_Timertext");
    Ref<Button> SolveButton = InScene("SolveButton");
    Ref<Image> SolveButtonFace = InScene("SolveButton/Face");
    Ref<Text> SolveButtonLabel = InScene("SolveButton/Label");

    Running download_;
};
