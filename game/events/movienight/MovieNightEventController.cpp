#include "game/events/movienight/MovieNightEventController.h"

#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/movienight/MovieNightEvent.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/events/movienight/MovieNightPopupMapper.h"
#include "game/events/movienight/MovieNightPopupPack.h"
#include "game/events/movienight/MovieNightTrack.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(MovieNightEventController, OnMovieNightButtonClicked, OnCloseButtonClick, OnCloseMovienNightEventEndedPopup);
ENLIST(EventIcons,
       {Constants::Event::MovieNight::Id, SetUpIcon<MovieNightEventController>, "MovieNightEventController is failed"});
COMPONENT(MovieNightPopupMapper);

namespace {

using Controller = MovieNightEventController;

constexpr auto RES_POPUP = "Popups/MovieNight/MovieNightPopup", RES_EVENT_ENDED = "Popups/MovieNight/MovieNightEventEnded";
constexpr auto LoadingTag = "MovieNightEventController.InstantiateLazyPopup";

bool IsStartDue() {
    if (!DashboardAutoOpen::IsAfterLevelOrLaunch() || DashboardAutoOpen::Suppressed.Any(PopupName::MOVIE_NIGHT_START))
        return false;
    return Controller::Instance && Controller::Instance->ShouldShowEventStartPopup();
}

void OpenStart() {
    if (IsStartDue()) Controller::Instance->OpenMovieNightPopup();
}

}

ENLIST(PopupCatalogue, {PopupName::MOVIE_NIGHT_START, IsStartDue, OpenStart});
ENLIST(Closing::Ways, {Constants::Tags::MOVIE_NIGHT, Closing::WhenShown, Closing::By<&Controller::OnCloseButtonClick>});
ENLIST(Closing::Ways,
       {Constants::Tags::MOVIE_NIGHT_EVENT_END, Closing::WhenShown, Closing::By<&Controller::OnCloseMovienNightEventEndedPopup>});

MovieNightEventController::MovieNightEventController()
    : PackTrail("MovieNightEventController", Constants::PlayerPrefsKeys::SHOW_MOVIE_NIGHT_JEWEL_ICON) {}

MovieNightEvent& MovieNightEventController::Night() const { return *event_.As<MovieNightEvent>(); }
MovieNightPopupMapper& MovieNightEventController::View() const { return *mapper_->Get<MovieNightPopupMapper>(); }

// ---- The event's life ----

// A grand prize that is due outlasts the event's end.
void MovieNightEventController::SetEventUI() try {
    event_ = EventManager::Instance->GetMovieNightEvent();
    if (!event_) return ToggleEventIconVisibilty(false);
    if (Night().Progress().IsGrandPrizeRewardPending) return ShowEvent();
    if (IsEventTimerCompleted()) return ResetEvent();
    IsCooldownTimerRunning = !IsCoolDownTimerCompleted();
    if (!IsCooldownTimerRunning) ShowEvent();
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.SetEventUI");
}

// A player who no longer qualifies when the pause is over gets no second track.
bool MovieNightEventController::IsCoolDownTimerCompleted() {
    float& end = Night().Progress().CooldownTimeStamp;
    if (end == 0) return true;
    if (DateTime::FromUnixSeconds(int64_t(end)) > EventClock::UtcNow()) return false;
    if (!Night().CheckEntryCondition()) return ResetEvent(), false;
    end = 0;
    return true;
}

void MovieNightEventController::OnTimeOver() {
    EventAnalytics::LogEventEnd(Night(), Words::Home::TIME_COMPLETE, MovieNightTrack::LastMilestone(Night()), {}, true);
}

void MovieNightEventController::ResetEvent() {
    if (Night().Progress().IsGrandPrizeRewardPending) return;
    EventAnalytics::LogEventEnd(Night(), Words::Home::TIME_COMPLETE, {});
    HideEvent();
}

// ---- Opening and closing ----

bool MovieNightEventController::ShouldShowEventStartPopup() const try {
    if (!event_ || !EventManager::Instance->GetMovieNightEvent()) return false;
    const MovieNightEventUserProgress& run = Night().Progress();
    if (run.IsGrandPrizeRewardPending) return true;
    return !IsEventTimerCompleted() && !IsCooldownTimerRunning && !run.HasSeenMovieNightEventStart;
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.ShouldShowEventStartPopup");
    return false;
}

void MovieNightEventController::OnMovieNightButtonClicked() {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::HOME, .phylum = Words::Home::MOVIE_NIGHT});
    if (DashboardAutoOpen::IsHomeBusy() || IsCooldownTimerRunning) return;
    AudioManager::Instance->OnButtonClick();
    if (IsEventTimerCompleted() && !Night().Progress().IsGrandPrizeRewardPending)
        Run(OpenMovienNightEventEndedPopup());
    else
        OpenMovieNightPopup();
}

