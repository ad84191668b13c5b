#include "game/events/davi/DaviActivity.h"

#include "engine/motion/Animator.h"
#include "engine/time/Wait.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/Common.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/screens/Closing.h"

namespace Words = Constants::AnalyticsConstants;
namespace Animations = Constants::ANIMATIONS;

COMPONENT(DaviActivity, OnActivityClick, OnTooltipCloseClick);

// The dog's animation brings a bowl of its own.
class DaviFeedActivity : public IDaviActivityPerformer {
    Ref<SceneObject> Bowl = InScene("Thing");

    void Perform(DaviActivity& context) override {
        context.OnPerformActivity("WDO_Davi_Eating");
        Bowl->SetActive(false);
    }
};
COMPONENT(DaviFeedActivity);

// He does nothing with these yet.
class DaviBallActivity : public IDaviActivityPerformer {};
class DaviGroomActivity : public IDaviActivityPerformer {};
class DaviLoopActivity : public IDaviActivityPerformer {};
class DaviRopeActivity : public IDaviActivityPerformer {};
COMPONENT(DaviBallActivity);
COMPONENT(DaviGroomActivity);
COMPONENT(DaviLoopActivity);
COMPONENT(DaviRopeActivity);

static int CurrentStreak() {
    const auto& progress = Davi::Player().DaviDailyPuzzleProgress;
    return progress ? progress->CurrentStreak : 0;
}

void DaviActivity::Init(bool isAvailable, std::function<void(std::string)> onPerform,
                        std::function<void(DaviActivity&)> onTooltip) try {
    isActivityUnlocked = ExperimentHelper::IsDaviActivityUnlocked(activityName, CurrentStreak()) && ActivityPerformer();
    if (!isActivityUnlocked && !ExperimentHelper::IsDaviDailyPuzzleEnabled()) return Object().SetActive(false);

    OnPerformActivity = std::move(onPerform);
    OnTooltipInteraction = std::move(onTooltip);
    isActivityAvailable = isAvailable;
    if (ownSprite_.empty()) ownSprite_ = activityImage->Sprite();
    activityImage->SetSprite(isActivityUnlocked ? ownSprite_ : disabledSprite.Get());
    marker->SetActive(isActivityUnlocked && isAvailable);
    Get<Button>()->SetInteractable(true);
    HideHandIndicator();
} catch (...) {
    AnalyticsSDK::LogException("DaviActivity.Init");
}

void DaviActivity::OnActivityClick() {
    HideHandIndicator();
    if (tooltip->IsActive()) return OnTooltipCloseClick();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::Home::DAVI_KENNEL, .phylum = activityName.Get()});
    if (!isActivityUnlocked) return Refuse(Localize::DAVI_DAY_OUT_ACTIVITY_LOCKED_TOOLTIP);
    if (!isActivityAvailable) return Refuse(Localize::DAVI_DAY_OUT_ACTIVITY_WAIT_TOOLTIP);

    Closing::Click();
    OnTooltipInteraction(*this);
    ActivityPerformer()->Perform(*this);
    AnalyticsSDK::LogUIViewedEvent(Words::Home::DAVI_INTERACTION, {.phylum = activityName.Get()});
}

void DaviActivity::Refuse(Localize why) {
    AudioManager::Instance->Play_AreaLockButtonClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    tooltipText->SetText(LocalizationData::GetLocalizedString(why));
    ShowTooltip();
    Get<Animator>()->Play(Animations::VIBRATES);
}

void DaviActivity::MarkAsUnavailable() {
    isActivityAvailable = false;
    marker->SetActive(false);
    Get<Button>()->SetInteractable(false);
    HideHandIndicator();
}

void DaviActivity::EnableActivtyImage() { activityImage->Object().SetActive(true); }

// ---- The tooltip ----

void DaviActivity::ShowTooltip() {
    tooltip->SetActive(true);
    tooltipAnimator->Play(Animations::TOOLTIP_OPEN);
    OnTooltipInteraction(*this);
    tooltipCloseButton->SetActive(true);
}

void DaviActivity::CloseTooltip() {
    if (!tooltip->IsActive() || closeTooltipCoroutine) return;
    tooltipAnimator->Play(Animations::TOOLTIP_CLOSE);
    closeTooltipCoroutine = Run(DisableTooltipObjectAnim());
    OnTooltipInteraction(*this);
}

Task<> DaviActivity::DisableTooltipObjectAnim() {
    co_await Seconds(0.17);
    DisableTooltipObject();
}

void DaviActivity::DisableTooltipObject() { tooltip->SetActive(false); }

void DaviActivity::OnTooltipCloseClick() {
    if (!tooltip->IsActive()) return tooltipCloseButton->SetActive(false);
    Closing::Click();
    CloseTooltip();
}

// ---- The hand ----

void DaviActivity::ShowHandIndicator() {
    if (handIndicator) handIndicator->SetActive(true);
}

void DaviActivity::HideHandIndicator() {
    if (handIndicator) handIndicator->SetActive(false);
}
