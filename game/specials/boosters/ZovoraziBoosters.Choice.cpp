#include <algorithm>

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameOverUI.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/store/StoreUI.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

// ---- What is chosen ----

void ZovoraziBoosters::CheckData() {
    SetData();
    CheckTutorial();
}

void ZovoraziBoosters::SetData() {
    CheckInfiniteTime();
    for (const Booster& booster : Booster::All())
        booster.Select(booster.Period.IsOn() || (booster.IsSelected() && booster.IsUsable() && booster.IsUnlocked()));
    Changed();
}

// Tells the level what is free.
void ZovoraziBoosters::CheckInfiniteTime() {
    for (const Booster& booster : Booster::All()) {
        booster.Stock()->IsInfinite = booster.Period.IsOn();
        Preferences::SetInt(booster.InfiniteKey, booster.Period.IsOn());
    }
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_2X_INFINITE, TimedPeriod::DoubleRewards.IsOn());
}

bool ZovoraziBoosters::IsAnyBoosterSelected() {
    return std::ranges::any_of(Booster::All(),
                               [](const Booster& booster) { return booster.IsSelected() || booster.Stock()->IsInfinite; });
}

void ZovoraziBoosters::DeselectNonInfiniteBoosters() try {
    for (const Booster& booster : Booster::All())
        if (!booster.Period.IsOn()) booster.Select(false);
    Changed();
} catch (...) {
    AnalyticsSDK::LogException("ZovoraziBoosters.DeselectNonInfiniteBoosters");
}

static bool IsShown(const Ref<SceneObject>& popup) { return popup && popup->IsActive(); }

// The store takes the place of the popup, and brings it back. Without a store the popup stays.
static void Buy(const Booster& booster) {
    if (!StoreUI::Instance) return;
    const bool isFromDog = BeforeLevel::Instance && IsShown(BeforeLevel::Instance->DaviLevelStart);
    StackManager::Instance->CloseTop(
        [power = booster.Power, isFromDog] { StoreUI::Instance->OnLocalStoreOpen(power, isFromDog); });
}

void ZovoraziBoosters::OnBoosterSelect(Boosters boosters, bool IsNeedSound) {
    if (ProcessConfig::IsBusy()) return;
    if (GameOverUI::Instance) GameOverUI::Instance->CloseTooltip();
    DisableBoosterSuggestionIfOpen();
    if (IsNeedSound) AudioManager::Instance->OnButtonClick();
    const Booster& booster = Booster::Of(boosters);
    booster.IsUsable() ? Toggle(booster) : Buy(booster);
}

static bool IsSlicerUntried() { return Preferences::GetInt("Remove3CardsUnlocked") == 0; }

void ZovoraziBoosters::Toggle(const Booster& booster) {
    const bool isSelected = !booster.IsSelected() || booster.Period.IsOn();
    if (booster.Kind == Boosters::Crumpled) {
        if (isSelected)
            CloseCrumpledTutorial();
        else if (IsSlicerUntried() && booster.IsUnlockLevel())
            ShowCrumpledTutorial();
    }
    booster.Select(isSelected);
    SetData();
}

// ---- The slicer's first use, and suggestions ----

// The popup must not be closed from under the hand.
ENLIST(StackManager::BackKeyHolds,
       [] { return ZovoraziBoosters::Instance && ZovoraziBoosters::Instance->IsCrumpledTutorialShown(); });

void ZovoraziBoosters::CheckTutorial() {
    const Booster& slicer = Booster::Of(Boosters::Crumpled);
    const bool isBeforeLevel = BeforeLevel::Instance && IsShown(BeforeLevel::Instance->LevelStart);
    if (isBeforeLevel && IsSlicerUntried() && slicer.IsUnlockLevel() && !slicer.IsSelected()) ShowCrumpledTutorial();
    for (Boosters kind : {Boosters::Crumpled, Boosters::WindMill, Boosters::Dice})
        EnableBoosterSuggestionIfAvailable(Booster::Of(kind));
    Changed();
}

void ZovoraziBoosters::ShowCrumpledTutorial() {
    if (std::exchange(isCrumpledTutorialShown_, true)) return;
    if (const Ref<DashboardTutorial>& tutorial = DashboardTutorial::Instance) {
        tutorial->IsTutorialEnable = true;
        tutorial->ResetLevelStartFTUE();
    }
    const int attempt = DaviDailyPuzzleController::IsDaviPuzzleLevel() ? ServerDataConfig::CurrentDaviLevelAttempts()
                                                                       : ServerDataConfig::CurrentLevelAttempts() + 1;
    AnalyticsSDK::LogActivityEvent(Events::FTUE, {.kingdom = Words::ScreenName::HOME,
                                                  .phylum = Words::Home::BOOSTER,
                                                  .analyticsClass = Words::Ftue::REMOVE_3,
                                                  .order = ServerDataConfig::LevelIndexForAnalytics(),
                                                  .family = std::to_string(attempt)});
}

void ZovoraziBoosters::CloseCrumpledTutorial() {
    if (!std::exchange(isCrumpledTutorialShown_, false)) return;
    if (DashboardTutorial::Instance) DashboardTutorial::Instance->IsTutorialEnable = false;
}

void ZovoraziBoosters::EnableBoosterSuggestionIfAvailable(const Booster& booster) {
    if (IsAnyBoosterSelected()) return;
    const auto& levels = FirebaseConfig::Instance->FirebaseStaticData->LevelBoosterMap;
    const auto listed = levels.find(booster.Name);
    bool& isSuggested = isSuggested_[static_cast<int>(booster.Kind)];
    isSuggested = BeforeLevel::Instance && booster.Stock()->Counts > 0 && listed != levels.end() &&
                  listed->second.Contains(ServerDataConfig::CurrentLevelIndex());
    if (isSuggested)
        VezavOrerezAnalytics::LogActivityWithEocFallback(
            Events::UI_VIEWED,
            {.kingdom = Words::Home::LEVEL_PREP, .phylum = Words::Home::BOOSTER_TOOL_TIP, .analyticsClass = booster.Name});
}

void ZovoraziBoosters::DisableBoosterSuggestionIfOpen() {
    isSuggested_ = {};
    Changed();
}
