#include "game/social/leaderboard/GlobalLeaderboardController.h"

#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/NavigationManager.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/leaderboard/GlobalLeaderboardPopup.h"
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"
#include "game/social/leaderboard/GlobalLeaderboardUserRow.h"

COMPONENT(GlobalLeaderboardController);
ENLIST(Closing::Ways,
       {Constants::Tags::GLOBAL_LEADERBOARD, Closing::WhenShown, Closing::By<&GlobalLeaderboardController::ClosePopup>});

using namespace Constants::PlayerPrefsKeys;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using Session = GlobalLeaderboardSessionManager;

static constexpr auto RES_POPUP = "Popups/GlobalLeaderboard/GlobalLeaderboardPopup";
static constexpr auto Kingdom = Words::Home::GLOBAL_LEADERBOARD;

void GlobalLeaderboardController::OnStart() {
    FeatureIconButton->Tap.Add(this, [this] { Run(OnIconClick()); });
}

// ---- The icon, and a fresh list ----

void GlobalLeaderboardController::SetEventUI() try {
    const auto tuning = Session::Tuning();
    FeatureIconButton->Object().SetActive(tuning->global_leaderboard_enabled &&
                                          ServerDataConfig::CurrentLevelIndex() >= tuning->global_leaderboard_min_level);
    if (ShouldRefreshGlobalLeaderboard()) Session::Instance->Run(TryRefreshGlobalLeaderboardAsync());
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardController.SetEventUI");
}

// Only for a player who has seen themselves in the list.
bool GlobalLeaderboardController::ShouldRefreshGlobalLeaderboard() {
    if (!Session::Instance || !Session::Instance->IsCurrentUserTracked()) return false;
    const DateTime lastFetch = DateTime::FromUnixSeconds(uint32_t(Preferences::GetInt(GLOBAL_LEADERBOARD_LAST_FETCH_UTC)));
    return DateTime::UtcNow() >= lastFetch.AddMinutes(Session::Tuning()->global_leaderboard_app_refresh_interval_mins);
}

Task<> GlobalLeaderboardController::TryRefreshGlobalLeaderboardAsync() try {
    if (!co_await Session::Instance->Fetch()) throw std::runtime_error("Global leaderboard response status failed");
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardController.TryRefreshGlobalLeaderboardAsync");
}

// ---- Opening ----

static void LogGlobalLeaderboardUIViewed() {
    const int rank = Session::Instance->CurrentUserRank();
    const bool isRanked = rank != -1;
    AnalyticsSDK::LogActivityEvent(Events::UI_VIEWED,
                                   {.kingdom = Kingdom,
                                    .phylum = Words::SCREEN,
                                    .analyticsClass = isRanked ? Words::Leaderboard::RANKED : Words::Leaderboard::UNRANKED,
                                    .value = isRanked ? std::optional(rank) : std::nullopt,
                                    .value3 = NavigationManager::PreviousScreen});
}

static void LogPopupLoadPerf(const char* feature, int64_t totalMs, int64_t templateLoadMs, int64_t wiringMs) {
    const std::string breakdown = fmt::format("wire:{}", wiringMs);
    Log::Info("[PopupLoadPerf] {} total={}ms resource={}ms instantiate=0ms {}", feature, totalMs, templateLoadMs, breakdown);
    PopupLazyLoader::LogPopupLoadPerf(feature, totalMs, templateLoadMs, 0, breakdown, "GlobalLeaderboardController");
}

static void Open(SceneObject& popup, std::function<void()> onComplete = nullptr) {
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(popup, std::move(onComplete));
}

Task<> GlobalLeaderboardController::OnIconClick() {
    const Stopwatch opening;
    AudioManager::Instance->OnButtonClick();
    if (DashboardAutoOpen::IsHomeBusy()) co_return;

    const bool isFirstOpening = !_featurePopup;
    if (isFirstOpening && !InstantiateLazyPopup()) co_return;
    const int64_t templateLoadMs = isFirstOpening ? opening.Milliseconds() : 0;
    const Stopwatch wiring;
    const Ref<GlobalLeaderboardPopup> popup = _featurePopup;
    popup->EnsureInitialized();
    const int64_t wiringMs = wiring.Milliseconds();

    const bool opensBeforeItsList = Session::Instance->Users().empty();
    if (opensBeforeItsList) {
        if (!NetworkData::IsOnline()) co_return OpenNoInternetPopup();
        popup->GlobalLeaderboardUserRowsActivate(false);
        popup->LoadingSpinnerActivate(true);
        Open(popup->Object());
        co_await TryRefreshGlobalLeaderboardAsync();
        if (!popup || !popup->IsOpen()) co_return;  // the player didn't wait
        popup->GlobalLeaderboardUserRowsActivate(true);
    }

    Session::Instance->TrackAndPatchCurrentUser(BuildCurrentUserSnapshot());
    popup->Object().SetActive(true);
    popup->SetDataVirtualized(Session::Instance->Users());
    if (opensBeforeItsList)
        LogFirstTimeQualificationIfNeeded();
    else
        Open(popup->Object(), [self = Ref(this)] { self->LogFirstTimeQualificationIfNeeded(); });

    LogGlobalLeaderboardUIViewed();
    LogPopupLoadPerf(isFirstOpening ? Kingdom : "global_leaderboard_reopen", opening.Milliseconds(), templateLoadMs, wiringMs);
}

