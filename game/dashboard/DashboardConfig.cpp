#include "game/dashboard/DashboardConfig.h"

#include "engine/data/Preferences.h"
#include "game/ads/AdManager.h"
#include "game/areas/CastleButton.h"
#include "game/content/SpriteCache.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/settings/Login.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/monthlypass/MonthlyPassDownloadManager.h"
#include "game/events/stamps/StampCollectionDownloadManager.h"
#include "game/experiments/LevelPacks.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/StoreConfig.h"
#include "game/tutorial/SeenTutorials.h"
#include "game/win/LevelWin.h"

using namespace Constants::PlayerPrefsKeys;

COMPONENT(DashboardConfig);

ENLIST(UnbiasedTime::TimersShown, [] { return bool(DashboardConfig::Instance); });

// ---- The player arrives ----

static void CatchUpWithServices() {
    if (NetworkData::IsInternetConnection()) ExperimentHelper::DownloadAndUpdateVariableValues();
    if (!AdManager::IsInitalized() && ServerDataConfig::CurrentLevelIndex() >= FirebaseConfig::AD()->AdInitLevel)
        AdManager::InitializeGoogleMobileAdsConsent();
    const Ref<StoreConfig>& store = StoreConfig::Instance;
    if (NetworkData::IsOnline() && store && store->ShouldReInitializeStore()) StoreConfig::InitializePurchase();
}

// A level that was begun and not won is lost, also when the game ended in the middle of it.
static void SettleLastLevel() {
    ServerDataConfig::CurrentUpdatedData& attempt = *ServerDataConfig::Data()->CurrentData;
    // Ziraza's castle has taken a lost level as soon as it is left, and the game may have ended since.
    const bool isLost = attempt.HasUserStartedLevel || attempt.ResetSkyDashCurrentMilestoneOnLevelLose;
    if (isLost && !DaviDailyPuzzleController::IsDaviPuzzleLevel()) {
        ProcessConfig::Instance->UpdateScoreForWildRush = WinOrLose::LOSE;
        attempt.ResetSkyDashCurrentMilestoneOnLevelLose = true;
    }
    if (!attempt.LifeDecrementedOnLevelLose) LivesFeature::DecrementLives();
    Preferences::SetInt(GAME_STATE_SAVE_SUCCESS, 0);
    Preferences::SetInt(DAVI_LEVEL_SAVE_STATE, 0);
}

// The device knows it first; with the record it follows the player to another one.
static void RecordDogTutorial() {
    const auto& dog = ServerDataConfig::Player().DaviDailyPuzzleProgress;
    if (!dog || dog->HasSeenDaviInGameFTUE || !SeenTutorials::Has(FTUENames::DAVI_PUZZLE_LEVEL)) return;
    dog->HasSeenDaviInGameFTUE = true;
    ServerConfig::Instance->SaveLocalData();
}

static void FetchWhatComesNext() {
    if (const auto& stamps = StampCollectionDownloadManager::Instance) stamps->CacheNextCollectionPackAsync();
    if (const auto& pass = MonthlyPassDownloadManager::Instance) pass->CacheNextThemePackAsync();
    if (const auto& dog = DaviDownloadManager::Instance) dog->StartDownloadDaviLevels();
}

void DashboardConfig::OnStart() {
    Covered.emplace();
    if (StoreConfig::Instance) StoreConfig::Instance->RestorePurchase();
    // The star of a won level counts once it has landed.
    CastleButton::Instance->CheckYouHaveEnoughStars(ServerDataConfig::TotalStars() - RewardController::IsStarWaiting());
    Run(CloseLoadingScreen());
    CatchUpWithServices();
    SettleLastLevel();
    RecordDogTutorial();
    FetchWhatComesNext();
}

void DashboardConfig::OnDestroy() {
    SkipLevelRewardAnimation();
    AdManager::OnUserEarnedRewardEvent.Clear();
    AdManager::OnAdClosedEvent.Clear();
}

Task<> DashboardConfig::CloseLoadingScreen() {
    if (DashboardUI::Instance && !DashboardUI::Instance->AreDashboardEventsLoaded) co_await EndOfFrame();
    SpriteCache::ReleaseAll();
    co_await NextFrame();  // by then the change of scenes has unloaded what nothing shows any more
    ProcessConfig::Instance->CloseLoading([home = Ref(this)] {
        if (home) home->OnLoadingScreenGone();
    });
}

void DashboardConfig::OnLoadingScreenGone() {
    Covered.reset();
    DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    ProcessConfig::Instance->ResetProcess();
    queue.ConfigureEvents();
    ProcessConfig::Instance->ShouldAnimateButton = queue.GetEventStatus() != EventStatus::RUNNING;
    if (!Login::ReturnToWhereItBegan()) queue.DequeEvent();
}

bool DashboardConfig::IsProfileUnlocked() {
    return ServerDataConfig::CurrentLevelIndex() >= FirebaseData::GetProfileFeatureUnlockLevel();
}

// ---- The reward of a won level ----

ENLIST(PopupCatalogue, {PopupName::LEVEL_COMPLETE_REWARD, RewardController::IsStarWaiting,
                        [] { DashboardConfig::Instance->GetLevelCompleteReward(); }});
ENLIST(DashboardAutoOpen::TurnGoesOn,
       [] { return DashboardConfig::Instance && DashboardConfig::Instance->isLevelWinRewardAnimationInProcess; });

void DashboardConfig::GetLevelCompleteReward() {
    using namespace ServerDataConfig;
    isLevelWinRewardAnimationStarted = isLevelWinRewardAnimationInProcess = true;
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel()) ProcessConfig::Instance->UpdateScoreForWildRush = WinOrLose::WIN;
    const auto done = [this] { isLevelWinRewardAnimationInProcess = false; };
    if (IsVezavOrerezRunning() && IsVezavOrerezCycleOver()) {
        RewardController::GrantPendingReward();  // once the week is closed, it would pass for a level with a star
        return done();
    }

    DashboardUI::Instance->LevelWalletStarPopup->SetActive(true);
    CastleButton::Instance->CheckYouHaveEnoughStars(TotalStars() - 1);
    const auto landed = [done] {
        CastleButton::Instance->CheckYouHaveEnoughStars(TotalStars());
        done();
    };
    if (IsVezavOrerezRunning()) {
        const int shields = LevelWin::GetVezavOrerezShieldCountForWin(CurrentVezavOrerezRoundIndex() - 1, LastLevelWonIndex());
        RewardController::CollectShield(landed, shields);
    } else {
        RewardController::CollectStar(landed);
    }
}

void DashboardConfig::SkipLevelRewardAnimation() {
    if (!isLevelWinRewardAnimationStarted || !isLevelWinRewardAnimationInProcess) return;
    RewardController::SkipLevelRewardAnimation();
}
