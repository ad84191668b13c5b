#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/ads/AdAfterLevel.h"

// The way out of every level: home, to the next one or to another try, past what Ziraza's castle has to show.
class LevelExit : public Component {
public:
    static inline Ref<LevelExit> Instance;

    // While one is under way, nothing more happens. `shouldShowRetryPopup`: the castle is shown, and then the level-failed popup.
    void HandleSceneChange(bool isUserWon, const std::string& screenName, LevelWinIntertitialAdType levelWinIntertitialAdType,
                           bool shouldShowRetryPopup);
    bool isHandleSceneChangeProcessing = false;
    void Back_Btn();  // home, won or lost

    // For buttons
    void QuitBtn();
    void Retry_Btn();
    void GameoverCloseBtn();

private:
    void OnCreate() override { Instance = this; }

    Task<> LeaveLevel(std::string screenName, LevelWinIntertitialAdType type, bool shouldShowRetryPopup);
    Task<> ShowCastle(std::string screenName, LevelWinIntertitialAdType type, bool shouldShowRetryPopup);
    static void GoToNextLevel(LevelWinIntertitialAdType type);
    static void ShowInterstitialAndLoadScene(LevelWinIntertitialAdType type, bool isUserWon, const std::string& destination);
    Task<> QuitAnim();
    Task<> RetryBtnAnim();
    Task<> GameoverCloseBtnAnim();

    bool IsUserWon = false;
};
