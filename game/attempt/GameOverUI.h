#pragma once

#include <string>

#include "engine/scene/Component.h"

class Text;

// The popup after a lost level: takes the coins of the level's wallet into the account, then offers boosters for the next try
// and recommends one.
class GameOverUI : public Component {
public:
    static inline Ref<GameOverUI> Instance;

    Ref<SceneObject> SelectBoostersTextObject = InScene("SelectBoostersTextObject");
    Ref<SceneObject> BoostersAwait = InScene("BoostersAwait");  // in its place while all are locked
    Ref<SceneObject> BoosterUI = InScene("BoosterUI");
    Ref<SceneObject> LeftBoosterTip = InScene("LeftBoosterTip");    // over the lucky dice
    Ref<SceneObject> RightBoosterTip = InScene("RightBoosterTip");  // over the slicer
    Ref<SceneObject> WindmillBoosterTip = InScene("WindmillBoosterTip");
    Ref<Text> infoText = InScene("infoText");
    Ref<SceneObject> LevelFailPlayButton = InScene("LevelFailPlayButton");
    Ref<SceneObject> watchAdPlacement = InScene("watchAdPlacement");

    static void OfferAd();  // coins for watching one
    void CloseTooltip() { HideTipForAllBoosters(); }
    void HideTipForAllBoosters();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void ShowLives(const char*& step);
    void SendWalletToCounter(const char*& step);
    void onWalletTransitionComplete();
    Task<> WaitForPopup();
    void onAddCoinsFromWalletComplete();
    Task<> RecommendLater();
    void OnTimerComplete();
    void LogBoosterRecommendedEvent(const std::string& boosterName);

    bool hasInitialized = false;  // the first showing has got through
    bool isShowingTip = false;
};
