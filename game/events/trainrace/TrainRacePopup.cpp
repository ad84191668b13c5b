#include "game/events/trainrace/TrainRacePopup.h"

#include <fmt/ranges.h>

#include "engine/ui/Text.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceAnalytics.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/trainrace/TrainRaceRewards.h"
#include "game/events/trainrace/TrainRaceStationApplier.h"
#include "game/events/trainrace/TrainRaceTrack.h"
#include "game/events/trainrace/TrainRaceUIController.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Closing.h"
#include "game/widgets/Tooltip.h"

COMPONENT(TrainRacePopup, OnCloseClicked, OnInfoClicked, OnRewardChestClicked, OnTapAnywhereToCloseTooltip,
          OnLoseContinueClicked);

using namespace TrainRaceLogic;

namespace {

constexpr int MaxTooltipRewardCells = 7, MaxFirstRowTooltipCells = 4;
constexpr float TooltipGap = 16, TooltipMargin = 50;
constexpr float AnimateInStartDelay = 0.4f;

Shared<TrainRaceStageConfig> StageOf(int stageIndex) {
    const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
    return race ? race->GetResolvedStage(stageIndex) : nullptr;
}

int ResolveTicketTarget(int stageIndex) {
    if (const int frozen = GetDisplayTicketTarget(); frozen > 0) return frozen;
    const auto stage = StageOf(stageIndex);
    return stage ? std::max(1, stage->TicketTarget) : 1;
}

int ResolvePlayerCount(int stageIndex) {
    const auto stage = StageOf(stageIndex);
    return std::clamp(stage ? stage->PlayerCount : 0, 3, 5);
}

int LastViewedPlayerTickets() {
    const Shared<Progress> progress = GetActiveProgress();
    return progress ? progress->LastViewedPlayerTickets : 0;
}

void SnapshotLastViewedAndSave() {
    WithRace("TrainRacePopup.SnapshotLastViewedAndSave", [](TrainRaceEvent&, Progress& progress) {
        progress.LastViewedPlayerTickets = progress.TicketsInStage;
        for (TrainRaceBot& bot : progress.Bots) bot.LastViewedScore = bot.Score;
        SaveLocal();
    });
}

std::string BuildScoreSnapshot() {
    List<int> scores = GetCurrentBotScores();
    scores.Insert(0, GetDisplayPlayerTickets());
    return fmt::to_string(fmt::join(scores, "/"));
}

// Who has just joined goes straight on to the level, unless other popups wait.
void GoOnToLevel() {
    const Ref<DashboardAutoOpen>& queue = DashboardAutoOpen::Instance;
    if (!queue || queue->CheckIfAnyEventPending()) return;
    queue->RemoveNonDelayableSpecialEvent(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP);
    if (DashboardConfig::Instance) DashboardConfig::Instance->OnLevelButtonClick(false);
}

}

// ---- Opening ----

void TrainRacePopup::Initialize(int stageIndex, bool fromAutoOpen, bool fromEntryPopup) {
    stageIndex_ = stageIndex;
    cameByItself_ = fromAutoOpen;
    fromEntryPopup_ = fromEntryPopup;
    ticketTarget_ = ResolveTicketTarget(stageIndex);
    leaderMarkerShown_ = false;
    const Shared<Progress> progress = GetActiveProgress();
    const bool isLost = GetCurrentOutcome() == StageOutcome::Loss && !progress->HasSeenEndPopup;
    state_ = isLost ? State::Loss : State::Progress;

    TrainRaceStationApplier& station = *Get<TrainRaceStationApplier>();
    station.Applied.RemoveOf(this);
    station.ShowStation(stageIndex);
    station.Applied.Add(this, &TrainRacePopup::RefreshTracks);
    stationLabel->SetText(StationLabel(stageIndex));
    ApplyChestBannerCopy(false);
    HideTooltip();
    SetChromeVisible(!isLost);
    tapToContinueButton->SetActive(fromEntryPopup && !isLost);

    rolls_ = {{LastViewedPlayerTickets(), GetDisplayPlayerTickets()}};
    for (const TrainRaceBot& bot : GetCurrentBots()) rolls_.Add({bot.LastViewedScore, bot.Score});
    if (std::ranges::all_of(rolls_, [](Roll roll) { return roll.From == roll.To; })) rolls_.clear();
    BuildTracks(!rolls_.empty());
    FollowTimer([this](const std::string& text) { timerLabel->SetText(text); });
}

