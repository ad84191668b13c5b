#include "game/dashboard/levelstart/BeforeLevel.h"

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LevelMapData.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/store/StoreUI.h"

using ServerDataConfig::TotalCoins;
namespace Words = Constants::AnalyticsConstants;

// ---- The league is played online ----

static bool IsHeldByLeague() try {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    if (!events || !events->VezavOrerez || !events->VezavOrerez->HasUserJoined) return false;
    if (!NetworkData::CanReachServer()) {
        BeforeLevel::Instance->ShowVezavOrerezNoInternetPopup();
        return true;
    }
    const auto& league = VezavOrerezEventController::Instance;
    if (!league || (EventManager::Instance && EventManager::Instance->GetVezavOrerezEvent())) return false;
    league->OnEventIconClick("");
    return true;
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig", "OnPlayButtonClick.VezavOrerezInternetCheck");
    return false;
}

void BeforeLevel::ShowVezavOrerezNoInternetPopup() try {
    OfferRetryWithoutInternet([this] { OnPlayButtonClick(); }, {.isReported = false});
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig", "ShowVezavOrerezNoInternetPopup");
}

// ---- Who else hears of it ----

// The dog invites to his puzzle after so many levels of a day.
static void IncrementDaviPreLevelPopupCounter() try {
    const auto& dog = ServerDataConfig::Player().DaviDailyPuzzleProgress;
    if (!dog) return;
    if (const std::string today = GameClock::Now().ToText(Constants::DefaultValue::DATE_FORMAT);
        today != dog->PreLevelPopupLastDate) {
        dog->PreLevelPopupLastDate = today;
        dog->PreLevelPopupLevelsToday = 0;
        Preferences::SetInt(Constants::PlayerPrefsKeys::DAVI_PRE_LEVEL_POPUP_LAST_SHOWN_LEVEL, 0);
    }
    ++dog->PreLevelPopupLevelsToday;
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig", "IncrementDaviPreLevelPopupCounter");
}

static void NotifyTrainRaceLevelStart() try {
    const auto race = EventManager::Instance ? EventManager::Instance->GetTrainRaceEvent() : nullptr;
    if (race && race->IsEnabled) TrainRaceLogic::OnLevelStart();
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig.NotifyTrainRaceLevelStart");
}

static void LogLevelBuyEconomy(int levelCost) {
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        Constants::AnalyticsEvents::LEVEL_BUYIN, Words::Rewards::COINS, Words::Economy::SPEND,
        AnalyticsSDK::BeforeAttempt({.analyticsClass = std::to_string(DashboardUI::CurrentArea()),
                                     .value = levelCost,
                                     .value2 = float(levelCost),
                                     .totalValue = TotalCoins() - levelCost}));
}

// ---- What the player lacks takes the popup's place ----

static void OfferLives() try {
    ProcessConfig::Instance->IsSceneUpdating = false;
    BeforeLevel::Instance->CloseWatch();
    if (LivesFeature::Instance) LivesFeature::Instance->OpenNoLivesPopup();
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig.OnPlayButtonClick.NoLivesPopup");
}

// The store leads back to the level.
static void OfferCoins() {
    if (!StoreUI::Instance) return;
    DashboardConfig& home = *DashboardConfig::Instance;
    RewardController::IsSavedEvents = true;
    ++StoreUI::Instance->StoreEventListenerCounts;
    StoreUI::Instance->StoreEvents.Add(&home, [&home] { home.OnLevelButtonClick(false); });
    home.OpenCoinStore();
}

// ---- The play button ----

static bool HasLife() {
    return !ExperimentHelper::IsLivesApplicable() || ServerDataConfig::GetLivesData()->Lives > 0 ||
           ZovoraziBoosters::IsInfiniteLivesTimerOn();
}

static void StartLevel(int level, int cost, bool isBonus) {
    AudioManager::Instance->OnButtonClick();
    LogLevelBuyEconomy(cost);
    if (cost > 0) DashboardScore::Instance->DeductCoins(cost);
    PersonalisedLevelTuningManager& tuning = *PersonalisedLevelTuningManager::Instance;
    tuning.SetUserLevelTuning(true);
    if (!isBonus) tuning.ZoneActionOccurred(ZoneAction::CoinWalletThresholdReached, TotalCoins());

    LevelMapData::Instance->LoadMapData(level, -1);
    AudioManager::Instance->Set_BackgroundClip(AudioManager::GamePlayMusic, true);
    NotifyTrainRaceLevelStart();
    ProcessConfig::Instance->LoadScene(Constants::SceneName::ZOVORAZI, false);
}

void BeforeLevel::OnPlayButtonClick() {
    if (IsHeldByLeague()) return;
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(false);
    ServerDataConfig::DidLastPlayedLevelFail = false;
    IncrementDaviPreLevelPopupCounter();
    NextLevel::LogTap(Extensions::GetCurrentScreenName(*LevelStart), Words::Home::PLAY);
    if (ProcessConfig::IsBusy()) return;

    if (!HasLife()) {
        AudioManager::Instance->OnPopupCloseSound(0.1f);
        return StackManager::Instance->CloseTop(OfferLives);
    }
    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    const bool isBonus = NextLevel::IsBonus();
    const bool isFree = isBonus || ExperimentHelper::IsNoBuyInEconomyAssigned();
    const int cost = isFree ? 0 : FirebaseData::GetLevelCostData(level).LevelCost;
    if (TotalCoins() >= cost) return StartLevel(level, cost, isBonus);
    ProcessConfig::Instance->IsSceneUpdating = false;
    StackManager::Instance->CloseTop(OfferCoins);
}

void BeforeLevel::PlayButtonSound() {
    if (!ProcessConfig::IsBusy()) AudioManager::Instance->OnButtonClick();
}

void BeforeLevel::StartNewSession() { AnalyticsSDK::StartNewSession(); }
