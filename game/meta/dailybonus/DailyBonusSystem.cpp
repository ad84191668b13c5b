#include "game/meta/dailybonus/DailyBonusSystem.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/dailybonus/DailyBonusDaysPopup.h"
#include "game/meta/dailybonus/DailyBonusUI.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/DailyBonusData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(DailyBonusSystem, ChangeLastLoginDate);

using ServerDataConfig::GetOldStreakCount;
using ServerDataConfig::GetStreakCount;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static constexpr auto ManualDaysAdd = "ManualDaysAdd", LastLoginDateTimeStamp = "LastLoginDateTimeStamp";

static bool WasNeverCollected() { return ServerDataConfig::LastLoginDate() == "None"; }
static DateTime LastLoginDate() { return ServerDataConfig::ReadTimestamp(ServerDataConfig::LastLoginDate(), GameClock::Now()); }
static DateTime ShiftedNow() { return GameClock::Now().AddDays(Preferences::GetInt(ManualDaysAdd)); }
static int DaysSinceCollected(DateTime today) { return (today.Date() - LastLoginDate().Date()).Days(); }

int DailyBonusSystem::Version() { return FirebaseData::GetDailyBonusData()->Version; }

// ---- Its turn in the queue ----

static bool IsDue() {
    if (!ExperimentHelper::ShouldShowDailyBonusOnAppOpen() && !DashboardAutoOpen::IsAfterLevel()) return false;
    if (ServerDataConfig::CurrentLevelIndex() < FirebaseData::GetDailyBonusData()->DailyBonusStartIndex) return false;
    if (DailyBonusSystem::GetCombackDuration() < 1) return false;
    const int version = DailyBonusSystem::Version();
    return version == DailyBonusSystem::SevenDays ||
           (version == DailyBonusSystem::Collector && NetworkData::IsInternetConnection());
}

ENLIST(PopupCatalogue, {PopupName::DAILY_BONUS, IsDue, [] { DailyBonusSystem::Instance->CheckDailyBonus(true, false); }});

// ---- The check ----

void DailyBonusSystem::CheckDailyBonus(bool isAuto, bool fromRevive) {
    if (isAsking_) return;  // the answer checks again
    // The device's answer may come much later, and find the player elsewhere: then the icon offers it.
    const bool isWayFree = StackExtension::IsNullable() && (fromRevive || !ProcessConfig::IsBusy());
    if (!isWayFree && !DailyBonusDaysPopup::IsReviveShown()) return;

    const int days = WasNeverCollected() ? 1 : DaysSinceCollected(ShiftedNow());
    isPlayerLoggedinSameDay = days <= 0;
    if (WasNeverCollected()) {
        streak = 1;
    } else if (days <= 1) {
        streak = GetStreakCount() + (days == 1);
    } else {
        streak = 1;
        if (CanReviveStreakBreak()) return ShowReviveStreakBreakOption();
        oldStreak = GetStreakCount();
        ServerDataConfig::SetStreakCount(0);
        didStreakBreak = true;
    }
    GrantDailyBonus(isAuto);
}

void DailyBonusSystem::GrantDailyBonus(bool isAuto) {
    if (!isPlayerLoggedinSameDay && Version() == SevenDays) {
        if (const auto popup = DailyBonusDaysPopup::GetOrCreate()) return popup->OpenDailyBonusPopup(true, GetOldStreakCount());
    } else if (!isPlayerLoggedinSameDay && Version() == Collector) {
        try {
            DailyBonusUI& view = *DailyBonusUI::Instance;
            if (NetworkData::IsInternetConnection())
                return view.OpenDailyBonusNewPopupFromSystem(isAuto, streak, didStreakBreak, oldStreak);
            view.ShowNotification(true);
        } catch (...) {
            AnalyticsSDK::LogException("DailyBonusSystem.GrantDailyBonus.V2");
        }
    }
}

// ---- Saving a broken streak: in the seven-day popup for an ad, in the collector for allowing notifications ----

bool DailyBonusSystem::CanReviveStreakBreak() const {
    return IsStreakCanRevive && (Version() == SevenDays ? GetOldStreakCount() : GetStreakCount()) != 0;
}