bool GlobalLeaderboardController::InstantiateLazyPopup() try {
    const SceneObject& original = PopupLazyLoader::RequireTemplate(RES_POPUP);
    const Ref<SceneObject> instance = SceneObject::Clone(original, DashboardSceneReferences::Instance->GlobalLeaderboardPopup);
    _featurePopup = instance->Get<GlobalLeaderboardPopup>();
    if (PopupManager::Instance) PopupManager::Instance->RegisterLazyInstance(instance);
    return true;
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardController.InstantiateLazyPopup");
    return false;
}

void GlobalLeaderboardController::OpenNoInternetPopup() {
    OfferRetryWithoutInternet([self = Ref(this)] { self->Run(self->OnIconClick()); }, {.waitsWhileBusy = true});
}

Shared<GlobalLeaderboardUser> GlobalLeaderboardController::BuildCurrentUserSnapshot() {
    const Look look = Look::Own();
    const auto league = VezavOrerezEventController::Instance ? EventManager::AllProgress().VezavOrerez : nullptr;
    return MakeShared<GlobalLeaderboardUser>(GlobalLeaderboardUser{
        .uniqueId = Session::CurrentUserId(),
        .imageUrl = ServerConfig::Instance->LoginData.PhotoURL,
        .UserName = look.UserName,
        .currentLevel = ServerDataConfig::CurrentLevelIndex() - 1,
        .profileData = ProfileData{.WeeklyWins = ServerDataConfig::GetCurrentUserProfileInfo()->WeeklyWins.ThisWeek(),
                                   .ShieldCount = league ? league->ShieldCount : 0,
                                   .FrameID = look.FrameID,
                                   .AvatarID = look.AvatarID,
                                   .NameStyleID = look.NameStyleID,
                                   .BadgeID = look.BadgeID}});
}

static Task<> VibrateWithTheTrumpet() {
    co_await Seconds(0.1);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
}

void GlobalLeaderboardController::LogFirstTimeQualificationIfNeeded() try {
    const int rank = Session::Instance->CurrentUserRank();
    if (rank < 1 || Preferences::GetInt(GLB_FIRST_TIME_QUALIFIED_KEY) == 1) return;
    VezavOrerezAnalytics::LogActivityWithEocFallback(Events::GAME_ACTION,
                                                     {.kingdom = Kingdom, .phylum = Words::ENTERED, .value = rank});
    AudioManager::Instance->PlayTrumpetSound();
    Run(VibrateWithTheTrumpet());
    Preferences::SetInt(GLB_FIRST_TIME_QUALIFIED_KEY, 1);
} catch (...) {
    AnalyticsSDK::LogException("GlobalLeaderboardController.LogFirstTimeQualificationIfNeeded");
}

// ---- While it is open ----

void GlobalLeaderboardController::ClosePopup() {
    if (_featurePopup) _featurePopup->ClosePopup();
}

bool GlobalLeaderboardController::CloseTooltipIfOpen() {
    if (!LastInteractedUserRow) return false;
    std::exchange(LastInteractedUserRow, nullptr)->HideTooltip();
    return true;
}

void GlobalLeaderboardController::LogGlobalLeaderboardPlayerProfileViewed(int rank) {
    AnalyticsSDK::LogActivityEvent(Events::UI_VIEWED,
                                   {.kingdom = Kingdom, .phylum = Words::Home::PROFILE, .value = rank, .value3 = Kingdom});
}

static void LogTap(const char* what, int rank) {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION,
                                   {.kingdom = Kingdom, .phylum = what, .analyticsClass = Words::TAP, .value = rank});
}

void GlobalLeaderboardController::LogGlobalLeaderboardWeeklyWinsTooltipTriggered(int rank) {
    LogTap(Words::Home::WEEKLY_WINS_TOOLTIP, rank);
}
void GlobalLeaderboardController::LogGlobalLeaderboardViewProfileButtonTapped(int rank) { LogTap(Words::VIEW_PROFILE, rank); }