void TrainRacePopup::Show() {
    TrainRaceScreen::Show();
    using enum TrainRaceAnalytics::ProgressTrigger;
    TrainRaceAnalytics::LogProgressPopupViewed(stageIndex_, cameByItself_ ? Delay : ManualDashboard, BuildScoreSnapshot());
    if (state_ == State::Loss) TrainRaceAnalytics::LogEndPopupViewed(stageIndex_, false);
    if (!animateIn_) animateIn_ = Run(AnimateProgressIntoView());
}

void TrainRacePopup::OnEnable() { AudioManager::Instance->Set_BackgroundClip(AudioManager::TrainRaceMusic, false); }

void TrainRacePopup::OnDisable() {
    if (AudioManager::Instance) AudioManager::Instance->Set_BackgroundClip(AudioManager::DashboardMusic, false);
}

void TrainRacePopup::ApplyChestBannerCopy(bool isLoss) {
    if (const auto station = Get<TrainRaceStationApplier>()->CurrentConfig; station && !station->TicketSpriteAsset.empty())
        chestTicketsLabel->SetPicture(station->TicketSpriteAsset);
    chestTicketsLabel->SetText(
        fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::TRAIN_RACE_CHEST_TICKETS)), ticketTarget_));
    chestDescriptionLabel->Object().SetActive(!isLoss);
    chestTicketsLabel->Object().SetActive(!isLoss);
    loseLabel->Object().SetActive(isLoss);
}

void TrainRacePopup::SetChromeVisible(bool isVisible) {
    closeButton->SetActive(isVisible);
    infoButton->SetActive(isVisible);
}

// ---- The trains ----

void TrainRacePopup::BuildTracks(bool useLastViewedAsFrom) {
    const List<TrainRaceBot> bots = GetCurrentBots();
    const auto station = Get<TrainRaceStationApplier>()->CurrentConfig;
    const int racers = ResolvePlayerCount(stageIndex_);
    tracks[0]->SetData(nullptr, useLastViewedAsFrom ? LastViewedPlayerTickets() : GetDisplayPlayerTickets(), ticketTarget_,
                       station);
    for (int row = 1; row < tracks.Count(); row++) {
        tracks[row]->Object().SetActive(row < racers);
        if (row >= racers) continue;
        if (const TrainRaceBot* bot = bots.Has(row - 1) ? &bots[row - 1] : nullptr; bot && bot->IsVisible)
            tracks[row]->SetData(bot, useLastViewedAsFrom ? bot->LastViewedScore : bot->Score, ticketTarget_, station);
        else
            tracks[row]->SetUnjoinedOpponent(ticketTarget_);
    }
}

void TrainRacePopup::RefreshTracks() {
    BuildTracks(false);
    ApplyLeaderPositionMarker();
}

Task<> TrainRacePopup::AnimateProgressIntoView() {
    try {
        float longest = 0, mainRun = 0;
        if (!rolls_.empty()) {
            co_await Seconds(AnimateInStartDelay);
            longest = StartRolls();
        }
        if (longest > 0) {
            mainRun = longest / TrainRaceTrack::GetMoveFactor(stageIndex_) + 0.1f;
            co_await Seconds(mainRun);
        }
        ApplyLeaderPositionMarker();
        if (longest > mainRun) co_await Seconds(longest - mainRun);
    } catch (...) {
        AnalyticsSDK::LogException("TrainRacePopup.AnimateProgressIntoView");
    }
    SnapshotLastViewedAndSave();
    rolls_.clear();

    if (state_ == State::Loss) co_return void(Run(RevealLossPresentation()));
    const Shared<Progress> progress = GetActiveProgress();
    if (!progress || std::exchange(progress->HasSeenHowToPlay, true)) co_return;
    SaveLocal();
    OpenHowToPlay();
}

