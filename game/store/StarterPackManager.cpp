#include "game/store/StarterPackManager.h"

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/StarterPackVariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Store.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/StarterPackData.h"
#include "game/store/StoreConfig.h"

using ExperimentHelper::GetStarterPackConfig, ExperimentHelper::IsStarterPackApplicable;
using ServerDataConfig::CurrentLevelIndex, ServerDataConfig::HasPurchasedStarterPack;

COMPONENT(StarterPackManager);

static std::string Today() { return GameClock::Now().ToText(Constants::DefaultValue::DATE_FORMAT); }

static ServerDataConfig::StarterPackData& Counters() { return *Made(ServerDataConfig::Data()->StarterPackData); }

StarterPackManager::StarterPackManager()
    : Offer({"StarterPackManager", "Popups/StarterPack/OfferPopup", "StarterPack.SetRewards"}) {}

std::string StarterPackManager::GetOfferId() const { return Constants::Store::Products::StarterPackID; }

// ---- The window after the sign-up ----

std::optional<DateTime> StarterPackManager::GetSignUpDate() {
    const std::string text = Preferences::GetText(Constants::PlayerPrefsKeys::SIGN_UP_DATE);
    if (text.empty()) return {};
    if (const std::optional<DateTime> date = DateTime::Parse(text)) return date->ToLocal();
    AnalyticsSDK::LogException(std::invalid_argument("No date: " + text), "StarterPackManager.GetSignUpDate");
    return {};
}

static TimeSpan RestOfWindow() {
    const auto config = GetStarterPackConfig();
    if (!config || config->OfferWindowDuration <= 0) return {};
    const std::optional<DateTime> signUp = StarterPackManager::GetSignUpDate();
    return signUp ? std::max(TimeSpan(), signUp->AddSeconds(config->OfferWindowDuration) - GameClock::Now()) : TimeSpan();
}

TimeSpan StarterPackManager::TimeLeft() const { return RestOfWindow(); }

bool StarterPackManager::IsOfferWindowActive() {
    return IsStarterPackApplicable() && GetStarterPackConfig()->MinLevelToUnlock < CurrentLevelIndex() &&
           RestOfWindow() > TimeSpan();
}

void StarterPackManager::OnStart() {
    const bool isOnOffer = !HasPurchasedStarterPack() && IsOfferWindowActive();
    ShowIcon(isOnOffer);
    if (isOnOffer) UnbiasedTime::OnTimeUpdate.Add(this, &StarterPackManager::OnOfferWindowTimerUpdate);
}

void StarterPackManager::OnOfferWindowTimerUpdate() {
    if (TimeLeft() > TimeSpan()) return;
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    ShowIcon(false);
}

// ---- When it opens by itself ----

void StarterPackManager::IncrementLevelPlayed() {
    if (!IsStarterPackApplicable() || HasPurchasedStarterPack()) return;
    ServerDataConfig::StarterPackData& day = Counters();
    if (std::exchange(day.StarterPackLevelCountDate, Today()) != Today())
        day.StarterPackDailyLevelsPlayed = day.StarterPackDailyPopupCount = 0;
    ++day.StarterPackDailyLevelsPlayed;
}

bool StarterPackManager::ShouldShowOfferPopup() try {
    if (HasPurchasedStarterPack() || !IsOfferWindowActive()) return false;
    const StarterPackVariableValue& config = *GetStarterPackConfig();
    const ServerDataConfig::StarterPackData& day = Counters();
    const int wonToday = day.StarterPackLevelCountDate == Today() ? day.StarterPackDailyLevelsPlayed : 0;
    const int needed =
        SessionManager::GetDayCountFromFirstAppOpen() == 0 ? config.InstallDayTriggerLevel : config.DailyTriggerLevel;
    const bool wasShownLately = day.StarterPackDailyPopupCount > 0 && day.StarterPackLastPopupShownLevel >= 0 &&
                                CurrentLevelIndex() - day.StarterPackLastPopupShownLevel < config.PopupCooldownLevels;
    return wonToday >= needed && day.StarterPackDailyPopupCount < config.MaxDailyPopups && !wasShownLately;
} catch (...) {
    AnalyticsSDK::LogException("StarterPackManager.ShouldShowOfferPopup");
    return false;
}

static bool IsDue() {
    return !LapserGiftV2Helper::ShouldSuppressPopup(PopupName::STARTER_PACK) && StoreConfig::IsInitialized() &&
           StarterPackManager::Instance && StarterPackManager::ShouldShowOfferPopup();
}

static void OpenByQueue() {
    if (IsDue()) StarterPackManager::Instance->OpenOfferPopup(true);
}

ENLIST(PopupCatalogue, {PopupName::STARTER_PACK, IsDue, OpenByQueue});

void StarterPackManager::OnAutoOpen() {
    ServerDataConfig::StarterPackData& day = Counters();
    day.StarterPackLastPopupShownDate = Today();
    ++day.StarterPackDailyPopupCount;
    day.StarterPackLastPopupShownLevel = CurrentLevelIndex();
    ServerConfig::Instance->SaveLocalData();
}

void StarterPackManager::OnPurchaseSuccess() {
    ServerDataConfig::Player().hasPurchasedStarterPack = true;
    if (Instance) Instance->OnBought();
    ServerConfig::Instance->SaveGlobalData();
}
