#pragma once

#include "engine/scene/Component.h"
#include "game/win/GameWinType.h"

class AffectionMeterController;

// A solved puzzle: it makes the dog's streak longer, and is celebrated, in place of the king and the coins, with a title, his run
// home and his hearts.
class DaviPuzzleWin : public Component {
public:
    static inline Ref<DaviPuzzleWin> Instance;

    bool hasDaviLevelWon = false;
    void RecordDaviWin();                 // once
    GameWinType DaviPuzzleWinTextAnim();  // tells which title it has chosen
    void ShowAffectionMeter();
    bool IsDogAffectionShown = false;  // a tap leads home

private:
    void OnCreate() override { Instance = this; }

    Task<> ContinueDaviWinFlow();
    static void LogDaviLevelWinEvent();
    static void LogDaviStreakIncrease();

    Ref<SceneObject> PawsomeWinAnim = InScene("PawsomeWinAnim"), BelovedWinAnim = InScene("BelovedWinAnim");
    Ref<SceneObject> CherishedWinAnim = InScene("CherishedWinAnim");
    Ref<SceneObject> AffectionMeterOverlay = InScene("AffectionMeterOverlay");
    Ref<SceneObject> AffectionMeterObject = InScene("AffectionMeterObject");
    Ref<AffectionMeterController> AffectionMeter = InScene("AffectionMeterObject");
};
