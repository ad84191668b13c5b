#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Button;
class Canvas;
class Text;

// The player's coins, in a level's corner. The counter runs to each new value, and comes in front of popups where coins matter.
class CoinCounter : public Component {
public:
    static inline Ref<CoinCounter> Instance;

    void LevelStart();  // the level scene calls it

    Ref<Button> CoinButton = Maybe("Coins");  // answers taps only while the counter stands at its own place
    Ref<Canvas> CoinCanvas = Maybe("Coins");
    Ref<Text> CoinText = Maybe("Coins/Value");
    Ref<SceneObject> CoinPurchaseIcon = Maybe("Coins/Plus");

    // ---- Its two runs: to the total of a changed score, and while the player plays in quick steps of 1, 11, 111 ... ----

    int TotalCoins = 0;
    void ScoreUpdated(int CoinCount, int StarCount, int TrophiCount);

    int Coins = 0;
    Task<> CoinTextAnim(bool textScale);
    int GetValueToAddInCoins(int target) const;
    Running coinUpdate;

    // ---- In front of popups ----

    void OnCoinInStore(bool ShouldShowLivesHUD);
    void CloseCoinInStore();
    void SetCoinToDefault();
    void SetCoinToOverride();                // under a tutorial's tip
    void StandInForPause(bool isPauseGone);  // in the place of the pause button, or beside it

private:
    void OnCreate() override { Instance = this; }
    void OnEnable() override;
    void OnDisable() override;

    int scoreListener_ = 0;
    Tween running_;
};
