/*
 * Gives a new player their starting record and corrects the starting amounts later, when other
 * ones apply. AddDefault resets the wallet, boosters, area and feature data in place; SetDefault
 * builds on it and can also mark the game as started. The amounts come from SetDefaultBooster,
 * which prefers the new-user experiment to the remote config. Each booster remembers in
 * StartingCounts what it was given, and SetFirebaseData relies on that to apply just the
 * difference to what the player owns by then.
 */
#include "game/playerdata/ServerConfig.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/NewUserGrantExperimentHelper.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/Languages.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/StartingAmounts.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/record/VozudChallengeProgress.h"
#include "game/playerdata/record/VozudChallengeV3Progress.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/social/LoginUserInfo.h"

using FirebaseData::SpecialPowers;

namespace {

// The remote config and the experiment name their amounts alike.
int AmountOf(SpecialPowers power, const auto& start) {
    switch (power) {
        case SpecialPowers::DiceCards: return start.DiceCounts;
        case SpecialPowers::CrumpledCards: return start.CrumpledCounts;
        case SpecialPowers::Undo: return start.UndoCounts;
        case SpecialPowers::WildCard: return start.WildCardCounts;
        case SpecialPowers::Plus5Card: return start.Plus5CardCounts;
        case SpecialPowers::Coins: return start.InitialCoins;
        case SpecialPowers::WindMill: return start.WindMillCardCount;
        // AddDefault makes a stock for each power there is, so a power without an amount above
        // ends up with 0 instead of failing.
        default: return 0;
    }
}

// Null means that there is no grant for this player. SetDefaultBooster then falls back on the
// remote config, and ActivateExtraCards does nothing.
Shared<NewUserGrantVariableValue> Grant() {
    return NewUserGrantExperimentHelper::IsNewUserGrantEnabled() ? NewUserGrantExperimentHelper::GetNewUserGrantValue() : nullptr;
}

}

// Changes nothing, whatever its name says: it looks the amount up and returns it. An exception
// from the experiment is logged and the remote config answers instead. That second lookup stands
// outside the try, so its own exceptions reach the caller.
int ServerConfig::SetDefaultBooster(SpecialPowers SelectPowers) const {
    try {
        if (auto grant = Grant()) return AmountOf(SelectPowers, *grant);
    } catch (...) {
        AnalyticsSDK::LogException("ServerConfig.SetDefaultBooster");
    }
    return AmountOf(SelectPowers, *FirebaseData::ConstantData());
}

// Counts and StartingCounts must start out equal, because UpdateStartingAmounts takes
// StartingCounts for the part of the stock that was a gift.
void ServerConfig::ResetBoosters() {
    // Taken once, so that all stocks carry the same time.
    std::string now = std::to_string(GameClock::Now().ToBinary());
    for (const auto& stock : ServerData->ConstantData->BoosterData) {
        stock->Counts = stock->StartingCounts = SetDefaultBooster(stock->Powers);
        stock->LostTimes = now;
    }
}

