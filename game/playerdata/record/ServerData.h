#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct JigsawPuzzleEventUserProgress;
struct LoginUserInfo;
struct PersonalizerLevelTuning;
struct StampCollectionEventUserProgress;
struct UserProfileInfo;

namespace ServerDataConfig {

struct AppInfo;
struct Areas;
struct ConstantUpdatedData;
struct CurrentUpdatedData;
struct DailyBonus;
struct EngagementWinTracking;
struct Harvest;
struct InAppPurchasingData;
struct LivesData;
struct SpinData;
struct StarterPackData;
struct UserProfile;
struct VozudChallengeProgress;
struct VozudChallengeV3Progress;

// The player record: everything the game remembers about a player, on every device. There is one, owned by ServerConfig;
// features change it in place and then ask for a save. Its parts are declared in headers of their own, so that a rule about
// lives includes lives only.
struct ServerData {
    Shared<CurrentUpdatedData> CurrentData;
    Shared<ConstantUpdatedData> ConstantData;
    Shared<UserProfileInfo> CurrentUserProfileInfo;
    Shared<ServerDataConfig::LivesData> LivesData;
    Shared<Areas> Area;
    Shared<InAppPurchasingData> InAppPurchaseData;
    Shared<ServerDataConfig::SpinData> SpinData;
    Shared<Harvest> HarvestData;
    Shared<ServerDataConfig::StarterPackData> StarterPackData;
    Shared<DailyBonus> DailyBonusData;
    Shared<UserProfile> UserProfileData;
    Shared<ServerDataConfig::AppInfo> AppInfo;
    Shared<VozudChallengeProgress> VozudChallengeData;
    Shared<VozudChallengeV3Progress> VozudChallengeV3Data;
    Shared<ServerDataConfig::EngagementWinTracking> EngagementWinTracking;
    Shared<PersonalizerLevelTuning> PersonalizedLevelTuningDetails;
    Shared<::LoginUserInfo> LoginUserInfo;
    List<Shared<JigsawPuzzleEventUserProgress>> PendingPuzzleHistories;  // finished, not stored by the game server yet
    List<Shared<StampCollectionEventUserProgress>> PendingStampHistories;

    ServerData();

    FIELDS(CurrentData, ConstantData, CurrentUserProfileInfo, LivesData, Area, InAppPurchaseData, SpinData, HarvestData,
           StarterPackData, DailyBonusData, UserProfileData, AppInfo, VozudChallengeData, VozudChallengeV3Data,
           EngagementWinTracking, PersonalizedLevelTuningDetails, LoginUserInfo, PendingPuzzleHistories, PendingStampHistories)
};

}

// Files that read or write the whole record need none of the headers of its parts.
template <>
const ValueType& TypeOf<ServerDataConfig::ServerData>();
