#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "game/screens/Animating.h"

class AreaCompleteBinder;

// Leads from a finished area to the next one: its chest, the banner with trumpets, the replay, the download, the unlock. No
// popup opens by itself meanwhile.
class AreaProgress : public Component {
public:
    static inline Ref<AreaProgress> Instance;

    static bool CanMoveOn();  // there is a next area, and the player may enter it
    bool IsUnderWay() const { return isUnderWay_; }

    void Celebrate();  // pays the chest; all else follows
    void OpenAreaScreenCompleted();
    void SkipAnimationAndCloseAreaScreen();

    void NextArea();
    void OnDownloadComplete(bool success);
    void NextAreaUnlocked();

private:
    void OnCreate() override;

    Task<> OpenChest();
    Task<> PlayFanfare();
    Task<> CloseAreaScreenCompleted();
    void CloseAreaScreen();

    void Begin();
    void End(double seconds = 0);

    Ref<AreaCompleteBinder> screen_;
    Running fanfare_, ending_;
    bool IsSkipped = false, isUnderWay_ = false;
    std::optional<Animating> isCelebrating_;  // after the chest, until the banner has gone
};
