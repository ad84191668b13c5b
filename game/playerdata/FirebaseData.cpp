#include "game/playerdata/FirebaseData.h"

#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/AllSections.h"

namespace FirebaseData {

namespace {

const StaticRemoteData& Config() { return *FirebaseConfig::Instance->FirebaseStaticData; }

Shared<EventBase> EventWithId(const char* id) {
    return Config().EventsV2.Find([&](const Shared<EventBase>& event) { return event->Id == id; });
}

}

// ---- Sections and single numbers ----

Shared<Constants> ConstantData() { return Config().ConstantData; }
Shared<WalletMysteryRewardData> GetWalletMysteryRewardData() { return Config().WalletMysteryRewardData; }
Shared<RateUsData> GetRateUsData() { return Config().RateUsData; }
const List<Shared<NotificationSlotContentItem>>& GetNotificationSlotContents() { return Config().NotificationSlotContent; }
Shared<DailyBonusData> GetDailyBonusData() { return Config().DailyBonusData; }
const CoinStoreFeaturesProductData& SpinStoreData() { return Config().CoinStoreData->SpinStore; }
Shared<VozudChallengeConfig> GetVozudChallengeConfig() { return Config().VozudChallengeConfig; }
const List<Popup>& GetAllPopup() { return Config().PopupPriorityData->Popups; }
const List<Trigger>& GetAllTriggers() { return Config().PopupPriorityData->Triggers; }
int GetPopupNonDelayableThreshold() { return Config().PopupPriorityData->NonDelayableThreshold; }
int GetAreaCooldownLevels() { return ConstantData()->AreaCooldownLevels; }
int GetProfileFeatureUnlockLevel() { return ConstantData()->ProfileFeatureUnlockLevel; }
bool IsPrivacyPolicyRequire() { return ConstantData()->IsPrivacyPolicyEnable; }
bool IsPrivacyPolicyRequireV2() { return ConstantData()->IsPrivacyPolicyEnabledV2; }
int GetCustomDiceThreshold() { return ConstantData()->CustomDiceThreshold; }
const List<int>& GetCustomDiceOutput() { return Config().ConstantData->CustomDiceOutput; }
int GetCheckPointRewardCoins() { return ConstantData()->CheckPointRewardCoins; }
int GetInitialCreditRewardCoins() { return ConstantData()->InitialCreditRewardCoins; }
bool ShouldUseNewTalonManipulation() { return ConstantData()->ShouldUseNewTalonManipulation; }

bool IsRemoveCardUnlocked() { return ServerDataConfig::CurrentLevelIndex() >= ConstantData()->CrumpedUnlockedIndex; }
bool IsDiceUnlocked() { return ServerDataConfig::CurrentLevelIndex() >= ConstantData()->DiceUnlockedIndex; }
bool IsWindMillUnlocked() { return ServerDataConfig::CurrentLevelIndex() >= ConstantData()->WindMillUnlockedIndex; }

// ---- Live events ----

namespace Event = ::Constants::Event;

Shared<EventBase> GetVozudChallengeEvent() { return EventWithId(Event::VozudChallenge::Id); }
Shared<EventBase> GetMonthlyPassEvent() { return EventWithId(Event::MonthlyPass::Id); }
Shared<EventBase> GetSkyDashEvent() { return EventWithId(Event::SkyDash::Id); }
Shared<EventBase> GetJigsawPuzzleEvent() { return EventWithId(Event::JigsawPuzzle::Id); }
Shared<EventBase> GetStampCollectionEvent() { return EventWithId(Event::StampCollection::Id); }
Shared<EventBase> GetVezavOrerezEvent() { return EventWithId(Event::VezavOrerez::Id); }

// ---- What a level costs and pays ----

static Shared<Economy> EconomyOf(int level) {
    auto levels = Config().LevelManipulationData;
    const bool isBonus = levels && levels->LevelDifficulty && levels->LevelDifficulty->IsBonusLevel(level);
    return isBonus ? Config().BonunsLevelEconomyData : Config().EconomyData;
}

Shared<Economy> StaticRemoteData::GetEconomyData() { return EconomyOf(ServerDataConfig::CurrentLoadLevelIndex()); }

const LevelCostData& GetLevelCostData(int level) {
    Shared<Economy> economy = EconomyOf(level);  // a won level is paid when the next one is already the current one
    try {
        const auto& rows = std::as_const(economy->Levels);
        const LevelCostData* row = rows.Find([&](const LevelCostData& one) { return one.IsRequireLevelFound(level); });
        return row ? *row : rows.back();
    } catch (const std::exception& problem) {
        ReportToDevelopers("GetLevelCostData", problem);
        throw;
    }
}

float GetLevelRewards(int level) {
    const LevelCostData& row = GetLevelCostData(level);
    return ExperimentHelper::IsNoBuyInEconomyAssigned() ? static_cast<float>(row.LevelReward) : row.xLevelReward * row.LevelCost;
}

bool HasRequireCoinToPlayLevels() {
    return ServerDataConfig::TotalCoins() >= GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).LevelCost;
}

std::optional<AreaRewardData> GetAreaRewards(int areaOrder) {
    const auto& castle = Config().AreaDataV2;
    const AreaRewardData* listed =
        castle ? castle->Areas.Find([&](const AreaRewardData& area) { return area.AreaOrder == areaOrder; }) : nullptr;
    if (!listed) return std::nullopt;
    AreaRewardData area = *listed;
    area.SetNestedRewardByUserType(CurrentUserType);
    return area;
}

int WalletMysteryRewardData::GetMysteryGiftRewardCoins(int level, float multiple) {
    const LevelCostData& row = GetLevelCostData(level);
    return static_cast<int>((ExperimentHelper::IsNoBuyInEconomyAssigned() ? row.LevelReward : row.LevelCost) * multiple);
}

int CoinHarvestData::HarvestCoins() {
    int level = ServerDataConfig::CurrentLevelIndex();
    const auto& bands = std::as_const(Config().CoinHarvestData->CoinHarvest.Data);
    const HarvestData* band = bands.Find([&](const HarvestData& one) { return one.MinLevel <= level && level <= one.MaxLevel; });
    return band ? band->HarvestCoins : 0;
}

Shared<TalonKarmaData> GetTalonKarmaData() {
    const Shared<TalonKarmaData> tuned = Ask::TunedTalonKarma();
    return tuned ? tuned : Config().TalonKarmaData;
}

}
