/*
 * Gathers the sections of the remote config in one record that is read and written as a whole.
 * Most sections are held through Shared, so their types need only be declared here, and code that
 * looks into a section includes that section's own header. The specialization of TypeOf declared
 * at the end leaves the reading and writing code to one source file, so that users of the record
 * don't have to compile it from the parts.
 */
#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/experiments/Range.h"

// These types live in the global namespace. Declared inside FirebaseData, the same names would be
// different types.
struct AutoPopupVariableValue;
struct DynamicAdValue;
struct EventBase;
struct FTUE;
struct LapserGiftVariableValue;
struct LivesVariableValue;
struct SmartEndCardVariableValue;

namespace FirebaseData {

// A declaration is enough to hold or pass a section, but IsUsable checks for the full type, so its
// callers need the section's header too.
struct AddressableUrlsConfig;
struct AreaDataV2;
struct CoinHarvestData;
struct CoinStore;
struct Constants;
struct CrateUnlockReward;
struct DailyBonus;
struct DailyBonusData;
struct DaviDailyPuzzleLevels;
struct Economy;
struct GoogleAD;
struct LevelManipulation;
struct LocalPurchases;
struct NotificationSlotContentItem;
struct PopupPriorityData;
struct RateUsData;
struct SpinRewardData;
struct TalonKarmaData;
struct Versions;
struct VozudChallengeConfig;
struct WalletMysteryRewardData;

// The remote game config: all that a designer can change on a live game. The lookups of FirebaseData answer most questions
// about it. Each section is declared in a header of its own.
struct StaticRemoteData {
    float DataVersion = 0.1f;
    Shared<Constants> ConstantData;
    // The member has the name of its type and hides it within the struct, so the type is written
    // with its namespace.
    Shared<FirebaseData::AreaDataV2> AreaDataV2;
    Shared<GoogleAD> GoogleADData;
    Shared<LocalPurchases> LocalData;
    Shared<Versions> AssetBundles;
    // Has the same type as BonunsLevelEconomyData, so the compiler won't notice when one is used
    // for the other.
    Shared<Economy> EconomyData;
    Shared<Economy> BonunsLevelEconomyData;
    Shared<LevelManipulation> LevelManipulationData;
    Shared<CoinStore> CoinStoreData;
    Shared<FirebaseData::SpinRewardData> SpinRewardData;
    Shared<FirebaseData::CoinHarvestData> CoinHarvestData;
    Shared<FirebaseData::DailyBonusData> DailyBonusData;
    List<Shared<FirebaseData::DailyBonus>> DailyBonus;
    Shared<FirebaseData::TalonKarmaData> TalonKarmaData;
    Shared<FirebaseData::PopupPriorityData> PopupPriorityData;
    Shared<FirebaseData::WalletMysteryRewardData> WalletMysteryRewardData;
    Shared<FirebaseData::RateUsData> RateUsData;
    List<Shared<NotificationSlotContentItem>> NotificationSlotContent;
    List<Shared<CrateUnlockReward>> CrateUnlockRewards;
    Shared<FirebaseData::VozudChallengeConfig> VozudChallengeConfig;
    List<Shared<EventBase>> EventsV2;
    std::optional<List<Shared<FTUE>>> FTUEConfigV2;  // none: the built-in tutorials
    Shared<DynamicAdValue> DynamicAd;
    Zadivavor::Range MirrorCardHintRange{81, 89};
    std::map<std::string, List<int>> LevelBoosterMap;
    Shared<AutoPopupVariableValue> AutoPopupData;
    Shared<LapserGiftVariableValue> LapserGiftData;
    Shared<SmartEndCardVariableValue> SmartEndCardData;
    Shared<LivesVariableValue> LivesData;
    List<Shared<DaviDailyPuzzleLevels>> DaviDailyPuzzles;
    Shared<AddressableUrlsConfig> AddressableUrls;

    // The economy of the level being played.
    static Shared<Economy> GetEconomyData();

    // The two economies are stored under the short keys ED and BED. A new section has to be listed
    // here as well as declared above, or it takes no part in reading and writing.
    FIELDS(DataVersion, ConstantData, AreaDataV2, GoogleADData, LocalData, AssetBundles, (EconomyData, Key("ED")),
           (BonunsLevelEconomyData, Key("BED")), LevelManipulationData, CoinStoreData, SpinRewardData, CoinHarvestData,
           DailyBonusData, DailyBonus, TalonKarmaData, PopupPriorityData, WalletMysteryRewardData, RateUsData,
           NotificationSlotContent, CrateUnlockRewards, VozudChallengeConfig, EventsV2, FTUEConfigV2, DynamicAd,
           MirrorCardHintRange, LevelBoosterMap, AutoPopupData, LapserGiftData, SmartEndCardData, LivesData, DaviDailyPuzzles,
           AddressableUrls)
};

}

// Files that read or write the whole record need none of the headers of its parts.
template <>
const ValueType& TypeOf<FirebaseData::StaticRemoteData>();
