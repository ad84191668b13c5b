#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class DateTime;

// How long the dog sleeps after a meal. It lives as long as the app; the moment of the meal stands in the player's record.
class CoinHarvestTimeHandle : public Component {
public:
    static inline Ref<CoinHarvestTimeHandle> Instance;
    static inline Event<std::string> OnHarvestTimeUpdate;  // each second: the time that is left, or that he waits

    bool IsHarvestStart = false;      // he was fed, and sleeps
    bool IsHarvestCompleted = false;  // he has woken; this holds over the other
    int HarvestTimeCompleted = 0;     // how many sleeps have fitted in since the meal
    std::string HarvestRemainingTime;

    static bool IsPetAvailable();
    static std::string AvailableText();
    static int SecondsLeft();  // a whole sleep when he was never fed

    // The caller saves.
    void OnHarvestRewardCollect() { ResetHarvestCoins(); }
    void ResetHarvestCoins();
    void StartHarvestCoins();

    void ClearHarvestTimer();  // wakes him at once
    void RestoreData();
    void TimeHandle();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPause(bool paused) override;

    void OnHarvestComplete();
    static void StoreData(DateTime LostTimes);
};
