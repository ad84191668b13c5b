#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/attempt/HintStatus.h"
#include "game/match/PersonalizerLevelResult.h"

struct StorePack;
struct W2ERecoveryDailyData;
struct W2ERecoveryRecord;

namespace FirebaseData {
struct DaviDailyPuzzleProgress;
struct EventUserProgressCollection;
struct FailOfferUserState;
struct JigsawThemeProgress;
struct XLEventUserProgressCollection;
}

namespace ServerDataConfig {

struct AdvertismentData;
struct LevelEndProgressData;
struct PowersData;
struct W2EAdCappingData;

// Everything that outlives a single attempt: the wallet, the level, boosters, what the player has seen and bought, and the
// progress in live events.
struct ConstantUpdatedData {
    using AdvertismentData = ServerDataConfig::AdvertismentData;

    int TotolCoins = 0;
    int TotolStars = 0;
    int TotolTroffe = 0;
    int TotalTrophies = 0;  // of the vozud challenge leaderboard
    int UserNameChangeCount = 0;
    Shared<AdvertismentData> AdData;
    bool IsUserFirstLeaderboard = true;
    int CurrentLevelIndex = 0;  // the next main level; rules read it through ServerDataConfig::CurrentLevelIndex, which caps it
    int64_t LastLevelCompletedAt = 0;  // milliseconds since 1970
    List<Shared<PowersData>> BoosterData;

    bool IsUndoActivated = false;
    bool IsWildCardActivated = false;
    bool IsExtraCardsActivated = false;
    bool IsCreditActivated = false;
    bool hasUserPlayedDiceBoosterWithTimer = false;
    bool hasUserSeenDiceBoosterPopup = false;
    bool hasUserSeenDiceUnlockPopup = false;
    bool hasUserPlayedRemoveCardsBoosterWithTimer = false;
    bool hasUserSeenRemoveCardsBoosterPopup = false;
    bool hasUserSeenRemoveCardsUnlockPopup = false;
    bool hasUserPlayedWindmillBoosterWithTimer = false;
    bool hasUserSeenWindmillUnlockPopup = false;
    bool hasUserViewedKennelCrateDropAnimation = false;
    bool hasUserUnlockedCrate = false;
    bool hasUserUnlockedHarvest = false;
    bool hasUserSeenFeedMeFTUE = false;
    bool hasCompletedFirstDaviFeed = false;
    bool hasSeenDaviNotifPrompt = false;
    bool shouldShowDaviLostPopup = true;
    bool hasUserSeenPlayOnPopup = false;
    bool hasUserSeenEFS = false;  // EFS: the screen that tells of events to come
    bool hasUserSeenJigsawPuzzleEFS = false;
    bool hasUserSeenStampCollectionEFS = false;
    bool hasSeenBonusBankUnlock = false;
    float lastSeenBonusBankProgessPopup = 0;
    bool hasSeenMonthlyPassFTUI = false;
    bool hasSeenSocialFTUI = false;
    bool hasSeenStampFTUI = false;
    bool hasSeenJigsawFTUIOnce = false;
    bool hasSeenTrainRaceTicketFTUEOnce = false;

    bool hasPurchasedNoAdsPack = false;
    bool hasPurchasedDynamicVozudPack = false;
    bool hasPurchasedStarterPack = false;
    bool hasPurchasedDynastyPack = false;
    int dynamicVozudPackCount = 0;  // times the offer was open
    int noAdsPackCount = 0;
    bool isAPaidUser = false;
    std::string LastIAPDate;  // "yyyy-MM-dd"

    HintStatus hintStatus = HintStatus::NONE;
    int CurrentAnalyticsEventsLevelStartedNumber = 0;
    int ExtraCardWatchAdsCounts = 0;  // in this level
    List<PersonalizerLevelResult> LevelResultWindowV2;

