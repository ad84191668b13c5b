#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class AnimatorEvents;
class AreaObjectDetails;
struct Area;

// Shows the castle area behind the home screen with all that the player has built there, lets a bought task build itself, and
// replays a whole area for the gallery.
class AreaManager : public Component {
public:
    static inline Ref<AreaManager> Instance;
    static inline Event<> OnAreaCompleted;  // its last task is bought
    static inline Event<> OnViewComplete;   // the player's own area is back after a replay

    int CurrentArea = 1;  // its number
    int TotalTaskCounts = 0;
    bool allObjectLoaded = false, IsAreaCompleted = false;

    // What is shown: during a replay, the area that is viewed. None when it couldn't be loaded.
    Shared<Area> ActiveArea;
    Ref<AreaObjectDetails> ActiveAreaDetails;
    static Shared<Area> LoadedArea(int areaId);

    // ---- Building ----

    Task<> OnObjBtnClick(int task);  // it is paid for
    void OnTasksOfAreaComplete();
    Task<> OpenArea();  // the record has moved on to the next one
    void SetAreaCompleted(bool value);

    // ---- Replays ----

    void ViewArea(int areaId);
    void FinishReveal();  // all is built at once
    void CloseViewArea();

    // ---- Where the current area comes from, by the list of areas ----

    static std::string GetCurrentBundleUrl();
    static std::string GetCurrentBundleName();
    static int GetCurrentBundleVersion();

private:
    void OnCreate() override;
    void OnStart() override;
    void MoveOnFromFinishedArea();

    void InitMETA(int areaId);
    void Activate(Shared<Area> area);
    void CheckTaskPlace();
    void ShowPlaced(int task);
    void TriggerTaskAnimation(int task);
    void NewAreaStartAnimationUnlocked();
    Task<> Reveal();

    Ref<AnimatorEvents> handler_ = InScene("Grounds");  // areas stand below it
    Ref<SceneObject> Veil = InScene("Veil"), OpenAreaParticle = InScene("OpenAreaParticle");
    Shared<Area> AreaLoaded;  // the player's own, set aside during a replay
    Ref<AreaObjectDetails> SaveSpawnObj, viewablearea;
    Running reveal_;
};