void MovieNightEventController::OpenMovieNightPopup() { Run(AsTask(Open())); }

Task<bool> MovieNightEventController::Open(int firstOrder) try {
    if (!event_ || !co_await LoadPopup(RES_POPUP, LoadingTag)) co_return false;
    AnalyticsSDK::LogActivityEvent(Events::UI_VIEWED, {.kingdom = Words::Home::MOVIE_NIGHT});
    const Running opening = ShowPopup();
    MovieNightEventUserProgress& run = Night().Progress();
    if (!IsCooldownTimerRunning) run.HasSeenMovieNightEventStart = true;
    PopulatePackData(firstOrder > 0 ? firstOrder : run.CurrentRewardOrder);
    co_await opening;
    co_return IsPopupShown();  // the player may have closed it already
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.OpenMovieNightPopup");
    co_return false;
}

void MovieNightEventController::OnCloseButtonClick() try {
    if (IsTicketCollectionAnimPlaying || !IsPopupShown()) return;
    if (IsMoving()) {
        claim_.Stop();
        StopShuffle();
        PopulatePackData(Night().Progress().CurrentRewardOrder);
    }
    if (award_) return;  // it closes the popup itself
    AudioManager::Instance->OnButtonClick();
    ClosePopup();
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.OnCloseButtonClick");
}

Task<> MovieNightEventController::OpenMovienNightEventEndedPopup() {
    if (!EventEndedPopup) {
        const Hold busy(ProcessConfig::Instance->IsPopupProcessing);
        EventEndedPopup = (co_await PopupLazyLoader::LoadAndInstantiateAsync(RES_EVENT_ENDED, Object(), LoadingTag)).Content;
        if (!EventEndedPopup) co_return;
    }
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(EventEndedPopup);
}

void MovieNightEventController::OnCloseMovienNightEventEndedPopup() try {
    AudioManager::Instance->OnPopupCloseSound(0);
    Extends::ClosePopup(EventEndedPopup);
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.CloseMovienNightEventEndedPopup");
}

// ---- The strip ----

// The pack whose turn it is stands first. Near the end the strip rests, and the spent frames stay to its left.
void MovieNightEventController::PopulatePackData(int order, bool isFromShuffle) try {
    constexpr int slots = MovieNightPopupMapper::WindowSlots;
    const MovieNightPopupMapper& view = View();
    const int remaining = std::max(Night().MilestoneCount - order + 1, 0), claimed = slots - std::min(remaining, slots);
    for (int slot = 0; const Ref<SceneObject>& arrow : view.GrandPrizeArrows) arrow->SetActive(slot++ >= claimed);

    for (int slot = 0; slot < view.PopupPacks.Count(); ++slot) {
        MovieNightPopupPack& frame = *view.PopupPacks[slot];
        const int shown = order + slot - claimed;
        if (slot < claimed) frame.ShowSpent();
        if (slot < claimed || shown > Night().MilestoneCount) continue;
        frame.Show(Night().GetNthMovieNightReward(shown), shown == order);
        if (isFromShuffle && remaining <= slots && shown == order)
            Run(frame.PlayLockFallDownAnimAndSetRewardClaimButton());
        else
            frame.SetRewardClaimButton(shown == order);
    }
    SetUpGrandPrize();
    ShowTickets(Night().Progress().CollectedTickets);

    if (remaining > 0 || award_) return;
    Night().Progress().IsGrandPrizeRewardPending = true;
    award_ = Run(GrandPrizeAwardingAction());
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.PopulatePackData");
}

void MovieNightEventController::SetUpGrandPrize() try {
    List<Reward> others;
    for (const Reward& reward : Night().GrandPrize())
        if (RewardHelper::IsRewardTypeCoin(reward.Name))
            View().GrandPrizeCoinText->SetText(Money::ToMoney(reward.Quantity, MoneyFormatSeperator::Comma));
        else
            others.Add(reward);
    RewardCell::Fill(View().GrandPrizeRewardObjects, others, RewardCell::Label::OneUnit, 116);
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.SetUpGrandPrize");
}

void MovieNightEventController::ShowTickets(int tickets) {
    const int total = Night().TotalTicketCount;
    View().GrandPrizeSlider->SetShare(total > 0 ? float(tickets) / total : 1);
    View().GrandPrizeProgressText->SetText(std::to_string(tickets) + "/" + std::to_string(total));
}
