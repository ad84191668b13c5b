/*
 * Shows the ladder of rewards and plays what has happened on it since the player last looked.
 * SetupEventPopup has to come first, as it stores the pass that the rest reads, and it draws the
 * track as last seen, not as it is. AnimateEventProgressInPopup then moves the bar and unlocks
 * cells up to the real progress, noting in the player's record how far it has shown. On each late
 * frame, twins of the ruby and the activate button take over at the edge for those that have
 * scrolled out.
 */
#include "game/events/monthlypass/MonthlyPassTrack.h"

#include <fmt/format.h>

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassPopupBonusBankView.h"
#include "game/events/monthlypass/MonthlyPassPopupRewardView.h"
#include "game/events/shared/MilestoneTooltip.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/rewards/TapPrompt.h"
#include "game/widgets/BtnAnimation.h"
#include "game/widgets/Tooltip.h"

COMPONENT(MonthlyPassTrack);

// A button counts if it is the activate button or its twin in the track above it; a button outside
// a track doesn't.
ENLIST(BtnAnimation::IsMonthlyPassActivateButton, [](const SceneObject& button) {
    const Ref<MonthlyPassTrack> track = button.GetAbove<MonthlyPassTrack>();
    return track && (track->ActivateButton.Get() == &button || track->DummyActivateButton.Get() == &button);
});

using enum MilestoneRewardStatus;
using enum MonthlyPassRewardType;

namespace {

constexpr double SlideSeconds = 0.5;
constexpr int StonesInFirstView = 4;

// Exactly so many, made from the template as they are needed
template <class View>
void Provide(List<Ref<View>>& views, int count, const char* look, SceneObject& row) {
    while (views.Count() < count) views.Add(Templates::Make(look, row)->Get<View>());
    // Surplus views go from the end, so those that stay keep their index.
    for (; views.Count() > count; views.pop_back()) SceneObject::Destroy(views.back()->Object());
}

float WorldX(const SceneObject& object) { return object.WorldPosition().x; }

}

void MonthlyPassTrack::OnCreate() {
    RewardsScrollRect->Moved.Add(this, [this](Vector2) { RewardTooltip->Bubble()->Hide(); });
}

MonthlyPassEventUserProgress& MonthlyPassTrack::Progress() const { return *Pass->MonthlyPassProgress(); }

bool MonthlyPassTrack::IsClaiming() const {
    const auto isClaiming = [](const Ref<MonthlyPassPopupRewardView>& cell) { return cell->IsClaiming(); };
    return std::ranges::any_of(FreeRewards, isClaiming) || std::ranges::any_of(VIPRewards, isClaiming);
}

void MonthlyPassTrack::Cheer() {
    // The running cheer is stopped first, or its "Waits" would cut the new one short: a cheer 1
    // second after another would last only half a second.
    cheering_.Stop();
    cheering_ = Run(RestKing());
}

Task<> MonthlyPassTrack::RestKing() {
    King->Play("Cheers");
    co_await Seconds(1.5);
    King->Play("Waits");
}

// ---- As it was last seen ----

void MonthlyPassTrack::SetupEventPopup(Shared<MonthlyPassEvent> pass) {
    Pass = pass;
    // No count yet, so the first frame sets one without a pulse.
    stonesPassed_ = -1;
    SetupEventPopupRewards();
    UpdateEventPopupRewards();
    ProgressSlider->SetValue(Progress().LastViewedMilestoneValue);
    UpdateEventPopupProgressText();
}

void MonthlyPassTrack::SetupEventPopupRewards() try {
    const int count = Pass->GetMilestonesCount();
    Provide(FreeRewards, count, "MonthlyPass/Reward", *RewardsTopRow);
    // The VIP row may be shorter than the free one but never longer, so each of its cells has a
    // stone.
    Provide(VIPRewards, std::min(count, Pass->GetVIPMilestones().Count()), "MonthlyPass/Reward", *RewardsBottomRow);
    Provide(MilestoneIndicators, count, "MonthlyPass/Stone", *ProgressMilestonesView);
    // One stone's width is one unit of the bar: 10 stones 100 wide make a ladder of 1000 and a
    // range of 0 to 10. This needs at least one stone.
    Ladder->SetSize({static_cast<float>(count) * MilestoneIndicators[0]->Object().Size().x, Ladder->Size().y});
    ProgressSlider->SetRange(0, static_cast<float>(count));
} catch (...) {
    AnalyticsSDK::LogException("MothlyPassController.SetupEventPopupRewards");
}

