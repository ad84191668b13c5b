#pragma once

#include <optional>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/match/LevelEase.h"
#include "game/meta/SpinIndex.h"

struct EventBase;

// The remote game config as the rules of the game read it. Its records are declared in playerdata/remoteconfig/.
namespace FirebaseData {

struct AreaRewardData;
struct CoinStoreFeaturesProductData;
struct Constants;
struct DailyBonusData;
struct EasesV3;
struct LevelCostData;
struct NotificationSlotContentItem;
struct Popup;
struct RateUsData;
struct Slots;
struct SpinSlots;
struct TalonKarmaData;
struct Trigger;
struct VozudChallengeConfig;
struct WalletMysteryRewardData;

// ---- Sections and single numbers ----
Shared<Constants> ConstantData();
Shared<WalletMysteryRewardData> GetWalletMysteryRewardData();
Shared<RateUsData> GetRateUsData();
const List<Shared<NotificationSlotContentItem>>& GetNotificationSlotContents();
Shared<DailyBonusData> GetDailyBonusData();
const CoinStoreFeaturesProductData& SpinStoreData();
Shared<VozudChallengeConfig> GetVozudChallengeConfig();
const List<Popup>& GetAllPopup();
const List<Trigger>& GetAllTriggers();
int GetPopupNonDelayableThreshold();
int GetAreaCooldownLevels();
int GetProfileFeatureUnlockLevel();
bool IsPrivacyPolicyRequire();
bool IsPrivacyPolicyRequireV2();
int GetCustomDiceThreshold();
const List<int>& GetCustomDiceOutput();
int GetCheckPointRewardCoins();
int GetInitialCreditRewardCoins();
bool ShouldUseNewTalonManipulation();

// ---- Unlocked for the player's level ----
bool IsRemoveCardUnlocked();
bool IsDiceUnlocked();
bool IsWindMillUnlocked();

// ---- Live events defined by the config ----
Shared<EventBase> GetVozudChallengeEvent();
Shared<EventBase> GetMonthlyPassEvent();
Shared<EventBase> GetSkyDashEvent();
Shared<EventBase> GetJigsawPuzzleEvent();
Shared<EventBase> GetStampCollectionEvent();
Shared<EventBase> GetVezavOrerezEvent();

// ---- What a level costs and pays ----
// A level outside all rows has the last one.
const LevelCostData& GetLevelCostData(int level);
float GetLevelRewards(int level);
bool HasRequireCoinToPlayLevels();
std::optional<AreaRewardData> GetAreaRewards(int areaOrder);  // as this player gets them

// ---- How a level is dealt ----
// Asked once, when a level starts.
LevelEase EaseBaseData();
LevelEase GetEaseLevel(int level, const List<EasesV3>& bands);
LevelEase EaseRetriesBaseData(LevelEase failed, int retries);
Shared<TalonKarmaData> GetTalonKarmaData();

// ---- Spin wheel ----
// Shared with the wheel, which writes the drawn amounts into them.
List<SpinSlots>& GetSpinSlots(::SpinIndex kind);
std::optional<Slots> RandomSpinSlotSelection();

}
