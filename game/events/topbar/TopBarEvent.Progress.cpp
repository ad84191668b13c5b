#include "game/events/topbar/TopBarEvent.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/time/Wait.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/EventManager.h"
#include "game/events/HandOff.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/events/topbar/MilestoneBar.h"
#include "game/events/topbar/TopBarProgress.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/WorldUnit.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/Shows.h"
#include "game/screens/StackManager.h"
#include "game/widgets/BezierAnimator.h"

// The bar replays what a won level has done to the ladder. The record is right before anything moves.

using namespace Constants::AnalyticsEvents;
using namespace Constants::Time;
namespace Animations = Constants::ANIMATIONS;

ENLIST(HandOff::Events,
       {Constants::Event::ZuziruzUzazuV3::Id, [] { return bool(TopBarEvent::Instance); },
        [] { return TopBarEvent::Instance->ShowEventProgressOnGameStart(); }, TopBarEvent::SkipEventProgressOnGameStart});
ENLIST(DashboardAutoOpen::EventRewards, [] { return TopBarEvent::Instance && TopBarEvent::Instance->HasRewards(); });

namespace {

constexpr Vector3 Large{1.85f, 1.85f, 1};  // a reward of the bar in the middle of the screen

Vector3 Steps(float x, float y) { return {x * WorldUnit, y * WorldUnit, 0}; }
Vector3 Middle() { return RewardController::OfScene()->Object().WorldPosition(); }
Vector3 RewardStand() { return Middle() + Steps(0, -6); }  // a reward hovers three steps above it

void ReportFailure(const char* where) {
    AnalyticsSDK::LogActivityEvent(
        DEV_EXCEPTION_EVENT,
        {.kingdom = where, .phylum = "Exception", .analyticsClass = MessageOf(), .order = AnalyticsSDK::NowText()});
}

bool IsAnythingOpen() {
    return std::ranges::any_of(StackManager::Instance->Stacks, [](auto& screen) { return screen && screen->IsActiveInScene(); });
}

// The player may be asked just now whether to leave the game: what comes by itself waits for the answer, and a moment longer, in
// which whoever said yes is gone.
Task<> UntilNothingIsOpen() {
    while (IsAnythingOpen()) {
        co_await Until([] { return !IsAnythingOpen(); });
        co_await Seconds(0.25);
    }
}

Task<> ShowPaid(TopBarProgress::EventRewardsCollection collection) {
    const std::string title = LocalizationData::GetLocalizedString(Localize::TEXT_CHESTREWARDTITLE_ZUZIRUZ_UZAZU);
    if (collection.Paid.Rewards().empty()) co_return;
    co_await UntilNothingIsOpen();
    co_await (collection.Chest.empty()
                  ? ShowRewards(collection.Paid, title)
                  : ShowChest(collection.Paid, {.OpensByItself = true, .Chest = collection.Chest, .Title = title}));
}

bool HasEnvelopeReward(const TopBarProgress& progress) {
    for (const auto& collection : progress.RewardsCollectionList)
        if (StampCollectionRewardController::HasEnvelope(collection.Paid.Rewards())) return true;
    return false;
}

}

bool EventManager::ShouldShowEventProgressOnGame() {
    return TopBarEvent::Instance && TopBarEvent::Instance->ShouldShowEventProgressOnGame();
}

bool TopBarEvent::ShouldShowEventProgressOnGame() const {
    return isEventTimerOn && TopBarProgress::HasLevelFor(*progressBarEvent);
}

bool TopBarEvent::HasRewards() const try {
    return isShowingRewards_ || (progressBarEvent && TopBarProgress::WouldReachMilestone(*progressBarEvent));
} catch (...) {
    ReportFailure("HasRewards");
    return false;
}

void TopBarEvent::SkipEventProgressOnGameStart() try {
    const auto event = EventManager::Instance->GetProgressBarEvent().As<Zadivavor::Event>();
    if (!event || TopBarProgress::TakeIn(*event).Fills.empty()) return;
    const int achieved = event->ZuziruzUzazuProgresss()->MilestoneRequirementAchieved;
    AnalyticsSDK::LogActivityEvent(
        DEV_EVENT,
        {.kingdom = "SkipEventProgressOnGameStart", .phylum = "zuziruz uzazu", .analyticsClass = std::to_string(achieved)});
} catch (...) {
    ReportFailure("SkipEventProgressOnGameStart - Topbar");
}

Task<> TopBarEvent::ShowEventProgressOnGameStart() {
    if (!ShouldShowEventProgressOnGame()) co_return;
    const Shared<Zadivavor::Event> event = progressBarEvent;
    const TopBarProgress progress = TopBarProgress::TakeIn(*event);
    if (progress.Fills.empty()) co_return;

    isReplaying_ = true;
    isShowingRewards_ = progress.MilestonesAchieved() > 0;
    try {
        co_await Replay(progress);
        if (HasEnvelopeReward(progress)) {
            co_await UntilNothingIsOpen();
            co_await StampCollectionRewardController::ShowRewardAndWait();
        }
    } catch (...) {
        AnalyticsSDK::LogException("TopBarEvent.ShowEventProgressOnGameStart");
    }
    isShowingRewards_ = isReplaying_ = false;
    Bar->MilestoneReward->Object().SetActive(true);  // it may have been lifted out
    if (event->UserProgress->IsEventCompleted || isDisabledMeanwhile_)
        DisableEvent();
    else if (progress.MilestonesAchieved() > 0)
        UpdateEventUI(*Bar);
}