void MonthlyPassTrack::UpdateEventPopupRewards() try {
    const MonthlyPassEventUserProgress& run = Progress();
    // Rewards reached since the last look still show as unachieved, so that the animation can
    // unlock them. With a last viewed index of 3, cells 0 to 2 show their real status. Orders
    // count from 1, hence index + 1.
    const auto seen = [&](MonthlyPassRewardType row, int index) {
        return index < run.LastViewedMilestoneProgressIndex() ? run.StatusOf(row, index + 1) : UNACHIEVED;
    };
    for (int index = 0; index < FreeRewards.Count(); index++) {
        const Milestone& step = Pass->GetFreeMilestones()[index];
        FreeRewards[index]->Setup({FREE, seen(FREE, index), step}, run.HasPurchasedPass);
        MilestoneIndicators[index]->Setup(seen(FREE, index), step.MilestoneOrder);
    }
    for (int index = 0; index < VIPRewards.Count(); index++)
        VIPRewards[index]->Setup({VIP, seen(VIP, index), Pass->GetVIPMilestones()[index]}, run.HasPurchasedPass);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassController.UpdateEventPopupRewards");
}

// It stands over the stretch that leads to the current stone.
void MonthlyPassTrack::UpdateEventPopupProgressText() try {
    const MonthlyPassEventUserProgress& run = Progress();
    ProgressText->SetText(fmt::format("{}/{}", run.MilestoneRequirementAchieved, Pass->CurrentMilestone().MilestoneRequirement));
    SceneObject& label = ProgressText->Object();
    // Past the last stone there is nothing left to count towards, so the label goes.
    label.SetActive(run.CurrentMilestoneOrder <= Pass->GetMilestonesCount());
    // With 3 stones completed and a width of 100 it stands at 300, where the fourth stretch
    // begins.
    label.SetPosition({static_cast<float>(run.NumberOfMilestonesCompleted()) * MilestoneIndicators[0]->Object().Size().x,
                       label.Position().y, 0});
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassController.UpdateEventPopupProgressText");
}

void MonthlyPassTrack::UpdateEventBonusBank() { BonusBank->Show(Pass); }

// ---- Catching up ----

float MonthlyPassTrack::TargetValue() const {
    // At least 1, so that a requirement of 0 can't divide by zero.
    const int needed = std::max(1, Pass->CurrentMilestone().MilestoneRequirement);
    // Whole stones plus the share of the next: 3 completed and 5 of 20 gems give 3.25.
    return static_cast<float>(Progress().NumberOfMilestonesCompleted()) +
           static_cast<float>(Progress().MilestoneRequirementAchieved) / static_cast<float>(needed);
}

void MonthlyPassTrack::SlideTo(float value, double seconds) {
    // The goal is noted at once, not when the bar arrives, so a slide that is broken off counts as
    // seen.
    Progress().LastViewedMilestoneValue = value;
    // An earlier slide would go on setting the same bar. The new one starts from wherever that
    // left it.
    Stop(ProgressSlider);
    if (seconds == 0) return ProgressSlider->SetValue(value);
    CountTo(ProgressSlider, ProgressSlider->Value(), value, seconds,
            [bar = ProgressSlider](double now) { bar->SetValue(static_cast<float>(now)); });
}

void MonthlyPassTrack::MarkAsAchieved(int index) {
    // The VIP row can end before the free one, so each row is asked whether it has the cell.
    for (const auto& row : {&FreeRewards, &VIPRewards})
        if (row->Has(index)) (*row)[index]->MarkAsAchieved(Progress());
    MilestoneIndicators[index]->MarkAsAchieved();
}

// The player's hands are off for as long as something moves.
Task<> MonthlyPassTrack::AnimateEventProgressInPopup() try {
    // Lives through all the waits below and ends with the coroutine, also after an exception.
    const RewardShowTime showing;
    // An unfinished track moves stone by stone. A finished one whose end wasn't seen yet unlocks
    // the rest in one go, and one seen to the end leaves only the bank to animate.
    if (!Progress().HasUserCompletedAllMilestones())
        co_await AnimateProgressToCurrentReward();
    else if (Progress().LastViewedMilestoneProgressIndex() < FreeRewards.Count())
        co_await UnlockBonusBank();
    co_await BonusBank->AnimateBonusBankProgress();
    // The slides changed the record only in memory; this keeps it once all has been shown.
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassController.AnimateEventProgressInPopup");
}

