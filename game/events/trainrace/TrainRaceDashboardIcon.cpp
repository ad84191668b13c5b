#include "game/events/trainrace/TrainRaceDashboardIcon.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/trainrace/TrainRaceFeedback.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/rewards/DooberIcon.h"
#include "game/screens/Animating.h"
#include "game/screens/Closing.h"
#include "game/widgets/HomeIcon.h"

COMPONENT(TrainRaceDashboardIcon, OnIconClicked);

using namespace TrainRaceLogic;
namespace Animations = Constants::ANIMATIONS;
using IconState = TrainRaceIconState;

namespace {

struct Appearance {
    IconState state;
    bool hasRank, isMoving;
    const char* badge;
    std::optional<Localize> label;  // otherwise the countdown
};

constexpr Appearance Appearances[] = {
    {IconState::Start, false, true, "trainrace/badge_start", Localize::EVENT_ICON_START_TEXT},
    {IconState::Started, true, true, "", {}},
    {IconState::Open, true, true, "kit/chest", Localize::EVENT_ICON_OPEN_TEXT},
    {IconState::Failed, true, true, "trainrace/badge_failed", {}},
    {IconState::Finished, false, false, "kit/check", Localize::FINISHED_TEXT},
    {IconState::Cooldown, false, false, "", {}},
};

const Appearance& AppearanceOf(IconState state) { return *std::ranges::find(Appearances, state, &Appearance::state); }

// The engines and tickets of all stations come with the game: the icon is there before any download.
std::string SpriteOf(const char* thing, int stageIndex) {
    return fmt::format("trainrace/{}_{}", thing, std::clamp(stageIndex, 0, FinalStageIndex) + 1);
}

// Once a station's chest is collected, the engine of the next one waits.
int ResolveDisplayStageIndex(const Progress& progress) {
    const bool isBetweenStations =
        progress.HasCollectedStageReward && !HasCooldownRecord() && GetCurrentOutcome() == StageOutcome::Win;
    return GetDisplayStationIndex() + isBetweenStations;
}

int ComputePlayerPosition() {
    const int tickets = GetDisplayPlayerTickets();
    return 1 + static_cast<int>(std::ranges::count_if(GetCurrentBotScores(), [=](int score) { return score > tickets; }));
}

bool IsTwoXRewardActiveForLastLevel() {
    const auto& level = ServerDataConfig::Player().LevelEndProgressData;
    return level && level->LevelPlayData && level->LevelPlayData->Is2xPowerActivated;
}

void SetDooberDisplayText(const SceneObject& label, int count) { label.GetBelow<Text>()->SetText(std::to_string(count)); }

}

void TrainRaceDashboardIcon::OnCreate() {
    doobers->OnFeedback.Add(this, [this] { doobers->IconAnimator->Play("Gem_fdbk", 0); });
    doobers->OnLastTicket.Add(this, [this] { ticketScaleUpAnimator->Play(Animations::TRAIN_RACE_ICON_SCALE_UP, 0); });
    doobers->OnDoubled.Add(this, [this](int count) { SetDooberDisplayText(*doobers->DooberParent->Child(0), count); });
}

bool TrainRaceDashboardIcon::IsShown() const { return content->IsOn(); }

void TrainRaceDashboardIcon::OnIconClicked() {
    Closing::Click();
    TrainRaceEventController::Instance->OnEventIconClicked();
}

// ---- What it shows ----

void TrainRaceDashboardIcon::Refresh() try { ApplyState(ResolveTargetState()); } catch (...) {
    AnalyticsSDK::LogException("TrainRaceDashboardIcon.RefreshState");
    content->Object().SetActive(false);
}

