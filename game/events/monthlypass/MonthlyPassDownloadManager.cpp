#include "game/events/monthlypass/MonthlyPassDownloadManager.h"

#include "game/content/DownloadConfig.h"
#include "game/events/EventManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"

COMPONENT(MonthlyPassDownloadManager);

using Theme = MonthlyPassDownloadManager::Theme;
using Constants::Event::MonthlyPass::Id;

namespace {

bool IsBuiltIn(MonthlyPassTheme theme) { return theme == MonthlyPassTheme::GrandBall || theme == MonthlyPassTheme::XLEvent; }

Task<bool> IsWithinReach(MonthlyPassTheme theme) {
    const auto& requests = AddressablesRequestManager::Instance;
    if (NetworkData::IsInternetConnection()) co_return true;
    co_return requests&& co_await requests->IsAssetCachedAsync(NameOf(theme));
}

bool HasJoined() {
    const auto run = ServerDataConfig::Data() ? EventManager::StoredProgress(Id) : nullptr;
    return run && !run->EventStartTimeInUTCString.empty();
}

}

void MonthlyPassDownloadManager::OnCreate() {
    BaseDownloadManager::OnCreate();
    if (Instance.Get() == this) DownloadConfig::Enlist(DownloadConfig::ThemedEvent::MonthlyPass, *this);
}

std::string MonthlyPassDownloadManager::GetAssetIdentifier() {
    return HasJoined() ? NameOf(MonthlyPassThemeManager::GetPassTheme(DateTime::Now().Month())) : "";
}

bool MonthlyPassDownloadManager::ShouldSkipAsset(const std::string& identifier) {
    const auto theme = ByName<MonthlyPassTheme>(identifier);
    return theme && IsBuiltIn(*theme);
}

// ---- A theme that is needed now ----

Task<Theme> MonthlyPassDownloadManager::DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress,
                                                                  bool loadIntoMemory) {
    if (const auto theme = ByName<MonthlyPassTheme>(identifier))
        co_return co_await DownloadAndLoadThemeAsync(*theme, onProgress, loadIntoMemory);
    AnalyticsSDK::LogException(std::invalid_argument(identifier.empty() ? "Identifier cannot be null or empty"
                                                                        : "Invalid theme identifier: " + identifier),
                               "MonthlyPassDownloadManager.DownloadAndLoadAssetAsync");
    co_return nullptr;
}

Task<Theme> MonthlyPassDownloadManager::DownloadAndLoadThemeAsync(MonthlyPassTheme theme, Progress onProgress,
                                                                  bool loadIntoMemory) try {
    if (IsBuiltIn(theme)) co_return builtIn_[theme] = MonthlyPassThemeManager::ReadBuiltIn(theme);
    if (!co_await IsWithinReach(theme)) co_return nullptr;
    co_return co_await DownloadAssetAsync(NameOf(theme), onProgress, loadIntoMemory, "MonthlyPassTheme");
} catch (...) {
    const std::string detail = IsBuiltIn(theme) ? ".ThemeNotFoundInResources." + NameOf(theme) : "";
    AnalyticsSDK::LogException("MonthlyPassDownloadManager.DownloadAndLoadThemeAsync" + detail);
    co_return nullptr;
}

Theme MonthlyPassDownloadManager::GetCachedTheme(MonthlyPassTheme theme) {
    return IsBuiltIn(theme) ? builtIn_[theme] : GetCachedAsset(NameOf(theme));
}

Task<> MonthlyPassDownloadManager::DownloadCurrentThemePackWithProgress(Progress onProgress) {
    try {
        if (HasJoined()) {
            if (onProgress) onProgress(0.1f);
            co_await MonthlyPassThemeManager::Init();
        }
    } catch (...) {
        AnalyticsSDK::LogException("MonthlyPassDownloadManager.DownloadCurrentThemePackWithProgress");
    }
    if (onProgress) onProgress(1);
}

Task<bool> MonthlyPassDownloadManager::DownloadWithProgress(Progress onProgress) try {
    co_await DownloadCurrentThemePackWithProgress(onProgress);
    const std::string needed = GetAssetIdentifier();
    co_return needed.empty() || ShouldSkipAsset(needed) || GetCachedAsset(needed);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassDownloadManager.DownloadWithProgress");
    co_return false;
}

// ---- One that will be ----

void MonthlyPassDownloadManager::CacheNextThemePackAsync() try {
    if (NetworkData::CanReachServer() && EventManager::Instance)
        Run(HasJoined() ? CacheThemeByEventAsync() : CacheThemeByLevelAsync());
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassDownloadManager.CacheNextThemePackAsync");
}

Task<> MonthlyPassDownloadManager::CacheThemeByLevelAsync() try {
    const int unlock = EventManager::Instance->GetEventUnlockLevel(Id);
    if (unlock >= 1 && ServerDataConfig::CurrentLevelIndex() > unlock - levelThreshold) co_await Cache(DateTime::Now().Month());
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassDownloadManager.CacheThemeByLevelAsync");
}

Task<> MonthlyPassDownloadManager::CacheThemeByEventAsync() try {
    const auto pass = EventManager::Instance->GetMonthlyPassEvent();
    if (!pass) co_return;
    const DateTime now = pass->Now();
    const TimeSpan left = DateTime(now.Year(), now.Month(), 1).AddMonths(1) - now;
    if (left.TotalDays() < daysThreshold) co_await Cache(DateTime::Now().Month() + 1);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassDownloadManager.CacheThemeByEventAsync");
}

Task<> MonthlyPassDownloadManager::Cache(int month) {
    const MonthlyPassTheme theme = MonthlyPassThemeManager::GetPassTheme(month);
    if (!IsBuiltIn(theme)) co_await DownloadAndLoadThemeAsync(theme, nullptr, false);
}