Task<> MonthlyPassTrack::AnimateProgressToCurrentReward() {
    // The label would stand at an old stone while the bar moves; UpdateEventPopupProgressText
    // brings it back at the new place.
    ProgressText->Object().SetActive(false);
    // The start is read once, before SlideTo changes what was last viewed. With 2 seen and 4
    // completed, the bar goes to 3, to 4, and then on to the share of the fifth.
    for (int index = Progress().LastViewedMilestoneProgressIndex(); index < Progress().NumberOfMilestonesCompleted(); index++) {
        if (index > 0) RewardsScrollRect->ScrollTo({GetPositionToRewardInView(index), 0}, SlideSeconds);
        SlideTo(static_cast<float>(index + 1), SlideSeconds);
        // Shorter than the slide, so the reward pops while the bar is still arriving and the next
        // slide picks it up on its way.
        co_await Seconds(0.3);
        MarkAsAchieved(index);
        AudioManager::Instance->PlaySparklePopSound();
        Cheer();
    }
    SlideTo(TargetValue(), SlideSeconds);
    UpdateEventPopupProgressText();
}

Task<> MonthlyPassTrack::UnlockBonusBank() {
    for (int index = Progress().LastViewedMilestoneProgressIndex(); index < FreeRewards.Count(); index++) {
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        MarkAsAchieved(index);
    }
    // Zero seconds sets the bar without a slide, as all the cells above were unlocked together.
    SlideTo(TargetValue(), 0);
    UpdateEventPopupProgressText();
    co_await Seconds(0.2);
    BonusBank->PlayBonusBankUnlockAnimation();
    Cheer();
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::GAME_ACTION,
        {.kingdom = Constants::AnalyticsConstants::Home::BONUS_BANK, .phylum = Constants::AnalyticsConstants::Home::UNLOCK});
}

// ---- Scrolling ----

float MonthlyPassTrack::GetPositionToRewardInView(int index) const {
    const float stone = Content->FromWorld(MilestoneIndicators[index]->Object().ToWorld({})).x;
    // How far the content can scroll. With content 2000 wide in a view of 800 that is 1200, so a
    // stone at 700 and a margin of 100 give 600 / 1200 = 0.5. The clamp holds stones near either
    // end within 0 and 1.
    const float room = Content->Size().x - RewardsScrollRect->Object().Size().x;
    return std::clamp((stone - viewMargin_) / std::max(1.0f, room), 0.0f, 1.0f);
}

void MonthlyPassTrack::ScrollToCurrentReward() {
    // The positions and sizes read below are right only after the layout has run, as cells may
    // just have been made.
    Ui::Arrange();
    // After the whole track was seen the index is one past the last stone, so it is capped.
    const int seen = std::min(Progress().LastViewedMilestoneProgressIndex(), MilestoneIndicators.Count() - 1);
    const bool isAtBank = Progress().HasUserCompletedAllMilestones();
    // A completed track opens at its right end, by the bank. Indexes 0 to 3 need no scrolling, and
    // from 4 on the stone is brought to the margin.
    RewardsScrollRect->SetPositionX(isAtBank ? 1 : seen < StonesInFirstView ? 0 : GetPositionToRewardInView(seen));
    // Goes by what was seen, not by what is completed: a bank that has just been earned stays
    // locked until UnlockBonusBank plays.
    if (Progress().LastViewedMilestoneProgressIndex() >= FreeRewards.Count()) BonusBank->ShowUnlockedBonusBank();
}

// What has left the view on the left has a twin that waits at the edge.
void MonthlyPassTrack::OnLateFrame() {
    if (!Pass) return;
    StickyActivateButtonToggle();
    const float edge = WorldX(*DummyRuby);
    DummyRuby->SetActive(WorldX(*SliderRuby) <= edge);

    const auto hasPassed = [edge](const Ref<MonthlyPassMilestoneIndicator>& stone) { return WorldX(stone->Object()) <= edge; };
    // Stones at or left of the edge, or -1 while the ruby's twin is hidden.
    const int passed = DummyRuby->IsActive() ? static_cast<int>(std::ranges::count_if(MilestoneIndicators, hasPassed)) : -1;
    const int before = std::exchange(stonesPassed_, passed);
    // Pulses only if the twin was there in both frames and the count changed, in either direction:
    // 3 to 4 does, -1 to 4 doesn't.
    if (before < 0 || passed < 0 || passed == before) return;
    // The punch is sized from the present scale, so one that still runs has to end first or the
    // ruby would start from a swollen size.
    Finish(DummyRuby);
    PunchScale(DummyRuby, DummyRuby->Scale() * 0.2f, 0.45, 1, 0.25f);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}

void MonthlyPassTrack::StickyActivateButtonToggle() {
    // At most one of the two buttons shows, and neither once the pass is bought. The real button's
    // place is read even while it is off, so it returns when the track scrolls back.
    const bool isForSale = !Progress().HasPurchasedPass, hasLeft = WorldX(*ActivateButton) <= WorldX(*DummyActivateButton);
    ActivateButton->SetActive(isForSale && !hasLeft);
    DummyActivateButton->SetActive(isForSale && hasLeft);
}
