#include "game/events/EventManager.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/rewards/Payment.h"
#include "game/store/StoreConfig.h"

// What a bought pass brings.

using Constants::Rewards::FIVE_CARDS, Constants::Rewards::NO_ADS, Constants::Rewards::X2;
namespace Words = Constants::AnalyticsConstants::Home;

static constexpr int PassDuration = 30 * Constants::Time::SECONDS_IN_A_DAY;

// A time without ads is of no use to those who own it for life.
static Reward TimeOfPass() {
    const bool neverGetsAds = ServerDataConfig::Player().hasPurchasedNoAdsPack;
    return neverGetsAds ? Reward{X2, Constants::Time::SECONDS_IN_A_DAY} : Reward{NO_ADS, PassDuration};
}

static void ReturnToLevel(bool isXL) {
    GameUIManager::Instance->CloseMonthlyPassVIPPassPopup();
    CoinCounter::Instance->CloseCoinInStore();
    if (!LostLevel::Instance->GameOver->IsActive()) GameUIManager::Instance->Overlays->Object().SetActive(false);
    AnalyticsSDK::LogEconomyEvent(
        Constants::AnalyticsEvents::REWARD_GRANTED, FIVE_CARDS, Words::EARN,
        AnalyticsSDK::AfterAttempt(
            {.kingdom = isXL ? Words::XL_SEASON_PASS_REWARD : Words::SEASON_PASS_REWARD, .phylum = FIVE_CARDS, .value = 1}));
}

static void HandOver(const Shared<MonthlyPassEvent>& pass, bool isXL) {
    if (!MonthlyPassRules::CanTakePurchase(isXL)) return;
    const Ref<MonthlyPassEventController> home = MonthlyPassEventController::Instance;
    const bool isInLevel = !home && GameUIManager::Instance;
    List<Reward> rewards{TimeOfPass()};
    if (isInLevel) rewards.Add({FIVE_CARDS, 1});
    Pay(rewards, [&] {
        MonthlyPassEventUserProgress& run = *pass->MonthlyPassProgress();
        run.HasPurchasedPass = true;  // also by an XL pass that has waited for a new month
        run.HasPurchasedXLPass |= isXL;
        StoreConfig::Instance->RemovePendingPurchaseFromUserData();
    });
    if (rewards[0].Name == NO_ADS)
        AnalyticsSDK::LogActivityEvent(NO_ADS, {.kingdom = Constants::AnalyticsConstants::START,
                                                .phylum = isXL ? Words::XL_VIP_PASS : Words::VIP_PASS,
                                                .value = PassDuration});
    if (home) home->Run(home->OnPassPurchased());
    if (isInLevel) ReturnToLevel(isXL);
}

void EventManager::OnSuccessfullMonthlyPassPurchase() { HandOver(GetMonthlyPassEvent(), false); }
void EventManager::OnSuccessfulXLlMonthlyPassPurchase() { HandOver(GetMonthlyPassEvent(), true); }