IconState TrainRaceDashboardIcon::ResolveTargetState() {
    using enum TrainRaceIconState;
    const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
    if (!race || ServerDataConfig::CurrentLevelIndex() < race->LevelStart) return Hidden;
    const Progress& progress = *race->TrainRaceProgress();
    const IconState startOrHidden = IsEventWindowOver(*race) ? Hidden : Start;

    if (HasCooldownRecord() && IsLossCooldownType())
        return !IsInCooldown() ? startOrHidden : progress.HasSeenEndPopup ? Cooldown : Failed;
    // The last chest waits for as long as it takes, also past the cooldown and the window.
    if (HasCooldownRecord() && IsWinAllCooldownType())
        return !progress.HasCollectedStageReward ? Open : IsInCooldown() ? Hidden : startOrHidden;

    if (!progress.IsEventStarted || !progress.HasSeenEntryPopup) return startOrHidden;
    switch (GetCurrentOutcome(*race)) {
        case StageOutcome::Win: return progress.HasCollectedStageReward ? startOrHidden : Open;
        case StageOutcome::Loss: return Failed;
        default: return Started;
    }
}

void TrainRaceDashboardIcon::ApplyState(IconState state) {
    const bool isVisible = state != IconState::Hidden;
    if (isVisible && wasHiddenByCooldown_) TrainRaceFeedback::PlayCooldownReady();
    wasHiddenByCooldown_ = !isVisible && IsWinAllCooldownType() && IsInCooldown();
    lastAppliedState_ = state;
    content->Object().SetActive(isVisible);
    if (!isVisible) return;

    const Appearance& look = AppearanceOf(state);
    const Progress& progress = *GetActiveProgress();
    rankRoot->SetActive(look.hasRank);
    positionText->SetText(std::to_string(ComputePlayerPosition()));
    content->SetBadge(state == IconState::Failed || (state == IconState::Start && !progress.HasSeenEntryPopup));
    openGreenBackground->SetActive(state == IconState::Open);
    trainAnimator->Play(look.isMoving ? "Idle" : Animations::TRAIN_STOPPED);
    engineImage->SetSprite(SpriteOf("engine", ResolveDisplayStageIndex(progress)));
    stateIconImage->SetSprite(look.badge);
    content->SetLabel(look.label ? LocalizationData::GetLocalizedString(*look.label)
                                 : TrainRaceEventController::Instance->CurrentTimerText);
}

// The controller refreshes it when the timer changes its kind, and when a station ends.
void TrainRaceDashboardIcon::HandleTimerTick() {
    if (ResolveIdleIfExpired()) return;
    if (lastAppliedState_ == IconState::Hidden) {
        if (GetActiveTrainRaceEvent() && !IsInCooldown()) Refresh();
    } else if (!AppearanceOf(lastAppliedState_).label) {
        content->SetLabel(TrainRaceEventController::Instance->CurrentTimerText);
    }
}

// ---- The tickets of a won level ----

Task<> TrainRaceDashboardIcon::TicketDooberAnim(int ticketCount) {
    if (ticketCount < 1) co_return;
    const Animating busy;
    const Ref<SceneObject> slots = doobers->DooberParent;
    const bool isDoubled = IsTwoXRewardActiveForLastLevel();
    const int shown = isDoubled ? std::max(1, ticketCount / 2) : ticketCount;
    const int landing = doobers->CountDoober = std::min(ticketCount, slots->ChildCount() - 1);
    doobers->DooberCount = ticketCount;

    slots->SetActive(false);
    singleLabel->SetActive(false);
    slots->Child(0)->SetActive(isDoubled);
    for (int i = 1; i < slots->ChildCount(); i++) {
        slots->Child(i)->GetBelow<Image>()->SetSprite(SpriteOf("ticket", GetDisplayStationIndex()));
        slots->Child(i)->SetActive(i <= shown);
    }
    SetDooberDisplayText(isDoubled ? *slots->Child(0) : *singleLabel, shown);
    slots->SetActive(true);
    singleLabel->SetActive(!isDoubled);
    if (isDoubled) slots->Child(0)->GetBelow<Animator>()->Play("Doubles");

    co_await Seconds((isDoubled ? 0.5 : 0) + std::max(0, landing - 1) * 0.1 + 1.8);
}