// One milestone is handed over before the bar goes on; several run through first and are handed over together.
Task<> TopBarEvent::Replay(TopBarProgress progress) {
    co_await ShowCollectedCards(progress.Cards, progress.AreDoubled);
    co_await Bar->FillTo(progress.Fills.front().To);
    if (progress.MilestonesAchieved() == 1) {
        co_await ShowSingleRewardAnimation(progress);
        if (progress.Fills.Count() > 1) co_await Bar->FillTo(progress.Fills.back().To);
        co_return;
    }
    for (int index = 1; index < progress.Fills.Count(); index++) {
        co_await SwapRewardFor(progress.Fills[index].Step);
        co_await Bar->FillTo(progress.Fills[index].To);
    }
    for (int index = 0; index < progress.RewardsCollectionList.Count(); index++)
        co_await ShowPaid(progress.RewardsCollectionList[index]);
}

Task<> TopBarEvent::ShowCollectedCards(int count, bool areDoubled) {
    const Ref<SceneObject> cards = Templates::Make("TopBar/CollectedCards", Object());
    cards->SetWorldPosition(Middle());
    cards->Find("Cards/Icon")->Get<Image>()->SetSprite(Bar->MilestoneRequirementIcon->Sprite());
    cards->Find("Cards/Count")->Get<Text>()->SetText(std::to_string(areDoubled ? count / 2 : count));
    cards->Find("Cards/DoubledCount")->Get<Text>()->SetText(std::to_string(count));
    AudioManager::Instance->Play_CardDrawClip();
    co_await cards->Get<Animator>()->Play(areDoubled ? Animations::ITEM_COLLECTED_2X_UPDATED
                                                     : Animations::ITEM_COLLECTED_UPDATED);

    SceneObject& counter = Bar->MilestoneRequirementIcon->Object();
    const Vector3 from = cards->WorldPosition(), to = counter.WorldPosition();
    co_await BezierAnimator::Animate({from, from + Steps(-3, -4), to + Steps(-3, -4), to + Steps(0, 0.5f)}, cards,
                                     InterpolationType::Linear, ZUZIRUZ_UZAZU_REDCARDS_ANIM_DELAY, 0, nullptr, nullptr,
                                     {0.45f, 0.45f, 0.45f});
    SceneObject::Destroy(cards);
    RewardController::Sparkle("StarExplosion", to);
    RewardController::PunchScaleAnimForRewardCollect(counter);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}

Task<> TopBarEvent::SwapRewardFor(Shared<Milestone> step) {
    co_await MilestoneRewardAnimator->Play(Animations::REWARD_SCALE_DOWN);
    Bar->Show(*step, 0);
    co_await MilestoneRewardAnimator->Play(Animations::REWARD_SCALE_UP);
}

// ---- One milestone ----

// A copy of the bar's reward takes its place, above all popups.
Ref<SceneObject> TopBarEvent::LiftReward() const {
    SceneObject& reward = Bar->MilestoneReward->Object();
    const Ref<SceneObject> copy = SceneObject::Clone(reward, RewardController::OfScene());
    copy->SetWorldPosition(reward.WorldPosition());
    copy->SetActive(true);
    reward.SetActive(false);
    return copy;
}

Task<> TopBarEvent::ShowSingleRewardAnimation(TopBarProgress progress) {
    const Ref<SceneObject> reward = LiftReward();
    const Vector3 from = reward->WorldPosition(), to = RewardStand();
    if (progress.RewardsCollectionList.front().Chest.empty())
        co_await BezierAnimator::Animate({from, from + Steps(-6, 6), to + Steps(0, 5), to + Steps(0, 3)}, reward,
                                         InterpolationType::Linear, ZUZIRUZ_UZAZU_REWARD_ANIM_DELAY, 0, nullptr, nullptr, Large);
    SceneObject::Destroy(reward);
    co_await ShowPaid(progress.RewardsCollectionList.front());
    if (!progressBarEvent->UserProgress->IsEventCompleted) co_await ShowSingleRewardToProgressBarAnimation();
}

Task<> TopBarEvent::ShowSingleRewardToProgressBarAnimation() {
    Bar->Show(*progressBarEvent->GetCurrentMilestone(), 0);
    Bar->MilestoneReward->Object().SetActive(false);
    co_await Seconds(0.5);
    const Ref<SceneObject> reward = LiftReward();
    const Vector3 from = RewardStand() + Steps(0, 3), to = reward->WorldPosition();
    reward->SetWorldPosition(from);
    RewardController::Sparkle("StarExplosion", from);
    co_await ScaleTo(reward, Large, 0.3, Ease::OutBack).From(0.0f);
    co_await Seconds(0.7);
    co_await BezierAnimator::Animate({from, from + Steps(0, 6), to + Steps(-6, 3), to}, reward, InterpolationType::Linear,
                                     ZUZIRUZ_UZAZU_REWARD_ANIM_DELAY);
    SceneObject::Destroy(reward);
    Bar->MilestoneReward->Object().SetActive(true);
    RewardController::Sparkle("StarExplosion", to);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
}