void DailyBonusSystem::ShowReviveStreakBreakOption() {
    if (Version() == SevenDays) {
        const auto popup = DailyBonusDaysPopup::GetOrCreate();
        if (popup) popup->OpenRevivePopup(true);
        return;
    }
    const auto answer = [self = Ref(*this)](bool isAllowed) {
        if (!self) return;
        self->isAsking_ = false;
        if (isAllowed)
            self->Revive();
        else
            self->IsStreakCanRevive = false;
        self->CheckDailyBonus(true, true);
    };
    const std::string text =
        fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::BROKEN_DAILY_BONUS_STREAK)), GetStreakCount());
    Task<> asking =
        NotificationPermissionManager::Instance->ShowPopup([answer] { answer(true); }, [answer] { answer(false); }, text);
    isAsking_ = true;
    Run(std::move(asking));
}

// As if yesterday had been collected
void DailyBonusSystem::Revive() {
    Preferences::SetInt(ManualDaysAdd, 0);
    StoreData(GameClock::Now().AddDays(-1));
    ServerConfig::Instance->SaveLocalData();
}

void DailyBonusSystem::OnReviveAdWatched() {
    Revive();
    CheckDailyBonus(true, false);
}

void DailyBonusSystem::OnReviveFailed() {
    IsStreakCanRevive = false;
    DailyBonusUI::LogDailyBonusStreakBreak(GetOldStreakCount());
    CheckDailyBonus(true, false);
}

// ---- The record ----

void DailyBonusSystem::StoreData(DateTime date) {
    const std::string stamp = std::to_string(date.ToBinary());
    ServerDataConfig::Data()->DailyBonusData->LastLoginTime = stamp;
    Preferences::SetText(LastLoginDateTimeStamp, stamp);
}

void DailyBonusSystem::UpdateRecord() {
    StoreData(ShiftedNow());
    ServerDataConfig::SetStreakCount(streak);
}

bool DailyBonusSystem::HasPlayerCollectedDailyBonus() const {
    if (WasNeverCollected()) return false;
    // What the last check found holds for a clock that went back, but not past midnight.
    const int days = DaysSinceCollected(GameClock::Now());
    return days == 0 || (days < 0 && isPlayerLoggedinSameDay);
}

DateTime DailyBonusSystem::GetLastLoginTime() { return WasNeverCollected() ? ShiftedNow().AddDays(-1) : LastLoginDate(); }
DateTime DailyBonusSystem::ReturnTestControlLoginDate() { return LastLoginDate(); }
void DailyBonusSystem::ChangeLastLoginDate() { Preferences::SetInt(ManualDaysAdd, Preferences::GetInt(ManualDaysAdd) + 1); }

// "-1.02:03:04.5000000"
static std::string SpanText(TimeSpan span) {
    const TimeSpan size = span.Ticks < 0 ? -span : span;
    const int64_t fraction = size.Ticks % TimeSpan::TicksPerSecond;
    return fmt::format("{}{}{:02}:{:02}:{:02}{}", span.Ticks < 0 ? "-" : "", size.Days() ? fmt::format("{}.", size.Days()) : "",
                       size.Hours(), size.Minutes(), size.Seconds(), fraction ? fmt::format(".{:07}", fraction) : "");
}

int DailyBonusSystem::GetCombackDuration() {
    if (WasNeverCollected()) return 1;
    const DateTime last = LastLoginDate(), today = GameClock::Now().Date();
    if (int& reports = ProcessConfig::Instance->dbEventCount; reports <= 2) {
        reports++;
        constexpr auto general = "MM/dd/yyyy HH:mm:ss";
        AnalyticsSDK::LogActivityEvent(Events::DEV_EVENT, {.kingdom = "GetCombackDuration",
                                                           .phylum = ServerDataConfig::LastLoginDate(),
                                                           .analyticsClass = last.Date().ToText(general),
                                                           .order = SpanText(today - last.Date()),
                                                           .family = today.ToText(general),
                                                           .value2 = static_cast<float>(AnalyticsSDK::Now()),
                                                           .value3 = SpanText(ShiftedNow() - last)});
    }
    return last.Date() < today;
}

void DailyBonusSystem::LogDailyBonusNotifEvent() {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::HOME,
                                                       .phylum = Words::Home::JEWEL_NOTIFICATION,
                                                       .analyticsClass = Words::Home::DAILY_BONUS});
}
