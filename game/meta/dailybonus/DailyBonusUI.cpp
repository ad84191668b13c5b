#include "game/meta/dailybonus/DailyBonusUI.h"

#include <algorithm>

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/device/AudioManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/dailybonus/DailyBonusRewardCollector.h"
#include "game/meta/dailybonus/DailyBonusSystem.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/UserType.h"
#include "game/playerdata/remoteconfig/DailyBonus.h"
#include "game/playerdata/remoteconfig/DailyBonusData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/LazyTemplateCacheRegistry.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/widgets/HomeIcon.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(DailyBonusUI, OnDailyBonusButtonClick);

static auto CleanupOf(DailyBonusUI* view) {
    return LazyTemplateCacheRegistry::Of<&DailyBonusUI::DestroyDailyBonusNewPopup>(view);
}

void DailyBonusUI::OnCreate() {
    Instance = *this;
    LazyTemplateCacheRegistry::Register(CleanupOf(this));
}

void DailyBonusUI::OnDestroy() { LazyTemplateCacheRegistry::Unregister(CleanupOf(this)); }

void DailyBonusUI::OnStart() {
    SetupDailyBonusReward();
    const bool hasCollector = DailyBonusSystem::Version() == DailyBonusSystem::Collector;
    DailyBonusButton->Object().SetActive(hasCollector);
    if (!hasCollector) return;
    // A streak from the seven-day popup has no days that the track could show.
    if (ServerDataConfig::GetStreakCount() > 0 && ServerDataConfig::AreDailyBonusRewardsEmpty())
        ServerDataConfig::SetStreakCount(0);
    StartTimer();
}

void DailyBonusUI::SetupDailyBonusReward() try {
    for (const auto& day : FirebaseConfig::Instance->FirebaseStaticData->DailyBonus) {
        day->SetupRewardsByUserType(CurrentUserType);
        day->SetRewardByLevel(ServerDataConfig::CurrentLevelIndex());
    }
} catch (...) {
    AnalyticsSDK::LogException("SetupDailyBonusReward");
}

// ---- The icon ----

TimeSpan DailyBonusUI::RemainingPlayableEventTime() {
    return std::max(DailyBonusSystem::GetLastLoginTime().Date().AddDays(1) - GameClock::Now(), TimeSpan());
}

void DailyBonusUI::StartTimer() {
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    UnbiasedTime::Instance()->OnTimeUpdate.Add(this, &DailyBonusUI::TimeHandle);
    TimeHandle();
}

void DailyBonusUI::TimeHandle() {
    if (!ServerDataConfig::IsGameActive()) return;
    if (!IsDailyBonusTimerCompleted())
        return DailyBonusButton->SetLabel(Extensions::FormatTimeSpan(RemainingPlayableEventTime()));
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    DailyBonusButton->SetLabel(LocalizationData::GetLocalizedString(Localize::CLAIM_TEXT));
    if (ServerDataConfig::CurrentLevelIndex() >= FirebaseData::GetDailyBonusData()->DailyBonusStartIndex) ShowNotification(true);
}

void DailyBonusUI::ShowNotification(bool isShown) {
    DailyBonusButton->SetBadge(isShown);
    if (isShown) DailyBonusSystem::LogDailyBonusNotifEvent();
}

static bool IsAnotherPopupsTurn() {
    const Ref<DashboardAutoOpen>& queue = DashboardAutoOpen::Instance;
    return queue && queue->CheckAnyEventPending() && queue->CurrentEvent && !DashboardAutoOpen::IsCurrent(PopupName::DAILY_BONUS);
}

void DailyBonusUI::OnDailyBonusButtonClick() {
    AudioManager::Instance->OnButtonClick();
    if (ProcessConfig::IsBusy() || IsAnotherPopupsTurn()) return;
    if (!NetworkData::IsInternetConnection())
        return OfferRetryWithoutInternet([self = Ref(*this)] { self->OnDailyBonusButtonClick(); }, {.waitsWhileBusy = true});

    AudioManager::Instance->OnPopupOpenSound(0.1f);
    if (DailyBonusSystem::Instance->HasPlayerCollectedDailyBonus()) {
        Run(LoadDailyBonusPopupAsync([this] { OpenDailyBonusPopupInner(); }, "DailyBonusUI.OpenDailyBonusPopupInner"));
    } else {
        DailyBonusSystem::Instance->CheckDailyBonus(false, false);
        ShowNotification(false);
    }
}

// ---- The collector's popup ----

Ref<SceneObject> DailyBonusUI::PopupParent() const {
    const Ref<DashboardSceneReferences>& home = DashboardSceneReferences::Instance;
    return home && home->DailyBonusPopupParent ? home->DailyBonusPopupParent : Ref(Object());
}

