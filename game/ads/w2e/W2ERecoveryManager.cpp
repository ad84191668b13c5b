#include "game/ads/w2e/W2ERecoveryManager.h"

#include <fmt/format.h>

#include "game/ads/W2ERecoveryDailyData.h"
#include "game/ads/w2e/RecoveryGranters.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2ERecoveryValidator.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

namespace W2ERecoveryManager {

using namespace Constants::AnalyticsEvents::W2ERecovery;
using RecoveryGranters::Shown;
using Type = W2ERecoveryRewardType;

static bool isInitialized = false, isShowingReward = false;

static Shared<W2ERecoveryRecord>& Record() { return ServerDataConfig::Player().W2ERecoveryRecord; }
static Shared<W2ERecoveryDailyData>& Counter() { return ServerDataConfig::Player().W2ERecoveryDailyData; }
static bool IsPending() { return isInitialized && Record() && Record()->IsActive; }
static void Report(const char* operation) { AnalyticsSDK::LogException(std::string("W2ERecoveryManager.") + operation); }

void InitializeWithDependencies() { isInitialized = true; }

// ---- What analytics hear ----

static std::string GetPlacementClassFromName(const std::string& name) {
    const std::optional<AdPlacement> placement = ByName<AdPlacement>(name);
    if (!placement) return name;
    switch (*placement) {
        case AdPlacement::OnLevelStart: return CLASS_PRE_LEVEL;
        case AdPlacement::OnLevelEnd:
        case AdPlacement::OnExtraCoinAtLevelWin: return CLASS_POST_LEVEL;
        case AdPlacement::OnExtraCards: return CLASS_PLUS_THREE_CARDS;
        case AdPlacement::OnFreeSpinWithAds: return CLASS_SPIN;
        case AdPlacement::ExtraLifes: return CLASS_EXTRA_LIFE;
        case AdPlacement::MovieNight: return CLASS_MOVIE_NIGHT;
    }
    return name;
}

static std::string GetRewardDescription(const W2ERecoveryRecord& record) {
    if (record.Rewards.empty()) return "";
    const W2ERecoveryRewardItem& reward = record.Rewards[0];
    switch (reward.Type) {
        case Type::Coins: return fmt::format(REWARD_COINS_FORMAT, reward.Amount);
        case Type::Lives:
            return fmt::format(fmt::runtime(reward.Amount == 1 ? REWARD_LIFE_FORMAT : REWARD_LIVES_FORMAT), reward.Amount);
        case Type::Spin: return REWARD_SPINNER_RESULT;
        case Type::PlusThreeCards: return REWARD_PLUS_THREE_CARDS;
        case Type::MovieNight: return REWARD_MOVIE_NIGHT;
    }
    return NameOf(reward.Type);
}

static float GetElapsedMinutes() {
    return Record() ? float(std::nearbyint(W2ERecoveryValidator::ElapsedMinutes(*Record()) * 10) / 10) : 0;
}

// Nothing that goes wrong here keeps a reward from the player.
static void Log(const char* tag, const char* what, const std::string& detail, std::optional<int> value = {},
                std::optional<float> minutes = {}) try {
    const std::string placement = Record() ? GetPlacementClassFromName(Record()->PlacementName) : "";
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::AD_W2E_RECOVERY,
        {.kingdom = KINGDOM, .phylum = what, .analyticsClass = placement, .value = value, .value2 = minutes, .value3 = detail});
} catch (...) {
    Report(tag);
}

// ---- Around an ad ----

void CreateRecord(AdPlacement placement, const List<W2ERecoveryRewardItem>& rewards) try {
    if (!isInitialized) return;
    Record() = MakeShared<W2ERecoveryRecord>(W2ERecoveryRecord{NameOf(placement), rewards, GameClock::UtcNow().Ticks(), true});
    ServerConfig::Instance->SaveLocalData();
    Log("LogRecordCreated", RECORD_CREATED, GetRewardDescription(*Record()));
} catch (...) {
    Report("CreateRecord");
}

void ClearRecord() try {
    if (!IsPending()) return;
    Record()->IsActive = false;
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    Report("ClearRecord");
}

// ---- After a start ----

static bool IsValidOrLogDenial() {
    const W2ERecoveryValidationResult result = W2ERecoveryValidator::Validate(Record(), Counter());
    if (!result.IsValid()) Log("LogRecoveryDenied", DENIED, result.DenialReason, result.ExitReasonCode, GetElapsedMinutes());
    return result.IsValid();
}

bool HasValidPendingRecovery() try {
    return IsPending() && !Record()->Holds(Type::PlusThreeCards) && IsValidOrLogDenial();
} catch (...) {
    Report("HasValidPendingRecovery");
    return false;
}

bool HasValidPlusThreeRecovery() try {
    return IsPending() && Record()->Holds(Type::PlusThreeCards) && W2ERecoveryValidator::Validate(Record(), Counter()).IsValid();
} catch (...) {
    Report("HasValidPlusThreeRecovery");
    return false;
}

// Gives what is left to do: to show the rewards.
static std::vector<Task<Shown>> Grant() {
    const Shared<W2ERecoveryRecord> record = Record();
    const AdPlacement placement = ByName<AdPlacement>(record->PlacementName).value_or(AdPlacement::OnLevelStart);
    if (W2EAdCappingManager::Instance && !record->Holds(Type::MovieNight)) W2EAdCappingManager::Instance->OnAdWatched(placement);
    if (!Counter()) Counter() = MakeShared<W2ERecoveryDailyData>();
    W2ERecoveryValidator::RollToToday(*Counter());
    const int grantedToday = ++Counter()->RecoveriesGrantedToday;
    ClearRecord();
    Log("LogRecoveryGranted", GRANTED, GetRewardDescription(*record), grantedToday, GetElapsedMinutes());

    std::vector<Task<Shown>> shows;
    for (const W2ERecoveryRewardItem& reward : record->Rewards) shows.push_back(RecoveryGranters::GrantReward(reward));
    return shows;
}

static Task<> Execute(const char* tag, std::function<void()> onComplete) {
    try {
        std::vector<Task<Shown>> shows;
        if (isInitialized && IsValidOrLogDenial()) OneSave::Of([&] { shows = Grant(); });
        ClearRecord();
        const Hold showing(isShowingReward);
        for (Task<Shown>& show : shows)
            if (co_await std::move(show) == Shown::OnItsOwnScreen) co_return;
    } catch (...) {
        Report(tag);
    }
    if (onComplete) onComplete();
}

bool IsShowingReward() { return isShowingReward; }

void ExecuteRecovery(std::function<void()> onComplete) { Start(Execute("ExecuteRecovery", std::move(onComplete))); }

void ExecutePlusThreeRecovery(std::function<void()> onComplete) {
    Start(Execute("ExecutePlusThreeRecovery", std::move(onComplete)));
}

}