// A player who starts without extra cards doesn't wait for the tutorial to be offered some.
void ServerConfig::ActivateExtraCards(const char* tag) try {
    auto grant = Grant();
    // The flag is just ever raised here, not lowered. A zero in the remote config doesn't raise
    // it: it takes a grant that says 0.
    if (grant && grant->Plus5CardCounts == 0) ServerData->ConstantData->IsExtraCardsActivated = true;
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

// Needs a record that already has its ConstantData and Area, which are overwritten in place, while
// the other parts are replaced by new objects. The remote config must list at least one area,
// since the first one is read without a check.
void ServerConfig::AddDefault(bool IsEnableSave) {
    auto& constant = *ServerData->ConstantData;
    constant.TotolCoins = SetDefaultBooster(SpecialPowers::Coins);
    // The preferences hold a second copy of the coins. It is written wherever this code sets the
    // total, here and in UpdateStartingAmounts.
    Preferences::SetInt(StaticData::TotalCoins, constant.TotolCoins);
    constant.TotolStars = 0;
    constant.CurrentLevelIndex = 1;

    // Without this, a second call on the same record would leave two stocks for each power.
    constant.BoosterData.clear();
    // Coins are a power too and get a stock. What the player owns of them is in TotolCoins; the
    // stock is needed for its StartingCounts.
    for (SpecialPowers power : ValuesOf<SpecialPowers>()) {
        auto stock = MakeShared<ServerDataConfig::PowersData>();
        stock->Powers = power;
        constant.BoosterData.Add(stock);
    }

    auto& area = *ServerData->Area;
    area.IsAreaCompleted = area.IsAreaCompleteRewardsCollected = false;
    area.CurrentAreaUnlockedIndex = 1;
    area.AreaId = FirebaseConfig::Instance->AssetBundleData->Areas.front().BundleData.AreaId;
    area.AreaProgressData = MakeShared<ServerDataConfig::AreaData>();

    ServerData->InAppPurchaseData = MakeShared<ServerDataConfig::InAppPurchasingData>();
    ServerData->SpinData = MakeShared<ServerDataConfig::SpinData>();
    ServerData->HarvestData = MakeShared<ServerDataConfig::Harvest>();
    ServerData->DailyBonusData = MakeShared<ServerDataConfig::DailyBonus>();
    ServerData->VozudChallengeData = MakeShared<ServerDataConfig::VozudChallengeProgress>();
    ServerData->VozudChallengeV3Data = MakeShared<ServerDataConfig::VozudChallengeV3Progress>();
    ServerData->PersonalizedLevelTuningDetails = MakeShared<PersonalizerLevelTuning>();
    ServerData->LoginUserInfo = MakeShared<LoginUserInfo>();
    ServerData->UserProfileData = MakeShared<ServerDataConfig::UserProfile>();
    // There may be no LocalizationManager yet when the record is made; the language is English
    // then.
    ServerData->UserProfileData->Language =
        LocalizationManager::Instance ? LocalizationManager::Instance->currentLanguageCode : Constants::LanguageCodes::ENGLISH;

    // Has to follow the loop that adds the stocks, because it fills those it finds in the list.
    ResetBoosters();
    ActivateExtraCards("ServerConfig.AddDefault.IsExtraCardsActivated");
    // Goes under LocalData, whereas SaveLocalData writes under ServerData.
    if (IsEnableSave) FileHandler::SaveToJSON(*ServerData, StaticData::LocalData, StaticData::LocalData);
}

void ServerConfig::SetDefault(bool IsResponse) {
    AddDefault(true);
    // Without an answer of the server, or with a game already active, the record is reset but the
    // game's state stays as it was.
    if (!IsResponse || ServerDataConfig::IsGameActive()) return;
    SaveLocalData();
    FirebaseConfig::Instance->IsGameActivated = true;
}

// Moves what the player owns by the change in the starting amount, so that what they won or spent
// since still counts. Given 3, now owning 4, with a new amount of 5: 4 + 5 - 3 = 6. Given 5, now
// owning 1, with a new amount of 2: 1 + 2 - 5 is below zero, so 0. A second run with the same
// amounts changes nothing, as the difference is 0.
void UpdateStartingAmounts() {
    auto& player = ServerDataConfig::Player();
    for (const auto& stock : player.BoosterData) {
        const int amount = ServerConfig::Instance->SetDefaultBooster(stock->Powers);
        // The new amount is noted even if the player's stock stays as it is, so the next run
        // measures from it.
        const int before = std::exchange(stock->StartingCounts, amount);
        const bool isCoins = stock->Powers == SpecialPowers::Coins;
        int& owned = isCoins ? player.TotolCoins : stock->Counts;
        // A negative StartingCounts means that no earlier gift is known and there is no difference
        // to apply. The stock is then set to the new amount, except for a paying player.
        if (before >= 0)
            owned = std::max(0, owned + amount - before);
        else if (!player.isAPaidUser)  // what was bought stays
            owned = amount;
    }
    Preferences::SetInt(StaticData::TotalCoins, player.TotolCoins);
}

// Saves last, so that one write holds both the new amounts and the flag.
void ServerConfig::SetFirebaseData() {
    UpdateStartingAmounts();
    ActivateExtraCards("ServerConfig.SetFirebaseData.IsExtraCardsActivated");
    SaveLocalData();
}

bool ServerConfig::IsDashboardTutorialCompleted() const {
    // AddDefault starts at level index 1, so either two levels further or one loaded object in the
    // area is enough.
    return ServerData->ConstantData->CurrentLevelIndex >= 3 || ServerData->Area->AreaProgressData->TotalLoadedObjects != 0;
}
