#include "game/specials/boosters/ZovoraziBoosters.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/attempt/LostLevel.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/match/GameManager.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardKind.h"
#include "game/specials/boosters/FreePeriod.h"

COMPONENT(ZovoraziBoosters);

void ZovoraziBoosters::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
    UnbiasedTime::Instance();  // its heartbeat begins with it
}

void ZovoraziBoosters::OnEnable() {
    TimedPeriod::Resumed.Add(this, &ZovoraziBoosters::OnResumed);
    Payment::Landed.Add(this, &ZovoraziBoosters::OnLanded);
    TimedPeriod::Ended.Add(this, &ZovoraziBoosters::OnEnded);
    UnbiasedTime::OnTimeUpdate.Add(this, &ZovoraziBoosters::TimeHandle);
    DashboardConfig::OnLevelDataOpen.Add(this, &ZovoraziBoosters::CheckData);
    LostLevel::OnLevelOverOpen.Add(this, &ZovoraziBoosters::CheckData);
}

void ZovoraziBoosters::OnDisable() {
    TimedPeriod::Resumed.RemoveOf(this);
    Payment::Landed.RemoveOf(this);
    TimedPeriod::Ended.RemoveOf(this);
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    DashboardConfig::OnLevelDataOpen.RemoveOf(this);
    LostLevel::OnLevelOverOpen.RemoveOf(this);
}

// A level takes up the periods by itself, at its own step. At home the choice begins anew.
void ZovoraziBoosters::OnStart() {
    if (!DashboardConfig::Instance) return;
    CheckTimerEvents();
    DeselectNonInfiniteBoosters();
}

// ---- A scene starts ----

// It was chosen only because it was free. From the stock it comes only when the player wants it.
static void DeselectWhatWasFree() {
    for (const Booster& booster : Booster::All()) {
        const bool wasFree = booster.Period.IsOn() ? booster.Period.IsOver() : Preferences::GetInt(booster.InfiniteKey) == 1;
        if (wasFree) booster.Select(false);
    }
}

void ZovoraziBoosters::CheckTimerEvents() {
    DeselectWhatWasFree();
    CheckFreePeriods();
    TimedPeriod::DoubleRewards.Resume();
    StartInfiniteLivesRewardTimer();
    StartNoAdsTimer();
    CheckInfiniteTime();
    Run(ReportBalances());
}

void ZovoraziBoosters::CheckFreePeriods() {
    FreePeriod::Of(Boosters::Dice).Check();
    FreePeriod::Of(Boosters::Crumpled).Check();
    TimedPeriod::Windmill.Resume();
}

void ZovoraziBoosters::StartInfiniteLivesRewardTimer() {
    int step = 1;
    try {
        if (!ExperimentHelper::IsLivesApplicable()) return;
        step = 2;
        TimedPeriod::Lives.Resume();
        step = 3;
        if (TimedPeriod::Lives.Duration() < 1) ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated = false;
    } catch (...) {
        AnalyticsSDK::LogException("StartInfiniteLivesRewardTimer", {}, {}, {}, step);
    }
}

Task<> ZovoraziBoosters::ReportBalances() {
    co_await Seconds(1);
    const Ref<SessionManager>& session = SessionManager::Instance;
    if (!session || session->HasSentBalanceAnalyticsForThisSession) co_return;
    session->SendItemsCurrentBalanceAnalytics({TimedPeriod::Dice.Elapsed(), TimedPeriod::Windmill.Elapsed(),
                                               TimedPeriod::Slicer.Elapsed(), TimedPeriod::DoubleRewards.Elapsed(),
                                               TimedPeriod::Lives.Elapsed()});
}

// ---- While they run ----

bool ZovoraziBoosters::IsAnyBoosterTimerOn() {
    return TimedPeriod::DoubleRewards.IsOn() ||
           std::ranges::any_of(Booster::All(), [](const Booster& booster) { return booster.Period.IsOn(); });
}

bool ZovoraziBoosters::IsAnyInfiniteRewardTimerOn() { return std::ranges::any_of(TimedPeriod::All(), &TimedPeriod::IsOn); }

void ZovoraziBoosters::OnResumed(const TimedPeriod& period) {
    CheckInfiniteTime();
    Changed();
    CheckTimerOnPlayButton();
    if (period == TimedPeriod::DoubleRewards) Enable2xEffects();
    if (period == TimedPeriod::Lives) ShowLivesTimerUI();
}

