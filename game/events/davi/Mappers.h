#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/screens/OverlayPopupMapper.h"

// The parts of the dog's popups. Their buttons name their operations in the templates.

// How full the crate is, along a ring or a bow of `Sweep` degrees. Sparkles, if it has any, ride on the end of the fill.
class CrateGauge : public Component {
public:
    float Value() const { return value_; }
    void SetValue(float value);
    Task<> AnimateFillChange(float from, float to, float seconds);

private:
    Ref<Image> Fill = InScene("Fill");
    Ref<SceneObject> FXHolder = Maybe("FXHolder");
    Setting<float> Sweep{"Sweep", 360};
    float value_ = 0;
};

// "Win 3 more levels to unlock the crate"
class CrateUnlockLevelCountdownController : public Component {
public:
    void SetText(int levelsRemaining);
};

class DaviDayOutPopupMapperBase : public OverlayPopupMapper {};

struct DaviCrateArrivalMapper : DaviDayOutPopupMapperBase {
    Ref<Animator> CrateArrivalAnimator = InScene("CrateArrival");
};

struct DaviCrateLandingMapper : DaviDayOutPopupMapperBase {
    Ref<Animator> CrateLandingAnimator = InScene("CrateLanding");
    Ref<CrateUnlockLevelCountdownController> WinLevelsAnimationText = InScene("WinLevels");
    Ref<CrateGauge> CrateAnimationProgressImage = InScene("Gauge");
    Ref<Text> CrateAnimationLevelProgressText = InScene("LevelProgress");
    Ref<SceneObject> CrateObjectForAnimation = InScene("FlyingCrate");
    Ref<FadeGroup> Around = InScene("Around");  // all but the crate
};

struct DaviCratePopupMapper : DaviDayOutPopupMapperBase {
    Ref<Animator> CrateCongratsAnimator = InScene("CratePopup");
    Ref<CrateGauge> ProgressImage = InScene("Gauge");
    Ref<CrateUnlockLevelCountdownController> WinLevelsText = InScene("WinLevels");
    Ref<Button> TapButton = InScene("TapToContinueBtn");
};

struct DaviKennelPopupMapper : DaviDayOutPopupMapperBase {
    Ref<Animator> BasketDogAnimator = InScene("BasketDog"), BirdAnimator = InScene("BirdOnFence");
    Ref<SceneObject> PetRevelBg = InScene("PetRevelBg"), DaviPathBlocks = InScene("DaviPathBlocks");
    Ref<SceneObject> JoiningText = InScene("JoiningText"), AllPawsText = InScene("AllPawsText"),
                     WelcomeText = InScene("WelcomeText");
    Ref<SceneObject> Confetti1 = InScene("Confetti1"), Confetti2 = InScene("Confetti2");
    Ref<SceneObject> PetRevealTapToContinue = InScene("PetRevealTapToContinue");
};

struct DaviLostPopupMapper : DaviDayOutPopupMapperBase {};
struct DaviHarvestPopupMapper : DaviDayOutPopupMapperBase {};

// A popup of the dog, made at once and still hidden, under the parent that it names or else under `fallbackParent`. None when it
// can't be made, which is reported under `tag`.
Ref<SceneObject> InstantiateLazyPopup(const std::string& path, SceneObject& fallbackParent, const char* tag);

template <class Mapper>
bool CoinHarvestUI::Load(Ref<Mapper>& mapper, const char* name) {
    if (mapper) return true;
    const Ref<SceneObject> popup = InstantiateLazyPopup(PopupFolder.Get() + name, Object(), "CoinHarvestUI.InstantiateLazyPopup");
    if (popup) mapper = popup->Get<Mapper>();
    return bool(mapper);
}