    Shared<ServerDataConfig::LevelEndProgressData> LevelEndProgressData;
    Shared<FirebaseData::EventUserProgressCollection> UserEventProgressList;
    Shared<FirebaseData::XLEventUserProgressCollection> XLUserEventProgressList;
    Shared<FirebaseData::JigsawThemeProgress> JigsawThemeProgress;
    Shared<FirebaseData::DaviDailyPuzzleProgress> DaviDailyPuzzleProgress;
    Shared<FirebaseData::FailOfferUserState> FailOfferUserState;
    int NumberOfZerirarCastleStart = 0;
    List<Shared<StorePack>> PendingPurchasePack;  // paid for, not handed over yet
    int DaviFeedMeRewardStreakCollectionCount = 0;
    int LevelWinStreak = 0;  // of the wild rush, 0 to 6
    bool HasSeenWildRushFTUI = false;
    bool HasSeenSkyDashFTUI = false;
    bool WasPreviousAdSuppressed = false;
    bool IsFirstAttemptOfTheDay = true;
    bool isNotificationPermissionGranted = false;
    Shared<W2EAdCappingData> W2EAdCapping;
    Shared<::W2ERecoveryRecord> W2ERecoveryRecord;
    Shared<::W2ERecoveryDailyData> W2ERecoveryDailyData;
    int LapserV2LevelsPlayed = -1;  // since the returning player's welcome; -1 outside that time
    std::string LapserV2LastRewardClaimDate;
    List<std::string> CollectedGifts;       // ids of the server's gifts that this record has had
    List<std::string> UnacknowledgedGifts;  // those of which the server hasn't heard so; older versions know only these

    ConstantUpdatedData();

    FIELDS(TotolCoins, TotolStars, TotolTroffe, TotalTrophies, UserNameChangeCount, AdData, IsUserFirstLeaderboard,
           CurrentLevelIndex, LastLevelCompletedAt, (BoosterData, Style(EmptyAsNull)), IsUndoActivated, IsWildCardActivated,
           IsExtraCardsActivated, IsCreditActivated, hasUserPlayedDiceBoosterWithTimer, hasUserSeenDiceBoosterPopup,
           hasUserSeenDiceUnlockPopup, hasUserPlayedRemoveCardsBoosterWithTimer, hasUserSeenRemoveCardsBoosterPopup,
           hasUserSeenRemoveCardsUnlockPopup, hasUserPlayedWindmillBoosterWithTimer, hasUserSeenWindmillUnlockPopup,
           hasUserViewedKennelCrateDropAnimation, hasUserUnlockedCrate, hasUserUnlockedHarvest, hasUserSeenFeedMeFTUE,
           hasCompletedFirstDaviFeed, hasSeenDaviNotifPrompt, shouldShowDaviLostPopup, hasUserSeenPlayOnPopup, hasUserSeenEFS,
           hasUserSeenJigsawPuzzleEFS, hasUserSeenStampCollectionEFS, hasSeenBonusBankUnlock, lastSeenBonusBankProgessPopup,
           hasSeenMonthlyPassFTUI, hasSeenSocialFTUI, hasSeenStampFTUI, hasSeenJigsawFTUIOnce, hasSeenTrainRaceTicketFTUEOnce,
           hasPurchasedNoAdsPack, hasPurchasedDynamicVozudPack, hasPurchasedStarterPack, hasPurchasedDynastyPack,
           dynamicVozudPackCount, noAdsPackCount, isAPaidUser, (LastIAPDate, Style(EmptyAsNull)), hintStatus,
           CurrentAnalyticsEventsLevelStartedNumber, ExtraCardWatchAdsCounts, LevelResultWindowV2, LevelEndProgressData,
           UserEventProgressList, XLUserEventProgressList, JigsawThemeProgress, DaviDailyPuzzleProgress, FailOfferUserState,
           NumberOfZerirarCastleStart, (PendingPurchasePack, Style(EmptyAsNull)), DaviFeedMeRewardStreakCollectionCount,
           LevelWinStreak, HasSeenWildRushFTUI, HasSeenSkyDashFTUI, WasPreviousAdSuppressed, IsFirstAttemptOfTheDay,
           isNotificationPermissionGranted, W2EAdCapping, W2ERecoveryRecord, W2ERecoveryDailyData, LapserV2LevelsPlayed,
           LapserV2LastRewardClaimDate, (CollectedGifts, Style(EmptyAsNull)), (UnacknowledgedGifts, Style(EmptyAsNull)))
};

}