// What a reward brings is shown when it has flown in.
void ZovoraziBoosters::OnLanded(const Reward& reward) {
    const RewardKind& kind = RewardKind::Of(reward.Name);
    if (kind.Is == RewardKind::Stock) Changed();
    if (kind.Period && kind.Period->IsOn()) OnResumed(*kind.Period);
    const Ref<LivesFeature>& lives = LivesFeature::Instance;
    if (kind.Period == &TimedPeriod::Lives && lives && lives->LivesHUD->IsActiveInScene()) lives->PlayLivesHUDIconEffect();
}

void ZovoraziBoosters::TimeHandle() {
    if (!ServerDataConfig::IsGameActive() || !IsAnyInfiniteRewardTimerOn()) return;
    // Double rewards end at the play button only: a level that began with them keeps them.
    for (const TimedPeriod* period : TimedPeriod::All())
        if (*period != TimedPeriod::DoubleRewards) period->EndIfOver();
    ShowLivesTimerUI();
    Changed();
    CheckTimerOnPlayButton();
}

static void LetLivesGrowBack() {
    const Ref<LivesFeature>& lives = LivesFeature::Instance;
    if (!lives) return;
    lives->SubscribeTimeUpdateForLives();
    if (DashboardConfig::Instance) lives->LivesHUD->Get<Button>()->SetInteractable(true);
}

void ZovoraziBoosters::OnEnded(const TimedPeriod& period) {
    if (period == TimedPeriod::DoubleRewards) Disable2xEffects();
    if (period == TimedPeriod::Lives) LetLivesGrowBack();
    // A running level has its boosters: nothing is chosen for it a second time, and what was free at its start stays free.
    const bool isInLevel = GameManager::Instance && GameManager::Instance->Current_Game_State != Game_States::OVER;
    if (!isInLevel && period != TimedPeriod::NoAds) {
        DeselectWhatWasFree();
        CheckData();
    }
    if (InfiniteBoosterTimerUI && !IsAnyBoosterTimerOn()) InfiniteBoosterTimerUI->SetActive(false);
}

static std::string Countdown(int seconds) { return Extensions::FormatTimeSpan(TimeSpan::FromSeconds(seconds)); }

// Double rewards go first; otherwise the booster that is free for longest.
void ZovoraziBoosters::CheckTimerOnPlayButton() {
    if (!InfiniteBoosterTimerUI) return;
    TimedPeriod::DoubleRewards.EndIfOver();
    const auto isShown = [](const Booster& booster) { return booster.Period.IsShown(); };
    if (!TimedPeriod::DoubleRewards.IsShown() && std::ranges::none_of(Booster::All(), isShown)) return;
    int seconds = 0;
    for (const Booster& booster : Booster::All())
        if (isShown(booster)) seconds = std::max(seconds, booster.Period.SecondsShown());
    if (TimedPeriod::DoubleRewards.IsShown()) seconds = TimedPeriod::DoubleRewards.SecondsShown();
    InfiniteBoosterTimerUIText->SetText(Countdown(seconds));
    InfiniteBoosterTimerUI->SetActive(true);
}

void ZovoraziBoosters::ShowLivesTimerUI() try {
    const TimedPeriod& period = TimedPeriod::Lives;
    if (!LivesFeature::Instance || !period.IsShown() || period.Elapsed() < 0) return;
    LivesFeature& lives = *LivesFeature::Instance;
    if (DashboardConfig::Instance) {
        lives.AddLivesIconObject->SetActive(false);
        lives.LivesHUD->Get<Button>()->SetInteractable(false);
    }
    lives.LivesHUDLivesText->Object().SetActive(false);
    lives.LivesHUDInfiniteIconObject->SetActive(true);
    lives.LivesHUDTimerText->SetText(Countdown(period.SecondsShown()));
} catch (...) {
    AnalyticsSDK::LogException("ShowLivesTimerUI");
}

void ZovoraziBoosters::Enable2xEffects() {
    if (!TwoXRewardsTimerEffects || !TimedPeriod::DoubleRewards.IsShown()) return;
    TwoXRewardsTimerEffects->SetActive(true);
    TwoXRewardsIndicator->SetActive(true);
}

void ZovoraziBoosters::Disable2xEffects() {
    if (!TwoXRewardsTimerEffects) return;
    TwoXRewardsTimerEffects->SetActive(false);
    TwoXRewardsIndicator->SetActive(false);
}

// ---- The gifts ----

void ZovoraziBoosters::OpenDiceUnlockRewardPopup() { Templates::Make("Popups/Boosters/FreeDice"); }
void ZovoraziBoosters::OpenSlicerUnlockRewardPopup() { Templates::Make("Popups/Boosters/FreeSlicer"); }
