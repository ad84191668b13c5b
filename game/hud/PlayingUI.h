#pragma once

#include <functional>
#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Button;
class Canvas;
class FadeGroup;
class JumpingCard;
class Text;
class W2EAdCappingBadge;

// The counters and buttons around the table, and the popups of a level.
class PlayingUI : public Component {
public:
    static inline Ref<PlayingUI> Instance;

    Ref<SceneObject> Headers = Maybe("Headers");
    Ref<SceneObject> Coins = Maybe("Coins");
    Ref<Button> CoinButton = Maybe("CoinButton");
    Ref<Canvas> CoinCanvas = Maybe("CoinCanvas");
    Ref<SceneObject> PauseBtn = Maybe("PauseBtn");
    Ref<FadeGroup> pauseBtnCanvashGroup = Maybe("PauseBtn");
    void OnCoinInStore(bool /*ShouldShowLivesHUD*/) { NotBuiltYet(); }  // the coin counter comes in front of the popup
    void CloseCoinInStore() { NotBuiltYet(); }

    // ---- Pausing and leaving ----
    Ref<SceneObject> PauseGame = Maybe("PauseGame"), SpecialPauseGame = Maybe("SpecialPauseGame");
    Ref<Text> PausePopupInfoText = Maybe("PausePopupInfoText");
    Ref<SceneObject> LeaveGame = Maybe("LeaveGame");
    Ref<Button> GaveUp = Maybe("GaveUp");
    Ref<Text> LevelLeavePopupInfoText = Maybe("LevelLeavePopupInfoText");
    Ref<Text> LevelLeavePopupBottomText = Maybe("LevelLeavePopupBottomText");
    void SetupPauseMenu() { NotBuiltYet(); }
    void OnLeaveButton() { NotBuiltYet(); }

    // ---- The level is won ----
    Ref<SceneObject> Win = Maybe("Win");
    Ref<Text> LevelWinPopupHeaderText = Maybe("LevelWinPopupHeaderText");
    Ref<SceneObject> Coins500 = Maybe("Coins500");  // coins for an ad
    Ref<Text> LevelWinAdCoinsText = Maybe("LevelWinAdCoinsText");
    Ref<SceneObject> TapToSkip = Maybe("TapToSkip");
    Ref<SceneObject> LevelWinCompletedFireWork = Maybe("LevelWinCompletedFireWork");
    Ref<SceneObject> LevelWinCompletedTextAnimation = Maybe("LevelWinCompletedTextAnimation");
    Ref<JumpingCard> JumpingCards = Maybe("JumpingCards");
    Ref<SceneObject> JumpingCardTarget = Maybe("JumpingCardTarget");
    void ShowNoAdsRetryToastForLevelWin() { NotBuiltYet(); }

    // ---- The level is lost ----
    Ref<SceneObject> GameOver = Maybe("GameOver");
    Ref<Text> LevelText = Maybe("LevelText");
    Ref<Text> LevelRequireCoinText = Maybe("LevelRequireCoinText");
    Ref<Text> LevelFailTryAgainText = Maybe("LevelFailTryAgainText");
    Ref<Text> LevelFailSelectBoosterText = Maybe("LevelFailSelectBoosterText");
    Ref<SceneObject> WTEGameOverAdButton = Maybe("WTEGameOverAdButton");  // coins for an ad
    Ref<W2EAdCappingBadge> WTEGameOverCoinLabel = Maybe("WTEGameOverCoinLabel");
    Ref<SceneObject> BoosterInfo = Maybe("BoosterInfo");
    void OpenWatch() { NotBuiltYet(); }
    void CloseWatch() { NotBuiltYet(); }
    void WildRushTryAgainPopupDisplay() { NotBuiltYet(); }

    // Says what went wrong; the two actions are for its buttons.
    Ref<SceneObject> NoInternet = Maybe("NoInternet");
    void ExceptionRaise(std::function<void()> /*action*/, std::function<void()> /*closeaction*/,
                        const std::string& /*HeaderText*/, const std::string& /*InfoText*/) {
        NotBuiltYet();
    }

    // The coins of won levels in a row give cards for this one.
    Task<> WildRushPouchRewardAnim() {
        NotBuiltYet();
        co_return;
    }

private:
    void OnCreate() override { Instance = this; }
};
