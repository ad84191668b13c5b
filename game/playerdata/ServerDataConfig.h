#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/time/Task.h"
#include "game/meta/SpinIndex.h"
#include "game/playerdata/record/Profile.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

struct UserProfileInfo;

namespace FirebaseData {
struct JigsawThemeProgress;
}

// The player record as the rules of the game read and change it. What a record holds is declared in playerdata/record/.
namespace ServerDataConfig {

struct Areas;
struct ConstantUpdatedData;
struct DailyBonusStreakRewardItem;
struct EngagementWinTracking;
struct LivesData;
struct PowersData;
struct ServerData;
struct VozudChallengeProgress;
struct VozudChallengeV3Progress;

Shared<ServerData> Data();
ConstantUpdatedData& Player();  // its largest part: all that outlives a single attempt
bool IsGameActive();            // a record was loaded or made in this run

// ---- Wallet ----
int TotalCoins();
int TotalStars();
int TotalTrophies();
bool EnoughStars(int amount);

// ---- Levels ----
// The next main level. However far the record is, no rule sees a level above 13501.
int CurrentLevelIndex();
int CurrentLevelAttempts();
int CurrentLevelRetries();
int AttemptSinceAdShown();
// The level to play next: the league's while it runs, else the main one.
int CurrentLoadLevelIndex();
int CurrentAnalyticseventLevelStartedIndex();
int ExtraCardCollectCount();

// The last won level, kept over a restart.
int LastLevelWonIndex();
int LastLevelWonAttemptsCount();
int LastLevelRetryCount();
void SetLastLevelWonDetails();
void SetLastLevelWonDetailsFromPlayerPrefs();

// The last attempt ended in game over. Lives for one run.
inline bool DidLastPlayedLevelFail = false;

// What analytics events say of the level being played, dog puzzle or not.
std::string LevelIndexForAnalytics();
std::string LevelAttemptsForAnalytics();
std::string LevelAttemptsForPreBoardAnalytics();

// ---- The league and the dog's puzzles ----
bool IsVezavOrerezRunning();
bool IsVezavOrerezCycleOver();
int CurrentVezavOrerezRoundIndex();
int CurrentVezavOrerezlevelIndex();
// Past the last puzzle it goes on in the second half of the last pack.
int CurrentDaviLevelIndex();
int CurrentDaviLevelAttempts();
Shared<FirebaseData::JigsawThemeProgress> JigsawThemeProgress();

// ---- The castle ----
// The player's place in the castle. A player who is further than the areas there are gets the last one, completed.
Shared<Areas> GetAreaData();
int CurrentAreaUnlockedIndex();
int CurrentAreaId();
int GetAreaCooldownLevel();
void SetAreaCooldownLevel(int level);
bool IsActiveAreaCompleted();
bool IsAreaCompletedButRewardsNotAdded();
bool IsAreaNeedToUnlocked();
bool IsNextAreaAvailable(int index);
bool CanMoveToNextArea();
bool CanAreaBeShownInGallery(int index);

// ---- Boosters ----
List<Shared<PowersData>>& Boosters();
Shared<PowersData> SelectBoosters(FirebaseData::SpecialPowers id);  // nothing when the player has no entry for it
Shared<PowersData> DiceData();
Shared<PowersData> CrumpledData();
Shared<PowersData> UndoData();
Shared<PowersData> WildCardData();
Shared<PowersData> ExtraCardData();
Shared<PowersData> WindMillCardData();
int TotalPreLevelBoosterCount();
int GetCustomDiceUsedCount();
void IncrementCustomDiceUsedCount();

// ---- Purchases ----
bool IsAPaidUser();
bool HasPurchasedDynastyPack();
bool HasPurchasedStarterPack();
void RecordSuccessfulIAP();
void RecordIapTransaction(const std::string& productId, double localPrice, const std::string& currencyCode);
std::string DetectPurchaseSource(const std::string& productId);
void ClearPurchase();
bool IsNoAdsOfferRunning();

// ---- Wins ----
void RecordLevelWin();
void UpdateWeeklyWins();
int GetLevelsWonInLast7Days();  // today not counted
Shared<EngagementWinTracking> GetEngagementWinData();
void PruneEngagementWinData(EngagementWinTracking& data);

// ---- Profile and lives: made when they are missing ----
Shared<LivesData> GetLivesData();
Shared<UserProfileInfo> GetCurrentUserProfileInfo();
Shared<VozudChallengeProgress> GetVozudChallengeData();
Shared<VozudChallengeV3Progress> GetVozudChallengeV3Data();
std::string GetUserName();
int UserNameChangeCount();
LoginType GetLoginMode();
std::string GetUserLoginID();
Task<bool> SetProfile();  // whether the server has what must last of the record

// ---- Daily bonus ----
std::string LastLoginDate();
int GetStreakCount();
int GetOldStreakCount();  // within the week
int GetBestStreak();
void SetStreakCount(int count);
void AddStreakReward(int streak, List<DailyBonusStreakRewardItem> items);
std::optional<List<DailyBonusStreakRewardItem>> GetStreakReward(int streak);
bool AreDailyBonusRewardsEmpty();

// ---- Spin wheel, harvest and what was seen ----
void SetSpinIndex(::SpinIndex index);
::SpinIndex SpinIndexElement();
std::string GetFreeLostTime();
bool IsFreeSpinWithRewardedEnable();
std::string GetHarvestLostTime();
std::string GetDiceLostTime();
bool IsNotificationPermissionGranted();
void SetNotificationPermissionGranted(bool granted);
bool HasUserSeenEFS();
bool HasUserSeenJigsawPuzzleEFS();
bool HasUserSeenStampCollectionEFS();
std::string GetAppVersion();
void SetAppVersion(const std::string& version);

// The time in a binary date text; `fallback` when the text holds none.
DateTime ReadTimestamp(std::string_view text, DateTime fallback);

}