void DailyBonusUI::OpenDailyBonusNewPopupFromSystem(bool isAuto, int streak, bool didStreakBreak, int oldStreak) {
    Run(LoadDailyBonusPopupAsync([=, this] { OpenDailyBonusPopupFromSystemInner(isAuto, streak, didStreakBreak, oldStreak); },
                                 "DailyBonusUI.OpenDailyBonusPopupFromSystemInner"));
}

// Loads it unless it is at hand, and opens it. Whatever fails, the player is back at home and the queue goes on.
Task<> DailyBonusUI::LoadDailyBonusPopupAsync(std::function<void()> open, const char* tag) try {
    if (_isLoadingDailyBonusPopup) co_return;
    if (!DailyBonusNewPopup) {
        const Hold loading(_isLoadingDailyBonusPopup), busy(ProcessConfig::Instance->IsPopupProcessing);
        const Stopwatch watch;
        const auto loaded = co_await PopupLazyLoader::LoadAndInstantiateAsync("Popups/DailyBonus/DailyBonusNewPopup",
                                                                              PopupParent(), "DailyBonusUI.DailyBonusPopup");
        if (!loaded.Success) co_return;
        DailyBonusNewPopup = loaded.Content;
        DailyBonusRewardCollector::Instance->SetPopupRefs(*DailyBonusNewPopup);
        PopupLazyLoader::LogPopupLoadPerf("daily_bonus", watch.Milliseconds(), loaded.ResourceLoadMs, loaded.InstantiateMs, "",
                                          "DailyBonusUI");
    }
    open();
} catch (...) {
    AnalyticsSDK::LogException(tag);
    if (DailyBonusNewPopup && DailyBonusNewPopup->IsActive()) Extends::ClosePopup(DailyBonusNewPopup);
}

void DailyBonusUI::OpenDailyBonusPopupFromSystemInner(bool isAuto, int streak, bool didStreakBreak, int oldStreak) {
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Extends::OpenPopup(DailyBonusNewPopup,
                       [popup = DailyBonusNewPopup, isAuto, streak] { LogDailyBonusUIViewed(popup, isAuto, streak); });
    DailyBonusRewardCollector::Instance->SetupDailyBonus(DailyBonusSystem::Instance->HasPlayerCollectedDailyBonus(), streak,
                                                         didStreakBreak && oldStreak > 0, oldStreak);
}

void DailyBonusUI::OpenDailyBonusPopupInner() {
    const int streak = ServerDataConfig::GetStreakCount();
    ShowNotification(false);
    Extends::OpenPopup(DailyBonusNewPopup, [popup = DailyBonusNewPopup, streak] { LogDailyBonusUIViewed(popup, false, streak); });
    DailyBonusRewardCollector::Instance->SetupDailyBonus(true, streak, false, 0);
}

void DailyBonusUI::DestroyDailyBonusNewPopup() {
    if (DailyBonusNewPopup) SceneObject::Destroy(DailyBonusNewPopup);
}

// ---- Analytics ----

void DailyBonusUI::LogDailyBonusUIViewed(const Ref<SceneObject>& popup, bool isAutoOpen, int streak) {
    if (!popup)
        return AnalyticsSDK::LogException(std::runtime_error("DailyBonusUI.LogDailyBonusUIViewed: popup object is null"),
                                          "LogDailyBonusUIViewed");
    AnalyticsSDK::LogUIViewedEvent(*popup, {.analyticsClass = isAutoOpen ? Words::AUTO : Words::MANUAL,
                                            .family = std::to_string(ServerDataConfig::GetBestStreak()),
                                            .value = streak,
                                            .value2 = DashboardAutoOpen::GetPopupScore(PopupName::DAILY_BONUS)});
}

void DailyBonusUI::LogDailyBonusStreakBreak(int lastStreak) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Events::GAME_ACTION, {.kingdom = Words::Home::DAILY_BONUS, .phylum = Words::Home::STREAK_BREAK, .value = lastStreak});
}

void DailyBonusUI::LogCollectDailyBonusCollectEconomy(int streak, const std::string& currency, int bonusValue, int coins,
                                                      int totalValue) {
    AnalyticsSDK::LogEconomyEvent(Events::REWARD_GRANTED, currency, Words::Economy::EARN,
                                  {.kingdom = Words::Home::DAILY_BONUS,
                                   .phylum = Words::Home::COLLECT,
                                   .order = std::to_string(streak),
                                   .value = bonusValue,
                                   .value2 = coins,
                                   .totalValue = totalValue});
}