// Of two that are level, the earlier is the winner.
float TrainRacePopup::StartRolls() {
    const auto winner = std::ranges::max_element(rolls_, {}, &Roll::To) - rolls_.begin();
    float longest = 0;
    for (int row = 0; row < std::min(rolls_.Count(), tracks.Count()); row++)
        if (tracks[row]->IsOn())
            longest =
                std::max(longest, tracks[row]->AnimateToPosition(rolls_[row].From, rolls_[row].To, stageIndex_, row == winner));
    return longest;
}

void TrainRacePopup::ApplyLeaderPositionMarker() {
    List<int> scores{GetDisplayPlayerTickets()};
    for (const TrainRaceBot& bot : GetCurrentBots()) scores.Add(bot.IsVisible ? bot.Score : -1);
    const auto leader = std::ranges::max_element(scores) - scores.begin();
    for (int row = 0; row < tracks.Count(); row++) {
        const bool isShown = tracks[row]->IsOn();
        tracks[row]->ShowPositionMarker(isShown && row == leader);
        if (isShown && row != leader && scores[leader] >= ticketTarget_) tracks[row]->PlayStopped();
    }
    leaderMarkerShown_ = true;
}

// ---- Its buttons ----

void TrainRacePopup::OnInfoClicked() {
    Closing::Click();
    HideTooltip();
    OpenHowToPlay();
}

void TrainRacePopup::OpenHowToPlay() {
    TrainRaceUIController& screens = *TrainRaceEventController::Instance->UIController;
    Run(AsTask(screens.OpenHowToPlay(Get<TrainRaceStationApplier>()->CurrentConfig, stageIndex_ >= FinalStageIndex)));
}

void TrainRacePopup::OnRewardChestClicked() {
    Closing::Click();
    if (state_ == State::Win) {
        winAutoAdvance_.Stop();
        winAutoAdvance_ = Run(GiveWayToChest());
        return;
    }
    if (state_ == State::Loss || rewardChestTooltip->IsShown()) return HideTooltip();
    FillTooltipDataForChest();
    rewardChestTooltip->Show();
    tapAnywhereButton->SetActive(true);
}

void TrainRacePopup::FillTooltipDataForChest() {
    const List<Reward> rewards = TrainRaceRewardFlatten::BuildPackRewards(stageIndex_);
    const auto fillRow = [&](const Ref<SceneObject>& row, int from, int to) {
        from = std::min(from, rewards.Count());
        to = std::min(to, rewards.Count());
        row->SetActive(from < to);
        RewardCell::Fill(row, {rewards.begin() + from, rewards.begin() + to}, RewardCell::Label::Minutes, row->Size().y);
    };
    fillRow(rewardChestTooltipPanel, 0, MaxFirstRowTooltipCells);
    fillRow(rewardChestTooltipPanelSecondary, MaxFirstRowTooltipCells, MaxTooltipRewardCells);

    const float step = rewardChestTooltipPanel->Size().y + TooltipGap;
    const int columns = std::clamp(rewards.Count(), 1, MaxFirstRowTooltipCells), rows = rewards.Count() > columns ? 2 : 1;
    rewardChestTooltip->Object().SetSize({columns * step + TooltipMargin, rows * step + TooltipMargin});
}

void TrainRacePopup::OnTapAnywhereToCloseTooltip() {
    Closing::Click();
    HideTooltip();
}

void TrainRacePopup::HideTooltip() {
    if (rewardChestTooltip->IsShown()) rewardChestTooltip->Hide();
    tapAnywhereButton->SetActive(false);
}

void TrainRacePopup::OnCloseClicked() {
    if (IsClosing()) return;
    Closing::ClickAndCloseSound();
    ClosePopup();
}

void TrainRacePopup::ClosePopup() {
    HideTooltip();
    SnapshotLastViewedAndSave();
    Close(fromEntryPopup_ ? GoOnToLevel : nullptr);
    animateIn_.Stop();
}
