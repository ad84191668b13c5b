#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/time/Wait.h"
#include "engine/ui/Graphic.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/DaviLevels.h"
#include "game/events/davi/Mappers.h"
#include "game/foundation/ScriptableDataExtension.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Time.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/widgets/BezierAnimator.h"

COMPONENT(CoinHarvestUI, OnCrateLandingClick);

using namespace Davi;
using ServerDataConfig::CurrentLevelIndex;
namespace Animations = Constants::ANIMATIONS;

namespace {

constexpr float FillSeconds = 1, FlightSeconds = Constants::Time::CRATE_TO_ICON_BEZIER_ANIM_DELAY;

void LiftOverBackdrop(SceneObject& object, int order) {
    ScriptableDataExtension::AddCanvas(object, order);
    object.Get<Canvas>()->SetLayer(Constants::Layers::UI);
}

void KennelOrCrateIconBezierAnimation(Ref<SceneObject> moving, Vector3 end, float seconds, float targetScale) {
    const Vector3 start = moving->WorldPosition();
    BezierAnimator::Animate({start, start + Vector3{60, 160, 0}, end + Vector3{-60, 160, 0}, end + Vector3{10, 0, 0}}, moving,
                            InterpolationType::Linear, seconds, 0, nullptr, nullptr, {targetScale, targetScale, targetScale});
}

// The picture stands on its pivot, and rests at the last of these heights.
Task<> IconImageSquashAndStretchSequence(Ref<SceneObject> image) {
    for (const float height : {1.3f, 1.6f, 1.49f}) co_await ScaleTo(image, {image->Scale().x, height, 1}, 0.1, Ease::OutQuad);
}

}

float CoinHarvestUI::CalculateProgressIncrementPerLevel() const { return maxProgress / std::max(1, kennelRevealLevelIndex); }

float CoinHarvestUI::CalculateProgressBarValue() const {
    return LevelsLeft() > 0 ? CalculateProgressIncrementPerLevel() * CurrentLevelIndex() : maxProgress;
}

int CoinHarvestUI::LevelsLeft() const { return kennelRevealLevelIndex - CurrentLevelIndex(); }

std::string CoinHarvestUI::LevelProgress(int levelsWon) const {
    return fmt::format("{} / {}", std::min(levelsWon, kennelRevealLevelIndex - 1), kennelRevealLevelIndex - 1);
}

void CoinHarvestUI::StartCrate() {
    if (Player().hasUserUnlockedCrate) Set(UNLOCKED_CRATE);  // the game may have ended between the save and the flag
    if (!IsSet(CRATE_DROP_ANIMATION) || CurrentLevelIndex() < DaviLevels::CrateDrop()) return;
    if (!IsSet(UNLOCKED_CRATE) || LevelsLeft() > 0)
        iconFill_ = Run(ShowLockedCrate());
    else if (!IsDogFeedSystemEnabled())
        ShowLockedKennel();
}

// ---- The drop ----

Task<> CoinHarvestUI::ShowKennelArrivalAnimation() {
    const InputLock quiet;
    // Without its parachute it arrives all the same: this level is its only chance.
    if (Load(_crateArrivalMapper, "CrateArrivalAnim")) {
        AudioManager::Instance->Stop_BackgroundClip();
        _crateArrivalMapper->Object().SetActive(true);
        co_await _crateArrivalMapper->CrateArrivalAnimator->Play(Animations::CRATE_ARRIVAL_ANIMATION);
        AudioManager::Instance->Play_BackgroundClip();
        SceneObject::Destroy(&_crateArrivalMapper->Object());
    }
    Set(CRATE_DROP_ANIMATION);
    Player().hasUserViewedKennelCrateDropAnimation = true;
    Save();
    co_await LandCrate();
}

Task<> CoinHarvestUI::LandCrate() {
    if (!Load(_crateLandingMapper, "CrateLandingAnim")) {
        iconFill_ = Run(ShowLockedCrate());
        co_return GiveUp();
    }
    const Ref<DaviCrateLandingMapper> landing = _crateLandingMapper;
    landing->WinLevelsAnimationText->SetText(LevelsLeft());
    landing->CrateAnimationLevelProgressText->SetText(LevelProgress(CurrentLevelIndex() - 1));
    landing->CrateAnimationProgressImage->SetValue(0);
    DaviBackGround->SetActive(true);
    Extends::OpenPopup(&landing->Object());
    co_await landing->CrateLandingAnimator->Play(Animations::CRATE_LAND_ANIMATION);
}

