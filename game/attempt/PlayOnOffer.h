#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

enum class PlayOnState;

// The offer to a player without moves, or after a bomb, from its opening to the answer: play on, watch an ad for three more
// cards, or give up. What it shows is up to WantToContinuePopup.
class PlayOnOffer : public Component {
public:
    static inline Ref<PlayOnOffer> Instance;

    // ---- The popup ----

    Ref<SceneObject> WantToContinueCanvas = Maybe("WantToContinueCanvas");
    Ref<SceneObject> OverlaysforDaviRetry = Maybe("OverlaysforDaviRetry");

    static bool ShouldEnableWatchAdButton();
    static PlayOnState DeterminePlayOnState(bool IsWatchAdButtonShown);
    void ShowPlayOnPopup(const std::string& previousScreen);
    void ShowWantToContinuePopup(bool isBombReviveConfirmer, std::function<void()> onCancel);
    void OnWantToContinuePlayOnButtonClicked();
    void WantToContinueWatchAdForPlusCards();
    void OnWantToContinueCloseButtonClick();
    void OnLevelCloseClick(bool shouldPlayButtonSound);
    static bool IsDaviDailyPuzzleTimeUp();
    static void LogAdLoadingIndicatorShown(const std::string& screen);
    static void LogAdNotAvailableEvent(const std::string& screen);

    // ---- Its short form ----

    Ref<SceneObject> PlayOnCanvas = Maybe("PlayOnCanvas");
    void OnPlayOnButtonClicked();
    void WatchAdForPlusCards();
    void OnPlayOnPopupDismiss();

    // ---- Three more cards for an ad, also from the button beside the talon: PlayOnOffer.Ad.cpp ----

    void OnRewardedAdWatchButton();
    void AddExtraCards();

private:
    void OnCreate() override { Instance = this; }

    Task<> OpenRewardAd();
    void GrantExtraCards();

    std::function<void()> onCancelWantToContinueCallback;  // lets the bomb go off
};
