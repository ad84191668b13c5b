#pragma once

#include "engine/scene/Component.h"
#include "game/hud/GameWinType.h"

class AffectionMeterController;

// How a solved puzzle is celebrated, in place of the king and the coins: a title, the dog's run home, and his hearts.
class DaviPuzzleWin : public Component {
public:
    static inline Ref<DaviPuzzleWin> Instance;

    GameWinType DaviPuzzleWinTextAnim();  // tells which title it has chosen
    void ShowAffectionMeter();

private:
    void OnCreate() override { Instance = this; }

    Task<> ContinueDaviWinFlow();
    static void LogDaviStreakIncrease();

    Ref<SceneObject> PawsomeWinAnim = InScene("PawsomeWinAnim"), BelovedWinAnim = InScene("BelovedWinAnim");
    Ref<SceneObject> CherishedWinAnim = InScene("CherishedWinAnim");
    Ref<SceneObject> AffectionMeterOverlay = InScene("AffectionMeterOverlay");
    Ref<SceneObject> AffectionMeterObject = InScene("AffectionMeterObject");
    Ref<AffectionMeterController> AffectionMeter = InScene("AffectionMeterObject");
};