Task<> CoinHarvestUI::OnCrateLandingClick() {
    Closing::Click();
    {
        const InputLock quiet;
        co_await CrateToIconBezierAnimation();
    }
    Closing::CloseSound();
    DaviBackGround->SetActive(false);
    Run(CloseAndDestroy(&_crateLandingMapper->Object()));
    Set(SHOULD_SHOW_USER_LEVEL_PROGRESS, false);
    DashboardTutorial::Instance->onCheckKennelArrivalEventFinish();
    iconFill_ = Run(ShowLockedCrate());
}

Task<> CoinHarvestUI::CrateToIconBezierAnimation() {
    const Ref<SceneObject> crate = _crateLandingMapper->CrateObjectForAnimation;
    LiftOverBackdrop(*crate, 1);
    KennelOrCrateIconBezierAnimation(crate, CrateIcon->WorldPosition(), FlightSeconds, 0.25f);
    FadeTo(_crateLandingMapper->Around, 0, 0.2);

    const Ref<SceneObject> ring = &CrateProgressImage->Object();
    for (const Ref<SceneObject>& part : {CrateIconCrateImage, ring, CrateMiniObject}) part->SetActive(false);
    CrateLevelProgressText->SetText(LevelProgress(CurrentLevelIndex() - 1));
    CrateIcon->SetActive(true);
    LiftOverBackdrop(*CrateIcon, 0);
    for (const Ref<SceneObject>& part : {CrateIcon, CrateScoreObjectForAnimation}) ScaleTo(part, 1, FlightSeconds).From(0.0f);
    co_await Seconds(FlightSeconds);

    crate->SetActive(false);
    CrateIconCrateImage->SetActive(true);
    Run(IconImageSquashAndStretchSequence(CrateIconCrateImage));
    co_await Seconds(FlightSeconds);

    SceneObject::Destroy(*CrateIcon->Get<Canvas>());
    for (const Ref<SceneObject>& part : {ring, CrateMiniObject}) part->SetActive(true);
}

// ---- The icon ----

Task<> CoinHarvestUI::ShowLockedCrate() {
    const float value = CalculateProgressBarValue();
    CrateIcon->SetActive(true);
    CrateLevelProgressText->SetText(LevelProgress(CurrentLevelIndex() - 1));
    if (!IsSet(IS_CRATE_ICON_SHOWN)) {
        Set(IS_CRATE_ICON_SHOWN);
        CrateProgressImage->SetValue(0);
        co_await Seconds(1);
        co_await CrateProgressImage->AnimateFillChange(0, value, FillSeconds);
        co_await OpenIfFull();
    } else if (IsSet(SHOULD_SHOW_USER_LEVEL_PROGRESS)) {  // the last win is still to be shown
        CrateLevelProgressText->SetText(LevelProgress(CurrentLevelIndex() - 2));
        CrateProgressImage->SetValue(value - CalculateProgressIncrementPerLevel());
    } else {
        CrateProgressImage->SetValue(value);
        if (value == maxProgress) onCrateIconClick(false);
    }
}

Task<> CoinHarvestUI::ShowUserLevelCrateProgressAnimation() {
    iconFill_.Stop();  // a first fill may still be under way
    Set(SHOULD_SHOW_USER_LEVEL_PROGRESS, false);
    {
        const InputLock quiet;  // a full crate opens before the player goes on
        co_await CrateIconAnimator->Play(Animations::MINI_CRATE_WIN);
        CrateLevelProgressText->SetText(LevelProgress(CurrentLevelIndex() - 1));
        const float value = CalculateProgressBarValue();
        co_await CrateProgressImage->AnimateFillChange(value - CalculateProgressIncrementPerLevel(), value, FillSeconds);
    }
    co_await OpenIfFull();
}

Task<> CoinHarvestUI::OpenIfFull() {
    if (CalculateProgressBarValue() != maxProgress) co_return;
    if (DashboardAutoOpen::IsAnyCurrent({PopupName::CRATE_PROGRESS, PopupName::CRATE_ARRIVAL}))
        co_await OpenFullCrate();
    else
        onCrateIconClick(false);
}
