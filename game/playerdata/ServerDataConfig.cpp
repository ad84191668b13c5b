#include "game/playerdata/ServerDataConfig.h"

#include "engine/time/Wait.h"
#include "game/foundation/DateTimeUtils.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/AppInfo.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/record/VozudChallengeProgress.h"
#include "game/playerdata/record/VozudChallengeV3Progress.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/social/UserProfileInfo.h"

namespace ServerDataConfig {

Shared<ServerData> Data() { return ServerConfig::Instance->ServerData; }
ConstantUpdatedData& Player() { return *Data()->ConstantData; }
bool IsGameActive() { return FirebaseConfig::Instance->IsGameActivated; }

int TotalCoins() { return Player().TotolCoins; }
int TotalStars() { return Player().TotolStars; }
int TotalTrophies() { return Player().TotalTrophies; }
bool EnoughStars(int amount) { return TotalStars() >= amount; }

Shared<FirebaseData::JigsawThemeProgress> JigsawThemeProgress() { return Player().JigsawThemeProgress; }

// ---- Boosters ----

List<Shared<PowersData>>& Boosters() { return Player().BoosterData; }

Shared<PowersData> SelectBoosters(FirebaseData::SpecialPowers id) {
    return Boosters().Find([&](const Shared<PowersData>& stock) { return stock->Powers == id; });
}

Shared<PowersData> DiceData() { return SelectBoosters(FirebaseData::SpecialPowers::DiceCards); }
Shared<PowersData> CrumpledData() { return SelectBoosters(FirebaseData::SpecialPowers::CrumpledCards); }
Shared<PowersData> UndoData() { return SelectBoosters(FirebaseData::SpecialPowers::Undo); }
Shared<PowersData> WildCardData() { return SelectBoosters(FirebaseData::SpecialPowers::WildCard); }
Shared<PowersData> ExtraCardData() { return SelectBoosters(FirebaseData::SpecialPowers::Plus5Card); }

Shared<PowersData> WindMillCardData() {
    using FirebaseData::SpecialPowers;
    auto stock = SelectBoosters(SpecialPowers::WindMill);
    if (!stock) {  // records from before there was a windmill
        stock = MakeShared<PowersData>();
        stock->Powers = SpecialPowers::WindMill;
        stock->Counts = FirebaseData::ConstantData()->WindMillCardCount;
        stock->LostTimes = "NONE";
        Boosters().Add(stock);
    }
    return stock;
}

int TotalPreLevelBoosterCount() { return DiceData()->Counts + CrumpledData()->Counts + WindMillCardData()->Counts; }
int GetCustomDiceUsedCount() { return Data()->HarvestData->CustomDiceUsedCount; }
void IncrementCustomDiceUsedCount() { ++Data()->HarvestData->CustomDiceUsedCount; }

// ---- Profile and lives ----

Shared<LivesData> GetLivesData() { return Made(Data()->LivesData); }
Shared<UserProfileInfo> GetCurrentUserProfileInfo() { return Made(Data()->CurrentUserProfileInfo); }
Shared<VozudChallengeProgress> GetVozudChallengeData() { return Made(Data()->VozudChallengeData); }
Shared<VozudChallengeV3Progress> GetVozudChallengeV3Data() { return Made(Data()->VozudChallengeV3Data); }

std::string GetUserName() {
    const std::string& chosen = Data()->UserProfileData->UserName;
    return chosen.empty() || chosen == "Guest" ? ServerConfig::Instance->LoginData.Name : chosen;
}

int UserNameChangeCount() { return Player().UserNameChangeCount; }
LoginType GetLoginMode() { return ServerConfig::Instance->LoginData.LoginMedium; }
std::string GetUserLoginID() { return ServerConfig::Instance->LoginData.LoginID; }
Task<bool> SetProfile() {
    const auto isTaken = std::make_shared<std::optional<bool>>();
    ServerConfig::Instance->SaveDataWithAction([isTaken](bool answer) { *isTaken = answer; });
    co_await Until([isTaken] { return isTaken->has_value(); });
    co_return **isTaken;
}

// ---- Daily bonus ----

std::string LastLoginDate() { return Data()->DailyBonusData->LastLoginTime; }
int GetStreakCount() { return Data()->DailyBonusData->LastStreakCount; }
int GetOldStreakCount() { return GetStreakCount() % 7; }
int GetBestStreak() { return Data()->DailyBonusData->BestStreak; }

void SetStreakCount(int count) {
    DailyBonus& bonus = *Data()->DailyBonusData;
    bonus.BestStreak = std::max(bonus.BestStreak, count);
    bonus.LastStreakCount = count;
}

void AddStreakReward(int streak, List<DailyBonusStreakRewardItem> items) {
    constexpr int mostKept = 15;
    auto& rewards = Data()->DailyBonusData->dailyBonusStreakRewards;
    if (streak == 1) rewards.clear();
    DailyBonusStreakReward& reward = rewards.emplace_back();
    reward.streak = streak;
    reward.dailyBonusStreakRewardItems = std::move(items);
    while (rewards.Count() > mostKept) rewards.RemoveAt(0);
}

std::optional<List<DailyBonusStreakRewardItem>> GetStreakReward(int streak) {
    if (!Data()->DailyBonusData) return std::nullopt;
    const auto& rewards = std::as_const(Data()->DailyBonusData->dailyBonusStreakRewards);
    const auto* found = rewards.Find([&](const DailyBonusStreakReward& reward) { return reward.streak == streak; });
    return found ? std::optional(found->dailyBonusStreakRewardItems) : std::nullopt;
}

bool AreDailyBonusRewardsEmpty() { return Data()->DailyBonusData->dailyBonusStreakRewards.empty(); }

// ---- Spin wheel, harvest and what was seen ----

void SetSpinIndex(::SpinIndex index) { Data()->SpinData->SpinIndex = index; }
::SpinIndex SpinIndexElement() { return Data()->SpinData->SpinIndex; }
std::string GetFreeLostTime() { return Data()->SpinData->FreeSpinLostTimes; }
bool IsFreeSpinWithRewardedEnable() { return Data()->SpinData->IsFreeSpinWithRewardedAdEnable; }
std::string GetHarvestLostTime() { return Data()->HarvestData->HarvestLostTimes; }
std::string GetDiceLostTime() { return Data()->HarvestData->DiceLostTimes; }

bool IsNotificationPermissionGranted() { return Player().isNotificationPermissionGranted; }
void SetNotificationPermissionGranted(bool granted) { Player().isNotificationPermissionGranted = granted; }
bool HasUserSeenEFS() { return Player().hasUserSeenEFS; }
bool HasUserSeenJigsawPuzzleEFS() { return Player().hasUserSeenJigsawPuzzleEFS; }
bool HasUserSeenStampCollectionEFS() { return Player().hasUserSeenStampCollectionEFS; }

std::string GetAppVersion() { return Data()->AppInfo->CurrentAppVersion; }
void SetAppVersion(const std::string& version) { Made(Data()->AppInfo)->CurrentAppVersion = version; }

DateTime ReadTimestamp(std::string_view text, DateTime fallback) { return DateTimeUtils::ReadTimestamp(text, fallback); }

}
